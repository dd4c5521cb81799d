import type { SkCanvas, SkImage } from '@shopify/react-native-skia';
import { across, fill, newPaint, type Point, polygon, type Stop } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { hash01, rng } from '@/kit/numbers/random';
import { LAKE, stageOf } from '@/mini-apps/mind/eye-relax/stage';
import { drawFir } from '../star-sky/firs';

const { width, detail, top } = LAKE;
const { height, horizon } = stageOf({ width, height: LAKE.stage });

type Ground = (x: number) => number;

/** Long hills, with the small unrest that tells rock and wood from a drawn wave. */
function ridge(high: number, often: number, phase: number, foot: number): Ground {
  return (x) => {
    const at = (often * x) / width + phase;
    const unrest = 0.05 * Math.sin(7.7 * at + 1) + 0.03 * Math.sin(17.3 * at) + 0.014 * Math.sin(41 * at + 2);
    return foot - high * (Math.abs(Math.sin(at)) + 0.18 * Math.sin(3.3 * at) + unrest);
  };
}

const farHills = ridge(0.07 * height, 3.1, 0.6, horizon - 0.02 * height);
const nearHills = ridge(0.045 * height, 4.7, 2.1, horizon);

function hill(ground: Ground) {
  const edge: Point[] = [];
  for (let x = -3; x <= width + 3; x += 1.5) edge.push([x, Math.min(horizon + 1, ground(x))]);
  return polygon([[-3, horizon + 1], ...edge, [width + 3, horizon + 1]]);
}

const band = (canvas: SkCanvas, from: number, to: number, stops: Stop[]) =>
  canvas.drawRect({ x: 0, y: from, width, height: to - from }, across([0, from], [0, to], stops));

/** Woods on the back of a hill. They stand in groves and leave the rest of the slope bare. */
function drawWood(canvas: SkCanvas, ground: Ground, tall: number, colour: string, seed: number) {
  for (let x = -6, i = 0; x < width + 6; i++) {
    const grove = Math.sin(x * 0.024 + 1.2 + seed) + 0.55 * Math.sin(x * 0.067 + seed) + 0.45;
    const size = tall * (0.28 + 0.72 * hash01(2.3 * i + seed) ** 1.6) * Math.min(1.15, 0.55 + 0.4 * grove);
    if (grove > 0) drawFir(canvas, x, Math.min(horizon, ground(x)) + 1.5, size, size * 0.22, colour, seed + i);
    x += Math.max(2, size * (0.1 + 0.75 * hash01(5.1 * i + seed) ** 2));
  }
}

function drawLand(canvas: SkCanvas) {
  canvas.drawPath(
    hill(farHills),
    across(
      [0, horizon - 0.1 * height],
      [0, horizon],
      [
        [0, '#1B2348'],
        [1, '#141A38'],
      ],
    ),
  );
  drawWood(canvas, farHills, 7, '#181F42', 40);
  // Mist has gathered between the two rows of hills.
  band(canvas, horizon - 0.06 * height, horizon, [
    [0, '#7896CD', 0],
    [0.7, '#7896CD', 0.13],
    [1, '#7896CD', 0.2],
  ]);
  canvas.drawPath(hill(nearHills), fill('#0C1028'));
  drawWood(canvas, nearHills, 21, '#0C1028', 7);
}

/** The lake gives the hills back: shorter, darker, drawn out by small waves. */
function drawMirrored(canvas: SkCanvas, land: SkImage) {
  const row = 1 / detail;
  const deep = 0.1 * height;
  const paint = newPaint();
  for (let y = 0; y < deep; y += row) {
    const from = Math.round((horizon - top - 1.05 * y - 0.6) * detail);
    const sway = (0.25 + 0.022 * y) * (Math.sin(1.3 * y + 2 * Math.sin(0.37 * y)) + 0.5 * Math.sin(3.1 * y));
    paint.setAlphaf(0.52 * (1 - y / deep));
    // Twice, to both sides: water has no sharp edges.
    for (const x of [sway, 0.6 - 0.7 * sway]) {
      const source = { x: 0, y: from, width: land.width(), height: 1 };
      canvas.drawImageRect(land, source, { x, y: horizon + y, width, height: 1.05 * row }, paint);
    }
  }
}

function drawGlints(canvas: SkCanvas) {
  const chance = rng(11);
  for (let i = 0; i < 26; i++) {
    const down = chance() * (height - horizon - 8);
    const x = chance() * width;
    const long = 6 + chance() * 26;
    const glint = across(
      [x, 0],
      [x + long, 0],
      [
        [0, '#B4CDFF', 0],
        [0.5, '#B4CDFF', 0.24],
        [1, '#B4CDFF', 0],
      ],
    );
    canvas.drawOval({ x, y: horizon + 6 + down, width: long, height: 1.1 }, glint);
  }
}

/** Hills on the far shore of a lake at night. */
export function paintLake(canvas: SkCanvas) {
  const land = paintImage(Math.ceil(width * detail), Math.ceil((horizon - top + 1) * detail), (land) => {
    land.scale(detail, detail);
    land.translate(0, -top);
    drawLand(land);
  });
  canvas.scale(detail, detail);
  canvas.translate(0, -top);
  const haze = horizon - 0.16 * height;
  band(canvas, haze, horizon, [
    [0, '#506EAA', 0],
    [1, '#6E8CBE', 0.18],
  ]);
  const [wide, high] = [land.width(), land.height()];
  canvas.drawImageRect(
    land,
    { x: 0, y: 0, width: wide, height: high },
    { x: 0, y: top, width: wide / detail, height: high / detail },
    newPaint(),
  );
  band(canvas, horizon, height, [
    [0, '#1A2148'],
    [0.35, '#10152F'],
    [1, '#070A1A'],
  ]);
  drawMirrored(canvas, land);
  canvas.drawRect({ x: 0, y: horizon - 0.4, width, height: 0.8 }, fill('#96B4E6', 0.1));
  drawGlints(canvas);
  band(canvas, horizon + 0.02 * height, height, [
    [0, '#060816', 0],
    [1, '#060816', 0.55],
  ]);
}
