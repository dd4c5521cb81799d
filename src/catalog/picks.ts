import type { RecPrefs } from '@/kit/memory/settings';
import type { PlayRecord } from '@/kit/memory/stats';
import { type Rand, shuffle } from '@/kit/numbers/random';
import type { ById } from './byId';
import { goalMatcher } from './goals';
import { moodBand } from './moods';
import type { CatalogEntry, CategoryId } from './types';

// Callers seed one generator for a whole day's picks: every draw moves all later ones, so none may be added or saved.

export type PlanSlot = { key: 'unwind' | 'play' | 'make'; label: string; hint: string; cats: readonly CategoryId[] };

export const PLAN_SLOTS: readonly PlanSlot[] = [
  { key: 'unwind', label: 'Unwind', hint: 'Something satisfying', cats: ['satisfying', 'fidget'] },
  { key: 'play', label: 'Play', hint: 'A light game', cats: ['arcade', 'puzzle', 'classic'] },
  { key: 'make', label: 'Make', hint: 'Draw, build or play a tune', cats: ['create', 'music'] },
];

/** `choices`: how many mini-apps the slot could show. */
export type PlanPick = { slot: PlanSlot; def: CatalogEntry; choices: number };

/** How often a loved mini-app leaves the first place to a discovery. */
export const DISCOVERY = 0.3;

const wanted = (prefs: RecPrefs) => (app: CatalogEntry) => prefs[app.id] !== -1;

/** Shuffled, mostly with a loved one in front. */
function shuffledByLove(rand: Rand, apps: readonly CatalogEntry[], prefs: RecPrefs) {
  const shuffled = shuffle(rand, apps);
  const loved = shuffled.findIndex((app) => prefs[app.id] === 1);
  if (loved > 0 && rand() >= DISCOVERY) shuffled.unshift(...shuffled.splice(loved, 1));
  return shuffled;
}

/** The day's small plan: one mini-app a slot. `swaps` counts how often each slot was shuffled on. */
export function dailyPlan(
  apps: readonly CatalogEntry[],
  goals: readonly string[],
  rand: Rand,
  swaps: Readonly<Partial<Record<string, number>>> = {},
  prefs: RecPrefs = {},
): PlanPick[] {
  const pool = apps.filter(wanted(prefs));
  const matches = goalMatcher(goals);
  const taken = new Set<CatalogEntry>();
  const plan: PlanPick[] = [];
  for (const slot of PLAN_SLOTS) {
    const fitting = pool.filter((app) => slot.cats.includes(app.category));
    const quick = fitting.filter((app) => app.tags.includes('quick') || app.duration === '1m');
    const quickForGoals = quick.filter(matches);
    const candidates = quickForGoals.length >= 2 ? quickForGoals : quick.length > 0 ? quick : fitting;
    const left = shuffledByLove(rand, candidates, prefs).filter((app) => !taken.has(app));
    if (left.length === 0) continue;
    const def = left[(swaps[slot.key] ?? 0) % left.length];
    taken.add(def);
    plan.push({ slot, def, choices: left.length });
  }
  return plan;
}

/** Up to three mini-apps for a mood just told. */
export function moodSuggestions(
  mood: number,
  browse: readonly CatalogEntry[],
  byId: ById<CatalogEntry>,
  rand: Rand,
  goals: readonly string[] = [],
  prefs: RecPrefs = {},
): CatalogEntry[] {
  const eligible = wanted(prefs);
  const matches = goalMatcher(goals);
  const picks: CatalogEntry[] = [];
  const free = (app: CatalogEntry) => eligible(app) && !picks.includes(app);

  for (const { ids, cats } of moodBand(mood)) {
    const named = ids.flatMap((id) => byId[id] ?? []).filter(eligible);
    const first = shuffledByLove(rand, named, prefs).find(free);
    if (first) {
      picks.push(first);
      continue;
    }
    const others = browse.filter((app) => cats.includes(app.category) && free(app));
    const forGoals = others.filter(matches);
    const fallback = forGoals.length > 0 ? forGoals : others;
    if (fallback.length > 0) picks.push(fallback[Math.floor(rand() * fallback.length)]);
  }

  const rest = shuffle(rand, browse.filter(free));
  const fillers = [...rest.filter(matches), ...rest.filter((app) => !matches(app))];
  return [...picks, ...fillers.slice(0, 3 - picks.length)];
}

/** Mini-apps never opened, those for the goals alone where there are enough of them. */
export function newToYou(
  apps: readonly CatalogEntry[],
  plays: Readonly<Partial<Record<string, PlayRecord>>>,
  goals: readonly string[],
  prefs: RecPrefs,
  rand: Rand,
  count = 10,
): CatalogEntry[] {
  const unplayed = apps.filter((app) => !plays[app.id] && prefs[app.id] !== -1);
  const forGoals = unplayed.filter(goalMatcher(goals));
  return shuffle(rand, forGoals.length >= 4 ? forGoals : unplayed).slice(0, count);
}
