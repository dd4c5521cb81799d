import type { Busy, Room } from '../../shared/stage/room';

export type Pane = { x: number; y: number; width: number; height: number };

export type Places = {
  /** The glass. */
  pane: Pane;
  /** How thick the frame is around it. */
  bar: number;
  /** Where the sill begins, and how deep it is. */
  sill: number;
  deep: number;
};

/** How high the glass is for its width, at most: more would be work. */
const TALLEST = 1.74;

/** Below the glass there is room for the hand, which holds the squeegee under its blade. */
export function placesIn({ width, height, top, bottom }: Room): Places {
  const bar = Math.round(Math.min(24, 0.056 * width));
  const across = Math.min(width - 2 * (bar + 8), 460);
  const deep = Math.max(46, 0.066 * height);
  const high = top + 8 + bar;
  const below = bar + deep + Math.max(58, 0.085 * height);
  const tall = Math.max(80, Math.min(TALLEST * across, bottom - high - below));
  const pane = { x: (width - across) / 2, y: high, width: across, height: tall };
  return { pane, bar, sill: high + tall + bar, deep };
}

/** Below the sill there is room for words. */
export const busyAt = ({ pane, sill, deep }: Places): Busy => ({ top: pane.y, bottom: sill + deep });
