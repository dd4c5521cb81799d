/*
 * Holds the script as plain data, with no logic beyond a small builder for the grounding steps.
 * useCalm turns the seconds of STEPS into milliseconds and walks them in order. Neighbouring steps
 * may share a section, and the chime sounds only where the section changes, so the five senses are
 * announced once.
 */
import { IN_DANGER } from '@/catalog/danger';

/** What the three minutes say, and how long each part of them takes, in seconds. */

export const BREATH_IN = 4;
export const BREATH_OUT = 6;
/**
 * One breath takes 4 + 6 = 10 seconds. The breathing step must last a multiple of this, or it
 * would end in the middle of a breath: its 70 seconds hold 7 whole ones.
 */
export const BREATH_CYCLE = BREATH_IN + BREATH_OUT;

/**
 * The order must be the one in which the sections first appear in STEPS; a test compares the two.
 * `as const` keeps the ids as literal types, so a misspelt section in a step fails to compile.
 */
export const SECTIONS = [
  { id: 'arrive', label: 'Arrive' },
  { id: 'breathe', label: 'Breathe' },
  { id: 'ground', label: 'Ground' },
  { id: 'body', label: 'Body' },
  { id: 'kind', label: 'Kindness' },
] as const;

export type SectionId = (typeof SECTIONS)[number]['id'];

/** So many things to notice with one of the senses. */
export type Sense = { n: number; verb: string; icon: string; hint: string };

/**
 * `sense` is set on the grounding steps and left out on the others.
 */
export type Step = { section: SectionId; secs: number; sense?: Sense };

/**
 * Each sense gets the same 12 seconds, whatever its number of things, so the five of them fill one
 * minute.
 */
const sense = (n: number, verb: string, icon: string, hint: string): Step => ({
  section: 'ground',
  secs: 12,
  sense: { n, verb, icon, hint },
});

/**
 * The parts begin at 0, 10, 80, 140 and 164 seconds, and the last ends at 180. Changing a length
 * moves all the later ones, and the tests expect both these times and the breathing step at index
 * 1.
 */
export const STEPS: readonly Step[] = [
  { section: 'arrive', secs: 10 },
  { section: 'breathe', secs: 70 },
  sense(5, 'see', 'eye-outline', 'Your hands, a cup, the door, a tree, the far sky…'),
  sense(4, 'feel', 'hand-back-right-outline', 'Your shoes, the seat, your sleeves, air on your skin…'),
  sense(3, 'hear', 'ear-hearing', 'A voice, a car far off, a quiet hum, your own breath…'),
  sense(2, 'smell', 'flower-outline', 'Soap, coffee, fresh air, the cloth of your sleeve…'),
  sense(1, 'taste', 'cup-outline', 'Tea, mint, your last meal, or nothing much at all…'),
  { section: 'body', secs: 24 },
  { section: 'kind', secs: 16 },
];

export const ARRIVE = [
  'It’s good that you came here.',
  'If you know this as panic: it has passed each time before.',
  'Let’s slow down together.',
];

/** Read before anything begins: a heart attack can feel like panic. */
export const FIRST = ['Chest pain, or never felt like this before? Get medical help first.', IN_DANGER];

export const BODY_TIPS = [
  {
    icon: 'water-outline',
    title: 'Cool down',
    text: 'If you can, let cold water run over your wrists. Or cool your face with a wet cloth.',
  },
  { icon: 'shoe-print', title: 'Feet on the floor', text: 'Press both feet down. Feel how the floor holds you, all by itself.' },
  { icon: 'emoticon-neutral-outline', title: 'Soften', text: 'Loosen your jaw. Let your shoulders sink. Open your hands and rest them.' },
];

/** Any three of them, in any order, make an end. */
export const KIND_WORDS = [
  'You’re doing the best you can, and that is enough.',
  'This feeling is strong, and it is already passing.',
  'You don’t have to fix anything right now.',
  'You are allowed to rest.',
  'You can take all the time you need.',
  'This is hard, and you are here.',
  'Every wave comes down again. So does this one.',
  'You are so much more than this moment.',
  'Your body knows the way back to calm.',
  'You deserve the kindness that you give to others.',
  'You can be scared and still be okay.',
  'Nothing is asked of you now. Just breathe.',
];

/** Other mini-apps that help in the same moment. */
export const LINKS = ['sos-breath', 'physiological-sigh', 'box-breathing', 'relax-478', 'grounding-54321'];

/**
 * The figures in this text (three minutes, 4 in, 6 out, 5-4-3-2-1) are written by hand, so a
 * change to the timings or steps above has to be made here as well.
 */
export const HELP = [
  'When anxiety or panic spikes, tap the big circle. A three-minute sequence starts right away: a moment to arrive, slow breathing (in for 4, out for 6), a quick 5-4-3-2-1 grounding, simple body resets and a few kind words.',
  'You can pause, skip or stop at any time with a single tap. Afterwards you can note how you feel; it is saved to your journal.',
  `Ombri is a self-help tool, not emergency care. ${IN_DANGER}`,
];
