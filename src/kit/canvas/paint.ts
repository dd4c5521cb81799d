import { AlphaType, loadData, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import type { Picture } from '../look/art';

/** An image of what is painted once and then drawn often. Its size is in pixels. */
export function paintImage(width: number, height: number, paint: (canvas: SkCanvas) => void) {
  const surface = Skia.Surface.Make(width, height);
  if (!surface) throw new Error('There is no surface to paint on');
  paint(surface.getCanvas());
  surface.flush();
  const image = surface.makeImageSnapshot();
  surface.dispose();
  return premultiplied(image);
}

/** Browsers keep the colours of a surface apart from their opacity: edges would get dark rims when the image is scaled or turned. */
export function premultiplied(image: SkImage) {
  const info = image.getImageInfo();
  if (info.alphaType !== AlphaType.Unpremul) return image;
  const format = { ...info, alphaType: AlphaType.Premul };
  const pixels = image.readPixels(0, 0, format) as Uint8Array | null;
  const converted = pixels && Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * info.width);
  if (!converted) return image;
  image.dispose();
  return converted;
}

/** The image of a picture that the app ships. It is decoded here, so that no frame has to wait for it. */
export async function loadImage(picture: Picture) {
  const image = await loadData(picture, (data) => Skia.Image.MakeImageFromEncoded(data));
  const decoded = image?.makeNonTextureImage();
  image?.dispose();
  if (!decoded) throw new Error('A picture of the app cannot be read');
  return decoded;
}
