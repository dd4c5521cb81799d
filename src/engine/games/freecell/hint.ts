import { type Card, nameOf } from '../../shared/cards/deck';
import type { Move, Piles } from '../../shared/cards/patience';
import { FREECELL, HOMES, isHome } from './rules';
import { wayFrom } from './solver';
import { placeOf } from './words';

export type Hint = {
  say: string;
  marked: { cards: readonly Card[]; piles: readonly number[] };
  /** How many moves it is back to where there was a way. */
  back?: number;
};

/** A way to the end, from the piles where it begins. */
export type Way = { piles: Piles; moves: readonly Move[] };

/** Positions that are looked at before another way is tried: a second on a slow phone. */
const MOST = 4000;

const same = (one: Piles, other: Piles) =>
  one.every((pile, n) => pile.length === other[n].length && pile.every((card, i) => card === other[n][i]));

/** What is left of a way for whoever has done as it says. */
export function follow(way: Way | undefined, piles: Piles): Way | undefined {
  for (let on = way; on; on = next(on)) if (same(on.piles, piles)) return on;
}

function next({ piles, moves: [move, ...moves] }: Way): Way | undefined {
  const after = move && FREECELL.play(piles, move)?.at(-1);
  return after && { piles: after, moves };
}

/** Looks for a way from here, or else from ever earlier moves. It can be run in slices. */
export function* findWay(past: readonly Piles[]): Generator<undefined, (Way & { back: number }) | undefined> {
  for (let back = 0; ; back = back * 2 + 1) {
    const from = Math.max(0, past.length - 1 - back);
    const moves = yield* wayFrom(past[from], MOST);
    if (moves) return { piles: past[from], moves, back: past.length - 1 - from };
    if (from === 0) return;
  }
}

const atHome = (piles: Piles) => HOMES.flatMap((home) => piles[home]);

/** Says what to do next, and what it is good for. */
export function explain({ piles, moves: [move, ...rest] }: Way): Hint {
  const [from, to, count] = move;
  const [card, ...others] = piles[from].slice(-count);
  const marked = { cards: [card, ...others], piles: [to] };
  if (isHome(to)) return { say: `The ${nameOf(card)} can go home.`, marked };

  // Whoever gets home first on that way is what the move is good for.
  const before = new Set(atHome(piles));
  let after = piles;
  for (const next of [move, ...rest]) {
    after = FREECELL.play(after, next)?.at(-1) ?? after;
    if (atHome(after).length > before.size) break;
  }
  const first = atHome(after).find((other) => !before.has(other));
  const reason = first === undefined || first === card ? '' : ` It makes way for the ${nameOf(first)}.`;
  return { say: `The ${nameOf(card)} goes ${placeOf(piles, to)}${others.length ? ', with all that lies on it' : ''}.${reason}`, marked };
}

const NOTHING = { cards: [], piles: [] };

export const goBack = (back: number): Hint => ({
  say: `I see no way from here.\n${back === 1 ? 'One move' : `${back} moves`} ago there was one.`,
  marked: NOTHING,
  back,
});

export const THINKING: Hint = { say: 'Let me see.', marked: NOTHING };

export const NO_HINT: Hint = { say: 'I see no way from here. Perhaps you do.', marked: NOTHING };
