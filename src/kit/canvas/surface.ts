import { Skia, type SkSurface } from '@shopify/react-native-skia';
import type { Surface } from 'canvaskit-wasm';
import { Platform } from 'react-native';

/**
 * A surface to paint on, off the screen; its size is in pixels. In a browser the library's own keeps colours apart from their opacity,
 * and most things take ten times as long to paint on it.
 */
export function newSurface(width: number, height: number): SkSurface | null {
  if (Platform.OS !== 'web') return Skia.Surface.Make(width, height);
  const { AlphaType, ColorSpace, ColorType } = CanvasKit;
  const format = { width, height, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul, colorSpace: ColorSpace.SRGB };
  const pixels = CanvasKit.Malloc(Uint8Array, 4 * width * height);
  const own = CanvasKit.MakeRasterDirectSurface(format, pixels, 4 * width);
  if (!own) {
    CanvasKit.Free(pixels);
    return null;
  }
  own.getCanvas().clear(CanvasKit.TRANSPARENT);
  own.dispose = () => {
    own.delete();
    CanvasKit.Free(pixels);
  };
  return wrapSurface(own);
}

/** A browser's surface as one of the library, which makes only its own. */
export function wrapSurface(own: Surface): SkSurface {
  const surface = Skia.Surface.Make(1, 1) as SkSurface & { ref: Surface };
  surface.ref.dispose();
  surface.ref = own;
  return surface;
}
