import type { Busy, Room } from '../../shared/stage/room';
import { GLASS, LEAN } from './looks';

/** Where the lamp's foot stands, and how many points of the screen one of its own takes. */
export type Place = { x: number; y: number; scale: number };

/** How much of a height one sees, looking down a little. */
export const COS = Math.sqrt(1 - LEAN * LEAN);
const ABOVE = 566;
const BELOW = 104;

/** The lamp stands as large as the room lets it. */
export function placeLamp({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const high = bottom - top;
  const scale = Math.max(0.01, Math.min(high / (ABOVE + BELOW), width / 290));
  const spare = high - (ABOVE + BELOW) * scale;
  return { x: width / 2, y: top + ABOVE * scale + 0.55 * spare, scale };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 560 * scale, bottom: y + 30 * scale });

/** The button on its foot: where, and how far around it a finger counts. */
export const BUTTON = { x: 0, y: -52, radius: 17, reach: 44 };

// Places are in the lamp's points: across from its middle, and up from the floor of the glass. A size is a radius squared, so that
// two that flow together keep their wax.

export type Ball = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  size: number;
  /** From 0, cold, to 1. */
  heat: number;
  /** How big it wants to be while it still hangs on the horn; 0 once it is free. */
  wants: number;
  /** Where its horn stands on the pool, and how far the neck has torn: from 0 to 1. */
  root: number;
  torn: number;
  /** Its size when it tore off: what is left of the neck flows back. */
  neck: number;
  /** Whether it has been up, and may come home into the pool. */
  risen: boolean;
  /** Seconds for which it flows into no other, because a hand has just parted them. */
  apart: number;
  /** The number of the one that it flows into, or NOBALL. */
  into: number;
  /** Its number: no two are alike. Those that lay there cold have none, and are below nothing. */
  born: number;
};

/** Somebody lives in there. */
export type House = {
  x: number;
  y: number;
  /** The number of the ball that carries it, or NOBALL while it stands on the pool. */
  on: number;
  /** How far it stands over what carries it, where other wax lies on that. */
  climb: number;
  /** How far it has come out of the wax, from 0 to 1. */
  out: number;
};
/** An answer to a letter: it sways up from its house, hangs under the lid, and is out on the next evening. */
export type Lantern = { x: number; y: number; bright: number; burnt: boolean };

export const NOBALL = -99;
export const MOST_HOUSES = 7;
/** Closer neighbours than this hang a string of lights between them. */
export const NEIGHBOURS = 52;

export type Finger = { id: number; x: number; y: number; since: number };

/** Cold wax as it fell: across, up, and its radius. */
export type Lump = readonly [x: number, y: number, radius: number];
const FELL: readonly Lump[] = [
  [-46, 104, 31],
  [30, 98, 25],
  [8, 136, 17],
];

/** Where it goes on. */
export const FIRST = {
  lit: false,
  light: 0,
  warm: 0,
  balls: FELL,
  /** Where each house stands, and on which of the balls, or none. */
  houses: [] as (readonly [x: number, on: number])[],
  /** Evenings on which it was lit, and whether somebody has moved in on this one. */
  evenings: 0,
  moved: false,
  /** How many lanterns hang under the lid. */
  lanterns: 0,
  /** When it was last seen, in epoch milliseconds. */
  at: 0,
};
export type Kept = typeof FIRST;

export type LampEvent =
  | { what: 'switched'; on: boolean; byItself: boolean }
  /** The glass is touched. */
  | { what: 'touched' }
  /** A horn has let go of its ball; one has come down; two have become one. */
  | { what: 'rises'; size: number }
  | { what: 'home'; size: number; first: boolean }
  | { what: 'met'; size: number }
  | { what: 'parted'; size: number }
  /** The metal ticks as it warms and cools. */
  | { what: 'ticks' }
  | { what: 'breathes' }
  | { what: 'moves in'; houses: number }
  | { what: 'neighbours'; count: number }
  /** A very small submarine brings the letters. */
  | { what: 'post' }
  /** Somebody sends a lantern up. */
  | { what: 'answers'; count: number }
  | { what: 'kept'; kept: Partial<Kept> };

export type Lamp = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  lit: boolean;
  /** The light, from 0 to 1. It fades slowly when the lamp is switched off. */
  light: number;
  /** The warmth of the wax. */
  warm: number;
  balls: Ball[];
  houses: House[];
  lanterns: Lantern[];
  fingers: Finger[];
  /** The finger that lies on the button of the lit lamp. */
  presser?: number;
  /** And for how many seconds. */
  pressing: number;
  /** Where the pool leans up to a warm hand, and how high. */
  lean: number;
  rise: number;
  time: number;
  next: number;
  count: number;
  /** How many have come down again since it was lit. */
  home: number;
  /** The breath of the large one: from 0 to 1 and round again, six times a minute. */
  breath: number;
  breathes: boolean;
  evenings: number;
  moved: boolean;
  /** For how many seconds it has been lit, and the way of the submarine that comes once in an evening: from 0 to 3, or less than nothing. */
  lived: number;
  post: number;
  /** How many strings of lights hang, and how far the button is pressed in. */
  strings: number;
  pressed: number;
  /** Seconds without a hand; until the metal ticks again; for which a hand warms it that nobody sees; until all is kept again. */
  idle: number;
  tick: number;
  helped: number;
  due: number;
  changed: boolean;
  events: LampEvent[];
};

/** All the wax: as high as it stands in the glass when all of it lies. */
export const ALL = 112;
export const WIDE = 2 * GLASS.foot - 14;

/** From the screen to the lamp's own places: across from its middle, and up from the floor of the glass. */
export function inGlass({ x, y, scale }: Place, px: number, py: number) {
  'worklet';
  return { x: (px - x) / scale, y: (y - py) / scale - GLASS.floor * COS };
}
