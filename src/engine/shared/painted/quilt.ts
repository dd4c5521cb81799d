import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkSurface,
} from '@shopify/react-native-skia';
import { newLayer } from '@/kit/canvas/layer';
import { SHARP } from '@/kit/canvas/still';

/** A large picture of many patches, each of which can be painted anew. Columns and rows begin on whole pixels of the screen. */
export type Quilt = {
  lefts: number[];
  tops: number[];
  places: SkHostRect[];
  layer?: SkSurface;
  picture?: SkImage;
  stale: boolean;
  plain: SkPaint;
};

export function newQuilt(lefts: number[], tops: number[]): Quilt {
  'worklet';
  const places: SkHostRect[] = [];
  for (let row = 1; row < tops.length; row++)
    for (let col = 1; col < lefts.length; col++)
      places.push(Skia.XYWHRect(lefts[col - 1], tops[row - 1], lefts[col] - lefts[col - 1], tops[row] - tops[row - 1]));
  const [width, height] = [lefts[lefts.length - 1] - lefts[0], tops[tops.length - 1] - tops[0]];
  const layer = newLayer(Math.round(width * SHARP), Math.round(height * SHARP)) ?? undefined;
  layer?.getCanvas().scale(SHARP, SHARP);
  layer?.getCanvas().translate(-lefts[0], -tops[0]);
  return { lefts, tops, places, layer, stale: true, plain: Skia.Paint() };
}

/** Paints a patch as it shall look from now on. */
export function sew(quilt: Quilt, n: number, paint: SkPaint) {
  'worklet';
  quilt.layer?.getCanvas().drawRect(quilt.places[n], paint);
  quilt.stale = true;
}

export function drawQuilt(canvas: SkCanvas, quilt: Quilt) {
  'worklet';
  const { layer, lefts, tops, plain } = quilt;
  if (quilt.stale && layer) {
    layer.flush();
    quilt.picture?.dispose();
    quilt.picture = layer.makeImageSnapshot();
    quilt.stale = false;
  }
  const { picture } = quilt;
  if (!picture) return;
  const whole = { x: 0, y: 0, width: picture.width(), height: picture.height() };
  const place = { x: lefts[0], y: tops[0], width: whole.width / SHARP, height: whole.height / SHARP };
  canvas.drawImageRectOptions(picture, whole, place, FilterMode.Nearest, MipmapMode.None, plain);
}

export function freeQuilt({ layer, picture, plain }: Quilt) {
  'worklet';
  for (const part of [layer, picture, plain]) part?.dispose();
}
