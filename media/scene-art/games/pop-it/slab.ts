import { MARGIN, sizeOf } from '@/engine/games/pop-it/boards';
import type { Shape } from '@/engine/games/pop-it/shapes';
import type { Colour } from '@/kit/numbers/colour';
import { distanceTo } from '../../distance';
import { silicone } from './light';

export type Disc = readonly [x: number, y: number, radius: number];

/** In the distance of two domes. */
export type Cut = {
  /** Corners that point inwards are rounded so wide. */
  hollow: number;
  /** More silicone than the domes need: discs with their radius. */
  more?: readonly Disc[];
};

/** How wide the edges of a bar are rounded, as a part of the board. */
const ROUND = 0.026;

/** A board without its domes: its pixels, four numbers from 0 to 255 for each. `mirrored` is how it looks from behind. */
export function paintSlab({ spots, colourAt }: Shape, cut: Cut, colours: readonly Colour[], width: number, mirrored: boolean) {
  const size = sizeOf(spots);
  const scale = width / size.width;
  const height = Math.round(size.height * scale);
  const round = ROUND * width;

  // All discs grow until they melt together, and shrink again: what was a gap stays filled.
  const wide = Math.ceil(cut.hollow * scale) + 2;
  const [across, down] = [width + 2 * wide, height + 2 * wide];
  const xAt = (column: number) => (mirrored ? -1 : 1) * ((column + 0.5) / scale - size.width / 2) + size.x;
  const yAt = (row: number) => (row + 0.5) / scale - size.height / 2 + size.y;
  const discs = [...spots.map(({ x, y, size: large = 1 }) => [x, y, large * MARGIN] as const), ...(cut.more ?? [])];
  const disc = new Uint8Array(across * down);
  for (const [x, y, radius] of discs) {
    const column = (mirrored ? size.x - x : x - size.x) * scale + width / 2 + wide;
    const row = (y - size.y) * scale + height / 2 + wide;
    const reach = radius * scale;
    for (let j = Math.max(0, Math.floor(row - reach)); j <= Math.min(down - 1, row + reach); j++) {
      const half = Math.sqrt(Math.max(0, reach ** 2 - (j + 0.5 - row) ** 2));
      disc.fill(1, j * across + Math.max(0, Math.round(column - half)), j * across + Math.min(across, Math.round(column + half)));
    }
  }
  const outside = distanceTo((at) => disc[at] === 1, across, down);
  const within = distanceTo((at) => outside[at] > wide - 2, across, down);

  // Which bar each pixel belongs to, or none.
  const bars = new Int8Array(width * height).fill(-1);
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      if (within[(row + wide) * across + column + wide] <= wide - 1.5) continue;
      bars[row * width + column] = colourAt(xAt(column), yAt(row));
    }
  }
  const rise = new Float32Array(width * height);
  for (const bar of new Set(bars)) {
    if (bar < 0) continue;
    const far = distanceTo((at) => bars[at] !== bar, width, height);
    far.forEach((distance, at) => {
      if (bars[at] === bar) rise[at] = round * Math.sqrt(1 - Math.max(0, 1 - distance / round) ** 2);
    });
  }

  const smooth = softened(softened(rise, width, height), width, height);
  const pixels = new Uint8Array(4 * width * height);
  const heightAt = (column: number, row: number) =>
    column < 0 || row < 0 || column >= width || row >= height ? 0 : smooth[row * width + column];
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const at = row * width + column;
      if (bars[at] < 0) continue;
      const dx = (heightAt(column + 2, row) - heightAt(column - 2, row)) / 4;
      const dy = (heightAt(column, row + 2) - heightAt(column, row - 2)) / 4;
      const open = 0.4 + 0.6 * Math.min(1, smooth[at] / round);
      const shown = silicone(colours[bars[at]], { dx: 0.8 * dx, dy: 0.8 * dy, lit: 1, open });
      shown.forEach((channel, i) => {
        pixels[4 * at + i] = 255 * channel;
      });
      pixels[4 * at + 3] = 255;
    }
  }
  return { pixels, width, height };
}

/** Each pixel takes something from those around it. */
function softened(from: Float32Array, width: number, height: number) {
  const pass = (source: Float32Array, step: number) =>
    source.map((_, at) => {
      let sum = 0;
      for (let i = -3; i <= 3; i++) sum += source[Math.min(width * height - 1, Math.max(0, at + i * step))];
      return sum / 7;
    });
  return pass(pass(from, 1), width);
}
