import type { Room } from '../../shared/stage/room';

/** The middle of the sink, how large a point is, and the middle of the rack and of the sponge's place. */
export type Place = Room & { x: number; y: number; scale: number; rack: number; home: { x: number; y: number } };

export function placeDish(room: Room): Place {
  const { width, height, top } = room;
  const scale = Math.max(0.01, Math.min(width / 412, (height - top) / 610, 1.6));
  const slack = height - top - 610 * scale;
  const rack = top + 92 * scale + 0.3 * slack;
  const y = rack + 262 * scale + 0.16 * slack;
  return { ...room, x: width / 2, y, scale, rack, home: { x: width / 2 + 128 * scale, y: Math.min(y + 240 * scale, height - 56 * scale) } };
}

export const busyOn = ({ rack, y, scale }: Place) => ({ top: rack - 60 * scale, bottom: y + 200 * scale });
