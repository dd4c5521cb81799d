/*
 * Moves and paints the ladybird. A flight is kept as its start, its goal and a progress `q`, which
 * `stepBeetle` turns into `x` and `y`. The small hop in `up` and `speed` runs beside it and is
 * added only when she is drawn. The stepping and flying functions change the beetle they are
 * given, and `drawBeetle` reads that state to place the pictures from `paintBeetle`.
 */
import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { drawSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { BARS, LEAN } from './layout';

/** A ladybird who knows that rosewood was a rose. She gets a spot for each garden. */
export type Beetle = {
  x: number;
  y: number;
  /** On her way: from where and to where, how far along, and for how many seconds in all. */
  from: { x: number; y: number };
  to: { x: number; y: number };
  /**
   * From 0 to 1. At 1 she has arrived, and only then can `lift` move her.
   */
  q: number;
  lasts: number;
  /** The bar on which she sits, or -1. */
  at: number;
  /** A light stroke only lifts her. */
  up: number;
  speed: number;
};

export type BeetleArt = { shell: Still; wing: Still; spot: SkPaint; plain: SkPaint };

export const AWAY = { x: -250, y: -250 };
/** High on a bar, where no finger covers her. */
const seatOn = (at: number) => {
  'worklet';
  return { x: BARS[at].x + 2, y: -0.66 * BARS[at].long * LEAN };
};

export const newBeetle = (at: number): Beetle => {
  const place = at < 0 ? AWAY : seatOn(at);
  return { ...place, from: place, to: place, q: 1, lasts: 1, at, up: 0, speed: 0 };
};

export function flyTo(beetle: Beetle, to: { x: number; y: number }, at = -1) {
  'worklet';
  // She starts from where she is now, so a new goal given in mid-air causes no jump.
  beetle.from = { x: beetle.x, y: beetle.y };
  beetle.to = { x: to.x, y: to.y };
  beetle.q = 0;
  // A way of 210 points lasts 0.34 + 210 / 420 = 0.84 seconds. The fixed part keeps `lasts` above
  // zero for a way of no length, as `stepBeetle` divides by it.
  beetle.lasts = 0.34 + Math.hypot(to.x - beetle.x, to.y - beetle.y) / 420;
  beetle.at = at;
}

export function flyToBar(beetle: Beetle, at: number) {
  'worklet';
  flyTo(beetle, seatOn(at), at);
}

export function lift(beetle: Beetle, loud: number) {
  'worklet';
  // Strokes during a flight or a hop are ignored, so hops do not pile up. At `loud` 1 she starts
  // with 180, and the pull of 900 in `stepBeetle` turns her back after 0.2 seconds, about 18
  // points up.
  if (beetle.q >= 1 && beetle.up === 0) beetle.speed = 90 + 90 * loud;
}

/**
 * True only in the step that ends a flight, so each arrival is reported once.
 */
export function stepBeetle(beetle: Beetle, dt: number, still: boolean) {
  'worklet';
  if (beetle.speed || beetle.up) {
    beetle.up += beetle.speed * dt;
    beetle.speed -= 900 * dt;
    if (beetle.up <= 0 || still) {
      beetle.up = 0;
      beetle.speed = 0;
    }
  }
  if (beetle.q >= 1) return false;
  beetle.q = Math.min(1, beetle.q + dt / beetle.lasts);
  // With `still` she is at her goal from the first step, but `q` runs on, so the arrival is
  // reported no sooner than with motion.
  const t = still ? 1 : smoothstep(0, 1, beetle.q);
  beetle.x = lerp(beetle.from.x, beetle.to.x, t);
  beetle.y = lerp(beetle.from.y, beetle.to.y, t) - (still ? 0 : 34 * Math.sin(Math.PI * t));
  return beetle.q >= 1;
}

/** As wide as 20; her head is above. */
function paintShell(canvas: SkCanvas) {
  for (const side of [-1, 1]) {
    for (const y of [-4, 1, 6]) canvas.drawLine(side * 8, y, side * 12.4, y + 1.4, line('#1C1018', 1.3));
    canvas.drawPath(
      Skia.PathBuilder.Make()
        .moveTo(side * 2, -12)
        .quadTo(side * 4, -16, side * 7, -16)
        .detach(),
      line('#1C1018', 1),
    );
  }
  canvas.drawCircle(0, -9, 5.6, fill('#21141C'));
  for (const side of [-1, 1]) canvas.drawCircle(side * 3.6, -10.4, 1.5, fill('#FFF4E4'));
  canvas.drawOval(
    oval(0, 1, 10, 10.6),
    around([-4, -4], 18, [
      [0, '#FF8C6A'],
      [0.4, '#E23A34'],
      [1, '#7C0F22'],
    ]),
  );
  canvas.drawLine(0, -9, 0, 11.4, line('#3A0A14', 1.1));
  canvas.drawOval(oval(-4.4, -4.4, 2.6, 1.8), fill('#FFFFFF', 0.8, 0.5));
}

export const paintBeetle = (): BeetleArt => ({
  shell: paintStill([-14, -18, 28, 31], paintShell, 4),
  wing: paintStill(
    [-2, -3, 22, 12],
    (canvas) => {
      canvas.drawPath(shape('M0 0 C0.5 -0.3 1 -0.1 1 0.2 C0.9 0.5 0.3 0.4 0 0 Z', 18), fill('#F4E8F4', 0.62));
      canvas.drawLine(1, 0.4, 14, 2.4, line('#B48CA0', 0.6, 0.7));
    },
    3,
  ),
  spot: fill('#24101A'),
  plain: newPaint(),
});

/** Seven of them make her complete. */
export const SPOTS = [
  [0, -4.6],
  [-5, 1],
  [5, 1],
  [-3.4, 6.8],
  [3.4, 6.8],
  [-6.2, -3],
  [6.2, -3],
] as const;

export function drawBeetle(canvas: SkCanvas, beetle: Beetle, spots: number, time: number, shade: Soft, art: BeetleArt) {
  'worklet';
  const { x, y, up, q, to, from } = beetle;
  if (x < -230) return;
  const flies = q < 1;
  drawSoft(canvas, x + 3 + 0.2 * up, y + 4, 13, flies ? 0.2 : 0.55, shade);
  canvas.save();
  canvas.translate(x, y - up);
  // The tilt grows with the sideways way: 100 points give 40 degrees, and from 125 on it stays at
  // 50.
  canvas.rotate(flies ? Math.max(-50, Math.min(50, 0.4 * (to.x - from.x))) : 14, 0, 0);
  canvas.scale(1.2, 1.2);
  if (flies)
    for (const side of [-1, 1]) {
      canvas.save();
      // One picture serves for both wings: a scale of -1 mirrors it, and its beat too.
      canvas.scale(side, 1);
      canvas.rotate(18 * Math.sin(70 * time), 0, 0);
      drawStill(canvas, art.wing, art.plain);
      canvas.restore();
    }
  drawStill(canvas, art.shell, art.plain);
  for (let n = 0; n < spots; n++) canvas.drawCircle(SPOTS[n][0], SPOTS[n][1], 1.7, art.spot);
  canvas.restore();
}
