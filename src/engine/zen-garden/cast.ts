import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkColor,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
  type SkRSXform,
} from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { DETAIL, THINGS, type Thing } from './pictures';

/** All things of the garden, drawn in one go from their picture, each in the light of its place. */
export type Cast = {
  image: SkImage;
  from: Record<Thing, SkRect>;
  places: SkRSXform[];
  shades: SkColor[];
  sprites: SkRect[];
  paint: SkPaint;
};

const MOST = 90;
const SMOOTH = { filter: FilterMode.Linear, mipmap: MipmapMode.Linear };

export function newCast(image: SkImage): Cast {
  const from = Object.entries(THINGS).map(([name, { x, y, width, height }]) => [
    name,
    Skia.XYWHRect(x * DETAIL, y * DETAIL, width * DETAIL, height * DETAIL),
  ]);
  return {
    image,
    from: Object.fromEntries(from) as Cast['from'],
    places: Array.from({ length: MOST }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: Array.from({ length: MOST }, () => Float32Array.of(1, 1, 1, 1)),
    sprites: [],
    paint: newPaint(),
  };
}

type Light = readonly [red: number, green: number, blue: number];

/** Puts a thing somewhere, turned clockwise by so many radians. Those put later lie above. */
export function put(cast: Cast, thing: Thing, x: number, y: number, scale: number, turn: number, light: Light, opacity = 1) {
  'worklet';
  const { sprites, places, shades, from } = cast;
  const at = sprites.length;
  if (at >= places.length) return;
  const { atX, atY } = THINGS[thing];
  const [cos, sin] = [(Math.cos(turn) * scale) / DETAIL, (Math.sin(turn) * scale) / DETAIL];
  const [px, py] = [atX * DETAIL, atY * DETAIL];
  places[at].set(cos, sin, x - cos * px + sin * py, y - sin * px - cos * py);
  shades[at].set([light[0], light[1], light[2], opacity]);
  sprites.push(from[thing]);
}

/** Draws what has been put since the last time. */
export function drawCast(canvas: SkCanvas, cast: Cast) {
  'worklet';
  const { image, sprites, places, shades, paint } = cast;
  const count = sprites.length;
  if (count) canvas.drawAtlas(image, sprites, places.slice(0, count), paint, BlendMode.Modulate, shades.slice(0, count), SMOOTH);
  cast.sprites = [];
}
