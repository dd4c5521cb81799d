import { clamp } from '@/kit/numbers/random';
import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { SLIM } from './level';

/** The middle of a glass's rim when it stands at home. */
export type Home = { x: number; y: number };

export type Places = {
  width: number;
  height: number;
  /** Of a glass: half its width, and its height. */
  radius: number;
  tall: number;
  homes: readonly Home[];
  /** The heights at which glasses stand. */
  ledges: readonly number[];
  /** How much room each glass has for a thumb. */
  cell: { width: number; height: number };
  toolsTop: number;
};

/** Room above a glass, for a flower, and below it, for the ledge. In points, and as parts of its radius. */
const ABOVE = 1.9;
const LEDGE = 26;

/** As large as there is room: in two rows, or in three. */
export function placesFor(count: number, room: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const [two, three] = [2, 3].map((rows) => inRows(rows, count, room));
  return three.radius > two.radius ? three : two;
}

function inRows(rows: number, count: number, { width, height, top, bottom }: Parameters<typeof placesFor>[1]): Places {
  const from = top + 2;
  const toolsTop = bottom - TOOLS;
  const across = Math.ceil(count / rows);
  const cell = { width: Math.min(width, 620) / across, height: (toolsTop - from) / rows };
  const radius = clamp(Math.min(0.32 * cell.width, (cell.height - LEDGE) / (SLIM + ABOVE)), 10, 46);
  const tall = SLIM * radius;
  const ledges = Array.from({ length: rows }, (_, row) => from + (row + 1) * cell.height - LEDGE);
  const homes = Array.from({ length: count }, (_, glass) => {
    const row = Math.floor(glass / across);
    const inRow = Math.min(across, count - row * across);
    return { x: width / 2 + ((glass % across) - (inRow - 1) / 2) * cell.width, y: ledges[row] - tall };
  });
  return { width, height, radius, tall, homes, ledges, cell, toolsTop };
}

/** The glass that is meant by a finger; -1 for none. */
export function glassUnder({ homes, cell, tall, radius }: Places, x: number, y: number) {
  const middle = tall / 2 - 0.4 * radius;
  return homes.findIndex(
    (home) => Math.abs(x - home.x) <= cell.width / 2 && Math.abs(y - home.y - middle) <= Math.min(cell.height / 2, tall / 2 + 1.6 * radius),
  );
}
