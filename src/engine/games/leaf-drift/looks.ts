/** The leaf's two sides, side by side: so many pixels each, and so many of them from its middle to its tip. */
export const LEAF = { size: 300, reach: 132 };

/** A piece of birch that fits on itself, in pixels; its trunk is `trunk` of them wide. */
export const BARK = { width: 170, height: 640, trunk: 150 };

/** Where the leaf may land: its pictures are squares of so many pixels, `drawn` of them for a unit of the forest, and stand on their `foot`. */
export const SPOT = { size: 300, drawn: 1.7, foot: 280, columns: 4 };
/** In the order of their sheet: where the leaf comes to lie, seen from the middle of the foot, how far from there it still counts, how it lies, and how large it is seen there. */
export const SPOTS = {
  pond: { x: 4, y: -13, wide: 74, turn: 0.04, size: 0.7 },
  hat: { x: 2, y: -74, wide: 46, turn: -0.16, size: 0.6 },
  book: { x: 30, y: -30, wide: 64, turn: 0.06, size: 0.6 },
  dog: { x: -52, y: -69, wide: 54, turn: -0.2, size: 0.46 },
  cup: { x: -4, y: -64, wide: 42, turn: 0.2, size: 0.52 },
  mushroom: { x: 0, y: -90, wide: 56, turn: 0.12, size: 0.6 },
  boat: { x: -22, y: -42, wide: 62, turn: -0.1, size: 0.52 },
  snail: { x: 9, y: -75, wide: 46, turn: 0.22, size: 0.5 },
  window: { x: -12, y: -47, wide: 46, turn: 0.1, size: 0.5 },
  drum: { x: 0, y: -59, wide: 50, turn: 0.05, size: 0.56 },
  frog: { x: 0, y: -70, wide: 48, turn: 0.08, size: 0.46 },
  hedgehog: { x: 8, y: -66, wide: 52, turn: 0.14, size: 0.52 },
  pillow: { x: 0, y: -48, wide: 62, turn: 0.06, size: 0.6 },
  letters: { x: 0, y: -124, wide: 46, turn: -0.08, size: 0.46 },
  pie: { x: 0, y: -44, wide: 58, turn: 0.05, size: 0.54 },
  duck: { x: 16, y: -52, wide: 50, turn: 0.1, size: 0.5 },
  turtle: { x: 6, y: -62, wide: 52, turn: 0.06, size: 0.54 },
  pumpkin: { x: -2, y: -74, wide: 50, turn: -0.08, size: 0.54 },
  sheep: { x: 10, y: -84, wide: 54, turn: 0.08, size: 0.54 },
  boot: { x: 14, y: -94, wide: 44, turn: 0.16, size: 0.46 },
  stump: { x: 0, y: -54, wide: 52, turn: 0.04, size: 0.56 },
  ball: { x: 0, y: -80, wide: 46, turn: 0.05, size: 0.5 },
  nest: { x: 0, y: -50, wide: 54, turn: 0.06, size: 0.5 },
  wagon: { x: 0, y: -58, wide: 56, turn: 0.06, size: 0.54 },
  clock: { x: 0, y: -96, wide: 46, turn: 0.1, size: 0.46 },
  ladybird: { x: 8, y: -58, wide: 52, turn: 0.08, size: 0.5 },
  gnome: { x: 0, y: -136, wide: 44, turn: -0.1, size: 0.44 },
  teapot: { x: 0, y: -82, wide: 48, turn: 0.06, size: 0.48 },
  bucket: { x: 0, y: -72, wide: 48, turn: 0.06, size: 0.52 },
  cactus: { x: 0, y: -108, wide: 46, turn: -0.06, size: 0.48 },
} as const;
export type Spot = keyof typeof SPOTS;
/** Who lives behind the window, after all places in the sheet. */
export const CAT = 30;

/** A twig, held at its thick end. */
export const TWIG = { width: 360, height: 130, px: 10, py: 52, reach: 330 };
