import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint, type SkPathBuilder } from '@shopify/react-native-skia';
import { around, fill, inside, line, newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { Stage } from './stage';

/**
 * An eye drawn with light on the night. It shuts as eyes do: the upper lid comes down and meets the lower one in a soft bow.
 * All sizes are in the eye's own unit, 0.46 of its width.
 */
export type EyeArt = { ball: Still; iris: Still; paint: SkPaint };

const HALF = 1 / 0.92; // half of its width
/** Half of these is how far the lids stand from the middle: relaxed, they touch the iris. */
const UPPER = 0.83;
const LOWER = 0.84;
/** Where the lids meet. */
const SHUT = 0.56;
const IRIS = 0.42;
const PUPIL = 0.18;
/** The pictures are painted so many pixels to the unit. */
const DETAIL = 240;

const disc = (radius: number) => Skia.PathBuilder.Make().addCircle(0, 0, radius).detach();

function paintBall(canvas: SkCanvas) {
  const white = around([0, 0.08], 1.1, [
    [0, '#E2E8F7'],
    [0.36, '#C9D3EC'],
    [0.74, '#8394C2'],
    [1, '#4C5B8E'],
  ]);
  canvas.drawRect({ x: -HALF, y: -0.6, width: 2 * HALF, height: 1.2 }, white);
  canvas.drawCircle(0.07 - HALF, 0.015, 0.075, fill('#C496B2', 0.6, 0.03));
}

function paintIris(canvas: SkCanvas) {
  canvas.drawCircle(0, 0, IRIS, fill('#2B426E', 0.55, 0.012));
  const ground = around([0, 0], IRIS, [
    [0.3, '#2B4F78'],
    [0.46, '#3C6E9E'],
    [0.62, '#5FA0C9'],
    [0.76, '#4B86B4'],
    [0.91, '#2B4F78'],
    [1, '#182C50'],
  ]);
  canvas.drawCircle(0, 0, 0.985 * IRIS, ground);
  // Threads run from the pupil outwards: pale ones near it, dark ones between them.
  for (let i = 0; i < 230; i++) {
    const angle = (i / 230) * 2 * Math.PI + 0.03 * hash01(i);
    const from = PUPIL * (0.98 + 0.25 * hash01(1.3 * i));
    const to = IRIS * (0.62 + 0.33 * hash01(2.9 * i));
    const bend = angle + 0.07 * (hash01(4.1 * i) - 0.5);
    const width = 0.004 + 0.005 * hash01(3.3 * i);
    const thread = hash01(7.7 * i) > 0.42 ? line('#B8E6FF', width, 0.1 + 0.24 * hash01(i)) : line('#122952', width, 0.26);
    canvas.drawLine(from * Math.cos(angle), from * Math.sin(angle), to * Math.cos(bend), to * Math.sin(bend), thread);
  }
  canvas.drawCircle(0, 0, 1.07 * PUPIL, fill('#0B1430', 0.7, 0.012));
  canvas.drawCircle(0, 0, PUPIL, fill('#0B1430'));
  // Light that has crossed the eye lies on the far side of the iris.
  inside(canvas, disc(IRIS), () => canvas.drawCircle(0.12, 0.24, 0.15, fill('#AAE1FF', 0.26, 0.07)));
}

export const newEyeArt = (): EyeArt => ({
  ball: paintStill([-HALF, -0.6, 2 * HALF, 1.2], paintBall, DETAIL),
  iris: paintStill([-1.05 * IRIS, -1.05 * IRIS, 2.1 * IRIS, 2.1 * IRIS], paintIris, DETAIL),
  paint: newPaint(),
});

const GLOW = softLight(
  '#8CBDFF',
  [
    [0, '#8CBDFF', 0.2],
    [0.45, '#8CBDFF', 0.12],
    [0.75, '#80B3FF', 0.035],
    [1, '#80B3FF', 0],
  ],
  BlendMode.Plus,
);
/** Brightest where the lid lies over the ball of the eye; at its rim it melts into the night. */
const LID = softLight('#5C6EAD', [
  [0, '#5C6EAD', 1],
  [0.3, '#4D5E9C', 0.98],
  [0.55, '#384780', 0.82],
  [0.78, '#2B386E', 0.32],
  [1, '#243066', 0],
]);
const CREASE = fill('#A8C2FF', 0.32);
const EDGE = fill('#C7D6FF', 0.92);
const LOWER_EDGE = line('#C7D6FF', 0.012, 0.4);
const SHADES = Array.from({ length: 6 }, (_, i) => line('#141F4D', 0.07 + 0.062 * i, 0.082));
const LASHES = fill('#C7D6FF', 0.85);
const LASH_COUNT = 31;
const CATCH_LIGHT = softLight('#FFFFFF', [
  [0, '#FFFFFF', 0.95],
  [0.62, '#FFFFFF', 0.88],
  [0.8, '#E6F5FF', 0.4],
  [1, '#CCE6FF', 0],
]);

const bow = (arch: number) => {
  'worklet';
  return Skia.PathBuilder.Make().moveTo(-HALF, 0).quadTo(0, arch, HALF, 0);
};

/** The builder's path, drawn and freed: there is a new one at each frame. */
function drawOnce(canvas: SkCanvas, builder: SkPathBuilder, paint: SkPaint) {
  'worklet';
  const path = builder.detach();
  canvas.drawPath(path, paint);
  path.dispose();
  builder.dispose();
}

/** A line that swells towards its middle, as a pen draws it. */
function drawCrescent(canvas: SkCanvas, part: number, y: number, arch: number, thick: number, paint: SkPaint) {
  'worklet';
  const x = HALF * part;
  const crescent = Skia.PathBuilder.Make()
    .moveTo(-x, y)
    .quadTo(0, arch - thick / 2, x, y)
    .quadTo(0, arch + thick / 2, -x, y)
    .close();
  drawOnce(canvas, crescent, paint);
}

function clipTo(canvas: SkCanvas, builder: SkPathBuilder) {
  'worklet';
  const path = builder.close().detach();
  canvas.clipPath(path, ClipOp.Intersect, true);
  path.dispose();
  builder.dispose();
}

/** `look` goes from -1 (left) to 1. */
function drawBall(canvas: SkCanvas, { ball, iris, paint }: EyeArt, upper: number, lower: number, look: number) {
  'worklet';
  canvas.save();
  clipTo(canvas, bow(upper).quadTo(0, lower, -HALF, 0));
  drawStill(canvas, ball, paint);
  drawStamp(canvas, iris, 0.1 * HALF * look, 0, 1, paint);
  drawLight(canvas, -0.12, -0.14, 0.095, 1, CATCH_LIGHT);
  drawLight(canvas, -0.01, -0.05, 0.024, 0.9, CATCH_LIGHT);
  for (const shade of SHADES) drawOnce(canvas, bow(upper), shade); // the lid's shadow on the eye
  canvas.restore();
}

/** They fan out and curl: up when the eye is open, down when it is shut. */
function drawLashes(canvas: SkCanvas, upper: number, open: number) {
  'worklet';
  const lashes = Skia.PathBuilder.Make();
  for (let i = 0; i < LASH_COUNT; i++) {
    const t = 0.08 + (0.87 * (i + 0.16 * Math.sin(i * 2.4))) / (LASH_COUNT - 1);
    const x = HALF * (2 * t - 1);
    const y = 2 * t * (1 - t) * upper;
    const long = (0.07 + 0.17 * Math.sin(Math.PI * (0.1 + 0.68 * t))) * (0.9 + 0.1 * Math.sin(i * 1.9));
    const out = 1.9 * (t - 0.44);
    const up = 0.78 - 1.72 * open;
    lashes
      .moveTo(x - 0.014, y)
      .quadTo(x + 0.72 * long * out, y + long * (0.34 * up + 0.1), x + long * out, y + long * up)
      .quadTo(x + 0.72 * long * out + 0.012, y + long * (0.34 * up + 0.16), x + 0.014, y)
      .close();
  }
  drawOnce(canvas, lashes, LASHES);
}

/** `open` goes from 1 to 0. */
export function drawEye(canvas: SkCanvas, { cx, cy, eyeWidth }: Stage, art: EyeArt, open: number, look: number) {
  'worklet';
  const upper = SHUT - (SHUT + UPPER) * open;
  const lower = SHUT + 0.02 + (LOWER - SHUT - 0.02) * open;
  canvas.save();
  canvas.translate(cx, cy);
  canvas.scale(0.46 * eyeWidth, 0.46 * eyeWidth);

  canvas.save();
  canvas.scale(1.75, 1.15);
  canvas.drawCircle(0, 0, 1, GLOW);
  canvas.restore();

  if (open > 0.03) drawBall(canvas, art, upper, lower, look);

  // The lid: a narrow fold while the eye is open, a whole soft dome when it is shut.
  canvas.save();
  clipTo(canvas, bow(upper).lineTo(2, 0).lineTo(2, -2).lineTo(-2, -2).lineTo(-2, 0));
  canvas.translate(0, 0.1 - 0.26 * open);
  canvas.scale(1.22, 0.8 - 0.12 * open);
  canvas.drawCircle(0, 0, 1, LID);
  canvas.restore();

  drawCrescent(canvas, 0.9, -0.12, -0.92 - 0.24 * open, 0.035, CREASE);
  drawOnce(canvas, bow(lower), LOWER_EDGE);
  drawCrescent(canvas, 1, 0, upper, 0.085, EDGE);
  drawLashes(canvas, upper, open);
  canvas.restore();
}
