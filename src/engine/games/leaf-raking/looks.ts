/** The lawn in its own points, its middle at the origin. */
export const LAWN = { width: 348, height: 540, round: 60 } as const;
export const POND = { rx: 158, ry: 196 } as const;
/** How much of a height is seen. */
export const RISE = 0.6;
/** Whose leaves they are: each has a picture with five colours in three tilts, one below the other, and a shadow. */
export const TREES = ['maple', 'ginkgo', 'cherry', 'oak'] as const;
export const LEAF = { size: 36, detail: 2.5, colours: 5, tilts: 3, kinds: 16 } as const;
/** He sits, runs (two steps), leaps, lies, and looks out of the heap. In all but the last he looks to the left. His feet are at the origin. */
export const DOG = { x: -60, y: -80, width: 112, height: 94, detail: 2.5, poses: 6 } as const;
export const [SITS, RUNS, RUNS_ON, LEAPS, LIES, PEEPS] = [0, 1, 2, 3, 4, 5];
