import { rng, shuffle } from '@/kit/numbers/random';

/** A sheet of paper with dots, in boxes. */
export type Paper = {
  columns: number;
  rows: number;
  /** Where its lines begin to count: so a line tells on which sheet it was drawn. */
  from: number;
};
export type Place = { x: number; z: number };
/** From a dot to the right, or towards you. */
export type Stretch = Place & { down: boolean };

export const SMALL: Paper = { columns: 4, rows: 4, from: 0 };
export const LARGE: Paper = { columns: 5, rows: 6, from: 100 };

/** Lines to the right come first, row by row; then those towards you. */
export const linesOn = ({ columns, rows }: Paper) => columns * (rows + 1) + (columns + 1) * rows;

export function numberOf({ columns, rows, from }: Paper, { x, z, down }: Stretch) {
  return from + (down ? columns * (rows + 1) + z * (columns + 1) + x : z * columns + x);
}

export function stretchOf({ columns, rows, from }: Paper, line: number): Stretch {
  const across = columns * (rows + 1);
  const n = line - from;
  if (n < across) return { x: n % columns, z: Math.floor(n / columns), down: false };
  const left = n - across;
  return { x: left % (columns + 1), z: Math.floor(left / (columns + 1)), down: true };
}

/** The boxes on both sides of each line, and the lines around each box. Boxes count from the far left corner, and lines from 0. */
function gridOf(paper: Paper) {
  const { columns, rows, from } = paper;
  const sides = Array.from({ length: columns * rows }, (_, box) => {
    const [x, z] = [box % columns, Math.floor(box / columns)];
    const around: Stretch[] = [
      { x, z, down: false },
      { x, z: z + 1, down: false },
      { x, z, down: true },
      { x: x + 1, z, down: true },
    ];
    return around.map((one) => numberOf(paper, one) - from);
  });
  const boxes = Array.from({ length: linesOn(paper) }, (_, line) => sides.flatMap((lines, box) => (lines.includes(line) ? box : [])));
  return { sides, boxes };
}

const GRIDS = new Map([SMALL, LARGE].map((paper) => [paper, gridOf(paper)]));
export const gridFor = (paper: Paper) => GRIDS.get(paper) as ReturnType<typeof gridOf>;

/** After each small sheet comes a large one. */
export const paperFor = (nth: number) => (nth % 2 ? LARGE : SMALL);

/** How much of a sheet is there already: so the first animals don't keep one waiting, and no two sheets are the same. */
const BEGUN = new Map([
  [SMALL, 0.2],
  [LARGE, 0.36],
]);

/** The lines with which somebody has begun a sheet: harmless ones, the same on its left and on its right. The first sheet of all is empty. */
export function begunOn(nth: number) {
  const paper = paperFor(nth);
  const { sides, boxes } = gridFor(paper);
  const drawn = new Set<number>();
  const isHarmless = (line: number) => boxes[line].every((box) => sides[box].filter((side) => drawn.has(side)).length < 3);
  const most = nth ? (BEGUN.get(paper) ?? 0) * boxes.length : 0;
  for (const line of shuffle(rng(nth), [...boxes.keys()])) {
    if (drawn.size >= most) break;
    if (drawn.has(line)) continue;
    const { x, z, down } = stretchOf(paper, line + paper.from);
    const pair = [line, numberOf(paper, { x: paper.columns - x - (down ? 0 : 1), z, down }) - paper.from];
    for (const one of pair) drawn.add(one);
    if (!pair.every(isHarmless)) for (const one of pair) drawn.delete(one);
  }
  return [...drawn].map((line) => line + paper.from);
}
