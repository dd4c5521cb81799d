import { NUT, type Place } from './looks';

// Places are in widths of a nut: x to the right and y down from the upper left corner of the bolts, heights up from a bolt's flange.

export type Nut = {
  kind: number;
  /** Its foot over the flange, and how fast it rises. */
  at: number;
  speed: number;
  /** In radians, and how fast it turns. */
  turn: number;
  spin: number;
  /** Under rust one does not see its colour. */
  rusty: boolean;
};

export type Bolt = {
  x: number;
  y: number;
  nuts: Nut[];
  /** From 0, as they were put on, to 1. */
  tight: number;
  /** Seconds since it became tight. */
  done: number;
  /** It is turned tight without a thumb. */
  auto: boolean;
};

/** A nut that is off its bolt: held by a finger, waiting over its bolt, or on its way. */
export type Loose = {
  nut: Nut;
  from: number;
  /** Where it flies. */
  to?: number;
  x: number;
  y: number;
  vx: number;
  vy: number;
  held: boolean;
};

export type NutsEvent =
  /** A nut met what is under it, so hard from 0 to 1. */
  | { what: 'tock'; hard: number; bolt: number }
  | { what: 'off' | 'on'; bolt: number }
  /** One notch of the thumb, and how tight it is now. */
  | { what: 'click'; tight: number }
  | { what: 'tight'; bolt: number }
  /** A thumb has let go before it was tight. */
  | { what: 'turned'; bolt: number; tight: number }
  /** A hand has decided where a nut goes. */
  | { what: 'move'; from: number; to: number }
  /** A nut whirls, in radians a second; 0 is the end of it. */
  | { what: 'whirl'; spin: number }
  /** A marble rolls under one of the bells. */
  | { what: 'chime'; n: number }
  /** What the last three machines are heard doing. */
  | { what: 'match' | 'puff' | 'drip' | 'opens' | 'switch' | 'lid' | 'again' }
  | { what: 'refuse' | 'knock' | 'whizz' | 'bare' | 'bell' | 'toast' | 'buttered' | 'flop' | 'bite' | 'bitten' | 'another' };

/**
 * Machines are built in turn: one butters toast, one lets marbles roll, one blows up a balloon, one lights a candle and blows it out, one
 * waters a flower under its umbrella, one switches itself off.
 */
const MADE = ['toaster', 'marbles', 'balloon', 'candle', 'umbrella', 'box'] as const;
export type Made = (typeof MADE)[number];
export const madeAfter = ({ slices }: { slices: number }): Made => MADE[slices % MADE.length];

/**
 * What comes of the toaster, one after the other: a slice that stands, one that falls on its butter, a nut, a slice that was higher up than
 * one sees and comes back with a bite gone, and one of which it takes the butter back.
 */
const TRICKS = ['stands', 'falls', 'nut', 'bitten', 'dry'] as const;
export type Trick = (typeof TRICKS)[number];
export const trickOf = ({ slices }: { slices: number }): Trick => TRICKS[Math.floor(slices / MADE.length) % TRICKS.length];

/** Bites that are gone before it comes down. */
export const goneFrom = (trick: Trick) => (trick === 'bitten' ? 1 : 0);

/** Marbles that wait for their lift lie so far from one another. */
export const APART = 23;
/** `glass`: its colour; `at`: seconds since the lift took it, or 0 while it waits; `x`: how far from the lift it waits. One that `falls` has just come from above. */
export type Marble = { glass: number; at: number; x: number; falls: boolean };

export type Machine = {
  made: Made;
  /** So many of its parts run. */
  parts: number;
  /** How far each has come in: from 0 to 1. */
  run: number[];
  /** Radians that its first wheel has turned. */
  turn: number;
  /** And its second one, behind the belt. */
  second: number;
  /** Seconds since the bread went in, and how much butter is on it. */
  toast: number;
  butter: number;
  bites: number;
  /** Seconds since the bell rang. */
  bell: number;
  /** Every nut that lands winds it up for so many seconds; and how fast it runs by now, from 0 to 1. */
  wound: number;
  pace: number;
  trick: Trick;
  /** Once it is buttered, how far the slice has fallen over, or has lost its butter again. */
  after: number;
  marbles: Marble[];
  /** Seconds since each of the marbles' bells rang. */
  chimes: number[];
  /** How full the balloon is, from 0 to 1, and seconds since it was let go. */
  air: number;
  flies: number;
  /** Seconds since the last three machines began to show what they do, and how often they have. */
  since: number;
  times: number;
};

export type World = {
  place: Place;
  still: boolean;
  bolts: Bolt[];
  /** So many nuts go onto a bolt here. */
  room: number;
  /** Parts that ran before this board. */
  before: number;
  /** How far the bolts have been pushed in, from 0 to 1; and those of the board before, which they push out. */
  come: number;
  gone: { bolts: Bolt[]; room: number };
  /** Where the hand is: it pulls a nut, or turns a full bolt; and how far it has gone since it came. */
  hand?: { finger: number; x: number; y: number; gone: number; bolt: number; turns: boolean };
  /** Where a hint points: from one bolt to another. */
  lit?: readonly [number, number];
  /** Seconds since anything was touched. */
  idle: number;
  finger?: { bolt: number; y: number; from: number; speed: number };
  loose?: Loose;
  machine: Machine;
  seconds: number;
  events: NutsEvent[];
};

export const PARTS = 8;
/** After so many the toast is gone. */
export const BITES = 5;

/** What lies on the bolts: by kind, from the bottom up. */
export type Lying = { stacks: readonly (readonly number[])[]; room: number; hidden: readonly number[]; tight: readonly boolean[] };
/** How far the machine has come. */
export type Running = { parts: number; slices: number; bites: number; turned?: readonly [bolt: number, tight: number]; done: boolean };

export const newBolts = (places: readonly { x: number; y: number }[], { stacks, hidden, tight }: Lying, falls: boolean): Bolt[] =>
  places.map(({ x, y }, n) => ({
    x,
    y,
    tight: tight[n] ? 1 : 0,
    done: 99,
    auto: false,
    nuts: (stacks[n] ?? []).map((kind, i) => ({
      kind,
      at: restOf(i, tight[n] ? 1 : 0) + (falls ? 2.2 + 0.3 * i + 0.12 * n : 0),
      speed: 0,
      turn: 0.37 * (n + (tight[n] ? 0 : 2 * i)),
      spin: 0,
      rusty: i < hidden[n],
    })),
  }));

/** A machine that has run down; `toasted` is long ago. */
export function newMachine({ parts, slices, bites }: Running): Machine {
  const toasted = parts >= PARTS;
  const made = madeAfter({ slices });
  const trick = trickOf({ slices });
  return {
    made,
    parts,
    run: Array.from({ length: PARTS }, (_, n) => (n < parts ? 1 : 0)),
    turn: 0.4,
    second: 0.7,
    toast: parts > 6 ? 99 : 0,
    butter: toasted ? 1 : 0,
    bites: (toasted ? bites : 0) + (parts > 6 && made === 'toaster' ? goneFrom(trick) : 0),
    bell: 9,
    wound: 0,
    pace: 0,
    trick,
    after: toasted ? 1 : 0,
    marbles: Array.from({ length: toasted && made === 'marbles' ? 1 + bites : 0 }, (_, n) => ({
      glass: n,
      at: 0,
      x: n * APART,
      falls: false,
    })),
    chimes: [9, 9, 9, 9],
    air: toasted ? 1 : 0.12,
    flies: 9,
    since: 9,
    times: 0,
  };
}

/** A full bolt of one colour is as tight as a thumb has left it. */
function turnBolt({ nuts, ...bolt }: Bolt, room: number, tight: number): Bolt {
  const whole = nuts.length === room && nuts.every(({ kind }) => kind === nuts[0].kind);
  return whole && !bolt.tight ? { ...bolt, tight, nuts: nuts.map((nut, n) => ({ ...nut, at: restOf(n, tight) })) } : { ...bolt, nuts };
}

export const newWorld = (
  place: Place,
  places: readonly { x: number; y: number }[],
  lying: Lying,
  running: Running,
  still: boolean,
): World => ({
  place,
  still,
  bolts: newBolts(places, lying, false).map((bolt, n) =>
    running.turned?.[0] === n ? turnBolt(bolt, lying.room, running.turned[1]) : bolt,
  ),
  room: lying.room,
  before: running.done ? running.parts - lying.tight.filter(Boolean).length : running.parts,
  come: 1,
  gone: { bolts: [], room: lying.room },
  machine: newMachine(running.done ? running : { ...running, parts: Math.min(PARTS, running.parts + lying.tight.filter(Boolean).length) }),
  idle: 9,
  seconds: 0,
  events: [],
});

/** Where the nth nut lies. Until they are tightened, there is some air between them. */
export function restOf(nth: number, tight: number) {
  'worklet';
  return nth * (NUT.high + 0.035 * (1 - tight)) + 0.02 * (1 - tight);
}
