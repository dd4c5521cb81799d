import { type Side, sideOpposite } from '../../shared/rival/rules';
import { COLUMNS, cellAt, cellsOf, completes, heightOf, ROWS } from './rules';

/** So many threats in a row somebody is trusted to see ahead. */
const THREATS = 6;

const ALL = Array.from({ length: COLUMNS }, (_, column) => column);

/** Where a side would have four with its next disc. */
const winsOf = (cells: readonly number[], side: Side) =>
  ALL.filter((column) => heightOf(cells, column) < ROWS && completes(cells, cellAt(column, heightOf(cells, column)), side));

/** Sets a disc for as long as something is looked at. */
function tryOut<Result>(cells: number[], column: number, side: Side, look: () => Result) {
  const cell = cellAt(column, heightOf(cells, column));
  cells[cell] = side;
  const result = look();
  cells[cell] = -1;
  return result;
}

/** Whether the side whose turn it is wins by threats alone, each of which has to be answered. */
function forces(cells: number[], side: Side, threats: number): boolean {
  if (winsOf(cells, side).length) return true;
  const answers = winsOf(cells, sideOpposite(side));
  if (!threats || answers.length > 1) return false;
  const tries = answers.length ? answers : ALL.filter((column) => heightOf(cells, column) < ROWS);
  return tries.some((column) =>
    tryOut(cells, column, side, () => {
      const [answer, second] = winsOf(cells, side);
      if (answer === undefined || winsOf(cells, sideOpposite(side)).length) return false;
      return second !== undefined || tryOut(cells, answer, sideOpposite(side), () => forces(cells, side, threats - 1));
    }),
  );
}

/** Your last disc that could have gone elsewhere, so that a lost game was not yet lost, as its place in the list. Nothing if there was none. */
export function findSlip(moves: readonly number[], first: Side, on?: number) {
  for (let n = moves.length - 2; n >= 0; n -= 2) {
    const cells = [...(cellsOf(moves.slice(0, n), first, on) ?? [])];
    const better = ALL.some(
      (column) => column !== moves[n] && heightOf(cells, column) < ROWS && !tryOut(cells, column, 0, () => forces(cells, 1, THREATS)),
    );
    if (better) return n;
  }
}
