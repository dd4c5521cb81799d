import type { Rival } from '../../shared/rival/rivals';
import { type Side, sideOpposite } from '../../shared/rival/rules';
import { type Trial, WON } from '../../shared/rival/weigh';

export const COLUMNS = 7;
export const ROWS = 6;
export const CELLS = COLUMNS * ROWS;

/** Cells count up each column from below, the left one first. */
export const cellAt = (column: number, row: number) => column * ROWS + row;

/** All places where four can stand in a row. */
export const FOURS = (
  [
    [1, 0],
    [0, 1],
    [1, 1],
    [1, -1],
  ] as const
).flatMap(([right, up]) => {
  const fours: { cells: readonly number[]; diagonal: boolean }[] = [];
  for (let column = 0; column + 3 * right < COLUMNS; column++) {
    for (let row = up < 0 ? 3 : 0; row + 3 * Math.max(0, up) < ROWS; row++) {
      fours.push({ cells: [0, 1, 2, 3].map((n) => cellAt(column + n * right, row + n * up)), diagonal: right * up !== 0 });
    }
  }
  return fours;
});

/** A disc of chocolate, which counts for both sides. */
export const SWEET = 2;
/** Where chocolate lies in the board before the first move: one in the fourth game, and two in the sixth. */
export function sweetsOf(on = 0): readonly number[] {
  const nth = on % 6;
  return nth === 3 ? [cellAt(3, 0)] : nth === 5 ? [cellAt(1, 0), cellAt(5, 0)] : [];
}

/** Those that a cell belongs to. */
const AROUND = Array.from({ length: CELLS }, (_, cell) => FOURS.flatMap(({ cells }, n) => (cells.includes(cell) ? [n] : [])));

/** Whether a disc of this side would make four there. */
export const completes = (cells: readonly number[], cell: number, side: Side) =>
  AROUND[cell].some((four) => FOURS[four].cells.every((one) => one === cell || cells[one] === side || cells[one] === SWEET));

/** What so many of one side are worth where the other has none. */
const WORTH = [0, 1, 4, 40, 0];
/** From the middle one reaches most. */
const ORDER = [3, 2, 4, 1, 5, 0, 6];

/** Whether somebody notices a diagonal of their own, and one of the other side. The dog sees none; the cat sees yours. */
const EYES: Record<Rival, { own: boolean; others: boolean }> = {
  dog: { own: false, others: false },
  cat: { own: false, others: true },
  owl: { own: true, others: true },
};

/** The board as it stands in somebody's head. */
export function boardFor(who: Rival, moves: readonly number[], first: Side, on?: number): Trial<number> {
  const heights = new Array<number>(COLUMNS).fill(0);
  const sweets = sweetsOf(on);
  for (const cell of sweets) heights[Math.floor(cell / ROWS)]++;
  /** What counts for both is there from the beginning. */
  const given = FOURS.map(({ cells }) => cells.filter((cell) => sweets.includes(cell)).length);
  const counts: [number[], number[]] = [[...given], [...given]];
  const notices = ([0, 1] as const).map((side) => FOURS.map(({ diagonal }) => !diagonal || EYES[who][side ? 'own' : 'others']));
  const played: number[] = [];
  /** For the one who sits opposite. */
  let worth = 0;
  let fours = 0;
  let turn = first;

  /** Sets a disc, or takes it away again. */
  const put = (column: number, side: Side, way: 1 | -1) => {
    if (way < 0) heights[column]--;
    const cell = cellAt(column, heights[column]);
    const [own, others] = [counts[side], counts[sideOpposite(side)]];
    for (const four of AROUND[cell]) {
      const before = own[four];
      own[four] += way;
      if (others[four] > given[four]) {
        // The first of one side spoils it for the other.
        if (Math.min(before, own[four]) === given[four] && notices[sideOpposite(side)][four])
          worth += (side ? 1 : -1) * way * WORTH[others[four]];
        continue;
      }
      if (!notices[side][four]) continue;
      worth += (side ? 1 : -1) * (WORTH[own[four]] - WORTH[before]);
      if (before === 4 || own[four] === 4) fours += way;
    }
    if (way > 0) heights[column]++;
  };

  const board: Trial<number> = {
    moves: () => ORDER.filter((column) => heights[column] < ROWS),
    play(column) {
      put(column, turn, 1);
      played.push(column);
      turn = sideOpposite(turn);
    },
    back() {
      turn = sideOpposite(turn);
      put(played.pop() as number, turn, -1);
    },
    isOver: () => fours > 0 || played.length + sweets.length === CELLS,
    // Whoever has four has just moved.
    worth: () => (fours ? -WON : turn ? worth : -worth),
    slight: 1,
  };
  moves.forEach(board.play);
  return board;
}

export function emptyBoard(on?: number): number[] {
  const sweets = sweetsOf(on);
  return Array.from({ length: CELLS }, (_, cell) => (sweets.includes(cell) ? SWEET : -1));
}

/** Whose disc lies in each cell; -1 is nobody's. Nothing if the moves can't be played. */
export function cellsOf(moves: readonly number[], first: Side, on?: number): readonly number[] | undefined {
  const cells = emptyBoard(on);
  for (const [n, column] of moves.entries()) {
    const row = heightOf(cells, column);
    if (!(column >= 0 && column < COLUMNS) || row === ROWS || (n > 0 && fourIn(cells).length)) return;
    cells[cellAt(column, row)] = (first + n) % 2;
  }
  return cells;
}

export function heightOf(cells: readonly number[], column: number) {
  let row = 0;
  while (row < ROWS && cells[cellAt(column, row)] >= 0) row++;
  return row;
}

/** The cells of all fours that stand, in the order in which they ring. */
export const fourIn = (cells: readonly number[]) => [
  ...new Set(
    FOURS.flatMap(({ cells: four }) =>
      [0, 1].some((side) => four.every((cell) => cells[cell] === side || cells[cell] === SWEET)) ? four : [],
    ),
  ),
];
