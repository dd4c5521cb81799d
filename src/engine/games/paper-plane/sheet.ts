import { BlendMode, type SkCanvas, type SkColor, Skia, type SkPaint, type SkPoint, VertexMode } from '@shopify/react-native-skia';
import { fill, tint } from '@/kit/canvas/brush';
import { joined } from '@/kit/canvas/corners';
import { smoothstep } from '@/kit/numbers/random';
import type { Art } from './art';
import { SHADOW } from './hills';
import type { Fold } from './world';

type Corner = readonly [x: number, y: number];

function drawShape(canvas: SkCanvas, corners: readonly Corner[], paint: SkPaint, line?: SkPaint) {
  'worklet';
  const path = Skia.PathBuilder.Make()
    .addPoly(
      corners.map(([x, y]) => ({ x, y })),
      true,
    )
    .detach();
  canvas.drawPath(path, paint);
  if (line) canvas.drawPath(path, line);
  path.dispose();
}

const PLAIN = fill('#FFFFFF');
const DEEP = tint(SHADOW, 0.3);
const GONE = tint(SHADOW, 0);

/** The shadow of a shape that lies so far above what is below it: only where it can be seen, beside the edges that turn away from the lamp. */
function drawShade(canvas: SkCanvas, corners: readonly Corner[], away: number) {
  'worklet';
  const [dx, dy] = [0.6 * away, away];
  let turn = 0;
  corners.forEach(([x, y], i) => {
    const [nextX, nextY] = corners[(i + 1) % corners.length];
    turn += x * nextY - nextX * y;
  });
  const middleX = corners.reduce((sum, [x]) => sum + x, 0) / corners.length;
  const middleY = corners.reduce((sum, [, y]) => sum + y, 0) / corners.length;
  const places: SkPoint[] = [];
  const colours: SkColor[] = [];
  const order: number[] = [];
  corners.forEach(([x, y], i) => {
    const [nextX, nextY] = corners[(i + 1) % corners.length];
    if (((nextY - y) * dx - (nextX - x) * dy) * turn <= 0) return;
    const at = places.length;
    // It begins a little inside the shape, so that no light shines through between them.
    for (const [px, py] of [
      [x, y],
      [nextX, nextY],
    ]) {
      places.push({ x: px + 0.03 * (middleX - px), y: py + 0.03 * (middleY - py) }, { x: px + dx, y: py + dy });
      colours.push(DEEP, GONE);
    }
    order.push(at, at + 1, at + 2, at + 1, at + 2, at + 3);
  });
  if (places.length === 0) return;
  const shade = Skia.MakeVertices(VertexMode.Triangles, places, undefined, joined(colours), order);
  canvas.drawVertices(shade, BlendMode.Dst, PLAIN);
  shade.dispose();
}

/**
 * A flap that turns over the line from `a` to `b`, seen from above: 0 lies open, 1 lies on the sheet. Where there is no sheet below it, its
 * shadow does not grow.
 */
function drawFlap(canvas: SkCanvas, corners: readonly Corner[], a: Corner, b: Corner, turned: number, art: Art, grows = 0.2) {
  'worklet';
  const [ex, ey] = [b[0] - a[0], b[1] - a[1]];
  const size = Math.hypot(ex, ey);
  const [nx, ny] = [-ey / size, ex / size];
  const soft = smoothstep(0, 1, turned);
  const over = 1 - Math.cos(Math.PI * soft);
  const high = Math.sin(Math.PI * soft);
  const moved = corners.map(([x, y]): Corner => {
    const off = (x - a[0]) * nx + (y - a[1]) * ny;
    const grown = 1 + 0.16 * high * Math.abs(off); // what is lifted comes nearer
    return [(x - nx * off * over) * grown, (y - ny * off * over) * grown - 0.12 * high * Math.abs(off)];
  });
  drawShade(canvas, moved, 0.03 + grows * high);
  drawShape(canvas, moved, soft > 0.5 ? art.paper.back : art.paper.front, art.paper.crease);
}

const NOSE: Corner = [0, -0.7];
/** Where the folded sides meet the edge of the sheet, and where the tip folds. */
const SIDE = 0.507;
const TIP = -0.24;

/** The sheet in its own measure, one wide and with its middle at 0, as far as it is folded. */
export function drawSheet(canvas: SkCanvas, { left, right, sides, tip, half }: Fold, art: Art) {
  'worklet';
  const { front, crease } = art.paper;
  const l: Corner[] = left > 0 ? [[-0.5, -0.2], NOSE] : [[-0.5, -0.7], NOSE];
  const r: Corner[] = right > 0 ? [NOSE, [0.5, -0.2]] : [NOSE, [0.5, -0.7]];
  let body: Corner[] = [...l, ...r, [0.5, 0.7], [-0.5, 0.7]];
  if (sides > 0) body = [NOSE, [0.5, SIDE], [0.5, 0.7], [-0.5, 0.7], [-0.5, SIDE]];
  if (tip > 0)
    body = [
      [-0.46, TIP],
      [0.46, TIP],
      [0.5, -0.2],
      [0.5, 0.7],
      [-0.5, 0.7],
      [-0.5, -0.2],
    ];
  if (half > 0) body = body.map(([x, y]): Corner => [Math.min(0, x), y]);
  drawShade(canvas, body, 0.09);
  drawShape(canvas, body, front, crease);
  canvas.save();
  if (half > 0) canvas.clipRect(Skia.XYWHRect(-1, -1, 1, 2), 1, true);
  if (left > 0 && sides === 0 && tip === 0) drawFlap(canvas, [NOSE, [-0.5, -0.2], [-0.5, -0.7]], NOSE, [-0.5, -0.2], left, art);
  if (right > 0 && sides === 0 && tip === 0) drawFlap(canvas, [NOSE, [0.5, -0.2], [0.5, -0.7]], NOSE, [0.5, -0.2], right, art);
  if (sides > 0) {
    drawFlap(canvas, [NOSE, [-0.5, -0.2], [-0.5, SIDE]], NOSE, [-0.5, SIDE], sides, art);
    drawFlap(canvas, [NOSE, [0.5, -0.2], [0.5, SIDE]], NOSE, [0.5, SIDE], sides, art);
  }
  if (tip > 0) {
    drawFlap(canvas, [NOSE, [-0.46, TIP], [0.46, TIP]], [-0.46, TIP], [0.46, TIP], tip, art);
  }
  canvas.restore();
  if (half > 0) {
    const other = body.map(([x, y]): Corner => [-x, y]);
    drawFlap(canvas, other, [0, -0.7], [0, 0.7], half, art, 0.03);
  }
}

/** Where the next stroke may begin, and where it goes: x, y, across, down. */
export function nextStrokes({ left, right, sides, tip, half, held, going }: Fold): number[] {
  'worklet';
  if (held || going || half > 0) return [];
  if (left < 1 && right < 1) return [-0.44, -0.64, 0.36, 0.36, 0.44, -0.64, -0.36, 0.36];
  if (left < 1) return [-0.44, -0.64, 0.36, 0.36];
  if (right < 1) return [0.44, -0.64, -0.36, 0.36];
  if (sides < 1 && tip < 1) return [-0.44, 0.12, 0.3, 0, 0.44, 0.12, -0.3, 0, 0, -0.6, 0, 0.42];
  return [0.4, 0.2, -0.7, 0];
}
