import { isLike, within } from '@/kit/memory/likeness';
import { lerp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import type { Bird } from './bird';
import { KINDS } from './pictures';
import type { Turtle } from './turtles';

/** **A beach seen from above**, the sea at its upper edge. Places are in points of the window. */
export type Edge = {
  /** How far down the water stands on average, and how much its edge swings. */
  line: number;
  bow: number;
  seed: number;
};

export type Wave = {
  phase: 'rests' | 'comes' | 'goes';
  /** Seconds since that began. */
  since: number;
  /** How far it comes up the beach, in points. */
  far: number;
};

/** A dent that is still to be pressed in. */
export type Dent = { x: number; y: number; size: number; turn: number; deep: number };
/** `along` is how far it went since the last dent, `went` since the last step, `rested` for how many seconds it has not moved. */
export type Finger = { id: number; x: number; y: number; along: number; went: number; speed: number; rested: number; stroke: number };
/** Where lines were drawn, for those who follow them. */
export type Trace = { x: number; y: number; stroke: number };
/** Where somebody small has walked. */
export type Print = { x: number; y: number; size: number };
/** What lies on the beach. */
export type Thing = { kind: number; x: number; y: number; turn: number; finger?: number };
/** Where somebody has touched the water. */
export type Ring = { x: number; y: number; age: number };

/** Where it goes on the next time: nothing of what was written. */
export type Kept = {
  /** Since the morning. */
  waves: number;
  things: (readonly [kind: number, x: number, y: number, turn: number])[];
  /** How many young turtles have reached the sea. */
  turtles: number;
  /** When something last happened, in milliseconds. */
  left: number;
};

export type BeachEvent =
  /** `wet` is how wet the sand is there. */
  | { what: 'crunch'; speed: number; wet: number }
  | { what: 'comes' | 'goes' | 'laps'; hour: number }
  | { what: 'splash' | 'lifts' | 'lies' | 'peeps' | 'hatches' | 'shy' | 'finds' | 'stars' }
  /** `taken`: there was something written, and it is gone. */
  | { what: 'gone'; taken: boolean; kept: Partial<Kept> }
  | { what: 'swims'; kept: Partial<Kept> }
  | { what: 'moved'; kept: Partial<Kept> };

export type Beach = Room & {
  dark: boolean;
  edge: Edge;
  wave: Wave;
  /** How far the last wave has wetted the sand, and how wet that still is, from 0 to 1. */
  wet: Edge & { much: number };
  fingers: Finger[];
  strokes: number;
  dents: Dent[];
  traces: Trace[];
  things: Thing[];
  rings: Ring[];
  prints: Print[];
  bird?: Bird;
  turtles: Turtle[];
  /** How many have reached the sea, and how many have hatched since the morning. */
  atSea: number;
  hatched: number;
  /** What was written at night stands here, as stars in the wet sand. */
  stars: { x: number; y: number }[];
  /** All waves since the morning, and those since something was written. */
  all: number;
  waves: number;
  written: boolean;
  /** Waves that were called while another one was still under way. */
  called: number;
  /** Strength with which water wears away what is written, now; 0 most of the time. */
  wash: number;
  washed: number;
  /** From 0, full day, to 1, night. */
  hour: number;
  /** Seconds since the last touch. */
  quiet: number;
  /** From 0, asleep, to 1: how much the sea moves while no wave comes. */
  idle: number;
  ran: number;
  due: number;
  seed: number;
  events: BeachEvent[];
};

export const FIRST: Kept = { waves: 0, things: [[0, 0.8, 0.8, 12]], turtles: 0, left: 0 };
const isThing = (thing: unknown) =>
  Array.isArray(thing) && thing.length === 4 && thing.every(Number.isFinite) && KINDS[thing[0]] !== undefined;
const LIKE = { waves: within(0, 1e6), things: [isThing], turtles: within(0, 1e6), left: 0 };

export const home = (height: number) => {
  'worklet';
  return 0.225 * height;
};

/** In the dark it begins at dusk, and is night sooner. */
export function hourAt(waves: number, dark: boolean) {
  'worklet';
  return dark ? Math.min(1, lerp(0.66, 1, waves / 4)) : Math.min(1, waves / 10);
}

const MORNING = 4 * 3_600_000;
/** More than these are taken back by the sea. */
export const MOST_THINGS = 8;

/** A few hours later it is another day, and the sea has left something. */
export function since(kept: Kept, now: number): Kept {
  if (!isLike(kept, LIKE)) return FIRST;
  if (!kept.left || now - kept.left < MORNING) return kept;
  const day = Math.floor(now / 86_400_000);
  const fresh = [day % KINDS.length, 0.2 + 0.11 * (day % 6), 0.5 + 0.05 * (day % 4), 47 * (day % 8)] as const;
  return { ...kept, waves: 0, things: [...kept.things, fresh].slice(-MOST_THINGS) };
}

export function newBeach({ waves, things, turtles }: Kept, room: Room, dark: boolean): Beach {
  const { width, height, still } = room;
  const edge = { line: home(height), bow: 0.062 * width, seed: 2.2 };
  return {
    ...room,
    dark,
    edge,
    wave: { phase: 'rests', since: 13, far: 0 }, // nobody waits long for the first
    wet: { ...edge, line: edge.line + 34, much: 1 },
    fingers: [],
    strokes: 0,
    dents: [],
    traces: [],
    things: things.map(([kind, x, y, turn]) => ({ kind, x: x * width, y: y * height, turn, finger: undefined })),
    rings: [],
    prints: [],
    bird: undefined,
    turtles: [],
    atSea: turtles,
    hatched: 0,
    stars: [],
    all: waves,
    waves: 0,
    written: false,
    called: 0,
    wash: 0,
    washed: 0,
    hour: hourAt(waves, dark),
    quiet: 0,
    idle: still ? 0 : 1,
    ran: 0,
    due: 0,
    seed: waves + things.length + 1,
    events: [],
  };
}

export function keptOf({ all, things, width, height, atSea }: Beach): Partial<Kept> {
  'worklet';
  const share = (x: number) => Math.round(1000 * x) / 1000;
  return {
    waves: all,
    things: things.map(({ kind, x, y, turn }) => [kind, share(x / width), share(y / height), Math.round(turn)] as const),
    turtles: atSea,
  };
}

/** How far down the water's edge is. The shader has the same. */
export function edgeAt({ line, bow, seed }: Edge, x: number) {
  'worklet';
  return line + bow * (0.66 * Math.sin(0.0142 * x + seed) + 0.34 * Math.sin(0.0285 * x + 1.7 * seed + 1));
}

const MOST_PRINTS = 150;

export function leavePrint({ prints }: Beach, x: number, y: number, size: number) {
  'worklet';
  if (prints.length >= MOST_PRINTS) prints.shift();
  prints.push({ x, y, size });
}

/** From 0 to 1. */
export function wetAt({ edge, wet }: Beach, x: number, y: number) {
  'worklet';
  return y < edgeAt(edge, x) + 30 ? 1 : y < edgeAt(wet, x) ? wet.much : 0;
}
