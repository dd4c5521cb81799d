import type { Room } from '../../shared/stage/room';

/** How far we look down on the water: a ring on it seems so much lower than it is wide. */
export const TILT = 0.84;
/** Cells from side to side. */
const ACROSS = 44;
/** Cells around the water that mirror what is inside the rim. */
const MARGIN = 2;
export const RIM = 17;
/** How much of the basin's side is seen below its rim. */
export const SIDE = 26;
/** Room for words below it, in points. */
const WORDS = 76;
/** From the water to a bell, in points. */
export const HANGS = 46;

/** An oval of water. Rings from one of its two hearts meet again in the other. */
export type Basin = {
  /** Its middle on the screen, and how far it reaches to the side and down, in points. */
  x: number;
  y: number;
  wide: number;
  high: number;
  /** Points for each cell. */
  cell: number;
  cols: number;
  rows: number;
  /** In each row: the first cell with water, and the one after the last. */
  from: number[];
  to: number[];
  /** For each cell, how much of what is around it is rim. */
  walls: number[];
  /** Cells at the rim and behind it, each followed by the one inside whose slope it shows. */
  mirrors: number[];
  /** From the middle to each of the hearts, in cells. */
  heart: number;
};

/** Where a finished bowl stands: in the corners that an oval leaves. */
type Stand = { x: number; y: number; wide: number };
export type Table = Room & { basin: Basin; stands: Stand[] };

export function placeTable(room: Room): Table {
  const basin = newBasin(room);
  return { ...room, basin, stands: standsAround(basin, room) };
}

function newBasin({ width, top, bottom }: Room): Basin {
  const free = bottom - top;
  const most = free / 2 - RIM - 26;
  // in a low window, too, it is longer than wide: else it would have one heart
  const wide = Math.min(width / 2 - RIM - 5, 230, most / TILT / 1.3);
  const high = Math.min(1.22 * wide, most);
  const cell = (2 * wide) / ACROSS;
  const [rx, ry] = [wide / cell, high / TILT / cell];
  const cols = ACROSS + 2 * MARGIN;
  const rows = 2 * Math.ceil(ry) + 2 * MARGIN;
  const [mx, my] = [cols / 2, rows / 2];
  const from: number[] = [];
  const to: number[] = [];
  const mirrors: number[] = [];
  for (let row = 0; row < rows; row++) {
    const y = (row + 0.5 - my) / ry;
    const half = y * y < 1 ? rx * Math.sqrt(1 - y * y) : 0;
    from.push(Math.ceil(mx - half - 0.5));
    to.push(Math.floor(mx + half - 0.5) + 1);
  }
  const inside = (col: number, row: number) => row >= 0 && row < rows && col >= from[row] && col < to[row];
  const walls = Array.from({ length: cols * rows }, () => 0);
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      let wall = 0;
      for (const dy of [-1, 0, 1]) for (const dx of [-1, 0, 1]) if (!inside(col + dx, row + dy)) wall += dx && dy ? 1 : 4;
      walls[row * cols + col] = wall / 6;
    }
  }
  // Towards the middle from each of these lies the first cell whose slope can be trusted.
  for (let row = 0; row < rows; row++) {
    for (let col = 0; col < cols; col++) {
      if (walls[row * cols + col] === 0 || Math.hypot((col + 0.5 - mx) / rx, (row + 0.5 - my) / ry) > 1.25) continue;
      let [x, y] = [col + 0.5, row + 0.5];
      const [nx, ny] = [(mx - x) / (rx * rx), (my - y) / (ry * ry)];
      const length = 2 * Math.hypot(nx, ny);
      while (walls[Math.floor(y) * cols + Math.floor(x)] > 0) {
        x += nx / length;
        y += ny / length;
      }
      mirrors.push(row * cols + col, Math.floor(y) * cols + Math.floor(x));
    }
  }
  return {
    x: width / 2,
    y: top + RIM + 30 + high + Math.max(0, (free - 2 * high - 2 * RIM - 30 - 0.5 * SIDE - WORDS) * 0.5),
    wide,
    high,
    cell,
    cols,
    rows,
    from,
    to,
    walls,
    mirrors,
    heart: Math.sqrt(Math.max(0, ry * ry - rx * rx)),
  };
}

/** Below first, where a thumb is. */
const CORNERS = [
  [1, 1],
  [-1, 1],
  [1, -1],
  [-1, -1],
] as const;

function standsAround({ x, y, wide, high }: Basin, { width, top, bottom }: Room): Stand[] {
  // the more a window is taller than the basin, the larger they are
  const size = Math.min(38, Math.max(22, 22 + (bottom - top - 2 * high - 90) / 14));
  const aside = width / 2 - size - 9;
  const reach = wide + RIM + size + 6;
  const down = (high + RIM + 0.5 * SIDE + size * 1.1 + 4) * Math.sqrt(Math.max(0, 1 - Math.min(1, aside / reach) ** 2));
  return CORNERS.map(([right, below]) => ({ x: x + right * Math.min(aside, wide + 60), y: y + 0.4 * SIDE + below * down, wide: size }));
}

export function toWater({ x, y, cell, cols, rows }: Basin, left: number, top: number) {
  'worklet';
  return { x: (left - x) / cell + cols / 2, y: (top - y) / cell / TILT + rows / 2 };
}

export function toScreen({ x, y, cell, cols, rows }: Basin, col: number, row: number) {
  'worklet';
  return { x: x + (col - cols / 2) * cell, y: y + (row - rows / 2) * cell * TILT };
}

/** The nearest place on the water, `rim` points away from its edge, and how far out the given one was: 1 at the edge. */
export function within({ rows, cols, cell, wide, high }: Basin, x: number, y: number, rim = 12) {
  'worklet';
  const dx = ((x - cols / 2) * cell) / (wide - rim);
  const dy = ((y - rows / 2) * cell * TILT) / (high - rim);
  const far = Math.sqrt(dx * dx + dy * dy);
  return far > 1 ? { x: cols / 2 + (x - cols / 2) / far, y: rows / 2 + (y - rows / 2) / far, far } : { x, y, far };
}

export const busyOn = ({ basin: { y, high } }: Table) => ({ top: y - high - RIM, bottom: y + high + RIM + 0.5 * SIDE });
