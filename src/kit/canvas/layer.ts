import { Skia, type SkSurface } from '@shopify/react-native-skia';

/**
 * A surface for the thread that draws. The graphics card paints on it, as shaders want; so its images can be drawn only by that thread, and
 * not into a picture that is kept.
 */
export function newLayer(width: number, height: number): SkSurface | null {
  'worklet';
  return Skia.Surface.MakeOffscreen(width, height);
}

/** One for a single picture that a shader paints. */
export const newPlate = newLayer;
