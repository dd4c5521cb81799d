import { useMemo } from 'react';
import { Gesture } from 'react-native-gesture-handler';
import type { SharedValue } from 'react-native-reanimated';
import { useArea } from '@/kit';
import { drag, endDrag, hold, pinch, type Sky, startDrag, startPinch, tapSky } from './sim';

/** Fingers that look around, closer, or at one star. The sky shows it at its next frame. */
export function useLooking(sky: SharedValue<Sky>) {
  const area = useArea();
  return useMemo(() => {
    const around = Gesture.Pan()
      .onBegin(() => hold(sky.value))
      .onStart(({ translationX, translationY }) => startDrag(sky.value, translationX, translationY))
      .onUpdate(({ translationX, translationY }) => drag(sky.value, translationX, translationY, area))
      .onEnd(({ velocityX, velocityY }) => endDrag(sky.value, velocityX, velocityY));
    const closer = Gesture.Pinch()
      .onStart(() => startPinch(sky.value))
      .onUpdate(({ scale }) => pinch(sky.value, scale));
    const choose = Gesture.Tap()
      .maxDistance(12) // or a quick drag would count as well
      .onEnd(({ x, y }) => tapSky(sky.value, x, y, area));
    return Gesture.Simultaneous(around, closer, choose);
  }, [sky, area]);
}
