import type { SkImage, SkSurface } from '@shopify/react-native-skia';

/** Where the thread that draws works a picture out again and again: on a phone, a layer like any other. */
export { newLayer as newPool } from './layer';

/** What a canvas can draw of a picture that was just worked out: on a phone, the same. */
export function seenIn(_pool: SkSurface, picture: SkImage): SkImage {
  'worklet';
  return picture;
}
