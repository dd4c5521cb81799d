import { type Side, sideOpposite } from '../../shared/rival/rules';
import { type Trial, WON } from '../../shared/rival/weigh';

/** Six hollows and a store on each side, in the order in which one sows: yours are 0 to 5 and 6. */
export const EACH = 6;
export const COUNT = 14;
export const ALL = 48;
export const storeOf = (side: Side) => {
  'worklet';
  return side ? 13 : 6;
};
/** The hollows of a side, the one that is farthest from its store first. */
export const hollowsOf = (side: Side) => Array.from({ length: EACH }, (_, n) => n + 7 * side);
export const isOwn = (hollow: number, side: Side) => hollow >= 7 * side && hollow < 7 * side + EACH;
const opposite = (hollow: number) => 12 - hollow;

/** Where the next seed falls: each passes by the other's store. */
export function nextHollow(hollow: number, side: Side) {
  'worklet';
  const next = (hollow + 1) % 14;
  return next === (side ? 6 : 13) ? (next + 1) % 14 : next;
}

export type Sown = {
  /** Where each of the seeds in the hand has fallen. */
  falls: number[];
  /** Hollows whose seeds go to the store of the one who has sown. */
  takes: number[];
  /** Once one side is empty, the other keeps what lies on its own. */
  keeps: number[];
  turn?: Side;
};

/** What comes of a handful. `counts` is changed. */
export function sow(counts: number[], hollow: number, side: Side): Sown {
  const falls: number[] = [];
  let left = counts[hollow];
  counts[hollow] = 0;
  let at = hollow;
  for (; left > 0; left--) {
    at = nextHollow(at, side);
    counts[at]++;
    falls.push(at);
  }
  const takes = isOwn(at, side) && counts[at] === 1 && counts[opposite(at)] > 0 ? [at, opposite(at)] : [];
  const pour = (from: readonly number[], store: number) => {
    for (const one of from) {
      counts[store] += counts[one];
      counts[one] = 0;
    }
  };
  pour(takes, storeOf(side));
  const isEmpty = (one: Side) => hollowsOf(one).every((n) => !counts[n]);
  if (!isEmpty(0) && !isEmpty(1)) return { falls, takes, keeps: [], turn: at === storeOf(side) ? side : sideOpposite(side) };
  const keeps = [...hollowsOf(0), ...hollowsOf(1)].filter((n) => counts[n]);
  for (const one of [0, 1] as const) pour(hollowsOf(one), storeOf(one));
  return { falls, takes, keeps };
}

/** The board as it stands in somebody's head. A move is the place of a hollow on its own side. */
export function trialOf(counts: readonly number[], turn: Side): Trial<number> {
  let now = [...counts];
  let who = turn;
  let over = false;
  const before: { now: number[]; who: Side }[] = [];
  const store = (side: Side) => now[storeOf(side)];
  return {
    // Near its store first: there one goes again most often.
    moves: () => [5, 4, 3, 2, 1, 0].filter((n) => now[n + 7 * who]),
    play(n) {
      before.push({ now, who });
      now = [...now];
      const { turn: next } = sow(now, n + 7 * who, who);
      over = next === undefined;
      who = next ?? sideOpposite(who);
    },
    back() {
      ({ now, who } = before.pop() as (typeof before)[number]);
      over = false;
    },
    isOver: () => over,
    worth() {
      const ahead = store(who) - store(sideOpposite(who));
      return over ? Math.sign(ahead) * WON : 10 * ahead;
    },
    slight: 10,
    goesOn: () => !over && before[before.length - 1]?.who === who,
  };
}
