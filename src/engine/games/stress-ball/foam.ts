import type { Busy, Room } from '../../shared/stage/room';

/** The middle of the ball in the window, how many points of it one of the ball's own takes, and how much sky there is above him. */
export type Place = { x: number; y: number; scale: number; sky: number };

/** The hand of those who do not see where to press. */
export const HELPERS = [901, 902] as const;

/** Half its width and half its height, at rest. */
export const BALL = { x: 158, y: 132 };
/** How far a finger presses it in round itself, and how far it pushes it aside. */
export const REACH = 62;
export const PUSHED = 112;
/** Where the plate is, below its middle. */
export const FLOOR = 122;
export const SPOKES = 54;
export const MOST_DENTS = 7;

/** The ball lies where both thumbs are. */
export function placeBall({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const high = bottom - top;
  const scale = Math.max(0.01, Math.min(width / 412, high / 470, 1.7));
  const y = top + 0.55 * high;
  return { x: width / 2, y, scale, sky: (y - top) / scale - BALL.y };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 170 * scale, bottom: y + 200 * scale });

/** Where the foam gives way: a place on the ball at rest, how far it was pushed aside, and how deep. In points from its middle. */
export type Dent = {
  /** The finger, or -1 once that has gone. */
  id: number;
  x: number;
  y: number;
  /** Where the finger is now. */
  toX: number;
  toY: number;
  asideX: number;
  asideY: number;
  depth: number;
  /** For how long it is there, and how far it has moved since somebody asked. */
  since: number;
  rubbed: number;
};

/** A finger on the glass, in the ball's own points. */
export type Finger = { id: number; x: number; y: number };

/** A little heat that leaves the ball. */
export type Puff = { x: number; y: number; age: number; size: number };

/** Something hard under his skin, from 1 to nothing; pressed straight down, it slips away. */
export type Knot = { x: number; y: number; size: number; toX: number; toY: number; pressed: number };

/** Where the heat sits while he is hot: how much of it is left, how brightly it glows, and seconds until the next one shows. */
export type Ember = {
  x: number;
  y: number;
  left: number;
  glow: number;
  /** The same for its twin on the other side of his face: now and then there are two. */
  twin: { left: number; glow: number };
  due: number;
  count: number;
};

/** What a squeeze turns into at night: how far across the sky and up, both from 0 to 1, and how bright. */
export type Star = readonly [x: number, y: number, bright: number];
export const MOST_STARS = 26;

/** What is the matter with him today. */
export type Mood = 'hot' | 'hiccups' | 'knots' | 'awake';

export function moodOf(round: number): Mood {
  'worklet';
  return (['hot', 'hiccups', 'knots', 'awake'] as const)[round % 4];
}

/** How hot he is when he wakes. */
export function startOf(round: number) {
  'worklet';
  return { hot: 1, hiccups: 0.75, knots: 0.96, awake: 0.84 }[moodOf(round)];
}

/** Where it goes on. */
export const FIRST = {
  round: 0,
  /** From red and tight, 1, to yellow and soft, 0. */
  heat: 1,
  asleep: false,
  knots: [] as (readonly [x: number, y: number, size: number])[],
  stars: [] as Star[],
  /** The morning after he fell asleep, in epoch milliseconds: then he is awake again. */
  wakesAt: 0,
};
export type Kept = typeof FIRST;

export type BallEvent =
  | { what: 'touched'; fingers: number }
  /** A finger has moved in him, so far. */
  | { what: 'kneads'; way: number }
  | { what: 'squeezed'; long: number; deep: number }
  | { what: 'sighs'; deep: number }
  | { what: 'steams' }
  | { what: 'yawns' }
  | { what: 'hic'; held: boolean; tight: boolean; left: number }
  | { what: 'lands'; hard: number }
  | { what: 'startled' }
  /** A hand has rocked him to one side, slowly or not. */
  | { what: 'rocks'; slow: boolean }
  | { what: 'slips' }
  /** An ember under his skin has been pressed out. */
  | { what: 'cools' }
  | { what: 'loosened'; left: number }
  | { what: 'sleeps' }
  | { what: 'breathes'; in: boolean }
  | { what: 'mumbles' }
  | { what: 'moth' }
  | { what: 'wakes'; round: number }
  | { what: 'kept'; kept: Partial<Kept> };

export type World = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  seed: number;
  round: number;
  fingers: Finger[];
  dents: Dent[];
  heat: number;
  /** The heat that one sees: it follows. */
  tint: number;
  /** How much of it is pressed now, and for how long. */
  press: number;
  held: number;
  /** From awake, 0, to asleep, 1. */
  sleep: number;
  /** Seconds into a yawn, or less than nothing. */
  yawn: number;
  /** Seconds until the next blink, and until he looks somewhere else. */
  blink: number;
  looks: number;
  gaze: { x: number; y: number; toX: number; toY: number };
  breath: number;
  /** Seconds since a hand was there. */
  idle: number;
  /** Seconds for which a hand presses that nobody sees. */
  helped: number;
  puffs: Puff[];
  due: number;
  stars: Star[];
  knots: Knot[];
  ember: Ember;
  /** Seconds until the next hiccup, how many are left, and how long he has been startled out of them. */
  hic: number;
  hics: number;
  startled: number;
  /** How high he is over the plate and how fast, and how flat he is from coming down. */
  high: number;
  rising: number;
  squash: { at: number; speed: number };
  /** How far he leans aside, and how he is rocked: by which finger, which way, how far that has been, and for how long. */
  sway: { at: number; speed: number };
  rocked: { id: number; way: number; most: number; seconds: number };
  /** A moth that comes to his light: seconds since it set out, or less than nothing; and how far it is from where it sits. */
  moth: number;
  away: number;
  keeps: number;
  changed: boolean;
  events: BallEvent[];
};
