import { isShare, maybe, oneOf, orElse, within } from '@/kit/memory/likeness';
import { isAmbient } from '@/kit/sound/mix';

export type NotingLabel = { id: string; label: string; color: string; deep: string; icon: string };

/** Where a mind can go. Notes, counts and totals name a label by its place in this list. */
export const LABELS = [
  { id: 'thinking', label: 'Thinking', color: '#9CCBFF', deep: '#3F86D1', icon: 'thought-bubble-outline' },
  { id: 'feeling', label: 'Feeling', color: '#F7AECD', deep: '#C9518A', icon: 'heart-outline' },
  { id: 'hearing', label: 'Hearing', color: '#8FDCCB', deep: '#23927D', icon: 'ear-hearing' },
  { id: 'planning', label: 'Planning', color: '#FFDF9E', deep: '#B98512', icon: 'calendar-check-outline' },
  { id: 'remembering', label: 'Remembering', color: '#C9D99A', deep: '#61792A', icon: 'history' },
  { id: 'body', label: 'Body', color: '#FFBFA6', deep: '#D06A45', icon: 'human-handsdown' },
] as const satisfies readonly NotingLabel[];

/** Of words on the light tints. */
export const INK = '#1C1F33';

/** One note of a sit: its label, and the second of the sit in which it was made. */
export type NoteMark = { l: number; t: number };

/** How many notes there are of each label. */
export const countsOf = (notes: readonly NoteMark[]) => LABELS.map((_, l) => notes.filter((note) => note.l === l).length);

/** What the mind visited most often; the first of several. */
export const mostNoted = (counts: readonly number[]) => LABELS[counts.indexOf(Math.max(...counts))];

const sum = (counts: readonly number[]) => counts.reduce((total, count) => total + count, 0);

/** A sit in words. */
export function insight(counts: readonly number[], secs: number) {
  const total = sum(counts);
  if (total === 0) return 'A quiet sit — or a mind that wandered without being noticed. Both are part of practice.';
  const perMinute = total / Math.max(1, secs / 60);
  const mind = perMinute > 4 ? 'A lively, busy mind today' : perMinute > 1.5 ? 'A mind that came and went' : 'A fairly settled mind';
  const visited = `${mostNoted(counts).label.toLowerCase()} most often (${Math.max(...counts)}×)`;
  return `${mind}. It visited ${visited}. Each note was a moment of noticing — that is the practice.`;
}

export const LENGTHS = [3, 5, 10, 15, 20];

export type NotingRecord = {
  v: 1;
  /** Minutes. */
  len: number;
  /** An ambient sound, or null for silence. */
  bed: string | null;
  volume: number;
  /** Whether the words change during a sit. */
  prompts: boolean;
  sessions: number;
  secs: number;
  notes: number;
  /** Notes of each label. */
  totals: number[];
};

export const NEW_RECORD: NotingRecord = {
  v: 1,
  len: 5,
  bed: 'stream',
  volume: 0.45,
  prompts: true,
  sessions: 0,
  secs: 0,
  notes: 0,
  totals: LABELS.map(() => 0),
};

export const USABLE = { len: oneOf(LENGTHS), bed: maybe(isAmbient), volume: isShare, totals: orElse(within(0, 1e6), () => 0) };

/** Shorter sits are looked at, not practised. */
const SHORTEST_SECS = 20;

export function withSit(record: NotingRecord, secs: number, counts: readonly number[]): NotingRecord {
  if (secs < SHORTEST_SECS) return record;
  return {
    ...record,
    sessions: record.sessions + 1,
    secs: record.secs + secs,
    notes: record.notes + sum(counts),
    totals: counts.map((count, l) => (record.totals[l] ?? 0) + count),
  };
}
