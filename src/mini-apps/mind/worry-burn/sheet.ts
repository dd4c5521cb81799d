import type { PlayArea } from '@/kit/frame/area';

/** The paper on the table, in points. */
export type Sheet = { x: number; y: number; w: number; h: number };

export const WIDEST = 400;
/** As letter paper has it. */
export const TALL = 1.32;
/** Of the painted paper, in pixels a point. */
export const PAPER_DETAIL = 2;
const TOP = 12;
/** Below the paper, for the beginnings of sentences. */
const BELOW = 76;

/** Where the paper lies: at the top to be written on, in the middle to be burned. */
export function placeSheet({ width, height }: PlayArea, writing: boolean): Sheet {
  'worklet';
  const w = Math.min(0.86 * width, WIDEST);
  const room = writing ? height - TOP - BELOW : 0.7 * height;
  const h = Math.max(120, Math.min(room, TALL * w));
  return { x: (width - w) / 2, y: writing ? TOP : (height - h) / 2 - 10, w, h };
}

/** Points from one ruled line to the next, at the phone's usual text size. */
export const PITCH = 30;
/** The first line of writing begins so far below the paper's edge. */
export const HEAD = 25;

export const linesOn = ({ h }: Sheet, pitch: number) => Math.max(1, Math.floor((h - 22 - pitch) / pitch));

export const INK = '#2C2A4A';
export const RULE = 'rgba(90,130,190,0.28)';
export const MARGIN = 'rgba(220,90,90,0.35)';
