import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

/** Where the first cell lies, how wide a cell is, and the gutter into which all of it drips. */
export type Places = {
  x: number;
  y: number;
  cell: number;
  gutter: { x: number; y: number; width: number; height: number };
  toolsTop: number;
};

export function layPipes(
  { width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>,
  { columns, rows }: { columns: number; rows: number },
): Places {
  const room = bottom - TOOLS - top;
  const height = Math.min(54, 0.085 * room);
  const cell = Math.min((Math.min(width, 640) - 20) / columns, (room - height - 26) / (rows + 0.1), 88);
  const x = (width - columns * cell) / 2;
  const spare = Math.max(0, room - height - 26 - rows * cell);
  const y = top + 0.45 * spare + 0.1 * cell;
  const gutter = { x: x - 4, y: y + rows * cell + 14, width: columns * cell + 8, height };
  return { x, y, cell, gutter, toolsTop: Math.min(bottom - TOOLS, gutter.y + height + 8 + 0.25 * spare) };
}

export function middleOf({ x, y, cell }: Places, columns: number, pipe: number) {
  'worklet';
  return { x: x + ((pipe % columns) + 0.5) * cell, y: y + (Math.floor(pipe / columns) + 0.5) * cell };
}
