// How the painted pictures are laid out: for the program that paints them, and for the night that takes them.

/** Both ranges of mountains, without any light from the sky. Lengths are shares of the scene's height; `detail` is pixels for all of it. */
export const MOUNTAINS = { above: 0.23, across: 1.1, detail: 1800 };

/** Where a fir stands: a share of the width, and points below the shore. How tall it is, its colour, and how white its snow. */
const GROWN = [
  { at: 0.06, below: 30, height: 150, ink: '#050811', snow: 0.3 },
  { at: 0.17, below: 18, height: 104, ink: '#070B16', snow: 0.28 },
  { at: 0.26, below: 6, height: 70, ink: '#0A0F1D', snow: 0.25 },
  { at: 0.99, below: 34, height: 170, ink: '#050811', snow: 0.3 },
  { at: 0.88, below: 0, height: 64, ink: '#0A0F1D', snow: 0.25 },
  { at: 0.58, below: -6, height: 42, ink: '#0B1120', snow: 0.22 },
];

/** The firs stand side by side in their picture, `x` from its left, all on the line `ground`. Each has room of `reach` heights to either side. */
export const FIRS = { width: 600, height: 202, ground: 190, reach: 0.48, detail: 3.4 };

export const PINES = GROWN.map((fir, i) => {
  const before = GROWN.slice(0, i).reduce((sum, { height }) => sum + height, 0);
  return { ...fir, x: 2 * FIRS.reach * before + FIRS.reach * fir.height };
});
export type Pine = (typeof PINES)[number];
