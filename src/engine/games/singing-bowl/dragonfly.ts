import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, evenly, fill, line, newPaint, oval } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { approach } from '@/kit/numbers/motion';
import { BOWL, LEAN } from './looks';

/** It has come to listen: where it hovers in the large bowl's points, how far it is here, and whether it sits. */
export type Dragonfly = { x: number; y: number; here: number; sits: boolean; time: number };

export type Perch = { x: number; y: number };

const AWAY = { x: 230, y: -300 };

/** On the rim, where it stays for the lily: one on each side. */
export function rimOf(n: number): Perch {
  'worklet';
  const turn = n === 0 ? 3.5 : -0.36;
  return { x: BOWL.rim * Math.cos(turn), y: BOWL.rim * Math.sin(turn) * LEAN - 4 };
}

export function newDragonfly(n: number, listens: boolean): Dragonfly {
  'worklet';
  const { x, y } = listens ? rimOf(n) : AWAY;
  return { x, y, here: listens ? 1 : 0, sits: listens, time: 3 * n };
}

/** Over the water, as long as nobody holds out a finger. */
function roams({ time }: Dragonfly, n: number): Perch {
  'worklet';
  return { x: (n ? -70 : 70) * Math.sin(0.9 * time), y: -52 + 26 * Math.sin(1.7 * time + n) };
}

/** Moves it on, to where it may sit if there is such a place, and tells whether it has just sat down. */
export function stepDragonfly(fly: Dragonfly, n: number, listens: boolean, perch: Perch | undefined, dt: number) {
  'worklet';
  const to = listens ? (perch ?? roams(fly, n)) : AWAY;
  const sat = fly.sits;
  if (listens || fly.here > 0) fly.time += dt;
  fly.here = approach(fly.here, listens ? 1 : 0, dt, listens ? 0.3 : 0.5);
  fly.x = approach(fly.x, to.x, dt, 0.42);
  fly.y = approach(fly.y, to.y, dt, 0.42);
  fly.sits = listens && perch !== undefined && Math.hypot(to.x - fly.x, to.y - fly.y) < 3;
  return fly.sits && !sat;
}

export type DragonflyArt = { wing: Still; body: Still; shade: Soft; glint: Soft; plain: SkPaint };

function paintWing(canvas: SkCanvas) {
  for (const [turn, long] of [
    [-14, 33],
    [16, 30],
  ]) {
    canvas.save();
    canvas.rotate(turn, 0, 0);
    const wing = Skia.PathBuilder.Make()
      .moveTo(0, -1)
      .cubicTo(9, -6.5, long, -6, long, -0.5)
      .cubicTo(long, 4, 10, 3.5, 0, 1)
      .close()
      .detach();
    canvas.drawPath(wing, across([0, 0], [long, 0], evenly(['#BFF4EA', '#F4FFFC', '#C8E6FF'])));
    canvas.drawPath(wing, line('#3E8E88', 0.7, 0.75));
    canvas.drawLine(1, -0.4, long - 2, -1, line('#3E8E88', 0.5, 0.6));
    canvas.drawOval(oval(long - 5, -3.4, 2.4, 0.9), fill('#2F6A72', 0.85));
    canvas.restore();
  }
}

function paintBody(canvas: SkCanvas) {
  const tail = Skia.PathBuilder.Make().moveTo(-2.4, 0).lineTo(-1.1, 33).quadTo(0, 35, 1.1, 33).lineTo(2.4, 0).close().detach();
  canvas.drawPath(tail, across([-2.4, 0], [2.4, 0], evenly(['#4FD0C0', '#1F8C90', '#12565E'])));
  for (let y = 6; y < 32; y += 5) canvas.drawLine(-1.8, y, 1.8, y, line('#0D3C46', 0.9, 0.7));
  canvas.drawOval(oval(0, -1, 3.8, 6), across([-4, 0], [4, 0], evenly(['#7FE8D6', '#2AA39E', '#15636A'])));
  canvas.drawCircle(0, -8.4, 3.2, fill('#1C6F74'));
  for (const side of [-1, 1]) {
    canvas.drawCircle(2.5 * side, -9.4, 2.5, fill('#F2A65A'));
    canvas.drawCircle(2.5 * side - 0.7, -10.2, 0.8, fill('#FFF6E0'));
  }
}

export const paintDragonfly = (): DragonflyArt => ({
  wing: paintStill([-2, -18, 38, 36], paintWing, 3),
  body: paintStill([-7, -14, 14, 50], paintBody, 3),
  shade: newSoft('#2A1018', 40),
  glint: newSoft('#BFF4EA', 40, BlendMode.Plus),
  plain: newPaint(),
});

export function drawDragonfly(canvas: SkCanvas, { x, y, here, sits, time }: Dragonfly, n: number, still: boolean, art: DragonflyArt) {
  'worklet';
  if (here < 0.02) return;
  const high = sits ? 5 : 34;
  canvas.save();
  canvas.translate(x + 0.3 * high, y + high);
  canvas.scale(1, 0.5);
  drawSoft(canvas, 0, 0, 26, (sits ? 0.5 : 0.28) * here, art.shade);
  canvas.restore();
  canvas.save();
  canvas.translate(x, y + (sits || still ? 0 : 2.5 * Math.sin(5 * time)));
  canvas.rotate((n ? -1 : 1) * (sits ? 24 : 24 + 10 * Math.sin(1.3 * time)), 0, 0);
  canvas.scale(1.15, 1);
  drawSoft(canvas, 0, 0, 30, 0.22 * here, art.glint);
  for (const side of [-1, 1]) {
    canvas.save();
    canvas.scale(side, sits || still ? 1 : 0.55 + 0.45 * Math.sin(47 * time + side));
    art.plain.setAlphaf(here * (sits ? 0.85 : 0.6));
    drawStill(canvas, art.wing, art.plain);
    canvas.restore();
  }
  art.plain.setAlphaf(here);
  drawStill(canvas, art.body, art.plain);
  canvas.restore();
}
