import { isTime, oneOf, placeOf, within } from '@/kit/memory/likeness';
import type { Items } from '@/kit/memory/savedState';
import { ALL_CATS, type CatId, deal, IDEAS, SLOTS } from './ideas';

/** Ideas are named by their places in `IDEAS`. */
export type SelfCareWheelRecord = {
  v: 1;
  /** The ideas on the wheel, clockwise; null as long as it is the wheel of the day. */
  slots: number[] | null;
  cats: CatId[];
  /** Newest first. */
  done: { i: number; at: number }[];
  tried: number[];
  skipped: number;
};

export const NEW_RECORD: SelfCareWheelRecord = { v: 1, slots: null, cats: ALL_CATS, done: [], tried: [], skipped: 0 };

export const USABLE: Items<SelfCareWheelRecord> = {
  slots: (slots) => Array.isArray(slots) && slots.length <= SLOTS,
  cats: oneOf(ALL_CATS),
  done: { i: 0, at: isTime },
  tried: placeOf(IDEAS.length),
  skipped: within(0, 1e9),
};

const MAX_DONE = 200;

const known = (i: number) => i in IDEAS;

/** The ideas on the wheel, or those of the day. */
export const shownOf = ({ slots }: SelfCareWheelRecord, ofDay: number[]) => (slots?.length && slots.every(known) ? slots : ofDay);

/** What has been done, without ideas that no longer exist. */
export const doneOf = ({ done }: SelfCareWheelRecord) => done.filter(({ i }) => known(i));

export const accepted = (record: SelfCareWheelRecord, i: number, at: number, ofDay: number[]): SelfCareWheelRecord => ({
  ...record,
  slots: shownOf(record, ofDay),
  done: [{ i, at }, ...record.done].slice(0, MAX_DONE),
  tried: record.tried.includes(i) ? record.tried : [...record.tried, i],
});

/** An idea that is not on the wheel, one that has not been tried if there is any. Nothing when all are on it. */
export function freshIdea({ cats, tried }: SelfCareWheelRecord, shown: number[], random: () => number): number | undefined {
  const others = IDEAS.flatMap(({ cat }, i) => (cats.includes(cat) && !shown.includes(i) ? [i] : []));
  const untried = others.filter((i) => !tried.includes(i));
  const pool = untried.length > 0 ? untried : others;
  return pool[Math.floor(random() * pool.length)];
}

export const swapped = (record: SelfCareWheelRecord, shown: number[], place: number, idea: number): SelfCareWheelRecord => ({
  ...record,
  slots: shown.map((i, at) => (at === place ? idea : i)),
  skipped: record.skipped + 1,
});

export const dealt = (record: SelfCareWheelRecord, cats: CatId[], random: () => number): SelfCareWheelRecord => ({
  ...record,
  cats,
  slots: deal(random, cats, SLOTS, new Set(record.tried)),
});

/** One kind more or less, in the order of the kinds. The last one stays. */
export function toggled(cats: CatId[], id: CatId) {
  const next = ALL_CATS.filter((cat) => (cat === id ? !cats.includes(id) : cats.includes(cat)));
  return next.length > 0 ? next : cats;
}
