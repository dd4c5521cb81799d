import { ImageFormat, type SkImage } from '@shopify/react-native-skia';

/** A picture as an address that `Shelf` and `Shared` can show: a JPEG of that quality, or else a PNG. The picture itself is let go. */
export function toAddress(image: SkImage, quality?: number) {
  const base64 = quality ? image.encodeToBase64(ImageFormat.JPEG, quality) : image.encodeToBase64();
  image.dispose();
  return `data:image/${quality ? 'jpeg' : 'png'};base64,${base64}`;
}
