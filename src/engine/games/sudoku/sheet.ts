import { type SkImage, Skia } from '@shopify/react-native-skia';
import type { Still } from '@/kit/canvas/still';
import { LOOKS, paintTileShadow, type TileArt } from '../../shared/cells/art';
import { type Board, FRONT, layOut, ROOM } from '../../shared/cells/layout';
import { GRID, RACK } from './places';

/** What is shipped is painted for these sizes in points, with so many pixels for each. */
export const DETAIL = 2.25;
export const BOARD = layOut(GRID, 396);
export const KEYS = layOut(RACK, 340);
export const TABLE_SIZE = { width: 412, height: 915 };
export const CELL = 58;
/** Of a tile, as a part of its hollow. */
export const SIDE = 0.95;
/** Of the writing, as a part of its tile: on the board, and on the keys. */
export const WRITING = 0.72;
const KEY_WRITING = 0.62;

const pixels = (points: number) => Math.ceil(points * DETAIL);
export const sizeOf = ({ width, height }: Board) => ({ width: pixels(width + 2 * ROOM), height: pixels(height + FRONT + 2 * ROOM) });

/** Around a tile in its picture, in points. */
const PAD = 2;
const PLACE = pixels(CELL + 2 * PAD);
/** A row for wood and one for clay: the tops, the same sunk flush, the front. */
const COLUMNS = 2 * LOOKS + 1;
export const TILES_SIZE = { width: COLUMNS * PLACE, height: 2 * PLACE };

/** 1 to 9 for wood, then 1 to 9 for clay. */
const DIGIT = pixels(SIDE * CELL);
const IN_A_ROW = 8;
export const DIGITS_SIZE = { width: IN_A_ROW * DIGIT, height: Math.ceil(18 / IN_A_ROW) * DIGIT };

/** A shipped board at the size that it has here; it is drawn from its corner. */
export function standing(image: SkImage, { width }: Board, painted: Board): Still {
  const scale = width / painted.width;
  const place = [-ROOM, -ROOM, image.width() / DETAIL, image.height() / DETAIL].map((points) => points * scale);
  return { image, whole: Skia.XYWHRect(0, 0, image.width(), image.height()), place: Skia.XYWHRect(place[0], place[1], place[2], place[3]) };
}

/** Tiles for a board. They read pictures that board and rack share; only the shadow is their own. */
export function newTiles(tiles: SkImage, digits: SkImage, { cell }: Board, proud: number, ofKeys = false): TileArt {
  const side = SIDE * cell;
  const scale = cell / CELL;
  const square = (size: number, pad: number, wide: number) => Skia.XYWHRect(-size / 2 - pad, -size / 2 - pad, wide, wide);
  const place = (column: number, kind: number) => Skia.XYWHRect(column * PLACE, kind * PLACE, PLACE, PLACE);
  const looks = (first: number) => [0, 1].map((kind) => Array.from({ length: LOOKS }, (_, look) => place(first + look, kind)));
  const around = [PAD * scale, (PLACE / DETAIL) * scale] as const;
  const writing = side * (ofKeys ? KEY_WRITING / WRITING : 1);
  return {
    tiles: {
      picture: tiles,
      ...paintTileShadow(side),
      tops: looks(0),
      flush: looks(LOOKS),
      fronts: [0, 1].map((kind) => place(COLUMNS - 1, kind)),
      whole: square(side, ...around),
      home: square(cell, ...around),
    },
    glyphs: {
      picture: digits,
      places: Array.from({ length: 18 }, (_, n) => Skia.XYWHRect((n % IN_A_ROW) * DIGIT, Math.floor(n / IN_A_ROW) * DIGIT, DIGIT, DIGIT)),
      home: square(writing, 0, (DIGIT / DETAIL / (SIDE * CELL)) * writing),
    },
    side,
    proud: proud * side,
    over: Skia.Paint(),
  };
}
