import { type Rand, shuffle } from '@/kit/numbers/random';

/** Of a square in which each row and each column holds each number once: from the top left, row by row; 0 is empty. */
export type Cells = readonly number[];

/** Its rows, then its columns. */
export const housesOf = kept((side) =>
  Array.from({ length: 2 * side }, (_, house) =>
    Array.from({ length: side }, (_none, n) => (house < side ? house * side + n : n * side + house - side)),
  ),
);
/** All cells that may not hold the same number as this one. */
export const peersOf = kept((side) =>
  Array.from({ length: side * side }, (_, cell) => {
    const [row, column] = [Math.floor(cell / side), cell % side];
    return [...new Set([...housesOf(side)[row], ...housesOf(side)[side + column]])].filter((other) => other !== cell);
  }),
);

function kept<Table>(make: (side: number) => Table) {
  const tables: Table[] = [];
  return (side: number) => {
    tables[side] ??= make(side);
    return tables[side];
  };
}

/** Numbers as bits: 1 is the lowest. */
export const bit = (number: number) => 1 << (number - 1);
export const isOne = (bits: number) => bits !== 0 && (bits & (bits - 1)) === 0;
export const numberOf = (bits: number) => 32 - Math.clz32(bits);
export const numbersOf = (bits: number) => [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((number) => bits & bit(number));

export function isLatin(cells: unknown, side: number): cells is Cells {
  const all = 2 ** side - 1;
  return (
    Array.isArray(cells) &&
    cells.length === side * side &&
    housesOf(side).every((house) => house.reduce((bits, cell) => bits | bit(cells[cell]), 0) === all)
  );
}

/** A full square. */
export function makeSquare(rand: Rand, side: number): Cells {
  const cells = Array<number>(side * side).fill(0);
  const numbers = Array.from({ length: side }, (_, n) => n + 1);
  const fill = (cell: number): boolean => {
    if (cell === cells.length) return true;
    for (const number of shuffle(rand, numbers)) {
      if (peersOf(side)[cell].some((peer) => cells[peer] === number)) continue;
      cells[cell] = number;
      if (fill(cell + 1)) return true;
    }
    cells[cell] = 0;
    return false;
  };
  fill(0);
  return cells;
}

/** A square as one who reasons sees it: what is set, and what each cell can hold. */
export type Thought = { side: number; cells: number[]; can: number[] };

/** What a person sees next: where a number goes, or what some cells can't hold, with the reason. */
export type Step<Why> =
  | {
      what: 'set';
      cell: number;
      number: number;
      /** In which it has no other place; none if the cell can hold nothing else. */
      house?: number;
    }
  | { what: 'out'; why: Why; out: readonly (readonly [cell: number, bits: number])[] };
export type Look<Why> = (thought: Thought) => Step<Why> | undefined;

export function think(side: number, cells: Cells): Thought {
  const thought = { side, cells: cells.map(() => 0), can: cells.map(() => 2 ** side - 1) };
  cells.forEach((number, cell) => {
    if (number) set(thought, cell, number);
  });
  return thought;
}

function set({ side, cells, can }: Thought, cell: number, number: number) {
  cells[cell] = number;
  for (const peer of peersOf(side)[cell]) can[peer] &= ~bit(number);
  can[cell] = bit(number);
}

export function take<Why>(thought: Thought, step: Step<Why>) {
  if (step.what === 'set') set(thought, step.cell, step.number);
  else for (const [cell, bits] of step.out) thought.can[cell] &= ~bits;
}

/** A cell that can hold only one number. */
export function onlyNumber({ cells, can }: Thought): Step<never> | undefined {
  for (let cell = 0; cell < cells.length; cell++)
    if (!cells[cell] && isOne(can[cell])) return { what: 'set', cell, number: numberOf(can[cell]) };
}

/** A number that has only one place left in a row or column. */
export function onlyPlace({ side, cells, can }: Thought): Step<never> | undefined {
  const houses = housesOf(side);
  for (let house = 0; house < houses.length; house++) {
    let once = 0;
    let twice = 0;
    for (const cell of houses[house]) {
      twice |= once & can[cell];
      once |= can[cell];
    }
    const single = once & ~twice;
    for (const cell of houses[house])
      if (!cells[cell] && can[cell] & single) return { what: 'set', cell, number: numberOf(can[cell] & single), house };
  }
}

export type Pair = { how: 'pair'; cells: readonly [number, number]; bits: number; house: number };
/** Two cells of a row or column that can hold only the same two numbers keep them from the others. */
export function pair({ side, can }: Thought): Step<Pair> | undefined {
  const houses = housesOf(side);
  for (let house = 0; house < houses.length; house++) {
    const cells = houses[house];
    for (let a = 0; a < side - 1; a++) {
      const bits = can[cells[a]];
      if (isOne(bits) || !isOne(bits & (bits - 1))) continue;
      for (let b = a + 1; b < side; b++) {
        if (can[cells[b]] !== bits) continue;
        const out = cells.flatMap((cell, n) => (n !== a && n !== b && can[cell] & bits ? [[cell, can[cell] & bits] as const] : []));
        if (out.length) return { what: 'out', why: { how: 'pair', cells: [cells[a], cells[b]], bits, house }, out };
      }
    }
  }
}

/** Thinks on as long as these looks find something; a harder one is taken only where all easier ones find nothing. */
function thinkOn<Why>(side: number, given: Cells, looks: readonly Look<Why>[]) {
  const thought = think(side, given);
  let hardest = 0;
  for (let look = 0; look < looks.length; ) {
    const step = looks[look](thought);
    if (step) take(thought, step);
    if (step && look === looks.length - 1) hardest++;
    look = step ? 0 : look + 1;
  }
  return { cells: thought.cells, hardest };
}

/** Solves a square without guessing, by these looks: what it finds is the only solution. */
export function solve<Why>(side: number, given: Cells, looks: readonly Look<Why>[]): Cells | undefined {
  const { cells } = thinkOn(side, given, looks);
  return cells.includes(0) ? undefined : cells;
}

/** How often the hardest of these looks is needed. */
export const timesNeeded = <Why>(side: number, given: Cells, looks: readonly Look<Why>[]) => thinkOn(side, given, looks).hardest;

/** The next number that follows, and what was ruled out right where that is seen. Nothing if the square cannot be gone on with. */
export function findWay<Why>(side: number, cells: Cells, looks: readonly Look<Why>[]) {
  const thought = think(side, cells);
  const whys: Extract<Step<Why>, { what: 'out' }>[] = [];
  for (;;) {
    let step: Step<Why> | undefined;
    for (const look of looks) {
      step = look(thought);
      if (step) break;
    }
    if (!step) return;
    take(thought, step);
    if (step.what === 'out') {
      whys.push(step);
      continue;
    }
    const { cell, number, house } = step;
    const counts = ([at, bits]: readonly [number, number]) =>
      house === undefined ? at === cell : housesOf(side)[house].includes(at) && (bits & bit(number)) !== 0;
    return { ...step, whys: whys.filter(({ out }) => out.some(counts)).map(({ why }) => why) };
  }
}
