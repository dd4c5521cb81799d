import type { Room } from '../../shared/stage/room';

export type Place = Room & {
  /** The tray with the sand. */
  tray: { x: number; y: number; width: number; height: number; corner: number };
  /** Where a vessel lies in the tray, how large, and how far it is turned. */
  thing: { x: number; y: number; scale: number; turn: number };
  /** Where the brush waits. */
  home: { x: number; y: number };
  /** Where a vessel stands at the end: the middle of its foot. */
  stand: { x: number; y: number; scale: number };
  /** The board with what has been found. */
  shelf: { x: number; y: number; width: number };
};

export const RIM = 21;
/** Below the tray lie the brush, and words. */
const BELOW = 98;
/** Finds on the shelf are so high, and words at the end so much. */
const SMALL = 56;
const WORDS = 118;

export function layDig(room: Room): Place {
  const { width, top, bottom } = room;
  const wide = Math.max(1, Math.min(width - 2 * RIM - 6, 470));
  const high = Math.max(1, Math.min(bottom - top - 2 * RIM - BELOW, 1.72 * wide));
  const spare = Math.max(0, bottom - top - 2 * RIM - BELOW - high);
  const tray = { x: (width - wide) / 2, y: top + RIM + 4 + 0.4 * spare, width: wide, height: high, corner: 0.19 * wide };
  const scale = Math.min(wide / 318, high / 450);
  const shelf = { x: width / 2, y: top + SMALL + 14, width: Math.min(width - 40, 480) };
  const free = bottom - WORDS - shelf.y;
  return {
    ...room,
    tray,
    thing: { x: 0.485 * wide, y: 0.5 * high, scale, turn: -0.22 },
    home: { x: width * 0.3, y: tray.y + high + RIM + 18 },
    stand: { x: width / 2, y: bottom - WORDS - 0.13 * free, scale: Math.max(0.01, Math.min(width / 372, free / 500, 1.5)) },
    shelf,
  };
}

export const busyOn = ({ tray }: Place) => ({ top: tray.y - RIM, bottom: tray.y + tray.height + RIM });
