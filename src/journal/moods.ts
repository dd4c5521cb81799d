import { clamp, dayKey, MOODS } from '@/kit';
import type { MoodEntry } from '@/kit/memory/journal';
import { midnight } from '@/kit/time/days';
import { dayKeys } from './dates';

/** The mood nearest to a value; a half counts up. */
export const moodOf = (value: number) => MOODS[clamp(Math.round(value), 1, 5) - 1];

/** A day's mean mood, and how many check-ins made it. */
export type DayMood = { avg: number; count: number };

export type MoodByDay = ReadonlyMap<string, DayMood>;

export function moodByDay(moods: readonly MoodEntry[]): MoodByDay {
  const keyOf = dayKeys();
  const days = new Map<string, { sum: number; count: number }>();
  for (const { at, mood } of moods) {
    const key = keyOf(at);
    const day = days.get(key);
    if (day) {
      day.sum += mood;
      day.count++;
    } else {
      days.set(key, { sum: mood, count: 1 });
    }
  }
  return new Map(Array.from(days, ([key, { sum, count }]) => [key, { avg: sum / count, count }]));
}

/** A day of the trend, at local noon; `avg` is null on a day without a check-in. */
export type TrendPoint = { key: string; date: Date; avg: number | null };

/** The n days up to today, oldest first. */
export function trendOf(byDay: MoodByDay, n: number, now: number): TrendPoint[] {
  const today = new Date(now);
  return Array.from({ length: n }, (_, i) => {
    const date = new Date(today.getFullYear(), today.getMonth(), today.getDate() - (n - 1 - i), 12);
    const key = dayKey(date);
    return { key, date, avg: byDay.get(key)?.avg ?? null };
  });
}

/** The mean of the days that have a mood. */
export function meanMood(points: readonly TrendPoint[]) {
  const moods = points.flatMap(({ avg }) => avg ?? []);
  return moods.length > 0 ? moods.reduce((sum, mood) => sum + mood, 0) / moods.length : undefined;
}

/** How the mean mood of the last days compares with that of as many days before. */
export function trendNote(current: number | undefined, before: number | undefined, days: number) {
  if (current === undefined) return 'Check in a few times to see your pattern.';
  if (before === undefined) return `Average over the last ${days} days.`;
  const change = current - before;
  if (change > 0.25) return `Brighter than the ${days} days before.`;
  if (change < -0.25) return `A little heavier than the ${days} days before. Be gentle with yourself.`;
  return `Steady compared with the ${days} days before.`;
}

/** The mood that most values are nearest to, the brighter one of two equals. */
export function dominantMood(values: readonly number[]) {
  if (values.length === 0) return undefined;
  const counts = MOODS.map(({ level }) => values.filter((value) => Math.round(value) === level).length);
  return MOODS[counts.lastIndexOf(Math.max(...counts))];
}

export type EmotionCount = { label: string; n: number };

/** The words felt most often on the last days, each spelled as it was last. `moods` come newest first. */
export function topEmotions(moods: readonly MoodEntry[], days: number, now: number, n = 3): EmotionCount[] {
  const start = midnight(new Date(now), 1 - days).getTime();
  const counts = new Map<string, EmotionCount>();
  for (const { at, emotions } of moods) {
    if (at < start) continue;
    for (const emotion of emotions) {
      const label = emotion.trim();
      if (!label) continue;
      const known = counts.get(label.toLowerCase());
      if (known) known.n++;
      else counts.set(label.toLowerCase(), { label, n: 1 });
    }
  }
  return [...counts.values()].sort((a, b) => b.n - a.n).slice(0, n);
}
