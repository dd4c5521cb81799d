import { PaintStyle, type SkCanvas, type SkImage, Skia, StrokeCap, StrokeJoin } from '@shopify/react-native-skia';
import { across, fill, line, mottle, newPaint } from '@/kit/canvas/brush';
import type { Letters } from '@/kit/canvas/letters';
import { breakLines } from '@/kit/canvas/lines';
import { paintImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { type Point, SHEET } from './world';

/** Pixels a point: the words must be read. */
export const FINE = 3;
export const INK = '#5560A6';
/** Of the writing, in points of the sheet: the first line, and how far it is to the next. */
export const WRITING = { font: 'Fraunces_400Regular_Italic', size: 22, pitch: 29, left: 20, top: 18 } as const;
/** So many fit on it. */
const LINES = 8;

/** Where flowers lie in the paper, out of the way of the first lines. */
const PRESSED = [
  { x: 186, y: 226, size: 1.25, ink: '#C9788F' },
  { x: 150, y: 246, size: 0.8, ink: '#8C86C8' },
  { x: 206, y: 182, size: 0.7, ink: '#D9A14E' },
  { x: 26, y: 250, size: 0.9, ink: '#8C86C8' },
];

/** A flower and its stalk, flat and a little faded. */
function pressFlower(canvas: SkCanvas, { x, y, size, ink }: (typeof PRESSED)[number]) {
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(9 * x, 0, 0);
  canvas.scale(size, size);
  const stalk = line('#7E9A68', 1.3, 0.6);
  canvas.drawLine(0, 4, 3, 30, stalk);
  canvas.drawLine(2, 20, 9, 13, stalk);
  for (let petal = 0; petal < 5; petal++) {
    canvas.save();
    canvas.rotate(72 * petal + 9 * hash01(petal + x), 0, 0);
    canvas.drawOval({ x: -4.4, y: -14, width: 8.8, height: 13 }, fill(ink, 0.42));
    canvas.drawLine(0, -3, 0, -11, line(ink, 0.6, 0.6));
    canvas.restore();
  }
  canvas.drawCircle(0, 0, 2.6, fill('#B98B52', 0.8));
  canvas.restore();
}

/** Which paper it is after so many boxes: new, made of old sheets, or made of those, with flowers in it. */
export const paperAfter = (boxes: number) => {
  'worklet';
  return Math.min(2, boxes);
};

/** A new sheet; made of old ones, it has flecks of their ink, and later flowers. */
export const paintPaper = (recycled: boolean, flowers = false): Still =>
  paintStill(
    [0, 0, SHEET.wide, SHEET.high],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [SHEET.wide, SHEET.high],
          [
            [0, recycled ? '#F6EFDF' : '#FFFAF0'],
            [1, recycled ? '#EADFCB' : '#F4EADA'],
          ],
        ),
      );
      canvas.drawPaint(mottle('#C9AE86', [3, 2.4], recycled ? 0.16 : 0.07, 5));
      for (let i = 0; recycled && i < 260; i++) {
        const [x, y] = [hash01(i) * SHEET.wide, hash01(i + 300) * SHEET.high];
        const turn = hash01(i + 600) * 6.3;
        const long = 0.6 + 3.4 * hash01(i + 900) ** 2;
        const ink = [INK, INK, '#86B67C', '#B98B52'][i % 4];
        canvas.drawLine(x, y, x + long * Math.cos(turn), y + long * Math.sin(turn), line(ink, 0.5 + 0.5 * hash01(i + 77), 0.55));
      }
      if (flowers) for (const flower of PRESSED) pressFlower(canvas, flower);
    },
    1.5,
  );

/** `larger` is the phone's text size, which the letters have already. */
function drawWords(canvas: SkCanvas, text: string, letters: Letters, larger: number) {
  const fits = (words: string) => letters.width(words) <= SHEET.wide - 2 * WRITING.left;
  const lines = text.split('\n').flatMap((paragraph) => breakLines(paragraph, fits));
  // what is too long for the sheet is written smaller
  const share = Math.min(1, LINES / larger / lines.length);
  const plain = newPaint();
  lines.forEach((words, i) => {
    if (!words) return;
    const still = letters.paint(words, INK, FINE);
    drawStamp(canvas, still, WRITING.left, WRITING.top + share * larger * (i * WRITING.pitch + 22), share, plain);
    still.image.dispose();
  });
}

/** Whatever is written or scrawled on a sheet. Only the picture that is made of it has the words; free it when they have gone. */
export function writePage(paper: Still, text: string, strokes: readonly Point[][], letters?: Letters, larger = 1): SkImage {
  const pen = penOf();
  return paintImage(SHEET.wide * FINE, SHEET.high * FINE, (canvas) => {
    canvas.scale(FINE, FINE);
    drawStill(canvas, paper, newPaint());
    if (letters && text.trim()) drawWords(canvas, text, letters, larger);
    for (const stroke of strokes) {
      if (stroke.length === 1) canvas.drawCircle(stroke[0].x, stroke[0].y, 1.4, fill(INK));
      else canvas.drawPath(Skia.PathBuilder.Make().addPoly(stroke, false).detach(), pen);
    }
  });
}

export function penOf() {
  const pen = line(INK, 2.6, 0.92);
  pen.setStyle(PaintStyle.Stroke);
  pen.setStrokeCap(StrokeCap.Round);
  pen.setStrokeJoin(StrokeJoin.Round);
  return pen;
}
