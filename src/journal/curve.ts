import type { TrendPoint } from './moods';

const [LEFT, TOP, RIGHT, BOTTOM] = [26, 10, 8, 22];

/** Where everything stands in a drawing of the mood trend. */
export function trendCurve(points: readonly TrendPoint[], width: number, height: number) {
  const floor = height - BOTTOM;
  const plotWidth = width - LEFT - RIGHT;
  const xOf = (index: number) => LEFT + (points.length > 1 ? (plotWidth * index) / (points.length - 1) : plotWidth / 2);
  const yOf = (mood: number) => TOP + ((floor - TOP) * (5 - mood)) / 4;

  const dots = points.flatMap(({ key, avg }, i) => (avg === null ? [] : { key, avg, x: xOf(i), y: yOf(avg) }));
  let line = '';
  let reach = 0;
  dots.forEach(({ x, y }, i) => {
    if (i === 0) {
      line = `M${x} ${y}`;
      return;
    }
    // Level at both ends, so the curve never rises above the days that it joins.
    const from = dots[i - 1];
    const middle = (from.x + x) / 2;
    line += `C${middle} ${from.y} ${middle} ${y} ${x} ${y}`;
    reach += Math.hypot(x - from.x, y - from.y);
  });

  const step = points.length <= 7 ? 1 : 6;
  const last = points.length - 1;
  return {
    left: LEFT,
    yOf,
    dots,
    curve:
      dots.length > 1
        ? {
            line,
            area: `${line}L${dots[dots.length - 1].x} ${floor}L${dots[0].x} ${floor}Z`,
            /** A little more than the length of the line. */
            length: 1.15 * reach + 10,
          }
        : undefined,
    days: points.flatMap(({ key, date }, i) => (i % step === 0 || i === last ? { key, date, x: xOf(i), today: i === last } : [])),
  };
}
