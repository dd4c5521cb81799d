/*
 * Builds the hints for a town as a few sentences, each with the plots it points at, going from a
 * wide look to the one plot that is meant. A house that differs from the solution is named first.
 * Otherwise `findWay` searches with the same looks that the maker uses, and `explain` puts the
 * arrows behind its result into words.
 */
import { findWay, housesOf } from '../../shared/latin/square';
import type { Laid } from '../../shared/latin/table';
import type { Hint } from '../../shared/puzzle/rules';
import { type Arrow, looksAt, type Why } from './maker';

/** The plots at which a sentence of a hint points. */
export type Lit = { cells: readonly number[] };
type Sentence = Hint<never, Lit>;
export type Town = Laid & { arrows: readonly Arrow[] };

export const floorsOf = (floors: number) => (floors === 1 ? 'one floor' : `${floors} floors`);
/**
 * Rows are numbered before columns: at side 4, house 2 is a row and house 5 a column.
 */
const lineOf = (house: number, side: number) => (house < side ? 'row' : 'column');

function explain({ cells }: Town, { arrow }: Why): Sentence {
  // An empty plot gives 0, so the sentence names a height only where one is built.
  const [tall, small] = arrow.map((cell) => cells[cell]);
  const lit = { cells: arrow };
  if (tall) return { say: `The arrow comes down from ${tall}: here it is lower.`, lit };
  return { say: small ? `The arrow points down at ${small}: here it is higher.` : 'The arrow says which of these two is lower.', lit };
}

/** Where to look, then why, then what. A house that is wrong comes first: nothing can be reasoned from it. */
export function hintsFor(town: Town): Sentence[] {
  const { side, cells, solution, arrows } = town;
  // Empty plots are passed over; -1 means that nothing built is wrong.
  const wrong = cells.findIndex((floors, cell) => floors && floors !== solution[cell]);
  if (wrong >= 0) {
    const row = housesOf(side)[Math.floor(wrong / side)];
    return [
      { say: 'One house in this row has another height.', lit: { cells: row } },
      { say: `It is this one, with ${floorsOf(cells[wrong])}.`, lit: { cells: [wrong] } },
    ];
  }
  const way = findWay(side, cells, looksAt(arrows));
  // An empty list, not a height taken from the solution, when no way is found.
  if (!way) return [];
  const { cell, number, house, whys } = way;
  const last = { say: `Here stands a house with ${floorsOf(number)}.`, lit: { cells: [cell] } };
  // Only the last two reasons are told, which keeps a hint to five sentences at most.
  const reasons = whys.slice(-2).map((why) => explain(town, why));
  // Compared with undefined because house 0, the first row, is falsy too.
  if (house === undefined) {
    return [
      { say: 'Look at this plot: how high can it be?', lit: { cells: [cell] } },
      ...reasons,
      { say: 'With its row and column, one height is left.', lit: { cells: [cell] } },
      last,
    ];
  }
  const lit = { cells: housesOf(side)[house] };
  const line = lineOf(house, side);
  return [
    { say: `Look along this ${line}.`, lit },
    ...reasons,
    { say: `Where can the house with ${floorsOf(number)} go? Only one plot is left.`, lit },
    last,
  ];
}
