/** Where the pictures of the figure stand, in its units, and how many pixels they have for each. */
export const BODY = { x: 5, y: 0, width: 90, height: 246, detail: 6 };
/** The figure as a light that has melted into the dark. */
export const AURA = { x: -20, y: -30, width: 140, height: 302, detail: 2 };
/** What stays free above the head, for its light. */
export const HEADROOM = 10;
