import { useEffect, useMemo, useRef, useState } from 'react';

const TICK_MS = 250;

/** 4:07, or 1:02:03 from one hour up. */
export function formatTime(ms: number) {
  const seconds = Math.max(0, Math.round(ms / 1000));
  const two = (n: number) => String(n).padStart(2, '0');
  const hours = Math.floor(seconds / 3600);
  const minutes = Math.floor((seconds % 3600) / 60);
  return hours > 0 ? `${hours}:${two(minutes)}:${two(seconds % 60)}` : `${minutes}:${two(seconds % 60)}`;
}

/** Calls the newest callback every `delay` milliseconds; null pauses. */
export function useInterval(callback: () => void, delay?: number | null) {
  const newest = useRef(callback);
  useEffect(() => {
    newest.current = callback;
  }, [callback]);
  useEffect(() => {
    if (delay == null) return;
    const timer = setInterval(() => newest.current(), delay);
    return () => clearInterval(timer);
  }, [delay]);
}

/** Timeouts that end with their screen. */
export function useTimers() {
  const timers = useMemo(() => {
    const running = new Set<ReturnType<typeof setTimeout>>();
    return {
      /** Calls back once; returns the way to call it off. */
      after(ms: number, callback: () => void) {
        const timer = setTimeout(() => {
          running.delete(timer);
          callback();
        }, ms);
        running.add(timer);
        return () => {
          clearTimeout(timer);
          running.delete(timer);
        };
      },
      clear() {
        for (const timer of running) clearTimeout(timer);
        running.clear();
      },
    };
  }, []);
  useEffect(() => timers.clear, [timers]);
  return timers;
}

export type Stopwatch = { ms: number; running: boolean; start(): void; pause(): void; reset(run?: boolean): void };

/**
 * Tells how many milliseconds have passed since now. The wall clock may be set back, the other one stands still while the phone sleeps:
 * the one that has come further is right.
 */
export function startClock() {
  const [wall, steady] = [Date.now(), performance.now()];
  return () => Math.max(Date.now() - wall, Math.floor(performance.now() - steady));
}

/** Time away from the app counts. */
export function useStopwatch(autoStart = false): Stopwatch {
  const [{ ms, running }, show] = useState({ ms: 0, running: autoStart });
  const [controls] = useState(() => {
    let bankedMs = 0;
    let clock = autoStart ? startClock() : undefined;
    const read = () => bankedMs + (clock?.() ?? 0);
    const tick = () => show({ ms: read(), running: !!clock });
    return {
      tick,
      start() {
        clock ??= startClock();
        tick();
      },
      pause() {
        bankedMs = read();
        clock = undefined;
        tick();
      },
      reset(again = false) {
        bankedMs = 0;
        clock = again ? startClock() : undefined;
        tick();
      },
    };
  });
  useInterval(controls.tick, running ? TICK_MS : null);

  return useMemo(() => {
    const { start, pause, reset } = controls;
    return { ms, running, start, pause, reset };
  }, [ms, running, controls]);
}

/** Counts down from `totalMs` and says once when it is over. */
export function useCountdown(totalMs: number, onDone?: () => void): Omit<Stopwatch, 'ms'> & { left: number; progress: number } {
  const stopwatch = useStopwatch();
  const left = Math.max(0, totalMs - stopwatch.ms);
  const told = useRef(false);

  useEffect(() => {
    if (left > 0) {
      told.current = false;
    } else if (stopwatch.running && !told.current) {
      told.current = true;
      stopwatch.pause();
      onDone?.();
    }
  }, [left, stopwatch, onDone]);

  return useMemo(() => {
    const { running, start, pause, reset } = stopwatch;
    return { left, progress: totalMs > 0 ? 1 - left / totalMs : 0, running, start, pause, reset };
  }, [left, totalMs, stopwatch]);
}
