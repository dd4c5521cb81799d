import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { HOMES, homeSize, MEADOW } from '@/engine/games/stack-tower/sheet';
import { around, fill, newPaint } from '@/kit/canvas/brush';

/** What little colour there is at night runs together. */
const BLUE = [...[0.24, 0.06, 0, 0, 0.01], ...[0.056, 0.314, 0, 0, 0.01], ...[0.05, 0.225, 0.225, 0, 0.03], ...[0, 0, 0, 1, 0]];
const LAMP = '#FFCF7A';

/** The same land in blue light. */
export const atNight = (draw: (canvas: SkCanvas) => void) => (canvas: SkCanvas) => {
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix(BLUE));
  canvas.saveLayer(paint);
  draw(canvas);
  canvas.restore();
};

/** Somebody is still up in the cottages. */
export function lightHomes(canvas: SkCanvas) {
  canvas.translate(0, -MEADOW[1]);
  for (const { x, y } of HOMES) {
    const size = homeSize(y);
    const [middle, high] = [x + 0.6 * size, y - 0.25 * size];
    const glow = around([middle, high], 1.5 * size, [
      [0, LAMP, 0.4],
      [1, LAMP, 0],
    ]);
    canvas.drawCircle(middle, high, 1.5 * size, glow);
    canvas.drawRect({ x: x + 0.5 * size, y: y - 0.36 * size, width: 0.18 * size, height: 0.17 * size }, fill(LAMP));
  }
}
