// What the koi pond and the cozy window have in common: they carry their own chance, and tell what happens in them.

/** Anything with a generator of its own: `seed` is a whole number of 32 bits and moves on at each draw. */
export type Seeded = { seed: number };

/** The next number, from 0 up to but never 1: the same as the kit's `rng` gives for this seed. */
export function rand(state: Seeded) {
  'worklet';
  state.seed = (state.seed + 0x6d2b79f5) >>> 0;
  let t = Math.imul(state.seed ^ (state.seed >>> 15), state.seed | 1);
  t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
  return ((t ^ (t >>> 14)) >>> 0) / 4_294_967_296;
}

export function between(state: Seeded, a: number, b: number) {
  'worklet';
  return a + rand(state) * (b - a);
}

/** A scene's `events`, each with its code and an argument: `useScene` hands them to `onEvent` once a frame, in their order. */
export type SceneEventQueue = [code: number, argument: number][];

/** In seconds, for `useScene`: however long a frame took, no drop and no fish jumps. */
export const LONGEST_STEP = 0.034;
