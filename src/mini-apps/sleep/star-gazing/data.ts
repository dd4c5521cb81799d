/** Radians a second. */
export const SKY_SPEEDS = { still: 0, drift: (2 * Math.PI) / 1500, slow: (2 * Math.PI) / 600 };

export const ROTATIONS = [
  { value: 'still', label: 'Still' },
  { value: 'drift', label: 'Drift' },
  { value: 'slow', label: 'Slow turn' },
] as const;

/** By the colour class of a star. */
export const STAR_COLOUR_NAMES = ['blue-white', 'white', 'pale yellow', 'yellow', 'orange', 'red-orange'];

export const SKY_AMBIENTS = [
  { value: 'night-crickets', label: 'Crickets' },
  { value: 'space-drone', label: 'Deep space' },
  { value: 'wind', label: 'Breeze' },
  { value: 'none', label: 'Off' },
] as const;

export const SOUNDS = ['sparkle', ...Array.from({ length: 8 }, (_, note) => `chime-${note}`)];

export const HELP = `Lie back and watch the sky slowly turn. It opens roughly where tonight’s sky is overhead.

Drag to look around, pinch to zoom, and tap any bright star to learn its name, its constellation and a little of its story. Every star you tap is added to your collection.

Now and then a shooting star streaks past — tap it quickly to make a wish. Open the guide to fly to any constellation.`;
