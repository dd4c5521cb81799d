import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { COLUMN_DETAIL } from '@/engine/games/water-sort/columns';
import { SLIM } from '@/engine/games/water-sort/level';
import { WATERS } from '@/engine/games/water-sort/waters';
import { across, around, fill, line, type Point, polygon } from '@/kit/canvas/brush';
import { BLACK, type Colour, luminance, mix, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

// Everything here is measured in half widths of a glass.

/** What floats in a water: how far apart, and one of them around (0, 0). */
type Mark = { apart: number; draw: (canvas: SkCanvas, paint: SkPaint, thin: SkPaint, n: number) => void };

const star = (radius: number): Point[] => [
  [0, -radius],
  [radius * 0.87, radius * 0.5],
  [-radius * 0.87, radius * 0.5],
];
const diamond: Point[] = [
  [0, -0.17],
  [0.13, 0],
  [0, 0.17],
  [-0.13, 0],
];
const leaf = () =>
  Skia.PathBuilder.Make().moveTo(-0.17, 0.08).quadTo(-0.08, -0.12, 0.17, -0.09).quadTo(0.08, 0.11, -0.17, 0.08).close().detach();

const FLOATING: Record<string, Mark> = {
  dots: { apart: 0.5, draw: (canvas, paint, _, n) => canvas.drawCircle(0, 0, 0.075 + 0.05 * hash01(n), paint) },
  rings: { apart: 0.66, draw: (canvas, _, thin, n) => canvas.drawCircle(0, 0, 0.13 + 0.06 * hash01(n), thin) },
  leaves: { apart: 0.52, draw: (canvas, paint) => canvas.drawPath(leaf(), paint) },
  diamonds: { apart: 0.52, draw: (canvas, paint) => canvas.drawPath(polygon(diamond), paint) },
  crosses: {
    apart: 0.54,
    draw: (canvas, _, thin) => {
      canvas.drawLine(-0.12, 0, 0.12, 0, thin);
      canvas.drawLine(0, -0.12, 0, 0.12, thin);
    },
  },
  triangles: { apart: 0.52, draw: (canvas, paint) => canvas.drawPath(polygon(star(0.14)), paint) },
  specks: { apart: 0.28, draw: (canvas, paint, _, n) => canvas.drawCircle(0, 0, 0.03 + 0.025 * hash01(n), paint) },
  'twin dots': {
    apart: 0.56,
    draw: (canvas, paint) => {
      canvas.drawCircle(-0.095, 0.02, 0.068, paint);
      canvas.drawCircle(0.095, -0.02, 0.068, paint);
    },
  },
  squares: {
    apart: 0.54,
    draw: (canvas, _, thin) => canvas.drawRect(Skia.XYWHRect(-0.1, -0.1, 0.2, 0.2), thin),
  },
};

/** Lines that run through the whole water; `at` goes round the glass and `down` it. */
const THREADS: Record<string, (n: number, along: number) => Point> = {
  'upright waves': (n, along) => [-1.5 + 0.42 * n, along * SLIM],
  'level waves': (n, along) => [-1.6 + 3.2 * along, 0.42 * n],
  'slanting lines': (n, along) => [-1.6 + 3.2 * along, 0.5 * n - 3.2 * along],
};

/** Round the glass, what lies at its sides is seen narrow. */
const seen = ([at, down]: Point): Point => [Math.sin(Math.max(-1.57, Math.min(1.57, at))), down];

function drawMarks(canvas: SkCanvas, mark: string, ink: Colour, strength: number) {
  const paint = fill(ink, strength);
  const thin = line(ink, 0.055, strength);
  const thread = THREADS[mark];
  if (thread) {
    const wavy = mark !== 'slanting lines';
    for (let n = 0; n < 22; n++) {
      const points = Array.from({ length: 61 }, (_, i): Point => {
        const [at, down] = thread(n, i / 60);
        if (!wavy) return seen([at, down]);
        return seen(mark === 'level waves' ? [at, down + 0.055 * Math.sin(7 * at + n)] : [at + 0.07 * Math.sin(5.2 * down + n), down]);
      });
      if (mark !== 'upright waves' || n < 8) canvas.drawPath(polygon(points, false), thin);
    }
    return;
  }
  const { apart, draw } = FLOATING[mark];
  for (let row = 0; row * apart * 0.86 < SLIM + apart; row++) {
    for (let column = -4; column <= 4; column++) {
      const n = 31 * row + column;
      const at = (column + 0.5 * (row % 2)) * apart + 0.22 * apart * (hash01(n) - 0.5);
      const wide = Math.cos(at);
      if (Math.abs(at) > 1.5 || wide < 0.12) continue;
      canvas.save();
      canvas.translate(Math.sin(at), row * apart * 0.86 + 0.25 * apart * (hash01(n + 0.5) - 0.5));
      canvas.scale(wide, 1);
      canvas.rotate(24 * (hash01(n + 0.2) - 0.5), 0, 0);
      draw(canvas, paint, thin, n);
      canvas.restore();
    }
  }
}

/** A glass full of one water, as light makes it: dark at its sides, bright where it gathers low on the far side. */
function drawColumn(canvas: SkCanvas, kind: number) {
  const { colour, mark } = WATERS[kind];
  const deep = mix(mix(colour, [60, 20, 60], 0.12), BLACK, 0.12);
  const pale = luminance(colour) > 0.55;
  canvas.drawPaint(
    across(
      [-1, 0],
      [1, 0],
      [
        [0, deep],
        [0.16, colour],
        [0.52, mix(colour, WHITE, 0.07)],
        [0.76, colour],
        [1, deep],
      ],
    ),
  );
  drawMarks(canvas, mark, pale ? mix(colour, [90, 60, 50], 0.5) : mix(colour, WHITE, 0.62), 0.5);
  canvas.drawPaint(
    across(
      [-1, 0],
      [1, 0],
      [
        [0, deep, 0.6],
        [0.2, deep, 0],
        [0.72, deep, 0],
        [1, deep, 0.72],
      ],
    ),
  );
  const gathered = mix(colour, WHITE, 0.5);
  canvas.drawPaint(
    around([0.24, SLIM - 0.62], 0.85, [
      [0, gathered, 0.42],
      [1, gathered, 0],
    ]),
  );
}

/** All waters side by side. */
export function drawColumns(canvas: SkCanvas) {
  WATERS.forEach((_, kind) => {
    canvas.save();
    canvas.scale(COLUMN_DETAIL, COLUMN_DETAIL);
    canvas.translate(2 * kind + 1, 0);
    canvas.clipRect(Skia.XYWHRect(-1, 0, 2, SLIM), ClipOp.Intersect, false);
    drawColumn(canvas, kind);
    canvas.restore();
  });
}
