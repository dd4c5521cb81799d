export const VIEWS = [
  { value: 'city', label: 'Old town' },
  { value: 'harbour', label: 'Seaside' },
  { value: 'woods', label: 'Woods' },
] as const;

export const RAINS = [
  { value: 0, label: 'Drizzle', sound: 'rain', volume: 0.42 },
  { value: 1, label: 'Rain', sound: 'rain-roof', volume: 0.5 },
  { value: 2, label: 'Downpour', sound: 'heavy-rain', volume: 0.55 },
] as const;
export const THUNDERSTORM = { sound: 'thunderstorm', volume: 0.5 } as const;

export const CATS = [
  { value: 'ginger', label: 'Ginger' },
  { value: 'grey', label: 'Grey' },
  { value: 'black', label: 'Black' },
  { value: 'calico', label: 'Calico' },
] as const;

export type ViewName = (typeof VIEWS)[number]['value'];
export type CatName = (typeof CATS)[number]['value'];

/** In minutes. */
export const TIMERS = [
  { value: 0, label: 'Off' },
  { value: 15, label: '15 min' },
  { value: 30, label: '30 min' },
  { value: 60, label: '1 hour' },
];

export const SOUNDS = ['thud', 'pour', 'click-soft', 'brush', 'squish'];

export const HELP = `A rainy night, a warm lamp and a sleeping cat.

• Drag across the glass to wipe away the condensation — it slowly mists back over.
• Tap the cat to hear it purr.
• Tap the mug to warm your tea (it cools over a few minutes).
• Tap the lamp, or the bulb button above, to switch it on or off.

In settings: the view outside, how hard it rains, distant thunder, fairy lights, the cat’s coat, a ticking clock and a sleep timer that fades the sound out.`;
