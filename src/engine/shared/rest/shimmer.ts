import { smoothstep } from '@/kit/numbers/random';

/** Seconds without a hand until what is left of a job shimmers, and how long it does. */
const LOOKS_FOR = 3;
const SHIMMERS = 7;

/** How much the last bits shimmer, from 0 to 1, after so many seconds without a hand: a slow wave or two, then it is quiet again. */
export function shimmerAfter(idle: number, still = false) {
  'worklet';
  const since = idle - LOOKS_FOR;
  if (since <= 0 || since >= SHIMMERS) return 0;
  const there = smoothstep(0, 1, since) * smoothstep(SHIMMERS, SHIMMERS - 1.5, since);
  return still ? there : there * (0.5 - 0.5 * Math.cos(since * 2.6));
}

/** Whether a scene has to stay awake for it. */
export function maybeShimmers(idle: number) {
  'worklet';
  return idle < LOOKS_FOR + SHIMMERS;
}
