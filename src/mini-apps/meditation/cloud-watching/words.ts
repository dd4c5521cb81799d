/**
 * Holds the wind choices and the help texts; Wind is derived from the value fields, which needs
 * the as const, and useSky glides to the rate, where 0.5 is half of breeze.
 */
export const WINDS = [
  { value: 'still', label: 'Still', rate: 0.5 },
  { value: 'breeze', label: 'Breeze', rate: 1 },
  { value: 'windy', label: 'Windy', rate: 1.9 },
] as const;
export type Wind = (typeof WINDS)[number]['value'];

export const HELP = [
  'Lie back and look up. The clouds drift by on their own, and there is nothing you have to do.',
  'When a thought comes, write it below and tap any cloud to give it away. The arrow chooses the nearest cloud for you. Your words ride along for a moment, and then they slowly dissolve together with their cloud.',
  'It is a way to see a thought without holding on to it. The sun button turns day to dusk and back, and the settings have the wind.',
];
