import { useEffect, useRef } from 'react';
import { cancelAnimation, Easing, ReduceMotion, useSharedValue, withRepeat, withSequence, withTiming } from 'react-native-reanimated';

/** What the muscles do: what a step of the script is called, or "idle" outside of a session. */
export type Effort = 'intro' | 'prep' | 'tense' | 'release' | 'soak' | 'outro' | 'idle';

/** The rings begin so many radii away, and close in to one. */
export const FAR = 2.8;

const SOFT = Easing.inOut(Easing.sin);
const CUBIC = Easing.inOut(Easing.cubic);

// The user moves with it, so it also moves where motion is reduced.
const ALWAYS = ReduceMotion.Never;
const to = (value: number, duration: number, easing = Easing.inOut(Easing.quad)) =>
  withTiming(value, { duration, easing, reduceMotion: ALWAYS });
const then = (...moves: number[]) => withSequence(ALWAYS, ...moves);
const forEver = (move: number, back = true) => withRepeat(move, -1, back, undefined, ALWAYS);

/** The resting light swings between these, slowly; only before an effort it calls for attention. */
const GLOW = { prep: [0.3, 0.85], rest: [0.3, 0.55] };
const RESTS: Readonly<Record<string, { cool: number; spread: number }>> = { soak: { cool: 0.45, spread: 2.4 } };
const NO_REST = { cool: 0, spread: 1.6 };

/** The figure does what the words ask for: its hands close quickly and open slowly. */
export function useFists(closed: boolean) {
  const fists = useSharedValue(0);
  useEffect(() => {
    fists.value = closed ? to(1, 450) : to(0, 1100);
  }, [closed, fists]);
  return fists;
}

/** Everything that moves on the figure while muscles are tensed and let go. `index` tells two efforts of the same kind apart. */
export function useTension(effort: Effort, index: number, paused: boolean) {
  const warm = useSharedValue(0);
  const cool = useSharedValue(0);
  const glow = useSharedValue(0.4);
  /** The size of the warm and the cool light. */
  const spread = useSharedValue(1.6);
  const squeeze = { size: useSharedValue(1), shown: useSharedValue(0) };
  const ripple = { size: useSharedValue(1), shown: useSharedValue(0) };
  const rippled = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: shared values stay the same
  useEffect(() => {
    if (effort !== 'release') rippled.current = false;
    if (paused) {
      cancelAnimation(spread);
      cancelAnimation(squeeze.size);
      squeeze.shown.value = to(0, 300);
    } else if (effort === 'tense') {
      warm.value = to(1, 350);
      cool.value = to(0, 300);
      spread.value = then(to(1.15, 500, CUBIC), forEver(to(1.3, 240, SOFT)));
      squeeze.size.value = FAR;
      squeeze.size.value = forEver(to(1, 1100, Easing.in(Easing.quad)), false);
      squeeze.shown.value = to(0.9, 400);
    } else if (effort === 'release') {
      warm.value = to(0, 900);
      cool.value = then(to(1, 500), to(0.35, 9000, Easing.out(Easing.quad)));
      spread.value = to(2.7, 9500, Easing.out(Easing.cubic));
      squeeze.shown.value = to(0, 250);
      if (rippled.current) return; // it was only paused
      rippled.current = true;
      ripple.size.value = 1;
      ripple.size.value = to(5, 2600, Easing.out(Easing.cubic));
      ripple.shown.value = 0.95;
      ripple.shown.value = to(0, 2600, Easing.in(Easing.quad));
    } else {
      const rest = RESTS[effort] ?? NO_REST;
      warm.value = to(0, 700);
      cool.value = to(rest.cool, 900);
      spread.value = to(rest.spread, 900, CUBIC);
      squeeze.shown.value = to(0, 300);
    }
  }, [effort, index, paused]);

  // This light goes on swinging through a pause.
  // biome-ignore lint/correctness/useExhaustiveDependencies: shared values stay the same
  useEffect(() => {
    if (effort === 'tense' || effort === 'release') glow.value = to(0, 300);
    else {
      const [low, high] = effort === 'prep' ? GLOW.prep : GLOW.rest;
      glow.value = then(to(high, 1600, SOFT), forEver(to(low, 1600, SOFT)));
    }
  }, [effort, index]);

  return { warm, cool, glow, spread, squeeze, ripple };
}
