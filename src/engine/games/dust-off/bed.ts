import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint, type SkSurface } from '@shopify/react-native-skia';
import { newPlate } from '@/kit/canvas/layer';
import { SHARP } from '@/kit/canvas/still';
import { CELL, SIDE } from './sand';
import type { World } from './world';

/**
 * The tray as it is seen. Its shader is dear, so most of the tray is a picture of how it lay a moment ago, and only squares in which
 * something has moved since are painted over it.
 */
export type Bed = {
  plate?: SkSurface;
  picture?: SkImage;
  /** For each square of the sand, whether the picture is out of date there. */
  over: Uint8Array;
  /** Frames since the picture was taken. */
  age: number;
  /** For a picture that is kept: drawn on another thread, which needs all of it only once. */
  bare: boolean;
  /** How the vessel lay when it was painted last. */
  turn: number;
  loose: number;
};
export const newBed = (squares: number): Bed => ({
  over: new Uint8Array(squares).fill(1),
  age: 99,
  bare: false,
  turn: 0,
  loose: 0,
});

const SQUARE = SIDE * CELL;
/** So far sand throws its shadow, to the right and down, and the relief of a cell is seen. */
const [SHADOW, AROUND] = [24, 10];
/** Frames until the next picture is taken. */
const LASTS = 3;

function disturb({ over }: Bed, across: number, left: number, top: number, right: number, low: number) {
  'worklet';
  const [from, to] = [Math.max(0, Math.floor(left / SQUARE)), Math.min(across - 1, Math.floor(right / SQUARE))];
  const last = Math.min(over.length / across - 1, Math.floor(low / SQUARE));
  for (let row = Math.max(0, Math.floor(top / SQUARE)); row <= last; row++)
    for (let col = from; col <= to; col++) over[row * across + col] = 1;
}

/** Whether anything has to be painted over the picture. */
export function watchBed({ bed, sand, turn, loose, brush, hand, place: { tray, thing } }: World, limeMoved: boolean) {
  'worklet';
  const { moved, across } = sand;
  for (let n = 0; n < moved.length; n++) {
    if (moved[n] === 0) continue;
    moved[n] = 0;
    const [x, y] = [(n % across) * SQUARE, Math.floor(n / across) * SQUARE];
    disturb(bed, across, x - AROUND, y - AROUND, x + SQUARE + SHADOW, y + SQUARE + SHADOW);
  }
  const lies = loose.x + 1000 * loose.y + 1e6 * loose.joined;
  if (bed.turn !== turn || bed.loose !== lies || (limeMoved && hand?.does !== 'brushes')) {
    const reach = 215 * thing.scale;
    disturb(bed, across, thing.x - reach, thing.y - reach, thing.x + reach + SHADOW, thing.y + reach + SHADOW);
  } else if (limeMoved) {
    const [x, y] = [brush.x - tray.x, brush.y - tray.y];
    disturb(bed, across, x - 90, y - 90, x + 90, y + 90);
  }
  bed.turn = turn;
  bed.loose = lies;
  bed.age++;
  return bed.over.includes(1);
}

/** Squares that lie side by side are painted as one. */
function paintOver(canvas: SkCanvas, { over }: Bed, across: number, { x, y }: World['place']['tray'], clay: SkPaint) {
  'worklet';
  // They begin on whole pixels of the screen: so no seam shows.
  const edge = (from: number, n: number) => Math.round((from + n * SQUARE) * SHARP) / SHARP - from;
  for (let n = 0; n < over.length; n++) {
    if (over[n] === 0) continue;
    const first = n % across;
    while ((n + 1) % across > 0 && over[n + 1]) n++;
    const row = Math.floor(n / across);
    const [left, top] = [edge(x, first), edge(y, row)];
    canvas.drawRect({ x: left, y: top, width: edge(x, (n % across) + 1) - left, height: edge(y, row + 1) - top }, clay);
  }
}

function takePicture({ bed, sand, place: { tray } }: World, clay: SkPaint) {
  'worklet';
  const [x, y] = [Math.floor(tray.x * SHARP) / SHARP, Math.floor(tray.y * SHARP) / SHARP];
  bed.plate ??= newPlate(Math.ceil(tray.width * SHARP) + 1, Math.ceil(tray.height * SHARP) + 1) ?? undefined;
  if (!bed.plate) return;
  const canvas = bed.plate.getCanvas();
  canvas.save();
  canvas.scale(SHARP, SHARP);
  canvas.translate(tray.x - x, tray.y - y);
  paintOver(canvas, bed, sand.across, tray, clay);
  canvas.restore();
  bed.plate.flush();
  bed.picture?.dispose();
  bed.picture = bed.plate.makeImageSnapshot();
  bed.over.fill(0);
  bed.age = 0;
}

/** `clay` is how the tray looks now. */
export function drawBed(canvas: SkCanvas, world: World, clay: SkPaint, plain: SkPaint) {
  'worklet';
  const { bed, sand, place: { tray } } = world; // biome-ignore format: short
  if (!bed.bare && bed.age > LASTS && bed.over.includes(1)) takePicture(world, clay);
  const { picture } = bed;
  if (picture) {
    const whole = { x: 0, y: 0, width: picture.width(), height: picture.height() };
    const [x, y] = [Math.floor(tray.x * SHARP) / SHARP, Math.floor(tray.y * SHARP) / SHARP];
    const place = { x, y, width: whole.width / SHARP, height: whole.height / SHARP };
    canvas.drawImageRectOptions(picture, whole, place, FilterMode.Nearest, MipmapMode.None, plain);
  }
  canvas.save();
  canvas.translate(tray.x, tray.y);
  paintOver(canvas, bed, sand.across, tray, clay);
  canvas.restore();
}

export function freeBed(bed: Bed) {
  'worklet';
  bed.picture?.dispose();
  bed.plate?.dispose();
  bed.picture = undefined;
  bed.plate = undefined;
}
