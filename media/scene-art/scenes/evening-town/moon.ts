import type { SkCanvas } from '@shopify/react-native-skia';
import { around, inside, shape } from '@/kit/canvas/brush';
import { clamp } from '@/kit/numbers/random';
import { cloud, drawHaze } from '../../noise';

/** Its seas: their places on the disc, their radii, and how dark they are. */
const SEAS = [
  [-0.3, 0.2, 0.2, 0.35],
  [0.35, -0.25, 0.13, 0.3],
  [0.2, 0.45, 0.09, 0.3],
];

/** Its disc has a radius of 1, around (0, 0). */
export function paintMoon(canvas: SkCanvas) {
  const cream = around([-0.3, -0.3], 1.4, [
    [0, '#FFFCF0'],
    [0.55, '#F6EAC9'],
    [1, '#D6C49E'],
  ]);
  canvas.drawCircle(0, 0, 1, cream);
  inside(canvas, shape('M-1 0A1 1 0 0 1 1 0A1 1 0 0 1 -1 0Z'), () =>
    drawHaze(canvas, [-1, -1, 2, 2], (u, v) => {
      const [x, y] = [2 * u - 1, 2 * v - 1];
      const sea = SEAS.reduce(
        (sum, [sx, sy, r, much]) => sum + 2.6 * much * Math.exp(-0.7 * (((x - sx) / r) ** 2 + ((y - sy) / r) ** 2)),
        0,
      );
      const torn = cloud(2.9 * x + 4, 2.9 * y + 1) - 0.5;
      return [133, 117, 99, 0.36 * clamp((sea + 2.3 * torn - 0.2) * 1.5, 0, 1)];
    }),
  );
}
