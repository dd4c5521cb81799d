import { type SkCanvas, Skia, StrokeCap } from '@shopify/react-native-skia';
import { channels, fill, shape } from '@/kit/canvas/brush';
import { type Colour, mix } from '@/kit/numbers/colour';
import { LOOKS } from './looks';

/** What a court does with its face: where it looks, from -1 to 1 each way; how far its eyes are shut, and how far it yawns. */
type Mood = { x: number; y: number; drowsy: number; yawn: number };

/** As courts are printed. */
export const AHEAD: Mood = { x: 0.1, y: 0.16, drowsy: 0, yawn: 0 };

/** Puts the canvas where a person's own places count: a little lower and smaller, so that hats keep clear of rank and suit. */
export function seat(canvas: SkCanvas, lean: number) {
  'worklet';
  canvas.translate(5.5, 19);
  canvas.scale(0.89, 0.89);
  canvas.rotate(lean, 50, 140);
}

const PUPIL = fill([20, 16, 24]);
const GLINT = fill([255, 255, 255]);
const THROAT = fill([86, 24, 32]);
const TONGUE = fill([214, 110, 102]);

const LID_STEPS = 24;

/** Where the middle of a lid's edge is, from -1, above the eye, to 1, below it. */
function lidEdge(step: number) {
  'worklet';
  return -1.02 + (2.04 * step) / LID_STEPS;
}

/** Upper lids of an eye with radius 1, from open to shut: made once, as paths are dear in a frame. */
const LIDS = Array.from({ length: LID_STEPS + 1 }, (_, step) => {
  const edge = lidEdge(step);
  return shape(`M-1.06 0A1.06 1.06 0 0 1 1.06 0A1.06 ${Math.max(0.001, Math.abs(edge))} 0 0 ${edge < 0 ? 0 : 1} -1.06 0Z`);
});

/** The edges of the lids, with lashes: as shapes that are filled, so that a phone needs no other way to draw them. */
const LASHES = LIDS.map((lid, step) => {
  const edge = lidEdge(step);
  const arc = shape(`M-1 0A1 ${Math.max(0.001, Math.abs(edge))} 0 0 ${edge < 0 ? 1 : 0} 1 0`);
  return Skia.Path.Stroke(arc, { width: 0.19, cap: StrokeCap.Round, precision: 40 }) ?? lid;
});

/** The white of an eye is darker at its lower right: three discs, each on the one before. */
const WHITES = [
  { x: 0, y: 0, radius: 1, ink: [214, 201, 190] },
  { x: -0.09, y: -0.04, radius: 0.9, ink: [229, 219, 207] },
  { x: -0.2, y: -0.08, radius: 0.78, ink: [249, 243, 231] },
] as const;

/** The faces of the twelve courts as the frame loop needs them. `light` is the deck's: colour for colour, from 0 to 1. */
export function newGazes(light: Colour = [1, 1, 1]) {
  const lit = (colour: Colour): Colour => [colour[0] * light[0], colour[1] * light[1], colour[2] * light[2]];
  const whites = WHITES.map(({ ink, ...disc }) => ({ ...disc, paint: fill(lit(ink)) }));
  return LOOKS.map((look) => {
    const [iris, skin] = [channels(look.iris), channels(look.skin)];
    return {
      look,
      whites,
      iris: fill(lit(iris)),
      rim: fill(lit(mix(iris, [20, 16, 24], 0.5))),
      lid: fill(lit(mix(skin, [140, 60, 56], 0.2))),
      lash: fill(lit(mix(skin, [36, 14, 22], 0.82))),
    };
  });
}

type Gaze = ReturnType<typeof newGazes>[number];

/** How to look from a face to a point that is `dx` and `dy` away, on a card of some width. */
export function lookAt(dx: number, dy: number, width: number) {
  'worklet';
  const far = Math.hypot(dx, dy) || 1;
  // Eyes turn quickly for what is near and hardly more for what is far.
  const turn = far / (far + width * 0.22);
  return { x: (dx / far) * turn, y: (dy / far) * turn };
}

function drawEye(
  canvas: SkCanvas,
  x: number,
  y: number,
  radius: number,
  { whites, iris, rim, lid, lash }: Gaze,
  mood: Mood,
  closed: number,
) {
  'worklet';
  const step = Math.round(closed * LID_STEPS);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(radius, radius);
  for (const { x: right, y: down, radius: part, paint } of whites) canvas.drawCircle(right, down, part, paint);
  if (closed < 0.96) {
    const [right, down] = [mood.x * 0.5, mood.y * 0.46];
    canvas.drawCircle(right, down, 0.55, rim);
    canvas.drawCircle(right, down + 0.05, 0.47, iris);
    canvas.drawCircle(right, down, 0.34, PUPIL);
    canvas.drawCircle(right - 0.18, down - 0.19, 0.15, GLINT);
  }
  canvas.drawPath(LIDS[step], lid);
  canvas.drawPath(LASHES[step], lash);
  canvas.restore();
}

/** Pupils, lids and a yawning mouth, on a court card whose width is 100. */
export function drawGaze(canvas: SkCanvas, gaze: Gaze, mood: Mood) {
  'worklet';
  const { eyes, mouth, lids, lean } = gaze.look;
  const closed = lids + (1 - lids) * Math.max(mood.drowsy, mood.yawn * 0.9);
  canvas.save();
  seat(canvas, lean);
  drawEye(canvas, eyes[0], eyes[2], eyes[3], gaze, mood, closed);
  drawEye(canvas, eyes[1], eyes[2], eyes[3], gaze, mood, closed);
  if (mood.yawn > 0.05) {
    const [x, y, width] = mouth;
    const [w, h] = [width * (0.6 - 0.14 * mood.yawn), 6 * mood.yawn];
    canvas.drawOval({ x: x - w, y: y - h * 0.6, width: 2 * w, height: 2 * h }, THROAT);
    canvas.drawOval({ x: x - w * 0.6, y: y + h * 0.5, width: w * 1.2, height: h * 0.74 }, TONGUE);
  }
  canvas.restore();
}
