import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { fill, inside, line, newPaint, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { SHOE } from './looks';

/** Each pair has a colour of its own, and its box with it: so far its hue is from green, in degrees. */
const HUES = [0, -142, 52, 108, -112, -60, 82, 168, 28, -165];

/** Turns all hues and leaves white white. */
export function dyeOf(pair: number) {
  const turn = (HUES[pair % HUES.length] * Math.PI) / 180;
  // green turned to red would be brown: it gets brighter
  const bright = turn ? 1.2 : 1;
  const [c, s] = [bright * Math.cos(turn), bright * Math.sin(turn)];
  const [r, g, b] = [0.213, 0.715, 0.072];
  const rows = [
    [r + c * (1 - r) - s * r, g - c * g - s * g, b - c * b + s * (1 - b), 0, 0],
    [r - c * r + s * 0.143, g + c * (1 - g) + s * 0.14, b - c * b - s * 0.283, 0, 0],
    [r - c * r - s * (1 - r), g - c * g + s * g, b + c * (1 - b) + s * b, 0, 0],
    [0, 0, 0, 1, 0],
  ];
  return Skia.ColorFilter.MakeMatrix(rows.flat());
}

/** Three to a point. */
const FINE = 3;
/** The cloth between heel, sole, toe and laces. */
const CLOTH =
  'M240 196 C196 216 120 290 122 360 C124 420 140 452 156 470 L300 488 L500 520 L700 564 L782 585 L834 545 L842 516 L776 500 L650 442 L540 348 L440 270 L366 290 L356 218 L300 214Z';
const GREEN = '#45B097';

/** What is printed on the cloth where the first pair has its heart. */
const PRINTS: readonly ((canvas: SkCanvas) => void)[] = [
  () => {},
  (canvas) => {
    for (let n = 0; n < 3; n++) {
      const y = 326 + 46 * n;
      canvas.drawPath(
        shape(`M90 ${y} q30 -34 60 0 t60 6 t60 6 t60 8 t60 8 t60 10 t60 10 t60 12 t60 12 t60 12 t60 12 t60 12`),
        line(GREEN, 15 - 2 * n, 0.95 - 0.2 * n),
      );
    }
  },
  (canvas) => {
    for (let n = 0; n < 3; n++)
      canvas.drawPath(shape(`M${262 + 74 * n} 200 L${196 + 74 * n} 620 h38 L${300 + 74 * n} 200Z`), fill(GREEN, 0.95));
  },
  (canvas) => {
    for (let n = 0; n < 60; n++) {
      const [x, y] = [130 + 62 * (n % 12) + 31 * (Math.floor(n / 12) % 2), 236 + 54 * Math.floor(n / 12) + 6 * (n % 12)];
      canvas.drawCircle(x, y, 11 + 4 * Math.sin(5 * n), fill(GREEN, 0.92));
    }
  },
  (canvas) => {
    for (let n = 0; n < 190; n++) {
      const [column, row] = [n % 19, Math.floor(n / 19)];
      if ((column + row) % 2) continue;
      canvas.drawPath(shape(`M${96 + 40 * column} ${196 + 34 * row + 7 * column} l40 7 v34 l-40 -7Z`), fill(GREEN, 0.9));
    }
  },
];

/** The white shoe, as this pair wears it. */
export function dress(white: SkImage, pair: number) {
  const print = pair % PRINTS.length;
  const layer = newPaint();
  layer.setColorFilter(dyeOf(pair));
  return paintImage(SHOE.width * SHOE.detail, SHOE.height * SHOE.detail, (canvas) => {
    canvas.scale(SHOE.detail / FINE, SHOE.detail / FINE);
    canvas.saveLayer(layer);
    const whole = Skia.XYWHRect(0, 0, white.width(), white.height());
    const place = Skia.XYWHRect(0, 0, SHOE.width * FINE, SHOE.height * FINE);
    canvas.drawImageRectOptions(white, whole, place, FilterMode.Linear, MipmapMode.None);
    if (print) {
      // the heart goes: plain cloth from beside it is laid over it
      canvas.save();
      canvas.clipPath(shape('M290 306 h130 v134 h-130Z'), 1, true);
      canvas.translate(-134, -16);
      canvas.drawImageRectOptions(white, whole, place, FilterMode.Linear, MipmapMode.None);
      canvas.restore();
      const ink = newPaint(BlendMode.Multiply);
      inside(canvas, shape(CLOTH), () => {
        canvas.saveLayer(ink);
        PRINTS[print](canvas);
        canvas.restore();
      });
    }
    canvas.restore();
  });
}

/** A box in the colour of its pair. */
export function dyed(image: SkImage, pair: number) {
  const paint = newPaint();
  paint.setColorFilter(dyeOf(pair));
  return paintImage(image.width(), image.height(), (canvas) => canvas.drawImage(image, 0, 0, paint));
}
