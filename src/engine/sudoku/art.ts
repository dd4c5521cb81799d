import { loadData, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { FONTS } from '@/kit/look/fonts';
import { type BoardArt, drawBoard, drawTile, drawTileShadow, freeBoardArt, newBoardArt } from '../board/art';
import { loadGrain } from '../board/grain';
import { middleOf } from '../board/layout';
import { drawNotes, drawRing, drawSheen, drawThread, drawWash, type Marks, newMarks } from '../board/marks';
import { BRASS, CHALK, LACQUER, RACK, SUDOKU, TABLE } from './colours';
import { type Cup, drawCup, drawSteam, loadCup } from './cup';
import { drawPencil, newPencil } from './pencil';
import type { Places } from './places';
import { paintTable } from './table';
import { CUP_SIZE, steamOf, type World } from './world';

export type SudokuArt = {
  places: Places;
  cloth: SkImage;
  board: BoardArt;
  rack: BoardArt;
  marks: Marks;
  cup: Cup;
  /** Lying in its hollow, and in the hand. */
  pencils: [Still, Still];
  over: ReturnType<typeof newPaint>;
};

export async function paintArt(places: Places, dark: boolean, pixelRatio: number): Promise<SudokuArt> {
  const mode = dark ? 'dark' : 'light';
  const [grain, typeface, cup] = await Promise.all([
    loadGrain(),
    loadData(FONTS.Manrope_700Bold, (data) => Skia.Typeface.MakeFreeTypeFaceFromData(data)),
    loadCup(CUP_SIZE * places.table.board.width, dark),
  ]);
  if (!typeface) throw new Error('The font of the digits cannot be read');
  const { width, height, table, rack } = places;
  const pencil = newPencil(LACQUER, dark ? 0.72 : 1);
  const long = 0.82 * rack.board.cell;
  const art: SudokuArt = {
    places,
    cloth: paintTable(TABLE[mode], width, height, grain),
    board: newBoardArt(table.board, SUDOKU[mode], grain, typeface, pixelRatio),
    rack: newBoardArt(rack.board, RACK[mode], grain, typeface, pixelRatio),
    marks: newMarks(table.board, BRASS[mode], CHALK[mode], typeface),
    cup,
    pencils: [0, 1].map((lift) =>
      paintStill(
        [-long, -long, 2 * long, 2 * long],
        (canvas) => drawPencil(canvas, pencil, 0, 0, long * (1 + 0.12 * lift), lift),
        pixelRatio,
      ),
    ) as [Still, Still],
    over: newPaint(),
  };
  grain.dispose();
  return art;
}

export function freeArt({ cloth, board, rack, cup, pencils }: SudokuArt) {
  'worklet';
  freeBoardArt(board);
  freeBoardArt(rack);
  for (const image of [cloth, cup.picture, cup.puff, pencils[0].image, pencils[1].image]) image.dispose();
}

export function drawSudoku(canvas: SkCanvas, world: World, _area: unknown, art: SudokuArt) {
  'worklet';
  const { places, board, rack, marks, over } = art;
  const { tiles, keys, view } = world;
  const grid = places.table.board;
  const gone = view.held?.from ?? -1;
  canvas.drawImage(art.cloth, 0, 0);

  canvas.save();
  canvas.translate(places.table.x, places.table.y);
  drawBoard(canvas, board);
  for (const cell of view.near) drawWash(canvas, grid, cell % 9, Math.floor(cell / 9), marks);
  for (let cell = 0; cell < 81; cell++) {
    if (tiles[cell].glyph >= 0 && tiles[cell].height <= 1 && cell !== gone) drawTileShadow(canvas, tiles[cell], board);
  }
  for (let cell = 0; cell < 81; cell++) {
    if (tiles[cell].glyph >= 0) {
      if (tiles[cell].height <= 1 && cell !== gone) drawTile(canvas, tiles[cell], board);
    } else if (view.notes[cell].length) drawNotes(canvas, grid, cell % 9, Math.floor(cell / 9), view.notes[cell], marks);
  }
  for (const cell of view.same) {
    drawRing(canvas, grid, cell % 9, Math.floor(cell / 9), board.proud * Math.min(1, tiles[cell].height), marks, 0.8);
  }
  if (view.thread) drawThread(canvas, grid, view.thread[0], view.thread[1], marks);
  for (const cell of view.points) {
    const rise = tiles[cell].glyph >= 0 ? board.proud * Math.min(1, tiles[cell].height) : 0;
    drawRing(canvas, grid, cell % 9, Math.floor(cell / 9), rise, marks, 1);
  }
  const ringed = view.held && view.held.over >= 0 ? view.held.over : view.chosen;
  if (ringed >= 0) {
    const rise = tiles[ringed].glyph >= 0 ? board.proud * Math.min(1, tiles[ringed].height) : 0;
    drawRing(canvas, grid, ringed % 9, Math.floor(ringed / 9), rise, marks, 1);
  }
  for (const tile of tiles) {
    if (tile.glyph < 0 || tile.height <= 1) continue;
    drawTileShadow(canvas, tile, board);
    drawTile(canvas, tile, board);
  }
  if (world.sheen > 0 && world.sheen < 1) drawSheen(canvas, grid, world.sheen, marks);
  canvas.restore();

  canvas.save();
  canvas.translate(places.rack.x, places.rack.y);
  drawBoard(canvas, rack);
  for (const key of keys) drawTileShadow(canvas, key, rack);
  for (const key of keys) drawTile(canvas, key, rack);
  const [x, y] = [middleOf(places.rack.board, 4), middleOf(places.rack.board, 1)];
  over.setAlphaf(1 - world.pencil);
  drawStamp(canvas, art.pencils[0], x, y, 1, over);
  over.setAlphaf(world.pencil);
  drawStamp(canvas, art.pencils[1], x, y, 1, over);
  canvas.restore();

  canvas.save();
  canvas.translate(places.table.x, places.table.y);
  const steam = steamOf(world);
  for (let n = 0; n < world.cups.length; n++) {
    const { x, y, size, lift, wait } = world.cups[n];
    if (wait > 0 && lift === 1) continue;
    const scale = (size / CUP_SIZE) * (1 + 0.25 * lift * lift);
    canvas.save();
    canvas.translate(x * grid.width, y * grid.height - 26 * lift * lift);
    canvas.scale(scale, scale);
    drawCup(canvas, art.cup, 0, 0, Math.min(1, 4 * (1 - lift)));
    // Only today's is hot.
    if (n === world.cups.length - 1 && lift === 0 && steam > 0) drawSteam(canvas, art.cup, 0, 0, world.steaming, steam);
    canvas.restore();
  }
  if (view.held) {
    const { x, y, digit } = view.held;
    const tile = { x, y, kind: 1, glyph: digit + 8, look: 3 * digit + 1, height: 2.1, turn: -5 };
    drawTileShadow(canvas, tile, board);
    drawTile(canvas, tile, board);
  }
  canvas.restore();
}
