import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, oval, shape } from '@/kit/canvas/brush';
import { paintStill, type Still, spreadLight } from '@/kit/canvas/still';
import { drawWindowLight } from '@/kit/canvas/windowLight';
import { COUNTER, type Place, POT } from './place';
import { COB, onCob } from './world';

// What stands still in the kitchen, and what is of glass.

const MODES = {
  light: {
    wall: ['#A9B2DE', '#8C97CC', '#7682BB'],
    top: ['#8491CC', '#6C79B6'],
    lip: ['#95A1D8', '#5D69A6', '#414C86'],
    pane: '#FFF8E8',
    shine: 0.3,
  },
  dark: {
    wall: ['#2B3158', '#20254A', '#151936'],
    top: ['#2F3766', '#242B55'],
    lip: ['#46508A', '#252C56', '#161B3A'],
    pane: '#9FB0FF',
    shine: 0.06,
  },
} as const;

/** A wall with the window's light on it, and a long counter with a round edge, which looks the same wherever one stands. */
export function paintKitchen({ width, height, x, y, scale }: Place, dark: boolean): Still {
  const { wall, top, lip, pane, shine } = MODES[dark ? 'dark' : 'light'];
  const back = y + (COUNTER - 44) * scale;
  const front = y + (COUNTER + 26) * scale;
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      spreadLight(canvas, width, height, 0.4, (small) => {
        small.drawPaint(across([0, 0], [0.8 * width, back], evenly(wall)));
        drawWindowLight(small, { width, height }, 0.13, pane, shine);
        small.drawPaint(
          around([x - 90 * scale, y - 160 * scale], 340 * scale, [
            [0, pane, 0.6 * shine],
            [1, pane, 0],
          ]),
        );
      });
      // the wall's foot lies in the shade of the counter
      canvas.drawRect(Skia.XYWHRect(-20, back - 16, width + 40, 26), fill(wall[2], 0.8, 9));
      canvas.drawRect(Skia.XYWHRect(0, back, width, height - back), across([0, back], [0, front], evenly(top)));
      canvas.drawRect(Skia.XYWHRect(0, front, width, height - front), across([0, front], [0, front + 30 * scale], evenly(lip)));
      canvas.drawRect(Skia.XYWHRect(-10, front - 1, width + 20, 3), fill(pane, dark ? 0.16 : 0.5, 1.4));
      canvas.drawRect(
        Skia.XYWHRect(0, front + 30 * scale, width, height),
        across(
          [0, front],
          [0, front + 170 * scale],
          [
            [0, lip[2]],
            [1, wall[2]],
          ],
        ),
      );
    },
    1,
  );
}

const { half, high, round } = POT;
/** The rim is seen a little from above. */
const TILT = 13;
const BODY = `M${-half} ${-high}V${-round}Q${-half} 0 ${round - half} 0H${half - round}Q${half} 0 ${half} ${-round}V${-high}`;
const GLASS = [-half - 8, -high - TILT - 6, 2 * half + 16, high + TILT + 16] as const;

/** What of the pot lies behind the maize. */
export const paintBack = (dark: boolean) =>
  paintStill(GLASS, (canvas) => {
    const body = shape(`${BODY}A${half} ${TILT} 0 0 0 ${-half} ${-high}Z`);
    canvas.drawPath(
      body,
      across(
        [-half, 0],
        [half, 0],
        [
          [0, '#DCE6FF', 0.42],
          [0.12, '#C4D0FA', 0.16],
          [0.8, '#39447E', 0.14],
          [1, '#27305F', 0.4],
        ],
      ),
    );
    canvas.drawPath(
      body,
      across(
        [0, -40],
        [0, 2],
        [
          [0, '#20264C', 0],
          [1, '#20264C', dark ? 0.35 : 0.3],
        ],
      ),
    );
    canvas.drawOval(oval(0, -high, half, TILT), fill('#2A3468', 0.16));
    canvas.drawOval(oval(0, -high, half, TILT), line('#E8EEFF', 2.4, 0.55));
  });

/** What lies before it: the light on the glass, and its thick floor. */
export const paintFront = () =>
  paintStill(GLASS, (canvas) => {
    canvas.drawPath(shape(BODY), line('#F2F6FF', 2.6, 0.6));
    canvas.drawPath(shape(`M${round - half} -2H${half - round}`), line('#FFFFFF', 3.4, 0.5, 0.6));
    canvas.drawPath(shape(`M${8 - half} -116V-30Q${9 - half} -12 ${26 - half} -8`), line('#FFFFFF', 7, 0.42, 1.6));
    canvas.drawPath(shape(`M${half - 7} -108V-34Q${half - 8} -14 ${half - 22} -8`), line('#FFFFFF', 3.4, 0.36, 1.2));
    // the window, bent by the pot
    canvas.drawPath(shape('M-78 -112Q-66 -109 -52 -108V-76Q-66 -77 -78 -80Z'), fill('#FFFFFF', 0.3, 0.8));
    canvas.drawPath(shape('M-48 -107.600Q-38 -107 -30 -107V-75.500Q-38 -75.500 -48 -76Z'), fill('#FFFFFF', 0.22, 0.8));
    canvas.drawPath(shape('M-78 -75Q-66 -72 -52 -71V-46Q-66 -48 -78 -52Z'), fill('#FFFFFF', 0.18, 0.8));
    // a band of steel holds the rim
    const band = shape(
      `M${-half - 2} ${-high - 1}A${half + 2} ${TILT} 0 0 0 ${half + 2} ${-high - 1}v7A${half + 2} ${TILT} 0 0 1 ${-half - 2} ${-high + 6}Z`,
    );
    canvas.drawPath(band, across([-half, 0], [half, 0], evenly(['#8E97BD', '#FFFFFF', '#C4CCE6', '#EDF1FF', '#98A2CC', '#6B76A6'])));
  });

export const DOME = 34;
/** A dome of glass with a rim of steel, around the middle of its rim. */
export const paintLid = () =>
  paintStill([-half - 10, -DOME - 16, 2 * half + 20, DOME + 36], (canvas) => {
    const dome = shape(
      `M${-half - 2} 0C${-half + 4} ${-0.8 * DOME} -46 ${-DOME} 0 ${-DOME}S${half - 4} ${-0.8 * DOME} ${half + 2} 0A${half + 2} ${TILT} 0 0 1 ${-half - 2} 0Z`,
    );
    canvas.drawPath(
      dome,
      across(
        [-half, -DOME],
        [half, 10],
        [
          [0, '#FFFFFF', 0.5],
          [0.3, '#DCE5FF', 0.2],
          [0.7, '#9AA7DC', 0.16],
          [1, '#49548E', 0.34],
        ],
      ),
    );
    canvas.drawPath(shape('M-80 -9C-70 -22 -48 -28 -30 -30L-27 -20C-44 -18 -60 -13 -68 -2Z'), fill('#FFFFFF', 0.55, 0.9));
    canvas.drawPath(
      shape(`M${-half} -2C${-half + 6} ${-0.8 * DOME} -46 ${-DOME} 0 ${-DOME}S${half - 6} ${-0.8 * DOME} ${half} -2`),
      line('#FFFFFF', 1.6, 0.6),
    );
    const rim = shape(`M${-half - 4} -2A${half + 4} ${TILT} 0 0 0 ${half + 4} -2v6A${half + 4} ${TILT} 0 0 1 ${-half - 4} 4Z`);
    canvas.drawPath(rim, across([-half, 0], [half, 0], evenly(['#8E97BD', '#FFFFFF', '#C4CCE6', '#F4F7FF', '#98A2CC', '#6B76A6'])));
  });

/** One flame of the ring: blue where it is born, and clear at its tip. */
export function paintFlame(canvas: SkCanvas) {
  const outer = shape('M-5 1C-9 -6 -5.500 -14 0 -27C5.500 -14 9 -6 5 1Q0 4 -5 1Z');
  canvas.drawPath(outer, fill('#4F7CFF', 0.35, 2));
  canvas.drawPath(
    outer,
    across(
      [0, 2],
      [0, -27],
      [
        [0, '#2E55F0', 0.35],
        [0.3, '#4C86FF', 0.9],
        [0.72, '#9FC6FF', 0.7],
        [1, '#FFD9A0', 0.15],
      ],
    ),
  );
  canvas.drawPath(shape('M-2.500 0C-4.500 -4 -2.500 -8 0 -14C2.500 -8 4.500 -4 2.500 0Z'), fill('#EAF6FF', 0.85, 0.7));
}

/** A bare cob in its husk, hung up by two strings; its kernels lie in front. */
export const paintCob = (): Still =>
  paintStill([-170, -420, 340, 470], (canvas) => {
    for (const x of [-84, 84]) canvas.drawPath(shape(`M${x} -20L${0.8 * x} -420`), line('#E8D9B8', 2.4, 0.9));
    for (const [path, inks] of [
      ['M-96 -24C-128 -38 -150 -30 -166 -14C-146 -14 -130 -4 -96 2Z', ['#C9D98A', '#8FA85A']],
      ['M-96 24C-130 34 -150 40 -164 30C-148 22 -132 6 -96 -2Z', ['#A9C070', '#6F8A44']],
    ] as const) {
      canvas.drawPath(shape(path), across([-166, -30], [-96, 30], evenly(inks)));
      canvas.drawPath(shape(path), line('#5F7A3A', 0.8, 0.5));
    }
    const body = Skia.RRectXY(Skia.XYWHRect(-108, -27, 220, 54), 26, 26);
    canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-104, -20, 216, 56), 26, 26), fill('#1A1E40', 0.3, 7));
    canvas.drawRRect(body, across([0, -27], [0, 27], evenly(['#FBEFC8', '#F0D694', '#C99A54'])));
    // where kernels were, small hollows stay
    for (let n = 0; n < 76; n++) {
      const [x, y] = onCob(n);
      canvas.drawOval(oval(x, y - COB.y, 3.7, 3.9), fill('#A8743A', 0.42));
      canvas.drawOval(oval(x + 0.5, y - COB.y + 1, 3, 3), fill('#F8E6B6', 0.6));
    }
  });

/** What the steam leaves on the glass: only the ears are left. */
export const paintFog = (): Still =>
  paintStill(
    GLASS,
    (canvas) => {
      const body = shape(`${BODY}A${half} ${TILT} 0 0 0 ${-half} ${-high}Z`);
      canvas.drawPath(body, across([-half, -high], [half, 0], evenly(['#F4F7FF', '#DDE4FA', '#C3CCEC'])));
      // drops have run down here and there
      for (let n = 0; n < 9; n++) {
        const x = -84 + 20 * n + 7 * Math.sin(5 * n);
        const y = -high + 30 + 34 * ((n * 0.618) % 1);
        canvas.drawPath(shape(`M${x} ${y}q2 14 0 ${20 + 30 * ((n * 0.37) % 1)}`), line('#8E9AD0', 2.2, 0.4, 0.8));
        canvas.drawCircle(x, y + 22 + 30 * ((n * 0.37) % 1), 2.6, fill('#FFFFFF', 0.8));
      }
    },
    2,
  );

/** On the wall, for tonight: a frame of red and white, with room for who plays. */
export const paintPoster = (): Still =>
  paintStill([-44, -58, 96, 124], (canvas) => {
    canvas.drawRect(Skia.XYWHRect(-34, -46, 74, 102), fill('#141838', 0.34, 5));
    canvas.drawRect(Skia.XYWHRect(-38, -52, 76, 104), fill('#FFF6E0'));
    for (let n = 0; n < 10; n++) canvas.drawRect(Skia.XYWHRect(-38 + 7.6 * n, 34, 3.8, 18), fill('#D8473C'));
    canvas.drawRect(Skia.XYWHRect(-38, 33, 76, 1.6), fill('#D8473C'));
    canvas.drawCircle(0, -8, 31, around([0, -8], 31, evenly(['#FFE39A', '#F3B95A'])));
    for (const x of [-30, 30]) canvas.drawCircle(x, -46, 2.4, across([x, -48], [x, -44], evenly(['#FFFFFF', '#8D97C4'])));
  });
