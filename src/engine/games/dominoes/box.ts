import { type SkCanvas, Skia, type SkPaint, type SkRRect } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp } from '@/kit/numbers/random';
import { LOOK, STONE } from './places';

/** For dominoes that are larger than their pictures: three faces, each drawn flat and laid where it is seen. */
export type Box = { dots: Still; faces: SkRRect[]; lights: SkPaint[]; edge: SkPaint };

const SUN = [-0.465, 0.38, 0.8];
const EYE = [0, LOOK.flat, LOOK.down];
const LIGHTS = 24;
const BONE = [0.975, 0.945, 0.87];
const HALVES = [
  [0, 1, 3, 4, 6, 7],
  [0, 8, 5],
];
/** Half of it: its thickness, width and height. */
const HALF = [STONE.thick / 2, STONE.wide / 2, STONE.high / 2];
/** Which two of its ways span the faces that look along each of them. */
const SPAN = [
  [1, 2],
  [0, 2],
  [1, 0],
];

const lit = (light: number) =>
  `#${BONE.map((part) =>
    Math.round(255 * clamp(Math.sqrt(part * part * light), 0, 1))
      .toString(16)
      .padStart(2, '0'),
  ).join('')}`;

export const newBox = (): Box => ({
  dots: paintStill(
    [-STONE.wide / 2, -STONE.high / 2, STONE.wide, STONE.high],
    (canvas) => {
      canvas.drawLine(-5.2, 0, 5.2, 0, line('#213F45', 1));
      HALVES.forEach((half, n) => {
        for (const spot of half)
          canvas.drawCircle(((spot % 3) - 1) * 4.1, (n ? 7.2 : -7.2) + (Math.floor(spot / 3) - 1) * 3.9, 1.42, fill('#213F45'));
      });
    },
    12,
  ),
  faces: SPAN.map(([a, b]) => Skia.RRectXY(Skia.XYWHRect(-HALF[a], -HALF[b], 2 * HALF[a], 2 * HALF[b]), 0.9, 0.9)),
  lights: Array.from({ length: LIGHTS }, (_, n) => fill(lit((1.3 * n) / (LIGHTS - 1)))),
  edge: line('#FFFFFF', 0.5, 0.35),
});

export function freeBox({ dots }: Box) {
  'worklet';
  dots.image.dispose();
}

/** `x` and `y` are those of its foot, `looks` is where it falls. */
export function drawBox(
  canvas: SkCanvas,
  { dots, faces, lights, edge }: Box,
  x: number,
  y: number,
  looks: number,
  lean: number,
  size: number,
  over: SkPaint,
) {
  'worklet';
  const [sin, cos, c, s] = [Math.sin(lean), Math.cos(lean), Math.cos(looks), Math.sin(looks)];
  // its own ways in the room: to the right, towards us, up
  const own = [
    [c * cos, s * cos, -sin],
    [-s, c, 0],
    [c * sin, s * sin, cos],
  ];
  const out = HALF[2] * sin;
  const up = HALF[2] * cos + HALF[0] * sin;
  canvas.save();
  canvas.translate(x + size * c * out, y + size * (s * out * LOOK.down - up * LOOK.flat));
  canvas.scale(size, size);
  for (let axis = 0; axis < 3; axis++) {
    const way = own[axis];
    const side = way[0] * EYE[0] + way[1] * EYE[1] + way[2] * EYE[2] > 0 ? 1 : -1;
    const facing = side * (way[0] * SUN[0] + way[1] * SUN[1] + way[2] * SUN[2]);
    const light =
      (0.4 + 0.16 * side * way[2] + 0.1 * Math.abs(way[1] * LOOK.flat + way[2] * LOOK.down) + 0.52 * Math.max(0, facing)) * 1.08;
    const [a, b] = [own[SPAN[axis][0]], own[SPAN[axis][1]]];
    const [mx, my] = [side * HALF[axis] * way[0], side * HALF[axis] * (way[1] * LOOK.down - way[2] * LOOK.flat)];
    canvas.save();
    canvas.concat([a[0], -b[0], mx, a[1] * LOOK.down - a[2] * LOOK.flat, -(b[1] * LOOK.down - b[2] * LOOK.flat), my, 0, 0, 1]);
    canvas.drawRRect(faces[axis], lights[Math.round(clamp(light / 1.3, 0, 1) * (LIGHTS - 1))]);
    if (axis === 0) {
      over.setAlphaf(1);
      drawStill(canvas, dots, over);
    }
    canvas.drawRRect(faces[axis], edge);
    canvas.restore();
  }
  canvas.restore();
}
