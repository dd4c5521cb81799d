import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, line, shape } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { GardenArt } from './art';
import { sharedGap } from './bubbles';
import { CLOTHS } from './place';
import { type Bubble, RING, SECOND } from './world';

/** A smaller ring on top of the first. */
export const paintSecond = (): Still => {
  const radius = SECOND * RING;
  const y = -RING - radius - 5;
  return paintStill([-34, y - 34, 68, 68], (canvas) => {
    canvas.drawCircle(1, y + 1.6, radius, line('#7A2350', 6.4, 0.5, 1));
    const paint = across([-radius, y - radius], [radius, y + radius], evenly(['#FF9CC4', '#E85C97', '#B13A72']));
    paint.setStyle(1);
    paint.setStrokeWidth(6.4);
    canvas.drawCircle(0, y, radius, paint);
    canvas.drawArc(Skia.XYWHRect(-radius, y - radius, 2 * radius, 2 * radius), 190, 70, false, line('#FFFFFF', 1.6, 0.7, 0.4));
  });
};

/** Ferns that grow from below, as on a cold window. */
export const paintFerns = (): Still =>
  paintStill(
    [-1, -1, 2, 2],
    (canvas) => {
      canvas.clipPath(shape('M-0.97 0a0.97 0.97 0 1 0 1.94 0a0.97 0.97 0 1 0 -1.94 0Z'), ClipOp.Intersect, true);
      const frond = (x: number, y: number, way: number, long: number, width: number) => {
        const [cos, sin] = [Math.cos(way), Math.sin(way)];
        canvas.drawLine(x, y, x + long * cos, y + long * sin, line('#FFFFFF', width, 0.75));
        if (width < 0.008) return;
        for (let n = 1; n < 9; n++) {
          const [px, py] = [x + (n / 9) * long * cos, y + (n / 9) * long * sin];
          for (const side of [-1, 1]) frond(px, py, way + side * 0.95, long * 0.34 * (1 - n / 11), 0.45 * width);
        }
      };
      for (let n = 0; n < 11; n++) {
        const turn = (2 * Math.PI * (n + 0.3 * (n % 2))) / 11;
        frond(0.98 * Math.cos(turn), 0.98 * Math.sin(turn), turn + Math.PI + 0.5 * Math.sin(5 * n), 0.72 + 0.2 * Math.sin(3 * n), 0.026);
      }
      canvas.drawPaint(
        around([0, 0], 1, [
          [0.5, '#E8F6FF', 0.04],
          [0.86, '#DDF1FF', 0.34],
          [1, '#FFFFFF', 0.72],
        ]),
      );
    },
    150,
  );

export function drawIce(canvas: SkCanvas, { ferns, over }: GardenArt, x: number, y: number, radius: number, frost: number) {
  'worklet';
  canvas.save();
  // It climbs up the skin.
  canvas.clipRect(
    { x: x - radius, y: y + radius - 2.06 * radius * frost, width: 2 * radius, height: 2.2 * radius },
    ClipOp.Intersect,
    true,
  );
  over.setAlphaf(Math.min(1, 0.3 + frost));
  drawStamp(canvas, ferns, x, y, radius, over);
  over.setAlphaf(1);
  canvas.restore();
}

/** It tumbles slowly, as things do without weight. */
export function drawSock(canvas: SkCanvas, { cloths, things }: GardenArt, n: number, x: number, y: number, radius: number, turn: number) {
  'worklet';
  const { wide, long } = CLOTHS[n];
  const size = Math.min(0.84, (1.3 * radius) / long);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.scale(size, size);
  drawStamp(canvas, cloths[n], -wide / 2, -long / 2, 1, things);
  canvas.restore();
}

/** Two that share a wall. It bulges into the larger one, for in the smaller one the air is tighter. */
export function drawShared(canvas: SkCanvas, { edge }: GardenArt, large: Bubble, small: Bubble, draw: (one: Bubble) => void) {
  'worklet';
  const [dx, dy] = [small.x - large.x, small.y - large.y];
  const far = Math.hypot(dx, dy) || 1;
  const degrees = (Math.atan2(dy, dx) * 180) / Math.PI;
  const [a, b] = [large.radius, small.radius];
  const touch = far < a + b;
  // from the middle of the large one to where both meet
  const cut = touch ? (far * far + a * a - b * b) / (2 * far) : 1e4;
  for (const [one, from, wide] of [
    [large, -3 * a, 3 * a + cut],
    [small, touch ? cut : -3 * a, 6 * a],
  ] as const) {
    canvas.save();
    canvas.translate(large.x, large.y);
    canvas.rotate(degrees, 0, 0);
    canvas.clipRect({ x: from, y: -3 * a, width: wide, height: 6 * a }, ClipOp.Intersect, true);
    canvas.rotate(-degrees, 0, 0);
    canvas.translate(-large.x, -large.y);
    draw(one);
    canvas.restore();
  }
  if (!touch || far < 0.3 * sharedGap(a, b)) return;
  const half = Math.sqrt(Math.max(0, a * a - cut * cut));
  const bend = Math.max(half * 1.02, (a * b) / Math.max(0.01, a - b));
  const middle = cut + Math.sqrt(bend * bend - half * half);
  const sweep = (Math.asin(Math.min(1, half / bend)) * 180) / Math.PI;
  canvas.save();
  canvas.translate(large.x, large.y);
  canvas.rotate(degrees, 0, 0);
  canvas.drawArc({ x: middle - bend, y: -bend, width: 2 * bend, height: 2 * bend }, 180 - sweep, 2 * sweep, false, edge);
  canvas.restore();
}

/** The head of a chain looks where it goes. */
export function drawFace(canvas: SkCanvas, { ink }: GardenArt, { x, y, radius, vx, vy }: Bubble, seconds: number) {
  'worklet';
  const way = vx < -4 ? -1 : 1;
  const [lookX, lookY] = [x + way * 0.3 * radius, y - 0.1 * radius + Math.min(3, Math.max(-3, 0.05 * vy))];
  // now and then it blinks
  const open = seconds % 3.7 < 0.13 ? 0.1 : 1;
  for (const side of [-1, 1]) {
    const eye = lookX + side * 0.24 * radius;
    canvas.drawLine(eye, lookY - 1.8 * open, eye, lookY + 1.8 * open, ink);
  }
  canvas.drawArc({ x: lookX - 0.17 * radius, y: lookY + 0.08 * radius, width: 0.34 * radius, height: 0.26 * radius }, 20, 140, false, ink);
  for (const side of [-0.16, 0.36]) {
    const root = { x: x + side * radius, y: y - 0.94 * radius };
    canvas.drawLine(root.x, root.y, root.x + way * 0.16 * radius, root.y - 0.42 * radius, ink);
  }
}
