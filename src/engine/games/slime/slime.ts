import { clamp, smoothstep } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { LID, MOUTH } from './looks';

/** The middle of the plate in the window, and how many points of it one of the plate's own takes. */
export type Place = { x: number; y: number; scale: number };

/** The plate lies where the thumb is, below the header. */
export function placeSlime({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const high = bottom - top;
  const scale = Math.max(0.01, Math.min(width / 412, high / 520, 1.7));
  return { x: width / 2, y: top + 0.54 * high, scale };
}

export const busyOn = ({ y, scale }: Place): Busy => ({ top: y - 215 * scale, bottom: y + 196 * scale });

/** All of it in one lump is so wide. */
const WIDEST = 92;

export function radiusOf(size: number) {
  'worklet';
  return WIDEST * Math.max(0, size) ** 0.42;
}

/** A drop of slime that belongs to a lump: a lump is one in the middle and some around it. */
export type Drop = { x: number; y: number; vx: number; vy: number };

export type Lump = Drop & {
  /** Its share of all the slime. */
  size: number;
  drops: Drop[];
  /** How high a finger holds it over the plate, in points. */
  lift: number;
  /** Pressed flat by a fall, it swells back: below 0 it is flat. */
  swell: number;
  swelling: number;
  /** Creeping: where to, how far the step has gone, and how long it still waits. */
  wayX: number;
  wayY: number;
  step: number;
  wait: number;
  /** This one sets out the wrong way, until a finger has turned it round. */
  contrary: boolean;
  /** It has seen the lid, and wants to be under it. */
  hides: boolean;
  /** It only stretches a foot that way, and stays where it is. */
  calls: boolean;
  /** A finger is pulling it out of another one. */
  held: boolean;
  /** Which lump it flows into. */
  into: Lump | null;
  /** Gives it a shape of its own. */
  seed: number;
};

/** What still hangs between two lumps, or draws back into one. */
export type Thread = {
  from: Lump;
  to: Lump | null;
  /** Of the middle, in points: slime thins by its own weight. */
  thick: number;
  long: number;
  /** A torn end: where it is, and how fast it draws back. */
  x: number;
  y: number;
  vx: number;
  vy: number;
};

/** Tilted, slime hangs over the rim of the plate: how far aside from the middle of its lump, how long now, and at most. */
export type Drip = { from: Lump; aside: number; long: number; most: number };

/** Something that somebody lost in there, years ago. */
export type Thing = {
  kind: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** The lump that it sticks in. */
  in: Lump | null;
  /** How much of it can be seen, from 0 to 1. */
  bare: number;
  /** Its way to the others behind the plate, from 0 to 1. */
  way: number;
};

/** What slips out under the lid with each hum: as large as what was torn off, and seconds old. */
export type Bubble = { x: number; size: number; age: number };
export const BUBBLE_SECONDS = 3.4;

/** Where a bubble is over the plate, and how wide; without motion it stands over the jar. */
export function bubblePlace({ x, size, age }: Bubble, still: boolean) {
  'worklet';
  const aside = still ? x : x + 14 * age + 7 * Math.sin(2.3 * age + 60 * size);
  const radius = 0.4 * radiusOf(size) * smoothstep(-0.3, 0.4, age);
  return { x: MOUTH.x + 16 + aside, y: MOUTH.y - (still ? 70 : 20 + 64 * age), radius };
}

export type Finger = {
  id: number;
  x: number;
  y: number;
  lump: Lump | null;
  thread: Thread | null;
  on: 'plate' | 'slime' | 'jar' | 'lid';
  fromY: number;
  /** For how long it has been there, in seconds. */
  since: number;
  pace: number;
};

/** When a lump was torn off, after the one before, and how much it was: the jar hums it in the end. */
export type Tear = readonly [gap: number, size: number];

/** Where it goes on. Places are in the plate's points. */
export const FIRST = {
  seed: 20,
  /** How often the jar has been opened again. */
  round: 0,
  lumps: [] as (readonly [x: number, y: number, size: number])[],
  /** Which of them went astray, and whether it hides under the lid. */
  odd: -1,
  hides: false,
  inside: 1,
  torn: false,
  strayed: false,
  home: false,
  shut: false,
  tears: [] as Tear[],
  /** How many lost things stand behind the plate, which one is still in the jar, and where one is that came out: its lump, or none. */
  finds: 0,
  holds: -1,
  thing: null as null | readonly [kind: number, x: number, y: number, lump: number],
};
export type Kept = typeof FIRST;

export type SlimeEvent =
  | { what: 'knocks' }
  | { what: 'pours'; much: number; pace: number }
  | { what: 'grips' }
  | { what: 'stretch'; long: number; thick: number; pace: number }
  | { what: 'parted'; pace: number; size: number; lumps: number }
  | { what: 'landed'; size: number }
  | { what: 'met'; size: number; left: number }
  | { what: 'creeps'; size: number }
  /** One sets out the wrong way, or hides; and a finger has turned it round, or found it. */
  | { what: 'strays' }
  | { what: 'hides' }
  | { what: 'turned' }
  | { what: 'lid'; on: 'lifted' | 'down' | 'jar' }
  | { what: 'freed' | 'spat' | 'stands'; kind: number }
  | { what: 'home' }
  | { what: 'late' }
  | { what: 'hums'; size: number }
  | { what: 'pops'; size: number }
  | { what: 'shut' }
  | { what: 'opens'; round: number }
  | { what: 'kept'; kept: Kept };

export type World = {
  place: Place;
  /** For people who want no motion. */
  still: boolean;
  seed: number;
  round: number;
  /** Of a step that is not full yet, in seconds. */
  over: number;
  lumps: Lump[];
  threads: Thread[];
  fingers: Finger[];
  drips: Drip[];
  /** How far the phone is tilted, from 0 to 1: to the right and towards us. */
  lean: { x: number; y: number };
  /** How much is in the jar, how far that is lifted, and which way it goes now. */
  inside: number;
  tilt: number;
  home: boolean;
  /** How thick it runs between the jar and the plate, from 0 to 1. */
  stream: number;
  /** Whether any of it has been torn off since the jar was opened. */
  torn: boolean;
  /** Whether one of them has had its own way. */
  strayed: boolean;
  /** A drop that the others forgot. */
  late: Lump | null;
  thing: Thing | null;
  /** What kind of thing is still in the jar, or -1. */
  holds: number;
  finds: number;
  /** The lid, from lying on the plate to sitting on the jar. */
  lid: number;
  /** Where it lies, how high a finger holds it, and who is under it, on the way where. */
  lidX: number;
  lidY: number;
  lidUp: number;
  under: Lump | null;
  goal: { x: number; y: number };
  /** A tremble of the jar, when something happened to it, and a hop of its lid. */
  shake: number;
  hop: number;
  /** Somebody has knocked, and it looks out. */
  peek: number;
  tears: Tear[];
  bubbles: Bubble[];
  /** Seconds since the last tear, or since the last hum. */
  since: number;
  /** Which tear is hummed next; -1 while nobody hums. */
  hum: number;
  /** Whether all have gone to bed. */
  shut: boolean;
  /** Seconds since a hand was there. */
  idle: number;
  /** Seconds until all of it is kept again, and whether something has changed since. */
  due: number;
  changed: boolean;
  events: SlimeEvent[];
};

export const MOST = 12;
/** What happens once in a round: one goes the wrong way, one hides, or something was lost in there. */
export function trickOf(round: number) {
  'worklet';
  return (['strays', 'hides', 'finds'] as const)[round % 3];
}

export const KINDS = 6;

/** Where a found thing stands: behind the plate, along its rim. */
export function shelfAt(kind: number) {
  'worklet';
  const along = 22 + 32 * kind;
  return { x: along, y: -192 + 0.0013 * along * along };
}

/** Where the lid is on its way, for whoever draws it. */
export function lidPlace({ lid, lidX, lidY }: Pick<World, 'lid' | 'lidX' | 'lidY'>, mouthX: number, mouthY: number) {
  'worklet';
  const t = smoothstep(0.4, 0.97, clamp(lid, 0, 1));
  return { x: lidX + (mouthX - lidX) * t, y: lidY + (mouthY - lidY) * t - 46 * Math.sin(Math.PI * t), turn: t };
}

export const LID_HOME = { x: LID.x, y: LID.y };

/** The finger of those who do not see where to lift the jar. */
export const NOBODY = -1;
