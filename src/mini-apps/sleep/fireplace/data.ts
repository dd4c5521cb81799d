export const FLAME_CHOICES = [
  { value: 'classic', label: 'Classic' },
  { value: 'copper', label: 'Copper' },
  { value: 'twilight', label: 'Twilight' },
] as const;
export type FlameId = (typeof FLAME_CHOICES)[number]['value'];

export const TENDING = [
  { value: true, label: 'Auto-add logs' },
  { value: false, label: 'I’ll tend it' },
];

export const CRACKLES = [
  { value: true, label: 'On' },
  { value: false, label: 'Off' },
];

export const LOUDNESS = [
  { value: 0.35, label: 'Soft' },
  { value: 0.7, label: 'Medium' },
  { value: 1, label: 'Full' },
];

export const SOUNDS = ['whoosh', 'wood-place', 'swoosh', 'flame', 'crack', 'sizzle'];

export const HELP = `Sit back by a crackling fire. Tap the flames to poke them and send up a shower of sparks, or drag through the fire like a poker to stir it.

Logs slowly burn down to glowing embers. Add a log when it gets low — or turn on “Keep it going” and the fire tends itself. Tap the candles on the mantel to blow them out or light them again.`;
