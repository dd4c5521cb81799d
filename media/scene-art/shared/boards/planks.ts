import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { imageOf } from '../../pixels';
import { noise } from '../solids/stone';
import { loadGrain } from '../wood/grain';
import { type Matter, surface } from '../wood/matter';

// Boards from straight above, one unit to a square; the game lays them onto its table.

type Stone = { pale: Colour; deep: Colour; veins: number };
type Plan = { columns: number; rows: number; frame: number; detail: number };

/** Squares of polished stone or clay: each was cut from another place of its block. */
function slabs(columns: number, rows: number, detail: number, stones: readonly [Stone, Stone]) {
  const [width, height] = [columns * detail, rows * detail];
  const pixels = new Uint8Array(4 * width * height).fill(255);
  for (let n = 0; n < width * height; n++) {
    const [x, y] = [((n % width) + 0.5) / detail, (Math.floor(n / width) + 0.5) / detail];
    const [column, row] = [Math.floor(x), Math.floor(y)];
    const { pale, deep, veins } = stones[(column + row) % 2];
    const cut = 31 * hash01(column + 8 * row);
    const turn = hash01(3 * column + 5 * row) < 0.5 ? 1 : -1;
    const [a, b] = [x - column + cut, turn * (y - row) + 2 * cut];
    const bend = 1.15 * noise(1.5 * a, 1.5 * b, cut) + 0.34 * noise(5 * a, 5 * b, cut) + 0.16 * noise(14 * a, 14 * b, cut);
    const thin = Math.abs(((((0.95 * a + 0.6 * b + bend) % 1) + 1) % 1) - 0.5);
    const cloud = noise(1.3 * a + 40, 1.3 * b, cut);
    const vein = 0.75 * smoothstep(0.05, 0.005, thin) * smoothstep(0.3, 0.62, cloud) + 0.3 * smoothstep(0.3, 0, thin) + 0.5 * (cloud - 0.5);
    // Polished edges: the far and the left one catch the light.
    const [u, v] = [x - column, y - row];
    const edge = smoothstep(0.035, 0.012, Math.min(u, v)) * 0.16 - smoothstep(0.035, 0.012, Math.min(1 - u, 1 - v)) * 0.24;
    const seam = smoothstep(0.014, 0.004, Math.min(u, v, 1 - u, 1 - v)) * 0.4;
    const batch = 0.07 * (hash01(7 * column + 13 * row) - 0.5);
    const tone = mix(mix(pale, deep, clamp(veins * vein, 0, 1)), edge + batch > 0 ? WHITE : BLACK, Math.abs(edge + batch));
    pixels.set(
      mix(tone, [70, 40, 30], seam).map((channel) => clamp(channel, 0, 255)),
      4 * n,
    );
  }
  return imageOf(pixels, width, height);
}

/** A plank with round corners and an edge that catches the light. */
function plank(canvas: SkCanvas, { columns, rows, frame, detail }: Plan, wood: Matter, points = 46) {
  canvas.scale(detail, detail);
  canvas.translate(frame, frame);
  const outline = Skia.RRectXY(Skia.XYWHRect(-frame, -frame, columns + 2 * frame, rows + 2 * frame), 0.2, 0.2);
  const paint = surface(wood, loadGrain(), { x: 0, y: 0 });
  canvas.save();
  canvas.clipRRect(outline, ClipOp.Intersect, true);
  canvas.save();
  canvas.scale(1 / points, 1 / points); // the grain is measured in points
  canvas.drawPaint(paint);
  canvas.restore();
  canvas.save();
  canvas.translate(0.03, 0.03);
  canvas.drawRRect(outline, line(WHITE, 0.05, 0.5, 0.015));
  canvas.translate(-0.06, -0.06);
  canvas.drawRRect(outline, line([30, 14, 10], 0.06, 0.4, 0.02));
  canvas.restore();
  canvas.restore();
}

/** Eight by eight; with a rim of brass if it lies in wood. */
export function chequered(canvas: SkCanvas, plan: Plan, wood: Matter, stones: readonly [Stone, Stone], brass?: Colour) {
  plank(canvas, plan, wood);
  const inlay = Skia.XYWHRect(-0.05, -0.05, 8.1, 8.1);
  if (brass) canvas.drawRect(inlay, fill([30, 14, 10], 0.6, 0.04));
  if (brass) canvas.drawRect(inlay, fill(brass));
  const squares = slabs(8, 8, plan.detail, stones);
  canvas.drawImageRect(squares, Skia.XYWHRect(0, 0, squares.width(), squares.height()), Skia.XYWHRect(0, 0, 8, 8), fill(BLACK));
}

/** Lines pressed into a plank: their far edge throws a shade in, and the near one shines. */
export function lined(
  canvas: SkCanvas,
  plan: Plan,
  wood: Matter,
  ink: Colour,
  wide: number,
  dots: readonly (readonly [number, number])[] = [],
) {
  plank(canvas, plan, wood);
  const { columns, rows } = plan;
  const draw = (dx: number, dy: number, colour: Colour, width: number, opacity: number, blur = 0) => {
    const paint = line(colour, width, opacity, blur);
    for (let n = 0; n <= columns; n++) canvas.drawLine(n + dx, dy, n + dx, rows + dy, paint);
    for (let n = 0; n <= rows; n++) canvas.drawLine(dx, n + dy, columns + dx, n + dy, paint);
    for (const [x, y] of dots) canvas.drawCircle(x + dx, y + dy, 1.5 * width, fill(colour, opacity, blur));
  };
  draw(0.35 * wide, 0.45 * wide, WHITE, wide, 0.35, 0.12 * wide);
  draw(0, 0, ink, wide, 1);
  draw(-0.3 * wide, -0.36 * wide, mix(ink, BLACK, 0.5), 0.4 * wide, 0.5, 0.12 * wide);
}

type Hollow = {
  x: number;
  y: number;
  /** Half its width without its round ends. */
  long: number;
  r: number;
};

/** Hollows scooped out of a plank: the wall under the lamp lies in the shade, and the one across shines. */
export function scooped(canvas: SkCanvas, plan: Plan, wood: Matter, inner: Matter, hollows: readonly Hollow[]) {
  plank(canvas, plan, wood, 64);
  const floor = surface(inner, loadGrain(), { x: 90, y: 40 });
  for (const { x, y, long, r } of hollows) {
    const outline = Skia.RRectXY(Skia.XYWHRect(x - long - r, y - r, 2 * (long + r), 2 * r), r, r);
    canvas.save();
    canvas.translate(0.018, 0.024);
    canvas.drawRRect(outline, line(WHITE, 0.035, 0.6, 0.01));
    canvas.restore();
    canvas.save();
    canvas.clipRRect(outline, ClipOp.Intersect, true);
    canvas.save();
    canvas.scale(1 / 64, 1 / 64);
    canvas.drawPaint(floor);
    canvas.restore();
    for (const [dx, dy, colour, width, opacity, blur] of [
      [-0.05, -0.09, [28, 12, 10], 0.42, 0.62, 0.11],
      [-0.02, -0.03, [28, 12, 10], 0.1, 0.6, 0.03],
      [0.06, 0.09, [255, 214, 160], 0.2, 0.42, 0.07],
    ] as const) {
      canvas.save();
      canvas.translate(dx, dy);
      canvas.drawRRect(outline, line(colour, width, opacity, blur));
      canvas.restore();
    }
    canvas.restore();
  }
}
