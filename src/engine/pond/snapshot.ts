import { ImageFormat, Skia } from '@shopify/react-native-skia';
import { drawPond, type PondArt } from './art';
import type { Pond } from './sim';

/** Pixels for each point: the water is soft, so a small picture is enough. */
const SCALE = 0.75;

/** A picture of the water as base64 JPEG. */
export function snapshotPond(pond: Pond, art: PondArt) {
  const surface = Skia.Surface.Make(Math.round(pond.width * SCALE), Math.round(pond.height * SCALE));
  if (!surface) return;
  const canvas = surface.getCanvas();
  canvas.scale(SCALE, SCALE);
  drawPond(canvas, pond, undefined, art);
  surface.flush();
  const image = surface.makeImageSnapshot();
  const jpeg = image.encodeToBase64(ImageFormat.JPEG, 80);
  image.dispose();
  surface.dispose();
  return jpeg;
}
