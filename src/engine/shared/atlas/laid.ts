import { BlendMode, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint, type SkRSXform } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { SMOOTH } from '@/kit/canvas/still';

/**
 * Many things of a few kinds that mostly lie still, each with a colour of its own. To place one anew costs a phone more than all else: so
 * `lay` only those that are not where they were, `show` all that can be seen, the lowest first, and draw them at once. Two threads must
 * not share it.
 */
export type Laid = {
  kinds: SkHostRect[];
  room: readonly [left: number, top: number];
  detail: number;
  places: SkRSXform[];
  shades: Float32Array[];
  looks: Uint8Array;
  paint: SkPaint;
  shown: { sprites: SkHostRect[]; places: SkRSXform[]; shades: Float32Array[] };
};

/** What a kind needs around its 0, 0, in points, and how many pixels each of those has. Kinds lie one below the other. */
type Sheet = { x: number; y: number; width: number; height: number; detail: number; kinds: number };

export const newLaid = ({ x, y, width, height, detail, kinds }: Sheet, count: number): Laid => ({
  kinds: Array.from({ length: kinds }, (_, kind) => Skia.XYWHRect(0, kind * height * detail, width * detail, height * detail)),
  room: [x, y],
  detail,
  places: Array.from({ length: count }, () => Skia.RSXform(0, 0, 0, 0)),
  shades: Array.from({ length: count }, () => Float32Array.of(1, 1, 1, 1)),
  looks: new Uint8Array(count),
  paint: newPaint(),
  shown: { sprites: [], places: [], shades: [] },
});

/** Puts a picture so that its 0, 0 is there. */
export function putAt({ room: [left, top], detail }: Laid, place: SkRSXform, x: number, y: number, size: number, turn: number) {
  'worklet';
  const [cos, sin] = turn ? [size * Math.cos(turn), size * Math.sin(turn)] : [size, 0];
  place.set(cos / detail, sin / detail, x + cos * left - sin * top, y + sin * left + cos * top);
}

export function lay(
  laid: Laid,
  i: number,
  kind: number,
  x: number,
  y: number,
  size: number,
  turn: number,
  red: number,
  green: number,
  blue: number,
  opacity = 1,
) {
  'worklet';
  laid.looks[i] = kind;
  const shade = laid.shades[i];
  shade[0] = Math.min(1, red);
  shade[1] = Math.min(1, green);
  shade[2] = Math.min(1, blue);
  shade[3] = opacity;
  putAt(laid, laid.places[i], x, y, size, turn);
}

export function show({ kinds, looks, places, shades, shown }: Laid, i: number) {
  'worklet';
  shown.sprites.push(kinds[looks[i]]);
  shown.places.push(places[i]);
  shown.shades.push(shades[i]);
}

/** Draws what was shown since the last time. */
export function drawLaid(canvas: SkCanvas, { shown, paint }: Laid, image: SkImage) {
  'worklet';
  if (shown.sprites.length > 0) canvas.drawAtlas(image, shown.sprites, shown.places, paint, BlendMode.Modulate, shown.shades, SMOOTH);
  shown.sprites.length = 0;
  shown.places.length = 0;
  shown.shades.length = 0;
}
