import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, lit, oval, shape } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';

/** What hangs in a cradle, or on its post, besides steel. Each is painted around its own middle. */
export type Things = Record<'magnet' | 'putty' | 'cake' | 'egg' | 'crack' | 'hole' | 'beak' | 'wing', Still>;

/** A red cap on the post, which holds steel. */
function drawMagnet(canvas: SkCanvas) {
  canvas.drawRRect(
    Skia.RRectXY(Skia.XYWHRect(-11, -15, 22, 30), 6, 6),
    across([-11, 0], [11, 0], evenly(['#F08A78', '#D5523F', '#8D2B22'])),
  );
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(5, -15, 7, 30), 3, 3), across([5, 0], [12, 0], evenly(['#F4F4F8', '#9FA3B2'])));
  canvas.drawLine(-5, -10, -5, 8, line('#FFFFFF', 2.6, 0.6, 0.8));
}

/** A ball that was rolled between two hands: nearly round, with the dents of fingers. */
function drawPutty(canvas: SkCanvas) {
  const ball = shape('M-20 1 C-20 -12 -11 -20.5 1 -20 C13 -19.5 20.5 -11 20 1 C19.5 13 11 20 -1 20 C-12 20 -20 12 -20 1Z');
  canvas.drawPath(ball, lit(0, 0, 20, ['#A9E2C4', '#63B68F', '#2F7A61', '#205746']));
  inside(canvas, ball, () => {
    for (const [x, y, turn] of [
      [-7, 6, 20],
      [8, -3, -30],
      [3, 13, 80],
    ]) {
      canvas.save();
      canvas.translate(x, y);
      canvas.rotate(turn, 0, 0);
      canvas.drawOval(oval(0, 0, 6.5, 4), fill('#1E5746', 0.34, 1.6));
      canvas.drawOval(oval(1.2, 2.6, 6, 3), fill('#C6F2DA', 0.3, 1.5));
      canvas.restore();
    }
    canvas.drawOval(oval(4, 19, 16, 4), fill('#B57C5A', 0.35, 3));
  });
}

/** The same after it has fallen. */
function drawCake(canvas: SkCanvas) {
  canvas.drawOval(oval(3, 2, 33, 8), fill('#2A1210', 0.5, 3));
  const cake = shape('M-30 0 C-30 -7 -16 -11 0 -11 C17 -11 30 -7 30 0 C30 6 15 8 0 8 C-16 8 -30 6 -30 0Z');
  canvas.drawPath(cake, across([-24, -11], [18, 9], evenly(['#A9E2C4', '#63B68F', '#2F7A61'])));
  inside(canvas, cake, () => {
    canvas.drawOval(oval(-4, -4, 13, 3.4), fill('#1E5746', 0.28, 1.4));
    canvas.drawOval(oval(-4, -1.6, 12, 2.4), fill('#C6F2DA', 0.4, 1.2));
  });
}

const EGG = 'M0 -27 C11 -27 20 -9 20 3 C20 15 11 22 0 22 C-11 22 -20 15 -20 3 C-20 -9 -11 -27 0 -27Z';

function drawEgg(canvas: SkCanvas) {
  const egg = shape(EGG);
  canvas.drawPath(egg, around([-7, -9], 38, evenly(['#FFFDF6', '#F6E7CF', '#DDBE9A', '#A87F63'])));
  inside(canvas, egg, () => {
    for (let n = 0; n < 26; n++) {
      const [x, y] = [-19 + 38 * hash01(3 * n), -24 + 44 * hash01(3 * n + 1)];
      canvas.drawOval(oval(x, y, 0.5 + 0.9 * hash01(3 * n + 2), 0.5 + 0.6 * hash01(7 * n)), fill('#9A6B4C', 0.42));
    }
    canvas.drawOval(oval(4, 21, 15, 4), fill('#C98A62', 0.4, 3));
    canvas.drawOval(oval(-7, -12, 4.5, 7), fill('#FFFFFF', 0.75, 2.4));
  });
}

/** Where somebody has knocked from inside. */
function drawCrack(canvas: SkCanvas) {
  const crack = shape('M-8 0 L-4.5 -2.4 L-1.6 1.4 L1.6 -2.6 L4.6 0.6 L8 -1.6 M-1.6 1.4 L-2.6 5 M1.6 -2.6 L2.6 -6.4');
  canvas.save();
  canvas.translate(0.6, 0.8);
  canvas.drawPath(crack, line('#FFFFFF', 1.1, 0.8));
  canvas.restore();
  canvas.drawPath(crack, line('#6B452F', 1.1, 0.95));
}

function drawHole(canvas: SkCanvas) {
  const hole = shape('M-9 1 L-6 -3 L-6.6 -7 L-2 -6.4 L1.6 -9.4 L4.4 -5.6 L9 -4.4 L7.2 0 L9 4.2 L4 5.4 L1 8.6 L-2.6 5.6 L-7 6.4Z');
  canvas.drawPath(hole, fill('#3A2118'));
  canvas.drawPath(hole, line('#FFF6E4', 1.2, 0.9));
}

/** One half of it: the other is the same, upside down. */
function drawBeak(canvas: SkCanvas) {
  const half = shape('M-6.4 0.4 C-5 -5.4 5 -5.4 6.4 0.4 C3 1.2 -3 1.2 -6.4 0.4Z');
  canvas.drawPath(half, across([-4, -5], [4, 2], evenly(['#FFD26B', '#F5A13A', '#C96F1E'])));
}

/** Of a moth that sits with its head up. */
function drawWing(canvas: SkCanvas) {
  const wing = shape('M0 -3 C6 -13 19 -12 20 -6 C21 0 12 4 8 4 C11 7 9 12 5 12 C1 12 0 5 0 3Z');
  canvas.drawPath(wing, across([0, -10], [16, 10], evenly(['#FFF3D6', '#E9C795', '#A97F62'])));
  canvas.drawCircle(13, -5, 2.2, fill('#7A4C3E', 0.7));
  canvas.drawCircle(5.5, 7.5, 1.5, fill('#7A4C3E', 0.6));
  canvas.drawOval({ ...oval(0, 1, 1.7, 7) }, fill('#8B6550'));
}

export const paintThings = (): Things => ({
  magnet: paintStill([-14, -18, 28, 36], drawMagnet, 3),
  putty: paintStill([-23, -23, 46, 46], drawPutty, 3),
  cake: paintStill([-38, -14, 80, 28], drawCake, 3),
  egg: paintStill([-22, -29, 44, 54], drawEgg, 3),
  crack: paintStill([-10, -9, 20, 18], drawCrack, 4),
  hole: paintStill([-11, -11, 22, 22], drawHole, 4),
  beak: paintStill([-8, -7, 16, 10], drawBeak, 4),
  wing: paintStill([-3, -15, 26, 30], drawWing, 3),
});
