import { mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';
import { CELL, type Kind, SMALL, WINDOW } from './sheet';

/** Where the board hangs, in points. */
export type Place = {
  /** The middle of the first cell. */
  x: number;
  y: number;
  /** From one cell to the next. */
  across: number;
  down: number;
  columns: number;
  rows: number;
  /** Points for each unit of the art. */
  unit: number;
  /** The height of the window: there a fuse ends its fall. */
  floor: number;
  /** The width of the window. */
  width: number;
};

export const SWITCHES = 24;
/** The big switch takes three by three of 32 cells. */
const BIG = 3;
/** From the outer cells to the edge of the board, and from there to the edge of the room, in units. */
export const FRAME = 5;
const AIR = 3;
/** So far they may stand apart where there is room: further, and the big one would not line up with its neighbours. */
const APART = 1.05;

/** Four by eight cells, or eight by four in a wide window. They stand a little wider apart where there is room. */
export function placeBoard({ width, height, top, bottom }: Omit<Room, 'still'>): Place {
  const room = bottom - top;
  const fit = (columns: number, rows: number) => {
    const edge = 2 * (FRAME + AIR);
    return { columns, rows, unit: Math.min(width / (columns * CELL + edge), room / (rows * CELL + edge), 2.4) };
  };
  const [tall, wide] = [fit(4, 8), fit(8, 4)];
  const { columns, rows, unit } = wide.unit > tall.unit ? wide : tall;
  const most = APART * CELL * unit;
  const edge = 2 * (FRAME + AIR) * unit;
  const across = Math.min(most, (width - edge) / columns);
  const down = Math.min(most, (room - edge) / rows);
  return {
    x: (width - (columns - 1) * across) / 2,
    y: top + (room - (rows - 1) * down) / 2,
    across,
    down,
    columns,
    rows,
    unit,
    floor: height,
    width,
  };
}

export type Spot = { kind: Kind; column: number; row: number };

/** How the small kinds are dealt: mixed, by rows, by columns, aslant, in fours. */
const DEALS = 5;

function dealt(deal: number, column: number, row: number, turn: number) {
  'worklet';
  const far = deal === 1 ? 4 * Number(column > 3) : 4 * Number(row > 3); // four columns alone would leave a kind out
  const at = [2 * column + 3 * row + (row > 4 ? 1 : 0), row + far, column + far, column + row, (column >> 1) + 2 * (row >> 1)][deal];
  return SMALL[(at + turn) % SMALL.length];
}

/** Where the big switch sits, as shares of the way that it could move. On the first wall it lies under the thumb. */
const CORNERS = [
  [1, 1],
  [0, 1],
  [1, 0],
  [0, 0.4],
  [1, 0.6],
  [0, 0],
] as const;

/** The switches of a wall by its number, row by row; the big one stands where its middle is. */
export function dealWall(wall: number, columns: number, rows: number): Spot[] {
  'worklet';
  const [aside, below] = CORNERS[wall % CORNERS.length];
  const left = Math.round(aside * (columns - BIG));
  const top = Math.round(below * (rows - BIG));
  const spots: Spot[] = [];
  for (let row = 0; row < rows; row++) {
    for (let column = 0; column < columns; column++) {
      const inside = column >= left && column < left + BIG && row >= top && row < top + BIG;
      if (!inside) spots.push({ kind: dealt(wall % DEALS, column, row, wall), column, row });
      else if (column === left + 1 && row === top + 1) spots.push({ kind: 'knife', column, row });
    }
  }
  return spots;
}

/** The window of the first wall, dark as long as nothing is on: elsewhere words would cover something to flick. Its left, width and foot. */
export function placeWords({ x, y, across, down, columns, rows, unit }: Place) {
  const { column, row } = dealWall(0, columns, rows).find(({ kind }) => kind === 'knife') ?? { column: 0, row: 0 };
  const width = WINDOW.width * unit;
  return { x: x + column * across - width / 2, y: y + row * down + (WINDOW.y + WINDOW.height / 2) * unit, width };
}

/** The lamps of a wall: their colour in the first row and in the last. */
const LIGHTS = [
  [
    [1, 0.8, 0.4],
    [1, 0.74, 0.36],
  ],
  [
    [1, 0.84, 0.42],
    [1, 0.52, 0.42],
  ],
  [
    [1, 0.6, 0.5],
    [0.86, 0.6, 1],
  ],
  [
    [1, 0.86, 0.5],
    [0.96, 0.62, 0.76],
  ],
  [
    [0.9, 0.66, 1],
    [1, 0.72, 0.4],
  ],
] as const;

export function lightOf(wall: number, share: number) {
  'worklet';
  const [first, last] = LIGHTS[wall % LIGHTS.length];
  return mix(first, last, share);
}

const FALLS = ['wave', 'spiral', 'hail', 'kinds', 'rain', 'halves'] as const;
/** Seconds from the first to the last switch that falls back. */
const FALL_SECONDS = 2.1;
/** The big one comes last. */
const LAST = 0.42;

/** The moment at which each switch of a wall falls back, from where the last one was switched on. */
export function fallTimes(wall: number, spots: readonly Spot[], from: Spot): number[] {
  'worklet';
  const fall = FALLS[wall % FALLS.length];
  const columns = Math.max(...spots.map(({ column }) => column)) + 1;
  const rows = Math.max(...spots.map(({ row }) => row)) + 1;
  const rank = ({ kind, column, row }: Spot, index: number) => {
    'worklet';
    if (kind === 'knife') return Number.POSITIVE_INFINITY;
    const [x, y] = [column - (columns - 1) / 2, row - (rows - 1) / 2];
    if (fall === 'wave') return Math.hypot(column - from.column, row - from.row) + 0.01 * index;
    // From the rim inwards, and round and round.
    if (fall === 'spiral') {
      const ring = Math.min(column, row, columns - 1 - column, rows - 1 - row);
      return 10 * ring + (Math.atan2(y, x) + Math.PI) / 7;
    }
    if (fall === 'hail') return hash01(31 * wall + index);
    if (fall === 'kinds') return 100 * SMALL.indexOf(kind) + index;
    if (fall === 'rain') return row + 3 * hash01(column + 7 * wall);
    return Math.abs(y) + 0.1 * Math.abs(x) + 0.01 * index;
  };
  const order = spots
    .map((spot, index) => ({ index, rank: rank(spot, index) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ index }) => index);
  const times = spots.map(() => 0);
  let last = 0;
  for (const [n, index] of order.entries()) {
    const { kind } = spots[index];
    if (kind === 'knife') {
      times[index] = last + LAST;
      continue;
    }
    const share = n / (order.length - 2);
    // Hail begins with single stones; by kind, each kind takes a breath before the next.
    const pace = fall === 'hail' ? 0.5 * share + 0.5 * Math.sqrt(share) : share;
    times[index] = FALL_SECONDS * pace + (fall === 'kinds' ? 0.16 * SMALL.indexOf(kind) : 0);
    last = Math.max(last, times[index]);
  }
  return times;
}
