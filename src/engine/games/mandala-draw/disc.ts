import type { SkImage, SkVertices } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';
import type { Line } from '../../shared/strokes/line';
import { shapeOf } from './bodies';
import { earOf, type Mark } from './marks';

/** Places on the disc are shares of its radius, from its middle, and turn with it. Angles are in radians, clockwise. */
export type Disc = {
  /** Where it lies in the window, in points. */
  x: number;
  y: number;
  radius: number;
  /** For people who want no motion: the needle goes round, and the disc lies still. */
  still: boolean;
  seconds: number;
  colour: number;
  copies: number;
  turn: number;
  /** Radians a second, and how many it still goes before it rests where it began. */
  speed: number;
  left: number;
  /** Whether the needle is up and the disc hurries to where it rests. */
  homeward: boolean;
  /** Since it last rested, until it has gone round once. */
  round: number;
  /** How far the needle has come down, from 0 to 1. */
  needle: number;
  fingers: number[];
  hand?: Hand;
  /** Of a pen. */
  pressure?: number;
  /** Two fingers take back a step. */
  two: boolean;
  /** What has been made and is not yet in the picture of the disc. */
  fresh: Fresh[];
  /** How many of them wait until a frame has time to make their bodies. */
  bare: number;
  /** Whether all that it opened with could be seen once. */
  stands: boolean;
  beads: Bead[];
  ears: Ear[];
  made: number;
  /** Seconds since the disc has gone once round: a light goes out over it. */
  wave?: number;
  /** Where the needle has just met something. */
  glows: { far: number; age: number }[];
  picture?: SkImage;
  events: DiscEvent[];
};

export type Fresh = { id: number; mark: Mark; age: number; body?: SkVertices };
export type Bead = { id: number; x: number; y: number; size: number; colour: number; copies: number; age: number };
export type Ear = { id: number; far: number; angle: number; copies: number; bead: boolean };

export type Hand = { id: number; x: number; y: number } & (
  | {
      does: 'draw';
      line: Line;
      trail: number[];
      /** Where it came down near the rim, as long as it may still mean to push the disc. */
      rim?: { x: number; y: number };
      held: number;
      pitch: number;
      told: number;
      /** What is drawn of it already. */
      parts: SkVertices[];
      done: number;
    }
  | {
      does: 'carry';
      bead: number;
      copy: number;
      from: { x: number; y: number };
      /** From 0 to 1: the bead swells under the finger, and comes along once it is 1. Whoever goes on before that wants to draw. */
      taken: number;
      moved: boolean;
    }
  | {
      does: 'turn';
      angle: number;
      /** Since the last frame. */
      moved: number;
    }
);

export type DiscEvent =
  | { what: 'run'; pitch: number }
  | { what: 'half'; points: number[] }
  | { what: 'made'; id: number; points: number[]; colour: number; copies: number }
  | { what: 'set'; id: number }
  | { what: 'carried'; id: number; x: number; y: number }
  /** A finger rests where it has touched: on a ring of another colour it means that. */
  | { what: 'rests'; x: number; y: number }
  | { what: 'touched'; pitch: number }
  | { what: 'tapped'; id: number }
  | { what: 'heard'; pitch: number; bead: boolean }
  /** A hand went on from a bead before that came along. */
  | { what: 'slipped' }
  /** All that it opened with can be seen. */
  | { what: 'stands' }
  | { what: 'pushed' | 'round' | 'rested' | 'back' | 'dropped' };

export const PEN = { gap: 0.018, slow: 0.04, quick: 0.022, quickSpeed: 4 };
export const SWELL_SECONDS = 0.42;
/** The age of what has long been there. */
export const SETTLED = 9;
/** Seconds after which the opening disc tries out how to draw a line, and those after which it has. */
export const TRIES = [0.1, 0.16] as const;
export const GLOW_SECONDS = 0.5;
export const WAVE_SECONDS = 1.5;
/** The needle lies from the upper right rim to the middle. */
export const NEEDLE = -Math.PI / 4;
/** Up to here the disc is for drawing; farther out lies its rim. */
export const EDGE = 0.985;
/** A line at the rim runs along it, so far from the middle. */
export const REACH = 0.935;
export const TURN = 2 * Math.PI;
/** Notes of a five-note scale, from the rim to the middle. */
export const PITCHES = 11;

export function newDisc(place: Pick<Disc, 'x' | 'y' | 'radius' | 'still' | 'colour' | 'copies'>): Disc {
  return {
    ...place,
    seconds: 0,
    turn: 0,
    speed: 0,
    left: 0,
    homeward: false,
    round: 0,
    needle: 0,
    fingers: [],
    two: false,
    fresh: [],
    bare: 0,
    stands: false,
    beads: [],
    ears: [],
    made: 0,
    glows: [],
    events: [],
  };
}

export function pitchAt(far: number) {
  'worklet';
  return Math.round(clamp(1 - far, 0, 1) * (PITCHES - 1));
}

export function turned(x: number, y: number, angle: number) {
  'worklet';
  const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}

/** Where a place in the window lies on the disc. */
export function onDisc({ x, y, radius, turn, still }: Disc, px: number, py: number) {
  'worklet';
  return turned((px - x) / radius, (py - y) / radius, still ? 0 : -turn);
}

/** What was drawn becomes clay. */
export function make(disc: Disc, drawn: number[]) {
  'worklet';
  const { colour, copies } = disc;
  const id = ++disc.made;
  const shape = shapeOf(drawn);
  const last = drawn.length - 3;
  // A bead that nearly lies in the middle lies there, and is one.
  const central = shape === 'bead' && Math.hypot(drawn[last], drawn[last + 1]) < drawn[last + 2] + 0.02;
  const points = central ? [0, 0, drawn[last + 2]] : drawn;
  const [x, y, size] = points.slice(-3);
  const ear = earOf({ shape, points: shape === 'bead' ? points.slice(-3) : points });
  disc.ears.push({ id, ...ear, copies, bead: shape === 'bead' });
  if (shape === 'bead') disc.beads.push({ id, x, y, size, colour, copies, age: 0 });
  else disc.fresh.push({ id, mark: { shape, colour, copies, points }, age: 0 });
  disc.events.push({ what: 'made', id, points, colour, copies });
}

/** What the script thread knows of the disc, up to the mark `known`: a picture, and all that is not in it. */
export type Laid = { picture: SkImage; marks: { id: number; mark: Mark }[]; beads: Bead[]; ears: Ear[]; known: number };

export function lay(disc: Disc, { picture, marks, beads, ears, known }: Laid) {
  'worklet';
  const later = ({ id }: { id: number }) => {
    'worklet';
    return id > known;
  };
  const { hand, fresh } = disc;
  const carried = hand?.does === 'carry' && hand.moved ? disc.beads.find(({ id }) => id === hand.bead) : undefined;
  const settled = (id: number) => {
    'worklet';
    return disc.beads.find((bead) => bead.id === id)?.age ?? SETTLED;
  };
  disc.picture?.dispose();
  disc.picture = picture;
  disc.made = Math.max(disc.made, known);
  disc.fresh = [...marks.map((one) => fresh.find(({ id }) => id === one.id) ?? { ...one, age: SETTLED }), ...fresh.filter(later)];
  for (const one of fresh) if (!disc.fresh.includes(one)) one.body?.dispose();
  disc.beads = [
    ...beads.map((bead) => (bead.id === carried?.id ? carried : { ...bead, age: settled(bead.id) })),
    ...disc.beads.filter(later),
  ];
  disc.ears = [...ears, ...disc.ears.filter(later)];
}

/** For those who do not see the disc: another ring of petals or beads, outside of those before it. */
export function makeAt(disc: Disc, bead: boolean, rings: number) {
  'worklet';
  const far = 0.14 + ((0.17 * rings) % 0.68);
  const angle = ((rings % 2) * Math.PI) / disc.copies - Math.PI / 2;
  const width = (PEN.slow + PEN.quick) / 2;
  const points: number[] = [];
  for (let at = far; at < far + (bead ? 0.01 : 0.2); at += 0.02) points.push(at * Math.cos(angle), at * Math.sin(angle), width);
  make(disc, points);
}

/** Frees what has been painted of it. */
export function letGo(disc: Disc) {
  'worklet';
  disc.picture?.dispose();
  disc.picture = undefined;
  for (const { body } of disc.fresh) body?.dispose();
  disc.fresh = [];
}
