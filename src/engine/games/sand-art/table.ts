import { isLike, within } from '@/kit/memory/likeness';
import type { Swing } from '@/kit/numbers/motion';
import { SHAPES } from './bottles';
import { type Drag, keepSand, type Sand, sandFrom, settle } from './grains';
import type { Place } from './room';
import { TRAYS } from './sands';

/** A finger that pours. Its sand comes down at `to`, seen from the bottle's middle. */
export type Pour = {
  finger: number;
  tone: number;
  to: number;
  /** How far that is from where the finger is. */
  aside: number;
  /** How far the stream has come down, from 0 to 1. */
  reach: number;
  /** Seconds since it began; whoever only taps gets a handful. */
  since: number;
  left: boolean;
  /** Grains that are due. */
  due: number;
};

/** A finger in the bottle, above the sand: if it rests it pours, if it moves it is a stick. */
export type Wish = { finger: number; px: number; py: number; since: number };
export type Stick = { finger: number; x: number; y: number; drag: Drag };
export type Bottle = { shape: number; sand: string };

/** Where it goes on the next time. */
export type Kept = Bottle & {
  /** What was in the bottle before each of the last steps. */
  steps: string[];
  tray: number;
  /** Those that stand on the sill, the newest last. */
  shelf: Bottle[];
  /** The newest has just been set there. */
  done: boolean;
};

export type TableEvent =
  /** `bare` is how much of it falls on glass. */
  | { what: 'hiss'; bare: number }
  | { what: 'slide'; much: number }
  | { what: 'scrape'; speed: number }
  | { what: 'takes' | 'full' | 'sucks' | 'squeaks' | 'corked' | 'sets' | 'purrs' | 'other' }
  /** `lies` is for sand that still moves, or has just come to rest: whoever leaves in the middle finds it so. */
  | { what: 'laid' | 'lies' | 'drawn' | 'undone' | 'stands' | 'begins' | 'tray'; kept: Partial<Kept> };

export type Table = {
  place: Place;
  still: boolean;
  sand: Sand;
  pours: Pour[];
  stick?: Stick;
  wish?: Wish;
  /** Until somebody has drawn with it, a stick waits in the sand: how far it has come, from 0 to 1. */
  waits: number;
  drew: boolean;
  /** How far the bottle leans in the hand, to the right, and the phone, in radians. */
  lean: Swing & { finger?: number; from: number; to: number };
  phone: number;
  /** Sand has slipped since something was kept. */
  moved: boolean;
  /** Seconds for which it has been moving since then. */
  unkept: number;
  tray: number;
  tone: number;
  steps: string[];
  /** The last step goes up through a straw: cells that are still to change, and what is in the bottle then. */
  straw?: { cells: number[]; next: Sand; each: number };
  /** From 0, where there is none, to 1, pressed in. */
  cork: number;
  corking: boolean;
  /** From 0, on the table, to 1, on the sill. */
  sill: number;
  done: boolean;
  shelf: Bottle[];
  /** Which bottle's land lies before the window, and how much of it has come. */
  land: number;
  came: number;
  purr: number;
  /** No sand goes in any more: how often somebody has tried since, and seconds since a hand was here. */
  full: boolean;
  tries: number;
  quiet: number;
  ran: number;
  due: number;
  seed: number;
  events: TableEvent[];
};

export const FIRST: Kept = { shape: 0, sand: '', steps: [], tray: 0, shelf: [], done: false };
export const MOST_STEPS = 8;
export const MOST_BOTTLES = 7;

const ofShape = within(0, SHAPES.length - 1);
const BOTTLE = { shape: ofShape, sand: '' };
const LIKE = { ...BOTTLE, steps: [''], tray: within(0, TRAYS - 1), shelf: [BOTTLE], done: true };

export function newTable(from: Kept, place: Place, still: boolean): Table {
  const kept = isLike(from, LIKE) ? from : FIRST;
  const { shape, sand, steps, tray, shelf, done } = kept;
  const shown = done && shelf.length > 0;
  const lies = sandFrom(sand, shape, shelf.length + 1);
  return {
    place,
    still,
    sand: lies,
    pours: [],
    stick: undefined,
    wish: undefined,
    waits: 0,
    drew: false,
    lean: { at: 0, speed: 0, finger: undefined, from: 0, to: 0 },
    phone: 0,
    moved: !shown && settle(lies, 0) > 0, // it was left in a bottle that leaned
    unkept: 0,
    tray,
    tone: 6 * tray,
    steps: [...steps],
    straw: undefined,
    cork: shown ? 1 : 0,
    corking: false,
    sill: shown ? 1 : 0,
    done: shown,
    shelf,
    land: shelf.length - 1,
    came: 1,
    purr: 0,
    full: false,
    tries: 0,
    quiet: 0,
    ran: 0,
    due: 0,
    seed: shelf.length + 7,
    events: [],
  };
}

export function keptOf({ sand, steps }: Table): Partial<Kept> {
  'worklet';
  return { shape: sand.shape, sand: keepSand(sand), steps: [...steps] };
}

/** What is in the bottle now can be had back. */
export function noteStep({ steps, sand }: Table) {
  'worklet';
  steps.push(keepSand(sand));
  if (steps.length > MOST_STEPS) steps.shift();
}

export const anySand = ({ sand: { cells } }: Table) => {
  'worklet';
  return cells.some((tone) => tone > 0);
};
