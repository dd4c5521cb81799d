import { clamp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { BOARD, COLUMNS, ROWS } from './sheet';

export type Places = {
  width: number;
  height: number;
  /** Of the first cell the upper left corner. */
  x: number;
  y: number;
  cell: number;
  /** The slip with the ten words. */
  slip: { x: number; y: number; width: number; height: number };
  /** Where the magnifying glass lies, and how large: lying down it is farther away. */
  home: { x: number; y: number; size: number };
  toolsTop: number;
};

export function placeSearch({ width, height, top: header, bottom }: Room): Places {
  const toolsTop = bottom - TOOLS;
  const top = header + 8;
  const rim = BOARD.rim / BOARD.cell;
  const cell = Math.min((width - 22) / (COLUMNS + 2 * rim), (toolsTop - top - 104) / (ROWS + 2 * rim));
  const board = (ROWS + 2 * rim) * cell;
  const slip = clamp(toolsTop - top - board - 100, 84, 150);
  const wide = Math.min(width - 30, (COLUMNS + 2 * rim) * cell - 8);
  const y = top + slip + 14 + rim * cell;
  const end = y + (ROWS + rim) * cell;
  const left = (width - wide) / 2;
  // Below the board, or on the slip beside its title, where there is no table left.
  const size = Math.min(0.8, (toolsTop - end - 16) / (2.5 * cell));
  const low = size > 0.5;
  return {
    width,
    height,
    x: (width - COLUMNS * cell) / 2,
    y,
    cell,
    slip: { x: left, y: top, width: wide, height: slip },
    home: low
      ? { x: width / 2 - 1.1 * cell * size, y: end + 8 + 1.25 * cell * size, size }
      : { x: left + wide - 62, y: top + 7, size: 0.36 },
    toolsTop,
  };
}

export function middleOf({ x, y, cell }: Places, at: number) {
  'worklet';
  return { x: x + ((at % COLUMNS) + 0.5) * cell, y: y + (Math.floor(at / COLUMNS) + 0.5) * cell };
}

/** The cell under a finger, or -1. */
export function letterAt({ x, y, cell }: Places, px: number, py: number) {
  'worklet';
  const [column, row] = [Math.floor((px - x) / cell), Math.floor((py - y) / cell)];
  return column >= 0 && row >= 0 && column < COLUMNS && row < ROWS ? row * COLUMNS + column : -1;
}
