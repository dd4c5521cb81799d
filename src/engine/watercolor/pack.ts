import { BlendMode, FilterMode, ImageFormat, MipmapMode, type SkImage, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { COLS, ROWS } from './sheet';

/** Where each grey part of a packed sheet comes from: colour that is loose, colour that has settled, water, salt. */
const GREYS = [
  [0, 0],
  [0, 1],
  [0, 2],
  [2, 0],
  [1, 0],
  [1, 1],
  [1, 2],
  [2, 2],
] as const;
/** Where nothing is, a packed picture may still have a breath of something. */
const BREATH = 3 / 255;

const box = (col: number, row: number) => Skia.XYWHRect(col * COLS, row * ROWS, COLS, ROWS);

/** One channel to all, or one to another. */
function only(from: number, to: readonly number[], less = 0) {
  const row = (channel: number) =>
    to.includes(channel) ? [0, 1, 2, 3].map((one) => (one === from ? 1 + less : 0)).concat(-less) : [0, 0, 0, 0, 0];
  return Skia.ColorFilter.MakeMatrix([...row(0), ...row(1), ...row(2), 0, 0, 0, 0, 1]);
}

/** Colours would bleed into one another in a small picture, so each channel is a grey one of its own. A dry sheet takes some 10 kB. */
export function packSheet(sheet: SkImage) {
  const packed = paintImage(4 * COLS, 2 * ROWS, (canvas) => {
    GREYS.forEach(([part, channel], n) => {
      const paint = newPaint(BlendMode.Src);
      paint.setColorFilter(only(channel, [0, 1, 2]));
      canvas.drawImageRectOptions(sheet, box(part, 0), box(n % 4, Math.floor(n / 4)), FilterMode.Nearest, MipmapMode.None, paint);
    });
  });
  const text = packed.encodeToBase64(ImageFormat.JPEG, 88);
  packed.dispose();
  return text;
}

/** A sheet from its text; a bare one from none, or from one that cannot be read. */
export function unpackSheet(text: string) {
  const packed = text ? Skia.Image.MakeImageFromEncoded(Skia.Data.fromBase64(text)) : null;
  const sheet = paintImage(3 * COLS, ROWS, (canvas) => {
    canvas.drawColor(Skia.Color('black'));
    if (!packed) return;
    GREYS.forEach(([part, channel], n) => {
      const paint = newPaint(BlendMode.Plus);
      paint.setColorFilter(only(0, [channel], BREATH));
      canvas.drawImageRectOptions(packed, box(n % 4, Math.floor(n / 4)), box(part, 0), FilterMode.Nearest, MipmapMode.None, paint);
    });
  });
  packed?.dispose();
  return sheet;
}
