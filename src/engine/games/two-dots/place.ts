import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { HALF, LOW } from './looks';
import { SCARF } from './stitch';
import type { World } from './world';

/** In points: from one dot to the next, the slab's middle, where the scarf hangs, and the goose. */
export type Place = {
  pitch: number;
  x: number;
  y: number;
  scarf: { x: number; y: number; scale: number };
  goose: { x: number; y: number; size: number };
  toolsTop: number;
};

export function placeDots({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>): Place {
  const toolsTop = bottom - TOOLS;
  const height = toolsTop + 20;
  const free = height - top;
  const pitch = Math.min((width - 12) / (2 * HALF.x), (0.585 * free) / (2 * HALF.z * LOW));
  const y = top + 4 + HALF.z * LOW * pitch;
  const below = y + (HALF.z * LOW + 0.16) * pitch;
  const room = height - below - 34;
  const scale = Math.min(1.05, (room - 16) / SCARF.high);
  return {
    pitch,
    x: width / 2,
    y,
    scarf: { x: width / 2, y: below + 26, scale },
    goose: { x: width / 2 + 0.1 * room, y: height - 26, size: (room + 30) / 1.95 },
    toolsTop,
  };
}

/** Rows are knitted to and fro: the first one of a thread from the right. */
export const sideOf = ({ rope, coming }: World) => {
  'worklet';
  return rope && (rope.rows - coming) % 2 ? -1 : 1;
};
/** Where the needle is across the scarf: from 0.5 at its right to -0.5. */
export const acrossOf = (world: World) => {
  'worklet';
  return sideOf(world) * (0.5 - world.knitted);
};

/** Where the thread is knitted, in the slab's own measure. */
export function needleOf(world: World) {
  'worklet';
  const { rope, place } = world;
  const { pitch, x, y, scarf } = place;
  const aside = (rope ? acrossOf(world) : 0.5) * SCARF.wide * scarf.scale;
  return { x: (scarf.x + aside - x) / pitch, y: (scarf.y - 4 - y) / (pitch * LOW) };
}
