import { BROWSE, dailyPlan, type PlanPick, sameDay } from '@/catalog';
import type { CompletionRecord } from '@/kit/memory/progress';
import type { RecPrefs } from '@/kit/memory/settings';
import type { PlayRecord } from '@/kit/memory/stats';
import { hashSeed, rng } from '@/kit/numbers/random';
import { type WidgetFeed, widgetUrl } from '@/platform/widget';

/** What the user did with the plan of one day. */
export type CalmPlanState = {
  v: 1;
  day: string;
  /** How often each slot was shuffled. */
  swaps: Partial<Record<string, number>>;
  /** How long a mini-app had been played in all when it was first opened from the plan. */
  base: Partial<Record<string, number>>;
};

export const NO_PLAN: CalmPlanState = { v: 1, day: '', swaps: {}, base: {} };

const DONE_MS = 60_000;

/** The state of a day: a fresh one while another day's is saved. */
export const stateOf = (day: string, saved: CalmPlanState): CalmPlanState => (saved.day === day ? saved : { ...NO_PLAN, day });

/** The plan of the state's day: for Today, and for the reminders that open it, which know no preferences. */
export const planOf = ({ day, swaps }: CalmPlanState, goals: readonly string[], prefs?: RecPrefs) =>
  dailyPlan(BROWSE, goals, rng(hashSeed(`${day}:calm-plan`)), swaps, prefs);

export const withOpened = (state: CalmPlanState, id: string, totalMs: number): CalmPlanState =>
  state.base[id] === undefined ? { ...state, base: { ...state.base, [id]: totalMs } } : state;

export function withShuffled(state: CalmPlanState, picks: readonly PlanPick[]): CalmPlanState {
  const swaps = { ...state.swaps };
  for (const { slot } of picks) swaps[slot.key] = (swaps[slot.key] ?? 0) + 1;
  return { ...state, swaps };
}

export type Played = {
  plays: Readonly<Partial<Record<string, PlayRecord>>>;
  completions: Readonly<Partial<Record<string, CompletionRecord>>>;
};

/** Done is what was completed today, or played for a minute since it was first opened from today's plan. */
export function isDone(id: string, now: Date, base: CalmPlanState['base'], { plays, completions }: Played) {
  if (sameDay(completions[id]?.last, now)) return true;
  const play = plays[id];
  const before = base[id];
  return !!play && before !== undefined && sameDay(play.lastAt, now) && play.totalMs - before >= DONE_MS;
}

/** The plan for the widget. Its pick is the first thing still to do. */
export function widgetFeed(plan: readonly PlanPick[], done: (id: string) => boolean): WidgetFeed {
  const tiles = plan.map(({ slot, def }) => ({
    id: def.id,
    title: def.title,
    label: slot.label,
    url: widgetUrl(def.id),
    done: done(def.id),
  }));
  const pick = tiles.find((tile) => !tile.done) ?? tiles[0];
  return { pickId: pick.id, pickTitle: pick.title, pickLabel: pick.label, pickUrl: pick.url, tiles };
}
