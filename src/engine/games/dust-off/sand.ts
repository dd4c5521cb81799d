import { clamp, hash01 } from '@/kit/numbers/random';

/** Loose sand in a tray, by its height in cells, around a solid thing that it covers. All measures are points. */
export type Sand = {
  cols: number;
  rows: number;
  heights: Float32Array;
  /** How high the thing rises there; far below 0 where there is none. */
  solid: Float32Array;
  /** For its shader. */
  bytes: Uint8Array;
  /** For each square of cells, how many more times it is looked through for sand that slides. */
  awake: Uint8Array;
  /** And which of its four quarters look different since it was drawn, a bit for each. */
  moved: Uint8Array;
  /** How many squares lie side by side, and where the next look begins. */
  across: number;
  next: number;
  calm: boolean;
};

export const CELL = 5.5;
/** What the lowest byte of a height stands for. */
export const LOWEST = -40;
/** Where sand lies so much higher than a body, neither that nor its shadow is looked for. */
export const ROOF = 12;
/** A slope that is steeper slides: so much from cell to cell. */
const STEEP = 0.34 * CELL;
/** Cells along the side of a square, and how many squares a phone looks through in a frame. */
export const SIDE = 8;
const HALF = SIDE / 2;
const MOST = 16;
const AWAKE = 7;
/** A height that changes by less looks the same. */
const SEEN = 0.3;

/** Its shader has still to be told. */
export function newSand(width: number, height: number, lie: (x: number, y: number) => number): Sand {
  const [cols, rows] = [Math.ceil(width / CELL) + 1, Math.ceil(height / CELL) + 1];
  const heights = Float32Array.from({ length: cols * rows }, (_, n) => lie((n % cols) * CELL, Math.floor(n / cols) * CELL));
  const [across, down] = [Math.ceil(cols / SIDE), Math.ceil(rows / SIDE)];
  return {
    cols,
    rows,
    heights,
    solid: new Float32Array(cols * rows).fill(-99),
    bytes: new Uint8Array(4 * cols * rows).fill(255),
    awake: new Uint8Array(across * down),
    moved: new Uint8Array(across * down),
    across,
    next: 0,
    calm: true,
  };
}

/** Writes all heights for the shader. */
export function tellSand({ heights, bytes }: Sand) {
  for (let n = 0; n < heights.length; n++) {
    const high = heights[n] - LOWEST;
    const whole = high | 0;
    bytes[4 * n] = whole;
    bytes[4 * n + 1] = 255 * (high - whole);
  }
}

/**
 * Tells the shader how high a body rises around each place: where sand lies far above that, neither it nor its shadow is looked for.
 * It is told by blocks of four times four cells.
 */
export function tellRoof({ cols, rows, bytes }: Sand, body: Float32Array) {
  const [across, down] = [Math.ceil(cols / 4), Math.ceil(rows / 4)];
  const tops = new Float32Array(across * down).fill(LOWEST);
  for (let row = 0; row < rows; row++) {
    const blocks = (row >> 2) * across;
    for (let col = 0; col < cols; col++) {
      const high = body[row * cols + col];
      if (high > tops[blocks + (col >> 2)]) tops[blocks + (col >> 2)] = high;
    }
  }
  for (let y = 0; y < down; y++) {
    for (let x = 0; x < across; x++) {
      let roof = LOWEST;
      // a shadow falls to the right and down, over two blocks; a bowl's mouth lies open as far as three above its rim
      for (let row = Math.max(0, y - 2); row <= y + 3 && row < down; row++)
        for (let col = Math.max(0, x - 2); col <= x + 1 && col < across; col++)
          if (tops[row * across + col] > roof) roof = tops[row * across + col];
      const byte = roof - LOWEST;
      for (let row = 4 * y; row < 4 * y + 4 && row < rows; row++)
        for (let col = 4 * x; col < 4 * x + 4 && col < cols; col++) bytes[4 * (row * cols + col) + 2] = byte;
    }
  }
}

export function wake(sand: Sand, x: number, y: number, reach: number) {
  'worklet';
  const { awake, across, cols, rows } = sand;
  const square = CELL * SIDE;
  const [left, right] = [
    Math.max(0, Math.floor((x - reach) / square)),
    Math.min(Math.ceil(cols / SIDE) - 1, Math.floor((x + reach) / square)),
  ];
  const [top, low] = [
    Math.max(0, Math.floor((y - reach) / square)),
    Math.min(Math.ceil(rows / SIDE) - 1, Math.floor((y + reach) / square)),
  ];
  for (let row = top; row <= low; row++) for (let col = left; col <= right; col++) awake[row * across + col] = AWAKE;
  sand.calm = false;
}

/** The surface that one sees and touches: sand, or the thing. */
export function surfaceAt({ cols, rows, heights, solid }: Sand, x: number, y: number) {
  'worklet';
  const n = clamp(Math.round(y / CELL), 0, rows - 1) * cols + clamp(Math.round(x / CELL), 0, cols - 1);
  return Math.max(heights[n], solid[n]);
}

export function isBare({ cols, rows, heights, solid }: Sand, x: number, y: number) {
  'worklet';
  const n = clamp(Math.round(y / CELL), 0, rows - 1) * cols + clamp(Math.round(x / CELL), 0, cols - 1);
  return solid[n] > heights[n];
}

/** Whether the thing lies there, high enough to come out of the sand. */
export function onVessel({ cols, rows, solid }: Sand, x: number, y: number) {
  'worklet';
  return solid[clamp(Math.round(y / CELL), 0, rows - 1) * cols + clamp(Math.round(x / CELL), 0, cols - 1)] >= 8;
}

/** Lets sand fall on a place, shared by the four cells around it. */
export function strew({ cols, rows, heights, solid }: Sand, x: number, y: number, amount: number) {
  'worklet';
  const [left, top] = [Math.floor(x / CELL), Math.floor(y / CELL)];
  const [u, v] = [x / CELL - left, y / CELL - top];
  for (let corner = 0; corner < 4; corner++) {
    const [right, below] = [corner & 1, corner >> 1];
    const [col, row] = [left + right, top + below];
    if (col < 0 || row < 0 || col >= cols || row >= rows) continue; // over the rim
    const n = row * cols + col;
    const share = amount * (right ? u : 1 - u) * (below ? v : 1 - v);
    if (solid[n] > heights[n] && share < 0.9) continue; // single grains roll off smooth clay
    heights[n] = Math.max(heights[n], solid[n]) + share;
  }
}

/** Lets steep slopes of a square slide, to the right and down or back, and writes its heights for the shader. */
function slideSquare(sand: Sand, square: number) {
  'worklet';
  const { cols, rows, heights, solid, bytes, across } = sand;
  const [left, top] = [(square % across) * SIDE, Math.floor(square / across) * SIDE];
  const [right, low] = [Math.min(cols, left + SIDE), Math.min(rows, top + SIDE)];
  let moved = 0;
  for (let row = top; row < low; row++) {
    for (let col = left; col < right; col++) {
      const n = row * cols + col;
      for (let side = 0; side < 2; side++) {
        if (side === 0 ? col === cols - 1 : row === rows - 1) continue;
        const m = side === 0 ? n + 1 : n + cols;
        // a call of `Math.max` costs a phone more than both
        let here = heights[n];
        if (solid[n] > here) here = solid[n];
        let there = heights[m];
        if (solid[m] > there) there = solid[m];
        const fall = here - there;
        if (fall < STEEP && fall > -STEEP) continue;
        const from = fall > 0 ? n : m;
        const to = fall > 0 ? m : n;
        let ground = solid[from];
        if (ground < 0) ground = 0;
        const loose = heights[from] - ground;
        if (loose <= 0) continue;
        let flow = 0.3 * ((fall > 0 ? fall : -fall) - STEEP) + 0.04;
        if (flow > loose) flow = loose;
        heights[from] -= flow;
        if (loose - flow < 0.3 && solid[from] > 0) heights[from] = ground - 1.2; // the last grains roll off
        heights[to] = (fall > 0 ? there : here) + flow;
        if (flow > 0.12) moved++;
      }
      const high = heights[n] - LOWEST;
      const change = high - bytes[4 * n] - bytes[4 * n + 1] / 255;
      if (change < SEEN && change > -SEEN) continue;
      const whole = high | 0;
      bytes[4 * n] = whole;
      bytes[4 * n + 1] = 255 * (high - whole);
      sand.moved[square] |= 1 << ((row - top < HALF ? 0 : 2) + (col - left < HALF ? 0 : 1));
    }
  }
  return moved;
}

/** Looks through what is awake, some squares at a time. */
export function slide(sand: Sand) {
  'worklet';
  if (sand.calm) return;
  const { awake } = sand;
  const count = awake.length;
  let looked = 0;
  let first = -1;
  for (let i = 0; i < count; i++) {
    const square = (sand.next + i) % count;
    if (awake[square] === 0) continue;
    if (looked === MOST) {
      first = square;
      break;
    }
    looked++;
    awake[square] = slideSquare(sand, square) > 1 ? AWAKE : awake[square] - 1;
  }
  if (first >= 0) sand.next = first;
  sand.calm = looked === 0;
}

/** Sand is never flat. */
export const ripple = (x: number, y: number) =>
  2.2 * Math.sin(0.021 * x + 0.034 * y + 1.3 * Math.sin(0.017 * y)) + 1.5 * Math.sin(0.051 * x - 0.028 * y) + 0.7 * hash01(x + 1.7 * y);
