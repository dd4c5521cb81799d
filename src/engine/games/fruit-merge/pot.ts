import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, shape } from '@/kit/canvas/brush';

export const POT_BOX = [-18, -42, 36, 46] as const;

/** A jar of pumpkin soup with a cloth over its lid. It stands on 0, 0. */
export function paintPot(canvas: SkCanvas) {
  canvas.drawOval(Skia.XYWHRect(-13, -3, 30, 6), fill('#240D1E', 0.5, 2));
  const jar = Skia.RRectXY(Skia.XYWHRect(-13, -30, 26, 30), 5, 5);
  canvas.drawRRect(
    jar,
    across(
      [-13, 0],
      [13, 0],
      [
        [0, '#FFB456'],
        [0.3, '#F6922E'],
        [1, '#B4521C'],
      ],
    ),
  );
  canvas.drawRRect(jar, line('#FFF3E0', 1, 0.6));
  canvas.drawPath(shape('M-9 -25V-7'), line('#FFFFFF', 2.6, 0.65));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-5, -20, 14, 11), 1.5, 1.5), fill('#FFF4E2'));
  canvas.drawCircle(2, -14, 3, fill('#E9782A'));
  canvas.drawPath(shape('M2 -17V-19'), line('#6F7A38', 1.2));
  const cloth = shape('M-12 -36Q0 -41 12 -36L15 -26Q11 -29 8 -26Q4 -29 0 -26Q-4 -29 -8 -26Q-11 -29 -15 -26Z');
  canvas.drawPath(
    cloth,
    across(
      [-14, -38],
      [14, -26],
      [
        [0, '#B98BC4'],
        [1, '#6B4779'],
      ],
    ),
  );
  for (const x of [-8, -3, 3, 8]) canvas.drawPath(shape(`M${0.8 * x} -37L${x} -28`), line('#FFF3FA', 1, 0.4));
  canvas.drawPath(shape('M-12.4 -31Q0 -34 12.4 -31'), line('#F6E4CB', 1.4));
}
