/*
 * Chooses the theme of the week and sums up a week of play and moods. The theme is worked out from
 * the date alone, with the week and year as seed for the shuffle, so nothing has to be stored to
 * show the same choice again. The summary reads the records handed to it and returns nothing
 * outside its hours or after a week without play. Both go by the local calendar, with weeks that
 * run from Monday to Sunday.
 */
import type { MoodEntry } from '@/kit/memory/journal';
import type { DayRecord } from '@/kit/memory/stats';
import { rng, shuffle } from '@/kit/numbers/random';
import { dayKey, lastDays, midnight } from '@/kit/time/days';
import { reliefByGame } from './helps';

/**
 * Picked by week number modulo the length, so adding, removing or moving a set changes which theme
 * falls in which week. With these eight, week 11 takes index 3, the quiet puzzles.
 */
export const WEEKLY_SETS: readonly { line: string; ids: readonly string[] }[] = [
  {
    line: 'Tidy and clean',
    ids: ['power-wash', 'car-wash', 'window-cleaning', 'dish-washing', 'dust-off', 'mirror-defog', 'laundry-folding', 'bookshelf-sort'],
  },
  {
    line: 'Slow breaths',
    ids: ['breathe', 'box-breathing', 'relax-478', 'physiological-sigh', 'breath-counter', 'body-scan', 'mindful-minute'],
  },
  {
    line: 'Make something small',
    ids: ['watercolor', 'pottery-wheel', 'mandala-draw', 'sand-art', 'ink-marbling', 'string-art', 'calligraphy'],
  },
  { line: 'Quiet puzzles', ids: ['nonogram', 'tangram', 'jigsaw', 'water-sort', 'nuts-bolts', 'flow-connect', 'bridges'] },
  { line: 'A little music', ids: ['kalimba', 'handpan', 'wind-chimes', 'singing-bowl', 'music-box', 'harp', 'marimba'] },
  {
    line: 'Soft things to squish',
    ids: ['slime', 'jelly-cubes', 'magnet-balls', 'newtons-cradle', 'fidget-spinner', 'stress-ball', 'zipper'],
  },
  {
    line: 'Gentle on the mind',
    ids: ['grounding-54321', 'leaves-on-stream', 'cloud-watching', 'safe-place', 'reframe-cards', 'gratitude-jar'],
  },
  { line: 'Cozy and slow', ids: ['fireplace', 'cozy-window', 'koi-pond', 'aquarium', 'star-gazing', 'northern-lights'] },
];

/** `months` count from 0. */
export const SEASONS: readonly { name: string; months: readonly number[]; ids: readonly string[] }[] = [
  { name: 'autumn', months: [8, 9, 10], ids: ['leaf-raking', 'leaf-drift', 'rain-window', 'candle-gaze', 'fireplace', 'sky-lanterns'] },
  { name: 'winter', months: [11, 0, 1], ids: ['snow-shovel', 'ice-melt', 'snow-globe', 'paper-snowflake', 'gift-wrapping', 'cozy-window'] },
  { name: 'spring', months: [2, 3, 4], ids: ['flower-garden', 'bloom', 'hedge-trimming', 'lawn-mower', 'zen-garden', 'cloud-watching'] },
  { name: 'summer', months: [5, 6, 7], ids: ['pool-skimming', 'sand-art', 'sand-writing', 'bubble-blower', 'firefly-catch', 'sparkler'] },
];

const DAY_MS = 86_400_000;
const HOUR_MS = 3_600_000;

/** The ISO-8601 week number of the local date. */
export function isoWeek(date: Date) {
  // The local year, month and day are carried over into UTC, where days have 24 hours, so a clock
  // change cannot upset the division by `DAY_MS`.
  const thursday = new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()));
  // A week belongs to the year of its Thursday. Sunday is 0 in JavaScript and has to count as 7:
  // Sunday 15 March 2026 moves by 4 - 7 = -3 days to Thursday the 12th, not forward into the next
  // week.
  thursday.setUTCDate(thursday.getUTCDate() + 4 - (thursday.getUTCDay() || 7));
  // 12 March 2026 is 70 days after 1 January: (70 + 1) / 7 is about 10.14, rounded up to week 11.
  return Math.ceil(((thursday.getTime() - Date.UTC(thursday.getUTCFullYear(), 0, 1)) / DAY_MS + 1) / 7);
}

/** The theme of the week, begun with a little of the season. */
export function thisWeek(date: Date): { line: string; ids: string[] } {
  const week = isoWeek(date);
  const set = WEEKLY_SETS[week % WEEKLY_SETS.length];
  // The four seasons cover all twelve months, so the fallback is there for the type of `find`.
  const season = SEASONS.find(({ months }) => months.includes(date.getMonth())) ?? SEASONS[0];
  // Week 11 of 2026 gives the seed 202611; the factor 100 leaves room for week numbers up to 53.
  const seasonal = shuffle(rng(week + 100 * date.getFullYear()), season.ids).slice(0, 3);
  // The `Set` keeps the first place of an id found in both lists: 'fireplace' drawn for autumn
  // leads and is not repeated by "Cozy and slow".
  return { line: `${set.line} · plus a little ${season.name}`, ids: [...new Set([...seasonal, ...set.ids])] };
}

export type WeekSummary = {
  /** The day key of the Sunday that ends the week. */
  key: string;
  /**
   * Days with at least one session, from 1 to 7.
   */
  days: number;
  ms: number;
  /** What helped most. */
  topId?: string;
  /** How much moods rose after play. */
  lift?: number;
};

/** A look back at the week, from Sunday at five in the afternoon until Monday is over. */
export function weekSummary(
  days: Readonly<Partial<Record<string, DayRecord>>>,
  moods: readonly MoodEntry[],
  now: Date,
): WeekSummary | undefined {
  const weekday = now.getDay();
  if (!(weekday === 1 || (weekday === 0 && now.getHours() >= 17))) return undefined;
  // `weekday` is 0 on Sunday and 1 on Monday, so going back that many days gives the closing
  // Sunday in both cases.
  const sunday = midnight(now, -weekday);
  // A day without a record becomes an empty array and vanishes in `flatMap`; a record without
  // sessions is filtered out next.
  const active = lastDays(sunday, 7)
    .flatMap(({ key }) => days[key] ?? [])
    .filter(({ sessions }) => sessions > 0);
  if (active.length === 0) return undefined;

  const from = midnight(sunday, -6).getTime();
  // The hour more keeps the last evening of a week in which the clocks were set back.
  const ofWeek = moods.filter(({ at }) => at >= from && at < from + 7 * DAY_MS + HOUR_MS);
  // Only moods noted after play that also have a `before` count. A mood of 4 after one of 2 gives
  // 2, and a fall gives a negative number, so the mean can be below zero.
  const lifts = ofWeek.flatMap(({ afterPlay, before, mood }) => (afterPlay && before ? [mood - before] : []));
  // `topId` is the first entry of `reliefByGame` that raised moods or left them at 4 or more on
  // average, and is undefined if none did. The length check on `lifts` avoids 0 / 0, which would
  // be NaN.
  return {
    key: dayKey(sunday),
    days: active.length,
    ms: active.reduce((sum, { ms }) => sum + ms, 0),
    topId: reliefByGame(ofWeek, sunday.getTime()).find(({ lift, avgAfter }) => lift > 0 || avgAfter >= 4)?.id,
    lift: lifts.length > 0 ? lifts.reduce((sum, lift) => sum + lift, 0) / lifts.length : undefined,
  };
}
