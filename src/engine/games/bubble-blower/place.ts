import type { Room } from '../../shared/stage/room';

/** The garden in its own points: 0, 0 is the ground at its left end, up is less; `tall` is how much air there is above. */
export type Place = { ground: number; scale: number; view: number; tall: number; width: number; height: number; still: boolean };

export const BOTTLE = { x: 74, neck: -88 };
/** What a bubble meets on its way. Cloths hang from the line, from where to where and how far down. */
export const LINE = { from: 470, to: 850, high: 382 };
export const CLOTHS = [
  { kind: 0, x: 498, wide: 104, long: 178 },
  { kind: 1, x: 624, wide: 40, long: 98 },
  { kind: 1, x: 668, wide: 40, long: 106 },
  { kind: 2, x: 722, wide: 128, long: 148 },
] as const;
export const CACTUS = { x: 1070, high: 190, half: 58 };
export const BIRDS = { x: 1290 };
export const WALL = { x: 1530, wide: 46, high: 236 };
export const STREET = { from: 1576, to: 2060 };

export function placeGarden({ width, height, top, bottom, still }: Room): Place {
  const low = Math.min(height - 90, bottom) - 16;
  const high = low - Math.max(100, top);
  const scale = Math.min(width / 344, high / 440);
  return { ground: low, scale, view: width / scale, tall: high / scale, width, height, still };
}
