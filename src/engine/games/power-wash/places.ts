import type { Room } from '../../shared/stage/room';

/** A slab: its corner and size in points, from the upper left of the place, and the part of the place that it belongs to. */
export type Slab = { x: number; y: number; width: number; height: number; part: number };
export type Round = { x: number; y: number; radius: number; part: number };

/** What a place is made of: each takes the jet in its own way. */
export type Matter = 'stone' | 'wood' | 'metal';
export type Layout = 'patio' | 'bath' | 'planks' | 'hopscotch' | 'plates';
/** What lay under the moss. */
export type Hidden = 'fish' | 'snail' | 'heart' | 'moon' | 'numbers' | 'letters' | 'mirror' | 'rose';
/** Who comes, and what for. */
export type Visit = 'bathes' | 'meets' | 'hops' | 'mirrors';

export type PlaceKind = {
  name: string;
  layout: Layout;
  matter: Matter;
  hidden: Hidden;
  visit: Visit;
  /** A note for each part that comes clean, in the order of the work; in a hopscotch each part has its own. */
  tune: readonly number[];
  /** What came to light, in a dry line. */
  says: string;
  /** What is new about it, before the first touch. */
  begins?: string;
};

export const PLACES: readonly PlaceKind[] = [
  {
    name: 'the patio',
    layout: 'patio',
    matter: 'stone',
    hidden: 'fish',
    visit: 'bathes',
    tune: [4, 7, 8, 9, 8, 7, 5, 7],
    says: 'There was a fish under it. The robin knew.',
    begins: 'Hold the jet on the moss, and draw a line.',
  },
  {
    name: 'the jetty',
    layout: 'planks',
    matter: 'wood',
    hidden: 'heart',
    visit: 'meets',
    tune: [4, 5, 7, 9, 11, 9, 8, 7],
    says: 'L and T were here. They still are.',
    begins: 'Wood likes it along the grain.',
  },
  {
    name: 'the school yard',
    layout: 'hopscotch',
    matter: 'stone',
    hidden: 'numbers',
    visit: 'hops',
    tune: [4, 5, 7, 8, 9, 11, 12, 14],
    says: 'The robin hops them in the order you washed them.',
    begins: 'Each square has its own note.',
  },
  {
    name: 'the old ferry',
    layout: 'plates',
    matter: 'metal',
    hidden: 'mirror',
    visit: 'mirrors',
    tune: [0, 4, 7, 4, 9, 7, 8, 7],
    says: 'The robin has met somebody it likes.',
    begins: 'Rust wants a slow hand.',
  },
  {
    name: 'the old bath',
    layout: 'bath',
    matter: 'stone',
    hidden: 'snail',
    visit: 'bathes',
    tune: [7, 9, 8, 5, 7, 4, 5, 7],
    says: 'The snail has been on its way for 900 years.',
  },
  {
    name: 'the tree house',
    layout: 'planks',
    matter: 'wood',
    hidden: 'moon',
    visit: 'meets',
    tune: [9, 8, 7, 5, 4, 5, 7, 7],
    says: 'Somebody carved the moon. Two came to look at it.',
  },
  {
    name: 'the station steps',
    layout: 'hopscotch',
    matter: 'stone',
    hidden: 'letters',
    visit: 'hops',
    tune: [4, 5, 7, 8, 9, 11, 12, 14],
    says: 'It spells what you washed. Almost a word.',
  },
  {
    name: 'the lighthouse door',
    layout: 'plates',
    matter: 'metal',
    hidden: 'rose',
    visit: 'mirrors',
    tune: [7, 4, 8, 4, 9, 11, 9, 7],
    says: 'North is up again.',
  },
];

/** After the last one, the first has grown green again. */
export const placeAt = (round: number) => PLACES[round % PLACES.length];

export type Place = {
  kind: PlaceKind;
  /** Where it lies in the window. */
  x: number;
  y: number;
  width: number;
  height: number;
  slabs: Slab[];
  /** A round stone in the middle; the slabs are cut around it. Where there is none its radius is negative. */
  round: Round;
  /** Where the last water gathers, if it does. */
  puddle: { x: number; y: number; radius: number };
  /** How large something is that was carved into its middle. */
  carving: number;
  /** Where the washer lies when nobody holds it, and its size there. */
  home: { x: number; y: number; scale: number };
  /** The window's size, for what flies in. */
  far: number;
};

export const GAP = 6;
/** How thick the slabs are at their foot, and how far from there to the middle of the drain. */
export const FACE = 10;
export const FOOT = 30;
export const PARTS = 8;

type Cut = readonly [col: number, row: number, across: number, part: number];
const NO_ROUND = -99;

/** Columns, rows, the part of the round stone, and the slabs. */
const LAYOUTS: Record<Layout, { cols: number; rows: number; round?: number; slabs: readonly Cut[] }> = {
  patio: {
    cols: 3,
    rows: 5,
    round: 4,
    slabs: [
      [0, 0, 2, 0],
      [2, 0, 1, 1],
      [0, 1, 1, 2],
      [1, 1, 1, 2],
      [2, 1, 1, 1],
      [0, 2, 1, 3],
      [2, 2, 1, 5],
      [0, 3, 1, 3],
      [1, 3, 1, 6],
      [2, 3, 1, 5],
      [0, 4, 1, 6],
      [1, 4, 2, 7],
    ],
  },
  bath: {
    cols: 4,
    rows: 5,
    round: 4,
    slabs: [
      [0, 0, 1, 0],
      [1, 0, 2, 1],
      [3, 0, 1, 2],
      [0, 1, 2, 0],
      [2, 1, 2, 2],
      [0, 2, 1, 3],
      [3, 2, 1, 5],
      [0, 3, 2, 3],
      [2, 3, 2, 5],
      [0, 4, 2, 6],
      [2, 4, 2, 7],
    ],
  },
  planks: { cols: 8, rows: 1, slabs: [0, 1, 2, 3, 4, 5, 6, 7].map((n): Cut => [n, 0, 1, n]) },
  hopscotch: {
    cols: 2,
    rows: 6,
    slabs: [
      [0, 5, 2, 0],
      [0, 4, 2, 1],
      [0, 3, 1, 2],
      [1, 3, 1, 3],
      [0, 2, 2, 4],
      [0, 1, 1, 5],
      [1, 1, 1, 6],
      [0, 0, 2, 7],
    ],
  },
  plates: {
    cols: 2,
    rows: 4,
    round: 4,
    slabs: [
      [0, 0, 2, 0],
      [0, 1, 1, 1],
      [1, 1, 1, 2],
      [0, 2, 1, 3],
      [1, 2, 1, 5],
      [0, 3, 1, 6],
      [1, 3, 1, 7],
    ],
  },
};

/** A place fills what header, drain and washer leave free. */
export function layPlace({ width, height, top, bottom }: Room, round = 0): Place {
  const kind = placeAt(round);
  const { cols, rows, slabs, round: middle } = LAYOUTS[kind.layout];
  const x = Math.round(Math.max(12, (width - 560) / 2));
  const y = Math.round(Math.min(top + 14, 0.3 * height));
  const foot = Math.min(bottom, height);
  const wide = Math.max(60, width - 2 * x);
  const high = Math.max(60, Math.round(foot - y - Math.min(122, 0.17 * height)));
  const [column, row] = [(wide + GAP) / cols, (high + GAP) / rows];
  const radius = middle === undefined ? NO_ROUND : Math.min(0.31 * wide, (kind.layout === 'plates' ? 0.86 : 1.02) * row);
  const [midX, midY] = [wide / 2, high / 2];
  return {
    kind,
    x,
    y,
    width: wide,
    height: high,
    slabs: slabs.map(([at, line, across, part]) => ({
      x: at * column,
      y: line * row,
      width: across * column - GAP,
      height: row - GAP,
      part,
    })),
    round: { x: midX, y: midY, radius, part: middle ?? -1 },
    puddle: { x: midX, y: midY, radius: kind.visit === 'bathes' ? 0.9 * radius : 0 },
    carving: Math.min(0.4 * wide, 0.3 * high),
    home: { x: Math.min(width - 116, x + wide - 104), y: foot - Math.min(46, 0.062 * height), scale: 0.55 },
    far: width,
  };
}

/** The middle of a part, and its size: for who steps on it, and for a screen reader. */
export function middleOf({ slabs, round }: Place, part: number) {
  'worklet';
  if (part === round.part) return { x: round.x, y: round.y, width: 2 * round.radius, height: 2 * round.radius };
  for (const { x, y, width, height, part: own } of slabs) if (own === part) return { x: x + width / 2, y: y + height / 2, width, height };
  return { x: round.x, y: round.y, width: 0, height: 0 };
}
