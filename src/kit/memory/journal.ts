/*
 * Stores the user's moods, gratitude, diary entries, thoughts, stress checks and releases as six
 * lists, newest first, and recovers records from copies that were set aside. Actions add to the
 * front of a list or remove by id. For recovery, hiddenIn reads what it can from a text and tells
 * which records were out of sight; putBack then merges these into the store. Both rely on ITEMS,
 * LISTS and the `id` and `at` of each record.
 */
import { hasFields, isTime, maybe, orElse, unwrapped, usable } from './likeness';
import { createPersisted } from './persisted';
import { isTorn, salvaged } from './salvage';

export type MoodLevel = 1 | 2 | 3 | 4 | 5;

export const MOODS: readonly { level: MoodLevel; label: string; emoji: string; color: string }[] = [
  { level: 1, label: 'Awful', emoji: '\u{1F623}', color: '#8FA3B8' },
  { level: 2, label: 'Low', emoji: '\u{1F614}', color: '#A9BCC4' },
  { level: 3, label: 'Okay', emoji: '\u{1F610}', color: '#C9C4B4' },
  { level: 4, label: 'Good', emoji: '\u{1F642}', color: '#AFCB9C' },
  { level: 5, label: 'Great', emoji: '\u{1F604}', color: '#EBC77E' },
];

type Kept = { id: string; at: number };
type MoodFields = { mood: number; emotions: string[]; note?: string; source: string; afterPlay?: boolean; before?: number };
type EntryFields = { prompt?: string; text: string; source: string };
type ThoughtFields = {
  situation: string;
  thought: string;
  emotion: string;
  intensityBefore: number;
  distortions: string[];
  evidenceFor: string;
  evidenceAgainst: string;
  balanced: string;
  intensityAfter: number;
};
type StressFields = { score: number; max: number; kind: 'pss-10' | 'sos-calm' };
export type ReleaseMethod = 'burn' | 'worry-time' | 'leaves-on-stream' | 'cloud-watching' | 'thought-balloon';

export type MoodEntry = MoodFields & Kept;
export type GratitudeEntry = { text: string } & Kept;
export type JournalEntry = EntryFields & Kept;
export type ThoughtEntry = ThoughtFields & Kept;
export type StressCheckEntry = StressFields & Kept;
export type ReleasedEntry = { method: ReleaseMethod } & Kept;

/** Each list newest first. */
export type JournalState = {
  moods: MoodEntry[];
  gratitude: GratitudeEntry[];
  entries: JournalEntry[];
  thoughts: ThoughtEntry[];
  stressChecks: StressCheckEntry[];
  released: ReleasedEntry[];
};

/**
 * Callers pass the fields without id and time; the store adds both.
 */
type JournalActions = {
  addMood(fields: MoodFields): void;
  addGratitude(text: string): void;
  addEntry(fields: EntryFields): void;
  addThought(fields: ThoughtFields): void;
  addStressCheck(fields: StressFields): void;
  addReleased(method: ReleaseMethod): void;
  remove(list: keyof JournalState, id: string): void;
};

/**
 * The time in base 36, then a random number below a billion, so that records made in the same
 * millisecond very probably still differ.
 */
export const uid = () => Date.now().toString(36) + Math.floor(Math.random() * 1_000_000_000).toString(36);

/**
 * A stored record without a usable id gets a new one, but a time can't be made up: without one the
 * record is dropped.
 */
const KEPT = { id: orElse('', uid), at: isTime };
const WORDS = orElse('', () => '');
/**
 * A function, so that each mended record gets an array of its own.
 */
const LIST = orElse([''], () => []);

/** What the screens read of each record. Whatever else is broken, its words stay. */
const ITEMS = {
  moods: { ...KEPT, mood: 0, emotions: LIST, note: maybe(''), before: maybe(0) },
  gratitude: { ...KEPT, text: '' },
  entries: { ...KEPT, text: '', prompt: maybe('') },
  thoughts: {
    ...KEPT,
    ...{ situation: WORDS, thought: '', emotion: WORDS, intensityBefore: 0, distortions: LIST },
    ...{ evidenceFor: WORDS, evidenceAgainst: WORDS, balanced: WORDS, intensityAfter: 0 },
  },
  stressChecks: { ...KEPT, score: 0, max: 0, kind: '' },
  released: { ...KEPT, method: '' },
};

/**
 * Id and time come after the spread, so they win over fields of the same name that a caller passes
 * along.
 */
const kept = <Fields extends object>(fields: Fields): Fields & Kept => ({ ...fields, id: uid(), at: Date.now() });

export const useJournal = createPersisted<JournalState & JournalActions>(
  'journal',
  ['moods', 'gratitude', 'entries', 'thoughts', 'stressChecks', 'released'],
  ITEMS,
  (set) => {
    // Putting the record in front keeps the list newest first without sorting. The cast is needed
    // because TypeScript loses the exact key of a computed property.
    const add = <List extends keyof JournalState>(list: List, record: JournalState[List][number]) =>
      set((s) => ({ [list]: [record, ...s[list]] }) as Partial<JournalState>);

    return {
      moods: [],
      gratitude: [],
      entries: [],
      thoughts: [],
      stressChecks: [],
      released: [],
      addMood: (fields) => add('moods', kept(fields)),
      addGratitude: (text) => add('gratitude', kept({ text })),
      addEntry: (fields) => add('entries', kept(fields)),
      addThought: (fields) => add('thoughts', kept(fields)),
      addStressCheck: (fields) => add('stressChecks', kept(fields)),
      addReleased: (method) => add('released', kept({ method })),
      remove: (list, id) => set((s) => ({ [list]: (s[list] as Kept[]).filter((record) => record.id !== id) })),
    };
  },
);

/**
 * Serves as the empty journal that missing lists are filled from, as the pattern of a document for
 * reading damaged texts, and as the source of the list names.
 */
const NONE: JournalState = { moods: [], gratitude: [], entries: [], thoughts: [], stressChecks: [], released: [] };
const LISTS = Object.keys(NONE) as (keyof JournalState)[];

/**
 * The records in a text that was set aside, without those that were in sight all the same: if they are gone, somebody has deleted
 * them. `whole` says whether there is nothing in it that can't be read.
 */
export function hiddenIn(text: string) {
  // Asked of the raw text, because `found` no longer shows what was missing from it.
  const torn = isTorn(text);
  const found = unwrapped(salvaged(text, NONE), NONE);
  const read = { ...NONE, ...usable(found, NONE, ITEMS) } as JournalState;
  // The items as they stand in the text, before mending. Nulls are left out, since they mark
  // places from which a deleted record was taken. A text without a document, or a list that isn't
  // an array, counts as one item, so that it can't pass for an empty list.
  const stored = (list: keyof JournalState): unknown[] => {
    const items = hasFields(found) ? (found[list] ?? []) : [undefined];
    return Array.isArray(items) ? items.filter((item) => item !== null) : [items];
  };
  // If fewer records were read than were stored, at least one couldn't be used.
  const whole = !torn && LISTS.every((list) => read[list].length === stored(list).length);
  // A text that parses and is an object at its outermost was shown by the app, apart from its
  // broken records. One letter after the last brace, or brackets around it all, kept all of it
  // from sight.
  const wasInSight = !torn && text.startsWith('{') && text.endsWith('}');
  // Compares by identity: a record that needed no mending is the same object in both lists and so
  // was in sight. A mended one is a new object and counts as hidden. This depends on `usable`
  // handing sound records on without copying them.
  const hidden = (list: keyof JournalState) => (read[list] as Kept[]).filter((record) => !wasInSight || !stored(list).includes(record));
  return { hidden, whole };
}

/** Puts records back in their places that the journal doesn't have. */
export const putBack = (hidden: (list: keyof JournalState) => Kept[]) =>
  useJournal.setState((journal) => {
    const withHidden = (list: keyof JournalState) => {
      // Ids are strings and times are numbers, so one set can hold both. The time is needed
      // because a record without an id gets a new one at each reading: put back twice, it would be
      // known only by its time. A hidden record made in the same millisecond as one in the list is
      // therefore left out as well.
      const here = new Set((journal[list] as Kept[]).flatMap(({ id, at }) => [id, at]));
      const missing = hidden(list).filter(({ id, at }) => !here.has(id) && !here.has(at));
      // The spread makes a new array, so sorting doesn't touch the stored one; a list that misses
      // nothing is returned as it is. With times 2 here and 1 missing, the result is 2, 1.
      return missing.length > 0 ? [...journal[list], ...missing].sort((a, b) => b.at - a.at) : journal[list];
    };
    return Object.fromEntries(LISTS.map((list) => [list, withHidden(list)]));
  });
