/*
 * Gets everything ready that the board is drawn with: one loaded picture, parts cut out of it, and
 * paints. A part is a Still that points into the shared picture, so cutting costs no new image,
 * and freeArt has to dispose of that picture only once. The art belongs to one set of places and
 * one look, and has to be made anew when either changes.
 */
import { type SkImage, Skia, type SkPaint, type SkRRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { line, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import type { Still } from '@/kit/canvas/still';
import type { Looks } from '../../shared/stage/useToy';
import { BODY, HIGH, PICTURE, THINGS } from './board';
import { type Dust, freeDust, newDust } from './dust';
import type { Places } from './places';
import { barShade, hollow, paintTable } from './room';

export type BoardArt = {
  dust: Dust;
  table: Still;
  board: Still;
  /** All other things are in one picture. */
  picture: SkImage;
  knob: Still;
  pen: Still;
  magnet: Still;
  pane: SkRRect;
  over: SkPaint;
  filing: SkPaint;
  bar: SkPaint;
  barPlace: { x: number; y: number; width: number; height: number };
  hollow: { floor: SkPaint; rim: SkPaint };
};

/**
 * THINGS is measured in units of PICTURE, the image in its own pixels. An image twice as wide as
 * PICTURE.width gives a detail of 2, which then goes for its height too. The place stays in the
 * units of the box, without scale or position.
 */
function thing(image: SkImage, name: keyof typeof THINGS): Still {
  const { at, box } = THINGS[name];
  const detail = image.width() / PICTURE.width;
  return {
    image,
    whole: Skia.XYWHRect(at[0] * detail, at[1] * detail, box[2] * detail, box[3] * detail),
    place: Skia.XYWHRect(box[0], box[1], box[2], box[3]),
  };
}

/** The board in its place, without its handle where that has no room. */
function boardIn(picture: SkImage, { x, y, scale, handle }: Places): Still {
  const { image, whole } = thing(picture, 'board');
  const [left, from, wide, high] = THINGS.board.box;
  const top = handle ? from : BODY.y;
  // The strip above the body, turned into pixels of the image. The cut must be the same in whole
  // and place, or the board would be stretched.
  const hidden = ((top - from) * whole.height) / high;
  return {
    image,
    whole: Skia.XYWHRect(whole.x, whole.y + hidden, whole.width, whole.height - hidden),
    place: Skia.XYWHRect(x + left * scale, y + top * scale, wide * scale, (from + high - top) * scale),
  };
}

export async function paintArt(places: Places, { dark, area, pixelRatio }: Looks): Promise<BoardArt> {
  const picture = await loadImage(artPictures[dark ? 'magnetic-board-dark' : 'magnetic-board']);
  const { x, y, wide, high, scale } = places;
  return {
    dust: newDust(scale * Math.min(2, pixelRatio), dark),
    table: paintTable(places, dark, area),
    board: boardIn(picture, places),
    picture,
    knob: thing(picture, 'knob'),
    pen: thing(picture, 'pen'),
    magnet: thing(picture, 'magnet'),
    pane: Skia.RRectXY(Skia.XYWHRect(x, y, wide, high), 9 * scale, 9 * scale),
    over: newPaint(),
    filing: line(dark ? '#17151D' : '#3B3541', 0.8),
    bar: barShade(dark),
    barPlace: { x: -14, y: 0, width: 24, height: HIGH },
    hollow: hollow(dark),
  };
}

/**
 * Board, knob, pen and magnet all show the same picture, so it is disposed of here once and not
 * for each of them.
 */
export function freeArt({ dust, table, picture }: BoardArt) {
  'worklet';
  freeDust(dust);
  table.image.dispose();
  picture.dispose();
}
