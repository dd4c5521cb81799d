import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  VertexMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { compile } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { edgesOf, type SoftEdges } from '../../shared/soft/soft';
import { type Cube, FARTHEST, type Place, type World } from './cubes';
import { paintTable, paintWall, ROOMS, TABLE } from './room';
import { SKIN_SHADER } from './shader';
import { type Net, newNet, spanNet } from './skin';
import { matterOf, TASTES, tasteAt } from './tastes';

export type JellyArt = {
  wall: Still;
  table: Still;
  paint: SkPaint;
  effect: SkRuntimeEffect;
  skin: SkPaint;
  /** A soft spot of radius 1: an image is cheaper than a gradient where it is large. */
  shade: Still;
  /** The light that goes through each of them, for each taste. */
  glows: SkPaint[][];
  /** How much light there is in the room. */
  lit: number;
  fine: Net;
  coarse: Net;
  /** Of the phone, a point. */
  pixels: number;
};

export function paintJelly(dark: boolean, place: Place, area: PlayArea, pixelRatio: number): JellyArt {
  const { width, height } = area;
  const { x, y } = place;
  const mode = ROOMS[dark ? 'dark' : 'light'];
  return {
    wall: paintStill(
      [x - x / FARTHEST, y - y / FARTHEST, width / FARTHEST, height / FARTHEST],
      (canvas) => paintWall(canvas, area, place, mode),
      0.25,
    ),
    table: paintStill(TABLE, (canvas) => paintTable(canvas, mode), place.scale * Math.min(2, pixelRatio)),
    paint: newPaint(),
    effect: compile(SKIN_SHADER),
    skin: newPaint(),
    shade: paintStill([-1, -1, 2, 2], (canvas) => canvas.drawCircle(0, 0, 1, softLight(mode.shade)), 48),
    glows: TASTES.map(({ colours }) => colours.map((colour) => softLight(colour))),
    lit: dark ? 0.86 : 1,
    fine: newNet(6),
    coarse: newNet(3),
    pixels: pixelRatio,
  };
}

export function freeJelly({ wall, table, shade, effect }: JellyArt) {
  'worklet';
  for (const { image } of [wall, table, shade]) image.dispose();
  effect.dispose();
}

function drawShade(canvas: SkCanvas, { shade, paint }: JellyArt, x: number, y: number, wide: number, high: number, strength: number) {
  'worklet';
  if (strength <= 0.01) return;
  paint.setAlphaf(Math.min(1, strength));
  const place = { x: x - wide, y: y - high, width: 2 * wide, height: 2 * high };
  canvas.drawImageRectOptions(shade.image, shade.whole, place, FilterMode.Linear, MipmapMode.None, paint);
}

/** On the plate lies the shadow of each cube, and in the middle of that the light that went through it. */
function drawGround(canvas: SkCanvas, { half, rank }: Cube, { left, right, low }: SoftEdges, glows: SkPaint[], art: JellyArt) {
  'worklet';
  const near = 1 / (1 + Math.max(0, -low) / (1.4 * half));
  const middle = (left + right) / 2;
  const wide = (right - left) / 2;
  drawShade(canvas, art, middle + 0.4 * wide, 0.02 * half, wide * (2.3 - 0.4 * near), 0.46 * half, 0.5 * near * near);
  canvas.save();
  canvas.translate(0, 0.1 * half);
  canvas.scale(1, (0.23 * half) / wide);
  drawLight(canvas, middle + 0.7 * wide, 0, 1.5 * wide, 0.7 * near, glows[rank]);
  canvas.restore();
  drawShade(canvas, art, middle + 0.04 * wide, 0.01 * half, 1.2 * wide, 0.12 * half, 0.8 * near ** 8);
}

function drawCube(canvas: SkCanvas, cube: Cube, { skin, deep }: ReturnType<typeof matterOf>, art: JellyArt, scale: number) {
  'worklet';
  const { points, half, lagX, lagY, x } = cube;
  const [a, b, c, d] = [points[0], points[4], points[8], points[12]];
  // how the cube lies: its own two directions, on the screen
  const ux = (b.x + c.x - a.x - d.x) / 4;
  const uy = (b.y + c.y - a.y - d.y) / 4;
  const vx = (d.x + c.x - a.x - b.x) / 4;
  const vy = (d.y + c.y - a.y - b.y) / 4;
  const size = Math.max(half * half * 0.1, ux * vy - uy * vx);
  // the far side seems higher, and nearer to the middle of the screen
  const farX = (-0.5 * half * x) / 390;
  const farY = -0.4 * half;
  const long = Math.sqrt((ux + vy) ** 2 + (uy - vx) ** 2) || 1;
  const cos = (ux + vy) / long;
  const sin = (uy - vx) / long;
  const look = art.effect.makeShader([
    (farX * vy - farY * vx) / size,
    (farY * ux - farX * uy) / size,
    cos * -0.5 + sin * -0.866,
    -sin * -0.5 + cos * -0.866,
    cos * lagX + sin * lagY,
    -sin * lagX + cos * lagY,
    skin[0],
    skin[1],
    skin[2],
    deep[0],
    deep[1],
    deep[2],
    1 / (half * scale * art.pixels),
    art.lit,
  ]);
  const net = half > 30 ? art.fine : art.coarse;
  const shape = Skia.MakeVertices(VertexMode.Triangles, spanNet(net, points), net.at, undefined, net.triangles);
  art.skin.setShader(look);
  canvas.drawVertices(shape, BlendMode.Dst, art.skin);
  art.skin.setShader(null);
  // sixty a second would pile up before they are swept away
  look.dispose();
  shape.dispose();
}

/** The biggest first: what sits on it is drawn over it, and what flies over all. */
export function drawJelly(canvas: SkCanvas, { cubes, place, zoom, kept, tasting }: World, _: PlayArea, art: JellyArt) {
  'worklet';
  const { wall, table, paint, glows } = art;
  paint.setAlphaf(1);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(zoom, zoom);
  canvas.save();
  canvas.translate(-place.x, -place.y);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, paint);
  canvas.restore();
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, table, paint);
  const edges = cubes.map(({ points }) => edgesOf(points));
  const glow = glows[tasteAt(kept.taste)];
  // On the wall behind lies a shadow of them all.
  for (const { x, y, half } of cubes) drawShade(canvas, art, 0.8 * x + 62, 0.86 * y + 4, 2 * half + 26, 2 * half + 26, 0.2);
  for (const cube of cubes) drawGround(canvas, cube, edges[cube.rank], glow, art);
  for (const front of [false, true]) {
    for (const cube of cubes) {
      if (cube.alone !== front) continue;
      const { half, rank, x } = cube;
      const { low } = edges[rank];
      // its shade on the one below
      for (let i = 0; i < rank; i++) {
        const below = edges[i];
        const gap = Math.abs(below.top - low) / half;
        if (gap > 0.5 || x < below.left + 0.7 * half || x > below.right - 0.7 * half) continue;
        drawShade(canvas, art, x + 0.14 * half, low - 0.02 * half, 1.35 * half, 0.24 * half, 0.5 * (1 - 2 * gap));
      }
      drawCube(canvas, cube, matterOf(kept.taste, rank, tasting), art, place.scale * zoom);
    }
  }
  canvas.restore();
}
