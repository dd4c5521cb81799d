import { numberOf } from './game';
import { type Now, TOP } from './play';
import { isStuck, smallest } from './rules';

/** How far a breath has come; `longer` has taken the smallest blocks already. */
export type Breathing = 'no' | 'out' | 'longer';

const times = (breaths: number) => (breaths === 0 ? 'not one breath' : breaths === 1 ? 'one breath' : `${breaths} breaths`);

/** What stands on the wall, if anything has to be said. */
export function wordsFor({ past, table: board, own, canUndo }: Now, breathing: Breathing) {
  if (breathing === 'out') return 'Breathe out, slowly …';
  if (breathing === 'longer') return `Longer, and the ${numberOf(smallest(board.cells))}s go too.`;
  if (board.tallest >= TOP && (past[past.length - 2]?.tallest ?? TOP) < TOP) return `2048 is on top. It took ${times(board.breaths)}.`;
  if (isStuck(board.cells)) return 'Full. Hold the board, and breathe out.';
  if (own.breathed) return;
  if (past.length === 1 && !canUndo) return 'Swipe, and equal blocks become one.';
  if (board.cells.filter((block) => !block).length < 2) return 'Getting tight? Hold the board, and breathe out.';
}
