import type { Room } from '../../shared/stage/room';

/** The sheet on the wall, in points of the window; the floor begins below it. */
export type Place = { left: number; top: number; wide: number; high: number; floor: number; width: number; height: number; still: boolean };

export function placeWall({ width, height, top, bottom, still }: Room): Place {
  const low = Math.min(height - 90, bottom);
  const up = Math.max(104, top + 6);
  const high = Math.min(low - up - 26, 1.72 * (width - 36));
  const wide = Math.min(width - 36, high / 1.3);
  return { left: (width - wide) / 2, top: up, wide, high, floor: up + high + 26, width, height, still };
}
