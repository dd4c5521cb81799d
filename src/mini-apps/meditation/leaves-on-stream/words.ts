/** Leaves go so many points a second, and the water's time runs so fast. */
export const STREAM_SPEEDS = {
  gentle: { label: 'Gentle', px: 24, water: 0.6 },
  slow: { label: 'Slow', px: 34, water: 0.85 },
  steady: { label: 'Steady', px: 50, water: 1.15 },
};
export type StreamSpeed = keyof typeof STREAM_SPEEDS;

const PHRASE = "I'm having the thought that ";

/** Puts a little distance between a thought and who thinks it. The word "I" keeps its capital. */
export function noticed(thought: string) {
  const [first = '', ...rest] = thought;
  return PHRASE + (/^I\b/.test(thought) ? thought : first.toLowerCase() + rest.join(''));
}

export const HELP = [
  'Leaves on a Stream comes from Acceptance and Commitment Therapy. It is practice in noticing a thought without being carried off by it.',
  'Picture yourself on the bank. Whenever a thought, a worry, an image or a feeling turns up, write a few words for it below and send them onto a leaf. The stream does the rest.',
  'There is nothing to push away and nothing to hurry. If a thought comes back, it simply gets another leaf. And if one has swept you along, come back to the bank and look at the water.',
  'What you write is never saved. The words are gone with their leaf, and only the number of leaves is counted.',
];
