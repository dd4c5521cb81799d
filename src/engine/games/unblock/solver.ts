import { search } from '../../shared/thinking/search';
import { CELLS, WAY_OUT } from './looks';
import { type Box, gridOf, type Move, movesOf, OUT, type Places, pushed } from './rules';

/** Whether nothing stands between the red block and the gap. */
function isFree(red: number, at: Places, grid: readonly number[]) {
  for (let x = (at[red] % CELLS) + 2; x < CELLS; x++) if (grid[WAY_OUT * CELLS + x] >= 0) return false;
  return true;
}

/** The shortest way out of a box, the last move through its gap. To be run in slices. */
export function* wayOut(box: Pick<Box, 'pieces'>, start: Places, most = 60_000): Generator<undefined, Move[] | undefined> {
  const { pieces } = box;
  const red = pieces.findIndex(({ kind }) => kind === 'red');
  const way = yield* search<Places, Move>(
    start,
    {
      movesOf: (at) => movesOf(pieces, at),
      after: pushed,
      nameOf: (at) => String.fromCharCode(...at),
      // Only what looks at everything near before anything far finds the shortest way.
      far: (_, moves) => moves,
      isDone: (at) => isFree(red, at, gridOf(pieces, at)),
    },
    most,
  );
  return way && [...way, [red, OUT]];
}
