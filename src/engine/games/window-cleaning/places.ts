import type { PlayArea } from '@/kit/frame/area';
import type { OpenGame } from '../../open';

export type Pane = { x: number; y: number; width: number; height: number };

export type Places = {
  /** The glass. */
  pane: Pane;
  /** How thick the frame is around it. */
  bar: number;
  /** Where the sill begins, and how deep it is. */
  sill: number;
  deep: number;
  /** Where the squeegee hangs, from the upper left corner of the glass. */
  hook: { x: number; y: number };
};

/** How high the glass is for its width, at most: more would be work. */
const TALLEST = 1.62;

/** Below the glass there is room for the hand, which holds the squeegee under its blade. */
export function placesIn({ width, height }: PlayArea, { top, bottom }: Pick<OpenGame, 'top' | 'bottom'>): Places {
  const bar = Math.round(Math.min(24, 0.056 * width));
  const across = Math.min(width - 2 * (bar + 8), 460);
  const deep = Math.max(46, 0.066 * height);
  const high = height * top + 8 + bar;
  const below = bar + deep + Math.max(58, 0.085 * height) + height * bottom;
  const tall = Math.max(80, Math.min(TALLEST * across, height - high - below));
  const pane = { x: (width - across) / 2, y: high, width: across, height: tall };
  const sill = high + tall + bar;
  // On a short screen it looks in from the side, so that words have room.
  const aside = height - sill - deep < 130 ? 1.07 : 0.81;
  return { pane, bar, sill, deep, hook: { x: aside * across, y: tall + bar + deep + 34 } };
}
