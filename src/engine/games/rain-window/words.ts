import { type Kept, LEAF, PETAL, weatherOf } from './showers';
import type { RainEvent } from './world';

export const BEFORE = 'Pull a drop down the glass, and let it go.';
/** Once two have set out. */
const RACES = {
  calm: 'Two drops race. You may feed one.',
  gusts: 'Two drops race. The wind has its own plans.',
  cat: 'Two drops race. A cat has seen them.',
  frost: 'Two drops race. It is frozen further down, and your finger is warm.',
};
export function raceLine({ shower, down: [petal, leaf] }: Kept) {
  if (petal + leaf === 0) return RACES[weatherOf(shower)];
  if (petal === leaf) return 'One each. The next one ends the rain.';
  return `The ${petal ? 'petal' : 'leaf'} is down. If it wins again, the rain stops.`;
}

/** By guest; when they come again, they have something to tell. */
const ENDINGS = [
  'The frog had been out there all along.',
  'Whoever is under there is happy.',
  'The mouse was waiting for the cat to get bored.',
  'He is a little worried about the sun.',
  'It set out during the last shower.',
  'The frog is back. So is the leaf.',
  'It takes heavy boots in such a wind.',
  'The mouse came on skates, and hid them.',
  'He came back. It is not as warm as they say.',
  'It is on its way home from last time.',
];
const NAMES = [
  'a frog under a leaf',
  'two boots under an umbrella',
  'a mouse with an umbrella',
  'a snowman with an umbrella',
  'a snail with an umbrella',
];
export const ending = ({ shower }: Kept) => ENDINGS[shower % ENDINGS.length];

const carried = (sill: readonly number[], one: number, name: string, names: string) => {
  const count = sill.filter((other) => other === one).length;
  return count ? [`${count} ${count === 1 ? name : names}`] : [];
};

/** The window as it is read aloud. */
export function labelFor({ shower, clear, sill }: Kept, racing: boolean) {
  const lies = [...carried(sill, PETAL, 'petal', 'petals'), ...carried(sill, LEAF, 'leaf', 'leaves')].join(' and ');
  const table = lies && ` On the sill: ${lies}.`;
  if (clear) return `Clear window after the rain. Outside: ${NAMES[shower % NAMES.length]}.${table}`;
  return `Misty window in the rain.${racing ? ' Two drops race, one with a petal, one with a leaf.' : ''}${table}`;
}

export function saidOf(event: RainEvent) {
  if (event.what === 'won') return `The drop with the ${event.carries === LEAF ? 'leaf' : 'petal'} reaches the sill. The rain stops.`;
  if (event.what === 'down') return `The drop with the ${event.carries === LEAF ? 'leaf' : 'petal'} reaches the sill, and sets out again.`;
  if (event.what === 'sill' && event.led) return `A drop reaches the sill. It drank ${event.drunk}.`;
  if (event.what === 'paw') return 'A cat’s paw pats the glass.';
}
