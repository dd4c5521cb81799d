import { THIRSTY } from './looks';

/** Each side of a cell is a bit: 1 is up, 2 right, 4 down, 8 left. */
export const STEPS = [
  { side: 1, back: 4, dx: 0, dy: -1 },
  { side: 2, back: 8, dx: 1, dy: 0 },
  { side: 4, back: 1, dx: 0, dy: 1 },
  { side: 8, back: 2, dx: -1, dy: 0 },
] as const;

/** Where a pipe opens to after so many quarter turns to the right. */
export function turned(sides: number, quarters: number) {
  'worklet';
  const by = ((quarters % 4) + 4) % 4;
  return ((sides << by) | (sides >> (4 - by))) & 15;
}

/** The cell behind one side, or -1. */
export function beyond(columns: number, rows: number, cell: number, { dx, dy }: { dx: number; dy: number }) {
  'worklet';
  const [x, y] = [(cell % columns) + dx, Math.floor(cell / columns) + dy];
  return x < 0 || y < 0 || x >= columns || y >= rows ? -1 : y * columns + x;
}

/** Each kind of wall wants something else of the hand. */
export const KINDS = ['thirsty', 'green', 'steam', 'boat', 'many', 'air'] as const;
export type Kind = (typeof KINDS)[number];

export type Board = {
  kind: Kind;
  columns: number;
  rows: number;
  /** The cells of the taps, counted by rows. The second one is hot. */
  taps: readonly number[];
  /** Where each pipe opens to. */
  sides: readonly number[];
  /** What drinks at each end, by its number in `THIRSTY`; -1 elsewhere. */
  drinks: readonly number[];
  /** Those that verdigris holds fast. */
  stuck: readonly number[];
};

export function isEnd(sides: number) {
  'worklet';
  return sides === 1 || sides === 2 || sides === 4 || sides === 8;
}

/** A kettle and a bath want it hot. */
export function likesHot(thirsty: number) {
  'worklet';
  return thirsty === 0 || thirsty === 2;
}
export const TUB = THIRSTY.indexOf('tub');
export const BUCKET = THIRSTY.indexOf('bucket');

/** Where whoever is in the pipes wants to go: a paper boat to the duck, the frog back to his bucket. */
export function harbourOf(kind: Kind) {
  'worklet';
  return kind === 'boat' ? TUB : kind === 'many' ? BUCKET : -1;
}

/** Which taps reach each pipe, as bits; and whether an end is open anywhere. */
export function flow({ columns, rows, taps, sides }: Pick<Board, 'columns' | 'rows' | 'taps' | 'sides'>) {
  const reached = sides.map(() => 0);
  let leaks = false;
  taps.forEach((tap, n) => {
    const way = [tap];
    reached[tap] |= 1 << n;
    for (const cell of way) {
      for (const step of STEPS) {
        if (!(sides[cell] & step.side)) continue;
        const next = beyond(columns, rows, cell, step);
        if (next < 0 || !(sides[next] & step.back)) leaks = true;
        else if (!(reached[next] & (1 << n))) {
          reached[next] |= 1 << n;
          way.push(next);
        }
      }
    }
  });
  return { reached, leaks };
}

/** Nothing drips, and everybody has what he likes. */
export function isTight(board: Board) {
  const { reached, leaks } = flow(board);
  if (leaks || reached.some((taps) => taps !== 1 && taps !== 2)) return false;
  return board.taps.length === 1 || board.drinks.every((thirsty, cell) => thirsty < 0 || reached[cell] === (likesHot(thirsty) ? 2 : 1));
}
