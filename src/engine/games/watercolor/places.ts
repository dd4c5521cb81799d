import { clamp } from '@/kit/numbers/random';
import type { Busy, Room } from '../../shared/stage/room';
import { COLS, ROWS } from './sheet';

export const TOOLS = 56;

/** Room for the words below a sheet that hangs on the line, and for the line above it. */
const ONWARD = 150;
const LINE = 34;

/** The sheet is as large as there is room; below it lie the palette with its colours in two rows, and the tools. */
export function placesIn({ width, height, top, bottom }: Room) {
  const from = top + 8;
  const to = bottom - 2;
  const row = clamp((to - from) / 13, 40, 54);
  const palette = 2 * row + 12;
  const room = to - from - TOOLS - palette - 14;
  const cell = Math.max(0.5, Math.min((width - 20) / COLS, room / ROWS, 5));
  const left = room - cell * ROWS;
  const y = from + 0.4 * left;
  const hung = Math.min(0.8 * cell, (to - from - LINE - ONWARD) / ROWS);
  return {
    width,
    height,
    x: (width - cell * COLS) / 2,
    y,
    cell,
    row,
    palette,
    below: y + cell * ROWS + 10 + 0.3 * left,
    /** The same sheet on the line. */
    line: { x: (width - hung * COLS) / 2, y: from + LINE + 0.36 * (to - from - LINE - ONWARD - hung * ROWS), cell: hung },
  };
}

export type Places = ReturnType<typeof placesIn>;

/** Down to the palette: words lie over the foot of the table, or of the wall. */
export const busyIn = ({ y, below }: Places): Busy => ({ top: y, bottom: below - 4 });
