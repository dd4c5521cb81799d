import { clamp, hash01 } from '@/kit/numbers/random';
import { HIGH, WIDE } from './board';

/** How far the magnet reaches. */
export const REACH = 12;
/** Between two places where a hair can stand. */
const BETWEEN = 3;
const STEP = 5;

type Place = { x: number; y: number };

/**
 * The hairs that a magnet leaves on its way: root x, y and tip x, y of each, one after another. Every hair has its own place on the
 * board, and leans to where the magnet went; around somebody it also stands away from them. `grown` is how long the newest are.
 */
export function hairsAlong(points: readonly number[], from: Place | undefined, grown = 1) {
  'worklet';
  const found = new Map<number, [far: number, x: number, y: number, along: number]>();
  let way = 0;
  for (let i = 0; i < points.length; i += 3) {
    const next = Math.min(i + 3, points.length - 3);
    const length = Math.hypot(points[next] - points[i], points[next + 1] - points[i + 1]);
    const steps = Math.max(1, Math.round(length / STEP));
    const [ux, uy] = length > 0 ? [(points[next] - points[i]) / length, (points[next + 1] - points[i + 1]) / length] : [0, 0];
    for (let step = 0; step < steps; step++) {
      const x = points[i] + (ux * length * step) / steps;
      const y = points[i + 1] + (uy * length * step) / steps;
      for (let row = Math.ceil((y - REACH) / BETWEEN); row <= (y + REACH) / BETWEEN; row++) {
        for (let col = Math.ceil((x - REACH) / BETWEEN); col <= (x + REACH) / BETWEEN; col++) {
          const far = Math.hypot(col * BETWEEN - x, row * BETWEEN - y);
          const key = row * 1000 + col;
          const before = found.get(key);
          if (far > REACH * (0.55 + 0.45 * hash01(key)) || (before && before[0] < far)) continue;
          // Without a way, or beside it, a hair leans away from the middle of the magnet.
          const [sx, sy] = [(col * BETWEEN - x) / REACH, (row * BETWEEN - y) / REACH];
          found.set(key, [far, 0.8 * ux + 0.8 * sx, 0.8 * uy + 0.8 * sy, way + (length * step) / steps]);
        }
      }
    }
    way += length;
  }
  const hairs: number[] = [];
  for (const [key, [, leanX, leanY, along]] of found) {
    const row = Math.round(key / 1000);
    const x = (key - 1000 * row + 0.9 * hash01(key + 0.3)) * BETWEEN;
    const y = (row + 0.9 * hash01(key + 0.7)) * BETWEEN;
    if (x < 0 || y < 0 || x > WIDE || y > HIGH) continue;
    let [dx, dy] = [leanX, leanY];
    if (from) {
      // Near the middle it lies every way: a parting there would look like a star.
      const off = Math.max(34, Math.hypot(x - from.x, y - from.y));
      const any = 6.3 * hash01(key + 0.2);
      dx = 0.35 * dx + (1.3 * (x - from.x)) / off + (24 / off) * Math.cos(any);
      dy = 0.35 * dy + (1.3 * (y - from.y)) / off + (24 / off) * Math.sin(any);
    }
    const turn = Math.atan2(dy, dx) + 1.1 * (hash01(key + 0.1) - 0.5);
    const young = grown < 1 ? clamp((way - along) / 26 + grown, 0.25, 1) : 1;
    const long = (7 + 8 * hash01(key + 0.5)) * young;
    hairs.push(x, y, x + long * Math.cos(turn), y + long * Math.sin(turn));
  }
  return hairs;
}
