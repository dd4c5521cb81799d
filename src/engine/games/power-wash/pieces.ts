import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import type { Runoff } from '../../shared/jet/runoff';
import type { Coat } from '../../shared/wiping/coat';
import type { Place } from './places';

/**
 * The place in square pieces. Most are wholly mossy or wholly clean, and no water runs there: those are shown far more cheaply than
 * an edge of moss or a runnel.
 */
export type Pieces = { cols: number; rows: number; kinds: Uint8Array; shown: Uint8Array; next: number };

export const [CLEAN, MOSSY, BUSY] = [1, 2, 3];

/** Points: two cells of water. */
const SIZE = 24;
/** So far around itself a piece is touched by the shadow of an edge, and by a round puddle's bank. */
const MARGIN = 8;
const BANK = 13 + SIZE;
/** Less water than this cannot be seen. */
const THIN = 9;

function kindOf({ cols, rows, cell, cells }: Coat, col: number, row: number) {
  'worklet';
  const left = Math.max(0, Math.floor((col * SIZE - MARGIN) / cell));
  const right = Math.min(cols, Math.ceil(((col + 1) * SIZE + MARGIN) / cell));
  const top = Math.max(0, Math.floor((row * SIZE - MARGIN) / cell));
  const bottom = Math.min(rows, Math.ceil(((row + 1) * SIZE + MARGIN) / cell));
  const first = cells[4 * (top * cols + left)];
  if (first !== 0 && first !== 255) return BUSY;
  for (let y = top; y < bottom; y++) {
    for (let n = y * cols + left; n < y * cols + right; n++) if (cells[4 * n] !== first) return BUSY;
  }
  return first === 0 ? CLEAN : MOSSY;
}

/** Looks at one row anew: in each frame another one. */
export function lookAgain(pieces: Pieces, coat: Coat) {
  'worklet';
  const { cols, rows, kinds, next } = pieces;
  for (let col = 0; col < cols; col++) kinds[next * cols + col] = kindOf(coat, col, next);
  pieces.next = (next + 1) % rows;
}

export function newPieces(width: number, height: number, coat: Coat): Pieces {
  const [cols, rows] = [Math.max(1, Math.ceil(width / SIZE)), Math.max(1, Math.ceil(height / SIZE))];
  const pieces = { cols, rows, kinds: new Uint8Array(cols * rows), shown: new Uint8Array(cols * rows), next: 0 };
  for (let row = 0; row < rows; row++) lookAgain(pieces, coat);
  return pieces;
}

/** Dirt is changing between two corners; a frame that looks again will say what has become of it. */
export function stir({ cols, rows, kinds }: Pieces, x1: number, y1: number, x2: number, y2: number) {
  'worklet';
  const right = Math.min(cols - 1, Math.floor((x2 + MARGIN) / SIZE));
  const bottom = Math.min(rows - 1, Math.floor((y2 + MARGIN) / SIZE));
  for (let row = Math.max(0, Math.floor((y1 - MARGIN) / SIZE)); row <= bottom; row++) {
    for (let col = Math.max(0, Math.floor((x1 - MARGIN) / SIZE)); col <= right; col++) kinds[row * cols + col] = BUSY;
  }
}

/** What each piece shows just now: where water runs, or has gathered in a puddle, there is more to see. */
export function survey({ cols, rows, kinds, shown }: Pieces, { cols: wide, rows: high, bytes, moving }: Runoff, puddle: Place['puddle']) {
  'worklet';
  shown.set(kinds);
  for (let row = 0; moving > 0 && row < high; row++) {
    // A cell of water is seen as far as the middle of the next one.
    const [above, below] = [(row - 1) >> 1, Math.min(rows - 1, (row + 1) >> 1)];
    for (let col = 0; col < wide; col++) {
      if (bytes[4 * (row * wide + col)] <= THIN) continue;
      const [left, right] = [(col - 1) >> 1, Math.min(cols - 1, (col + 1) >> 1)];
      for (let y = Math.max(0, above); y <= below; y++) for (let x = Math.max(0, left); x <= right; x++) shown[y * cols + x] = BUSY;
    }
  }
  if (puddle.radius <= 0) return;
  const reach = (puddle.radius + BANK) ** 2;
  for (let n = 0; n < shown.length; n++) {
    const [x, y] = [((n % cols) + 0.5) * SIZE - puddle.x, (Math.floor(n / cols) + 0.5) * SIZE - puddle.y];
    if (x * x + y * y < reach) shown[n] = BUSY;
  }
}

/** Draws the pieces, with a paint for each kind. */
export function drawPieces(canvas: SkCanvas, { cols, rows, shown }: Pieces, width: number, height: number, paints: readonly SkPaint[]) {
  'worklet';
  for (let row = 0; row < rows; row++) {
    const y = row * SIZE;
    const high = Math.min(SIZE, height - y);
    for (let col = 0, from = 0; col < cols; col++) {
      const kind = shown[row * cols + col];
      if (col + 1 < cols && shown[row * cols + col + 1] === kind) continue;
      const x = from * SIZE;
      canvas.drawRect({ x, y, width: Math.min((col + 1) * SIZE, width) - x, height: high }, paints[kind - CLEAN]);
      from = col + 1;
    }
  }
}
