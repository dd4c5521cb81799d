import { counted } from '@/kit/numbers/counted';
import { nameOf } from './genes';
import { type Grown, readFlower } from './kept';
import type { GardenEvent } from './meadow';

/** So many flowers keep a bee busy. */
export const PARTY = 3;

export function beginning({ flowers, picked, phase, mornings }: Grown) {
  if (phase === 'dusk') return mornings === 0 ? 'Lead the bee between two flowers. Tomorrow they have a child.' : undefined;
  if (!flowers.length && !picked.length) return 'Draw a stem, up from the ground.';
  if (mornings === 1 && !picked.length) return 'Pull one up by its head, and it is yours.';
}

export function lineFor({ what }: GardenEvent) {
  if (what === 'mole') return 'One flower is missing.';
  if (what === 'ducks') return 'He was only trying it on.';
  if (what === 'full') return 'The meadow is full. Pull one up by its head.';
}

/** What the night has in store. */
export const ending = ({ sprouts }: Grown) =>
  sprouts.length ? `${counted(sprouts.length, 'new one')} by tomorrow.` : 'She only had a look.';

/** The kinds, each once, with the latest first. */
function kindsOf(list: readonly number[][]) {
  const names = list.flatMap((numbers) => {
    const flower = readFlower(numbers);
    return flower ? nameOf(flower.genes) : [];
  });
  return [...new Set(names)].slice(0, 6).join(', ');
}

export function labelFor({ flowers, picked, phase, mole }: Grown) {
  const when = phase === 'day' ? 'Meadow' : phase === 'dusk' ? 'Meadow at dusk, a bee is out' : 'Meadow at night';
  const grown = flowers.length ? `, ${counted(flowers.length, 'flower')}: ${kindsOf(flowers)}` : ' without flowers';
  const hand = picked.length ? `. Bouquet of ${picked.length}` : '';
  return `${when}${grown}${hand}${mole ? '. A mole wears one of them' : ''}`;
}

const SOW = { name: 'activate', label: 'Sow a flower' };
const PICK = { name: 'pick', label: 'Pick a flower' };
const TICKLE = { name: 'tickle', label: 'Tickle the mole' };

export function deedsFor({ flowers, phase, mole }: Grown) {
  if (phase !== 'day') return [];
  return [SOW, ...(flowers.length ? [PICK] : []), ...(mole ? [TICKLE] : [])];
}

export function heard({ what }: GardenEvent) {
  switch (what) {
    case 'landed':
      return 'The bee sits on a flower';
    case 'home':
      return 'The bee is home';
    case 'mole':
      return 'A mole looks out of the lawn, with a flower on his head';
    case 'morning':
      return 'Morning';
  }
}
