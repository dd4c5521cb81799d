import type { SkCanvas } from '@shopify/react-native-skia';
import { CUP_PIXELS } from '@/engine/games/sudoku/cup';
import { BOARD, CELL, DETAIL, DIGITS_SIZE, KEYS, SIDE, sizeOf, TABLE_SIZE, TILES_SIZE, WRITING } from '@/engine/games/sudoku/sheet';
import type { Board } from '@/engine/shared/cells/layout';
import { paintGrain } from '../../shared/wood';
import { paintBoard } from '../../shared/wood/board';
import { paintGlyphs } from '../../shared/wood/glyphs';
import { readGrain } from '../../shared/wood/grain';
import { paintTiles } from '../../shared/wood/tiles';
import { typefaceOf } from '../../typeface';
import { DAY, EVENING, type Light } from './colours';
import { paintCup } from './cup';
import { paintTable } from './table';

let grain: ReturnType<typeof readGrain> | undefined;
/** The grain before its file has compressed it. */
const theGrain = () => {
  grain ??= readGrain(paintGrain());
  return grain;
};

const drawDigits =
  ({ inks }: Light) =>
  (canvas: SkCanvas) => {
    const digits = inks.flatMap((ink) => Array.from('123456789', (text) => ({ text, ink })));
    canvas.drawImage(paintGlyphs(digits, SIDE * CELL, WRITING * SIDE * CELL, typefaceOf('Manrope_700Bold'), DETAIL), 0, 0);
  };

/** All that lies on the table, by one light. */
function picturesBy(light: Light, evening = '') {
  const wooden = (board: Board) => ({
    ...sizeOf(board),
    quality: 70,
    draw: (canvas: SkCanvas) => canvas.drawImage(paintBoard(board, light.board, theGrain(), light.shadow, DETAIL), 0, 0),
  });
  const { width, height } = TABLE_SIZE;
  return {
    [`sudoku-table${evening}`]: {
      ...TABLE_SIZE,
      quality: 90, // soft light shows every square of a compressed picture
      draw: (canvas: SkCanvas) => canvas.drawImage(paintTable(light.table, width, height, theGrain()), 0, 0),
    },
    [`sudoku-board${evening}`]: wooden(BOARD),
    [`sudoku-keys${evening}`]: wooden(KEYS),
    [`sudoku-tiles${evening}`]: {
      ...TILES_SIZE,
      quality: 80,
      draw: (canvas: SkCanvas) => canvas.drawImage(paintTiles(light.kinds, SIDE * CELL, CELL, theGrain(), DETAIL).picture, 0, 0),
    },
    [`sudoku-digits${evening}`]: { ...DIGITS_SIZE, quality: 80, draw: drawDigits(light) },
  };
}

export const pictures = {
  'tea-day': { width: CUP_PIXELS, height: CUP_PIXELS, quality: 82, draw: (canvas: SkCanvas) => paintCup(canvas, 1) },
  'tea-evening': { width: CUP_PIXELS, height: CUP_PIXELS, quality: 82, draw: (canvas: SkCanvas) => paintCup(canvas, 0.62) },
  ...picturesBy(DAY),
  ...picturesBy(EVENING, '-evening'),
};
