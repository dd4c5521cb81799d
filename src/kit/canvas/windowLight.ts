import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import type { PlayArea } from '../frame/area';
import { fill, type Ink } from './brush';

/** Where the upper left corner of a window's light lies. At a scale of 1 its two panes are 224 points wide; there are two rows of them. */
export type WindowPlace = { x: number; y: number; scale: number; rows?: number };

/** A pane before it leans, and how far the next ones are to its right and below it. */
export const PANE = { width: 106, height: 92, right: 118, below: 104 };

/** What is drawn from now on lies in the light of a window, and leans with it: it comes from the upper left everywhere. */
export function intoWindow(canvas: SkCanvas, { x, y, scale }: WindowPlace) {
  'worklet';
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  canvas.skew(-0.2, 0.16);
}

/** The light of a window. It is soft: paint it small. */
export function drawWindow(canvas: SkCanvas, place: WindowPlace, pane: Ink, shine: number) {
  const { rows = 2, scale } = place;
  const light = fill(pane, shine, 7 / Math.sqrt(Math.max(1, scale))); // a large one is near, so its edges are sharper
  canvas.save();
  intoWindow(canvas, place);
  for (const column of [0, 1])
    for (let row = 0; row < rows; row++)
      canvas.drawRect(Skia.XYWHRect(column * PANE.right, row * PANE.below, PANE.width, PANE.height), light);
  canvas.restore();
}

/** On a wall that is as large as the screen, `high` from its top as a share of it; a small window lies further to the left. */
export const windowOn = ({ width, height }: PlayArea, high: number, size = 1): WindowPlace => ({
  x: 0.2 * size * width,
  y: high * height,
  scale: (size * width) / 412,
});

/** The same in one call, for a ground of one's own. */
export const drawWindowLight = (canvas: SkCanvas, area: PlayArea, high: number, pane: Ink, shine: number) =>
  drawWindow(canvas, windowOn(area, high), pane, shine);
