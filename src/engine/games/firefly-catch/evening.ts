import { clamp, fract, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { CROWNS, JAR } from './looks';

// The garden is measured from the middle of its lower edge, y up, and is 412 wide on every phone. All times are in seconds.

/** Each kind's own blinking: short and long. */
export const KINDS = ['..', '-', '...', '.-', '--', '-.', '..-', '....', '-..', '.-.', '-.-', '.--'] as const;
const SHORT = 0.26;
const LONG = 0.82;
const GAP = 0.32;
const PAUSE = 1.5;

/** When each light of a kind begins, and how long it lasts. */
export function beatsOf(kind: number) {
  'worklet';
  let at = 0;
  return [...KINDS[kind]].map((sign) => {
    const lasts = sign === '-' ? LONG : SHORT;
    const beat = { at, lasts };
    at += lasts + GAP;
    return beat;
  });
}

export const roundOf = (kind: number) => {
  'worklet';
  const last = beatsOf(kind).at(-1);
  return last ? last.at + last.lasts + PAUSE : 1;
};

/** Light swells and sinks, it never flashes. */
export function lightOf(kind: number, since: number) {
  'worklet';
  let light = 0;
  for (const { at, lasts } of beatsOf(kind))
    light = Math.max(light, smoothstep(at - 0.07, at + 0.09, since) * smoothstep(at + lasts + 0.16, at + lasts - 0.06, since));
  return light;
}

/** In the jar all beat like one heart, with two strokes. */
export function heart(turn: number) {
  'worklet';
  const beat = (at: number, wide: number) => Math.exp(-(((turn - at) / wide) ** 2));
  return Math.max(beat(0.16, 0.085), 0.72 * beat(0.4, 0.1));
}

export type Fly = {
  kind: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  /** 1 is near, 0.5 far away. */
  near: number;
  /** rest: tired, in the grass. hand: carried on a finger. roam: about. listen: it stops. answer: it blinks back. come: on its way. jar: in it. rise: let go. tree: at home. */
  phase: 'rest' | 'hand' | 'roam' | 'listen' | 'answer' | 'come' | 'jar' | 'rise' | 'tree';
  since: number;
  /** Of its own rhythm, and of the heart that all share. */
  clock: number;
  turn: number;
  pace: number;
  light: number;
  number: number;
  /** In the trees. */
  seat: number;
  /** It answers no lantern, and comes by itself when none has shone for a while. */
  shy: boolean;
  /** It answers none either: it wants to be chased so many times more. */
  chases: number;
};

/** The middle of the garden's lower edge in the window, and how large a point of it is. */
export type Place = Room & { x: number; y: number; scale: number };

/** What goes on the next time: whether the lantern is warm, who is in the jar already, and whether they were let go. */
export type Kept = { evening: number; friends: number; warm: boolean; caught: boolean[]; jar: 'open' | 'closed' | 'empty' };
export const FIRST: Kept = { evening: 0, friends: 0, warm: false, caught: [], jar: 'open' };

export type Tap = { down: number; up: number };
export type EveningEvent = {
  what:
    | 'blink'
    | 'tap'
    | 'heard'
    | 'unknown'
    | 'dizzy'
    | 'dodge'
    | 'climb'
    | 'slip'
    | 'hide'
    | 'teases'
    | 'takeoff'
    | 'enter'
    | 'lid'
    | 'beat'
    | 'lift'
    | 'rise'
    | 'home'
    | 'echo'
    | 'chorus'
    | 'clink'
    | 'asleep';
  kind: number;
  x: number;
  kept?: Partial<Kept>;
};

export type Evening = {
  place: Place;
  number: number;
  /** Seconds that are not yet played. */
  left: number;
  /** After a long time without anybody they sleep, from 0 to 1. */
  sleep: number;
  /** What somebody in the bush blinks back, and for how long already. */
  echo: readonly Tap[];
  echoes: number;
  /** What those in the closed jar or in the trees blink back, and for how long already. */
  chorus: readonly Tap[];
  sung: number;
  finger: number;
  /** Where the finger is that carries a tired one. From a firm one nothing slips. */
  hand: { x: number; y: number; firm: boolean };
  warm: boolean;
  seconds: number;
  seed: number;
  flies: Fly[];
  taps: Tap[];
  held: boolean;
  /** Seconds since somebody touched the lantern, and when the next one comes by itself. */
  idle: number;
  lures: number;
  /** How often somebody has tried in vain to call the one that wants something else, or has had it on a finger. */
  tries: number;
  flame: number;
  /** How far the lid is above the jar; it lies in the grass until it is wanted. */
  lid: { phase: 'grass' | 'closing' | 'on' | 'held' | 'off'; since: number; up: number; fast: number; from: number; knocks: number };
  /** It gets dark as they rise into the trees, from 0 to 1. */
  dusk: number;
  /** So long they still whirl around a lantern that flickered wildly. */
  dizzy: number;
  /** How much those in the jar keep time with each other, from 0 to 1. */
  together: number;
  /** So many live in the trees from other evenings. */
  friends: number;
  events: EveningEvent[];
};

/** Where a firefly sits in the trees: evenly over the crowns, ten in each. */
export function seatAt(seat: number) {
  'worklet';
  const { x, y, r } = CROWNS[seat % CROWNS.length];
  const row = Math.floor(seat / CROWNS.length);
  const turn = 2.39996 * row + 1.9 * (seat % CROWNS.length) + 0.5 * hash01(seat);
  const out = 0.9 * r * Math.sqrt((((7 * row + 4) % 10) + 0.5) / 10);
  return { x: clamp(x + out * Math.cos(turn), -190, 190), y: y + 0.84 * out * Math.sin(turn) };
}

/** Soft wandering, each on a way of its own. */
export function wayOf({ number, near }: Fly, seconds: number) {
  'worklet';
  const t = 0.22 * seconds + 40 * hash01(number);
  const side = lerp(-165, 165, fract((0.618034 * number) / 1.7)); // neighbours fly apart
  return {
    x: clamp(side + 70 * Math.sin(1.1 * t + number) + 32 * Math.sin(2.7 * t), -178, 178),
    y: lerp(610, 430, near) + 52 * Math.sin(0.9 * t + 2 * number) + 24 * Math.sin(3.1 * t + number),
  };
}

/** How much of the chorus shines at a height: it begins below and runs up through the crowns. Nothing while none goes on. */
export function chorusAt({ chorus, sung }: Pick<Evening, 'chorus' | 'sung'>, y: number) {
  'worklet';
  if (!chorus.length) return undefined;
  const since = sung - 0.0016 * Math.max(0, y - JAR.y);
  let light = 0;
  for (const { down, up } of chorus) {
    const at = down - chorus[0].down;
    const lasts = Math.max(0.16, up - down);
    light = Math.max(light, smoothstep(at - 0.08, at + 0.1, since) * smoothstep(at + lasts + 0.3, at + lasts, since));
  }
  return light;
}

/** In the grass before the jar, where a tired one sits. */
export const REST = { x: 44, y: 64 };
export const RIM = { x: JAR.x, y: JAR.y + JAR.high };
