import { crooked } from '../../shared/latin/table';
import type { Own, Town } from './game';
import type { Grade } from './maker';
import { longestRun } from './run';

const WORDS: Record<Grade, { name: string; about: string }> = {
  chains: { name: 'Many arrows', about: 'Four by four. Follow them down, one after the other.' },
  rows: { name: 'Arrows and rows', about: 'Five by five. A row knows which height it still needs.' },
  few: { name: 'Few arrows', about: 'Five by five. The rows must do most of it.' },
  city: { name: 'A tall city', about: 'Six by six, with the longest way down for a marble.' },
};

/** What the other towns are like. */
export const KINDS = {
  icon: 'home-group',
  label: 'Towns',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#14273C', dark: '#DCE6F4' };

export const roofsOf = (roofs: number) => (roofs === 1 ? 'One roof' : `${roofs} roofs`);

/** One line in the place of tools. */
export function wordsFor(town: Town, done: boolean, untouched: boolean, { marbles, roofs, woke }: Own) {
  const { side, cells } = town;
  if (done && !roofs) return marbles ? 'Set your marbles on its roofs.' : 'Set the marble on a roof.';
  if (done) {
    const longest = longestRun(side, cells);
    const ran = woke ? `${roofsOf(roofs)}, and a bird woke up.` : `${roofsOf(roofs)}.`;
    return roofs < longest ? `${ran} Another way has ${longest}.` : `${ran} No way is longer.`;
  }
  if (!cells.includes(0)) return 'All built, but not right yet.';
  if (marbles === 1 && untouched) return 'Hold a plot, then cross out what can’t be.';
  if (marbles) return;
  if (untouched && side === 4) return 'Pull a house up. Arrows point at the lower one.';
  // The rule is said where somebody first meets it.
  if (crooked(town).includes(true)) return 'It leans: this row or column has that height already.';
}
