import { type Grade, isThrough, nailsOf, type Own, type Table } from './game';

const WORDS: Record<Grade, { name: string; about: string }> = {
  easy: { name: 'An easy night', about: 'Eight boxes, from 4 to 11 moves.' },
  steady: { name: 'A longer night', about: 'From 7 to 15 moves, with a way round here and there.' },
  knotty: { name: 'A knotty night', about: 'From 11 to 25 moves. Most of them seem to lead away.' },
};

/** What the other nights are like. */
export const KINDS = {
  icon: 'package-variant',
  label: 'Nights',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#FFFFFF', dark: '#D6DEF0' };

/** What the first boxes bring that the one before did not have. */
const LESSONS = [
  'Push the blocks along their grooves. The red one wants out.',
  'The marble turns corners.',
  'The brass nail stands fast.',
  'Ice slides until something stops it.',
];

/** One line in the place of tools. */
export function wordsFor(table: Table, first: boolean, { drawer }: Own) {
  const { box, moves, clean } = table;
  const nails = nailsOf(table);
  if (isThrough(table)) {
    if (nails === clean.length) return 'A nail for each box. It lies a little deeper than the others.';
    return drawer.length > 1 ? `It is not the first one here. ${drawer.length} of them now.` : 'It has the whole drawer to itself. So far.';
  }
  if (!first || moves || box >= LESSONS.length) return;
  return box === 1 && nails ? `Not a move too many: that was worth a nail. ${LESSONS[box]}` : LESSONS[box];
}
