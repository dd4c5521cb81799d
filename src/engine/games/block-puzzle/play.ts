/*
 * Names the types of this puzzle and its state, taken from `usePuzzle` itself.
 */
import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Lit } from './game';
import type { Move, Table } from './rules';

export type WaxPuzzle = ReturnType<typeof usePuzzle<'wax', Table, Move, Table, Lit, object>>;
export type Now = ReturnType<WaxPuzzle['now']>;
