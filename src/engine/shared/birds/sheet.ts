import { type SkHostRect, Skia } from '@shopify/react-native-skia';
import type { Colour } from '@/kit/numbers/colour';

/** Small round birds, and what they like to live under: red, gold, green, blue, violet, teal. */
export const TINTS: readonly Colour[] = [
  [232, 104, 82],
  [238, 180, 76],
  [92, 172, 128],
  [78, 134, 212],
  [168, 118, 206],
  [70, 166, 178],
];

/** Birds from the front: awake, eyes shut, singing, and wings spread. Their feet are at `x`, `y`; one is 100 pixels wide. */
export const BIRD = { width: 128, height: 132, x: 64, y: 118, detail: 112 };
export const POSES = 4;
export const cutBirds = (): SkHostRect[][] =>
  TINTS.map((_, tint) =>
    Array.from({ length: POSES }, (_none, pose) => Skia.XYWHRect(pose * BIRD.width, tint * BIRD.height, BIRD.width, BIRD.height)),
  );
