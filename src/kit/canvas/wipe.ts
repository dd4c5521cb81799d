const COVERED = 0;
const WIPED = 1;
const OUTSIDE = 2;

/** A play area in square cells, to count how much of it has been wiped. */
export type Grid = {
  cols: number;
  rows: number;
  /** Points. */
  cell: number;
  cells: number[];
  /** How many cells count. */
  total: number;
};

export function newGrid(width: number, height: number, cols: number, inside?: (x: number, y: number) => boolean): Grid {
  const cell = Math.max(1, width) / cols;
  const rows = Math.max(1, Math.ceil(Math.max(1, height) / cell));
  const cells = Array.from({ length: cols * rows }, (_, i) =>
    !inside || inside(((i % cols) + 0.5) * cell, (Math.floor(i / cols) + 0.5) * cell) ? COVERED : OUTSIDE,
  );
  return { cols, rows, cell, cells, total: Math.max(1, cells.filter((c) => c === COVERED).length) };
}

export const sameGrid = (a: Grid, b: Grid) =>
  a.cols === b.cols && a.rows === b.rows && a.cell === b.cell && a.cells.every((cell, i) => cell === b.cells[i]);

/** Wipes the covered cells around a point, in place, and says how many they were. */
export function wipeAt({ cols, rows, cell, cells }: Grid, x: number, y: number, brush: number) {
  'worklet';
  const reach = 0.8 * brush; // the soft edge of the stroke does not count
  const lastCol = Math.min(cols - 1, Math.floor((x + reach) / cell));
  const lastRow = Math.min(rows - 1, Math.floor((y + reach) / cell));
  let wiped = 0;
  for (let row = Math.max(0, Math.floor((y - reach) / cell)); row <= lastRow; row++) {
    for (let col = Math.max(0, Math.floor((x - reach) / cell)); col <= lastCol; col++) {
      const dx = (col + 0.5) * cell - x;
      const dy = (row + 0.5) * cell - y;
      if (cells[row * cols + col] !== COVERED || dx * dx + dy * dy > reach * reach) continue;
      cells[row * cols + col] = WIPED;
      wiped++;
    }
  }
  return wiped;
}
