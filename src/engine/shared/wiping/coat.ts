import { clamp } from '@/kit/numbers/random';

/**
 * What lies on a surface that is washed, scraped or painted: a grid of small cells, each with up to three kinds of stuff on it, from 0
 * to 255. It lives in a scene's world and changes in place; `newFilm` shows it to a shader.
 */
export type Coat = {
  cols: number;
  rows: number;
  /** Points. */
  cell: number;
  /** Four bytes for each cell, as in a picture: the three kinds, and 255. */
  cells: Uint8Array;
  /** How much of each kind lies there in all. */
  sums: number[];
};

export type Kind = 0 | 1 | 2;
/** Where a tool goes, in the surface's own points. */
export type Way = { x1: number; y1: number; x2: number; y2: number };

export function newCoat(width: number, height: number, cols: number, amounts: readonly [number, number, number] = [0, 0, 0]): Coat {
  const cell = Math.max(1, width) / cols;
  const rows = Math.max(1, Math.ceil(height / cell));
  const cells = new Uint8Array(4 * cols * rows);
  for (let at = 0; at < cells.length; at += 4) cells.set([...amounts, 255], at);
  return { cols, rows, cell, cells, sums: amounts.map((amount) => amount * cols * rows) };
}

/** How much of a kind lies in a cell; nothing outside. */
export function look({ cols, rows, cells }: Coat, col: number, row: number, kind: Kind) {
  'worklet';
  return col < 0 || row < 0 || col >= cols || row >= rows ? 0 : cells[4 * (row * cols + col) + kind];
}

export function put({ cols, rows, cells, sums }: Coat, col: number, row: number, kind: Kind, amount: number) {
  'worklet';
  if (col < 0 || row < 0 || col >= cols || row >= rows) return;
  const at = 4 * (row * cols + col) + kind;
  const next = Math.round(clamp(amount, 0, 255));
  sums[kind] += next - cells[at];
  cells[at] = next;
}

/**
 * Brings a kind nearer to an amount along a tool's way: to 0 it wipes, to more it lays on. `strength` is how near in one go, from 0 to
 * 1; it falls off towards the edge. Says how much has changed, in full cells.
 */
export function rub(coat: Coat, kind: Kind, { x1, y1, x2, y2 }: Way, radius: number, amount: number, strength = 1) {
  'worklet';
  const { cols, rows, cell, cells, sums } = coat;
  const [dx, dy] = [x2 - x1, y2 - y1];
  const long = Math.max(dx * dx + dy * dy, 1e-6);
  const left = Math.max(0, Math.floor((Math.min(x1, x2) - radius) / cell));
  const right = Math.min(cols - 1, Math.floor((Math.max(x1, x2) + radius) / cell));
  const top = Math.max(0, Math.floor((Math.min(y1, y2) - radius) / cell));
  const bottom = Math.min(rows - 1, Math.floor((Math.max(y1, y2) + radius) / cell));
  const reach = radius * radius;
  const core = 0.5 * reach;
  let changed = 0;
  for (let row = top; row <= bottom; row++) {
    const y = (row + 0.5) * cell - y1;
    for (let col = left; col <= right; col++) {
      const at = 4 * (row * cols + col) + kind;
      const before = cells[at];
      if (before === amount) continue; // most are, under a hand that rubs to and fro
      const x = (col + 0.5) * cell - x1;
      const along = Math.min(1, Math.max(0, (x * dx + y * dy) / long));
      const aside = x - along * dx;
      const below = y - along * dy;
      const far = aside * aside + below * below;
      if (far >= reach) continue;
      const step = (amount - before) * strength * (far <= core ? 1 : (reach - far) / (reach - core));
      // Never stuck one step before the end.
      const next = before + (step < 0 ? Math.floor(step) : Math.ceil(step));
      cells[at] = next;
      changed += Math.abs(next - before);
      sums[kind] += next - before;
    }
  }
  return changed / 255;
}

/** Brings what is less than one amount or more than another nearer to it, everywhere: for the rest that follows by itself. */
export function settleCoat({ cells, sums }: Coat, kind: Kind, least: number, most: number, share: number) {
  'worklet';
  let sum = 0;
  for (let at = kind; at < cells.length; at += 4) {
    const before = cells[at];
    if (before < least) cells[at] = before + Math.ceil((least - before) * share);
    else if (before > most) cells[at] = before - Math.ceil((before - most) * share);
    sum += cells[at];
  }
  sums[kind] = sum;
}

/** How much of a kind lies there on average, from 0 to 1. */
export function shareOf({ cols, rows, sums }: Coat, kind: Kind) {
  'worklet';
  return sums[kind] / (255 * cols * rows);
}

/** The middle of the patch, so many cells wide, that has the most of a kind: where somebody looking for the last of it should look. */
export function mostOf({ cols, rows, cell, cells }: Coat, kind: Kind, patch = 8) {
  'worklet';
  const across = Math.ceil(cols / patch);
  const sums = new Float32Array(across * Math.ceil(rows / patch));
  for (let row = 0; row < rows; row++) {
    const line = Math.floor(row / patch) * across;
    for (let col = 0; col < cols; col++) sums[line + Math.floor(col / patch)] += cells[4 * (row * cols + col) + kind];
  }
  let most = 0;
  for (let n = 1; n < sums.length; n++) if (sums[n] > sums[most]) most = n;
  const x = Math.min(((most % across) + 0.5) * patch, cols - 0.5 * patch) * cell;
  const y = Math.min((Math.floor(most / across) + 0.5) * patch, rows - 0.5 * patch) * cell;
  return { x, y };
}
