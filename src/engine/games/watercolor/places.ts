import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';
import { COLS, ROWS } from './sheet';

export const TOOLS = 56;

/** The sheet is as large as there is room; below it lie the palette with its colours in two rows, and the tools. */
export function placesIn({ width, height }: PlayArea, top: number, bottom: number) {
  const from = height * top + 8;
  const to = height * (1 - bottom) - 2;
  const row = clamp((to - from) / 13, 40, 54);
  const palette = 2 * row + 12;
  const room = to - from - TOOLS - palette - 14;
  const cell = Math.max(0.5, Math.min((width - 20) / COLS, room / ROWS, 5));
  const left = room - cell * ROWS;
  const y = from + 0.4 * left;
  return { x: (width - cell * COLS) / 2, y, cell, row, palette, below: y + cell * ROWS + 10 + 0.3 * left };
}

export type Places = ReturnType<typeof placesIn>;
