import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import type { Garden } from './garden';
import { THICK } from './sheet';

export type Place = Pick<Room, 'width' | 'height'> & {
  columns: number;
  rows: number;
  /** Points from one hedge to the next. */
  unit: number;
  /** The first hedge. */
  x: number;
  y: number;
  toolsTop: number;
};

const EDGE = 12;
/** Above the garden, for the height of its hedges. */
const ABOVE = 24;

export function placeMaze({ width, height, top, bottom }: Omit<Room, 'still'>, { columns, rows }: Pick<Garden, 'columns' | 'rows'>): Place {
  // Below it shoes are drying.
  const room = bottom - TOOLS - top - ABOVE - 24;
  const unit = Math.min((Math.min(width, 760) - 2 * EDGE) / (columns + THICK), room / (rows + THICK), 76);
  const spare = Math.max(0, room - (rows + THICK) * unit);
  const y = top + ABOVE + (THICK / 2) * unit + 0.45 * spare;
  return {
    ...{ width, height, columns, rows, unit, x: (width - columns * unit) / 2, y },
    toolsTop: Math.min(bottom - TOOLS, y + (rows + THICK) * unit + 20 + 0.3 * spare),
  };
}

export function middleOf({ x, y, unit, columns }: Place, cell: number) {
  'worklet';
  return { x: x + ((cell % columns) + 0.5) * unit, y: y + (Math.floor(cell / columns) + 0.5) * unit };
}
