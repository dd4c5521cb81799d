import type { Room } from '../../shared/stage/room';

/** How steeply we look down on the table: sine and cosine. */
export const LOOK = { down: 0.83, flat: 0.558 };
/** Of a domino, in points. */
export const STONE = { high: 29, wide: 15.5, thick: 5.4 };
/** The sheet of pictures: a row for each lean, a column for each way that it looks. Cells are in points, `detail` in pixels a point. */
export const SHEET = { turns: 32, leans: 9, step: (Math.PI / 2 - 0.14) / 8, cell: 35, detail: 2 };

export type TablePlace = Room & {
  /** Where dominoes can stand, and how round the corners are. */
  left: number;
  right: number;
  far: number;
  near: number;
  corner: number;
};

/** Below the plate, for words and a tool. */
export const FOOT = 60;

export const placeTable = (room: Room): TablePlace => {
  const { width, top, bottom } = room;
  return { ...room, left: 12, right: width - 12, far: top + 8, near: bottom - FOOT, corner: 64 };
};

/** Whether a foot may stand there. */
export function onTable({ left, right, far, near, corner }: TablePlace, x: number, y: number, rim = 20) {
  'worklet';
  const dx = Math.max(left + corner - x, x - right + corner, 0);
  const dy = Math.max(far + corner - y, y - near + corner, 0);
  return Math.sqrt(dx * dx + dy * dy) < corner - rim;
}
