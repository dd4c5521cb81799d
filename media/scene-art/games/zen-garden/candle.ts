import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BOWL_RADIUS } from '@/engine/games/zen-garden/pictures';
import { around, fill, line, shape } from '@/kit/canvas/brush';

const FLAME = shape('M0 3.4 C-4.4 3 -4.6 -2 -2.2 -5.6 C-1 -7.6 0.4 -9.4 0.8 -12.4 C3 -8.6 5 -5 4.6 -0.8 C4.3 2 2.4 3.4 0 3.4Z');

/** A candle in a glazed bowl, seen from above. */
export function candle(canvas: SkCanvas, lit: boolean) {
  const r = BOWL_RADIUS;
  const glaze = around([-9, -10], 1.7 * r, [
    [0, lit ? '#A8987A' : '#F4F8F0'],
    [0.5, lit ? '#7C7A62' : '#C3D6C8'],
    [1, lit ? '#3F4A42' : '#7E9A8C'],
  ]);
  canvas.drawCircle(0, 0, r, glaze);
  canvas.drawArc(Skia.XYWHRect(1.2 - r, 1.2 - r, 2 * r - 2.4, 2 * r - 2.4), 170, 110, false, line('#FFFFFF', 1.6, lit ? 0.5 : 0.85, 0.5));
  canvas.drawCircle(0, 0, r - 4.6, fill(lit ? '#7A4A22' : '#55705F', 0.9));
  const wax = lit
    ? around([0, -1], r - 5, [
        [0, '#FFF6D2'],
        [0.4, '#FFE09A'],
        [0.8, '#F5B25C'],
        [1, '#D98A3E'],
      ])
    : around([4, 5], r, [
        [0, '#FFFBEF'],
        [0.6, '#F6EBD2'],
        [1, '#DCCBA8'],
      ]);
  canvas.drawCircle(0.7, 1, r - 6.2, wax);
  canvas.drawCircle(0.4, 0.6, 7.6, line(lit ? '#FFF3C8' : '#C9B68E', 1, 0.7, 0.6));
  if (!lit) {
    canvas.drawLine(1.6, 2, 3.4, 4.6, line('#8A7448', 2.4, 0.3, 1));
    canvas.drawLine(0, 1, 1.6, -3.6, line('#4A3424', 2));
    return;
  }
  // From above a flame is more light than shape: it leans a little, and shines on the rim around it.
  canvas.drawCircle(1, 3, 6, fill('#C8701E', 0.45, 3));
  canvas.drawCircle(0, -1, 13, fill('#FFE9A0', 0.85, 5));
  canvas.save();
  canvas.translate(-0.6, 3.4);
  canvas.rotate(-16, 0, 0);
  canvas.scale(1.25, 1.15);
  canvas.drawPath(FLAME, fill('#FFB648', 0.8, 2));
  canvas.scale(0.72, 0.82);
  canvas.drawPath(FLAME, fill('#FFFDF0', 1, 1.1));
  canvas.restore();
  canvas.drawCircle(0, 0, r - 1.5, line('#FFC873', 3, 0.5, 2));
}
