import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, inside, line, oval, placed, polygon, shape, stroke } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';

type Wood = { x: number; y: number; width: number; height: number; turn: number; upright: boolean };

/** An old board: lit from the right and above, with grain, cracks and a knot. */
function drawWood(canvas: SkCanvas, { x, y, width, height, turn, upright }: Wood, seed: number) {
  const [w, h] = [width / 2, height / 2];
  // Hand-split, so no side is ruled.
  const worn = (i: number) => 0.5 * (hash01(seed + i) - 0.5);
  const board = upright
    ? polygon([
        [-w + worn(1), h],
        [-w + worn(2), 0],
        [-w + worn(3), -h + 2],
        [-0.4, -h - 5.4],
        [0.7, -h - 5.2],
        [w + worn(4), -h + 1.6],
        [w + worn(5), 2],
        [w + worn(6), h],
      ])
    : polygon([
        [-w, h - 0.5],
        [-w + 0.8, -h + 0.4],
        [-0.3 * w, -h + worn(1)],
        [0.4 * w, -h + worn(2)],
        [w - 0.6, -h + 0.7],
        [w, h - 0.8],
        [0.2 * w, h + worn(3)],
        [-0.5 * w, h + worn(4)],
      ]);
  const light = upright
    ? across(
        [-w, 0],
        [w, 0],
        [
          [0, '#3A2F2B'],
          [0.55, '#5F4E44'],
          [1, '#8B7766'],
        ],
      )
    : across(
        [0, -h],
        [0, h],
        [
          [0, '#9A8573'],
          [0.5, '#5A4A40'],
          [1, '#3A2F2B'],
        ],
      );
  placed(canvas, [x, y], turn, () => {
    canvas.drawPath(board, light);
    inside(canvas, board, () => drawGrain(canvas, upright, width, height, seed));
    // The edge that the moon finds.
    const edge = upright ? [w - 0.5, -h + 2, w - 0.5, h - 6] : [-w + 1.4, -h + 0.5, w - 1.4, -h + 0.7];
    canvas.drawLine(edge[0], edge[1], edge[2], edge[3], line('#DCE4FF', 0.8, 0.5));
    if (upright) canvas.drawLine(0.6, -h - 5, w - 0.4, -h + 1.6, line('#E2E8FF', 0.8, 0.55));
  });
}

function drawGrain(canvas: SkCanvas, upright: boolean, width: number, height: number, seed: number) {
  const [long, wide] = upright ? [height + 12, width] : [width, height];
  if (upright) canvas.rotate(90, 0, 0);
  for (let i = 0; i < 15; i++) {
    const v = (hash01(seed + 3 * i) - 0.5) * wide;
    const from = (hash01(seed + 5 * i) - 0.6) * long;
    const to = from + long * (0.25 + 0.5 * hash01(seed + 7 * i));
    const crack = shape(`M${from} ${v}Q${(from + to) / 2} ${v + 1.2 * (hash01(i + seed) - 0.5)} ${to} ${v}`);
    canvas.drawPath(crack, i % 3 ? line('#1C1416', 0.25 + 0.35 * hash01(i), 0.42) : line('#CEC4C8', 0.25 + 0.35 * hash01(i), 0.26));
  }
  const knot = (hash01(seed) - 0.5) * 0.6 * long;
  canvas.drawOval(Skia.XYWHRect(knot - 1.6, -1, 3.2, 1.9), fill('#221818', 0.6, 0.2));
  canvas.drawOval(Skia.XYWHRect(knot - 2.6, -1.7, 5.2, 3.3), line('#221818', 0.35, 0.35));
}

const POSTS = [-30, 30];
const RAILS = [0.32, 0.68];
const HIGH = 54;

/** Stands on (0, 0). */
export function paintFence(canvas: SkCanvas) {
  // The moon stands to the right and behind: shadows fall to the left, towards us.
  for (const x of POSTS) {
    const shadow = across(
      [0, 0],
      [0, 23],
      [
        [0, '#040912', 0.55],
        [1, '#040912', 0],
      ],
    );
    canvas.drawPath(
      polygon([
        [x - 4, -1],
        [x + 4.5, -1],
        [x - 21, 23],
        [x - 31, 23],
      ]),
      shadow,
    );
  }
  canvas.drawOval(oval(0, 0.5, 48, 4.5), fill('#050A14', 0.45, 4));
  drawWood(canvas, { x: 0, y: -RAILS[0] * HIGH, width: 88, height: 7, turn: -0.035, upright: false }, 11);
  drawWood(canvas, { x: 0, y: -RAILS[1] * HIGH, width: 88, height: 7, turn: 0.035, upright: false }, 23);
  for (const x of POSTS) {
    for (const part of RAILS) canvas.drawRect(Skia.XYWHRect(x - 8, -part * HIGH - 3.5, 5, 7), fill('#0C0A12', 0.4, 1.2));
    drawWood(canvas, { x, y: -HIGH / 2 - 2, width: 9, height: HIGH + 4, turn: x > 0 ? 0.014 : -0.01, upright: true }, x + 60);
    for (const part of RAILS) canvas.drawCircle(x, -part * HIGH - Math.sign(0.5 - part) * x * 0.035, 0.8, fill('#14121A', 0.8));
  }
  // Grass that no sheep reaches, over feet that are dark with damp.
  for (const x of POSTS) canvas.drawOval(oval(x, 0.5, 6, 4.5), fill('#091219', 0.8, 2.4));
  for (let i = 0; i < 150; i++) {
    const x = POSTS[(i + 1) % 2] + 25 * (hash01(i + 0.2) - 0.5) * (0.35 + hash01(i));
    const height = 6 + 10 * hash01(i + 0.5);
    const lean = 9 * (hash01(i + 0.9) - 0.5);
    const foot = 1 + (5 * i) / 150;
    const blade = shape(`M${x} ${foot}Q${x + 0.15 * lean} ${foot - 0.65 * height} ${x + lean} ${foot - height}`);
    const tip = ['#14272F', '#23414A', '#3A6068'][Math.floor(0.4 + 2.6 * hash01(i + 0.7))];
    const ink = across(
      [0, foot + 0.2 * height],
      [0, foot - height],
      [
        [0.1, '#08121A', 0.43],
        [0.95, tip, 0.85],
      ],
    );
    canvas.drawPath(blade, stroke(ink, 1.1));
  }
}
