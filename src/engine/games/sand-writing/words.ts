import type { BeachEvent, Kept } from './beach';
import { KINDS } from './pictures';

export const HELLO = 'Write in the sand.\nA touch on the water calls a wave.';

/** One dry line about what just happened, the first time that it does. */
export const LINES: Partial<Record<BeachEvent['what'], string>> = {
  peeps: 'A small bird is looking for worms,\nand would like to keep dry feet.',
  hatches: 'A young turtle.\nIt takes any line in the sand for the way to the sea.',
  shy: 'It would rather walk by itself.\nDraw it a way.',
  stars: 'Gone. At night it stays a little.',
};

const NUMBERS = ['Two', 'Three', 'Four', 'Five', 'Six', 'Seven', 'Eight', 'Nine', 'Ten', 'Eleven', 'Twelve'];

export const atSea = (turtles: number) =>
  turtles === 1 ? 'One turtle is at sea.' : `${NUMBERS[turtles - 2] ?? turtles} turtles are at sea.`;

/** For people who can't see it. */
export function toldOf({ things }: Kept, written: boolean) {
  const last = things.at(-1);
  return `${written ? 'Beach with something written in the sand' : 'Beach with smooth sand'}${last ? `, and ${KINDS[last[0]]}` : ''}`;
}

export const SAID: Partial<Record<BeachEvent['what'], string>> = {
  comes: 'A wave comes.',
  finds: 'The sea has left something.',
  hatches: 'A young turtle has hatched.',
  peeps: 'A small bird runs along the water.',
};
