import { bareCells, isFull, isJoined } from './game';
import type { Grade } from './maker';
import type { Now } from './play';
import { type Figure, figureOf } from './walk';

const WORDS: Record<Grade, { name: string; about: string }> = {
  five: { name: 'Five by five', about: 'Begin at the rim: a corner leaves no choice.' },
  six: { name: 'With two holes', about: 'Tubes have to go round them.' },
  seven: { name: 'Seven by seven', about: 'The shortest way is often the wrong one.' },
  eight: { name: 'With four holes', about: 'Every hole makes corners of its own.' },
  nine: { name: 'Nine by nine', about: 'Long tubes. They are the best to pull off.' },
};

export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Boards',
  words: WORDS,
  fresh: 'New',
};

export const INK = { light: '#1F3550', dark: '#D9E4F2' };

const ENDS: Record<Figure, string> = {
  ring: 'The first one leads. It has no idea.',
  drop: 'Seen from above, they are a drop.',
  heart: 'They can’t see what they are from above.',
  clover: 'Four leaves. It was the first one’s idea.',
  star: 'Once round a star, and home.',
};

/** One line in the place of tools. */
export function wordsFor({ table, done, n }: Now) {
  const { ways, size } = table;
  if (done) return ENDS[figureOf(size, n)];
  if (isFull(table)) return;
  const bare = bareCells(table).length;
  if (ways.every((_, colour) => isJoined(table, colour))) return `All joined, but ${bare === 1 ? 'a cell is' : `${bare} cells are`} bare.`;
}
