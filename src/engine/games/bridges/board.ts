import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';

/** Each kind of pool wants something else of the hand. */
export const KINDS = ['first', 'adrift', 'storm', 'channel', 'many', 'nought'] as const;
export type Kind = (typeof KINDS)[number];

/** In its column and row, and how many planks it wants. */
export type IsleAt = readonly [x: number, y: number, wants: number];
export type Pool = {
  kind: Kind;
  columns: number;
  rows: number;
  isles: readonly IsleAt[];
  /** One that has broken loose, and where it drifts. */
  loose?: readonly [isle: number, x: number, y: number];
  /** Planks that lie there already, by the ways of `waysOf`: a storm has left too many. */
  found?: readonly number[];
  /** Deep water all along this row: what is laid across it from one side does not hold. */
  channel?: number;
};

/** From an isle to the next one in its row or column, the first further left or up; and the ways that it crosses. */
export type Way = { a: number; b: number; crosses: readonly number[] };

/** Whether an isle wants no bridge at all. */
export const isNought = ([, , wants]: IsleAt) => wants === 0;

export function waysOf(isles: readonly IsleAt[]): Way[] {
  const ways: { a: number; b: number }[] = [];
  isles.forEach(([x, y, wants], a) => {
    if (!wants) return;
    for (const down of [false, true]) {
      let [next, near] = [-1, 99];
      isles.forEach(([ox, oy, others], b) => {
        const far = down ? oy - y : ox - x;
        if (!others || (down ? ox !== x : oy !== y) || far <= 0 || far >= near) return;
        [next, near] = [b, far];
      });
      if (next >= 0) ways.push({ a, b: next });
    }
  });
  const cross = ({ a, b }: { a: number; b: number }, { a: c, b: d }: { a: number; b: number }) => {
    const [flat, other] = [isles[a][1] === isles[b][1], isles[c][1] === isles[d][1]];
    if (flat === other) return false;
    const [[left, level], [right], [at, up], [, low]] = flat
      ? [isles[a], isles[b], isles[c], isles[d]]
      : [isles[c], isles[d], isles[a], isles[b]];
    return at > left && at < right && level > up && level < low;
  };
  return ways.map((way) => ({ ...way, crosses: ways.flatMap((other, n) => (cross(way, other) ? [n] : [])) }));
}

/** Whether a way leads over the deep water. */
export const isWide = ({ isles, channel }: Pick<Pool, 'isles' | 'channel'>, { a, b }: Pick<Way, 'a' | 'b'>) =>
  channel !== undefined && isles[a][1] < channel && isles[b][1] > channel;

/** Where the isle of the first column and row lies, how far it is to the next, and the pool around them all. */
export type Places = {
  x: number;
  y: number;
  cell: number;
  pool: { x: number; y: number; width: number; height: number };
  rim: number;
  toolsTop: number;
};

export function layPool(
  { width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>,
  { columns, rows }: Pick<Pool, 'columns' | 'rows'>,
): Places {
  const rim = width < 380 ? 9 : 12;
  const room = bottom - TOOLS - top - 2 * rim - 14;
  const cell = Math.min((Math.min(width, 620) - 2 * rim - 8) / (columns + 0.44), room / (rows + 0.56), 92);
  const [wide, high] = [(columns + 0.44) * cell, (rows + 0.56) * cell];
  const left = (width - wide) / 2;
  const spare = Math.max(0, room - high);
  const up = top + rim + 4 + 0.45 * spare;
  return {
    ...{ x: left + 0.72 * cell, y: up + 0.92 * cell, cell, rim },
    pool: { x: left, y: up, width: wide, height: high },
    toolsTop: Math.min(bottom - TOOLS, up + high + rim + 10 + 0.3 * spare),
  };
}
