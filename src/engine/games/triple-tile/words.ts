import { countPile, type Pile, PLACES, type Table } from './rules';

const WORDS: Record<Pile, { name: string; about: string }> = {
  pile: { name: 'A pile', about: 'It breathes. There must be a reason.' },
  paw: { name: 'With a paw on it', about: 'He holds on to one of them.' },
  hiccups: { name: 'With hiccups', about: 'Each one tosses tiles about.' },
  dreams: { name: 'With dreams', about: 'Of whatever you clear.' },
  two: { name: 'A high pile', about: 'He won’t sleep that long.' },
};

export const PILE_KINDS = {
  icon: 'layers-triple-outline',
  label: 'Piles',
  title: 'New pile',
  words: WORDS,
  fresh: 'New',
  left: (table: Table) => `Continue, ${countPile(table)} to go`,
};

export const INK = { light: '#F0FBF6', dark: '#CDE6DB' };

const NEWS: Record<Pile, string | undefined> = {
  pile: undefined,
  paw: 'His paw is on a tile. Stroke his head, and he lets go.',
  hiccups: 'He has the hiccups. Rest a warm hand on him.',
  dreams: 'He dreams of what you clear. Mind the bones.',
  two: undefined,
};

const ENDED: Record<Pile, string> = {
  pile: 'He had been lying on it all along.',
  paw: 'He wants his tile back.',
  hiccups: 'Hic. That was the last one.',
  dreams: 'He is looking for the bones.',
  two: 'There were two. The bowl was for both.',
};

export function wordsFor(table: Table, done: boolean, untouched: boolean, n: number) {
  const { how, shelf, chewed } = table;
  if (done) return ENDED[how];
  if (shelf.length === PLACES) return 'The shelf is full. Tap a tile on it, and it goes back.';
  if (!untouched) return;
  if (chewed) return 'He has chewed one of them bare. It goes with any two.';
  return n < 2 ? NEWS[how] : undefined;
}
