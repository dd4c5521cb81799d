/*
 * Holds the twelve traps of the deck and the sixty thoughts that the quiz draws from. The order of
 * DISTORTIONS leads: the lookup by id is made from it, and the thoughts are numbered by walking
 * through it. A trap's id ties its card, its thoughts and its quiz score together. Saved records
 * keep ids, thought numbers and the place of the open card, so ids and order are part of the saved
 * format, while wording is not. The lists are built once, as the module loads, each after the one
 * it reads.
 */
import { NOT_YOUR_FAULT } from '../notYourFault';

/**
 * One card. The tuple types make an entry with two or four questions fail to compile, but lengths
 * and punctuation are held only by the tests, which also want all 36 questions to differ. The
 * place of an entry in the deck matters as well as its fields: paintMedal picks the picture by
 * index, so a trap that moves needs its vignette moved with it, and its five thoughts get new
 * numbers.
 */
export type ThinkingTrap = {
  /**
   * The key that the rest hangs on: THOUGHTS is read by it, each thought carries it as d, and
   * records keep it in “learned” and “acc”. Renamed here alone, it finds no thoughts, and the
   * module throws while loading. Renamed in both places, it still loses its saved score, because
   * booked starts an id it doesn't know at [0, 0]. It has to be unique, since a second trap with
   * the same id would replace the first in BY_ID.
   */
  id: string;
  /**
   * Wording only. Scores, answers and thoughts go by the id, so a name can change without touching
   * a saved record: “discounting” goes by “Discounting the Positive”. The tests set no length for
   * it, so a longer one has to be tried on the card.
   */
  name: string;
  /**
   * A gloss in a few words and without a full stop, unlike the definition in “what”. No test
   * measures it; the longest so far, “Name-calling yourself or others”, has 31 characters.
   */
  short: string;
  /**
   * A plain string to the compiler, so a misspelt icon name still compiles. paintMedal takes no
   * icon: it leaves the middle of its disc free, inside a ring drawn 6 within the edge, so another
   * icon needs no change there.
   */
  icon: string;
  /** The card's paper, from its lighter to its deeper tone. */
  colors: readonly [string, string];
  /**
   * A dark tone against the pale paper. The letterpress in paintMedal draws each line twice, first
   * in '#FFFFFF' for the lit lip and then in the ink, and tells the two passes apart by comparing
   * the colour with the ink. An ink written as '#FFFFFF' would make both look like the ink pass,
   * and the lip would lose its own strength.
   */
  ink: string;
  /**
   * The definition, from 75 to 127 characters. The tests want it to open with a capitalised word
   * in “-ing”, as in “Making a rule of…”, and to end with a full stop, so all twelve read as
   * answers to the same question.
   */
  what: string;
  /**
   * A thought for the card alone: it has no number, and dealRound never draws it. Its curly quotes
   * belong to the text and count towards the 31 to 67 characters, whereas the thoughts of the quiz
   * may not open with one.
   */
  example: string;
  /** Three questions to put to such a thought. */
  ask: readonly [string, string, string];
  /**
   * The tip, from 58 to 87 characters. It may end with a full stop or with a closing curly quote,
   * because some tips finish on a quoted sentence, such as “It wasn’t my best day, and some of it
   * was good.”
   */
  reframe: string;
  /** For whom it is no trap. */
  caution?: string;
};

/** In the order of the deck. */
export const DISTORTIONS: readonly ThinkingTrap[] = [
  {
    id: 'all-or-nothing',
    name: 'All-or-Nothing',
    short: 'Black-and-white thinking',
    icon: 'contrast-circle',
    colors: ['#E6E1D4', '#CFC6B2'],
    ink: '#3F3A2C',
    what: 'Sorting things into perfect and worthless, so that anything short of the best counts as a failure.',
    example: '“One wrong chord, so the song is ruined.”',
    ask: ['Where is it on a scale from 0 to 10?', 'Which part of it did work?', 'Would I judge a friend so strictly?'],
    reframe: 'Put “and” where “but” was: “It wasn’t my best day, and some of it was good.”',
  },
  {
    id: 'overgeneralizing',
    name: 'Overgeneralizing',
    short: 'One event becomes “always”',
    icon: 'repeat-variant',
    colors: ['#D9E6EE', '#B6CCDB'],
    ink: '#244A66',
    what: 'Making a rule of one thing that went wrong, with words like “always”, “never” and “nobody”.',
    example: '“Another no. Nobody will ever hire me.”',
    ask: ['How often has this really happened?', 'When did it go another way?', 'Is it “always”, or is it “this time”?'],
    reframe: 'Count instead of judging: “That’s the second time this month”, not “always”.',
  },
  {
    id: 'mental-filter',
    name: 'Mental Filter',
    short: 'Only noticing the negative',
    icon: 'filter-variant',
    colors: ['#D9EBE2', '#B3D3C3'],
    ink: '#245E4D',
    what: 'Looking at the one bad part for so long that everything else drops out of the picture.',
    example: '“All I remember is the word I stumbled over.”',
    ask: ['What else happened that day?', 'What would someone beside me have seen?', 'How big is this part of the whole?'],
    reframe: 'Let the bad part stand, and write two other things beside it that are just as true.',
  },
  {
    id: 'discounting',
    name: 'Discounting the Positive',
    short: '“That doesn’t count”',
    icon: 'thumb-down-outline',
    colors: ['#F4E0D2', '#E5BFA6'],
    ink: '#8A4626',
    what: 'Explaining away whatever goes well, as if praise and small wins were only luck or good manners.',
    example: '“Anyone could have passed that test.”',
    ask: ['What did I do to make it happen?', 'Would I say that to a friend?', 'What if they simply meant it?'],
    reframe: 'Let it count for one minute. Say “thank you”, and add nothing after it.',
  },
  {
    id: 'mind-reading',
    name: 'Mind Reading',
    short: 'Assuming what others think',
    icon: 'head-question-outline',
    colors: ['#F1DCD8', '#DDB2AB'],
    ink: '#7E3A35',
    what: 'Being sure what someone thinks of you, when all you have is a look, a pause or a short reply.',
    example: '“He yawned. I must be boring him.”',
    ask: ['What did I actually see or hear?', 'What else may be on their mind?', 'Could I simply ask them?'],
    reframe: 'Call it a guess: “I’m guessing that she’s cross.” Then find two other reasons.',
  },
  {
    id: 'fortune-telling',
    name: 'Fortune Telling',
    short: 'Predicting the worst',
    icon: 'crystal-ball',
    colors: ['#DCE2EC', '#B9C4D6'],
    ink: '#34445E',
    what: 'Filling in the story of how things will turn out, and taking it for a fact.',
    example: '“I’ll freeze, and everyone will notice.”',
    ask: ['What has happened before?', 'What else could happen?', 'Could I cope if it did?'],
    reframe: 'Say “I don’t know yet”, and prepare one small thing that helps either way.',
  },
  {
    id: 'catastrophizing',
    name: 'Catastrophizing',
    short: 'Blowing it out of proportion',
    icon: 'weather-lightning',
    colors: ['#F5EACB', '#E6D196'],
    ink: '#7A5A12',
    what: 'Running on from one worry to the next, until a small problem has become the end of everything.',
    example: '“There’s a typo in it. They’ll drop me for this.”',
    ask: ['What is the most likely outcome?', 'If it went badly, what would I do first?', 'Will this matter in a month?'],
    reframe: 'Think of the worst, the best and the most likely ending. Plan for the last one.',
  },
  {
    id: 'emotional-reasoning',
    name: 'Emotional Reasoning',
    short: '“I feel it, so it’s true”',
    icon: 'heart-pulse',
    colors: ['#F3DADA', '#E0B4B1'],
    ink: '#8E3638',
    what: 'Treating a feeling as proof, as though fear always meant danger and guilt always meant a wrong.',
    example: '“I feel stupid, so I must be stupid.”',
    ask: [
      'What do I know, apart from the feeling?',
      'How will this look after a night’s sleep?',
      'Have I felt this before and been wrong?',
    ],
    reframe: 'Put “I’m having the feeling that…” before the thought, and read it again.',
  },
  {
    id: 'should-statements',
    name: 'Should Statements',
    short: 'Rigid rules for life',
    icon: 'gavel',
    colors: ['#E3ECD5', '#C3D6A8'],
    ink: '#4A6822',
    what: 'Holding yourself and others to rules of “should” and “must”, and feeling guilty or cross when they break.',
    example: '“I should be able to do this on my own.”',
    ask: ['Where does this rule come from?', 'What if I bend it, just for today?', 'Would I ask this of someone I love?'],
    reframe: 'Try “I’d like to” in place of “I should”, and see whether it is still true.',
  },
  {
    id: 'labeling',
    name: 'Labeling',
    short: 'Name-calling yourself or others',
    icon: 'tag-outline',
    colors: ['#D9EBEF', '#B1D3DB'],
    ink: '#22606F',
    what: 'Turning one act into a name for the whole person, as if a mistake could say who somebody is.',
    example: '“I’ve lost my keys again. I’m such an idiot.”',
    ask: ['What exactly happened?', 'Does this word fit every day of my life?', 'What would a kind witness call it?'],
    reframe: 'Say what was done, not who did it: “I forgot a call”, not “I’m useless”.',
  },
  {
    id: 'personalization',
    name: 'Personalization',
    short: 'Taking too much blame',
    icon: 'account-alert-outline',
    colors: ['#EAE2D6', '#D3C3AC'],
    ink: '#5C4630',
    what: 'Taking things for your own fault, although they had many causes and most were never in your hands.',
    example: '“They left early. My party must have been dull.”',
    ask: ['What else played a part in this?', 'How much of it could I control?', 'Would I blame a friend for the same thing?'],
    reframe: 'Draw a circle and give each cause its slice. Put your own slice in last.',
  },
  {
    id: 'blaming',
    name: 'Blaming',
    short: 'It’s all their fault',
    icon: 'hand-pointing-right',
    colors: ['#F4E1CE', '#E2BE98'],
    ink: '#8C4E1C',
    what: 'Making one person answer for all that went wrong, so that nothing is left for you to change.',
    example: '“I’d be happy if she weren’t so difficult.”',
    ask: ['Which part is in my own hands?', 'What do I need now, whoever is to blame?', 'How may it look from their side?'],
    reframe: 'Say what you need, not who is at fault: “Please ring me when you’re late.”',
    caution: NOT_YOUR_FAULT,
  },
];

/**
 * Finds a trap by the id that a record or a thought carries, and gives the very object that lies
 * in the deck, not a copy. An id that no trap has gives undefined, which the type doesn't show.
 * The values come out in the order of the deck, as the tests expect, because string keys keep the
 * order in which they were added; an id made of digits, such as “7”, would jump to the front.
 */
export const BY_ID: Readonly<Record<string, ThinkingTrap>> = Object.fromEntries(DISTORTIONS.map((trap) => [trap.id, trap]));

/**
 * One question's worth of text. Entries aren't written by hand: THOUGHTS gives the two sentences,
 * and EXAMPLES adds the trap and the number. A round carries just the number, as “ex”, and
 * answered and booked use it to find the trap again.
 */
export type TrapExample = {
  /**
   * Its place in EXAMPLES, from 0 to 59. The two have to agree, because dealRound hands out the id
   * while answered and booked use it as an index. “She cancelled tonight” is the second thought of
   * the second trap, so it has 5 + 1 = 6, and a 6 in “seen” means that it has been asked.
   */
  id: number;
  /**
   * What the quiz puts to the reader, from 24 to 68 characters, ending in a full stop or a
   * question mark. It can be reworded freely, since records keep its number; a wholly different
   * thought in the same place would inherit the mark of having been asked.
   */
  thought: string;
  /** The id of its trap. */
  d: string;
  /**
   * The fairer view, from 61 to 106 characters; it plays no part in judging the answer. Both
   * halves of a pair are strings, so a swapped pair compiles. The length test would catch it,
   * unless both texts have between 61 and 68 characters, where the two ranges meet.
   */
  balanced: string;
};

/** Five thoughts for each trap, each with a fairer one. Saved records know them by their place: add none in between. */
const THOUGHTS: Readonly<Record<string, readonly (readonly [thought: string, balanced: string])[]>> = {
  'all-or-nothing': [
    ['I skipped one run, so the whole training plan is over.', 'I missed one run out of twelve. My shoes will still fit on Thursday.'],
    [
      'If I don’t get top marks, I needn’t have studied at all.',
      'A good mark would still be a good mark. And what I have learnt stays with me either way.',
    ],
    [
      'The kitchen is still a mess, so I got nothing done today.',
      'The kitchen has to wait. What I did do today stays done, with or without clean plates.',
    ],
    [
      'I shouted once. So much for being a patient parent.',
      'I shouted this morning, and I said sorry afterwards. Patient parents do both.',
    ],
    [
      'Either this talk is perfect or I shouldn’t give it.',
      'It can be a decent talk with a few stumbles. Most talks that I’ve liked were just that.',
    ],
  ],
  overgeneralizing: [
    [
      'The train is late again. Nothing ever works for me.',
      'This train is late, and it’s annoying. On most days I arrive on time and don’t notice.',
    ],
    [
      'She cancelled tonight. People always let me down.',
      'She cancelled, and I’m disappointed. That is one evening, and not what people are like.',
    ],
    ['I burnt the rice. I can’t cook anything.', 'The rice is burnt, and that is all that’s burnt. Rice can be learnt.'],
    [
      'One firm turned me down. It’s the same everywhere.',
      'That’s one no, and it stings. It tells me about one firm, and not about the next.',
    ],
    [
      'My son was silent at dinner. He never tells me anything.',
      'He was silent tonight, and I don’t know why. I can ask him again tomorrow.',
    ],
  ],
  'mental-filter': [
    [
      'Ten kind comments, and all I see is the rude one.',
      'One person was rude, and ten took the time to be kind. I can read those ten again.',
    ],
    [
      'It rained on Tuesday. That was our holiday, then.',
      'Tuesday was wet, and I’m sorry about it. It was one day, and the others count too.',
    ],
    [
      'A good review, and all I hear is that I could be quicker.',
      'She named one thing to work on and five that go well. All six of them are true.',
    ],
    ['I keep going over the one question I got wrong.', 'I got one wrong and nineteen right. The nineteen are part of the mark as well.'],
    [
      'All that stays with me of the party is one awkward pause.',
      'There was one pause in three hours. I remember it because it stung, not because it was long.',
    ],
  ],
  discounting: [
    [
      'I only got the job because nobody else applied.',
      'They could have gone on looking, and they chose me. Something in that interview was good.',
    ],
    ['He said I looked nice. He says that to everyone.', 'Perhaps he says it often. It can still be true, and I can enjoy it.'],
    ['I walked for twenty minutes, but that hardly counts.', 'Twenty minutes is what I had today. My legs and my head both noticed.'],
    [
      'I passed, but the questions were easy this year.',
      'They may have been easy, and I had also learnt for them. It is a pass in any year.',
    ],
    [
      'They liked my cooking, but they were only being polite.',
      'Perhaps they were polite, and perhaps they liked it. I can let a “thank you” be one.',
    ],
  ],
  'mind-reading': [
    [
      'She’s read my message and not replied. She’s cross with me.',
      'I know that she has read it, and nothing more. She may be at work, or still thinking.',
    ],
    [
      'Everyone at the gym is thinking how unfit I am.',
      'I can’t see into their heads. Most people there are busy counting their own repetitions.',
    ],
    [
      'My boss kept it short. He thinks my idea is useless.',
      'He kept it short, and that is all I know. Tomorrow I can ask him what he thought.',
    ],
    ['The other parents must think I can’t cope.', 'Nobody has said so. Some of them may be wondering what I think of them.'],
    [
      'My date looked at the clock. I could tell I was dull.',
      'People look at the clock for a last bus, too. If I’d like to know, I can ask for a second date.',
    ],
  ],
  'fortune-telling': [
    [
      'I won’t sleep tonight, and tomorrow will be awful.',
      'I don’t know how the night will go. I have got through tired days before, slowly.',
    ],
    [
      'There’s no point in going. I won’t know what to say.',
      'I may be quiet at first. I can stay for half an hour and then see how it is.',
    ],
    ['I’m going to fail the driving test again.', 'I failed once, and I’ve practised since. How Tuesday goes isn’t settled yet.'],
    [
      'If I ask them for help, they’ll say no.',
      'They may say no, and they may say yes. If I don’t ask, I’m left without help for certain.',
    ],
    [
      'It’ll pour on Saturday, and nobody will come.',
      'The forecast isn’t sure, and neither am I. If it does rain, we can move it, or get wet.',
    ],
  ],
  catastrophizing: [
    [
      'I sent the wrong date. They’ll fire me, and then what?',
      'It was a wrong date in an email. I can send the right one now, and that is usually the end of it.',
    ],
    [
      'I’ve lost my phone. My whole life is going to fall apart.',
      'It’s a nuisance, and it will cost me a day. First I lock it, then I ring the company.',
    ],
    [
      'My daughter has a cough. What if it’s something terrible?',
      'Most coughs are only coughs. I’ll keep an eye on her, and ring the doctor if it gets worse.',
    ],
    ['We argued about money. This is how marriages end.', 'We argued, and it hurt. That was one evening about money, and not an ending.'],
    [
      'If we miss this flight, the whole year is ruined.',
      'It would be maddening, and it would cost money. There are later flights, and we’d still get there.',
    ],
  ],
  'emotional-reasoning': [
    ['I feel guilty for resting, so I must be lazy.', 'Guilt is what I feel, and it’s no proof. I’m resting because I’m tired.'],
    [
      'I’m terrified of this flight, so it can’t be safe.',
      'My body has sounded an alarm, and it feels real. The crew fly this route every day.',
    ],
    ['I feel like a fraud at work, so I must be one.', 'I feel unsure, as many people do at work. That says how I feel, not how I work.'],
    [
      'I feel so alone tonight. That proves nobody cares.',
      'Tonight I feel alone, and it hurts. That tells me what I need, and not what I’m worth.',
    ],
    [
      'Just looking at these bills scares me. It must be bad.',
      'I’m frightened, and I haven’t opened them yet. The numbers will tell me more than the fear.',
    ],
  ],
  'should-statements': [
    [
      'I should be going to the gym every single day.',
      'I’d like to move more, and nobody needs it to be daily. Twice a week would suit me.',
    ],
    [
      'At thirty-five I should be further in my career.',
      'I never signed that timetable. I can ask what I’d like to do next, and start there.',
    ],
    [
      'A good daughter should visit every weekend.',
      'I love my mother, and I have a week of my own. I can ring on Sunday and visit when I’m rested.',
    ],
    [
      'My partner should know what I need without being told.',
      'I wish it were noticed. But nobody can know what I haven’t said, so I’ll say it once, plainly.',
    ],
    ['I must answer every message right away.', 'Most messages can wait for an hour. If something is urgent, people ring.'],
  ],
  labeling: [
    ['I forgot to ring Mum back. I’m a terrible son.', 'I forgot a call on a full day. I can ring her now and say that I’m sorry.'],
    ['I can’t get this app to work. I’m an idiot.', 'This app confuses me, and it’s late. That says little about my mind.'],
    ['He pushed in front of me. What a horrible person.', 'That was rude. I’ve seen ten seconds of his day and know none of the rest.'],
    [
      'I slept through the alarm. I’m just lazy.',
      'I slept through one alarm, after a short night. That was a morning, and not my character.',
    ],
    ['I got a bad mark in maths. I’m a failure.', 'I got a bad mark in one test. It tells me what to practise, and not what I’m worth.'],
  ],
  personalization: [
    [
      'My son is struggling at school. It’s all my doing.',
      'I’m one part of his life, next to teachers, friends and luck. I can help him with my part.',
    ],
    ['We lost the match because I missed that one pass.', 'I missed a pass, and so did others. It took all of us to lose that match.'],
    [
      'My friend is sad today. I must have done something.',
      'Much of her life has nothing to do with me. I can ask her how she is, and listen.',
    ],
    [
      'It rained on our picnic. I ruined it for everyone.',
      'I chose the day, and nobody chose the rain. We all got wet, and we all got home.',
    ],
    ['The meeting was tense. It must be because I came in late.', 'I was three minutes late. A whole room is rarely tense for one reason.'],
  ],
  blaming: [
    [
      'It’s my boss’s fault that I’m always in a bad mood.',
      'My boss does make some days harder. What I do with my evenings is still up to me.',
    ],
    ['I’d be fit by now if my partner weren’t so lazy.', 'It would be easier together. I can still go for a walk at six, on my own.'],
    [
      'We’re lost, and it’s all because he won’t ask the way.',
      'He hasn’t asked, and neither have I. There’s a shop over there where I can.',
    ],
    ['Dinner was dull, and it’s all my brother’s doing.', 'Dinner dragged, and he didn’t help. I could have changed the subject myself.'],
    [
      'The neighbours kept me up. They’ve wrecked my whole day.',
      'They were loud, and I’m tired. I can talk to them tonight, and go easy on myself until then.',
    ],
  ],
};

export const EXAMPLES: readonly TrapExample[] = DISTORTIONS.flatMap(({ id: d }) =>
  THOUGHTS[d].map(([thought, balanced]) => ({ thought, d, balanced })),
).map((example, id) => ({ id, ...example }));
