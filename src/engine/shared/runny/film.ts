import { smoothly } from '@/kit/canvas/shader';

// What runs until it lies level: icing, polish. It lives in a grid around 0, 0, and a shader shows it.

/** How many cells there are across and down, and how wide one is in points. */
export const CELLS = 52;
export const CELL = 6;

export type Film = {
  /** For each cell the bytes that the shader reads. */
  bytes: Uint8Array;
  high: Float32Array;
  /** Cells that icing can reach, and for each its neighbours to the right and below, or -1. */
  cells: number[];
  right: number[];
  down: number[];
  /** Cells just outside, and for each the one whose height it takes on: so the edge is told by the thing alone. */
  rim: number[];
  beside: number[];
};

function at(n: number) {
  'worklet';
  return (n + 0.5 - CELLS / 2) * CELL;
}

/**
 * `inside` tells how deep inside the thing's edge a place is, in points; so far from the edge, `bare`, the film stays. One that is `full`
 * is only looked at.
 */
export function newFilm(inside: (x: number, y: number) => number, bare: number, full = false): Film {
  'worklet';
  const bytes = new Uint8Array(4 * CELLS * CELLS);
  const high = new Float32Array(CELLS * CELLS);
  const cells: number[] = [];
  for (let n = 0; n < CELLS * CELLS; n++) {
    const far = inside(at(n % CELLS), at(Math.floor(n / CELLS)));
    const coded = Math.min(127, Math.max(0, far + 64)) * 2;
    bytes[4 * n] = Math.floor(coded);
    bytes[4 * n + 1] = 255 * (coded - Math.floor(coded));
    bytes[4 * n + 3] = 255;
    if (far > bare - 0.9 * CELL) cells.push(n);
  }
  const wets = new Set(cells);
  const rim: number[] = [];
  const beside: number[] = [];
  for (let n = 0; n < CELLS * CELLS; n++) {
    if (wets.has(n)) continue;
    let [near, best] = [14, -1];
    for (let dy = -3; dy <= 3; dy++) {
      for (let dx = -3; dx <= 3; dx++) {
        if (!wets.has(n + dx + dy * CELLS) || dx * dx + dy * dy >= near) continue;
        near = dx * dx + dy * dy;
        best = n + dx + dy * CELLS;
      }
    }
    if (best < 0) continue;
    rim.push(n);
    beside.push(best);
  }
  if (full) for (let n = 0; n < CELLS * CELLS; n++) bytes[4 * n + 2] = 127;
  return {
    bytes,
    high,
    cells,
    right: cells.map((n) => (wets.has(n + 1) ? n + 1 : -1)),
    down: cells.map((n) => (wets.has(n + CELLS) ? n + CELLS : -1)),
    rim,
    beside,
  };
}

/**
 * What is thick runs, what is thin clings: a puddle creeps on only while it is high enough. `rest` is the share of what is missing that
 * comes by itself. Tells how much is covered, at least so `thick`.
 */
export function level({ bytes, high, cells, right, down, rim, beside }: Film, rest: number, thick = 0.78) {
  'worklet';
  let covered = 0;
  for (let i = 0; i < cells.length; i++) {
    const n = cells[i];
    for (let side = 0; side < 2; side++) {
      const other = side ? down[i] : right[i];
      if (other < 0) continue;
      const [a, b] = [high[n], high[other]];
      const most = Math.max(a, b);
      const least = Math.min(a, b);
      if (most < 0.05 || (least < 0.12 && most < 0.42)) continue;
      const flow = (a - b) * Math.min(0.22, 0.2 * most * most + 0.03);
      high[n] -= flow;
      high[other] += flow;
    }
    if (rest > 0 && high[n] < 1) high[n] += (1 - high[n]) * rest;
    if (high[n] > thick) covered++;
  }
  for (let i = 0; i < cells.length; i++) bytes[4 * cells[i] + 2] = Math.min(255, 127 * high[cells[i]]);
  for (let i = 0; i < rim.length; i++) bytes[4 * rim[i] + 2] = bytes[4 * beside[i] + 2];
  return covered / cells.length;
}

/** Adds some around a place, most of it in the middle. */
export function pour({ high, cells }: Film, x: number, y: number, much: number, wide = 15) {
  'worklet';
  for (const n of cells) {
    const dx = ((n % CELLS) + 0.5 - CELLS / 2) * CELL - x;
    const dy = (Math.floor(n / CELLS) + 0.5 - CELLS / 2) * CELL - y;
    const near = 1 - (dx * dx + dy * dy) / (wide * wide);
    if (near > 0 && high[n] < 1.9) high[n] += much * near;
  }
}

/** For runtime shaders whose first child is `cells`: how deep inside the film a place is, in points, and how thick it lies there. */
export const DEPTH = `
${smoothly('readCells', 'cells', 'rgb')}
float2 depth(float2 at, float bare) {
  float3 c = readCells(at / ${CELL.toFixed(1)} + ${(CELLS / 2).toFixed(1)});
  float edge = (c.r * 255.0 + c.g) * 0.5 - 64.0 - bare;
  float front = (c.b * 2.0 - 0.34) * 26.0;
  float h = max(9.0 - abs(edge - front), 0.0) / 9.0;
  return float2(min(edge, front) - 0.25 * h * h * 9.0, c.b);
}`;
