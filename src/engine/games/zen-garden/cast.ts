import { type SkCanvas, type SkColor, type SkHostRect, type SkImage, Skia, type SkRSXform } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import type { Rgb } from '../../shared/heights/ground';
import { DETAIL, THINGS, type Thing } from './pictures';

/** All things of the garden, drawn in one go from their picture, each in the light of its place. */
export type Cast = {
  dots: Required<Dots>;
  from: Record<Thing, SkHostRect>;
  places: SkRSXform[];
  shades: SkColor[];
};

const MOST = 90;

export function newCast(image: SkImage): Cast {
  const from = Object.entries(THINGS).map(([name, { x, y, width, height }]) => [
    name,
    Skia.XYWHRect(x * DETAIL, y * DETAIL, width * DETAIL, height * DETAIL),
  ]);
  return {
    dots: { image, sprites: [], places: [], shades: [], paint: newPaint() },
    from: Object.fromEntries(from) as Cast['from'],
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: Array.from({ length: MOST }, () => Float32Array.of(1, 1, 1, 1)),
  };
}

/** Puts a thing somewhere, turned clockwise by so many radians. Those put later lie above. */
export function put(cast: Cast, thing: Thing, x: number, y: number, scale: number, turn: number, light: Rgb, opacity = 1) {
  'worklet';
  const { dots, places, shades, from } = cast;
  const at = dots.sprites.length;
  if (at >= places.length) return;
  const { atX, atY } = THINGS[thing];
  const [cos, sin] = [(Math.cos(turn) * scale) / DETAIL, (Math.sin(turn) * scale) / DETAIL];
  const [px, py] = [atX * DETAIL, atY * DETAIL];
  places[at].set(cos, sin, x - cos * px + sin * py, y - sin * px - cos * py);
  shades[at].set([light[0], light[1], light[2], opacity]);
  dots.sprites.push(from[thing]);
  dots.places.push(places[at]);
  dots.shades.push(shades[at]);
}

/** Draws what has been put since the last time. */
export function drawCast(canvas: SkCanvas, { dots }: Cast) {
  'worklet';
  drawDots(canvas, dots);
  dots.sprites.length = 0;
  dots.places.length = 0;
  dots.shades.length = 0;
}
