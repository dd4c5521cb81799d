import { ClipOp, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { fill, line, oval, placed, polygon, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { clamp } from '@/kit/numbers/random';

/** So many figures run around a vessel, each a twelfth of its step further than the one before. */
export const FIGURES = 12;
export type Frieze = 'runners' | 'dolphins' | 'cranes' | 'jugglers' | 'frogs';

/** A figure's field, and the pixels for each of its points. */
const [WIDE, HIGH, DETAIL] = [55, 140, 2.6];
const GROUND = 101;

/** Red is slip, green is scratched into it, blue is madder. */
const SLIP = () => fill('#FF0000');
const SCRATCH = (width = 0.7) => line('#FFFF00', width);
const MADDER = () => fill('#FF00FF');

type Spot = readonly [x: number, y: number];
const from = ([x, y]: Spot, angle: number, long: number): Spot => [x + long * Math.sin(angle), y + long * Math.cos(angle)];

function limb(canvas: SkCanvas, [x0, y0]: Spot, r0: number, [x1, y1]: Spot, r1: number, paint: SkPaint) {
  const long = Math.hypot(x1 - x0, y1 - y0) || 1;
  const [nx, ny] = [(y1 - y0) / long, (x0 - x1) / long];
  canvas.drawCircle(x0, y0, r0, paint);
  canvas.drawCircle(x1, y1, r1, paint);
  canvas.drawPath(
    polygon([
      [x0 + nx * r0, y0 + ny * r0],
      [x1 + nx * r1, y1 + ny * r1],
      [x1 - nx * r1, y1 - ny * r1],
      [x0 - nx * r0, y0 - ny * r0],
    ]),
    paint,
  );
}

/** A leg at a moment of its step: hip, knee, heel and toe. */
function leg(hip: Spot, step: number) {
  const thigh = 0.3 + 0.88 * Math.sin(step);
  const bent = 0.22 + 1.7 * Math.max(0, Math.cos(step + 0.45)) ** 1.3;
  const knee = from(hip, thigh, 17);
  const heel = from(knee, thigh - bent, 17);
  const toe = from(heel, thigh - bent + 1.25, 6.5);
  return { knee, heel, toe };
}

function runner(canvas: SkCanvas, step: number) {
  const paint = SLIP();
  const rest: Spot = [25, 0];
  const legs = [leg(rest, step + Math.PI), leg(rest, step)];
  // With both legs spread it flies.
  const lowest = Math.max(31.5, ...legs.flatMap(({ heel, toe }) => [heel[1], toe[1]]));
  const hip: Spot = [25, GROUND - 1.5 - lowest - 2.4 * (0.5 - 0.5 * Math.cos(2 * step + 0.6))];
  const chest = from(hip, Math.PI - 0.24, 19);
  const neck = from(chest, Math.PI - 0.3, 7);
  const head = from(neck, Math.PI - 0.42, 5.4);
  const arm = (swing: number) => {
    const upper = -0.1 + 1.05 * Math.sin(swing);
    const elbow = from(chest, upper, 11);
    const hand = from(elbow, upper + 1.45 + 0.3 * Math.sin(swing), 10.5);
    limb(canvas, chest, 2.9, elbow, 2.1, paint);
    limb(canvas, elbow, 2.1, hand, 1.4, paint);
    limb(canvas, hand, 1.6, from(hand, upper + 1.9, 2.6), 0.8, paint);
    return elbow;
  };
  arm(step); // the far one
  for (const [n, at] of [step + Math.PI, step].entries()) {
    const { knee, heel, toe } = leg(hip, at);
    if (n) {
      // A scratched line keeps the near thigh apart from the far one.
      canvas.drawLine(hip[0] + 4.6, hip[1] - 1, knee[0] + 3, knee[1] - 2, SCRATCH(1.7));
    }
    limb(canvas, hip, 5.6, knee, 3.3, paint);
    limb(canvas, knee, 3.3, heel, 1.5, paint);
    // A runner's calf.
    const calf: Spot = [knee[0] * 0.68 + heel[0] * 0.32, knee[1] * 0.68 + heel[1] * 0.32];
    canvas.drawCircle(calf[0] - 0.9, calf[1], 3.2, paint);
    limb(canvas, heel, 1.7, toe, 1, paint);
  }
  limb(canvas, hip, 5.4, chest, 6.6, paint);
  canvas.drawCircle(chest[0] + 1.4, chest[1] + 2.4, 6.1, paint);
  limb(canvas, chest, 3.2, neck, 2.4, paint);
  canvas.drawPath(
    polygon([
      [hip[0] - 5.2, hip[1] - 3.6],
      [hip[0] + 5.4, hip[1] - 2],
      [hip[0] + 7, hip[1] + 5.6],
      [hip[0] - 6.4, hip[1] + 3.6],
    ]),
    MADDER(),
  );
  // Head, nose, beard, hair and its band.
  canvas.drawOval(oval(head[0], head[1], 5, 5.4), paint);
  canvas.drawPath(
    polygon([
      [head[0] + 3.4, head[1] - 3],
      [head[0] + 7.2, head[1] + 1.2],
      [head[0] + 4.4, head[1] + 2],
      [head[0] + 5.6, head[1] + 7.4],
      [head[0] - 0.4, head[1] + 5],
    ]),
    paint,
  );
  canvas.drawOval(oval(head[0] - 4.2, head[1] + 2.2, 3, 3.6), paint);
  canvas.drawLine(head[0] - 5, head[1] - 1.6, head[0] + 4.4, head[1] - 3, line('#FF00FF', 1.5));
  canvas.drawCircle(head[0] + 2.4, head[1] + 0.2, 0.9, SCRATCH(0.6));
  canvas.drawLine(chest[0] - 1, chest[1] + 6.4, chest[0] + 6, chest[1] + 5, SCRATCH());
  canvas.drawLine(chest[0] + 1, chest[1] + 10, chest[0] + 4.4, chest[1] + 9.3, SCRATCH());
  canvas.drawCircle(chest[0], chest[1], 4.3, SCRATCH(1));
  canvas.drawCircle(chest[0], chest[1], 3.8, paint);
  arm(step + Math.PI);
}

const DOLPHIN = shape(
  'M 25 3 C 20 -4 10 -9 0 -8 C -9 -7 -17 -3 -24 3 L -32 1 C -31 6 -29 8 -27 9 C -29 12 -30 15 -29 19 C -25 17 -22 12 -21 8 C -12 6 -6 6 0 7 C 9 8 16 8 20 6 L 30 8 C 30 5 28 4 25 3 Z',
);
const FIN = shape('M 2 -7 C -2 -12 -7 -15 -12 -15 C -10 -11 -9 -8 -8 -6 Z M 8 6 C 6 11 2 15 -3 17 C -2 12 0 9 1 6 Z');

/** Two leap out of the waves by turns, so that one is always in the air. */
function dolphin(canvas: SkCanvas, step: number) {
  canvas.save();
  canvas.clipRect(Skia.XYWHRect(-30, 22, 140, GROUND - 32), ClipOp.Intersect, true);
  for (const at of [step, step + Math.PI]) {
    const [x, y] = [WIDE / 2 - 17 * Math.cos(at), GROUND - 8 - 48 * Math.sin(at)];
    if (Math.sin(at) < -0.35) continue;
    placed(canvas, [x, y], Math.atan2(-48 * Math.cos(at), 17 * Math.max(0, Math.sin(at)) + 22), () => {
      canvas.scale(0.84, 0.84);
      canvas.drawPath(DOLPHIN, SLIP());
      canvas.drawPath(FIN, MADDER());
      canvas.drawPath(shape('M 20 3 C 10 1 -8 0 -20 5'), SCRATCH(1));
      canvas.drawCircle(17, -1, 1.2, SCRATCH(0.8));
    });
  }
  canvas.restore();
  const wave = shape(
    'M 0 103 L 0 92 C 3 83 13 81 16 87 C 18 92 12 95 10 91 C 9 97 16 98 18.33 92 C 21.33 83 31.33 81 34.33 87 C 36.33 92 30.33 95 28.33 91 C 27.33 97 34.33 98 36.66 92 C 39.66 83 49.66 81 52.66 87 C 54.66 92 48.66 95 46.66 91 C 45.66 97 52.66 98 55 92 L 55 103 Z',
  );
  canvas.drawPath(wave, SLIP());
}

/** Its wings beat; neck and legs are stretched out. */
function crane(canvas: SkCanvas, step: number) {
  const paint = SLIP();
  const beat = Math.sin(step);
  const y = 64 + 4.5 * beat;
  const wing = (lift: number, far: boolean) => {
    const tip = lift + 0.55 * Math.cos(step);
    const x0 = far ? 30 : 26;
    const elbow: Spot = [x0 + 1, y - 17 * Math.sin(lift)];
    const end: Spot = [x0 - 9, elbow[1] - 19 * Math.sin(tip)];
    const outline = polygon([
      [x0 + 8, y - 1],
      [elbow[0] + 6, elbow[1]],
      end,
      [end[0] - 5, end[1] + 5 * Math.sign(lift || 1)],
      [elbow[0] - 11, elbow[1] + 3],
      [x0 - 10, y + 1],
    ]);
    canvas.drawPath(outline, far ? MADDER() : paint);
    if (far) return;
    for (let n = 0; n < 5; n++)
      canvas.drawLine(x0 + 4 - 3.4 * n, y - 2, elbow[0] + 1 - 3.2 * n - 0.4 * n, elbow[1] * 0.7 + end[1] * 0.3 + 2 + 0.6 * n, SCRATCH(0.7));
  };
  wing(1.15 * beat + 0.25, true);
  canvas.drawOval(oval(26, y, 13, 5.2), paint);
  canvas.drawPath(
    shape(`M 36 ${y - 3} C 43 ${y - 3} 42 ${y - 12} 49 ${y - 11} L 50 ${y - 8.6} C 45 ${y - 8} 46 ${y + 1} 35 ${y + 3} Z`),
    paint,
  );
  canvas.drawCircle(49, y - 10, 2.5, paint);
  canvas.drawPath(
    polygon([
      [50, y - 11.6],
      [58, y - 8.6],
      [50, y - 8],
    ]),
    paint,
  );
  canvas.drawPath(
    polygon([
      [15, y - 2],
      [-2, y + 3 - beat],
      [-3, y + 4.6 - beat],
      [14, y + 3.6],
    ]),
    paint,
  );
  canvas.drawCircle(49.4, y - 10.4, 0.7, SCRATCH(0.6));
  wing(1.15 * beat, false);
  // Reeds below.
  for (let n = 0; n < 5; n++)
    canvas.drawPath(
      shape(
        `M ${5 + 11 * n} ${GROUND} C ${5 + 11 * n} ${92 - (n % 2) * 4} ${8 + 11 * n} 88 ${9 + 11 * n} ${84 - (n % 2) * 5} C ${10 + 11 * n} 90 ${8 + 11 * n} 95 ${7.5 + 11 * n} ${GROUND} Z`,
      ),
      paint,
    );
}

/** Three balls go round, always one of them in the air above his head. */
function juggler(canvas: SkCanvas, step: number) {
  const paint = SLIP();
  const sway = Math.sin(step);
  const hip: Spot = [27 + 1.2 * sway, 70 + 1.2 * Math.cos(2 * step)];
  for (const side of [-1, 1]) {
    const foot: Spot = [27 + 8 * side, GROUND - 2];
    const knee: Spot = [27 + 9.5 * side + sway, (hip[1] + foot[1]) / 2];
    limb(canvas, [hip[0] + 2 * side, hip[1]], 5, knee, 3.2, paint);
    limb(canvas, knee, 3.2, foot, 1.7, paint);
    limb(canvas, foot, 1.7, [foot[0] + 5 * side, foot[1] + 0.6], 1, paint);
  }
  const chest: Spot = [hip[0] - 0.6 * sway, hip[1] - 18];
  limb(canvas, hip, 5.6, chest, 7, paint);
  canvas.drawPath(
    polygon([
      [hip[0] - 6, hip[1] - 4],
      [hip[0] + 6, hip[1] - 4],
      [hip[0] + 8, hip[1] + 7],
      [hip[0] - 8, hip[1] + 7],
    ]),
    MADDER(),
  );
  const hands = [-1, 1].map((side): Spot => [27 + 15 * side, 55 - 4 * Math.sin(1.5 * step + side)]);
  hands.forEach((hand, n) => {
    const side = 2 * n - 1;
    const elbow: Spot = [chest[0] + 12 * side, chest[1] + 9];
    limb(canvas, [chest[0] + 5 * side, chest[1] - 1], 2.9, elbow, 2.1, paint);
    limb(canvas, elbow, 2.1, hand, 1.6, paint);
  });
  const head: Spot = [chest[0], chest[1] - 12];
  limb(canvas, chest, 3, head, 2.6, paint);
  canvas.drawOval(oval(head[0], head[1], 5, 5.6), paint);
  canvas.drawLine(head[0] - 5, head[1] - 2.4, head[0] + 5, head[1] - 2.4, line('#FF00FF', 1.5));
  canvas.drawCircle(head[0] + 1.8, head[1] + 0.4, 0.9, SCRATCH(0.6));
  canvas.drawLine(chest[0] - 4, chest[1] + 3, chest[0] + 4, chest[1] + 3, SCRATCH());
  for (let n = 0; n < 3; n++) {
    // from hand to hand in a high bow, and back in a low one
    const t = (step / (2 * Math.PI) + n / 3) % 1;
    const way = 2 * t;
    const part = way % 1;
    const x = way < 1 ? 12 + 30 * part : 42 - 30 * part;
    const y = 52 - (way < 1 ? 4 * 26 : 4 * 19) * part * (1 - part);
    canvas.drawCircle(x, y, 3.4, n ? paint : MADDER());
    canvas.drawCircle(x - 0.8, y - 0.8, 1, SCRATCH(0.6));
  }
}

/** It crouches, leaps over the reeds, and lands. */
function frog(canvas: SkCanvas, step: number) {
  const paint = SLIP();
  const t = (step / (2 * Math.PI)) % 1;
  const up = clamp((t - 0.25) / 0.6, 0, 1);
  const air = 4 * up * (1 - up);
  const crouch = t < 0.25 ? Math.sin((t / 0.25) * Math.PI) : 0;
  // it lands where the next one sat
  const [x, y] = [14 + WIDE * up, GROUND - 13 + 3 * crouch - 40 * air];
  const lean = -0.5 * (up > 0 && up < 1 ? 1 - 2 * up : 0) - 0.12;
  placed(canvas, [x, y], lean, () => {
    // a long hind leg, stretched in the air
    const knee: Spot = [-8 - 5 * air, 1 + 3 * air];
    const heel: Spot = [-2 - 17 * air, 10 - 3 * air];
    limb(canvas, [-7, 2], 4.4, knee, 3.2, paint);
    limb(canvas, knee, 3, heel, 1.8, paint);
    limb(canvas, heel, 1.7, [heel[0] + 7 - 13 * air, heel[1] + 1], 1.2, paint);
    limb(canvas, [7, 3], 2.4, [9 + 4 * air, 11 - 6 * air], 1.4, paint);
    canvas.drawOval(oval(0, -1 + 0.6 * crouch, 12.5, 8 - crouch), paint);
    canvas.drawOval(oval(9, -4, 6.6, 5.2), paint);
    canvas.drawCircle(9, -9, 3.2, paint);
    canvas.drawCircle(9.6, -9.4, 1.3, SCRATCH(0.9));
    canvas.drawPath(shape('M 4 -1 C 8 1 12 0 15 -3'), SCRATCH(0.9));
    for (const spot of [-6, -1, 4]) canvas.drawCircle(spot, -3, 1.7, MADDER());
  });
  // reeds, and the water's edge
  for (const at of [2, 49, 53]) canvas.drawLine(at, GROUND, at + 1.6 * Math.sin(step), 76 + (at % 7), line('#FF0000', 1.8));
  canvas.drawOval(oval(50.8 + 1.6 * Math.sin(step), 78, 2, 5), paint);
}

const DRAW = { runners: runner, dolphins: dolphin, cranes: crane, jugglers: juggler, frogs: frog };

/** All that is painted around a vessel, for its shader. */
export const paintFrieze = (kind: Frieze) =>
  paintImage(Math.round(FIGURES * WIDE * DETAIL), Math.round(HIGH * DETAIL), (canvas) => {
    canvas.scale(DETAIL, DETAIL);
    canvas.drawColor(Skia.Color('#000000'));
    const paint = SLIP();
    for (const [top, high] of [
      [0, 4],
      [21, 2.2],
      [GROUND, 3],
      [107, 1.6],
      [129, 1.6],
      [134, 6],
    ])
      canvas.drawRect(Skia.XYWHRect(0, top, FIGURES * WIDE, high), paint);
    for (let n = 0; n < 2 * FIGURES; n++) {
      const x = (n * WIDE) / 2;
      canvas.drawPath(shape(`M ${x + 1.5} 6 L ${x + 26} 6 L ${x + 13.75} 20 Z M ${x + 9} 9 L ${x + 13.75} 14.6 L ${x + 18.5} 9 Z`), paint);
      canvas.drawPath(shape(`M ${x + 9} 9 L ${x + 13.75} 14.6 L ${x + 18.5} 9 Z`), fill('#000000'));
      // A meander.
      canvas.drawPath(
        shape(
          `M ${x} 126 L ${x} 112 L ${x + 20} 112 L ${x + 20} 122 L ${x + 9} 122 L ${x + 9} 117.5 L ${x + 13} 117.5 M ${x + 20} 112 M ${x} 126 L ${x + 27.5} 126`,
        ),
        line('#FF0000', 2.3),
      );
    }
    for (let n = 0; n < FIGURES; n++) {
      for (const round of n === 0 ? [0, FIGURES] : n === FIGURES - 1 ? [n, -1] : [n]) {
        canvas.save();
        canvas.translate(round * WIDE, 0);
        DRAW[kind](canvas, (2 * Math.PI * n) / FIGURES);
        canvas.restore();
      }
    }
  });
