import { type Lock, NONE } from './game';

/** What is new with each lock. */
const RULES = [
  'The lock is thinking of four different marbles.',
  'In this one a colour may come twice.',
  'It is old: no more ticks, only clacks. All four differ.',
];

/** Words in the place of tools: what a lock is like, and how it goes for somebody new. */
export function wordsFor({ stage, row, tries }: Lock, newcomer: boolean) {
  const set = row.filter((colour) => colour !== NONE).length;
  if (tries.length === 0 && set === 0) return newcomer && stage === 0 ? 'Set four marbles. All four differ.' : RULES[stage];
  if (!newcomer || stage) return;
  if (tries.length === 0 && set === 4) return 'Now pull up the loop on top.';
  if (tries.length === 1 && set === 4) return 'Gold, clack: right place. Silver, tick: right colour elsewhere.';
  if (tries.length === 2 && set === 4) return 'Tap an old row to copy it into the lock.';
}

/** What the glass is for. */
export const grainsLeft = ({ possible }: Lock) =>
  possible.length === 1 ? 'One grain: one code is left.' : `${possible.length} grains, one for each code that fits.`;

export const endOf = (mints: number) => (mints > 1 ? `Peppermint number ${mints}.` : 'A peppermint. All that for this.');
