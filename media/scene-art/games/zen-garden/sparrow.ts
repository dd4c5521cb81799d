import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, inside, line, oval, shape } from '@/kit/canvas/brush';

const BODY = shape('M9 0 C9 -5.4 2 -7.4 -4 -6 C-8 -5 -10.5 -2.6 -11 0 C-10.5 2.6 -8 5 -4 6 C2 7.4 9 5.4 9 0Z');
const TAIL = shape('M-9 -2.2 L-18.4 -3 L-17.4 0 L-18.4 3 L-9 2.2Z');
const FOLDED = shape('M4.5 -5 C0 -7.8 -8 -6.4 -14 -1 C-8 -0.4 0 -0.6 4.5 -5Z');
const SPREAD = shape('M6 -3 C8 -10 5 -17 -1 -20 C-8 -19.6 -11 -15 -11.6 -12 C-9 -10 -8 -7 -6 -3Z');

/** Brown and streaked, with a grey crown and a chestnut neck. */
export function sparrow(canvas: SkCanvas, flying: boolean) {
  canvas.drawPath(TAIL, fill('#6B4B33'));
  canvas.drawPath(shape('M-9 0 L-17 0'), line('#C9A47C', 0.6, 0.7));
  for (const side of [1, -1]) {
    canvas.save();
    canvas.scale(1, side);
    if (flying) wing(canvas, SPREAD, 'M4 -5 Q3 -13 -1 -19 M1 -5 Q-1 -12 -5 -18 M-2 -4 Q-5 -10 -9 -15', 'M5 -8 Q-2 -9 -9 -8.4');
    canvas.restore();
  }
  canvas.drawPath(
    BODY,
    around([2, -3], 14, [
      [0, '#C99B6C'],
      [0.6, '#A0714A'],
      [1, '#6E482E'],
    ]),
  );
  if (!flying) {
    for (const side of [1, -1]) {
      canvas.save();
      canvas.scale(1, side);
      wing(canvas, FOLDED, 'M2 -5 Q-5 -5.4 -12 -1.4 M2 -3.6 Q-4 -3.4 -10 -1.2', 'M2.4 -5.6 L0.4 -2');
      canvas.restore();
    }
  }
  canvas.drawPath(shape('M13.4 -1.5 L17.4 0 L13.4 1.5Z'), fill('#3B3230'));
  canvas.drawOval(oval(9.6, 0, 5.2, 4.9), fill('#7E4527'));
  for (const side of [-1, 1]) canvas.drawOval(oval(10.6, side * 3.7, 2.2, 1.1), fill('#E9DDCB'));
  canvas.drawOval(
    oval(10.4, 0, 4.1, 2.9),
    around([9.6, -1], 5, [
      [0, '#B3ACA6'],
      [1, '#7F7873'],
    ]),
  );
  for (const side of [-1, 1]) canvas.drawCircle(12.3, side * 2.9, 0.75, fill('#1C1512'));
}

function wing(canvas: SkCanvas, outline: typeof BODY, feathers: string, bar: string) {
  canvas.drawPath(outline, fill('#8A5C3A'));
  inside(canvas, outline, () => {
    canvas.drawPath(shape(feathers), line('#4C301E', 1.1, 0.75));
    canvas.drawPath(shape(bar), line('#F0DDBF', 1.2, 0.85));
  });
}
