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
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { channels, colourShare, fill, line, newPaint, polygon, tint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStamp, drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { mix } from '@/kit/numbers/colour';
import { hash01, lerp } from '@/kit/numbers/random';
import { freeSand, loadSand } from '../../shared/heights/sand';
import type { Looks } from '../../shared/stage/useToy';
import { type BottleArt, drawBottle } from './bottleArt';
import { BOTTLE, columnAt, outlineOf, rowY, SHAPES } from './bottles';
import { PICTURES } from './pictures';
import { type Place, paintBack, paintRoom, ROOMS } from './room';
import { READY, SANDS } from './sands';
import { SAND_SHADER } from './shader';
import { drawSill, freeSill, paintSillArt, type SillArt } from './sill';
import type { Pour } from './table';
import { type TableWorld, tonesOf } from './tones';

const { mouth } = BOTTLE;

export type TableArt = BottleArt & {
  room: Still;
  sill: SillArt;
  heap: Still;
  paper: Still;
  heaps: SkPaint[];
  colours: SkColor[];
  grain: SkImage;
  stick: [SkPaint, SkPaint];
  straw: [SkPaint, SkPaint];
};

const GLASS = ['sand-bottle', 'sand-flask', 'sand-jar'] as const;

export async function paintBottle(place: Place, { area, dark }: Looks): Promise<TableArt> {
  const names = ['sand-cork', 'sand-heap', 'sand-paper', ...GLASS] as const;
  const [cork, heap, paper, ...glass] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  const mode = ROOMS[dark ? 'dark' : 'light'];
  const dim = newPaint();
  if (dark) dim.setColorFilter(colourShare(...mode.dim));
  const hull = SHAPES.map((_, shape) => {
    const right = outlineOf(shape).map(([x, y]) => [x, -y] as const);
    return polygon([...right, ...right.map(([x, y]) => [-x, y] as const).reverse()]);
  });
  return {
    mode,
    room: paintStill([0, 0, area.width, area.height], (canvas) => paintRoom(canvas, area, place, mode), 0.6),
    sill: await paintSillArt(place, dark, mode),
    glass: glass.map((image) => stillOf(image, PICTURES.glass)),
    back: hull.map((outline) => paintStill([-142, -190, 284, 332], (canvas) => paintBack(canvas, outline, mode), 0.6)),
    hull,
    cork: stillOf(cork, PICTURES.cork),
    heap: stillOf(heap, PICTURES.heap),
    paper: stillOf(paper, PICTURES.paper),
    sand: await loadSand(),
    effect: compile(SAND_SHADER),
    heaps: SANDS.map(([, colour]) => {
      const paint = newPaint();
      const [red, green, blue] = channels(colour).map((channel, i) => ((dark ? 1.3 : 1.12) * mode.dim[i] * channel) / 255);
      paint.setColorFilter(colourShare(red, green, blue));
      return paint;
    }),
    colours: SANDS.map(([, colour]) => tint(mix(channels(colour), [0, 0, 0], dark ? 0.3 : 0))),
    traced: newPaint(),
    plain: newPaint(),
    dim,
    grain: paintStill([-2, -2, 4, 4], (canvas) => canvas.drawCircle(0, 0, 1.6, fill('#FFFFFF')), 3).image,
    stick: [line('#A8754C', 5), line('#E6B98C', 2)],
    straw: [line('#F7EEE2', 8, 0.9), line('#DD6A52', 2.4, 0.9)],
  };
}

export function freeBottle({ room, sill, glass, back, cork, heap, paper, sand, effect, grain }: TableArt) {
  'worklet';
  for (const { image } of [room, ...glass, ...back, cork, heap, paper]) image.dispose();
  for (const one of [effect, grain]) one.dispose();
  freeSill(sill);
  freeSand(sand);
}

const GRAINS = 150;
/** Where the stick waits. */
const ASIDE = 34;

/** Grains on their way from the paper to the heap: one picture, drawn many times at once. */
function drawStream(canvas: SkCanvas, { to, tone, reach, left, since }: Pour, { sand, ran }: TableWorld, art: TableArt) {
  'worklet';
  const ground = -rowY(sand.tops[columnAt(to)]);
  const from = -mouth - 18;
  const places = [];
  for (let i = 0; i < GRAINS; i++) {
    const t = (i / GRAINS + ran * 1.7 + 0.004 * hash01(i)) % 1;
    if (t > reach || (left && since > 0.6 && t < (since - 0.6) * 3)) continue;
    const spread = 0.7 + 3.4 * t * t;
    const size = 0.17 + 0.12 * hash01(i + 0.3);
    // it passes the neck at its middle, and flies on as it was thrown
    const along = t * (0.45 + 0.55 * t);
    const px = lerp(-0.16 * to, to, along) + spread * (hash01(i + 7) - 0.5) * 2;
    const py = lerp(from, ground, along);
    places.push(Skia.RSXform(size, 0, px - 6 * size, py - 6 * size));
  }
  // where it lands, some jump
  for (let i = 0; i < 12 * reach; i++) {
    const t = (hash01(i) + ran * 3.1) % 1;
    const way = hash01(i + Math.floor(hash01(i) + ran * 3.1)) - 0.5;
    places.push(Skia.RSXform(0.13, 0, to + 44 * way * t - 0.8, ground - 26 * t * (1 - t) + 14 * Math.abs(way) * t - 0.8));
  }
  const whole = { x: 0, y: 0, width: 12, height: 12 };
  const wholes = places.map(() => whole);
  const shades = places.map(() => art.colours[tone]);
  canvas.drawAtlas(art.grain, wholes, places, art.plain, BlendMode.Modulate, shades);
}

/** A paper cone over the neck. It lies aslant if its sand flies far. */
function drawCone(canvas: SkCanvas, { to, tone }: Pour, { paper, heap, heaps, dim }: TableArt) {
  'worklet';
  const x = -to / 1.25;
  canvas.save();
  canvas.translate(0.2 * x, -mouth - 14);
  canvas.rotate(-0.24 * x, 0, 0);
  drawStill(canvas, paper, dim);
  canvas.clipRect({ x: -40, y: -86, width: 80, height: 18 }, ClipOp.Intersect, false);
  canvas.translate(2, -64);
  canvas.scale(0.44, 0.34);
  drawStill(canvas, heap, heaps[tone]);
  canvas.restore();
}

/** Down to the highest grains that are still to go, which rise in it. */
function drawStraw(canvas: SkCanvas, { straw, ran }: TableWorld, { straw: paints, grain, plain }: TableArt) {
  'worklet';
  const at = straw?.cells[straw.cells.length - 1];
  if (at === undefined) return;
  const rows = straw?.next.tops.length ?? 1;
  const [x, y] = [0.4 * rowY(Math.floor(at / rows)), -rowY(at % rows)];
  for (const paint of paints) canvas.drawLine(x, y, 0.12 * x + 6, -mouth - 76, paint);
  for (let i = 0; i < 9; i++) {
    const t = (i / 9 + 2.2 * ran) % 1;
    canvas.drawImage(grain, lerp(x, 0.12 * x + 6, t) - 6, lerp(y, -mouth - 76, t) - 6, plain);
  }
}

function drawHeaps(canvas: SkCanvas, { place, pours, tray }: TableWorld, { heap, heaps }: TableArt) {
  'worklet';
  for (let i = 0; i < READY; i++) {
    const { x, y, scale } = place.heaps[i];
    const tone = tray * READY + i;
    const held = pours.some((pour) => pour.tone === tone);
    drawStamp(canvas, heap, x, y, held ? 0.93 * scale : scale, heaps[tone]);
  }
}

/** It goes through the neck, wherever its tip is. */
function drawStick(canvas: SkCanvas, x: number, y: number, { stick }: TableArt) {
  'worklet';
  for (const paint of stick) canvas.drawLine(x, y, 0.16 * x, -mouth - 90, paint);
}

/** It comes down from above, and its tip goes into the sand a little. */
function drawWaiting(canvas: SkCanvas, { sand, waits }: TableWorld, art: TableArt) {
  'worklet';
  canvas.save();
  canvas.translate(0, -420 * (1 - waits) ** 2);
  drawStick(canvas, ASIDE, 14 - rowY(sand.tops[columnAt(ASIDE)]), art);
  canvas.restore();
}

function drawTable(canvas: SkCanvas, table: TableWorld, art: TableArt) {
  'worklet';
  const { place, sand, pours, stick, lean, cork, straw } = table;
  const { room, plain } = art;
  canvas.drawImageRectOptions(room.image, room.whole, room.place, FilterMode.Linear, MipmapMode.None, plain);
  drawHeaps(canvas, table, art);
  if (table.done) return; // it is on its way
  canvas.save();
  canvas.translate(place.x, place.y);
  canvas.scale(place.scale, place.scale);
  // a ball rolls where it stands, the others lean over their foot
  canvas.rotate((lean.at * 180) / Math.PI, 0, sand.shape === 0 ? 0 : 70);
  drawBottle(canvas, { shape: sand.shape, cork }, tonesOf(table), art, (inside) => {
    'worklet';
    for (const pour of pours) drawStream(inside, pour, table, art);
    if (stick) drawStick(inside, stick.x, -stick.y, art);
    else if (table.waits > 0) drawWaiting(inside, table, art);
    if (straw) drawStraw(inside, table, art);
  });
  for (const pour of pours) drawCone(canvas, pour, art);
  canvas.restore();
}

export function drawSandArt(canvas: SkCanvas, table: TableWorld, _: unknown, art: TableArt) {
  'worklet';
  if (table.sill < 0.45) drawTable(canvas, table, art);
  if (table.sill > 0) drawSill(canvas, table, art);
}
