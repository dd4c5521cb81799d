import type { PlayArea } from '@/kit/frame/area';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

/** The tray for the picture, and the heap below it. */
export type Places = { x: number; y: number; width: number; height: number; area: PlayArea; heap: number; floor: number; toolsTop: number };

/** All pictures are cut to three by four. */
export function layTable({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const toolsTop = bottom - TOOLS;
  const room = toolsTop - top - 18;
  const wide = Math.min(width - 44, 0.75 * 0.66 * room);
  const high = wide / 0.75;
  const y = top + 18;
  return {
    x: (width - wide) / 2,
    y,
    width: wide,
    height: high,
    area: { width, height },
    heap: y + high + 26,
    floor: toolsTop - 2,
    toolsTop,
  };
}

/** What lies in the heap is further away than what lies in the tray. */
export const HEAPED = 0.74;
