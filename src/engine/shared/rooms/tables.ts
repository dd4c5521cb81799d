import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { across, evenly, fill, type Ink, line, oval, type Point, polygon } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';

/** How a window falls on a table, in shares of it: where each pane begins, and the two sides that all of them have. */
export type Panes = { from: readonly Point[]; sides: readonly [Point, Point] };

/** On a table that one sees from above the window is near, and leans away from the light. */
export const WINDOW: Panes = {
  from: [
    [-0.1, -0.04],
    [0.45, 0.02],
    [-0.08, 0.42],
    [0.48, 0.48],
  ],
  sides: [
    [0.5, 0.055],
    [0.16, 0.41],
  ],
};

export type TableTones = { near: Ink; far: Ink; pane: Ink; shine: number };

/** A table from above, in the light of a window. It is soft: paint it small. */
export function drawTabletop(canvas: SkCanvas, area: PlayArea, { near, far, pane, shine }: TableTones) {
  drawGround(canvas, area, near, far);
  drawPanes(canvas, area, WINDOW, fill(pane, shine, 8));
}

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

/** The window alone, as it lies on a sheet or in a paint of its own. */
export function drawPanes(canvas: SkCanvas, { width, height }: PlayArea, { from, sides: [[ux, uy], [vx, vy]] }: Panes, light: SkPaint) {
  for (const [left, top] of from) {
    const at = (u: number, v: number): Point => [width * (left + ux * u + vx * v), height * (top + uy * u + vy * v)];
    canvas.drawPath(polygon([at(0, 0), at(1, 0), at(1, 1), at(0, 1)]), light);
  }
}

/** Its top from light to dark; its rim as it is, in the light, and at its dark end. */
export type StandTones = { top: readonly Ink[]; rim: readonly Ink[]; shade: Ink };

/** A round stand of glazed clay, `thick` and seen a little from above, with its shade on the ground. */
export function drawStand(canvas: SkCanvas, [x, y]: Point, [rx, ry]: Point, thick: number, { top, rim, shade }: StandTones) {
  const [own, light, dark] = rim;
  canvas.drawOval(oval(x + 20, y + thick + 15, rx * 1.05, ry * 1.05), fill(shade, 0.4, 12));
  canvas.drawOval(oval(x, y + thick + 5, rx * 0.99, ry), fill(shade, 0.5, 4));
  const side = across([x - rx, 0], [x + rx, 0], evenly([own, light, light, own, dark]));
  canvas.drawOval(oval(x, y + thick, rx, ry), side);
  canvas.drawRect({ x: x - rx, y, width: 2 * rx, height: thick }, side);
  canvas.drawOval(oval(x, y, rx, ry), fill(top[0]));
  canvas.drawOval(oval(x, y + 1.5, rx - 4, ry - 2.5), across([x - rx, y - ry], [x + rx * 0.7, y + ry], evenly(top)));
  canvas.drawArc(oval(x, y + thick - 3, rx - 5, ry - 1), 100, 62, false, line(top[0], 3, 0.6, 1.6));
}
