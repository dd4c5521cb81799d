import { clamp } from '@/kit/numbers/random';
import { SQUASH } from './clay';
import { CELL, type Sand, tellSand } from './sand';
import type { World } from './world';

/**
 * Sand is kept as the vessel sees it, so that it fits another window too: its heights in a coarse grid, and finely where clay is bare.
 * Both are written in signs from '0' on, none of which has to be escaped.
 */
const COARSE = { cols: 22, rows: 31, step: 16 };
const FINE = { cols: 45, rows: 52, step: 8 };
const ZERO = 48;
const LEVELS = 40;
const TALL = 150;

/** Where cells of the grids lie in the tray. Grids don't lean with the vessel. */
const place = ({ place: { thing } }: Pick<World, 'place'>, { cols, rows, step }: typeof FINE, n: number) => {
  'worklet';
  const [col, row] = [n % cols, Math.floor(n / cols)];
  return [thing.x + thing.scale * step * (col - (cols - 1) / 2), thing.y + thing.scale * step * (row - (rows - 1) / 2)];
};

const cellAt = ({ cols, rows }: Sand, x: number, y: number) => {
  'worklet';
  return clamp(Math.round(y / CELL), 0, rows - 1) * cols + clamp(Math.round(x / CELL), 0, cols - 1);
};

export function writeSand(world: World) {
  'worklet';
  const { sand } = world;
  const high = SQUASH * world.place.thing.scale * TALL;
  let text = '';
  for (let n = 0; n < COARSE.cols * COARSE.rows; n++) {
    const [x, y] = place(world, COARSE, n);
    text += String.fromCharCode(ZERO + Math.round(LEVELS * clamp(sand.heights[cellAt(sand, x, y)] / high, 0, 1)));
  }
  for (let n = 0; n < FINE.cols * FINE.rows; n += 5) {
    let bits = 0;
    for (let k = 0; k < 5; k++) {
      const [x, y] = place(world, FINE, n + k);
      const at = cellAt(sand, x, y);
      if (sand.solid[at] > sand.heights[at]) bits |= 1 << k;
    }
    text += String.fromCharCode(ZERO + bits);
  }
  return text;
}

/** Lays the sand as it was kept. What can't be read leaves it as it is. */
export function readSand(world: World, text: string) {
  const { sand, place: { thing } } = world; // biome-ignore format: short
  const count = COARSE.cols * COARSE.rows;
  if (text.length !== count + (FINE.cols * FINE.rows) / 5) return;
  const high = SQUASH * thing.scale * TALL;
  const level = (col: number, row: number) => {
    const n = clamp(row, 0, COARSE.rows - 1) * COARSE.cols + clamp(col, 0, COARSE.cols - 1);
    return (clamp(text.charCodeAt(n) - ZERO, 0, LEVELS) / LEVELS) * high;
  };
  const { cols, rows, heights, solid } = sand;
  for (let n = 0; n < cols * rows; n++) {
    const [dx, dy] = [((n % cols) * CELL - thing.x) / thing.scale, (Math.floor(n / cols) * CELL - thing.y) / thing.scale];
    const [u, v] = [dx / COARSE.step + (COARSE.cols - 1) / 2, dy / COARSE.step + (COARSE.rows - 1) / 2];
    const [left, top] = [Math.floor(u), Math.floor(v)];
    const [a, b] = [u - left, v - top];
    const upper = level(left, top) * (1 - a) + level(left + 1, top) * a;
    const lower = level(left, top + 1) * (1 - a) + level(left + 1, top + 1) * a;
    heights[n] = upper * (1 - b) + lower * b;
    if (solid[n] < 0) continue;
    const [col, row] = [Math.round(dx / FINE.step + (FINE.cols - 1) / 2), Math.round(dy / FINE.step + (FINE.rows - 1) / 2)];
    const at = row * FINE.cols + col;
    const inside = col >= 0 && row >= 0 && col < FINE.cols && row < FINE.rows;
    const bare = inside && (text.charCodeAt(count + Math.floor(at / 5)) - ZERO) & (1 << (at % 5));
    heights[n] = bare ? Math.min(heights[n], solid[n] - 1.6) : Math.max(heights[n], solid[n] + 1.4);
  }
  tellSand(sand);
}
