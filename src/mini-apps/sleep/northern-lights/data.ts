import { PALETTES } from './sim';

export const COLOURS = PALETTES.map(({ label }, value) => ({ value, label }));

export const CHANGES = [
  { value: true, label: 'Slowly evolve' },
  { value: false, label: 'Stay' },
];

/** How bright the lights are. */
export const GLOW = { soft: 0.7, normal: 1, vivid: 1.35 };
export const GLOWS = [
  { value: 'soft', label: 'Soft' },
  { value: 'normal', label: 'Normal' },
  { value: 'vivid', label: 'Vivid' },
] as const;

/** How fast the scene's own time runs. */
export const SPEED = { calm: 0.5, slow: 1, lively: 1.8 };
export const SPEEDS = [
  { value: 'calm', label: 'Calm' },
  { value: 'slow', label: 'Slow' },
  { value: 'lively', label: 'Lively' },
] as const;

export const SNOWFALL = [
  { value: true, label: 'Snow' },
  { value: false, label: 'Clear' },
];

export const CHIMES = [
  { value: true, label: 'Chimes' },
  { value: false, label: 'Silent' },
];

export const NIGHT_SOUNDS = [
  { value: 'snow-wind', label: 'Winter wind' },
  { value: 'wind-chimes', label: 'Chimes' },
  { value: 'space-drone', label: 'Hum' },
  { value: 'none', label: 'Off' },
] as const;

export const HELP = `Watch the northern lights ripple over the mountains and their reflection in the still lake.

Touch the sky and drag slowly to bend the ribbons of light toward your finger — each part of the sky rings a chime. Tap the lake to send out ripples.

In settings you can pick the colours (or let them drift on their own), the brightness, the speed, snowfall and the sounds.`;
