import { ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { across, around, fill, line } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Block } from './blocks';
import { BLOCK } from './looks';
import type { Louse } from './louse';

/** What is no block: a marble, a nail, and somebody who lives here. Painted when the game opens. */
export type Things = {
  /** What is inside the marble, so large that it can roll by in both directions. */
  ribbons: SkImage;
  round: SkPath;
  glass: Still;
  glassShade: Still;
  stud: Still;
  /** Short and long, first flat and then upright. */
  ice: Still[];
  walker: Still;
  ball: Still;
  legs: SkPaint;
};

/** Half the width of a marble, in cells, and how high its middle is drawn over the floor. */
const MARBLE = 0.41;
const UP = 0.17;
/** Pixels for a marble's width; after two widths its ribbons come round again. */
const WIDE = 88;

function paintRibbons(canvas: SkCanvas) {
  canvas.drawColor(Skia.Color('#BFE3E6'));
  const inks = ['#F7F3E4', '#2F7FA6', '#E2574C', '#F7F3E4', '#2F7FA6', '#F0B44C'];
  inks.forEach((ink, n) => {
    const path = Skia.PathBuilder.Make();
    for (let x = -8; x <= 3 * WIDE + 8; x += 8) {
      const y = ((n - 1) * 2 * WIDE) / 4 + 15 * Math.sin((Math.PI * x) / WIDE + 0.9 * (n % 4)) + 4 * Math.sin((2 * Math.PI * x) / WIDE);
      if (x < 0) path.moveTo(x, y);
      else path.lineTo(x, y);
    }
    canvas.drawPath(path.detach(), line(ink, n % 2 ? 15 : 9, 0.86, 1.2));
  });
}

/** Seven plates, one over the other, as seen from above; it looks to the right. */
function paintWalker(canvas: SkCanvas) {
  canvas.drawOval(Skia.XYWHRect(-0.2, -0.07, 0.44, 0.25), fill('#3A0E0C', 0.45, 0.03));
  for (const side of [-1, 1]) canvas.drawLine(0.17, 0.04 * side, 0.29, 0.1 * side, line('#3B4154', 0.014));
  for (let n = 0; n < 8; n++) {
    const x = 0.19 - 0.052 * n;
    const high = 0.125 * Math.sqrt(1 - ((n - 3.6) / 5.2) ** 2);
    canvas.drawOval(
      Skia.XYWHRect(x - 0.055, -high, 0.1, 2 * high),
      around([x - 0.01, -0.5 * high], 0.17, [
        [0, '#B4BCD2'],
        [0.45, '#727B96'],
        [1, '#3D4459'],
      ]),
    );
    canvas.drawArc(Skia.XYWHRect(x - 0.055, -high, 0.1, 2 * high), 100, 160, false, line('#2A3042', 0.008, 0.7));
  }
}

function paintBall(canvas: SkCanvas) {
  canvas.drawCircle(
    0,
    0,
    0.125,
    around([-0.04, -0.05], 0.19, [
      [0, '#C3CADD'],
      [0.4, '#767F9A'],
      [1, '#363D52'],
    ]),
  );
  for (let n = 0; n < 7; n++) {
    const turn = -2.4 + 0.68 * n;
    canvas.drawLine(
      0.035 * Math.cos(turn),
      0.035 * Math.sin(turn),
      0.12 * Math.cos(turn),
      0.12 * Math.sin(turn),
      line('#262C3D', 0.01, 0.75),
    );
  }
}

const TOP = 0.42 * BLOCK.high;

/** Clear at its edges, white in its middle, and somebody of the last winter is in it. */
const paintIce = (wide: number, deep: number) =>
  paintStill(
    [-0.05, -TOP - 0.05, wide + 0.1, deep + TOP + 0.1],
    (canvas) => {
      const high = deep - 0.06;
      const body = Skia.RRectXY(Skia.XYWHRect(0.03, 0.07 - TOP, wide - 0.06, high + TOP - 0.04), BLOCK.round, BLOCK.round);
      const top = Skia.RRectXY(Skia.XYWHRect(0.03, 0.07 - TOP, wide - 0.06, high), BLOCK.round, BLOCK.round);
      canvas.drawRRect(
        body,
        across(
          [0, deep - TOP - 0.1],
          [0, deep],
          [
            [0, '#8FC3DC', 0.94],
            [1, '#4F88AE', 0.96],
          ],
        ),
      );
      canvas.save();
      canvas.clipRRect(top, ClipOp.Intersect, true);
      canvas.drawPaint(
        across(
          [0, -TOP],
          [wide, deep - TOP],
          [
            [0, '#F2FBFF'],
            [0.45, '#C4E6F2'],
            [1, '#97CBE2'],
          ],
        ),
      );
      const [x, y] = [wide / 2, deep / 2 - TOP];
      canvas.drawOval(Skia.XYWHRect(x - 0.3 * wide, y - 0.26 * deep, 0.6 * wide, 0.52 * deep), fill('#FFFFFF', 0.6, 0.12));
      // It has rolled up, and sleeps.
      canvas.save();
      canvas.translate(x, y);
      canvas.scale(1.25, 1.25);
      paintBall(canvas);
      canvas.restore();
      canvas.drawCircle(x, y, 0.2, fill('#D3EEF8', 0.52, 0.03));
      for (let n = 0; n < 9; n++) {
        const [dx, dy] = [hash01(n + wide) - 0.5, hash01(7 * n + deep) - 0.5];
        canvas.drawCircle(x + 0.8 * dx * wide, y + 0.8 * dy * deep, 0.014 + 0.022 * hash01(3 * n), line('#FFFFFF', 0.012, 0.85));
      }
      // Cracks run in from an edge, and reflect the light.
      for (const [x0, y0, x1, y1, x2, y2] of [
        [0, 0.3, 0.24, 0.24, 0.36, 0.34],
        [1, 0.62, 0.82, 0.7, 0.7, 0.64],
      ]) {
        const at = (x: number, y: number) => [x * wide, y * deep - TOP] as const;
        canvas.drawLine(...at(x0, y0), ...at(x1, y1), line('#FFFFFF', 0.026, 0.8, 0.008));
        canvas.drawLine(...at(x1, y1), ...at(x2, y2), line('#FFFFFF', 0.016, 0.7, 0.008));
        canvas.drawLine(...at(x1, y1 + 0.02), ...at(x1 + 0.05, y1 + 0.12), line('#6FAECB', 0.014, 0.6, 0.008));
      }
      canvas.restore();
      canvas.drawRRect(top, line('#FFFFFF', 0.026, 0.6, 0.012));
      canvas.drawOval(Skia.XYWHRect(0.13, 0.15 - TOP, 0.3, 0.1), fill('#FFFFFF', 0.9, 0.03));
    },
    110,
  );

export const paintThings = (dark: boolean): Things => ({
  ribbons: paintImage(3 * WIDE, 3 * WIDE, paintRibbons),
  round: Skia.PathBuilder.Make().addCircle(0, 0, MARBLE).detach(),
  glass: paintStill(
    [-1, -1, 2, 2],
    (canvas) => {
      canvas.drawCircle(
        0,
        0,
        1,
        around([-0.1, -0.14], 1.12, [
          [0, '#FFFFFF', 0.16],
          [0.5, '#DDF4F2', 0],
          [0.8, '#0E3A4C', 0.26],
          [1, '#06202E', 0.72],
        ]),
      );
      // Light goes through it, and comes out below.
      canvas.drawOval(Skia.XYWHRect(0.02, 0.34, 0.66, 0.42), fill('#FFFFFF', 0.42, 0.12));
      canvas.drawOval(Skia.XYWHRect(-0.56, -0.66, 0.5, 0.34), fill('#FFFFFF', 0.95, 0.05));
      canvas.drawCircle(0.42, -0.5, 0.06, fill('#FFFFFF', 0.6, 0.03));
    },
    56,
  ),
  glassShade: paintStill(
    [-1.4, -1.4, 3.6, 3.6],
    (canvas) => {
      canvas.drawOval(Skia.XYWHRect(-0.72, -0.5, 2, 1.5), fill('#2A1208', 0.55, 0.14));
      canvas.drawOval(Skia.XYWHRect(0.16, 0.08, 0.72, 0.44), fill('#FFF3D2', dark ? 0.35 : 0.75, 0.13));
    },
    30,
  ),
  stud: paintStill(
    [-1.4, -1.4, 3, 3],
    (canvas) => {
      canvas.drawOval(Skia.XYWHRect(-0.8, -0.62, 2.1, 1.9), fill('#2A1208', 0.55, 0.12));
      canvas.drawCircle(
        0,
        0,
        1,
        around([-0.36, -0.42], 1.7, [
          [0, '#FFF6CF'],
          [0.24, '#F3CE6E'],
          [0.62, '#B98333'],
          [1, '#6C431A'],
        ]),
      );
      canvas.drawCircle(0, 0, 0.95, line('#FFE9A8', 0.05, 0.5));
      // Somebody has hit it often.
      canvas.drawOval(Skia.XYWHRect(0.02, 0.1, 0.36, 0.22), fill('#7A4E1C', 0.35, 0.05));
      canvas.drawOval(Skia.XYWHRect(-0.3, 0.34, 0.24, 0.16), fill('#7A4E1C', 0.28, 0.05));
    },
    48,
  ),
  ice: [
    [2, 1],
    [3, 1],
    [1, 2],
    [1, 3],
  ].map(([wide, deep]) => paintIce(wide, deep)),
  walker: paintStill([-0.32, -0.22, 0.66, 0.46], paintWalker, 190),
  ball: paintStill([-0.16, -0.16, 0.32, 0.32], paintBall, 190),
  legs: line('#3B4154', 0.014),
});

export function freeThings({ ribbons, glass, glassShade, stud, ice, walker, ball }: Things) {
  'worklet';
  ribbons.dispose();
  for (const { image } of [glass, glassShade, stud, ...ice, walker, ball]) image.dispose();
}

const turned = (rolled: number) => {
  'worklet';
  const at = (-rolled / (2 * MARBLE)) * WIDE;
  return ((at % (2 * WIDE)) + 2 * WIDE) % (2 * WIDE);
};

export function drawMarble(canvas: SkCanvas, { x, y, jolt, upright, rolledX, rolledY }: Block, things: Things, lit: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x + 0.5 + (upright ? 0 : jolt), y + 0.5 + (upright ? jolt : 0));
  drawStamp(canvas, things.glassShade, 0.05, 0.02, MARBLE, lit);
  canvas.translate(0, -UP);
  canvas.save();
  canvas.clipPath(things.round, ClipOp.Intersect, true);
  const from = { x: turned(rolledX), y: turned(rolledY), width: WIDE, height: WIDE };
  canvas.drawImageRect(things.ribbons, from, { x: -MARBLE, y: -MARBLE, width: 2 * MARBLE, height: 2 * MARBLE }, lit);
  canvas.restore();
  drawStamp(canvas, things.glass, 0, 0, MARBLE, lit);
  canvas.restore();
}

export function drawStud(canvas: SkCanvas, { x, y, jolt }: Block, { stud }: Things, lit: SkPaint) {
  'worklet';
  drawStamp(canvas, stud, x + 0.5 + 0.3 * jolt, y + 0.42, 0.34, lit);
}

export function drawIce(canvas: SkCanvas, { x, y, jolt, long, upright }: Block, { ice }: Things, lit: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(x + (upright ? 0 : jolt), y + (upright ? jolt : 0));
  drawStill(canvas, ice[long - 2 + (upright ? 2 : 0)], lit);
  canvas.restore();
}

/** Larger than life, or nobody would see it. */
const SIZE = 1.3;

/** At a place on the top of something. */
export function drawLouse(canvas: SkCanvas, { way, curl, gone, at }: Louse, y: number, { walker, ball, legs }: Things, lit: SkPaint) {
  'worklet';
  canvas.save();
  canvas.translate(at, y);
  if (curl > 0.6) {
    canvas.rotate((gone / (0.125 * SIZE)) * 57.3, 0, 0);
    drawStamp(canvas, ball, 0, 0, SIZE, lit);
  } else {
    // While it rolls up it gets short.
    const short = clamp(1 - 0.7 * curl, 0.4, 1);
    canvas.scale(SIZE * way * short, SIZE);
    for (let n = 0; n < 6; n++) {
      const step = 0.018 * Math.sin(46 * gone + 2.1 * n);
      const x = 0.13 - 0.052 * n + step;
      canvas.drawLine(x, -0.155, x, 0.155, legs);
    }
    drawStamp(canvas, walker, 0, 0, 1, lit);
  }
  canvas.restore();
}
