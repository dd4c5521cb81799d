import type { Room } from '../../shared/stage/room';

/** Where the floor of the pot stands on its flame, in points of the window, and how large a point of the kitchen is. */
export type Place = { x: number; y: number; scale: number; width: number; height: number; still: boolean };

/** The kitchen in its own points: 0, 0 is the middle of the pot's floor on its flame, and up is less. */
export const POT = { half: 100, high: 130, round: 26 };
export const BOX = { x: 268, low: 64, top: 82, foot: 58, high: 168 };
export const COUNTER = 62;
/** So far the kitchen goes to the left when the pot is brought to the box. */
export const AWAY = 236;
/** Where the pot tips out, beside the box and above it. */
export const POUR = { x: BOX.x - 160, y: -288 };

export function placeKitchen({ width, height, top, bottom, still }: Room): Place {
  const high = Math.max(200, Math.min(height - 90, bottom) - Math.max(100, top));
  const scale = Math.min(width / 352, high / 440, 1.5);
  const free = high - 440 * scale;
  return { x: width / 2, y: Math.min(height - 90, bottom) - 82 * scale - 0.26 * free, scale, width, height, still };
}
