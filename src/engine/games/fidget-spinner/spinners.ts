import type { Busy, Room } from '../../shared/stage/room';
import { type Guest, newGuest } from './guest';

export type Spinner = {
  turn: number;
  /** Radians a second: its hum follows this. */
  speed: number;
  /** From 1, held above the others, to 0, on the axle. */
  above: number;
  /** Seconds since it was last flicked; -1 if it stands. */
  run: number;
};

/** What a set wants of the hand: a flick; to be wound up against a spring; or that each turns against the one below, since they rub. */
const WANTS = ['flick', 'wind', 'against'] as const;
export function wantOf(set: number) {
  'worklet';
  return WANTS[set % WANTS.length];
}

export type Hand = {
  id: number;
  x: number;
  y: number;
  lastX: number;
  lastY: number;
  pace: number;
  /** Which spinner it has, or the next one, or the cap in the middle, which slows all of them. */
  on: number | 'next' | 'cap';
  /** Whether what it touched stood still, and for how long it has been there. */
  stood: boolean;
  /** How far it has wound up a spring, in radians; nothing if there is none. */
  wound?: number;
  seconds: number;
  left: boolean;
};

export type Kept = {
  /** How each of them stands, and how fast it turns. */
  turns: number[];
  speeds: number[];
  /** In which colours they are. */
  set: number;
  /** The colours of the flowers that have been made: they stay in the rim of the table. */
  wreath: number[];
  /** Whether the ladybird has been here. */
  met: boolean;
};

export type SpinnerEvent = { kept?: Partial<Kept> } /** An arm passes the top, slowly enough to be told from the next. */ & (
  | { what: 'swish'; spinner: number; speed: number }
  | { what: 'runs'; speeds: number[]; rub: boolean }
  /** One more tooth of a spring. */
  | { what: 'winds' }
  | { what: 'touched' | 'flicked' | 'set'; spinner: number; speed: number }
  /** One has come to rest; `seconds` after its last flick. */
  | { what: 'rest'; spinner: number; seconds: number }
  /** All stand, and light up one after the other. */
  | { what: 'all'; count: number }
  | { what: 'petal'; spinner: number }
  /** One more petal of the flower of light; and from time to time, as long as that is whole. */
  | { what: 'opens'; petal: number }
  | { what: 'whole' }
  | { what: 'rubs'; speed: number }
  | { what: 'flower' | 'off' | 'down' | 'flies' | 'dizzy' | 'sits' | 'kept' }
);

/** Where the axle is, and how many points one of the table's own takes. */
export type Place = { x: number; y: number; scale: number };

export type World = {
  place: Place;
  spinners: Spinner[];
  hands: Hand[];
  /** Where the next spinner is. It waits below, once somebody has turned the first. */
  next: { x: number; y: number };
  offers: boolean;
  /** How far its dish has come onto the table, from 0 to 1: with nothing left to lie on it, it goes. */
  dish: number;
  set: number;
  wreath: number[];
  /** In which order they came to rest. */
  order: number[];
  /** Seconds since all stand after a run; -1 before. */
  stands: number;
  ran: boolean;
  /** For how long one has been fast, in seconds: a flower of light opens in the whirl, petal by petal. */
  whirl: number;
  /** How high all five have risen, from 0 to 1. */
  lift: number;
  guest: Guest;
  met: boolean;
  time: number;
  toldAt: number;
  keptAt: number;
  still: boolean;
  events: SpinnerEvent[];
};

/** In points from the axle. */
export const RADIUS = 172;
export const SIZES = [1, 0.8, 0.63, 0.48, 0.35];
export const WAITING = { x: 0, y: 272, size: 0.29 };
export const THIRD = (2 * Math.PI) / 3;

export const FIRST: Kept = { turns: [-Math.PI / 2], speeds: [0], set: 0, wreath: [], met: false };

export function placeSpinner({ width, top, bottom }: Room): Place {
  const free = bottom - top;
  const scale = Math.min(width / 412, free / 548, 1.6);
  return { x: width / 2, y: top + free / 2 - 62 * scale, scale };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 262 * scale, bottom: y + (WAITING.y + 60) * scale });

/** Their arms come to rest in each other's gaps: together they are a flower. */
export function restOf(spinner: number) {
  'worklet';
  return -Math.PI / 2 + (spinner % 2) * (THIRD / 2);
}

export function newSpinner(spinner: number, above = 0): Spinner {
  'worklet';
  return { turn: restOf(spinner), speed: 0, above, run: -1 };
}

export function newWorld({ turns, speeds, set, wreath, met }: Kept, place: Place, still: boolean): World {
  const spinners = turns.slice(0, SIZES.length).map((turn, i): Spinner => {
    const speed = speeds[i] ?? 0;
    return { turn, speed, above: 0, run: speed ? 0 : -1 };
  });
  const offers = met || spinners.length > 1 || wreath.length > 0 || spinners[0].speed !== 0;
  return {
    place,
    spinners,
    hands: [],
    next: { x: WAITING.x, y: WAITING.y + (offers ? 0 : 300) },
    offers,
    dish: offers && spinners.length < SIZES.length ? 1 : 0,
    set,
    wreath: [...wreath],
    order: [],
    stands: -1,
    ran: spinners.some(({ speed }) => speed !== 0),
    whirl: 0,
    lift: 0,
    guest: newGuest(met),
    met,
    time: 0,
    toldAt: 0,
    keptAt: 0,
    still,
    events: [],
  };
}

export function keptOf({ spinners, set, wreath, met }: World): Partial<Kept> {
  'worklet';
  return { turns: spinners.map(({ turn }) => turn), speeds: spinners.map(({ speed }) => speed), set, wreath: [...wreath], met };
}
