import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, type Ink, line, lit, onto, oval, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { BATHERS, type Bather } from './world';

/** Each has a field of his own in one picture; `x` and `y` are where its middle meets the foam in the reflection, so many times as large. */
export const FIELD = { x: 204, y: 386, width: 120, height: 136, size: 1.36, detail: 2.6 };
/** How high foam stands in a field. */
export const FOAM = 118;

const eye = (canvas: SkCanvas, x: number, y: number, r: number, white = true) => {
  if (white) canvas.drawCircle(x, y, r, fill('#FFFDF4'));
  canvas.drawCircle(x + 0.12 * r, y + 0.1 * r, white ? 0.56 * r : r, fill('#20202C'));
  canvas.drawCircle(x - 0.2 * r, y - 0.3 * r, 0.3 * r, fill('#FFFFFF', 0.95));
};

/** He sits up to his chest in foam, whose upper edge lies at 108; the middle is 60. */
const PAINTERS: Readonly<Record<Bather, (canvas: SkCanvas) => void>> = {
  duck(canvas) {
    const yellow: Ink[] = ['#FFF2A6', '#FFCF45', '#E58F22'];
    canvas.drawPath(
      shape('M18 88 C10 76 6 66 8 58 C22 66 34 68 46 66 C72 62 96 72 96 96 C94 118 72 124 56 122 C34 122 22 108 18 88Z'),
      lit(54, 92, 46, yellow),
    );
    canvas.drawCircle(76, 48, 26, lit(76, 48, 27, yellow));
    canvas.drawPath(shape('M64 54 C74 47 90 47 98 54 C94 66 68 66 64 54Z'), lit(80, 56, 18, ['#FFB070', '#F0793A', '#B9501E']));
    for (const x of [68, 90]) eye(canvas, x, 42, 3.6, false);
    canvas.drawPath(shape('M36 84 C54 76 72 84 70 98 C60 108 40 104 36 84Z'), lit(54, 92, 20, ['#FFDF68', '#F3B52C', '#C77F1C']));
  },
  octopus(canvas) {
    const pink: Ink[] = ['#FFC2D0', '#EE6E92', '#A63566'];
    for (const [way, end] of [
      ['M34 96 C4 92 4 62 18 50', [18, 50]],
      ['M86 96 C116 90 114 58 102 46', [102, 46]],
    ] as const) {
      canvas.drawPath(shape(way), line('#B8416E', 13));
      canvas.drawPath(shape(way), line('#EE6E92', 9));
      canvas.drawCircle(end[0], end[1], 6, lit(end[0], end[1], 6, pink));
    }
    canvas.drawPath(
      shape('M60 14 C94 14 100 52 90 76 C88 96 96 112 92 122 H28 C24 112 32 96 30 76 C20 52 26 14 60 14Z'),
      lit(60, 56, 50, pink),
    );
    for (const [x, y, r] of [
      [44, 30, 5],
      [76, 26, 4],
      [84, 46, 3],
    ])
      canvas.drawCircle(x, y, r, fill('#FFDCE6', 0.55, 1));
    for (const x of [46, 74]) eye(canvas, x, 62, 9);
    canvas.drawPath(shape('M52 82 q8 7 16 0'), line('#7C2450', 2.6));
  },
  bear(canvas) {
    const brown: Ink[] = ['#D49A68', '#9A6038', '#5E3822'];
    canvas.drawPath(shape('M20 126 C18 96 36 84 60 84 C84 84 102 96 100 126Z'), lit(60, 104, 44, brown));
    for (const x of [32, 88]) canvas.drawCircle(x, 40, 11, lit(x, 40, 11, brown));
    canvas.drawOval(oval(60, 60, 34, 31), lit(60, 60, 35, brown));
    canvas.drawOval(oval(60, 72, 17, 13), lit(60, 72, 18, ['#FFF0D8', '#E6C090', '#B58254']));
    canvas.drawOval(oval(60, 65, 6, 4.4), fill('#2B1C1C'));
    canvas.drawPath(shape('M60 69 v5 q-3 5 -8 3 M60 74 q3 5 8 3'), line('#4A2C20', 2));
    for (const x of [46, 74]) eye(canvas, x, 56, 3.6, false);
    canvas.drawPath(shape('M24 48 C22 16 44 8 60 8 C76 8 98 16 96 48 Q60 34 24 48Z'), lit(60, 28, 38, ['#FFFFFF', '#BFE3F6', '#6FA6CC']));
    canvas.drawPath(shape('M23 49 Q60 34 97 49'), line('#FFFFFF', 6));
    for (const [x, y] of [
      [44, 24],
      [64, 18],
      [80, 30],
    ])
      canvas.drawCircle(x, y, 3.4, fill('#F0795A', 0.9));
  },
  penguin(canvas) {
    canvas.drawPath(
      shape('M60 14 C92 14 98 46 96 70 C100 92 102 112 98 126 H22 C18 112 20 92 24 70 C22 46 28 14 60 14Z'),
      lit(60, 60, 56, ['#7C88A6', '#343C58', '#171C30']),
    );
    canvas.drawPath(
      shape('M60 44 C46 30 32 44 36 60 C30 80 30 108 36 126 H84 C90 108 90 80 84 60 C88 44 74 30 60 44Z'),
      lit(56, 80, 50, ['#FFFFFF', '#F1F5FA', '#B6C4D8']),
    );
    for (const x of [48, 72]) eye(canvas, x, 50, 3.6, false);
    canvas.drawPath(shape('M50 58 Q60 53 70 58 Q62 70 60 71 Q58 70 50 58Z'), lit(60, 62, 12, ['#FFD08A', '#F39A34', '#B9651E']));
    canvas.drawPath(shape('M26 80 Q60 96 94 80 L94 90 Q60 106 26 90Z'), lit(60, 90, 36, ['#FF9A8A', '#E0483E', '#9C2630']));
  },
  crocodile(canvas) {
    const green: Ink[] = ['#CDE88A', '#6FAE4A', '#356B36'];
    canvas.drawPath(shape('M26 126 C24 100 40 88 60 88 C80 88 96 100 94 126Z'), lit(60, 106, 40, green));
    canvas.drawPath(shape('M26 46 C26 30 94 30 94 46 C96 62 86 66 88 82 C88 100 32 100 32 82 C34 66 24 62 26 46Z'), lit(60, 62, 42, green));
    for (const x of [40, 80]) {
      canvas.drawCircle(x, 34, 12, lit(x, 34, 12, green));
      eye(canvas, x, 33, 7);
    }
    for (const x of [50, 70]) canvas.drawOval(oval(x, 72, 3, 2), fill('#23482A'));
    canvas.drawPath(shape('M34 84 Q60 98 86 84'), line('#23482A', 2.6));
    for (let n = 0; n < 6; n++) canvas.drawPath(shape(`M${40 + 7 * n} ${88 + 2 * Math.sin(0.6 * n)} l2.4 5 l2.4 -5Z`), fill('#FFFDF0'));
    canvas.drawPath(shape('M88 98 L104 74'), line('#3F7A3C', 9));
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(90, 54, 26, 18), 7, 7), lit(102, 62, 16, ['#FFF0F4', '#F5B2C6', '#C87694']));
  },
  cat(canvas) {
    const grey: Ink[] = ['#D3D9E2', '#98A2B4', '#5E687C'];
    canvas.drawPath(shape('M22 126 C20 98 38 88 60 88 C82 88 100 98 98 126Z'), lit(60, 106, 44, grey));
    for (const side of [-1, 1]) {
      canvas.drawPath(
        shape(`M${60 + side * 10} 40 Q${60 + side * 30} 8 ${60 + side * 36} 12 Q${60 + side * 42} 32 ${60 + side * 34} 56Z`),
        lit(60 + side * 26, 32, 20, grey),
      );
      canvas.drawPath(
        shape(`M${60 + side * 18} 38 Q${60 + side * 30} 20 ${60 + side * 33} 22 Q${60 + side * 36} 34 ${60 + side * 32} 46Z`),
        fill('#EFA9AE', 0.8),
      );
    }
    canvas.drawOval(oval(60, 62, 38, 30), lit(60, 62, 38, grey));
    canvas.drawPath(shape('M60 33 v12 M51 34 l2 10 M69 34 l-2 10'), line('#5E687C', 4, 0.8));
    // not amused
    for (const x of [45, 75]) {
      canvas.drawOval(oval(x, 60, 8, 6), lit(x, 60, 8, ['#E7F59A', '#A6CE5C', '#5E8F3A']));
      canvas.drawOval(oval(x, 60, 2.2, 5.4), fill('#171A22'));
      canvas.drawPath(shape(`M${x - 9} 56 h18`), line('#6E788C', 4.5));
    }
    canvas.drawPath(shape('M56 70 H64 Q63 75 60 75 Q57 75 56 70Z'), fill('#E88E92'));
    canvas.drawPath(shape('M60 75 v3 M52 82 q8 -7 16 0'), line('#4A5364', 2));
    canvas.drawOval(oval(60, 29, 22, 9), fill('#FFFFFF', 0.97, 0.6));
    canvas.drawCircle(48, 23, 9, fill('#F4F9FF'));
    canvas.drawCircle(64, 19, 11, fill('#FFFFFF'));
    canvas.drawCircle(76, 25, 8, fill('#EAF2FB'));
  },
};

export const paintBathers = (dark: boolean) => {
  const { width, height, detail } = FIELD;
  return paintImage(BATHERS.length * width * detail, height * detail, (canvas) => {
    canvas.scale(detail, detail);
    BATHERS.forEach((name, n) => {
      canvas.save();
      canvas.clipRect(Skia.XYWHRect(n * width, 0, width, height), ClipOp.Intersect, true);
      canvas.translate(n * width, 0);
      PAINTERS[name](canvas);
      if (dark) canvas.drawPaint(onto(fill('#16224A', 0.36)));
      for (let bubble = 0; bubble < 9; bubble++) {
        const r = 11 + 4 * Math.sin(2.7 * bubble + n);
        canvas.drawCircle(
          17 + 10.8 * bubble,
          119 - 5 * Math.sin(1.9 * bubble + n) ** 2,
          r,
          fill(dark ? (bubble % 3 ? '#B5C4E6' : '#93A6D0') : bubble % 3 ? '#FAFDFF' : '#E6F0FA'),
        );
      }
      canvas.restore();
    });
  });
};
