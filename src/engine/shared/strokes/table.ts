import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, type Ink, type Point, polygon } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';

/** A table that is lightest in its middle. */
export function drawGround(canvas: SkCanvas, { width, height }: PlayArea, near: Ink, far: Ink) {
  canvas.drawPaint(
    across(
      [0, 0],
      [width, height],
      [
        [0, far],
        [0.45, near],
        [1, far],
      ],
    ),
  );
}

/** How a window falls on a table, in shares of it: where each pane begins, and the two sides that all of them have. */
export type Panes = { from: readonly Point[]; sides: readonly [Point, Point] };

export function drawPanes(canvas: SkCanvas, { width, height }: PlayArea, { from, sides: [[ux, uy], [vx, vy]] }: Panes, light: SkPaint) {
  for (const [left, top] of from) {
    const at = (u: number, v: number): Point => [width * (left + ux * u + vx * v), height * (top + uy * u + vy * v)];
    canvas.drawPath(polygon([at(0, 0), at(1, 0), at(1, 1), at(0, 1)]), light);
  }
}
