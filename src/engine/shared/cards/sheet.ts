// The picture of all cards, as `media/scene-art/shared/cards` paints it. A card's own places count from 0 to 100 across.

export const CARD_HEIGHT = 140;
export const CORNER = 8;
/** Room around each card, for its shadow and for soft edges when it is turned. */
export const MARGIN = 5;

/** Cells 0 to 51 are the faces; then comes the back. */
export const BACK = 52;

export const ACROSS = 9;
export const DOWN = 6;
/** Pixels for each hundredth of a card's width: a little more than a phone shows. */
export const SCALE = 1.4;
export const CELL = { width: (100 + 2 * MARGIN) * SCALE, height: (CARD_HEIGHT + 2 * MARGIN) * SCALE };

/** Where each cell is in the picture. */
export const CELLS = Array.from({ length: BACK + 1 }, (_, cell) => ({
  x: (cell % ACROSS) * CELL.width,
  y: Math.floor(cell / ACROSS) * CELL.height,
  ...CELL,
}));

/** Where the windows and doors of the aces shine at night, and how far. */
export const WINDOWS: readonly (readonly (readonly [x: number, y: number, reach: number])[])[] = [
  [
    [31, 74, 11],
    [69, 74, 11],
    [50, 100, 16],
  ],
  [
    [33, 88, 11],
    [67, 88, 11],
    [50, 102, 16],
  ],
  [
    [50, 70, 11],
    [50, 98, 16],
  ],
  [
    [27, 91, 11],
    [73, 91, 11],
    [50, 62, 11],
    [50, 100, 16],
  ],
];
