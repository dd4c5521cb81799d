import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { colourShare, fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Colour } from '@/kit/numbers/colour';
import { type Arms, freeArms, loadArms } from '../arms/arms';
import { type Batch, flush, newBatch, put } from '../atlas/batch';
import { drawArm, drawToes } from './arm';
import type { Paw } from './paw';
import { paintRoom, type RoomColours } from './room';
import { lay, type Places, screenX, screenY, sizeAt } from './table';
import { newWool, type WoolArt } from './wool';

/** What all boards are drawn with. */
export type Scene = {
  places: Places;
  room: SkImage;
  window: readonly [SkRect, SkRect];
  /** Lays onto the board what is drawn with squares as its measure. */
  matrix: number[];
  /** The pictures of all that stands or lies there. */
  set: SkImage;
  arms: Arms;
  /** Of one thing, a square wide. */
  shadow: Still;
  shade: SkHostRect;
  ground: Batch;
  things: Batch;
  wool: WoolArt;
  /** Dims what stands on the table in the evening. */
  over: SkPaint;
  plain: SkPaint;
};

/** In the evening all that stands on the table is dimmer and a little warmer. */
const DUSK: Colour = [0.86, 0.81, 0.75];
/** So much of a height is seen from where one sits. */
export const RISE = 0.74;
const SOFT = 40;

type Pictures = { board: keyof typeof artPictures; set: keyof typeof artPictures };

export async function paintScene(places: Places, pictures: Pictures, colours: RoomColours, dark: boolean, count = 80): Promise<Scene> {
  const dusk = dark ? colourShare(...DUSK) : undefined;
  const [board, set, arms] = await Promise.all([
    loadImage(artPictures[pictures.board]),
    loadImage(artPictures[pictures.set]),
    loadArms(0.52 * Math.min(places.unit, places.width / 8.6), dusk),
  ]);
  const over = newPaint();
  if (dusk) over.setColorFilter(dusk);
  const room = paintRoom(places, board, colours, dark);
  board.dispose();
  return {
    places,
    room,
    window: [Skia.XYWHRect(0, 0, room.width(), room.height()), Skia.XYWHRect(0, 0, places.width, places.height)],
    matrix: lay(places),
    set,
    arms,
    shadow: paintStill(
      [-0.75, -0.75, 1.5, 1.5],
      (canvas) => canvas.drawOval({ x: -0.5, y: -0.37, width: 1, height: 0.74 }, fill([26, 12, 14], 0.72, 0.06)),
      SOFT,
    ),
    shade: Skia.XYWHRect(0, 0, 1.5 * SOFT, 1.5 * SOFT),
    ground: newBatch(count),
    things: newBatch(count),
    wool: newWool(dark),
    over,
    plain: newPaint(),
  };
}

/** `own` are the stills that a game has painted besides. */
export function freeScene({ room, set, arms, shadow }: Scene, own: readonly Still[]) {
  'worklet';
  freeArms(arms);
  for (const image of [room, set, shadow.image]) image.dispose();
  for (const { image } of own) image.dispose();
}

export function drawRoom(canvas: SkCanvas, { room, window, plain }: Scene) {
  'worklet';
  plain.setAlphaf(1);
  canvas.drawImageRectOptions(room, window[0], window[1], FilterMode.Linear, MipmapMode.None, plain);
}

/** The shadow of a thing that is so wide and so high above the ground, in squares: it lies to the right and below. */
export function putShade({ places, ground, shade }: Scene, x: number, z: number, h: number, wide: number) {
  'worklet';
  const size = places.unit * sizeAt(places, z);
  const scale = ((wide * size) / SOFT) * (1 + 0.1 * h);
  const middle = 0.75 * SOFT;
  put(
    ground,
    shade,
    scale,
    0,
    middle,
    middle,
    screenX(places, x, z) + (0.07 * wide + 0.4 * h) * size,
    screenY(places, z) + (0.06 * wide + 0.34 * h) * size,
  );
}

export function drawShades(canvas: SkCanvas, { ground, shadow, plain }: Scene, opacity = 1) {
  'worklet';
  plain.setAlphaf(opacity);
  flush(canvas, shadow.image, ground, plain);
}

export function drawThings(canvas: SkCanvas, { things, set, over }: Scene) {
  'worklet';
  flush(canvas, set, things, over);
}

/** The guest's arm; `high` is how high above the ground he carries something, if he does. It stands on his palm: draw it between the two. */
export function drawGuest(
  canvas: SkCanvas,
  { places, arms }: Scene,
  { guest, x, z, does, aside }: Paw,
  high: number,
  part: 'arm' | 'toes',
) {
  'worklet';
  if (guest < 0) return;
  const carries = does === 'carries';
  const up = (carries ? RISE * high : 0.5) * places.unit * sizeAt(places, z);
  const [left, top] = [screenX(places, x, z), screenY(places, z) - up];
  if (part === 'arm') drawArm(canvas, arms, guest, left, top, places.table, up, aside);
  if (carries === (part === 'toes')) drawToes(canvas, arms, guest, left, top, places.table, aside);
}
