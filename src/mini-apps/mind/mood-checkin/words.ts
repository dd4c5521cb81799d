/*
 * Holds the words and texts that the check-in shows, and the tables from which its suggestions are
 * worked out. The feelings and prompts are looked up by mood level. The rules are searched by
 * word, and their groups cut across the levels: 'sensitive' belongs to level 3 but shares a rule
 * with 'sad' from level 2. Plain strings tie the tables together, so a feeling must be spelt alike
 * in its mood and in its rule, and an app id must be one that the catalogue knows. The suggestion
 * tests compare both.
 */
import type { MoodLevel } from '@/kit/memory/journal';

/**
 * A table with one entry for each mood level. Leaving a level out, or adding one that does not
 * exist, is a type error, so a lookup such as LEVEL_RULES[level] needs no fallback. Readonly
 * guards the table only while types are checked and only at its top level, which is why the lists
 * inside are declared readonly themselves.
 */
type ByLevel<Value> = Readonly<Record<MoodLevel, Value>>;

/** The feelings of each mood, as the journal keeps them. */
export const EMOTIONS: ByLevel<readonly string[]> = {
  1: [
    'overwhelmed',
    'hopeless',
    'panicked',
    'exhausted',
    'heartbroken',
    'furious',
    'ashamed',
    'lonely',
    'numb',
    'scared',
    'drained',
    'trapped',
  ],
  2: [
    'sad',
    'anxious',
    'tired',
    'frustrated',
    'disappointed',
    'worried',
    'irritable',
    'insecure',
    'restless',
    'discouraged',
    'hurt',
    'bored',
  ],
  3: [
    'calm',
    'steady',
    'distracted',
    'unsure',
    'reflective',
    'meh',
    'curious',
    'nostalgic',
    'mellow',
    'pensive',
    'indifferent',
    'sensitive',
  ],
  4: [
    'content',
    'relaxed',
    'hopeful',
    'grateful',
    'focused',
    'confident',
    'connected',
    'relieved',
    'proud',
    'peaceful',
    'motivated',
    'cheerful',
  ],
  5: ['joyful', 'excited', 'energised', 'loved', 'inspired', 'playful', 'amazed', 'radiant', 'free', 'thrilled', 'blissful', 'empowered'],
};

/** What a mood is answered with, asked about and sent off with. */
export const MOOD_PROMPTS: ByLevel<{ title: string; note: string; done: string }> = {
  1: {
    title: 'That sounds really hard',
    note: 'What is weighing on you the most right now?',
    done: 'Thank you for being honest. Hard moments pass, and you do not have to carry this one alone.',
  },
  2: {
    title: 'A low day is still a day',
    note: 'What would make the next hour a little gentler?',
    done: 'Low days happen. Ask a little less of yourself today.',
  },
  3: {
    title: 'Somewhere in the middle',
    note: 'What is on your mind at the moment?',
    done: 'Okay is a perfectly good place to be. A small kindness might tip the day upward.',
  },
  4: {
    title: 'Something is going right',
    note: 'What helped you feel this way?',
    done: 'Lovely. Take a breath to really notice this feeling, so it is easier to find again.',
  },
  5: {
    title: 'What a feeling',
    note: 'What made today shine? Future you will love reading this.',
    done: 'Wonderful! Savour it, and maybe share a little of it with someone.',
  },
};

/**
 * The order of apps is part of the scoring, so moving an id changes what is suggested. In a word
 * rule the sixth place and those after it are worth 1 point each. In a level rule each place loses
 * 0.4 from 3, so the fifth has 1.4 left, and a ninth would count against its app with 3 - 3.2 =
 * -0.2. An id may stand in several rules and collects points from each that applies: 'proud' as
 * the first word at level 4 gives gratitude-jar 8.4 + 3 = 11.4. It then shows the reason of the
 * word rule, which is scored first.
 */
type Rule = {
  reason: string;
  /** The most fitting first. */
  apps: readonly string[];
};

/** What may help with which words. */
export const WORD_RULES: readonly (Rule & { words: readonly string[] })[] = [
  {
    words: ['anxious', 'worried', 'panicked', 'scared', 'overwhelmed', 'restless', 'insecure', 'trapped', 'unsure'],
    reason: 'Slows the breath and settles a busy mind',
    apps: ['box-breathing', 'grounding-54321', 'worry-burn', 'physiological-sigh', 'sos-calm', 'thought-record', 'relax-478'],
  },
  {
    words: ['furious', 'frustrated', 'irritable'],
    reason: 'A safe place to let the heat out',
    apps: ['glass-smash', 'paper-shredder', 'physiological-sigh', 'bubble-wrap', 'stress-ball', 'worry-burn'],
  },
  {
    words: ['sad', 'heartbroken', 'hopeless', 'lonely', 'hurt', 'disappointed', 'discouraged', 'ashamed', 'sensitive'],
    reason: 'Offers you the kindness you would give a friend',
    apps: ['self-compassion', 'loving-kindness', 'affirmations', 'thought-balloon', 'gratitude-jar', 'reframe-cards'],
  },
  {
    words: ['exhausted', 'tired', 'drained', 'numb'],
    reason: 'Rest for a tired body',
    apps: ['yoga-nidra', 'body-scan', 'sleep-breath', 'fireplace', 'progressive-muscle', 'energize-breath'],
  },
  {
    words: ['bored', 'meh', 'indifferent', 'distracted', 'pensive'],
    reason: 'Something gently absorbing for your hands and eyes',
    apps: ['zen-garden', 'kaleidoscope', 'flow-field', 'fidget-spinner', 'water-sort', 'sand-art'],
  },
  {
    words: ['calm', 'steady', 'mellow', 'reflective', 'curious', 'nostalgic', 'focused'],
    reason: 'Deepens a quiet, clear moment',
    apps: ['meditation-timer', 'daily-journal', 'cloud-watching', 'leaves-on-stream', 'candle-gaze', 'mindful-minute'],
  },
  {
    words: ['content', 'relaxed', 'grateful', 'peaceful', 'connected', 'relieved', 'hopeful', 'loved', 'proud', 'confident'],
    reason: 'Helps a good feeling settle in and stay',
    apps: ['gratitude-jar', 'flower-garden', 'watercolor', 'music-box', 'loving-kindness', 'affirmations'],
  },
  {
    words: [
      'joyful',
      'excited',
      'energised',
      'motivated',
      'playful',
      'thrilled',
      'inspired',
      'amazed',
      'radiant',
      'free',
      'blissful',
      'empowered',
      'cheerful',
    ],
    reason: 'Somewhere to spend that bright energy',
    apps: ['drum-circle', 'fireworks', 'tone-matrix', 'fruit-merge', 'light-painting', 'gratitude-jar'],
  },
];

/** What may help with a mood, whatever the words. */
export const LEVEL_RULES: ByLevel<Rule> = {
  1: {
    reason: 'Gentle support for a heavy moment',
    apps: ['sos-calm', 'physiological-sigh', 'grounding-54321', 'self-compassion', 'worry-burn'],
  },
  2: {
    reason: 'A small lift for a low day',
    apps: ['box-breathing', 'affirmations', 'thought-balloon', 'loving-kindness', 'bubble-wrap'],
  },
  3: {
    reason: 'A pleasant way to spend a few minutes',
    apps: ['mindful-minute', 'zen-garden', 'cloud-watching', 'coherent-breathing', 'daily-journal'],
  },
  4: {
    reason: 'Keep the good feeling going',
    apps: ['gratitude-jar', 'flower-garden', 'music-box', 'watercolor', 'meditation-timer'],
  },
  5: {
    reason: 'Celebrate and savour it',
    apps: ['gratitude-jar', 'fireworks', 'drum-circle', 'light-painting', 'affirmations'],
  },
};
