// How the painted pictures are laid out: for the program that paints them, and for the evening that is put together from them.

/** Clouds over the roofs. Red is how much light they catch, and their opacity how thick they are: each hour gives them its colours. */
export const CLOUDS = { width: 412, height: 250 };
/** The Milky Way and stars too small to be told apart, for the top of a sky of any height. */
export const MILKY_WAY = { width: 412, height: 700 };
/** A disc around the middle, with a little room for its edge. */
export const MOON = { side: 150, radius: 72 };
