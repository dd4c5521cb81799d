import { useCallback, useState } from 'react';
import { hasFields } from './likeness';
import { type Updater, usePersistentState } from './savedState';

/** One text, or a record of fields. */
type Words<Empty> = Empty extends string ? string : Empty;

function isSame(words: unknown, empty: unknown) {
  if (!hasFields(words) || !hasFields(empty)) return words === empty;
  return Object.keys({ ...empty, ...words }).every((field) => Object.is(words[field], empty[field]));
}

/**
 * Half-typed words of a mini-app, kept under "<id>:draft" until they are finished: the words, their setter, and whether those of
 * the last visit have been looked for. Set them to `empty` once they are saved or sent: they leave the storage in that moment, so
 * that nothing finished comes back as a draft.
 */
export function useDraft<Empty extends string | object>(id: string, empty: Empty) {
  type Draft = Words<Empty>;
  const [first] = useState(empty as Draft);
  const [words = first, keep, ready] = usePersistentState<Draft | undefined>(`${id}:draft`, first);
  const setWords = useCallback(
    (next: Updater<Draft>) => {
      const orNothing = (words: Draft) => (isSame(words, first) ? undefined : words);
      keep(typeof next === 'function' ? (base) => orNothing((next as (base: Draft) => Draft)(base ?? first)) : orNothing(next));
    },
    [keep, first],
  );
  return [words, setWords, ready] as const;
}

const NONE: Record<string, string> = {};

/** Half-typed words about one of many things, such as a feeling: what was typed for one never stands there for another. */
export function useDraftAbout(id: string, about: string) {
  const [drafts, keep, ready] = useDraft(id, NONE);
  const words = drafts[about];
  const setWords = useCallback(
    (next: string) =>
      keep(({ [about]: _, ...others }) => {
        return next ? { ...others, [about]: next } : others;
      }),
    [keep, about],
  );
  return [typeof words === 'string' ? words : '', setWords, ready] as const;
}
