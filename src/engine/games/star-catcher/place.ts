import type { Room } from '../../shared/stage/room';

/** `radius` is that of the basket's rim, `ground` the height of its foot in the grass. */
export type Place = Room & { radius: number; ground: number };

/** The lowest band of the meadow is for words. */
const WORDS = 84;

export const placeOf = (room: Room): Place => {
  const radius = Math.min(70, 0.15 * room.width, 0.096 * (room.bottom - room.top));
  return { ...room, radius, ground: room.bottom - WORDS - 0.1 * radius };
};

/** Only the lowest band is free: a finger slides the basket from anywhere. */
export const busyOf = ({ top, bottom }: Place) => ({ top, bottom: bottom - WORDS });

/** The meadow is a hill: it falls away to both sides. */
export function groundAt({ width, ground, radius }: Place, x: number) {
  'worklet';
  const aside = (x - width / 2) / (width / 2);
  return ground + 0.16 * radius * aside * aside;
}
