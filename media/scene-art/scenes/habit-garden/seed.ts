import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line, onto, oval, type Point, placed, polygon } from '@/kit/canvas/brush';
import { paintLeaf, paintStalk } from './leaf';

/** Half in the soil, its shell just broken, and the first green finding its way up. */
export function paintSeed(canvas: SkCanvas, H: number) {
  const s = H;
  placed(canvas, [0, -0.0085 * s], -0.12, () => {
    const shell = oval(0, 0, 0.035 * s, 0.0225 * s);
    canvas.drawOval(
      shell,
      around([-0.012 * s, -0.012 * s], 0.052 * s, [
        [0, '#D3A577'],
        [0.35, '#B9875E'],
        [1, '#6B4228'],
      ]),
    );
    // Fine stripes from end to end, as on the skin of a bean.
    for (let i = -3; i <= 3; i++) {
      const stripe = Array.from({ length: 13 }, (_, k): Point => {
        const t = k / 6 - 1;
        return [0.0335 * s * t, 0.0068 * s * i * Math.sqrt(Math.max(0, 1 - t * t)) - 0.002 * s * (1 - t * t)];
      });
      canvas.drawPath(polygon(stripe, false), line(i % 2 ? '#7A4F31' : '#E8C79C', Math.max(0.3, 0.0018 * s), 0.35));
    }
    // Its skin has split where the shoot came out.
    const split: Point[] = [
      [-0.012 * s, -0.0185 * s],
      [-0.002 * s, -0.012 * s],
      [0.004 * s, -0.0085 * s],
      [0.009 * s, -0.0125 * s],
      [0.016 * s, -0.0185 * s],
    ];
    canvas.drawPath(polygon(split), fill('#3E2412', 0.9));
    canvas.drawPath(polygon(split, false), line('#F0D2AA', Math.max(0.35, 0.002 * s), 0.7));
    canvas.drawOval(oval(-0.018 * s, -0.009 * s, 0.008 * s, 0.003 * s), onto(fill('#FFF3DC', 0.7, 0.002 * s)));
  });
  paintStalk(canvas, [0.003 * s, -0.017 * s], [-0.003 * s, -0.046 * s], [0.012 * s, -0.047 * s], 0.0095 * s, ['#E9F2C4', '#A9DC84'], 0.9);
  for (const [turn, length] of [
    [0.25, 0.019],
    [0.85, 0.017],
  ])
    paintLeaf(canvas, {
      at: [0.01 * s, -0.048 * s],
      angle: turn,
      length: length * s,
      width: 0.0062 * s,
      form: 'seedLeaf',
      colours: ['#8CD27A', '#D3F0A4'],
      shade: '#5BA65A',
      rim: 0.6,
      shadow: 0.2,
    });
}
