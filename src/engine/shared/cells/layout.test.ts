import { cellAt, layOut, middleOf } from './layout';

test.each([
  { name: 'a sudoku', grid: { columns: 9, rows: 9, group: 3, wall: 0.08 }, width: 344 },
  { name: 'a board without groups', grid: { columns: 5, rows: 6, wall: 0.1 }, width: 300 },
])('a finger finds every cell of $name, also where ridges lie between them', ({ grid, width }) => {
  const board = layOut(grid, width);
  for (let n = 0; n < grid.columns; n++) {
    const middle = middleOf(board, n);
    for (const place of [middle - 0.49 * board.cell, middle, middle + 0.49 * board.cell])
      expect(cellAt(board, place, grid.columns)).toBe(n);
  }
  expect(middleOf(board, grid.columns - 1) + board.pitch / 2 + board.frame).toBeCloseTo(width);
  expect([cellAt(board, -20, grid.rows), cellAt(board, 9999, grid.rows)]).toEqual([0, grid.rows - 1]);
});
