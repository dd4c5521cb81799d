import { FilterMode, MipmapMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, line, onto, shape, unsmoothed } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';

const WIDE = 54;
const HIGH = 34;
const POLE = 74;
const STRIPS = 18;
const DETAIL = 3;

export type Flag = { cloth: Still; pole: SkPaint; over: SkPaint };

export function paintFlag(dark: boolean): Flag {
  const cut = shape(`M0 0 L${WIDE} 0 L${WIDE - 12} ${HIGH / 2} L${WIDE} ${HIGH} L0 ${HIGH} Z`);
  const over = unsmoothed(); // the strips would show their edges
  return {
    cloth: paintStill(
      [0, 0, WIDE, HIGH],
      (canvas) => {
        canvas.drawPath(
          cut,
          across(
            [0, 0],
            [0, HIGH],
            [
              [0, '#F08672'],
              [1, '#D65B50'],
            ],
          ),
        );
        canvas.drawPath(
          shape(`M0 ${HIGH / 2 - 4} H${WIDE} V${HIGH / 2 + 4} H0 Z`),
          onto(
            across(
              [0, 0],
              [WIDE, 0],
              [
                [0, '#FFF2DC'],
                [1, '#FFE6C4'],
              ],
            ),
          ),
        );
        if (dark)
          canvas.drawPath(
            cut,
            onto(
              across(
                [0, 0],
                [0, HIGH],
                [
                  [0, '#26305A', 0.25],
                  [1, '#26305A', 0.35],
                ],
              ),
            ),
          );
      },
      DETAIL,
    ),
    pole: line(dark ? '#C3CBE2' : '#FFFDF6', 3),
    over,
  };
}

/** A flag on a pole that stands at 0, 0; it is up when `up` is 1. Its cloth is drawn in strips that run after each other. */
export function drawFlag(canvas: SkCanvas, { cloth, pole, over }: Flag, up: number, seconds: number) {
  'worklet';
  const grown = Math.min(1, 2.2 * up);
  canvas.drawLine(0, 0, 0, -POLE * grown, pole);
  const hoisted = Math.max(0, (up - 0.3) / 0.7);
  if (hoisted <= 0) return;
  const top = -HIGH - 4 - (POLE - HIGH - 6) * hoisted;
  const each = WIDE / STRIPS;
  for (let n = 0; n < STRIPS; n++) {
    const far = n / STRIPS;
    const y = top + 4.5 * far * Math.sin(7 * far - 5 * seconds) + 2 * far;
    const from = { x: n * each * DETAIL, y: 0, width: each * DETAIL, height: HIGH * DETAIL };
    const to = { x: 1 + n * each * 0.95, y, width: each, height: HIGH };
    canvas.drawImageRectOptions(cloth.image, from, to, FilterMode.Linear, MipmapMode.None, over);
  }
}
