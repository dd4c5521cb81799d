import { figureOf, type Kind, type Table } from './rules';

const WORDS: Record<Kind, { name: string; about: string }> = {
  shadow: { name: 'A shadow', about: 'Seven pieces fill it. Then it wakes.' },
  own: { name: 'Your own', about: 'No shadow. Whatever you build sets out.' },
};

export const FIGURE_KINDS = {
  icon: 'shape-outline',
  label: 'Figures',
  title: 'New figure',
  words: WORDS,
  fresh: 'New',
  left: ({ laid }: Table) => `Continue, ${laid.filter((at) => !at).length} to go`,
};

export const INK = { light: '#12213F', dark: '#D5E1F6' };

/** What some say for themselves. All others only have a name. */
const SAYS: Record<string, string> = {
  swan: 'A swan. Stiff in the neck, and very pleased.',
  boat: 'A boat. It was in the water before it was one.',
  teapot: 'A teapot. That was all of it.',
  fish: 'A fish. It had somewhere to be.',
  snail: 'A snail. The early start has paid off.',
  hat: 'A hat. It left without a head.',
  lighthouse: 'A lighthouse. It wanted to see for itself.',
  rocket: 'A rocket. It took the stairs.',
  boot: 'A boot. The other one is waiting.',
  'sugar bowl': 'A sugar bowl. It is looking for the teapot.',
  cow: 'A cow. The grass was bluer over there.',
  hourglass: 'An hourglass. It took its time.',
  umbrella: 'An umbrella. Now it is wet on both sides.',
  bottle: 'A bottle. It has a message, but won’t say.',
  box: 'A box. So they had all fitted in it.',
};

export function wordsFor(table: Table, done: boolean, untouched: boolean, n: number, stuck: boolean) {
  const name = figureOf(table)?.name;
  if (done)
    return name
      ? (SAYS[name] ?? `${/^[aeiou]/.test(name) ? 'An' : 'A'} ${name}. It can swim after all.`)
      : 'Nobody has seen one of these before.';
  if (stuck) return 'What is left won’t fit. Take one out again.';
  if (!untouched || n > 5) return;
  if (!name) return 'No shadow. Build what you like, corner to corner.';
  if (table.afloat) return 'They are slippery. Lift them out slowly.';
  if (n === 2) return 'Hold the slanting one, and it turns over.';
  if (table.swims) return 'It swims. Hold a piece above it, and keep pace.';
}
