/**
 * Holds the themes that a minute can have, each with its three prompts, and the help text. The id
 * is what gets saved as the user's choice, so changing one sends those who picked it back to the
 * first theme, and "daily" must stay free because it stands for the theme of the day.
 */
export type MinuteTheme = {
  id: string;
  label: string;
  /** One for each twenty seconds. */
  prompts: readonly [string, string, string];
};

/**
 * Order and length matter: the daily theme is picked by the remainder of a seed, so adding or
 * moving one changes which theme a day gets.
 */
export const MINUTE_THEMES: readonly MinuteTheme[] = [
  {
    id: 'arrive',
    label: 'Arrive',
    prompts: ['Feel both feet on the ground.', 'Unclench your hands and your jaw.', 'Make your next breath out a little longer.'],
  },
  {
    id: 'breath',
    label: 'Breath',
    prompts: ['Follow your breath all the way in.', 'Now go with it, right to its end.', 'Let the next one come by itself.'],
  },
  {
    id: 'senses',
    label: 'Senses',
    prompts: ['What catches the light around you?', 'Which sound is the farthest away?', 'Where does the ground hold you up?'],
  },
  {
    id: 'kindness',
    label: 'Kindness',
    prompts: ['Rest a hand on your heart.', 'Wish yourself a little ease today.', 'Now give someone else the same wish.'],
  },
  {
    id: 'release',
    label: 'Release',
    prompts: ['Where are you still holding on?', 'Send a slow breath to that place.', 'Let it loosen as the air leaves.'],
  },
  {
    id: 'gratitude',
    label: 'Gratitude',
    prompts: ['Think of one small good thing.', 'Stay with it a moment longer.', 'Let a smile begin somewhere inside.'],
  },
  {
    id: 'present',
    label: 'Now',
    prompts: ['Where are you, right now?', 'What is happening around you?', 'Come back to this one breath.'],
  },
];

/**
 * Six times a minute follows from BREATH_SECS: 60 / 10 = 6.
 */
export const HELP = `A single minute can help you to begin again.

Press “Begin my minute” and follow the ring as it fills. The glow in its middle swells and settles about six times a minute: breathe along with it, if you like.

Three short prompts come, one every twenty seconds. A singing bowl marks the end.

One minute a day builds your streak. Today’s prompts change every day, or you pick a theme that you need.`;
