import { hash01 } from '@/kit/numbers/random';

export const AMBIENT_OPTIONS = [
  { value: 'night-crickets', label: 'Crickets' },
  { value: 'ocean', label: 'Lake' },
  { value: 'wind', label: 'Breeze' },
  { value: 'none', label: 'Off' },
] as const;

export const DENSITIES = [
  { value: 'few', label: 'A few' },
  { value: 'many', label: 'Hundreds' },
] as const;

export const IDEAS = ['Peaceful sleep tonight', 'Health for my family', 'To let today go', 'Courage for tomorrow'];

/** What the other lanterns carry. */
export const EXAMPLE_WISHES = [
  'For Grandma to laugh at dinner again',
  'That the test results are good',
  'To sleep until the birds wake me',
  'A garden, even a very small one',
  'More evenings with nothing planned',
  'Good soup and someone to share it',
  'For my brother to call me back',
  'That our old dog has an easy winter',
  'To stop rehearsing tomorrow',
  'A door that I can call mine',
  'More patience with my own hands',
  'Good news in the morning post',
  'For whoever is awake right now',
  'That she knows I forgave her',
  'To say it before the train leaves',
  'A first day without a stomach ache',
  'More courage than last time',
  'Good weather for their wedding',
  'For my son to find one kind friend',
  'That the baby sleeps, and we do too',
  'To be less afraid of the phone',
  'A quiet heart by the end of the week',
  'For Dad, wherever he is now',
  'That the night shift goes gently',
  'To put down what was never mine',
  'A job that lets me be home by six',
  'For my knees to like the stairs',
  'That I remember how this feels',
  'To swim in the sea once more',
  'For my best friend to get well',
];

/** A lantern always carries the same wish. */
export const wishOf = (i: number) => EXAMPLE_WISHES[Math.floor(hash01(3.7 * i + 1) * EXAMPLE_WISHES.length)];

export const HELP = `Write a wish — something you hope for, someone you’re thinking of, or something you’d like to let go — then release it on a paper lantern.

Watch it light, lift off and drift away to join the hundreds of others floating into the night. Tap any lantern in the sky to read the wish it carries. Your wishes are kept privately on this device.`;
