import { GLASS, GRAINS, glassHalf } from './sheet';

/** Sugar in an hourglass, a cell for each grain: 0 is air, 1 a grain, 2 the glass. */
export type Grains = {
  cells: Uint8Array;
  /** So many may still run through the neck. */
  toRun: number;
  above: number;
  /** False when nothing fell in the last step. */
  busy: boolean;
  left: boolean;
  /** Counts the steps in which something fell. */
  moves: number;
};

const { columns, rows, neck } = GLASS;

/** Where the last ones lie when they are large enough to be counted: in points of the glass, from the neck upwards. */
export const BEAD = 9.4;
export const BEADS = Array.from({ length: 9 }, (_, line) => {
  const y = neck * GLASS.cell - 6 - line * 0.88 * BEAD;
  const count = Math.max(1, Math.floor((2 * GLASS.cell * glassHalf(Math.floor(y / GLASS.cell)) - 2) / BEAD));
  return Array.from({ length: count }, (_, n) => ({ x: (columns * GLASS.cell) / 2 + (n - (count - 1) / 2) * BEAD, y }));
})
  .flat()
  .slice(0, 32);

/** Heaps up so many from a cell on, and says how many found no place. */
function fill(cells: Uint8Array, from: number, count: number) {
  'worklet';
  let left = count;
  for (let at = from; at >= 0 && left > 0; at--) {
    if (cells[at] !== 0) continue;
    cells[at] = 1;
    left--;
  }
  return left;
}

/** So many lie above the neck, and the rest below. */
export function newGrains(above: number): Grains {
  'worklet';
  const cells = new Uint8Array(columns * rows);
  for (let row = 0; row < rows; row++) {
    const half = glassHalf(row);
    for (let column = 0; column < columns; column++) if (Math.abs(column + 0.5 - columns / 2) > half) cells[row * columns + column] = 2;
  }
  const over = fill(cells, neck * columns - 1, above);
  fill(cells, cells.length - 1, GRAINS - above);
  return { cells, toRun: 0, above: above - over, busy: true, left: false, moves: 1 };
}

/** What is not possible any more runs out. */
export function runTo(grains: Grains, above: number) {
  'worklet';
  grains.toRun = Math.max(0, grains.above - above);
  grains.busy = true;
}

/** Upside down: all of it is possible again. */
export function turnOver(grains: Grains) {
  'worklet';
  const fresh = newGrains(GRAINS);
  grains.cells = fresh.cells;
  grains.above = fresh.above;
  grains.toRun = 0;
  grains.moves++;
  grains.busy = true;
}

export function stepGrains(grains: Grains) {
  'worklet';
  if (!grains.busy) return;
  const { cells } = grains;
  grains.left = !grains.left;
  let moved = 0;
  for (let row = rows - 2; row >= 0; row--) {
    const shut = row === neck - 1;
    for (let n = 0; n < columns; n++) {
      const at = row * columns + (grains.left ? n : columns - 1 - n);
      if (cells[at] !== 1) continue;
      if (shut && grains.toRun <= 0) continue;
      const below = at + columns;
      let to = -1;
      if (cells[below] === 0) {
        to = below;
        // Below the neck it falls freely.
        if (row >= neck) for (let k = 0; k < 3 && to + columns < cells.length && cells[to + columns] === 0; k++) to += columns;
      } else {
        const side = (at + row) % 2 ? 1 : -1;
        if (cells[below + side] === 0 && cells[at + side] !== 2) to = below + side;
        else if (cells[below - side] === 0 && cells[at - side] !== 2) to = below - side;
        // Round grains roll on: their heap is flatter than it is steep.
        else if (row >= neck && cells[at + side] === 0 && cells[below + 2 * side] === 0 && n > 1 && n < columns - 2) to = below + 2 * side;
      }
      if (to < 0) continue;
      cells[at] = 0;
      cells[to] = 1;
      moved++;
      if (shut) {
        grains.toRun--;
        grains.above--;
      }
    }
  }
  grains.busy = moved > 0;
  if (moved) grains.moves++;
}
