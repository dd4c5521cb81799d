import { type SkCanvas, type SkHostRect, Skia } from '@shopify/react-native-skia';
import { around, fill, line, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';

/** What grows from the seeds of a game: a stem with two leaves, and a flower for each tree. Measures are in rows of the board. */
export type Flowers = { picture: Still; cells: SkHostRect[] };

/** Pixels to a row, and the side of a cell in rows. */
export const SHARP = 104;
export const CELL = 0.8;
/** Where the foot of a stem and the middle of a flower lie in their cells. */
export const FOOT = { x: 0.4, y: 0.76 };
export const MIDDLE = { x: 0.4, y: 0.4 };
/** How long a stem is. */
export const STEM = 0.5;

const LEAF: Colour = [98, 158, 96];
/** The colours of the seeds. */
const PETALS: readonly { petal: Colour; deep: Colour; eye: Colour; count: number }[] = [
  { petal: [92, 168, 226], deep: [40, 104, 176], eye: [255, 226, 138], count: 5 },
  { petal: [255, 250, 240], deep: [208, 196, 176], eye: [246, 184, 74], count: 8 },
  { petal: [250, 170, 84], deep: [206, 104, 40], eye: [128, 66, 38], count: 6 },
];

function drawStem(canvas: SkCanvas) {
  const { x, y } = FOOT;
  const stem = shape(`M${x} ${y} C${x - 0.03} ${y - 0.2} ${x + 0.02} ${y - 0.36} ${x} ${y - STEM}`);
  canvas.drawPath(stem, line(mix(LEAF, [30, 60, 40], 0.5), 0.055));
  canvas.drawPath(stem, line(mix(LEAF, WHITE, 0.15), 0.028));
  for (const side of [-1, 1]) {
    const [tipX, tipY] = [x + 0.25 * side, y - 0.27 - 0.05 * side];
    const leaf = shape(
      `M${x} ${y - 0.1} Q${x + 0.05 * side} ${tipY - 0.03} ${tipX} ${tipY} Q${x + 0.22 * side} ${y - 0.08} ${x} ${y - 0.1}Z`,
    );
    canvas.drawPath(leaf, fill(mix(LEAF, side < 0 ? WHITE : [24, 70, 50], side < 0 ? 0.18 : 0.22)));
    canvas.drawPath(shape(`M${x} ${y - 0.1} Q${x + 0.12 * side} ${y - 0.2} ${tipX} ${tipY}`), line(mix(LEAF, WHITE, 0.5), 0.012, 0.7));
  }
}

function drawBlossom(canvas: SkCanvas, { petal, deep, eye, count }: (typeof PETALS)[number]) {
  const { x, y } = MIDDLE;
  const wide = 0.62 / count + 0.045;
  for (let n = 0; n < count; n++) {
    canvas.save();
    canvas.translate(x, y);
    // It is seen from above and a little from the front.
    canvas.scale(1, 0.86);
    canvas.rotate((360 / count) * n + 12, 0, 0);
    const rect = { x: -wide, y: -0.3, width: 2 * wide, height: 0.28 };
    canvas.drawOval({ ...rect, y: rect.y + 0.014 }, fill(mix(deep, [30, 30, 60], 0.3), 0.5));
    canvas.drawOval(
      rect,
      around([0, -0.06], 0.26, [
        [0, deep],
        [0.45, mix(petal, deep, 0.25)],
        [1, petal],
      ]),
    );
    canvas.drawOval({ x: -0.5 * wide, y: -0.275, width: 0.9 * wide, height: 0.1 }, fill(mix(petal, WHITE, 0.6), 0.5, 0.012));
    canvas.restore();
  }
  canvas.drawCircle(x + 0.008, y + 0.014, 0.075, fill(mix(eye, [60, 30, 20], 0.55), 0.8));
  canvas.drawCircle(x, y, 0.07, fill(eye));
  canvas.drawCircle(x - 0.02, y - 0.024, 0.026, fill(mix(eye, WHITE, 0.7), 0.9, 0.008));
}

export function paintFlowers(): Flowers {
  const side = Math.round(CELL * SHARP);
  return {
    picture: paintStill(
      [0, 0, 4 * CELL, CELL],
      (canvas) => {
        drawStem(canvas);
        for (const kind of PETALS) {
          canvas.translate(CELL, 0);
          drawBlossom(canvas, kind);
        }
      },
      SHARP,
    ),
    cells: Array.from({ length: 4 }, (_, n) => Skia.XYWHRect(n * side, 0, side, side)),
  };
}
