import { FilterMode, MipmapMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import { drawTile, drawTileShadow, type Tile, type TileArt } from '../../shared/cells/art';
import { middleOf } from '../../shared/cells/layout';
import { drawNotes, drawRing, drawSheen, drawThread, drawWash, type Marks, newMarks } from '../../shared/cells/marks';
import { BRASS, CHALK, LACQUER } from './colours';
import { type Cup, drawCup, drawSteam, loadCup } from './cup';
import { drawPencil, newPencil } from './pencil';
import type { Places } from './places';
import { BOARD, KEYS, newTiles, standing, TABLE_SIZE } from './sheet';
import { CUP_SIZE, steamOf, type World } from './world';

export type SudokuArt = {
  places: Places;
  cloth: Still;
  board: Still;
  rack: Still;
  tiles: TileArt;
  keys: TileArt;
  marks: Marks;
  /** Of the chosen cell, of tiles with its digit, and of cells that it sees. */
  ring: Still;
  fainter: Still;
  wash: Still;
  cup: Cup;
  /** Lying in its hollow, and in the hand. */
  pencils: [Still, Still];
  over: ReturnType<typeof newPaint>;
};

export async function paintArt(places: Places, dark: boolean, pixelRatio: number): Promise<SudokuArt> {
  const mode = dark ? 'dark' : 'light';
  const { width, height, table, rack } = places;
  const [cloth, board, shelf, tiles, digits, typeface, cup] = await Promise.all([
    loadImage(artPictures[dark ? 'sudoku-table-evening' : 'sudoku-table']),
    loadImage(artPictures[dark ? 'sudoku-board-evening' : 'sudoku-board']),
    loadImage(artPictures[dark ? 'sudoku-keys-evening' : 'sudoku-keys']),
    loadImage(artPictures[dark ? 'sudoku-tiles-evening' : 'sudoku-tiles']),
    loadImage(artPictures[dark ? 'sudoku-digits-evening' : 'sudoku-digits']),
    loadTypeface('Manrope_700Bold'),
    loadCup(CUP_SIZE * table.board.width, dark),
  ]);
  const marks = newMarks(table.board, BRASS[mode], CHALK[mode], typeface);
  const { cell } = table.board;
  const zero = middleOf(table.board, 0);
  const mark = (draw: (canvas: SkCanvas) => void) =>
    paintStill(
      [-0.8 * cell, -0.8 * cell, 1.6 * cell, 1.6 * cell],
      (canvas) => {
        canvas.translate(-zero, -zero);
        draw(canvas);
      },
      pixelRatio,
    );
  const pencil = newPencil(LACQUER, dark ? 0.72 : 1);
  const long = 0.82 * rack.board.cell;
  return {
    places,
    cloth: {
      image: cloth,
      whole: Skia.XYWHRect(0, 0, TABLE_SIZE.width, TABLE_SIZE.height),
      place: Skia.XYWHRect(0, 0, width, height),
    },
    board: standing(board, table.board, BOARD),
    rack: standing(shelf, rack.board, KEYS),
    tiles: newTiles(tiles, digits, table.board, 0.075),
    keys: newTiles(tiles, digits, rack.board, 0.12, true),
    marks,
    ring: mark((canvas) => drawRing(canvas, table.board, 0, 0, 0, marks)),
    fainter: mark((canvas) => drawRing(canvas, table.board, 0, 0, 0, marks, 0.8)),
    wash: mark((canvas) => drawWash(canvas, table.board, 0, 0, marks)),
    cup,
    pencils: [0, 1].map((lift) =>
      paintStill([-long, -long, 2 * long, 2 * long], (canvas) => drawPencil(canvas, pencil, long * (1 + 0.12 * lift), lift), pixelRatio),
    ) as [Still, Still],
    over: newPaint(),
  };
}

export function freeArt({ cloth, board, rack, ring, fainter, wash, tiles, keys, cup, pencils }: SudokuArt) {
  'worklet';
  for (const { image } of [cloth, board, rack, ring, fainter, wash, ...pencils]) image.dispose();
  // Board and keys read the same pictures.
  for (const image of [tiles.tiles.picture, tiles.glyphs.picture, tiles.tiles.shadow, keys.tiles.shadow]) image.dispose();
  cup.picture.dispose();
  cup.puff.dispose();
}

/** The digits of the keys. While notes are written, each moves to where it will stand in its cell, and is as small. */
function drawKeyDigits(canvas: SkCanvas, { keys, pencil }: World, { keys: { glyphs, side, proud, over } }: SudokuArt) {
  'worklet';
  over.setAlphaf(1);
  const scale = 1 - 0.5 * pencil;
  for (let n = 0; n < 9; n++) {
    const { x, y, height } = keys[n];
    canvas.save();
    canvas.translate(
      x + 0.27 * side * pencil * ((n % 3) - 1),
      y - proud * Math.min(1, height) + 0.27 * side * pencil * (Math.floor(n / 3) - 1),
    );
    canvas.scale(scale, scale);
    canvas.drawImageRectOptions(glyphs.picture, glyphs.places[n + 9], glyphs.home, FilterMode.Linear, MipmapMode.None, over);
    canvas.restore();
  }
}

/** A ring round a cell, or round the tile that stands in it. */
function drawMark(canvas: SkCanvas, { x, y, glyph, height, turn = 0 }: Tile, ring: Still, { tiles, over }: SudokuArt) {
  'worklet';
  drawStamp(canvas, ring, x, y - (glyph >= 0 ? tiles.proud * Math.min(1, height) : 0), 1, over, glyph >= 0 ? turn : 0);
}

export function drawSudoku(canvas: SkCanvas, world: World, _area: unknown, art: SudokuArt) {
  'worklet';
  const { places, tiles: board, keys: rack, marks, over } = art;
  const { tiles, keys, view } = world;
  const grid = places.table.board;
  const gone = view.held?.from ?? -1;
  over.setAlphaf(1);
  drawStill(canvas, art.cloth, over);

  canvas.save();
  canvas.translate(places.table.x, places.table.y);
  drawStill(canvas, art.board, over);
  for (const cell of view.near) drawStamp(canvas, art.wash, tiles[cell].x, tiles[cell].y, 1, over);
  for (let cell = 0; cell < 81; cell++) {
    if (tiles[cell].glyph >= 0 && tiles[cell].height <= 1 && cell !== gone) drawTileShadow(canvas, tiles[cell], board);
  }
  for (let cell = 0; cell < 81; cell++) {
    if (tiles[cell].glyph >= 0) {
      if (tiles[cell].height <= 1 && cell !== gone) drawTile(canvas, tiles[cell], board);
    } else if (view.notes[cell].length) drawNotes(canvas, grid, cell % 9, Math.floor(cell / 9), view.notes[cell], marks);
  }
  over.setAlphaf(1);
  for (const cell of view.same) drawMark(canvas, tiles[cell], art.fainter, art);
  if (view.thread) drawThread(canvas, grid, view.thread[0], view.thread[1], marks);
  for (const cell of view.points) drawMark(canvas, tiles[cell], art.ring, art);
  const ringed = view.held && view.held.over >= 0 ? view.held.over : view.chosen;
  if (ringed >= 0) drawMark(canvas, tiles[ringed], art.ring, art);
  for (const tile of tiles) {
    if (tile.glyph < 0 || tile.height <= 1) continue;
    drawTileShadow(canvas, tile, board);
    drawTile(canvas, tile, board);
  }
  if (world.sheen > 0 && world.sheen < 1) drawSheen(canvas, grid, world.sheen, marks);
  canvas.restore();

  canvas.save();
  canvas.translate(places.rack.x, places.rack.y);
  drawStill(canvas, art.rack, over);
  for (const key of keys) drawTileShadow(canvas, key, rack);
  for (const key of keys) drawTile(canvas, key, rack);
  drawKeyDigits(canvas, world, art);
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
    drawCup(canvas, art.cup, Math.min(1, 4 * (1 - lift)));
    // Only today's is hot.
    if (n === world.cups.length - 1 && lift === 0 && steam > 0) drawSteam(canvas, art.cup, world.steaming, steam);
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
