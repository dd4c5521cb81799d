import type { Table } from './game';
import { type Grade, WORDS } from './maker';
import { MATTERS } from './matters';

const GRADE_WORDS: Record<Grade, { name: string; about: string }> = {
  straight: { name: 'Across and down', about: 'As one reads.' },
  slanting: { name: 'Slanting too', about: 'Some words lean.' },
  backwards: { name: 'Backwards too', about: 'Any way there is, the wrong ones as well.' },
  riddle: { name: 'Only how they begin', about: 'The slip has forgotten the rest.' },
};

export const KINDS = {
  icon: 'text-search',
  label: 'Others',
  title: 'Another matter',
  words: GRADE_WORDS,
  fresh: 'A new one',
  left: ({ found }: Table) => `Go on, ${WORDS - found.length} left`,
};

export const INK = { light: '#F2F3FA', dark: '#DDE0EE' };

const FIRST: Record<Grade, string> = {
  straight: 'Draw a line through a word of the slip.',
  slanting: 'Some words lean now.',
  backwards: 'And some run backwards.',
  riddle: 'Only the first letters. The matter tells the rest.',
};

/** One line in the place of the tools. */
export function wordsFor({ grid, found }: Table, spoken: number) {
  if (found.length === WORDS) return MATTERS[grid.matter].after;
  if (found.length === 0 && (spoken < 4 || grid.grade === 'riddle')) return FIRST[grid.grade];
  if (found.length === 1 && spoken === 0) return 'What is left over will speak.';
}
