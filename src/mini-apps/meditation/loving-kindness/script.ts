import type { GuidedStep } from '../guided/plan';

/** Whom the wishes of three of the circles are for. */
export type Person = 'loved' | 'neutral' | 'difficult';

/** Stands in the script where no name was given. */
export const DEFAULT_NAMES: Readonly<Record<Person, string>> = {
  loved: 'someone you love',
  neutral: 'someone you barely know',
  difficult: 'someone you find difficult',
};

/** The kinds "c0" to "c4" are the circles, from the innermost; before a person's circle the user may say who it is. */
export const LOVING_KINDNESS: readonly GuidedStep[] = [
  {
    title: 'Settling',
    kind: 'open',
    bell: 'bowl-strike',
    weight: 0.8,
    lines: [
      'Sit or lie comfortably, and let your breath slow down in its own time.',
      'In your chest, picture a small, warm light. Each breath in makes it brighter.',
    ],
    extra: ['You don’t have to feel anything special. It is enough to mean well.'],
  },
  {
    title: 'Yourself',
    kind: 'c0',
    bell: 'bell-soft',
    lines: [
      'Lay a hand on your heart. The first wishes are for you.',
      'May I be safe.',
      'May I be happy.',
      'May I be healthy and strong.',
      'May I live with ease.',
    ],
    extra: ['If this feels strange, that is all right. You are allowed to be on your own side.'],
  },
  {
    title: 'Someone you love',
    kind: 'ask-loved',
    wait: true,
    lines: ['Who makes you smile? A friend, a child, a grandparent, a pet.'],
  },
  {
    title: '{loved}',
    kind: 'c1',
    bell: 'bell-soft',
    lines: [
      'Picture {loved}, close by and at peace.',
      'May you be safe.',
      'May you be happy.',
      'May you be healthy and strong.',
      'May you live with ease.',
    ],
    extra: ['Imagine these wishes arriving, like sunlight on a face.'],
  },
  {
    title: 'Someone neutral',
    kind: 'ask-neutral',
    wait: true,
    lines: ['Who do you often see, but hardly know? A neighbour, a cashier, somebody on the bus.'],
  },
  {
    title: '{neutral}',
    kind: 'c2',
    bell: 'bell-soft',
    lines: [
      'Picture {neutral}, with worries and hopes like yours.',
      'May you be safe.',
      'May you be happy.',
      'May you be healthy and strong.',
      'May you live with ease.',
    ],
    extra: ['They will never hear of this. It changes how you look at strangers.'],
  },
  {
    title: 'Someone difficult',
    kind: 'ask-difficult',
    wait: true,
    lines: ['Who gets on your nerves? Start small: a grumpy colleague, not the person who hurt you most.'],
  },
  {
    title: '{difficult}',
    kind: 'c3',
    bell: 'bell-soft',
    lines: [
      'Picture {difficult}, as far away as you like.',
      'May you be safe.',
      'May you be happy.',
      'May you be free from what weighs on you.',
      'May you live with ease.',
    ],
    extra: ['You are not excusing anything. You only put the anger down for a moment.'],
  },
  {
    title: 'All beings',
    kind: 'c4',
    bell: 'bell-soft',
    weight: 1.2,
    lines: [
      'Let the light spread: over your street, the town, the sea, to everyone alive.',
      'May all beings be safe.',
      'May all beings be happy.',
      'May all beings be healthy and strong.',
      'May all beings live with ease.',
    ],
    extra: ['Near and far, large and tiny. You are one of them.'],
  },
  {
    title: 'Resting',
    kind: 'close',
    bell: 'bowl-strike',
    weight: 0.8,
    lines: ['Let the words fade now, and rest in whatever warmth is here.', 'Take some of it with you into your day.'],
  },
];

/** The circles of people, and the rest that follows them. */
export const CIRCLES = 5;

/** Which circle is reached at a step. A question before a circle still belongs to the one before it. */
export function circleAt(steps: readonly Pick<GuidedStep, 'kind'>[], index: number) {
  for (const { kind = '' } of steps.slice(0, index + 1).reverse()) {
    if (kind === 'close') return CIRCLES;
    if (/^c\d$/.test(kind)) return Number(kind[1]);
  }
  return 0;
}
