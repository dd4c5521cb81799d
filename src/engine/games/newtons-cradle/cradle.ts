import type { Swing } from '@/kit/numbers/motion';
import type { Room } from '../../shared/stage/room';
import { BALLS, CRADLE } from './looks';

/** One cradle follows the other: many behind each other, a magnet, a ball of putty, a row without an end, lamps, and an egg. */
export const KINDS = ['rows', 'magnet', 'putty', 'endless', 'lamps', 'egg'] as const;
export type Kind = (typeof KINDS)[number];
export const kindOf = (round: number) => KINDS[round % KINDS.length];

/** So many cradles stand behind each other at most. */
export const MOST = 7;
/** How much smaller each one is than the one before it. */
const FARTHER = 0.925;

/** How far out they were let go to each side, how many, and where in its swing the first was. */
export type Swinging = { left: number; right: number; lefts: number; rights: number; phase: number };

/** How far each cradle has come. */
export type Progress = {
  rows: number;
  /** By the magnet. */
  held: number;
  /** That the putty has taken. */
  blows: number;
  /** Of each lamp, from 0 to 1. */
  lit: readonly number[];
  /** From inside the egg. */
  knocks: number;
  /** Who came out of eggs, and sits on the rail since. */
  chicks: number;
};

export const FIRST = {
  round: 0,
  /** Whether the end of this round was seen. */
  done: false,
  rows: 1,
  held: 0,
  blows: 0,
  lit: [0, 0, 0, 0, 0] as readonly number[],
  knocks: 0,
  chicks: 0,
  /** The day on which it last clacked. */
  day: '',
  /** When what swings was let go, in milliseconds. */
  went: 0,
  swings: null as Swinging | null,
};
export type Kept = typeof FIRST;

export type Place = {
  width: number;
  height: number;
  /** Of the front one, and where the table lies below the first and below the nearest of seven. */
  scale: number;
  first: number;
  nearest: number;
  /** From one to the next, in points of the front one. */
  step: number;
  /** Balls of the row that leads out of the picture. */
  long: number;
  still: boolean;
};

/** What a finger does: it draws up balls, or pulls the frame. */
export type Hand = { id: number; x: number; y: number; row: number; from: number; pulls: boolean; speed: number; pulled: number };

export type CradleEvent = { kept?: Partial<Kept> } & (
  | { what: 'clack'; row: number; hard: number }
  | { what: 'draw' | 'go'; balls: number }
  | { what: 'stop' | 'rest' }
  /** A string does not stretch: the frame leans along. */
  | { what: 'strain' }
  | { what: 'another' | 'fewer'; count: number }
  /** After the full minute all of them clack as one, and stay together. */
  | { what: 'meet' }
  | { what: 'sticks'; held: number }
  | { what: 'blow'; blows: number; hard: number }
  /** The putty lies on the wood. */
  | { what: 'plop' }
  | { what: 'four' }
  /** A clack runs along the endless row, so many balls away. */
  | { what: 'runs'; far: number; hard: number }
  | { what: 'home'; sent: number; back: number }
  | { what: 'glows'; ball: number }
  | { what: 'alight' }
  | { what: 'knock'; knocks: number }
  | { what: 'ducks' }
  | { what: 'beak' | 'peep' | 'hop' }
  /** The next one has come. */
  | { what: 'stands' }
);

export type Cradles = Progress & {
  place: Place;
  kind: Kind;
  /** The rows as they are seen: a new one comes slowly out of the distance. */
  shown: number;
  /** How far each ball has swung out, in radians, row by row. */
  at: number[];
  swings: Swinging;
  /** Seconds since they were let go, or -1, and in which two thirds of a swing are gone. */
  since: number;
  fades: number;
  /** For how long they swing as one again. */
  met: number;
  /** Clacks since the last touch. */
  clacks: number;
  hands: Hand[];
  /** One hand has let go: in a moment the other's does too. */
  slips: number;
  /** How far the frame leans with a hand that pulls too hard, and how far it came towards us. */
  lean: Swing;
  pull: Swing;
  /** How far aside it is, in widths of the window, and what comes when it is gone. */
  aside: number;
  next?: Progress & { kind: Kind };
  /** Whether some hang elsewhere than they shall. */
  moves: boolean;
  /** Flashes of light between the balls, one for each row. */
  flash: number[];
  done: boolean;
  /** In which half of a swing the magnet took its last one. */
  took: number;
  /** Of the putty: how flat the last blow has made it for now, and how far it has fallen. */
  squash: Swing;
  fell: number;
  fall: number;
  /** Clacks on their way along the endless row: where, how fast, and how many balls. */
  runs: { at: number; way: 1 | -1; balls: number; hard: number }[];
  /** How many balls were sent away, and in how many seconds the answer comes. */
  away: number;
  back: number;
  /** How dark the room is. */
  dusk: number;
  /** Seconds until whoever is inside knocks back, and how it trembles. */
  reply: number;
  ducked: boolean;
  tremble: number;
  peeps: number;
  /** How far whoever has hatched is on the way to the rail. */
  hops: number;
  /** Comes to the lamps, and sits down when they hang still. */
  moth: { in: number; x: number; y: number; sits: boolean };
  /** Yesterday's clack comes home: the outer ball lifts by itself. */
  lifts: number;
  seconds: number;
  events: CradleEvent[];
};

export function placeOf({ width, height, top, bottom, still }: Room): Place {
  const scale = Math.min(width / 412, (bottom - top - 80) / 400);
  const deep = (1 - FARTHER ** (MOST - 1)) / (1 - FARTHER);
  const nearest = bottom - 84 - 30 * scale;
  // the last of seven ends below the header
  const step = Math.min(96, ((nearest - top - 14) / scale - 300 * FARTHER ** (MOST - 1)) / deep);
  const long = Math.min(MOST * BALLS, Math.ceil(width / 2 / scale / (2 * CRADLE.radius)) + 4);
  return { width, height, scale, first: Math.min(nearest, (top + bottom) / 2 + 130 * scale), nearest, step, long, still };
}

export const busyOn = ({ first, nearest, scale }: Place) => ({ top: first - 310 * scale, bottom: nearest + 30 * scale });

/** Where the foot of a row stands, and how large it is: the more there are, the nearer comes the first. */
export function rowAt({ place, shown, pull, lean }: Cradles, row: number, out: { x: number; y: number; scale: number }) {
  'worklet';
  const { scale, first, nearest, step, width } = place;
  const near = Math.max(0, shown - 1) / (MOST - 1);
  const size = FARTHER ** row;
  const far = (1 - size) / (1 - FARTHER);
  // a row that is only coming is still farther away
  const coming = Math.max(0, 1 - (shown - row));
  out.scale = scale * size * (1 + 0.0006 * pull.at);
  out.x = width / 2 + lean.at * size;
  out.y = first + (nearest - first) * near ** 0.8 - scale * step * (far + 0.5 * size * Math.min(1, coming)) + pull.at * size;
}

/** The balls that hang free: others are held by the magnet, or have fallen. */
export function freeFrom({ kind, held }: Cradles) {
  'worklet';
  return kind === 'magnet' ? held : 0;
}

/** Blows after which the putty falls. */
export const ENOUGH = 3;

export function freeTo({ kind, blows, place }: Cradles) {
  'worklet';
  if (kind === 'endless') return place.long;
  return kind === 'putty' && blows >= ENOUGH ? BALLS - 1 : BALLS;
}

export const NONE: Swinging = { left: 0, right: 0, lefts: 0, rights: 0, phase: 0 };

const progressOf = ({ rows, held, blows, lit, knocks, chicks }: Progress): Progress => ({ rows, held, blows, lit, knocks, chicks });

/** What a round begins with. The rows that were pulled up stay for the next time. */
export const freshOf = (kept: Kept): Progress => ({ ...progressOf(FIRST), rows: kept.rows, chicks: kept.chicks });

/** `away` is for how many seconds they have swung since they were let go. */
export function newCradles(kept: Kept, place: Place, away = -1): Cradles {
  const swings = kept.swings && away >= 0 && away < 260;
  // nobody misses the moment in which they meet
  const since = kept.done ? away : Math.min(away, 56);
  const kind = kindOf(kept.round);
  return {
    ...progressOf(kept),
    place,
    kind,
    shown: kind === 'rows' ? kept.rows : 1,
    at: Array.from({ length: MOST * BALLS }, (_, n) => (kind === 'magnet' && n < kept.held ? -0.3 : 0)),
    swings: (swings && kept.swings) || NONE,
    since: swings ? since : -1,
    fades: 52,
    met: swings && since > 60 ? since - 60 : 0,
    clacks: 0,
    hands: [],
    slips: 0,
    lean: { at: 0, speed: 0 },
    pull: { at: 0, speed: 0 },
    aside: 0,
    moves: false,
    flash: Array.from({ length: MOST }, () => 0),
    done: kept.done,
    took: 0,
    squash: { at: 0, speed: 0 },
    fell: kept.blows >= ENOUGH ? 1 : 0,
    fall: 0,
    runs: [],
    away: 0,
    back: 0,
    dusk: kind === 'lamps' ? 1 : 0,
    reply: 0,
    ducked: false,
    tremble: 0,
    peeps: 0,
    hops: kept.done ? 1 : 0,
    moth: { in: 0, x: 260, y: -340, sits: false },
    lifts: 0,
    seconds: 0,
    events: [],
  };
}
