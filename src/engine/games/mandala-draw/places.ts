import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';

export const TOOLS = 52;

/** The disc is as large as there is room; below it lie the colours, in two rows, and the tools. */
export function placesIn({ width, height }: PlayArea, top: number, bottom: number) {
  const from = height * top + 10;
  const to = height * (1 - bottom);
  const row = clamp((to - from) / 12, 42, 54);
  const room = to - from - TOOLS - 2 * row - 22;
  const radius = Math.max(20, Math.min(width / 2 - 9, room / 2, 330));
  const left = room - 2 * radius;
  const y = from + radius + 0.45 * left;
  return { x: width / 2, y, radius, row, colours: y + radius + 16 + 0.35 * left };
}
