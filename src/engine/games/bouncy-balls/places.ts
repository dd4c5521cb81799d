import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, evenly, fill, line, lit, oval, polygon, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Clay, drawBar } from './clay';
import { ringAt } from './hands';
import { BELL, type Box, STEPS, stairsIn } from './room';

/** What stands in one of the rooms only. */
export type Places = {
  stairs: Still;
  /** Water behind the balls and before them; the waves on top, and how long one is. */
  behind: SkPaint;
  before: SkPaint;
  strip: Still;
  wave: number;
  drain: Still;
  plugIn: Still;
  plugOut: Still;
  storey: Still;
  bells: Still[];
};

function drawStairs(canvas: SkCanvas, box: Box, [pale, own, deep]: readonly string[], shade: string) {
  const way = stairsIn(box);
  const points = Array.from({ length: way.length / 2 }, (_, n) => [way[2 * n], way[2 * n + 1]] as const);
  const half = 4 * box.scale;
  const last = points[points.length - 1][0];
  const side = polygon([
    ...points.map(([x, y]) => [x + half, y - half] as const),
    [last + half, box.floor + 90],
    [box.left - 30, box.floor + 90],
  ]);
  canvas.save();
  canvas.translate(14, 12);
  canvas.drawPath(side, fill(shade, 0.4, 12));
  canvas.restore();
  canvas.drawPath(side, across([box.left, box.floor - 300], [last, box.floor + 40], evenly([own, own, deep])));
  for (let n = 0; n < STEPS; n++) {
    const [[ax, ay], [bx, by]] = [points[2 * n], points[2 * n + 1]];
    const thick = 13 * box.scale;
    canvas.drawLine(ax + half, ay + thick, bx, by + thick, line(shade, 9 * box.scale, 0.2, 3));
    canvas.save();
    canvas.translate(ax, ay - half);
    canvas.rotate((Math.atan2(by - ay, bx - ax) * 180) / Math.PI, 0, 0);
    drawBar(canvas, [-thick, 0, bx - ax + thick + half + 3, thick], [pale, own, deep]);
    canvas.restore();
  }
}

function drawDrain(canvas: SkCanvas, [pale, own, deep]: readonly string[]) {
  canvas.drawOval(oval(0, 5, 58, 9), fill(deep));
  canvas.drawOval(oval(0, 4, 58, 8), line(pale, 2.5, 0.9));
  canvas.drawOval(oval(0, 6, 50, 6), fill('#0B1D24', 0.75));
  canvas.drawOval(oval(0, 9, 42, 3), fill(own, 0.25, 2));
}

function drawPlug(canvas: SkCanvas, x: number, y: number, [bright, own, deep]: readonly string[]) {
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x - 47, y - 3, 94, 12), 6, 6),
    across([x - 40, y], [x + 44, y + 9], evenly([bright, own, deep])),
  );
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(x - 12, y - 11, 24, 10), 5, 5),
    across([x - 12, y], [x + 12, y], evenly([bright, own, deep])),
  );
}

/** A chain of small balls, and the ring by which one pulls it. */
function drawChain(canvas: SkCanvas, way: string, [pale, own, deep]: readonly string[]) {
  const chain = shape(way);
  canvas.save();
  canvas.translate(3, 4);
  canvas.drawPath(chain, line(deep, 3, 0.4, 2));
  canvas.restore();
  canvas.drawPath(chain, line(own, 2.6));
  canvas.drawPath(chain, line(pale, 1, 0.9));
}

function drawRing(canvas: SkCanvas, x: number, y: number, [bright, own, deep]: readonly string[]) {
  canvas.drawCircle(x + 3, y + 5, 13, line(deep, 6, 0.35, 3));
  canvas.drawCircle(x, y, 13, line(deep, 7));
  canvas.drawCircle(x - 0.5, y - 0.7, 13, line(own, 5.4));
  canvas.drawArc(oval(x, y, 13), 190, 80, false, line(bright, 2, 0.9));
}

/** Waves of two lengths, above 0; what lies below is even. */
function drawWaves(canvas: SkCanvas, wide: number, wave: number, ink: string) {
  const builder = Skia.PathBuilder.Make().moveTo(0, 0);
  for (let x = 0; x <= wide; x += 6) {
    const turn = (2 * Math.PI * x) / wave;
    builder.lineTo(x, -6 - 4 * Math.sin(turn) - 1.8 * Math.sin(3 * turn + 1));
  }
  const waves = builder.lineTo(wide, 0).close().detach();
  canvas.drawPath(waves, fill(ink, 0.42));
}

/** A beam between two floors. */
function drawStorey(canvas: SkCanvas, { left, right, scale }: Box, [pale, own, deep]: readonly string[], shade: string) {
  const high = 30 * scale;
  canvas.drawRect(Skia.XYWHRect(left, high, right - left, 12), fill(shade, 0.35, 6));
  canvas.drawRect(Skia.XYWHRect(left - 6, 0, right - left + 12, high), across([0, 0], [0, high], evenly([own, own, deep])));
  canvas.drawLine(left, 2, right, 2, line(pale, 3, 0.8, 0.8));
}

const BELLS = ['#D2604F', '#E7A83C', '#3F9E88', '#6E86DC', '#D97BA8'];

function drawBell(canvas: SkCanvas, n: number, shade: string) {
  const half = (BELL.wide - 8 * n) / 2 + BELL.half;
  const bar = Skia.RRectXY(Skia.XYWHRect(-half, -BELL.half, 2 * half, 2 * BELL.half), 6, 6);
  canvas.save();
  canvas.translate(9, 13);
  canvas.drawRRect(bar, fill(shade, 0.4, 6));
  canvas.restore();
  canvas.drawRRect(bar, fill(BELLS[n]));
  canvas.drawRRect(
    bar,
    across(
      [0, -BELL.half],
      [0, BELL.half],
      [
        [0, '#FFFFFF', 0.45],
        [0.35, '#FFFFFF', 0],
        [0.6, '#000000', 0],
        [1, '#000000', 0.3],
      ],
    ),
  );
  canvas.drawLine(7 - half, 3 - BELL.half, half - 16, 3 - BELL.half, line('#FFFFFF', 1.8, 0.7, 0.5));
  for (const side of [-1, 1]) canvas.drawCircle(side * 0.62 * half, 0, 3, lit(side * 0.62 * half, 0, 3, ['#FFFFFF', '#C9D3D8', '#6F8089']));
}

export function paintPlaces(box: Box, { plank, red, shade }: Clay, dark: boolean): Places {
  const { left, right, top, floor, scale } = box;
  const wide = right - left;
  const ring = ringAt({ box });
  const middle = box.width / 2;
  const wave = wide / 2;
  const water = dark ? '#3E8FA6' : '#4FB0C8';
  return {
    stairs: paintStill([left - 6, top, wide + 12, floor + 90 - top], (canvas) => drawStairs(canvas, box, plank, shade), 2),
    behind: across(
      [0, floor - 0.5 * (floor - top)],
      [0, floor + 70],
      [
        [0, water, 0.42],
        [1, dark ? '#123F52' : '#2C7F9C', 0.75],
      ],
    ),
    before: fill(water, 0.26),
    strip: paintStill([0, -12, wide + 12 + wave, 12], (canvas) => drawWaves(canvas, wide + 12 + wave, wave, water), 2),
    wave,
    drain: paintStill([-62, -6, 124, 24], (canvas) => drawDrain(canvas, plank), 2),
    plugIn: paintStill(
      [left, top, wide, floor + 30 - top],
      (canvas) => {
        const [x, y] = [middle, floor - 8 * scale];
        drawChain(canvas, `M${x} ${y} C${x + 20} ${y - 90} ${ring.x - 10} ${y + 6} ${ring.x} ${ring.y + 13}`, plank);
        canvas.save();
        canvas.translate(x, floor + 1);
        canvas.scale(scale, scale);
        drawPlug(canvas, 0, 0, red);
        canvas.restore();
        drawRing(canvas, ring.x, ring.y, red);
      },
      2,
    ),
    plugOut: paintStill(
      [-62, -22, 100, 150],
      (canvas) => {
        drawChain(canvas, 'M0 12 C4 50 -14 70 -10 100', plank);
        canvas.save();
        canvas.translate(-10, 108);
        canvas.scale(0.5, 1);
        drawPlug(canvas, 0, 0, red);
        canvas.restore();
        drawRing(canvas, 0, 0, red);
      },
      2,
    ),
    storey: paintStill([left - 6, -4, wide + 12, 60 * scale], (canvas) => drawStorey(canvas, box, plank, shade), 1.5),
    bells: BELLS.map((_, n) => paintStill([-70, -16, 150, 50], (canvas) => drawBell(canvas, n, shade), 2.4)),
  };
}
