import { clamp } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';

export const TOOLS = 52;

/** A line of words is so high, with the air around it. */
const WORDS = 50;

/** The disc is as large as there is room; below it lie words, the colours, in two rows, and the tools. */
export function placesIn({ width, height, ...room }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>) {
  const from = room.top + 10;
  const row = clamp((room.bottom - from) / 12, 42, 54);
  const high = room.bottom - from - TOOLS - 2 * row - 22;
  const radius = Math.max(20, Math.min(width / 2 - 9, high / 2, 330));
  const left = high - 2 * radius;
  const spare = Math.max(0, left - WORDS);
  const y = from + radius + 0.45 * spare;
  const colours = y + radius + 16 + Math.min(left, WORDS) + 0.35 * spare;
  return {
    x: width / 2,
    y,
    radius,
    row,
    colours,
    /** From the window's lower edge, as a share of its height. */ words: 1 - (colours + 8) / height,
  };
}
