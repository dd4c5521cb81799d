import { counted } from '@/kit/numbers/counted';
import type { GuestName } from './pools';
import type { Kept, PoolEvent } from './world';

export const GUEST: Readonly<Record<GuestName, string>> = {
  ducks: 'They had been waiting behind the hedge.',
  swimmer: 'Thirty lengths, and the flowers stay dry.',
  turtle: 'He will be across by Thursday.',
  dog: 'Nobody had invited him.',
  otter: 'He does not swim. He lies.',
  hedgehog: 'He says the water is lovely from up here.',
};

const NUMBERS = ['No', 'One', 'Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten', 'Eleven', 'Twelve'];

export function lineFor(event: PoolEvent) {
  if (event.what === 'lift' && event.most && event.count > 2) return `${NUMBERS[event.count] ?? event.count} in one go.`;
  if (event.what === 'torn') return 'Too quick: the water took them back.';
  if (event.what === 'dries') return 'She only needs to dry her wings.';
  if (event.what === 'left') return 'The last ones glint.';
  if (event.what === 'clear') return '';
}

export function saidFor(event: PoolEvent, kept: Kept) {
  if (event.what === 'clear') return `The water is clear. ${GUEST[event.guest]}`;
  if (event.what === 'lift')
    return `${event.count ? counted(event.count, 'leaf', 'leaves') : 'Nothing'} in the net. ${leftOf(kept)} on the water.`;
}

export const leftOf = ({ lies }: Kept) => lies.filter((lie) => lie !== 0).length;
