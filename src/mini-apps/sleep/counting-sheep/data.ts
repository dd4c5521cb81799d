export const PACES = [
  { value: 'off', label: 'Off', ms: null },
  { value: 'lazy', label: 'Lazy', ms: 10_000 },
  { value: 'slow', label: 'Slow', ms: 7000 },
  { value: 'gentle', label: 'Gentle', ms: 4500 },
] as const;

export const GOALS = [
  { value: 0, label: 'Endless' },
  { value: 50, label: '50' },
  { value: 100, label: '100' },
  { value: 200, label: '200' },
];

export const NIGHT_SOUNDS = [
  { value: 'night-crickets', label: 'Crickets' },
  { value: 'wind', label: 'Breeze' },
  { value: 'rain', label: 'Rain' },
  { value: 'none', label: 'Off' },
] as const;

/** Notes of the harp, one for each sheep. */
export const LULLABY = [5, 6, 7, 8, 9, 8, 7, 6, 7, 8, 9, 10, 9, 8, 7, 6];

/** Each stays for five sheep. */
export const SLEEPY_LINES = [
  'Breathe in as one leaps…',
  '…and out as it lands.',
  'Let your shoulders soften.',
  'Nowhere to be. Nothing to do.',
  'Your eyes can rest now.',
  'Heavy, warm and slow.',
  'One more soft little leap.',
  'The field is quiet. So are you.',
];

export const HELP = `Tap anywhere in the meadow (or the button) to send a sheep over the fence, or let them come on their own with Auto. Each sheep that jumps lights another star. Try breathing in as a sheep leaps and out as it lands.

Look out for the little lambs, the occasional black sheep and, every fiftieth leap, a golden one. Set a goal, a sleep timer and the night sounds in settings.`;
