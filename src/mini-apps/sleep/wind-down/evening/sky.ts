import type { SkCanvas, SkImage } from '@shopify/react-native-skia';
import { FilterMode, MipmapMode, Skia } from '@shopify/react-native-skia';
import { across, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import type { Colour } from '@/kit/numbers/colour';
import { MILKY_WAY } from './pictures';

/** One moment of the evening: the sky from its top down to the roofs, and the light on its clouds. */
export type Hour = {
  sky: readonly [top: string, middle: string, low: string];
  /** What the clouds catch of the light below them, and what they hide of the sky. */
  lit: Colour;
  shade: Colour;
  clouds: number;
  /** The last of the sun, at the lower right. */
  afterglow: number;
  milkyWay: number;
};

/** Dusk, half-way, and night. */
export const HOURS: Hour[] = [
  { sky: ['#2C3E62', '#B9786A', '#F0A878'], lit: [255, 204, 158], shade: [115, 77, 107], clouds: 0.75, afterglow: 0.5, milkyWay: 0 },
  { sky: ['#1A2443', '#3E4A6C', '#7A6672'], lit: [199, 153, 168], shade: [41, 46, 82], clouds: 0.5, afterglow: 0.22, milkyWay: 0 },
  { sky: ['#080B18', '#111629', '#1A2138'], lit: [77, 92, 140], shade: [5, 8, 20], clouds: 0.26, afterglow: 0, milkyWay: 1 },
];

const AFTERGLOW = softLight('#FFB873');

/** The clouds' picture says how lit and how thick they are: this gives them their colours. */
function cloudPaint({ lit, shade, clouds }: Hour) {
  const rows = lit.map((light, i) => [(light - shade[i]) / 255, 0, 0, 0, shade[i] / 255]);
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows.flat(), 0, 0, 0, clouds, 0]));
  return paint;
}

/** `roofs` is how much of the sky's foot the town and its clouds take: a taller sky has more stars above them, not taller houses. */
export function paintSky(canvas: SkCanvas, width: number, height: number, roofs: number, hour: Hour, clouds: SkImage, milkyWay: SkImage) {
  const [top, middle, low] = hour.sky;
  canvas.drawPaint(
    across(
      [0, 0],
      [0, height],
      [
        [0, top],
        [0.5, middle],
        [1, low],
      ],
    ),
  );
  canvas.save();
  canvas.translate(0.86 * width, height - 0.14 * roofs);
  canvas.scale(1.4 * width, 0.7 * roofs);
  drawLight(canvas, 0, 0, 1, hour.afterglow, AFTERGLOW);
  canvas.restore();
  const draw = (image: SkImage, y: number, high: number, paint = newPaint()) =>
    canvas.drawImageRectOptions(
      image,
      Skia.XYWHRect(0, 0, image.width(), image.height()),
      Skia.XYWHRect(0, y, width, high),
      FilterMode.Linear,
      MipmapMode.None,
      paint,
    );
  draw(clouds, height - roofs, roofs, cloudPaint(hour));
  if (hour.milkyWay) draw(milkyWay, 0, (width * MILKY_WAY.height) / MILKY_WAY.width);
}
