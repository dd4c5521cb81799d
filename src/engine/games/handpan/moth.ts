import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Handpan } from './sim';

export type MothArt = { wing: Still; body: Still; plain: SkPaint };

/** The moth in points of its own; its head is above. */
const SIZE = 0.0052;

function paintWing(canvas: SkCanvas) {
  const hind = Skia.PathBuilder.Make().moveTo(0, 2).cubicTo(10, 2, 21, 8, 18, 17).cubicTo(15, 24, 4, 20, 0, 9).close().detach();
  const fore = Skia.PathBuilder.Make().moveTo(0, -4).cubicTo(8, -15, 25, -20, 29, -14).cubicTo(31, -7, 22, 7, 0, 5).close().detach();
  for (const wing of [hind, fore]) {
    canvas.drawPath(
      wing,
      around([2, 0], 30, [
        [0, '#9A7C68'],
        [0.45, '#E6D3BC'],
        [0.75, '#C6A88E'],
        [1, '#F3E7D6'],
      ]),
    );
    canvas.drawPath(wing, line('#7C5E4E', 0.8, 0.6));
  }
  for (const [x, y] of [
    [24, -12],
    [20, -1],
  ])
    canvas.drawLine(1, 0, x, y, line('#8A6C58', 0.6, 0.45));
  canvas.drawCircle(17, -8, 3.4, fill('#6A4A58', 0.85));
  canvas.drawCircle(16.2, -8.8, 1.2, fill('#FFF4E0'));
  canvas.drawCircle(11, 13, 2, fill('#6A4A58', 0.6));
}

function paintBody(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    const feeler = Skia.PathBuilder.Make()
      .moveTo(side, -8)
      .quadTo(3 * side, -15, 8 * side, -16)
      .detach();
    canvas.drawPath(feeler, line('#D9C2A8', 0.9));
  }
  canvas.drawOval(oval(0, 4, 2.8, 9), fill('#A98C76'));
  for (const y of [2, 5, 8]) canvas.drawLine(-2.3, y, 2.3, y, line('#6E5244', 0.9, 0.6));
  canvas.drawOval(oval(0, -4, 4, 4.6), fill('#F0E2D0'));
  canvas.drawCircle(-1.7, -8, 1, fill('#2A1C20'));
  canvas.drawCircle(1.7, -8, 1, fill('#2A1C20'));
}

export const paintMoth = (): MothArt => ({
  wing: paintStill([-2, -22, 34, 48], paintWing, 3),
  body: paintStill([-12, -20, 24, 36], paintBody, 3),
  plain: newPaint(),
});

/** It beats its wings as long as it flies, and folds them a little where it sits. */
export function drawMoth(canvas: SkCanvas, { moth, time, still }: Handpan, { wing, body, plain }: MothArt) {
  'worklet';
  if (moth.here === 0) return;
  const flies = moth.flaps > 0 && !still;
  const open = flies ? 0.56 + 0.44 * Math.sin(26 * time) : 0.8;
  plain.setAlphaf(moth.here);
  canvas.save();
  canvas.translate(moth.x + (flies ? 0.03 * Math.sin(7 * time) : 0.03), moth.y - 0.05 + (flies ? 0.03 * Math.sin(9.7 * time) : 0));
  canvas.scale(SIZE, SIZE);
  canvas.rotate(flies ? 14 * Math.sin(3.1 * time) : 18, 0, 0);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(side * open, 1);
    drawStill(canvas, wing, plain);
    canvas.restore();
  }
  drawStill(canvas, body, plain);
  canvas.restore();
}
