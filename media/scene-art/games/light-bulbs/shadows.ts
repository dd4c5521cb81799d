import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { SHADOWS, SHAPES } from '@/engine/games/light-bulbs/looks';
import { fill, line, newPaint, oval, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { clamp } from '@/kit/numbers/random';
import { greyImage } from '../../pixels';

const INK = fill('#000000');
const HOLE = newPaint(BlendMode.Clear);
const body = (canvas: SkCanvas, svg: string) => canvas.drawPath(shape(svg), INK);
const hole = (canvas: SkCanvas, svg: string) => canvas.drawPath(shape(svg), HOLE);
const rod = (canvas: SkCanvas, svg: string, wide: number) => canvas.drawPath(shape(svg), line('#000000', wide));
const egg = (canvas: SkCanvas, x: number, y: number, rx: number, ry = rx) => canvas.drawOval(oval(x, y, rx, ry), INK);
const gap = (canvas: SkCanvas, x: number, y: number, rx: number, ry = rx) => canvas.drawOval(oval(x, y, rx, ry), HOLE);

/** Each stands on the shelf, whose upper edge is at 0, and is as wide as what throws it. */
export const DRAWN: Record<Exclude<(typeof SHADOWS)[number], 'things'>, (canvas: SkCanvas) => void> = {
  ship(canvas) {
    body(canvas, 'M-112 -52 L-94 -50 L-92 -42 L70 -42 Q96 -44 122 -60 Q112 -18 78 0 L-84 0 Q-108 -18 -112 -52Z');
    rod(canvas, 'M112 -54 L142 -74', 4);
    for (const [x, high, wide] of [
      [-62, 148, 25],
      [0, 178, 31],
      [60, 152, 25],
    ]) {
      rod(canvas, `M${x} -40 V${-high}`, 4);
      const mid = -46 - 0.52 * (high - 46);
      for (const [low, up, half] of [
        [-52, mid + 2, wide],
        [mid - 3, 10 - high, 0.78 * wide],
      ])
        body(
          canvas,
          `M${x - half} ${low} Q${x + 0.1 * half} ${low - 9} ${x + half} ${low} Q${x + half + 13} ${(low + up) / 2} ${x + 0.86 * half} ${up} H${x - 0.86 * half} Q${x - half + 13} ${(low + up) / 2} ${x - half} ${low}Z`,
        );
      body(canvas, `M${x} ${-high - 2} q10 -7 24 -1 q-7 4 -24 9Z`);
    }
    body(canvas, 'M62 -146 L128 -62 L72 -58Z');
    for (let x = -70; x < 80; x += 24) gap(canvas, x, -27, 3.6);
  },
  dragon(canvas) {
    body(
      canvas,
      'M-60 -38 Q-50 -82 -6 -76 Q24 -72 34 -92 Q40 -128 70 -140 L64 -158 L80 -146 L84 -160 L92 -143 Q116 -138 132 -122 Q134 -114 122 -113 L98 -116 Q82 -112 76 -92 Q72 -46 38 -30 Q0 -14 -34 -20Z',
    );
    body(canvas, 'M-48 -56 Q-96 -62 -104 -28 Q-108 -2 -76 -2 Q-52 -4 -50 -16 Q-62 -12 -74 -16 Q-88 -22 -80 -32 Q-68 -40 -40 -24Z');
    body(canvas, 'M-58 -3 L-34 -18 L-36 -8 L-20 -4 Z');
    body(canvas, 'M12 -72 Q-4 -128 -48 -176 Q-52 -150 -72 -146 Q-66 -128 -88 -116 Q-74 -104 -82 -86 Q-46 -96 -22 -70Z');
    body(canvas, 'M20 -76 Q16 -128 -10 -182 Q6 -172 22 -158 Q40 -140 40 -112Z');
    rod(canvas, 'M-18 -30 L-20 -5 L-8 -5 M28 -34 L34 -5 L47 -5', 12);
    for (const [x, y] of [
      [-34, -82],
      [-14, -84],
      [50, -128],
      [38, -108],
    ])
      body(canvas, `M${x - 8} ${y + 10} L${x - 3} ${y - 7} L${x + 8} ${y + 9}Z`);
    gap(canvas, 98, -129, 3.4);
  },
  hut(canvas) {
    body(canvas, 'M-146 0 L-112 -42 L-98 -36 L-62 -94 L-48 -88 L-30 -110 L34 -110 L52 -84 L66 -90 L96 -44 L110 -48 L146 0Z');
    body(canvas, 'M-26 -106 V-138 H-36 L2 -172 L40 -138 H30 V-106Z');
    body(canvas, 'M14 -150 V-178 H25 V-150Z');
    rod(canvas, 'M20 -186 q-7 -7 1 -12 q8 -4 2 -9', 4.5);
    hole(canvas, 'M-12 -133 h11 v12 h-11Z M8 -133 h11 v23 h-11Z');
    for (const [x, y, high] of [
      [-84, -56, 52],
      [-108, -36, 40],
      [82, -60, 50],
      [106, -42, 42],
      [60, -84, 36],
    ]) {
      for (const k of [0, 0.27, 0.54]) {
        const half = 0.3 * high * (1 - 0.8 * k);
        body(canvas, `M${x - half} ${y - k * high} L${x} ${y - (k + 0.46) * high} L${x + half} ${y - k * high}Z`);
      }
      rod(canvas, `M${x} ${y} v10`, 4);
    }
  },
  whale(canvas) {
    body(
      canvas,
      'M-118 -56 Q-112 -104 -54 -104 Q18 -104 62 -58 Q84 -40 96 -64 Q100 -84 84 -92 Q68 -102 66 -120 Q92 -120 106 -98 Q116 -122 142 -126 Q144 -104 126 -92 Q116 -84 116 -62 Q112 -10 42 -2 L-76 -2 Q-116 -12 -118 -56Z',
    );
    hole(canvas, 'M-118 -38 Q-84 -20 -52 -34 Q-84 -14 -118 -34Z');
    gap(canvas, -62, -56, 4.4);
    rod(canvas, 'M-60 -108 Q-60 -140 -84 -142 Q-98 -140 -98 -126 M-58 -108 Q-58 -146 -34 -146 Q-20 -142 -20 -128', 6);
    for (const [x, y, r] of [
      [-98, -112, 4.5],
      [-20, -114, 4.5],
      [-60, -158, 5],
      [-76, -168, 3.4],
      [-42, -166, 3.6],
    ])
      egg(canvas, x, y, r, 1.3 * r);
    hole(canvas, 'M-20 -30 Q0 -34 14 -14 Q-6 -10 -20 -30Z');
  },
  swan(canvas) {
    body(canvas, 'M-96 -74 Q-78 -52 -42 -62 Q-2 -92 46 -66 Q70 -52 78 -34 Q74 -4 20 -2 H-30 Q-86 -4 -96 -74Z');
    rod(canvas, 'M58 -36 Q88 -62 62 -102 Q46 -132 66 -150 Q80 -158 90 -148', 15);
    egg(canvas, 84, -148, 14, 11);
    body(canvas, 'M92 -156 Q112 -146 124 -132 Q104 -134 88 -138Z');
    body(canvas, 'M-70 -56 Q-62 -106 -18 -112 Q-30 -102 -20 -100 Q4 -104 18 -96 Q10 -88 24 -84 Q44 -78 44 -60Z');
    gap(canvas, 88, -150, 2.8);
    hole(canvas, 'M-56 -48 Q-14 -26 38 -46 Q-10 -18 -56 -48Z');
  },
  castle(canvas) {
    body(canvas, 'M-108 0 V-78 H-74 V-62 H-40 V-104 H40 V-62 H74 V-78 H108 V0Z');
    for (const [x, y, half, high] of [
      [-91, -78, 25, 48],
      [91, -78, 25, 48],
      [0, -138, 24, 54],
    ]) {
      body(canvas, `M${x - half} ${y} L${x} ${y - high} L${x + half} ${y}Z`);
      rod(canvas, `M${x} ${y - high + 4} v-14`, 3);
      body(canvas, `M${x} ${y - high - 11} l18 5 l-18 6Z`);
    }
    body(canvas, 'M-17 -100 V-140 H17 V-100Z');
    for (let x = -38; x < 38; x += 17) body(canvas, `M${x} -102 v-11 h9 v11Z`);
    for (const x of [-70, -55, 46, 61]) body(canvas, `M${x} -60 v-10 h9 v10Z`);
    hole(
      canvas,
      'M-16 1 V-30 Q0 -52 16 -30 V1Z M-96 -62 q5 -9 10 0 v14 h-10Z M86 -62 q5 -9 10 0 v14 h-10Z M-5 -126 q5 -9 10 0 v12 h-10Z M-30 -84 h8 v13 h-8Z M22 -84 h8 v13 h-8Z',
    );
  },
  elephant(canvas) {
    body(
      canvas,
      'M-96 0 V-62 Q-98 -122 -34 -122 Q-4 -124 18 -112 Q34 -138 62 -132 Q92 -124 92 -90 Q94 -50 104 -38 Q116 -28 118 -52 L130 -52 Q134 -12 108 -14 Q80 -16 74 -56 Q62 -46 48 -48 V0 H18 V-40 Q-20 -32 -60 -42 V0Z',
    );
    rod(canvas, 'M-92 -92 Q-116 -82 -110 -52', 5);
    egg(canvas, -110, -48, 5, 8);
    hole(canvas, 'M22 -108 Q4 -78 26 -56 Q46 -50 52 -74 Q54 -78 50 -76 Q42 -58 28 -64 Q14 -78 26 -106Z');
    gap(canvas, 72, -100, 3.4);
    body(canvas, 'M64 -62 Q84 -42 104 -54 Q92 -32 68 -44Z');
  },
  lighthouse(canvas) {
    body(canvas, 'M-130 0 Q-112 -34 -78 -26 Q-58 -54 -18 -44 Q34 -52 58 -28 Q104 -34 132 0Z');
    body(canvas, 'M-30 -36 L-17 -138 H17 L30 -36Z M-24 -138 H24 V-145 H-24Z M-14 -143 V-164 H14 V-143Z M-20 -163 L0 -186 L20 -163Z');
    hole(canvas, 'M-9 -160 H9 V-146 H-9Z M-5 -118 h9 v12 h-9Z M-4 -84 h9 v12 h-9Z');
    rod(canvas, 'M-104 -142 q10 -12 18 0 q8 -12 18 0 M-76 -168 q8 -9 14 0 q6 -9 14 0 M74 -150 q9 -11 17 0 q8 -11 17 0', 4.5);
    body(canvas, 'M50 -24 V-52 L68 -66 L86 -52 V-24Z');
  },
  hare(canvas) {
    egg(canvas, -26, -44, 58, 45);
    egg(canvas, 14, -56, 36, 44);
    egg(canvas, 48, -98, 31, 26);
    egg(canvas, 66, -92, 18, 15);
    body(canvas, 'M34 -112 Q-2 -150 2 -188 Q34 -182 50 -118Z M46 -118 Q34 -168 56 -200 Q78 -168 64 -114Z');
    egg(canvas, -86, -42, 17, 16);
    body(canvas, 'M-66 0 Q-70 -18 -34 -18 L10 -12 Q22 -2 14 0Z M22 -40 L30 -10 Q54 -12 54 0 H16 L6 -34Z');
    gap(canvas, 60, -104, 3.8);
    hole(canvas, 'M-58 -20 Q-62 -62 -18 -62 Q-50 -54 -52 -20Z');
  },
  train(canvas) {
    body(
      canvas,
      'M-14 -26 V-82 H86 Q96 -80 96 -54 V-26Z M-46 -26 V-118 H-54 V-126 H4 V-118 H-6 V-26Z M62 -80 L58 -116 H82 L78 -80Z M94 -26 L118 -4 H86Z M20 -80 q10 -20 20 0Z',
    );
    body(canvas, 'M-136 -26 V-72 H-62 V-26Z M-128 -70 q14 -24 30 -8 q18 -14 28 8Z');
    hole(canvas, 'M-36 -108 H-14 V-86 H-36Z');
    rod(canvas, 'M-140 -24 H96', 5);
    for (const [x, r] of [
      [-116, 13],
      [-82, 13],
      [-26, 20],
      [22, 20],
      [68, 14],
    ]) {
      egg(canvas, x, -r, r);
      gap(canvas, x, -r, 0.34 * r);
    }
    for (const [x, y, r] of [
      [62, -134, 12],
      [44, -152, 15],
      [18, -166, 17],
      [-14, -176, 14],
      [-42, -182, 9],
    ])
      egg(canvas, x, y, 1.2 * r, r);
  },
  owl(canvas) {
    rod(canvas, 'M-128 -34 Q-40 -46 128 -28 M70 -32 Q96 -54 108 -52 M-84 -38 Q-104 -62 -122 -60', 9);
    body(canvas, 'M100 -50 q14 -16 30 -8 q-8 16 -30 8Z M-118 -58 q-14 -14 -28 -6 q8 14 28 6Z');
    body(
      canvas,
      'M-44 -140 Q-50 -168 -46 -184 Q-30 -170 -16 -170 H16 Q30 -170 46 -184 Q50 -168 44 -140 Q62 -84 34 -46 Q24 -34 22 -12 L0 -24 L-22 -12 Q-24 -34 -34 -46 Q-62 -84 -44 -140Z',
    );
    gap(canvas, -19, -142, 15);
    gap(canvas, 19, -142, 15);
    egg(canvas, -17, -141, 7);
    egg(canvas, 17, -141, 7);
    hole(canvas, 'M-5 -130 L5 -130 L0 -118Z');
    for (const [x, y] of [
      [-16, -98],
      [0, -98],
      [16, -98],
      [-8, -82],
      [8, -82],
      [0, -66],
    ])
      hole(canvas, `M${x - 6} ${y} q6 9 12 0 q-6 4 -12 0Z`);
  },
  balloon(canvas) {
    body(canvas, 'M0 -200 Q68 -196 66 -134 Q62 -96 18 -66 H-18 Q-62 -96 -66 -134 Q-68 -196 0 -200Z');
    hole(canvas, 'M-32 -190 Q-46 -140 -12 -66 L-8 -66 Q-38 -140 -26 -192Z M32 -190 Q46 -140 12 -66 L8 -66 Q38 -140 26 -192Z');
    rod(canvas, 'M-16 -66 L-12 -40 M16 -66 L12 -40', 2.6);
    body(canvas, 'M-16 -42 H16 L12 -16 H-12Z');
    egg(canvas, -4, -48, 5);
    body(canvas, 'M-140 0 Q-120 -26 -92 -16 Q-70 -40 -44 -14 Q-20 -22 -8 0Z M18 0 Q34 -20 58 -12 Q84 -36 108 -14 Q130 -16 138 0Z');
    rod(canvas, 'M84 -128 q8 -10 16 0 q7 -10 15 0 M-118 -104 q8 -10 16 0 q7 -10 15 0', 4.5);
  },
  windmill(canvas) {
    body(canvas, 'M-146 0 Q-70 -26 0 -22 Q80 -26 146 0Z M-26 -18 L-16 -112 Q0 -136 16 -112 L26 -18Z');
    hole(canvas, 'M-8 -22 v-20 q8 -11 16 0 v20Z M-5 -80 h10 v13 h-10Z');
    for (const turn of [22, 112, 202, 292]) {
      canvas.save();
      canvas.translate(0, -112);
      canvas.rotate(turn, 0, 0);
      rod(canvas, 'M0 0 V-80', 4);
      body(canvas, 'M3 -18 H22 L18 -80 H3Z');
      for (const y of [-30, -43, -56, -69]) hole(canvas, `M6 ${y} h12 v7 h-12Z`);
      canvas.restore();
    }
    egg(canvas, 0, -112, 8);
    for (const [x, r] of [
      [-104, 17],
      [-80, 13],
      [92, 15],
    ]) {
      egg(canvas, x, -30 - r, r, 1.2 * r);
      rod(canvas, `M${x} -34 V-8`, 5);
    }
  },
  snail(canvas) {
    body(canvas, 'M-122 0 Q-92 -22 -60 -22 H40 Q66 -26 72 -58 Q76 -86 96 -84 Q116 -80 112 -50 Q106 -8 66 0Z');
    rod(canvas, 'M92 -78 L84 -112 M104 -76 L118 -106', 5);
    egg(canvas, 84, -114, 6);
    egg(canvas, 119, -109, 6);
    egg(canvas, -14, -76, 62, 58);
    const wind = Array.from({ length: 60 }, (_, n) => {
      const [way, far] = [0.24 * n + 1, 44 - 0.66 * n];
      return `${n ? 'L' : 'M'}${(-12 + far * Math.cos(way)).toFixed(1)} ${(-76 + 0.94 * far * Math.sin(way)).toFixed(1)}`;
    });
    const cut = line('#000000', 4.6);
    cut.setBlendMode(BlendMode.Clear);
    canvas.drawPath(shape(wind.join(' ')), cut);
    hole(canvas, 'M96 -44 q8 5 14 -2 l-1 4 q-7 6 -13 -2Z');
  },
  giraffe(canvas) {
    body(
      canvas,
      'M-70 -92 Q-60 -110 -20 -106 Q14 -106 26 -126 L50 -178 Q52 -196 70 -196 L112 -176 Q118 -166 106 -164 L78 -162 Q66 -120 46 -82 Q40 -68 38 -54 L40 0 H28 L22 -52 L14 0 H2 L4 -58 Q-24 -50 -44 -58 L-40 0 H-52 L-58 -50 L-66 0 H-78 L-74 -58 Q-78 -78 -70 -92Z',
    );
    rod(canvas, 'M64 -194 L60 -208 M74 -194 L74 -208 M-70 -90 Q-90 -78 -86 -52', 4.4);
    egg(canvas, -86, -48, 5, 8);
    gap(canvas, 78, -181, 3.2);
    for (const [x, y, r] of [
      [-52, -84, 8],
      [-30, -90, 9],
      [-8, -86, 9],
      [14, -88, 8],
      [30, -108, 7],
      [40, -130, 6.4],
      [50, -150, 5.4],
      [-40, -68, 6],
      [-18, -70, 7],
      [6, -70, 6],
      [26, -72, 6],
    ])
      hole(
        canvas,
        `M${x - r} ${y - 0.5 * r} L${x} ${y - 0.9 * r} L${x + 0.9 * r} ${y - 0.2 * r} L${x + 0.5 * r} ${y + 0.8 * r} L${x - 0.7 * r} ${y + 0.7 * r}Z`,
      );
    body(canvas, 'M112 0 q-4 -40 2 -74 h8 q-4 36 2 74Z');
    egg(canvas, 120, -92, 24, 26);
  },
  turtle(canvas) {
    body(
      canvas,
      'M-88 -30 Q-84 -108 -4 -110 Q72 -106 78 -36 Q92 -64 108 -72 Q136 -80 138 -56 Q136 -36 112 -32 Q92 -14 66 -20 L72 0 H36 L28 -18 H-38 L-44 0 H-82 L-74 -22 Q-100 -16 -116 -6 Q-108 -30 -88 -30Z',
    );
    gap(canvas, 120, -60, 3.6);
    hole(canvas, 'M-84 -34 Q0 -22 76 -38 L76 -34 Q0 -17 -84 -29Z');
    for (const [x, y, r] of [
      [-46, -58, 17],
      [-4, -66, 20],
      [38, -58, 17],
    ]) {
      const corner = (n: number, far: number) =>
        `${(x + far * Math.cos(1.047 * n)).toFixed(1)} ${(y + far * Math.sin(1.047 * n)).toFixed(1)}`;
      hole(canvas, `M${[0, 1, 2, 3, 4, 5].map((n) => corner(n, r)).join(' L')}Z`);
      body(canvas, `M${[0, 1, 2, 3, 4, 5].map((n) => corner(n, r - 4.6)).join(' L')}Z`);
    }
    // somebody rides on it
    egg(canvas, -4, -124, 14, 17);
    egg(canvas, 2, -147, 12, 11);
    body(canvas, 'M-8 -154 L-6 -170 L2 -158 L12 -168 L12 -150Z');
  },
  bear(canvas) {
    body(
      canvas,
      'M-110 0 L-104 -52 Q-108 -114 -40 -116 Q8 -116 34 -104 Q44 -134 76 -130 Q98 -128 104 -106 L130 -92 Q134 -80 118 -78 L92 -76 Q84 -60 76 -52 L80 0 H46 L38 -38 Q0 -28 -34 -36 L-38 0 H-72 L-74 -30 L-78 0Z',
    );
    egg(canvas, 54, -132, 11);
    egg(canvas, 80, -134, 10);
    egg(canvas, -108, -90, 10);
    gap(canvas, 94, -100, 3.2);
    egg(canvas, 126, -90, 7, 6);
    body(canvas, 'M-60 -112 Q-62 -138 -42 -140 Q-22 -138 -24 -112Z');
    egg(canvas, -42, -150, 14, 13);
    egg(canvas, -53, -161, 6);
    egg(canvas, -31, -161, 6);
  },
  rooster(canvas) {
    body(
      canvas,
      'M-40 -50 Q-64 -74 -60 -112 Q-82 -108 -96 -84 Q-112 -116 -86 -142 Q-116 -146 -130 -118 Q-136 -166 -88 -172 Q-52 -172 -38 -128 Q-26 -102 6 -102 Q34 -108 38 -150 Q42 -176 64 -176 Q86 -172 86 -150 L104 -142 L86 -136 Q86 -118 80 -106 Q82 -56 36 -40 Q0 -28 -40 -50Z',
    );
    for (const [x, r] of [
      [48, 10],
      [62, 12],
      [76, 9],
    ])
      egg(canvas, x, -180 - 0.2 * r, r, 1.2 * r);
    egg(canvas, 87, -126, 6, 12);
    gap(canvas, 72, -155, 3.4);
    rod(canvas, 'M2 -40 L-2 -6 M26 -40 L28 -6 M-16 -4 H12 M14 -4 H44', 6);
    hole(canvas, 'M-30 -76 Q-4 -94 38 -84 Q26 -58 -6 -58 Q4 -64 0 -68 Q-14 -64 -30 -76Z');
  },
  mushroom(canvas) {
    body(canvas, 'M-84 -86 Q-78 -178 0 -180 Q78 -178 84 -86 Q40 -70 30 -74 L38 -2 H-38 L-30 -74 Q-40 -70 -84 -86Z');
    for (const [x, y, r] of [
      [-46, -120, 11],
      [-8, -148, 12],
      [34, -126, 13],
      [58, -98, 7],
      [-4, -104, 8],
      [-66, -94, 6],
    ])
      gap(canvas, x, y, r, 0.86 * r);
    hole(canvas, 'M-14 0 v-34 q14 -18 28 0 v34Z');
    egg(canvas, 8, -18, 2.6);
    rod(canvas, 'M-112 -2 V-34 M104 -2 V-26 M128 -2 V-18', 9);
    body(
      canvas,
      'M-138 -32 Q-134 -64 -112 -64 Q-90 -64 -86 -32Z M84 -24 Q88 -48 104 -48 Q120 -48 124 -24Z M116 -17 Q118 -33 128 -33 Q140 -33 142 -17Z',
    );
    rod(canvas, 'M52 -166 V-192', 9);
    rod(canvas, 'M52 -198 q-7 -5 1 -9', 4);
  },
  fox(canvas) {
    body(
      canvas,
      'M-134 -20 Q-150 -86 -92 -92 Q-58 -92 -44 -66 Q-24 -82 10 -80 Q34 -82 44 -104 L40 -152 L64 -130 H84 L104 -152 L104 -112 L134 -92 Q126 -80 96 -78 Q84 -58 74 -50 L78 0 H60 L50 -42 L40 0 H22 L24 -36 Q-4 -28 -28 -34 L-34 0 H-52 L-54 -26 Q-66 -8 -96 -8 Q-122 -6 -134 -20Z',
    );
    hole(canvas, 'M-134 -28 Q-116 -44 -104 -30 Q-96 -22 -110 -12 L-106 -8 Q-88 -20 -98 -36 Q-114 -52 -136 -36Z');
    gap(canvas, 92, -106, 3.4);
    egg(canvas, 133, -92, 5, 4);
  },
  octopus(canvas) {
    body(canvas, 'M-52 -74 Q-66 -184 0 -186 Q66 -184 52 -74 Q30 -52 0 -54 Q-30 -52 -52 -74Z');
    for (const side of [-1, 1])
      rod(
        canvas,
        `M${40 * side} -78 Q${76 * side} -70 ${86 * side} -104 Q${98 * side} -136 ${122 * side} -118 M${34 * side} -68 Q${64 * side} -34 ${104 * side} -54 Q${130 * side} -62 ${130 * side} -40 M${20 * side} -62 Q${28 * side} -18 ${66 * side} -10 Q${90 * side} -4 ${96 * side} -22 M${8 * side} -60 Q${12 * side} -16 ${26 * side} -6`,
        13,
      );
    gap(canvas, -18, -108, 10, 12);
    gap(canvas, 18, -108, 10, 12);
    egg(canvas, -15, -106, 5);
    egg(canvas, 21, -106, 5);
    hole(canvas, 'M-12 -84 q12 11 24 0 q-12 5 -24 0Z');
    for (const x of [-24, 0, 22]) gap(canvas, x, -150 - 8 * (x === 0 ? 1 : 0), 5);
  },
  cyclist(canvas) {
    for (const x of [-62, 62]) {
      egg(canvas, x, -38, 38);
      gap(canvas, x, -38, 32);
      egg(canvas, x, -38, 5);
      for (let n = 0; n < 4; n++)
        rod(
          canvas,
          `M${x - 34 * Math.cos(0.785 * n)} ${-38 - 34 * Math.sin(0.785 * n)} L${x + 34 * Math.cos(0.785 * n)} ${-38 + 34 * Math.sin(0.785 * n)}`,
          1.8,
        );
    }
    rod(canvas, 'M-62 -38 L-30 -88 L40 -88 L0 -38 L-62 -38 M-30 -88 L0 -38 M62 -38 L38 -104 L52 -112 M-34 -96 L-30 -88', 5.4);
    rod(canvas, 'M-44 -98 H-22', 8);
    rod(canvas, 'M-28 -106 L8 -74 L-2 -30 L10 -28', 11);
    rod(canvas, 'M-28 -108 Q-18 -146 6 -152', 21);
    rod(canvas, 'M4 -148 L18 -122 L46 -114', 9);
    egg(canvas, 20, -176, 15, 16);
    body(canvas, 'M2 -182 Q6 -200 24 -198 Q38 -194 38 -182 L48 -178 H2Z M0 -160 Q-24 -166 -46 -154 Q-36 -150 -50 -140 Q-20 -140 4 -148Z');
  },
  teapot(canvas) {
    egg(canvas, -4, -66, 74, 60);
    body(canvas, 'M56 -62 Q92 -66 100 -112 L122 -122 Q118 -54 58 -34Z M-44 -6 H36 L30 2 H-38Z');
    egg(canvas, -82, -72, 38, 36);
    gap(canvas, -84, -72, 26, 25);
    egg(canvas, -4, -70, 70, 56);
    body(canvas, 'M-38 -120 Q-4 -136 30 -120Z');
    egg(canvas, -4, -134, 9);
    rod(canvas, 'M118 -136 q-8 -10 1 -18 q8 -8 1 -18', 5);
    for (const x of [-44, -4, 36]) hole(canvas, `M${x} -80 q9 12 0 24 q-9 -12 0 -24Z`);
  },
  umbrella(canvas) {
    body(
      canvas,
      'M-120 -96 Q-104 -186 0 -188 Q104 -186 120 -96 Q100 -114 80 -98 Q60 -114 40 -98 Q20 -114 0 -98 Q-20 -114 -40 -98 Q-60 -114 -80 -98 Q-100 -114 -120 -96Z',
    );
    rod(canvas, 'M0 -204 V-18 Q0 -4 -14 -4 Q-26 -4 -26 -18', 7);
    for (const to of [-42, 42]) {
      const cut = line('#000000', 3.4);
      cut.setBlendMode(BlendMode.Clear);
      canvas.drawPath(shape(`M0 -188 Q${0.9 * to} -160 ${to} -100`), cut);
    }
    for (const [x, y] of [[-92, -60], [-64, -30], [-104, -14], [70, -52], [98, -26], [60, -14]]) body(canvas, `M${x} ${y - 10} q7 12 0 17 q-7 -5 0 -17Z`); // biome-ignore format: a table
  },
  tree(canvas) {
    body(canvas, 'M-22 0 Q-10 -30 -12 -86 H14 Q12 -30 26 0Z');
    for (const [x, y, r] of [[0, -146, 50], [-48, -122, 38], [52, -120, 40], [-22, -96, 30], [26, -92, 30], [-82, -106, 24]]) egg(canvas, x, y, r, 0.92 * r); // biome-ignore format: a table
    rod(canvas, 'M-84 -100 L-92 -26 M-56 -100 L-64 -26', 2.6);
    rod(canvas, 'M-98 -25 H-58', 6);
    for (const [x, y, r] of [[24, -134, 6], [-26, -150, 6], [50, -108, 5], [-50, -112, 5], [4, -108, 5]]) gap(canvas, x, y, r); // biome-ignore format: a table
  },
  camel(canvas) {
    body(
      canvas,
      'M-104 -74 Q-92 -96 -72 -92 Q-58 -138 -40 -140 Q-22 -138 -12 -96 Q0 -90 8 -98 Q20 -142 38 -142 Q54 -138 60 -92 Q84 -84 88 -112 Q86 -154 104 -160 Q128 -160 138 -144 Q138 -134 116 -134 Q112 -70 78 -54 L74 0 H60 L56 -48 L44 -46 L42 0 H28 L26 -46 Q-20 -40 -52 -48 L-56 0 H-70 L-70 -48 L-82 -50 L-88 0 H-102 L-98 -50 Q-108 -60 -104 -74Z',
    );
    rod(canvas, 'M-102 -78 Q-116 -66 -112 -44', 4.5);
    gap(canvas, 116, -148, 3);
    egg(canvas, 98, -162, 4, 8);
  },
  crab(canvas) {
    egg(canvas, 0, -58, 66, 42);
    for (const side of [-1, 1]) {
      rod(canvas, `M${54 * side} -72 Q${98 * side} -84 ${94 * side} -118`, 13);
      body(
        canvas,
        `M${86 * side} -112 Q${62 * side} -150 ${92 * side} -172 Q${88 * side} -148 ${100 * side} -138 Q${102 * side} -158 ${122 * side} -164 Q${134 * side} -122 ${104 * side} -108Z`,
      );
      rod(
        canvas,
        `M${50 * side} -42 L${100 * side} -44 L${116 * side} -4 M${42 * side} -32 L${82 * side} -26 L${92 * side} 0 M${30 * side} -24 L${56 * side} -14 L${62 * side} 0`,
        8,
      );
      rod(canvas, `M${18 * side} -94 L${24 * side} -116`, 6);
      egg(canvas, 25 * side, -122, 9);
    }
    hole(canvas, 'M-18 -62 q18 16 36 0 q-18 7 -36 0Z');
  },
  snowman(canvas) {
    egg(canvas, 0, -44, 54, 48);
    egg(canvas, 0, -108, 38, 36);
    egg(canvas, 0, -156, 26, 25);
    body(canvas, 'M-34 -172 H34 V-179 H20 L18 -206 H-18 L-20 -179 H-34Z');
    body(canvas, 'M22 -160 L54 -154 L22 -150Z');
    rod(canvas, 'M-34 -116 L-92 -150 M-74 -140 L-80 -160 M-70 -137 L-92 -134 M34 -114 L90 -92 M72 -99 L92 -112 M74 -98 L84 -78', 5);
    for (const [x, y] of [[-6, -162], [9, -162], [0, -118], [0, -100], [0, -56], [0, -34]]) gap(canvas, x, y, 3.6); // biome-ignore format: a table
    body(canvas, 'M-140 0 Q-70 -14 0 -8 Q80 -16 140 0Z');
  },
  rocket(canvas) {
    body(
      canvas,
      'M0 -206 Q44 -160 36 -70 H-36 Q-44 -160 0 -206Z M-36 -112 L-68 -62 V-42 L-32 -70Z M36 -112 L68 -62 V-42 L32 -70Z M-20 -70 H20 L26 -56 H-26Z',
    );
    gap(canvas, 0, -138, 15);
    egg(canvas, 0, -138, 9);
    body(canvas, 'M-18 -52 Q-24 -30 -8 -16 Q-6 -26 0 -4 Q6 -26 8 -16 Q24 -30 18 -52Z');
    for (const [x, r] of [[-98, 22], [-64, 18], [-34, 14], [36, 15], [68, 20], [104, 18]]) egg(canvas, x, -0.6 * r, r, 0.8 * r); // biome-ignore format: a table
    for (const [x, y] of [[-96, -150], [96, -172], [110, -110], [-116, -96]]) body(canvas, `M${x} ${y - 9} l3 6 l6 3 l-6 3 l-3 6 l-3 -6 l-6 -3 l6 -3Z`); // biome-ignore format: a table
  },
  dinosaur(canvas) {
    body(
      canvas,
      'M-142 -22 Q-104 -42 -84 -78 Q-48 -122 8 -112 Q52 -102 68 -74 Q84 -66 110 -72 Q136 -72 138 -56 Q132 -44 102 -44 Q76 -36 60 -38 L62 0 H36 L30 -30 Q-6 -24 -40 -32 L-42 0 H-70 L-66 -40 Q-96 -30 -142 -22Z',
    );
    for (const [x, y, r] of [[-92, -82, 12], [-70, -106, 17], [-42, -126, 21], [-8, -134, 23], [26, -124, 20], [52, -102, 15]]) body(canvas, `M${x - 0.8 * r} ${y + r} L${x} ${y - r} L${x + 0.9 * r} ${y + 1.1 * r}Z`); // biome-ignore format: a table
    gap(canvas, 116, -60, 3.2);
    hole(canvas, 'M104 -50 H134 L132 -47 H104Z');
  },
  penguin(canvas) {
    body(canvas, 'M-56 0 Q-82 -60 -56 -112 Q-54 -166 -18 -172 Q14 -172 20 -142 L44 -134 L20 -126 Q40 -70 12 0Z');
    hole(canvas, 'M-8 -112 Q20 -60 0 -10 Q-34 -50 -8 -112Z');
    gap(canvas, -4, -146, 3.4);
    rod(canvas, 'M-56 -104 Q-84 -70 -76 -44', 11);
    body(
      canvas,
      'M48 0 Q36 -32 50 -54 Q52 -78 70 -80 Q86 -80 88 -66 L100 -62 L88 -58 Q98 -30 84 0Z M-60 -4 H-18 V4 H-64Z M-14 -4 H24 V4 H-14Z',
    );
    gap(canvas, 76, -68, 2.4);
  },
  jellyfish(canvas) {
    body(
      canvas,
      'M-78 -112 Q-80 -196 0 -198 Q80 -196 78 -112 Q62 -124 52 -110 Q38 -124 26 -110 Q12 -124 0 -110 Q-12 -124 -26 -110 Q-38 -124 -52 -110 Q-62 -124 -78 -112Z',
    );
    for (const [x, long] of [[-58, 72], [-34, 96], [-10, 104], [14, 92], [38, 100], [60, 66]]) rod(canvas, `M${x} -114 q-13 ${0.25 * long} 0 ${0.5 * long} q13 ${0.25 * long} 0 ${0.5 * long}`, 6); // biome-ignore format: a table
    gap(canvas, -24, -148, 6, 8);
    gap(canvas, 24, -148, 6, 8);
    hole(canvas, 'M-9 -134 q9 9 18 0 q-9 4 -18 0Z');
    for (const [x, y, r] of [[108, -60, 8], [118, -92, 5], [-112, -84, 7], [-104, -44, 10]]) egg(canvas, x, y, r); // biome-ignore format: a table
  },
  bridge(canvas) {
    rod(canvas, 'M-146 -58 H146', 9);
    rod(canvas, 'M-66 0 V-164 M66 0 V-164', 13);
    rod(canvas, 'M-146 -62 Q-96 -92 -66 -158 Q0 -28 66 -158 Q96 -92 146 -62', 5);
    for (const [x, y] of [[-112, -88], [-90, -112], [-44, -116], [-22, -94], [0, -90], [22, -94], [44, -116], [90, -112], [112, -88]]) rod(canvas, `M${x} -58 V${y}`, 2.4); // biome-ignore format: a table
    body(canvas, 'M-22 -62 V-80 H-12 L-6 -90 H14 L20 -78 H28 V-62Z');
    for (const x of [-120, -92, -30, 0, 32, 94, 122]) rod(canvas, `M${x - 12} -6 q6 -8 12 0 q6 8 12 0`, 4.4);
  },
  cake(canvas) {
    body(canvas, 'M-96 -2 V-54 H96 V-2Z M-66 -56 V-102 H66 V-56Z M-38 -104 V-142 H38 V-104Z M-118 0 H118 V8 H-118Z');
    for (const [y, half] of [[-54, 96], [-102, 66], [-142, 38]]) for (let x = -half + 10; x < half; x += 18.6) egg(canvas, x, y + 1, 9.6, 8); // biome-ignore format: a table
    for (const x of [-22, 0, 22]) {
      rod(canvas, `M${x} -146 V-172`, 6);
      body(canvas, `M${x} -192 q8 11 0 17 q-8 -6 0 -17Z`);
    }
    hole(
      canvas,
      'M-86 -30 q14 14 28 0 q14 14 29 0 q14 14 29 0 q14 14 29 0 q14 14 28 0 v4 q-14 14 -28 0 q-14 14 -29 0 q-14 14 -29 0 q-14 14 -29 0 q-14 14 -28 0Z',
    );
  },
  pineapple(canvas) {
    egg(canvas, 0, -60, 52, 62);
    for (const [x, y] of [[-64, -160], [-40, -188], [0, -204], [40, -188], [64, -160], [-22, -176], [22, -176]]) body(canvas, `M-12 -112 Q${0.2 * x} ${0.8 * y} ${x} ${y} Q${0.7 * x + 8} ${0.75 * y} 12 -112Z`); // biome-ignore format: a table
    const cut = line('#000000', 3);
    cut.setBlendMode(BlendMode.Clear);
    for (let n = -4; n < 6; n++)
      canvas.drawPath(shape(`M${n * 24 - 60} -124 L${n * 24 + 60} 4 M${n * 24 + 60} -124 L${n * 24 - 60} 4`), cut);
  },
  fish(canvas) {
    body(
      canvas,
      'M-70 -86 Q-20 -150 56 -130 Q108 -114 124 -82 Q104 -44 50 -36 Q-24 -26 -70 -74 L-126 -36 Q-112 -80 -126 -128Z M-10 -128 Q10 -172 56 -166 Q46 -146 52 -128Z M8 -40 Q14 -12 42 -8 Q36 -26 46 -38Z',
    );
    gap(canvas, 88, -92, 6);
    hole(canvas, 'M52 -120 Q70 -84 50 -48 L45 -48 Q62 -84 47 -120Z');
    for (const [x, y, r] of [
      [136, -112, 6],
      [142, -136, 8],
      [134, -162, 5],
    ]) {
      // biome-ignore format: a table
      egg(canvas, x, y, r);
      gap(canvas, x, y, r - 2.6);
    }
    for (const [x, y] of [[-30, -84], [-8, -98], [-8, -70], [16, -84]]) hole(canvas, `M${x} ${y - 7} q9 7 0 14 q3 -7 0 -14Z`); // biome-ignore format: a table
  },
  dachshund(canvas) {
    body(
      canvas,
      'M-120 -46 Q-116 -74 -86 -74 H50 Q62 -78 66 -98 Q68 -120 92 -120 Q104 -118 110 -108 L140 -98 Q142 -86 126 -84 L102 -82 Q94 -60 88 -50 L90 0 H70 L66 -28 H-74 L-78 0 H-98 L-98 -28 Q-118 -32 -120 -46Z',
    );
    body(canvas, 'M82 -118 Q66 -108 70 -70 Q84 -66 92 -84Z');
    rod(canvas, 'M-116 -62 Q-138 -78 -134 -108', 7);
    gap(canvas, 106, -102, 3.2);
    hole(canvas, 'M80 -114 Q68 -104 73 -74 L70 -72 Q64 -104 78 -117Z');
  },
  piano(canvas) {
    body(canvas, 'M-104 -58 V-82 H116 V-70 Q100 -56 62 -56Z M-92 -84 L44 -170 Q96 -176 118 -84Z M-104 -60 H-126 V-66 H-104Z');
    rod(canvas, 'M-88 -58 L-92 0 M48 -58 L52 0 M-20 -56 V-20 H-34 M-20 -20 H-6 M20 -84 L56 -140', 6);
    hole(canvas, 'M-66 -88 L44 -160 Q84 -164 106 -88Z');
    rod(canvas, 'M14 -86 L58 -138', 4);
    body(canvas, 'M-136 0 V-34 H-112 V0 H-117 V-28 H-131 V0Z');
    for (const [x, y] of [
      [-96, -140],
      [-66, -168],
    ]) {
      // biome-ignore format: a table
      egg(canvas, x, y, 9, 7);
      rod(canvas, `M${x + 8} ${y} v-30 q4 8 13 11`, 4);
    }
  },
  flamingo(canvas) {
    body(canvas, 'M-66 -92 Q-46 -126 4 -120 Q44 -112 46 -90 Q36 -62 -6 -64 Q-44 -66 -66 -92Z');
    rod(canvas, 'M40 -92 Q78 -98 66 -134 Q50 -160 64 -180 Q76 -192 90 -184', 12);
    egg(canvas, 86, -182, 14, 12);
    body(canvas, 'M94 -190 Q118 -182 112 -154 Q106 -158 104 -168 Q98 -174 88 -172Z');
    rod(canvas, 'M0 -66 L4 0 M-10 0 H14 M14 -68 L40 -44 L8 -34', 5);
    gap(canvas, 88, -185, 2.8);
    for (const x of [-100, -50, 50, 96]) rod(canvas, `M${x - 14} -2 q7 -8 14 0 q7 8 14 0`, 4.4);
  },
  snake(canvas) {
    rod(
      canvas,
      'M-132 -10 Q-96 -44 -64 -14 Q-30 14 2 -18 Q34 -48 62 -18 Q96 12 108 -40 Q112 -84 72 -92 Q30 -98 38 -138 Q46 -164 72 -162',
      19,
    );
    body(canvas, 'M64 -178 Q100 -186 118 -164 Q108 -146 66 -148Z');
    rod(canvas, 'M116 -163 L134 -164 M132 -164 l9 -6 M132 -164 l9 5', 3);
    gap(canvas, 92, -169, 3.4);
    for (const [x, y] of [[-98, -29], [-64, -13], [-30, -1], [2, -18], [32, -34], [62, -18], [94, -12], [108, -52], [80, -89], [44, -108]]) gap(canvas, x, y, 3.6); // biome-ignore format: a table
  },
  cat(canvas) {
    body(canvas, 'M-40 0 Q-54 -62 -22 -92 Q-34 -108 -32 -142 L-14 -126 Q-2 -130 12 -126 L30 -144 Q34 -110 22 -92 Q48 -62 42 0Z');
    rod(canvas, 'M34 -8 Q84 -2 82 -34 Q78 -54 92 -62', 11);
  },
};

const { left, top, width, height, detail, columns, reach } = SHAPES;
/** Distances are measured on a picture that is so many times finer. */
const FINE = 4;

/** For each place how far it is to the nearest one in a line, when `cost` is what it already is (all squared). */
function nearest(cost: Float64Array) {
  const n = cost.length;
  const [ends, from] = [new Int32Array(n), new Float64Array(n + 1)];
  let k = 0;
  from[0] = -1e20;
  from[1] = 1e20;
  const meets = (q: number, p: number) => (cost[q] + q * q - cost[p] - p * p) / (2 * (q - p));
  for (let q = 1; q < n; q++) {
    let s = meets(q, ends[k]);
    while (s <= from[k]) s = meets(q, ends[--k]);
    ends[++k] = q;
    from[k] = s;
    from[k + 1] = 1e20;
  }
  k = 0;
  return Float64Array.from(cost, (_, q) => {
    while (from[k + 1] < q) k++;
    return (q - ends[k]) ** 2 + cost[ends[k]];
  });
}

function distances(mask: Uint8Array, wide: number, high: number) {
  const far = Float64Array.from(mask, (one) => (one ? 0 : 1e9));
  for (let x = 0; x < wide; x++) {
    const column = nearest(Float64Array.from({ length: high }, (_, y) => far[y * wide + x]));
    for (let y = 0; y < high; y++) far[y * wide + x] = column[y];
  }
  for (let y = 0; y < high; y++) far.set(nearest(far.slice(y * wide, (y + 1) * wide)), y * wide);
  return far;
}

/** One cell of the sheet: grey is the edge, bright lies inside. */
function cellOf(draw: (canvas: SkCanvas) => void) {
  const [wide, high] = [Math.round(width * detail), Math.round(height * detail)];
  const image = paintImage(wide * FINE, high * FINE, (canvas) => {
    canvas.scale(detail * FINE, detail * FINE);
    canvas.translate(-left, -top);
    draw(canvas);
  });
  const pixels = image.readPixels(0, 0, { ...image.getImageInfo() }) as Uint8Array;
  const mask = Uint8Array.from({ length: wide * high * FINE * FINE }, (_, i) => (pixels[4 * i + 3] > 127 ? 1 : 0));
  const outside = distances(mask, wide * FINE, high * FINE);
  const inside = distances(
    mask.map((one) => 1 - one),
    wide * FINE,
    high * FINE,
  );
  return greyImage(wide, high, (x, y) => {
    const at = (y * FINE + FINE / 2) * wide * FINE + x * FINE + FINE / 2;
    const far = (Math.sqrt(inside[at]) - Math.sqrt(outside[at])) / (FINE * detail);
    return clamp(0.5 + far / (2 * reach), 0, 1);
  });
}

/** All shadows; that of the things comes from who made them. */
export const shapes = (things: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail) * columns,
  height: Math.round(height * detail) * Math.ceil(SHADOWS.length / columns),
  quality: 88,
  draw(canvas: SkCanvas) {
    canvas.drawColor(Skia.Color('#000000'));
    SHADOWS.forEach((name, n) => {
      const image = cellOf(name === 'things' ? things : DRAWN[name]);
      canvas.drawImage(image, (n % columns) * image.width(), Math.floor(n / columns) * image.height());
    });
  },
});
