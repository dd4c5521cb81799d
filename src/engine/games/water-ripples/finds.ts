import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line, onto, oval, shape } from '@/kit/canvas/brush';

/** What somebody has left in a bowl overnight. */
export const FINDS = ['cherries', 'feather', 'marble', 'snail', 'button', 'acorn'] as const;
type Find = (typeof FINDS)[number];

const shine = (canvas: SkCanvas, x: number, y: number, size: number, opacity = 0.85) =>
  canvas.drawOval(oval(x, y, size, 0.7 * size), fill('#FFFFFF', opacity, 0.25 * size));

const ball = (canvas: SkCanvas, x: number, y: number, radius: number, [light, middle, dark]: readonly [string, string, string]) => {
  canvas.drawCircle(x + 0.08, y + 0.12, radius, fill('#0A2A30', 0.35, 0.07));
  canvas.drawCircle(
    x,
    y,
    radius,
    around([x - 0.4 * radius, y - 0.45 * radius], 1.6 * radius, [
      [0, light],
      [0.45, middle],
      [1, dark],
    ]),
  );
};

const DRAW: Record<Find, (canvas: SkCanvas) => void> = {
  cherries(canvas) {
    canvas.drawPath(shape('M -0.3 0.25 C -0.2 -0.3 0 -0.6 0.3 -0.8 M 0.38 0.3 C 0.42 -0.1 0.4 -0.5 0.3 -0.8'), line('#5E7A3C', 0.07));
    for (const [x, y] of [
      [-0.32, 0.35],
      [0.4, 0.42],
    ]) {
      ball(canvas, x, y, 0.34, ['#F2777A', '#C22F45', '#6E1229']);
      shine(canvas, x - 0.12, y - 0.14, 0.08);
    }
  },
  feather(canvas) {
    const vane = 'M -0.75 0.7 C -0.7 -0.1 0 -0.75 0.75 -0.8 C 0.75 -0.1 0.1 0.55 -0.75 0.7 Z';
    canvas.translate(0.07, 0.1);
    canvas.drawPath(shape(vane), fill('#0A2A30', 0.3, 0.06));
    canvas.translate(-0.07, -0.1);
    canvas.drawPath(
      shape(vane),
      around([0.5, -0.6], 1.6, [
        [0, '#3F6FA8'],
        [0.35, '#7FB1D8'],
        [0.6, '#F5F7F2'],
        [1, '#D8E2E4'],
      ]),
    );
    for (let n = 0; n < 7; n++) {
      const at = -0.45 + 0.17 * n;
      canvas.drawLine(at, -at * 0.95, at + 0.22, -at * 0.95 + 0.05, line('#35587C', 0.02, 0.4));
    }
    canvas.drawPath(shape('M -0.9 0.85 C -0.4 0.3 0.2 -0.3 0.72 -0.76'), line('#FFFFFF', 0.05, 0.9));
  },
  marble(canvas) {
    ball(canvas, 0, 0.05, 0.56, ['#F7FDFF', '#9CD8D6', '#2C6D80']);
    canvas.drawPath(shape('M -0.28 0.3 C -0.3 -0.2 0.3 0.3 0.25 -0.25 C 0.5 0.2 -0.1 0.1 -0.28 0.3 Z'), fill('#E58A3C', 0.9, 0.02));
    shine(canvas, -0.2, -0.2, 0.13);
  },
  snail(canvas) {
    const body = 'M -0.85 0.5 C -0.9 0.2 -0.75 0.05 -0.62 0.1 C -0.45 0.2 -0.5 0.35 -0.1 0.4 L 0.8 0.5 C 0.5 0.66 -0.6 0.66 -0.85 0.5 Z';
    canvas.drawPath(shape(body), fill('#D9B88C'));
    canvas.drawPath(shape('M -0.78 0.12 L -0.92 -0.18 M -0.66 0.1 L -0.62 -0.22'), line('#D9B88C', 0.06));
    ball(canvas, 0.12, 0.02, 0.46, ['#FBE3C0', '#CF8F5A', '#7C4630']);
    canvas.drawPath(
      shape('M 0.5 0.15 C 0.5 -0.35 -0.2 -0.4 -0.2 0.05 C -0.2 0.35 0.3 0.35 0.3 0.05 C 0.3 -0.12 0.05 -0.12 0.05 0.05'),
      line('#6E3B28', 0.06, 0.75),
    );
  },
  button(canvas) {
    ball(canvas, 0, 0, 0.55, ['#FFF3DC', '#EBC892', '#A77B4A']);
    canvas.drawCircle(0, 0, 0.38, line('#A77B4A', 0.05, 0.6));
    for (const x of [-0.12, 0.12]) for (const y of [-0.12, 0.12]) canvas.drawCircle(x, y, 0.06, fill('#5C3B22'));
  },
  acorn(canvas) {
    canvas.rotate(28, 0, 0);
    const nut = 'M -0.36 -0.1 C -0.4 0.4 -0.1 0.6 0 0.82 C 0.1 0.6 0.4 0.4 0.36 -0.1 Z';
    canvas.drawPath(shape(nut), fill('#C58B45'));
    canvas.drawPath(shape(nut), onto(fill('#F3CD86', 0.8, 0.1)));
    canvas.drawPath(shape('M 0.1 -0.1 C 0.2 0.4 0.05 0.6 0 0.82 C 0.1 0.6 0.4 0.4 0.36 -0.1 Z'), fill('#7E5024', 0.6, 0.05));
    canvas.drawPath(shape('M -0.46 -0.08 C -0.46 -0.5 0.46 -0.5 0.46 -0.08 C 0.2 0.04 -0.2 0.04 -0.46 -0.08 Z'), fill('#6F5334'));
    canvas.drawLine(0, -0.38, 0.05, -0.66, line('#6F5334', 0.1));
    shine(canvas, -0.14, 0.2, 0.08, 0.7);
  },
};

/** A find of about 1 around 0, 0, lit from the upper left. */
export const paintFind = (canvas: SkCanvas, find: Find) => DRAW[find](canvas);
