import { ClipOp, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import { columnPaint } from './columns';
import { amountIn, type Flow, type Glass } from './glasses';
import { depthOf, type Levels, SLIM } from './level';
import { FLAT } from './tube';
import { ROOM, WATERS } from './waters';

/** How each water is drawn in a glass, at its surface, and on its way. */
export type Liquid = {
  waters: SkPaint[];
  surfaces: SkPaint[];
  streams: SkPaint[];
  /** A ring of radius 1 that lies on the water. */
  ring: Still;
  over: SkPaint;
  pen: ReturnType<typeof Skia.PathBuilder.Make>;
};

export function newLiquid(columns: SkImage, glow: number, detail: number): Liquid {
  const hues = WATERS.map(({ colour }) => mix(BLACK, colour, glow));
  return {
    waters: hues.map((_, kind) => columnPaint(columns, kind, glow)),
    surfaces: hues.map((hue) => fill(mix(hue, WHITE, 0.34))),
    streams: hues.map((hue) => fill(mix(hue, WHITE, 0.08))),
    ring: paintStill(
      [-1.1, -FLAT - 0.1, 2.2, 2 * FLAT + 0.2],
      (canvas) => canvas.drawOval(oval(0, 0, 1, FLAT), line(WHITE, 0.05, 0.5 * glow)),
      detail,
    ),
    over: newPaint(),
    pen: Skia.PathBuilder.Make(),
  };
}

/**
 * What a glass holds. It is round at its top as well, high above all water: phones clip to such a shape at no cost. Its corners do not
 * quite meet: else it counts now as one shape, now as another, and the graphics processor has to get ready for both.
 */
const INNER = { rect: { x: -0.95, y: -3, width: 1.9, height: SLIM + 2.95 }, rx: 0.93, ry: 0.93 };

/** Where a surface lies in a turned glass, seen from that glass: its ends, and the way down. */
function surfaceAt(levels: Levels, share: number, { turn, lean }: Glass) {
  'worklet';
  const depth = depthOf(levels, share, turn);
  const [sin, cos] = [Math.sin(turn), Math.cos(turn)];
  // It ends where it meets the sides, the rim or the bottom, measured from the point straight below the rim's middle.
  let [left, right] = [-9, 9];
  if (Math.abs(cos) > 0.05) {
    const ends = [(-1 - depth * sin) / cos, (1 - depth * sin) / cos];
    left = Math.min(ends[0], ends[1]);
    right = Math.max(ends[0], ends[1]);
  }
  if (Math.abs(sin) > 0.05) {
    const ends = [(depth * cos) / sin, (depth * cos - SLIM) / sin];
    left = Math.max(left, Math.min(ends[0], ends[1]));
    right = Math.min(right, Math.max(ends[0], ends[1]));
  }
  const half = Math.max(0.02, (right - left) / 2);
  const middle = (left + right) / 2;
  const [x, y] = [depth * sin + middle * cos, depth * cos - middle * sin];
  const [alongX, alongY] = [Math.cos(turn + lean), -Math.sin(turn + lean)];
  return { ax: x - half * alongX, ay: y - half * alongY, bx: x + half * alongX, by: y + half * alongY, alongX, alongY, half };
}

/** One water in a glass that moves: from its surface, which is seen a little from above, down to the bottom. */
function drawMoving(canvas: SkCanvas, glass: Glass, levels: Levels, share: number, kind: number, top: boolean, liquid: Liquid) {
  'worklet';
  const { ax, ay, bx, by, alongX, alongY, half } = surfaceAt(levels, share, glass);
  const { pen } = liquid;
  const bow = 1.33 * FLAT * Math.min(1, half);
  const [downX, downY] = [-alongY * bow, alongX * bow];
  if (top) {
    // An oval and no path, which the graphics processor would draw now in one way, now in another.
    const flat = FLAT * Math.min(1, half);
    canvas.save();
    canvas.translate((ax + bx) / 2, (ay + by) / 2);
    canvas.rotate((-180 * (glass.turn + glass.lean)) / Math.PI, 0, 0);
    canvas.drawOval({ x: -half, y: -flat, width: 2 * half, height: 2 * flat }, liquid.surfaces[kind]);
    canvas.restore();
  }
  // Far enough to all sides; the glass cuts it.
  const [farX, farY] = [9 * alongX, 9 * alongY];
  const body = pen
    .moveTo(ax, ay)
    .cubicTo(ax + downX, ay + downY, bx + downX, by + downY, bx, by)
    .lineTo(bx + farX, by + farY)
    .lineTo(bx + farX - farY, by + farY + farX)
    .lineTo(ax - farX - farY, ay - farY + farX)
    .lineTo(ax - farX, ay - farY)
    .close()
    .detach();
  canvas.drawPath(body, liquid.waters[kind]);
  body.dispose();
}

/** The same in a glass that stands still, as most do: a box and two ovals look alike, and cost far less. */
function drawStanding(canvas: SkCanvas, levels: Levels, share: number, kind: number, above: number, end: number, liquid: Liquid) {
  'worklet';
  const y = depthOf(levels, share, 0);
  canvas.drawRect({ x: -1, y, width: 2, height: end - y }, liquid.waters[kind]);
  const over = above < 0 ? liquid.surfaces[kind] : liquid.waters[above];
  canvas.drawOval({ x: -0.96, y: y - FLAT, width: 1.92, height: 2 * FLAT }, over);
}

/** All that is in a glass, in the measure of the glass. `thirst` is how much of it a flower has drunk. */
export function drawWaters(canvas: SkCanvas, glass: Glass, levels: Levels, thirst: number, liquid: Liquid) {
  'worklet';
  const { waters, turn, lean } = glass;
  canvas.save();
  canvas.clipRRect(INNER, ClipOp.Intersect, true);
  let sum = amountIn(glass) - thirst;
  for (let at = waters.length - 1; at >= 0; at--) {
    const { kind, amount } = waters[at];
    const top = at === waters.length - 1;
    if (turn || lean) drawMoving(canvas, glass, levels, sum / ROOM, kind, top, liquid);
    else {
      const end = at ? depthOf(levels, (sum - amount) / ROOM, 0) + 0.1 : SLIM;
      drawStanding(canvas, levels, sum / ROOM, kind, top ? -1 : waters[at + 1].kind, end, liquid);
    }
    sum -= amount;
  }
  canvas.restore();
}

/** Water on its way from a lip down to a surface: wide where it leaves, thinner as it falls faster. */
export function drawStream(canvas: SkCanvas, { kind, head, tail, left, x, y }: Flow, to: Glass, levels: Levels, liquid: Liquid) {
  'worklet';
  const { radius } = to;
  const surface = to.y + radius * (depthOf(levels, amountIn(to) / ROOM, 0) + 0.05);
  const [begin, end] = [y + (surface - y) * tail, y + (surface - y) * head];
  const middle = to.x + 0.12 * (x - to.x);
  // To the side to which it pours.
  const half = (x < middle ? 1 : -1) * radius * (0.1 + 0.02 * Math.sin(30 * left));
  const { pen } = liquid;
  if (tail > 0) {
    pen.moveTo(middle - half, begin).lineTo(middle + half, begin);
  } else {
    const bend = Math.min(end, y + 0.55 * radius);
    pen.moveTo(middle - half, bend);
    pen.quadTo(middle - 1.1 * half, y + 0.2 * radius, x - 0.6 * half, y + 0.09 * radius);
    pen.lineTo(x - half, y - 0.1 * radius);
    pen.quadTo(middle + 1.2 * half, y - 0.12 * radius, middle + half, bend);
  }
  const stream = pen
    .lineTo(middle + 0.8 * half, end)
    .lineTo(middle - 0.8 * half, end)
    .close()
    .detach();
  canvas.drawPath(stream, liquid.streams[kind]);
  stream.dispose();
}

/** Rings run outwards where a stream falls in. */
export function drawRings(canvas: SkCanvas, { head, left }: Flow, to: Glass, levels: Levels, liquid: Liquid) {
  'worklet';
  const amount = amountIn(to);
  if (head < 1 || amount < 0.4) return;
  for (let ring = 0; ring < 2; ring++) {
    const wide = to.radius * (0.9 - 0.7 * ((3 * left + 0.5 * ring) % 1));
    drawStamp(canvas, liquid.ring, to.x, to.y + to.radius * (depthOf(levels, amount / ROOM, 0) + 0.05), wide, liquid.over);
  }
}
