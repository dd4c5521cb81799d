import { type SkImage, Skia, type SkSurface } from '@shopify/react-native-skia';

/** Where the thread that draws works a picture out again and again, on the graphics card. */
export function newPool(width: number, height: number): SkSurface | null {
  'worklet';
  return Skia.Surface.MakeOffscreen(width, height);
}

/** What a canvas can draw of a picture that was just worked out: on a phone, the same. */
export function seenIn(_pool: SkSurface, picture: SkImage): SkImage {
  'worklet';
  return picture;
}
