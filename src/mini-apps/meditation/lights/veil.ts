import { BlendMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, type Still } from '@/kit/canvas/still';

/** A picture that the app ships, to be drawn around (0, 0): its place is in units of its own. */
export const asStill = (image: SkImage, x: number, y: number, width: number, height: number): Still => ({
  image,
  whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
  place: Skia.XYWHRect(x, y, width, height),
});

/** Wisps in the air around a light. */
export type Veil = { wisps: Still; paint: SkPaint };

export async function loadVeil(colour: string): Promise<Veil> {
  const image = await loadImage(artPictures['veil-of-light']);
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeBlend(Skia.Color(colour), BlendMode.SrcIn));
  return { wisps: asStill(image, -1, -1, 2, 2), paint };
}

/** Two layers that turn against each other, so that the light seems to live. */
export function drawVeil(canvas: SkCanvas, { wisps, paint }: Veil, x: number, y: number, radius: number, opacity: number, seconds: number) {
  'worklet';
  paint.setAlphaf(opacity);
  drawStamp(canvas, wisps, x, y, 1.25 * radius, paint, 1.7 * seconds);
  drawStamp(canvas, wisps, x, y, radius, paint, 140 - 2.4 * seconds);
}
