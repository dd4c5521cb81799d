/*
 * Adds up points for each mini-app from the chosen words and then from the mood, and returns the
 * three with the highest sums.
 */
import type { MoodLevel } from '@/kit/memory/journal';
import { LEVEL_RULES, WORD_RULES } from './words';

/** A mini-app that may help now, and why. */
export type Suggestion = { id: string; reason: string };

const MOST = 3;

/** The best first. The word that was chosen first counts most, and its reason stays. */
export function suggest(level: MoodLevel, words: readonly string[], exists: (id: string) => boolean): Suggestion[] {
  const scores = new Map<string, { reason: string; score: number }>();
  const add = (reason: string, apps: readonly string[], worth: (place: number) => number) => {
    apps.forEach((id, place) => {
      if (id === 'mood-checkin' || !exists(id)) return;
      const known = scores.get(id);
      // Points add up over all rules, while the first reason stays, so words must be scored before
      // the level.
      scores.set(id, { reason: known?.reason ?? reason, score: (known?.score ?? 0) + worth(place) });
    });
  };

  words.forEach((word, i) => {
    const weight = i === 0 ? 1.4 : 1;
    for (const rule of WORD_RULES) {
      // Places are worth 6, 5, 4, 3, 2 and then 1; the first word makes that 8.4 down to 1.4.
      if (rule.words.includes(word)) add(rule.reason, rule.apps, (place) => (6 - Math.min(5, place)) * weight);
    }
  });
  add(LEVEL_RULES[level].reason, LEVEL_RULES[level].apps, (place) => 3 - 0.4 * place);

  return [...scores]
    .sort(([, a], [, b]) => b.score - a.score)
    .slice(0, MOST)
    .map(([id, { reason }]) => ({ id, reason }));
}
