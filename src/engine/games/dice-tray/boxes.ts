import { SHAPES } from '../../shared/solids/tumbling';
import { FLAPS } from './places';

/** One box after the other: two dice; a tap that tips one over; strange ones of which one counts; blank ones; a handful; and a cup. */
export const BOXES = ['pair', 'tip', 'solids', 'own', 'handful', 'cup'] as const;
export type Kind = (typeof BOXES)[number];

/** How many sides the dice of a box have. */
const DICE: Record<Kind, readonly number[]> = {
  pair: [6, 6],
  tip: [6, 6],
  solids: [8, 12, 20],
  own: [6, 6],
  handful: [6, 6, 6, 6, 6, 6],
  cup: [6, 6, 6, 6],
};

const NOBODY = Array.from({ length: FLAPS }, () => 0);

export const FIRST = {
  seed: 3,
  round: 0,
  /** A 1 for each flap that lies, and what may still be laid of the last throw. */
  flat: NOBODY as readonly number[],
  left: 0,
  thrown: 0,
  /** Dice that were chosen to count, and whether one was tipped over since the throw; and those that have counted. */
  picked: [] as readonly number[],
  tipped: false,
  spent: [] as readonly number[],
  /** What the faces of blank dice have been given. */
  dots: [] as readonly (readonly number[])[],
  /** Where the dice lie and how they are turned: 11 numbers each. */
  lying: [] as readonly number[],
  /** What each die shows since the last throw. */
  shows: [] as readonly number[],
  /** What was left standing when nothing fitted any more, or 0 for a box that is shut; -1 while it goes on. */
  over: -1,
  /** For those who only want to roll some. */
  free: [] as readonly number[],
  day: '',
};
export type Kept = typeof FIRST;

export const kindOf = ({ round }: Pick<Kept, 'round'>) => {
  'worklet';
  return BOXES[round % BOXES.length];
};

export const sidesOf = (kept: Pick<Kept, 'round' | 'free'>) => {
  'worklet';
  return kept.free.length ? kept.free : DICE[kindOf(kept)];
};

/** Whether one says after a throw which dice count. */
export const picks = (kept: Pick<Kept, 'round' | 'free'>) => {
  'worklet';
  return !kept.free.length && (kindOf(kept) === 'solids' || kindOf(kept) === 'handful');
};

/** What a face counts: on a blank die, as many dots as it was given. */
export function worth({ dots }: Pick<Kept, 'dots'>, die: number, sides: number, face: number) {
  'worklet';
  return dots[die] ? dots[die][face] : SHAPES[sides].values[face];
}

/** Whether flaps that still stand can add up to so much. */
export function adds(flat: readonly number[], sum: number, from = 0): boolean {
  'worklet';
  if (sum === 0) return true;
  for (let n = from; n < FLAPS && n < sum; n++) if (!flat[n] && adds(flat, sum - n - 1, n + 1)) return true;
  return false;
}

/** A flap may be laid if the rest of the throw can be laid after it. */
export function fits(flat: readonly number[], left: number, n: number) {
  'worklet';
  if (flat[n] || n + 1 > left) return false;
  const then = [...flat];
  then[n] = 1;
  return adds(then, left - n - 1);
}

/** Whether any of the dice, or any of them together, can still be laid. */
export function anyFits(flat: readonly number[], values: readonly number[], together: boolean) {
  'worklet';
  if (!together) return values.some((value) => value > 0 && adds(flat, value));
  for (let set = 1; set < 1 << values.length; set++) {
    let sum = 0;
    for (let n = 0; n < values.length; n++) if (set & (1 << n)) sum += values[n];
    if (sum > 0 && adds(flat, sum)) return true;
  }
  return false;
}

/** Whether one die, tipped over by a side, would make a throw that fits. */
export function tipHelps(flat: readonly number[], values: readonly number[]) {
  'worklet';
  const sum = values.reduce((all, value) => all + value, 0);
  for (const value of values) {
    for (let side = 1; side <= 6; side++) if (side !== value && side !== 7 - value && adds(flat, sum - value + side)) return true;
  }
  return false;
}

export const standing = (flat: readonly number[]) => {
  'worklet';
  let sum = 0;
  for (let n = 0; n < flat.length; n++) if (!flat[n]) sum += n + 1;
  return sum;
};

/** Sides without a dot, for those who press their own. */
const BLANK = [0, 1].map(() => [0, 0, 0, 0, 0, 0]);
/** One dot more came home than had left. */
export const SEVEN = [SHAPES[6].values.map((value) => (value === 6 ? 7 : value))];

/** What the next box begins with. */
export const boxAt = (kept: Kept, round: number, free: readonly number[] = []): Kept => ({
  ...FIRST,
  seed: kept.seed,
  day: kept.day,
  round,
  free,
  dots: !free.length && BOXES[round % BOXES.length] === 'own' ? BLANK : [],
});
