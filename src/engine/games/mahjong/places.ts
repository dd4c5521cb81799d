import type { PlayArea } from '@/kit/frame/area';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { FACE } from './sheet';

/** Where the middle of a tile lies, in half tiles across and down, and on which floor. */
export type Spot = readonly [x: number, y: number, floor: number];

export type Places = { x: number; y: number; unit: number; area: PlayArea; toolsTop: number };

/** Thirty layouts fit into eight tiles across; the tiles are as large as the window lets them be. */
export function layTable(
  spots: readonly Spot[],
  { width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>,
): Places {
  const [left, right] = [Math.min(...spots.map(([x]) => x)) - 1, Math.max(...spots.map(([x]) => x)) + 1];
  const [far, near] = [Math.min(...spots.map(([, y]) => y)) - 1, Math.max(...spots.map(([, y]) => y)) + 1];
  const floors = Math.max(...spots.map(([, , floor]) => floor));
  const toolsTop = bottom - TOOLS;
  const room = toolsTop - top - 12;
  const high = ((near - far) / 2) * FACE.high + (floors + 1) * FACE.front;
  const unit = Math.min((width - 14) / ((right - left) / 2), room / high, 62);
  return {
    x: width / 2 - (unit * (left + right)) / 4,
    y: top + 6 + (room - high * unit) / 2 + floors * FACE.front * unit - (far / 2) * FACE.high * unit,
    unit,
    area: { width, height },
    toolsTop,
  };
}

export function placeOf({ x, y, unit }: Places, [column, row, floor]: Spot) {
  'worklet';
  return { x: x + (column / 2) * unit, y: y + (row / 2) * FACE.high * unit - floor * FACE.front * unit };
}
