import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { TRAY, WALL } from './looks';

/** Where the hollow's corner lies in the window, and how wide a third of it is. */
export type Place = Pick<Room, 'width' | 'height'> & { x: number; y: number; unit: number; toolsTop: number };

/** The tray with its walls, and a little for its shadow. */
const WIDE = TRAY + 2 * WALL.thick;

export function layTray({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Place {
  const toolsTop = bottom - TOOLS;
  const room = toolsTop - top;
  const unit = Math.min((width - 14) / WIDE, (room - 12) / (WIDE + 0.3), 190);
  const spare = room - (WIDE + 0.3) * unit;
  return { width, height, x: (width - TRAY * unit) / 2, y: Math.round(top + 0.3 * spare + (WALL.thick + 0.1) * unit), unit, toolsTop };
}

/** Where the postcard of the picture lies below the tray; nowhere, if there is no room. */
export function cardIn({ width, y, unit, toolsTop }: Place) {
  'worklet';
  const from = y + (TRAY + WALL.thick + 0.12) * unit;
  const room = toolsTop - from;
  return room < 96 ? undefined : { x: 0.3 * width, y: from + room / 2, side: Math.min(room - 30, 176), from, room };
}

/** The middle of a cell. */
export const middleOf = ({ x, y, unit }: Place, size: number, cell: number) => {
  const side = (TRAY * unit) / size;
  return { x: x + ((cell % size) + 0.5) * side, y: y + (Math.floor(cell / size) + 0.5) * side };
};
