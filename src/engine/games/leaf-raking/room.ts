import { type SkCanvas, type SkImage, Skia, type SkRRect } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval, placed, shape } from '@/kit/canvas/brush';
import { hash01 } from '@/kit/numbers/random';
import { turfPaint } from '../../shared/turf/paint';
import { drawSlab, type Greens } from '../../shared/turf/slab';
import { LAWN, POND } from './looks';

const ROOM = {
  light: { table: ['#EFEBD0', '#DBD9B4', '#BDBE94'], shade: '#565A34', light: 0.5 },
  dark: { table: ['#33372C', '#262A23', '#181B19'], shade: '#070A08', light: 0.07 },
} as const;
/** The ground is the pale one of the two colours of the entry, a little warmer than in summer. */
const GREENS: Greens = {
  side: ['#93AC70', '#748F56', '#57703F'],
  edge: ['#C3D39E', '#A1B87D', '#829C62'],
  top: ['#CBDAA8', '#B1C68D', '#9AB277'],
};

export const SHADOW = '#3C4A22';

export const outline = (grow: number): SkRRect =>
  Skia.RRectXY(
    Skia.XYWHRect(-LAWN.width / 2 - grow, -LAWN.height / 2 - grow, LAWN.width + 2 * grow, LAWN.height + 2 * grow),
    LAWN.round + grow,
    LAWN.round + grow,
  );

/** A tree that one doesn't see throws the shadow of its crown over the lawn. */
export function drawBranches(canvas: SkCanvas, x = -190, y = -240, turn = 0.86, long = 118, wide = 15, own = 1) {
  if (long < 13) return;
  const [toX, toY] = [x + long * Math.cos(turn), y + long * Math.sin(turn)];
  canvas.drawLine(x, y, toX, toY, line(SHADOW, wide, 1, 1.8));
  for (const side of [-1, 1]) {
    const one = hash01(own * 2.3 + side);
    drawBranches(canvas, toX, toY, turn + side * (0.24 + 0.42 * one), long * (0.66 + 0.2 * one), wide * 0.66, 2 * own + side + 3.1);
  }
}

export function drawPond(canvas: SkCanvas) {
  const { rx, ry } = POND;
  canvas.drawOval(oval(0, 3, rx + 15, ry + 15), fill('#45582F', 0.4, 5));
  const water = shape(`M${-rx} 0 A${rx} ${ry} 0 1 1 ${rx} 0 A${rx} ${ry} 0 1 1 ${-rx} 0 Z`);
  canvas.drawPath(water, across([-rx, -ry], [rx, ry], evenly(['#4C8F8C', '#5FA79D', '#8CC5B2'])));
  inside(canvas, water, () => {
    canvas.drawPath(water, line('#17403F', 26, 0.5, 11));
    canvas.drawOval(oval(-50, -84, 86, 44), fill('#E8FFF4', 0.2, 18));
  });
  const stones = 40;
  for (let i = 0; i < stones; i++) {
    const turn = (2 * Math.PI * i) / stones;
    const own = hash01(i + 3);
    const [x, y] = [(rx + 7) * Math.cos(turn), (ry + 7) * Math.sin(turn)];
    placed(canvas, [x, y], Math.atan2(ry * Math.cos(turn), -rx * Math.sin(turn)), () => {
      canvas.drawOval(oval(2, 3, 14.5, 9), fill('#2C3A26', 0.4, 2));
    });
    placed(canvas, [x, y], Math.atan2(ry * Math.cos(turn), -rx * Math.sin(turn)), () =>
      canvas.drawOval(oval(0, 0, 13.4 + 1.6 * own, 8.2 + 1.2 * own), fill(['#B9B49F', '#C9C5B2', '#A9A792'][i % 3])),
    );
    canvas.drawOval(oval(x - 2, y - 2.4, 6.5, 3.4), fill('#FFFFFF', 0.38, 1.8));
  }
}

export function drawRoom(canvas: SkCanvas, dark: boolean, turf: SkImage) {
  const { table, shade, light } = ROOM[dark ? 'dark' : 'light'];
  canvas.drawPaint(across([-300, -500], [300, 500], evenly(table)));
  canvas.drawPaint(
    around([-220, -330], 620, [
      [0, '#FFFFFF', light],
      [1, '#FFFFFF', 0],
    ]),
  );
  if (dark) canvas.drawRRect(outline(14), fill('#F2E9AE', 0.28, 28)); // a lamp hangs over the lawn
  drawSlab(canvas, outline, shade, GREENS);
  const blades = turfPaint(turf);
  blades.setAlphaf(0.8);
  canvas.drawRRect(outline(0), blades);
  canvas.save();
  canvas.clipRRect(outline(0), 1, true);
  canvas.drawPaint(
    around([-120, -190], 470, [
      [0, '#FFFBD2', 0.34],
      [1, '#FFFBD2', 0],
    ]),
  );
  canvas.restore();
}

/** A third of what hangs in a clump of the crown. */
export function drawClump(canvas: SkCanvas) {
  for (let n = 0; n < 15; n++) {
    const [turn, far] = [2.4 * n, 12 * Math.sqrt(n + 0.4)];
    placed(canvas, [far * Math.cos(turn), far * Math.sin(turn)], 6.3 * hash01(n), () =>
      canvas.drawPath(shape('M0 9 Q-2 3 -11 1 Q-10 -8 -2 -9 L0 -6 L2 -9 Q10 -8 11 1 Q2 3 0 9 Z'), fill(SHADOW, 1, 1.3)),
    );
  }
}

/** What lay under the leaves. */
export const FINDS = { chestnut, glove, ball } as const;

function chestnut(canvas: SkCanvas) {
  canvas.drawOval(oval(2, 3, 8, 6.4), fill('#3B4722', 0.5, 2));
  canvas.drawOval(oval(0, 0, 8, 7), around([-3, -4], 14, evenly(['#C57A45', '#8C4524', '#4E2214'])));
  canvas.drawOval(oval(3.6, 2.6, 3.4, 2.8), fill('#D9B68A', 0.9, 0.4));
  canvas.drawOval(oval(-3, -3.2, 2, 1.2), fill('#FFFFFF', 0.75, 0.4));
}

function ball(canvas: SkCanvas) {
  canvas.drawOval(oval(3, 4, 11, 8.6), fill('#3B4722', 0.5, 2.4));
  canvas.drawCircle(0, 0, 10.5, around([-4, -5], 18, evenly(['#F2F77B', '#CFE03F', '#8FA51F'])));
  canvas.drawPath(shape('M-9.4 -4.6 Q-1 -3 0.4 10.4 M4 -9.6 Q3 -2 10.2 1.6'), line('#FFFFFF', 1.7, 0.9));
}

function glove(canvas: SkCanvas) {
  const hand = shape('M-7 12 L-8 -1 Q-9 -10 -5 -11 Q-2 -14 1 -12 Q6 -13 7 -7 L8 0 Q13 -5 14.6 -2 Q15 2 8 7 L7 12 Z');
  canvas.save();
  canvas.translate(2, 3);
  canvas.drawPath(hand, fill('#3B4722', 0.5, 2));
  canvas.restore();
  canvas.drawPath(hand, across([-8, -12], [12, 12], evenly(['#F2867A', '#D9544E', '#A63A3C'])));
  canvas.drawPath(shape('M-7.4 8 L7.4 8 M-7 11 L7 11'), line('#FFE3D2', 2, 0.85));
  canvas.drawPath(shape('M-3.6 -10 L-3.4 -3 M1.4 -11 L1.6 -3'), line('#A63A3C', 1, 0.6));
}
