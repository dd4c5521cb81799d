import { type SkImage, Skia, type SkSurface } from '@shopify/react-native-skia';
import type { GrDirectContext } from 'canvaskit-wasm';
import { newSurface, wrapSurface } from './surface';

/** What is drawn on again and again stays where the canvas can take it from at once. */
export const newLayer = newSurface;

/** All plates share one: a browser allows only a few. */
const newCard = () => CanvasKit.MakeWebGLContext(CanvasKit.GetWebGLContext(new OffscreenCanvas(1, 1)));
let card: GrDirectContext | null | undefined;

/** Without the graphics card a shader takes a hundred times as long. What lies there can't be drawn by any other canvas, so it is copied. */
export function newPlate(width: number, height: number): SkSurface | null {
  if (card === undefined) card = globalThis.OffscreenCanvas ? newCard() : null;
  const own = card && CanvasKit.MakeRenderTarget(card, width, height);
  if (!own) return Skia.Surface.Make(width, height);
  own.getCanvas().clear(CanvasKit.TRANSPARENT);
  const plate = wrapSurface(own);
  const snapshot = plate.makeImageSnapshot.bind(plate);
  plate.makeImageSnapshot = (...bounds) => {
    const there = snapshot(...bounds);
    const copy = there.makeNonTextureImage() as SkImage;
    there.dispose();
    return copy;
  };
  return plate;
}
