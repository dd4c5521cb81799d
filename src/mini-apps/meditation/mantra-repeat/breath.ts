import { smoothstep } from '@/kit/numbers/random';

/** Where a breath stands: `phase` from 0 to 1, and `split`, the share of it that goes in. */
export type Breath = { phase: number; split: number };

export const goesIn = ({ phase, split }: Breath) => {
  'worklet';
  return phase < split;
};

/** How far the in-breath or the out-breath has come, from 0 to 1. */
export const progressOf = ({ phase, split }: Breath) => {
  'worklet';
  return phase < split ? phase / split : (phase - split) / (1 - split);
};

function ease(x: number) {
  'worklet';
  return x < 0.5 ? 2 * x * x : 1 - (2 - 2 * x) ** 2 / 2;
}

/** How full the lungs are, from 0 to 1. */
export function fullness(breath: Breath) {
  'worklet';
  const full = ease(progressOf(breath));
  return goesIn(breath) ? full : 1 - full;
}

/** How much of the mantra's words is there. Of two parts, `which` 0 comes with the in-breath and 1 with the out-breath. */
export function partAlpha(breath: Breath, two: boolean, which: number) {
  'worklet';
  const along = progressOf(breath);
  if (two) return goesIn(breath) === (which === 0) ? smoothstep(0, 0.35, along) * (1 - smoothstep(0.72, 1, along)) : 0;
  return goesIn(breath) ? smoothstep(0, 0.65, along) : 1 - smoothstep(0.05, 0.85, along);
}

/** How far the words have turned to sparks, from 0 to 1. */
export function dissolved(breath: Breath, two: boolean) {
  'worklet';
  if (two) return Math.max(0, (progressOf(breath) - 0.62) / 0.38);
  return goesIn(breath) ? 0 : progressOf(breath);
}
