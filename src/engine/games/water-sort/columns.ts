import { FilterMode, MipmapMode, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { colourShare, newPaint } from '@/kit/canvas/brush';

/** Pixels for each half width of a glass, in the picture of all waters. */
export const COLUMN_DETAIL = 84;

/** Paints with a water as if it filled the glass, whatever the shape that is drawn. In the measure of the glass. */
export function columnPaint(columns: SkImage, kind: number, glow: number): SkPaint {
  const paint = newPaint();
  const place = Skia.Matrix();
  place.translate(-1 - 2 * kind, 0);
  place.scale(1 / COLUMN_DETAIL, 1 / COLUMN_DETAIL);
  paint.setShader(columns.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Linear, MipmapMode.None, place));
  if (glow < 1) paint.setColorFilter(colourShare(glow));
  return paint;
}
