/** The letters that the ball can strike, each in a cell of its own: all are equally wide, as on any typewriter. */
export const TYPE = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789.,;:!?'-()&";
export const TYPE_COLUMNS = 15;
/** Of a cell, in pixels; a letter stands on its line at `foot`. */
export const TYPE_CELL = { width: 30, height: 54, foot: 39 };
