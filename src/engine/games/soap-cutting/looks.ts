/** The picture of the dish, in points: its middle and its radius, and pixels for each point. */
export const DISH = { width: 480, height: 300, x: 226, y: 118, radius: 206, detail: 2 };

/** The picture of all things: so many in a row, each so many pixels wide. */
export const THINGS_IN_ROW = 5;
export const THING_PIXELS = 224;
