import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, evenly, fill, inside, line, lit, oval, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Leaf } from './wind';

/** A maple seed: its nut is at 0, 0, its wing one unit long. */
const WING = shape('M-0.06 -0.06 C0.2 -0.3 0.78 -0.36 0.98 -0.14 C1.06 0.06 0.5 0.16 0 0.1Z');

export const paintMapleSeed = () =>
  paintStill(
    [-0.3, -0.5, 1.5, 0.9],
    (canvas) => {
      canvas.drawPath(WING, fill('#20382A', 0.25, 0.04));
      inside(canvas, WING, () => {
        canvas.drawPaint(across([0, -0.3], [0.3, 0.2], evenly(['#FBD9A0', '#EDA95C', '#C97A34'])));
        for (let n = 0; n < 9; n++)
          canvas.drawPath(shape(`M0 -0.04 Q0.4 ${-0.24 + 0.03 * n} ${0.5 + 0.08 * n} ${-0.36 + 0.07 * n}`), line('#8A4F20', 0.016, 0.75));
        canvas.drawPath(WING, line('#FFE0AE', 0.05, 0.5, 0.02));
      });
      canvas.drawOval(oval(-0.05, 0.02, 0.17, 0.13), lit(-0.1, -0.03, 0.2, ['#E9B06A', '#B8742F', '#7E4A1E']));
    },
    150,
  );

/** It turns around its nut; what turns quickly is seen several times. */
export function drawMapleSeed(canvas: SkCanvas, seed: Still, { heads, whirl, does, turn }: Leaf, size: number, paint: SkPaint) {
  'worklet';
  const long = 1.7 * size;
  if (does !== 'falls') {
    canvas.save();
    canvas.rotate(does === 'lies' ? 6 : 62 + 40 * turn, 0, 0);
    canvas.scale(long, long);
    drawStill(canvas, seed, paint);
    canvas.restore();
    return;
  }
  const ghosts = Math.min(5, 1 + Math.floor(Math.abs(whirl) / 5));
  for (let n = ghosts - 1; n >= 0; n--) {
    const at = heads - 0.34 * n * Math.sign(whirl);
    paint.setAlphaf(n ? 0.5 - 0.09 * n : 1);
    canvas.save();
    canvas.rotate((turn * 180) / Math.PI, 0, 0);
    canvas.skew(0, 0.34 * Math.sin(at) * Math.sign(Math.cos(at) || 1));
    canvas.scale(long * (Math.abs(Math.cos(at)) < 0.12 ? 0.12 : Math.cos(at)), 0.8 * long);
    drawStill(canvas, seed, paint);
    canvas.restore();
  }
  paint.setAlphaf(1);
}

const DROP = shape('M-1 0 A1 0.92 0 1 0 1 0 A1 0.92 0 1 0 -1 0Z');

/** A drop of dew, and in it the whole wood upside down. */
export const paintDew = () =>
  paintStill(
    [-1.2, -1.2, 2.4, 2.4],
    (canvas) => {
      canvas.drawOval(oval(0.08, 0.14, 1, 0.92), fill('#5A2A12', 0.4, 0.08));
      inside(canvas, DROP, () => {
        canvas.drawPaint(across([0, -1], [0, 1], evenly(['#5F7F5C', '#A9CBA2', '#F1FAE6'])));
        for (const [x, wide] of [
          [-0.62, 0.1],
          [-0.22, 0.16],
          [0.24, 0.13],
          [0.64, 0.09],
        ])
          canvas.drawPath(shape(`M${x} -0.7 Q${1.5 * x} 0 ${0.8 * x} 0.9`), line('#FBF3E4', wide, 0.95));
        canvas.drawOval(oval(0, 0.95, 0.9, 0.36), fill('#E2793A', 0.9, 0.05));
        canvas.drawPath(DROP, line('#FFFFFF', 0.1, 0.6, 0.05));
      });
      canvas.drawOval(oval(-0.38, -0.42, 0.2, 0.13), fill('#FFFFFF', 0.95, 0.03));
    },
    60,
  );

export function drawDew(canvas: SkCanvas, dew: Still, { turn }: Leaf, at: number, paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(at * Math.cos(turn), at * Math.sin(turn) * 0.7 - 9);
  canvas.scale(15, 15);
  drawStill(canvas, dew, paint);
  canvas.restore();
}
