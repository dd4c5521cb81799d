import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { drawSoft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, SMOOTH } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { drawArm, drawFingers } from '../../shared/arms/arms';
import { drawTints, putTint } from '../../shared/atlas/tints';
import type { BouncyArt } from './art';
import { ringAt } from './hands';
import { STOREY } from './lift';
import { KINDS } from './looks';
import { type Bouncer, type Bouncy, barsIn, floorOf } from './room';
import { waterAt } from './water';

/** Of the guests whose arms there are. */
const CAT = 1;

/** Its skin turns with it, the light on it does not; rubber that has met something is flat for a moment, and swings back. */
function drawBall(canvas: SkCanvas, ball: Bouncer, { skins, cuts, disc, over }: BouncyArt) {
  'worklet';
  const { x, y, radius, kind, turn, flat, pressed, since } = ball;
  const squash = since < 0.3 ? flat * Math.exp(-since / 0.07) * Math.cos(38 * since) : 0;
  const way = (pressed * 180) / Math.PI;
  canvas.save();
  canvas.translate(x, y);
  if (squash) {
    canvas.rotate(way, 0, 0);
    canvas.translate(squash * radius, 0);
    canvas.scale(1 - squash, 1 + 0.6 * squash);
    canvas.rotate(-way, 0, 0);
  }
  canvas.scale(radius, radius);
  canvas.save();
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  canvas.drawImageRectOptions(skins, cuts[kind], disc, SMOOTH.filter, SMOOTH.mipmap, over);
  canvas.restore();
  canvas.drawImageRectOptions(skins, cuts[KINDS.length], disc, SMOOTH.filter, SMOOTH.mipmap, over);
  canvas.restore();
}

function drawPlank(canvas: SkCanvas, { box, tilt, room }: Bouncy, { over, plank, round }: BouncyArt) {
  'worklet';
  const { scale } = box;
  canvas.save();
  canvas.translate(box.width / 2, box.floor);
  if (floorOf(room) === 'plank') {
    canvas.save();
    canvas.translate(0, 66 * scale);
    canvas.scale(scale, scale * 1.22);
    drawStill(canvas, round, over);
    canvas.restore();
  }
  canvas.rotate((tilt.at * 180) / Math.PI, 0, 0);
  drawStill(canvas, plank, over);
  canvas.restore();
}

function drawSkin(canvas: SkCanvas, { box, dip, dipAt }: Bouncy, art: BouncyArt) {
  'worklet';
  const { scale, left, right } = box;
  canvas.save();
  canvas.translate(left, box.floor);
  canvas.scale(1, scale);
  drawStill(canvas, art.drum, art.over);
  canvas.restore();
  const low = box.floor + 3.5 * scale;
  for (const [paint, down] of [
    [art.skin, 0],
    [art.gleam, 3 * scale],
  ] as const) {
    canvas.drawLine(left, low + down, dipAt, low + down + dip.at, paint);
    canvas.drawLine(dipAt, low + down + dip.at, right, low + down, paint);
  }
}

/** Light comes in where the flap is open, and through its crack. */
function drawFlap(canvas: SkCanvas, { box, flap, crack, seconds }: Bouncy, { flap: door, over, light }: BouncyArt) {
  'worklet';
  const { right, floor, flap: high } = box;
  const open = Math.max(flap, 0.16 * crack);
  const flickers = crack > 0 ? 0.75 + 0.25 * Math.sin(2.3 * seconds) : 1;
  if (open > 0)
    drawSoft(
      canvas,
      right + 6,
      floor - 0.5 * high * Math.min(1, 0.2 + open),
      1.5 * high * Math.min(1, 0.5 + open),
      0.8 * Math.max(flap, crack) * flickers,
      light,
    );
  canvas.save();
  canvas.translate(right + 2, floor - high * (1 + 0.92 * open));
  drawStill(canvas, door, over);
  canvas.restore();
}

/** The floors that a lift passes, on the wall behind it: each has as many lamps as there are floors below. */
function drawStoreys(canvas: SkCanvas, { box, fallen }: Bouncy, { over, places, light }: BouncyArt) {
  'worklet';
  const { left, right, top, scale } = box;
  for (let n = 0; n <= 3; n++) {
    const y = top + (96 + n * STOREY - fallen) * scale;
    if (y < top - 60 || y > box.floor + 80) continue;
    canvas.save();
    canvas.translate(0, y);
    drawStill(canvas, places.storey, over);
    canvas.restore();
    for (let lamp = 0; lamp < 3 - n; lamp++)
      drawSoft(canvas, (left + right) / 2 + (lamp - (2 - n) / 2) * 34 * scale, y + 15 * scale, 17 * scale, 1, light);
  }
}

function drawBells(canvas: SkCanvas, world: Bouncy, { over, places, light }: BouncyArt) {
  'worklet';
  const { rings, seconds, box, flap } = world;
  barsIn(world).forEach(({ ax, ay, bx, by }, n) => {
    const [x, y] = [(ax + bx) / 2, (ay + by) / 2];
    const shakes = box.still ? 0 : 2.2 * rings[n] * Math.sin(80 * seconds);
    drawStamp(canvas, places.bells[n], x, y + shakes, box.scale * (1 - 0.22 * flap), over, (Math.atan2(by - ay, bx - ax) * 180) / Math.PI);
    drawSoft(canvas, x, y, 70 * box.scale, 0.55 * rings[n], light);
  });
}

/** What lies behind the balls in a tub. */
function drawTub(canvas: SkCanvas, world: Bouncy, { over, places, light }: BouncyArt) {
  'worklet';
  const { box, drains, silence, hand, seconds } = world;
  const { scale } = box;
  drawStamp(canvas, places.drain, box.width / 2, box.floor, scale, over);
  const ring = ringAt(world);
  if (drains > 0) {
    drawStamp(canvas, places.plugOut, ring.x, ring.y, scale, over);
    return;
  }
  // once all is calm, one sees what to do
  if (silence > 0 && !hand) drawSoft(canvas, ring.x, ring.y + 10 * scale, 40 * scale, 0.6 + 0.25 * Math.sin(3 * seconds), light);
  drawStill(canvas, places.plugIn, over);
}

function drawWater(canvas: SkCanvas, world: Bouncy, { over, places }: BouncyArt, front: boolean) {
  'worklet';
  const { box, rough, level, seconds } = world;
  if (level <= 0) return;
  const { left, right, scale } = box;
  const y = waterAt(world);
  const paint = front ? places.before : places.behind;
  canvas.drawRect(Skia.XYWHRect(left - 4, y, right - left + 8, box.floor + 90 * scale - y), paint);
  over.setAlphaf(front ? 0.5 : 1);
  canvas.save();
  canvas.translate(left - 4 - (places.wave * (0.5 + 0.5 * Math.sin((front ? 0.9 : 0.7) * seconds))) / 1, y + 0.5);
  canvas.scale(1, scale * (0.25 + 1.1 * rough));
  drawStill(canvas, places.strip, over);
  canvas.restore();
  over.setAlphaf(1);
}

/** From the right, low above the floor: arms are painted as they come from below. */
function drawPaw(canvas: SkCanvas, { paw, box, heap }: Bouncy, art: BouncyArt) {
  'worklet';
  if (!paw) return;
  const reach = { x: 0, y: 0, from: { x: 14 * box.scale, y: 260 * box.scale }, long: 250 * box.scale, pose: 'up' as const, side: 0 };
  canvas.save();
  canvas.translate(paw.x, paw.y);
  canvas.rotate(-90, 0, 0);
  drawArm(canvas, art.arms, CAT, reach, -9, 6);
  canvas.restore();
  if (!heap.balls.includes(paw.ball) || !paw.gives) drawBall(canvas, paw.ball, art);
  canvas.save();
  canvas.translate(paw.x, paw.y);
  canvas.rotate(-90, 0, 0);
  drawFingers(canvas, art.arms, CAT, reach);
  canvas.restore();
}

/** Each room has a colour of its own: it comes while the last one leaves. */
function drawWall(canvas: SkCanvas, { round, pan }: Bouncy, { room, over, hues }: BouncyArt) {
  'worklet';
  for (const [at, there] of [
    [round - 1, pan > 0 ? 1 : 0],
    [round, 1 - pan],
  ]) {
    const hue = hues[(at + hues.length) % hues.length];
    if (there === 0 || (hue === null && pan === 0)) continue;
    over.setColorFilter(hue);
    over.setAlphaf(there);
    drawStill(canvas, room, over);
  }
  over.setColorFilter(null);
  over.setAlphaf(1);
}

export function drawBouncy(canvas: SkCanvas, world: Bouncy, _: PlayArea, art: BouncyArt) {
  'worklet';
  const { heap, box, pan, room: kind, drains } = world;
  const { room, over, inside, shades, places } = art;
  drawStill(canvas, room, over);
  canvas.save();
  canvas.clipRRect(inside, ClipOp.Intersect, true);
  drawWall(canvas, world, art);
  if (pan > 0) canvas.translate(pan * (box.right - box.left), 0);
  if (kind === 'lift') drawStoreys(canvas, world, art);
  if (kind === 'bath') drawWater(canvas, world, art, false);
  // on the wall behind lie the shadows of all
  for (const { x, y, radius, waits, under } of heap.balls) {
    if (waits <= 0 && under < 1) putTint(shades, 0, x + 16 + 0.25 * radius, y + 21 + 0.25 * radius, 1.55 * radius, 0.45 * (1 - under));
  }
  putTint(shades, 0, box.width / 2 + 20, box.floor + 40, 0.55 * box.width, 0.25);
  drawTints(canvas, shades);
  if (kind !== 'bath') drawFlap(canvas, world, art);
  if (kind === 'drum') drawSkin(canvas, world, art);
  else drawPlank(canvas, world, art);
  if (kind === 'stairs') drawStill(canvas, places.stairs, over);
  if (kind === 'bells') drawBells(canvas, world, art);
  if (kind === 'bath') drawTub(canvas, world, art);
  for (const { x, y, radius } of heap.balls) {
    const high = Math.max(0, box.floor - y - radius) / radius;
    if (high < 2 && drains === 0) putTint(shades, 0, x + 0.15 * radius, box.floor + 3, radius * (0.8 + 0.3 * high), 0.34 * (1 - high / 2));
  }
  drawTints(canvas, shades);
  for (const ball of heap.balls) drawBall(canvas, ball, art);
  drawPaw(canvas, world, art);
  if (kind === 'bath') drawWater(canvas, world, art, true);
  canvas.restore();
}
