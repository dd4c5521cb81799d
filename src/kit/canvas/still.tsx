import { FilterMode, Image, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import type { ComponentProps } from 'react';
import { PixelRatio } from 'react-native';
import { newPaint } from './brush';
import { paintImage } from './paint';

/** Pixels for each point of a still that is drawn at its own size. */
export const SHARP = PixelRatio.get();

/** For images that are drawn smaller or turned. */
export const SMOOTH = { filter: FilterMode.Linear, mipmap: MipmapMode.Linear };

/** A part of a scene in its own measure: left, top, width and height. */
type Box = readonly [number, number, number, number];
export type Still = {
  image: SkImage;
  /** Of the image, in pixels. */
  whole: SkRect;
  /** Where it stands in the scene. */
  place: SkRect;
};

/**
 * Paints what never changes its shape into an image, once: lines and blurs are what a phone feels when they are drawn at every
 * frame. `detail` is in pixels a unit; what is blurred needs little.
 */
export function paintStill([x, y, width, height]: Box, paint: (canvas: SkCanvas) => void, detail = SHARP): Still {
  const columns = Math.max(1, Math.ceil(width * detail)); // before the screen is measured, a scene has no size
  const rows = Math.max(1, Math.ceil(height * detail));
  const image = paintImage(columns, rows, (canvas) => {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    paint(canvas);
  });
  return { image, whole: Skia.XYWHRect(0, 0, columns, rows), place: Skia.XYWHRect(x, y, columns / detail, rows / detail) };
}

/** Light is soft and dear: it is painted small, with `detail` pixels a unit, and stretched over all of it. */
export function spreadLight(canvas: SkCanvas, width: number, height: number, detail: number, paint: (small: SkCanvas) => void) {
  const light = paintStill([0, 0, width, height], paint, detail);
  canvas.drawImageRectOptions(light.image, light.whole, light.place, FilterMode.Linear, MipmapMode.None, newPaint());
  light.image.dispose();
}

/** A whole image, and where it stands in its scene. */
export const stillOf = (image: SkImage, [x, y, width, height]: Box): Still => ({
  image,
  whole: Skia.XYWHRect(0, 0, image.width(), image.height()),
  place: Skia.XYWHRect(x, y, width, height),
});

/** Draws a still where it was painted. The paint brings its opacity, its blending and its filter. */
export function drawStill(canvas: SkCanvas, { image, whole, place }: Still, paint: SkPaint) {
  'worklet';
  canvas.drawImageRectOptions(image, whole, place, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** Draws a still that was painted around (0, 0) somewhere else, at another size, turned clockwise by so many degrees. */
export function drawStamp(canvas: SkCanvas, stamp: Still, x: number, y: number, scale: number, paint: SkPaint, turn = 0) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  if (turn) canvas.rotate(turn, 0, 0);
  canvas.scale(scale, scale);
  drawStill(canvas, stamp, paint);
  canvas.restore();
}

export function Painted({ still, ...props }: { still: Still } & Pick<ComponentProps<typeof Image>, 'opacity'>) {
  return <Image image={still.image} rect={still.place} fit="fill" sampling={SMOOTH} {...props} />;
}

/** Without bounds a picture ends at 0, 0, and is left out where all of it is drawn above or left of that. */
const EVERYWHERE = { x: -1e6, y: -1e6, width: 2e6, height: 2e6 };

/** What never changes but is easily drawn, as one thing to draw. */
export function record(draw: (canvas: SkCanvas) => void) {
  'worklet';
  const recorder = Skia.PictureRecorder();
  draw(recorder.beginRecording(EVERYWHERE));
  const picture = recorder.finishRecordingAsPicture();
  recorder.dispose();
  return picture;
}
