import type { Busy, Room } from '../../shared/stage/room';
import { BACK, COLUMNS, DEPTH, DOWN, RIM } from './keys';
import { COLUMNS_OF_SHEET, setPage, type Written } from './page';
import { FOOT, HEAD, ROLLER, SLOT } from './sheet';

export type KeyPlace = Room & {
  /** Points from one key to the next. */
  unit: number;
  /** The back left corner of the keys. */
  left: number;
  back: number;
  /** Where the sheet leaves the roller, and where the ball runs. */
  slot: number;
  rail: number;
  /** The sheet, and its signs. */
  sheet: {
    left: number;
    width: number;
    margin: number;
    pitch: number;
    line: number;
    /** The last line that still has room above the roller. */
    most: number;
  };
  /** The slot in the table that takes finished letters. */
  post: number;
  /** Where a finished letter lies to be read: its middle. */
  read: { x: number; y: number };
};

export function placeKeys(room: Room): KeyPlace {
  const { width, top, bottom } = room;
  const tall = (DEPTH + BACK + RIM) * DOWN + 0.2;
  const unit = Math.min((width - 24) / (COLUMNS + 2 * RIM), (bottom - top) / (tall + 5.2), 88);
  const left = (width - COLUMNS * unit) / 2;
  const spare = Math.max(0, bottom - top - (tall + 5) * unit);
  const front = bottom - 0.66 * unit - 0.42 * spare;
  const back = front - (DEPTH * DOWN + RIM) * unit;
  const wide = 4.2 * unit;
  const margin = 0.32 * unit;
  const pitch = (wide - 2 * margin) / COLUMNS_OF_SHEET;
  return {
    ...room,
    unit,
    left,
    back,
    slot: back + SLOT * unit,
    rail: back + (ROLLER + 0.14) * unit,
    sheet: {
      left: left + 0.16 * unit,
      width: wide,
      margin,
      pitch,
      line: 1.95 * pitch,
      most: Math.min(14, (back + SLOT * unit - top) / (1.95 * pitch) - 2),
    },
    post: front + 0.42 * unit + 0.3 * spare,
    read: { x: width / 2, y: Math.max(top + 2.1 * unit, back - 1.1 * unit) },
  };
}

/** Where a letter of this height is read, and so much larger than in the roller: as wide as the window allows. */
export function readAt({ width, top, post, unit, sheet, read }: KeyPlace, tall: number) {
  'worklet';
  const size = Math.max(1, Math.min((width - 28) / sheet.width, (post - top - 0.8 * unit) / tall));
  const half = (size * tall) / 2;
  return { size, y: Math.max(top + half, Math.min(read.y, post - 0.4 * unit - half)) };
}

/** What must stay free of words: a letter that lies there to be read, or keys, roller and sheet. */
export function placeOf(place: KeyPlace, letter?: Written): Busy {
  const { slot, unit, bottom, sheet } = place;
  if (!letter) return { top: slot - 2 * unit, bottom };
  const tall = (HEAD + FOOT + (setPage(letter).rows.at(-1) ?? 0)) * sheet.line;
  const { size, y } = readAt(place, tall);
  return { top: y - (size * tall) / 2, bottom: y + (size * tall) / 2 };
}
