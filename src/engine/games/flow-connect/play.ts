import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Lit, Move, Table } from './game';
import type { Board, Grade } from './maker';

export type FlowPuzzle = ReturnType<typeof usePuzzle<Grade, Board, Move, Table, Lit, object>>;
export type Now = ReturnType<FlowPuzzle['now']>;
