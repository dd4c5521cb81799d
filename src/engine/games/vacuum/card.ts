import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, evenly, fill, line, oval } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import { cardOf, HALF } from './world';

/** Where it leans, from the middle of the carpet. */
export const CARD_AT = { x: 12 - HALF.width, y: HALF.height + 17 } as const;

/** The card by the door: it suggests a pattern, and may be ignored. */
export function paintCard(canvas: SkCanvas, x: number, y: number, day: number, dark: boolean) {
  const pattern = cardOf(day);
  const [pale, deep] = ['#D9BFFB', '#8A63CC'];
  const own = Skia.RRectXY(Skia.XYWHRect(0, 0, 40, 52), 4, 4);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(-5, 0, 0);
  canvas.save();
  canvas.translate(2.5, 3.5);
  canvas.drawRRect(own, fill('#1C0A33', 0.4, 2.5));
  canvas.restore();
  canvas.drawRRect(own, across([0, 0], [40, 52], evenly(dark ? ['#B9A9C6', '#8F7F9F'] : ['#FFFBF6', '#F3E6EE'])));
  canvas.clipRect(Skia.XYWHRect(5, 5, 30, 36), 1, true);
  canvas.drawRect(Skia.XYWHRect(5, 5, 30, 36), fill(deep));
  const light = fill(pale);
  if (pattern === 'lanes') for (let i = 0; i < 3; i++) canvas.drawRect(Skia.XYWHRect(5 + 12 * i, 5, 6, 36), light);
  if (pattern === 'rays')
    for (let i = 0; i < 5; i++) {
      const ray = Skia.Path.Make();
      const at = (turn: number) => [20 + 60 * Math.cos(turn), 41 - 60 * Math.sin(turn)] as const;
      ray.moveTo(20, 41);
      ray.lineTo(...at((Math.PI * 2 * i) / 9));
      ray.lineTo(...at((Math.PI * (2 * i + 1)) / 9));
      canvas.drawPath(ray, light);
    }
  if (pattern === 'diamonds')
    for (let i = -3; i < 5; i++) {
      canvas.drawLine(5 + 12 * i, 41, 41 + 12 * i, 5, line(pale, 4.2));
      canvas.drawLine(5 + 12 * i, 5, 41 + 12 * i, 41, line(pale, 4.2, 0.55));
    }
  if (pattern === 'chessboard')
    for (let i = 0; i < 12; i++)
      if ((i + Math.floor(i / 3)) % 2) canvas.drawRect(Skia.XYWHRect(5 + 10 * (i % 3), 5 + 9 * Math.floor(i / 3), 10, 9), light);
  canvas.restore();
}

/** Her seal, for a carpet that looks like the card. */
export const paintSeal = () =>
  paintStill(
    [-12, -12, 24, 24],
    (canvas) => {
      canvas.rotate(-14, 0, 0);
      const ink = fill('#C23A58', 0.92, 0.3);
      canvas.drawOval(oval(0, 3, 5.6, 4.6), ink);
      for (let toe = 0; toe < 4; toe++) canvas.drawOval(oval(-6 + 4 * toe, toe % 3 ? -5.2 : -2.6, 1.9, 2.5), ink);
    },
    4,
  );
