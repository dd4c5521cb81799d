import { FILLED, type Kept, type Place, placeOf, type ShoeEvent } from './sim';

const DIRT: Record<Place, readonly [dirt: string, been: string]> = {
  forest: ['forest mud and leaves', 'They have seen the forest.'],
  beach: ['wet sand and small stars', 'They still smell of the sea.'],
  football: ['mud and grass', 'It must have been a good match.'],
  party: ['cake and confetti', 'It was a good party.'],
};

export function labelFor({ pair, shoe }: Kept) {
  if (shoe === 3) return 'A pair of white sneakers in its box.';
  if (shoe === 2) return 'Two white sneakers. A lace hangs loose.';
  return `${shoe ? 'Right' : 'Left'} sneaker, under ${DIRT[placeOf(pair)][0]}.`;
}
export const deedFor = ({ shoe }: Kept) => ['Scrub it', 'Knock off its mud and scrub it', 'Pull the lace through'][shoe];
export const endOf = ({ pair }: Kept) => DIRT[placeOf(pair)][1];

/** One dry line about what just happened. */
export function lineFor({ what }: ShoeEvent, { shoe, pair }: Kept) {
  if (what === 'snail') return 'A snail lives here.';
  if (what === 'next') return shoe === 0 ? 'Knock the other one against it.' : 'Pull the lace through.';
  if (what === 'full') return `Full of ${FILLED[placeOf(pair)]}. Tip it out.`;
  if (what === 'white' || what === 'laced' || what === 'empty') return '';
}

export function saidFor({ what }: ShoeEvent) {
  if (what === 'white') return 'White, down to the last stitch.';
  if (what === 'full') return 'It is not empty. Scrub once more to tip it out.';
  if (what === 'lid') return 'The lid is on the box.';
  if (what === 'visits') return 'A snail has come along to see.';
}
