import { useEffect, useState } from 'react';
import { playSound, useCountdown, usePersistentState } from '@/kit';
import { oneOf, within } from '@/kit/memory/likeness';
import { WAXES, type Wax } from './geometry';
import { momentOf, secondsKept, secondsOf, type Timing } from './session';

export type CandleGazeState = Timing & {
  v: 1;
  wax: Wax;
  /** Whether the fire can be heard. */
  ambient: boolean;
  /** Those that were not ended early. */
  sessions: number;
  totalSec: number;
};

const FIRST: CandleGazeState = { v: 1, gaze: 120, close: 60, rounds: 1, wax: 'ivory', ambient: true, sessions: 0, totalSec: 0 };

const USABLE = { gaze: within(1, 3600), close: within(1, 3600), rounds: within(1, 10), wax: oneOf(WAXES) };

export const useRecord = () => usePersistentState('candle-gaze', FIRST, USABLE);

/** A session's clock and bells. */
export function useGaze() {
  const [record, save] = useRecord();
  /** Settings that are changed meanwhile wait for the next session. */
  const [running, setRunning] = useState<Timing>();
  const [result, setResult] = useState<{ sec: number; rounds: number }>();

  const total = running ? 1000 * secondsOf(running) : 0;
  const countdown = useCountdown(total, () => {
    if (!running) return;
    const sec = secondsOf(running);
    save((now) => ({ ...now, sessions: now.sessions + 1, totalSec: now.totalSec + sec }));
    setRunning(undefined);
    playSound('bowl-strike', { volume: 0.7 });
    setResult({ sec, rounds: running.rounds });
  });
  const elapsed = total - countdown.left;
  const moment = momentOf(running, elapsed);

  const { phase, round } = moment;
  const over = countdown.left === 0;
  useEffect(() => {
    if (over) return; // who comes back long after the end hears only the bowl
    if (phase === 'close') playSound('bell-soft', { volume: 0.8 });
    else if (phase === 'gaze' && round > 1) playSound('bell', { volume: 0.6 });
  }, [phase, round, over]);

  return {
    running,
    moment,
    result,
    paused: !countdown.running,
    begin() {
      setResult(undefined);
      const { gaze, close, rounds } = record;
      setRunning({ gaze, close, rounds });
      playSound('bell-soft', { volume: 0.6 });
      countdown.reset(true); // in the same update, or a countdown from nothing would be over at once
    },
    pause: countdown.pause,
    resume: countdown.start,
    end() {
      const sec = secondsKept(elapsed);
      if (sec > 0) save((now) => ({ ...now, totalSec: now.totalSec + sec }));
      countdown.reset();
      setRunning(undefined);
    },
    closeResult: () => setResult(undefined),
  };
}
export type Gaze = ReturnType<typeof useGaze>;
