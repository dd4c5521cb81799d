import { clamp, hash01 } from '@/kit/numbers/random';

export type Bubble = {
  /** Its middle, from the upper left corner of its sheet. */
  x: number;
  y: number;
  /** Of its weld, which stays when the air is gone. */
  radius: number;
  /** 1 is how it came, 0 is flat. */
  air: number;
  /** It has not burst: if its air was pressed out, other air can come in. */
  whole: boolean;
  /** How deep it is pressed, from 0 to 1. */
  dent: number;
  /** Seconds since it burst, while that can still be seen. */
  burst?: number;
  /** How much air went off with the bang: a fat one leaves a star in the film. */
  bang: number;
  /** A whole number that chooses its folds. */
  look: number;
};

export type Sheet = { number: number; heart: boolean; bubbles: Bubble[] };

/** How high a sheet is, for its width. */
export const SHEET_SHAPE = 1.44;

/** The roll: these follow each other, over and over. */
const ROLL = [
  { name: 'bubbles', columns: 7, rows: 12 },
  { name: 'huge bubbles', columns: 4, rows: 7 },
  { name: 'hearts', columns: 6, rows: 10 },
  { name: 'tiny bubbles', columns: 9, rows: 15 },
];

/** How close two rows lie, for the distance of two neighbours in one. */
const ROW = 0.885;
const RADIUS = 0.445;

const kindOf = (number: number) => {
  'worklet';
  return ROLL[number % ROLL.length];
};

export const sheetName = (number: number) => kindOf(number).name;

export const hasHearts = (number: number) => {
  'worklet';
  return kindOf(number).name === 'hearts';
};

/** A sheet of the roll, with each row in the gaps of the last. `air` is what a save says of its bubbles: below 0, what they burst with. */
export function newSheet(number: number, width: number, air: readonly number[] = []): Sheet {
  'worklet';
  const { columns, rows } = kindOf(number);
  const pitch = width / (columns + 0.62);
  const margin = (SHEET_SHAPE * width - (rows - 1) * ROW * pitch) / 2;
  const bubbles = Array.from({ length: columns * rows }, (_, n): Bubble => {
    const row = Math.floor(n / columns);
    const left = air.length === columns * rows ? air[n] : 1;
    return {
      x: ((n % columns) + 0.56 + (row % 2) * 0.5) * pitch,
      y: margin + row * ROW * pitch,
      radius: RADIUS * pitch,
      air: Math.max(0, left),
      whole: left >= 0,
      dent: 0,
      bang: Math.max(0, -left),
      // Of the eight ways to lie flat, neighbours never have the same.
      look: ((3 * (n % columns) + row) % 8) + 8 * Math.floor(90 * hash01(n + 211 * number)),
    };
  });
  return { number, heart: hasHearts(number), bubbles };
}

/** How far a bubble reaches: what holds eight times the air is twice as wide. */
export function reachOf({ radius, air }: Bubble) {
  'worklet';
  return radius * Math.max(1, Math.cbrt(air));
}

/** Where on the sheet's width or height a bubble stands that reaches so far: a fat one moves in from the edge. */
export function within(at: number, reach: number, size: number) {
  'worklet';
  return clamp(at, Math.min(reach, size / 2), Math.max(size - reach, size / 2));
}

export function isFlat({ bubbles }: Sheet) {
  'worklet';
  return bubbles.every(({ air }) => air === 0);
}
