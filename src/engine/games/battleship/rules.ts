import type { Rand } from '@/kit/numbers/random';
import { type Side, sideOpposite } from '../../shared/rival/rules';
import { FLEET } from './sheet';

/** Cells to each side of a tub. */
export const SIDE = 8;
export const ALL = SIDE * SIDE;

/** Where everything lies in a tub: each ship by the cell of its bow, twice, and one more if it lies away from you; last the duck's cell. */
export type Fleet = readonly number[];
/** First both hide what they have, then corks fly to cells. */
export type Move = Fleet | number;

export const DUCK = FLEET.length;

/** The cells of one of them; none if it would leave the tub. */
export function cellsOf(fleet: Fleet, n: number): number[] {
  if (n === DUCK) return [fleet[DUCK]];
  const [bow, along] = [fleet[n] >> 1, fleet[n] & 1];
  const [col, row] = [bow % SIDE, Math.floor(bow / SIDE)];
  if ((along ? row : col) + FLEET[n] > SIDE) return [];
  return Array.from({ length: FLEET[n] }, (_, k) => bow + k * (along ? SIDE : 1));
}

/** What lies in each cell: a ship's number, the duck's, or -1. Nothing if two would lie in one place. */
export function chartOf(fleet: Fleet) {
  if (!Array.isArray(fleet) || fleet.length !== DUCK + 1) return;
  const chart = new Array<number>(ALL).fill(-1);
  for (let n = 0; n <= DUCK; n++) {
    if (!Number.isInteger(fleet[n])) return;
    const cells = cellsOf(fleet, n);
    if (!cells.length || cells.some((cell) => chart[cell] !== -1)) return;
    for (const cell of cells) chart[cell] = n;
  }
  return chart;
}

export function anyFleet(random: Rand): Fleet {
  for (;;) {
    const fleet = [...FLEET.map(() => Math.floor(2 * ALL * random())), Math.floor(ALL * random())];
    if (chartOf(fleet)) return fleet;
  }
}

export type Throw = {
  side: Side;
  cell: number;
  /** What it hit there: a ship, the duck, or -1 for water. */
  hit: number;
  /** The duck is startled, and its foam flies off. */
  opens: readonly number[];
  /** Ships that have been found from end to end by it. */
  found: readonly number[];
};

export type Table = {
  first: Side;
  turn?: Side;
  /** What each has hidden in their own tub. */
  fleets: readonly [Fleet | undefined, Fleet | undefined];
  /** Which cells of each tub are open. */
  open: readonly [readonly boolean[], readonly boolean[]];
  /** Where corks float in each tub. */
  floats: readonly [readonly number[], readonly number[]];
  /** How many corks each has thrown. */
  corks: readonly [number, number];
  last?: Throw;
};

const CLOSED = new Array<boolean>(ALL).fill(false);
const put = <Item>(pair: readonly [Item, Item], side: Side, item: Item): [Item, Item] => (side ? [pair[0], item] : [item, pair[1]]);

export const newTable = (first: Side): Table => ({
  first,
  turn: first,
  fleets: [undefined, undefined],
  open: [CLOSED, CLOSED],
  floats: [[], []],
  corks: [0, 0],
});

export const isFound = (fleet: Fleet, open: readonly boolean[], ship: number) => cellsOf(fleet, ship).every((cell) => open[cell]);
export const isFleetFound = (fleet: Fleet | undefined, open: readonly boolean[]) =>
  fleet !== undefined && FLEET.every((_, ship) => isFound(fleet, open, ship));

export function beside(cell: number) {
  const [col, row] = [cell % SIDE, Math.floor(cell / SIDE)];
  return [col > 0 ? cell - 1 : -1, col < SIDE - 1 ? cell + 1 : -1, row > 0 ? cell - SIDE : -1, row < SIDE - 1 ? cell + SIDE : -1].filter(
    (one) => one >= 0,
  );
}

/** A found ship whistles, and its foam flies off: the water beside it comes to light, and what hides there stays hidden. */
export const washedBy = (fleet: Fleet, chart: readonly number[], ship: number) =>
  cellsOf(fleet, ship).flatMap((cell) => beside(cell).filter((one) => chart[one] < 0));

/** Tin sends a cork back, so whoever threw it throws again. */
function throwAt(table: Table, side: Side, cell: number): Table | undefined {
  const other = sideOpposite(side);
  const [fleet, before] = [table.fleets[other], table.open[other]];
  const chart = fleet && chartOf(fleet);
  if (!chart || !Number.isInteger(cell) || cell < 0 || cell >= ALL) return;
  const hit = chart[cell];
  // Games that were kept may hold a throw at water that lies open now before any cork came.
  if (before[cell] && (hit >= 0 || table.floats[other].includes(cell))) return;
  const opens = [cell, ...(hit === DUCK ? beside(cell).filter((one) => !before[one]) : [])];
  const hits = before.map((was, n) => was || opens.includes(n));
  const found = FLEET.flatMap((_, ship) => (isFound(fleet, hits, ship) && !isFound(fleet, before, ship) ? [ship] : []));
  const washed = found.flatMap((ship) => washedBy(fleet, chart, ship));
  const open = hits.map((was, n) => was || washed.includes(n));
  return {
    ...table,
    open: put(table.open, other, open),
    floats: hit < 0 ? put(table.floats, other, [...table.floats[other], cell]) : table.floats,
    corks: put(table.corks, side, table.corks[side] + 1),
    turn: isFleetFound(fleet, open) ? undefined : hit >= 0 && hit !== DUCK ? side : other,
    last: { side, cell, hit, opens, found },
  };
}

export function after(table: Table, move: Move): Table | undefined {
  const { turn, fleets, first } = table;
  if (turn === undefined) return;
  if (fleets[turn]) return typeof move === 'number' ? throwAt(table, turn, move) : undefined;
  if (typeof move === 'number' || !chartOf(move)) return;
  const other = sideOpposite(turn);
  return { ...table, fleets: put<Fleet | undefined>(fleets, turn, move), turn: fleets[other] ? first : other, last: undefined };
}
