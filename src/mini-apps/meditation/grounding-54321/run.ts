import { isLike, oneOf, within } from '@/kit/memory/likeness';
import { clamp } from '@/kit/numbers/random';
import { SENSES } from './senses';

/** What the user found so far, and what comes now. */
export type Run = {
  /** What was noticed with each sense. */
  lists: readonly (readonly string[])[];
  /** Of the current sense; the number of senses when all are done. */
  index: number;
  /** After a sense its full pile stays for a moment, and then there is time for a breath. */
  phase: 'input' | 'settle' | 'interlude';
};

export const NEW_RUN: Run = { lists: SENSES.map(() => []), index: 0, phase: 'input' };

/** A run that was left a moment ago goes on. Later, what there was to see is another thing, and whoever comes back after its end needs a new one. */
const FRESH_MS = 3_600_000;

/** What is kept of a run until it is over: it, the word that is being typed, and when that was. */
export type GroundingDraft = { run: Run; text: string; at: number };

export const NO_DRAFT: GroundingDraft = { run: NEW_RUN, text: '', at: 0 };

const RUN = { lists: [['']], index: within(0, SENSES.length), phase: oneOf(['input', 'settle', 'interlude']) };

export function goingOn(draft: GroundingDraft, openedAt: number) {
  const { run, at } = draft;
  const fits = isLike(run, RUN) && run.lists.length === SENSES.length;
  return fits && openedAt - at < FRESH_MS && (!isFinished(run) || at >= openedAt) ? draft : NO_DRAFT;
}

export function changed(draft: GroundingDraft, change: Partial<GroundingDraft>, now: number): GroundingDraft {
  const next = { ...draft, ...change, at: now };
  return next.text === '' && next.run.index === 0 && countOf(next.run) === 0 && next.run.phase === 'input' ? NO_DRAFT : next;
}

export const PAUSE_MS = { settle: 850, interlude: 2800 };

const LAST = SENSES.length - 1;

export const isFinished = ({ index }: Run) => index > LAST;

/** Whether the user can add, take back and skip. */
export const isOpen = (run: Run) => run.phase === 'input' && !isFinished(run);

/** What was noticed with the current sense. */
export const itemsNow = ({ lists, index }: Run) => lists[Math.min(index, LAST)];

export const countOf = ({ lists }: Run) => lists.reduce((count, items) => count + items.length, 0);

const withItems = (run: Run, items: readonly string[]) => run.lists.map((list, sense) => (sense === run.index ? items : list));

/** The run with one more thing; the same run if it is there already. */
export function withItem(run: Run, item: string): Run {
  const items = itemsNow(run);
  if (items.some((other) => other.toLowerCase() === item.toLowerCase())) return run;
  const full = items.length + 1 === SENSES[run.index].n;
  return { ...run, lists: withItems(run, [...items, item]), phase: full ? 'settle' : 'input' };
}

export const withoutLast = (run: Run): Run => ({ ...run, lists: withItems(run, itemsNow(run).slice(0, -1)) });

export const skipped = (run: Run): Run => ({ ...run, phase: run.index === LAST ? 'settle' : 'interlude' });

/** What follows on a pause. */
export const movedOn = (run: Run): Run =>
  run.phase === 'settle' && run.index < LAST ? { ...run, phase: 'interlude' } : { ...run, phase: 'input', index: run.index + 1 };

/** A sense that was passed over still has some of its petal. */
const SKIPPED = 0.35;

/** How full the petal of each sense is. */
export const fillsOf = ({ lists, index }: Run) =>
  SENSES.map(({ n }, sense) => (sense > index ? 0 : clamp(lists[sense].length / n, sense < index ? SKIPPED : 0, 1)));
