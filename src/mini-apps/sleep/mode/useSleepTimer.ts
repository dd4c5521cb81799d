import { useCallback, useEffect, useState } from 'react';
import { useInterval } from '@/kit';
import { callAt } from '@/kit/sound/audioClock';
import { endBedsAt } from '@/kit/sound/sound';

/** So long the sound takes to go. */
const FADE_MS = 60_000;

export type SleepTimerState = {
  /** Undefined without a timer, as is `left`. */
  minutes?: number;
  /** In milliseconds. */
  left?: number;
  done: boolean;
  /** How loud the sound still is, from 1 to 0, to show it: the sound itself fades on its own. */
  fade: number;
  /** Starts over; nothing switches the timer off. */
  start: (minutes?: number) => void;
};

/**
 * The plain sleep timer of screens without sleep mode. It lets everything that `useAmbient` plays fade over the last minute, also
 * while the phone is locked; stop the sound when it is `done`.
 */
export function useSleepTimer(): SleepTimerState {
  const [timer, setTimer] = useState<{ minutes: number; endsAt: number; now: number }>();
  const start = useCallback((minutes?: number) => {
    const now = Date.now();
    setTimer(minutes ? { minutes, endsAt: now + minutes * 60_000, now } : undefined);
  }, []);
  const tick = useCallback(() => setTimer((timer) => timer && { ...timer, now: Date.now() }), []);

  const endsAt = timer?.endsAt;
  const left = timer && Math.max(0, timer.endsAt - timer.now);
  const done = left === 0;
  useInterval(tick, timer && !done ? 1000 : null);
  useEffect(() => {
    if (endsAt === undefined) return;
    const keepBeds = endBedsAt(endsAt - FADE_MS, FADE_MS);
    const forget = callAt(endsAt, tick);
    return () => {
      forget();
      keepBeds();
    };
  }, [endsAt, tick]);
  return { minutes: timer?.minutes, left, done, fade: left === undefined ? 1 : Math.min(1, left / FADE_MS), start };
}
