import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { pathAt, SILL, WIDE } from './place';
import { heap } from './snow';
import { BLADE, CELL, grow, type Yard } from './yard';

/** A crust breaks so far around the blade. */
const BREAKS = 46;
/** Snow that was beaten is so high. */
export const BEATEN = 6;
/** The plough comes when so much of the path is free, takes so many seconds, and leaves a wall so high. */
const NEARLY = 0.66;
export const PASSES = 3.6;
const WALL = 54;

const cellsAround = ({ cols, rows }: Yard, x: number, y: number, reach: number) => {
  'worklet';
  return {
    left: Math.max(0, Math.ceil((x - reach) / CELL)),
    right: Math.min(cols - 1, Math.floor((x + reach) / CELL)),
    top: Math.max(0, Math.ceil((y - SILL - reach) / CELL)),
    bottom: Math.min(rows - 1, Math.floor((y - SILL + reach) / CELL)),
  };
};

/** The edge of the shovel goes through a crust: it breaks in a star, and can be lifted off. */
export function crack(yard: Yard, x: number, y: number) {
  'worklet';
  const { cols, heights, crust, changed, events } = yard;
  const { left, right, top, bottom } = cellsAround(yard, x, y, BREAKS);
  const turn = 6.283 * hash01(x + y);
  let broke = 0;
  for (let row = top; row <= bottom; row++)
    for (let col = left; col <= right; col++) {
      const n = row * cols + col;
      const [dx, dy] = [col * CELL - x, SILL + row * CELL - y];
      const far = Math.hypot(dx, dy);
      if (far > BREAKS || !crust[n]) continue;
      crust[n] = 0;
      broke++;
      const ray = Math.abs(Math.sin(2.5 * (Math.atan2(dy, dx) + turn)) * far);
      if (ray < 6.5 || far > BREAKS - 6) heights[n] = Math.max(3, heights[n] - 8);
    }
  if (broke < 6) return false;
  grow(changed, left, top, right, bottom);
  events.push({ what: 'cracks' });
  return true;
}

/** Whether a whole crust lies before the blade: it slides over it. */
export function crusted({ cols, rows, crust }: Yard, x: number, y: number) {
  'worklet';
  const [col, row] = [clamp(Math.round(x / CELL), 0, cols - 1), clamp(Math.round((y - SILL) / CELL), 0, rows - 1)];
  return crust[row * cols + col] === 1;
}

/** The back of the shovel beats the snow flat. */
export function beat(yard: Yard, x: number, y: number) {
  'worklet';
  const { cols, heights, changed, events } = yard;
  const { left, right, top, bottom } = cellsAround(yard, x, y, BLADE + 4);
  let pressed = 0;
  for (let row = top; row <= bottom; row++)
    for (let col = left; col <= right; col++) {
      const n = row * cols + col;
      const rim = Math.max(0, Math.abs(col * CELL - x) - BLADE + 6);
      const floor = BEATEN + 2 * rim;
      if (heights[n] <= floor) continue;
      pressed += heights[n] - floor;
      heights[n] = floor;
    }
  if (pressed > 0) grow(changed, left, top, right, bottom);
  yard.unseen = true;
  events.push({ what: 'pat' });
}

export function ploughAt({ plough }: Yard) {
  'worklet';
  return -110 + (WIDE + 260) * (plough / PASSES);
}

/** It drives past the gate, when one is nearly at the door, and walls it up. */
export function passBy(yard: Yard, dt: number) {
  'worklet';
  const { cols, rows, heights, changed, gate, events } = yard;
  if (yard.plough < 0) {
    if (yard.share < NEARLY) return;
    yard.plough = 0;
    events.push({ what: 'plough' });
  }
  if (yard.plough >= PASSES) return;
  const before = ploughAt(yard);
  yard.plough += dt;
  const [from, to] = [Math.max(0, Math.floor((before - 40) / CELL)), Math.min(cols - 1, Math.floor((ploughAt(yard) - 40) / CELL))];
  const top = Math.round((gate - 104 - SILL) / CELL);
  for (let col = from; col <= to; col++)
    for (let row = top; row < Math.min(rows, top + 13); row++) {
      const high = WALL * smoothstep(0, 3, row - top) * smoothstep(13, 9, row - top) * (0.86 + 0.28 * hash01(col * 5 + row));
      heights[row * cols + col] = Math.max(heights[row * cols + col], high);
    }
  if (to >= from) grow(changed, from, top, to, top + 13);
  yard.moved = true;
}

/** Whether the blade stands in what the plough has left: that comes out in blocks. */
export function walled({ plough, gate }: Yard, y: number) {
  'worklet';
  return plough >= PASSES && y > gate - 116 && y < gate - 14;
}

/** The middle of what was dug, from the door to the gate: so it is ridden, and so it shows under the next snow. */
export function laneOf(yard: Yard, count: number): number[] {
  'worklet';
  const { cols, rows, heights, gate } = yard;
  const lane: number[] = [];
  for (let n = 0; n < count; n++) {
    const y = (n / count) * rows * CELL;
    const row = Math.min(rows - 1, Math.round(y / CELL));
    const own = pathAt(SILL + y, yard);
    let [sum, all] = [0, 0];
    for (let col = 0; col < cols; col++) {
      if (heights[row * cols + col] > BEATEN + 2 || Math.abs(col * CELL - own) > 70 || SILL + y > gate) continue;
      sum += col * CELL;
      all++;
    }
    lane.push(Math.round(all > 2 ? sum / all : own));
  }
  return lane;
}

/** Whoever opens the door sweeps what is left on the path, from the step down; `front` goes from 0 to 1. */
export function sweep(yard: Yard, front: number, much: number) {
  'worklet';
  const { cols, heights, changed, gate, kind } = yard;
  if (kind === 'wet') return;
  const last = Math.floor((front * (gate - 12 - SILL)) / CELL);
  for (let row = 0; row <= last; row++) {
    const middle = Math.round(pathAt(SILL + row * CELL, yard) / CELL);
    for (let col = middle - 7; col <= middle + 7; col++) {
      const n = row * cols + col;
      const floor = (kind === 'flat' ? BEATEN : 0) + 14 * Math.max(0, Math.abs(col - middle) - 4);
      if (heights[n] > floor) heights[n] += (floor - heights[n]) * much;
    }
  }
  grow(changed, 0, 0, cols - 1, last);
}

/** For those who play without a finger: a quarter of the path is freed, from the gate up. */
export function freeMore(yard: Yard) {
  'worklet';
  const { cols, heights, changed, crust, gate, kind } = yard;
  let more = (gate - SILL) / CELL / 4;
  for (let row = Math.round((gate - 12 - SILL) / CELL); row >= 0 && more > 0; row--) {
    const middle = Math.round(pathAt(SILL + row * CELL, yard) / CELL);
    let taken = 0;
    for (let col = middle - 6; col <= middle + 6; col++) {
      const n = row * cols + col;
      const floor = kind === 'flat' ? BEATEN : 0;
      crust[n] = 0;
      taken += Math.max(0, heights[n] - floor);
      heights[n] = Math.min(heights[n], floor);
    }
    if (taken < 30) continue;
    more--;
    if (kind !== 'flat' && row % 4 === 0) heap(yard, (middle + (row % 8 ? 14 : -14)) * CELL, SILL + row * CELL, 2 * taken, 30);
  }
  grow(changed, 0, 0, cols - 1, yard.rows - 1);
  yard.moved = true;
  yard.unseen = true;
  yard.events.push({ what: 'thump' });
}
