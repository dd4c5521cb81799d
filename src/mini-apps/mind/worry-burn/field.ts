import { fract } from '@/kit/numbers/random';

/** One burn: up to four places where the paper was lit. `b` only grows, and `s` is its value when each was lit. */
export type FireState = { px: number[]; py: number[]; s: number[]; n: number; b: number; seed: number };

export const MOST_FIRES = 4;

/** Another seed, from 0 to 40, makes the edge ragged in another way. */
export function makeFire(seed: number): FireState {
  'worklet';
  return {
    px: [0, 0, 0, 0],
    py: [0, 0, 0, 0],
    s: [99, 99, 99, 99], // so high that no fire has begun there
    n: 0,
    b: 0,
    seed,
  };
}

const SCALE = Math.fround(0.1031);
const FAR = Math.fround(33.33);

/** The twin of the shaders' hash. Their numbers have half as many digits, so each result is rounded to theirs. */
export function hash(x: number, y: number) {
  'worklet';
  const f = Math.fround;
  const h1 = fract(f(SCALE * x));
  const h2 = fract(f(SCALE * y));
  const d = f(f(f(h1 * f(h2 + FAR)) + f(h2 * f(h1 + FAR))) + f(h1 * f(h1 + FAR)));
  return fract(f(f(f(h1 + d) + f(h2 + d)) * f(h1 + d)));
}

function vnoise(x: number, y: number) {
  'worklet';
  const ix = Math.floor(x);
  const iy = Math.floor(y);
  const tx = x - ix;
  const ty = y - iy;
  const fx = tx * tx * (3 - 2 * tx);
  const fy = ty * ty * (3 - 2 * ty);
  const a = hash(ix, iy);
  const b = hash(ix + 1, iy);
  const c = hash(ix, iy + 1);
  return a + (b - a) * fx + (c - a) * fy * (1 - fx) + (hash(ix + 1, iy + 1) - b) * fx * fy;
}

/**
 * How far the fire is from a place of the sheet (0 to 1 across and down), in diagonals. Below 0 the paper is gone. The noise holds
 * the fire back, which makes its edge ragged.
 */
export function fieldAt(fire: FireState, u: number, v: number, w: number, h: number) {
  'worklet';
  const diagonal = Math.hypot(w, h);
  let nearest = 99;
  for (let k = 0; k < fire.n; k++) {
    const away = Math.hypot((u - fire.px[k]) * w, (v - fire.py[k]) * h) / diagonal;
    nearest = Math.min(nearest, away - (fire.b - fire.s[k]));
  }
  const { seed } = fire;
  return nearest + 0.11 * vnoise(7 * u + seed, 7 * v + seed) + 0.035 * vnoise(23 * u + 1.7 * seed, 23 * v + 1.7 * seed);
}
