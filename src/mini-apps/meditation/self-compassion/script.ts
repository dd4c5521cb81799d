/*
 * Holds the words of the practice as plain data: the phrases on offer and the steps in their
 * order. Each move is a pair, a waiting step that asks for the words and then a step that speaks
 * them, so a key such as `{p1}` appears only after its question. The `kind` strings are a
 * contract: the screen looks up the input for a step by them, and the art looks up how much of the
 * light to show. A renamed kind has to be changed in those tables too.
 */
import type { GuidedStep } from '../guided/plan';

/** The three moves: mindfulness, common humanity and self-kindness. */
export type Move = 'p1' | 'p2' | 'p3';

/**
 * The first phrase of each list is also its default, so a new order changes what is said when
 * nothing was chosen. Choices are stored as text, not as positions: after a phrase is reworded, a
 * record that holds the old words still speaks them, but no option is marked. Within a list the
 * phrases must differ, because the picker uses them as React keys.
 */
export const OPTIONS: Readonly<Record<Move, readonly string[]>> = {
  p1: ['This is a painful moment.', 'This hurts.', 'This is hard right now.', 'What I feel is stress.'],
  p2: [
    'Other people feel this way too.',
    'Suffering is a part of life.',
    'I am not the only one who struggles.',
    'Everybody has moments like this one.',
  ],
  p3: [
    'May I be kind to myself.',
    'May I give myself the compassion I need.',
    'May I accept myself as I am.',
    'May I be patient with myself.',
    'May I forgive myself.',
  ],
};

/**
 * These fill a new record and stand in wherever the words of a move are blank. If “  ” is stored
 * for `p1`, `phraseOf` trims it to nothing and gives “This is a painful moment.” instead, so a
 * line never has empty quotes.
 */
export const DEFAULT_PHRASES: Readonly<Record<Move, string>> = { p1: OPTIONS.p1[0], p2: OPTIONS.p2[0], p3: OPTIONS.p3[0] };

/** Before each move the user chooses its words, which then stand in the place of their key. */
export const SELF_COMPASSION: readonly GuidedStep[] = [
  {
    title: 'Arriving',
    kind: 'open',
    bell: 'bowl-strike',
    weight: 0.8,
    lines: [
      'Sit or lie down, however it is comfortable. These few minutes are yours.',
      'Think of something hard. Not the hardest thing in your life: a smaller one will do.',
      'Where in your body is it? A tight throat, a heavy chest, a knot in the belly?',
    ],
  },
  {
    title: 'What’s hard right now?',
    kind: 'ask-situation',
    wait: true,
    lines: ['Name it in a few words, if you like. Only you will see them.'],
  },
  { title: '1 · Mindfulness', kind: 'ask-p1', wait: true, lines: ['Which words fit this moment?'] },
  {
    title: '1 · Mindfulness',
    kind: 'mind',
    bell: 'bell-soft',
    lines: [
      'Say it slowly, in your mind: “{p1}”',
      'That is mindfulness: seeing the pain as it is, no smaller and no bigger.',
      'Go back to the place in your body where you felt it. Breathe there, gently.',
    ],
    extra: ['There is nothing to solve just now.'],
  },
  { title: '2 · Common humanity', kind: 'ask-p2', wait: true, lines: ['Which words remind you that you are not alone?'] },
  {
    title: '2 · Common humanity',
    kind: 'human',
    bell: 'bell-soft',
    lines: [
      'Tell yourself: “{p2}”',
      'All over the world, people know something like this feeling.',
      'To struggle does not mean that something is wrong. It means you are human.',
    ],
    extra: ['Picture some of the others who hurt today: in a kitchen, on a train, awake in bed. Any of them would understand.'],
  },
  { title: '3 · Self-kindness', kind: 'ask-p3', wait: true, lines: ['What would you most like to hear?'] },
  {
    title: '3 · Self-kindness',
    kind: 'kind',
    bell: 'bell-soft',
    weight: 1.3,
    lines: [
      'Place both hands on your heart. Feel their warmth, and the breath below them.',
      'Now say: “{p3}”',
      'Use the voice that you would have for a dear friend.',
      'And once more, as slowly as you like: “{p3}”',
    ],
    extra: ['If it doesn’t feel true yet, that is fine. Wishing to be kind to yourself is already kindness.'],
  },
  {
    title: 'Resting',
    kind: 'close',
    bell: 'bowl-strike',
    weight: 0.7,
    lines: ['Let the words go now, and rest for a moment.', 'You can always come back: this hurts, others know it too, may I be kind.'],
  },
];
