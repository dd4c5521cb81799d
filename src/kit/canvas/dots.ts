import {
  BlendMode,
  type SkCanvas,
  type SkColor,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { fill } from './brush';
import { paintStill, SHARP, SMOOTH } from './still';

/** Any number of small pictures that are drawn at once: a path of many small circles is slow. */
export type Dots = {
  image: SkImage;
  sprites: SkHostRect[];
  places: SkRSXform[];
  /** A colour for each, if there are any: white with its opacity leaves the picture's own. */
  shades?: SkColor[];
  paint: SkPaint;
};

export function drawDots(canvas: SkCanvas, { image, sprites, places, shades, paint }: Dots) {
  'worklet';
  if (!places.length) return;
  if (shades?.length) canvas.drawAtlas(image, sprites, places, paint, BlendMode.Modulate, shades, SMOOTH);
  else canvas.drawAtlas(image, sprites, places, paint, undefined, undefined, SMOOTH);
}

/** A dot's picture is so many radii wide, to have room for its shine. */
const ROOM = 8;

/** Dots that are all painted alike, around the origin and with a radius of `r`, which should be about their real one. */
export function makeDots(count: number, r: number, opacity: number, paint: (canvas: SkCanvas) => void): Dots {
  const size = ROOM * r;
  return {
    image: paintStill([-size / 2, -size / 2, size, size], paint).image,
    sprites: Array.from({ length: count }, () => Skia.XYWHRect(0, 0, size * SHARP, size * SHARP)),
    places: Array.from({ length: count }, () => Skia.RSXform(0, 0, 0, 0)),
    paint: fill(`rgba(0,0,0,${opacity})`),
  };
}

/** Paints a dot with a shine around it. */
export const dot = (color: string, r: number, shine: number) => (canvas: SkCanvas) => {
  if (shine) canvas.drawCircle(0, 0, r, fill(color, 1, shine));
  canvas.drawCircle(0, 0, r, fill(color));
};

/** Puts a dot where it belongs. `painted` is the radius that it was made with. */
export function putDot(place: SkRSXform, x: number, y: number, r: number, painted: number) {
  'worklet';
  place.set(r / painted / SHARP, 0, x - (ROOM / 2) * r, y - (ROOM / 2) * r);
}
