import {
  AlphaType,
  BlendMode,
  ColorType,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkRuntimeEffect,
  type SkShader,
  StrokeCap,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, fill, line, newPaint, oval, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage, paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { freeSand, type Sand as Grains, loadSand } from '../../shared/heights/sand';
import { shimmerAfter } from '../../shared/rest/shimmer';
import type { Looks } from '../../shared/stage/useToy';
import { drawBed, freeBed, watchBed } from './bed';
import { digShader, sandShader, standingShader } from './clay';
import { digAt } from './digs';
import { PITCH, stripOf } from './form';
import { paintFrieze } from './frieze';
import { LIME } from './lime';
import type { Place } from './places';
import { MODES, type Mode, paintTable, paintWall } from './room';
import { CELL } from './sand';
import { BRUSH, DISH, HAIRS } from './shipped';
import { measure, type Vessel } from './vessel';
import { bendHands, handsOf, type Kept, RISES, reachOf, type World } from './world';

export type DigArt = {
  mode: Mode;
  table: Still;
  wall: Still;
  dish: Still;
  dig: SkRuntimeEffect;
  sand: SkRuntimeEffect;
  standing: SkRuntimeEffect;
  grains: Grains;
  frieze: SkShader;
  strip: SkShader;
  clay: SkPaint;
  /** How the tray looks now: where something of the vessel may be seen, and where there is only sand. */
  bed: [SkPaint, SkPaint];
  brush: SkImage;
  hairs: SkPaint;
  shadow: Still;
  /** The handles of a vessel that turns too fast to be seen: behind it and before it. */
  blur: [Still, Still];
  bits: { image: SkImage; kinds: SkHostRect[]; places: SkRSXform[]; now: SkRSXform[]; sprites: SkHostRect[]; paint: SkPaint };
  over: SkPaint;
  plain: SkPaint;
  shade: SkPaint;
  glint: SkPaint;
  scarab: [Still, Still];
};

const BIT = 16;

/** Two grains of sand and two flakes of lime, side by side. */
const paintBits = () =>
  paintImage(4 * BIT, BIT, (canvas) => {
    for (const [n, ink] of ['#F6DDA6', '#A9814E'].entries()) {
      canvas.drawCircle(BIT * (n + 0.5) + 0.8, BIT / 2 + 1, 2.6, fill('#5A3A22', 0.4));
      canvas.drawCircle(BIT * (n + 0.5), BIT / 2, 2.5, fill(ink));
      canvas.drawCircle(BIT * (n + 0.5) - 0.7, BIT / 2 - 0.8, 1, fill('#FFF6DC', 0.7));
    }
    for (const [x, shape] of [
      [
        2 * BIT,
        [
          [2, 6],
          [8, 1],
          [14, 5],
          [12, 13],
          [5, 14],
        ],
      ],
      [
        3 * BIT,
        [
          [3, 4],
          [13, 3],
          [11, 12],
          [6, 11],
        ],
      ],
    ] as const) {
      const at = (dx: number, dy: number) => polygon(shape.map(([a, b]) => [x + a + dx, b + dy] as const));
      canvas.drawPath(at(0.9, 1.3), fill('#5E4C44', 0.75));
      canvas.drawPath(at(0, 0), fill('#D9CBBB'));
      canvas.drawPath(at(-0.4, -0.5), line('#F7EEE2', 0.8, 0.8));
    }
  });

/** All places of both handles within one turn, each for its share of the time. */
function paintBlur({ handle, thick }: Vessel, front: boolean): Still {
  return paintStill(
    [-180, -200, 360, 400],
    (canvas) => {
      const [sin, cos] = [Math.sin(PITCH), Math.cos(PITCH)];
      const paint = line('#F0924E', 2 * thick, 0.075);
      const light = line('#FFD2A0', 0.7 * thick, 0.05);
      paint.setStrokeCap(StrokeCap.Butt);
      for (let n = 0; n < 48; n++) {
        const angle = (2 * Math.PI * n) / 48;
        if (Math.cos(angle) >= 0 !== front) continue;
        const way = polygon(
          handle.map(([far, y]) => [far * Math.sin(angle), -(y * cos - far * Math.cos(angle) * sin)] as const),
          false,
        );
        canvas.drawPath(way, paint);
        canvas.translate(-0.3 * thick, -0.3 * thick);
        canvas.drawPath(way, light);
        canvas.translate(0.3 * thick, 0.3 * thick);
      }
    },
    1.5,
  );
}

/** Who lives in the sand, seen from above, its head to the right: twice, with its legs this way and that. */
const paintScarab = (n: number) =>
  paintStill(
    [-20, -16, 40, 32],
    (canvas) => {
      for (const side of [-1, 1]) {
        for (const [i, x] of [-5, 1, 7].entries()) {
          const swing = ((i + n + (side > 0 ? 1 : 0)) % 2 ? 1 : -1) * 2.4;
          const leg = polygon(
            [
              [x, 4 * side],
              [x + 0.5 * swing + (i - 1) * 2, 9.5 * side],
              [x + swing + (i - 1) * 5, 12.5 * side],
            ],
            false,
          );
          canvas.drawPath(leg, line('#1C2A2C', 1.7));
        }
      }
      canvas.drawOval(oval(9.5, 0, 4.6, 5), fill('#1D3B40'));
      const shell = around([-5, -4], 17, [
        [0, '#8FE0C8'],
        [0.35, '#3F9F92'],
        [1, '#123A44'],
      ]);
      canvas.drawOval(oval(-1.5, 0, 10.5, 7.8), shell);
      canvas.drawLine(-11, 0, 5, 0, line('#0F2C33', 0.9, 0.9));
      canvas.drawLine(5.4, -6, 5.4, 6, line('#0F2C33', 0.9, 0.8));
      canvas.drawOval(oval(-3, -3.4, 4.2, 1.3), fill('#FFFFFF', 0.6, 0.6));
    },
    3,
  );

/** A grid of cells as a shader, a pixel for each cell, or all of it from 0 to 1. */
function showCells(bytes: Uint8Array, cols: number, rows: number, whole: boolean) {
  'worklet';
  const data = Skia.Data.fromBytes(bytes);
  const image = Skia.Image.MakeImage(
    { width: cols, height: rows, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque },
    data,
    4 * cols,
  );
  data.dispose();
  const size = Skia.Matrix();
  if (whole) size.scale(1 / cols, 1 / rows);
  else size.translate(-0.5, -0.5);
  const shader = image?.makeShaderOptions(
    whole ? TileMode.Repeat : TileMode.Clamp,
    TileMode.Clamp,
    FilterMode.Linear,
    MipmapMode.None,
    size,
  );
  image?.dispose();
  return shader;
}

/** What a vessel's shaders know of its outline. */
export function showOutline(vessel: Vessel) {
  const outline = measure(vessel);
  const strip = showCells(stripOf(outline), outline.radii.length, 1, false);
  if (!strip) throw new Error('There is no memory for the vessel');
  return strip;
}

export async function paintDig(place: Place, { dark }: Looks, { round }: Kept): Promise<DigArt> {
  const { vessel, frieze: figures } = digAt(round);
  const [grains, brush, dish, finds] = await Promise.all([
    loadSand(),
    ...(['dust-brush', 'dust-dish', 'dust-finds'] as const).map((name) => loadImage(artPictures[name])),
  ]);
  const mode = MODES[dark ? 'dark' : 'light'];
  const painted = paintFrieze(figures);
  const whole = Skia.Matrix();
  whole.scale(1 / painted.width(), 1 / painted.height());
  const frieze = painted.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, whole);
  painted.dispose();
  const over = newPaint();
  over.setColorFilter(colourShare(...mode.share));
  const hairs = newPaint();
  hairs.setShader(brush.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear));
  hairs.setColorFilter(colourShare(...mode.share));
  const { width, height, x, y } = BRUSH;
  const shadow = paintStill(
    [-x - 20, -y - 20, width + 40, height + 40],
    (canvas) => {
      const dim = newPaint();
      dim.setColorFilter(Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, 0.16, 0, 0, 0, 0, 0.06, 0, 0, 0, 0, 0.12, 0, 0, 0, 1, 0]));
      dim.setImageFilter(Skia.ImageFilter.MakeBlur(5, 5, TileMode.Decal, null));
      const all = Skia.XYWHRect(0, 0, brush.width(), brush.height());
      canvas.drawImageRectOptions(brush, all, Skia.XYWHRect(-x, -y, width, height), FilterMode.Linear, MipmapMode.None, dim);
    },
    1,
  );
  const bed: DigArt['bed'] = [newPaint(), newPaint()];
  for (const paint of bed) paint.setAntiAlias(false); // no seams between squares
  const count = 150;
  const wall = paintStill([0, 0, place.width, place.height], (canvas) => paintWall(canvas, place, mode, finds, round), round ? 2 : 0.5);
  finds.dispose();
  return {
    mode,
    table: paintTable(place, mode),
    wall,
    dish: stillOf(dish, [-DISH.x, -DISH.y, DISH.width, DISH.height]),
    dig: digShader(vessel),
    sand: sandShader(),
    standing: standingShader(vessel),
    grains,
    frieze,
    strip: showOutline(vessel),
    clay: newPaint(),
    bed,
    brush,
    hairs,
    shadow,
    blur: [paintBlur(vessel, false), paintBlur(vessel, true)],
    bits: {
      image: paintBits(),
      kinds: Array.from({ length: 4 }, (_, n) => Skia.XYWHRect(n * BIT, 0, BIT, BIT)),
      places: Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0)),
      now: [],
      sprites: [],
      paint: newPaint(),
    },
    over,
    plain: newPaint(),
    shade: softLight('#2A1020'),
    glint: softLight('#FFF3CF'),
    scarab: [paintScarab(0), paintScarab(1)],
  };
}

function drawBits(canvas: SkCanvas, { bits, place }: World, art: DigArt) {
  'worklet';
  const { image, kinds, places, now, sprites, paint } = art.bits;
  now.length = 0;
  sprites.length = 0;
  for (const bit of bits) {
    const at = places[now.length];
    if (!at) break;
    const size = bit.size * (bit.kind < 2 ? 0.5 : 0.8) * Math.min(1, 3 * bit.life);
    const [cos, sin] = [size * Math.cos(bit.turn), size * Math.sin(bit.turn)];
    const half = BIT / 2;
    at.set(cos, sin, place.tray.x + bit.x - half * (cos - sin), place.tray.y + bit.y - 0.35 * bit.z - half * (cos + sin));
    now.push(at);
    sprites.push(kinds[bit.kind]);
  }
  if (now.length) canvas.drawAtlas(image, sprites, now, paint);
}

/** Its hairs spread where they are pressed. */
function drawBrush(canvas: SkCanvas, { brush }: World, art: DigArt) {
  'worklet';
  const { width, height, x, y, detail } = BRUSH;
  const lift = 1 - brush.held;
  canvas.save();
  canvas.translate(brush.x + 9 + 5 * brush.held, brush.y + 11 + 7 * brush.held);
  canvas.rotate((brush.turn * 180) / Math.PI + 4 * brush.held, 0, 0);
  art.plain.setAlphaf(0.42);
  drawStill(canvas, art.shadow, art.plain);
  art.plain.setAlphaf(1);
  canvas.restore();
  canvas.save();
  canvas.translate(brush.x, brush.y);
  canvas.rotate((brush.turn * 180) / Math.PI, 0, 0);
  canvas.scale(1, 0.9 + 0.1 * lift);
  const press = brush.bend;
  const long = HAIRS * (1 - 0.2 * press);
  const places = [];
  const texture = [];
  for (let n = 0; n < 6; n++) {
    const down = n / 5;
    const wide = (1 + 0.24 * press * down * down) * x;
    const at = -long * (1 - down) + (n === 5 ? height - y : 0);
    const from = (y - HAIRS + HAIRS * down + (n === 5 ? height - y : 0)) * detail;
    places.push({ x: -wide, y: at }, { x: wide, y: at });
    texture.push({ x: 0, y: from }, { x: width * detail, y: from });
  }
  const mesh = Skia.MakeVertices(VertexMode.TriangleStrip, places, texture);
  canvas.drawVertices(mesh, BlendMode.SrcOver, art.hairs);
  mesh.dispose();
  const rest = { x: 0, y: 0, width: width * detail, height: (y - HAIRS) * detail };
  canvas.drawImageRectOptions(
    art.brush,
    rest,
    { x: -x, y: -long - (y - HAIRS), width, height: y - HAIRS + 0.4 },
    FilterMode.Linear,
    MipmapMode.Linear,
    art.over,
  );
  canvas.restore();
}

/** It sinks into the sand as it digs itself in. */
function drawScarab(canvas: SkCanvas, { scarab, place: { tray } }: World, art: DigArt) {
  'worklet';
  if (scarab.out <= 0) return;
  const [x, y] = [tray.x + scarab.x, tray.y + scarab.y];
  drawLight(canvas, x + 4, y + 5, 18, 0.5 * scarab.out, art.shade);
  art.over.setAlphaf(scarab.out);
  const still = art.scarab[Math.floor(2 * scarab.steps) % 2];
  drawStamp(canvas, still, x, y, 0.7 + 0.3 * scarab.out, art.over, (scarab.way * 180) / Math.PI);
  art.over.setAlphaf(1);
}

/** It has come along, and runs round the dish as the vessel turns. */
function drawOnDish(canvas: SkCanvas, { scarab, place: { stand } }: World, art: DigArt, front: boolean, seen: number) {
  'worklet';
  const [sin, cos] = [Math.sin(scarab.way), Math.cos(scarab.way)];
  if (sin > 0 !== front) return;
  const [x, y] = [stand.x + 153 * cos * stand.scale, stand.y + (9 + 44 * sin) * stand.scale];
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(stand.scale, 0.62 * stand.scale);
  drawLight(canvas, 3, 6, 16, 0.5 * seen, art.shade);
  canvas.rotate((Math.atan2(cos * 0.5, -sin) * 180) / Math.PI, 0, 0);
  art.over.setAlphaf(seen);
  drawStill(canvas, art.scarab[Math.floor(2 * scarab.steps) % 2], art.over);
  art.over.setAlphaf(1);
  canvas.restore();
}

function lightDig(world: World, { dig, sand: deep, bed, grains: { grains }, frieze, strip, mode }: DigArt, hands: number[]) {
  'worklet';
  const { place: { tray, thing }, sand, turn, crust } = world; // biome-ignore format: short
  const heights = showCells(sand.bytes, sand.cols, sand.rows, false);
  if (!heights || !crust) return;
  const lies = [thing.x, thing.y, thing.scale, thing.turn];
  const lights = [tray.width, tray.height, tray.corner, CELL, ...mode.sand];
  const all = dig.makeShaderWithChildren([...lights, ...lies, ...hands, turn, 0, ...mode.light], [heights, grains, frieze, crust, strip]);
  const plain = deep.makeShaderWithChildren([...lights, ...mode.light.slice(0, 6)], [heights, grains]);
  bed[0].setShader(all);
  bed[1].setShader(plain);
  for (const part of [all, plain, heights]) part.dispose();
}

export function drawDig(canvas: SkCanvas, world: World, _: PlayArea, art: DigArt) {
  'worklet';
  const { place, lime, turn, free } = world;
  const { tray, thing, stand } = place;
  const { mode, clay, plain } = art;
  const limeMoved = lime.stale || !world.crust;
  if (limeMoved) {
    world.crust?.dispose();
    world.crust = showCells(lime.bytes, LIME.cols, LIME.rows, true);
    lime.stale = false;
  }
  const { crust } = world;
  if (!crust) return;
  const bent = bendHands(handsOf(world));
  const hands = [...bent, ...reachOf(bent, world.vessel.thick)];
  const up = free < 0 ? 0 : smoothstep(0.1, RISES, free);
  if (up < 1) {
    drawStill(canvas, art.table, plain);
    if (watchBed(world, limeMoved)) lightDig(world, art, hands);
    drawBed(canvas, world, art.bed);
    drawBits(canvas, world, art);
    if (free < 0) {
      const { hint, idle, still } = world;
      if (hint) drawLight(canvas, tray.x + hint.x, tray.y + hint.y, 44, 0.85 * shimmerAfter(idle, still), art.glint);
      drawScarab(canvas, world, art);
      return drawBrush(canvas, world, art);
    }
  }
  // It rises, and the wall comes up behind it.
  const seen = clamp(1.6 * up, 0, 1);
  plain.setAlphaf(seen);
  drawStill(canvas, art.wall, plain);
  plain.setAlphaf(1);
  art.over.setAlphaf(seen);
  canvas.save();
  canvas.translate(stand.x, stand.y + 60 * (1 - up));
  canvas.scale(stand.scale, stand.scale);
  drawStill(canvas, art.dish, art.over);
  canvas.translate(34, 3);
  canvas.scale(1, 0.24);
  drawLight(canvas, 0, 0, 118, 0.75 * up, art.shade);
  canvas.restore();
  art.over.setAlphaf(1);
  drawOnDish(canvas, world, art, false, up);
  const scale = lerp(thing.scale, 1.12 * stand.scale, up);
  const x = lerp(tray.x + thing.x, stand.x, up);
  const y = lerp(tray.y + thing.y, stand.y + (world.shape.foot * 1.12 * Math.cos(PITCH) + 14) * stand.scale, up);
  const { spun } = world;
  const lean = thing.turn * (1 - up);
  const uniforms = [x, y, scale, lean, ...hands, turn, spun, ...mode.light];
  const shader = art.standing.makeShaderWithChildren(uniforms, [art.grains.grains, art.frieze, crust, art.strip]);
  clay.setShader(shader);
  shader.dispose();
  const blurred = (still: Still) => {
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(scale, scale);
    drawStill(canvas, still, art.over);
    canvas.restore();
  };
  if (spun) blurred(art.blur[0]);
  canvas.drawRect({ x: x - 175 * scale, y: y - 205 * scale, width: 350 * scale, height: 410 * scale }, clay);
  if (spun) blurred(art.blur[1]);
  drawOnDish(canvas, world, art, true, up);
}

export function freeDig(art: DigArt) {
  'worklet';
  freeSand(art.grains);
  for (const { image } of [art.table, art.wall, art.dish, art.shadow, ...art.blur, ...art.scarab]) image.dispose();
  for (const part of [art.dig, art.sand, art.standing, art.frieze, art.strip, art.brush, art.bits.image]) part.dispose();
}

/** What drawing left in the world. */
export function endDig(world: World) {
  'worklet';
  world.crust?.dispose();
  world.crust = undefined;
  freeBed(world.bed);
}

/** For its next opening, on another thread. */
export const drawKeptDig: typeof drawDig = (canvas, world, area, art) => {
  world.bed.bare = true;
  drawDig(canvas, world, area, art);
};
