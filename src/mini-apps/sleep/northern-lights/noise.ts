import { AlphaType, ColorType, type SkImage, Skia } from '@shopify/react-native-skia';
import { clamp, fract, lerp } from '@/kit/numbers/random';

const chance = (x: number) => fract(Math.sin(127.1 * x) * 43758.5453);
const ease = (t: number) => t * t * (3 - 2 * t);

/** Soft chance along a line, from 0 to 1. */
export function noise1d(x: number) {
  const i = Math.floor(x);
  return lerp(chance(i), chance(i + 1), ease(x - i));
}

/** The same with finer and finer folds. */
export const fbm1d = (x: number) =>
  0.5 * noise1d(x) + 0.25 * noise1d(2.1 * x + 3) + 0.125 * noise1d(4.3 * x + 7) + 0.0625 * noise1d(8.7 * x + 1);

export const TABLE_WIDTH = 2048;
/** So many units of `fbm1d`, and of `noise1d`, fit into the table before it starts over. */
export const FBM_PERIOD = 32;
export const NOISE_PERIOD = 256;

/** The function, led back to its beginning over the last two units. */
function looped(f: (x: number) => number, x: number, period: number) {
  const back = Math.max(0, (x - period + 2) / 2);
  return back > 0 ? lerp(f(x), f(x - period), ease(back)) : f(x);
}

/**
 * Both noises as a row of pixels: red is `fbm1d`, green `noise1d` with a finer one in it, blue how steeply `fbm1d` rises. To look a
 * number up costs the phone a tenth of working it out, and the sky needs a dozen of them for each pixel.
 */
export function noiseTable(): SkImage {
  const bytes = new Uint8Array(4 * TABLE_WIDTH);
  const folds = Float32Array.from({ length: TABLE_WIDTH }, (_, i) => looped(fbm1d, ((i + 0.5) / TABLE_WIDTH) * FBM_PERIOD, FBM_PERIOD));
  const ray = (x: number) => 0.78 * noise1d(x) + 0.22 * noise1d(2.7 * x + 5);
  for (let i = 0; i < TABLE_WIDTH; i++) {
    const rise = folds[(i + 1) % TABLE_WIDTH] - folds[(i + TABLE_WIDTH - 1) % TABLE_WIDTH];
    const slope = (rise * TABLE_WIDTH) / FBM_PERIOD / 2;
    bytes[4 * i] = 255 * folds[i];
    bytes[4 * i + 1] = 255 * looped(ray, ((i + 0.5) / TABLE_WIDTH) * NOISE_PERIOD, NOISE_PERIOD);
    bytes[4 * i + 2] = 255 * clamp(0.5 + slope / 5, 0, 1);
    bytes[4 * i + 3] = 255;
  }
  const info = { width: TABLE_WIDTH, height: 1, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(info, Skia.Data.fromBytes(bytes), 4 * TABLE_WIDTH);
  if (!image) throw new Error('There is no memory for the noise');
  return image;
}
