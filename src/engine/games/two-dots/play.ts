/*
 * Names the puzzle's type and its state, so other files needn't repeat the type arguments.
 */
import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Lit, Own } from './game';
import type { Move, Table } from './rules';

export type DotsPuzzle = ReturnType<typeof usePuzzle<'scarf', Table, Move, Table, Lit, Own>>;
export type Now = ReturnType<DotsPuzzle['now']>;
