import { bit, type Cells, peersOf } from './square';

/** Numbers on a square, as somebody lays them. */
export type Laid = {
  side: number;
  /** What was there before. */
  given: Cells;
  cells: Cells;
  /** The numbers noted in each cell, as bits. */
  notes: readonly number[];
  solution: Cells;
};

/** Lays a number into a cell, 0 to empty it; or notes one, and rubs it out. */
export type Move = readonly ['lay' | 'note', cell: number, number: number];

const withCell = (list: readonly number[], cell: number, value: number) => list.map((other, at) => (at === cell ? value : other));

export function after<Table extends Laid>(table: Table, [how, cell, number]: Move): Table | undefined {
  const { side, given, cells, notes } = table;
  if (!(cell in cells) || given[cell] || !(number >= 0 && number <= side)) return;
  if (how === 'note') return cells[cell] || !number ? table : { ...table, notes: withCell(notes, cell, notes[cell] ^ bit(number)) };
  if (cells[cell] === number) return table;
  // Where the number can't be any more, it is no longer noted.
  const crossed = number ? peersOf(side)[cell] : [];
  const left = notes.map((bits, at) => (at === cell ? 0 : crossed.includes(at) ? bits & ~bit(number) : bits));
  return { ...table, cells: withCell(cells, cell, number), notes: left };
}

export const isSolved = ({ cells, solution }: Pick<Laid, 'cells' | 'solution'>) => cells.every((number, cell) => number === solution[cell]);

/** One's own numbers that see their like in their row or column. */
export const crooked = ({ side, cells, given }: Pick<Laid, 'side' | 'cells' | 'given'>) =>
  cells.map((number, cell) => number > 0 && !given[cell] && peersOf(side)[cell].some((peer) => cells[peer] === number));

export const placeOf = (side: number, cell: number) => `Row ${Math.floor(cell / side) + 1}, column ${(cell % side) + 1}`;
