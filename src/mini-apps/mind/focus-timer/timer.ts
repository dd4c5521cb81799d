import { dayKey } from '@/kit';
import { isTime, oneOf, placeOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import type { Phase } from './phases';

export type FocusConfig = {
  /** The lengths are in minutes. */
  focus: number;
  short: number;
  long: number;
  /** So many focus phases lead to a long break. */
  every: number;
  autoStart: boolean;
  /** Heard in focus phases; null is silence. */
  ambient: string | null;
  volume: number;
};

export type FocusEntry = { at: number; task: string; min: number };

export type FocusTimerState = {
  v: 1;
  cfg: FocusConfig;
  /** As typed; trimmed wherever it is used. */
  task: string;
  phase: Phase;
  /** When the running phase ends; null while the timer stands. */
  endAt: number | null;
  /** Of the phase, in milliseconds, while the timer stands. */
  remaining: number;
  /** Focus phases since the last long break. */
  cycle: number;
  sessions: number;
  /** Newest first. */
  log: FocusEntry[];
  /** Focus minutes by day key, in the order in which the days came. */
  days: Record<string, number>;
};

export type Break = Exclude<Phase, 'focus'>;

const MINUTE = 60_000;
const MAX_LOG = 60;
const MAX_DAYS = 90;

export const NEW_TIMER: FocusTimerState = {
  v: 1,
  cfg: { focus: 25, short: 5, long: 15, every: 4, autoStart: false, ambient: 'rain', volume: 0.5 },
  task: '',
  phase: 'focus',
  endAt: null,
  remaining: 25 * MINUTE,
  cycle: 0,
  sessions: 0,
  log: [],
  days: {},
};

/** What can be chosen, and what a stored timer may hold: one of no minutes would end at each look at the clock. */
export const LIMITS = { focus: [5, 90], short: [1, 30], long: [5, 45], every: [2, 8], volume: [0, 1] } as const;

export const USABLE: Items<FocusTimerState> = {
  phase: oneOf(['focus', 'short', 'long']),
  endAt: isTime,
  remaining: within(0, LIMITS.focus[1] * MINUTE),
  cycle: placeOf(LIMITS.every[1]),
  log: { at: isTime, task: '', min: within(0, LIMITS.focus[1]) },
  days: within(0, 1e4),
};

/** A stored timer, with lengths that a timer can have. */
export function mended(timer: FocusTimerState): FocusTimerState {
  const cfg = { ...NEW_TIMER.cfg, ...timer.cfg };
  for (const [field, [least, most]] of Object.entries(LIMITS)) {
    const known = field as keyof typeof LIMITS;
    if (!within(least, most)(cfg[known])) cfg[known] = NEW_TIMER.cfg[known];
  }
  return { ...timer, cfg };
}

export const lengthOf = (cfg: FocusConfig, phase: Phase) => cfg[phase] * MINUTE;

export const leftOf = ({ endAt, remaining, cfg, phase }: FocusTimerState, now: number) =>
  endAt === null ? Math.min(remaining, lengthOf(cfg, phase)) : Math.max(0, endAt - now);

/** How much of the phase has passed, from 0 to 1. */
export const elapsedOf = (timer: FocusTimerState, now: number) =>
  Math.min(1, Math.max(0, 1 - leftOf(timer, now) / lengthOf(timer.cfg, timer.phase)));

export const breakAfter = ({ cycle, cfg }: FocusTimerState): Break => ((cycle + 1) % cfg.every === 0 ? 'long' : 'short');

export const started = (timer: FocusTimerState, now: number): FocusTimerState =>
  timer.endAt === null ? { ...timer, endAt: now + leftOf(timer, now) } : timer;

export const paused = (timer: FocusTimerState, now: number): FocusTimerState =>
  timer.endAt === null ? timer : { ...timer, endAt: null, remaining: leftOf(timer, now) };

/** Stands at the beginning of a phase. */
export const setTo = (timer: FocusTimerState, phase: Phase): FocusTimerState => ({
  ...timer,
  phase,
  endAt: null,
  remaining: lengthOf(timer.cfg, phase),
});

export const skipped = (timer: FocusTimerState) => setTo(timer, timer.phase === 'focus' ? breakAfter(timer) : 'focus');

/** The next phase begins now, however long ago the one before it ended. */
const goneOn = (timer: FocusTimerState, phase: Phase, now: number) => {
  const next = setTo(timer, phase);
  return timer.cfg.autoStart ? started(next, now) : next;
};

/** After the phase that has run out. A focus phase counts on the day on which it ended, with the length set now. */
export function finished(timer: FocusTimerState, now: number): FocusTimerState {
  const { endAt, phase, cfg, task, log, days } = timer;
  if (endAt === null || endAt > now) return timer;
  if (phase !== 'focus') return goneOn(timer, 'focus', now);
  const day = dayKey(new Date(endAt));
  const booked = { ...days, [day]: (days[day] ?? 0) + cfg.focus };
  const counted = {
    ...timer,
    cycle: (timer.cycle + 1) % cfg.every,
    sessions: timer.sessions + 1,
    log: [{ at: endAt, task: task.trim(), min: cfg.focus }, ...log].slice(0, MAX_LOG),
    days: Object.fromEntries(Object.entries(booked).slice(-MAX_DAYS)),
  };
  return goneOn(counted, breakAfter(timer), now);
}

/** A phase that has not begun takes on a new length; a paused one is at most cut down to it, and a running one keeps its end. */
export function configured(timer: FocusTimerState, change: Partial<FocusConfig>): FocusTimerState {
  const { phase, endAt, remaining } = timer;
  const cfg = { ...timer.cfg, ...change };
  const untouched = endAt === null && remaining === lengthOf(timer.cfg, phase);
  const length = lengthOf(cfg, phase);
  return {
    ...timer,
    cfg,
    cycle: Math.min(timer.cycle, cfg.every - 1),
    remaining: untouched ? length : Math.min(remaining, length),
  };
}
