/** Measures of board, pegs and rings, in points of a window that is 412 wide. */
export const SIZES = 10;
export const THICK = 30;
export const HOLE = 7.6;
export const radiusOf = (size: number) => {
  'worklet';
  return 24 + 4.15 * size;
};
/** A small ring of brass, which one finds before the board on another day. */
export const RINGLET = { radius: 15, thick: 11 };
/** The brass knob on the last peg: there they want to go. */
export const KNOB = 9;
export const SPACE = 128;
export const PEG = { radius: 6, high: 316 };
export const BOARD = { half: 197, deep: 66, thick: 19 };

/** The sine of how far one looks down, and what is left of heights. */
export const LEAN = 0.3;
export const UPRIGHT = Math.sqrt(1 - LEAN * LEAN);

/** Pixels to a point. */
export const DETAIL = 2.5;
const GAP = 2;

type Box = { x: number; y: number; width: number; height: number; midX: number; midY: number };

/** Where each ring lies in the shipped picture, in pixels: `mid` is the middle of its underside. */
function arrange() {
  const rings: Box[] = [];
  let [x, y, high] = [0, 0, 0];
  for (let size = SIZES - 1; size >= 0; size--) {
    const radius = radiusOf(size);
    const width = Math.ceil(DETAIL * (2 * radius + 2 * GAP));
    const height = Math.ceil(DETAIL * (THICK * UPRIGHT + 2 * radius * LEAN + 2 * GAP));
    if (x + width > 1010) [x, y, high] = [0, y + high, 0];
    high = Math.max(high, height);
    rings[size] = { x, y, width, height, midX: width / 2, midY: height - DETAIL * (radius * LEAN + GAP) };
    x += width;
  }
  const pegTop = y + high;
  const peg = { x: 0, y: pegTop, width: Math.ceil(DETAIL * (PEG.high * UPRIGHT + 8)), height: Math.ceil(DETAIL * (2 * PEG.radius + 4)) };
  const boardTop = pegTop + peg.height;
  const board = {
    x: 0,
    y: boardTop,
    width: Math.ceil(DETAIL * (2 * BOARD.half + 6)),
    height: Math.ceil(DETAIL * (2 * BOARD.deep * LEAN + BOARD.thick * UPRIGHT + 6)),
  };
  const boxOf = (radius: number, thick: number, x: number): Box => {
    const width = Math.ceil(DETAIL * 2 * (radius + GAP));
    const height = Math.ceil(DETAIL * (thick * UPRIGHT + 2 * radius * LEAN + 2 * GAP));
    return { x, y: boardTop + board.height, width, height, midX: width / 2, midY: height - DETAIL * (radius * LEAN + GAP) };
  };
  const ringlet = boxOf(RINGLET.radius, RINGLET.thick, 0);
  const knob = boxOf(KNOB, 2 * KNOB, ringlet.width);
  return { rings, peg, board, ringlet, knob, width: 1010, height: boardTop + board.height + Math.max(ringlet.height, knob.height) };
}

/** The peg lies on its side in the picture, its tip to the right. */
export const SHEET = arrange();
