import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, type Ink } from './brush';

/** The light of a window with four panes that falls on a wall, `high` from the top as a share of the wall. It is soft: paint it small. */
export function drawWindowLight(
  canvas: SkCanvas,
  { width, height }: { width: number; height: number },
  high: number,
  pane: Ink,
  shine: number,
) {
  canvas.save();
  canvas.translate(width * 0.2, height * high);
  canvas.scale(width / 412, width / 412);
  canvas.skew(-0.2, 0.16);
  for (const column of [0, 1]) {
    for (const row of [0, 1]) canvas.drawRect(Skia.XYWHRect(column * 118, row * 104, 106, 92), fill(pane, shine, 7));
  }
  canvas.restore();
}
