import { nameOf } from '../../shared/cards/deck';
import type { Marked, Move, Piles } from '../../shared/cards/patience';
import type { Hint } from '../../shared/puzzle/rules';
import type { Thought } from '../../shared/thinking/think';
import { FREECELL, HOMES, isHome, isStuck, nextHome } from './rules';
import { wayFrom } from './solver';
import { placeOf } from './words';

type Sentence = Hint<Move, Marked>;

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

const ago = (back: number) => `${back === 1 ? 'One move' : `${back} moves`} ago there was a way.`;

const atHome = (piles: Piles) => HOMES.flatMap((home) => piles[home]);

/** Says what to do next, and what it is good for. */
export function explain({ piles, moves: [move, ...rest] }: Way): Sentence {
  const [from, to, count] = move;
  const [card, ...others] = piles[from].slice(-count);
  const lit = { cards: [card, ...others], piles: [to] };
  if (isHome(to)) return { say: `The ${nameOf(card)} can go home.`, lit, move };

  // Whoever gets home first on that way is what the move is good for.
  const before = new Set(atHome(piles));
  let after = piles;
  for (const next of [move, ...rest]) {
    after = FREECELL.play(after, next)?.at(-1) ?? after;
    if (atHome(after).length > before.size) break;
  }
  const first = atHome(after).find((other) => !before.has(other));
  const reason = first === undefined || first === card ? '' : ` It makes way for the ${nameOf(first)}.`;
  return { say: `The ${nameOf(card)} goes ${placeOf(piles, to)}.${reason}`, lit, move };
}

/** Hints for one game: the way that was found once is remembered. */
export function newHints() {
  let way: Way | undefined;
  function* search(past: readonly Piles[]): Generator<undefined, readonly Sentence[]> {
    const found = yield* findWay(past);
    if (!found) return [{ say: 'I see no way from here. Perhaps you do.' }];
    if (isStuck(past[past.length - 1])) return [{ say: `There is no move left.\n${ago(found.back)}`, back: found.back }];
    const { back } = found;
    if (back) return [{ say: `I see no way from here.\n${ago(back)}`, back }];
    way = found;
    return [explain(found)];
  }
  return (past: readonly Piles[]): readonly Sentence[] | Thought<readonly Sentence[]> => {
    const piles = past[past.length - 1];
    const home = nextHome(piles);
    if (home) return [explain({ piles, moves: [home] })];
    way = follow(way, piles);
    return way?.moves.length ? [explain(way)] : search(past);
  };
}
