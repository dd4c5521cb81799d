/** A sheet in its own points, as wide as a usual phone: other windows show it larger or smaller, so that it is the same sheet everywhere. */
export const SHEET = { width: 412, height: 915 };
/** From one arrow of the currents to the next, in points. One row and column lie outside at each side. */
export const STEP = 20;
export const COLS = 24;
export const ROWS = 49;
/** From one thread to the next where nothing presses them, and half of their width. */
export const SPACING = 15;
export const THICK = 6.9;
/** So many threads can be told apart from one end of the sheet to the other. */
export const RANGE = 200;

/** The colours of the threads, in their order, and what a screen reader calls them. */
export const INKS = ['#F9CE6B', '#FBEBC6', '#A5E5DD', '#66B4E0', '#4A78C6', '#F2708D', '#F99C72'];
export const INK_NAMES = ['yellow', 'cream', 'mint', 'sky blue', 'deep blue', 'pink', 'orange'];

/** So many things lie on a sheet at the most; threads make way for each. */
export const MOST_THINGS = 5;

/** River stones, in points: their pictures stand beside each other. */
export const STONES = [
  { radius: 50, tone: '#F1ECE3' },
  { radius: 62, tone: '#727A89' },
  { radius: 39, tone: '#CFC6B6' },
];
export const STONE = { size: 148, detail: 2 };
