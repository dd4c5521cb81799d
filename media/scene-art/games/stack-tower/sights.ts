import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, fill, line, shape } from '@/kit/canvas/brush';

export function drawBalloon(canvas: SkCanvas, shade: string, dark: boolean) {
  const hull = shape('M0 -46 C26 -46 37 -27 37 -9 C37 12 16 27 8 38 L-8 38 C-16 27 -37 12 -37 -9 C-37 -27 -26 -46 0 -46 Z');
  canvas.drawPath(hull, fill('#F3EAD8'));
  const gore = (from: number, to: number, ink: string) =>
    canvas.drawPath(
      shape(
        `M0 -46 C${26 * from} -46 ${37 * from} -27 ${37 * from} -9 C${37 * from} 12 ${16 * from} 27 ${8 * from} 38 L${8 * to} 38 C${16 * to} 27 ${37 * to} 12 ${37 * to} -9 C${37 * to} -27 ${26 * to} -46 0 -46 Z`,
      ),
      fill(ink),
    );
  gore(-1, -0.72, '#E27A62');
  gore(-0.32, 0.16, '#E27A62');
  gore(0.6, 0.88, '#E27A62');
  canvas.drawPath(
    hull,
    around([-13, -24], 74, [
      [0, '#FFFFFF', 0.34],
      [0.4, '#FFFFFF', 0],
      [0.45, shade, 0],
      [1, shade, 0.55],
    ]),
  );
  if (dark) {
    // At night the flame lights it from within.
    canvas.drawPath(hull, fill('#1B2450', 0.55));
    canvas.drawPath(
      hull,
      around([0, 38], 84, [
        [0, '#FFC878', 0.85],
        [0.4, '#FF9E5E', 0.34],
        [1, '#FF9E5E', 0],
      ]),
    );
  }
  const ropes = line('#6B4A3A', 0.7, 0.8);
  for (const x of [-1, 1]) canvas.drawLine(7 * x, 38, 5 * x, 52, ropes);
  canvas.drawRRect(
    { rect: { x: -6.5, y: 51, width: 13, height: 9.5 }, rx: 2.2, ry: 2.2 },
    across(
      [-7, 0],
      [7, 0],
      [
        [0, '#C58F5C'],
        [1, '#7E5138'],
      ],
    ),
  );
  if (dark)
    canvas.drawCircle(
      0,
      43,
      9,
      around([0, 43], 9, [
        [0, '#FFD08A', 0.75],
        [1, '#FFD08A', 0],
      ]),
    );
}

/** A full moon with its seas. */
export function drawMoon(canvas: SkCanvas) {
  canvas.drawCircle(
    0,
    0,
    80,
    around([0, 0], 80, [
      [0.5, '#FFF3D6', 0.3],
      [1, '#FFF3D6', 0],
    ]),
  );
  canvas.drawCircle(
    0,
    0,
    42,
    around([-14, -16], 72, [
      [0, '#FFFBEF'],
      [0.55, '#F0E3C4'],
      [1, '#B9A98F'],
    ]),
  );
  const sea = [
    [-14, -12, 12],
    [2, -18, 8],
    [10, -2, 11],
    [-4, 8, 9],
    [-20, 6, 6],
    [16, 16, 7],
    [-8, 24, 5],
  ];
  for (const [x, y, r] of sea)
    canvas.drawCircle(
      x,
      y,
      r,
      around([x, y], r, [
        [0, '#B9A584', 0.42],
        [0.7, '#B9A584', 0.3],
        [1, '#B9A584', 0],
      ]),
    );
}

/** A small world with a ring. */
export function drawRinged(canvas: SkCanvas) {
  const ring = shape('M-56 0 A56 13 0 0 0 56 0 L43 0 A43 8 0 0 1 -43 0 Z');
  const behind = shape('M-56 0 A56 13 0 0 1 56 0 L43 0 A43 8 0 0 0 -43 0 Z');
  const dust = across(
    [-56, 0],
    [56, 0],
    [
      [0, '#F7DDB4', 0.95],
      [0.5, '#D8A98E', 0.85],
      [1, '#8F6C86', 0.7],
    ],
  );
  canvas.rotate(-18, 0, 0);
  canvas.drawPath(behind, dust);
  canvas.drawCircle(
    0,
    0,
    29,
    around([-10, -12], 48, [
      [0, '#FFE3BE'],
      [0.45, '#EBA98B'],
      [1, '#6E4A72'],
    ]),
  );
  for (const [y, ink] of [
    [-9, '#FFF1D8'],
    [3, '#C77F74'],
    [12, '#FFE0C0'],
  ] as const) {
    const half = Math.sqrt(29 * 29 - y * y) - 2;
    canvas.drawPath(shape(`M${-half} ${y} Q0 ${y + 7} ${half} ${y}`), line(ink, 3.2, 0.3, 0.8));
  }
  canvas.drawPath(ring, dust);
}
