import type { AnimatedProp, Transforms3d } from '@shopify/react-native-skia';
import { useEffect } from 'react';
import {
  Easing,
  type EasingFunction,
  ReduceMotion,
  type SharedValue,
  useAnimatedReaction,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';
import { DUR } from '@/kit/look/motion';
import { clamp, fract } from '@/kit/numbers/random';
import type { SceneLayout } from '../host/layout';
import { type BreathPlan, type BreathStep, easeSine } from '../host/plan';
import type { BreathValues } from '../host/values';

/** What the screen of a pattern gives to its scene. */
export type VizProps = {
  width: number;
  height: number;
  /** Where the figure stands. */
  L: SceneLayout;
  /** Takes a figure drawn around the origin, at its full size, to its place. */
  hero: AnimatedProp<Transforms3d>;
  b: BreathValues;
  /** The first cycle. */
  pattern: readonly BreathStep[];
  /** The second of the phase, counted from 1. */
  count: number;
  /** Not in the intro. */
  active: boolean;
};

/** The level of the breath at a place of its cycle, as the clock will show it. After 1 comes the next cycle, before 0 the last. */
export function fillAt({ phases, total }: BreathPlan, u: number) {
  'worklet';
  if (phases.length === 0 || total <= 0) return 0;
  const t = fract(u) * total;
  let i = 0;
  while (i < phases.length - 1 && t >= phases[i].start + phases[i].dur) i++;
  const { from, to, start, dur } = phases[i];
  return from + (to - from) * easeSine(clamp((t - start) / dur, 0, 1));
}

/** The figures move for everyone who breathes with them, also for those who asked for less motion. */
export const glide = (ms: number, easing?: EasingFunction) => {
  'worklet';
  return { duration: ms, easing: easing ?? Easing.inOut(Easing.sin), reduceMotion: ReduceMotion.Never };
};

/** Eases to 1 while the phase is of one of these kinds, and back to 0 after it. */
export function useKindAmount(kind: SharedValue<number>, kinds: readonly [number, number?], ms = 700) {
  const amount = useSharedValue(0);
  const [first, second = first] = kinds;
  useAnimatedReaction(
    () => kind.value === first || kind.value === second,
    (matches, before) => {
      if (matches !== before) amount.value = withTiming(matches ? 1 : 0, glide(ms));
    },
  );
  return amount;
}

/** The opacity of a figure whose pictures have to be loaded first. */
export function useAppearing(loaded: boolean) {
  const opacity = useSharedValue(0);
  useEffect(() => {
    if (loaded) opacity.value = withTiming(1, glide(DUR.enter));
  }, [loaded, opacity]);
  return opacity;
}
