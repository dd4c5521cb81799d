import { BlendMode, ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { SCALES } from '@/engine/games/fruit-merge/bowl';
import { SLOT } from '@/engine/games/fruit-merge/scales';
import { across, fill, line, onto, type Stop, shape } from '@/kit/canvas/brush';

const { half, height } = SCALES;

const BRASS: Stop[] = [
  [0, '#B98A4E'],
  [0.2, '#FFE9B8'],
  [0.45, '#C99A58'],
  [0.75, '#F4D294'],
  [1, '#8F6236'],
];

/** Enamel and brass. The bowl stands on the plate. */
export function paintScales(canvas: SkCanvas, night: number) {
  for (const x of [-84, 84]) canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - 12, height - 4, 24, 7), 3, 3), fill('#3B2230'));
  canvas.drawRect(Skia.XYWHRect(-34, 4, 68, 8), across([-34, 0], [34, 0], BRASS));
  const face = Skia.RRectXY(Skia.XYWHRect(-half, 9, 2 * half, height - 10), 13, 13);
  canvas.drawRRect(
    face,
    across(
      [0, 9],
      [0, height],
      [
        [0, '#FFFDF6'],
        [0.16, '#FBEEDB'],
        [0.62, '#F3DCC4'],
        [1, '#C79C92'],
      ],
    ),
  );
  canvas.save();
  canvas.clipRRect(face, ClipOp.Intersect, true);
  canvas.drawRect(
    Skia.XYWHRect(-half, 0, 2 * half, height),
    across(
      [-half, 0],
      [half, 0],
      [
        [0, '#FFFFFF', 0.5],
        [0.1, '#FFFFFF', 0],
        [0.82, '#8A5668', 0],
        [1, '#7A4860', 0.5],
      ],
    ),
  );
  canvas.drawPath(shape(`M${14 - half} 12.5H${half - 30}`), line('#FFFFFF', 2.2, 0.95, 0.7));
  // The bowl's shadow.
  canvas.drawOval(Skia.XYWHRect(-70, -4, 190, 20), fill('#5A2C48', 0.35, 4));
  canvas.restore();
  canvas.drawRRect(face, line('#7A4860', 0.8, 0.35));
  const plate = shape('M-104 -2H104Q107 5 92 6.5H-92Q-107 5 -104 -2Z');
  canvas.drawPath(plate, across([-104, 0], [104, 0], BRASS));
  canvas.drawPath(shape('M-102 -1.4H102'), line('#FFF3CF', 0.9, 0.9));
  if (night) canvas.drawPaint(onto(fill('#80606E'), BlendMode.Modulate));
  paintSlot(canvas, night > 0);
}

/** In the evening a little lamp burns behind it. */
function paintSlot(canvas: SkCanvas, lamp: boolean) {
  const { left, right, top, bottom } = SLOT;
  const slot = (grow: number) =>
    Skia.RRectXY(Skia.XYWHRect(left - grow, top - grow, right - left + 2 * grow, bottom - top + 2 * grow), 5 + grow, 5 + grow);
  const down = (...inks: string[]) =>
    across(
      [0, top],
      [0, bottom],
      inks.map((ink, at): Stop => [at / (inks.length - 1), ink]),
    );
  if (lamp) canvas.drawRRect(slot(5), fill('#FFB45E', 0.35, 5));
  canvas.drawRRect(slot(2.2), lamp ? down('#6E4A2A', '#C99A58') : down('#A97B44', '#F7DBA2'));
  canvas.drawRRect(slot(0), lamp ? down('#C98B50', '#F3C886', '#FFE0A8') : down('#D8C2AE', '#FFF9EC', '#FFFBF0', '#FFFDF6'));
}
