import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';

/** A gesture beside the fingers' own: it tells a world how hard a pen is pressed, from 0 to 1, and nothing of fingers. */
export function usePen<World extends { pressure?: number }>(world: SharedValue<World>) {
  return useMemo(
    () =>
      Gesture.Pan()
        .minDistance(0)
        .onUpdate(({ stylusData }) => {
          'worklet';
          world.value.pressure = stylusData?.pressure;
        })
        .onFinalize(() => {
          'worklet';
          world.value.pressure = undefined;
        }),
    [world],
  );
}
