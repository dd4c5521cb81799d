/*
 * Turns the size of the window into the places of the bolts and the machine, with the nut's width
 * as the unit for both.
 */
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { MACHINE, type Place, ROW } from './looks';

/** The machine has what the bolts leave. */
export function placeNuts({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const height = bottom - TOOLS;
  const free = height - top;
  // Either the width or the height sets the limit, so that both rows fit into 0.56 of the free
  // height.
  const unit = Math.min(width / 4.68, (0.56 * free) / (2 * ROW));
  const y = height - 2 * ROW * unit - 0.03 * free;
  const scale = Math.min(width / MACHINE.width, (y - top) / (MACHINE.height - 8));
  return {
    unit,
    x: 0,
    y,
    width,
    toolsTop: height,
    machine: { x: (width - MACHINE.width * scale) / 2, y: y - MACHINE.height * scale + 4, scale },
  };
}

/** Where so many bolts stand, in two rows, in widths of a nut. */
export function standsOf(count: number, { width, unit }: Place) {
  // An odd one goes to the first row: three bolts stand as two and one.
  const first = Math.ceil(count / 2);
  return Array.from({ length: count }, (_, n) => {
    const row = n < first ? 0 : 1;
    const inRow = row ? count - first : first;
    const gap = Math.min(1.4, width / unit / inRow);
    return { x: width / unit / 2 + ((row ? n - first : n) - (inRow - 1) / 2) * gap, y: (row + 1) * ROW - 0.2 };
  });
}
