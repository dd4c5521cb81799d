import { type SkCanvas, type SkImage, Skia, type SkPath, VertexMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, newPaint, type Point, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { FIRS, PINES } from './pictures';
import type { Layout } from './sim';

const box = Skia.XYWHRect;
const DARK = '#03060E';
const SNOW = '#C9D6F0';

const bankCurve = ({ W, s, shore }: Layout) =>
  [
    [0, shore - 8 * s],
    [0.25 * W, shore - 20 * s],
    [0.55 * W, shore + 6 * s],
    [W, shore - 14 * s],
  ] as const;

function bankEdge(layout: Layout) {
  const [from, one, two, to] = bankCurve(layout);
  return Skia.PathBuilder.Make()
    .moveTo(...from)
    .cubicTo(...one, ...two, ...to);
}

/** The near shore in triangles, for light that falls on it: a phone fills them faster than a path. */
export function snowField(layout: Layout) {
  const points = bankCurve(layout);
  const parts = 24;
  const along = (t: number, axis: 0 | 1) =>
    [(1 - t) ** 3, 3 * t * (1 - t) ** 2, 3 * t * t * (1 - t), t ** 3].reduce((sum, share, i) => sum + share * points[i][axis], 0);
  const edges = Array.from({ length: parts + 1 }, (_, i) => {
    const [x, y] = [along(i / parts, 0), along(i / parts, 1)];
    return [Skia.Point(x, y), Skia.Point(x, layout.H + 1)];
  });
  return Skia.MakeVertices(VertexMode.TriangleStrip, edges.flat());
}

/** The near shore, from its edge down to the bottom of the scene. */
export function snowPath(layout: Layout): SkPath {
  const { W, H } = layout;
  return bankEdge(layout)
    .lineTo(W, H + 1)
    .lineTo(0, H + 1)
    .close()
    .detach();
}

/** A fir so far away that it is only an outline. */
function farFir(x: number, y: number, height: number) {
  const right = [0.22, 0.44, 0.7, 1].flatMap((tier): Point[] => [
    [x + 0.3 * height * tier, y - height * (1 - tier)],
    [x + 0.17 * height * tier, y - height * (1.03 - tier)],
  ]);
  const left = right.map(([at, high]): Point => [2 * x - at, high]).reverse();
  return polygon([[x, y - height], ...right, ...left]);
}

/** The wood beyond the lake, and what the water gives back of it. */
function drawFarShore(canvas: SkCanvas, { W, s, hz }: Layout) {
  const mirrored = across(
    [0, hz],
    [0, hz + 9 * s],
    [
      [0, DARK, 0.6],
      [1, DARK, 0],
    ],
  );
  canvas.drawRect(box(0, hz, W, 9 * s), mirrored);
  const behind = fill('#070D1A', 0.8);
  const before = fill(DARK, 0.9);
  const reflection = fill(DARK, 0.25);
  for (let i = 0; i < W / 1.7; i++) {
    const thick = 0.25 + hash01(Math.floor(i / 11)) * hash01(Math.floor(i / 23) + 0.5); // it grows in groves
    canvas.drawPath(farFir(1.7 * i + 2 * hash01(2.7 * i), hz + 1, (2 + 7 * hash01(5.1 * i) * thick) * s), behind);
  }
  canvas.drawRect(box(0, hz - 1.2 * s, W, 1.2 * s + 1), before);
  for (let i = 0; i < 40; i++) {
    const x = (i / 40) * W + 10 * hash01(i);
    const height = (5 + 9 * hash01(3.3 * i)) * s;
    canvas.drawPath(farFir(x, hz + 1, height + 1), before);
    const foot: Point[] = [
      [x, hz + 0.9 * height],
      [x + 0.3 * height, hz + 1],
      [x - 0.3 * height, hz + 1],
    ];
    canvas.drawPath(polygon(foot), reflection);
  }
  const ice = fill('#96B4D7', 0.1);
  for (let i = 0; i < 9; i++) canvas.drawRect(box(hash01(3.7 * i) * W - 20 * s, hz + 0.4, (16 + 50 * hash01(i)) * s, 0.7), ice);
}

/** The wind has laid the snow in long low waves. */
function drawDrifts(canvas: SkCanvas, { W, s, shore }: Layout) {
  const light = fill('#CDDCFF', 0.1, 2.5 * s);
  const shadow = fill('#1C264E', 0.16, 4 * s);
  for (let i = 0; i < 9; i++) {
    const x = (hash01(8.3 * i) * 1.2 - 0.3) * W;
    const y = shore + (14 + 11 * i) * s;
    const width = (0.35 + 0.4 * hash01(2.6 * i)) * W;
    const drift = Skia.PathBuilder.Make()
      .moveTo(x, y)
      .quadTo(x + 0.4 * width, y - (9 + 6 * hash01(i)) * s, x + width, y + 3 * s)
      .quadTo(x + 0.5 * width, y + 5 * s, x, y);
    canvas.drawPath(drift.close().detach(), light);
    canvas.drawOval(box(x + 0.1 * width, y + 3 * s, 0.9 * width, 7 * s), shadow);
  }
}

function drawBank(canvas: SkCanvas, layout: Layout, bank: SkPath) {
  const { W, H, s, shore } = layout;
  const snow = across(
    [0, shore - 20 * s],
    [0, H],
    [
      [0, '#8D9CC0'],
      [0.45, '#5B6B95'],
      [1, '#2C3759'],
    ],
  );
  canvas.drawPath(bank, snow);
  inside(canvas, bank, () => {
    canvas.drawOval(box(0.08 * W, shore - 4 * s, 0.4 * W, 16 * s), fill('#DCE8FF', 0.22, 8 * s));
    canvas.drawOval(box(0.45 * W, shore + 24 * s, 0.5 * W, 22 * s), fill('#1E2850', 0.35, 8 * s));
    drawDrifts(canvas, layout);
    const spark = fill('#EDF5FF');
    for (let i = 0; i < 130; i++) {
      const y = shore - 6 * s + (H - shore) * hash01(5.7 * i) ** 1.5;
      spark.setAlphaf(0.15 + 0.5 * hash01(9.1 * i) ** 3);
      canvas.drawCircle(hash01(3.1 * i) * W, y, (0.25 + 0.35 * hash01(i)) * s, spark);
    }
  });
  canvas.drawPath(bankEdge(layout).detach(), line('#E6F0FF', 1.2, 0.4));
}

/** Someone has come home: steps in the snow, from here to the door. */
function drawSteps(canvas: SkCanvas, { W, H, s, shore }: Layout) {
  const door = { x: 0.7 * W + 29 * s, y: shore + 8 * s };
  const hollow = fill('#26305C', 0.5, 0.5 * s);
  const rim = fill('#D6E2FF', 0.28, 0.5 * s);
  for (let i = 0; i < 34; i++) {
    const near = (i / 34) ** 1.7;
    const y = door.y + (H - door.y) * near;
    const size = (1 + 4.2 * near) * s;
    const path = door.x - (0.33 * W * near ** 0.7 + 16 * s * Math.sin(3.2 * near));
    const x = path + (i % 2 ? 0.95 : -0.95) * size + 0.4 * size * hash01(i);
    canvas.drawOval(box(x - 0.55 * size, y - 0.2 * size, 1.1 * size, 0.95 * size), rim);
    canvas.drawOval(box(x - 0.5 * size, y - 0.4 * size, size, 0.9 * size), hollow);
  }
}

// The cabin stands on the line y = 0, with its left corner at x = 0.
const WIDE = 62;
const TOP = -34;
const LOGS = 5;
export const CHIMNEY = { x: 46.66, y: -66 };

function drawWalls(canvas: SkCanvas) {
  canvas.drawRect(box(0, TOP, WIDE, -TOP), fill('#1B1620'));
  const log = -TOP / LOGS;
  for (let k = 0; k < LOGS; k++) {
    const y = TOP + (k + 0.5) * log;
    if (k > 0) canvas.drawRect(box(0, TOP + k * log, WIDE, 1), fill('#FFFFFF', 0.05));
    canvas.drawRect(box(0, y + 1.4, WIDE, log / 2 - 1.2), fill('#000000', 0.28));
    for (const x of [-0.6, WIDE + 0.6]) canvas.drawCircle(x, y, 2.7, fill('#241D28')); // the ends of the logs stand out at the corners
  }
  canvas.drawRect(box(0.4 * WIDE, 0.62 * TOP, 9, -0.62 * TOP), fill('#2A1E1A'));
  canvas.drawCircle(0.4 * WIDE + 7, 0.3 * TOP, 0.6, fill('#C79A5A'));
}

/** Snow lies thick on it, and hangs over the eaves. */
function drawRoof(canvas: SkCanvas) {
  const middle = WIDE / 2;
  const gable: Point[] = [
    [-8, TOP],
    [middle, TOP - 26],
    [WIDE + 8, TOP],
  ];
  canvas.drawPath(polygon(gable), fill('#120F18'));
  const x = 0.68 * WIDE;
  canvas.drawRect(box(x, TOP - 30, 9, 18), fill('#17131C'));
  canvas.drawRect(box(x, TOP - 30, 1.4, 18), fill('#AABEEB', 0.3));
  for (const row of [25.5, 21.5, 17.5]) canvas.drawRect(box(x, TOP - row, 9, 0.6), fill('#AABEEB', 0.14));
  const left: Point[] = [
    [middle, TOP - 21],
    [-4, TOP + 3],
    [-10, TOP + 1],
    [middle, TOP - 29],
  ];
  const right = left.map(([at, y]): Point => [WIDE - at, y]);
  for (const [side, ink] of [
    [left, SNOW],
    [right, '#8E9DC2'],
  ] as const) {
    canvas.drawPath(polygon(side), fill(ink));
    canvas.drawPath(polygon(side), line(ink, 2.2));
  }
  canvas.drawRRect(Skia.RRectXY(box(x - 1, TOP - 32, 11, 3), 1.4, 1.4), fill(SNOW));
}

function drawWindow(canvas: SkCanvas, x: number) {
  const y = 0.72 * TOP;
  canvas.drawRect(box(x - 3, y - 3, 16, 16), fill('#FFBE6E', 0.45, 6));
  canvas.drawRect(box(x - 1.2, y - 1.2, 12.4, 12.4), fill('#2A1E1A'));
  const light = around([x + 5, y + 6], 9, [
    [0, '#FFE2AE'],
    [0.5, '#FFC27A'],
    [1, '#E08B45'],
  ]);
  canvas.drawRect(box(x, y, 10, 10), light);
  canvas.drawRect(box(x + 4.4, y, 1.2, 10), fill('#1B1620'));
  canvas.drawRect(box(x, y + 4.4, 10, 1.2), fill('#1B1620'));
  canvas.drawRRect(Skia.RRectXY(box(x - 2, y + 10.6, 14, 2), 1, 1), fill(SNOW));
  // It lies once more on the snow, long and slanting.
  const lying: Point[] = [
    [x - 1, 4],
    [x + 11, 4],
    [x + 8, 24],
    [x - 16, 24],
  ];
  canvas.drawPath(polygon(lying), fill('#FFBE6E', 0.22, 2.5));
}

function drawCabin(canvas: SkCanvas) {
  const warm = softLight('#FFB464', [
    [0, '#FFB464', 0.35],
    [0.35, '#FFAA5C', 0.19],
    [0.7, '#FF9E55', 0.05],
    [1, '#FF9650', 0],
  ]);
  canvas.save();
  canvas.translate(WIDE / 2, 8);
  canvas.scale(WIDE / 2 + 85, 48);
  drawLight(canvas, 0, 0, 1, 1, warm);
  canvas.restore();
  drawWalls(canvas);
  drawRoof(canvas);
  for (const part of [0.18, 0.62]) drawWindow(canvas, part * WIDE);
  const drift = Skia.PathBuilder.Make()
    .moveTo(-12, 3)
    .quadTo(2, -5, 0.36 * WIDE, 1)
    .lineTo(0.58 * WIDE, 1)
    .quadTo(0.9 * WIDE, -6, WIDE + 14, 3)
    .quadTo(WIDE / 2, 7, -12, 3);
  canvas.drawPath(drift.close().detach(), fill('#93A2C4'));
}

/** Those that stand behind the cabin, or those before it. */
function drawPines(canvas: SkCanvas, { W, s, shore }: Layout, firs: SkImage, behind: boolean) {
  const { detail, ground, height, reach } = FIRS;
  const paint = newPaint();
  for (const pine of PINES) {
    if (pine.below <= 0 !== behind) continue;
    const half = reach * pine.height;
    const source = box((pine.x - half) * detail, 0, 2 * half * detail, height * detail);
    const place = box(pine.at * W - half * s, shore + (pine.below - ground) * s, 2 * half * s, height * s);
    canvas.drawImageRect(firs, source, place, paint);
  }
}

/** Everything that stands still before the lake. */
export function paintShore(layout: Layout, bank: SkPath, firs: SkImage): Still {
  const { W, H, s, hz, shore } = layout;
  const top = Math.floor(hz - 16 * s);
  return paintStill([0, top, W, H - top], (canvas) => {
    drawFarShore(canvas, layout);
    drawBank(canvas, layout, bank);
    drawSteps(canvas, layout);
    drawPines(canvas, layout, firs, true);
    canvas.save();
    canvas.translate(0.7 * W, shore + 2 * s);
    canvas.scale(s, s);
    drawCabin(canvas);
    canvas.restore();
    drawPines(canvas, layout, firs, false);
  });
}
