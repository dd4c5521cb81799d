import type { Rand } from '@/kit/numbers/random';
import type { Thought } from '../thinking/think';
import type { Guest, Rival } from './rivals';

/** 0 is you, on the near side; 1 is whoever sits opposite. */
export type Side = 0 | 1;
export const sideOpposite = (side: Side): Side => (side ? 0 : 1);

/**
 * What a new game for two brings, besides its picture, its hands and its sounds. A table is what lies there now; it is never changed, each
 * move leads to another one. Moves are kept, so they have to be plain and small.
 */
export type MatchRules<Move, Table> = {
  /** How it lies there when that side begins; `on` is what the game told `again`, where it has several tables to play on. */
  begin: (first: Side, on?: number) => Table;
  /** What a move of the side whose turn it is leads to. Nothing if it is not allowed. */
  after: (table: Table, move: Move) => Table | undefined;
  /** Whose turn it is; a side may go on. Nobody's, once the game is over. */
  turnOf: (table: Table) => Side | undefined;
  /** Who has won, once it is over. Nobody if it is a draw. */
  winnerOf: (table: Table) => Side | undefined;
  /** How each of the three finds a move: mostly `weigh`, on a `Trial` of the board as it stands in their head. */
  mind: (who: Rival, game: Played<Move> & { table: Table }, random: Rand) => Thought<Move>;
  /** Your move with which a lost game could still have gone otherwise, by its place in the list: an undo goes back to before it. */
  tipped?: (game: Played<Move>) => number | undefined | Thought<number | undefined>;
  /** Who begins against somebody, if it is not, as usual, who has lost. */
  firstWith?: (guest: Guest, usual: Side) => Side;
  /** What a screen reader announces of a move. `who` made it: "You", "The dog", or one of `sides`. */
  tell: (who: string, move: Move, after: Table) => string;
  /** What two friends are called, such as "Star" and "Ring". */
  sides: readonly [string, string];
  /** What is announced of a new game, such as "The board is empty." */
  fresh: string;
};

/** A game as it was played. */
export type Played<Move> = { moves: readonly Move[]; first: Side; on?: number };
