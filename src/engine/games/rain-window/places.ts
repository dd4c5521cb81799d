import type { Room } from '../../shared/stage/room';

/** The glass: as wide as high where it is round at the top. The frame goes around it, and stands on the sill. */
export type Pane = { x: number; y: number; width: number; height: number; bar: number; sill: number };
export type Window = Room & { pane: Pane };

/** Room for words below the sill, if there is any to spare. */
const WORDS = 100;

export function placeWindow(room: Room): Window {
  const { width, height, top, bottom } = room;
  const bar = Math.round(Math.min(26, 0.06 * width));
  const sill = Math.min(58, 0.075 * height);
  const y = top + bar + 6;
  const free = bottom - y - sill - 12;
  const across = Math.min(width - 2 * (bar + 13), 430, 0.95 * free);
  const high = Math.min(2.1 * across, Math.max(free - WORDS, 0.78 * free), free);
  return { ...room, pane: { x: (width - across) / 2, y, width: across, height: high, bar, sill } };
}

export const busyOn = ({ pane: { y, height, sill } }: Window) => ({ top: y, bottom: y + height + sill });

/** How far in the frame begins at a height, seen from the glass. */
export function insetAt({ width }: Pane, y: number) {
  'worklet';
  const round = width / 2;
  if (y >= round) return 0;
  const up = round - Math.max(0, y);
  return round - Math.sqrt(Math.max(0, round * round - up * up));
}
