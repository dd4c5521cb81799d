import type { SkCanvas } from '@shopify/react-native-skia';
import { NARROW } from '@/engine/games/paper-plane/air';
import type { Look } from '@/engine/games/paper-plane/looks';
import { across, fill, type Point, polygon, stroke } from '@/kit/canvas/brush';
import { mix, parseColor, WHITE } from '@/kit/numbers/colour';

type Solid = readonly [x: number, y: number, z: number];

/** One sees it from a little above, and from a little behind. */
const [HIGH, SIDE] = [0.46, 0.16];
const LAMP: Solid = [-0.42, 0.78, 0.46];

function shapeOf(wing: number) {
  const narrow = wing === NARROW;
  const [tail, span, keel] = narrow ? [-1.05, 0.44, 0.48] : [-0.88, 0.74, 0.38];
  const nose: Solid = [1.05, 0, 0];
  const blunt: Solid[] = narrow ? [nose] : [[0.9, 0, 0]];
  const wingOn = (side: number): Solid[] => [
    ...blunt,
    ...(narrow ? [] : ([[0.82, 0.02, 0.16 * side]] as Solid[])),
    [tail, 0.1, span * side],
    [tail, 0, 0.02 * side],
  ];
  return [
    wingOn(-1),
    [...blunt, [tail, 0, 0], [tail - 0.02, -keel, 0], ...(narrow ? [] : ([[0.72, -0.16, 0]] as Solid[]))],
    wingOn(1),
  ] as Solid[][];
}

export function drawWings(canvas: SkCanvas, wing: number, lean: number, { paper, shade }: Look) {
  const [cos, sin] = [Math.cos(lean), Math.sin(lean)];
  const turned = ([x, y, z]: Solid): Solid => [x, y * cos + z * sin, z * cos - y * sin];
  const seen = ([x, y, z]: Solid): Point => [x + SIDE * z, -(y * Math.cos(HIGH) - z * Math.sin(HIGH))];
  const [lit, dim] = [paper, shade].map((colour) => parseColor(colour) ?? WHITE);
  shapeOf(wing).forEach((face, i) => {
    const corners = face.map(turned);
    const [a, b, c] = [corners[0], corners[corners.length - 2], corners[corners.length - 1]];
    const [u, v] = [b, c].map((point) => point.map((value, k) => value - a[k]));
    const normal = [u[1] * v[2] - u[2] * v[1], u[2] * v[0] - u[0] * v[2], u[0] * v[1] - u[1] * v[0]];
    const size = Math.hypot(...normal);
    const facing = Math.abs(normal.reduce((sum, value, k) => sum + (value * LAMP[k]) / size, 0));
    const light = i === 1 ? 0.22 * facing : Math.min(1, 0.25 + 0.95 * facing);
    const outline = corners.map(seen);
    const path = polygon(outline);
    const tone = mix(dim, lit, light);
    // Light falls off towards the fold.
    const paint = across(
      [-0.9, 0],
      [1, 0],
      [
        [0, tone],
        [1, mix(tone, i === 1 ? dim : lit, 0.45)],
      ],
    );
    canvas.drawPath(path, stroke(paint.copy(), 0.045));
    canvas.drawPath(path, paint);
    if (i === 2) canvas.drawPath(polygon([outline[0], outline[outline.length - 1]], false), stroke(fill(dim, 0.35), 0.02));
  });
}
