import type { SkImage, SkSurface } from '@shopify/react-native-skia';
import type { Room } from '../../shared/stage/room';
import type { Genes } from './genes';
import type { Grown } from './kept';

/** So many pieces has a stem. */
export const JOINTS = 9;

/** So many seconds after something new came up, heads still look for a place in the light. */
export const SEEKS = 5;

/** All in points from the middle of the lawn. */
export type Flower = {
  x: number;
  y: number;
  genes: Genes;
  /** How large it looks, from where it stands. */
  depth: number;
  /** Where its stem goes when the air is still: x and y of each joint, from the root. */
  joints: number[];
  long: number;
  /** How far the wind bends it, in radians at the head, and how fast. */
  bend: number;
  turn: number;
  /** How long a finger let it swell, from 0 to 1. */
  swell: number;
  open: number;
  opening: number;
  /** One that comes up by itself: how far it has come. */
  rise: number;
  side: number;
  /** Let go, it lifts its head; so much of that is still to come. */
  lifts: number;
  ringing: number;
  ripe: boolean;
  /** The picture of its open head. */
  head?: SkImage;
};

export type Gust = { x: number; y: number; v: number; age: number };
export type Mote = { x: number; y: number; vx: number; vy: number; age: number; ink: number; size: number };
export type Sprout = { x: number; y: number; one: Flower; other: Flower; grown: number };
export type Bee = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  goal?: Flower;
  last?: Flower;
  sits: number;
  left: number;
  home: boolean;
  call?: { x: number; y: number };
};
/** He wears what he took, and gives it back when he is tickled. */
export type Mole = { x: number; y: number; up: number; hat?: Flower };
/** One that still grows: the finger that leads it, and the way of that since it left the ground. */
export type Stem = { flower: Flower; path: number[]; x: number; y: number };
/** A finger: it leads a stem, the wind or the bee, or pulls at a head. */
export type Hand = { id: number; x: number; y: number; fromX: number; fromY: number; pulls?: Flower; leads?: Stem; pulled?: boolean };

export type GardenEvent =
  | { what: 'sown' | 'leaf' | 'landed' | 'home' | 'morning' | 'dusk' | 'mole' | 'ducks' | 'full'; x: number; strength: number }
  | { what: 'bloom' | 'brushed' | 'rings'; x: number; strength: number; high: number }
  | { what: 'picked'; x: number; strength: number; high: number }
  | { what: 'grown'; grown: Grown };

/** Where the middle of the lawn lies in the window, and how many points one of its own has. */
export type Place = Room & { x: number; y: number; scale: number };

export type Garden = {
  place: Place;
  seed: number;
  time: number;
  /** By day one sows; at dusk the bee is out; at night she is home. */
  phase: 'day' | 'dusk' | 'night';
  mornings: number;
  /** From the back to the front. */
  flowers: Flower[];
  stems: Stem[];
  /** The bouquet in one's hand. */
  picked: Flower[];
  mole: Mole | undefined;
  hands: Hand[];
  gusts: Gust[];
  motes: Mote[];
  bee: Bee | undefined;
  sprouts: Sprout[];
  evening: number;
  /** How dark it has become; it follows the evening. */
  night: number;
  /** Seconds that are not yet played, and until what has changed is kept; 0 if nothing has. */
  left: number;
  unkept: number;
  /** So long heads still make room for each other. */
  seeks: number;
  /** Flowers that a hand has sown since the morning, and seconds since a hand was here. */
  sown: number;
  quiet: number;
  /** Where heads are painted. */
  pool?: SkSurface | null;
  events: GardenEvent[];
};

/** Where its joints are in the wind, from the root up, into `out`; gives the place of its head, and how far that is turned. */
export function poseOf({ x, y, joints, bend, rise, ringing }: Flower, out?: number[], at = 0) {
  'worklet';
  let px = x;
  let py = y;
  let lastX = 0;
  let lastY = 0;
  if (out) {
    out[at] = px;
    out[at + 1] = py;
  }
  for (let i = 0; i < JOINTS; i++) {
    const [jx, jy] = [joints[2 * i], joints[2 * i + 1]];
    const part = (i + 1) / JOINTS;
    const turn = bend * part * (0.45 + 0.75 * part);
    const sin = turn * (1 - (turn * turn) / 6);
    const cos = 1 - (turn * turn) / 2 + (turn * turn * turn * turn) / 24;
    const [dx, dy] = [(jx - lastX) * rise, (jy - lastY) * rise];
    px += cos * dx - sin * dy;
    py += sin * dx + cos * dy;
    lastX = jx;
    lastY = jy;
    if (out) {
      out[at + 2 * i + 2] = px;
      out[at + 2 * i + 3] = py;
    }
  }
  return { x: px, y: py, turn: 0.8 * bend + 0.05 * ringing };
}

/** How far the n-th of a bouquet leans aside, in radians: neighbours in time stand apart, and no two in one place. */
export const leanIn = (count: number, n: number) => {
  'worklet';
  return count > 1 ? (((n * 17) % count) / (count - 1) - 0.5) * Math.min(1.7, 0.34 * count) : 0;
};

/** Half the width of its head when it is open. */
export const sizeOf = ({ depth, long, swell, genes }: Flower) => {
  'worklet';
  return depth * (36 + 13 * Math.min(1, long / 300) + 30 * swell) * (1 + 0.34 * genes.cup);
};
