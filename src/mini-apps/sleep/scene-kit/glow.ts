import { BlendMode } from '@shopify/react-native-skia';
import type { Ink } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';

/**
 * A small lamp in the dark, for `drawLight`: a bright core, and a shine around it that lights what lies below. The core takes a sixth
 * of the radius. It looks like a disc and its blurred copy, and costs neither a blur nor a layer.
 */
export const newGlow = (ink: Ink) =>
  softLight(
    ink,
    [
      [0, ink],
      [0.12, ink, 0.9],
      [0.25, ink, 0.32],
      [0.55, ink, 0.09],
      [1, ink, 0],
    ],
    BlendMode.Plus,
  );
