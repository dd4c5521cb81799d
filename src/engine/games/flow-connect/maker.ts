import { rand, type Seeded, shuffle } from '@/kit/numbers/random';

export type Path = readonly number[];
export type Board = {
  size: number;
  /** Cells that are holes: no tube goes there. */
  holes: readonly number[];
  /** The one way to fill it, colour by colour. The balls are its ends. */
  ways: readonly Path[];
};

export const neighbours = (size: number, cell: number) => {
  const column = cell % size;
  return [column > 0 ? cell - 1 : -1, column < size - 1 ? cell + 1 : -1, cell - size, cell + size].filter(
    (one) => one >= 0 && one < size * size,
  );
};

/** Whether a path may go on into a cell without lying beside itself. */
const isFree = (size: number, path: Path, end: number, cell: number) =>
  neighbours(size, cell).every((next) => next === end || !path.includes(next));

/** Short paths over the whole board, which pass their ends to each other and grow together until few are left. */
function weave(size: number, holes: readonly number[], most: number, chance: Seeded): Path[] | undefined {
  let paths: number[][] = Array.from({ length: size * size }, (_, cell) => [cell]).filter(([cell]) => !holes.includes(cell));
  const dice = () => rand(chance);
  for (let step = 0; step < 60 * size * size; step++) {
    const short = paths.filter(({ length }) => length < 3);
    if (paths.length <= most && !short.length) return paths;
    // what is too short is dealt with first
    const from = short.length && dice() < 0.6 ? short : paths;
    const path = from[Math.floor(from.length * dice())];
    if (dice() < 0.5) path.reverse();
    const end = path[path.length - 1];
    const next = shuffle(dice, neighbours(size, end)).find(
      (cell) => !holes.includes(cell) && !path.includes(cell) && isFree(size, path, end, cell),
    );
    const other = next === undefined ? undefined : paths.find((one) => one[0] === next || one[one.length - 1] === next);
    if (next === undefined || !other) continue;
    if (other[0] !== next) other.reverse();
    // both become one, if that lies nowhere beside itself
    const touches = other.slice(1).some((cell) => neighbours(size, cell).some((one) => path.includes(one)));
    if (!touches && dice() < 0.85) {
      path.push(...other);
      paths = paths.filter((one) => one !== other);
    } else if (other.length > 1) {
      path.push(next);
      other.shift();
    }
  }
}

/** Ways to fill the board, counted up to two: cell after cell, with what leads over the edge of those that are done. */
export function* countWays({ size, holes, ways }: Board): Generator<undefined, number> {
  const ball = new Map(ways.flatMap((way, colour) => [way[0], way[way.length - 1]].map((cell) => [cell, colour + 1] as const)));
  // An end that comes from a ball has its colour; a loose one has the same number as its other end, from 100 on.
  let edge = new Map<string, { ends: number[]; count: number }>([['', { ends: Array.from({ length: size + 1 }, () => 0), count: 1 }]]);
  for (let cell = 0; cell < size * size; cell++) {
    const column = cell % size;
    const after = new Map<string, { ends: number[]; count: number }>();
    const [canRight, canDown] = [column < size - 1 && !holes.includes(cell + 1), cell < size * (size - 1) && !holes.includes(cell + size)];
    const colour = ball.get(cell) ?? 0;
    for (const { ends, count } of edge.values()) {
      // `ends[column]` comes from above, the last one from the left
      const [up, left] = [ends[column], ends[size]];
      const go = (down: number, right: number, from = 0, to = 0) => {
        if ((down && !canDown) || (right && !canRight)) return;
        const next = ends.map((end) => (from && end === from ? to : end));
        next[column] = down;
        next[size] = right;
        // loose ends are named in the order in which they come
        const names = new Map<number, number>();
        const plain = next.map((end) => {
          if (end < 100) return end;
          if (!names.has(end)) names.set(end, 100 + names.size);
          return names.get(end) as number;
        });
        const key = plain.join();
        const same = after.get(key);
        if (same) same.count = Math.min(2, same.count + count);
        else after.set(key, { ends: plain, count });
      };
      if (holes.includes(cell)) {
        if (!up && !left) go(0, 0);
        continue;
      }
      const one = up || left;
      if (colour) {
        if (up && left) continue;
        if (!one) {
          go(colour, 0);
          go(0, colour);
        } else if (one === colour) go(0, 0);
        else if (one >= 100) go(0, 0, one, colour);
      } else if (up && left) {
        if (up === left) {
          if (up < 100) go(0, 0);
        } else if (up >= 100) go(0, 0, up, left);
        else if (left >= 100) go(0, 0, left, up);
      } else if (one) {
        go(one, 0);
        go(0, one);
      } else go(199, 199);
    }
    edge = after;
    yield;
  }
  return [...edge.values()].reduce((sum, { count }) => sum + count, 0);
}

/**
 * Which share of a board is left when one has only done what a cell asks by itself: a ball lets one tube in, any other cell lets one
 * through, no tube runs in a ring or meets another colour. The rest wants a look ahead.
 */
export function leftToThink({ size, holes, ways }: Board) {
  const balls = new Map(ways.flatMap((way, colour) => [way[0], way[way.length - 1]].map((cell) => [cell, colour] as const)));
  const cells = Array.from({ length: size * size }, (_, cell) => cell).filter((cell) => !holes.includes(cell));
  /** Of each cell, the neighbours that a tube may still come from, and those that it does come from. */
  const may = new Map(cells.map((cell) => [cell, new Set(neighbours(size, cell).filter((one) => !holes.includes(one)))]));
  const does = new Map(cells.map((cell) => [cell, new Set<number>()]));
  /** Of the end of each piece of tube, its other end. */
  const other = new Map(cells.map((cell) => [cell, cell]));
  const at = <Value>(map: Map<number, Value>, cell: number) => map.get(cell) as Value;
  const part = (a: number, b: number) => {
    at(may, a).delete(b);
    at(may, b).delete(a);
  };
  const join = (a: number, b: number) => {
    const [farA, farB] = [at(other, a), at(other, b)];
    other.set(farA, farB).set(farB, farA);
    at(does, a).add(b);
    at(does, b).add(a);
    part(a, b);
  };
  const fits = (a: number, b: number) => {
    const [farA, farB] = [at(other, a), at(other, b)];
    if (farA === b) return false;
    const [one, two] = [balls.get(farA), balls.get(farB)];
    return one === undefined || two === undefined || one === two;
  };
  for (let changed = true; changed; ) {
    changed = false;
    for (const cell of cells) {
      const open = at(may, cell);
      const wants = (balls.has(cell) ? 1 : 2) - at(does, cell).size;
      for (const next of [...open]) {
        if (wants > 0 && fits(cell, next)) continue;
        part(cell, next);
        changed = true;
      }
      if (!open.size || open.size > wants) continue;
      join(cell, [...open][0]);
      changed = true;
    }
  }
  return cells.filter((cell) => at(does, cell).size < (balls.has(cell) ? 1 : 2)).length / cells.length;
}

export const GRADES = ['five', 'six', 'seven', 'eight', 'nine'] as const;
export type Grade = (typeof GRADES)[number];
/** How large, how many colours at most, how many holes, and which share is left to think about, from and to. */
export const PLANS: Record<Grade, { size: number; most: number; holes: number; think: readonly [number, number] }> = {
  five: { size: 5, most: 5, holes: 0, think: [0, 0] },
  six: { size: 6, most: 6, holes: 2, think: [0, 0] },
  seven: { size: 7, most: 7, holes: 0, think: [0.1, 0.85] },
  eight: { size: 8, most: 9, holes: 4, think: [0.4, 0.9] },
  nine: { size: 9, most: 9, holes: 0, think: [0.7, 1] },
};

/** A board with a single answer. */
export function* makeBoard(grade: Grade, seed: number): Generator<undefined, Board> {
  const { size, most, holes: count, think } = PLANS[grade];
  const chance = { seed };
  for (;;) {
    const holes: number[] = [];
    while (holes.length < count) {
      // not at the rim, and not side by side: every cell keeps two neighbours
      const [column, row] = [0, 0].map(() => 1 + Math.floor((size - 2) * rand(chance)));
      const cell = row * size + column;
      if (!holes.some((one) => Math.abs((one % size) - column) + Math.abs(Math.floor(one / size) - row) < 3)) holes.push(cell);
    }
    const ways = weave(size, holes, most, chance);
    yield;
    if (!ways) continue;
    const board = { size, holes, ways };
    const left = leftToThink(board);
    if (left >= think[0] && left <= think[1] && (yield* countWays(board)) === 1) return board;
  }
}
