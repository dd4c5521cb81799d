import type { Room } from '../../shared/stage/room';

/** We look at the bowl from a little above. */
export const LEAN = 0.28;
/** Points from the middle of the bowl to its glass, to its opening, and to the top of the sand. */
export const BOWL = 170;
export const MOUTH = { y: -113, rx: 122, ry: 34 };
export const SAND = { y: 96, rx: 139, ry: 39 };
/** The mouth of the clay jar. */
export const JAR = { x: 31, y: 77 };
/** The surface of the water. */
export const SURFACE = { y: -72, rx: 151.5, ry: 42 };

/** The pictures in points around their middle, with so many pixels a point. */
export const TABLE = { x: 206, y: 62, width: 412, height: 164, detail: 1.5 };
export const BED = { x: 150, y: -40, width: 300, height: 140, detail: 2 };
export const RIM = { x: 134, y: 158, width: 268, height: 92, detail: 2 };
export const SPONGE = { x: 56, y: 44, width: 116, height: 92, detail: 2 };
export const SNAIL = { x: 38, y: 44, width: 82, height: 62 };

/** The fish from the right over the front to the left, in so many views; a page of them has so many columns. */
export const VIEWS = 13;
export const FISH = { x: 72, y: 54, width: 144, height: 108, detail: 1.5, columns: 5 };

/** Pixels across the picture of how algae grow. */
export const GREEN = 256;

/** The middle of the bowl in the window, and how large one of its points is. */
export type Place = Room & { x: number; y: number; scale: number };

export function placeTank(room: Room): Place {
  const { width, height, top } = room;
  const scale = Math.max(0.01, Math.min(width / 378, (height - top) / 470, 1.7));
  return { ...room, x: width / 2, y: top + 0.5 * (height - top) - 34 * scale, scale };
}

/** From the rim to the foot of the sponge. */
export const busyAt = ({ y, scale }: Place) => ({ top: y - 150 * scale, bottom: y + 226 * scale });
