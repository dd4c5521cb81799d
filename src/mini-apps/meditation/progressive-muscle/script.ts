/*
 * Builds the steps of progressive muscle relaxation from twelve muscle groups and the length of
 * the sit in minutes. Each group becomes prep, tense and release steps, perhaps twice and perhaps
 * with a rest, between a beginning and an ending. The group steps have fixed seconds and the two
 * ends have none, so planning gives the ends the time that is left. The `kind` and `region` of a
 * step also steer the figure and its badge.
 */
import type { RegionId } from '../guided/body/regions';
import type { GuidedStep } from '../guided/plan';

/** In seconds: getting ready, tensing, letting go, and resting after a group. */
export const PREP = 6;
/**
 * A second round takes 4 + 5 + 10 = 19 seconds, where the first takes 6 + 5 + 10 = 21.
 */
const PREP_AGAIN = 4;
/**
 * The beginning tells the user five and ten seconds in words, so a change here or to `RELEASE`
 * needs new texts.
 */
export const TENSE = 5;
/**
 * The cool light of `useTension` takes 9.5 seconds to fade and widen, so a shorter release would
 * cut it off.
 */
export const RELEASE = 10;
export const SOAK = 15;

type Group = {
  name: string;
  /**
   * Where the figure is lit; `hands` also makes it close its fists while tensing.
   */
  region: RegionId;
  /** How to tighten it, and how to let it go. */
  tense: string;
  /**
   * For the first round only; the second has `LET_GO`.
   */
  release: string;
  /** Asks for it a second time. */
  again: string;
  /** For the rest afterwards. */
  soak: string;
};

/** From the hands to the feet. */
export const GROUPS: readonly Group[] = [
  {
    name: 'Hands',
    region: 'hands',
    tense: 'Close both hands into fists.',
    release: 'Open your fingers. Let them lie wherever they fall.',
    again: 'Make fists once more.',
    soak: 'Notice your palms, perhaps warm, perhaps tingling. There is nothing to hold.',
  },
  {
    name: 'Upper arms',
    region: 'upperArms',
    tense: 'Bend your elbows and harden your upper arms.',
    release: 'Lower your arms, and feel how heavy they are.',
    again: 'Bend your elbows again.',
    soak: 'Whatever is under your arms carries them now.',
  },
  {
    name: 'Shoulders',
    region: 'shoulders',
    tense: 'Lift your shoulders towards your ears.',
    release: 'Let your shoulders drop. Feel how long your neck becomes.',
    again: 'Lift your shoulders again, gently.',
    soak: 'Your shoulders have carried enough today. Let them hang.',
  },
  {
    name: 'Forehead',
    region: 'forehead',
    tense: 'Raise your eyebrows as high as they go.',
    release: 'Let your forehead become smooth and wide.',
    again: 'Raise your eyebrows again.',
    soak: 'There is nothing to work out behind your forehead. Leave it smooth.',
  },
  {
    name: 'Eyes & cheeks',
    region: 'face',
    tense: 'Squeeze your eyes shut and wrinkle your nose.',
    release: 'Soften your whole face. Your eyelids rest by themselves.',
    again: 'Wrinkle your face again.',
    soak: 'Feel the air on your cheeks. Nobody needs a smile from you now.',
  },
  {
    name: 'Jaw',
    region: 'jaw',
    tense: 'Bring your teeth together and press, not too hard.',
    release: 'Let your jaw sink. Your lips may part a little.',
    again: 'Press your teeth together again.',
    soak: 'Your tongue can rest too, wide and soft, behind the lower teeth.',
  },
  {
    name: 'Neck',
    region: 'neck',
    tense: 'Draw your chin back into a double chin.',
    release: 'Let your head float back to where it is easy.',
    again: 'Draw your chin back again.',
    soak: 'Your neck can rest. A pillow holds your head, or it balances by itself.',
  },
  {
    name: 'Chest & upper back',
    region: 'chest',
    tense: 'Pull your shoulder blades together, and keep breathing.',
    release: 'Let your shoulder blades slide apart. There is more room for your breath.',
    again: 'Draw your shoulder blades in again.',
    soak: 'Your ribs open and close without your help. Just feel them.',
  },
  {
    name: 'Belly',
    region: 'belly',
    tense: 'Make your belly hard, like a drum.',
    release: 'Let your belly go soft and round. Nobody is looking.',
    again: 'Make your belly firm again.',
    soak: 'It rises and sinks by itself, like a boat on quiet water.',
  },
  {
    name: 'Hips & seat',
    region: 'hips',
    tense: 'Squeeze the muscles you sit on.',
    release: 'Let go, and sink into whatever is under you.',
    again: 'Squeeze the same muscles again.',
    soak: 'Notice how much of you is being held, without any effort of yours.',
  },
  {
    name: 'Thighs',
    region: 'thighs',
    tense: 'Tighten your thighs, as if standing up.',
    release: 'Let your legs be heavy. Your knees may fall outwards.',
    again: 'Tighten your thighs again.',
    soak: 'The strongest muscles you have are off duty. Feel how heavy they lie.',
  },
  {
    name: 'Calves & feet',
    region: 'lowerLegs',
    tense: 'Pull your toes up towards your knees.',
    release: 'Let your feet go loose, like shoes that nobody wears.',
    again: 'Pull your toes up again.',
    soak: 'Your feet have arrived. There is nowhere they have to go.',
  },
];

const HOLD = 'Hold it. Feel how tight it is.';
const LET_GO = 'Let go all at once, and feel the difference.';

/**
 * Without `secs`, so it shares the spare time with the ending. Its last line relies on the hands
 * being first in `GROUPS`.
 */
const BEGINNING: GuidedStep = {
  title: 'Getting ready',
  kind: 'intro',
  region: 'whole',
  bell: 'bowl-strike',
  lines: [
    'Sit or lie down so that nothing pinches. Loosen a belt, a collar, your shoes.',
    'It always goes the same way: five seconds tight, then ten seconds of letting go.',
    'Tense firmly, never painfully. If you are sore or injured, only imagine it.',
    'Take one slow breath. Your hands come first.',
  ],
};

const ENDING: GuidedStep = {
  title: 'Resting',
  kind: 'outro',
  region: 'whole',
  bell: 'bowl-strike',
  lines: [
    'Let your attention wander back through your body, from your feet to your hands.',
    'Is a place still tight? Breathe into it, and let it loosen as the air goes out.',
    'Stay a while in this heaviness. It is warm and still here.',
    'When you are ready, take a deeper breath, stretch, and open your eyes.',
  ],
};

/** Tightens and loosens one group after another: twice from 10 minutes, with a rest after each group from 14. */
export function pmrScript(minutes: number): GuidedStep[] {
  // The rounds by number, 0 being the first: 6 minutes give 2 + 12 × 3 = 38 steps, 10 minutes 2 +
  // 12 × 6 = 74.
  const rounds = minutes >= 10 ? [0, 1] : [0];
  // With rests the groups need 12 × 55 = 660 seconds. That is more than 10 minutes hold, but of
  // the 840 seconds in 14 minutes it leaves 180.
  const rests = minutes >= 14;
  // Both rounds of a group come before the next group, and its rest follows the last round.
  // `BEGINNING` and `ENDING` are the same objects in each result, so whoever gets them must not
  // change them.
  return [
    BEGINNING,
    ...GROUPS.flatMap((group) => [...rounds.flatMap((round) => workOn(group, round === 0)), ...(rests ? [restAfter(group)] : [])]),
    ENDING,
  ];
}

/**
 * One round of a group. The words for the movement come with the prep step, so the user knows what
 * to do when the tense bell sounds. A second round begins without a bell.
 */
const workOn = ({ name, region, ...lines }: Group, first: boolean): GuidedStep[] => [
  {
    title: name,
    kind: 'prep',
    region,
    secs: first ? PREP : PREP_AGAIN,
    bell: first ? 'bell-soft' : undefined,
    lines: [first ? lines.tense : lines.again],
  },
  { title: `${name} · tense`, kind: 'tense', region, secs: TENSE, bell: 'breath-in', lines: [HOLD] },
  { title: `${name} · release`, kind: 'release', region, secs: RELEASE, bell: 'breath-out', lines: [first ? lines.release : LET_GO] },
];

/**
 * Has no bell, so the rest begins quietly, and no badge counts it down.
 */
const restAfter = ({ name, region, soak }: Group): GuidedStep => ({
  title: `${name} · rest`,
  kind: 'soak',
  region,
  secs: SOAK,
  lines: [soak],
});
