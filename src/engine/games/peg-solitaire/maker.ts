import { pick, type Rand } from '@/kit/numbers/random';
import { conclude } from '../../shared/thinking/think';
import { HOLLOWS, HOPS, MIDDLE, NEAR_CUP, TOP, TURNED } from './hollows';
import type { Kind, Table } from './rules';
import { luckOf, solve } from './solver';

/** Marbles on the nth board of a kind; all later ones have as many as the last. */
const COUNTS: Record<Exclude<Kind, 'back' | 'cross'>, readonly number[]> = {
  few: [5, 8, 10, 12, 14],
  gate: [4, 7, 9],
  disc: [5, 7, 9],
  tea: [7, 9, 11],
};
/** So many wait in the groove, and leap along at the end. */
const WAITING = 12;
/** How often somebody who does not think may get to the end, at the least and at most. */
const CARELESS = [
  [0.4, 1],
  [0.08, 0.3],
  [0.025, 0.08],
  [0.007, 0.025],
  [0.0002, 0.007],
] as const;

/** One hop backwards, if there is any. */
function unhop(rand: Rand, on: readonly number[]) {
  const free = HOPS.filter(({ from, over, to }) => on.includes(to) && !on.includes(over) && !on.includes(from));
  if (!free.length) return;
  const { from, over, to } = pick(rand, free);
  return [...on.filter((n) => n !== to), from, over];
}

const isThere = (table: Table) => Array.isArray(conclude(solve(table)));

/** Plays from the last marble backwards; half way the middle is turned, or a marble taken away that has to come through the gate. */
function backwards(rand: Rand, kind: Kind, count: number) {
  let on: readonly number[] | undefined = [
    kind === 'tea'
      ? NEAR_CUP
      : pick(
          rand,
          HOLLOWS.map((_, n) => n).filter((n) => Math.hypot(HOLLOWS[n].x, HOLLOWS[n].y) < 2),
        ),
  ];
  const half = 1 + Math.floor(count / 2);
  let turned = kind !== 'disc' && kind !== 'gate';
  while (on && on.length < count) {
    on = unhop(rand, on);
    if (!on || turned || on.length < half) continue;
    if (kind === 'disc') on = on.map((n) => TURNED.indexOf(n));
    else if (on.includes(TOP)) on = on.filter((n) => n !== TOP);
    else continue;
    turned = true;
  }
  return turned ? on : undefined;
}

const spread = (on: readonly number[]) => on.reduce((sum, n) => sum + Math.hypot(HOLLOWS[n].x, HOLLOWS[n].y) ** 2, 0);

/** Of some boards the one that lies closest together. */
function compact(rand: Rand, kind: Kind, count: number) {
  const found = Array.from({ length: 8 }, () => backwards(rand, kind, count)).filter((on) => on !== undefined);
  return found.sort((a, b) => spread(a) - spread(b))[0];
}

/** It rests after each board that it gives up. */
export function* makeBoard(rand: Rand, kind: Kind, n: number): Generator<undefined, Table> {
  if (kind === 'cross') return { kind, on: HOLLOWS.map((_, at) => at).filter((at) => at !== MIDDLE), rosy: MIDDLE - 7, waiting: 0 };
  if (kind === 'back') return { kind, on: [MIDDLE], rosy: MIDDLE, waiting: WAITING };
  const counts = COUNTS[kind];
  const count = counts[Math.min(n, counts.length - 1)];
  const [least, most] = CARELESS[Math.min(n, CARELESS.length - 1)];
  for (;;) {
    yield;
    const on = compact(rand, kind, count);
    if (!on) continue;
    const sorted = [...on].sort((a, b) => a - b);
    const table: Table = { kind, on: sorted, rosy: pick(rand, sorted), waiting: WAITING };
    if (kind === 'few') {
      const luck = yield* luckOf(table);
      if (luck >= least && luck <= most) return table;
      // What is new on a board has to be needed.
    } else if (kind === 'tea' || !isThere({ ...table, kind: 'few' })) return table;
  }
}
