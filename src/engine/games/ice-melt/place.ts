import type { Room } from '../../shared/stage/room';

/** The world is measured from the middle of the dish, in points of its own. `sill` is where free things stand. */
export type Place = Room & { x: number; y: number; scale: number; sill: number };

/** The block and what stands over it, the dish, and a line of words with a button. */
const [BLOCK, SILL, BELOW, WORDS] = [244, 74, 112, 92];

export function placeIce(room: Room): Place {
  const { width, top, bottom } = room;
  const free = Math.max(1, bottom - top - WORDS);
  const scale = Math.min(width / 420, free / (BLOCK + SILL + BELOW), 1.6);
  const spare = free - (BLOCK + SILL + BELOW) * scale;
  const y = top + (BLOCK + SILL) * scale + 0.6 * spare;
  return { ...room, x: width / 2, y, scale, sill: -BLOCK - 20 - (0.2 * spare) / scale };
}

export const busyOn = ({ y, scale }: Place) => ({ top: y - BLOCK * scale, bottom: y + BELOW * scale });
