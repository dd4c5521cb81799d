/*
 * Draws the machine that lifts marbles and lets them roll down past bells. The posts are painted
 * apart from the moving parts, because they stand still. drawMarbles reads the machine and changes
 * nothing in it: turn and second set the wheels, run tells how tight a bolt is, and chimes swing
 * the bells. What is drawn later lies on top, so the order goes from the wheels at the back to the
 * knobs in front.
 */
import type { SkCanvas, SkColorFilter, SkPaint } from '@shopify/react-native-skia';
import { line } from '@/kit/canvas/brush';
import { drawStamp, drawStill, type Still } from '@/kit/canvas/still';
import { lerp } from '@/kit/numbers/random';
import { SHELF } from './looks';
import { CUPS, GUTTERS, LIFT, marbleAt, RADIUS } from './marbles';
import { dimmed, drawWheel, type Metal, paintKnob, paintPost } from './metal';
import type { Machine } from './world';

export type MarblesArt = Metal & { bell: Still; marbles: Still[]; gutter: [SkPaint, SkPaint, SkPaint] };

const MIDDLE = 226;
const GLASS: [string, string, string][] = [
  ['#FFC0B4', '#DF6A5C', '#8E372F'],
  ['#B8F0E2', '#3FA08E', '#1C5A50'],
  ['#FFEDB8', '#E8B34A', '#8F6420'],
  ['#FFFFFF', '#EDE3CC', '#9C917A'],
  ['#E2C8EE', '#9169A8', '#4F3163'],
];

export const newMarblesArt = (metal: Metal, bell: Still, dim: SkColorFilter | null): MarblesArt => ({
  ...metal,
  bell,
  marbles: GLASS.map(paintKnob),
  gutter: [dimmed(line('#7A4A2C', 13), dim), dimmed(line('#D9A046', 10), dim), dimmed(line('#FFE7AE', 2.2, 0.9), dim)],
});

export function paintMarblesStand(canvas: SkCanvas, dark: boolean) {
  paintPost(canvas, dark, LIFT.x, LIFT.top, SHELF, 12);
  paintPost(canvas, dark, MIDDLE, 12, SHELF, 11);
}

export function drawMarbles(canvas: SkCanvas, machine: Machine, art: MarblesArt) {
  'worklet';
  const { run, turn, second, chimes, marbles } = machine;
  const { x, top, bottom, radius } = LIFT;
  drawWheel(canvas, 0, turn, x, bottom, radius - 4, art);
  drawWheel(canvas, 1, second, x, top, radius - 4, art);
  // Up on the right, with cups, and down on the left.
  const slack = 14 * (1 - run[1]);
  // Until its bolt is tight the belt narrows towards the bottom: at run[1] = 0 its lower bend is
  // 14 smaller than the upper one.
  const low = radius - slack;
  for (const paint of art.belt) {
    canvas.drawLine(x - radius, top, x - low, bottom, paint);
    canvas.drawLine(x + radius, top, x + low, bottom, paint);
    canvas.drawArc({ x: x - radius, y: top - radius, width: 2 * radius, height: 2 * radius }, 180, 180, false, paint);
    canvas.drawArc({ x: x - low, y: bottom - low, width: 2 * low, height: 2 * low }, 0, 180, false, paint);
  }
  // The belt moves as far as the rim does. At CUPS the offset falls back to zero, just when a cup
  // stands where the next one began, so the jump does not show.
  const up = (turn * radius) % CUPS;
  for (let n = 0; n * CUPS < bottom - top; n++) {
    const way = n * CUPS + up;
    if (way > bottom - top + 10) continue;
    canvas.drawLine(x + radius, bottom + 14 - way, x + radius + 19, bottom + 11 - way, art.rods[1]);
    canvas.drawLine(x - radius, top + way, x - radius - 10, top + 3 + way, art.rods[1]);
  }
  for (let n = 0; n < GUTTERS.length; n++) {
    const [fromX, fromY, toX, toY] = GUTTERS[n];
    const y = lerp(fromY, toY, (MIDDLE - fromX) / (toX - fromX));
    canvas.save();
    canvas.translate(MIDDLE, y - 34);
    // The swing starts from rest at zero and dies away: at 1 no more than about a third of a
    // degree is left.
    canvas.rotate(7 * Math.exp(-3 * chimes[n]) * Math.sin(34 * chimes[n]), 0, -18);
    const size = 0.27 + 0.03 * n;
    canvas.scale(size, size);
    drawStill(canvas, art.bell, art.over);
    canvas.restore();
  }
  for (let n = 0; n < marbles.length; n++) {
    const place = marbleAt(marbles[n]);
    drawStamp(canvas, art.marbles[marbles[n].glass % art.marbles.length], place.x, place.y, RADIUS, art.over);
  }
  for (let n = 0; n < GUTTERS.length; n++) {
    const [fromX, fromY, toX, toY] = GUTTERS[n];
    const share = (MIDDLE - fromX) / (toX - fromX);
    // Until its bolt is tight, a gutter leads the wrong way.
    const tilt = 46 * (1 - run[3 + n]);
    // The ends move against each other, so that the line still runs through its knob. With a share
    // of 0.5 and a loose bolt the tilt is 46: the start sinks by 23 and the end rises by 23.
    const [y, end] = [fromY + share * tilt, toY - (1 - share) * tilt];
    for (let k = 0; k < 3; k++) canvas.drawLine(fromX, y - (k > 1 ? 2.6 : 0), toX, end - (k > 1 ? 2.6 : 0), art.gutter[k]);
    drawStamp(canvas, art.knobs[0], MIDDLE, lerp(fromY, toY, share), 4.5, art.over);
  }
  drawStamp(canvas, art.knobs[0], x, top, 5, art.over);
  drawStamp(canvas, art.knobs[0], x, bottom, 5, art.over);
}
