import { BIRDS, BOTTLE, CLOTHS, type Place, STREET, WALL } from './place';

export const STEP = 1 / 120;
/** Each visit the air, the wand or the skin is another one: see `words.ts`. */
export const VISITS = ['day', 'twins', 'evening', 'frost', 'chain', 'sock'] as const;

export function kindOf(round: number) {
  'worklet';
  return VISITS[round % VISITS.length];
}

/** Of the wand; and how much smaller the second ring is, where there are two. */
export const RING = 34;
export const SECOND = 0.62;

export type Bubble = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  radius: number;
  age: number;
  /** Seconds until its skin is too thin. */
  life: number;
  own: number;
  /** How it trembles: flat and wide, and with three corners. */
  wobble: number;
  wobbling: number;
  corner: number;
  cornering: number;
  /** One of two that share a wall, which bulges into the larger one. */
  twin?: Bubble;
  /** The one before it in a chain; a head has none. */
  before?: Bubble;
  links: number;
  /** How far ferns of ice have grown over it, from 0 to 1. */
  frost: number;
  /** Which cloth flies along inside, and how that is turned. */
  sock?: number;
  turn: number;
};
/** A skin with a hole that grows: `turn` is where it began. */
export type Tear = { x: number; y: number; radius: number; own: number; turn: number; drained: number; age: number; seconds: number };
export type Drop = { x: number; y: number; vx: number; vy: number; age: number };
/** A breath that can be seen. */
export type Wisp = { x: number; y: number; turn: number; long: number; age: number };

export type BubbleEvent =
  | { what: 'born' | 'burst'; size: number }
  | { what: 'breath'; speed: number }
  | {
      what:
        | 'brushed'
        | 'landed'
        | 'pricked'
        | 'twitter'
        | 'lamp'
        | 'linked'
        | 'frozen'
        | 'rings'
        | 'shatters'
        | 'hat'
        | 'moonburst'
        | 'stands';
    }
  | { what: 'flown'; seconds: number }
  | { what: 'over' | 'sock'; kept: Partial<Kept> };

export type Kept = { round: number; over: boolean; sock: boolean; day: string };
export const FIRST: Kept = { round: 0, over: false, sock: false, day: '' };

export type World = {
  place: Place;
  still: boolean;
  round: number;
  seed: number;
  seconds: number;
  idle: number;
  due: number;
  wand: {
    x: number;
    y: number;
    vx: number;
    vy: number;
    /** Turned to its way, from 0 to 1, how it leans, and to which side the film bellies out. */
    side: number;
    lean: number;
    way: number;
    /** How far the film stands out. */
    belly: number;
    trembles: number;
    soap: number;
    held: boolean;
  };
  finger: number;
  fingerX: number;
  fingerY: number;
  /** How far it has gone since it came down: a tap goes nowhere. */
  gone: number;
  bubbles: Bubble[];
  drops: Drop[];
  tears: Tear[];
  wisps: Wisp[];
  /** The one that is followed. */
  lead?: Bubble;
  /** A frozen one that stands on the wand, and where on the glass the finger is. */
  carried?: Bubble;
  glassX: number;
  glassY: number;
  /** Which cloths are gone from the line, and the sock that has found a head: how far it has fallen. */
  taken: number[];
  falls: number;
  /** Yesterday's bubble: a pale moon, until somebody taps it. */
  pale: number;
  /** A hand that nobody sees, and for how long it has been at work. */
  helping: number;
  /** Left edge of what one sees. */
  view: number;
  /** When something last brushed against a cloth. */
  brushed: number;
  /** How each cloth swings. */
  cloths: { lean: number; leaning: number }[];
  birds: { x: number; y: number; flap: number; startled: number }[];
  grass: number;
  /** How many heads have turned, and how far the bubble has become the moon. */
  looking: number;
  moon: number;
  moonFrom: { x: number; y: number; radius: number };
  /** Which of the lamps are lit. */
  lamps: number[];
  events: BubbleEvent[];
};

/** In the evening the air stands still. */
export function isEvening(round: number) {
  'worklet';
  return kindOf(round) === 'evening';
}
/** A tap lights one of them, and puts out the others. Warm air rises there, and draws a bubble to it like a moth. */
export const LAMPS = [290, 520, 750, 950, 1190, 1380, 1640] as const;

export const newGarden = ({ round, over }: Kept, place: Place, still: boolean): World => ({
  place,
  still,
  round,
  seed: 5 + round,
  seconds: 0,
  idle: 0,
  due: 0,
  wand: { x: BOTTLE.x, y: BOTTLE.neck - 52, vx: 0, vy: 0, side: 0, lean: 0.12, way: 1, belly: 0, trembles: 0, soap: 1, held: false },
  finger: -1,
  fingerX: 0,
  fingerY: 0,
  gone: 0,
  bubbles: [],
  drops: [],
  tears: [],
  wisps: [],
  view: over ? STREET.to - place.view : 0,
  carried: undefined,
  lead: undefined,
  glassX: 0,
  glassY: 0,
  taken: [],
  falls: -1,
  pale: 0,
  helping: -1,
  brushed: -1,
  cloths: CLOTHS.map(() => ({ lean: 0, leaning: 0 })),
  birds: [0, 1].map((n) => ({ x: BIRDS.x + 60 * n, y: -place.tall * (n ? 0.24 : 0.86), flap: 0.5 * n, startled: 0 })),
  grass: 0,
  looking: over ? 1 : 0,
  moon: over ? 1 : 0,
  moonFrom: { x: WALL.x + 90, y: -WALL.high - 80, radius: 46 },
  events: [],
  lamps: LAMPS.map(() => 0),
});
