import type { Own, Table } from './game';
import { type Grade, NONE } from './maker';

const WORDS: Record<Grade, { name: string; about: string }> = {
  twins: { name: 'Twins', about: 'Six by six. Never three the same side by side.' },
  count: { name: 'Counting', about: 'Eight by eight. As many 0s as 1s.' },
  compare: { name: 'Comparing', about: 'Ten by ten. No two rows are the same.' },
};

/** What the other boards are like. */
export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Boards',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#FFFFFF', dark: '#DCE6F8' };

/** What a board asks for that the one before did not. */
const ASKS: Record<Grade, string> = {
  twins: 'Tap for 0, again for 1. Never three the same side by side.',
  count: 'New here: each line has four 0s and four 1s.',
  compare: 'New here: no two rows are the same.',
};

/** One line in the place of tools. */
export function wordsFor({ cells }: Table, done: boolean, untouched: boolean, kind: Grade, { rides }: Own) {
  if (done) return rides % 2 ? 'They sent a picture. One had overslept.' : 'They sent a picture. One had lost its way.';
  if (untouched && rides < 3) return ASKS[kind];
  if (!cells.includes(NONE)) return 'Full, but a seesaw still tips.';
}
