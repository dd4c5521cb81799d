/** A day in the pond. Behind the header and below the scene lies its bank, in two greens. */
export const TIMES = [
  { value: 'day', label: 'Day', tint: undefined, ambient: 'forest-birds', volume: 0.16, bank: ['#536e3d', '#46623a'] },
  { value: 'dusk', label: 'Dusk', tint: '#FFC6A2', ambient: 'wind-chimes', volume: 0.16, bank: ['#535527', '#464c25'] },
  { value: 'night', label: 'Night', tint: '#4A5C94', ambient: 'night-crickets', volume: 0.3, bank: ['#182823', '#142322'] },
] as const;

export const COUNTS = [4, 6, 8, 10, 12].map((count) => ({ value: count, label: String(count) }));

export const SOUNDS = [
  { value: 'auto', label: 'Garden' },
  { value: 'stream', label: 'Stream' },
  { value: 'rain', label: 'Rain' },
  { value: 'off', label: 'Off' },
] as const;

export const PETALS = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

export const MODES = [
  {
    id: 'guide',
    icon: 'gesture-tap-hold',
    label: 'Guide',
    name: 'Guide the koi',
    scene: 'Koi pond. Hold a finger on the water and the koi follow it.',
    hint: ['Rest a finger on the water', 'The koi will come and follow'],
  },
  {
    id: 'feed',
    icon: 'grain',
    label: 'Feed',
    name: 'Feed the koi',
    scene: 'Koi pond. Tap to scatter food.',
    hint: ['Tap the water to scatter food', 'The koi will find it'],
  },
] as const;

export type Mode = (typeof MODES)[number];

export const HELP = `A quiet koi pond seen from above.

• Guide: rest a finger on the water and the koi drift over to follow it, circling when they arrive. Tap to make a ripple and they come to see what it was. A fast swipe startles them for a moment.
• Feed: tap to scatter a pinch of food. Every koi has a name and grows a little as it eats — see them all in settings.

Change the time of day, how many koi live here and the sounds in settings.`;
