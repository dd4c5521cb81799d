import type { AppTag, CatalogEntry, CategoryId } from './types';

type Goal = { label: string; cats: readonly CategoryId[]; tags: readonly AppTag[] };

/** What each goal of the first start favours. */
export const GOAL_CATS: Readonly<Record<'stress' | 'anxiety' | 'sleep' | 'focus' | 'play', Goal>> = {
  stress: { label: 'ease stress', cats: ['breathe', 'fidget', 'satisfying'], tags: ['tactile'] },
  anxiety: { label: 'calm anxiety', cats: ['mind', 'breathe', 'meditate'], tags: ['guided'] },
  sleep: { label: 'sleep better', cats: ['sleep', 'meditate'], tags: ['sleep'] },
  focus: { label: 'find focus', cats: ['puzzle', 'meditate'], tags: ['focus'] },
  play: { label: 'just play', cats: ['arcade', 'classic', 'satisfying', 'fidget', 'music'], tags: [] },
};

/** Tells whether an entry serves one of the goals. Without goals none does. */
export function goalMatcher(goalKeys: readonly string[]) {
  const goals = Object.entries(GOAL_CATS).flatMap(([key, goal]) => (goalKeys.includes(key) ? [goal] : []));
  return (app: CatalogEntry) => goals.some(({ cats, tags }) => cats.includes(app.category) || app.tags.some((tag) => tags.includes(tag)));
}
