import { clamp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

export type Places = Pick<Room, 'width' | 'height'> & {
  /** Where the header ends. */
  top: number;
  side: number;
  /** From one house to the next, and how wide one is. */
  pitch: number;
  block: number;
  /** The corner of the first plot. */
  x: number;
  y: number;
  /** How much higher each floor is on the screen. */
  floor: number;
  toolsTop: number;
};

/** Trees need room behind the town, trees and marbles before it: both are parts of a plot. */
const BEHIND = 0.75;
const BEFORE = 0.9;
/** Where marbles lie, in plots from the first row on. */
export const streetOf = (side: number) => {
  'worklet';
  return side + 0.46;
};

export function layTown({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>, side: number): Places {
  const room = bottom - TOOLS - top;
  const pitch = Math.min((Math.min(width, 560) - 30) / (side - 0.26), room / (side - 0.26 + BEHIND + BEFORE));
  const high = (side - 0.26) * pitch;
  const spare = room - high - (BEHIND + BEFORE) * pitch;
  const y = top + BEHIND * pitch + 0.45 * spare;
  return {
    width,
    height,
    top,
    side,
    pitch,
    block: 0.74 * pitch,
    x: (width - high) / 2,
    y,
    floor: (0.42 * pitch) / side,
    toolsTop: Math.min(bottom - TOOLS, y + high + BEFORE * pitch + 0.25 * spare),
  };
}

/** The house under a finger: those in front hide others, and reach up with their floors. */
export function houseAt({ x, y, pitch, block, floor, side }: Places, heights: readonly { height: number }[], px: number, py: number) {
  'worklet';
  const gap = (pitch - block) / 2;
  const column = Math.floor((px - x + gap) / pitch);
  if (column < 0 || column >= side) return -1;
  for (let row = side - 1; row >= 0; row--) {
    const top = y + row * pitch - gap - heights[row * side + column].height * floor;
    if (py >= top && py < y + (row + 1) * pitch + gap) return row * side + column;
  }
  return -1;
}

const EDGE = 6;

/** Where the heights that a plot could have are shown in a row: above it, and never under the header. */
export function tagOf({ x, y, pitch, block, side, width, top }: Places, plot: number, count: number) {
  'worklet';
  const size = 44;
  const [wide, high] = [Math.max(1, count) * size + 2 * EDGE, size + 2 * EDGE];
  const middle = x + (plot % side) * pitch + block / 2;
  return {
    x: clamp(middle - wide / 2, 8, width - wide - 8),
    y: Math.max(top + 2, y + Math.floor(plot / side) * pitch - high - 20),
    wide,
    high,
    size,
    edge: EDGE,
  };
}

export const middleOf = ({ x, y, pitch, block, side }: Places, at: number) => ({
  x: x + (at % side) * pitch + block / 2,
  y: y + Math.floor(at / side) * pitch + block / 2,
});
