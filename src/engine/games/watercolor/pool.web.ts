import { type SkImage, Skia, type SkSurface } from '@shopify/react-native-skia';
import type { Image } from 'canvaskit-wasm';
import { wrapSurface } from '@/kit/canvas/surface';
import { COLS, ROWS } from './sheet';

/** Milliseconds after which no canvas draws a picture any more that was let go. */
const FADED = 1000;

const canvases = new WeakMap<SkSurface, OffscreenCanvas>();

/** As on a phone, but on a canvas of its own: what is drawn there can be handed over without waiting for its pixels. */
export function newPool(): SkSurface | null {
  const canvas = new OffscreenCanvas(3 * COLS, ROWS);
  const surface = CanvasKit.MakeWebGLCanvasSurface(canvas);
  if (!surface) return null;
  const pool = wrapSurface(surface);
  canvases.set(pool, canvas);
  return pool;
}

/** Browsers share no pictures between canvases. */
export function seenIn(pool: SkSurface, sheet: SkImage): SkImage {
  pool.flush(); // `sheet` is copied only now, and what is handed over is gone
  const picture = canvases.get(pool)?.transferToImageBitmap();
  if (!picture) return sheet;
  const seen = Skia.Image.MakeImageFromNativeBuffer(picture as never) as SkImage & { ref: Image };
  // The library takes it for one whose colours still have to be multiplied by its alpha: that would be another shader than for a kept sheet.
  seen.ref.delete();
  seen.ref = CanvasKit.MakeLazyImageFromTextureSource(picture, undefined, true);
  const dispose = seen.dispose.bind(seen);
  seen.dispose = () => {
    dispose();
    setTimeout(() => picture.close(), FADED);
  };
  return seen;
}
