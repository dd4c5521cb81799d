import { useIsFocused } from 'expo-router';
import { useEffect } from 'react';
import { cancelAnimation, ReduceMotion, useSharedValue, withRepeat, withTiming } from 'react-native-reanimated';
import { scheduleOnUI } from 'react-native-worklets';
import { EASE_BREATH } from '@/kit';

/**
 * A value that swings between 0 and 1 for ever, as a calm breath does: `legMs` there and as long back. It stands while paused, and
 * then heads for the farther end. People breathe with it, so it also moves where motion is reduced.
 */
export function useSwing(legMs: number, paused = false) {
  const level = useSharedValue(0);
  const focused = useIsFocused();
  const still = paused || !focused;
  useEffect(() => {
    if (still) return;
    scheduleOnUI(() => {
      'worklet';
      const leg = { duration: legMs, easing: EASE_BREATH, reduceMotion: ReduceMotion.Never };
      level.value = withRepeat(withTiming(level.value > 0.5 ? 0 : 1, leg), -1, true, undefined, ReduceMotion.Never);
    });
    return () => cancelAnimation(level);
  }, [level, legMs, still]);
  return level;
}

/** The breath of a companion, `secs` in and as many out. */
export const useBreathing = (paused: boolean, secs = 5) => useSwing(secs * 1000, paused);
