import type { Thought } from '../thinking/think';

/** One thing that a hint says: where to look, then why, then what. */
export type Hint<Move = unknown, Lit = unknown> = {
  say: string;
  /** What lights up meanwhile. The game draws it. */
  lit?: Lit;
  /** What is done for whoever follows it: a move, or so many taken back. */
  move?: Move;
  /** What follows it, one by one, until a hand comes: such as cards that are turned until the right one lies there. */
  further?: readonly Move[];
  back?: number;
  /** Whether it is only said until the hint is found. */
  waits?: boolean;
};

/**
 * What a new puzzle or patience brings, besides its picture, its hands and its sounds. A table is what lies there now; it is never
 * changed, each move leads to another one. Beginnings and moves are kept, so they have to be plain and small.
 */
export type PuzzleRules<Kind extends string, Start, Move, Table, Lit = unknown> = {
  /** Its grades or sizes. Whoever has never played gets the first. */
  kinds: readonly Kind[];
  /** Which kind comes after the nth of one. Without it, the same. */
  kindAfter?: (kind: Kind, n: number) => Kind;
  /** Whether only a solved one leads to the next. Until then a new one is the same from its start. */
  stays?: boolean;
  /** Whether each day brings its own: its first is the same for everybody, whatever their clock. One that was begun can be finished later. */
  daily?: boolean;
  /** Makes the nth of its kind, counted from 0; of that day, if it is daily. A seed of all three gives everybody the same. */
  make: (kind: Kind, n: number, day: string) => Start | Thought<Start>;
  /** Whether making one takes longer than a frame. Then `make` is a generator, and works ahead in slices while nobody waits. */
  slow?: boolean;
  /** How a beginning lies there. Nothing if it is none: what was kept may be damaged. */
  begin: (start: Start) => Table | undefined;
  /** What a move leads to. Nothing if it is not allowed, or changes nothing. */
  after: (table: Table, move: Move) => Table | undefined;
  isDone: (table: Table) => boolean;
  /** For what has no end: the beginning that lies there as this table does. Moves that are thousands of steps old are let go. */
  startAt?: (table: Table) => Start;
  /** Sentences that lead on from the last of these tables. The others are there to go back to. A long search is a generator. */
  hints?: (past: readonly Table[]) => readonly Hint<Move, Lit>[] | Thought<readonly Hint<Move, Lit>[]>;
  /** What a screen reader announces of a move. */
  tell: (before: Table, move: Move, after: Table) => string;
  /** And of another puzzle, such as "A new board." */
  fresh: string;
};
