import { clamp } from '@/kit/numbers/random';
import { type Board, FRONT, layOut } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { GRID } from './sheet';

/** A key by the place of its middle. */
export type Key = { x: number; y: number; wide: number };

/** Where things lie in the window. */
export type Places = {
  width: number;
  height: number;
  /** The board's corner. */
  x: number;
  y: number;
  board: Board;
  /** From A to Z, then `SEND` and `ERASE`. */
  keys: readonly Key[];
  /** How high a key is, and how far the rows are apart. */
  keyHigh: number;
  keyRow: number;
  /** The almanac's leaf takes the place of the keys. */
  leaf: { x: number; y: number; width: number; height: number };
  toolsTop: number;
};

export const SEND = 26;
export const ERASE = 27;
export const TOOLS = 56;

const ROWS = ['qwertyuiop', 'asdfghjkl', 'zxcvbnm'];
/** Of the keys at both ends of the last row, in letters. */
const WIDE = 1.52;

export function placesIn({ width, height, top, bottom }: Pick<Room, 'width' | 'height' | 'top' | 'bottom'>): Places {
  const from = top + 6;
  const toolsTop = bottom - TOOLS;
  const pitch = Math.min(width - 8, 480) / ROWS[0].length;
  const keyRow = clamp(0.077 * height, 46, 62);
  const gap = clamp(0.02 * height, 8, 26);
  const room = toolsTop - from - 3 * keyRow - gap - FRONT;
  const perWidth = layOut(GRID, 100).height / 100;
  const side = Math.min(width - 48, room / perWidth, 440);
  const board = layOut(GRID, side);
  const spare = room - board.height;
  const y = from + 0.45 * spare;
  const keysTop = toolsTop - 3 * keyRow - 0.18 * spare;

  const keys: Key[] = [];
  ROWS.forEach((letters, row) => {
    for (let n = 0; n < letters.length; n++) {
      const x = width / 2 + (n - (letters.length - 1) / 2) * pitch;
      keys[letters.charCodeAt(n) - 97] = { x, y: keysTop + (row + 0.5) * keyRow, wide: pitch };
    }
  });
  const lastRow = keysTop + 2.5 * keyRow;
  const beside = (3.5 + WIDE / 2 + 0.04) * pitch;
  keys[SEND] = { x: width / 2 - beside, y: lastRow, wide: WIDE * pitch };
  keys[ERASE] = { x: width / 2 + beside, y: lastRow, wide: WIDE * pitch };

  const leafWide = Math.min(width - 40, 340);
  const leafTop = y + board.height + FRONT + 10;
  const leafRoom = toolsTop - leafTop - 4;
  const leafHigh = Math.min(leafRoom, 222);
  return {
    width,
    height,
    x: (width - side) / 2,
    y,
    board,
    keys,
    keyHigh: Math.min(keyRow - 5, 1.32 * pitch),
    keyRow,
    leaf: { x: (width - leafWide) / 2, y: leafTop + 0.4 * (leafRoom - leafHigh), width: leafWide, height: leafHigh },
    toolsTop,
  };
}

/** The key under a finger: there is no gap between keys. */
export function keyAt({ keys, keyRow }: Places, x: number, y: number) {
  'worklet';
  let nearest = -1;
  let least = 14; // a finger beside the keys means the next one
  for (let n = 0; n < keys.length; n++) {
    const key = keys[n];
    const beyond = Math.max(Math.abs(y - key.y) - keyRow / 2, Math.abs(x - key.x) - key.wide / 2);
    if (beyond < least) {
      least = beyond;
      nearest = n;
    }
  }
  return nearest;
}
