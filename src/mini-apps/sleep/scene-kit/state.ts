import { rand, type Seeded } from '@/kit/numbers/random';

// What the koi pond and the cozy window have in common: they carry their own chance, and tell what happens in them.

export function between(state: Seeded, a: number, b: number) {
  'worklet';
  return a + rand(state) * (b - a);
}

/** A scene's `events`, each with its code and an argument: `useScene` hands them to `onEvent` once a frame, in their order. */
export type SceneEventQueue = [code: number, argument: number][];

/** In seconds, for `useScene`: however long a frame took, no drop and no fish jumps. */
export const LONGEST_STEP = 0.034;
