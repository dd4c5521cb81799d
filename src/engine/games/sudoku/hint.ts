import type { Hint } from '../../shared/puzzle/rules';
import type { Board } from './game';
import { findWay, housesOf, nameOf, rowOf, type Step } from './puzzle';

/** What a sentence of a hint lights up: the house round which a thread is sewn, and the cells that it points at. */
export type Lit = {
  house?: number;
  cells?: readonly number[];
  /** The cell that is chosen for the player. */
  choose?: number;
  /** The number whose tiles shine. */
  shine?: number;
};

type Sentence = Hint<never, Lit>;

const look = (house: number) => {
  if (house < 9) return 'Look along this row.';
  return house < 18 ? 'Look down this column.' : 'Look into this box.';
};
const kindOf = (house: number) => nameOf(house).split(' ')[0].toLowerCase();

function explain(step: Step): Sentence[] {
  const { house } = step;
  const kind = kindOf(house);
  if (step.what === 'set') {
    const { cell, digit, grade } = step;
    const last: Sentence = { say: `The ${digit} goes here.`, lit: { cells: [cell], choose: cell } };
    if (grade === 'cell') {
      return [
        { say: 'Look at this cell: what can it hold?', lit: { cells: [cell] } },
        { say: 'Its row, column and box keep eight numbers out. One is left.', lit: { cells: [cell] } },
        last,
      ];
    }
    return [
      { say: look(house), lit: { house } },
      { say: `Where can its ${digit} go? Only one cell is left for it.`, lit: { house, shine: digit } },
      last,
    ];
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
    { say: look(house), lit: { house } },
    { say: why[how], lit: { house, cells, shine: how === 'line' ? digits[0] : undefined } },
  ];
}

/** Where to look, then why, then what. A tile that is wrong comes first: nothing can be reasoned from it. */
export function hintsFor(board: Board): Sentence[] {
  const wrong = board.cells.findIndex((digit, cell) => digit && digit !== board.solution[cell]);
  if (wrong >= 0) {
    const house = housesOf(wrong)[2];
    return [
      { say: 'One tile in this box belongs elsewhere.', lit: { house } },
      { say: `It is this ${board.cells[wrong]}. Tap its number again to take it out.`, lit: { cells: [wrong], choose: wrong } },
    ];
  }
  return findWay(board.cells).flatMap(explain);
}
