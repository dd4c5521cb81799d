/*
 * Turns the stored chestnut counts into a row of little animals on the ground below the lawn.
 * herdOf settles how many stand there, holding back those found today until another day, and
 * drawHerd spaces and sizes them before handing each to drawAnimal. The hashes depend on the place
 * in the row, so an animal keeps its shape from one drawing to the next.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { around, evenly, fill, line, oval } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { dayIndex, noonOf } from '@/kit/time/days';
import { LAWN } from './looks';
import type { Kept } from './world';

/** So many have room beside each other. */
const MOST = 11;
const APART = 28;
const GROUND = LAWN.height / 2 + 50;

/** How many of the chestnuts have got legs: those that were found on an earlier day. */
export const herdOf = ({ nuts, herd, day }: Pick<Kept, 'nuts' | 'herd' | 'day'>, today: string) =>
  Math.min(MOST, Math.max(0, day === today ? herd : nuts));

/** They stand before the lawn, and each day they have walked on a little. */
export function drawHerd(canvas: SkCanvas, count: number, today: string) {
  if (count === 0) return;
  const room = LAWN.width - 70 - (count - 1) * APART;
  // The cosine keeps this between 0 and room, so the outermost animals stand at least 35 points
  // inside the lawn's edges. Eleven of them take up 10 * 28 = 280 points of the width.
  const walked = room * (0.5 - 0.5 * Math.cos(0.55 * dayIndex(0, noonOf(today).getTime())));
  for (let n = 0; n < count; n++) {
    canvas.save();
    canvas.translate(35 - LAWN.width / 2 + walked + n * APART, GROUND + 5 * (hash01(n + 4) - 0.5));
    const size = n % 4 === 2 ? 0.72 : 0.94 + 0.1 * hash01(n);
    canvas.scale(size, size);
    drawAnimal(canvas, hash01(n + 0.5));
    canvas.restore();
  }
}

/** Two chestnuts and five matchsticks. */
function drawAnimal(canvas: SkCanvas, own: number) {
  canvas.drawOval(oval(3, 1, 13, 3.4), fill('#2E2A16', 0.4, 2.2));
  const stick = (x: number, y: number, toX: number, toY: number) => {
    canvas.drawLine(x, y, toX, toY, line('#A8794A', 2.6));
    canvas.drawLine(x - 0.4, y, toX - 0.4, toY, line('#F1D3A0', 1.3));
  };
  for (const [x, toX] of [
    [-5, -7.5],
    [-2, -2.5],
    [4, 3.5],
    [6, 8.5],
  ]) {
    stick(x, -10, toX, 0);
    canvas.drawCircle(toX, -0.2, 1.7, fill('#C2453A'));
  }
  stick(-6, -15, -11, -21 - 3 * own);
  const nut = (x: number, y: number, rx: number, ry: number) => {
    canvas.drawOval(oval(x, y, rx, ry), around([x - 0.4 * rx, y - 0.5 * ry], 1.8 * rx, evenly(['#C57A45', '#8C4524', '#4E2214'])));
    canvas.drawOval(oval(x - 0.35 * rx, y - 0.45 * ry, 0.26 * rx, 0.16 * ry), fill('#FFFFFF', 0.75, 0.4));
  };
  // The body comes after the legs and neck, to cover their upper ends. Neck, head and eye share
  // the 3 * own lift and must change together.
  nut(1, -13, 10, 7.4);
  nut(-12, -23 - 3 * own, 5.6, 5);
  canvas.drawCircle(-14.4, -23.6 - 3 * own, 0.9, fill('#1E0E08'));
}
