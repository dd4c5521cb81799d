/** How large the picture of grains is, in pixels. */
export const GRAINS = 128;
/** How many grooves are painted side by side, how broad each is and how long all are, in pixels. */
export const GROOVES = { painted: 5, groove: 32, long: 320 };
