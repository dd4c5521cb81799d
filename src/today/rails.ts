/*
 * Picks the one rail of mini-apps that suits the hour and the person, and words the note about the
 * week. Lists of ids are turned into catalog entries, which drops ids the catalog lacks. The
 * helping and new mini-apps are worked out first, because whether there are enough of them takes
 * part in the choice of rail. What varies by day is seeded with the day's key, so it stays put
 * until the date changes.
 */
import { APP_BY_ID, BROWSE, type ContextKind, contextOrder, fmtMinutes, newToYou, thisWeek, type WeekSummary, whatHelps } from '@/catalog';
import type { CatalogEntry } from '@/catalog/types';
import type { MoodEntry } from '@/kit/memory/journal';
import type { RecPrefs } from '@/kit/memory/settings';
import type { StatsState } from '@/kit/memory/stats';
import { hashSeed, rng } from '@/kit/numbers/random';
import { dayKey } from '@/kit/time/days';
import { DAILY_PUZZLES } from '@/reminders/links';

/**
 * The order is the order on screen; contextRail filters this list but does not shuffle it.
 */
const TONIGHT = [
  'zen-garden',
  'water-ripples',
  'rain-window',
  'lava-lamp',
  'sand-writing',
  'kalimba',
  'jigsaw',
  'watercolor',
  'snow-globe',
  'fluid-swirl',
];

/**
 * An unknown id yields an empty list, which flatMap removes, so the result may be shorter than the
 * input but keeps its order.
 */
const known = (ids: readonly string[]) => ids.flatMap((id) => APP_BY_ID[id] ?? []);

/** The mini-apps of the two lists in one, each once. */
export const recentApps = (recents: readonly string[], favorites: readonly string[]) =>
  known([...new Set([...recents.slice(0, 8), ...favorites])]);

export const helpingApps = (moods: readonly MoodEntry[], now = Date.now()) => known(whatHelps(moods, now).map(({ id }) => id));

type Person = { moods: readonly MoodEntry[]; plays: StatsState['plays']; goals: readonly string[]; prefs: RecPrefs };

/** The rail that suits the hour, and what it shows. */
export function contextRail(now: Date, { moods, plays, goals, prefs }: Person): { kind: ContextKind; apps: CatalogEntry[] } {
  const day = dayKey(now);
  // A preference of -1 means the user wants less of it; a missing preference lets the mini-app
  // through.
  const fitting = (ids: readonly string[]) => known(ids).filter((app) => !app.hidden && prefs[app.id] !== -1);
  const helping = helpingApps(moods, now.getTime());
  // Nearly everything is new to somebody who has only begun.
  const fresh = Object.keys(plays).length >= 3 ? newToYou(BROWSE, plays, goals, prefs, rng(hashSeed(`${day}:new`))) : [];
  // One helping mini-app is enough for its rail, while the new ones need three. The first kind in
  // the order wins.
  const [kind] = contextOrder(now.getHours(), { helps: helping.length > 0, fresh: fresh.length >= 3 });
  const apps: Record<ContextKind, () => CatalogEntry[]> = {
    tonight: () => fitting(TONIGHT),
    daily: () => rotated(DAILY_PUZZLES, hashSeed(day)),
    helps: () => helping,
    new: () => fresh,
    week: () => fitting(thisWeek(now).ids),
  };
  return { kind, apps: apps[kind]() };
}

/**
 * Moves the start and keeps the items: five items by 7 give offset 2, so a b c d e becomes c d e a
 * b. Math.max keeps an empty list from dividing by zero, which would make the offset NaN.
 */
function rotated<Item>(list: readonly Item[], by: number) {
  const offset = by % Math.max(1, list.length);
  return [...list.slice(offset), ...list.slice(0, offset)];
}

/** What the week's note says. */
export function weekWords({ days, ms, lift }: Pick<WeekSummary, 'days' | 'ms' | 'lift'>) {
  const times = days === 1 ? 'once this week' : `on ${days} days`;
  // The lift goes before the minutes: with 0.25 the time is not mentioned, with 0.24 and 5,400,000
  // ms the note says 1h 30m.
  const more =
    lift !== undefined && lift >= 0.25
      ? 'You tended to feel a little lighter after playing.'
      : ms >= 60_000
        ? `${fmtMinutes(ms)} of calm, all yours.`
        : 'A few quiet moments, all yours.';
  return [`You made time for yourself ${times}.`, more];
}
