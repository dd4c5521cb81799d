/*
 * Paints once the things that move around the boards (bubble, drop, splash, bee and the bands of a
 * rainbow), then stamps them in each frame from the state of the toy. Each picture is made in
 * small units around its own origin, so the draw functions only choose place, size, angle and
 * alpha. drawToy calls drawBow before the boards and drawCompany after them. The stamps share one
 * paint, `over`, which keeps the alpha that was last set, so each use has to set its own first.
 */
import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { SILICONE } from './looks';
import type { Toy } from './sim';

/** What the boards let go, and who comes to them. */
export type CompanyArt = { bubble: Still; drop: Still; splash: Still; bow: Still[]; bee: Still; wing: Still; shade: Soft; over: SkPaint };

const DROP = shape(
  'M0 -1.5 C0.2 -0.8 0.9 -0.3 0.9 0.35 C0.9 0.9 0.5 1.25 0 1.25 C-0.5 1.25 -0.9 0.9 -0.9 0.35 C-0.9 -0.3 -0.2 -0.8 0 -1.5Z',
);
const WING = shape('M0 0 C-0.5 -0.5 -0.55 -1.25 -0.1 -1.3 C0.4 -1.3 0.45 -0.6 0 0Z');
/** The second rainbow, in widths of the first: where it begins, how broad a colour is, and where it ends. As in the sky its colours stand the other way round. */
const FIRST = 0.56;
const BAND = 0.058;
/**
 * Has to lie outside the last band: 0.56 + 2 * 0.058 + 2.1 * 0.058 is 0.798, so the third colour
 * fades out just within it.
 */
const BOW = 0.8;

/** A bee is so large, in points. */
const BEE = 15;

/**
 * The bee looks to the left, its head at x = -0.98 and its sting at 1.35; drawBee counts on that
 * when it mirrors it. The body goes over the root of the sting, and the stripes over the body.
 */
function paintBee(canvas: SkCanvas) {
  const fur = around([-0.3, -0.35], 1.5, [
    [0, '#FFE08A'],
    [0.55, '#F2B23A'],
    [1, '#B4701A'],
  ]);
  const ink = fill('#43342E');
  canvas.drawPath(shape('M0.95 0.1 L1.35 0.02 L0.95 0.3Z'), ink);
  canvas.drawOval({ x: -0.95, y: -0.62, width: 2, height: 1.3 }, fur);
  for (const x of [-0.12, 0.42]) canvas.drawPath(shape(`M${x} -0.6 Q${x + 0.2} 0.05 ${x} 0.66`), line('#43342E', 0.24));
  canvas.drawCircle(-0.98, -0.02, 0.46, ink);
  canvas.drawCircle(-1.13, -0.1, 0.11, fill('#FFFFFF'));
  canvas.drawPath(shape('M-1.15 -0.4 Q-1.25 -0.75 -1.5 -0.8 M-0.95 -0.45 Q-0.95 -0.8 -1.15 -0.95'), line('#43342E', 0.09));
}

export function paintCompany(dark: boolean): CompanyArt {
  const [rim, glint] = dark ? ['#B9D4EC', 0.8] : ['#FFFFFF', 1];
  return {
    bubble: paintStill(
      [-1.1, -1.1, 2.2, 2.2],
      (canvas) => {
        canvas.drawCircle(
          0,
          0,
          1,
          around([0, 0], 1, [
            [0, rim, 0.05],
            [0.72, rim, 0.12],
            [0.93, rim, 0.5],
            [1, rim, 0.75],
          ]),
        );
        canvas.drawPath(shape('M-0.68 -0.2 Q-0.58 -0.62 -0.16 -0.7'), line('#FFFFFF', 0.15, glint));
        canvas.drawCircle(0.45, 0.5, 0.09, fill('#FFFFFF', 0.8 * glint));
      },
      44,
    ),
    drop: paintStill(
      [-1, -1.6, 2, 3],
      (canvas) => {
        canvas.drawPath(
          DROP,
          around([-0.3, 0.1], 1.5, [
            [0, '#E4F4FF'],
            [0.4, '#A9D2F4'],
            [1, '#5F92D6'],
          ]),
        );
        canvas.drawCircle(-0.32, 0.28, 0.17, fill('#FFFFFF', 0.9));
      },
      24,
    ),
    splash: paintStill(
      [-1.1, -0.5, 2.2, 1],
      (canvas) => canvas.drawOval({ x: -1, y: -0.36, width: 2, height: 0.72 }, line(rim, 0.07, 0.9)),
      40,
    ),
    bow: [0, 1, 2].map((band) =>
      paintStill(
        [-BOW, -BOW, 2 * BOW, BOW],
        (canvas) => {
          // In shares of the picture's radius. Band 0 runs from 0.7 to 0.852 and is strongest at
          // 0.776; band 1 begins at 0.7725, so neighbours blend without a gap.
          const from = (FIRST + band * BAND) / BOW;
          const [ink, to] = [SILICONE[band], from + (2.1 * BAND) / BOW];
          canvas.drawPaint(
            around([0, 0], BOW, [
              [from, ink, 0],
              [(from + to) / 2, ink, dark ? 0.55 : 0.85],
              [to, ink, 0],
            ]),
          );
          // DstOut takes away what is already painted, so this must follow the colour. It removes
          // everything at the foot and nothing from 0.4 * 0.8 = 0.32 widths upwards: the bow fades
          // in above the ground.
          const ground = across(
            [0, 0],
            [0, -BOW],
            [
              [0, '#000000', 1],
              [0.4, '#000000', 0],
            ],
            BlendMode.DstOut,
          );
          canvas.drawPaint(ground);
        },
        90,
      ),
    ),
    bee: paintStill([-1.7, -1.2, 3.2, 2.2], paintBee, 3 * BEE),
    wing: paintStill([-0.7, -1.4, 1.3, 1.5], (canvas) => canvas.drawPath(WING, fill('#F4FAFF', 0.78)), 3 * BEE),
    shade: newSoft('#1A2A3C', 24),
    over: newPaint(),
  };
}

/**
 * Listed by hand: a new picture in CompanyArt has to be added here, too.
 */
export const imagesOf = ({ bubble, drop, splash, bow, bee, wing, shade }: CompanyArt) => [
  ...[bubble, drop, splash, ...bow, bee, wing].map(({ image }) => image),
  shade.spot.image,
];

/** It stands behind all boards. */
export function drawBow(canvas: SkCanvas, { bow, places, board }: Toy, { bow: bands, over }: CompanyArt) {
  'worklet';
  for (let band = 0; band < bow.length; band++) {
    if (bow[band] === 0) continue;
    over.setAlphaf(bow[band]);
    // The centre of the arcs is the middle of the board's lower edge, and the board's width is
    // their unit.
    drawStamp(canvas, bands[band], places.x, places.y + board.height / 2, board.width, over);
  }
}

function drawBee(canvas: SkCanvas, { bee, count, turn }: Toy, { bee: body, wing, shade, over }: CompanyArt) {
  'worklet';
  if (!bee) return;
  const { x, y } = bee;
  // While its board turns it waits in the air.
  const flies = bee.flies || turn > 0;
  // The turn or its own speed lifts it, whichever gives more. At a speed of 130 without a turn
  // this is 0.5: the bee is drawn 4.5 points higher, and its shadow moves from (4, 7) to (10, 17)
  // and fades from 0.42 to 0.32.
  const high = Math.max(smoothstep(0, 0.15, turn) * smoothstep(1, 0.85, turn), clamp(Math.hypot(x.speed, y.speed) / 260, 0, 1));
  const turned = x.speed > 30 ? -1 : 1;
  drawSoft(canvas, x.at + 4 + 12 * high, y.at + 7 + 20 * high, BEE * 1.1, 0.42 - 0.2 * high, shade);
  canvas.save();
  canvas.translate(x.at, y.at - 9 * high);
  canvas.scale(turned * BEE, BEE);
  over.setAlphaf(1);
  // Wings are a blur while it flies; whatever its way, they never stand still.
  const beat = flies ? 34 * Math.sin(x.at * 1.7 + y.at * 1.3 + count + 90 * turn) : 0;
  // One wing lies behind the body and one before it, and the beat has opposite signs: they swing
  // between 0 and 68, and between -22 and 46.
  drawStamp(canvas, wing, 0.05, -0.45, 1, over, 34 + beat);
  drawStamp(canvas, body, 0, 0, 1, over);
  drawStamp(canvas, wing, -0.05, -0.45, 1, over, 12 - beat);
  canvas.restore();
}

/** What is in the air, above them. */
export function drawCompany(canvas: SkCanvas, toy: Toy, art: CompanyArt) {
  'worklet';
  const { over } = art;
  for (const { kind, x, y, size, age, lasts } of toy.bits) {
    const t = age / lasts;
    if (kind === 'bubble') {
      // It bursts in the last 4% of its time: at t = 0.98 it is half faded and 1.175 times its
      // size.
      const bursts = smoothstep(0.96, 1, t);
      over.setAlphaf(smoothstep(0, 0.06, t) * (1 - bursts));
      drawStamp(canvas, art.bubble, x, y, size * (smoothstep(-0.05, 0.1, t) + 0.35 * bursts), over);
    } else if (kind === 'drop') {
      over.setAlphaf(1);
      // Goes by age and not by its share of the time, so a drop has its full size at 0.12, however
      // long it falls.
      drawStamp(canvas, art.drop, x, y, size * Math.min(1, 0.4 + 5 * age), over);
    } else {
      over.setAlphaf(1 - t);
      drawStamp(canvas, art.splash, x, y, size * (1 + 4 * t), over);
    }
  }
  drawBee(canvas, toy, art);
}
