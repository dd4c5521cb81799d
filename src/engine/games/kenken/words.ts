import { crooked } from '../../shared/latin/table';
import { allMet, type Own, type Table } from './game';
import type { Grade } from './maker';

const WORDS: Record<Grade, { name: string; about: string }> = {
  plus: { name: 'Only plus', about: 'Four by four. Some sums can be made in one way only.' },
  minus: { name: 'Minus too', about: 'Five by five. A row often knows where its number goes.' },
  all: { name: 'All four signs', about: 'Six by six. One cage keeps a number from another.' },
  none: { name: 'Signs left out', about: 'You find the number, the bird brings the sign.' },
};

/** What the other boards are like. */
export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Boards',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#33241B', dark: '#EADBC4' };

/** One line in the place of tools. */
export function wordsFor(table: Table, done: boolean, untouched: boolean, kind: Grade, { guests }: Own, silent: boolean) {
  const { cages, cells } = table;
  const longest = Math.max(...cages.map(({ target }) => target));
  if (done && !silent) return `The bird with the ${longest} is still singing.`;
  if (done) return longest < 20 ? `The bird with the ${longest} sang longest.` : `The bird with the ${longest} took a while.`;
  if (!cells.includes(0)) return allMet(table) ? 'Full, but something is twice.' : 'Full, but a bird is missing.';
  if (untouched && kind === 'none') return 'No signs today. Is it +, −, × or ÷?';
  if (guests.length === 1 && untouched) return 'Hold a number to note it.';
  if (guests.length) return;
  if (untouched && kind === 'plus') return 'Tap a cell, then a number. Or slide on the cell.';
  // The rule is said where somebody first meets it.
  if (crooked(table).includes(true)) return 'Crooked: it is twice in a row or column.';
}
