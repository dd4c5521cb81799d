import type { Room } from '../../shared/stage/room';
import { poolAt } from './pools';

export type Place = Room & {
  pool: { x: number; y: number; width: number; height: number; corner: number };
  /** Where the net lies, and where leaves from it are heaped. */
  home: { x: number; y: number };
  heap: { x: number; y: number };
};

export const RIM = 26;
/** The ladder stands out above the pool; below it there is room for the heap, the net and some words. */
const LADDER = 44;
const BELOW = 146;

export function layPool(room: Room, round: number): Place {
  const { width, top, bottom } = room;
  const wide = Math.max(60, Math.min(width - 2 * RIM - 8, 560));
  const high = Math.max(60, Math.min(bottom - top - LADDER - RIM - BELOW, 1.9 * wide));
  const [x, y] = [(width - wide) / 2, top + LADDER + Math.max(0, 0.3 * (bottom - top - LADDER - RIM - BELOW - high))];
  const corner = 12 + (Math.min(wide, high) / 2 - 12) * poolAt(round).round;
  const foot = y + high + RIM;
  return {
    ...room,
    pool: { x, y, width: wide, height: high, corner },
    home: { x: x + 0.82 * wide, y: foot + 2 },
    heap: { x: x + 0.2 * wide, y: foot + 16 },
  };
}

/** From the ladder to the heap. */
export const busyAt = ({ pool }: Place) => ({ top: pool.y - LADDER, bottom: pool.y + pool.height + RIM + 32 });

/** How far a place in the pool is from its wall: below 0 in the water. */
export function beyond({ pool }: Place, x: number, y: number) {
  'worklet';
  const { width, height, corner } = pool;
  const right = Math.abs(x - width / 2) - width / 2 + corner;
  const down = Math.abs(y - height / 2) - height / 2 + corner;
  return Math.hypot(Math.max(right, 0), Math.max(down, 0)) + Math.min(Math.max(right, down), 0) - corner;
}

type Floats = { x: number; y: number; vx: number; vy: number };

/** Keeps something so wide in the water; it bounces off softly. */
export function keepIn(place: Place, thing: Floats, wide: number) {
  'worklet';
  const off = beyond(place, thing.x, thing.y) + wide;
  if (off <= 0) return;
  const right = beyond(place, thing.x + 1, thing.y) - beyond(place, thing.x - 1, thing.y);
  const down = beyond(place, thing.x, thing.y + 1) - beyond(place, thing.x, thing.y - 1);
  const long = Math.hypot(right, down) || 1;
  const [nx, ny] = [right / long, down / long];
  thing.x -= nx * off;
  thing.y -= ny * off;
  const into = thing.vx * nx + thing.vy * ny;
  if (into <= 0) return;
  thing.vx -= 1.3 * into * nx;
  thing.vy -= 1.3 * into * ny;
}
