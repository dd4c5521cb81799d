import { type BlendMode, ClipOp, type SkCanvas, type SkColor, type SkHostRect, Skia, type SkRSXform } from '@shopify/react-native-skia';
import { newPaint } from './brush';
import { type Dots, drawDots } from './dots';
import { paintStill } from './still';

/** Many small things of a few kinds, all drawn at once. */
export type Sprites = { dots: Dots; kinds: SkHostRect[]; places: SkRSXform[]; shades: SkColor[]; left: number; top: number };

/** Room for a sprite: left, top, width and height in pixels, seen from its own 0, 0. All of it is drawn, also where it is empty. */
type Room = readonly [number, number, number, number];

/** Room to all sides. */
export const square = (size: number): Room => [-size / 2, -size / 2, size, size];

/** Each kind is painted around 0, 0. There is room for `count` things. */
export function newSprites(
  kinds: number,
  [left, top, width, height]: Room,
  count: number,
  paint: (canvas: SkCanvas, kind: number) => void,
  blend?: BlendMode,
): Sprites {
  const { image } = paintStill(
    [0, 0, kinds * width, height],
    (canvas) => {
      for (let kind = 0; kind < kinds; kind++) {
        canvas.save();
        canvas.clipRect(Skia.XYWHRect(kind * width, 0, width, height), ClipOp.Intersect, false);
        canvas.translate(kind * width - left, -top);
        paint(canvas, kind);
        canvas.restore();
      }
    },
    1,
  );
  return {
    dots: { image, sprites: [], places: [], shades: [], paint: newPaint(blend) },
    kinds: Array.from({ length: kinds }, (_, kind) => Skia.XYWHRect(kind * width, 0, width, height)),
    places: Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0)),
    shades: Array.from({ length: count }, () => Float32Array.of(1, 1, 1, 1)),
    left,
    top,
  };
}

/** Either all that are drawn at once have an opacity of their own, or none has. */
export function putSprite(
  { dots, kinds, places, shades, left, top }: Sprites,
  kind: number,
  x: number,
  y: number,
  scale: number,
  opacity?: number,
) {
  'worklet';
  const at = dots.places.length;
  if (at >= places.length) return;
  places[at].set(scale, 0, x + scale * left, y + scale * top);
  dots.places.push(places[at]);
  dots.sprites.push(kinds[kind]);
  if (opacity === undefined) return;
  shades[at][3] = Math.min(1, Math.max(0, opacity));
  dots.shades?.push(shades[at]);
}

/** Draws what has been put since the last time. */
export function drawSprites(canvas: SkCanvas, { dots }: Sprites, opacity = 1) {
  'worklet';
  dots.paint.setAlphaf(opacity);
  drawDots(canvas, dots);
  dots.places.length = 0;
  dots.sprites.length = 0;
  if (dots.shades) dots.shades.length = 0;
}
