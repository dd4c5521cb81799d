import { type SkImage, Skia, type SkSurface } from '@shopify/react-native-skia';
import { COLS, ROWS } from './sheet';

/** Where the thread that draws works the water out: three parts of a sheet beside each other. */
export function newPool(): SkSurface | null {
  'worklet';
  return Skia.Surface.MakeOffscreen(3 * COLS, ROWS);
}

/** What a canvas can draw of a sheet that was just worked out: on a phone, the same. */
export function seenIn(_pool: SkSurface, sheet: SkImage): SkImage {
  'worklet';
  return sheet;
}
