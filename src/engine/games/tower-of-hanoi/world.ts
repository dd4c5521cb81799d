import type { Swing } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Waiting } from '../../shared/rest/patient';
import type { Pegs } from './grips';
import { BOARD, LEAN, PEG, SPACE, THICK, UPRIGHT } from './looks';
import { type Place, pegX } from './places';
import type { Way } from './way';

// All in points of the looks: x from the middle peg, high from the board.

export type Ring = {
  /** Its picture, from 0 to 9. */
  size: number;
  x: number;
  high: number;
  speed: number;
  /** On a peg, in the hand, through the air, on the way with its tower, or on a smaller one, where it cannot stay. */
  now: 'on' | 'held' | 'flies' | 'walks' | 'refused';
  /** How it leans, in radians. */
  tilt: Swing;
  /** Where a flight began, where it ends, how far it is, and how much higher it goes than others. */
  fromX: number;
  fromHigh: number;
  to: number;
  flight: number;
  long: number;
  above: number;
  /** Where it was before. */
  home: number;
};

export type Hold = {
  finger: number;
  /** From this ring of the peg upwards. */
  rings: number[];
  peg: number;
  x: number;
  high: number;
  startX: number;
  startHigh: number;
  /** Whether these were chosen already: another tap lets go of them. */
  again: boolean;
  /** From the finger to the ring. */
  offX: number;
  offHigh: number;
  vx: number;
  vh: number;
  free: boolean;
  /** A tower that knows the way, or one that is too heavy. */
  knows: boolean;
  heavy: boolean;
  /** Pulled aside so far that it holds fast. */
  jammed: boolean;
};

export type HanoiEvent =
  | { what: 'lifted' | 'free' | 'jams' | 'heavy' | 'sings'; size: number }
  /** It lay on a smaller ring, or `bare` on the board, where a peg is missing. */
  | { what: 'refused'; size: number; bare: boolean }
  /** Chosen by a tap; without rings nothing is any more. */
  | { what: 'picked'; from?: number; rings?: number }
  | { what: 'hums'; peg: number }
  /** `felt`: it has landed on the finger that is a peg. */
  | { what: 'clink'; size: number; strength: number; felt: boolean }
  | { what: 'nods' | 'no-way' | 'finger' | 'slips' | 'ringlet' | 'over' }
  | { what: 'sets-out' | 'moved'; from: number; to: number; rings: number }
  | { what: 'stands'; rings: number }
  | { what: 'tinkle'; ring: number };

export type Hanoi = {
  place: Place;
  rings: Ring[];
  /** The rings on each peg, from below. */
  pegs: number[][];
  bends: Swing[];
  hold?: Hold;
  waiting?: Waiting;
  /** Chosen by a tap, and raised a little. */
  picked?: { peg: number; rings: number[] };
  /** So many of the smallest know the way by themselves. */
  knows: number;
  /** Instead of a middle peg there is a finger, and for some seconds the light that it leaves. */
  gap?: { finger: number; up: number; left: number; lean: number; glimmers: number };
  /** How far a tower has walked, in moves. */
  way?: Way & { seconds: number; long: number; done: number; floors: number[]; heard: number };
  /** Since the tower nodded, or stood; -1: not. */
  nod: number;
  nods: number[];
  /** Whether it sings as it bows: it has arrived. */
  sings: boolean;
  /** A new tower that knows the way says so once. */
  greets: boolean;
  stood: boolean;
  /** The small towers on the wall, the newest last, and for how long that one has been falling into its place; -1: it stands. */
  shelf: number[];
  drops: number;
  /** The brass rings on the smallest ring, and the one that lies before the board. */
  worn: number;
  ringlet?: { finger: number; x: number; high: number; falls?: number };
  seconds: number;
  left: number;
  events: HanoiEvent[];
};

/** For so many seconds a finger's light stays when the finger has gone. */
export const LINGERS = 10;
/** Above this a ring is free of its peg. */
export const TIP = PEG.high - 4;
/** Where a brass ring lies before the board. */
export const RINGLET_LIES = { x: 142, high: -(BOARD.deep * LEAN + BOARD.thick + 13) / UPRIGHT };

const atRest = (): Swing => ({ at: 0, speed: 0 });

/** Which picture each ring has, from the smallest: those that know a way are the same in the next tower. */
const SIZES_OF = [
  [3, 5, 7],
  [3, 5, 7, 9],
  [1, 3, 5, 7, 9],
  [0, 1, 3, 5, 7, 9],
  [0, 1, 3, 5, 6, 7, 9],
  [0, 1, 3, 4, 5, 6, 7, 9],
  [0, 1, 2, 3, 4, 5, 6, 7, 9],
  [0, 1, 2, 3, 4, 5, 6, 7, 8, 9],
];
export const FEWEST = 3;
export const MOST = 10;
export const sizesFor = (count: number) => {
  'worklet';
  return SIZES_OF[count - FEWEST];
};

type Lying = { pegs: Pegs; knows: number; gap: boolean };

export function newHanoi(place: Place, { pegs, knows, gap }: Lying): Hanoi {
  const sizes = sizesFor(pegs.flat().length);
  return {
    place,
    rings: sizes.map((size, ring) => {
      const peg = pegs.findIndex((on) => on.includes(ring));
      const [x, high] = [pegX(peg), THICK * pegs[peg].indexOf(ring)];
      const flight = { fromX: x, fromHigh: high, to: peg, flight: 0, long: 1, above: 0, home: peg };
      return { size, x, high, speed: 0, now: 'on', tilt: atRest(), ...flight };
    }),
    pegs: pegs.map((on) => [...on]),
    bends: [atRest(), atRest(), atRest()],
    knows,
    gap: gap ? { finger: -1, up: pegs[1].length ? 1 : 0, left: pegs[1].length ? LINGERS : 0, lean: 0, glimmers: 0 } : undefined,
    nod: -1,
    nods: [],
    sings: false,
    greets: false,
    stood: false,
    shelf: [],
    drops: -1,
    worn: 0,
    seconds: 0,
    left: 0,
    events: [],
  };
}

export function nearestPeg(x: number) {
  'worklet';
  return clamp(Math.round(x / SPACE) + 1, 0, 2);
}

export function toBoard({ x, y, size }: Place, px: number, py: number) {
  'worklet';
  return { x: (px - x) / size, high: (y - py) / size / UPRIGHT };
}

/** Whether there is a peg: wood, or a finger. */
export function isPeg({ gap }: Hanoi, peg: number) {
  'worklet';
  return peg !== 1 || !gap || gap.up > 0.4;
}

/** Whether a ring may lie on a peg: on a larger one, or on the board. */
export function mayLie(world: Hanoi, ring: number, peg: number) {
  'worklet';
  const below = world.pegs[peg].filter((other) => other !== ring);
  return isPeg(world, peg) && (!below.length || below[below.length - 1] > ring);
}

export function clink(world: Hanoi, ring: number, speed: number) {
  'worklet';
  const { size, x } = world.rings[ring];
  const felt = world.gap !== undefined && world.gap.finger >= 0 && nearestPeg(x) === 1;
  world.events.push({ what: 'clink', size, strength: clamp(speed / 900, 0.05, 1), felt });
}

/** How much the light of a finger trembles before it goes out. */
export function flicker({ left, finger }: NonNullable<Hanoi['gap']>, seconds: number) {
  'worklet';
  return finger >= 0 ? 0 : smoothstep(0, 3, 3.5 - left) * (0.5 + 0.5 * Math.sin(17 * seconds));
}
