/** Who waits in the garden, one a shower, as they stand side by side in their picture. */
export const GUESTS = ['frog', 'boots', 'mouse', 'snowman', 'snail'] as const;
/** Pixels for each of them, and where their feet are. */
export const GUEST = { width: 208, height: 272, x: 104, y: 256, unit: 92 };
/** Where they stand, as shares of the glass. */
export const STANDS = [0.6, 0.9] as const;
