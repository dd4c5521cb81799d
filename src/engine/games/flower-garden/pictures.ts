import { newPaint } from '@/kit/canvas/brush';
import { newSurface } from '@/kit/canvas/surface';
import { toAddress } from '../../shared/strokes/address';
import type { GardenArt } from './art';
import { bloomValues } from './bloom';
import { readFlower } from './kept';
import { leanIn } from './meadow';

/** Half as wide as a head in a small bouquet of 100 by 120 points. */
const HEAD = 19;

/** A bouquet as the address of an image, so many pixels wide. */
export function bouquetPicture(flowers: readonly number[][], { effect, stalk, ribbon }: GardenArt, width = 100) {
  const surface = newSurface(width, 1.2 * width);
  if (!surface) return '';
  const canvas = surface.getCanvas();
  canvas.scale(width / 100, width / 100);
  canvas.translate(50, 92);
  const all = flowers.flatMap((numbers) => readFlower(numbers) ?? []);
  const places = all.map((_, n) => {
    const lean = leanIn(all.length, n);
    const long = 44 + 15 * (n % 3);
    return { x: Math.max(-31, Math.min(31, long * Math.sin(lean))), y: -long * Math.cos(lean), lean };
  });
  for (const { x, y, lean } of places) canvas.drawLine(-10 * Math.sin(lean), 22, x, y, stalk);
  const paint = newPaint();
  all.forEach(({ genes }, n) => {
    const { x, y } = places[n];
    const shader = effect.makeShader(bloomValues(genes, 1, 0.3 + 1.05 * genes.cup, 0, x, y, HEAD, 100 / width, 0));
    paint.setShader(shader);
    canvas.drawRect({ x: x - 1.12 * HEAD, y: y - 1.12 * HEAD, width: 2.24 * HEAD, height: 2.24 * HEAD }, paint);
    shader.dispose();
  });
  canvas.drawLine(-7, 1, 7, 1, ribbon);
  surface.flush();
  const address = toAddress(surface.makeImageSnapshot());
  surface.dispose();
  return address;
}
