import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';
import { TOOL_NAMES } from './tools';
import type { Place } from './world';

/** How thick the frame is, and how far it stays from the window's sides. */
export const RIM = 16;
const ASIDE = 8;
const WIDEST = 620;

/** The tray, and below it the tools on the table: there the hand has room when the rake is at the lower rim. */
export function placesIn({ width, height }: PlayArea, { top, bottom, host }: Pick<OpenGame, 'top' | 'bottom' | 'host'>): Place {
  const across = Math.max(120, Math.min(WIDEST, width - 2 * (RIM + ASIDE)));
  const high = height * top + RIM + 4;
  const table = Math.max(72, 0.1 * height) + height * bottom;
  const tall = Math.max(160, height - high - RIM - table);
  const left = (width - across) / 2;
  const gap = Math.min(width / TOOL_NAMES.length, 110);
  const rack = TOOL_NAMES.map((_, n) => ({ x: width / 2 + (n - (TOOL_NAMES.length - 1) / 2) * gap, y: high + tall + RIM + 30 }));
  return { left, top: high, width: across, height: tall, rack, still: host.reduce_motion };
}
