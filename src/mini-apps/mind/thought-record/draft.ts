/*
 * Keeps the record in progress in persistent state and defines the rules for moving through it,
 * editing it and turning it into a journal entry. `useDraft` is the only part with state; the rest
 * are pure functions that return new values and leave the draft they are given untouched, so they
 * can run inside an updater.
 */
import { clamp, usePersistentState } from '@/kit';
import type { ThoughtEntry } from '@/kit/memory/journal';
import { oneOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import { EMOTIONS, STEPS } from './data';

/** The record in progress. */
export type ThoughtDraft = {
  v: number;
  /**
   * May lie past the last step, so it is read through `stepOf`.
   */
  step: number;
  situation: string;
  thought: string;
  emotion: string;
  /** Whether the feeling was typed, not tapped. */
  customEmotion?: boolean;
  before: number;
  /** Names, in the order in which they were ticked. */
  distortions: string[];
  evidenceFor: string;
  evidenceAgainst: string;
  balanced: string;
  after: number;
  /** Whether the feeling has been rated again. */
  afterSet: boolean;
};

export const EMPTY: ThoughtDraft = {
  v: 1,
  step: 0,
  situation: '',
  thought: '',
  emotion: '',
  before: 60,
  distortions: [],
  evidenceFor: '',
  evidenceAgainst: '',
  balanced: '',
  after: 60,
  afterSet: false,
};

export const USABLE: Items<ThoughtDraft> = {
  v: oneOf([1]),
  step: within(0, 1e3), // one that is too far on opens as the last
  before: within(0, 100),
  distortions: '',
  after: within(0, 100),
};

export function useDraft() {
  const [draft, save, ready] = usePersistentState<ThoughtDraft>('thought-record:draft', EMPTY, USABLE);
  return {
    draft,
    ready,
    // `patchDraft` suits values that don't depend on the old ones. Where they do, as with ticking
    // a trap, `change` hands over the latest draft.
    patchDraft: (patch: Partial<ThoughtDraft>) => save((latest) => ({ ...latest, ...patch })),
    change: (next: (draft: ThoughtDraft) => ThoughtDraft) => save(next),
    clear: () => save(EMPTY),
  };
}

/**
 * With seven steps, a stored 9 becomes 6.
 */
export const stepOf = ({ step }: ThoughtDraft) => clamp(step, 0, STEPS.length - 1);

export const isStarted = ({ situation, thought, emotion, step }: ThoughtDraft) => !!(situation || thought || emotion) || step > 0;

/** The steps that cannot be left empty. */
export function canLeave(draft: ThoughtDraft) {
  const { id } = STEPS[stepOf(draft)];
  // Once the three optional steps are ruled out, `id` is also the name of a text field. Blanks
  // alone don't count as an answer.
  return id === 'distortions' || id === 'evidence' || id === 'rerate' || draft[id].trim() !== '';
}

/** The second rating starts where the first one stands, until it has been moved. */
export function atStep(draft: ThoughtDraft, step: number): ThoughtDraft {
  // `step` is not clamped here, so it must be a valid index.
  const rerating = STEPS[step].id === 'rerate' && !draft.afterSet;
  return { ...draft, step, after: rerating ? draft.before : draft.after };
}

export const hasOwnEmotion = ({ emotion, customEmotion }: ThoughtDraft) =>
  !!customEmotion || (emotion !== '' && !EMOTIONS.includes(emotion));

/**
 * A name ticked again goes to the end, not back to its old place.
 */
export const toggled = (names: readonly string[], name: string) =>
  names.includes(name) ? names.filter((other) => other !== name) : [...names, name];

export const withStarter = (text: string, starter: string) => (text ? `${text.trimEnd()} ${starter}` : starter);

/**
 * Both ratings are rounded, so what is shown and compared afterwards is what was saved. `id` and
 * `at` are left out.
 */
export const entryOf = (draft: ThoughtDraft): Omit<ThoughtEntry, 'id' | 'at'> => ({
  situation: draft.situation.trim(),
  thought: draft.thought.trim(),
  emotion: draft.emotion.trim(),
  intensityBefore: Math.round(draft.before),
  distortions: draft.distortions,
  evidenceFor: draft.evidenceFor.trim(),
  evidenceAgainst: draft.evidenceAgainst.trim(),
  balanced: draft.balanced.trim(),
  intensityAfter: Math.round(draft.after),
});

export type Shift = { before: number; after: number; emotion: string };

/**
 * Expects the rounded ratings from `entryOf`: 60.2 and 59.8 both arrive as 60 and read as
 * unchanged.
 */
export function shiftLine({ before, after, emotion }: Shift) {
  if (after < before) return `${emotion} eased from ${before} to ${after}.`;
  if (after === before) return 'The feeling stayed the same — that is okay. Writing it down still takes some of its weight.';
  return 'It feels stronger right now, and that is okay. Maybe try a breathing exercise.';
}
