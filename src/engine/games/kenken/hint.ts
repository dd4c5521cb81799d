/*
 * Turns the next step of reasoning on a table into a few sentences, from where to look to what to
 * put in. `hintsFor` first seeks a number that differs from the solution; if there is none,
 * `findWay` supplies a cell, its number and the reasons, which `explain` puts into words. An empty
 * list means that no step was found.
 */
import { findWay, housesOf, numbersOf, think } from '../../shared/latin/square';
import type { Laid } from '../../shared/latin/table';
import type { Hint } from '../../shared/puzzle/rules';
import { type Cage, looksAt, type Reckoned, type Why, waysLeft } from './maker';

/** What a sentence of a hint points at, and the cell that is chosen for the player. */
export type Lit = { cells: readonly number[]; choose?: number };
type Sentence = Hint<never, Lit>;
type Table = Laid & Reckoned;

const lineOf = (house: number, side: number) => (house < side ? 'row' : 'column');
/**
 * Joins as 1, 2, 3 to "1, 2 and 3", and a single 4 to "4". The list must hold at least one word.
 */
const and = (words: readonly (string | number)[]) => `${words.slice(0, -1).join(', ')}${words.length > 1 ? ' and ' : ''}${words.at(-1)}`;
const nameOf = ({ target, sign }: Cage) => `${target}${sign === '?' ? '' : sign}`;

/** The numbers that a cage can be made of, if there are few. */
function setsOf({ side, cells, cages, ways }: Table, n: number) {
  const left = waysLeft(think(side, cells), cages[n], ways[n]);
  // Ways that differ only in order become one set: 1, 3 and 3, 1 are both "1 and 3".
  const sets = [...new Set(left.map((way) => and([...way].sort((a, b) => a - b))))];
  return sets.length <= 3 ? `Its ${nameOf(cages[n])} is made of ${sets.join(', or ')}.` : `Few numbers make its ${nameOf(cages[n])}.`;
}

function explain(table: Table, why: Why): Sentence {
  const { side, cages } = table;
  if (why.how === 'cage') return { say: setsOf(table, why.cage), lit: { cells: cages[why.cage].cells } };
  const line = lineOf(why.house, side);
  if (why.how === 'pair') {
    return {
      say: `These two share ${and(numbersOf(why.bits))}, so the rest of the ${line} has neither.`,
      lit: { cells: why.cells },
    };
  }
  return {
    say: `This cage needs its ${why.number} here, so the rest of the ${line} has none.`,
    lit: { cells: cages[why.cage].cells },
  };
}

/** Where to look, then why, then what. A number that is wrong comes first: nothing can be reasoned from it. */
export function hintsFor(table: Table): Sentence[] {
  const { side, cells, cages, solution } = table;
  // An empty cell holds 0 and is passed over, so it never counts as wrong.
  const wrong = cells.findIndex((number, cell) => number && number !== solution[cell]);
  if (wrong >= 0) {
    const cage = cages.find((one) => one.cells.includes(wrong)) as Cage;
    return [
      { say: 'One number in this cage belongs elsewhere.', lit: { cells: cage.cells } },
      { say: `It is this ${cells[wrong]}. Tap its number again to take it out.`, lit: { cells: [wrong], choose: wrong } },
    ];
  }
  const way = findWay(side, cells, looksAt(table));
  if (!way) return [];
  const { cell, number, house, whys } = way;
  const last = { say: `The ${number} goes here.`, lit: { cells: [cell], choose: cell } };
  // Only the last two reasons are told, to keep a long chain short.
  const reasons = whys.slice(-2).map((why) => explain(table, why));
  // Compared with undefined because house 0, the top row, is a real house and would fail a plain
  // truth test.
  if (house !== undefined) {
    const lit = { cells: housesOf(side)[house] };
    const line = lineOf(house, side);
    return [
      { say: `Look along this ${line}.`, lit },
      ...reasons,
      { say: `Where can the ${number} of this ${line} go? One cell is left for it.`, lit },
      last,
    ];
  }
  const cage = cages.find((one) => one.cells.includes(cell)) as Cage;
  // A cage of one cell shows its number as the target, so the reasons are left out.
  if (cage.cells.length === 1) return [{ say: 'Look at this cage: it is a single cell.', lit: { cells: cage.cells } }, last];
  return [
    { say: 'Look at this cell: what can it hold?', lit: { cells: [cell] } },
    ...reasons,
    { say: 'Row and column leave it one number.', lit: { cells: [cell] } },
    last,
  ];
}
