/** What is on the tiles. */
export const KINDS = 12;
/** He dreams of these. */
export const BONE = 8;
/** What is on a tile that he has chewed: nothing any more. It is a picture of the sheet's last row. */
export const CHEWED = 16;
/** A tile's picture: pixels to its side, and where the middle of its face is. */
export const TILE = { width: 168, height: 192, detail: 146, x: 84, y: 82, columns: 6 } as const;
/** In the sheet's last row: what a tile throws on others, what covers it while it is not free, its edge when it answers, and loose hair. */
export const MORE = { shade: 12, veil: 13, edge: 14, hair: 15 } as const;
/** The dog's pictures, in his own units, and pixels for each. Rolled up he is a little longer than 2; the middle is at 0, 0. */
export const ASLEEP = { width: 3, height: 2.64, detail: 160 } as const;
export const SITTING = { width: 1.9, height: 1.92, detail: 170 } as const;
export const HEAD = { width: 1.76, height: 1.6, detail: 170 } as const;
/** Rooted at the middle of its upper edge. */
export const EAR = { width: 0.72, height: 1.14, detail: 170 } as const;
export const TAIL = { width: 0.6, height: 1.16, detail: 170 } as const;
export const PAW = { width: 0.66, height: 0.66, detail: 170 } as const;
/** The shelf, in sides of a tile, and how far its front lip reaches below what stands on it. */
export const SHELF = { width: 7.5, height: 1.02, detail: 92 } as const;
/** His cushion, in his own units. */
export const CUSHION = { width: 3.3, height: 2.7, detail: 120 } as const;
/** His bowl, seen as he is when he sleeps. */
export const BOWL = { width: 1.34, height: 1.16, detail: 200 } as const;
