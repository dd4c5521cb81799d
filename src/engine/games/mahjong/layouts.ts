/*
 * Builds the layouts once from ground plans with floors set on them, and finds out on demand which
 * tiles touch. A spot's place in its list is the number of its tile, by which kinds, frozen tiles
 * and the way refer to it. So the order of the spots must hold, and so must that of the layouts,
 * which a deal knows only by number.
 */
import type { Spot } from './places';

/** Ground plans, at most eight tiles wide: `#` is a tile. */
const PLANS = {
  bed: ['..####..', '.######.', '.######.', '.######.', '.######.', '.######.', '..####..'],
  pond: ['.######.', '########', '###..###', '###..###', '###..###', '########', '.######.'],
  gate: ['########', '########', '.######.', '.##..##.', '.##..##.', '.##..##.', '###..###'],
  steps: ['###.....', '#####...', '######..', '########', '########', '..######', '...#####', '.....###'],
  cross: ['..####..', '..####..', '.######.', '########', '########', '.######.', '..####..', '..####..'],
  boat: ['...##...', '..####..', '..####..', '...##...', '########', '########', '.######.', '..####..'],
  leaf: ['...##...', '..####..', '.######.', '########', '########', '.######.', '..####..', '...##...'],
  rows: ['########', '########', '........', '########', '########', '........', '########'],
  house: ['...##...', '.######.', '########', '.######.', '.######.', '.##..##.', '.##..##.'],
  moon: ['..#####.', '.#####..', '#####...', '#####...', '#####...', '.#####..', '..#####.'],
} as const;

/** A floor on others: pushed on by half a tile or not, and at most so many tiles wide and deep around the middle. */
type Floor = readonly [x: 0 | 1, y: 0 | 1, wide: number, deep: number];

/**
 * Column and row name a quarter of a tile. A tile with its middle at 2, 0 covers columns 1 and 2
 * in rows -1 and 0.
 */
const covers = ([x, y]: Spot, column: number, row: number) => column >= x - 1 && column < x + 1 && row >= y - 1 && row < y + 1;

/** Where a tile on a floor would lie on tiles with all of its width. */
function onTop(below: readonly Spot[], floor: number, [x, y, wide, deep]: Floor): Spot[] {
  const columns = below.map((spot) => spot[0]);
  const rows = below.map((spot) => spot[1]);
  // The middle of the floor right below, not of the ground plan.
  const [midX, midY] = [(Math.min(...columns) + Math.max(...columns)) / 2, (Math.min(...rows) + Math.max(...rows)) / 2];
  const spots: Spot[] = [];
  // Both limits lie beyond the largest plan, whose last middles are at 14. Steps of two keep tiles
  // of one floor from overlapping.
  for (let row = y; row <= 18; row += 2) {
    for (let column = x; column <= 16; column += 2) {
      // On `bed` the middle is 7, 6. A floor of [1, 1, 3, 5] gets columns 5, 7 and 9, but only
      // rows 3, 5, 7 and 9: pushed on by half a tile, it has no row at the middle, and so four
      // instead of five.
      if (Math.abs(column - midX) > wide - 1 || Math.abs(row - midY) > deep - 1) continue;
      const quarters = [column - 1, column].flatMap((cx) => [row - 1, row].map((cy) => [cx, cy] as const));
      // All four quarters need something under them, though it may be four different tiles. So
      // nothing hangs over an edge or a hole.
      if (quarters.every(([cx, cy]) => below.some((spot) => covers(spot, cx, cy)))) spots.push([column, row, floor]);
    }
  }
  return spots;
}

/**
 * The plans are counted in whole tiles and the spots in halves: a sign at index 3 lies at x 6.
 */
function layout(plan: keyof typeof PLANS, ...upper: Floor[]): readonly Spot[] {
  const floors: Spot[][] = [
    PLANS[plan].flatMap((row, down) => [...row].flatMap((sign, across) => (sign === '#' ? [[2 * across, 2 * down, 0] as const] : []))),
  ];
  // Each floor rests on the one before it, and the length so far is its number: 1 for the first
  // above the ground.
  for (const floor of upper) floors.push(onTop(floors[floors.length - 1], floors.length, floor));
  const spots = floors.flat();
  // Tiles go in pairs, so an odd one is left out. It is the last spot of the topmost floor, so
  // nothing loses its support.
  return spots.length % 2 ? spots.slice(0, -1) : spots;
}

/** Thirty tables, ten of each size. */
export const LAYOUTS: readonly (readonly Spot[])[] = [
  layout('bed', [1, 1, 3, 5], [0, 0, 2, 2]),
  layout('boat', [0, 1, 4, 4], [1, 1, 2, 4]),
  layout('leaf', [1, 1, 3, 3], [0, 0, 2, 2]),
  layout('gate', [1, 0, 5, 4]),
  layout('cross', [1, 1, 3, 3]),
  layout('house', [1, 1, 3, 4], [0, 0, 2, 3]),
  layout('moon', [1, 1, 5, 5], [0, 0, 2, 3]),
  layout('steps', [1, 1, 3, 3]),
  layout('rows', [1, 0, 3, 7]),
  layout('pond', [1, 1, 7, 3]),
  layout('pond', [1, 1, 7, 7]),
  layout('cross', [0, 1, 4, 5], [1, 0, 3, 4]),
  layout('leaf', [1, 1, 5, 5], [0, 0, 4, 4], [1, 1, 1, 1]),
  layout('gate', [0, 1, 6, 7], [1, 0, 5, 4]),
  layout('house', [0, 1, 6, 7], [1, 1, 3, 4]),
  layout('steps', [1, 1, 5, 5], [0, 0, 4, 3]),
  layout('boat', [0, 1, 6, 7], [1, 0, 5, 5]),
  layout('rows', [0, 0, 6, 7]),
  layout('bed', [1, 1, 5, 5], [0, 0, 4, 3]),
  layout('moon', [1, 1, 7, 7], [0, 0, 6, 5]),
  layout('pond', [0, 0, 8, 7]),
  layout('cross', [1, 1, 7, 7], [0, 0, 6, 5], [1, 1, 3, 3]),
  layout('leaf', [1, 1, 7, 7], [0, 0, 6, 6], [1, 1, 5, 5]),
  layout('gate', [0, 0, 8, 7], [1, 1, 5, 4]),
  layout('house', [0, 0, 8, 7], [1, 1, 5, 5]),
  layout('steps', [0, 0, 6, 6], [1, 1, 5, 5], [0, 0, 2, 3]),
  layout('rows', [0, 0, 8, 7]),
  layout('boat', [0, 0, 8, 8], [1, 1, 5, 7]),
  layout('bed', [0, 0, 6, 6], [1, 1, 5, 5]),
  layout('moon', [0, 0, 8, 7], [1, 1, 5, 5]),
];

export type Neighbours = { above: readonly number[]; left: readonly number[]; right: readonly number[] };

/**
 * By number of the layout. Layouts never change, so what is found once stays right. It is worth
 * keeping: each of up to 96 spots is compared with all the others three times, and the free tiles
 * are asked for again and again.
 */
const known = new Map<number, readonly Neighbours[]>();

/** Which tiles lie on a tile, and beside it. */
export function neighboursOf(layout: number): readonly Neighbours[] {
  const before = known.get(layout);
  if (before) return before;
  const spots = LAYOUTS[layout];
  const numbers = (is: (spot: Spot) => boolean) => spots.flatMap((spot, n) => (is(spot) ? [n] : []));
  // Closer than two half tiles means overlapping. Only the next floor counts as above, since a
  // tile two floors up also holds down one in between. Beside means touching: exactly two across,
  // and in the same row, as rows of one floor lie two apart.
  const found = spots.map(([x, y, floor]) => ({
    above: numbers(([a, b, on]) => on === floor + 1 && Math.abs(a - x) < 2 && Math.abs(b - y) < 2),
    left: numbers(([a, b, on]) => on === floor && a === x - 2 && Math.abs(b - y) < 2),
    right: numbers(([a, b, on]) => on === floor && a === x + 2 && Math.abs(b - y) < 2),
  }));
  known.set(layout, found);
  return found;
}
