import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export const COLUMNS = 8;
export const ROWS = 10;
/** Where the hive stands, in cells from the garden's corner. */
export const HIVE_AT = { x: 1.5, y: -0.62 };

export type Places = Room & {
  x: number;
  y: number;
  cell: number;
  /** How wide the hive is, in cells. */
  hive: number;
  toolsTop: number;
};

/** The garden fills the width; above it there is room for the hive, below it for tools. */
export function layGarden(room: Room): Places {
  const { width, top, bottom } = room;
  const high = bottom - TOOLS - top;
  const cell = Math.min((width - 22) / COLUMNS, (high - 16) / (ROWS + 1.95));
  const hive = Math.min(3.1, 1.78 + (0.5 * (high - cell * (ROWS + 1.95) - 16)) / cell);
  const above = 1.09 * hive * cell;
  const y = top + above + 0.42 * (high - 16 - above - ROWS * cell);
  // Tools stand close to the garden, where a thumb is.
  return { ...room, cell, hive, x: (width - COLUMNS * cell) / 2, y, toolsTop: Math.min(bottom - TOOLS, y + ROWS * cell + 0.5 * cell) };
}

/** Honey stands beside the hive: the newest in front, older jars behind it where there is room. */
export function jarAt({ x, y, cell, hive, width }: Places, n: number) {
  'worklet';
  const size = 0.52 * hive * cell;
  const from = x + (HIVE_AT.x + 0.62 * hive) * cell;
  const inRow = Math.floor((width - 10 - from) / (0.86 * size));
  const row = Math.floor(n / inRow);
  return { x: from + ((n % inRow) + 0.5 + 0.3 * (row % 2)) * 0.86 * size, y: y - 0.22 * cell - 0.55 * row * size, inRow, size };
}
