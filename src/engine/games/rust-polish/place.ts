import type { Room } from '../../shared/stage/room';

/** The world is measured from a place above the plate, in points of its own. */
export type Place = Room & { x: number; y: number; scale: number };

/** From the finds on the wall to the rim of the plate, and below it a line of words. */
const [ABOVE, BELOW, WORDS] = [206, 398, 62];

export function placeMetal(room: Room): Place {
  const { width, height, top, bottom } = room;
  const free = Math.max(1, Math.min(bottom, height) - top - WORDS);
  const scale = Math.min(width / 400, free / (ABOVE + BELOW), 1.5);
  const spare = free - (ABOVE + BELOW) * scale;
  return { ...room, x: width / 2 - 54 * scale, y: top + ABOVE * scale + 0.55 * spare, scale };
}

export const busyOn = ({ y, scale }: Place) => ({ top: y - ABOVE * scale, bottom: y + BELOW * scale });
