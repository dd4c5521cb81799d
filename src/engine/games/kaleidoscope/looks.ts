/** All measures are in points from the middle of the eyepiece, at the size of a phone that is 412 points wide. */
export const EYE = 150;
export const RING = 178;

/** The drum with the bits, in points of its own. */
export const DRUM = 104;
/** The mirrors stand on a triangle of 30, 60 and 90 degrees, with its long side low in the drum, where the bits lie. `x` and `y` are the corner that becomes the middle of the star. */
export const MIRRORS = { x: -70, y: 50, long: 138 };
/** The other mirrors stand on half a square of this side, at the same corner. */
export const SQUARE = 79;
/** Two mirrors alone stand so open that they make a star of so many points. */
export const POINTS = 5;

/** The picture of what they stand on, in points: colours, and beside them heights. */
export const MARGIN = 6;
export const HALF = MIRRORS.long + 2 * MARGIN;
export const CELL = { width: 2 * HALF, height: 0.58 * MIRRORS.long + 2 * MARGIN };

/** Each kind of bit has a place in two pictures: its colours and its heights. */
export const BITS = { size: 128, columns: 6, rows: 4, radius: 56 };
/** Glass comes first. Then: two beads, feather, key, button, leaf. */
export const GLASS = 18;
/** Below them, in the app: pieces of what was made in other games, a row for each picture. */
export const PHOTO = 24;
export const MOST_PHOTOS = 2;

/** The picture of the tube behind the eyepiece, in points: its middle, and pixels for each point. */
export const TUBE = { width: 490, height: 564, x: 222, y: 300, detail: 1.5 };
