import { hash01, lerp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export type Spot = { x: number; y: number };
export type Places = Room & {
  /** The flower's heart as it stands, and so many points for 100 of its own measure. */
  head: Spot;
  reach: number;
  /** Where its stem comes out of the earth. */
  foot: Spot;
  /** The middle of the bed, and its size against its picture. */
  bed: Spot & { scale: number };
  /** Where finished flowers stand, from back to front; `size` is against the large one. */
  stands: (Spot & { size: number; tall: number })[];
  /** Below the bed there is a row of words and tools. */
  toolsTop: number;
  /** Where the word is written that is being spelt. */
  word: Spot & { size: number };
};

/** The longest petal, from the heart. */
export const LONGEST = 186;
export const BED_HOLDS = 24;
/** Neighbours in the bed are not of one height: so each can be seen. From its edge to its middle. */
const TALL = [1.55, 0.98, 0.46, 0.62];

export function placeGarden(room: Room): Places {
  const { width, top } = room;
  const bottom = room.bottom - TOOLS;
  const high = bottom - top;
  const reach = Math.min((50 * width - 400) / LONGEST, (high - 96) / 3.9);
  const size = 0.3 * reach;
  const highest = top + size + (LONGEST / 100) * reach;
  const ground = bottom - Math.min(58, 0.1 * high);
  const y = Math.max(highest, lerp(highest, ground - 0.36 * high, 0.35));
  const scale = (width - 12) / 400;
  const low = Math.min(0.2 * high, 0.6 * (ground - y - 1.1 * reach));
  const stands = Array.from({ length: BED_HOLDS }, (_, n) => {
    const row = Math.floor(n / 8);
    // The first ones can be seen well; those next to the large one come last.
    const [side, at] = [n % 2 ? 1 : -1, [1, 2, 0, 3][Math.floor((n % 8) / 2)]];
    return {
      x: width / 2 + side * (width * (0.41 - 0.1 * at) - (row % 2) * 0.05 * width),
      y: ground + (row - 1) * 15 * scale - 4 + 3 * at * (row - 1),
      size: (row ? 0.24 : 0.27) + 0.02 * ((n * 5) % 3),
      tall: low * (TALL[at] * (1 - 0.18 * row) + 0.04 * ((n * 7) % 4)),
    };
  });
  return {
    ...room,
    toolsTop: bottom,
    head: { x: width / 2, y },
    reach,
    foot: { x: width / 2 + 4, y: ground + 4 },
    bed: { x: width / 2, y: ground + 6, scale },
    stands,
    word: { x: width / 2, y: Math.max(top + 0.55 * size, y - (LONGEST / 100) * reach - 0.7 * size), size },
  };
}

/** Where the heart of a flower in the bed is. */
export function heartOf({ stands }: Places, n: number): Spot {
  'worklet';
  const { x, y, tall } = stands[n % stands.length];
  return { x: x + 6 * (hash01(n) - 0.5), y: y - tall };
}
