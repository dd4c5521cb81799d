/*
 * Holds the rules of the wall as functions on a board that is never altered in place: a wall is
 * made from a seed, checked before play, and each move yields a new board. What is said aloud,
 * whether it is done and which hints fit are all worked out afresh from that board by following
 * the water or solving it.
 */
import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import { type Board, flow, isTight, KINDS, type Kind, likesHot, STEPS, turned } from './board';
import { hintsFor, type Lit, type Move } from './hint';
import { THIRSTY } from './looks';
import { makeWall, solve } from './maker';

/** What is kept besides moves: how full the gutter was, and on which day. Overnight it dries up. */
export type Own = { spilt: number; day: string };
/**
 * The empty day stands for a gutter that was never full, so it differs from one that has dried
 * overnight.
 */
export const DRY: Own = { spilt: 0, day: '' };

/**
 * Must keep the order of `STEPS`, since `describe` pairs the two by index.
 */
const SIDES = ['up', 'right', 'down', 'left'];
const NAMES: Record<(typeof THIRSTY)[number], string> = {
  kettle: 'a kettle',
  tomatoes: 'tomatoes',
  tub: 'a tub with a duck',
  bowl: 'a dog’s bowl',
  vase: 'a vase',
  bucket: 'a bucket with a frog',
};

/** What a screen reader says of a pipe. */
export function describe(board: Board, cell: number, reached: readonly number[]) {
  const { columns, sides, taps, drinks, stuck, kind } = board;
  // Sides of 10 hold the bits 2 and 8, and so read "right, left".
  const open = SIDES.filter((_, n) => sides[cell] & STEPS[n].side).join(', ');
  const tap = taps.indexOf(cell);
  const thing =
    drinks[cell] < 0
      ? []
      : [`${NAMES[THIRSTY[drinks[cell]]]}${kind === 'steam' ? `, wants it ${likesHot(drinks[cell]) ? 'hot' : 'cold'}` : ''}`];
  const full = kind === 'air' ? 'air' : 'water';
  // `tap` is -1 for a plain pipe, 0 for the first tap and 1 for the hot one. `reached` holds a bit
  // for each tap, so 3 means that both waters meet here: lukewarm. A tap's own water is left
  // unsaid.
  return [
    `Row ${Math.floor(cell / columns) + 1}, column ${(cell % columns) + 1}: ${tap < 0 ? 'opens' : tap ? 'the hot tap, opens' : kind === 'steam' ? 'the cold tap, opens' : 'the tap, opens'} ${open}`,
    ...thing,
    ...(stuck.includes(cell) ? ['held by verdigris'] : []),
    ...(reached[cell] && tap < 0 ? [reached[cell] === 3 ? `lukewarm ${full}` : reached[cell] === 2 ? `hot ${full}` : full] : []),
  ].join(', ');
}

export const PIPES: PuzzleRules<Kind, Board, Move, Board, Lit> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  slow: true,
  // The seed is built from kind and number alone, so the same pair gives the same wall again.
  make: (kind, n) => makeWall(rng(hashSeed(`wall:${kind}:${n}`)), kind, n),
  begin(board) {
    const { columns, rows, sides, drinks } = board;
    if (!KINDS.includes(board.kind) || sides.length !== columns * rows || drinks.length !== sides.length) return;
    // Solving looks at the shape of each pipe and not at how it lies, so a half-played board
    // passes too. Without a solution the result is undefined, as with the check above.
    return solve(board) && board;
  },
  // Undefined means that the move changes nothing: the pipe was not stuck when freed, is stuck
  // when turned, or looks the same afterwards. A straight pipe of 5 turned by two quarters is 5
  // again.
  after(board, [how, cell, quarters = 0]) {
    const { sides, stuck } = board;
    if (how === 'free') return stuck.includes(cell) ? { ...board, stuck: stuck.filter((other) => other !== cell) } : undefined;
    const now = turned(sides[cell] ?? 0, quarters);
    if (stuck.includes(cell) || now === sides[cell]) return;
    return { ...board, sides: sides.map((open, n) => (n === cell ? now : open)) };
  },
  isDone: isTight,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(_, [how, cell], now) {
    if (how === 'free') return 'It has crumbled free.';
    if (isTight(now)) return now.kind === 'air' ? 'Nothing hisses any more. Now it is an organ.' : 'Nothing drips any more. It is quiet.';
    const { reached } = flow(now);
    return `${describe(now, cell, reached)}. ${reached.filter(Boolean).length} of ${reached.length} pipes reached.`;
  },
  fresh: 'A new wall.',
};
