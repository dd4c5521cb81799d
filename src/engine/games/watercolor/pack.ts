import { AlphaType, BlendMode, ColorType, FilterMode, ImageFormat, MipmapMode, type SkImage, Skia } from '@shopify/react-native-skia';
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

const RGBA = { alphaType: AlphaType.Opaque, colorType: ColorType.RGBA_8888 };

/**
 * Colours would bleed into one another in a small picture, so each channel is a grey one of its own. A dry sheet takes some 10 kB.
 * This runs while one paints, and a canvas for it would take far longer than to copy the bytes. It rests after each part: all of them
 * would hold up a tap.
 */
export function* packSheet(sheet: SkImage): Generator<undefined, string> {
  const cells = sheet.readPixels(0, 0, { ...RGBA, width: 3 * COLS, height: ROWS }) as Uint8Array | null;
  const pixels = new Uint8Array(4 * 4 * COLS * 2 * ROWS).fill(255);
  for (const [n, [part, channel]] of GREYS.entries()) {
    yield;
    for (let row = 0; cells && row < ROWS; row++) {
      let from = 4 * COLS * (3 * row + part) + channel;
      let to = 4 * COLS * (4 * (row + ROWS * Math.floor(n / 4)) + (n % 4));
      for (let col = 0; col < COLS; col++, from += 4, to += 4) pixels[to] = pixels[to + 1] = pixels[to + 2] = cells[from];
    }
  }
  yield;
  const packed = Skia.Image.MakeImage({ ...RGBA, width: 4 * COLS, height: 2 * ROWS }, Skia.Data.fromBytes(pixels), 16 * COLS);
  const text = packed?.encodeToBase64(ImageFormat.JPEG, 88) ?? '';
  packed?.dispose();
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
