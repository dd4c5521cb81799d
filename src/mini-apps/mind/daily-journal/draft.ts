import { dailySeed, dayKey, pick, streakFrom } from '@/kit';
import type { JournalEntry } from '@/kit/memory/journal';
import { oneOf, placeOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import { rnd } from '../chance';
import { ALL_PROMPTS, countWords, THEMES } from './prompts';

export const ID = 'daily-journal';

/** The page as it lies on the desk. */
export type DailyJournalState = {
  v: number;
  /** As typed, with every space. */
  draft: string;
  /** A place in `ALL_PROMPTS`, or the day's own question, or null for a free page. */
  prompt: number | null;
  /** The tab: "today", or a theme that other prompts come from. */
  theme: string;
  /** The question that was the day's when the first word was written: an evening's answer stays with it after midnight. */
  asked: number | null;
  paper: 'cream' | 'night' | 'linen';
  font: 'serif' | 'sans';
  size: number;
};

/** As a `prompt`: whichever question the day brings. */
export const DAYS_OWN = -1;

export const NEW_PAGE: DailyJournalState = {
  v: 1,
  draft: '',
  prompt: DAYS_OWN,
  theme: 'today',
  asked: null,
  paper: 'cream',
  font: 'serif',
  size: 17,
};

export const USABLE: Items<DailyJournalState> = {
  prompt: oneOf([null, DAYS_OWN, ...ALL_PROMPTS.keys()]),
  theme: oneOf(['today', ...THEMES.map(({ id }) => id)]),
  asked: placeOf(ALL_PROMPTS.length),
  paper: oneOf(['cream', 'night', 'linen']),
  font: oneOf(['serif', 'sans']),
  size: within(10, 40),
};

type Change = (page: DailyJournalState) => DailyJournalState;

/** The place of today's question. */
export const todaysPrompt = () => dailySeed(ID) % ALL_PROMPTS.length;

/** What the page asks; nothing on a free page. */
export function shownPrompt({ prompt, asked }: DailyJournalState, today: number) {
  if (prompt === null) return undefined;
  return ALL_PROMPTS[prompt === DAYS_OWN ? (asked ?? today) : prompt];
}

function remembering(page: DailyJournalState, today: number): DailyJournalState {
  const answering = page.prompt === DAYS_OWN && page.draft.trim() !== '';
  return { ...page, asked: answering ? (page.asked ?? today) : null };
}

/** Another question, or none, asked by the user. */
export const ask =
  (choice: Partial<Pick<DailyJournalState, 'prompt' | 'theme'>>, today: number): Change =>
  (page) =>
    remembering({ ...page, ...choice, asked: null }, today);

/**
 * The text as it now stands in the field. A storage that fails may hand over the stored page only after some words: the change is
 * made again on it then, and goes below what stands there.
 */
export function write(text: string, today: number): Change {
  let before: string | undefined;
  return (page) => {
    before ??= page.draft;
    return remembering({ ...page, draft: page.draft === before ? text : below(page.draft, before, text) }, today);
  };
}

const below = (draft: string, before: string, text: string) =>
  (before && draft.endsWith(before) ? draft.slice(0, -before.length) : `${draft}\n\n`) + text;

/** One of the prompts of a theme, or of all for "today", but not the one that is shown. */
export function otherPrompt(theme: string, shown?: number) {
  const others = ALL_PROMPTS.filter((prompt) => prompt.index !== shown && (theme === 'today' || prompt.theme === theme));
  return pick(rnd, others).index;
}

const MILESTONES = [50, 100, 250, 500, 1000];

/** The first number of words worth a nod that this change has reached. */
export function milestone(before: string, after: string) {
  const [from, to] = [countWords(before), countWords(after)];
  return MILESTONES.find((words) => from < words && words <= to);
}

/** Days in a row with a page, up to today or yesterday. */
export const writingStreak = (entries: readonly JournalEntry[]) =>
  streakFrom(Object.fromEntries(entries.map(({ at }) => [dayKey(new Date(at)), true])));
