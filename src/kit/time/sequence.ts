import { useEffect, useRef, useState } from 'react';
import { cancelAnimation, Easing, ReduceMotion, type SharedValue, useSharedValue, withTiming } from 'react-native-reanimated';
import { useInterval } from '@/kit';

const TICK_MS = 200;

export type SequenceHandlers = {
  /** A step begins; not called when one goes on after a pause. */
  onStep?: (index: number) => void;
  onDone?: () => void;
  /** 1000 for a screen that shows whole seconds: it is then rendered once in each, not at each tick. */
  everyMs?: number;
};

/** Where a list of timed steps stands, in milliseconds, and what can be done with it. */
export type StepSequence = {
  /** The current step. */
  i: number;
  running: boolean;
  finished: boolean;
  /** Whether it has left its very beginning. */
  started: boolean;
  /** Of the current step, as are `left` and `dur`. */
  elapsed: number;
  left: number;
  dur: number;
  /** Of the whole list. */
  total: number;
  totalElapsed: number;
  /** From 0 to 1 over the current step, smoothly, for drawings. */
  progress: SharedValue<number>;
  start(): void;
  /** Begins a step; past the end it finishes the list. */
  goTo(index: number, run?: boolean): void;
  pause(): void;
  resume(): void;
  toggle(): void;
  next(): void;
  prev(): void;
  reset(): void;
};

/**
 * `base` is what the current step had lasted before it was last set running, at `at`. That is told by the clock of the timers and
 * drawings: the time of day may be set meanwhile, and passes while a phone sleeps and they stand still.
 */
type Run = { i: number; running: boolean; base: number; at: number; finished: boolean };

const UNSTARTED: Run = { i: 0, running: false, base: 0, at: 0, finished: false };

const sum = (numbers: readonly number[]) => numbers.reduce((total, n) => total + n, 0);

/** Leads through a list of steps that last so many milliseconds each. */
export function useSequence(steps: readonly number[], handlers: SequenceHandlers = {}): StepSequence {
  const { everyMs = 1 } = handlers;
  const [run, showRun] = useState(UNSTARTED);
  const [now, setNow] = useState(0);
  const progress = useSharedValue(0);
  // Two calls in one turn must both see what the first one did.
  const current = useRef(UNSTARTED);
  const newest = useRef(handlers);
  useEffect(() => {
    newest.current = handlers;
  });

  const change = (next: Run) => {
    current.current = next;
    showRun(next);
  };
  const lengthOf = (index: number) => Math.max(1, steps[index] ?? 1);
  const last = Math.max(0, steps.length - 1);
  const i = Math.min(run.i, last);
  const dur = lengthOf(i);

  const goTo = (index: number, running = true) => {
    if (index < steps.length) {
      const at = performance.now();
      const step = Math.max(0, index);
      change({ i: step, running, base: 0, at, finished: false });
      setNow(at);
      newest.current.onStep?.(step);
    } else if (!current.current.finished) {
      change({ i: last, running: false, base: lengthOf(last), at: 0, finished: true });
      newest.current.onDone?.();
    }
  };
  const start = () => goTo(0);
  const pause = () => {
    const { running, base, at } = current.current;
    if (running) change({ ...current.current, running: false, base: Math.min(dur, base + performance.now() - at) });
  };
  const resume = () => {
    if (current.current.running) return;
    if (current.current.finished) return start();
    const at = performance.now();
    change({ ...current.current, running: true, at });
    setNow(at);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: only these begin another wait; a tick must not
  useEffect(() => {
    if (!run.running) return;
    const timer = setTimeout(() => goTo(run.i + 1), Math.max(0, dur - run.base));
    return () => clearTimeout(timer);
  }, [run, dur, steps.length]);

  const tick = () => {
    const time = performance.now();
    const toldAt = (at: number) => Math.floor((run.base + at - run.at) / everyMs);
    if (toldAt(time) !== toldAt(now)) setNow(time);
  };
  useInterval(tick, run.running ? TICK_MS : null);

  useEffect(() => {
    cancelAnimation(progress);
    progress.value = run.base / dur;
    if (!run.running) return;
    const duration = Math.max(0, dur - run.base);
    progress.value = withTiming(1, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never });
  }, [run, dur, progress]);

  const elapsed = Math.min(dur, run.base + (run.running ? Math.max(0, now - run.at) : 0));
  const total = sum(steps);
  return {
    i,
    running: run.running,
    finished: run.finished,
    started: run.running || run.finished || run.base > 0 || run.i > 0,
    elapsed,
    left: dur - elapsed,
    dur,
    total,
    totalElapsed: run.finished ? total : sum(steps.slice(0, i)) + elapsed,
    progress,
    start,
    goTo,
    pause,
    resume,
    toggle: () => (current.current.running ? pause() : resume()),
    next: () => goTo(i + 1),
    prev: () => goTo(i - 1),
    reset: () => change(UNSTARTED),
  };
}
