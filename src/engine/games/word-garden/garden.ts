import type { Swing } from '@/kit/numbers/motion';
import { type Hanging, hanging } from './petals';
import type { Places, Spot } from './places';

/** What is new about a flower: a bud, wet petals, both, petals that are plucked, a root that holds on. */
export type Rule = 'plain' | 'bud' | 'rain' | 'storm' | 'fading' | 'carrot';
/** A flower as it is remembered: its five letters, `_` where one was plucked, and the words that grew its petals, in their order. */
export type Grown = { letters: string; words: readonly string[] };
export type Kept = Grown & {
  /** How many stand in the bed, or stood there. */
  round: number;
  rule: Rule;
  /** Petals that are still closed, and those that hang heavy with rain. */
  shut: readonly number[];
  wet: readonly number[];
  bed: readonly Grown[];
  /** Whether this one stands there already. */
  planted: boolean;
  /** When the last one was planted: its bee sleeps there. */
  day: string;
};

/** A petal that a word has grown. `out` goes from 0 to 1; `says` is how many of its letters have come up. */
export type Petal = Hanging & { word: string; length: number; round: boolean; out: Swing; says: number };
/** A petal with a letter. `off` is how far it has fallen, once it was plucked. */
export type Lettered = Hanging & { letter: number; closed: boolean; wet: boolean; dusted: number; off: number };
/** A grain of pollen, in the flower's own measure. It lies where the finger has been, then flies to a petal's root or falls. */
export type Grain = Spot & { vx: number; vy: number; to: number; age: number; size: number; wet: boolean };

export type GardenEvent =
  | { what: 'letter'; petal: number; place: number }
  | { what: 'reads'; flower: number }
  | { what: 'back' | 'shaken' | 'known' | 'wide' | 'bee' | 'holds' | 'pulled' | 'planted' }
  | { what: 'opened'; kept: { shut: number[] } }
  | { what: 'dry'; kept: { wet: number[] } }
  | { what: 'plucked'; word: string; kept: { letters: string; words: string[] } }
  | { what: 'grown'; word: string; kept: { words: string[] } };

type Finger = Spot & {
  id: number;
  fromX: number;
  fromY: number;
  lastX: number;
  lastY: number;
  speed: number;
  does: 'spells' | 'pulls' | 'plucks' | 'opens' | 'reads';
  /** The petal that it plucks. */
  petal: number;
};

export type Garden = {
  places: Places;
  seed: number;
  rule: Rule;
  letters: string;
  known: readonly string[];
  /** The five with the letters, with the clock from the top. */
  lettered: Lettered[];
  worded: Petal[];
  /** Which letters are being spelt, by their petals. */
  path: number[];
  tapped: boolean;
  /** The word whose first letters a hint has lent. */
  lent: string;
  finger: Finger | undefined;
  grains: Grain[];
  /** Where the heart is, away from its place, how it is turned, and how far the flower has opened beyond itself. */
  x: Swing;
  y: Swing;
  turn: Swing;
  wide: number;
  bee: number;
  /** The petal on which yesterday's bee waits, or -1, and how far she has come. */
  guide: number;
  guided: number;
  /** How often somebody has pulled at a root that holds on, and how far the bed leans over to help. */
  tugs: number;
  lean: Swing;
  /** From 0, as it grows, to 1, in the bed. */
  planted: number;
  /** How far the next one has come up, from 0 to 1. */
  sprout: number;
  /** Which place in the bed is the next one's, how many are taken, which of them is being read, and how near it has come. */
  slot: number;
  bed: number;
  reads: number;
  near: number;
  moves: boolean;
  events: GardenEvent[];
};

export const ENOUGH = 5;
export const MOST = 10;
export const CLOSED = 2.75;
export const GONE = '_';
/** Where words grow: first between the lettered petals, then behind them. */
const GROWS = [1, 5, 9, 3, 7, 0, 4, 8, 2, 6];

const still = (): Swing => ({ at: 0, speed: 0 });

export function petalOf(word: string, n: number): Petal {
  'worklet';
  const direction = GROWS[n % MOST];
  const behind = n >= ENOUGH ? 12 : 0;
  return {
    direction,
    curl: { at: 0, speed: 0 },
    bend: { at: 0, speed: 0 },
    word,
    length: 124 + 10 * word.length + behind,
    round: 'aeiou'.includes(word[word.length - 1]),
    out: { at: 0, speed: 0 },
    says: 0,
  };
}

type Start = Grown & Partial<Pick<Kept, 'rule' | 'shut' | 'wet' | 'bed' | 'round'>>;

/** `known` are all words that its letters spell; `guide` is the petal that yesterday's bee flies to. */
export function newGarden(
  { letters, words, rule = 'plain', shut = [], wet = [], bed = [], round = 0 }: Start,
  places: Places,
  known: readonly string[] = [],
  guide = -1,
): Garden {
  const long = !letters.includes(GONE) && rule !== 'fading' && words.some((word) => word.length === letters.length);
  return {
    places,
    seed: 7,
    rule,
    letters,
    known,
    lettered: Array.from(letters, (letter, n) => ({
      ...hanging(2 * n, shut.includes(n) ? CLOSED : 0),
      closed: shut.includes(n),
      wet: wet.includes(n),
      dusted: 0,
      letter: letter.charCodeAt(0) - 97,
      off: letter === GONE ? 1 : 0,
    })),
    worded: words.map((word, n) => ({ ...petalOf(word, n), out: { at: 1, speed: 0 }, says: word.length })),
    path: [],
    tapped: false,
    lent: '',
    finger: undefined,
    grains: [],
    x: still(),
    y: still(),
    turn: still(),
    wide: long ? 1 : 0,
    bee: long ? 1 : 0,
    guide: long ? -1 : guide,
    guided: 0,
    tugs: 0,
    lean: still(),
    planted: 0,
    sprout: 0,
    slot: round % places.stands.length,
    bed: bed.length,
    reads: -1,
    near: 0,
    moves: true,
    events: [],
  };
}

/** Whether it may go into the bed. */
export function isReady({ rule, letters, words, wet }: Pick<Kept, 'rule' | 'letters' | 'words' | 'wet'>) {
  'worklet';
  // One that fades has been plucked down to three letters.
  return rule === 'fading' ? letters.split(GONE).length === 3 : words.length >= ENOUGH && wet.length === 0;
}

export function isReadyNow({ rule, letters, worded, lettered }: Garden) {
  'worklet';
  if (rule === 'fading') return letters.split(GONE).length === 3;
  return worded.length >= ENOUGH && !lettered.some(({ wet }) => wet);
}

const sorted = (text: string) => {
  'worklet';
  return text.split('').sort().join('');
};

/** What the letters that are left would make without one of them: a word, from which one can go on down to three. */
export function restOf(letters: string, n: number, known: readonly string[]): string | undefined {
  'worklet';
  const rest = letters.slice(0, n) + GONE + letters.slice(n + 1);
  const left = sorted(rest.split(GONE).join(''));
  const word = known.find((one) => one.length === left.length && sorted(one) === left);
  if (!word || left.length <= 3) return word;
  for (let next = 0; next < rest.length; next++) {
    if (rest[next] === GONE) continue;
    const last = sorted((rest.slice(0, next) + rest.slice(next + 1)).split(GONE).join(''));
    if (known.some((one) => one.length === last.length && sorted(one) === last)) return word;
  }
}

/** From the window into the flower's own measure. */
export function toFlower({ places, x, y }: Garden, px: number, py: number): Spot {
  'worklet';
  return { x: (100 * (px - places.head.x)) / places.reach - x.at, y: (100 * (py - places.head.y)) / places.reach - y.at };
}
