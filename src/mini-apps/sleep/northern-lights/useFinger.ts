import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';
import { useArea } from '@/kit';
import { type Aurora, letGo, slide, touch } from './sim';

/** A finger that leads the lights, or taps the lake. The night shows it at its next frame. */
export function useFinger(aurora: SharedValue<Aurora>) {
  const area = useArea();
  return useMemo(
    () =>
      Gesture.Manual()
        .onTouchesDown(({ changedTouches }) => {
          for (const { id, x, y } of changedTouches) touch(aurora.value, id, x, y);
        })
        .onTouchesMove(({ changedTouches }) => {
          for (const { id, x, y } of changedTouches) slide(aurora.value, id, x, y, area);
        })
        .onTouchesUp(({ changedTouches }) => {
          for (const { id } of changedTouches) letGo(aurora.value, id, area);
        })
        .onTouchesCancelled(({ changedTouches }) => {
          for (const { id } of changedTouches) letGo(aurora.value, id, area, true);
        }),
    [aurora, area],
  );
}
