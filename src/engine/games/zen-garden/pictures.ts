/** Where a thing lies in the picture of all things, in points; `atX` and `atY` are what it is held and turned by. */
export type Piece = { x: number; y: number; width: number; height: number; atX: number; atY: number };

const middle = (x: number, y: number, width: number, height = width): Piece => ({ x, y, width, height, atX: width / 2, atY: height / 2 });

/** Pixels for each point. */
export const DETAIL = 2.5;

/** Stones are painted at the size that they have in a garden 364 points wide. Their shadows are apart: they fall away from a lifted stone. */
export const THINGS = {
  stone0: middle(0, 0, 92),
  stone1: middle(92, 0, 58),
  stone2: middle(150, 0, 40),
  stone3: middle(190, 0, 78),
  stone4: middle(268, 0, 44),
  shade: middle(0, 94, 64),
  candle: middle(64, 94, 64),
  lit: middle(128, 94, 64),
  petal0: middle(192, 94, 16),
  petal1: middle(208, 94, 16),
  petal2: middle(224, 94, 16),
  // A sparrow from above, looking to the right: as it sits, and in flight.
  bird: middle(242, 94, 40, 24),
  wings: middle(242, 118, 44, 42),
  // Their tines point to the right: the way that they are pulled.
  rake: middle(312, 0, 22, 66),
  wide: middle(312, 66, 22, 64),
  fine: middle(312, 130, 22, 52),
  board: middle(334, 0, 22, 96),
  pole: { x: 0, y: 160, width: 220, height: 12, atX: 2, atY: 6 },
  plank: { x: 0, y: 174, width: 300, height: 18, atX: 0, atY: 0 },
} satisfies Record<string, Piece>;

export type Thing = keyof typeof THINGS;

export const SHEET = { width: 358, height: 194 };
/** What the soft shadow's radius is in its picture. */
export const SHADE_RADIUS = 24;
/** And that of the candle's bowl. */
export const BOWL_RADIUS = 25;
