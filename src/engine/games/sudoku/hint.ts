import { type Board, nameOf } from './game';
import { findWay, housesOf, rowOf, type Step } from './puzzle';

/** One thing that a hint says, with the house round which a thread is sewn and the cells that it points at. */
export type Hint = {
  say: string;
  house?: number;
  cells?: readonly number[];
  /** The cell that is chosen for the player. */
  choose?: number;
  /** The number whose tiles shine. */
  lit?: number;
};

const look = (house: number) => {
  if (house < 9) return 'Look along this row.';
  return house < 18 ? 'Look down this column.' : 'Look into this box.';
};
const kindOf = (house: number) => nameOf(house).split(' ')[0].toLowerCase();

function explain(step: Step): Hint[] {
  const { house } = step;
  const kind = kindOf(house);
  if (step.what === 'set') {
    const { cell, digit, grade } = step;
    const last: Hint = { say: `The ${digit} goes here.`, cells: [cell], choose: cell };
    if (grade === 'cell') {
      return [
        { say: 'Look at this cell: what can it hold?', cells: [cell] },
        { say: 'Its row, column and box keep eight numbers out. One is left.', cells: [cell] },
        last,
      ];
    }
    return [{ say: look(house), house }, { say: `Where can its ${digit} go? Only one cell is left for it.`, house, lit: digit }, last];
  }
  const { how, cells, digits } = step;
  const pair = digits.join(' and ');
  const line = rowOf(cells[0]) === rowOf(cells[1]) ? 'row' : 'column';
  const from = house < 18 ? 'box' : line;
  const why = {
    line: `Their ${from} has room for its ${pair} only here. So it lies nowhere else in this ${kind}.`,
    only: `These two can hold only ${pair}. So no other cell of this ${kind} can.`,
    alone: `Only these two have room for ${pair}. So they can hold nothing else.`,
  };
  return [
    { say: look(house), house },
    { say: why[how], house, cells, lit: how === 'line' ? digits[0] : undefined },
  ];
}

/** Where to look, then why, then what. A tile that is wrong comes first: nothing can be reasoned from it. */
export function hintsFor(board: Board): Hint[] {
  const wrong = board.cells.findIndex((digit, cell) => digit && digit !== board.solution[cell]);
  if (wrong >= 0) {
    const house = housesOf(wrong)[2];
    return [
      { say: 'One tile in this box belongs elsewhere.', house },
      { say: `It is this ${board.cells[wrong]}. Tap its number again to take it out.`, cells: [wrong], choose: wrong },
    ];
  }
  return findWay(board.cells).flatMap(explain);
}
