/*
 * Prepares the pictures, fonts and paints for one layout in one mode, light or dark. The sheets
 * and typefaces are loaded together, then two sets of tiles, for board and keys, are made from the
 * same sheets, while room, leaf and signs are painted to measure. The drawing code only reads the
 * result, and freeArt gives the images back at the end. Sizes and colours are fixed here, so
 * another layout or mode needs a new Art.
 */
import { type SkFont, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import type { Still } from '@/kit/canvas/still';
import { loadTypeface } from '@/kit/canvas/typeface';
import type { TileArt } from '../../shared/cells/art';
import { type Marks, newMarks } from '../../shared/cells/marks';
import { BRASS, INLAY, PAPER, ROOM } from './colours';
import type { Places } from './places';
import { paintLeaf, paintRoom, paintSigns } from './room';
import { newLetters, newTiles } from './sheet';

export type Art = {
  places: Places;
  room: SkImage;
  board: SkImage;
  tiles: TileArt;
  keys: TileArt;
  marks: Marks;
  leaf: Still;
  /** Of the keys that send and take back. */
  signs: Still[];
  /**
   * One paint shared with both sets of tiles. It keeps the alpha of its last use, so set the alpha
   * before drawing with it.
   */
  over: SkPaint;
  poem: SkFont;
  /** Of all that may stand in a poem. */
  widths: Record<string, number>;
  ink: SkPaint;
  date: SkFont;
  dateInk: SkPaint;
};

/**
 * A poem may use no sign that is missing here: its width would be undefined, and the line widths
 * summed in drawPoem would become NaN.
 */
const SIGNS = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ ,.:!?–…';

export async function paintArt(places: Places, dark: boolean): Promise<Art> {
  const mode = dark ? 'dark' : 'light';
  const [tiles, board, letters, bold, serif] = await Promise.all([
    loadImage(artPictures[dark ? 'letter-tiles-evening' : 'letter-tiles']),
    loadImage(artPictures[dark ? 'letter-board-evening' : 'letter-board']),
    loadImage(artPictures[dark ? 'letters-evening' : 'letters']),
    loadTypeface('Manrope_700Bold'),
    loadTypeface('Fraunces_500Medium'),
  ]);
  const over = newPaint();
  const newArt = (cell: number, proud: number): TileArt => {
    // With a cell of 60 the side is 57, and a proud of 0.17 makes the tile stand 9.69 high.
    const side = 0.95 * cell;
    return { tiles: newTiles(tiles, cell), glyphs: newLetters(letters, side), side, proud: proud * side, over };
  };
  const paper = PAPER[mode];
  const pitch = places.keys[0].wide;
  // A leaf 232 high gives (232 - 42) / 4.75 = 40. drawPoem scales from this size, so the widths
  // below are measured once and hold for poems of other lengths.
  const poem = Skia.Font(serif, (places.leaf.height - 42) / 4.75); // four lines and the date fill the leaf
  poem.setSubpixel(true);
  const widths = poem.getGlyphWidths(poem.getGlyphIDs(SIGNS));
  const date = Skia.Font(bold, 11.5);
  date.setSubpixel(true);
  return {
    places,
    room: paintRoom(places, ROOM[mode]),
    board,
    tiles: newArt(places.board.cell, 0.17),
    keys: newArt(0.93 * pitch, 0.14),
    marks: newMarks(places.board, BRASS[mode], BRASS[mode], bold),
    leaf: paintLeaf(places, paper, dark),
    signs: paintSigns(INLAY[mode], pitch, bold),
    over,
    poem,
    widths: Object.fromEntries(Array.from(SIGNS, (char, n) => [char, widths[n]])),
    ink: fill(paper.ink),
    date,
    dateInk: fill(paper.date),
  };
}

export function freeArt({ room, board, tiles, keys, leaf, signs }: Art) {
  'worklet';
  const { picture, shadow } = tiles.tiles; // the keys have the same pictures, but a shadow of their own
  for (const image of [room, board, picture, shadow, keys.tiles.shadow, tiles.glyphs.picture, leaf.image]) image.dispose();
  for (const { image } of signs) image.dispose();
}
