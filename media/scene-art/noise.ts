import { AlphaType, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { clamp, fract, hash01, lerp } from '@/kit/numbers/random';
import { imageOf } from './pixels';

const chance = (x: number, y: number) => fract(Math.sin(127.1 * x + 311.7 * y) * 43758.5453);
const ease = (t: number) => t * t * (3 - 2 * t);

/** Soft chance on a plane, from 0 to 1. */
export function noise(x: number, y: number) {
  const [i, j] = [Math.floor(x), Math.floor(y)];
  const [u, v] = [ease(x - i), ease(y - j)];
  return lerp(lerp(chance(i, j), chance(i + 1, j), u), lerp(chance(i, j + 1), chance(i + 1, j + 1), u), v);
}

export const cloud = (x: number, y: number) =>
  0.52 * noise(x, y) + 0.27 * noise(2.1 * x + 5, 2.1 * y) + 0.14 * noise(4.3 * x, 4.3 * y + 9) + 0.07 * noise(8.9 * x + 3, 8.9 * y);

/** Red, green and blue from 0 to 255, and how much of them. */
export type Haze = readonly [number, number, number, number];

/** An image whose every pixel is worked out, from its place between 0 and 1. A little unevenness hides the steps between its shades. */
export function hazeImage(columns: number, rows: number, colour: (u: number, v: number) => Haze): SkImage {
  const bytes = new Uint8Array(4 * columns * rows);
  for (let i = 0; i < columns * rows; i++) {
    const [r, g, b, a] = colour((i % columns) / (columns - 1), Math.floor(i / columns) / (rows - 1));
    bytes.set(
      [r * a, g * a, b * a, 255 * a].map((part) => clamp(part + hash01(i) - 0.5, 0, 255)),
      4 * i,
    );
  }
  return imageOf(bytes, columns, rows, AlphaType.Premul);
}

/** Haze has no edges, so a few pixels of it are enough: stretched over a sky they are as soft as the real thing. */
export function drawHaze(
  canvas: SkCanvas,
  [x, y, width, height]: readonly [number, number, number, number],
  colour: (u: number, v: number) => Haze,
) {
  const [columns, rows] = [240, Math.max(32, Math.round((240 * height) / width))];
  const place = Skia.XYWHRect(x, y, width, height);
  const whole = Skia.XYWHRect(0, 0, columns, rows);
  canvas.drawImageRectOptions(hazeImage(columns, rows, colour), whole, place, FilterMode.Linear, MipmapMode.None, newPaint());
}
