import { hashSeed, rng } from '@/kit/numbers/random';
import type { PuzzleRules } from '../../shared/puzzle/rules';
import type { Thought } from '../../shared/thinking/think';
import { hintsFor } from './hint';
import { HOLLOWS } from './hollows';
import { makeBoard } from './maker';
import { after, isDone, KINDS, type Kind, type Move, type Table } from './rules';

/** How many marbles wear a gold ring, when the last one got it, and whether the board was tipped since it was solved. */
export type Own = { gold: number; day?: string; tipped: boolean };
export const NO_GOLD: Own = { gold: 0, tipped: false };

const NEXT: Record<Kind, Kind> = { few: 'gate', gate: 'disc', disc: 'back', back: 'few', tea: 'cross', cross: 'few' };

/** What a screen reader says of a hollow. */
export function describe({ on, rosy }: Table, hollow: number) {
  const { x, y } = HOLLOWS[hollow];
  return `Row ${y + 4}, column ${x + 4}: ${on.includes(hollow) ? (hollow === rosy ? 'the rosy marble' : 'a marble') : 'empty'}`;
}

const ENDS: Partial<Record<Kind, string>> = {
  back: 'All are home, and leap for joy.',
  tea: 'It is in the tea.',
};

export const MARBLES: PuzzleRules<Kind, Table, Move, Table, readonly number[]> = {
  kinds: KINDS,
  // Every other time the small board is followed by tea, and then by the whole cross.
  kindAfter: (kind, n) => (kind === 'few' && n % 2 ? 'tea' : NEXT[kind]),
  slow: true,
  *make(kind, n): Thought<Table> & Generator<undefined, Table> {
    return yield* makeBoard(rng(hashSeed(`peg:${kind}:${n}`)), kind, n);
  },
  begin({ kind, on, rosy, waiting }) {
    const lie = on.length > 0 && on.every((hollow, n) => HOLLOWS[hollow] && (!n || hollow > on[n - 1]));
    return KINDS.includes(kind) && lie && waiting >= 0 && on.length + waiting < HOLLOWS.length ? { kind, on, rosy, waiting } : undefined;
  },
  after,
  isDone,
  hints: hintsFor,
  tell({ kind }, [what, to], now) {
    if (isDone(now)) return ENDS[kind] ?? 'One is left. Now the board can be tipped.';
    if (what === 'throw') return 'A marble is back, in the upper hollow.';
    if (what === 'turn') return `The middle has turned to the ${to === 1 ? 'right' : 'left'}.`;
    return kind === 'back' ? `One more is home. ${now.waiting} to come.` : `${now.on.length} left.`;
  },
  fresh: 'A new board.',
};
