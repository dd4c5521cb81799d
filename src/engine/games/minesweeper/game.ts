import { counted } from '@/kit/numbers/counted';
import type { Hint, PuzzleRules } from '../../shared/puzzle/rules';
import {
  BEE,
  BEES,
  CELLS,
  crossesOf,
  FREE,
  type Ground,
  type Kind,
  layDown,
  meadowFrom,
  nextStep,
  numbersOf,
  type Step,
  seenFrom,
  UNKNOWN,
} from './ground';
import { COLUMNS } from './places';

export type Start = { kind: Kind; seed: string };
export type Garden = Ground & {
  seed: string;
  /** How many bees each cell sees; a bee sees none, and is less than nothing. */
  numbers: readonly number[];
  open: readonly boolean[];
  flags: readonly boolean[];
};
/** The first sod brings the bees with it: they lie down after it was touched. */
export type Move = readonly [what: 'open' | 'flag', cell: number, ...bees: number[]];
/** The numbers that a hint looks at, and the sods it speaks of. */
export type Lit = { numbers: readonly number[]; sods: readonly number[] };

const KINDS: readonly Kind[] = ['ten', 'pairs', 'crosses', 'picture'];

/** The move that opens a sod; the first one lays the garden out. */
export const opening = ({ kind, seed, crosses, bees }: Garden, cell: number): Move =>
  bees.length ? ['open', cell] : ['open', cell, ...layDown(kind, seed, crosses, cell)];

/** Those who were woken lie in plain sight. */
export const wokenIn = ({ bees, open }: Garden) => bees.filter((bee) => open[bee]);

const isDone = ({ bees, open }: Garden) => bees.length > 0 && open.every((is, cell) => is || bees.includes(cell));

function open(garden: Garden, cells: readonly number[]): Garden {
  const is = [...garden.open];
  const flags = [...garden.flags];
  for (const cell of cells) {
    const found = garden.numbers[cell] < 0 ? [cell] : meadowFrom(garden, garden.numbers, cell, (other) => is[other]);
    for (const one of found) {
      is[one] = true;
      flags[one] = false;
    }
  }
  return { ...garden, open: is, flags };
}

/** What a touched number would open: all that it sees, once it has as many flags as bees. */
function restOf(garden: Garden, cell: number) {
  const seen = seenFrom(garden, cell);
  const bees = seen.filter((other) => garden.flags[other] || (garden.open[other] && garden.numbers[other] < 0));
  return bees.length === garden.numbers[cell] ? seen.filter((other) => !garden.open[other] && !garden.flags[other]) : [];
}

/** Where a hint begins. */
const MIDDLE = 35;

const nameOf = (cell: number) => `row ${Math.floor(cell / COLUMNS) + 1}, column ${(cell % COLUMNS) + 1}`;

const WHY: Record<Step['why'], (numbers: readonly number[], sods: number) => string> = {
  enough: ([number]) => (number ? `All its bees are found. The rest is free.` : 'It sees no bee at all.'),
  all: ([number], sods) =>
    sods === 1 ? 'Only one patch of grass is left for its bee.' : `It needs every patch of grass that is left, for its ${number}.`,
  two: () => 'They share some patches of grass. Compare what each sees alone.',
  partner: () => 'Tonight each bee has one other at her side, and no more.',
  alone: () => 'A bee there would have nobody at her side.',
  last: (_, sods) => (sods ? 'Count the bees: only these are left.' : 'Count the bees: all are found.'),
};

/** Flags are only believed where they can be proved. */
export function hintsFor(garden: Garden): readonly Hint<Move, Lit>[] {
  const { bees, numbers, open, flags } = garden;
  if (!bees.length) return [{ say: 'Begin anywhere. Nobody sleeps where you begin.', move: opening(garden, MIDDLE) }];
  const wrong = flags.findIndex((flag, cell) => flag && !bees.includes(cell));
  if (wrong >= 0) {
    const lit = { numbers: [], sods: [wrong] };
    return [
      { say: 'Look at this flag again.', lit },
      { say: 'Nobody sleeps there.', lit, move: ['flag', wrong] },
    ];
  }
  const known = open.map((is, cell) => (is ? (numbers[cell] < 0 ? BEE : FREE) : UNKNOWN));
  for (;;) {
    const step = nextStep(garden, numbers, known, open);
    if (!step) return [];
    const free = step.free.filter((cell) => !open[cell]);
    const asleep = step.bees.filter((cell) => !flags[cell]);
    for (const cell of step.bees) known[cell] = BEE;
    if (!free.length && !asleep.length) continue;
    const sods = free.length ? free : asleep;
    const lit = { numbers: step.from, sods };
    const where = step.from.length === 2 ? 'Look at these two.' : step.from.length ? 'Look here.' : 'Look at what is left.';
    return [
      { say: where, lit: { numbers: step.from, sods: step.from.length ? [] : sods } },
      {
        say: WHY[step.why](
          step.from.map((cell) => numbers[cell]),
          asleep.length,
        ),
        lit,
      },
      free.length
        ? { say: 'So nobody sleeps here.', lit, move: ['open', free[0]] }
        : { say: 'So a bee sleeps here.', lit, move: ['flag', asleep[0]] },
    ];
  }
}

export const MINES: PuzzleRules<Kind, Start, Move, Garden, Lit> = {
  kinds: KINDS,
  kindAfter: (kind) => KINDS[(KINDS.indexOf(kind) + 1) % KINDS.length],
  make: (kind, n, day) => ({ kind, seed: `${kind} ${n} ${day}` }),
  begin({ kind, seed }) {
    if (!KINDS.includes(kind) || typeof seed !== 'string') return;
    const no = Array<boolean>(CELLS).fill(false);
    return { kind, seed, crosses: crossesOf(kind, seed), bees: [], numbers: [], open: no, flags: no };
  },
  after(garden, [what, cell, ...bees]) {
    if (garden.open[cell] === undefined) return;
    if (what === 'flag') return garden.open[cell] ? undefined : { ...garden, flags: garden.flags.map((flag, n) => flag !== (n === cell)) };
    if (!garden.bees.length) {
      if (bees.length !== BEES[garden.kind] || bees.includes(cell)) return;
      const ground = { ...garden, bees };
      return open({ ...ground, numbers: numbersOf(ground) }, [cell]);
    }
    if (garden.flags[cell] || (garden.open[cell] && garden.numbers[cell] < 0)) return;
    const cells = garden.open[cell] ? restOf(garden, cell) : [cell];
    return cells.length ? open(garden, cells) : undefined;
  },
  isDone,
  hints: (past) => hintsFor(past[past.length - 1]),
  tell(before, [what, cell], after) {
    if (what === 'flag') return `${after.flags[cell] ? 'A flag' : 'No flag'} at ${nameOf(cell)}.`;
    const woken = wokenIn(after).length - wokenIn(before).length;
    if (woken > 0) return `${counted(woken, 'bee')} woken. ${woken > 1 ? 'They lie' : 'She lies'} down again in plain sight.`;
    if (isDone(after)) return 'Only bees are left under the grass. It is morning, and they fly home.';
    const opened = after.open.filter(Boolean).length - before.open.filter(Boolean).length;
    return opened > 1 ? `${opened} patches of grass roll up.` : `${describe(after, cell)}.`;
  },
  fresh: 'A new garden.',
};

/** What a screen reader says of a cell. */
export function describe({ open, flags, numbers, crosses }: Garden, cell: number) {
  const name = nameOf(cell);
  const where = name[0].toUpperCase() + name.slice(1);
  if (!open[cell]) return `${where}: ${flags[cell] ? 'grass with a flag' : 'grass'}`;
  if (numbers[cell] < 0) return `${where}: a bee, asleep`;
  return `${where}: ${numbers[cell]}${crosses.includes(cell) ? ' straight ahead' : ''}`;
}
