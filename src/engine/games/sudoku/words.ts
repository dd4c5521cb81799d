import type { Grade } from './puzzle';

const WORDS: Record<Grade, { name: string; about: string }> = {
  box: { name: 'Gentle', about: 'Looking into one box is enough.' },
  row: { name: 'Easy', about: 'Rows and columns have their say too.' },
  cell: { name: 'Thoughtful', about: 'Ask a cell what it can still hold.' },
  pair: { name: 'Deep', about: 'Two cells together tell you something.' },
};

/** What the other boards are like. */
export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Boards',
  words: WORDS,
  fresh: 'New',
};

/** Words in the place of tools: for somebody new, and for a full board that is not flat enough for tea. */
export function wordsFor(newcomer: boolean, bent: boolean) {
  if (newcomer) return 'Tap a cell, then a number.';
  if (bent) return 'Full, but a tile lies crooked.';
}
