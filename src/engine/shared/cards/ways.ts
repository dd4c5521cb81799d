import type { Hint } from '../puzzle/rules';
import type { Thought } from '../thinking/think';
import type { Marked, Move, Piles } from './patience';

type Sentence = Hint<Move, Marked>;

/** What hints need to know of a patience whose solver takes steps of its own kind. */
export type Finder<Step> = {
  /** Looks for a way to the end among so many positions, in slices. */
  wayFrom: (piles: Piles, most: number) => Generator<undefined, readonly Step[] | undefined>;
  after: (piles: Piles, step: Step) => Piles;
  /** Says the next move of a way, and what it is good for. */
  explain: (piles: Piles, way: readonly Step[]) => Sentence;
  isStuck: (piles: Piles) => boolean;
  /** Positions that are looked at before another way is tried: a second on a slow phone. */
  most: number;
  /** What is good in any case, if nothing else is found: luck may still help. */
  guess?: (piles: Piles) => Sentence | undefined;
};

const same = (one: Piles, other: Piles) =>
  one.every((pile, n) => pile.length === other[n].length && pile.every((card, i) => card === other[n][i]));

const ago = (back: number) => `${back === 1 ? 'One move' : `${back} moves`} ago there was a way.`;

/** Hints for one game: they remember the way that was found once, and else look for the last moment in which there was one. */
export function newWayHints<Step>({ wayFrom, after, explain, isStuck, most, guess }: Finder<Step>) {
  /** What lies there after each step of the way. */
  let way: { piles: Piles; steps: readonly Step[] }[] = [];
  const remember = (piles: Piles, steps: readonly Step[]) => {
    let now = piles;
    way = steps.map((step, n) => {
      const stands = { piles: now, steps: steps.slice(n) };
      now = after(now, step);
      return stands;
    });
  };
  /** The last place from which there is a way: from `lost` on there is none. What is good must not be given back with what was not. */
  function* latest(past: readonly Piles[], found: number, lost: number) {
    let [from, to] = [found, lost];
    while (to - from > 1) {
      const middle = (from + to) >> 1;
      if (yield* wayFrom(past[middle], most)) from = middle;
      else to = middle;
    }
    return from;
  }
  function* look(past: readonly Piles[]): Generator<undefined, readonly Sentence[]> {
    const now = past[past.length - 1];
    let lost = past.length - 1;
    for (let back = 0; ; back = back * 2 + 1) {
      const from = Math.max(0, past.length - 1 - back);
      const steps = yield* wayFrom(past[from], most);
      const moves = past.length - 1 - from;
      if (steps?.length && !moves) {
        remember(now, steps);
        return [explain(now, steps)];
      }
      if (steps) {
        const back = past.length - 1 - (yield* latest(past, from, lost));
        return [{ say: `${isStuck(now) ? 'There is no move left.' : 'I see no way from here.'}\n${ago(back)}`, back }];
      }
      lost = from;
      const guessed = back === 0 && guess?.(now);
      if (guessed) return [guessed];
      if (from === 0) return [{ say: 'I see no way from here. Perhaps you do.' }];
    }
  }
  return (past: readonly Piles[]): readonly Sentence[] | Thought<readonly Sentence[]> => {
    const now = past[past.length - 1];
    const known = way.find(({ piles }) => same(piles, now));
    return known ? [explain(now, known.steps)] : look(past);
  };
}
