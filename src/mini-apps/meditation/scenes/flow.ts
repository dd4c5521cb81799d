import { useCallback } from 'react';
import { type SharedValue, useSharedValue } from 'react-native-reanimated';
import { useFrames } from '@/kit/canvas/scene';

/** Sees every step of a flow. A worklet. */
export type OnFlow = (now: number, before: number) => void;

/**
 * A scene's own time: it grows by `rate` a second while the screen can be seen, so that a change of rate makes nothing jump. After a
 * stall it goes on by a tenth of a second at most. `onFlow` is best a function of a module, or kept by `useCallback`.
 */
export function useFlow(rate: number | SharedValue<number>, onFlow?: OnFlow): SharedValue<number> {
  const flow = useSharedValue(0);
  const move = useCallback(
    (dt: number) => {
      'worklet';
      const before = flow.value;
      const now = before + dt * (typeof rate === 'number' ? rate : rate.value);
      flow.value = now;
      onFlow?.(now, before);
    },
    [flow, rate, onFlow],
  );
  useFrames(move, { longestStep: 0.1 });
  return flow;
}
