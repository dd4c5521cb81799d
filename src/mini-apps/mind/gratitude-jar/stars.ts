import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { clamp, hash01 } from '@/kit/numbers/random';
import { STAR_FILLS } from './data';
import { DRAWN_R, FIFTH, REACH, TURNS } from './pictures';
import { CAP, JAR, type JarSim, STAR_R } from './sim';

/** All stars, painted once: a row for each colour, a column for each turn. Any number of them is one call. */
export type StarSheet = {
  image: SkImage;
  cell: number;
  cells: SkRect[];
  places: SkRSXform[];
  shades: SkColor[];
  far: SkColor;
  paint: SkPaint;
};

export function newStarSheet(image: SkImage): StarSheet {
  const cell = image.width() / TURNS;
  return {
    image,
    cell,
    cells: Array.from({ length: TURNS * STAR_FILLS.length }, (_, i) =>
      Skia.XYWHRect((i % TURNS) * cell, Math.floor(i / TURNS) * cell, cell, cell),
    ),
    places: Array.from({ length: CAP }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: DEPTHS.map(({ shade }) => Skia.Color(shade)),
    far: Skia.Color(FAR),
    paint: newPaint(),
  };
}

const SMOOTH = { filter: FilterMode.Linear, mipmap: MipmapMode.None };

/** Some stars lie a little further back than others, where less light comes. Down to a share of them each, from the back. */
const DEPTHS = [
  { share: 0.3, size: 0.94, shade: '#C2B2B2' },
  { share: 0.62, size: 0.99, shade: '#E6DBD9' },
  { share: 1, size: 1.04, shade: '#FFFFFF' },
];
/** By how much each star makes the heap higher. */
const RISE = 1.08;
/** The far side of a full jar. */
const FAR = '#8A7378';

/** Lays down the cell with the nearest turn; the small rest of the turn does not show in the light. */
function lay({ cell, cells }: StarSheet, place: SkRSXform, colour: number, x: number, y: number, radius: number, angle: number) {
  'worklet';
  const fifths = angle / FIFTH;
  const turns = (fifths - Math.floor(fifths)) * TURNS;
  const nearest = Math.round(turns);
  const rest = ((turns - nearest) / TURNS) * FIFTH;
  const scale = (2 * REACH * radius) / cell;
  const c = Math.cos(rest) * scale;
  const s = Math.sin(rest) * scale;
  const half = cell / 2;
  place.set(c, s, x - c * half + s * half, y - s * half - c * half);
  return cells[colour * TURNS + (nearest % TURNS)];
}

// The simulation stacks its stars in rows. Drawn a little off their places, except at the glass, they are a heap.

function drawnX(i: number, x: number) {
  'worklet';
  return x + 3 * Math.min(1, (x - STAR_R) / 8, (JAR.w - STAR_R - x) / 8) * (hash01(i + 0.3) - 0.5);
}

function drawnY(i: number, y: number) {
  'worklet';
  return y + 4.4 * Math.min(1, (JAR.floor - STAR_R - y) / 10) * (hash01(i + 0.7) - 0.5);
}

/** All stars of the jar, in jar units. To be recorded anew only when the stars have moved. */
export function drawStars(canvas: SkCanvas, sim: JarSim, sheet: StarSheet) {
  'worklet';
  const { n } = sim;
  if (n === 0) return;
  const near = { from: [] as SkRect[], to: [] as SkRSXform[], shades: [] as SkColor[] };
  const far = { from: [] as SkRect[], to: [] as SkRSXform[], shades: [] as SkColor[] };
  const surface = JAR.floor - STAR_R - RISE * n;
  for (let depth = 0; depth < DEPTHS.length; depth++) {
    const { share, size } = DEPTHS[depth];
    const behind = depth === 0 ? 0 : DEPTHS[depth - 1].share;
    for (let i = 0; i < n; i++) {
      const chance = hash01(i + 3);
      if (chance < behind || chance >= share) continue;
      const place = sheet.places[i];
      const cell = lay(sheet, place, sim.col[i], drawnX(i, sim.x[i]), drawnY(i, sim.y[i]), size * DRAWN_R, sim.a[i]);
      near.from.push(cell);
      near.to.push(place);
      near.shades.push(sheet.shades[depth]);
      if (sim.y[i] < surface) continue; // it falls or flies, and must not do so twice
      far.from.push(cell);
      far.to.push(place);
      far.shades.push(sheet.far);
    }
  }
  // Between them one sees stars further back: the same ones the other way round. Behind a few there are none.
  canvas.save();
  canvas.translate(50, 160.5);
  canvas.scale(-0.93, 0.95);
  canvas.translate(-50, -160);
  sheet.paint.setAlphaf(clamp((n - 8) / 32, 0, 1));
  canvas.drawAtlas(sheet.image, far.from, far.to, sheet.paint, BlendMode.Modulate, far.shades, SMOOTH);
  canvas.restore();
  sheet.paint.setAlphaf(1);
  canvas.drawAtlas(sheet.image, near.from, near.to, sheet.paint, BlendMode.Modulate, near.shades, SMOOTH);
}

/** A spark with four rays. */
export function drawGlint(canvas: SkCanvas, x: number, y: number, size: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (size <= 0 || opacity <= 0) return;
  const waist = 0.08 * size;
  const spark = Skia.PathBuilder.Make()
    .moveTo(x, y - size)
    .quadTo(x + waist, y - waist, x + size, y)
    .quadTo(x + waist, y + waist, x, y + size)
    .quadTo(x - waist, y + waist, x - size, y)
    .quadTo(x - waist, y - waist, x, y - size);
  paint.setAlphaf(Math.min(1, opacity));
  canvas.drawPath(spark.detach(), paint);
}

/** Now and then a star catches a lamp: about three at a time, however many there are. */
export function drawGlints(canvas: SkCanvas, { x, y, n }: JarSim, seconds: number, paint: SkPaint) {
  'worklet';
  const rare = 1 - Math.min(0.5, (3 * Math.PI) ** 2 / 2 / (n + 1) ** 2);
  for (let i = 0; i < n; i++) {
    const shine = (Math.sin(seconds * (0.7 + 0.4 * hash01(i)) + 6.28 * hash01(i + 0.5)) - rare) / (1 - rare);
    if (shine > 0) drawGlint(canvas, drawnX(i, x[i]) - 2.1, drawnY(i, y[i]) - 2.5, 1.6 + 2.4 * shine, 0.9 * shine, paint);
  }
}

/** One star alone. */
export function drawStar(
  canvas: SkCanvas,
  sheet: StarSheet,
  colour: number,
  x: number,
  y: number,
  radius: number,
  angle: number,
  alpha = 1,
) {
  'worklet';
  const place = Skia.RSXform(1, 0, 0, 0);
  const cell = lay(sheet, place, colour, x, y, radius, angle);
  sheet.paint.setAlphaf(alpha);
  canvas.drawAtlas(sheet.image, [cell], [place], sheet.paint, undefined, undefined, SMOOTH);
}
