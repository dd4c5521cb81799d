import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { CELLS, type Place, WALL } from './looks';

export type Places = Place & { toolsTop: number };

/** The box is as wide as the window, or as there is room; the tools lie near it, under the thumb. */
export function layUnblock({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Places {
  const wide = CELLS + 2 * WALL.thick;
  const room = bottom - TOOLS - top;
  const cell = Math.min((width - 16) / wide, room / (wide + 0.8), 92);
  const spare = room - (wide + 0.5) * cell;
  const y = Math.round(top + 0.55 * spare + (WALL.thick + 0.2) * cell);
  return { x: (width - CELLS * cell) / 2, y, cell, toolsTop: Math.min(bottom - TOOLS, y + (CELLS + WALL.thick) * cell + 0.3 * spare + 10) };
}
