import { type Cells, peersOf } from './square';

/** Counts solutions by trying, without any of a maker's reasoning; it stops at two. `fits` tells what else holds for the cells so far. */
export function countSolutions(side: number, given: Cells, fits: (cells: Cells, last: number) => boolean) {
  const cells = [...given];
  let found = 0;
  const search = (cell: number) => {
    if (cell === cells.length) found++;
    if (cell === cells.length || found > 1) return;
    if (given[cell]) {
      if (fits(cells, cell)) search(cell + 1);
      return;
    }
    for (let number = 1; number <= side && found < 2; number++) {
      if (peersOf(side)[cell].some((peer) => cells[peer] === number)) continue;
      cells[cell] = number;
      if (fits(cells, cell)) search(cell + 1);
    }
    cells[cell] = 0;
  };
  search(0);
  return found;
}
