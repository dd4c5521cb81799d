import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, evenly, fill, line, lit, oval, shape } from '@/kit/canvas/brush';
import { newSprites } from '@/kit/canvas/sprites';
import { paintStill } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';

/** Sits on a leaf, looks to the left, and is half of glass. */
export const paintShrimp = () =>
  paintStill(
    [-34, -26, 72, 48],
    (canvas) => {
      canvas.drawPath(shape('M-20 -6 C-30 -14 -32 -20 -28 -25 M-19 -7 C-34 -12 -34 -8 -33 -2'), line('#E8836A', 0.9, 0.9));
      for (let n = 0; n < 5; n++) canvas.drawPath(shape(`M${-11 + 5 * n} 3 q-2 5 ${-3 + n} 9`), line('#D9694F', 1.1, 0.8));
      canvas.drawPath(shape('M20 8 L33 4 L31 12 L34 18 L22 13Z'), across([20, 4], [34, 18], evenly(['#F6A58C', '#D9573E'])));
      const body = shape('M-22 -5 C-16 -14 2 -18 13 -11 C22 -5 25 5 23 13 C18 14 15 8 11 4 C3 7 -13 6 -22 -5Z');
      canvas.drawPath(body, across([-10, -16], [8, 12], evenly(['#FFD9C6', '#F29478', '#D65A44'])));
      canvas.drawPath(shape('M-5 -14 Q-1 -4 -4 5 M3 -14 Q7 -4 4 5 M11 -11 Q13 -3 10 3 M18 -4 Q17 1 14 5'), line('#FFF3EA', 1.5, 0.75));
      canvas.drawPath(shape('M-15 -10 C-6 -15 4 -16 10 -12'), line('#FFFFFF', 1.8, 0.7, 0.5));
      canvas.drawCircle(-17, -7.5, 2.6, fill('#20161C'));
      canvas.drawCircle(-17.8, -8.3, 0.8, fill('#FFFFFF'));
    },
    2,
  );

export const paintCrab = () =>
  paintStill(
    [-30, -22, 60, 40],
    (canvas) => {
      for (const side of [-1, 1])
        for (let n = 0; n < 3; n++)
          canvas.drawPath(shape(`M${side * 12} ${2 + 2 * n} q${side * 8} ${-3 + n} ${side * (11 - n)} ${6 + n}`), line('#B8452F', 2.4));
      for (const side of [-1, 1]) canvas.drawPath(shape(`M${side * 5} -8 v-7`), line('#C9563C', 2));
      canvas.drawOval(oval(0, 0, 17, 11), lit(0, 0, 17, ['#FFB08A', '#E8643F', '#A83A26']));
      canvas.drawPath(shape('M-5 4 Q0 7 5 4'), line('#7C2A1E', 1.3));
      for (const side of [-1, 1]) {
        canvas.drawCircle(side * 5, -16, 3.6, fill('#FFF8EC'));
        canvas.drawCircle(side * 5 - 0.5, -15.6, 1.9, fill('#20161C'));
      }
    },
    2,
  );

/** Its arm begins at (0, 0). */
export const paintClaw = () =>
  paintStill(
    [-8, -24, 24, 28],
    (canvas) => {
      canvas.drawPath(shape('M0 0 Q8 -3 6 -10'), line('#C9563C', 3.4));
      canvas.drawPath(
        shape('M1 -9 C-3 -18 2 -23 6 -22 L6 -15 L10 -22 C15 -19 13 -10 7 -8Z'),
        lit(6, -15, 9, ['#FFB08A', '#E8643F', '#A83A26']),
      );
    },
    2,
  );

/** Sits on the rim and is only here for the view. */
export const paintFrog = () =>
  paintStill(
    [-34, -46, 68, 62],
    (canvas) => {
      const skin = ['#C9EB8A', '#7CBF4E', '#3E8440'];
      canvas.drawOval(oval(3, 7, 27, 6), fill('#0E4A4E', 0.25, 3));
      for (const side of [-1, 1]) {
        canvas.drawOval(oval(side * 20, -2, 10, 9), lit(side * 20, -2, 10, skin));
        canvas.drawPath(
          shape(`M${side * 12} 4 l${side * 2} 8 M${side * 14} 4 l${side * 7} 6 M${side * 15} 3 l${side * 12} 4`),
          line('#5FA348', 3.2),
        );
      }
      canvas.drawOval(oval(0, -8, 20, 15), lit(0, -8, 20, skin));
      canvas.drawOval(oval(0, -2, 12, 8), fill('#F3F6CF', 0.85, 1));
      canvas.drawOval(oval(0, -22, 18, 12), lit(0, -22, 18, skin));
      canvas.drawPath(shape('M-12 -19 Q0 -11 12 -19'), line('#2F6B38', 1.5));
      for (const side of [-1, 1]) {
        canvas.drawCircle(side * 10, -32, 6.6, lit(side * 10, -32, 6.6, skin));
        canvas.drawCircle(side * 10, -32.5, 4.4, fill('#FFF6D0'));
        canvas.drawOval(oval(side * 10 - 0.6, -32, 2.8, 2.2), fill('#1C1A20'));
        canvas.drawCircle(side * 10 - 1.8, -33.6, 0.9, fill('#FFFFFF'));
      }
    },
    2,
  );

/** The grey cat behind the bowl: round glass makes a great deal of her. */
export const paintCat = () =>
  paintStill(
    [-110, -110, 220, 190],
    (canvas) => {
      const fur = across([-70, -80], [70, 60], evenly(['#C9D0DA', '#98A2B2', '#6E798C']));
      for (const side of [-1, 1]) {
        canvas.drawPath(shape(`M${side * 30} -52 Q${side * 62} -104 ${side * 82} -100 Q${side * 96} -62 ${side * 78} -18Z`), fur);
        canvas.drawPath(
          shape(`M${side * 50} -58 Q${side * 66} -86 ${side * 76} -84 Q${side * 82} -60 ${side * 74} -38Z`),
          fill('#EFB4B4', 0.8, 2),
        );
      }
      canvas.drawOval(oval(0, 0, 92, 66), fur);
      canvas.drawPath(
        shape('M0 -64 v22 M-16 -63 l4 18 M16 -63 l-4 18 M-90 0 l20 2 M-88 14 l20 -2 M90 0 l-20 2 M88 14 l-20 -2'),
        line('#5B6578', 6, 0.7, 1),
      );
      for (const side of [-1, 1]) {
        canvas.drawOval(oval(side * 38, -8, 25, 24), fill('#2B3340'));
        canvas.drawOval(oval(side * 38, -8, 23, 22), lit(side * 38, -8, 23, ['#EFF6A8', '#A8CF5A', '#5E8F3A']));
        canvas.drawOval(oval(side * 36, -7, 9, 18), fill('#12141C'));
        canvas.drawCircle(side * 38 - 10, -17, 5, fill('#FFFFFF', 0.95));
        canvas.drawOval(oval(side * 13, 30, 18, 14), fill('#E9EDF2', 0.9, 1));
        canvas.drawPath(shape(`M${side * 24} 30 l${side * 60} -8 M${side * 24} 35 l${side * 58} 6`), line('#FFFFFF', 1.4, 0.8));
      }
      canvas.drawPath(shape('M-8 15 H8 Q6 24 0 24 Q-6 24 -8 15Z'), fill('#E88E92'));
      canvas.drawPath(shape('M0 24 v5 q-2 8 -12 6 M0 29 q2 8 12 6'), line('#4A5364', 2.2));
    },
    1,
  );

/** What is lost in sand: a marble, a coin, a button, a die, a ring, a key. */
const THINGS: readonly ((canvas: SkCanvas) => void)[] = [
  (canvas) => {
    canvas.drawCircle(0, 0, 11, lit(0, 0, 11, ['#E8FBFF', '#58B7D6', '#1D5E8C']));
    canvas.drawPath(shape('M-8 4 C-3 -8 4 6 8 -5'), line('#FFD04F', 3.4, 0.9));
    canvas.drawCircle(-4, -5, 2.4, fill('#FFFFFF', 0.95));
  },
  (canvas) => {
    canvas.drawOval(oval(0, 1.5, 13, 9), fill('#8E6420'));
    canvas.drawOval(oval(0, 0, 13, 9), lit(0, 0, 13, ['#FFF2B0', '#EDBB45', '#B07A22']));
    canvas.drawOval(oval(0, 0, 9.4, 6.2), line('#A56F1E', 1.2, 0.8));
    canvas.drawPath(shape('M-3 1 q3 -5 6 0 q-3 3 -6 0'), fill('#A56F1E', 0.8));
  },
  (canvas) => {
    canvas.drawOval(oval(0, 1.5, 12, 8.5), fill('#7C2233'));
    canvas.drawOval(oval(0, 0, 12, 8.5), lit(0, 0, 12, ['#FFB6BE', '#DE4F64', '#A12C42']));
    for (const [x, y] of [
      [-3, -1.6],
      [3, -1.6],
      [-3, 2],
      [3, 2],
    ])
      canvas.drawOval(oval(x, y, 1.5, 1.1), fill('#5A1424'));
  },
  (canvas) => {
    canvas.drawPath(shape('M-9 -5 L1 -10 L10 -5 L10 6 L0 11 L-9 6Z'), fill('#FFF9EA'));
    canvas.drawPath(shape('M0 0 L10 -5 L10 6 L0 11Z'), fill('#C9C2B2'));
    for (const [x, y] of [
      [0, -5],
      [-6, 0],
      [-3, 5],
      [5, 3],
    ])
      canvas.drawOval(oval(x, y, 1.6, 1.4), fill('#2A2A38'));
  },
  (canvas) => {
    canvas.drawOval(oval(0, 3, 10, 7), line('#B98423', 3.4));
    canvas.drawOval(oval(-0.5, 2.3, 10, 7), line('#FFE08A', 1.6));
    canvas.drawPath(shape('M-5 -6 L0 -11 L6 -6 L0 0Z'), across([-5, -11], [6, 0], evenly(['#D6FFF0', '#3CC79C', '#12745C'])));
  },
  (canvas) => {
    canvas.drawCircle(-8, 0, 5, line('#B98423', 3.2));
    canvas.drawPath(shape('M-3 0 H13 M8 0 v5 M12 0 v4'), line('#B98423', 3.2));
    canvas.drawPath(shape('M-3 -0.8 H13'), line('#FFE9A8', 1.2));
  },
];

/** All that is small and comes often: air, clean sand, dirt, a hard spot, a small fish to the right and to the left, and lost things. */
export const KINDS = { air: 0, sand: 1, dirt: 2, spot: 3, right: 4, left: 5, thing: 6 } as const;

export const newBits = () =>
  newSprites(KINDS.thing + THINGS.length, [-16, -16, 32, 32], 130, (canvas, kind) => {
    if (kind === KINDS.air) {
      const air = around([0, 0], 14, [
        [0, '#FFFFFF', 0.1],
        [0.7, '#FFFFFF', 0.16],
        [0.92, '#FFFFFF', 0.8],
        [1, '#FFFFFF', 0.4],
      ]);
      canvas.drawCircle(0, 0, 14, air);
      canvas.drawCircle(-5, -5, 3, fill('#FFFFFF', 0.95));
    } else if (kind === KINDS.sand) canvas.drawCircle(0, 0, 12, lit(0, 0, 12, ['#FFF6DC', '#E3C98E', '#A98850']));
    else if (kind === KINDS.dirt) canvas.drawCircle(0, 0, 12, lit(0, 0, 12, ['#8C8446', '#5E5A2A', '#3A3A1A']));
    else if (kind === KINDS.spot) {
      // a cushion of short hairs
      for (let n = 89; n >= 0; n--) {
        const [turn, far] = [2.4 * n, 1.25 * Math.sqrt(n)];
        const [x, y] = [far * Math.cos(turn), far * Math.sin(turn)];
        const ink = ['#8DBB52', '#5B9238', '#37702C', '#24512A'][
          Math.min(3, Math.max(0, Math.floor(1 + 0.12 * (x + y) + 1.2 * hash01(n))))
        ];
        canvas.drawPath(shape(`M${x} ${y} l${0.24 * x + 0.8} ${0.24 * y - 1.6}`), line(ink, 2.3, 0.92));
      }
    } else if (kind === KINDS.right || kind === KINDS.left) {
      if (kind === KINDS.left) canvas.scale(-1, 1);
      canvas.drawPath(shape('M-8 0 L-15 -5 L-13 0 L-15 5Z'), fill('#F0524A', 0.8));
      canvas.drawPath(
        shape('M13 0 C8 -6 -4 -6 -9 0 C-4 6 8 6 13 0Z'),
        across([0, -5], [0, 5], evenly(['#2A5C8C', '#7FE6F2', '#F0524A', '#FFD6C8'])),
      );
      canvas.drawPath(shape('M9 -2 C3 -3 -3 -2.4 -8 -0.6'), line('#D6FFFF', 1.5, 0.95));
      canvas.drawCircle(8.6, -1, 1.7, fill('#15151F'));
    } else THINGS[kind - KINDS.thing](canvas);
  });

/** A dark face with whiskers, as much of it as one sees in a jar. */
export const paintEyes = (open: boolean) =>
  paintStill([-20, -14, 40, 28], (canvas) => {
    canvas.drawOval(oval(0, 3, 12, 9), around([-3, 0], 14, evenly(['#6C5A6E', '#43384E', '#2A2434'])));
    canvas.drawPath(shape('M-7 7 C-13 8 -15 11 -18 9 M7 7 C13 8 15 11 18 9 M-4 9 Q0 11 4 9'), line('#8D7A90', 1.1));
    for (const side of [-1, 1]) {
      if (open) {
        canvas.drawCircle(5 * side, 0, 3.6, fill('#FFF6D8'));
        canvas.drawCircle(5 * side + 0.5, 0.4, 2, fill('#18121E'));
        canvas.drawCircle(5 * side - 0.3, -0.6, 0.7, fill('#FFFFFF'));
      } else canvas.drawPath(shape(`M${5 * side - 3} 0 q3 2.4 6 0`), line('#1E1726', 1.3));
    }
  });

/** A wide tube of clear plastic with a bell at (0, 0); it goes up and out of the bowl. */
export const paintPipe = () =>
  paintStill([-30, -400, 340, 414], (canvas) => {
    const bell = 'M-24 6 C-24 -22 -13 -34 -13 -56 V-262 H13 V-56 C13 -34 24 -22 24 6Z';
    canvas.drawPath(shape('M0 -262 C0 -330 40 -372 110 -380 S250 -374 330 -392'), line('#C99A22', 15));
    canvas.drawPath(shape('M-1 -262 C-1 -331 39 -374 110 -382 S250 -376 330 -394'), line('#F4CF4A', 11));
    canvas.drawPath(shape('M-4 -266 C-4 -334 37 -377 109 -385 S250 -379 330 -397'), line('#FFF0AE', 2.4, 0.9));
    canvas.drawPath(
      shape(bell),
      across(
        [-20, 0],
        [20, 0],
        [
          [0, '#FFFFFF', 0.62],
          [0.2, '#E8FFFF', 0.16],
          [0.7, '#BCE8EA', 0.14],
          [1, '#4E9AA2', 0.5],
        ],
      ),
    );
    canvas.drawPath(shape('M-8 -254 V-58 C-8 -34 -18 -20 -18 0'), line('#FFFFFF', 3, 0.8, 0.5));
    canvas.drawPath(shape(bell), line('#2F8790', 1.2, 0.55));
    canvas.drawOval(oval(0, 6, 24, 6), line('#2F8790', 1.4, 0.6));
    canvas.drawRRect(
      Skia.RRectXY(Skia.XYWHRect(-16, -270, 32, 15), 5, 5),
      across([-16, 0], [16, 0], evenly(['#FFFFFF', '#E3F0EE', '#8FB9B8'])),
    );
  });
