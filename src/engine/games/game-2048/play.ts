import type { usePuzzle } from '../../shared/puzzle/usePuzzle';
import type { Own, Step } from './game';
import { type Board, slide } from './rules';
import type { Change } from './world';

export type Puzzle2048 = ReturnType<typeof usePuzzle<'clay', Board, Step, Board, unknown, Own>>;
export type Now = ReturnType<Puzzle2048['now']>;

/** From 512 on a visit has brought something; 2048 is the top of the pyramid. */
const COMPLETE = 9;
export const TOP = 11;

/** Which way a step slid; nothing if it was a breath. */
const wayOf = (step?: Step) => (step === 'breath' || step === 'longer' ? undefined : step);

/** What the board has to show of what was done. */
export function changeOf({ by, table, moves, start }: Now, before: Now): Change {
  const { cells, tallest } = table;
  if (by === 'open') return { how: 'sweep', cells, tallest };
  const way = wayOf((by === 'undo' ? before.moves : moves).at(-1));
  const to = way && slide((by === 'undo' ? table : before.table).cells, way).to;
  if (by === 'undo') return { how: 'back', cells, tallest, to: start === before.start ? to : undefined };
  return way && to ? { how: 'slide', way, to, cells, tallest } : { how: 'blow', cells };
}

/** Celebrates 512 and 2048, each once a game. */
export function celebrate(puzzle: Puzzle2048, onComplete: () => void, onTop: (breaths: number) => void) {
  return puzzle.listen(({ by, table: { tallest, breaths }, start, own: { told } }, before) => {
    // Another game, or the one before that has come back.
    if (start !== before.start && by !== 'move') return puzzle.remember({ told: by === 'open' ? 0 : tallest });
    if (tallest <= told) return;
    puzzle.remember({ told: tallest });
    if (told < COMPLETE && tallest >= COMPLETE) onComplete();
    if (told < TOP && tallest >= TOP) onTop(breaths);
  });
}
