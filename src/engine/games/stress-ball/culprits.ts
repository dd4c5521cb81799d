import type { SkCanvas } from '@shopify/react-native-skia';
import { across, evenly, fill, line, oval, shape } from '@/kit/canvas/brush';
import type { Mood } from './foam';

/** What is to blame for his mood stands before him on the plate: each is as wide as a thumb, its foot at 0, 0. */
export const CULPRIT = [-24, -40, 48, 48] as const;

const cream = (from: number, to: number) => across([from, -30], [to, 0], evenly(['#FFFDF4', '#F1E6D2', '#C9B79E']));

/** Somebody set it. */
function paintAlarm(canvas: SkCanvas) {
  const coral = across([-14, -34], [14, 0], evenly(['#FF9A82', '#E9644F', '#B23F38']));
  canvas.drawPath(shape('M-10 -4 L-13 1 L-9 1 L-6 -3Z M10 -4 L13 1 L9 1 L6 -3Z'), fill('#8E3430'));
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.translate(9.5 * side, -30);
    canvas.rotate(38 * side, 0, 0);
    canvas.drawPath(shape('M-6.5 0 C-6.5 -8 6.5 -8 6.5 0Z'), across([-5, -6], [5, 0], evenly(['#FFE3A2', '#D39A3F'])));
    canvas.restore();
  }
  canvas.drawCircle(0, -16, 15, coral);
  canvas.drawCircle(0, -16, 11, cream(-9, 9));
  canvas.drawPath(shape('M0 -16 L0 -24 M0 -16 L5 -13'), line('#5A3326', 2));
  canvas.drawCircle(0, -16, 1.6, fill('#5A3326'));
}

/** He drank it too fast: there is a little left. */
function paintMilk(canvas: SkCanvas) {
  canvas.drawPath(shape('M-11 -32 L-8.4 -2 C-8 2.4 8 2.4 8.4 -2 L11 -32Z'), fill('#EAF6FC', 0.42));
  canvas.drawPath(shape('M-9.4 -13 L-8.2 -3 C-7.6 1 7.6 1 8.2 -3 L9.4 -13Z'), cream(-9, 9));
  canvas.drawOval(oval(0, -13, 9.4, 2.8), fill('#FFFFFF'));
  canvas.drawOval(oval(0, -32, 11, 3.2), line('#FFFFFF', 1.3, 0.85));
  canvas.drawPath(shape('M-7.6 -28 L-6 -8'), line('#FFFFFF', 2, 0.7));
  canvas.drawPath(shape('M3 -14 L8.6 -39'), line('#E9644F', 2.6));
}

/** He slept on it. */
function paintKey(canvas: SkCanvas) {
  canvas.save();
  canvas.scale(1, 0.72);
  canvas.rotate(-24, 0, 0);
  for (const [ink, down] of [
    ['#8A5A22', 1.8],
    ['#EDBB57', 0],
  ] as const) {
    canvas.save();
    canvas.translate(0, down);
    canvas.drawCircle(-11, -6, 6.4, line(ink, 4.2));
    canvas.drawPath(shape('M-4.6 -6 L18 -6 M11 -6 L11 1 M17 -6 L17 2'), line(ink, 4));
    canvas.restore();
  }
  canvas.drawPath(shape('M-3 -7 L16 -7'), line('#FFF0BE', 1.2, 0.9));
  canvas.restore();
}

/** At this hour. */
function paintCoffee(canvas: SkCanvas) {
  canvas.drawOval(oval(0, -1, 20, 6.4), cream(-20, 20));
  canvas.drawOval(oval(0, -2, 12, 3.4), fill('#A8957C', 0.5));
  canvas.drawPath(shape('M12 -18 C21 -19 20 -7 9.6 -8'), line('#E2D4BD', 3.4));
  canvas.drawPath(shape('M-13 -21 C-13 -8 -8 -2 0 -2 C8 -2 13 -8 13 -21Z'), cream(-12, 12));
  canvas.drawOval(oval(0, -21, 13, 4.2), fill('#FFFDF4'));
  canvas.drawOval(oval(0, -20.6, 11, 3.1), fill('#5B3420'));
  canvas.drawOval(oval(-3, -21, 3.6, 0.9), fill('#B98457', 0.8));
}

export const CULPRITS: Record<Mood, (canvas: SkCanvas) => void> = {
  hot: paintAlarm,
  hiccups: paintMilk,
  knots: paintKey,
  awake: paintCoffee,
};
