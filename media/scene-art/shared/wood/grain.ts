import { readFileSync } from 'node:fs';
import { BlendMode, type SkImage, Skia } from '@shopify/react-native-skia';
import { paintImage } from '@/kit/canvas/paint';

/** Its sides fit each other, so it can be repeated without a seam. */
export const GRAIN_SIZE = 1024;

/** The texture that all wood and clay read: rings in red, fibres in green, clouds in blue. It comes as three grey pictures. */
export const readGrain = (layers: SkImage) =>
  paintImage(GRAIN_SIZE, GRAIN_SIZE, (canvas) => {
    canvas.drawColor(Skia.Color('black'));
    const paint = Skia.Paint();
    paint.setBlendMode(BlendMode.Plus);
    [0, 1, 2].forEach((layer) => {
      const only = Array.from({ length: 20 }, (_, at) => (at === 6 * layer || at === 18 ? 1 : 0));
      paint.setColorFilter(Skia.ColorFilter.MakeMatrix(only));
      canvas.drawImage(layers, 0, -layer * GRAIN_SIZE, paint);
    });
  });

/** The grain from its file. */
export function loadGrain() {
  const file = readFileSync(require.resolve('./wood-and-clay.webp'));
  const layers = Skia.Image.MakeImageFromEncoded(Skia.Data.fromBytes(new Uint8Array(file)));
  if (!layers) throw new Error('The grain cannot be read');
  return readGrain(layers);
}
