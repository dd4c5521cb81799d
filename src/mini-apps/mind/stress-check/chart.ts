/*
 * Places checks on a chart and paints them with Skia. `chartPoints` turns checks into positions,
 * `newChartArt` prepares the paths and paints for them, and `drawChart`, a worklet, paints from
 * that art for a given progress and selection. Points and stripes share `heightOf`, so a dot lies
 * in the stripe of its own band. `nearest` finds the point for a touch and needs at least one, as
 * its `reduce` has no starting value.
 */
import { ClipOp, type SkCanvas, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { across, fill, line } from '@/kit/canvas/brush';
import type { Theme } from '@/kit/look/theme';
import { BANDS, bandOf, MAX } from './scale';

export const CHART_HEIGHT = 150;
const INSET = { x: 8, y: 12 };
const MOST_POINTS = 12;
const CORNER = 10;

export type ChartPoint = { x: number; y: number; id: string; score: number; at: number };

/**
 * Canvas y grows downwards, so the scale is turned over: 0 lies at 138, 20 at 75 and 40 at 12.
 */
const heightOf = (score: number) => INSET.y + (1 - score / MAX) * (CHART_HEIGHT - 2 * INSET.y);

/** The newest checks from left to right; `checks` has the newest first. */
export function chartPoints(checks: readonly Omit<ChartPoint, 'x' | 'y'>[], width: number): ChartPoint[] {
  // The cut comes before the reversal, or the oldest checks would stay instead of the newest. A
  // single point takes the middle, since its share would be 0 / 0. Three points on a width of 300
  // lie at 8, 150 and 292.
  const shown = checks.slice(0, MOST_POINTS).reverse();
  return shown.map(({ id, score, at }, i) => ({
    x: shown.length === 1 ? width / 2 : INSET.x + (i / (shown.length - 1)) * (width - 2 * INSET.x),
    y: heightOf(score),
    id,
    score,
    at,
  }));
}

/** The left one, where a finger is as near to two. */
export const nearest = (points: readonly ChartPoint[], x: number) =>
  points.reduce((best, point) => (Math.abs(point.x - x) < Math.abs(best.x - x) ? point : best));

/**
 * `dots` runs parallel to `points`, and `stripes` goes from the lowest band to the highest. `line`
 * and `area` are absent with fewer than two points.
 */
export type ChartArt = {
  width: number;
  points: readonly ChartPoint[];
  line?: SkPath;
  area?: SkPath;
  stripes: { y: number; height: number; paint: SkPaint }[];
  dots: SkPaint[];
} & Record<'fence' | 'trend' | 'under' | 'plate' | 'ring' | 'shade', SkPaint>;

export function newChartArt(width: number, points: readonly ChartPoint[], { mode, accent, surface, lineStrong }: Theme): ChartArt {
  const dark = mode === 'dark';
  return {
    width,
    points,
    ...trendOf(points),
    stripes: BANDS.map(({ color, from, to }, i) => {
      // Neighbours meet half a score beyond their ends, at 13.5 and 26.5, so no strip between 13
      // and 14 stays bare. The outer edges stay at 0 and MAX.
      const top = heightOf(i === BANDS.length - 1 ? MAX : to + 0.5);
      return { y: top, height: heightOf(i === 0 ? 0 : from - 0.5) - top, paint: fill(color, dark ? 0.12 : 0.18) };
    }),
    dots: points.map(({ score }) => fill(bandOf(score).color)),
    fence: line(lineStrong, 1),
    trend: line(accent, 3),
    under: across(
      [0, INSET.y],
      [0, CHART_HEIGHT],
      [
        [0, accent, 1 / 3],
        [1, accent, 0],
      ],
    ),
    plate: fill(surface),
    ring: line(accent, 1.5),
    shade: fill('#1E140A', dark ? 0.3 : 0.1),
  };
}

/** A line that leaves each point and reaches the next one level, and the area below it. */
function trendOf(points: readonly ChartPoint[]) {
  if (points.length < 2) return {};
  // Makes a new path at each call, because the area goes on from the curve along the bottom and
  // those edges must not end up in the line.
  const follow = () => {
    const path = Skia.PathBuilder.Make().moveTo(points[0].x, points[0].y);
    for (let i = 1; i < points.length; i++) {
      const [from, to] = [points[i - 1], points[i]];
      // Both control points sit halfway across, each at the height of its own end, so the curve is
      // level at the points and never rises or dips beyond them.
      const middle = (from.x + to.x) / 2;
      path.cubicTo(middle, from.y, middle, to.y, to.x, to.y);
    }
    return path;
  };
  const bottom = CHART_HEIGHT - INSET.y;
  const area = follow()
    .lineTo(points[points.length - 1].x, bottom)
    .lineTo(points[0].x, bottom)
    .close()
    .detach();
  return { line: follow().detach(), area };
}

/** `drawn` is the part of the line that shows, from 0 to 1; `selected` the id of a point. */
export function drawChart(canvas: SkCanvas, art: ChartArt, drawn: number, selected?: string) {
  'worklet';
  const { width, points } = art;
  const top = art.stripes[art.stripes.length - 1].y;
  const bottom = art.stripes[0].y + art.stripes[0].height;
  canvas.save();
  // Rounds the corners of the stripes as one block. The clip is undone before the line and the
  // dots, which may reach past it.
  canvas.clipRRect({ rect: { x: 0, y: top, width, height: bottom - top }, rx: CORNER, ry: CORNER }, ClipOp.Intersect, true);
  for (const { y, height, paint } of art.stripes) canvas.drawRect({ x: 0, y, width, height }, paint);
  for (let i = 1; i < art.stripes.length; i++) canvas.drawLine(0, art.stripes[i - 1].y, width, art.stripes[i - 1].y, art.fence);
  canvas.restore();

  if (art.area && art.line) {
    // Changes the paint held by the art, so the alpha is set again at each drawing.
    art.under.setAlphaf(0.9 * drawn);
    canvas.drawPath(art.area, art.under);
    // A finished line is drawn as it is, without trimming. At 0 there is nothing to draw, and the
    // check below also covers a trim that yields no path.
    const shown = drawn < 1 ? drawn > 0 && Skia.Path.Trim(art.line, 0, drawn, false) : art.line;
    if (shown) canvas.drawPath(shown, art.trend);
  }
  for (let i = 0; i < points.length; i++) {
    const { x, y, id } = points[i];
    const chosen = id === selected;
    canvas.drawCircle(x, y + 1.2, chosen ? 9.6 : 6.6, art.shade);
    canvas.drawCircle(x, y, chosen ? 9 : 6, art.plate);
    canvas.drawCircle(x, y, chosen ? 6.5 : 4.5, art.dots[i]);
    canvas.drawCircle(x, y, chosen ? 6.5 : 4.5, art.ring);
  }
}
