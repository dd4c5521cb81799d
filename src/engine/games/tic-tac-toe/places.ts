import { columnAt, layTable, type Places, rowAt, screenY } from '../../shared/boards/table';
import type { Spot } from './biscuits';
import { BOARD } from './sheet';

export type Circle = { x: number; y: number; r: number };

/** The row behind the board where the guest's rings lie. */
const THEIRS = -0.86;
/** So much of the empty cup is its bottom. */
export const INSIDE_SHARE = 0.61;

/** As `layTable` does it, but the table reaches far enough back for the guest's rings. */
export function layBoard(area: { width: number; height: number }, top: number, bottom: number): Places {
  const places = layTable(area, BOARD, top, bottom);
  const { table, unit } = places;
  const back = Math.min(table.y - table.ry, screenY(places, THEIRS) - 0.86 * unit);
  const front = table.y + table.ry;
  return { ...places, table: { ...table, y: (back + front) / 2, ry: (front - back) / 2 } };
}

/** The cup stands on your right, between the board and the tools. */
export function cupOf({ near, frame, thick, unit, toolsTop, width }: Places): Circle {
  'worklet';
  const top = near + (frame + thick) * unit;
  const room = toolsTop + 10 - top;
  const r = Math.min(0.152 * width, 0.29 * room);
  return { x: width - 2.1 * r, y: top + 0.53 * room, r };
}

/** The empty cup before your eyes. */
export function nearCup({ x, width, height, toolsTop }: Places): Circle {
  'worklet';
  const r = Math.min(0.43 * width, 0.3 * toolsTop);
  return { x, y: 0.46 * height, r };
}

/** Where the tea is, and where biscuits lie that are not on the board: yours first. */
export function spotsOf(places: Places): { cup: Spot; homes: Spot[] } {
  const { x, y, r } = cupOf(places);
  const row = rowAt(places, y - 0.4 * r);
  const mine = rowAt(places, y);
  const homes = [0, 1, 2].map((n) => ({ x: columnAt(places, (0.13 + 0.11 * n) * places.width, mine), z: mine + 0.12 * (n % 2 ? 1 : -1) }));
  const theirs = [0, 1, 2].map((n) => ({ x: places.columns / 2 + 0.95 * (n - 1), z: THEIRS - 0.08 * (n % 2) }));
  return { cup: { x: columnAt(places, x, row), z: row }, homes: [...homes, ...theirs] };
}
