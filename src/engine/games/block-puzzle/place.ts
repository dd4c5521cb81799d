import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { FRAME, LOW, SPOUT } from './looks';
import { LAYERS } from './rules';
import { RIM } from './shader';
import { DROPS_IN_LAYER, type World } from './world';

/** In points: a cell, the middle of the 64, and the candle's foot, radius and full height. */
export type Place = {
  cell: number;
  x: number;
  y: number;
  candle: { x: number; y: number; radius: number; high: number };
  /** For each piece of the tray: its middle in cells as on the board, and how large it may be. */
  tray: { x: number; z: number; room: number }[];
  toolsTop: number;
};

export function placeBoard({ width, bottom, top }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const toolsTop = bottom - TOOLS;
  const height = toolsTop + 14;
  const wide = FRAME.left + FRAME.right;
  const cell = Math.min((width - 10) / wide, (0.6 * (height - top)) / (wide * LOW));
  const x = width / 2 - ((FRAME.right - FRAME.left) / 2) * cell;
  const y = top + 6 + FRAME.top * LOW * cell;
  const lip = y + SPOUT.lip * LOW * cell;
  const foot = Math.min(height - 34, lip + 7.6 * cell);
  const radius = Math.min(0.15 * (foot - lip), (width - x - SPOUT.x * cell - 3) / 1.6);
  const left = x - FRAME.left * cell;
  const free = x + SPOUT.x * cell - 1.3 * radius - left;
  const room = foot - lip;
  // two above one if there is room, or all three in a row
  const spots =
    room > 0.78 * free
      ? [
          [0.25, 0.24],
          [0.75, 0.24],
          [0.5, 0.74],
        ]
      : [
          [0.17, 0.5],
          [0.5, 0.5],
          [0.83, 0.5],
        ];
  const most = room > 0.78 * free ? Math.min(free / 2, room / 2) : free / 3;
  return {
    cell,
    x,
    y,
    candle: { x: x + SPOUT.x * cell, y: foot, radius, high: Math.min(5.6 * radius, 0.6 * room) },
    tray: spots.map(([u, v]) => ({ x: (left + u * free - x) / cell, z: (lip + v * room - y) / (cell * LOW), room: most / cell })),
    toolsTop,
  };
}

/** How high one layer is, in points: the first candles are shorter, but each of their lines counts for more. */
export function layerOf({ tall }: World, high: number) {
  'worklet';
  return ((0.4 + (0.6 * tall) / LAYERS) * high) / (tall + 1);
}

/** How high the candle has grown, in points. */
export function heightOf(world: World, high: number) {
  'worklet';
  const { candle, pool, tall } = world;
  return (Math.min(tall, candle.length + pool.length / DROPS_IN_LAYER) + 1) * layerOf(world, high);
}

/** Cells from the lip to where the drops fall in. */
export function fallOf(world: World) {
  'worklet';
  const { y, cell, candle } = world.place;
  return (candle.y - heightOf(world, candle.high) - RIM * candle.radius - y) / cell - SPOUT.lip * LOW;
}
