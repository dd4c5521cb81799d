// How the shipped pictures are laid out: for the program that paints them, and for the game that takes them apart.

/** The loops of a towel, as their light and shade. They repeat without a seam. */
export const TERRY = { pixels: 256, points: 104 };

/** Where a thing lies in its picture, in points; `left` and `top` are seen from the point where it stands. */
export type Part = { x: number; y: number; left: number; top: number; width: number; height: number };

type Box = readonly [left: number, top: number, width: number, height: number];

const part = (x: number, y: number, [left, top, width, height]: Box): Part => ({ x, y, left, top, width, height });
const row = (y: number, box: Box) => [0, 1, 2, 3, 4, 5].map((n) => part(n * box[2], y, box));

/** What looks the same on every phone. Of each look there is a sock and a pair that is rolled up. */
export const THINGS = {
  width: 490,
  height: 300,
  detail: 2.2,
  socks: row(0, [-28, -66, 80, 132]),
  pairs: row(133, [-34, -32, 72, 62]),
  hollow: part(0, 196, [-70, -80, 160, 104]),
  front: part(161, 196, [-60, -76, 120, 84]),
  ball: part(282, 196, [-44, -64, 96, 78]),
  heap: part(378, 196, [-56, -112, 112, 70]),
};

/** A folded piece on the pile, seen from the front: its top runs away from us, below it lie the rolls of its edges. */
export const FOLDED = { width: 150, deep: 17 };
/** How high a roll is: two layers, folded around each other. */
export const ROLLS = { terry: 8.6, shirt: 5.6, linen: 5.2 };

const [wide, left] = [FOLDED.width + 4, -FOLDED.width / 2 - 2];
const top = (n: number) => part(242, 30 * n, [left, -FOLDED.deep - 3, wide, FOLDED.deep + 8]);
const roll = (n: number, high: number) => part(242, 90 + 14 * n, [left, -1, wide, high + 2.5]);

/**
 * What is dyed in the colours of its cloth: red is how much of the second colour a place has, green how much shade, and blue how much
 * white.
 */
export const UNDYED = {
  width: 398,
  height: 292,
  detail: 2,
  /** Collar, buttons and seams of a shirt. */
  seams: part(0, 0, [-120, -146, 240, 292]),
  terry: { top: top(0), roll: roll(0, ROLLS.terry) },
  shirt: { top: top(1), roll: roll(1, ROLLS.shirt) },
  linen: { top: top(2), roll: roll(2, ROLLS.linen) },
};
