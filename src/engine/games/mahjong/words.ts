import type { Size, Twist } from './deal';
import { isStuck, MOST_BIRDS, type Table } from './game';

const WORDS: Record<Size, { name: string; about: string }> = {
  small: { name: 'A small table', about: 'Some fifty tiles. Each has one twin only, so no pair is wrong.' },
  middle: { name: 'A table for an evening', about: 'Some seventy tiles. Now and then there are four alike.' },
  large: { name: 'A full table', about: 'Up to ninety-six. It matters which two of four you take.' },
};

export const KINDS = {
  icon: 'cards-variant',
  label: 'Tables',
  words: WORDS,
  fresh: 'New',
  again: { name: 'The same from its start', about: 'All tiles come back to where they lay.' },
};

const TWIST: Record<Twist, string | undefined> = {
  open: undefined,
  shy: 'Blocked tiles lie face down. Push one aside to peep.',
  frost: 'Some are frozen to the table. The first season thaws them.',
  snowed: 'It has snowed once more. Wipe it off.',
};

const COUNTED = ['Nobody', 'Somebody', 'Two of them', 'Three of them', 'Four of them', 'All five'];

/** One line in the place of tools. */
export function wordsFor(table: Table, done: boolean, untouched: boolean, first: boolean, birds: number) {
  if (done) return birds >= MOST_BIRDS ? 'All five. They know the way by now.' : `${COUNTED[birds]} came to look.`;
  if (untouched) return first ? 'Take two that match, both with a bright edge.' : TWIST[table.twist];
  if (isStuck(table)) return 'Nothing pairs any more.';
}
