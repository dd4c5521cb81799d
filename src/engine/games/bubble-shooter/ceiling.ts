import type { Busy, Room } from '../../shared/stage/room';

/** Bubbles hang in rows that interlock: eight, seven, eight … */
export const ACROSS = 8;
export const ROWS = 9;

export type Place = Room & {
  /** Of a bubble; it is 1 apart in these. */
  radius: number;
  left: number;
  /** Where the hooks are. */
  ceiling: number;
  floor: number;
  /** The round stone that carries the ball to be shot. */
  stone: { x: number; y: number; radius: number };
  from: { x: number; y: number };
};

/** Points below the floor, for words. */
const FOOT = 74;

export const busyOn = ({ top, floor }: Place): Busy => ({ top, bottom: floor });

export function placeOf(room: Room): Place {
  const { width, height, top, bottom } = room;
  const stone = Math.min(0.18 * width, 0.078 * height);
  const floor = bottom - FOOT;
  // Seven rows leave room for a shot on a small phone too.
  const radius = Math.min((width - 14) / ACROSS / 2, 25, (floor - 2 * stone - top) / 18.6);
  return {
    ...room,
    radius,
    left: width / 2 - ACROSS * radius,
    ceiling: top + 12,
    floor,
    stone: { x: width / 2, y: floor - stone, radius: stone },
    from: { x: width / 2, y: floor - 2 * stone - 0.86 * radius },
  };
}

export function homeX({ left, radius }: Place, cell: number) {
  'worklet';
  const row = Math.floor(cell / ACROSS);
  return left + radius * (1 + 2 * (cell % ACROSS) + (row % 2));
}

export function homeY({ ceiling, radius }: Place, cell: number) {
  'worklet';
  return ceiling + radius * (1.25 + 1.732 * Math.floor(cell / ACROSS));
}

/** The cell beside another one, in one of six directions; -1 where the ceiling ends. */
export function beside(cell: number, way: number) {
  'worklet';
  const row = Math.floor(cell / ACROSS);
  const column = cell % ACROSS;
  const up = way === 0 || way === 1 ? -1 : way === 4 || way === 5 ? 1 : 0;
  const over = up === 0 ? (way === 2 ? -1 : 1) : (way % 2) - 1 + (row % 2);
  const [r, c] = [row + up, column + over];
  return r < 0 || r >= ROWS || c < 0 || c >= ACROSS - (r % 2) ? -1 : r * ACROSS + c;
}
