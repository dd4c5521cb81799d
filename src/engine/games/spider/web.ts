import { hash01 } from '@/kit/numbers/random';

// The web in its own measure: its hub at 0, 0, and its outermost ring about 1 away. Nothing in it is quite even.

export const RINGS = 8;
export const SPOKES = 15;

export const angleOf = (spoke: number) => {
  'worklet';
  const n = ((spoke % SPOKES) + SPOKES) % SPOKES;
  return ((spoke + 0.42 * (hash01(n) - 0.5)) / SPOKES) * 2 * Math.PI - Math.PI / 2;
};

/** Where a ring crosses a spoke. Rings begin with 1. */
export function crossing(ring: number, spoke: number) {
  'worklet';
  const n = ((spoke % SPOKES) + SPOKES) % SPOKES;
  const far = (0.26 + (0.74 * ring) / RINGS) * (1 + 0.07 * (hash01(n * 3 + 1) - 0.5)) + 0.016 * (hash01(n * 17 + ring) - 0.5);
  const angle = angleOf(spoke);
  return { x: far * Math.cos(angle), y: far * Math.sin(angle) };
}

/** A place on a ring; between two spokes the thread sags towards the hub. */
export function webAt(ring: number, spoke: number) {
  'worklet';
  const n = Math.floor(spoke);
  const part = spoke - n;
  const [from, to] = [crossing(ring, n), crossing(ring, n + 1)];
  const sag = 1 - 0.13 * 4 * part * (1 - part);
  return { x: (from.x + (to.x - from.x) * part) * sag, y: (from.y + (to.y - from.y) * part) * sag };
}
