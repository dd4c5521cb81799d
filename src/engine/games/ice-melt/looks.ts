/** The block as we see it, in points from the middle of the dish, and how fine its picture is. */
export const BLOCK = { x: -132, y: -242, width: 264, height: 292, detail: 1.4 };
/** How far we look down, and how far the block is turned, as sines. */
export const LEAN = 0.3;
export const TURN = -0.42;
/** Half the size of the block, how round its edges are, and how much narrower it is at its foot. In hundreds of points. */
export const HALF = { x: 0.98, y: 1.08, z: 0.9, round: 0.13, taper: 0.07 };
/** The deepest that one can look into it. */
export const DEEP = 2.6;

export const DISH = { x: -210, y: -100, width: 420, height: 222, detail: 2 };
/** Half the width and depth of the hollow that water can fill. */
export const POND = { x: 170, y: 78 };
/** What lies in the ice is painted in a box of this size, in points; 0, 0 is where it floats. */
export const BOX = { x: -84, y: -84, width: 168, height: 142 };

export type Thing =
  | 'duck'
  | 'lantern'
  | 'frog'
  | 'bottle'
  | 'lily'
  | 'whale'
  | 'buoy'
  | 'fish'
  | 'seal'
  | 'snowman'
  | 'penguin'
  | 'butterfly'
  | 'snail'
  | 'star'
  | 'dinosaur'
  | 'chameleon'
  | 'swan'
  | 'robin'
  | 'elephant';

/**
 * How many pictures there are of each, with how many pixels a point, and how many stand side by side. The duck is seen from all sides,
 * the frog with its throat full, the bottle open, the lily from bud to flower.
 */
export const THINGS: Record<Thing, { views: number; detail: number; row: number }> = {
  duck: { views: 24, detail: 1.25, row: 6 },
  lantern: { views: 1, detail: 2, row: 1 },
  frog: { views: 2, detail: 2, row: 2 },
  bottle: { views: 2, detail: 2, row: 2 },
  lily: { views: 6, detail: 1.5, row: 3 },
  whale: { views: 1, detail: 2, row: 1 },
  buoy: { views: 1, detail: 2, row: 1 },
  fish: { views: 1, detail: 2, row: 1 },
  seal: { views: 1, detail: 2, row: 1 },
  snowman: { views: 1, detail: 2, row: 1 },
  penguin: { views: 1, detail: 2, row: 1 },
  butterfly: { views: 8, detail: 1.5, row: 4 },
  snail: { views: 1, detail: 2, row: 1 },
  star: { views: 1, detail: 2, row: 1 },
  dinosaur: { views: 1, detail: 2, row: 1 },
  chameleon: { views: 4, detail: 1.5, row: 2 },
  swan: { views: 1, detail: 2, row: 1 },
  robin: { views: 1, detail: 2, row: 1 },
  elephant: { views: 1, detail: 2, row: 1 },
};
