import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, placed } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import type { Track } from './track';

/** A carriage in its picture, seen from above, its front to the right. */
export const CAR = { width: 0.46, height: 0.3, detail: 330 };
/** How far each is behind the one before. */
export const BEHIND = 0.375;

const box = (canvas: SkCanvas, x: number, y: number, width: number, height: number, round: number, ink: string, opacity = 1, blur = 0) =>
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x, y, width, height), round, round), fill(ink, opacity, blur));

/** Round from side to side, like a boiler or a roof. */
const vault = (canvas: SkCanvas, x: number, width: number, half: number, round: number, [light, ink, deep]: readonly string[]) => {
  const paint = across(
    [0, -half],
    [0, half],
    [
      [0, ink],
      [0.3, light],
      [0.6, ink],
      [1, deep],
    ],
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x, -half, width, 2 * half), round, round), paint);
};

const RED = ['#F0776A', '#D9453B', '#A82C28'];
const BRASS = ['#FFE9A8', '#E9B74A', '#A9752A'];

function wagon(canvas: SkCanvas, ink: string, deep: string) {
  canvas.drawLine(0.15, 0, 0.195, 0, line('#3A302E', 0.022));
  box(canvas, -0.165, -0.085, 0.33, 0.17, 0.025, deep);
  box(canvas, -0.165, -0.085, 0.322, 0.162, 0.025, ink);
  box(canvas, -0.14, -0.062, 0.28, 0.124, 0.015, '#3A2A20', 0.72);
}

/** The engine, its coal, the cat, and then what each picture sends, in the order of the pictures. */
const PAINTERS: ((canvas: SkCanvas) => void)[] = [
  (canvas) => {
    box(canvas, -0.18, -0.08, 0.36, 0.16, 0.02, '#3A302E');
    for (const y of [-0.066, 0.066]) canvas.drawCircle(0.19, y, 0.015, fill('#C9BDB0'));
    vault(canvas, -0.06, 0.235, 0.062, 0.03, RED);
    for (const x of [0.0, 0.07]) canvas.drawRect(Skia.XYWHRect(x, -0.062, 0.012, 0.124), fill('#F3C766'));
    canvas.drawCircle(0.1, 0, 0.037, fill('#2C2625'));
    canvas.drawCircle(0.1, 0, 0.037, line('#6A5F5A', 0.01));
    canvas.drawCircle(0.1, 0, 0.019, fill('#0E0B0B'));
    canvas.drawCircle(0.035, 0, 0.024, fill(BRASS[1]));
    canvas.drawCircle(0.029, -0.007, 0.01, fill(BRASS[0]));
    vault(canvas, -0.185, 0.135, 0.088, 0.02, ['#5B7FB4', '#365D94', '#203F6C']);
  },
  (canvas) => {
    wagon(canvas, '#D9453B', '#A82C28');
    for (let n = 0; n < 26; n++) {
      const [x, y] = [-0.118 + 0.047 * (n % 6), -0.045 + 0.03 * (n % 4)];
      canvas.drawCircle(x, y, 0.021, fill(n % 3 ? '#2E2A2E' : '#494349'));
    }
  },
  (canvas) => {
    wagon(canvas, '#5C8FC6', '#38659A');
    box(canvas, -0.125, -0.052, 0.25, 0.104, 0.03, '#F0DFC0');
    // The grey cat is asleep, and goes along.
    canvas.drawOval(Skia.XYWHRect(-0.085, -0.05, 0.165, 0.1), fill('#77737D'));
    canvas.drawOval(Skia.XYWHRect(-0.08, -0.05, 0.15, 0.09), fill('#918D97'));
    for (const x of [-0.045, -0.015, 0.015]) canvas.drawLine(x, -0.045, x + 0.008, -0.012, line('#625E68', 0.009));
    canvas.drawArc(Skia.XYWHRect(-0.09, -0.056, 0.18, 0.11), 40, 140, false, line('#7F7B85', 0.024));
    placed(canvas, [0.055, 0.012], 0.5, () => {
      canvas.drawCircle(0, 0, 0.035, fill('#9B97A1'));
      for (const y of [-0.024, 0.024]) canvas.drawCircle(-0.016, y, 0.011, fill('#77737D'));
      for (const y of [-0.012, 0.012]) canvas.drawLine(0.014, y - 0.006, 0.018, y + 0.006, line('#3E3A44', 0.005));
    });
  },
  (canvas) => {
    wagon(canvas, '#5FA56B', '#3C7A4B');
    for (let n = 0; n < 15; n++) {
      const [x, y] = [-0.112 + 0.056 * (n % 5), -0.036 + 0.036 * Math.floor(n / 5)];
      canvas.drawCircle(x, y, 0.027, fill('#D9772A'));
      canvas.drawCircle(x - 0.004, y - 0.005, 0.021, fill('#F39A42'));
      canvas.drawCircle(x - 0.01, y - 0.01, 0.006, fill('#FFD9A6'));
    }
  },
  (canvas) => {
    wagon(canvas, '#7FA8C9', '#4F7896');
    for (const [x, y, turn] of [
      [-0.09, -0.025, 0.2],
      [0.085, 0.02, -0.25],
      [0, -0.012, 0.05],
    ]) {
      placed(canvas, [x, y], turn, () => {
        box(canvas, -0.05, -0.042, 0.1, 0.086, 0.03, '#BDA98A');
        box(canvas, -0.05, -0.044, 0.094, 0.078, 0.03, '#F1E6D0');
        canvas.drawLine(0.032, -0.03, 0.032, 0.022, line('#B0532F', 0.009));
      });
    }
  },
  (canvas) => {
    wagon(canvas, '#E8B54A', '#B5832B');
    for (const y of [-0.042, 0.042, 0]) {
      vault(canvas, -0.15, 0.3, 0.024, 0.01, ['#C99566', '#A06B42', '#74492B']);
      canvas.save();
      canvas.translate(0, y);
      vault(canvas, -0.15, 0.3, 0.024, 0.01, ['#C99566', '#A06B42', '#74492B']);
      canvas.drawOval(Skia.XYWHRect(0.138, -0.022, 0.016, 0.044), fill('#E8C79A'));
      canvas.restore();
    }
  },
  (canvas) => {
    wagon(canvas, '#9A78B8', '#6B4C8A');
    for (const [x, y, ink] of [
      [-0.1, 0.02, '#E9574F'],
      [-0.03, -0.03, '#F2B93F'],
      [0.045, 0.025, '#4C9BD4'],
      [0.11, -0.02, '#5FB87A'],
    ] as const) {
      canvas.drawCircle(x + 0.006, y + 0.008, 0.053, fill('#2A1A14', 0.35, 0.01));
      canvas.drawCircle(x, y, 0.053, fill(ink));
      canvas.drawOval(Skia.XYWHRect(x - 0.034, y - 0.036, 0.026, 0.02), fill('#FFFFFF', 0.75));
    }
  },
  (canvas) => {
    wagon(canvas, '#E88FA6', '#B85C76');
    box(canvas, -0.14, -0.062, 0.28, 0.124, 0.03, '#5E9A4E');
    for (const [x, y] of [
      [-0.095, -0.02],
      [-0.03, 0.025],
      [0.035, -0.025],
      [0.1, 0.015],
    ]) {
      for (let n = 0; n < 7; n++)
        placed(canvas, [x, y], 0.9 * n, () => canvas.drawOval(Skia.XYWHRect(0.008, -0.009, 0.032, 0.018), fill('#FFFFFF')));
      canvas.drawCircle(x, y, 0.013, fill('#F4B73A'));
    }
  },
  (canvas) => {
    wagon(canvas, '#8C6A4E', '#5E4431');
    box(canvas, -0.14, -0.062, 0.28, 0.124, 0.03, '#6EC1D8');
    for (const radius of [0.062, 0.045]) canvas.drawCircle(-0.01, 0, radius, line('#D6F2F8', 0.006, 0.8));
    canvas.drawOval(Skia.XYWHRect(-0.065, -0.036, 0.1, 0.072), fill('#F7D14A'));
    canvas.drawOval(Skia.XYWHRect(-0.05, -0.028, 0.06, 0.022), fill('#FBE48A'));
    canvas.drawOval(Skia.XYWHRect(0.052, -0.014, 0.032, 0.028), fill('#EE8A34'));
    canvas.drawCircle(0.036, 0, 0.029, fill('#F9DA5E'));
    for (const y of [-0.014, 0.014]) canvas.drawCircle(0.046, y, 0.005, fill('#2B2420'));
  },
  (canvas) => {
    wagon(canvas, '#5FA56B', '#3C7A4B');
    for (const y of [-0.04, 0.04]) canvas.drawCircle(0.045, y, 0.026, fill(BRASS[1]));
    canvas.drawCircle(0, 0, 0.066, fill('#B5362F'));
    canvas.drawCircle(-0.003, -0.004, 0.062, fill('#E0524A'));
    canvas.drawCircle(0, 0, 0.047, fill('#FFF8E8'));
    canvas.drawLine(0, 0, 0.03, 0, line('#3A302E', 0.009));
    canvas.drawLine(0, 0, 0.008, -0.022, line('#3A302E', 0.009));
  },
  (canvas) => {
    wagon(canvas, '#4B4F8C', '#2E3163');
    const slice = Skia.PathBuilder.Make()
      .moveTo(-0.1, 0.035)
      .cubicTo(-0.05, -0.075, 0.05, -0.075, 0.1, 0.035)
      .cubicTo(0.05, -0.012, -0.05, -0.012, -0.1, 0.035)
      .close()
      .detach();
    canvas.drawCircle(0, -0.01, 0.09, fill('#FFE9A0', 0.28, 0.03));
    canvas.drawPath(slice, fill('#FFE08A'));
    canvas.drawPath(slice, line('#FFF6D6', 0.007));
    for (const [x, y] of [
      [-0.02, -0.028],
      [0.035, -0.018],
    ])
      canvas.drawCircle(x, y, 0.009, fill('#E0B95A'));
  },
];

/** All of it side by side. */
export const paintTrain = (): Still =>
  paintStill(
    [0, 0, PAINTERS.length * CAR.width, CAR.height],
    (canvas) => {
      PAINTERS.forEach((paint, n) => {
        canvas.save();
        canvas.translate((n + 0.5) * CAR.width, CAR.height / 2);
        box(canvas, -0.175, -0.08, 0.36, 0.175, 0.04, '#2A1A14', 0.42, 0.014);
        paint(canvas);
        canvas.restore();
      });
    },
    CAR.detail,
  );

/** Gravel, sleepers and rails, on the picture. */
export function paintRails(canvas: SkCanvas, track: Track, ink: string) {
  const path = Skia.PathBuilder.Make();
  const sides = [Skia.PathBuilder.Make(), Skia.PathBuilder.Make()];
  const sleepers = Skia.PathBuilder.Make();
  for (let n = 0; n < track.length; n += 3) {
    const [x, y, turn] = [track[n], track[n + 1], track[n + 2]];
    const [c, s] = [Math.cos(turn), Math.sin(turn)];
    if (n) path.lineTo(x, y);
    else path.moveTo(x, y);
    sides.forEach((side, k) => {
      const off = k ? 0.05 : -0.05;
      if (n) side.lineTo(x - off * s, y + off * c);
      else side.moveTo(x - off * s, y + off * c);
    });
    if ((n / 3) % 3 === 0) sleepers.moveTo(x - 0.085 * s, y + 0.085 * c).lineTo(x + 0.085 * s, y - 0.085 * c);
  }
  canvas.drawPath(path.close().detach(), line('#FFF6E2', 0.23, 0.3, 0.02));
  canvas.drawPath(sleepers.detach(), line(ink, 0.032, 0.85));
  for (const side of sides) canvas.drawPath(side.close().detach(), line('#5A4A48', 0.017, 0.9));
}
