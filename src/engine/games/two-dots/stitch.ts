import { FULL, STITCHES } from './world';

/** A stitch, in points of the scarf's own picture, and pixels for each. */
export const STITCH = { wide: 12, high: 8.8, detail: 2.4 } as const;
/** Below the first row hang the ends of the wool. */
export const FRINGE = 20;
export const HEM = 2;
export const SCARF = { wide: STITCHES * STITCH.wide, high: (FULL + HEM) * STITCH.high + FRINGE } as const;
