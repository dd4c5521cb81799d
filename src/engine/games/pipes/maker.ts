import { type Rand, randInt, shuffle } from '@/kit/numbers/random';
import { type Board, beyond, harbourOf, isEnd, isTight, type Kind, likesHot, STEPS, turned } from './board';
import { THIRSTY } from './looks';

type Plan = Pick<Board, 'columns' | 'rows' | 'taps' | 'sides'>;
/** Why a pipe can lie in one way only. */
export type Why = 'wall' | 'neighbours' | 'whole';
export type Settled = { cell: number; sides: number; why: Why };

const ways = Array.from({ length: 16 }, (_, sides) => [...new Set([0, 1, 2, 3].map((quarters) => turned(sides, quarters)))]);

/**
 * Settles pipe after pipe, as somebody would who begins at the rim: no end may open to the wall, or to a neighbour that is closed there.
 * Where that is not enough, no group may be closed off from its tap, and none may run in a ring. Nothing if it would take a guess.
 */
export function solve({ columns, rows, taps, sides }: Plan): Settled[] | undefined {
  const cells = sides.length;
  const may = sides.map((open) => ways[open]);
  const near = sides.map((_, cell) => STEPS.map((step) => beyond(columns, rows, cell, step)));
  const settled: Settled[] = [];
  const isSettled = sides.map(() => false);
  /** What all ways of a pipe have in common on one side: 1 open, 0 closed, -1 unknown. */
  const common = (cell: number, side: number) => {
    let [open, closed] = [false, false];
    for (const way of may[cell]) {
      if (way & side) open = true;
      else closed = true;
    }
    return open && closed ? -1 : open ? 1 : 0;
  };
  const settle = (cell: number, why: Why) => {
    if (may[cell].length !== 1 || isSettled[cell]) return;
    isSettled[cell] = true;
    settled.push({ cell, sides: may[cell][0], why });
  };

  /** Whether a pipe in this way would close a ring, or a group without a tap. */
  const spoils = (cell: number, way: number) => {
    const seen = new Array<boolean>(cells).fill(false);
    const list = [cell];
    const from = [-1];
    seen[cell] = true;
    let [open, tap] = [false, 0];
    for (let n = 0; n < list.length; n++) {
      const at = list[n];
      if (taps.includes(at)) tap++;
      for (let k = 0; k < 4; k++) {
        const { side, back } = STEPS[k];
        const mine = at === cell ? (way & side ? 1 : 0) : common(at, side);
        if (mine === 0) continue;
        const next = near[at][k];
        if (next < 0) continue;
        if (mine < 0 || (next !== cell && common(next, back) !== 1 && at !== cell)) {
          open = true;
          continue;
        }
        if (next === from[n]) continue;
        if (seen[next]) return true;
        seen[next] = true;
        list.push(next);
        from.push(at);
      }
    }
    return tap > 1 || (!open && (tap === 0 || (taps.length === 1 && list.length < cells)));
  };

  for (let changed = true; changed; ) {
    changed = false;
    for (let cell = 0; cell < cells; cell++) {
      if (isSettled[cell]) continue;
      const left = may[cell].filter((way) =>
        STEPS.every(({ side, back }, k) => {
          const next = near[cell][k];
          const other = next < 0 ? 0 : common(next, back);
          return other < 0 || (other === 1) === (way & side) > 0;
        }),
      );
      if (!left.length) return;
      if (left.length === may[cell].length && left.length > 1) continue;
      may[cell] = left;
      settle(cell, near[cell].includes(-1) ? 'wall' : 'neighbours');
      changed = true;
    }
    if (changed) continue;
    for (let cell = 0; cell < cells && !changed; cell++) {
      if (isSettled[cell]) continue;
      const left = may[cell].filter((way) => !spoils(cell, way));
      if (!left.length) return;
      if (left.length === may[cell].length) continue;
      may[cell] = left;
      settle(cell, 'whole');
      changed = true;
    }
  }
  return settled.length === cells ? settled : undefined;
}

/** Grows pipes as trees, one from each tap, until the wall is full. `tangle` is how often one goes on from its newest end. */
function grow(rand: Rand, columns: number, rows: number, taps: readonly number[], tangle: number): number[] | undefined {
  const sides = new Array<number>(columns * rows).fill(0);
  const live = [...taps];
  const taken = sides.map((_, cell) => taps.includes(cell));
  while (live.length) {
    const at = rand() < tangle ? live.length - 1 : randInt(rand, 0, live.length - 1);
    const cell = live[at];
    const free = STEPS.filter((step) => {
      const next = beyond(columns, rows, cell, step);
      return next >= 0 && !taken[next];
    });
    // no crossings: a pipe with four ends is the same however it is turned
    if (!free.length || [7, 11, 13, 14].includes(sides[cell])) {
      live.splice(at, 1);
      continue;
    }
    const step = free[randInt(rand, 0, free.length - 1)];
    const next = beyond(columns, rows, cell, step);
    sides[cell] |= step.side;
    sides[next] |= step.back;
    taken[next] = true;
    live.push(next);
  }
  return taken.every(Boolean) && taps.every((tap) => sides[tap]) ? sides : undefined;
}

/** Who drinks where. With two taps each gets the water he likes, and the boat has a bath to come to. */
function seat(rand: Rand, kind: Kind, sides: readonly number[], taps: readonly number[], hot: readonly boolean[]) {
  const ends = sides.flatMap((open, cell) => (isEnd(open) && !taps.includes(cell) ? [cell] : []));
  const drinks = sides.map(() => -1);
  const harbour = harbourOf(kind);
  if (kind === 'air') return drinks;
  const kinds = shuffle(
    rand,
    THIRSTY.map((_, n) => n),
  );
  const [warm, cold] = [kinds.filter(likesHot), kinds.filter((n) => !likesHot(n))];
  ends.forEach((cell, n) => {
    const from = taps.length === 1 ? kinds : hot[cell] ? warm : cold;
    drinks[cell] = from[n % from.length];
    // There is one duck for the boat to come to, and one bucket for the frog.
    if (n >= kinds.length && drinks[cell] === harbour) drinks[cell] = kinds[(n + 1) % kinds.length];
  });
  return harbour >= 0 && !drinks.includes(harbour) ? undefined : drinks;
}

/** Columns, rows, and how often at least one has to look at the whole: each next one of its kind gives a little less away. */
const SIZES: Record<Kind, readonly (readonly [columns: number, rows: number, looks: number])[]> = {
  thirsty: [
    [4, 5, 0],
    [5, 6, 0],
    [5, 7, 0],
    [6, 7, 1],
  ],
  green: [
    [5, 5, 0],
    [5, 7, 0],
    [6, 7, 1],
    [6, 8, 1],
  ],
  steam: [
    [5, 6, 0],
    [5, 7, 0],
    [6, 8, 1],
  ],
  boat: [
    [5, 6, 0],
    [5, 7, 0],
    [6, 8, 1],
  ],
  many: [
    [6, 7, 0],
    [6, 9, 1],
    [7, 9, 1],
    [7, 10, 1],
  ],
  air: [
    [5, 7, 0],
    [6, 7, 0],
    [6, 8, 1],
  ],
};
/** More than this in a row, and it is work. */
const MORE = 2;

/** The nth wall of a kind. There is one way to close it, and nobody has to guess. */
export function* makeWall(rand: Rand, kind: Kind, n: number): Generator<undefined, Board> {
  const sizes = SIZES[kind];
  const [columns, rows, looks] = sizes[Math.min(n, sizes.length - 1)];
  const middle = Math.floor(columns / 2);
  const taps =
    kind === 'steam'
      ? [Math.floor(rows / 4) * columns + middle, Math.floor((3 * rows) / 4) * columns + middle]
      : [Math.floor(rows / 2) * columns + middle];
  for (;;) {
    yield;
    const whole = grow(rand, columns, rows, taps, 0.66);
    const plan = whole && { columns, rows, taps, sides: whole };
    const steps = plan && solve(plan);
    if (!plan || !steps) continue;
    const looked = steps.filter(({ why }) => why === 'whole').length;
    if (looked < looks || looked > looks + MORE) continue;
    const hot = hotCells(plan);
    const drinks = seat(rand, kind, whole, taps, hot);
    const sides = whole.map((open) => turned(open, randInt(rand, 0, 3)));
    const wrong = sides.flatMap((open, cell) => (open === whole[cell] ? [] : [cell]));
    if (
      !drinks ||
      wrong.length < 0.5 * sides.length ||
      (kind === 'steam' && !(drinks.some(likesHot) && drinks.some((one) => one > 0 && !likesHot(one))))
    )
      continue;
    const stuck = kind === 'green' ? shuffle(rand, wrong).slice(0, 4) : [];
    const board = { kind, columns, rows, taps, sides, drinks, stuck };
    if (isTight({ ...board, sides: whole })) return board;
  }
}

/** Which pipes the second tap feeds. */
function hotCells({ columns, rows, taps, sides }: Plan) {
  const hot = sides.map(() => false);
  const way = taps.slice(1);
  for (const cell of way) {
    hot[cell] = true;
    for (const step of STEPS) {
      const next = beyond(columns, rows, cell, step);
      if (sides[cell] & step.side && next >= 0 && !hot[next]) way.push(next);
    }
  }
  return hot;
}
