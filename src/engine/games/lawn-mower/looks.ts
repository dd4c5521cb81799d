/** The lawn in its own points, its middle at the origin. Its shades are kept in cells. */
export const LAWN = { width: 340, height: 500, round: 34, cell: 4, cols: 85, rows: 125 } as const;
/** Half as wide as the blade cuts. */
export const CUT = 18;
/** How much depth shortens: we look from above, and a little from the front. */
export const LEAN = 0.86;
/** How much of a height is seen. */
export const RISE = 0.51;
/** The mower was painted in so many turns, clockwise from one that drives to the right; its middle, on the ground, is at the origin. */
export const MOWER = { x: -36, y: -42, width: 72, height: 72, detail: 2.5, turns: 24, across: 6 } as const;
/** Tall grass: tufts side by side, the last ones with daisies, buttercups and dandelion clocks. Their roots are at the origin. */
export const TUFT = { x: -16, y: -30, width: 32, height: 38, detail: 3, kinds: 9 } as const;
/** What stands around, in one picture: where each part lies in it, and where its foot is. */
export const HOUSE = { x: -100, y: -118, width: 200, height: 180, detail: 1.5 } as const;
export const TREE = { x: -42, y: -62, width: 90, height: 88, detail: 2 } as const;
export const POST = { x: -12, y: -34, width: 28, height: 42, detail: 3 } as const;
/** Who lives in the grass: a hedgehog, a hen and a chick, each in so many turns, as the mower. */
export const ANIMAL = { x: -28, y: -40, width: 56, height: 60, detail: 2.5, turns: 12, across: 12 } as const;
export const [HEDGEHOG, HEN, CHICK] = [0, 1, 2];
/** The other mower. */
export const SHEEP = { x: -40, y: -50, width: 80, height: 84, detail: 2.5, turns: 12, across: 6 } as const;
