import { rand } from '@/kit/numbers/random';
import { guestOf } from './guests';
import { COLUMNS, ROWS } from './looks';

/** Five dyes, and what is no colour of its own: undyed wool, which takes any, and a button. */
export const [DYED, UNDYED, BUTTON] = [5, 5, 6];
/** A scarf has so many rows. */
export const FULL = 30;

export type Row = { kind: number; bobbles: boolean; button?: boolean };

/** A table is plain, so that a long game can go on from where it stands. */
export type Table = {
  /** What lies in each hollow, row by row. */
  dots: readonly number[];
  rows: readonly Row[];
  /** Buttons that fell out, and wait for the next row. */
  buttons: number;
  /** Whoever looks round the corner waits for a thread of this colour, and tugs at it: all of the colour comes along. */
  likes?: number;
  /** And then for one of this colour. */
  second?: number;
  /** So many scarves were knitted before. */
  round: number;
  seed: number;
};

/** The cells of a stroke. One that closes ends where it has been. */
export type Move = readonly number[];

export const beside = (a: number, b: number) => {
  'worklet';
  return Math.abs((a % COLUMNS) - (b % COLUMNS)) + Math.abs(Math.floor(a / COLUMNS) - Math.floor(b / COLUMNS)) === 1;
};

/** The colour of a stroke: that of its first dyed dot. */
export const colourOf = (dots: readonly (number | undefined)[], cells: readonly number[]) => {
  'worklet';
  for (const cell of cells) {
    const kind = dots[cell];
    if (kind !== undefined && kind < DYED) return kind;
  }
  return UNDYED;
};

/** Whether a dot goes with a stroke of that colour. */
export const goesWith = (kind: number | undefined, colour: number) => {
  'worklet';
  return kind !== undefined && kind !== BUTTON && (kind === colour || kind === UNDYED || colour === UNDYED);
};

export const isLoop = (cells: Move) => {
  'worklet';
  return cells.length > 3 && cells.indexOf(cells[cells.length - 1]) < cells.length - 1;
};

const isStroke = (dots: readonly number[], cells: Move) => {
  const colour = colourOf(dots, cells);
  const open = isLoop(cells) ? cells.slice(0, -1) : cells;
  return (
    cells.length > 1 &&
    new Set(open).size === open.length &&
    cells.every((cell, n) => goesWith(dots[cell], colour) && (n === 0 || beside(cell, cells[n - 1])))
  );
};

const rowOf = (cell: number) => {
  'worklet';
  return Math.floor(cell / COLUMNS);
};

/** Whether a thread of the right colour has the shape that this round's guest would like. A ring contents everybody. */
export function suits(round: number, cells: Move) {
  'worklet';
  if (isLoop(cells)) return true;
  const [first, last] = [cells[0], cells[cells.length - 1]];
  switch (guestOf(round).wish) {
    case 'ring':
      return false;
    case 'long':
      return cells.length >= 5;
    case 'high':
      return cells.some((cell, n) => Math.abs((cells[n + 2] ?? cell) - cell) === 2 * COLUMNS);
    case 'flat':
      return cells.some((cell, n) => Math.abs((cells[n + 2] ?? cell) - cell) === 2 && rowOf(cells[n + 2]) === rowOf(cell));
    case 'corner':
      return Math.abs((first % COLUMNS) - (last % COLUMNS)) * Math.abs(rowOf(first) - rowOf(last)) === 2;
    default:
      return cells.length > 1;
  }
}

type Liked = Pick<Table, 'dots' | 'likes' | 'round'>;

export const isTugged = ({ dots, likes, round }: Liked, cells: Move) =>
  likes !== undefined && colourOf(dots, cells) === likes && suits(round, cells);

/** All dots that a stroke takes: a loop or a tug takes its colour from the whole slab. */
export const taken = (table: Liked, cells: Move) => {
  const { dots } = table;
  const colour = colourOf(dots, cells);
  const all = isLoop(cells) || isTugged(table, cells);
  return dots.flatMap((kind, cell) => (cells.includes(cell) || (all && kind === colour) ? [cell] : []));
};

/** After so many rows somebody looks round the corner, and so many balls of undyed wool roll in. */
export const LOOKS_IN = [
  { row: 10, wool: 1 },
  { row: 20, wool: 3 },
] as const;
/** Who looked in between two counts of rows, if anybody did. */
export const lookedIn = (before: number, after: number) => LOOKS_IN.find(({ row }) => before < row && after >= row);

/** A long thread knits more than one row; a ring three, with bobbles in their middle. A tug gives a stripe as broad as its colour was patient. */
function knitted(table: Table, cells: Move): Row[] {
  const { dots, rows, buttons } = table;
  const kind = colourOf(dots, cells);
  const loops = isLoop(cells);
  const stripe = isTugged(table, cells) ? Math.min(5, Math.floor(taken(table, cells).length / 2)) : 0;
  const many = Math.max(stripe, loops ? 3 : Math.min(3, Math.floor(cells.length / 2)));
  return Array.from({ length: Math.min(many, FULL - rows.length) }, (_, n) => ({
    kind,
    bobbles: loops && n === Math.min(1, FULL - rows.length - 1),
    ...(n === 0 && buttons > 0 && { button: true }),
  }));
}

/** What may come, each as likely as it stands here. From the second scarf on there are buttons, from the third undyed wool. */
function next(round: number, buttons: number, chance: { seed: number }) {
  const luck = rand(chance);
  if (round % 3 > 0 && buttons < 2 && luck < 0.07) return BUTTON;
  if (round > 1 && luck > 0.93) return UNDYED;
  return Math.floor(DYED * rand(chance));
}

/** Dots fall where some have gone, and new ones come from above, column by column, from the lowest. */
export function fall(dots: readonly number[], gone: readonly number[], fresh: () => number) {
  const after = [...dots];
  const came: number[] = [];
  for (let column = 0; column < COLUMNS; column++) {
    const stays: number[] = [];
    for (let row = ROWS - 1; row >= 0; row--) if (!gone.includes(row * COLUMNS + column)) stays.push(dots[row * COLUMNS + column]);
    while (stays.length < ROWS) {
      const one = fresh();
      came.push(one);
      stays.push(one);
    }
    for (let row = ROWS - 1; row >= 0; row--) after[row * COLUMNS + column] = stays[ROWS - 1 - row];
  }
  return { dots: after, came };
}

const LAST_ROW = Array.from({ length: COLUMNS }, (_, column) => (ROWS - 1) * COLUMNS + column);

/** Two neighbours that go together. */
export function aLink(dots: readonly number[]): Move | undefined {
  for (let cell = 0; cell < dots.length; cell++) {
    for (const other of [cell + 1, cell + COLUMNS]) {
      if (other < dots.length && beside(cell, other) && goesWith(dots[other], dots[cell]) && dots[cell] !== BUTTON) return [cell, other];
    }
  }
}

/** What this round's guest would like, now that it has seen the slab: what most dots have, or what is worth waiting for. */
function wishFor({ round }: Table, dots: readonly number[]): Pick<Table, 'likes' | 'second'> {
  const count = (kind: number) => dots.filter((one) => one === kind).length;
  const most = Array.from({ length: DYED }, (_, kind) => kind).sort((a, b) => count(b) - count(a));
  const { wish } = guestOf(round);
  return { likes: wish === 'saved' ? most[DYED - 1] : most[0], second: wish === 'striped' ? most[1] : undefined };
}

export type Stage = { how: 'fill'; kinds: number[] } | { how: 'out'; cells: number[] } | { how: 'roll'; kinds: readonly number[] };

/** A stroke, and what follows from it, one after the other. */
export function pulled(table: Table, cells: Move): { after: Table; stages: Stage[] } | undefined {
  if (table.rows.length >= FULL || !isStroke(table.dots, cells)) return;
  const chance = { seed: table.seed };
  const stages: Stage[] = [];
  let { dots } = table;
  let buttons = 0;
  let there = dots.filter((kind) => kind === BUTTON).length;
  const rows = [...table.rows, ...knitted(table, cells)];
  const looks = lookedIn(table.rows.length, rows.length);
  let wool = looks?.wool ?? 0;
  const fresh = () => {
    if (wool-- > 0) return UNDYED;
    const kind = next(table.round, there, chance);
    if (kind === BUTTON) there++;
    return kind;
  };
  for (let gone = taken(table, cells); gone.length; gone = LAST_ROW.filter((cell) => dots[cell] === BUTTON)) {
    if (stages.length) {
      stages.push({ how: 'out', cells: gone });
      buttons += gone.length;
    }
    const fallen = fall(dots, gone, fresh);
    dots = fallen.dots;
    stages.push({ how: 'fill', kinds: fallen.came });
  }
  // With no link left, all dots roll over.
  const before = dots;
  while (!aLink(dots)) dots = dots.map((kind) => (kind === BUTTON ? kind : Math.floor(DYED * rand(chance))));
  if (dots !== before) stages.push({ how: 'roll', kinds: dots });
  const waiting = Math.max(0, table.buttons - 1) + buttons;
  const still = isTugged(table, cells) ? { likes: table.second, second: undefined } : { likes: table.likes, second: table.second };
  const none = { likes: undefined, second: undefined };
  const wish = rows.length >= FULL ? none : still.likes === undefined && looks ? wishFor(table, dots) : still;
  return { after: { ...table, dots, rows, buttons: waiting, ...wish, seed: chance.seed }, stages };
}

/** Fewer dots are not worth what was saved up. */
const SAVED = 7;

/** A thread that contents whoever waits for one. */
export function aWish(table: Table): Move | undefined {
  const { dots, likes, round } = table;
  if (likes === undefined) return;
  if (guestOf(round).wish === 'saved' && dots.filter((kind) => kind === likes).length < SAVED) return;
  let steps = 4000;
  const grow = (line: number[]): Move | undefined => {
    if (isTugged(table, line)) return line;
    const last = line[line.length - 1];
    for (const cell of [last + 1, last + COLUMNS, last - 1, last - COLUMNS]) {
      if (steps-- <= 0 || dots[cell] === undefined || !beside(last, cell) || !goesWith(dots[cell], likes)) continue;
      const longer = [...line, cell];
      const found = !line.includes(cell) ? grow(longer) : isLoop(longer) && isTugged(table, longer) ? longer : undefined;
      if (found) return found;
    }
  };
  for (let cell = 0; cell < dots.length; cell++) {
    const found = goesWith(dots[cell], likes) ? grow([cell]) : undefined;
    if (found) return found;
  }
}

/** The loop that one can close with the fewest dots. */
export function aLoop(dots: readonly number[]): Move | undefined {
  for (let cell = 0; cell < dots.length - COLUMNS; cell++) {
    if (cell % COLUMNS === COLUMNS - 1) continue;
    const square = [cell, cell + 1, cell + 1 + COLUMNS, cell + COLUMNS, cell];
    if (isStroke(dots, square)) return square;
  }
}

/** A line that takes away what lies below a button. */
export function belowButton(dots: readonly number[]): Move | undefined {
  for (let cell = dots.length - 1; cell >= 0; cell--) {
    if (dots[cell] !== BUTTON) continue;
    for (let below = cell + COLUMNS; below < dots.length; below += COLUMNS) {
      for (const other of [below + COLUMNS, below - 1, below + 1]) {
        if (dots[below] !== BUTTON && beside(below, other) && goesWith(dots[other], dots[below])) return [other, below];
      }
    }
  }
}

/** The longest line that a quick look finds. */
export function aLine(dots: readonly number[]): Move {
  let best: number[] = [];
  const grow = (line: number[], budget: { steps: number }) => {
    if (line.length > best.length) best = [...line];
    const last = line[line.length - 1];
    for (const cell of [last + 1, last + COLUMNS, last - 1, last - COLUMNS]) {
      if (budget.steps-- <= 0) return;
      if (dots[cell] === undefined || line.includes(cell) || !beside(last, cell)) continue;
      if (goesWith(dots[cell], colourOf(dots, line))) grow([...line, cell], budget);
    }
  };
  dots.forEach((kind, cell) => {
    if (kind !== BUTTON) grow([cell], { steps: 60 });
  });
  return best;
}

/** The first slab has a square in its middle, so that somebody comes across a loop. */
const FIRST = [
  0, 1, 2, 3, 1, 4, 0, 0, 1, 4, 3, 2, 1, 0, 3, 3, 2, 1, 2, 4, 3, 3, 0, 1, 4, 0, 0, 2, 4, 3, 4, 1, 0, 0, 3, 2, 3, 1, 4, 2, 1, 1,
];

export function newTable(round: number, seed: number): Table {
  if (!round) return { dots: FIRST, rows: [], buttons: 0, round, seed: 5 };
  const chance = { seed };
  let dots: readonly number[] = [];
  while (!dots.length || !aLink(dots)) {
    dots = Array.from({ length: COLUMNS * ROWS }, (_, cell) =>
      LAST_ROW.includes(cell) ? Math.floor(DYED * rand(chance)) : next(round, 2, chance),
    );
  }
  // one button at least, a few strokes from the edge
  if (round % 3 > 0) dots = dots.map((kind, cell) => (cell === 4 * COLUMNS + 2 ? BUTTON : kind));
  return { dots, rows: [], buttons: 0, round, seed: chance.seed };
}
