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
import { around, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { compile } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { edgesOf, type SoftEdges } from '../../shared/soft/soft';
import type { Looks } from '../../shared/stage/useToy';
import { type Cube, FARTHEST, type Place, type World } from './cubes';
import { type Drop, RUNS } from './drops';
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
  /** What is flung at the wall has their colours, and a shine that is painted once. */
  inks: SkPaint[][];
  gloss: Still;
  /** How much light there is in the room. */
  lit: number;
  fine: Net;
  coarse: Net;
  /** Of the phone, a point. */
  pixels: number;
};

export function paintJelly(place: Place, { dark, area, pixelRatio }: Looks): JellyArt {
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
    inks: TASTES.map(({ colours }) => colours.map((colour) => fill(colour))),
    gloss: paintStill([-1.6, -1.6, 3.2, 3.2], paintGloss, 24),
    lit: dark ? 0.86 : 1,
    fine: newNet(6),
    coarse: newNet(3),
    pixels: pixelRatio,
  };
}

/** The wet skin of a drop: light above, and a dark rim below. */
function paintGloss(canvas: SkCanvas) {
  canvas.drawOval(
    oval(0, 0, 1),
    around([-0.2, -0.3], 1.35, [
      [0, '#FFFFFF', 0.35],
      [0.5, '#FFFFFF', 0],
      [0.75, '#401020', 0],
      [1, '#401020', 0.42],
    ]),
  );
  canvas.drawOval(oval(-0.36, -0.42, 0.24, 0.16), fill('#FFFFFF', 0.9, 0.05));
  canvas.drawArc(oval(0, 0, 0.74), 30, 60, false, line('#FFFFFF', 0.09, 0.5, 0.04));
}

export function freeJelly({ wall, table, shade, gloss, effect }: JellyArt) {
  'worklet';
  for (const { image } of [wall, table, shade, gloss]) image.dispose();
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

/** It hits the wall flat, draws together, and runs down in the end. */
function drawDrop(canvas: SkCanvas, { x, y, size, rank, age, gone }: Drop, inks: SkPaint[], art: JellyArt) {
  'worklet';
  const { paint, gloss } = art;
  const splash = Math.exp(-9 * age);
  const there = clamp(1 - gone / RUNS, 0, 1);
  const [wide, high] = [size * (1 + 0.9 * splash - 0.25 * (1 - there)), size * (1 + 0.5 * splash + 1.1 * (1 - there))];
  drawShade(canvas, art, x + 0.35 * size, y + 0.5 * size, 1.8 * wide, 1.8 * high, 0.45 * there);
  const ink = inks[rank];
  ink.setAlphaf(0.92 * there);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(wide, high);
  canvas.drawCircle(0, 0, 1, ink);
  // two that came along
  const away = 1.5 - 0.25 * splash;
  canvas.drawCircle(-away, 0.45, 0.24, ink);
  canvas.drawCircle(0.8 * away, -0.8, 0.17, ink);
  paint.setAlphaf(there);
  drawStill(canvas, gloss, paint);
  canvas.restore();
  paint.setAlphaf(1);
}

/** The biggest first: what sits on it is drawn over it, and what flies over all. */
export function drawJelly(canvas: SkCanvas, { cubes, drops, place, zoom, kept, tasting }: World, _: PlayArea, art: JellyArt) {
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
  for (const drop of drops) drawDrop(canvas, drop, art.inks[tasteAt(drop.taste)], art);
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
