import { useMemo, useRef, useState } from 'react';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { haptics, playSound, useInterval } from '@/kit';
import { startClock } from '@/kit/time/timers';
import { useRestBetween } from '@/kit/touch/stir';
import { EMPTY_PLAN, type GuidedPlan, lineAt } from './plan';
import { begin, elapsedAt, end, IDLE, pause, practisedAt, reset, resume, type Session, settle, skip, TICK_MS } from './session';

export type GuidedSummary = {
  /** Seconds practised: without pauses, waits and what was skipped. */
  secs: number;
  /** Not ended early. */
  completed: boolean;
  /** Seconds of the whole plan, and how many of them were reached. */
  total: number;
  elapsed: number;
  /** Epoch milliseconds. After a locked phone this is earlier than now. */
  endedAt: number;
};

type GuidedOptions = {
  /** Whether the steps ring their bells. */
  bells?: boolean;
  /** Rings when the plan has come to its end, also without bells. */
  endBell?: string | null;
  onFinish?: (summary: GuidedSummary) => void;
};

export type GuidedState = ReturnType<typeof useGuided>;

/** Plays a plan: what its screen shows, and what is heard and felt at each step. */
export function useGuided(options: GuidedOptions = {}) {
  const session = useRef<Session>(IDLE);
  /** Runs since the session began. */
  const clock = useRef<() => number>(() => 0);
  const [shown, setShown] = useState({ status: IDLE.status, index: 0, elapsed: 0, plan: EMPTY_PLAN });
  const progress = useSharedValue(0);
  const newest = useRef(options);
  newest.current = options;

  const controls = useMemo(() => {
    const show = (next: Session, now: number) => {
      const elapsed = elapsedAt(next, now);
      setShown({ status: next.status, index: next.index, elapsed, plan: next.plan });
      const total = Math.max(1, next.plan.total);
      // While it runs, the value heads for where the next tick will find it, so that it never stops.
      progress.value =
        next.status === 'running'
          ? withTiming(Math.min(1, (elapsed + TICK_MS / 1000) / total), {
              duration: TICK_MS,
              easing: Easing.linear,
              reduceMotion: ReduceMotion.Never,
            })
          : withTiming(next.status === 'idle' ? 0 : Math.min(1, elapsed / total), {
              duration: 400,
              easing: Easing.out(Easing.cubic),
              reduceMotion: ReduceMotion.Never,
            });
    };

    const finish = (next: Session, now: number) => {
      const { endBell = 'bowl-strike', onFinish } = newest.current;
      if (next.completed && endBell) playSound(endBell, { volume: 0.75 });
      haptics.success();
      onFinish?.({
        secs: Math.round(practisedAt(next, now)),
        completed: next.completed,
        total: next.plan.total,
        elapsed: elapsedAt(next, now),
        endedAt: Date.now() - (now - (next.endedAt ?? now)),
      });
    };

    const enterStep = ({ plan, index }: Session) => {
      const bell = plan.steps[index]?.bell;
      if (bell && newest.current.bells) playSound(bell, { volume: 0.7, rate: 0.97 + 0.06 * Math.random() });
      haptics.soft();
    };

    /** `entered` for a step that begins again at the same place, as the first one does. */
    const change = (move: (session: Session, now: number) => Session, entered = false) => {
      const now = clock.current();
      const before = session.current;
      const next = move(before, now);
      session.current = next;
      if (next === before && next.status !== 'running') return;
      show(next, now);
      if (next === before) return;
      if (next.status === 'done') finish(next, now);
      else if (next.status !== 'idle' && (entered || next.index !== before.index)) enterStep(next);
    };

    return {
      tick: () => change(settle),
      start(plan: GuidedPlan) {
        clock.current = startClock();
        change((_, now) => begin(plan, now), true);
      },
      pause: () => change(pause),
      resume: () => change(resume),
      skip: () => change(skip),
      end: () => change(end),
      reset: () => change(reset),
    };
  }, [progress]);

  const { status, index, elapsed, plan } = shown;
  useInterval(controls.tick, status === 'running' ? TICK_MS : null);
  useRestBetween(status);

  const step = plan.steps[Math.min(index, plan.steps.length - 1)] ?? null;
  const into = step ? Math.min(Math.max(elapsed - step.start, 0), step.dur) : 0;
  const { start, pause: pauseNow, resume: resumeNow, skip: skipNow, end: endNow, reset: resetNow } = controls;
  return {
    status,
    index,
    elapsed,
    plan,
    /** The current step, or the last one after the end. */
    step,
    into,
    stepLeft: step ? Math.max(0, step.dur - into) : 0,
    line: step ? lineAt(step, into) : 0,
    remaining: Math.max(0, plan.total - elapsed),
    /** From 0 to 1, and always moving while the session runs. */
    progress,
    /** Begun and not yet over. */
    live: status === 'running' || status === 'paused' || status === 'waiting',
    start,
    pause: pauseNow,
    resume: resumeNow,
    skip: skipNow,
    end: endNow,
    reset: resetNow,
  };
}
