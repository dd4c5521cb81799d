import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, oval, shape } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { approach } from '@/kit/numbers/motion';
import { cardOf } from '../../shared/cards/deck';
import type { World } from '../../shared/cards/world';
import type { Places } from './places';
import { COLUMNS, clinging } from './rules';

// In every other game from the fourth on, a fly sits on a column. Five in a row under it, and the spider comes early. The fly has gone by then.

export type Fly = {
  column: number;
  x: number;
  y: number;
  /** How far it is from its place yet, as it flies, and its time. */
  up: number;
  time: number;
  /** Whether it has had enough of this table. */
  left: boolean;
};

/** So many in a row are worth her while. */
export const ENOUGH = 5;

export const hasFly = (nth: number) => {
  'worklet';
  return nth > 2 && nth % 2 === 1;
};

export const newFly = (): Fly => ({ column: 6, x: -40, y: 200, up: 0, time: 0, left: false });

/** Whether it moves. It tells where she has to come, once. */
export function stepFly(fly: Fly, { width, room }: Places, world: World, dt: number, still: boolean) {
  'worklet';
  const { piles, cards, layout, held, events, nth = 0 } = world;
  const here = hasFly(nth) && !fly.left;
  const pile = piles[fly.column];
  const top = pile.length ? cards[cardOf(pile[pile.length - 1])].to : layout.places[fly.column];
  const to = here ? { x: top.x + 0.6 * width, y: top.y + 1.1 * width } : { x: room + 60, y: -60 };
  // Nobody catches a fly with a finger.
  if (here && held && fly.up < 0.1 && Math.hypot(held.x - fly.x, held.y - fly.y) < 0.8 * width) {
    const free = COLUMNS.filter((column) => column !== fly.column && piles[column].length);
    fly.column = free[(3 * fly.column + piles.flat().length) % Math.max(1, free.length)] ?? fly.column;
    events.push({ what: 'scene', does: 'buzz', n: 0 });
    return true;
  }
  const before = { x: fly.x, y: fly.y };
  fly.x = still ? to.x : approach(fly.x, to.x, dt, 0.28);
  fly.y = still ? to.y : approach(fly.y, to.y, dt, 0.28);
  const far = Math.hypot(to.x - fly.x, to.y - fly.y);
  fly.up = far < 1 ? 0 : Math.min(1, far / width);
  if (fly.up) fly.time += dt;
  return fly.up > 0 && (before.x !== fly.x || before.y !== fly.y);
}

/** Whether there is enough under it for her to come; then it leaves. */
export function callsHer(fly: Fly, { piles, nth = 0, events }: World) {
  'worklet';
  if (!hasFly(nth) || fly.left || clinging(piles[fly.column]) < ENOUGH) return false;
  fly.left = true;
  events.push({ what: 'scene', does: 'buzz', n: 1 });
  return true;
}

export const paintFly = (width: number): Still =>
  paintStill(
    [-0.3 * width, -0.3 * width, 0.6 * width, 0.6 * width],
    (canvas) => {
      canvas.scale(width / 100, width / 100);
      canvas.rotate(24, 0, 0);
      canvas.drawOval(oval(3, 6, 11, 15), fill([10, 12, 20], 0.35, 3));
      for (const side of [-1, 1])
        for (const [x, y] of [
          [13, -8],
          [15, 2],
          [12, 12],
        ])
          canvas.drawLine(0, 0.4 * y, side * x, y, line([30, 32, 44], 1.6));
      canvas.drawOval(
        oval(0, 5, 8, 12),
        around([-3, 0], 15, [
          [0, [112, 128, 150]],
          [0.5, [54, 62, 84]],
          [1, [22, 24, 38]],
        ]),
      );
      canvas.drawCircle(
        0,
        -8,
        6.4,
        around([-2, -10], 9, [
          [0, [96, 106, 128]],
          [1, [30, 32, 48]],
        ]),
      );
      for (const side of [-1, 1])
        canvas.drawOval(
          oval(4.6 * side, -10, 3.6, 4.4),
          around([4 * side - 1, -12], 6, [
            [0, [250, 150, 120]],
            [1, [170, 40, 44]],
          ]),
        );
      for (const side of [-1, 1])
        canvas.drawPath(shape(`M0 -3 Q${17 * side} -2 ${15 * side} 16 Q${8 * side} 24 ${2 * side} 8 Z`), fill([226, 238, 252], 0.62));
    },
    2,
  );

export function drawFly(canvas: SkCanvas, { x, y, up, time }: Fly, picture: Still, paint: SkPaint) {
  'worklet';
  if (x < -30 || y < -30) return;
  const sway = 7 * up;
  drawStamp(
    canvas,
    picture,
    x + sway * Math.sin(31 * time),
    y - 14 * up + sway * Math.cos(23 * time),
    1 + 0.3 * up,
    paint,
    40 * up * Math.sin(9 * time),
  );
}
