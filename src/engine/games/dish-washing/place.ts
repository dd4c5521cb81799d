import type { Room } from '../../shared/stage/room';

/** The middle of the sink, how large a point is, and the middle of the rack and of the sponge's place. */
export type Place = Room & { x: number; y: number; scale: number; rack: number; home: { x: number; y: number } };

export function placeDish(room: Room): Place {
  const { width, height, top, bottom } = room;
  const scale = Math.max(0.01, Math.min(width / 412, (height - top) / 655, 1.6));
  const slack = height - top - 655 * scale;
  const rack = top + 92 * scale + 0.3 * slack;
  const y = rack + 262 * scale + 0.16 * slack;
  // below the sponge there is room for a line of words
  const home = { x: width / 2 + 132 * scale, y: Math.min(y + 240 * scale, bottom - 54 - 40 * scale) };
  return { ...room, x: width / 2, y, scale, rack, home };
}

export const busyOn = ({ rack, y, scale }: Place) => ({ top: rack - 60 * scale, bottom: y + 200 * scale });
