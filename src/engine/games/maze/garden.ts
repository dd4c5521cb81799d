import { hash01, type Rand, randInt, shuffle } from '@/kit/numbers/random';

/** Ways out of a cell, as bits. */
export const UP = 1;
export const RIGHT = 2;
export const DOWN = 4;
export const LEFT = 8;
export const WAYS = [
  [UP, 0, -1],
  [RIGHT, 1, 0],
  [DOWN, 0, 1],
  [LEFT, -1, 0],
] as const;

export function back(way: number) {
  'worklet';
  return way < 4 ? way * 4 : way / 4;
}

/** Each kind of garden wants something else of the hand. */
export const KINDS = ['paths', 'thin', 'dusk', 'twins', 'forks', 'bare'] as const;
export type Kind = (typeof KINDS)[number];

export type FindKind = 'cat' | 'gnome' | 'dial' | 'fig';
export type Garden = {
  kind: Kind;
  columns: number;
  rows: number;
  /** For each cell, where one can go. */
  ways: readonly number[];
  /** In the middle, three cells wide. */
  fountain: number;
  entrance: number;
  /** Where the second hat comes from, if there is one. */
  gate?: number;
  /** A thin place in the hedge, from a cell to the one beyond it. */
  thin?: readonly [number, number];
  /** Every dead end has something in it. */
  finds: readonly { kind: FindKind; cell: number }[];
};
type Ground = Pick<Garden, 'columns' | 'rows' | 'fountain'>;

/** The cell beyond one side, or -1. */
export function beyond({ columns, rows }: Pick<Garden, 'columns' | 'rows'>, cell: number, way: number) {
  'worklet';
  const [x, y] = [cell % columns, Math.floor(cell / columns)];
  if (way === 1) return y > 0 ? cell - columns : -1;
  if (way === 2) return x < columns - 1 ? cell + 1 : -1;
  if (way === 4) return y < rows - 1 ? cell + columns : -1;
  return x > 0 ? cell - 1 : -1;
}

/** Whether a cell lies in the square round the fountain. */
export function inSquare({ columns, fountain }: Pick<Garden, 'columns' | 'fountain'>, cell: number) {
  'worklet';
  const [dx, dy] = [(cell % columns) - (fountain % columns), Math.floor(cell / columns) - Math.floor(fountain / columns)];
  return Math.abs(dx) <= 1 && Math.abs(dy) <= 1;
}

/** How many steps it is from a cell to each other one. */
export function distances({ columns, ways }: Pick<Garden, 'columns' | 'ways'>, from: number) {
  'worklet';
  const far = ways.map(() => -1);
  far[from] = 0;
  const line = [from];
  for (let n = 0; n < line.length; n++) {
    const cell = line[n];
    const open = ways[cell];
    for (let bit = 0; bit < 4; bit++) {
      if (!(open & (1 << bit))) continue;
      const to = cell + (bit === 0 ? -columns : bit === 1 ? 1 : bit === 2 ? columns : -1);
      if (to < 0 || to >= far.length || far[to] >= 0) continue;
      far[to] = far[cell] + 1;
      line.push(to);
    }
  }
  return far;
}

/** The cells from one place to another, without the first. */
export function routeTo(garden: Pick<Garden, 'columns' | 'rows' | 'ways'>, from: number, to: number) {
  'worklet';
  const far = distances(garden, to);
  const route: number[] = [];
  for (let cell = from; far[cell] > 0; ) {
    let next = -1;
    for (const way of [1, 2, 4, 8]) {
      const near = garden.ways[cell] & way ? beyond(garden, cell, way) : -1;
      if (near >= 0 && far[near] === far[cell] - 1) next = near;
    }
    route.push(next);
    cell = next;
  }
  return route;
}

function join(garden: Ground & { ways: number[] }, cell: number, way: number) {
  garden.ways[cell] |= way;
  garden.ways[beyond(garden, cell, way)] |= back(way);
}

const SIZES: Record<Kind, { rows: readonly number[] /** How often a path goes on from an older place: many forks. */; forks: number }> = {
  paths: { rows: [9, 11], forks: 0 },
  thin: { rows: [11], forks: 0.08 },
  dusk: { rows: [11], forks: 0.05 },
  twins: { rows: [11], forks: 0.1 },
  forks: { rows: [11], forks: 0.4 },
  bare: { rows: [11], forks: 0 },
};
const COLUMNS = 7;

/** The nth garden of a kind. One way between any two places: a tree that grows until it fills the ground. Both sides are odd, so that there is a middle. */
export function growGarden(rand: Rand, kind: Kind, n: number): Garden {
  const { rows: sizes, forks } = SIZES[kind];
  const [columns, rows] = [COLUMNS, sizes[Math.min(n, sizes.length - 1)]];
  const [midX, midY] = [(columns - 1) / 2, (rows - 1) / 2];
  const entrance = (rows - 1) * columns + midX;
  const garden = { kind, columns, rows, fountain: midY * columns + midX, entrance, ways: new Array<number>(columns * rows).fill(0) };
  const { ways } = garden;
  const square = (cell: number) => inSquare(garden, cell);
  // Round the fountain one can walk.
  ways.forEach((_, cell) => {
    if (!square(cell) || cell === garden.fountain) return;
    for (const [way] of WAYS) {
      const to = beyond(garden, cell, way);
      if (to >= 0 && square(to) && to !== garden.fountain) join(garden, cell, way);
    }
  });
  if (kind === 'bare') {
    // Nothing is planted yet.
    ways.forEach((_, cell) => {
      if (cell === garden.fountain) return;
      for (const [way] of WAYS) {
        const to = beyond(garden, cell, way);
        if (to >= 0 && to !== garden.fountain) join(garden, cell, way);
      }
    });
    return { ...garden, finds: [] };
  }

  const seen = ways.map((_, cell) => square(cell));
  seen[entrance] = true;
  const path = [entrance];
  while (path.length) {
    const at = rand() < forks ? randInt(rand, 0, path.length - 1) : path.length - 1;
    const free = shuffle(rand, WAYS).find(([way]) => {
      const to = beyond(garden, path[at], way);
      return to >= 0 && !seen[to];
    });
    if (!free) {
      path.splice(at, 1);
      continue;
    }
    join(garden, path[at], free[0]);
    const to = beyond(garden, path[at], free[0]);
    seen[to] = true;
    path.push(to);
  }
  // There is one gate to the fountain, and a long way to it.
  const far = distances(garden, entrance);
  let [gate, longest] = [[0, 0, 0], -1];
  for (let cell = 0; cell < ways.length; cell++) {
    if (square(cell)) continue;
    for (const [way] of WAYS) {
      const to = beyond(garden, cell, way);
      if (to < 0 || !square(to) || (to % columns !== midX && Math.floor(to / columns) !== midY) || far[cell] <= longest) continue;
      longest = far[cell];
      gate = [cell, way, to];
    }
  }
  const thin = kind === 'thin' ? ([gate[0], gate[2]] as const) : undefined;
  if (!thin) join(garden, gate[0], gate[1]);
  const top = kind === 'twins' ? midX : undefined;

  const ends = ways
    .map((open, at) => ({ open, at }))
    .filter(({ open, at }) => at !== entrance && at !== top && at !== thin?.[0] && !square(at) && (open & (open - 1)) === 0)
    .sort((a, b) => far[b.at] - far[a.at] + hash01(a.at) - hash01(b.at))
    .map(({ at }) => at);
  const kinds: FindKind[] = ['cat', 'gnome', 'dial'];
  return { ...garden, thin, gate: top, finds: ends.map((cell, n) => ({ kind: kinds[n] ?? 'fig', cell })) };
}
