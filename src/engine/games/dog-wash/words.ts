import { DOGS } from './looks';
import type { DogEvent, Kept, Phase } from './world';

/** What he is like now, and what a hand would do next. */
const STATES: Record<Phase, readonly [state: string, deed: string]> = {
  suds: ['muddy', 'Shape a hat out of foam'],
  rinse: ['full of foam', 'Rinse him'],
  shake: ['wet. He looks at you', 'Wait'],
  wipe: ['wet. His water is on the glass', 'Wipe the glass'],
  towel: ['wet', 'Rub him dry'],
  fluffy: ['dry, and twice as large', 'Stroke him'],
};

const dogAt = (round: number) => DOGS[round % DOGS.length];
export const deedFor = ({ phase }: Kept) => STATES[phase][1];
export const labelFor = ({ phase, round }: Kept) => `The ${dogAt(round).name} dog, ${STATES[phase][0]}.`;

/** One dry line about what just happened. */
const LINES: Partial<Record<DogEvent['what'], string>> = {
  tickles: 'It tickles.',
  sneeze: 'Bless him.',
  hurried: 'Too early.',
  hic: 'That was soap.',
  up: 'He has helped.',
  bites: 'He would like to keep it.',
  gives: 'Yours.',
  wet: 'He feels better.',
};

export const lineFor = ({ what }: DogEvent, round: number) => {
  if (what === 'shower') return '';
  if (what === 'howl') return 'He knows this one.';
  if (what === 'lick') return 'He is doing his side.';
  return what === 'wet' && round % DOGS.length > 1 ? '' : LINES[what];
};

export function saidFor({ what }: DogEvent, round: number) {
  if (what === 'spot') return `His eyes close, and a hind foot drums: he likes it best at the ${dogAt(round).likes}.`;
  if (what === 'shakes') return 'He shakes. Water flies everywhere.';
  if (what === 'towel') return 'The glass is clear.';
  if (what === 'fluffy') return 'He is dry. His hair stands as high as the foam did.';
}

/** How he goes home, by how high his hair stands. */
export const endOf = (high: number) => (high > 0.2 ? 'He has kept the hat. It is hair now.' : 'He came in smaller.');
