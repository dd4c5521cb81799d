import type { Room } from '../../shared/stage/room';

/** The glass: its upper end is round. Its frame is so wide all around it. */
export type Place = Room & {
  glass: { x: number; y: number; width: number; height: number };
  cup: { x: number; y: number; scale: number };
  plate: number;
};

export const FRAME = 15;
/** Below the frame there is room for the table and some words. */
const BELOW = 132;

export function layMirror(room: Room): Place {
  const { width, height, top, bottom } = room;
  const high = Math.max(80, bottom - top - 10 - 2 * FRAME - BELOW);
  const wide = Math.max(60, Math.min(0.84 * width, 0.9 * high, 460));
  const tall = Math.min(1.62 * wide, high);
  const glass = { x: (width - wide) / 2 - 0.012 * width, y: top + 10 + FRAME + 0.4 * (high - tall), width: wide, height: tall };
  const foot = glass.y + tall + FRAME;
  return {
    ...room,
    glass,
    cup: { x: glass.x + wide - 18, y: Math.min(height - 14, foot + 0.052 * height), scale: Math.min(1, wide / 330) },
    plate: foot,
  };
}

export const busyAt = ({ glass, plate }: Place) => ({ top: glass.y - FRAME, bottom: plate + 22 });

/** How far a place is from the glass's edge: below 0 inside. */
export function outside({ glass }: Place, x: number, y: number) {
  'worklet';
  const r = glass.width / 2;
  if (y < r) return Math.hypot(x - r, y - r) - r;
  return Math.max(Math.abs(x - r) - r, y - glass.height);
}
