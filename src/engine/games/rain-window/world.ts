import { hash01, rand } from '@/kit/numbers/random';
import { type Coat, newCoat, put, rub } from '../../shared/wiping/coat';
import { GUESTS } from './guests';
import { insetAt, type Pane, type Window } from './places';
import { type Kept, type KeptDrop, NOTHING, type Weather, weatherOf } from './showers';

/** Kinds of what is on the glass: where it is wiped clear of mist, ice, and the grease of fingers, which mist does not like. */
export const CLEAR = 0;
export const ICE = 1;
export const GREASE = 2;

/** Points for a cell of the mist. */
const CELL = 4.4;
/** Seconds from the moment that a shower is over until the garden lies in the sun. */
export const SUNNY = 4.2;

export type Drop = {
  x: number;
  y: number;
  /** Radius. Its weight is the third power of it. */
  size: number;
  vx: number;
  vy: number;
  /** From 0, round, to 1, drawn long. */
  long: number;
  /** How many it drank. */
  drunk: number;
  /** Points until it leaves a bead behind. */
  bead: number;
  /** One of the two that race: it is fed, never pushed. */
  carries: number;
  runs: boolean;
  /** Whether a hand has led it. */
  led: boolean;
  /** Seconds since it stopped. */
  waits: number;
  /** Points that it runs before anything can stop it. */
  free: number;
  /** Seconds on the glass. */
  age: number;
};

export type Finger = {
  id: number;
  x: number;
  y: number;
  toX: number;
  toY: number;
  lift: number;
  drop?: Drop;
  /** How much mist it has wiped, and how much of that was heard. */
  wiped: number;
  heard: number;
  /** On bare glass it leaves a line. */
  writes: boolean;
  line: number[];
};

/** What has come down, on the sill. */
export type Pool = { x: number; size: number; age: number };
/** A cat who sits below the window, out of sight. Places are on the glass. */
export type Paw = {
  x: number;
  y: number;
  vx: number;
  vy: number;
  rests: number;
  /** She tires of it. */
  pats: number;
};

export type RainEvent =
  | { what: 'hold' | 'drink' | 'run' | 'wipe' | 'ice'; size: number }
  | { what: 'sill'; drunk: number; led: boolean; size: number }
  | { what: 'gust' | 'paw' | 'sun' }
  | { what: 'won'; carries: number; kept: Partial<Kept> }
  | { what: 'down'; carries: number; kept: Partial<Kept> }
  | { what: 'race' | 'left'; kept: Partial<Kept> };

export type Rain = {
  window: Window;
  pane: Pane;
  still: boolean;
  shower: number;
  weather: Weather;
  mist: Coat;
  /** The next line of mist that closes; and whether any has, the last time round. */
  line: number;
  closes: boolean;
  drops: Drop[];
  pools: Pool[];
  fingers: Finger[];
  lines: readonly (readonly number[])[];
  sill: readonly number[];
  down: Kept['down'];
  paw?: Paw;
  seed: number;
  next: number;
  due: number;
  /** Seconds of this shower, since the first hand came; since the last one was there; and since it was over. */
  time: number;
  quiet: number;
  sun?: number;
  /** How it blows, from -1 to 1. */
  wind: number;
  /** How much ice is to be seen, from 0 to 1. */
  cold: number;
  /** Who stands in the garden, and how much of them is seen. */
  guest: number;
  there: number;
  events: RainEvent[];
};

export const newDrop = (x: number, y: number, size: number): Drop => {
  'worklet';
  const rests = { vx: 0, vy: 0, long: 0, runs: false, led: false, waits: 0, free: 0, age: 0 };
  return { x, y, size, drunk: 0, bead: 30, carries: NOTHING, ...rests };
};

export function freePlace(rain: Rain, size: number) {
  'worklet';
  const { pane, drops } = rain;
  for (let n = 0; n < 6; n++) {
    const y = 12 + rand(rain) * (pane.height - 30);
    const inset = insetAt(pane, y) + size + 3;
    const x = inset + rand(rain) * (pane.width - 2 * inset);
    if (inset < pane.width / 2 && !drops.some((one) => Math.hypot(one.x - x, one.y - y) < one.size + size + 2.5)) return { x, y };
  }
}

/** The lower part of the glass freezes over, with a ragged edge. */
export function freeze({ mist }: Rain) {
  'worklet';
  for (let row = Math.floor(0.55 * mist.rows); row < mist.rows; row++) {
    for (let col = 0; col < mist.cols; col++) {
      const edge = 0.6 + 0.05 * hash01(Math.floor(col / 3)) + 0.03 * hash01(col);
      put(mist, col, row, ICE, row / mist.rows > edge ? 255 : 0);
    }
  }
}

/** What fingers have left on the glass: mist does not settle there. */
export function grease({ mist, pane }: Rain, line: readonly number[]) {
  'worklet';
  for (let n = 0; n + 3 < line.length; n += 2) {
    const [x1, y1, x2, y2] = [line[n], line[n + 1], line[n + 2], line[n + 3]];
    const way = { x1: 0.001 * x1 * pane.width, y1: 0.001 * y1 * pane.height, x2: 0.001 * x2 * pane.width, y2: 0.001 * y2 * pane.height };
    rub(mist, GREASE, way, 9, 96, 1);
  }
}

function dropOf({ width, height }: Pane, [x, y, size, carries, drunk]: KeptDrop): Drop {
  return { ...newDrop(x * width, y * height, size * width), carries, drunk, age: 9 };
}

export function newRain({ shower, clear, drops, lines, sill, down }: Kept, window: Window, still: boolean): Rain {
  const { pane } = window;
  const weather = weatherOf(shower);
  const rain: Rain = {
    window,
    pane,
    still,
    shower,
    weather,
    mist: newCoat(pane.width, pane.height, Math.max(8, Math.ceil(pane.width / CELL)), clear ? [255, 0, 0] : [0, 0, 0]),
    line: 0,
    closes: true,
    drops: drops.map((one) => dropOf(pane, one)),
    pools: [],
    fingers: [],
    lines,
    sill,
    down,
    paw: weather === 'cat' ? restingPaw(pane) : undefined,
    seed: 7 + 31 * shower,
    next: 2,
    due: 0,
    time: drops.some(({ 3: carries }) => carries !== NOTHING) ? RACE_AT : 0,
    quiet: 0,
    sun: clear ? SUNNY : undefined,
    wind: 0,
    cold: 1,
    guest: shower % GUESTS.length,
    there: 1,
    events: [],
  };
  for (const line of lines) grease(rain, line);
  const { cells } = rain.mist;
  for (let at = 0; at < cells.length; at += 4) cells[at + CLEAR] = Math.max(cells[at + CLEAR], cells[at + GREASE]);
  if (weather === 'frost' && !clear) freeze(rain);
  wet(rain, clear ? 50 : 96);
  return rain;
}

/** Drops that hang there from the start: a few large ones, and many that are small. */
export function wet(rain: Rain, most: number) {
  'worklet';
  const large = rain.drops.length;
  for (let n = large; n < most; n++) {
    const size = n < 9 ? 12 + 3 * rand(rain) : n < 32 ? 5.5 + 5 * rand(rain) : 1.8 + 2.9 * rand(rain);
    const place = freePlace(rain, size);
    if (place) rain.drops.push({ ...newDrop(place.x, place.y, size), age: 9 });
  }
}

export const restingPaw = ({ width, height }: Pane): Paw => {
  'worklet';
  return { x: 0.7 * width, y: height + 150, vx: 0, vy: 0, rests: 3, pats: 0 };
};

/** Seconds after the first touch that two drops set out. */
export const RACE_AT = 12;
