import { useMemo } from 'react';
import { Gesture, type GestureType } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';

/** The fingers' own gesture with a pen beside it: that tells a world how hard it is pressed, from 0 to 1, and nothing of fingers. */
export function usePen<World extends { pressure?: number }>(fingers: GestureType, world: SharedValue<World>) {
  return useMemo(() => {
    const pen = Gesture.Pan()
      .minDistance(0)
      .onUpdate(({ stylusData }) => {
        'worklet';
        world.value.pressure = stylusData?.pressure;
      })
      .onFinalize(() => {
        'worklet';
        world.value.pressure = undefined;
      });
    return Gesture.Simultaneous(fingers, pen);
  }, [fingers, world]);
}
