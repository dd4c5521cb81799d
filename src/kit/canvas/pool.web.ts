import { type SkImage, Skia, type SkSurface } from '@shopify/react-native-skia';
import type { Image } from 'canvaskit-wasm';
import { wrapSurface } from './surface';

/** Milliseconds after which no canvas draws a picture any more that was let go. */
const FADED = 1000;

const canvases = new WeakMap<SkSurface, OffscreenCanvas>();

/** As on a phone, but on a canvas of its own: what is drawn there can be handed over without waiting for its pixels. */
export function newPool(width: number, height: number): SkSurface | null {
  const canvas = new OffscreenCanvas(width, height);
  const surface = CanvasKit.MakeWebGLCanvasSurface(canvas);
  if (!surface) return null;
  const pool = wrapSurface(surface);
  canvases.set(pool, canvas);
  return pool;
}

/** Browsers share no pictures between canvases. */
export function seenIn(pool: SkSurface, picture: SkImage): SkImage {
  pool.flush(); // `picture` is copied only now, and what is handed over is gone
  const bitmap = canvases.get(pool)?.transferToImageBitmap();
  if (!bitmap) return picture;
  const seen = Skia.Image.MakeImageFromNativeBuffer(bitmap as never) as SkImage & { ref: Image };
  // The library takes it for one whose colours still have to be multiplied by its alpha: that would be another shader than for a kept picture.
  seen.ref.delete();
  seen.ref = CanvasKit.MakeLazyImageFromTextureSource(bitmap, undefined, true);
  const dispose = seen.dispose.bind(seen);
  seen.dispose = () => {
    dispose();
    setTimeout(() => bitmap.close(), FADED);
  };
  return seen;
}
