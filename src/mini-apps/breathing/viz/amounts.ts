import { useEffect } from 'react';
import { type SharedValue, useAnimatedReaction, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR } from '@/kit/look/motion';
import { glide } from '../breath/glide';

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
