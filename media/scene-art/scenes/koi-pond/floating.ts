import type { SkCanvas } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, placed, shape } from '@/kit/canvas/brush';
import { THINGS } from '@/mini-apps/sleep/koi-pond/pictures';
import { blend, drawShade, flood } from './ink';
import { BAKE_LEAF, BAKE_RING } from './shaders';

/** Shaders count in pixels of their square. */
function floodSquare(canvas: SkCanvas, source: string, ...more: number[]) {
  canvas.translate(-1, -1);
  canvas.scale(2 / THINGS.size, 2 / THINGS.size);
  flood(canvas, source, [THINGS.size, ...more]);
}

const LILY_PETAL = shape('M0 0C.3 .24 .78 .3 1 0C.78 -.3 .3 -.24 0 0Z');

/** One ring of a water lily's petals, lit from the upper left. */
function paintLily(canvas: SkCanvas, petals: number, reach: number, turn: number, [root, tip]: [string, string]) {
  for (let i = 0; i < petals; i++) {
    const q = 2 * i < petals ? 2 * i : (2 * i + 1) % petals; // every other petal first: the rest lie over them
    const angle = (2 * Math.PI * q) / petals + turn;
    const length = reach * (0.94 + 0.06 * Math.sin(q * 2.3));
    const facing = 0.5 - 0.5 * Math.cos(angle - Math.atan2(-0.77, -0.64)); // 0 towards the light
    placed(canvas, [0, 0], angle, () => {
      canvas.scale(length, length);
      drawShade(canvas, LILY_PETAL, [0.02, 0.03], 0.04, 0.4);
      const tones = across(
        [0, 0],
        [1, 0],
        [
          [0.1, blend(root, '#FFF8E0', 0.3)],
          [0.5, blend(root, tip, 0.35)],
          [1, blend(tip, '#8A3A68', 0.28 * facing)],
        ],
      );
      canvas.drawPath(LILY_PETAL, tones);
      inside(canvas, LILY_PETAL, () => {
        for (let j = -2; j <= 2; j++) {
          const vein = shape(`M.1 0Q.6 ${j * 0.11} 1 ${j * 0.02}`);
          canvas.drawPath(vein, line(j % 2 ? '#FFFFFF' : '#D0648E', 0.008, 0.28));
        }
      });
    });
  }
}

function paintHeart(canvas: SkCanvas) {
  canvas.drawCircle(0.015, 0.02, 0.235, fill('#C9781E', 0.55));
  canvas.drawCircle(0, 0, 0.2, fill('#FFD45E'));
  for (let i = 0; i < 22; i++) {
    const far = 0.2 * Math.sqrt((i + 0.5) / 22) + 0.035;
    canvas.drawCircle(Math.cos(i * 2.4) * far, Math.sin(i * 2.4) * far, 0.026, fill(i % 3 ? '#FFE9A0' : '#E89A2A'));
  }
}

const PETAL = shape('M.04 -.74C.62 -.62 .66 .2 .06 .78C-.6 .3 -.66 -.5 -.14 -.76L-.04 -.62Z');

/** A fallen blossom petal with its shadow below. */
function paintPetal(canvas: SkCanvas) {
  placed(canvas, [0.12, 0.16], 0, () => canvas.drawPath(PETAL, fill('#0A2224', 0.34, 0.07)));
  const tones = across(
    [-0.3, -0.8],
    [0.2, 0.8],
    [
      [0, '#FFF1F5', 0.97],
      [0.55, '#FFD3E2', 0.95],
      [1, '#F49CBC', 0.95],
    ],
  );
  canvas.drawPath(PETAL, tones);
}

function paintPellet(canvas: SkCanvas) {
  canvas.drawCircle(0.26, 0.36, 0.48, fill('#0A2224', 0.4, 0.09));
  const ball = around([-0.2, -0.22], 0.75, [
    [0, '#FFD9A0'],
    [0.25, '#F3B36A'],
    [0.8, '#B3622E'],
    [1, '#8A4420'],
  ]);
  canvas.drawCircle(0, 0, 0.5, ball);
}

const SEAS = [
  [-0.2, -0.2, 0.2],
  [0.12, -0.26, 0.13],
  [0.22, 0.02, 0.15],
  [-0.26, 0.14, 0.12],
  [0.04, 0.32, 0.09],
];

/** The moon as water shows it. */
function paintMoon(canvas: SkCanvas) {
  canvas.drawCircle(0, 0, 0.625, fill('#F4F7FF', 1, 0.035));
  for (const [x, y, r] of SEAS) canvas.drawCircle(x, y, r, fill('#8FA0C8', 0.45, 0.06));
}

/** In the order in which the pond takes them. */
export const THING_PAINTERS: ((canvas: SkCanvas) => void)[] = [
  (canvas) => floodSquare(canvas, BAKE_LEAF, 0),
  (canvas) => floodSquare(canvas, BAKE_LEAF, 5.3),
  (canvas) => paintLily(canvas, 8, 0.98, 0, ['#FFE0EC', '#F48DB4']),
  (canvas) => {
    paintLily(canvas, 6, 0.7, 0.4, ['#FFF4F8', '#FFC2DA']);
    paintHeart(canvas);
  },
  (canvas) => floodSquare(canvas, BAKE_RING),
  paintPetal,
  paintPellet,
  paintMoon,
];
