/*
 * Holds the words of a noting sit as plain data: one guided step and two explaining texts. The
 * step names no `secs`, so one script can serve sits of different lengths. Its lines are in order:
 * the first settles the attention and the last announces the end, so new lines belong between
 * them.
 */
import type { GuidedStep } from '../guided/plan';

/** One step as long as the whole sit: its lines share the time. */
export const NOTING_SCRIPT: readonly GuidedStep[] = [
  {
    title: 'Noting',
    bell: 'bowl-strike',
    lines: [
      'Rest your attention on your breath, where you feel it most clearly.',
      'When something pulls you away, tap what it was. Then come back.',
      'Whatever turns up, you don’t have to judge it.',
      'One light tap is enough. You can leave the rest unexplored.',
      'Sounds come and go on their own. Let them.',
      'A busy mind is no problem. Every note is a moment of waking up.',
      'After each tap there is a small gap of quiet. Notice it.',
      'Let your body be soft, and your attention wide open.',
      'Your sit is nearly over. Stay for these last few breaths.',
    ],
  },
];

export const ABOUT =
  'Sit with your breath and notice where your mind goes. Tap a label each time, without judging, and watch the bubbles drift away.';

/**
 * The blank line inside the template literal is part of the text and parts its paragraphs.
 */
export const HELP = `Noting is a mindfulness technique. Rest your attention on your breath. Whenever your mind wanders, notice where it went and tap the label that fits: Thinking, Feeling, Hearing, Planning, Remembering or Body. Then return to your breath.

There are no right or wrong answers, and there is no score. A bubble floats up for each note and drifts away, just as the thought does. At the end you see a picture of what your mind did.`;
