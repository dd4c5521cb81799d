import type { Kind, Move } from './game';

const WORDS: Record<Kind, { name: string; about: string }> = {
  plain: { name: 'Ten by ten', about: 'All numbers can be read.' },
  snails: { name: 'With snails', about: 'They are asleep on some of the numbers.' },
  large: { name: 'Fifteen by fifteen', about: 'One snail wanders from number to number.' },
};

/** What the other boards are like. */
export const KINDS = {
  icon: 'view-grid-outline',
  label: 'Boards',
  title: 'Today’s boards',
  words: WORDS,
  fresh: 'New',
};

const SNAILS: Partial<Record<Kind, string>> = {
  snails: 'Snails sleep on some numbers. The other ones will do.',
  large: 'This snail can’t sleep. Finish her line, and she moves on.',
};

/** Words in the place of tools, for somebody new, and for whoever meets the snails. */
export function wordsFor(newcomer: boolean, moves: readonly Move[], kind: Kind) {
  if (!moves.length && SNAILS[kind]) return SNAILS[kind];
  if (!newcomer) return;
  if (!moves.length) return 'Draw along the bright line. Its numbers say how many squares lie together.';
  if (moves.length === 2) return 'Tap a full square again for a pin: nothing here.';
}
