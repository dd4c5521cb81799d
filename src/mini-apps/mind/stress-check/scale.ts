/**
 * Holds the questions, the answers and the bands, and turns answers into a score and a score into
 * a band. An answer is a place in ANSWERS; `points` turns it over for reversed items, `scoreOf`
 * adds the points up, and `bandOf` finds the band for the sum. Answers belong to items by position
 * alone, so a new order of ITEMS or ANSWERS changes what a list of answers means.
 */
export type StressItem = {
  /** Goes on after "In the last month, how often have you…". */
  text: string;
  /**
   * Must differ from item to item, as the result view uses it as the key of a list.
   */
  theme: string;
  /** Whether it asks for something good: then "Never" earns the most points. */
  reverse?: true;
  /** What may help with the theme. */
  tip: string;
};

/** The questions of this check. Their places are what a half-finished one keeps. */
export const ITEMS: readonly StressItem[] = [
  {
    text: 'had your plans changed by something that came out of the blue?',
    theme: 'Unexpected events',
    tip: 'Leave a little room in the day: ten free minutes between two plans can catch what you didn’t see coming.',
  },
  {
    text: 'had the sense that your days were being decided for you?',
    theme: 'Sense of control',
    tip: 'Draw a circle. Write inside it what you can influence this week, and leave the rest outside.',
  },
  {
    text: 'noticed that you were tense, jumpy or on edge?',
    theme: 'Nervousness',
    tip: 'Make the out-breath longer than the in-breath: in for 4, out for 6, for two minutes.',
  },
  {
    text: 'trusted yourself to find a way through a problem?',
    theme: 'Confidence',
    reverse: true,
    tip: 'Think of one hard thing that you have come through already. What helped you then?',
  },
  {
    text: 'ended a day thinking that it had gone quite well?',
    theme: 'Things going well',
    reverse: true,
    tip: 'Each evening, write down three small things that went okay. They count, however small.',
  },
  {
    text: 'had more to do than would fit into your day?',
    theme: 'Workload',
    tip: 'Pick the one task that matters most today, and allow yourself to put one other off.',
  },
  {
    text: 'let a small annoyance go before it spoiled your mood?',
    theme: 'Irritations',
    reverse: true,
    tip: 'Take one breath before you answer, and quietly say to yourself what is bothering you.',
  },
  {
    text: 'known what came next, and felt ready for it?',
    theme: 'On top of things',
    reverse: true,
    tip: 'Take five minutes to write down everything that is still open. Then circle two things to start with.',
  },
  {
    text: 'been furious about something that wasn’t in your hands?',
    theme: 'Anger at the uncontrollable',
    tip: 'Give the energy somewhere to go: a brisk walk, a few star jumps, or shaking out your arms.',
  },
  {
    text: 'had new worries arrive before the old ones were settled?',
    theme: 'Things piling up',
    tip: 'Shrink the pile to the next tiny step. If it has felt heavy for a while, share it with someone you trust.',
  },
];

/**
 * Runs from the rarest to the most frequent, because the place itself is the number of points on a
 * plain question.
 */
export const ANSWERS = ['Never', 'Almost never', 'Sometimes', 'Fairly often', 'Very often'] as const;
const MOST_POINTS = ANSWERS.length - 1;
/**
 * Ten items with up to 4 points each make 40. The chart and the dial scale by this, so the last
 * band has to end here.
 */
export const MAX = ITEMS.length * MOST_POINTS;

/**
 * "Almost never" is place 1: it earns 1 on a plain question and 4 - 1 = 3 on a reversed one.
 * `item` must be a place in ITEMS.
 */
export const points = (item: number, answer: number) => (ITEMS[item].reverse ? MOST_POINTS - answer : answer);

/** From a place in `ANSWERS` for each item. */
export const scoreOf = (answers: readonly number[]) => answers.reduce((sum, answer, item) => sum + points(item, answer), 0);

export type Band = {
  key: 'low' | 'moderate' | 'high';
  /**
   * The first word has to make sense alone, since `shortName` cuts the label at the first space.
   */
  label: string;
  color: string;
  /** The scores that belong to it, both included. */
  from: number;
  /**
   * The next band starts at the whole number after it. The chart and the dial add half a score
   * here to find the shared edge.
   */
  to: number;
  summary: string;
  /**
   * Used as keys in the result view, so no idea may appear twice in a band.
   */
  ideas: readonly string[];
};

/**
 * Ordered from low to high without gaps or overlaps. `bandOf` takes the first that fits, and the
 * chart and the dial treat the first and the last as the ends of the scale.
 */
export const BANDS: readonly Band[] = [
  {
    key: 'low',
    label: 'Low stress',
    color: '#8DBF94',
    from: 0,
    to: 13,
    summary: 'This sounds like a month that you could manage. Keep hold of what helps you: sleep, people, your routines.',
    ideas: [
      'Keep one small thing that steadies you each day, like a stretch in the morning or a walk in the evening.',
      'Write down what is working right now. You can come back to it when life gets busier.',
      'A steady time is a good one to begin a habit that you want to keep.',
    ],
  },
  {
    key: 'moderate',
    label: 'Moderate stress',
    color: '#E7C26A',
    from: 14,
    to: 26,
    summary: 'You have been carrying a fair load, as many people do. Small pauses help, if they come often.',
    ideas: [
      'Breathe slowly for two minutes, two or three times a day.',
      'Protect your sleep: wind down at the same time each evening, and put screens away a little earlier.',
      'Move a little every day. A ten-minute walk is enough.',
      'Talk it through with someone you trust.',
    ],
  },
  {
    key: 'high',
    label: 'High stress',
    color: '#E29676',
    from: 27,
    to: 40,
    summary: 'This sounds like a really hard month. You don’t have to carry it alone.',
    ideas: [
      'Please think about talking to a doctor, a counsellor or a support line. You don’t have to wait until it gets worse.',
      'Ask less of yourself for a while. Rest is not lost time.',
      'Lean on one person this week. A short message is enough to begin.',
      'When it gets too much, feel your feet on the floor, take five slow breaths and name three things you can see.',
    ],
  },
];

/**
 * Looks only at the upper ends, which is enough while the bands are in order: 13 is still low, and
 * 14 fails there and stops at moderate. A score above the last end falls back to the highest band,
 * so there is a band for any number.
 */
export const bandOf = (score: number) => BANDS.find(({ to }) => score <= to) ?? BANDS[BANDS.length - 1];

/** "Low", for where there is little room. */
export const shortName = ({ label }: Band) => label.split(' ')[0];
