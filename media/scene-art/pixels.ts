import { AlphaType, ColorType, Skia } from '@shopify/react-native-skia';
import { clamp } from '@/kit/numbers/random';

/** An image whose pixels were worked out one by one: red, green, blue and how much they cover. */
export function imageOf(pixels: Uint8Array, width: number, height: number, alphaType = AlphaType.Opaque) {
  const format = { width, height, colorType: ColorType.RGBA_8888, alphaType };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * width);
  if (!image) throw new Error('There is no image of these pixels');
  return image;
}

/** An image of greys, from 0 to 1. */
export function greyImage(width: number, height: number, at: (x: number, y: number) => number) {
  const pixels = new Uint8Array(4 * width * height).fill(255);
  for (let n = 0; n < width * height; n++) pixels.fill(255 * clamp(at(n % width, Math.floor(n / width)), 0, 1), 4 * n, 4 * n + 3);
  return imageOf(pixels, width, height);
}
