import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, around, evenly, fill, type Ink, inside, line, lit, oval, shape } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { GuestName } from './pools';

/** Somebody seen from above, who swims upwards. Limbs row: `swing` degrees to each side of `turn`. */
type Limb = { x: number; y: number; turn: number; swing: number; late: number };
type Swimmer = { size: number; body: (canvas: SkCanvas) => void; limb?: (canvas: SkCanvas) => void; limbs: readonly Limb[] };

const eyes = (canvas: SkCanvas, y: number, apart: number, r: number) => {
  for (const side of [-1, 1]) {
    canvas.drawCircle(side * apart, y, r, fill('#1B1820'));
    canvas.drawCircle(side * apart - 0.3 * r, y - 0.4 * r, 0.35 * r, fill('#FFFFFF', 0.95));
  }
};

const YELLOW = ['#FFF0A0', '#FFCB3A', '#E08A1E'];
const BROWN = ['#C98B58', '#8E5833', '#57341F'];
const SKIN = ['#FFDCC0', '#EDB08A', '#B9755A'];

const SWIMMERS: Readonly<Record<GuestName, Swimmer>> = {
  ducks: {
    size: 1,
    limbs: [],
    body(canvas) {
      canvas.drawPath(shape('M-7 18 Q0 34 7 18Z'), fill('#E9A02A'));
      canvas.drawOval(oval(0, 4, 17, 21), lit(0, 4, 20, YELLOW));
      for (const side of [-1, 1]) {
        canvas.drawPath(
          shape(`M${side * 7} -8 C${side * 21} -6 ${side * 20} 14 ${side * 6} 20 C${side * 10} 8 ${side * 9} 0 ${side * 7} -8Z`),
          lit(side * 12, 4, 14, YELLOW),
        );
        canvas.drawPath(shape(`M${side * 15} 2 q${side * 1} 8 ${side * -6} 14`), line('#D98A1E', 1.4, 0.6));
      }
      canvas.drawPath(shape('M-5 -28 Q0 -38 5 -28Z'), lit(0, -30, 7, ['#FFB070', '#EE7A30', '#B9501E']));
      canvas.drawCircle(0, -20, 11, lit(0, -20, 11, YELLOW));
      eyes(canvas, -23, 7, 1.9);
    },
  },
  swimmer: {
    size: 1.15,
    limbs: [
      { x: -15, y: 0, turn: -30, swing: 62, late: 0 },
      { x: 15, y: 0, turn: 30, swing: -62, late: 0 },
    ],
    limb(canvas) {
      canvas.drawPath(shape('M0 0 C2 -10 1 -20 0 -30'), line('#C98466', 9.5));
      canvas.drawPath(shape('M-0.6 0 C1.4 -10 0.4 -20 -0.6 -30'), line('#F2BC98', 7));
      canvas.drawOval(oval(0, -33, 4.4, 6), lit(0, -33, 6, SKIN));
    },
    body(canvas) {
      for (const side of [-1, 1]) canvas.drawPath(shape(`M${side * 5} 26 Q${side * 9} 40 ${side * 5} 56`), line('#E3A684', 8, 0.62));
      const suit = shape('M-17 -2 C-18 12 -13 24 -11 34 Q0 40 11 34 C13 24 18 12 17 -2 Q0 -12 -17 -2Z');
      canvas.drawPath(suit, lit(0, 10, 24, ['#FF8C8C', '#E0455A', '#9A2440']));
      inside(canvas, suit, () => {
        for (let n = 0; n < 12; n++)
          canvas.drawCircle(-12 + 8 * (n % 4) + 4 * (Math.floor(n / 4) % 2), 2 + 11 * Math.floor(n / 4), 1.9, fill('#FFF5E6', 0.95));
      });
      canvas.drawOval(oval(0, -5, 18, 7), lit(0, -5, 16, SKIN));
      canvas.drawCircle(0, -15, 13, lit(0, -15, 13, ['#FFFDF6', '#F4D9E4', '#C993B0']));
      for (let n = 0; n < 7; n++) {
        const [x, y] = [8.4 * Math.sin(0.9 * n), -15 + 8.4 * Math.cos(0.9 * n)];
        for (let petal = 0; petal < 5; petal++)
          canvas.drawCircle(x + 2 * Math.sin(1.257 * petal), y + 2 * Math.cos(1.257 * petal), 1.6, fill(n % 2 ? '#F0668A' : '#FFB340'));
        canvas.drawCircle(x, y, 1.2, fill('#FFF3B0'));
      }
    },
  },
  turtle: {
    size: 1.1,
    limbs: [
      { x: -18, y: -12, turn: -70, swing: 26, late: 0 },
      { x: 18, y: -12, turn: 70, swing: -26, late: 0 },
      { x: -15, y: 17, turn: -140, swing: 14, late: 1.6 },
      { x: 15, y: 17, turn: 140, swing: -14, late: 1.6 },
    ],
    limb(canvas) {
      canvas.drawPath(shape('M-5 2 C-8 -10 -4 -24 2 -27 C6 -20 7 -8 5 2Z'), lit(0, -12, 14, ['#C6E08A', '#7FAE52', '#47743A']));
    },
    body(canvas) {
      canvas.drawPath(shape('M-4 24 L0 34 L4 24Z'), fill('#6E9C4A'));
      canvas.drawOval(oval(0, -28, 9, 11), lit(0, -28, 11, ['#D6EC9A', '#8DBB5C', '#4E7E3E']));
      eyes(canvas, -32, 5.6, 1.7);
      const shell = oval(0, 0, 23, 27);
      canvas.drawOval(shell, lit(0, 0, 26, ['#E9B56A', '#A8713A', '#5E3C22']));
      canvas.drawOval(oval(0, 0, 21.6, 25.6), line('#F6D49A', 1.6, 0.5));
      canvas.drawPath(
        shape('M0 -13 L9 -7 L9 7 L0 13 L-9 7 L-9 -7Z M0 -13 V-25 M9 -7 L20 -13 M9 7 L20 13 M0 13 V25 M-9 7 L-20 13 M-9 -7 L-20 -13'),
        line('#5E3C22', 2, 0.75),
      );
    },
  },
  dog: {
    size: 1.15,
    limbs: [
      { x: -12, y: -8, turn: -14, swing: 22, late: 0 },
      { x: 12, y: -8, turn: 14, swing: 22, late: 3.14 },
      { x: 0, y: 30, turn: 180, swing: 38, late: 0 },
    ],
    limb(canvas) {
      canvas.drawPath(shape('M0 2 Q2 -8 0 -18'), line('#57341F', 8));
      canvas.drawPath(shape('M-0.8 2 Q1.2 -8 -0.8 -18'), line('#A66A3F', 5.6));
    },
    body(canvas) {
      canvas.drawOval(oval(0, 12, 14, 24), lit(0, 10, 22, BROWN));
      canvas.drawOval(oval(0, -18, 14, 15), lit(0, -18, 15, BROWN));
      canvas.drawOval(oval(0, -31, 7.6, 8.5), lit(0, -31, 8, ['#E3B88A', '#B58258', '#7A4E30']));
      canvas.drawOval(oval(0, -37, 3.8, 2.9), fill('#241A1C'));
      for (const side of [-1, 1])
        canvas.drawPath(
          shape(`M${side * 9} -28 C${side * 22} -26 ${side * 24} -10 ${side * 15} -5 C${side * 11} -10 ${side * 11} -20 ${side * 9} -28Z`),
          lit(side * 15, -17, 11, ['#8E5833', '#5E3A22', '#3A2214']),
        );
      eyes(canvas, -25, 6, 2.1);
      canvas.drawPath(shape('M-13 -7 Q0 0 13 -7'), line('#D8434A', 4));
      canvas.drawCircle(0, -3, 2.6, fill('#FFD25E'));
    },
  },
  otter: {
    size: 1.1,
    limbs: [{ x: 0, y: 32, turn: 180, swing: 16, late: 0 }],
    limb(canvas) {
      canvas.drawPath(shape('M-6 2 C-7 -12 -3 -26 0 -32 C3 -26 7 -12 6 2Z'), lit(0, -12, 16, BROWN));
    },
    body(canvas) {
      for (const side of [-1, 1]) canvas.drawOval(oval(side * 12, 30, 6, 8), lit(side * 12, 30, 8, BROWN));
      canvas.drawOval(oval(0, 6, 18, 32), lit(0, 4, 28, BROWN));
      canvas.drawOval(oval(0, 8, 11.5, 24), fill('#E6C49C', 0.75, 2));
      canvas.drawCircle(0, -30, 15, lit(0, -30, 15, BROWN));
      for (const side of [-1, 1]) canvas.drawCircle(side * 13, -36, 3.8, lit(side * 13, -36, 4, BROWN));
      canvas.drawOval(oval(0, -25, 10, 8), fill('#EBD2B0', 0.95, 0.8));
      canvas.drawOval(oval(0, -28, 4, 3), fill('#2A1C1C'));
      canvas.drawPath(
        shape('M0 -25 q-1 4 -5 3 M0 -25 q1 4 5 3 M-8 -25 l-11 -2 M-8 -23 l-10 3 M8 -25 l11 -2 M8 -23 l10 3'),
        line('#5A3A28', 1, 0.8),
      );
      canvas.drawPath(shape('M-9 -33 q3 -3 6 0 M3 -33 q3 -3 6 0'), line('#241A1C', 1.8));
      canvas.drawPath(shape('M-9 2 C-9 -9 9 -9 9 2 Q0 8 -9 2Z'), lit(0, -3, 10, ['#FFF6EC', '#F0C8B8', '#B98478']));
      canvas.drawPath(shape('M0 4 V-6 M0 4 L-6 -4 M0 4 L6 -4'), line('#B07A6C', 1, 0.8));
      for (const side of [-1, 1]) canvas.drawOval(oval(side * 11, 0, 5, 6), lit(side * 11, 0, 6, BROWN));
    },
  },
  hedgehog: {
    size: 1.1,
    limbs: [],
    body(canvas) {
      const bed = shape('M-25 -40 Q0 -48 25 -40 Q30 0 25 44 Q0 50 -25 44 Q-30 0 -25 -40Z');
      canvas.drawPath(bed, lit(0, 0, 46, ['#FFFFFF', '#F6E7D2', '#C6A98C']));
      inside(canvas, bed, () => {
        for (let n = -1; n <= 1; n++)
          canvas.drawPath(
            shape(`M${17 * n - 4} -60 V60 H${17 * n + 4} V-60Z`),
            across([17 * n - 4, 0], [17 * n + 4, 0], evenly(['#FF9A6A', '#EE6A3E', '#C04A2A'])),
          );
      });
      canvas.drawOval(oval(0, -33, 19, 8), lit(0, -33, 18, ['#FFE9A8', '#F6C14A', '#BE7F22']));
      const quills: Ink[] = ['#A58262', '#6A4C38', '#3A281E'];
      canvas.drawOval(oval(0, 8, 18, 22), lit(0, 8, 22, quills));
      for (let n = 0; n < 70; n++) {
        const [turn, far] = [2.4 * n, 2.5 * Math.sqrt(n)];
        const [x, y] = [0.8 * far * Math.sin(turn), 8 + far * Math.cos(turn)];
        canvas.drawPath(shape(`M${x} ${y} l${2 * Math.sin(turn)} ${4 + Math.cos(turn)}`), line(n % 3 ? '#D8BC98' : '#2E2018', 1.2, 0.85));
      }
      canvas.drawOval(oval(0, -20, 11, 10), lit(0, -20, 11, ['#F8DFC0', '#DDB58E', '#A67E5E']));
      canvas.drawCircle(0, -29, 2.8, fill('#241A1C'));
      canvas.drawPath(shape('M-10 -22 H10 M-9 -22 q0 6 4 6 q4 0 4 -6 M1 -22 q0 6 4 6 q4 0 4 -6'), line('#1C2A44', 1.6));
      for (const side of [-1, 1]) canvas.drawOval(oval(side * 5, -20, 3.8, 3), fill('#24406A'));
    },
  },
};

export type SwimmerArt = { size: number; body: Still; limb?: Still; limbs: readonly Limb[] };

export function paintSwimmer(name: GuestName): SwimmerArt {
  const { size, body, limb, limbs } = SWIMMERS[name];
  return {
    size,
    limbs,
    body: paintStill([-40, -52, 80, 112], body, 2.4),
    limb: limb && paintStill([-12, -44, 24, 50], limb, 2.4),
  };
}

/** `beat` is how far its strokes are, in radians. */
export function drawSwimmer(
  canvas: SkCanvas,
  { size, body, limb, limbs }: SwimmerArt,
  turn: number,
  beat: number,
  scale: number,
  paint: SkPaint,
) {
  'worklet';
  canvas.save();
  canvas.rotate((180 * turn) / Math.PI, 0, 0);
  canvas.scale(scale * size, scale * size);
  if (limb)
    for (const { x, y, turn: rests, swing, late } of limbs) drawStamp(canvas, limb, x, y, 1, paint, rests + swing * Math.sin(beat + late));
  drawStamp(canvas, body, 0, 0, 1, paint);
  canvas.restore();
}

/** He crouches, and is long when he leaps. */
export const paintFrog = () =>
  paintStill(
    [-20, -22, 40, 44],
    (canvas) => {
      const skin = ['#CDEB86', '#7DBB48', '#3B7A38'];
      for (const side of [-1, 1]) {
        canvas.drawPath(shape(`M${side * 6} 8 C${side * 18} 2 ${side * 17} 14 ${side * 9} 16 L${side * 16} 19`), line('#5A9A3E', 4));
        canvas.drawPath(
          shape(`M${side * 7} -4 L${side * 14} -9 M${side * 14} -9 l${side * 1} -4 M${side * 14} -9 l${side * 4} -1`),
          line('#5A9A3E', 2.6),
        );
      }
      canvas.drawOval(oval(0, 3, 9.5, 13), lit(0, 2, 13, skin));
      canvas.drawOval(oval(0, -8, 8.6, 7.4), lit(0, -8, 9, skin));
      canvas.drawPath(shape('M-4 -2 Q-6 6 -3 13 M4 -2 Q6 6 3 13'), line('#E4F5AE', 1.5, 0.7));
      for (const side of [-1, 1]) {
        canvas.drawCircle(side * 6, -10, 3.3, lit(side * 6, -10, 3.4, skin));
        canvas.drawCircle(side * 6.4, -10.4, 1.8, fill('#1B1820'));
      }
    },
    2.6,
  );

export const paintBall = () =>
  paintStill(
    [-32, -32, 64, 64],
    (canvas) => {
      const inks = ['#F0524A', '#FFF8EC', '#FFC53A', '#FFF8EC', '#3AA2D6', '#FFF8EC'];
      const edge = shape('M-27 0 A27 27 0 1 0 27 0 A27 27 0 1 0 -27 0Z');
      inside(canvas, edge, () => {
        inks.forEach((ink, n) => {
          const at = (turn: number) => `${-4 + 60 * Math.cos(turn)} ${-5 + 60 * Math.sin(turn)}`;
          const [from, to] = [(Math.PI * n) / 3, (Math.PI * (n + 1)) / 3];
          canvas.drawPath(
            shape(
              `M-4 -5 Q${-4 + 22 * Math.cos(from + 0.5)} ${-5 + 22 * Math.sin(from + 0.5)} ${at(from)} L${at(to)} Q${-4 + 22 * Math.cos(to + 0.5)} ${-5 + 22 * Math.sin(to + 0.5)} -4 -5Z`,
            ),
            fill(ink),
          );
        });
      });
      canvas.drawCircle(-4, -5, 4, fill('#FFF8EC'));
    },
    2.4,
  );

/** Its light does not turn with it. */
export const paintGloss = () =>
  paintStill(
    [-32, -32, 64, 64],
    (canvas) => {
      const shade = around([-9, -11], 42, [
        [0, '#FFFFFF', 0.5],
        [0.3, '#FFFFFF', 0.06],
        [0.6, '#0A3A52', 0.04],
        [1, '#0A3A52', 0.55],
      ]);
      canvas.drawCircle(0, 0, 27.2, shade);
      canvas.drawOval(oval(-10, -13, 6, 4), fill('#FFFFFF', 0.75, 1.4));
    },
    2.4,
  );
