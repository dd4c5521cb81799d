import { TOOLS } from '../../shared/cells/layout';
import type { Room } from '../../shared/stage/room';
import { ROOF, roofHigh } from './looks';

/** Each kind of house wants something else of the hand. */
export const KINDS = ['cottage', 'candles', 'blind', 'tower', 'flats', 'morning'] as const;
export type Kind = (typeof KINDS)[number];

/** Windows by rows, from the roof down. */
export type Shape = { kind: Kind; columns: number; rows: number };
/** `blind` is the window that has one, and `fewest` how many taps it takes. */
export type House = Shape & { lit: readonly boolean[]; blind?: number; fewest: number };

/** Whether a window shall be lit in the end: only in the morning. */
export const wantsLight = (kind: Kind) => kind === 'morning';

/** A window and those above, below, left and right. Round a tower the last is next door to the first. */
export function around({ kind, columns, rows }: Shape, window: number) {
  'worklet';
  const [x, y] = [window % columns, Math.floor(window / columns)];
  const near = [window];
  if (y > 0) near.push(window - columns);
  if (y < rows - 1) near.push(window + columns);
  if (x > 0) near.push(window - 1);
  else if (kind === 'tower') near.push(window + columns - 1);
  if (x < columns - 1) near.push(window + 1);
  else if (kind === 'tower') near.push(window - columns + 1);
  return near;
}

/** Where the first window's cell lies, how wide a cell is, and where the house stands. `radius` is a tower's. */
export type Places = { x: number; y: number; cell: number; foot: number; width: number; radius: number; toolsTop: number };

/** Wall below the lowest windows, in cells. */
export const BASE = 0.34;
/** A tower's roof, in cells. */
export const CONE = 1.75;

export function layHouse({ width, top, bottom }: Pick<Room, 'width' | 'top' | 'bottom'>, { kind, columns, rows }: Shape): Places {
  const round = kind === 'tower';
  const toolsTop = bottom - TOOLS;
  const room = toolsTop - top - 22;
  const around = (1.06 * columns) / (2 * Math.PI);
  const high = (round ? CONE : roofHigh(columns)) + rows + BASE;
  const wide = round ? 2.6 * around : columns + 2 * ROOF.side;
  const cell = Math.min((Math.min(width, 560) - 12) / wide, room / high, round ? 124 : 104);
  const foot = toolsTop - 12 - 0.34 * Math.max(0, room - high * cell);
  return {
    x: (width - columns * cell) / 2,
    y: foot - (rows + BASE) * cell,
    ...{ cell, foot, width, radius: round ? around * cell : 0, toolsTop },
  };
}
