import type { World } from './world';

/** Between two of four that ring. */
export const RING_SECONDS = 0.26;

/** The four that won ring one after the other. */
export function ring({ four, events }: World, dt: number) {
  'worklet';
  if (!four.cells.length || four.age < 0 || four.age > 90) return;
  const before = Math.floor(four.age / RING_SECONDS);
  four.age += dt;
  const now = Math.floor(four.age / RING_SECONDS);
  if (now > before && before < four.cells.length) events.push({ what: 'ring', n: before });
  if (four.age > RING_SECONDS * (four.cells.length + 2)) {
    four.age = 99;
    events.push({ what: 'rung' });
  }
}
