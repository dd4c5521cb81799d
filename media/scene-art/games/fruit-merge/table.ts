import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { around, line } from '@/kit/canvas/brush';
import { loadGrain } from '../../shared/wood/grain';
import { surface } from '../../shared/wood/matter';

export const TABLE = { width: 640, height: 340 };
const { width, height } = TABLE;

/** Where the boards begin. They lie across and are seen at a slant: closer together towards the wall. */
const EDGES = [0, 0.13, 0.34, 0.66, 1.1];

/** Boards of oak, with the light of a window at the left. */
export function drawTable(canvas: SkCanvas) {
  const grain = loadGrain();
  EDGES.slice(1).forEach((to, board) => {
    const from = EDGES[board];
    const top = from * height;
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(0, top, width, (to - from) * height), ClipOp.Intersect, true);
    canvas.translate(0, top);
    canvas.scale(1.55, 0.7 + 0.45 * from);
    canvas.drawPaint(surface({ of: 'wood', pale: [240, 190, 126], deep: [158, 96, 54] }, grain, { x: 60 + 83 * board, y: 190 * board }));
    canvas.restore();
    if (board > 0) canvas.drawLine(0, top, width, top, line('#4A2412', 2, 0.5));
    canvas.drawLine(0, top + 2.4, width, top + 2.4, line('#FFE2B4', 1.8, 0.35));
  });
  canvas.drawPaint(
    around([0.22 * width, 0.3 * height], 0.95 * width, [
      [0, '#FFE9C4', 0.2],
      [0.5, '#5A2A3A', 0.12],
      [1, '#3A1830', 0.5],
    ]),
  );
}
