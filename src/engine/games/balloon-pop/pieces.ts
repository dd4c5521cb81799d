import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, evenly, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { Tints } from '../../shared/atlas/tints';
import { readPowder } from './album';
import { putDabs } from './dabs';
import type { Place } from './place';
import { drawFrame, FRAME, paintWax } from './room';
import type { Picture } from './world';

/** Four toes and a pad. White, for any colour. */
export function paintPaw(canvas: SkCanvas) {
  const ink = fill('#FFFFFF');
  canvas.drawOval(oval(0, 0.3, 0.46, 0.38), ink);
  for (const [x, y] of [
    [-0.56, -0.1],
    [-0.2, -0.46],
    [0.2, -0.46],
    [0.56, -0.1],
  ])
    canvas.drawOval(oval(x, y, 0.17, 0.22), ink);
}

/** It holds the mouth of a balloon that nobody has tied; its middle is where it holds. */
export const paintPeg = (): Still =>
  paintStill(
    [-14, -8, 28, 18],
    (canvas) => {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-11, -3, 24, 9), 3, 3), fill('#12283A', 0.28, 1.6));
      for (const [y, inks] of [
        [-5, ['#F9E2B8', '#E2B67C']],
        [0.4, ['#EBC48C', '#C08D54']],
      ] as const) {
        canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-12, y, 24, 5), 2.2, 2.2), across([0, y], [0, y + 5], evenly(inks)));
      }
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(1, -6, 4, 12), 1.6, 1.6), across([1, 0], [5, 0], evenly(['#F2F5F8', '#9AA7B4'])));
    },
    4,
  );

/** An old skin, at a radius of 1. */
export const paintWrinkles = (): Still =>
  paintStill(
    [-1, -1, 2, 2.4],
    (canvas) => {
      const folds = shape(
        'M0 1.2C-0.1 0.8 -0.4 0.5 -0.62 0.3M0 1.2C0 0.7 -0.1 0.5 -0.2 0.1M0 1.2C0.1 0.8 0.3 0.5 0.6 0.34M0.1 1.1C0.16 0.7 0.2 0.5 0.22 0.2M-0.7 -0.1C-0.5 -0.2 -0.3 -0.1 -0.2 -0.3M0.3 -0.4C0.5 -0.5 0.6 -0.3 0.76 -0.3',
      );
      canvas.drawPath(folds, line('#5A2A12', 0.07, 0.5, 0.02));
      canvas.translate(-0.05, -0.05);
      canvas.drawPath(folds, line('#FFFFFF', 0.04, 0.5, 0.01));
    },
    40,
  );

/** A picture hangs from it; its head is at 0, 0. */
export const paintNail = (): Still =>
  paintStill([-12, -12, 24, 30], (canvas) => {
    canvas.drawPath(shape('M0 0l6 9'), line('#12283A', 4, 0.35, 1.6));
    canvas.drawCircle(0, 0, 4, across([0, -4], [0, 4], evenly(['#FFFFFF', '#93A3B3'])));
  });

/** A finished wall in its frame, around its own middle, in points of the sheet that it was; `detail` is in pixels for each of them. */
export function paintPicture(place: Place, { mural, powder }: Picture, tints: { dust: Tints; paws: Tints }, detail: number): Still {
  const { wide, high } = place;
  // Powder is soft, and a wall has some five hundred dabs of it: they are painted small.
  const colours = paintStill([0, 0, wide, high], (canvas) => putDabs(canvas, readPowder(powder), 0, wide, high, tints), 0.4 * detail);
  const wax = paintWax(place, mural, detail);
  const room = FRAME + 4;
  const still = paintStill(
    [-wide / 2 - room, -high / 2 - room, wide + 2 * room, high + 2 * room],
    (canvas) => {
      canvas.translate(-wide / 2, -high / 2);
      const sheet = Skia.XYWHRect(0, 0, wide, high);
      canvas.drawRect(sheet, fill('#F8F5EE'));
      canvas.saveLayer(newPaint());
      drawStill(canvas, colours, newPaint());
      drawStill(canvas, wax, newPaint(BlendMode.DstOut));
      canvas.restore();
      drawFrame(canvas, { ...place, left: 0, top: 0 });
    },
    detail,
  );
  wax.image.dispose();
  colours.image.dispose();
  return still;
}
