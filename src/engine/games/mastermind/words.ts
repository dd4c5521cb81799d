import { type Lock, NONE } from './game';

/** What is new with each lock. */
const RULES = [
  'Four different marbles are in its mind.',
  'In this one a colour may come twice.',
  'It is old: no more ticks, only clacks. All four differ.',
];

/** Words in the place of tools: what a lock is like, and how it goes for somebody new. */
export function wordsFor({ stage, row, tries }: Lock, newcomer: boolean) {
  const set = row.filter((colour) => colour !== NONE).length;
  if (tries.length === 0 && set === 0) return newcomer && stage === 0 ? 'Set four marbles. All four differ.' : RULES[stage];
  if (!newcomer || stage) return;
  if (tries.length === 0 && set === 4) return 'Now pull the bow up.';
  if (tries.length === 1 && set === 4) return 'Gold, clack: right place. Silver, tick: right colour elsewhere.';
  if (tries.length === 2 && set === 4) return 'Touch an old row, and it lies in the lock again.';
}

/** What the glass is for. */
export const grainsLeft = ({ possible }: Lock) =>
  possible.length === 1 ? 'One grain: one code is left.' : `${possible.length} grains, one for each code that fits.`;

export const endOf = (mints: number) => (mints > 1 ? `Peppermint number ${mints}.` : 'A peppermint. All that for this.');
