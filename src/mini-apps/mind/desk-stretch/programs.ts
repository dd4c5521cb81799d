/*
 * Holds the stretches as data and turns a chosen program and length into the flat list of timed
 * steps to play. Each move is written once, for one side, through `hold` or `flow`, which fill in
 * its two end poses. Programs only name moves by id, and `buildSteps` looks those up, scales their
 * seconds and adds the mirrored second side. The tables are built while the module loads, so
 * `hold` and `MOVES` have to stand above what uses them.
 */
import { mirror, type Pose, pose } from './rig';

export type StretchMove = {
  id: string;
  name: string;
  area: string;
  icon: string;
  /** Of one side, at the standard length. */
  secs: number;
  /** Done on one side, then on the other. */
  sided: boolean;
  /**
   * A hold has the same pose at both ends. A flow may too, when its movement comes from circling
   * instead of from a swing.
   */
  kind: 'hold' | 'flow';
  /** The figure swings between these two. */
  a: Pose;
  b: Pose;
  /** Seconds of a whole swing, and of a whole circle. */
  period: number;
  /** From this cue on, circles run the other way. */
  reverseAt?: number;
  /** One after another, each for an equal part of a side. */
  cues: readonly string[];
};

/**
 * What a hold is written with: one pose in place of two. The period is left out because `hold`
 * sets it.
 */
type Held = Omit<StretchMove, 'kind' | 'period' | 'a' | 'b'> & { pose: Partial<Pose> };
/**
 * A flow must state its period. Without `to`, it starts and ends in `from`.
 */
type Flowing = Omit<StretchMove, 'kind' | 'a' | 'b'> & { from: Partial<Pose>; to?: Partial<Pose> };

function hold({ pose: fields, ...move }: Held): StretchMove {
  const held = pose(fields);
  // Both ends are the same object, so a swing between them leaves the figure where it is, whatever
  // the period. It also means that a change to one end would change the other.
  return { ...move, kind: 'hold', a: held, b: held, period: 5 };
}

/**
 * `to` takes nothing over from `from`, as each is completed by its own call of `pose`. That is why
 * the leg extension repeats its arm fields in both: left out of `to`, they would not be held
 * through the swing.
 */
const flow = ({ from, to = from, ...move }: Flowing): StretchMove => ({ ...move, kind: 'flow', a: pose(from), b: pose(to) });

/**
 * The order here is the order of the full program. Sided moves describe the first side only. The
 * number of cues sets their pace: 3 cues in 15 seconds get 5 seconds each. `reverseAt` counts cues
 * from 0, so the 2 of the wrist circles is the third cue, the one that says to change direction,
 * and has to move along with it.
 */
export const MOVES: readonly StretchMove[] = [
  hold({
    id: 'neck-tilt',
    name: 'Neck Side Tilt',
    area: 'Neck',
    icon: 'head-outline',
    secs: 15,
    sided: true,
    pose: { tilt: 0.5, shL: -0.25, lUp: 0.08, lLow: -0.2 },
    cues: [
      'Let one ear sink towards your shoulder.',
      'Drop the other shoulder, away from your ear.',
      'Breathe into the long side of your neck.',
    ],
  }),
  hold({
    id: 'neck-turn',
    name: 'Look Over Your Shoulder',
    area: 'Neck',
    icon: 'head-sync-outline',
    secs: 10,
    sided: true,
    pose: { turn: 1, eyes: 0 },
    cues: ['Turn your head slowly, chin level.', 'Rest your eyes on something behind you.', 'Keep both shoulders facing forward.'],
  }),
  flow({
    id: 'chin-tuck',
    name: 'Chin Tucks',
    area: 'Neck',
    icon: 'arrow-collapse-down',
    secs: 16,
    sided: false,
    period: 4,
    from: { nod: -0.1 },
    to: { nod: 1 },
    cues: ['Sit tall and draw your chin in and down.', 'Feel the back of your neck grow long.', 'Come up again, slow and smooth.'],
  }),
  flow({
    id: 'shoulder-roll',
    name: 'Shoulder Rolls',
    area: 'Shoulders',
    icon: 'rotate-3d-variant',
    secs: 25,
    sided: false,
    period: 4,
    from: { scirc: 1, lUp: 0.1, lLow: -0.3, rUp: 0.1, rLow: -0.3, eyes: 1 },
    cues: [
      'Lift both shoulders up to your ears…',
      '…then roll them back and let them drop.',
      'Make each circle a little bigger and slower.',
    ],
  }),
  hold({
    id: 'overhead-reach',
    name: 'Overhead Reach',
    area: 'Back & arms',
    icon: 'human-handsup',
    secs: 25,
    sided: false,
    pose: { lUp: 3.3, lLow: 0.25, rUp: 3.3, rLow: 0.25, nod: -0.25, eyes: 0 },
    cues: ['Reach up until your fingertips meet.', 'Grow taller each time you breathe in.', 'Keep your shoulders away from your ears.'],
  }),
  hold({
    id: 'side-bend',
    name: 'Seated Side Bend',
    area: 'Sides',
    icon: 'human-handsdown',
    secs: 15,
    sided: true,
    pose: { lean: 0.3, tilt: 0.08, lUp: 2.7, lLow: 0.9, rUp: 0.15, rLow: -0.1 },
    cues: ['Lift one arm and bend over to the other side.', 'Stay heavy on both sitting bones.', 'Breathe into your open ribs.'],
  }),
  hold({
    id: 'chest-opener',
    name: 'Chest Opener',
    area: 'Chest',
    icon: 'arm-flex-outline',
    secs: 25,
    sided: false,
    pose: { lUp: 1.55, lLow: 1.55, rUp: 1.55, rLow: 1.55, nod: -0.4, eyes: 0 },
    cues: [
      'Lift your elbows to shoulder height, hands up.',
      'Draw your elbows back and open your chest.',
      'Lift your chin a little and breathe in deeply.',
    ],
  }),
  hold({
    id: 'seated-twist',
    name: 'Seated Twist',
    area: 'Spine',
    icon: 'rotate-right',
    secs: 15,
    sided: true,
    pose: { twist: 1, lUp: -0.35, lLow: -0.5, rUp: 0.5, rLow: 0.3 },
    cues: [
      'Bring one hand to the other hip and turn.',
      'Hold the chair with the other hand. Sit tall.',
      'Breathe out and turn a little further.',
    ],
  }),
  hold({
    id: 'cross-body',
    name: 'Cross-Body Shoulder',
    area: 'Shoulders',
    icon: 'arrow-left-right',
    secs: 15,
    sided: true,
    pose: { rUp: -1.35, rLow: 0, lUp: 0.3, lLow: -1.95, turn: -0.15 },
    cues: ['Bring one arm straight across your chest.', 'Hug it closer with your other arm.', 'Let the shoulder sink and loosen.'],
  }),
  flow({
    id: 'wrist-circles',
    name: 'Wrist Circles',
    area: 'Wrists',
    icon: 'hand-back-right-outline',
    secs: 20,
    sided: false,
    period: 2.4,
    reverseAt: 2,
    from: { lUp: 0.25, lLow: -2.85, rUp: 0.25, rLow: -2.85, hcirc: 1, eyes: 0 },
    cues: [
      'Hold up both hands and circle your wrists.',
      'Keep your fingers loose and your elbows still.',
      'Now circle the other way.',
      'Make the circles as wide as feels good.',
    ],
  }),
  hold({
    id: 'forward-fold',
    name: 'Seated Forward Fold',
    area: 'Lower back',
    icon: 'human-greeting-variant',
    secs: 25,
    sided: false,
    pose: { fold: 1, lUp: 0.05, lLow: 0, rUp: 0.05, rLow: 0, nod: 0.6 },
    cues: [
      'Feet flat. Fold slowly forward over your legs.',
      'Let your head and arms hang heavy.',
      'Breathe into your back. Come up slowly.',
    ],
  }),
  flow({
    id: 'leg-extension',
    name: 'Leg Extensions',
    area: 'Legs',
    icon: 'seat-legroom-extra',
    secs: 12,
    sided: true,
    period: 3.5,
    from: { lUp: 0.3, lLow: -0.1, rUp: 0.3, rLow: -0.1, rLeg: 0 },
    to: { lUp: 0.3, lLow: -0.1, rUp: 0.3, rLow: -0.1, rLeg: 1 },
    cues: ['Hold the seat and straighten one leg.', 'Pull your toes towards you at the top.', 'Lower it slowly, without a thump.'],
  }),
];

/**
 * A new move joins the full program by itself, but the other two only when its id is added by
 * hand. These ids are plain strings to the compiler, so each must match a move exactly. A move may
 * be in several programs, as the chest opener is.
 */
export const PROGRAMS = {
  full: { label: 'Full body', ids: MOVES.map(({ id }) => id) },
  neck: { label: 'Neck & shoulders', ids: ['neck-tilt', 'neck-turn', 'chin-tuck', 'shoulder-roll', 'cross-body', 'chest-opener'] },
  back: { label: 'Back & hips', ids: ['overhead-reach', 'side-bend', 'seated-twist', 'chest-opener', 'forward-fold', 'leg-extension'] },
};

/** `k` is the share of the standard length. */
export const LENGTHS = {
  quick: { label: 'Quick', k: 0.6 },
  standard: { label: 'Standard', k: 1 },
  long: { label: 'Long', k: 1.6 },
};

export type ProgramKey = keyof typeof PROGRAMS;
export type LengthKey = keyof typeof LENGTHS;

/**
 * One stretch on one side. Its own `a` and `b` are already turned for that side, while those
 * inside `move` stay as they were written.
 */
export type StretchStep = {
  move: StretchMove;
  /** 1 and then -1 for the two sides of a stretch, 0 where there are none. */
  side: 1 | -1 | 0;
  /**
   * For this side alone: a sided stretch takes twice as long in all.
   */
  ms: number;
  a: Pose;
  b: Pose;
};

/**
 * The cast hides that `find` gives undefined for an unknown id, so callers must pass one that is
 * in `MOVES`.
 */
export const moveOf = (id: string) => MOVES.find((move) => move.id === id) as StretchMove;

/** How long a stretch takes on one side, in whole seconds. */
export const secondsOf = ({ secs }: StretchMove, length: LengthKey) => Math.round(secs * LENGTHS[length].k);

/**
 * Steps keep the order of the program, with the two sides of a stretch next to each other. The
 * full program has 12 moves, 6 of them sided, and so gives 18 steps.
 */
export function buildSteps(program: ProgramKey, length: LengthKey): StretchStep[] {
  return PROGRAMS[program].ids.map(moveOf).flatMap((move): StretchStep[] => {
    const { a, b, sided } = move;
    // Rounding comes before the change to milliseconds, so a step lasts whole seconds: 16 at the
    // quick length is 9.6, which becomes 10 and then 10000.
    const ms = secondsOf(move, length) * 1000;
    if (!sided) return [{ move, side: 0, ms, a, b }];
    // Both sides get the full time. Each end is mirrored separately, so a flow swings on the
    // second side just as on the first.
    return [
      { move, side: 1, ms, a, b },
      { move, side: -1, ms, a: mirror(a), b: mirror(b) },
    ];
  });
}
