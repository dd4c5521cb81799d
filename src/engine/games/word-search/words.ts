import type { Table } from './game';
import { type Grade, WORDS } from './maker';
import { MATTERS } from './matters';

const GRADE_WORDS: Record<Grade, { name: string; about: string }> = {
  straight: { name: 'Across and down', about: 'As one reads.' },
  slanting: { name: 'Slanting too', about: 'Some words lean.' },
  backwards: { name: 'Backwards too', about: 'Any way there is, the wrong ones as well.' },
  riddle: { name: 'Only how they begin', about: 'The list has forgotten the rest.' },
};

export const KINDS = {
  icon: 'text-search',
  label: 'Lists',
  words: GRADE_WORDS,
  fresh: 'New',
};

export const INK = { light: '#F2F3FA', dark: '#DDE0EE' };

const FIRST: Record<Grade, string> = {
  straight: 'Draw a line through a word from the list.',
  slanting: 'Some words lean now.',
  backwards: 'And some run backwards.',
  riddle: 'Only first letters. The title helps you guess the rest.',
};

/** One line in the place of the tools. */
export function wordsFor({ grid, found }: Table, spoken: number) {
  if (found.length === WORDS) return MATTERS[grid.matter].after;
  if (found.length === 0 && (spoken < 4 || grid.grade === 'riddle')) return FIRST[grid.grade];
  if (found.length === 1 && spoken === 0) return 'The letters left over will say something.';
}
