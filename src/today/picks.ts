import { APP_BY_ID, WELCOME_BACK_DAYS, whatHelps } from '@/catalog';
import type { CatalogEntry, CategoryId } from '@/catalog/types';
import type { MoodEntry } from '@/kit/memory/journal';
import type { CompletionRecord } from '@/kit/memory/progress';
import type { RecPrefs } from '@/kit/memory/settings';
import type { StatsState } from '@/kit/memory/stats';
import { dayKey } from '@/kit/time/days';

/** A good place to start again. `welcome`: after a longer time away. */
export type ReturnPick = { def: CatalogEntry; welcome: boolean; why: string };

export type History = Pick<StatsState, 'recents' | 'favorites' | 'plays' | 'days'> & {
  completions: Readonly<Partial<Record<string, CompletionRecord>>>;
  moods: readonly MoodEntry[];
  prefs: RecPrefs;
};

const EASY_START = 'bubble-wrap';

/** What to offer on a day that has had no visit yet. `away`: the days since the last active one. */
export function returnPick(now: Date, away: number | undefined, history: History): ReturnPick | undefined {
  const { recents, favorites, days, completions, moods, prefs } = history;
  if (away === undefined || days[dayKey(now)]?.sessions > 0) return undefined;

  const usable = (id: string) => !!APP_BY_ID[id] && !APP_BY_ID[id].hidden && prefs[id] !== -1;
  const finished = (id: string) => (completions[id]?.count ?? 0) > 0;
  const helps = whatHelps(moods, now.getTime())
    .map(({ id }) => id)
    .filter(usable);
  const recent = recents.filter(usable);
  const goodRecent = recent.find((id) => finished(id) || helps.includes(id) || favorites.includes(id));

  const welcome = away >= WELCOME_BACK_DAYS;
  const id = welcome ? (helps[0] ?? goodRecent ?? [EASY_START].find(usable)) : (goodRecent ?? recent[0] ?? favorites.find(usable));
  const def = id && APP_BY_ID[id];
  if (!def) return undefined;

  function reason(id: string) {
    if (welcome) return 'Start with something easy';
    if (helps.includes(id)) return 'You said this one helps';
    if (finished(id)) return 'You finished one here last time';
    return favorites.includes(id) ? 'One of your favourites' : 'Where you were last time';
  }
  return { def, welcome, why: reason(def.id) };
}

const CONTINUE_MS = 3 * 86_400_000;
/** A visit may go on for so long after its completion and still count as finished. */
const FINISHED_MS = 90_000;
/** Practices end by themselves; there is nothing to continue. */
const NEVER_CONTINUED: readonly CategoryId[] = ['breathe', 'meditate', 'sleep', 'mind'];

/** The game or toy that the user left unfinished last. */
export function continuePick(now: Date, { recents, plays, completions }: Pick<History, 'recents' | 'plays' | 'completions'>) {
  const def = APP_BY_ID[recents[0]];
  if (!def || def.hidden || NEVER_CONTINUED.includes(def.category)) return undefined;
  const lastAt = plays[def.id]?.lastAt;
  if (!lastAt || now.getTime() - lastAt > CONTINUE_MS) return undefined;
  const finishedAt = completions[def.id]?.last;
  return finishedAt === undefined || finishedAt < lastAt - FINISHED_MS ? def : undefined;
}
