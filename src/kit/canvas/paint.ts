import { AlphaType, FilterMode, loadData, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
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

/**
 * A picture that is too fine for this phone glitters in a shader, and anywhere else it has to be looked up twice for each pixel. This
 * one is so many times as large, if that makes it smaller, and takes the place of the one that was given.
 */
export function fitTo(image: SkImage, detail: number) {
  if (detail >= 1) return { image, detail: 1 };
  const [width, height] = [image.width(), image.height()];
  const fitted = paintImage(Math.ceil(width * detail), Math.ceil(height * detail), (canvas) => {
    canvas.scale(detail, detail);
    const whole = Skia.XYWHRect(0, 0, width, height);
    canvas.drawImageRectOptions(image, whole, whole, FilterMode.Linear, MipmapMode.Linear);
  });
  image.dispose();
  return { image: fitted, detail };
}

/** The image of a picture that the app ships, or of a file by its address. It is decoded here, so that no frame has to wait for it. */
export async function loadImage(picture: Picture | string) {
  const image = await loadData(picture, (data) => Skia.Image.MakeImageFromEncoded(data));
  const decoded = image?.makeNonTextureImage();
  image?.dispose();
  if (!decoded) throw new Error('A picture of the app cannot be read');
  return decoded;
}
