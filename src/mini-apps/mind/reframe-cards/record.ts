import { placeOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import { DISTORTIONS, EXAMPLES } from './traps';

/** What stays of the learning: how far the deck has come, and how the quiz went. */
export type ReframeRecord = {
  v: number;
  /** Trap ids, in the order in which they were marked. */
  learned: string[];
  /** Numbers of the thoughts that the quiz has asked, until it has asked them all. */
  seen: number[];
  /** Most right answers in a round. */
  best: number;
  rounds: number;
  /** Right answers and all answers, by trap. */
  acc: Record<string, readonly [right: number, total: number]>;
  /** Where the deck lies open. */
  card: number;
};

export const NEW_RECORD: ReframeRecord = { v: 1, learned: [], seen: [], best: 0, rounds: 0, acc: {}, card: 0 };

export const USABLE: Items<ReframeRecord> = {
  learned: '',
  seen: placeOf(EXAMPLES.length),
  best: within(0, 10),
  acc: (pair) => Array.isArray(pair) && pair.length === 2 && pair.every(within(0, 1e6)),
  card: placeOf(DISTORTIONS.length),
};

/** Both tabs write to one record at any time, so each change is made to the newest one. */
export type Change = (next: (record: ReframeRecord) => ReframeRecord) => void;
export type TabProps = { save: ReframeRecord; setSave: Change };
