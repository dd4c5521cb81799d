import type { Swing } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { type Blow, type Body, newBody, stepBody } from '../../shared/solids/tumbling';
import { turnPose, type Vec } from '../../shared/solids/turns';
import type { Beetle } from './beetles';
import { type Kept, kindOf, sidesOf } from './boxes';
import { FELT, type TrayPlace } from './places';

export type Die = Body & { sides: number; held: boolean; cupped: boolean };
/** From 0, upright, to 1, flat. One that may be laid leans a little. */
type Flap = Swing & { flat: boolean; leans: boolean };
export type Finger = {
  id: number;
  x: number;
  y: number;
  fromX: number;
  fromY: number;
  vx: number;
  vz: number;
  since: number;
  scoops: boolean;
  /** It has hold of the cup. */
  cup: boolean;
};

/** It stands on its mouth; `high` is how far it is lifted. */
export type Cup = { x: number; z: number; speed: number; high: number; rises: boolean; toX: number; toZ: number };

export type TrayEvent = { kept?: Partial<Kept> } & (
  | { what: 'knock'; hard: number; on: Blow['on'] | 'cup' }
  | { what: 'scoop' | 'tip' | 'hop' | 'leave' | 'home' | 'back' | 'lift' | 'topple' }
  | { what: 'down'; dice: number }
  | { what: 'strain' | 'clap'; flap: number }
  /** What each die shows, what of it counts, and how many stand on each other. */
  | { what: 'thrown'; values: number[]; sum: number; stuck: boolean; tower: number }
  | { what: 'picked' | 'dotted'; die: number; value: number }
  | { what: 'laid'; flap: number }
  /** Nothing fits any more; so much is left standing. */
  | { what: 'over'; standing: number }
  | { what: 'shut' }
);

export type Tray = TrayPlace & {
  kept: Kept;
  dice: Die[];
  flaps: Flap[];
  fingers: Finger[];
  /** A throw is on its way. */
  rolling: boolean;
  /** Which side of a die looked up before it was tipped over. */
  tips?: { die: number; face: number };
  /** Dots that have left the dice, or come home to them. */
  beetles: Beetle[];
  /** Seconds since all flaps lie, or since nothing fits. */
  ended: number;
  cup?: Cup;
  blows: Blow[];
  events: TrayEvent[];
};

export const GROUND = { radius: FELT, gravity: 150 };
export const STEP = 1 / 240;
/** Numbers that are kept of a die. */
const EACH = 11;

const newDie = (sides: number, at: Vec): Die => {
  'worklet';
  return { ...newBody(sides, at), sides, held: false, cupped: false };
};

/** Any way to lie, as likely as any other. */
function shuffleDie(die: Die, chance: { seed: number }) {
  'worklet';
  for (const axis of [0, 1, 2]) turnPose(die.pose, axis === 0 ? 1 : 0, axis === 1 ? 1 : 0, axis === 2 ? 1 : 0, 6.3 * rand(chance));
}

/** The dice of a box, in a ring; `high` above the felt. */
export function diceOf(kept: Kept, chance: { seed: number }, high: number): Die[] {
  'worklet';
  const sides = sidesOf(kept);
  return sides.map((count, n) => {
    // the cup stands before them
    const turn = (kindOf(kept) === 'cup' ? 2.36 : 2.1) + (n * 2 * Math.PI) / sides.length;
    const out = sides.length > 1 ? 1.5 + 0.35 * sides.length : 0;
    const die = newDie(count, [out * Math.cos(turn), 0, out * Math.sin(turn) - (kindOf(kept) === 'cup' ? 1.5 : 0)]);
    shuffleDie(die, chance);
    die.at[1] = -die.shape.inner - high * (1 + 0.4 * n);
    return die;
  });
}

export function lyingOf(dice: readonly Die[]) {
  'worklet';
  const round = (value: number) => Math.round(1e4 * value) / 1e4;
  return dice.flatMap(({ at, pose }) => [round(at[0]), round(at[2]), ...pose.map(round)]);
}

export const CUP_HOME = [
  [0, 3.7],
  [-3.1, 2.6],
  [3.1, 2.6],
] as const;

export const newCup = (): Cup => {
  'worklet';
  const [[x, z]] = CUP_HOME;
  return { x, z, speed: 0, high: 0, rises: false, toX: x, toZ: z };
};

export function newTray(kept: Kept, place: TrayPlace): Tray {
  const own: Kept = { ...kept, flat: [...kept.flat] };
  const dice = diceOf(own, { seed: kept.seed }, 0);
  const lies = kept.lying.length === EACH * dice.length;
  dice.forEach((die, n) => {
    if (!lies) return;
    const [x, z, ...pose] = kept.lying.slice(EACH * n, EACH * (n + 1));
    die.at[0] = x;
    die.at[2] = z;
    die.at[1] = -die.shape.inner;
    die.pose = pose;
    die.asleep = true;
  });
  // else they lie as after a throw
  for (let n = 0; n < 900; n++) for (const die of dice) if (!die.asleep) stepBody(die, GROUND, STEP, []);
  return {
    ...place,
    kept: own,
    dice,
    flaps: kept.flat.map((flat) => ({ at: flat, speed: 0, flat: flat === 1, leans: false })),
    fingers: [],
    rolling: false,
    beetles: [],
    ended: 0,
    cup: !kept.free.length && kindOf(kept) === 'cup' ? newCup() : undefined,
    blows: [],
    events: [],
  };
}
