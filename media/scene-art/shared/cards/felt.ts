import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';

/** Pixels of the tile, each way. */
export const FELT = 288;

/** Soft strokes where it was brushed, worn patches, and a fine nap: each one covers a part of those before it. */
const NOISES = [
  { across: 0.035, down: 0.17, part: 1, seed: 7 },
  { across: 0.02, down: 0.035, part: 0.526, seed: 3 },
  { across: 0.24, down: 0.7, part: 0.44, seed: 5 },
];

/** A tile that repeats, in greys: in soft light the middle one leaves a cloth as it is. */
export function paintFelt(canvas: SkCanvas) {
  const paint = newPaint();
  for (const { across, down, part, seed } of NOISES) {
    paint.setShader(Skia.Shader.MakeFractalNoise(across, down, 2, seed, FELT, FELT));
    // One channel as grey, with contrast.
    const grey = [2.4, 0, 0, 0, -0.7];
    paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...grey, ...grey, ...grey, 0, 0, 0, 0, part]));
    canvas.drawPaint(paint);
  }
}
