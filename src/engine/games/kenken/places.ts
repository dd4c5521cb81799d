import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export type Places = Pick<Room, 'width' | 'height'> & {
  side: number;
  cell: number;
  /** The corner of the first cell, and the frame around all. */
  x: number;
  y: number;
  frame: number;
  /** The tray with the numbers: its middle and how far one is from the next. */
  tray: { x: number; y: number; pitch: number; size: number };
  toolsTop: number;
};

/** Birds need room above the board, and above the tray. */
export function layBoard({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>, side: number): Places {
  const room = bottom - TOOLS - top;
  const size = Math.min(64, 0.12 * room, (width - 40) / side);
  const wide = Math.min(width - 20, 520, room - 1.16 * size - 104);
  const spare = room - wide - 1.16 * size;
  const frame = 0.032 * wide;
  const y = top + Math.min(0.62 * spare, Math.max(72, 0.45 * spare));
  const x = (width - wide) / 2;
  const below = top + room - y - wide;
  const tray = y + wide + Math.min(0.55 * (below - 1.16 * size) + 6, 60) + 0.58 * size;
  return {
    width,
    height,
    side,
    cell: (wide - 2 * frame) / side,
    x: x + frame,
    y: y + frame,
    frame,
    tray: { x: width / 2, y: tray, pitch: Math.min(1.16 * size, (width - 30) / side), size },
    toolsTop: Math.min(bottom - TOOLS, tray + 0.58 * size + 24),
  };
}

/** The cell at a place, or nothing; a finger on the frame means the cell beside it. */
export function cellAt({ x, y, cell, side, frame }: Places, px: number, py: number) {
  'worklet';
  const out = frame / cell;
  const [column, row] = [(px - x) / cell, (py - y) / cell];
  if (column < -out || row < -out || column > side + out || row > side + out) return -1;
  const [c, r] = [Math.floor(column), Math.floor(row)];
  return Math.max(0, Math.min(side - 1, r)) * side + Math.max(0, Math.min(side - 1, c));
}

/** In two rows along the frame, as a choir stands. */
export function perchOf({ x, y, cell, side, frame }: Places, count: number, n: number) {
  'worklet';
  const wide = side * cell + 1.2 * frame;
  return { x: x - 0.6 * frame + ((n + 0.5) * wide) / count, y: y - 0.8 * frame - (n % 2 ? 16 : 0) };
}

/** How tall a bird of the choir is. */
export function singerSize({ y, cell, side, frame }: Places, count: number) {
  'worklet';
  return Math.min(70, y - frame - 62, (2.05 * cell * side) / count);
}

/** Who of the choir stands at a place, or nobody. */
export function singerAt(places: Places, count: number, px: number, py: number) {
  'worklet';
  const { x, y, cell, side, frame } = places;
  if (py > y - 0.3 * frame || py < y - frame - 24 - singerSize(places, count)) return -1;
  const n = Math.floor(((px - x + 0.6 * frame) / (side * cell + 1.2 * frame)) * count);
  return n >= 0 && n < count ? n : -1;
}

/** The number at a place on the tray; 0 is none. */
export function keyAt({ side, tray }: Places, px: number, py: number) {
  'worklet';
  if (Math.abs(py - tray.y) > 0.72 * tray.size) return 0;
  const n = Math.floor((px - tray.x) / tray.pitch + side / 2) + 1;
  return n >= 1 && n <= side ? n : 0;
}

export const middleOf = ({ x, y, cell, side }: Places, at: number) => ({
  x: x + ((at % side) + 0.5) * cell,
  y: y + (Math.floor(at / side) + 0.5) * cell,
});
