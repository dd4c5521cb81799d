import type { SkCanvas, SkPaint, SkRRect } from '@shopify/react-native-skia';
import { across, line } from '@/kit/canvas/brush';

export const CHART_HEIGHT = 130;
const TALLEST = 122;
/** Minutes that reach the top on a quiet week. */
const LEAST_SCALE = 30;
const EMPTY_DAY = 4;

type Bar = { outline: SkRRect; paint: SkPaint; light: SkPaint };
export type WeekArt = { bars: Bar[]; ground: SkPaint; width: number };

/** `minutes` of seven days, today last. `empty` is the colour of a day without any. */
export function paintWeek(minutes: readonly number[], width: number, empty: string): WeekArt {
  const most = Math.max(LEAST_SCALE, ...minutes);
  const column = width / minutes.length;
  const wide = Math.min(30, 0.56 * column);
  const bars = minutes.map((value, i) => {
    const height = Math.max(EMPTY_DAY, (value / most) * TALLEST);
    const x = (i + 0.5) * column - wide / 2;
    const y = CHART_HEIGHT - height;
    const today = i === minutes.length - 1;
    const [top, bottom] = today ? ['#EBA06E', '#D9714C'] : value > 0 ? ['#D9B48A', '#B98B5E'] : [empty, empty];
    const paint = across(
      [0, y],
      [0, CHART_HEIGHT],
      [
        [0, top],
        [1, bottom],
      ],
    );
    paint.setAlphaf(value > 0 ? 1 : 0.35);
    // From the left, as on a turned peg.
    const light = across(
      [x, 0],
      [x + wide, 0],
      [
        [0, '#FFF6E4', 0.05],
        [0.22, '#FFF6E4', 0.34],
        [0.5, '#FFF6E4', 0],
        [1, '#46230A', 0.2],
      ],
    );
    light.setAlphaf(value > 0 ? 1 : 0);
    const corner = Math.min(10, wide / 2, height / 2);
    return { outline: { rect: { x, y, width: wide, height }, rx: corner, ry: corner }, paint, light };
  });
  return { bars, ground: line('#96734B', 1, 0.28), width };
}

/** `grown` goes from 0 to 1 as the chart opens. */
export function drawWeek(canvas: SkCanvas, { bars, ground, width }: WeekArt, grown: number) {
  'worklet';
  canvas.drawLine(0, CHART_HEIGHT - 0.5, width, CHART_HEIGHT - 0.5, ground);
  canvas.save();
  canvas.translate(0, CHART_HEIGHT * (1 - grown));
  canvas.scale(1, grown);
  for (const { outline, paint, light } of bars) {
    canvas.drawRRect(outline, paint);
    canvas.drawRRect(outline, light);
  }
  canvas.restore();
}
