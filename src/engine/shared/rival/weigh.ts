import type { Rand } from '@/kit/numbers/random';

/** A board that a rival can try moves on. It changes in place: a copy for each thought would be slow. */
export type Trial<Move> = {
  /** What the one whose turn it is may do. Begin with what is mostly good: then there is less to look at. */
  moves: () => readonly Move[];
  play: (move: Move) => void;
  /** Takes the last move back. */
  back: () => void;
  isOver: () => boolean;
  /** What it is worth for the one whose turn it is: less than nothing if the other one stands better, `WON` or its negative at the end. */
  worth: () => number;
  /** What a slight advantage is worth in this game: the careless overlook so much. */
  slight: number;
};

export const WON = 1_000_000;

/** How somebody thinks. */
export type Mind = {
  /** How many positions they look at, whatever the phone: so they are equally strong on each. */
  weighs: number;
  /** Moves that are worse by so many slight advantages seem just as good to them. */
  careless: number;
  /** How often, from 0 to 1, they play on without a thought for the answer. */
  hasty: number;
};

/** Deeper than any thought goes. */
const DEEPEST = 40;
/** So many positions are looked at in one go. */
const STRIDE = 24;

/**
 * Finds a move as somebody with such a mind would. It looks one move further at a time until all that it may weigh is weighed. To be
 * run in slices by `think`. There has to be a move.
 */
export function* weigh<Move>(board: Trial<Move>, { weighs, careless, hasty }: Mind, random: Rand): Generator<undefined, Move> {
  const blur = careless * board.slight;
  let seen = 0;

  function* look(depth: number, ply: number, least: number, most: number): Generator<undefined, number> {
    if (++seen % STRIDE === 0) yield;
    const worth = board.worth();
    if (board.isOver()) return worth - Math.sign(worth) * ply; // rather win now than later, and lose later than now
    if (depth === 0 || seen > weighs) return worth;
    let best = Number.NEGATIVE_INFINITY;
    for (const move of board.moves()) {
      board.play(move);
      const value = -(yield* look(depth - 1, ply + 1, -most, -Math.max(least, best)));
      board.back();
      if (value > best) best = value;
      if (best >= most) break; // the other one will not let it come to this
    }
    return best;
  }

  let order = board.moves().map((move) => ({ move, value: 0 }));
  const deepest = random() < hasty ? 1 : DEEPEST;
  for (let depth = 1; depth <= deepest && order.length > 1; depth++) {
    let best = Number.NEGATIVE_INFINITY;
    const looked: typeof order = [];
    for (const { move } of order) {
      board.play(move);
      // What is clearly worse need not be known exactly.
      const value = -(yield* look(depth - 1, 1, Number.NEGATIVE_INFINITY, blur + 1 - best));
      board.back();
      if (seen > weighs && depth > 1) break;
      looked.push({ move, value });
      best = Math.max(best, value);
    }
    // A look that was broken off has not seen all: what was known before still holds.
    if (looked.length < order.length) break;
    order = looked.sort((a, b) => b.value - a.value);
    if (Math.abs(order[0].value) > WON / 2) break; // nothing can change that any more
  }
  const good = order.filter(({ value }) => value >= order[0].value - blur);
  return good[Math.floor(random() * good.length)].move;
}
