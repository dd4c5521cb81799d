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
export const paperOf = (line: number) => (line >= LARGE.from ? LARGE : SMALL);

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
