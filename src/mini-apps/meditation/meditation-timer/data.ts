import { dayKey } from '@/kit';
import { lastDays } from '@/kit/time/days';
import type { GuidedStep } from '../guided/plan';

/** `id` is the name of a sound, or null for none. */
export const BELLS = [
  { id: 'bowl-strike', label: 'Singing bowl' },
  { id: 'bell', label: 'Temple bell' },
  { id: 'bell-soft', label: 'Soft bell' },
  { id: 'gong', label: 'Gong' },
  { id: 'chime-high', label: 'Chime' },
  { id: 'wood-block', label: 'Wood block' },
  { id: null, label: 'None' },
];

/** Minutes between two bells. */
export const INTERVALS = [0, 1, 2, 3, 5, 10, 15];
/** Seconds to settle in. */
export const WARMUPS = [0, 5, 10, 15, 30];
/** Minutes. */
export const PRESETS = [5, 10, 15, 20, 30, 45];

const SHORTEST = 1;
const LONGEST = 60;
export const RANGE = { min: SHORTEST, max: LONGEST };

/** One sit as steps: a warm-up, then a step for each bell. */
export function timerScript(
  minutes: number,
  warmSecs: number,
  intervalMin: number,
  startBell: string | null,
  midBell: string | null,
): GuidedStep[] {
  const script: GuidedStep[] = [];
  if (warmSecs > 0) script.push({ title: 'Settling in', kind: 'warm', secs: warmSecs, lines: ['Settle in'] });
  const total = minutes * 60;
  const chunk = hasIntervals(minutes, intervalMin) ? intervalMin * 60 : total;
  for (let at = 0; at < total; at += chunk) {
    const bell = (at === 0 ? startBell : midBell) ?? undefined;
    script.push({ title: 'Sitting', kind: 'sit', secs: Math.min(chunk, total - at), lines: [''], bell });
  }
  return script;
}

const hasIntervals = (minutes: number, intervalMin: number) => intervalMin > 0 && intervalMin < minutes;

/** Where the interval bells ring, as shares of the sit. */
export function marksOf(minutes: number, intervalMin: number) {
  if (!hasIntervals(minutes, intervalMin)) return [];
  return Array.from({ length: Math.ceil(minutes / intervalMin) - 1 }, (_, i) => ((i + 1) * intervalMin) / minutes);
}

/** A saved sit. */
export type SitEntry = {
  /** Epoch milliseconds of its beginning, if it had no pause. */
  at: number;
  secs: number;
  /** Minutes. */
  planned: number;
  /** Not ended early. */
  done: boolean;
};

export type DayBar = { key: string; label: string; mins: number };

/** The minutes of the seven days up to a moment, oldest first. */
export function week(history: readonly Pick<SitEntry, 'at' | 'secs'>[], now: number): DayBar[] {
  const days = lastDays(new Date(now), 7).map(({ key, date }) => ({ key, label: 'SMTWTFS'[date.getDay()], mins: 0 }));
  for (const { at, secs } of history) {
    const day = days.find(({ key }) => key === dayKey(new Date(at)));
    if (day) day.mins += secs / 60;
  }
  return days;
}

/** Fri 3 Jan · 7:05, in the phone's language. */
export function when(ms: number) {
  const date = new Date(ms);
  const day = date.toLocaleDateString(undefined, { weekday: 'short', day: 'numeric', month: 'short' });
  return `${day} · ${date.getHours()}:${String(date.getMinutes()).padStart(2, '0')}`;
}
