import { useEffect, useState } from 'react';
import { cancelAnimation, Easing, ReduceMotion, useSharedValue, withSequence, withTiming } from 'react-native-reanimated';
import { DUR, EASE_OUT, playSound, useCountdown } from '@/kit';

export const MINUTE_MS = 60_000;
const PROMPT_MS = 20_000;

const ALWAYS = { reduceMotion: ReduceMotion.Never };
const EMPTY = { duration: DUR.sheet, easing: EASE_OUT, ...ALWAYS };
const LIGHT_UP = { duration: 500, easing: Easing.out(Easing.cubic), ...ALWAYS };
const FADE = { duration: 3200, easing: Easing.inOut(Easing.quad), ...ALWAYS };

export type Minute = ReturnType<typeof useMinute>;

/** A minute that can be paused, with its ring and its bells. */
export function useMinute(onDone: () => void) {
  /** Running or paused. */
  const [active, setActive] = useState(false);
  const progress = useSharedValue(0);
  const bloom = useSharedValue(0);
  const countdown = useCountdown(MINUTE_MS, () => {
    setActive(false);
    bloom.value = withSequence(ReduceMotion.Never, withTiming(1, LIGHT_UP), withTiming(0, FADE));
    onDone();
  });

  /** The prompt that is there, from 0 to 2; -1 is none. */
  const step = active ? Math.min(2, Math.floor((MINUTE_MS - countdown.left) / PROMPT_MS)) : -1;
  useEffect(() => {
    if (step > 0) playSound('bell-soft', { volume: 0.35 });
  }, [step]);

  const fillIn = (ms: number) => {
    progress.value = withTiming(1, { duration: ms, easing: Easing.linear, ...ALWAYS });
  };
  /** Empties the ring. */
  const clear = () => {
    progress.value = withTiming(0, EMPTY);
  };
  return {
    active,
    running: countdown.running,
    /** Milliseconds. */
    left: countdown.left,
    step,
    /** How full the ring is, and how bright its end: both from 0 to 1. */
    progress,
    bloom,
    begin() {
      setActive(true);
      countdown.reset(true);
      progress.value = 0;
      fillIn(MINUTE_MS);
      playSound('bell-soft', { volume: 0.6 });
    },
    pause() {
      countdown.pause();
      cancelAnimation(progress);
    },
    resume() {
      countdown.start();
      fillIn(countdown.left);
    },
    stop() {
      countdown.reset();
      setActive(false);
      clear();
    },
    clear,
  };
}
