import type { Swing } from '@/kit/numbers/motion';
import type { Evening } from './evenings';
import type { Flight, Spot } from './flight';
import { type Place, TABLE } from './place';
import { newPuddles, type Puddle } from './puddles';

export type Bat = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  toX: number;
  toY: number;
  finger?: number;
  /** How it is turned by a stroke, and how far it is swung forward. */
  turn: Swing;
  push: Swing;
  /** While it wipes the table it lies there, so far from the near edge. */
  wipes: boolean;
  z: number;
  toZ: number;
  low: number;
};
export type Bear = {
  x: number;
  /** Where the bat is, and where it shall be. */
  batX: number;
  batY: number;
  toX: number;
  push: Swing;
  /** Where he looks, from -1 to 1; how long until he blinks; how glad he is. */
  lookX: number;
  lookY: number;
  blink: number;
  glad: number;
};

export type PongEvent =
  /** How hard, from 0 to 1. */
  | { what: 'tock' | 'edge'; hard: number; kept: Partial<Kept> }
  | { what: 'tick'; hard: number }
  | { what: 'missed'; rally: number; kept: Partial<Kept> }
  | { what: 'point'; mine: boolean; kept: { points: Points } }
  | { what: 'match'; on: boolean; kept: Partial<Kept> }
  | { what: 'joins'; sight: number; kept: { joined: number } }
  | { what: 'rises'; kept: Partial<Kept> }
  | { what: 'unfolds' }
  | { what: 'table' | 'net' | 'stands' | 'strains' | 'splash' | 'wiped' | 'dry' | 'fetches' | 'fetched' | 'yours' | 'comes' };

export type Points = [mine: number, his: number];
/** What joins the evening, one after the other. */
export const SIGHTS = ['bird', 'lanterns', 'boat', 'house', 'friend', 'stars'] as const;
export const FIRST = {
  /** How many evenings came before. */
  evening: 0,
  joined: 0,
  rally: 0,
  /** All strokes of this evening, and the longest rally of all evenings. */
  strokes: 0,
  longest: 0,
  /** In a match, its points; and how well he plays: from 0 to 2. */
  match: false,
  points: [0, 0] as Points,
  strength: 0,
  over: false,
  day: '',
};
export type Kept = typeof FIRST;

export type World = {
  place: Place;
  evening: Evening;
  flight: Flight;
  /** Whose stroke it is that is in the air. */
  mine: boolean;
  /** Seconds since that stroke. */
  t: number;
  ball: Spot & { turn: number };
  /** A ball that has hit the net, or was missed, falls by itself. */
  loose: { vx: number; vy: number; vz: number };
  bat: Bat;
  bear: Bear;
  /** His daughter, who gets every second ball. */
  cub?: Bear;
  /** A finger on his bat, which may be a tap. */
  tap?: { finger: number; x: number; y: number; age: number };
  /** Without a hand the ball waits on your bat for a word. */
  guided: boolean;
  word?: 'back' | 'high';
  net: Swing;
  puddles: Puddle[];
  rally: number;
  strokes: number;
  match: boolean;
  points: Points;
  strength: number;
  /** He sends the next ball up, and it stays there. */
  last: boolean;
  /** The moon comes down again, and with it another evening. */
  back: boolean;
  /** How far the net has been put up. */
  up: number;
  /** What has joined the evening: how far each has come. */
  sights: number[];
  joined: number;
  /** How far your half of the table is folded up, from 0 to 1, and whether it is on its way down. */
  folded: number;
  unfolds: boolean;
  phase: 'folded' | 'waits' | 'plays' | 'falls' | 'fetches' | 'rises' | 'stands';
  since: number;
  seconds: number;
  seed: number;
  due: number;
  events: PongEvent[];
};

const still = (): Swing => ({ at: 0, speed: 0 });
export const bearAt = (x: number, batX: number): Bear => {
  'worklet';
  return {
    x,
    batX,
    batY: 24,
    toX: x,
    push: { at: 0, speed: 0 },
    lookX: 0,
    lookY: 0.6,
    blink: 2,
    glad: 0,
  };
};

/** Another day he plays alone against your half of the table, which is `folded` up. */
export function newWorld(kept: Kept, evening: Evening, folded: boolean, place: Place): World {
  const far = { x: 0, y: 24, z: TABLE.long + 12 };
  const { joined, rally, strokes, match, points, strength, over } = kept;
  return {
    place,
    evening,
    flight: { from: { ...far }, touch: { x: 0, z: 70 }, to: { x: 0, y: 24, z: -14 }, pull: 760, curve: 0 },
    mine: false,
    t: 0,
    ball: { x: -16, y: 30, z: TABLE.long + 14, turn: 0 },
    loose: { vx: 0, vy: 0, vz: 0 },
    bat: { x: 22, y: 14, vx: 0, vy: 0, toX: 22, toY: 14, turn: still(), push: still(), wipes: false, z: 60, toZ: 60, low: 0 },
    bear: bearAt(evening === 'cub' ? 26 : 0, 47),
    cub: evening === 'cub' ? bearAt(-62, -38) : undefined,
    guided: false,
    net: still(),
    puddles: evening === 'wet' && !over ? newPuddles() : [],
    rally,
    strokes,
    match,
    points: [...points],
    strength,
    last: false,
    back: false,
    up: 1,
    sights: SIGHTS.map((_, n) => (n < joined ? 1 : 0)),
    joined,
    folded: folded && !over ? 1 : 0,
    unfolds: false,
    phase: over ? 'stands' : folded ? 'folded' : 'waits',
    since: 0,
    seconds: 0,
    seed: 11 + 31 * kept.evening,
    due: 0,
    events: [],
  };
}
