import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import type { Figure } from './figures';
import { cornersOf, EIGHTH, KINDS } from './pieces';

export type Place = Room & {
  /** Points to a unit. */
  unit: number;
  /** Where the figure's own 0, 0 is. */
  x: number;
  y: number;
  /** The basin in which the pieces lie, and later the water. */
  pool: { x: number; y: number; width: number; height: number };
  /** Where the figure stands. */
  ground: number;
  toolsTop: number;
};

/** The basin is so many units high at the least: all seven find room side by side. */
const POOL = 4.5;
const EDGE = 14;

export function boundsOf({ lying }: Figure) {
  const all = lying.flatMap(([x, y, eighth, over = false], n) => cornersOf(KINDS[n], x, y, eighth * EIGHTH, over, 1, []));
  const xs = all.filter((_, at) => at % 2 === 0);
  const ys = all.filter((_, at) => at % 2 === 1);
  return { left: Math.min(...xs), right: Math.max(...xs), top: Math.min(...ys), bottom: Math.max(...ys) };
}

export function placeTangram(room: Room, figure: Figure): Place {
  const { width, top } = room;
  const toolsTop = room.bottom - TOOLS;
  const bottom = toolsTop - 8;
  const { left, right, top: up, bottom: down } = boundsOf(figure);
  const [wide, high, free] = [right - left, down - up, bottom - top];
  const unit = Math.min((Math.min(width, 560) - 48) / wide, (free - 38) / (high + POOL), width / 8.8);
  const deep = Math.min(Math.max(POOL * unit, 0.44 * free), free - high * unit - 34);
  const pool = { x: EDGE, y: bottom - deep, width: width - 2 * EDGE, height: deep };
  const ground = pool.y - 0.5 * (pool.y - top - high * unit) - 4;
  return { ...room, bottom, unit, x: width / 2 - ((left + right) / 2) * unit, y: ground - down * unit, pool, ground, toolsTop };
}
