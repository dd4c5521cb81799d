import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { GLASS, LOCK } from './sheet';

type Spot = { x: number; y: number };
export type Places = Room & {
  /** Upper left corner, and how large. */
  lock: Spot & { scale: number };
  glass: Spot & { scale: number };
  /** The six marbles one takes from. */
  tray: Spot[];
  marble: number;
  /** What was tried lies on the felt between lock and tray. */
  tried: Spot & { width: number; height: number };
  toolsTop: number;
};

export function placeLock(room: Room): Places {
  const { width, bottom } = room;
  const marble = Math.min(56, width / 7.2);
  const toolsTop = bottom - TOOLS;
  const foot = toolsTop - 2;
  const high = foot - marble - room.top;
  const scale = Math.min((width - 34) / (LOCK.width + GLASS.columns * GLASS.cell + 6), (0.66 * high) / LOCK.height, 1.25);
  const top = room.top + Math.max(2, 0.16 * (high - LOCK.height * scale - 3.5 * marble));
  const small = 0.98 * scale;
  const all = LOCK.width * scale + 12 + GLASS.columns * GLASS.cell * small;
  const left = (width - all) / 2;
  const low = top + LOCK.height * scale;
  return {
    ...room,
    toolsTop,
    lock: { x: left, y: top, scale },
    glass: { x: left + LOCK.width * scale + 12, y: low - GLASS.rows * GLASS.cell * small + 4, scale: small },
    tray: [0, 1, 2, 3, 4, 5].map((n) => ({ x: width / 2 + (n - 2.5) * 1.1 * marble, y: foot - marble / 2 })),
    marble,
    tried: { x: 16, y: low + 14, width: width - 32, height: foot - 1.5 * marble - low - 14 },
  };
}

/** How wide a try is, in marbles: four, and their pins two by two. */
export const TRY = 5.4;

/** Where the nth try lies: one below the other, to be compared, or two side by side once there is little room. Pins lie in a row, or two by two. */
export function triedAt({ tried, marble }: Places, n: number, count: number) {
  'worklet';
  const columns = tried.height > 3.6 * marble || count <= 4 ? 1 : 2;
  const line = Math.min(0.84 * marble, tried.height / Math.max(4 / columns, Math.ceil(count / columns)));
  const wide = tried.width / columns;
  const size = Math.min(0.84 * line, wide / (TRY + 0.15));
  const inRow = columns === 1;
  return {
    inRow,
    x: tried.x + (n % columns) * wide + (wide - (inRow ? TRY + 1.1 : TRY) * size) / 2,
    y: tried.y + (Math.floor(n / columns) + 0.5) * line,
    size,
  };
}
