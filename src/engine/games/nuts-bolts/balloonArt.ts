import { type SkCanvas, type SkColorFilter, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, evenly, fill, line } from '@/kit/canvas/brush';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, lerp } from '@/kit/numbers/random';
import { balloonAt, flownOf, NOZZLE } from './balloon';
import { SHELF } from './looks';
import { dimmed, drawBelt, drawRod, drawWheel, type Metal, paintMount, paintPost } from './metal';
import type { Machine } from './world';

const FIRST = { x: 72, y: 206, radius: 58, hub: 16 } as const;
const SECOND = { x: 190, y: 92, radius: 40, hub: 12, crank: 18 } as const;
const BELLOWS = { wide: 37, foot: SHELF - 6, rod: 128 } as const;
const NEEDLE = 58;

export type BalloonArt = Metal & { balloon: Still; leather: SkPaint; folds: SkPaint; steel: SkPaint; plank: Still };

/** Its mouth is at 0, 0, and its radius is 1. */
const paintBalloon = () =>
  paintStill(
    [-1.1, -2.3, 2.2, 2.45],
    (canvas) => {
      const skin = Skia.PathBuilder.Make()
        .moveTo(0, -0.06)
        .cubicTo(-0.3, -0.2, -1, -0.62, -1, -1.22)
        .cubicTo(-1, -1.8, -0.56, -2.2, 0, -2.2)
        .cubicTo(0.56, -2.2, 1, -1.8, 1, -1.22)
        .cubicTo(1, -0.62, 0.3, -0.2, 0, -0.06)
        .close()
        .detach();
      const knot = Skia.PathBuilder.Make().moveTo(0, -0.12).lineTo(-0.11, 0.06).quadTo(0, 0.1, 0.11, 0.06).close().detach();
      canvas.drawPath(knot, fill('#9E3A32'));
      canvas.drawPath(skin, around([-0.34, -1.6], 1.75, evenly(['#FFC4B6', '#F08A7A', '#DB6254', '#9E3A34'])));
      canvas.drawOval(Skia.XYWHRect(-0.62, -1.98, 0.42, 0.56), fill('#FFFFFF', 0.62, 0.09));
      canvas.drawArc(Skia.XYWHRect(-0.86, -2.06, 1.72, 1.72), 20, 70, false, line('#FFD9C8', 0.07, 0.4, 0.05));
      for (const path of [skin, knot]) path.dispose();
    },
    90,
  );

const paintPlank = () =>
  paintStill(
    [-44, -7, 88, 16],
    (canvas) => {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-41, -4, 82, 10), 4, 4), fill('#6E4430'));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-41, -5, 82, 7), 3.5, 3.5), fill('#B67F5A'));
      canvas.drawLine(-36, -3.6, 36, -3.6, line('#E8BC94', 1.4, 0.8));
    },
    3,
  );

export const newBalloonArt = (metal: Metal, dim: SkColorFilter | null): BalloonArt => ({
  ...metal,
  balloon: paintBalloon(),
  leather: dimmed(fill('#7C3F39'), dim),
  folds: dimmed(line('#C27468', 2.6), dim),
  steel: dimmed(line('#EEF3FB', 2.4), dim),
  plank: paintPlank(),
});

export function paintBalloonStand(canvas: SkCanvas, dark: boolean) {
  paintMount(canvas, dark, NOZZLE.x, 10);
  paintPost(canvas, dark, FIRST.x, FIRST.y, SHELF, 13);
  paintPost(canvas, dark, SECOND.x - 52, SECOND.y, SHELF, 9);
  canvas.drawLine(SECOND.x - 52, SECOND.y, SECOND.x, SECOND.y, line(dark ? '#3B4560' : '#6D7FA3', 9));
  paintPost(canvas, dark, NOZZLE.x, NOZZLE.y + 8, SHELF, 10);
  paintPost(canvas, dark, NOZZLE.x, 14, 34, 9);
}

const FOLDS = 5;

function drawBellows(canvas: SkCanvas, top: number, { leather, folds, plank, over }: BalloonArt) {
  'worklet';
  const { x } = SECOND;
  const { foot, wide } = BELLOWS;
  const step = (foot - top) / FOLDS;
  const skin = Skia.PathBuilder.Make().moveTo(x - wide, top);
  for (let n = 0; n < FOLDS; n++) skin.lineTo(x - wide + 11, top + (n + 0.5) * step).lineTo(x - wide, top + (n + 1) * step);
  skin.lineTo(x + wide, foot);
  for (let n = FOLDS - 1; n >= 0; n--) skin.lineTo(x + wide - 11, top + (n + 0.5) * step).lineTo(x + wide, top + n * step);
  const path = skin.close().detach();
  canvas.drawPath(path, leather);
  path.dispose();
  for (let n = 1; n < FOLDS; n++) canvas.drawLine(x - wide + 3, top + n * step, x + wide - 3, top + n * step, folds);
  drawStamp(canvas, plank, x, foot, 1, over);
  drawStamp(canvas, plank, x, top, 1, over);
}

export function drawBalloon(canvas: SkCanvas, machine: Machine, art: BalloonArt) {
  'worklet';
  const { run, turn, second, air } = machine;
  drawWheel(canvas, 0, turn, FIRST.x, FIRST.y, FIRST.radius, art);
  drawWheel(canvas, 1, second, SECOND.x, SECOND.y, SECOND.radius, art);
  drawBelt(canvas, FIRST, SECOND, run[1], art);

  // The crank lifts the bellows' lid, once there is a rod between them.
  const pin = { x: SECOND.x + SECOND.crank * Math.cos(second), y: SECOND.y + SECOND.crank * Math.sin(second) };
  const lid = lerp(BELLOWS.foot - 26, pin.y + BELLOWS.rod, run[3]);
  drawBellows(canvas, lid, art);
  drawRod(canvas, pin.x, pin.y, lerp(pin.x, SECOND.x, run[3]), lerp(pin.y + 70, lid - 4, run[3]), art);

  // A hose lies about until it has found the other end.
  const end = { x: lerp(278, NOZZLE.x - 2, run[4]), y: lerp(SHELF - 7, NOZZLE.y + 14, run[4]) };
  const hose = Skia.PathBuilder.Make()
    .moveTo(SECOND.x + BELLOWS.wide, BELLOWS.foot - 8)
    .cubicTo(SECOND.x + 84, BELLOWS.foot - 8, end.x - 44, end.y + 34 * run[4], end.x, end.y)
    .detach();
  for (const paint of art.belt) canvas.drawPath(hose, paint);
  hose.dispose();

  // The needle comes close, and never closer.
  const tip = lerp(40, NEEDLE + 22 + 7 * Math.sin(second), run[6]);
  canvas.drawLine(NOZZLE.x, tip - 34, NOZZLE.x, tip, art.steel);
  drawRod(canvas, NOZZLE.x, 16, NOZZLE.x, tip - 26, art);

  for (const { x, y } of [FIRST, SECOND, pin]) drawStamp(canvas, art.knobs[0], x, y, 5, art.over);
  const place = balloonAt(machine);
  const droops = flownOf(machine) === undefined ? 74 * clamp(1 - air / 0.3, 0, 1) : 0;
  if (run[5] > 0.02)
    drawStamp(canvas, art.balloon, place.x, place.y, place.radius * run[5], art.over, (place.turn * 180) / Math.PI + droops);
  drawStamp(canvas, art.knobs[0], NOZZLE.x, NOZZLE.y + 6, 7, art.over);
}
