import type { Busy, Room } from '../../shared/stage/room';
import { TOOL_NAMES } from './tools';
import type { Place } from './world';

/** How thick the frame is, and how far it stays from the window's sides. */
export const RIM = 16;
const ASIDE = 8;
const WIDEST = 620;

/** The tray, and below it the tools on the table: there the hand has room when the rake is at the lower rim. */
export function placesIn({ width, height, top, bottom, still }: Room): Place {
  const across = Math.max(120, Math.min(WIDEST, width - 2 * (RIM + ASIDE)));
  const high = top + RIM + 4;
  const tall = Math.max(160, bottom - high - RIM - Math.max(72, 0.1 * height));
  const left = (width - across) / 2;
  const gap = Math.min(width / TOOL_NAMES.length, 110);
  const rack = TOOL_NAMES.map((_, n) => ({ x: width / 2 + (n - (TOOL_NAMES.length - 1) / 2) * gap, y: high + tall + RIM + 30 }));
  return { left, top: high, width: across, height: tall, rack, still };
}

/** The tray. Words lie on the table, where the tools come when they have left. */
export const busyIn = ({ top, height }: Place): Busy => ({ top: top - RIM, bottom: top + height + RIM });
