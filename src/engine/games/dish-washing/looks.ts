/** We look down into the sink: a circle that lies is so much lower than it is wide, and what stands is so much shorter. */
export const LEAN = 0.82;
export const RISE = Math.sqrt(1 - LEAN * LEAN);

/** Points from the middle of a plate to its edge. */
export const PLATE = 150;
/** Where the ring of the plug's chain lies on the lip. */
export const RING = { x: 138, y: -116 };

/** The pictures in points around their middle, with so many pixels a point. */
export const BASIN = { x: 206, y: 172, width: 412, height: 380, detail: 2 };
export const SPONGE = { x: 62, y: 52, width: 132, height: 110, detail: 2.5 };
export const SPOON = { x: 62, y: 22, width: 124, height: 44, detail: 2 };
/** One of the other things that are found in the sink. */
export const LOST = { x: 44, y: 50, width: 88, height: 84, detail: 2.5 };
export const PAN = { x: 160, y: 150, width: 372, height: 300, detail: 1.7 };
/** Points from the middle of the pan to the edge of its floor, and how much higher that lies than the middle of the picture. */
export const FLOOR = { radius: 130, y: 6 };

/** Pixels across the picture of how fat draws together, and how many lie along the radius of a plate. */
export const FAT = 256;
export const FAT_DETAIL = 210;

/** A wide cup: points to the edge of its lip, how deep it is for each of them, and how much lower than the middle of the sink it stands. */
export const CUP = { radius: 112, deep: 0.62, y: 14 };
/** Its pictures: in the sink, and upside down on the rack. */
export const CUP_LIES = { x: 140, y: 146, width: 326, height: 254, detail: 2 };
export const CUP_STANDS = { x: 25, y: 44, width: 60, height: 54, detail: 4 };

/** A glass that is held up to the light, in points of the window: its lip and its foot, half as wide as it is there, and how round both look. */
export const GLASS = { top: -108, foot: 96, wide: 76, narrow: 56, round: 0.3 };
