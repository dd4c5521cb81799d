import { ClipOp, type SkCanvas, type SkHostRect, Skia, type SkRSXform } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { paintStill } from '@/kit/canvas/still';

/** Many small things of a few kinds, all drawn at once. */
export type Sprites = { dots: Dots; kinds: SkHostRect[]; places: SkRSXform[]; size: number };

/** Each kind is painted around 0, 0 in a square of this size, in pixels. There is room for `count` things. */
export function newSprites(kinds: number, size: number, count: number, paint: (canvas: SkCanvas, kind: number) => void): Sprites {
  const { image } = paintStill(
    [0, 0, kinds * size, size],
    (canvas) => {
      for (let kind = 0; kind < kinds; kind++) {
        canvas.save();
        canvas.clipRect(Skia.XYWHRect(kind * size, 0, size, size), ClipOp.Intersect, false);
        canvas.translate((kind + 0.5) * size, size / 2);
        paint(canvas, kind);
        canvas.restore();
      }
    },
    1,
  );
  return {
    dots: { image, sprites: [], places: [], paint: newPaint() },
    kinds: Array.from({ length: kinds }, (_, kind) => Skia.XYWHRect(kind * size, 0, size, size)),
    places: Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0)),
    size,
  };
}

export function putSprite({ dots, kinds, places, size }: Sprites, kind: number, x: number, y: number, scale: number) {
  'worklet';
  const place = places[dots.places.length];
  place.set(scale, 0, x - (scale * size) / 2, y - (scale * size) / 2);
  dots.places.push(place);
  dots.sprites.push(kinds[kind]);
}

/** Draws what has been put since the last time. */
export function drawSprites(canvas: SkCanvas, { dots }: Sprites, opacity = 1) {
  'worklet';
  dots.paint.setAlphaf(opacity);
  drawDots(canvas, dots);
  dots.places.length = 0;
  dots.sprites.length = 0;
}
