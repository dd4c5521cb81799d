import { SILHOUETTES } from './silhouettes';

/** Where the car is, and how steep: what the washing needs to know of it. */
export type Shape = {
  cols: number;
  rows: number;
  cell: number;
  /** For each cell: 255 where there is no car, otherwise from 0, flat, to 200, upright. */
  steep: Uint8Array;
};

const CELL = 8;
const NO_CAR = 255;

/** `mirrored` for the sides that are mirror images. */
export function shapeOf(seen: keyof typeof SILHOUETTES, mirrored: boolean): Shape {
  const lines = SILHOUETTES[seen].trim().split('\n');
  const steep = lines.flatMap((line) => {
    const cells = [...line].map((letter) => (letter === '.' ? NO_CAR : 8 * (letter.charCodeAt(0) - 97)));
    return mirrored ? cells.reverse() : cells;
  });
  return { cols: lines[0].length, rows: lines.length, cell: CELL, steep: Uint8Array.from(steep) };
}

/** 255 beside the car. */
export function steepAt({ cols, rows, cell, steep }: Shape, x: number, y: number) {
  'worklet';
  const [col, row] = [Math.floor(x / cell), Math.floor(y / cell)];
  return col < 0 || row < 0 || col >= cols || row >= rows ? 255 : steep[row * cols + col];
}
