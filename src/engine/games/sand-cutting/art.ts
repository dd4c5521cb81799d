import {
  BlendMode,
  ClipOp,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRuntimeEffect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { freeSand as freeMatter, loadSand, type Sand as Matter } from '../../shared/heights/sand';
import type { Looks } from '../../shared/stage/useToy';
import { crestOf } from './castles';
import { type CrabArt, drawCrab, drawRow, freeCrab, paintCrab } from './crabArt';
import { drawHeap, packHeap, STRIDE, shadeHeap } from './heapArt';
import { PICTURES } from './pictures';
import { type Mode, type Place, paintWall, ROOMS } from './room';
import { HEAP_SHADER } from './shader';
import { clearBaked, drawLump, drawPiece, FAR, leftOf, newTracer, type SandWorld, sinks, type Tracer } from './trace';
import { NEAR, RIGHT, seenX, seenY, UP } from './view';
import type { Wish } from './world';

export type SandArt = {
  mode: Mode;
  wall: Still;
  plate: Still;
  blade: Still;
  mould: Still;
  shade: Still;
  matter: Matter;
  tracer: Tracer;
  heap: SkRuntimeEffect;
  crab: CrabArt;
  plain: SkPaint;
  dim: SkPaint;
  grain: SkPaint;
  grains: SkImage;
  rim: SkPath;
};

export async function paintSand(place: Place, { area, dark, pixelRatio }: Looks): Promise<SandArt> {
  const names = ['sand-plate', 'sand-blade', 'sand-mould'] as const;
  const [plate, blade, mould] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const matter = await loadSand();
  const dim = newPaint();
  if (dark) dim.setColorFilter(colourShare(...mode.dim));
  return {
    mode,
    wall: paintStill([0, 0, area.width, area.height], (canvas) => paintWall(canvas, area, place, mode), 0.5),
    plate: stillOf(plate, PICTURES.plate),
    blade: stillOf(blade, PICTURES.blade),
    mould: stillOf(mould, PICTURES.mould),
    shade: paintStill(
      [-1.5, -1.5, 3, 3],
      (canvas) => canvas.drawRect({ x: -1, y: -1, width: 2, height: 2 }, fill(mode.shade, 1, 0.16)),
      40,
    ),
    matter,
    tracer: newTracer(matter.grains, mode, Math.min(2, pixelRatio) * place.scale),
    heap: compile(HEAP_SHADER),
    crab: await paintCrab(dim),
    plain: newPaint(),
    dim,
    grain: newPaint(),
    grains: paintStill([-2, -2, 4, 4], (canvas) => canvas.drawCircle(0, 0, 1.5, fill('#FFFFFF')), 4).image,
    rim: Skia.PathBuilder.Make()
      .addOval({ x: -172, y: -172 * NEAR[1], width: 344, height: 344 * NEAR[1] })
      .detach(),
  };
}

export function freeSand({ wall, plate, blade, mould, shade, matter, tracer, heap, grains, crab }: SandArt) {
  'worklet';
  freeCrab(crab);
  for (const { image } of [wall, plate, blade, mould, shade]) image.dispose();
  for (const one of [tracer.effect, tracer.low, heap, grains]) one.dispose();
  freeMatter(matter);
}

/** A soft dark patch at a height, so wide and deep to each side. */
function drawShade(
  canvas: SkCanvas,
  [x, y, z]: readonly [number, number, number],
  wide: number,
  deep: number,
  strength: number,
  art: SandArt,
) {
  'worklet';
  if (strength <= 0.01) return;
  const { shade, plain } = art;
  canvas.save();
  canvas.concat([RIGHT[0], RIGHT[2], seenX(x, z), -UP[0], -UP[2], seenY(x, y, z), 0, 0, 1]);
  canvas.scale(wide, deep);
  plain.setAlphaf(strength);
  drawStill(canvas, shade, plain);
  plain.setAlphaf(1);
  canvas.restore();
}

function drawShades(canvas: SkCanvas, { pieces, lumps, castle }: SandWorld, art: SandArt) {
  'worklet';
  const { deep, high } = castle;
  canvas.save();
  canvas.clipPath(art.rim, ClipOp.Intersect, true);
  for (const { from, to, aside, lean } of pieces) {
    const [middle, half] = [(from + to) / 2 + aside, (to - from) / 2];
    drawShade(canvas, [middle + 2, 0, 0], half + 7, deep + 7, 0.62, art);
    drawShade(canvas, [middle + 0.42 * high, 0, -0.22 * high], half + 0.36 * high, deep * 0.92, 0.42 - lean, art);
  }
  for (const { lo, hi, x, z, y } of lumps) {
    const up = clamp((lo[1] + y) / 150, 0, 1);
    const under = [(lo[0] + hi[0]) / 2 + x + 30 * up, 0, (lo[2] + hi[2]) / 2 + z - 16 * up] as const;
    drawShade(canvas, under, (hi[0] - lo[0]) * 0.7 + 4, (hi[2] - lo[2]) * 0.55 + 4, 0.45 * (1 - 0.7 * up), art);
  }
  canvas.restore();
}

function drawGrains(canvas: SkCanvas, { grains, castle }: SandWorld, art: SandArt) {
  'worklet';
  if (!grains.length) return;
  const whole = { x: 0, y: 0, width: art.grains.width(), height: art.grains.height() };
  const places = grains.map(({ x, y, z }, n) => {
    const size = 0.07 + 0.05 * (n % 3);
    return Skia.RSXform(size, 0, seenX(x, z) - 8 * size, seenY(x, y, z) - 8 * size);
  });
  const lit = 0.55 + 0.45 * art.mode.sunlight[0];
  const shades: SkColor[] = grains.map(({ tone }) => {
    const [red, green, blue] = castle.rgb[tone];
    return Float32Array.of((red / 255) * lit, (green / 255) * lit, (blue / 255) * lit, 1);
  });
  const wholes = grains.map(() => whole);
  canvas.drawAtlas(art.grains, wholes, places, art.grain, BlendMode.Modulate, shades);
}

/** With its shadow on the sand below it, which says where it will cut. Over a heap it is gone. */
function drawBlade(canvas: SkCanvas, { blade, mould, castle, pieces, over }: SandWorld, art: SandArt) {
  'worklet';
  if (mould > 0 || over > 0.99) return;
  const [x, half, high] = castle.tower;
  const onTower = half > 0 && Math.abs(blade.x - x) < 0.86 * half;
  const top = onTower ? high : castle.high;
  const above = Math.max(0, blade.y - top);
  const dark = 0.5 * (1 - smoothstep(0, 130, above)) * (1 - over);
  if (pieces.some(({ from, to, aside }) => blade.x > from + aside && blade.x < to + aside))
    drawShade(canvas, [blade.x, top, 0], 5 + 0.06 * above, (onTower ? 0.5 : 0.84) * castle.deep, dark, art);
  canvas.save();
  canvas.translate(seenX(blade.x, 0), seenY(blade.x, blade.y, 0) - 460 * over);
  drawStill(canvas, art.blade, art.dim);
  canvas.restore();
}

/** Below its edge nothing has been cut yet. */
function clipToBlade(canvas: SkCanvas, { blade: { x, y } }: SandWorld) {
  'worklet';
  const path = Skia.PathBuilder.Make()
    .moveTo(seenX(x, -70), seenY(x, y - 3, -70))
    .lineTo(seenX(x, 70), seenY(x, y - 3, 70))
    .lineTo(seenX(x, 70), seenY(x, y + 250, 70))
    .lineTo(seenX(x, -70), seenY(x, y + 250, -70))
    .close()
    .detach();
  canvas.clipPath(path, ClipOp.Intersect, true);
  path.dispose();
}

/** Where cuts are still to come, the sand is dented. */
function drawWish(canvas: SkCanvas, { x }: Wish, { castle, pieces }: SandWorld, art: SandArt) {
  'worklet';
  const piece = pieces.find(({ from, to }) => x > from && x < to);
  if (piece) drawShade(canvas, [x + piece.aside, castle.high, 0], 3, 0.86 * castle.deep, 0.5, art);
}

/** Everything from right to left: that is from far to near. */
function drawStanding(canvas: SkCanvas, sand: SandWorld, art: SandArt) {
  'worklet';
  const { pieces, lumps, castle, blade, mould, crab } = sand;
  const { tracer, heap } = art;
  const { deep } = castle;
  let drawnTo = FAR;
  let crabDrawn: boolean = false;
  let wall = [FAR, FAR, deep]; // the piece to the right, which stands in the sand
  let bladeDrawn = blade.y > crestOf(castle) + 22 && blade.x > castle.long;
  if (bladeDrawn) drawBlade(canvas, sand, art);
  const lumpsFrom = (from: number, to: number) => {
    'worklet';
    for (const lump of lumps) {
      const middle = (lump.lo[0] + lump.hi[0]) / 2 + lump.x;
      if (middle > from && middle <= to) drawLump(canvas, lump, sand, tracer);
    }
  };
  for (let k = pieces.length - 1; k >= 0; k--) {
    const piece = pieces[k];
    const end = piece.to + piece.aside;
    drawHeap(canvas, sand, { from: end, to: drawnTo, wall }, heap, tracer);
    lumpsFrom(end, drawnTo);
    drawnTo = end;
    wall = [piece.from + piece.aside, end + STRIDE, deep];
    if (!bladeDrawn && blade.x >= end - 1) {
      drawBlade(canvas, sand, art);
      bladeDrawn = true;
    }
    drawPiece(canvas, piece, sand, tracer);
    const inside = !bladeDrawn && blade.x > piece.from + piece.aside + 1 && piece.lean === 0;
    const lives: boolean = !crabDrawn && crab.x >= piece.from + piece.aside;
    crabDrawn ||= lives;
    if (lives && !(inside && crab.x < blade.x)) drawCrab(canvas, sand, art.crab);
    if (!inside) continue;
    drawBlade(canvas, sand, art);
    bladeDrawn = true;
    if (sinks(sand)) {
      canvas.save();
      clipToBlade(canvas, sand);
      drawPiece(canvas, leftOf(piece, sand), sand, tracer);
      canvas.restore();
    }
    if (lives && crab.x < blade.x) drawCrab(canvas, sand, art.crab);
  }
  drawHeap(canvas, sand, { from: -FAR, to: drawnTo, wall, packed: smoothstep(0, 0.75, mould) }, heap, tracer);
  lumpsFrom(-1e4, drawnTo);
  if (!crabDrawn) drawCrab(canvas, sand, art.crab);
  if (!bladeDrawn) drawBlade(canvas, sand, art);
}

/** It looks in from above as soon as there is only a heap, comes down over it, and leaves. */
function drawMould(canvas: SkCanvas, { place, mould, over, pieces }: SandWorld, { mould: look, dim }: SandArt) {
  'worklet';
  if (mould === 0 && pieces.length) return;
  const gone = -place.y / place.scale - 80;
  const waits = (place.top - place.y) / place.scale + 24;
  let at = lerp(gone, waits, over);
  if (mould > 0) at = mould < 1 ? lerp(waits, 0, smoothstep(0.35, 1, mould)) : gone * smoothstep(2, 3, mould);
  canvas.save();
  canvas.translate(0, at);
  drawStill(canvas, look, dim);
  canvas.restore();
}

export const drawKeptSand: typeof drawSand = (canvas, sand, area, art) => {
  sand.baking.never = true;
  drawSand(canvas, sand, area, art);
};

/** What falls for the first time must not wait for its shaders to be compiled: each paints a speck that the wall then covers. */
function warmUp(canvas: SkCanvas, sand: SandWorld, { tracer, heap }: SandArt) {
  'worklet';
  const { place, castle } = sand;
  sand.baking.warm = true;
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  const speck = { x: 0, y: 0, z: 0, turn: 0, vx: 0, vy: 0, vz: 0, spin: 0, left: 1, landed: false };
  for (const y of [0, castle.high - 4]) drawLump(canvas, { ...speck, lo: [0, y, 0], hi: [4, y + 4, 4] }, sand, tracer);
  shadeHeap(canvas, sand, { from: 0, to: 4, wall: [0, 0, 0] }, { left: 0, right: 4, back: 0, front: 4, top: 4 }, heap, tracer);
  canvas.restore();
}

export function drawSand(canvas: SkCanvas, sand: SandWorld, _: unknown, art: SandArt) {
  'worklet';
  const { plain, dim, wall } = art;
  const { place, mould, over, baking } = sand;
  packHeap(sand);
  if (!baking.warm && !baking.never) warmUp(canvas, sand, art);
  canvas.drawImageRectOptions(wall.image, wall.whole, wall.place, FilterMode.Linear, MipmapMode.None, plain);
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  drawStill(canvas, art.plate, dim);
  drawRow(canvas, sand, art.crab);
  drawShades(canvas, sand, art);
  clearBaked(sand);
  drawStanding(canvas, sand, art);
  for (const wish of sand.wishes) drawWish(canvas, wish, sand, art);
  drawGrains(canvas, sand, art);
  if (mould > 0 || over > 0) drawMould(canvas, sand, art);
  canvas.restore();
}
