export const HELP = `A little tank to watch as you wind down. The small fish swim together in shoals; the bigger ones wander on their own.

Tap the water to sprinkle food and watch the hungry ones come to nibble. Tap right on a fish to see who it is. Swish a finger through the water to make a current — the fish dart aside and the plants sway.

Use the fish button to choose who lives in your tank, and settings for the lighting and sounds.`;

export const TANK_LIGHTS = [
  { value: 'day', label: 'Day' },
  { value: 'dusk', label: 'Dusk' },
  { value: 'moon', label: 'Moonlight' },
] as const;

export const WATER_SOUNDS = [
  { value: 'underwater', label: 'Underwater' },
  { value: 'stream', label: 'Filter' },
  { value: 'rain', label: 'Rain' },
  { value: 'none', label: 'Off' },
] as const;

export const SOUNDS = ['bubble', 'drop', 'pop-soft'];
