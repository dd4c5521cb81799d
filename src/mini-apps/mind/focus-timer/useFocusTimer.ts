import { useEffect, useMemo, useState } from 'react';
import { Easing, ReduceMotion, useSharedValue, withTiming } from 'react-native-reanimated';
import { DUR, dayKey, EASE_OUT, haptics, playSound, streakFrom, useAmbient, useArea, useInterval, usePersistentState } from '@/kit';
import { lastDays, useToday } from '@/kit/time/days';
import { screenChanges } from '@/kit/touch/secondTap';
import { onForegroundChange } from '@/platform/foreground';
import { useBriefly } from '../useBriefly';
import type { Phase } from './phases';
import {
  type Break,
  breakAfter,
  configured,
  elapsedOf,
  type FocusConfig,
  type FocusTimerState,
  finished,
  leftOf,
  lengthOf,
  mended,
  NEW_TIMER,
  paused,
  setTo,
  skipped,
  started,
  USABLE,
} from './timer';

export const SOUNDS = ['bell', 'gong', 'chime', 'toggle-on', 'toggle-off', 'click-soft'];
const TICK_MS = 250;
const NOTE_MS = 4000;
const PREVIEW_MS = 5000;

/** What is offered after a focus phase. */
export type Result = { min: number; task: string; next: Break };

export type FocusTimer = ReturnType<typeof useFocusTimer>;

/** Focus phases and breaks on the wall clock: they go on while the screen is closed. */
export function useFocusTimer() {
  const [stored, keep, ready] = usePersistentState<FocusTimerState>('focus-timer', NEW_TIMER, USABLE);
  const timer = useMemo(() => mended(stored), [stored]);
  const save = (change: (timer: FocusTimerState) => FocusTimerState) => keep((latest) => change(mended(latest)));
  const [now, setNow] = useState(Date.now);
  const [result, setResult] = useState<Result>();
  const [note, say] = useBriefly<string>(NOTE_MS);
  const [preview, hear] = useBriefly<string | null>(PREVIEW_MS);
  const { cfg, phase } = timer;
  const running = timer.endAt !== null;
  // The first, unseen mount must not end a phase.
  const awake = useArea().width > 0 && ready;

  const begin = (how: (timer: FocusTimerState, now: number) => FocusTimerState) => {
    const at = Date.now();
    playSound('toggle-on', { volume: 0.5 });
    hear(null);
    setNow(at);
    save((timer) => how(timer, at));
  };
  const rewind = (how: (timer: FocusTimerState) => FocusTimerState) => {
    playSound('click-soft', { volume: 0.5 });
    save(how);
  };
  const toggle = () => {
    screenChanges(); // a double tap starts the timer, and does not stop it at once
    if (!running) return begin(started);
    const at = Date.now();
    playSound('toggle-off', { volume: 0.5 });
    save((timer) => paused(timer, at));
  };

  const tick = () => {
    const at = Date.now();
    setNow(at);
    if (timer.endAt === null || timer.endAt > at) return;
    save((timer) => finished(timer, at));
    haptics.success();
    if (phase !== 'focus') {
      playSound('chime', { volume: 0.8 });
      say(cfg.autoStart ? 'Break over — focus started' : 'Break over — ready when you are');
      return;
    }
    const next = breakAfter(timer);
    playSound(next === 'long' ? 'gong' : 'bell', { volume: 0.8 });
    if (cfg.autoStart) say(`Nice work — ${next} break started`);
    else setResult({ min: cfg.focus, task: timer.task.trim(), next });
  };
  useInterval(tick, awake && running ? TICK_MS : null);

  const working = running && phase === 'focus';
  useAmbient(awake ? (working ? cfg.ambient : preview?.value) : null, cfg.volume);

  return {
    ...timer,
    ...useFigures(timer),
    running,
    left: leftOf(timer, now),
    progress: useProgress(timer),
    result,
    note,
    toggle,
    reset: () => rewind((timer) => setTo(timer, timer.phase)),
    skip: () => rewind(skipped),
    selectPhase: (next: Phase) => save((timer) => (timer.phase === next ? timer : setTo(timer, next))),
    startNext() {
      if (result) begin((timer, at) => started(setTo(timer, result.next), at));
      setResult(undefined);
    },
    dismiss: () => setResult(undefined),
    configure: (change: Partial<FocusConfig>) => save((timer) => configured(timer, change)),
    chooseSound(ambient: string | null) {
      save((timer) => configured(timer, { ambient }));
      if (!running) hear(ambient);
    },
    nameTask: (task: string) => save((timer) => ({ ...timer, task })),
  };
}

/** What the days add up to. */
function useFigures({ days, log }: FocusTimerState) {
  const today = useToday();
  const key = dayKey(today);
  const week = lastDays(today, 7).map((day) => ({ ...day, minutes: days[day.key] ?? 0 }));
  return {
    week,
    todayMinutes: days[key] ?? 0,
    todayCount: log.filter(({ at }) => dayKey(new Date(at)) === key).length,
    streak: streakFrom(days),
  };
}

/** How much of the phase has passed, as the dial shows it: one long movement to its end, not a step at each tick. */
function useProgress(timer: FocusTimerState) {
  const { endAt, phase, cfg, remaining } = timer;
  const progress = useSharedValue(elapsedOf(timer, Date.now()));
  const [returns, setReturns] = useState(0);
  // The clock of movements stands still while a phone sleeps.
  useEffect(() => onForegroundChange((state) => state === 'active' && setReturns((n) => n + 1)), []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the rest of the record, like a letter of the task, must not start it anew
  useEffect(() => {
    const now = Date.now();
    const elapsed = elapsedOf(timer, now);
    const never = { reduceMotion: ReduceMotion.Never };
    if (endAt === null) {
      progress.value = withTiming(elapsed, { duration: DUR.sheet, easing: EASE_OUT, ...never });
    } else {
      progress.value = elapsed;
      progress.value = withTiming(1, { duration: leftOf(timer, now), easing: Easing.linear, ...never });
    }
  }, [endAt, phase, lengthOf(cfg, phase), remaining, returns, progress]);
  return progress;
}
