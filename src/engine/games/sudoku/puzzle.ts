import { pick, type Rand, shuffle } from '@/kit/numbers/random';
import { BOARDS } from './boards';

/** Where one must look: in a box, along a row or column, at what a cell can hold, at two cells together. */
export const GRADES = ['box', 'row', 'cell', 'pair'] as const;
export type Grade = (typeof GRADES)[number];

/** 81 cells from the top left, row by row; 0 is empty. */
export type Cells = readonly number[];
export type Puzzle = { given: Cells; solution: Cells };

/** The nine rows, the nine columns, the nine boxes. */
export const HOUSES: readonly (readonly number[])[] = [0, 1, 2].flatMap((kind) =>
  Array.from({ length: 9 }, (_, house) =>
    Array.from({ length: 9 }, (_none, n) => {
      if (kind === 0) return 9 * house + n;
      if (kind === 1) return 9 * n + house;
      return 27 * Math.floor(house / 3) + 3 * (house % 3) + 9 * Math.floor(n / 3) + (n % 3);
    }),
  ),
);
const WAYS = ['Row', 'Column', 'Box'];
export const nameOf = (house: number) => `${WAYS[Math.floor(house / 9)]} ${(house % 9) + 1}`;

const LINES = HOUSES.slice(0, 18);
const BOXES = HOUSES.slice(18);
export const rowOf = (cell: number) => Math.floor(cell / 9);
const columnOf = (cell: number) => cell % 9;
const boxOf = (cell: number) => 3 * Math.floor(cell / 27) + Math.floor((cell % 9) / 3);
export const housesOf = (cell: number) => [rowOf(cell), 9 + columnOf(cell), 18 + boxOf(cell)];
/** All cells that may not hold the same digit as this one. */
export const PEERS: readonly (readonly number[])[] = Array.from({ length: 81 }, (_, cell) =>
  [...new Set(housesOf(cell).flatMap((house) => HOUSES[house]))].filter((other) => other !== cell),
);

/** Digits as bits: 1 is the lowest. */
export const ALL = 0x1ff;
const bit = (digit: number) => 1 << (digit - 1);
const DIGIT = Uint8Array.from({ length: 512 }, (_, bits) => 32 - Math.clz32(bits));
export const COUNT = Uint8Array.from({ length: 512 }, (_, bits) => bits.toString(2).replaceAll('0', '').length);
export const digitsOf = (bits: number) => [1, 2, 3, 4, 5, 6, 7, 8, 9].filter((digit) => bits & bit(digit));

/** What a person sees next. `set` puts a digit into a cell; `pair` only rules digits out. */
export type Step =
  | {
      what: 'set';
      grade: Grade;
      cell: number;
      digit: number;
      /** Where to look. */
      house: number;
    }
  | { what: 'pair'; how: 'line' | 'only' | 'alone'; cells: number[]; digits: number[]; house: number; out: [cell: number, bits: number][] };

/** A board as one who reasons sees it: what is set, and what each empty cell can still hold. */
type Thought = { cells: number[]; can: Uint16Array };

function think(cells: Cells): Thought {
  const thought = { cells: [...cells], can: new Uint16Array(81).fill(ALL) };
  cells.forEach((digit, cell) => {
    if (digit) set(thought, cell, digit);
  });
  return thought;
}

export function set({ cells, can }: Thought, cell: number, digit: number) {
  cells[cell] = digit;
  can[cell] = 0;
  const others = ~bit(digit);
  for (const peer of PEERS[cell]) can[peer] &= others;
}

/** A digit that has only one place left in one of these houses. */
function onlyPlace({ can }: Thought, houses: readonly (readonly number[])[], first: number, grade: Grade): Step | undefined {
  for (let house = 0; house < houses.length; house++) {
    let once = 0;
    let twice = 0;
    for (const cell of houses[house]) {
      twice |= once & can[cell];
      once |= can[cell];
    }
    const single = once & ~twice;
    if (!single) continue;
    const digit = digitsOf(single)[0];
    const cell = houses[house].find((place) => can[place] & bit(digit)) as number;
    return { what: 'set', grade, cell, digit, house: first + house };
  }
}

function onlyDigit({ can }: Thought): Step | undefined {
  const cell = can.findIndex((bits) => COUNT[bits] === 1);
  if (cell >= 0) return { what: 'set', grade: 'cell', cell, digit: digitsOf(can[cell])[0], house: 18 + boxOf(cell) };
}

/** Where a box and a line cross: the three shared cells, and what is left of both. */
const CROSSINGS = BOXES.flatMap((box, at) =>
  LINES.flatMap((line, other) => {
    const shared = box.filter((cell) => line.includes(cell));
    if (!shared.length) return [];
    const restOf = (house: readonly number[]) => house.filter((cell) => !shared.includes(cell));
    const [inBox, inLine] = [restOf(box), restOf(line)];
    return [
      { shared, from: inBox, to: inLine, house: other },
      { shared, from: inLine, to: inBox, house: 18 + at },
    ];
  }),
);

/** What the cells can hold together. */
function together(can: Uint16Array, cells: readonly number[]) {
  let bits = 0;
  for (const cell of cells) bits |= can[cell];
  return bits;
}

const ruledOut = (can: Uint16Array, cells: readonly number[], bits: number) =>
  cells.filter((cell) => can[cell] & bits).map((cell): [number, number] => [cell, can[cell] & bits]);

function findPair({ can }: Thought): Step | undefined {
  // A digit that has to lie where two houses cross lies nowhere else in the other one.
  for (const { shared, from, to, house } of CROSSINGS) {
    const bits = together(can, shared) & ~together(can, from) & together(can, to);
    if (!bits) continue;
    const digit = digitsOf(bits)[0];
    const cells = shared.filter((cell) => can[cell] & bit(digit));
    return { what: 'pair', how: 'line', cells, digits: [digit], house, out: ruledOut(can, to, bit(digit)) };
  }
  for (let house = 0; house < 27; house++) {
    const cells = HOUSES[house];
    // Two cells that can hold only the same two digits keep them from the others.
    for (let n = 0; n < 8; n++) {
      const bits = can[cells[n]];
      if (COUNT[bits] !== 2) continue;
      const twin = cells.find((cell, at) => at > n && can[cell] === bits);
      if (twin === undefined) continue;
      const pair = [cells[n], twin];
      const others = cells.filter((cell) => !pair.includes(cell));
      if (together(can, others) & bits) {
        return { what: 'pair', how: 'only', cells: pair, digits: digitsOf(bits), house, out: ruledOut(can, others, bits) };
      }
    }
  }
  const places = new Uint16Array(10);
  for (let house = 0; house < 27; house++) {
    const cells = HOUSES[house];
    places.fill(0);
    for (let n = 0; n < 9; n++) for (let digit = 1; digit <= 9; digit++) if (can[cells[n]] & (1 << (digit - 1))) places[digit] |= 1 << n;
    // Two digits that fit only into the same two cells leave no room for others there.
    for (let digit = 1; digit < 9; digit++) {
      if (COUNT[places[digit]] !== 2) continue;
      const twin = places.indexOf(places[digit], digit + 1);
      if (twin < 0) continue;
      const pair = cells.filter((_, n) => places[digit] & (1 << n));
      const bits = together(can, pair) & ~bit(digit) & ~bit(twin);
      if (bits) return { what: 'pair', how: 'alone', cells: pair, digits: [digit, twin], house, out: ruledOut(can, pair, bits) };
    }
  }
}

/** The easiest next step, none if it would take a harder look than `hardest`. */
function nextStep(thought: Thought, hardest: number) {
  return (
    onlyPlace(thought, BOXES, 18, 'box') ??
    (hardest >= 1 ? onlyPlace(thought, LINES, 0, 'row') : undefined) ??
    (hardest >= 2 ? onlyDigit(thought) : undefined) ??
    (hardest >= 3 ? findPair(thought) : undefined)
  );
}

function take(thought: Thought, step: Step) {
  if (step.what === 'set') set(thought, step.cell, step.digit);
  else for (const [cell, bits] of step.out) thought.can[cell] &= ~bits;
}

/** Sets every digit that has only one place left in one of these houses. */
function setPlaces(thought: Thought, houses: readonly (readonly number[])[]) {
  const { can } = thought;
  let found = false;
  for (const house of houses) {
    let once = 0;
    let twice = 0;
    for (let n = 0; n < 9; n++) {
      const bits = can[house[n]];
      twice |= once & bits;
      once |= bits;
    }
    let single = once & ~twice;
    for (let n = 0; single && n < 9; n++) {
      const bits = can[house[n]] & single;
      if (!bits) continue;
      set(thought, house[n], DIGIT[bits]);
      single &= ~bits;
      found = true;
    }
  }
  return found;
}

function setCells(thought: Thought) {
  let found = false;
  for (let cell = 0; cell < 81; cell++) {
    const bits = thought.can[cell];
    if (COUNT[bits] !== 1) continue;
    set(thought, cell, DIGIT[bits]);
    found = true;
  }
  return found;
}

function takePair(thought: Thought) {
  const pair = findPair(thought);
  if (pair) take(thought, pair);
  return pair !== undefined;
}

const LOOKS = [(thought: Thought) => setPlaces(thought, BOXES), (thought: Thought) => setPlaces(thought, LINES), setCells, takePair];

/**
 * Solves a board as a person would, without guessing, by no harder look than this. What it finds is the only solution. With `until`
 * it stops as soon as these cells are known.
 */
export function solve(given: Cells, grade: Grade = 'pair', until?: readonly number[]): Cells | undefined {
  const thought = think(given);
  const { cells } = thought;
  const looks = LOOKS.slice(0, GRADES.indexOf(grade) + 1);
  while (until ? until.some((cell) => !cells[cell]) : cells.includes(0)) {
    if (!looks.some((look) => look(thought))) return;
  }
  return cells;
}

/** What leads to the next digit: the pairs that it needs, and the digit itself. Nothing if the board cannot be gone on with. */
export function findWay(cells: Cells): Step[] {
  const pairs: Step[] = [];
  const thought = think(cells);
  for (;;) {
    const step = nextStep(thought, 3);
    if (!step) return [];
    if (step.what === 'pair') {
      pairs.push(step);
      take(thought, step);
      continue;
    }
    // Leave out the pairs that this digit can do without.
    const needed = pairs.filter((pair, at) => {
      const without = think(cells);
      for (const other of pairs.slice(at + 1)) take(without, other);
      return !follows(without, step) && pair;
    });
    const rest = think(cells);
    for (const pair of needed) take(rest, pair);
    return follows(rest, step) ? [...needed, step] : [...pairs, step];
  }
}

/** Whether a digit is the only one for its place already. */
function follows({ can }: Thought, step: Step) {
  if (step.what !== 'set') return false;
  if (step.grade === 'cell') return can[step.cell] === bit(step.digit);
  return HOUSES[step.house].every((cell) => cell === step.cell || !(can[cell] & bit(step.digit)));
}

/** Three bands of three rows, or of columns: both may be swapped without harm. */
const mixed = (rand: Rand) => shuffle(rand, [0, 1, 2]).flatMap((band) => shuffle(rand, [0, 1, 2]).map((n) => 3 * band + n));

/**
 * A puzzle that needs this look, and no harder one. Digging one out would keep a phone busy for up to a second, so it comes from a
 * store of good ones: with other digits, its rows and columns swapped and its sides changed, each makes a million million boards.
 */
export function makePuzzle(rand: Rand, grade: Grade): Puzzle {
  const board = pick(rand, BOARDS[grade]);
  const digits = [0, ...shuffle(rand, [1, 2, 3, 4, 5, 6, 7, 8, 9])];
  const [rows, columns] = [mixed(rand), mixed(rand)];
  const turned = rand() < 0.5;
  const given = Array.from({ length: 81 }, (_, cell) => {
    const [row, column] = [rows[rowOf(cell)], columns[columnOf(cell)]];
    return digits[Number(board[turned ? 9 * column + row : 9 * row + column])];
  });
  const solution = solve(given, grade);
  if (!solution) throw new Error('This board has no answer');
  return { given, solution };
}

/** Which houses hold all nine: their tiles sink. */
export const wholeHouses = (cells: Cells) =>
  HOUSES.map((house) => house.reduce((bits, cell) => bits | (cells[cell] && bit(cells[cell])), 0) === ALL);
