/*
 * Draws marks into the heights of the sand, where a lighter grey is raised and a darker one
 * pressed down. A trail goes to `press` as a whole; other marks are drawn pose by pose, each on a
 * canvas that was moved and turned to its pose, so that the drawings need only know their own
 * shape, with forward to the right. After each pose the square around it is reported as disturbed.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { around, fill, line } from '@/kit/canvas/brush';
import { disturb, type Ground, heightsOf } from '../../shared/heights/ground';
import { type Pose, press, type Track } from '../../shared/heights/tracks';
import { isTrail, type Mark, type Print } from './marks';
import type { Trail } from './tools';

/** A hollow with a raised rim. Its radius is 1. */
const HOLLOW = around([0, 0], 1, [
  [0, '#5E5E5E', 0.95],
  [0.6, '#666666', 0.95],
  [0.8, '#8E8E8E', 0.95],
  [0.9, '#A2A2A2', 0.8],
  [1, '#808080', 0],
]);
/**
 * Lighter than the middle grey #808080, so this sand swells up around the dark hollows of the paw.
 */
const SOFT = fill('#969696', 0.95, 1.6);
const DEEP = fill('#2E2E2E', 0.95, 0.5);
const TOE = line('#262626', 2.1, 0.95, 0.3);
const TRODDEN = fill('#969696', 0.95, 1.8);

/** A low wall of sand, in front of the tines. */
const PUSHED = line('#9A9A9A', 8, 0.95, 1.5);
const CREST = line('#C4C4C4', 3, 0.8, 1.2);

const RIM = line('#B4B4B4', 5, 0.85, 1.6);
const FUR = line('#525252', 1.6, 0.8, 0.7);

/**
 * The gradient has a radius of 1, so the canvas is stretched instead. It is put back at once,
 * because `nest` goes on drawing in points.
 */
function hollow(canvas: SkCanvas, width: number, height: number) {
  'worklet';
  canvas.save();
  canvas.scale(width, height);
  canvas.drawCircle(0, 0, 1, HOLLOW);
  canvas.restore();
}

/** Where a cat lay curled up: round, with the strokes of its fur. */
function nest(canvas: SkCanvas) {
  'worklet';
  hollow(canvas, 38, 33);
  canvas.drawOval({ x: -35, y: -30, width: 70, height: 60 }, RIM);
  // Five arcs, one within the other: half widths shrink from 28 to 6.4. Each leaves a gap of 110
  // degrees, which turns by 47 from one to the next.
  for (let n = 0; n < 5; n++) {
    const [wide, high] = [28 - 5.4 * n, 23.5 - 4.6 * n];
    canvas.drawArc({ x: -wide + n, y: -high, width: 2 * wide, height: 2 * high }, 40 + 47 * n, 250, false, FUR);
  }
}

/** The two feet of a sparrow, which hops. */
function feet(canvas: SkCanvas) {
  'worklet';
  // Both round patches come first: at 12 points apart with a radius of 9 they overlap, and the
  // second would cover toes of the first foot.
  for (const side of [-6, 6]) canvas.drawCircle(1.6, side, 9, TRODDEN);
  for (const side of [-6, 6]) {
    for (const toe of [-0.62, 0, 0.62]) canvas.drawLine(0, side, 8 * Math.cos(toe), side + 8 * Math.sin(toe), TOE);
    canvas.drawLine(0, side, -5, side, TOE);
  }
}

function paw(canvas: SkCanvas) {
  'worklet';
  // This scale is not undone here: `engrave` restores the canvas after each pose.
  canvas.scale(1.3, 1.3);
  canvas.drawCircle(1, 0, 8, SOFT);
  canvas.drawOval({ x: -4.6, y: -3.6, width: 5.6, height: 7.2 }, DEEP);
  for (const toe of [-0.95, -0.34, 0.34, 0.95]) canvas.drawCircle(-1.6 + 6.4 * Math.cos(toe), 6 * Math.sin(toe), 1.65, DEEP);
}

/** What a tool has pushed along stays where it was lifted. */
function heap(canvas: SkCanvas, wide: number) {
  'worklet';
  canvas.drawLine(0, 2 - wide / 2, 0, wide / 2 - 2, PUSHED);
  canvas.drawLine(0, 3 - wide / 2, 0, wide / 2 - 3, CREST);
}

/**
 * `along` and `angle` do not mean the same for every mark: for a heap or a dent `along` is the
 * size, and for rain `angle` also varies the size, from 3 up to less than 4.2.
 */
function print(canvas: SkCanvas, by: Print, { along, angle }: Pose) {
  'worklet';
  if (by === 'bird') feet(canvas);
  if (by === 'paw') paw(canvas);
  if (by === 'nest') nest(canvas);
  if (by === 'rain') hollow(canvas, 3 + 0.4 * (angle % 3), 3 + 0.4 * (angle % 3));
  if (by === 'heap') heap(canvas, along);
  if (by === 'dent') hollow(canvas, 1.14 * along + 3, 1.14 * along + 3);
}

/** Writes a mark into the heights of the sand. */
export function engrave(ground: Ground, tracks: Record<Trail, Track>, { by, poses }: Mark) {
  'worklet';
  if (isTrail(by)) return press(ground, tracks[by], poses);
  const canvas = heightsOf(ground);
  for (const pose of poses) {
    canvas.save();
    canvas.translate(pose.x, pose.y);
    canvas.rotate((pose.angle * 180) / Math.PI, 0, 0);
    print(canvas, by, pose);
    canvas.restore();
    // Must cover all that was drawn. A dent with `along` 40 has a radius of 48.6 and a reach of
    // 52.
    const reach = by === 'dent' ? 1.2 * pose.along + 4 : 42;
    disturb(ground, pose.x - reach, pose.y - reach, pose.x + reach, pose.y + reach);
  }
}
