/*
 * Holds the texts and ink colours of the game, and chooses the line shown for a table from its
 * kind and progress.
 */
import { countOf, type Kind, type Table } from './game';

const WORDS: Record<Kind, { name: string; about: string }> = {
  tower: { name: 'Tower', about: 'From one side to the other.' },
  scattered: { name: 'Scattered rings', about: 'For people who like to think first.' },
  finger: { name: 'A missing peg', about: 'You have ten of your own.' },
};

export const TOWERS = {
  icon: 'sort-reverse-variant',
  label: 'Towers',
  title: 'New tower',
  words: WORDS,
  fresh: 'New',
  left: () => 'Continue',
};

export const INK = { light: '#F1FBF4', dark: '#CFE6D8' };

/**
 * Keyed by the number of rings; a count without an entry, such as 5, gets the general line in
 * `wordsFor`. Ten rings need at least 2^10 - 1 = 1,023 moves.
 */
const STOOD: Record<number, string> = {
  3: 'They were paying attention.',
  4: 'The red one was paying attention, too.',
  6: 'The lilac one likes the view.',
  10: '1,023 moves, and three of them were yours.',
};

/** One dry line about a tower that has arrived. What it can do, everybody finds out by themselves. */
export function wordsFor(table: Table, done: boolean, kind: Kind, begun: boolean) {
  // Unfinished tables get no line, except the hint for `finger` until play has begun.
  if (!done) return kind === 'finger' && !begun ? 'Hold a finger where the peg is missing.' : undefined;
  if (kind === 'finger') return 'Held up by one finger.';
  if (kind === 'scattered') return 'Tidy. It won’t last.';
  return STOOD[countOf(table)] ?? 'It has arrived, and would like to be looked at.';
}
