import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { SHARP } from '@/kit/canvas/still';
import { drawQuilt, freeQuilt, newQuilt, type Quilt, sew } from '../../shared/painted/quilt';
import { CELL, LOWEST, ROOF, type Sand, SIDE } from './sand';
import type { World } from './world';

/** The tray as it is seen. Its shaders are dear, so they run only in squares in which something has just moved. All others are a picture. */
export type Bed = {
  /** For each square of the sand, for how many more frames it is painted anew. */
  over: Uint8Array;
  /** Whether sand lies so deep there that nothing of the vessel is seen. */
  deep: Uint8Array;
  quilt?: Quilt;
  /** Where columns and rows of squares begin. */
  lefts: number[];
  tops: number[];
  /** For a picture that is kept: drawn on another thread, which needs all of it only once. */
  bare: boolean;
  /** How the vessel lay when it was painted last. */
  turn: number;
  loose: number;
};
export const newBed = (squares: number): Bed => ({
  over: new Uint8Array(squares).fill(1),
  deep: new Uint8Array(squares),
  lefts: [],
  tops: [],
  bare: false,
  turn: 0,
  loose: 0,
});

const SQUARE = SIDE * CELL;
/** So far sand throws its shadow, to the right and down, and the relief of a cell is seen. */
const [SHADOW, AROUND] = [20, 10];
/** So much sand hides what lies under it. */
const HIDES = 12;
const POINT = { x: 60, y: 60, width: 1, height: 1 };
/** Frames without a change until a square becomes a part of the picture. That is dear, and sand often slides on after a moment. */
const LASTS = 5;

function disturb({ over, quilt }: Bed, across: number, left: number, top: number, right: number, low: number) {
  'worklet';
  if (!quilt) return; // all of it is new
  const [from, to] = [Math.max(0, Math.floor(left / SQUARE)), Math.min(across - 1, Math.floor(right / SQUARE))];
  const last = Math.min(over.length / across - 1, Math.floor(low / SQUARE));
  for (let row = Math.max(0, Math.floor(top / SQUARE)); row <= last; row++)
    for (let col = from; col <= to; col++) over[row * across + col] = LASTS;
}

/** Whether sand hides the vessel and its shadow in a square, and just around it. */
function isDeep({ cols, rows, heights, solid, bytes, across }: Sand, square: number) {
  'worklet';
  const [left, top] = [(square % across) * SIDE - 1, Math.floor(square / across) * SIDE - 1];
  for (let row = top; row <= top + SIDE + 2; row += 2) {
    if (row < 0 || row >= rows) continue;
    for (let col = left; col <= left + SIDE + 2; col += 2) {
      if (col < 0 || col >= cols) continue;
      const n = row * cols + col;
      const roof = bytes[4 * n + 2] + LOWEST;
      // beside its body, a vessel's mouth may lie open; on it, shadows fall from higher up
      const hidden = solid[n] > 0 ? Math.max(solid[n] + HIDES, roof - 5) : roof + ROOF + 2;
      if (heights[n] < hidden) return false;
    }
  }
  return true;
}

/** Whether anything has to be painted anew. */
export function watchBed({ bed, sand, turn, loose, brush, hand, place: { tray, thing } }: World, limeMoved: boolean) {
  'worklet';
  const { moved, across } = sand;
  for (let n = 0; n < moved.length; n++) {
    if (moved[n] === 0) continue;
    for (let quarter = 0; quarter < 4; quarter++) {
      if (!(moved[n] & (1 << quarter))) continue;
      const x = ((n % across) + 0.5 * (quarter & 1)) * SQUARE;
      const y = (Math.floor(n / across) + 0.5 * (quarter >> 1)) * SQUARE;
      disturb(bed, across, x - AROUND, y - AROUND, x + 0.5 * SQUARE + SHADOW, y + 0.5 * SQUARE + SHADOW);
    }
    moved[n] = 0;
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
  let changed = false;
  for (let n = 0; n < bed.over.length; n++) {
    if (bed.quilt && bed.over[n] < LASTS) continue;
    changed = true;
    // the first picture needs both shaders: else the second would be compiled under a hand
    bed.deep[n] = (bed.quilt || n % 2) && isDeep(sand, n) ? 1 : 0;
  }
  return changed;
}

/** Squares begin on whole pixels of the screen: so no seam shows. */
function layOut({ over, lefts, tops }: Bed, across: number, { x, y }: World['place']['tray']) {
  'worklet';
  const edge = (from: number, n: number) => Math.round((from + n * SQUARE) * SHARP) / SHARP - from;
  for (let col = 0; col <= across; col++) lefts.push(edge(x, col));
  for (let row = 0; row <= over.length / across; row++) tops.push(edge(y, row));
}

/** Squares of one kind that lie side by side are painted as one. */
function paintOver(canvas: SkCanvas, { over, deep, lefts, tops }: Bed, across: number, clay: readonly SkPaint[]) {
  'worklet';
  for (let n = 0; n < over.length; n++) {
    if (over[n] === 0) continue;
    const [x, y] = [lefts[n % across], tops[Math.floor(n / across)]];
    while ((n + 1) % across > 0 && over[n + 1] && deep[n + 1] === deep[n]) n++;
    canvas.drawRect({ x, y, width: lefts[(n % across) + 1] - x, height: tops[Math.floor(n / across) + 1] - y }, clay[deep[n]]);
  }
}

/** `clay` is how the tray looks now: with the vessel, and where sand hides it. */
export function drawBed(canvas: SkCanvas, { bed, sand: { across }, place: { tray } }: World, clay: readonly SkPaint[]) {
  'worklet';
  const { over, deep, lefts, tops } = bed;
  if (lefts.length === 0) layOut(bed, across, tray);
  canvas.save();
  canvas.translate(tray.x, tray.y);
  if (!bed.bare) {
    bed.quilt ??= newQuilt(lefts, tops);
    // a point of each, unseen below the picture: so the canvas has compiled both before a hand comes
    for (const paint of clay) canvas.drawRect(POINT, paint);
    for (let n = 0; n < over.length; n++) {
      if (over[n] === 0) continue;
      over[n]--;
      if (over[n] === 0) sew(bed.quilt, n, clay[deep[n]]);
    }
    drawQuilt(canvas, bed.quilt);
  }
  paintOver(canvas, bed, across, clay);
  canvas.restore();
}

export function freeBed(bed: Bed) {
  'worklet';
  if (bed.quilt) freeQuilt(bed.quilt);
  bed.quilt = undefined;
}
