import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';

/** A part of a picture that is drawn around its middle. */
export type Piece = {
  rect: SkHostRect;
  width: number;
  height: number;
  /** Pixels for each unit. */
  detail: number;
};

/** Pieces of one picture that are put down one after the other and then drawn at once. */
export type Pieces = {
  image: SkImage;
  paint: SkPaint;
  rects: SkHostRect[];
  places: SkRSXform[];
  shades: SkColor[];
  pool: { place: SkRSXform; shade: SkColor }[];
};

/** The picture fits the phone already, and smaller copies of it would have to be made at each frame. */
const SAMPLING = { filter: FilterMode.Linear, mipmap: MipmapMode.None };

export const pieceOf = (x: number, y: number, width: number, height: number, detail: number): Piece => ({
  rect: Skia.XYWHRect(x, y, width, height),
  width,
  height,
  detail,
});

export function newPieces(image: SkImage, most: number, blend?: BlendMode): Pieces {
  return {
    image,
    paint: newPaint(blend),
    rects: [],
    places: [],
    shades: [],
    pool: Array.from({ length: most }, () => ({ place: Skia.RSXform(1, 0, 0, 0), shade: Float32Array.of(1, 1, 1, 1) })),
  };
}

/** `light` is what is left of its red, green and blue; `turn` is in radians. */
export function putPiece(
  { rects, places, shades, pool }: Pieces,
  { rect, width, height, detail }: Piece,
  x: number,
  y: number,
  scale: number,
  light: readonly number[],
  opacity = 1,
  turn = 0,
) {
  'worklet';
  const next = pool[places.length];
  if (!next || opacity < 0.004) return;
  const [cos, sin] = [(Math.cos(turn) * scale) / detail, (Math.sin(turn) * scale) / detail];
  next.place.set(cos, sin, x - (cos * width - sin * height) / 2, y - (sin * width + cos * height) / 2);
  next.shade[0] = light[0];
  next.shade[1] = light[1];
  next.shade[2] = light[2];
  next.shade[3] = Math.min(1, opacity);
  places.push(next.place);
  rects.push(rect);
  shades.push(next.shade);
}

/** Draws what has been put since the last time. */
export function drawPieces(canvas: SkCanvas, { image, paint, rects, places, shades }: Pieces) {
  'worklet';
  if (places.length) canvas.drawAtlas(image, rects, places, paint, BlendMode.Modulate, shades, SAMPLING);
  rects.length = 0;
  places.length = 0;
  shades.length = 0;
}
