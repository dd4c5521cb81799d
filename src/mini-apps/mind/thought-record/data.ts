/*
 * Holds the fixed wording of the thought record and the order of its steps, with no logic of its
 * own. `STEPS` drives the flow: its positions are what a draft stores, and its ids choose the body
 * of a step and decide whether it may be left empty. Trap and emotion names are stored and
 * compared as plain strings, so for them the wording is also the identity, and a changed spelling
 * is a change of data. The remaining lists and texts are prompts to read.
 */
import { NOT_YOUR_FAULT } from '../notYourFault';

/**
 * `colors` is a pair because the heading's gradient runs from the first to the second, corner to
 * corner.
 */
export type Step = { id: string; title: string; subtitle: string; icon: string; colors: readonly [string, string] };

/**
 * The order is the order of the screens, and a draft saves the index, not the id. With a new step
 * put in before 'evidence', a draft saved at index 4 would open one step earlier in the flow than
 * where it was left. Ids matter too: apart from 'distortions', 'evidence' and 'rerate', each is
 * also the name of a text field in the draft, which `canLeave` reads by id. 'rerate' has to stay
 * last, since its button saves and does not go on. `as const` keeps the ids as literals while
 * `satisfies` checks the shape.
 */
export const STEPS = [
  {
    id: 'situation',
    title: 'What happened?',
    subtitle: 'Just the facts — where you were, who was there, what happened.',
    icon: 'map-marker-outline',
    colors: ['#DCE7EC', '#B9CFD9'],
  },
  {
    id: 'thought',
    title: 'What went through your mind?',
    subtitle: 'Write the thought the way it sounded in your head.',
    icon: 'thought-bubble-outline',
    colors: ['#EAE0CF', '#D4C2A3'],
  },
  {
    id: 'emotion',
    title: 'How did it make you feel?',
    subtitle: 'Pick the strongest feeling and rate how intense it was.',
    icon: 'heart-outline',
    colors: ['#F2D6CC', '#E3AE9C'],
  },
  {
    id: 'distortions',
    title: 'Spot any thinking traps',
    subtitle: 'Tick any that fit. Most hard thoughts have one or two.',
    icon: 'magnify',
    colors: ['#F3E2B8', '#E5C77E'],
  },
  {
    id: 'evidence',
    title: 'Look at the evidence',
    subtitle: 'Like a fair judge: what supports the thought, and what does not?',
    icon: 'scale-balance',
    colors: ['#D5E6DA', '#A9CBB4'],
  },
  {
    id: 'balanced',
    title: 'A more balanced thought',
    subtitle: 'Not forced positivity — a fairer, kinder version that takes in all the evidence.',
    icon: 'scale-unbalanced',
    colors: ['#DDE8CC', '#B9D19C'],
  },
  {
    id: 'rerate',
    title: 'How do you feel now?',
    subtitle: 'Rate the same feeling again. Any shift counts.',
    icon: 'chart-bell-curve-cumulative',
    colors: ['#F1DCCB', '#DDB394'],
  },
] as const satisfies readonly Step[];

/**
 * Taken from the list, so adding a step widens the union by itself. Without `as const` above, it
 * would be plain `string`.
 */
export type StepId = (typeof STEPS)[number]['id'];

/** `name` is what saved records carry. */
export type Distortion = {
  /**
   * Must be unique and stable. If it is reworded, a draft that holds the old name shows that row
   * unticked, yet the old name still counts in the "selected" line.
   */
  name: string;
  /**
   * Gives way to a check mark while the trap is ticked.
   */
  icon: string;
  /**
   * Read out after the name as the checkbox label, as in “Labelling. One thing you did becomes who
   * you are.”, so it should stand as a sentence.
   */
  what: string;
  /**
   * Carries its own quotation marks; the row adds none.
   */
  example: string;
  /**
   * Printed straight after “Ask yourself: ”, so it has to read on from those words.
   */
  ask: string;
  /** For whom it is no trap. */
  caution?: string;
};

/**
 * Shown in this order, and the position also sets each row's place in the staggered entrance.
 * Ticks are stored by name, so reordering leaves saved ones intact. 'Blaming' alone has a caution;
 * a row without one leaves that line out.
 */
export const DISTORTIONS: readonly Distortion[] = [
  {
    name: 'All-or-nothing',
    icon: 'circle-half-full',
    what: 'It is either perfect or ruined, with nothing in between.',
    example: '“I missed one day, so the whole week is wasted.”',
    ask: 'What would a half-good version of this look like?',
  },
  {
    name: 'Overgeneralising',
    icon: 'repeat',
    what: 'One bad moment becomes proof of how it always goes.',
    example: '“That date was awkward. I’ll never meet anyone.”',
    ask: 'When did it go differently, even once?',
  },
  {
    name: 'Mental filter',
    icon: 'filter-outline',
    what: 'The one thing that hurt hides everything else.',
    example: '“Nine people liked it, but Priya looked bored.”',
    ask: 'What else happened that I have left out?',
  },
  {
    name: 'Discounting the positive',
    icon: 'minus-circle-outline',
    what: 'Whatever went well is explained away.',
    example: '“They only said thank you to be polite.”',
    ask: 'Would I wave this away if a friend had done it?',
  },
  {
    name: 'Mind reading',
    icon: 'head-question-outline',
    what: 'You are sure what others think, and nobody has said it.',
    example: '“She hasn’t replied. I must have annoyed her.”',
    ask: 'What else could explain it?',
  },
  {
    name: 'Fortune telling',
    icon: 'crystal-ball',
    what: 'A bad ending feels as if it had already happened.',
    example: '“I’ll go blank in the interview.”',
    ask: 'How did it turn out the last time I was this sure?',
  },
  {
    name: 'Catastrophising',
    icon: 'weather-lightning',
    what: 'A small problem runs on to the worst one in a few steps.',
    example: '“If I’m late again, they’ll fire me and I’ll lose the flat.”',
    ask: 'What is most likely, and what would I do then?',
  },
  {
    name: 'Emotional reasoning',
    icon: 'heart-pulse',
    what: 'A strong feeling is taken for a fact.',
    example: '“I feel guilty, so I must have done something wrong.”',
    ask: 'What would I say about this on a calmer day?',
  },
  {
    name: '“Should” statements',
    icon: 'gavel',
    what: 'Rules for yourself or others that leave no room.',
    example: '“I should be over this by now.”',
    ask: 'Whose rule is this, and is it a fair one?',
  },
  {
    name: 'Labelling',
    icon: 'tag-outline',
    what: 'One thing you did becomes who you are.',
    example: '“I forgot her birthday. I’m a terrible friend.”',
    ask: 'What did I do, if I say it without calling myself names?',
  },
  {
    name: 'Personalising',
    icon: 'account-arrow-left-outline',
    what: 'You take the blame for what was never all yours.',
    example: '“Dad’s in a mood. It must be something I said.”',
    ask: 'What else had a part in this?',
  },
  {
    name: 'Blaming',
    icon: 'account-arrow-right-outline',
    what: 'All of it is put on someone else, and nothing is left for you to change.',
    example: '“If he had been on time, my day wouldn’t be ruined.”',
    ask: 'Which small part of this is in my hands?',
    caution: NOT_YOUR_FAULT,
  },
];

/**
 * `hasOwnEmotion` compares with exact case, so 'Sad' is one of these and 'sad' counts as the
 * person's own word. Taking a name out turns a draft that holds it into one with a feeling of its
 * own.
 */
export const EMOTIONS: readonly string[] = [
  'Anxious',
  'Sad',
  'Angry',
  'Ashamed',
  'Guilty',
  'Hurt',
  'Lonely',
  'Frustrated',
  'Afraid',
  'Embarrassed',
  'Jealous',
  'Hopeless',
  'Overwhelmed',
  'Disappointed',
  'Irritated',
  'Stressed',
];

/** One day in one life, told through the steps. */
export const EXAMPLES = {
  situation: 'e.g. My manager walked past my desk this morning and didn’t say hello.',
  thought: 'e.g. “She’s seen the mistake in my report. I’m going to lose this job.”',
  balanced: 'e.g. “She may have had her mind on something else. If there is a mistake, I can put it right.”',
};

export const EVIDENCE_QS: readonly string[] = [
  'What did I see or hear, and what did I guess?',
  'Was there a time when this wasn’t true?',
  'What would a friend point out to me?',
  'Which part of the story have I left out?',
];

export const BALANCED_QS: readonly string[] = [
  'What would I say to a friend who thought this?',
  'What is true on both sides?',
  'How will I see this in a month?',
  'What is fair to me, and to the others?',
];

/**
 * The … is part of the text. `withStarter` appends a starter unchanged and doesn't strip the dots.
 */
export const STARTERS: readonly string[] = [
  'Even though …, it is also true that …',
  'The most likely outcome is …',
  'I can cope with this by …',
  'A kinder way to see it is …',
];

/**
 * A template string, so its line breaks and blank lines are part of the text. The seven numbered
 * lines follow `STEPS` by hand: a step that is added, dropped or moved has to be changed here as
 * well.
 */
export const HELP = `A thought record is a core tool of cognitive behavioural therapy (CBT). It slows a painful thought down, so that you can hold it up against the facts.

1. Say what happened.
2. Write down the thought, just as it came.
3. Name the feeling and how strong it is.
4. Look for thinking traps.
5. Weigh the evidence on both sides.
6. Find words that are fairer.
7. Rate the feeling again.

Everything is saved while you write, so you can stop at any step and come back later. Finished records are kept in your Journal and stay on this device.

If you are in crisis or don’t feel safe, please don’t stay alone with it: reach out to someone you trust, or ring a local helpline now.`;
