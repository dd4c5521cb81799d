import { rng, shuffle } from '@/kit/numbers/random';
import type { Place } from '../../shared/boards/carry';
import { GOMOKU as GRID } from '../../shared/boards/grids';
import type { Stand, Way } from '../../shared/boards/play';
import { STOCK } from '../../shared/boards/setting';
import type { Carrying } from '../../shared/boards/standing';
import { MINDS } from '../../shared/rival/rivals';
import { type MatchRules, type Side, sideOpposite } from '../../shared/rival/rules';
import { findTipped } from '../../shared/rival/tipped';
import { weigh } from '../../shared/rival/weigh';
import { type Cells, CROSSINGS, fiveAt, keysOf, LINES, newBoard, ROWS } from './board';

export type Table = {
  cells: Cells;
  /** The crossings in the order in which they were taken. The first stone is dark. */
  taken: readonly number[];
  /** How many of them lay there before. */
  left: number;
  /** Who has the dark stones, and begins. */
  dark: Side;
  /** Those that won. */
  five: readonly number[];
};
/** How near a crossing is to where something is up, from 0 to 1. */
export type Humming = Way & { hum: number };

export const nameOf = (cell: number) => `${'abcdefghijk'[cell % LINES]}${Math.floor(cell / LINES) + 1}`;
const placeOf = (cell: number): Place => ({ x: cell % LINES, z: Math.floor(cell / LINES) });
/** The middle is a good place to begin. */
const MIDDLE = (CROSSINGS - 1) / 2;
const turnOf = ({ taken, dark, five }: Table) =>
  five.length || taken.length === CROSSINGS ? undefined : taken.length % 2 ? sideOpposite(dark) : dark;
export const colourOf = (side: Side, dark: Side) => (side === dark ? 'dark' : 'pale');

/**
 * Two stones of each colour lie there from the second game on: opposite each other near the middle, and every time elsewhere. No five
 * could hold both of a colour, or whoever begins would have as good as won.
 */
export function leftFor(nth = 0) {
  if (!nth) return [];
  const near = [-3, -2, -1, 0, 1, 2, 3];
  const steps = near.flatMap((x) => near.map((z) => x + LINES * z)).filter((step) => step > 0);
  const [one, ...others] = shuffle(rng(nth), steps);
  const other = others.find((step) => !ROWS.some((row) => row.includes(MIDDLE + one) && row.includes(MIDDLE + step))) ?? others[0];
  return [MIDDLE + one, MIDDLE - one, MIDDLE + other, MIDDLE - other];
}

const cellsAfter = (moves: readonly number[], first: Side) => {
  const cells = new Array<number>(CROSSINGS).fill(-1);
  moves.forEach((cell, n) => {
    cells[cell] = n % 2 ? sideOpposite(first) : first;
  });
  return cells;
};

/** Worse than this is lost: the other side has as good as won. */
const LOST = -50_000;
/** The dog never thinks of your answer: so he overlooks what he can't see. */
const MIND = { dog: { ...MINDS.dog, hasty: 1 }, cat: { ...MINDS.cat, hasty: 0 }, owl: { ...MINDS.owl, weighs: 6000 } };

export const GOMOKU: MatchRules<number, Table> = {
  begin(first, on) {
    const taken = leftFor(on);
    return { cells: cellsAfter(taken, first), taken, left: taken.length, dark: first, five: [] };
  },
  after(table, move) {
    const side = turnOf(table);
    if (side === undefined || table.cells[move] !== -1) return;
    const cells = [...table.cells];
    cells[move] = side;
    return { ...table, cells, taken: [...table.taken, move], five: fiveAt(cells, move) };
  },
  turnOf,
  winnerOf: ({ cells, five }) => (five.length ? (cells[five[0]] as Side) : undefined),
  *mind(who, { table }, random) {
    const { cells, taken } = table;
    if (!taken.length) return MIDDLE;
    return yield* weigh(newBoard(cells, turnOf(table) ?? 1, who), MIND[who], random);
  },
  tipped: ({ moves, first, on }) =>
    findTipped(
      moves.length,
      (n) => n % 2 === first,
      (n) => newBoard(cellsAfter([...leftFor(on), ...moves.slice(0, n)], first), 0, 'owl'),
      LOST,
    ),
  tell(who, move, { cells, five, taken }) {
    const end = five.length ? ' Five in a line.' : taken.length === CROSSINGS ? ' The board is full.' : '';
    return `${who}: ${nameOf(move)}.${end || (keysOf(cells).length ? ' The board hums.' : '')}`;
  },
  sides: ['You', 'Your friend'],
  fresh: 'A new game.',
};

const STONES = Array.from({ length: CROSSINGS }, (_, stone) => ({ side: (stone % 2) as Side, weight: 1 }));
const standsOf = ({ taken }: Table): readonly Stand[] =>
  STONES.map(({ side }, stone) => ({ ...(stone < taken.length ? placeOf(taken[stone]) : STOCK), kind: side }));

const wayOf = ({ taken }: Table, move: number): Way => ({ thing: taken.length, stops: [placeOf(move)], takes: [undefined], sets: true });

function waysOf(table: Table) {
  const keys = keysOf(table.cells).map(placeOf);
  return table.cells.flatMap((side, move) => {
    if (side >= 0) return [];
    const way = wayOf(table, move);
    const [{ x, z }] = way.stops;
    const far = Math.min(99, ...keys.map((key) => Math.max(Math.abs(key.x - x), Math.abs(key.z - z))));
    return [{ move, way: { ...way, hum: Math.max(0, 1 - 0.24 * far) } as Humming }];
  });
}

/** What a screen reader says of a crossing. */
export function describe({ cells, dark, five }: Table, { x, z }: Place) {
  const cell = Math.round(x) + LINES * Math.round(z);
  const side = cells[cell] as Side | -1;
  return `${nameOf(cell)}${side < 0 ? ', free' : `: ${colourOf(side as Side, dark)} stone`}${five.includes(cell) ? ', one of five' : ''}`;
}

export const SETTING_STONES: Carrying<number, Table> = {
  rules: GOMOKU,
  grid: GRID,
  things: { things: STONES, tall: 0.2 },
  standsOf,
  waysOf,
  wayOf,
  callsOf: () => [],
  lastOf: ({ taken, left, five }) => (five.length ? five : taken.slice(Math.max(left, taken.length - 1))).map(placeOf),
};
