import { clamp, hash01 } from '@/kit/numbers/random';
import { SILL, WIDE } from './place';
import { CELL, grow, type Yard } from './yard';

/** Only what is so high slides: walls that were cut stand. */
const HEAPED = 30;

export function puff(yard: Yard, x: number, y: number, vx: number, vy: number, rise: number, size: number) {
  'worklet';
  if (yard.puffs.length < 70) yard.puffs.push({ x, y, vx, vy, high: 4, rise, size, age: 0 });
}

/** Snow that comes to lie as a heap. */
export function heap(yard: Yard, x: number, y: number, load: number, radius: number) {
  'worklet';
  const { cols, rows, heights, changed, loose } = yard;
  const reach = radius / CELL;
  const [cx, cy] = [clamp(x, 10, WIDE - 10) / CELL, Math.max(3, (y - SILL) / CELL)];
  const [left, right] = [Math.max(0, Math.ceil(cx - reach)), Math.min(cols - 1, Math.floor(cx + reach))];
  const [top, bottom] = [Math.max(0, Math.ceil(cy - reach)), Math.min(rows - 1, Math.floor(cy + reach))];
  let sum = 0;
  for (const adds of [false, true]) {
    const high = adds && sum > 0 ? load / sum : 0;
    for (let row = top; row <= bottom; row++) {
      for (let col = left; col <= right; col++) {
        const far = ((col - cx) ** 2 + (row - cy) ** 2) / reach ** 2;
        if (far >= 1) continue;
        const share = (1 - far) ** 0.8 * (0.85 + 0.3 * hash01(col * 7 + row * 131));
        if (adds) heights[row * cols + col] = Math.min(76, heights[row * cols + col] + share * high);
        else sum += share;
      }
    }
  }
  grow(changed, left, top, right, bottom);
  if (loose.seconds <= 0) Object.assign(loose, { left: 1e9, top: 1e9, right: -1, bottom: -1 });
  grow(loose, left - 2, top - 2, right + 2, bottom + 2);
  loose.seconds = 0.9;
}

/** Heaps slide until they are no steeper than snow lies. What was cut stands. */
export function slide({ cols, rows, heights, loose, changed }: Yard) {
  'worklet';
  const [left, right] = [Math.max(1, loose.left), Math.min(cols - 2, loose.right)];
  const [top, bottom] = [Math.max(0, loose.top), Math.min(rows - 2, loose.bottom)];
  for (let row = top; row <= bottom; row++) {
    for (let n = row * cols + left; n <= row * cols + right; n++) {
      const below = n + cols;
      if (
        heights[n] < HEAPED &&
        heights[n + 1] < HEAPED &&
        heights[below - 1] < HEAPED &&
        heights[below] < HEAPED &&
        heights[below + 1] < HEAPED
      )
        continue;
      if (row > 0 && heights[n] > HEAPED) {
        // no heap of snow has a point
        const above = heights[n] - 0.25 * (heights[n - 1] + heights[n + 1] + heights[n - cols] + heights[below]);
        if (above > 0.8) {
          heights[n] -= 0.5 * above;
          heights[n - 1] += 0.125 * above;
          heights[n + 1] += 0.125 * above;
          heights[n - cols] += 0.125 * above;
          heights[below] += 0.125 * above;
        }
      }
      // right, down, and both slants: else heaps would be pyramids
      for (let way = 0; way < 4; way++) {
        const to = way === 0 ? n + 1 : below + way - 2;
        const most = way % 2 ? 8.4 : 6;
        const steep = heights[n] - heights[to];
        if ((steep <= most && steep >= -most) || (heights[n] < HEAPED && heights[to] < HEAPED)) continue;
        const moves = 0.16 * (steep > 0 ? steep - most : steep + most);
        heights[n] -= moves;
        heights[to] += moves;
      }
    }
  }
  grow(changed, left, top, right + 1, bottom + 1);
}

/** Takes what lies before the edge, down to `over` the stone; tells how much it was. */
export function cut(yard: Yard, x: number, y: number, angle: number, half: number, deep: number, over: number) {
  'worklet';
  const { cols, rows, heights, changed } = yard;
  const [c, s] = [Math.cos(angle), Math.sin(angle)];
  const reach = half + 6;
  const [left, right] = [Math.max(0, Math.ceil((x - reach) / CELL)), Math.min(cols - 1, Math.floor((x + reach) / CELL))];
  const [top, bottom] = [Math.max(0, Math.ceil((y - SILL - reach) / CELL)), Math.min(rows - 1, Math.floor((y - SILL + reach) / CELL))];
  let taken = 0;
  for (let row = top; row <= bottom; row++) {
    for (let col = left; col <= right; col++) {
      const [dx, dy] = [col * CELL - x, SILL + row * CELL - y];
      const across = Math.abs(dx * c + dy * s);
      const ahead = dx * s - dy * c;
      if (across > half + 4 || ahead > 4 || ahead < -deep) continue;
      // its sides are steep, not sheer: so they stay straight whatever the cells
      const floor = over + Math.max(0, across - half + 3) * 4;
      const n = row * cols + col;
      if (heights[n] <= floor) continue;
      taken += heights[n] - floor;
      heights[n] = floor;
    }
  }
  if (taken > 0) grow(changed, left, top, right, bottom);
  return taken;
}
