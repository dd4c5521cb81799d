import { type SkImage, Skia } from '@shopify/react-native-skia';
import { type Glyphs, LOOKS, paintTileShadow, type Tiles } from '../../shared/cells/art';
import { FRONT, layOut, ROOM } from '../../shared/cells/layout';
import { ABSENT, LETTERS, TRIES } from './rules';

/** The shipped pictures of board and tiles: painted for these sizes in points, with so many pixels for each. */
export const DETAIL = 2.25;
export const TILE = 62;
export const GRID = { columns: LETTERS, rows: TRIES, wall: 0.07 };
export const BOARD = layOut(GRID, 350);

const pixels = (points: number) => Math.ceil(points * DETAIL);
export const BOARD_SIZE = { width: pixels(BOARD.width + 2 * ROOM), height: pixels(BOARD.height + FRONT + 2 * ROOM) };

/** Around a tile in its picture. */
const PAD = 2;
const SIDE = pixels(TILE + 2 * PAD);
/** A row for each kind: four tops, what is flush, the front. Wood has one top, and lies flush in four looks. */
const COLUMNS = LOOKS + 2;
export const TILES_SIZE = { width: COLUMNS * SIDE, height: 4 * SIDE };

/** The letters: eight in a row, each as large as a tile. */
export const INLAY_DETAIL = 2.5;
const INLAY = TILE * INLAY_DETAIL;
const IN_A_ROW = 8;
export const INLAYS_SIZE = { width: IN_A_ROW * INLAY, height: Math.ceil(26 / IN_A_ROW) * INLAY };
/** Of the writing, as a part of its tile. */
export const WRITING = 0.7;

export const placeOf = (column: number, kind: number) => Skia.XYWHRect(column * SIDE, kind * SIDE, SIDE, SIDE);

/** The letters for tiles of a size. */
export const newLetters = (picture: SkImage, side: number): Glyphs => ({
  picture,
  places: Array.from({ length: 26 }, (_, n) => Skia.XYWHRect((n % IN_A_ROW) * INLAY, Math.floor(n / IN_A_ROW) * INLAY, INLAY, INLAY)),
  home: Skia.XYWHRect(-side / 2, -side / 2, side, side),
});

/** Tiles of a size. They read the picture, which several sizes share. */
export function newTiles(picture: SkImage, cell: number): Tiles {
  const scale = cell / TILE;
  const side = 0.95 * cell;
  const wide = (SIDE / DETAIL) * scale;
  const kinds = [0, 1, 2, 3];
  const looks = (place: (look: number, kind: number) => number) =>
    kinds.map((kind) => Array.from({ length: LOOKS }, (_, look) => placeOf(place(look, kind), kind)));
  const corner = (size: number) => -size / 2 - PAD * scale;
  return {
    picture,
    ...paintTileShadow(side),
    tops: looks((look, kind) => (kind === ABSENT ? 0 : look)),
    flush: looks((look, kind) => (kind === ABSENT ? 1 + look : LOOKS)),
    fronts: kinds.map((kind) => placeOf(COLUMNS - 1, kind)),
    whole: Skia.XYWHRect(corner(side), corner(side), wide, wide),
    home: Skia.XYWHRect(corner(cell), corner(cell), wide, wide),
  };
}
