/** The carpet in points, its middle at the origin. */
export const CARPET = { width: 340, height: 560 } as const;
/** What the vacuum sweeps at once. */
export const MOUTH = 85;
/** From the mouth to the hand on the grip, on the screen. */
export const REACH = 112;
/** The vacuum was painted in nine turns, in three rows; the middle of its mouth is at the origin of each. */
export const VACUUM = { x: -136, y: -54, width: 272, height: 192, detail: 2, turns: 9, step: 18 } as const;
export const CHAIR = { x: -52, y: -84, width: 116, height: 128, detail: 2 } as const;
/** Where its feet press into the pile. */
export const FEET = [
  [-28, -21],
  [28, -21],
  [-28, 25],
  [28, 25],
] as const;
/** The cat: six steps, then how she lies down, and asleep, in three rows. She looks to the left. */
export const CAT = { x: -66, y: -79, width: 132, height: 126, detail: 2, steps: 6, all: 15, across: 5 } as const;
/** A paw reaches in from the right; its toes are at the origin. */
export const PAW = { x: -14, y: -26, width: 170, height: 56, detail: 2 } as const;
export const SOCK = { x: -52, y: -44, width: 104, height: 88, detail: 2 } as const;
/** A ball of wool in six steps of its rolling, side by side. */
export const WOOL = { x: -32, y: -52, width: 68, height: 68, detail: 2, steps: 6 } as const;
