import { useEffect } from 'react';
import { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR } from '@/kit';
import { onStir } from '@/kit/touch/stir';

const SHARE = 1 / 3;
const STILL_MS = 4000;

/** The style of all that stands around a running clock: it sinks back when nobody touches it, and is there again at the first touch. */
export function useSunk(running: boolean) {
  const shown = useSharedValue(1);
  useEffect(() => {
    if (!running) return;
    const sink = () => {
      shown.value = withTiming(SHARE, { duration: 2 * DUR.calm });
    };
    const rise = () => {
      shown.value = withTiming(1, { duration: DUR.enter });
    };
    let timer = setTimeout(sink, STILL_MS);
    const stop = onStir(() => {
      rise();
      clearTimeout(timer);
      timer = setTimeout(sink, STILL_MS);
    });
    return () => {
      clearTimeout(timer);
      stop();
      rise();
    };
  }, [running, shown]);
  return useAnimatedStyle(() => ({ opacity: shown.value }));
}
