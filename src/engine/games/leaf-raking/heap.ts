import { clamp, hash01 } from '@/kit/numbers/random';
import { LAWN } from './looks';
import type { World } from './world';

/** The heap is known by its heights, in cells of so many points. */
export const CELL = 12;
export const COLS = 31;
export const ROWS = 47;
/** What each leaf adds to it, in points for a cell. */
const THICK = 11;
/** So near to its middle a leaf belongs to the heap. */
export const HEAP = 114;
/** How much somebody who lies under the leaves lifts them, and how far around. */
const BODY = 17;

export function cellAt(x: number, y: number) {
  'worklet';
  const col = clamp(Math.floor(x / CELL + COLS / 2), 1, COLS - 2);
  const row = clamp(Math.floor(y / CELL + ROWS / 2), 1, ROWS - 2);
  return row * COLS + col;
}

/** How high the leaves lie, cell by cell, without steps from one to the next. */
export function pile({ x, y, up: air, count, heights, blurred }: World) {
  'worklet';
  blurred.fill(0);
  for (let i = 0; i < count; i++) {
    if (air[i] > 6) continue;
    const [px, py] = [clamp(x[i] / CELL + COLS / 2 - 0.5, 1, COLS - 3), clamp(y[i] / CELL + ROWS / 2 - 0.5, 1, ROWS - 3)];
    const [col, line] = [Math.floor(px), Math.floor(py)];
    const [u, v] = [px - col, py - line];
    const cell = line * COLS + col;
    blurred[cell] += (1 - u) * (1 - v);
    blurred[cell + 1] += u * (1 - v);
    blurred[cell + COLS] += (1 - u) * v;
    blurred[cell + COLS + 1] += u * v;
  }
  for (let row = 1; row < ROWS - 1; row++)
    for (let at = row * COLS + 1; at < row * COLS + COLS - 1; at++) {
      const beside = blurred[at - 1] + blurred[at + 1] + blurred[at - COLS] + blurred[at + COLS];
      const corners = blurred[at - COLS - 1] + blurred[at - COLS + 1] + blurred[at + COLS - 1] + blurred[at + COLS + 1];
      heights[at] = THICK * (0.25 * blurred[at] + 0.125 * beside + 0.0625 * corners);
    }
}

/** Where most of them lie, and how many those are. Of two heaps it is the larger one, not the lawn between them. */
export function measure({ heights, heap, x, y, count }: World) {
  'worklet';
  let peak = 0;
  for (let at = 0; at < heights.length; at++) if (heights[at] > heights[peak]) peak = at;
  heap.high = heights[peak];
  let most = -1;
  for (const from of [-1, peak]) {
    let [midX, midY] = from < 0 ? [0, 0] : [((from % COLS) - COLS / 2 + 0.5) * CELL, (Math.floor(from / COLS) - ROWS / 2 + 0.5) * CELL];
    // first from wherever they lie, then only from around there
    for (let look = 0; look < 4; look++) {
      const reach = from < 0 && look === 0 ? 1e9 : HEAP * HEAP;
      let [sum, sumX, sumY] = [1e-6, 0, 0];
      for (let at = 0; at < heights.length; at++) {
        if (heights[at] === 0) continue;
        const [px, py] = [((at % COLS) - COLS / 2 + 0.5) * CELL, (Math.floor(at / COLS) - ROWS / 2 + 0.5) * CELL];
        if ((px - midX) ** 2 + (py - midY) ** 2 > reach) continue;
        const much = heights[at] ** 3;
        sum += much;
        sumX += much * px;
        sumY += much * py;
      }
      midX = sumX / sum;
      midY = sumY / sum;
    }
    let near = 0;
    for (let i = 0; i < count; i++) if (Math.hypot(x[i] - midX, y[i] - midY) < HEAP) near++;
    if (near <= most) continue;
    most = near;
    heap.x = midX;
    heap.y = midY;
  }
  heap.share = count ? most / count : 0;
}

/** How high a leaf lies there, on others and on whoever is under them. */
export function heightFor({ x, y, heights, layer, kind, dog }: World, i: number) {
  'worklet';
  // along the far edge they would seem to float behind the lawn
  const edge = clamp((y[i] + LAWN.height / 2) / 90, 0.2, 1);
  const high = heights[cellAt(x[i], y[i])] * (0.08 + 0.92 * layer[i]) * edge;
  if (kind !== 'bed' || dog.does !== 'lies') return high;
  const far = ((x[i] - dog.x) / 52) ** 2 + ((y[i] - dog.y + 8) / 30) ** 2;
  return high + BODY * Math.max(0, 1 - far);
}

/** Most lie flat. */
export function liesFlat(i: number) {
  'worklet';
  return hash01(i) < 0.8 ? 0 : 0.9;
}
