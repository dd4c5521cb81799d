/*
 * Holds the fixed lists, limits and texts of the wind-down. The screens build their tiles, chips
 * and choices from these lists in the order given, and breathAt walks through the `seq` of a
 * pattern to find the phase at a given second. What is imported here is only a type, which is gone
 * at run time, so this module does not load the record.
 */
import type { RoutineStep } from './record';

/** The routine of a new user. */
export const DEFAULT_STEPS: RoutineStep[] = [
  { id: 'lights', label: 'Dim the lights', icon: 'lightbulb-night-outline' },
  { id: 'alarm', label: 'Set tomorrow’s alarm', icon: 'alarm' },
  { id: 'water', label: 'Drink a glass of water', icon: 'cup-water' },
  { id: 'teeth', label: 'Brush your teeth', icon: 'toothbrush' },
  { id: 'face', label: 'Wash your face', icon: 'water-outline' },
  { id: 'clothes', label: 'Lay out tomorrow’s clothes', icon: 'tshirt-crew-outline' },
  { id: 'note', label: 'Note one thing for tomorrow', icon: 'notebook-outline' },
  { id: 'stretch', label: 'A gentle stretch', icon: 'human-handsup' },
];

/**
 * The eight default steps leave room for four more; at twelve the button that adds a step waits.
 */
export const MAX_STEPS = 12;
/**
 * Counts in characters, for the name of a new step as well as for renaming one.
 */
export const MAX_LABEL = 48;

/** For steps of one's own. */
export const STEP_ICONS = [
  'star-outline',
  'book-open-variant',
  'tea-outline',
  'meditation',
  'shower-head',
  'music-note-outline',
  'pill',
  'heart-outline',
  'window-open-variant',
  'paw',
  'flower-outline',
  'candle',
];

/** Notes of the kalimba, one for each step that is ticked; the last one stays. */
export const TICK_NOTES = [0, 1, 2, 4, 5, 7, 8, 9, 11, 12, 14];

/** Loops while getting ready. */
export const BACKGROUNDS = [
  { value: 'off', label: 'Silence' },
  { value: 'night-crickets', label: 'Crickets' },
  { value: 'rain', label: 'Soft rain' },
] as const;

/**
 * `sec` is in seconds. The phases of a `seq` follow each other and together make one breath;
 * breathAt divides by their sum, so it must not be 0.
 */
export type PatternPhase = { kind: 'in' | 'hold' | 'out' | 'rest'; sec: number; label: string };
export type WindDownPattern = { name: string; desc: string; seq: PatternPhase[] };

/**
 * The same object stands in all three patterns, so it must not be changed in place.
 */
const breatheIn: PatternPhase = { kind: 'in', sec: 4, label: 'Breathe in' };
const hold = (sec: number): PatternPhase => ({ kind: 'hold', sec, label: 'Hold' });
const breatheOut = (sec: number): PatternPhase => ({ kind: 'out', sec, label: 'Breathe out' });

/**
 * One breath takes 4 + 7 + 8 = 19 seconds here, 10 in the slow pattern and 16 in the box, so four
 * breaths of the first last 76. `satisfies` checks the shape but keeps the exact keys, from which
 * PatternKey is made. Those keys are saved as the user's choice, so renaming one would leave a
 * saved choice without its pattern.
 */
export const PATTERNS = {
  '478': { name: '4-7-8', desc: 'In for 4, hold for 7, out for 8', seq: [breatheIn, hold(7), breatheOut(8)] },
  slow: { name: 'Slow', desc: 'In for 4, out for 6', seq: [breatheIn, breatheOut(6)] },
  box: {
    name: 'Box',
    desc: 'In, hold, out, rest — 4 each',
    seq: [breatheIn, hold(4), breatheOut(4), { kind: 'rest', sec: 4, label: 'Rest' }],
  },
} satisfies Record<string, WindDownPattern>;

export type PatternKey = keyof typeof PATTERNS;

/** Breaths of one exercise. */
export const CYCLES = [3, 4, 6, 8];

/**
 * Ids to be looked up in AMBIENT, which has their names and icons. Eight of them fill two rows of
 * four tiles.
 */
export const SLEEP_SOUNDS = ['rain', 'ocean', 'stream', 'night-crickets', 'fire', 'fan', 'brown-noise', 'pink-noise'];

/** Minutes until the sleep sound has faded; 0 is never. */
export const FADE_CHOICES = [15, 30, 45, 60, 0];

/** Everything that is heard once. */
export const SOUNDS = [
  'click-soft',
  'breath-in',
  'breath-out',
  'bell-soft',
  'chime',
  'bowl-0',
  ...TICK_NOTES.map((note) => `kalimba-${note}`),
];

/**
 * Each entry becomes a paragraph of its own. The hour in the last one is mere text and has to be
 * kept in step with the rule for when a night ends.
 */
export const HELP = [
  'Your bedtime routine, one step at a time.',
  'Tick each step as you do it. The sky above darkens, the moon rises, the town’s windows go out one by one and the screen dims with you.',
  'When you’re done, a short breathing exercise slows you down, then sleep sounds play with a timer that fades them out.',
  'Tap the pencil to rename, reorder, add or remove steps; settings has the breathing pattern and a button to untick tonight’s steps. Finishing your routine on consecutive nights builds a streak (a night runs until 5 am).',
].join('\n\n');
