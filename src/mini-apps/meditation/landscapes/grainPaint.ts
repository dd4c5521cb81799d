import { AlphaType, ColorType, FilterMode, MipmapMode, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { rng } from '@/kit/numbers/random';

/** The side of the piece that repeats, in pixels. */
export const GRAIN_TILE = 128;

/** A film grain for any canvas: fill it with this, over all the rest. Each pixel goes towards white or black by at most `amount`. */
export function grainPaint(amount = 0.03): SkPaint {
  const rand = rng(3);
  const pixels = new Uint8Array(4 * GRAIN_TILE * GRAIN_TILE);
  for (let i = 0; i < pixels.length; i += 4) {
    const n = 2 * (rand() - 0.5) * amount * 255;
    pixels.fill(Math.max(n, 0), i, i + 3);
    pixels[i + 3] = Math.abs(n);
  }
  const format = { width: GRAIN_TILE, height: GRAIN_TILE, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  const tile = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * GRAIN_TILE);
  const paint = Skia.Paint();
  if (tile) paint.setShader(tile.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Nearest, MipmapMode.None));
  return paint;
}
