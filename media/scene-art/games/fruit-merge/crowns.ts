import type { SkCanvas } from '@shopify/react-native-skia';
import { across, fill, line, shape } from '@/kit/canvas/brush';

/** What a fruit has at its top, in radii, from where it grows. */
export const CROWNS: readonly ((canvas: SkCanvas) => void)[] = [
  (canvas) => star(canvas, 6, 0.3, '#6b4226', '#3b2015'),
  (canvas) => stalk(canvas, 'M0 0.02C0.02 -0.3 0.1 -0.62 0.36 -0.92', 0.1, '#8fae4c', '#4d6b28', 0.17),
  (canvas) => stalk(canvas, 'M0 0.03C-0.01 -0.1 0.02 -0.2 0.08 -0.3', 0.1, '#8a7044', '#4c3720'),
  (canvas) => {
    leaf(canvas, 0.02, -0.02, 0.78, -28, '#a5cf72', '#4f8a3e');
    stalk(canvas, 'M0 0.04C-0.01 -0.06 -0.02 -0.14 -0.05 -0.22', 0.12, '#8a6238', '#4a2c1c');
  },
  (canvas) => {
    leaf(canvas, 0, 0.01, 0.5, 158, '#a9b978', '#66794a');
    stalk(canvas, 'M0 0.04C0.02 -0.05 0.03 -0.1 0.07 -0.17', 0.11, '#7d5a34', '#3f2818');
  },
  (canvas) => star(canvas, 5, 0.13, '#8f9a4e', '#4f5a2a'),
  (canvas) => {
    star(canvas, 9, 0.16, '#c9c08a', '#77744a');
    stalk(canvas, 'M0 0.02C0 -0.04 0.02 -0.1 0.07 -0.15', 0.11, '#b9b57a', '#666a3c', 0.13);
  },
  (canvas) => {
    star(canvas, 5, 0.2, '#8b8a45', '#4d5426');
    stalk(canvas, 'M0 0.04C-0.02 -0.08 0 -0.17 0.1 -0.25', 0.15, '#9a9452', '#4c5128', 0.17);
  },
];

/** A stalk with its shadow on the skin, a dark side, a lit side, and a knob where it hung on the twig. */
function stalk(canvas: SkCanvas, svg: string, width: number, lit: string, dark: string, knob = 0) {
  const path = shape(svg);
  canvas.save();
  canvas.translate(0.05, 0.07);
  canvas.drawPath(shape('M0 0L0.1 0.03'), line('#1E080E', 1.3 * width, 0.5, 0.04));
  canvas.restore();
  canvas.drawPath(path, line(dark, width));
  const end = path.getLastPt();
  if (knob) canvas.drawCircle(end.x, end.y, knob / 2, fill(dark));
  canvas.translate(-0.16 * width, -0.08 * width);
  canvas.drawPath(path, line(lit, 0.5 * width));
  if (knob) canvas.drawCircle(end.x, end.y, knob / 3.2, fill(lit));
  canvas.translate(-0.1 * width, -0.05 * width);
  canvas.drawPath(path, line('#FFFADC', 0.14 * width, 0.4));
  canvas.translate(0.26 * width, 0.13 * width);
  canvas.drawPath(path, line('#1E1408', 0.09 * width, 0.3));
}

/** A dry little star: what is left of the flower, or of where it hung. */
function star(canvas: SkCanvas, points: number, size: number, lit: string, dark: string) {
  const rays = Array.from({ length: points }, (_, at) => {
    const turn = ((at + 0.2) / points) * 2 * Math.PI;
    const reach = size * (0.85 + 0.3 * ((at * 0.618) % 1));
    const side = (0.5 * Math.PI) / points;
    const [x, y] = [reach * Math.cos(turn), 0.62 * reach * Math.sin(turn)];
    const [ax, ay, bx, by] = [turn - side, turn + side].flatMap((a) => [0.5 * size * Math.cos(a), 0.31 * size * Math.sin(a)]);
    return `M0 0L${ax} ${ay}L${x} ${y}L${bx} ${by}Z`;
  }).join('');
  canvas.save();
  canvas.translate(0.15 * size, 0.2 * size);
  canvas.drawPath(shape(rays), fill('#1E080E', 0.5, 0.12 * size));
  canvas.restore();
  canvas.drawPath(shape(rays), fill(dark));
  canvas.scale(0.8, 0.8);
  canvas.drawPath(shape(rays), fill(lit));
  canvas.scale(1.25, 1.25);
  canvas.drawCircle(0, 0, 0.2 * size, fill(dark));
}

/** A leaf, bent a little along its middle: one half looks at the light, the other away from it. */
function leaf(canvas: SkCanvas, x: number, y: number, length: number, turn: number, lit: string, dark: string) {
  const whole = shape('M0 0C0.16 -0.3 0.58 -0.36 1 -0.06C0.74 0.24 0.26 0.3 0 0Z');
  const lay = (down: number) => {
    canvas.translate(x + 0.5 * down, y + down);
    canvas.rotate(turn, 0, 0);
    canvas.scale(length, length);
  };
  canvas.save();
  lay(0.07);
  canvas.drawPath(whole, fill('#280A14', 0.4, 0.06));
  canvas.restore();
  canvas.save();
  lay(0);
  const green = across(
    [0.35, -0.3],
    [0.5, 0.3],
    [
      [0, lit],
      [0.4, lit],
      [1, dark],
    ],
  );
  canvas.drawPath(whole, green);
  canvas.drawPath(shape('M0 0C0.3 -0.06 0.62 -0.1 0.98 -0.06C0.74 0.24 0.26 0.3 0 0Z'), fill('#184628', 0.26));
  const veins =
    'M0 0C0.3 -0.06 0.62 -0.1 0.96 -0.06M0.2 -0.04L0.36 -0.2M0.4 -0.07L0.58 -0.22M0.6 -0.09L0.76 -0.17M0.22 -0.04L0.42 0.13M0.44 -0.07L0.64 0.08M0.64 -0.09L0.8 0.01';
  canvas.drawPath(shape(veins), line('#ECFAC8', 0.022, 0.5));
  canvas.restore();
}
