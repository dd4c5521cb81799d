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
  /**
   * What can't be left as it is, such as a piece that can be taken: it is looked at to its end, however far one looks otherwise. `must` says
   * that nothing else is allowed then.
   */
  urgent?: () => readonly Move[];
  must?: boolean;
  /** What it is worth for somebody who can't move, if the game can come to that. */
  stuck?: () => number;
  /** Whether it is the turn of the same one again who has just played, where a game has that. */
  goesOn?: () => boolean;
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

/** What an end is worth after so many moves: rather win now than later, and lose later than now. */
const atLast = (worth: number, ply: number) => worth - Math.sign(worth) * ply;

/** A move that somebody thinks of, and what it seems to be worth for them. */
export type Idea<Move> = { move: Move; value: number };

/**
 * What somebody with such a mind thinks of the moves there are, the best first. They look one move further at a time until all that they
 * may weigh is weighed. To be run in slices by `think`.
 */
export function* judge<Move>(board: Trial<Move>, { weighs, careless, hasty }: Mind, random: Rand): Generator<undefined, Idea<Move>[]> {
  const blur = careless * board.slight;
  const stuck = () => board.stuck?.() ?? -WON;
  let seen = 0;
  /** When it rested last, and how far it looks now. */
  let rested = 0;
  let depth = 1;

  /** The last moves before one stops looking, in one go: to rest between them would take longer than they do. */
  function glance(left: number, ply: number, least: number, most: number): number {
    seen++;
    const worth = board.worth();
    if (board.isOver()) return atLast(worth, ply);
    if (seen > weighs && depth > 1) return worth;
    if (left <= 0 && (!board.urgent || (worth >= most && !board.must))) return worth;
    const moves = left > 0 ? board.moves() : (board.urgent?.() ?? []);
    if (left <= 0 && !moves.length) return worth;
    if (!moves.length) return atLast(stuck(), ply);
    let best = left > 0 || board.must ? Number.NEGATIVE_INFINITY : worth;
    for (let n = 0; n < moves.length && best < most; n++) {
      board.play(moves[n]);
      const value = board.goesOn?.()
        ? glance(left - 1, ply + 1, Math.max(least, best), most)
        : -glance(left - 1, ply + 1, -most, -Math.max(least, best));
      board.back();
      if (value > best) best = value;
    }
    return best;
  }

  function* look(left: number, ply: number, least: number, most: number): Generator<undefined, number> {
    if (seen - rested >= STRIDE) {
      rested = seen;
      yield;
    }
    if (left < 2) return glance(left, ply, least, most);
    seen++;
    const worth = board.worth();
    if (board.isOver()) return atLast(worth, ply);
    if (seen > weighs) return worth;
    const moves = board.moves();
    if (!moves.length) return atLast(stuck(), ply);
    let best = Number.NEGATIVE_INFINITY;
    for (const move of moves) {
      board.play(move);
      const value = board.goesOn?.()
        ? yield* look(left - 1, ply + 1, Math.max(least, best), most)
        : -(yield* look(left - 1, ply + 1, -most, -Math.max(least, best)));
      board.back();
      if (value > best) best = value;
      if (best >= most) break; // the other one will not let it come to this
    }
    return best;
  }

  let order = board.moves().map((move): Idea<Move> => ({ move, value: 0 }));
  const deepest = random() < hasty ? 1 : DEEPEST;
  for (; depth <= deepest && order.length > 1; depth++) {
    let best = Number.NEGATIVE_INFINITY;
    const looked: typeof order = [];
    for (const { move } of order) {
      board.play(move);
      // What is clearly worse need not be known exactly.
      const value = board.goesOn?.()
        ? yield* look(depth - 1, 1, best - blur - 1, Number.POSITIVE_INFINITY)
        : -(yield* look(depth - 1, 1, Number.NEGATIVE_INFINITY, blur + 1 - best));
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
  return order;
}

/** Finds a move as somebody with such a mind would. There has to be one. */
export function* weigh<Move>(board: Trial<Move>, mind: Mind, random: Rand): Generator<undefined, Move> {
  const order = yield* judge(board, mind, random);
  const good = order.filter(({ value }) => value >= order[0].value - mind.careless * board.slight);
  return good[Math.floor(random() * good.length)].move;
}
