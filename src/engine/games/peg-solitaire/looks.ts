// From one hollow to the next is 1.

/** The board, and the groove round its rim, in which all the marbles have room that leave it. */
export const BOARD = { radius: 4.64, thick: 0.62, groove: 4.1, width: 9.5, height: 9.8, detail: 84 } as const;
export const MARBLE = { radius: 0.4, detail: 128, side: 116 } as const;
/** The sheet of marbles: how far a ring leans away from us, in so many steps; a row of pale ones, of rosy ones, and of those with a gold ring. */
export const LEANS = 12;
/** In its last row; what flies high throws a fainter shade. */
export const OVER = { light: 0, shade: 1, dull: 2, faint: 3, hollow: 4 } as const;
/** Rows before that. */
export const ROWS = 3;
/** A piece of the board with a way from the groove into the upper hollow. */
export const GATE = { x: -0.6, y: -4.64, width: 1.2, height: 1.8 } as const;
/** The middle of some boards is a disc that turns: the same plank, without its hollows. */
export const DISC = { radius: 2.62, detail: 84 } as const;
export const CUP = { width: 2.1, height: 1.9, detail: 130 } as const;
