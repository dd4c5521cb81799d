import { SPECIES } from './species';

// How the painted pictures are laid out: for the program that paints them, and for the tank that is put together from them.

/**
 * The tank's floor with all that lies on it. The water above is left open. In points, with the line of the sand from its top; it is
 * clear above `clear`, and from `solid` on nothing shows through.
 */
export const GROUND = { width: 412, height: 500, clear: 56, sand: 335, solid: 382, detail: 2 };

/** Light that waves have bent, on a tile that repeats: red and green are nets of bright lines at two moments, blue is soft light. */
export const LIGHT_TILE = 256;

/** A picture on a sheet: its corner and its size, in pixels. */
export type Cell = { x: number; y: number; width: number; height: number };

/** So that no picture sees its neighbour. */
const GAP = 4;

/** Puts pictures of one sheet below one another. */
function stack<Size extends { width: number; height: number }>(sizes: Size[]) {
  let y = 0;
  const cells = sizes.map((size) => {
    const cell = { ...size, x: 0, y };
    y += size.height + GAP;
    return cell;
  });
  return { cells, width: Math.max(...sizes.map(({ width }) => width)), height: y };
}

const TAILS = { betta: 0.62, gold: 0.5, guppy: 0.42, clown: 0.22, angel: 0.24, neon: 0.26, tang: 0.26 };
const FINS = { betta: 2.75, gold: 1.7, guppy: 1.75, clown: 1.7, angel: 2.05, neon: 1.7, tang: 1.7 };
/** The root of the tail, in body lengths from a fish's middle. The nose is at 0.5. */
export const TAIL_ROOT = -0.32;

/** Fish that look to the right, each in body lengths of its own: `unit` is a length in pixels, `left` and `top` are seen from its middle. */
export const FISH_SHEET = stack(
  SPECIES.map(({ id, len, h }) => {
    const unit = Math.ceil(3.6 * len);
    const left = TAIL_ROOT - 1.15 * TAILS[id] - 0.04;
    const top = -(h / 2) * FINS[id] - 0.03;
    return { unit, left, top, long: TAILS[id], width: Math.ceil((0.54 - left) * unit), height: Math.ceil(-2 * top * unit) };
  }),
);

/** Leaves that stand upright, in points: half as wide, and as high. Each has its foot in the middle of its lower edge. */
export const LEAVES = {
  grass: { half: 15, high: 200, kinds: 3 },
  broad: { half: 27, high: 340, kinds: 3 },
  stems: { half: 13, high: 250, kinds: 3 },
  rosette: { half: 118, high: 159, kinds: 1 },
};
export type LeafName = keyof typeof LEAVES;
export const LEAF_DETAIL = 2.4;

/** One leaf after the other, side by side: they are tall. */
export const LEAF_SHEET = (() => {
  let x = 0;
  const cells = {} as Record<LeafName, Cell[]>;
  for (const name of Object.keys(LEAVES) as LeafName[]) {
    const { half, high, kinds } = LEAVES[name];
    cells[name] = Array.from({ length: kinds }, () => {
      const cell = { x, y: 0, width: Math.ceil(2 * half * LEAF_DETAIL), height: Math.ceil(high * LEAF_DETAIL) };
      x += cell.width + GAP;
      return cell;
    });
  }
  return { cells, width: x, height: Math.ceil(LEAVES.broad.high * LEAF_DETAIL) };
})();

/** A fish as the list of fish shows it. */
export const PREVIEW = { width: 80, height: 52, detail: 3 };
