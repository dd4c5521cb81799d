/** The chimes in their own points: 0, 0 is the middle of the plate, down is positive. The maker and the game share these. */

/** How far one looks down on them: the sine of the angle. */
export const LEAN = 0.2;

/** The tubes hang in a ring below the plate. */
export const RING = { r: 92, top: 42 };
export const TUBE = {
  r: 14.5,
  /** Its picture: a room about it, and what of it is never stretched. */ width: 36,
  height: 260,
  cap: 22,
  detail: 3,
};
export const MATTERS = ['steel', 'glass', 'bamboo'] as const;
export type Matter = (typeof MATTERS)[number];

/** The clapper and the leaf on their cord. */
export const CLAPPER = { r: 45, deep: 118 };
export const LEAF_DEEP = 318;

/** What the shipped pictures show, and how many pixels each point gets. */
export const PLATE = { x: -136, y: -128, width: 272, height: 180, detail: 2.6 };
export const DISC = { x: -38, y: -16, width: 76, height: 36, detail: 3 };
export const LEAF = { x: -34, y: -6, width: 68, height: 116, detail: 3 };

/** Eight lengths for C5 D5 E5 G5 A5 C6 D6 E6: a tube of half the length would sound two octaves higher. */
export const STEPS = [0, 2, 4, 7, 9, 12, 14, 16];
export const LENGTHS = STEPS.map((step) => 246 * 2 ** (-step / 24));

/** How much of the wind each matter takes, how soon it hangs still, and how it bounces. */
export const SWINGS = [
  { light: 1, drag: 0.7, bounce: 0.75 },
  { light: 1.5, drag: 1.3, bounce: 0.9 },
  { light: 2.4, drag: 2.2, bounce: 1.35 },
] as const;
