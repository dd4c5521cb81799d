import { hashSeed, type Rand, rng, shuffle } from '@/kit/numbers/random';
import { LAID } from './pictures';
import { COLUMNS, ROWS } from './places';

/** Ten bees anywhere; fourteen who sleep two and two; eighteen, and stones that look straight ahead; twelve who lie in a picture. */
export type Kind = 'ten' | 'pairs' | 'crosses' | 'picture';
export const BEES: Record<Kind, number> = { ten: 10, pairs: 14, crosses: 18, picture: 12 };

export const CELLS = COLUMNS * ROWS;
const ALL = Array.from({ length: CELLS }, (_, cell) => cell);
const seen = (ways: readonly (readonly [number, number])[]) =>
  ALL.map((cell) =>
    ways.flatMap(([right, down]) => {
      const [column, row] = [(cell % COLUMNS) + right, Math.floor(cell / COLUMNS) + down];
      return column >= 0 && row >= 0 && column < COLUMNS && row < ROWS ? [row * COLUMNS + column] : [];
    }),
  );
const SIDES = seen([
  [0, -1],
  [1, 0],
  [0, 1],
  [-1, 0],
]);
const RING = seen([
  [-1, -1],
  [0, -1],
  [1, -1],
  [-1, 0],
  [1, 0],
  [-1, 1],
  [0, 1],
  [1, 1],
]);
const CROSS = seen([
  [0, -2],
  [0, -1],
  [1, 0],
  [2, 0],
  [0, 1],
  [0, 2],
  [-1, 0],
  [-2, 0],
]);

export type Ground = {
  kind: Kind;
  /** Stones that look straight ahead, two fields far. */
  crosses: readonly number[];
  /** Where bees sleep. */
  bees: readonly number[];
};

/** Which cells a number counts. */
export const seenFrom = ({ crosses }: Pick<Ground, 'crosses'>, cell: number) => (crosses.includes(cell) ? CROSS : RING)[cell];

export const numbersOf = (ground: Ground) =>
  ALL.map((cell) => (ground.bees.includes(cell) ? -1 : seenFrom(ground, cell).filter((other) => ground.bees.includes(other)).length));

/** All that opens with a cell: from a nought on, what it sees. */
export function meadowFrom(ground: Ground, numbers: readonly number[], first: number, isOpen: (cell: number) => boolean) {
  const found = [first];
  for (const cell of found) {
    if (numbers[cell] !== 0) continue;
    for (const other of seenFrom(ground, cell)) if (!isOpen(other) && numbers[other] >= 0 && !found.includes(other)) found.push(other);
  }
  return found;
}

export const UNKNOWN = 0;
export const FREE = 1;
export const BEE = 2;

/** Something that is sure, and how one sees it. */
export type Step = {
  why: 'enough' | 'all' | 'two' | 'partner' | 'alone' | 'last';
  from: readonly number[];
  free: readonly number[];
  bees: readonly number[];
};

type Sum = { cell: number; cells: number[]; left: number };

/** The next thing that is sure, the simplest first. `known` says of each cell what is known; numbers are read only where it is free and open. */
export function nextStep(
  ground: Ground,
  numbers: readonly number[],
  known: ArrayLike<number>,
  isOpen: ArrayLike<unknown>,
): Step | undefined {
  const sums: Sum[] = [];
  for (let cell = 0; cell < CELLS; cell++) {
    if (!isOpen[cell] || numbers[cell] < 0) continue;
    const cells: number[] = [];
    let left = numbers[cell];
    for (const other of seenFrom(ground, cell)) {
      if (known[other] === UNKNOWN) cells.push(other);
      else if (known[other] === BEE) left--;
    }
    if (!cells.length) continue;
    if (left === 0) return { why: 'enough', from: [cell], free: cells, bees: [] };
    if (left === cells.length) return { why: 'all', from: [cell], free: [], bees: cells };
    sums.push({ cell, cells, left });
  }
  if (ground.kind === 'pairs') {
    const step = nextOfPairs(known);
    if (step) return step;
  }
  for (let a = 0; a < sums.length; a++) {
    for (let b = 0; b < sums.length; b++) {
      const [one, other] = [sums[a], sums[b]];
      if (a === b || one.left < other.left) continue;
      // If the one has so many more bees than the other, all that it sees alone are bees, and all that the other sees alone are none.
      let alone = 0;
      for (const cell of one.cells) if (!other.cells.includes(cell)) alone++;
      if (alone !== one.left - other.left || alone === one.cells.length) continue;
      const bees = one.cells.filter((cell) => !other.cells.includes(cell));
      const free = other.cells.filter((cell) => !one.cells.includes(cell));
      if (bees.length || free.length) return { why: 'two', from: [one.cell, other.cell], free, bees };
    }
  }
  const rest = ALL.filter((cell) => known[cell] === UNKNOWN);
  const left = ground.bees.length - ALL.filter((cell) => known[cell] === BEE).length;
  if (rest.length && left === 0) return { why: 'last', from: [], free: rest, bees: [] };
  if (rest.length && left === rest.length) return { why: 'last', from: [], free: [], bees: rest };
}

/** Each bee has one other at her side, and no more. */
function nextOfPairs(known: ArrayLike<number>): Step | undefined {
  for (let cell = 0; cell < CELLS; cell++) {
    if (known[cell] === FREE) continue;
    const unknown = SIDES[cell].filter((other) => known[other] === UNKNOWN);
    const partner = SIDES[cell].find((other) => known[other] === BEE);
    if (known[cell] === BEE) {
      if (partner !== undefined && unknown.length) return { why: 'partner', from: [cell, partner], free: unknown, bees: [] };
      if (partner === undefined && unknown.length === 1) return { why: 'partner', from: [cell], free: [], bees: unknown };
    } else if (partner === undefined && !unknown.length) return { why: 'alone', from: [], free: [cell], bees: [] };
  }
}

/** Walks through a garden by reasoning alone. Which kinds of steps it took, or nothing if one would have to guess. */
export function walk(ground: Ground, first: number) {
  const numbers = numbersOf(ground);
  const known = new Uint8Array(CELLS);
  const open = new Uint8Array(CELLS);
  const steps = new Set<Step['why']>();
  const enter = (cell: number) => {
    for (const one of meadowFrom(ground, numbers, cell, (other) => open[other] === 1)) {
      open[one] = 1;
      known[one] = FREE;
    }
  };
  enter(first);
  for (;;) {
    const step = nextStep(ground, numbers, known, open);
    if (!step) break;
    steps.add(step.why);
    for (const bee of step.bees) known[bee] = BEE;
    for (const cell of step.free) if (!open[cell]) enter(cell);
  }
  return known.includes(UNKNOWN) ? undefined : steps;
}

function scatter(kind: Kind, random: Rand, clear: readonly number[]) {
  const bees: number[] = [];
  const fits = (cell: number) => !bees.includes(cell) && !clear.includes(cell);
  const anywhere = (cells: readonly number[]) => cells[Math.floor(random() * cells.length)];
  for (let tries = 0; bees.length < BEES[kind] && tries < 400; tries++) {
    const cell = anywhere(ALL);
    if (!fits(cell)) continue;
    if (kind !== 'pairs') bees.push(cell);
    else {
      const other = anywhere(SIDES[cell]);
      if (fits(other) && ![...SIDES[cell], ...SIDES[other]].some((side) => bees.includes(side))) bees.push(cell, other);
    }
  }
  return bees.length === BEES[kind] ? bees : undefined;
}

export const crossesOf = (kind: Kind, seed: string) => {
  const random = rng(hashSeed(`${seed} crosses`));
  return kind === 'crosses' ? ALL.filter(() => random() < 0.26) : [];
};

const MOST_TRIES = 4000;

/** Lays the bees to sleep after the first touch: there is a meadow, and nobody ever has to guess. */
export function layDown(kind: Kind, seed: string, crosses: readonly number[], first: number): readonly number[] {
  const random = rng(hashSeed(`${seed} ${first}`));
  const clear = [first, ...seenFrom({ crosses }, first)];
  if (kind === 'picture')
    for (const { bees } of shuffle(random, LAID))
      if (!clear.some((cell) => bees.includes(cell)) && walk({ kind, crosses, bees }, first)) return bees;
  let second: readonly number[] | undefined;
  for (let tries = 0; tries < MOST_TRIES; tries++) {
    const bees = scatter(kind, random, clear);
    const steps = bees && walk({ kind, crosses, bees }, first);
    if (!steps) continue;
    // In the first gardens one number is always enough; the others ask for more.
    const fits = kind === 'ten' ? !steps.has('two') : kind === 'pairs' ? steps.has('partner') : steps.has('two');
    if (fits) return bees;
    second ??= bees;
    if (tries > 400) break;
  }
  return second ?? scatter('ten', random, clear) ?? [];
}
