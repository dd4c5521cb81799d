/*
 * Draws the people, animals and candles that show up in the windows, all in units of a window with
 * y growing downwards. A figure comes in two parts, a body and a loose arm or tail that is drawn
 * around its own shoulder, so that it can be turned apart from the body. `drawPerson` finds either
 * by number, which makes the order of `BODIES`, `REST` and `SHOULDERS` part of the contract: entry
 * n of all three belongs to the same figure.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { across, fill, line, shape } from '@/kit/canvas/brush';

// Shadows on a curtain. 0, 0 is the middle of the sill, and a window is about 1 wide. An arm has its shoulder at 0, 0.

/** Who can be seen in the evening; the others only when all is done. */
export const LIVE_HERE = [0, 1, 3, 4, 6, 7, 8];
/**
 * Places in `BODIES`; whoever moves a figure there has to change these numbers too.
 */
export const CAT = 2;
export const READER = 5;
export const SLEEPER = 9;
/** The kinds in their picture: bodies, then the arm of each, then what else there is. */
export const ARMS = 10;
/**
 * After ten bodies and ten arms: entry 10 of `REST`, and the flame is entry 11.
 */
export const CANDLE = 20;
export const FLAME = 21;
/**
 * One more than the highest number, so 0 to 21 can be drawn.
 */
export const KINDS = 22;
/** Where arms hang. */
export const SHOULDERS = [
  [-0.14, -0.33],
  [0.14, -0.34],
  [0.15, -0.13],
  [-0.15, -0.34],
  [0.11, -0.22],
  [-0.13, -0.3],
  [0.06, -0.33],
  [0.13, -0.31],
  [0.14, -0.06],
  [-0.12, -0.2],
] as const;

/**
 * Bodies share this colour, so anything held in front of one needs another to be seen.
 */
const INK = '#8E5A30';

/**
 * `r` is half the height, and the width is a tenth less. `ink` is defined further down, which
 * works because it is not called before a figure is drawn.
 */
const head = (canvas: SkCanvas, x: number, y: number, r: number) =>
  canvas.drawOval({ x: x - r * 0.9, y: y - r, width: 1.8 * r, height: 2 * r }, ink());
const ink = () => fill(INK, 1, 0.009);
const limb = (width: number) => line(INK, width, 1, 0.007);
/**
 * Goes from 0.03 below the sill up to 0.02 above `top`, with rounded shoulders; `half` is half the
 * width.
 */
const torso = (canvas: SkCanvas, half: number, top: number) =>
  canvas.drawPath(
    shape(
      `M${-half} 0.03 L${-half * 1.02} ${top + 0.12} Q${-half} ${top} ${-half * 0.45} ${top - 0.02} L${half * 0.45} ${top - 0.02} Q${half} ${top} ${half * 1.02} ${top + 0.12} L${half} 0.03Z`,
    ),
    ink(),
  );
const curve = (canvas: SkCanvas, svg: string, width: number) => canvas.drawPath(shape(svg), limb(width));

/**
 * Numbers 0 to 9.
 */
const BODIES: readonly ((canvas: SkCanvas) => void)[] = [
  // brushes her teeth
  (canvas) => {
    torso(canvas, 0.19, -0.36);
    head(canvas, 0.02, -0.52, 0.125);
    canvas.drawCircle(0.07, -0.635, 0.06, ink());
    // This arm keeps still and belongs to the body; the one with the brush hangs at the other
    // shoulder.
    curve(canvas, 'M0.16 -0.3 Q0.26 -0.18 0.21 -0.03', 0.075);
  },
  // looks for a sock
  (canvas) => {
    torso(canvas, 0.2, -0.36);
    head(canvas, -0.02, -0.52, 0.125);
    // Three tufts of hair in one path, as every M starts a new stroke.
    curve(canvas, 'M-0.1 -0.62 L-0.14 -0.68 M-0.04 -0.64 L-0.05 -0.71 M0.04 -0.64 L0.05 -0.7', 0.026);
    curve(canvas, 'M-0.17 -0.3 Q-0.28 -0.2 -0.16 -0.12', 0.075);
  },
  // a cat on the sill
  (canvas) => {
    canvas.drawPath(shape('M-0.17 0.03 Q-0.22 -0.26 -0.06 -0.3 Q0.16 -0.3 0.18 0.03Z'), ink());
    head(canvas, -0.08, -0.36, 0.1);
    // Both ears, one triangle each.
    canvas.drawPath(shape('M-0.165 -0.38 L-0.16 -0.52 L-0.09 -0.45Z M-0.07 -0.45 L-0.005 -0.52 L0.0 -0.38Z'), ink());
  },
  // a father who rocks a child
  (canvas) => {
    torso(canvas, 0.21, -0.38);
    head(canvas, -0.03, -0.55, 0.125);
    // A beard: it starts just below the middle of the head and ends under the chin.
    canvas.drawPath(shape('M-0.155 -0.53 Q-0.15 -0.44 -0.03 -0.4 Q0.08 -0.44 0.09 -0.53Z'), ink());
    // The child is darker, or it would melt into the chest it lies against.
    canvas.drawOval({ x: 0, y: -0.32, width: 0.31, height: 0.18 }, fill('#74431F', 1, 0.009));
    canvas.drawCircle(0.26, -0.32, 0.07, fill('#74431F', 1, 0.009));
  },
  // a child that jumps on the bed
  (canvas) => {
    torso(canvas, 0.13, -0.24);
    head(canvas, 0, -0.38, 0.115);
    canvas.drawCircle(-0.14, -0.43, 0.045, ink());
    canvas.drawCircle(0.14, -0.43, 0.045, ink());
    curve(canvas, 'M-0.1 -0.2 L-0.23 -0.32', 0.055);
  },
  // wants to finish the chapter
  (canvas) => {
    torso(canvas, 0.19, -0.34);
    head(canvas, 0.03, -0.49, 0.12);
    canvas.drawPath(shape('M-0.09 -0.54 Q0.02 -0.72 0.22 -0.62 L0.26 -0.46 L0.2 -0.52 Q0.12 -0.56 -0.09 -0.54Z'), ink());
    canvas.drawCircle(0.265, -0.44, 0.035, ink());
    // An open book, darker than the body behind it; the line after it is the fold, in the lighter
    // colour.
    canvas.drawPath(shape('M0.02 -0.27 L0.17 -0.22 L0.32 -0.3 L0.32 -0.09 L0.17 -0.02 L0.02 -0.08Z'), fill('#5C3218', 1, 0.007));
    curve(canvas, 'M0.17 -0.22 L0.17 -0.03', 0.012);
  },
  // waters a plant
  (canvas) => {
    torso(canvas, 0.17, -0.36);
    head(canvas, -0.06, -0.52, 0.12);
    canvas.drawCircle(-0.13, -0.63, 0.055, ink());
    canvas.drawPath(shape('M0.2 0.03 L0.18 -0.09 L0.34 -0.09 L0.32 0.03Z'), ink());
    // Three stems that part at the rim of the pot, which is at 0.26, -0.09.
    curve(canvas, 'M0.26 -0.09 Q0.25 -0.18 0.19 -0.2 M0.26 -0.1 Q0.27 -0.2 0.33 -0.23 M0.26 -0.1 L0.26 -0.24', 0.03);
  },
  // plays the cello, very softly
  (canvas) => {
    torso(canvas, 0.18, -0.36);
    head(canvas, 0.03, -0.53, 0.12);
    canvas.drawPath(
      shape('M-0.16 0.03 Q-0.27 -0.07 -0.19 -0.14 Q-0.22 -0.24 -0.12 -0.26 Q-0.01 -0.24 -0.04 -0.14 Q0.04 -0.07 -0.04 0.03Z'),
      fill('#5C3218', 1, 0.007),
    );
    // The neck of the cello overlaps its body by a little and leans past the head.
    canvas.drawPath(shape('M-0.135 -0.24 L-0.17 -0.62 L-0.13 -0.63 L-0.1 -0.24Z'), fill('#5C3218', 1, 0.007));
  },
  // a dog who waits for somebody
  (canvas) => {
    canvas.drawPath(shape('M-0.17 0.03 Q-0.2 -0.2 -0.08 -0.25 Q0.16 -0.26 0.19 0.03Z'), ink());
    head(canvas, -0.05, -0.33, 0.115);
    // The muzzle, which sticks out to the left of the head.
    canvas.drawOval({ x: -0.2, y: -0.31, width: 0.15, height: 0.09 }, ink());
    canvas.drawPath(shape('M0.0 -0.43 Q0.11 -0.42 0.1 -0.24 Q0.04 -0.22 0.02 -0.3Z'), fill('#74431F', 1, 0.009));
  },
  // has finished the chapter, or nearly
  (canvas) => {
    // Stretches a figure that lies low: the top of the head goes from -0.295 to about -0.395. All
    // numbers below are before the stretching, and the scale stays on the canvas until the caller
    // restores it.
    canvas.scale(1.02, 1.34);
    canvas.drawPath(shape('M-0.22 0.03 L-0.19 -0.06 L0.33 -0.06 L0.35 0.03Z'), fill('#5C3218', 1, 0.007));
    canvas.drawPath(shape('M-0.32 0.03 Q-0.35 -0.2 -0.2 -0.24 Q-0.07 -0.24 -0.02 -0.08 L0.06 -0.02 L0.0 0.03Z'), ink());
    canvas.drawCircle(0.1, -0.17, 0.125, ink());
    canvas.drawPath(
      shape('M0.02 -0.27 Q0.1 -0.47 0.27 -0.33 Q0.35 -0.24 0.35 -0.13 L0.29 -0.2 Q0.24 -0.24 0.2 -0.21 Q0.14 -0.3 0.02 -0.27Z'),
      ink(),
    );
    canvas.drawCircle(0.35, -0.1, 0.036, ink());
  },
];

/**
 * Numbers 10 to 21. The sleeper moves no arm, but an empty entry has to hold the place, or candle
 * and flame would slip.
 */
const REST: readonly ((canvas: SkCanvas) => void)[] = [
  (canvas) => {
    // Shoulder, elbow, hand. From the shoulder at -0.14, -0.33 the hand comes to -0.12, -0.45.
    curve(canvas, 'M0 0 L-0.13 0.08 L0.02 -0.12', 0.062);
    // The brush starts at that hand and ends at 0.01, -0.49, which is inside the head.
    curve(canvas, 'M0 -0.125 L0.15 -0.16', 0.024);
  },
  (canvas) => {
    curve(canvas, 'M0 0 L0.1 0.16 L0.2 0.02', 0.066);
    // The sock hangs from where the hand ends, at 0.2, 0.02, and so swings with the arm.
    canvas.drawPath(shape('M0.16 0.02 L0.25 0.02 L0.25 0.16 L0.34 0.19 Q0.34 0.25 0.26 0.24 L0.17 0.22Z'), ink());
  },
  (canvas) => curve(canvas, 'M0 0.14 Q0.17 0.14 0.13 -0.02 Q0.1 -0.13 0.17 -0.18', 0.042),
  (canvas) => canvas.drawPath(shape('M0 0 Q-0.08 0.16 0.12 0.16 L0.3 0.14'), line('#7A4822', 0.068, 1, 0.007)),
  (canvas) => curve(canvas, 'M0 0 L0.13 -0.1', 0.055),
  (canvas) => canvas.drawPath(shape('M0 0 Q-0.05 0.14 0.13 0.16'), line('#7A4822', 0.062, 1, 0.007)),
  (canvas) => {
    curve(canvas, 'M0 0 L0.05 0.1 L0.13 0.07', 0.055);
    canvas.drawPath(shape('M0.09 0 L0.2 0 L0.19 0.11 L0.1 0.11Z'), ink());
    // The spout ends at 0.32, -0.32 in the window, just above the stem on the right.
    curve(canvas, 'M0.19 0.08 L0.26 0.01', 0.024);
  },
  (canvas) => {
    curve(canvas, 'M0 0 L0.06 0.14 L-0.07 0.16', 0.055);
    // The bow. With the shoulder added it runs from -0.23, -0.18 to 0.17, -0.14 and crosses the
    // cello near its waist.
    curve(canvas, 'M-0.36 0.13 L0.04 0.17', 0.016);
  },
  (canvas) => canvas.drawPath(shape('M0 0 Q0.13 0.0 0.16 -0.14'), line('#7A4822', 0.055, 1, 0.007)),
  () => {},
  // a candle on the sill, and its flame, whose wick is at 0, 0
  (canvas) => {
    // The dish comes first, as the candle stands in it.
    canvas.drawOval({ x: -0.17, y: -0.05, width: 0.34, height: 0.09 }, fill('#B9793A'));
    canvas.drawRRect(
      { rect: { x: -0.06, y: -0.26, width: 0.12, height: 0.25 }, rx: 0.025, ry: 0.025 },
      across(
        [-0.06, 0],
        [0.06, 0],
        [
          [0, '#FFF4D6'],
          [0.5, '#F3DDB0'],
          [1, '#B98C5E'],
        ],
      ),
    );
    canvas.drawLine(0, -0.26, 0.004, -0.3, line('#3A261C', 0.014));
  },
  (canvas) => {
    // The gradient runs upwards from the wick: a bluish foot that lets some light through, then
    // orange, brightest halfway.
    canvas.drawPath(
      shape('M0 0.02 C0.075 0 0.08 -0.1 0 -0.27 C-0.08 -0.1 -0.075 0 0 0.02Z'),
      across(
        [0, 0.02],
        [0, -0.27],
        [
          [0, '#6E8BE0', 0.75],
          [0.14, '#FFB74E'],
          [0.5, '#FFE08A'],
          [1, '#FFB347'],
        ],
      ),
    );
    // A pale core on top, 0.16 high within a flame of 0.27.
    canvas.drawPath(shape('M0 0 C0.04 -0.02 0.04 -0.08 0 -0.16 C-0.04 -0.08 -0.04 -0.02 0 0Z'), fill('#FFFBE6', 0.95, 0.008));
  },
];

/** The same people look the other way on a second picture. */
export const drawPerson = (mirrored: boolean) => (canvas: SkCanvas, kind: number) => {
  // Comes before the drawing, as it does not change what is already there. An arm is mirrored
  // around its own shoulder, so the x of that shoulder has to change its sign as well.
  if (mirrored) canvas.scale(-1, 1);
  // Numbers from 10 on find no body and go to the other list: 13 is entry 3, the arm of body 3.
  // Beyond 21 there is nothing to call, and it throws.
  (BODIES[kind] ?? REST[kind - ARMS])(canvas);
};
