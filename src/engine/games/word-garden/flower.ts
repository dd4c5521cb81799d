import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkShader,
  TileMode,
  VertexMode,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { drawLight } from '@/kit/canvas/light';
import { drawStamp, type Still } from '@/kit/canvas/still';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { drawTints, putTint, type Tints } from '../../shared/atlas/tints';
import type { guestPlaces } from '../../shared/bees/sheet';
import type { Garden, Petal } from './garden';
import { pullAt } from './hands';
import { type Bent, bendInto, type Hanging } from './petals';
import { heartOf } from './places';
import { LETTERED, PETALS, POINTED, ROUND, type thingPlaces, WORDED, wayOf } from './sheet';

/** Petals or letters, bent and drawn at once. All lists are made once and written over. */
type Mesh = {
  corners: Bent[];
  sheet: { x: number; y: number }[];
  colours: Float32Array[];
  order: number[];
  used: number;
  columns: number;
  paint: SkPaint;
};

/** What flowers are drawn with, also those of the bed, which is painted once. */
export type Brushes = {
  images: SkImage[];
  things: SkImage;
  guests: SkImage;
  thing: ReturnType<typeof thingPlaces>;
  guest: ReturnType<typeof guestPlaces>;
  glyphs: SkRect[];
  behind: Mesh;
  names: Mesh;
  before: Mesh;
  letters: Mesh;
  pollen: Tints;
  plain: SkPaint;
  stem: SkPaint[];
  shade: SkPaint;
  glow: SkPaint;
  /** The flowers of the bed, to be read. */
  bed: Garden[];
  drop: Still;
  carrot: Still;
  bud: SkPaint;
  root: SkPaint;
  veil: SkPaint;
  dark: boolean;
};

/** Rows of corners along a petal, in twos. */
export const ROWS = 8;

export function newMesh(strips: number, rows: number, image: SkImage, columns = 2): Mesh {
  const many = strips * rows * columns;
  const paint = newPaint();
  paint.setShader(smooth(image));
  const order: number[] = [];
  for (let strip = 0; strip < strips; strip++) {
    for (let row = 0; row < rows - 1; row++) {
      for (let column = 0; column < columns - 1; column++) {
        const at = columns * (strip * rows + row) + column;
        order.push(at, at + 1, at + columns, at + 1, at + columns + 1, at + columns);
      }
    }
  }
  return {
    corners: Array.from({ length: many }, () => ({ x: 0, y: 0, light: 1 })),
    sheet: Array.from({ length: many }, () => ({ x: 0, y: 0 })),
    colours: Array.from({ length: many }, () => Float32Array.of(1, 1, 1, 1)),
    order,
    used: 0,
    columns,
    paint,
  };
}

const smooth = (image: SkImage): SkShader => image.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.Linear);

function drawMesh(canvas: SkCanvas, mesh: Mesh) {
  'worklet';
  if (!mesh.used) return;
  for (let at = mesh.used; at < mesh.corners.length; at++) mesh.corners[at].x = mesh.corners[at].y = 0;
  const all = Skia.MakeVertices(VertexMode.Triangles, mesh.corners, mesh.sheet, joined(mesh.colours), mesh.order);
  canvas.drawVertices(all, BlendMode.Modulate, mesh.paint);
  all.dispose();
  mesh.used = 0;
}

function colour(mesh: Mesh, at: number, light: number, [red, green, blue]: readonly number[]) {
  'worklet';
  const into = mesh.colours[at];
  into[0] = red * light;
  into[1] = green * light;
  into[2] = blue * light;
  into[3] = 1;
}

type Form = typeof LETTERED;

/** `out` is how far it has grown, `length` where its tip shall be. */
function putPetal(mesh: Mesh, petal: Hanging, form: Form, picture: number, length: number, out: number, ink: readonly number[]) {
  'worklet';
  const way = wayOf(petal.direction);
  const [c, s] = [Math.cos(way), Math.sin(way)];
  const [cellX, cellY] = [(picture % PETALS.columns) + 0.5, Math.floor(picture / PETALS.columns) + 0.5];
  const [low, high, half] = [form.from - 6, form.to + 11, form.half + 12];
  for (let row = 0; row < ROWS; row++) {
    const along = lerp(low, high, row / (ROWS - 1));
    const grown = (form.from + ((along - form.from) * (length - form.from)) / (form.to - form.from)) * out;
    for (let column = 0; column < mesh.columns; column++) {
      const at = mesh.used++;
      const across = half * ((2 * column) / (mesh.columns - 1) - 1);
      bendInto(mesh.corners[at], petal, grown, across * clamp(1.5 * out - 0.3, 0.1, 1.05));
      mesh.sheet[at].x = PETALS.detail * (cellX * PETALS.cell + (along - form.middle) * c - across * s);
      mesh.sheet[at].y = PETALS.detail * (cellY * PETALS.cell + (along - form.middle) * s + across * c);
      colour(mesh, at, mesh.corners[at].light, ink);
    }
  }
}

/** A letter stands upright on its petal, and bends with it. */
function putLetter(mesh: Mesh, petal: Hanging, glyph: SkRect, x: number, y: number, half: number, ink: readonly number[], light = 1) {
  'worklet';
  const way = wayOf(petal.direction);
  const [c, s] = [Math.cos(way), Math.sin(way)];
  for (const down of [-1, 1]) {
    for (const right of [-1, 1]) {
      const at = mesh.used++;
      const [px, py] = [x + right * half, y + down * half];
      bendInto(mesh.corners[at], petal, px * c + py * s, py * c - px * s);
      mesh.sheet[at].x = glyph.x + (right > 0 ? glyph.width : 0);
      mesh.sheet[at].y = glyph.y + (down > 0 ? glyph.height : 0);
      colour(mesh, at, light, ink);
    }
  }
}

/** Blush, peach, cream, lilac: by the word, so that no flower is like another. */
const INKS = [
  [0.98, 0.72, 0.74],
  [1, 0.79, 0.66],
  [1, 0.91, 0.74],
  [0.88, 0.76, 0.94],
  [1, 0.84, 0.86],
  [0.95, 0.62, 0.7],
] as const;
const WINE = [0.46, 0.1, 0.22] as const;
const WHITE = [1, 1, 1] as const;
/** A flower that fades has lost some of its red. */
const FADED = [1, 0.94, 0.62] as const;

function inkOf(word: string) {
  'worklet';
  let sum = 0;
  for (let n = 0; n < word.length; n++) sum += (n + 3) * word.charCodeAt(n);
  return INKS[sum % INKS.length];
}

/** Read from left to right, or from above, whatever way the petal hangs. */
function putWord(mesh: Mesh, petal: Petal, glyphs: SkRect[]) {
  'worklet';
  const { word, length, says, direction } = petal;
  const way = wayOf(direction);
  const [c, s] = [Math.cos(way), Math.sin(way)];
  const inwards = c + 0.4 * s < 0;
  const behind = direction % 2 === 0;
  const [from, to] = [behind ? 112 : 92, length - 18];
  const step = Math.min(14, (to - from) / (word.length - 1));
  const first = (from + to) / 2 - (step * (word.length - 1)) / 2;
  for (let n = 0; n < word.length; n++) {
    const up = clamp(says - n, 0, 1);
    if (up <= 0) continue;
    const far = first + step * (inwards ? word.length - 1 - n : n);
    const half = lerp(12, Math.min(12, 0.78 * step), Math.abs(s)); // stacked letters need more room
    putLetter(mesh, petal, glyphs[word.charCodeAt(n) - 97], far * c, far * s, half * up * (1.6 - 0.6 * up), WINE);
  }
}

export function drawThing(
  canvas: SkCanvas,
  image: SkImage,
  from: SkRect,
  x: number,
  y: number,
  width: number,
  height: number,
  paint: SkPaint,
) {
  'worklet';
  canvas.drawImageRectOptions(image, from, { x, y, width, height }, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Where the bee is: on her way to the heart in wide turns; or she has come out of the bed, and waits on a petal. */
function beeAt({ bee, guide, guided, places, slot, bed }: Garden) {
  'worklet';
  const left = (1 - bee) ** 1.4;
  if (guide < 0) return { x: 260 * left * Math.sin(1.2 + 7 * left), y: -330 * left + 60 * left * Math.sin(12 * left) - 6, left };
  const way = wayOf(2 * guide);
  const [toX, toY] = [118 * Math.cos(way), 118 * Math.sin(way)];
  if (bee > 0) return { x: toX * left, y: toY * left - 6 - 60 * Math.sin(Math.PI * left), left };
  const from = heartOf(places, (slot + bed - 1) % bed);
  const far = 1 - guided * guided * (3 - 2 * guided);
  const [x, y] = [(100 * (from.x - places.head.x)) / places.reach, (100 * (from.y - places.head.y)) / places.reach];
  return { x: lerp(toX, x, far) + 50 * Math.sin(9 * far) * far, y: lerp(toY, y, far) - 90 * Math.sin(Math.PI * far), left: far };
}

/** The bee lies asleep on the heart, once she has flown there. */
function drawBee(canvas: SkCanvas, world: Garden, art: Brushes) {
  'worklet';
  const { bee, guide, guided } = world;
  if (bee <= 0 && guide < 0) return;
  const { x, y, left } = beeAt(world);
  drawLight(canvas, x + 5 + 50 * left, y + 10 + 90 * left, 30, 0.5 * (1 - 0.7 * left), art.shade);
  const flaps = left > 0.001 ? Math.sin(290 * (bee + guided)) : -0.5;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(0.62, 0.62);
  canvas.rotate(14 * left * Math.sin(20 * (bee + guided)) - 4, 0, 0);
  for (const [at, lean] of [
    [8, 24 + 22 * flaps],
    [14, 52 + 22 * flaps],
  ]) {
    canvas.save();
    canvas.translate(at, -14);
    canvas.rotate(lean, 0, 0);
    drawThing(canvas, art.guests, art.guest.wing, -15, -42, 30, 44, art.plain);
    canvas.restore();
  }
  drawThing(canvas, art.guests, art.guest.bee, -44, -32, 88, 60, art.plain);
  canvas.restore();
}

const WET = [
  [46, -14, 6],
  [84, 12, 8],
  [72, -20, 5],
  [92, -8, 5],
] as const;

/** Rain lies on a petal in drops, and bends with it. */
function drawDrops(canvas: SkCanvas, petal: Hanging, art: Brushes) {
  'worklet';
  const at = { x: 0, y: 0, light: 1 };
  for (const [along, across, size] of WET) {
    bendInto(at, petal, along, across);
    drawStamp(canvas, art.drop, at.x, at.y, size, art.plain);
  }
}

/** A plucked petal sails down, from side to side. */
function drawPlucked(canvas: SkCanvas, { lettered, places }: Garden, n: number, art: Brushes) {
  'worklet';
  const petal = lettered[n];
  const way = wayOf(2 * n);
  const { off } = petal;
  const deep = (100 * (places.foot.y - places.head.y)) / places.reach;
  canvas.save();
  canvas.translate(40 * off * Math.cos(way) + 34 * Math.sin(9 * off), (deep - 60 * Math.sin(way)) * off * off);
  canvas.rotate(50 * Math.sin(7 * off) * off, 62 * Math.cos(way), 62 * Math.sin(way));
  putPetal(art.before, petal, LETTERED, n, LETTERED.to, 1, FADED);
  drawMesh(canvas, art.before);
  putLetter(art.letters, petal, art.glyphs[petal.letter], 62 * Math.cos(way), 62 * Math.sin(way), 30, WHITE);
  drawMesh(canvas, art.letters);
  canvas.restore();
}

/** The flower in its own measure, its heart at 0, 0. */
export function drawFlower(canvas: SkCanvas, world: Garden, art: Brushes) {
  'worklet';
  const { lettered, worded, rule } = world;
  const petalInk = rule === 'fading' ? FADED : WHITE;
  for (const behind of [true, false]) {
    for (const petal of worded) {
      if ((petal.direction % 2 === 0) !== behind) continue;
      const picture = (petal.round ? ROUND : POINTED) + petal.direction;
      putPetal(art.behind, petal, WORDED, picture, petal.length, petal.out.at, inkOf(petal.word));
    }
    for (const petal of worded) if ((petal.direction % 2 === 0) === behind) putWord(art.names, petal, art.glyphs);
    drawMesh(canvas, art.behind);
    drawMesh(canvas, art.names);
  }
  let closed = 0;
  for (let n = 0; n < lettered.length; n++) {
    const petal = lettered[n];
    if (petal.off) continue;
    if (petal.curl.at > 1.2) closed++;
    const pulled = 18 * pullAt(world, n);
    putPetal(art.before, petal, LETTERED, n, LETTERED.to + pulled, 1, petalInk);
    if (petal.curl.at > 1.9) continue; // it is rolled in, and its letter with it
    const way = wayOf(2 * n);
    const gold = petal.dusted;
    const ink = [1, lerp(0.97, 0.86, gold), lerp(0.94, 0.36, gold)];
    putLetter(
      art.letters,
      petal,
      art.glyphs[petal.letter],
      (62 + 0.7 * pulled) * Math.cos(way),
      (62 + 0.7 * pulled) * Math.sin(way),
      30 + 3 * gold,
      ink,
    );
  }
  const heart = () => {
    'worklet';
    drawLight(canvas, 4, 6, 42, 0.55, art.shade);
    drawThing(canvas, art.things, art.thing.heart, -32, -32, 64, 64, art.plain);
  };
  // Petals that are closed lie over the heart, the others round it.
  if (closed) {
    canvas.drawCircle(0, 0, 37.4, art.bud);
    heart();
  }
  drawMesh(canvas, art.before);
  drawMesh(canvas, art.letters);
  if (!closed) heart();
  for (const petal of lettered) if (petal.wet) drawDrops(canvas, petal, art);
  for (const { x, y, size, age, to, wet } of world.grains) {
    const gone = to === -1 ? 1 : smoothstep(0.95, 0.6, age);
    if (wet) drawStamp(canvas, art.drop, x, y, 4 * size * gone, art.plain);
    else putTint(art.pollen, 0, x, y, size, gone);
  }
  drawTints(canvas, art.pollen);
  for (let n = 0; n < lettered.length; n++) if (lettered[n].off > 0 && lettered[n].off < 1) drawPlucked(canvas, world, n, art);
  drawBee(canvas, world, art);
}

/** From the earth to the heart: it bends as the heart moves, and has two leaves. */
export function drawStem(
  canvas: SkCanvas,
  art: Brushes,
  foot: { x: number; y: number },
  x: number,
  y: number,
  wide: number,
  leaves: boolean,
) {
  'worklet';
  const high = foot.y - y;
  const [midX, midY] = [foot.x + 0.1 * (x - foot.x) - 0.05 * high, foot.y - 0.55 * high];
  const path = Skia.PathBuilder.Make().moveTo(foot.x, foot.y).quadTo(midX, midY, x, y).detach();
  const [deep, green, pale] = art.stem;
  deep.setStrokeWidth(wide);
  green.setStrokeWidth(0.74 * wide);
  pale.setStrokeWidth(0.2 * wide);
  canvas.drawPath(path, deep);
  canvas.save();
  canvas.translate(-0.07 * wide, 0);
  canvas.drawPath(path, green);
  canvas.translate(-0.16 * wide, 0);
  canvas.drawPath(path, pale);
  canvas.restore();
  path.dispose();
  if (!leaves) return;
  const at = (t: number) => {
    'worklet';
    const u = 1 - t;
    return { x: u * u * foot.x + 2 * u * t * midX + t * t * x, y: u * u * foot.y + 2 * u * t * midY + t * t * y };
  };
  const scale = wide / 10;
  const [low, up] = [at(0.14), at(0.29)];
  drawThing(canvas, art.things, art.thing.right, low.x - 3 * scale, low.y - 52 * scale, 80 * scale, 60 * scale, art.plain);
  drawThing(canvas, art.things, art.thing.left, up.x - 77 * scale, up.y - 52 * scale, 80 * scale, 60 * scale, art.plain);
}
