import type { MoodEntry } from '@/kit/memory/journal';
import { sinceNoted } from '@/kit/memory/noted';
import type { CatalogEntry } from './types';

const HOUR_MS = 3_600_000;

/** A check-in at most this old tells the mood before a visit. */
export const BEFORE_WINDOW = 2 * HOUR_MS;
/** The least time between two questions. */
export const ASK_GAP = 3 * HOUR_MS;
/** The shortest visit worth a question when nothing was completed. */
export const MIN_SESSION_MS = 45_000;
const BASELINE_WINDOW = 30 * 24 * HOUR_MS;
const BASELINE = 3;

/** Whether to ask "Did that help?" at the end of a visit. */
export const shouldAsk = (visit: { enabled: boolean; now: number; lastAsk: number; foregroundMs: number; completed: boolean }) =>
  visit.enabled && sinceNoted(visit.lastAsk, visit.now) >= ASK_GAP && (visit.foregroundMs >= MIN_SESSION_MS || visit.completed);

/** Private writing is never asked about. */
export const skipsHelpAsk = ({ category, tags }: CatalogEntry) => category === 'mind' || tags.includes('journal');

/** The mood of the newest check-in, unless it is too old to say how a visit began. `moods` come newest first. */
export function recentCheckin(moods: readonly MoodEntry[], now: number) {
  const newest = moods.find(({ afterPlay }) => !afterPlay);
  return newest && sinceNoted(newest.at, now) <= BEFORE_WINDOW ? newest.mood : undefined;
}

const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;

/** The usual mood of the last 30 days, answers after play left out. */
export function baselineMood(moods: readonly MoodEntry[], now: number) {
  const checkins = moods.filter(({ afterPlay, at }) => !afterPlay && now - at <= BASELINE_WINDOW);
  return checkins.length > 0 ? mean(checkins.map(({ mood }) => mood)) : BASELINE;
}

/** How a mini-app's `n` answers after play went: their mean mood, how much it rose, and when the last one came. */
export type ReliefStat = { id: string; n: number; avgAfter: number; lift: number; last: number };

/** What each mini-app did for the mood, the best first. */
export function reliefByGame(moods: readonly MoodEntry[], now = Date.now()): ReliefStat[] {
  const baseline = baselineMood(moods, now);
  const bySource = new Map<string, MoodEntry[]>();
  for (const answer of moods) {
    if (!answer.afterPlay || !answer.source) continue;
    const answers = bySource.get(answer.source);
    if (answers) answers.push(answer);
    else bySource.set(answer.source, [answer]);
  }
  return [...bySource]
    .map(([id, answers]) => ({
      id,
      n: answers.length,
      avgAfter: mean(answers.map(({ mood }) => mood)),
      lift: mean(answers.map(({ mood, before }) => mood - (before ?? baseline))),
      last: Math.max(...answers.map(({ at }) => at)),
    }))
    .sort((a, b) => b.lift - a.lift || b.avgAfter - a.avgAfter || b.n - a.n);
}

/** The mini-apps that help reliably, the best first. */
export const whatHelps = (moods: readonly MoodEntry[], now = Date.now(), limit = 6) =>
  reliefByGame(moods, now)
    .filter(({ n, lift, avgAfter }) => n >= 2 && (lift > 0.2 || avgAfter >= 4))
    .slice(0, limit);
