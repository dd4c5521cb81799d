import { counted } from '@/kit/numbers/counted';
import { type GuestName, type Pool, poolAt } from './pools';
import type { Kept, PoolEvent } from './world';

const GUEST: Readonly<Record<GuestName, string>> = {
  ducks: 'They had been waiting behind the hedge.',
  swimmer: 'Thirty lengths, and the flowers stay dry.',
  turtle: 'He will be across by Thursday.',
  dog: 'Nobody had invited him.',
  otter: 'He is not swimming. He is lying down.',
  hedgehog: 'He says the water is lovely from up here.',
};

/** Who comes for the second time is not alone. */
const FAMILY: Readonly<Record<GuestName, string>> = {
  ducks: 'They have told everybody.',
  swimmer: 'This time the children have come along.',
  turtle: 'They set out on Monday.',
  dog: 'He has told his friends.',
  otter: 'They are not swimming. They are lying down, all four.',
  hedgehog: 'The whole family, and not one wet spine.',
};
export const sayOf = ({ guest, family }: Pool) => (family ? FAMILY : GUEST)[guest];

const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten', 'Eleven', 'Twelve'];

export function lineFor(event: PoolEvent) {
  if (event.what === 'lift' && event.most && event.count > 2) return `${NUMBERS[event.count] ?? event.count} in one go.`;
  if (event.what === 'torn') return 'A quick net makes waves. A slow one draws them in.';
  if (event.what === 'sunk') return 'It lies on the floor. Stir quickly, and it rises.';
  if (event.what === 'dries') return 'She only needs to dry her wings.';
  if (event.what === 'left') return 'The last ones glint.';
  if (event.what === 'clear') return '';
}

export function saidFor(event: PoolEvent, kept: Kept) {
  if (event.what === 'clear') return `The water is clear. ${sayOf(poolAt(kept.round))}`;
  if (event.what === 'lift')
    return `${event.count ? counted(event.count, 'leaf', 'leaves') : 'Nothing'} in the net. ${leftOf(kept)} on the water.`;
}

export const leftOf = ({ lies }: Kept) => lies.filter((lie) => lie !== 0).length;
