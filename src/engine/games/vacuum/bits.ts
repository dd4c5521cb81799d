import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, oval } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import { EARTH, HAIR, KINDS, LEAF, THREAD, TUFT } from './world';

/** Bits are painted in fields of this size, and so much finer than they are seen. */
export const BIT = 16;
export const SHARPER = 4;

/** Biscuit, marzipan, gingerbread, a sugar pearl, a cornflake; and earth out of a pot. */
const TONES: Readonly<Record<number, readonly [string, string, string]>> = {
  0: ['#FFE9C4', '#E9B877', '#B57B3E'],
  1: ['#FFF7EA', '#F3DFC6', '#C7A283'],
  2: ['#D99A62', '#A9673A', '#6B3B21'],
  3: ['#FFB8C6', '#EE6F8C', '#B23D60'],
  4: ['#FFF0A8', '#F7C548', '#B98420'],
  [EARTH]: ['#8A5E48', '#5A3A2E', '#2E1B18'],
};
const PEARL = 3;

function paintCrumb(canvas: SkCanvas, kind: number) {
  const [light, middle, dark] = TONES[kind];
  const path = Skia.Path.Make();
  const corners = kind === PEARL ? 20 : 7;
  for (let i = 0; i < corners; i++) {
    const far = kind === PEARL ? 3.4 : 3.6 + 2 * hash01(i + 9 * kind);
    const turn = (2 * Math.PI * i) / corners;
    const [x, y] = [far * Math.cos(turn), 0.8 * far * Math.sin(turn)];
    if (i) path.lineTo(x, y);
    else path.moveTo(x, y);
  }
  path.close();
  const round = across(
    [-4, -5],
    [5, 6],
    [
      [0, light],
      [0.45, middle],
      [1, dark],
    ],
  );
  round.setPathEffect(Skia.PathEffect.MakeCorner(2));
  canvas.drawPath(path, round);
  if (kind === PEARL) {
    canvas.drawOval(oval(-1.1, -1.2, 1.1, 0.7), fill('#FFFFFF', 0.7, 0.3));
    return;
  }
  // baked, not polished: pores, and a crust
  for (let i = 0; i < 9; i++) {
    const [far, turn] = [3.1 * Math.sqrt(hash01(i + 40 * kind)), 6.3 * hash01(i + 70 * kind)];
    const pale = i % 3 === 0 && kind !== EARTH;
    canvas.drawCircle(far * Math.cos(turn), 0.8 * far * Math.sin(turn), 0.55, fill(pale ? '#FFFFFF' : dark, pale ? 0.7 : 0.6));
  }
}

const bow = (canvas: SkCanvas, x: number, y: number, turn: number, long: number, bend: number, ink: string, wide: number) => {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  const path = Skia.Path.MakeFromSVGString(
    `M${x - long * cos} ${y - long * sin} Q${x - bend * sin} ${y + bend * cos} ${x + long * cos} ${y + long * sin}`,
  );
  if (path) canvas.drawPath(path, line(ink, wide, 0.95));
};

const GREYS = ['#F4F1F6', '#B9B3BF', '#7F7888', '#5A5462'];

/** Loose hairs as she leaves them, lying flat; and what a brush makes of them. */
function paintHair(canvas: SkCanvas, rolled: boolean) {
  if (rolled) canvas.drawCircle(0, 0, 4.4, fill('#9A93A3', 0.7, 1));
  for (let i = 0; i < (rolled ? 26 : 11); i++) {
    const far = (rolled ? 3 : 4.4) * Math.sqrt(hash01(i + 5));
    const way = 6.28 * hash01(i + 25);
    const turn = rolled ? way + 1.5 : 0.5 + 1.1 * (hash01(i + 60) - 0.5);
    bow(canvas, far * Math.cos(way), 0.8 * far * Math.sin(way), turn, rolled ? 1.9 : 3.2, rolled ? 1.8 : 1, GREYS[i % 4], 0.5);
  }
}

function paintThread(canvas: SkCanvas) {
  for (const [ink, wide] of [
    ['#8E2C45', 2],
    ['#EE7389', 1.3],
    ['#FFB9C4', 0.4],
  ] as const) {
    bow(canvas, -2.4, 0.4, 0.5, 3.2, 3.4, ink, wide);
    bow(canvas, 2.6, 0.6, -0.3, 3, -3, ink, wide);
  }
}

function paintLeaf(canvas: SkCanvas) {
  const leaf = Skia.Path.MakeFromSVGString('M-6 1 C-3 -4.6 3 -4.6 6.4 -0.6 C3 3.4 -2.6 4 -6 1 Z');
  if (!leaf) return;
  canvas.drawPath(
    leaf,
    across(
      [-4, -4],
      [4, 4],
      [
        [0, '#C9E8A4'],
        [0.5, '#7DB56E'],
        [1, '#3F7550'],
      ],
    ),
  );
  bow(canvas, 0, 0, -0.12, 5.4, -0.8, '#E3F4C8', 0.5);
}

function paintKind(canvas: SkCanvas, kind: number) {
  if (kind === HAIR || kind === TUFT) paintHair(canvas, kind === TUFT);
  else if (kind === THREAD) paintThread(canvas);
  else if (kind === LEAF) paintLeaf(canvas);
  else paintCrumb(canvas, kind);
}

/** Each kind of bit, and below it its shadow. */
export const paintBits = () =>
  paintStill(
    [0, 0, BIT * KINDS, 2 * BIT],
    (canvas) => {
      for (let kind = 0; kind < KINDS; kind++) {
        canvas.save();
        canvas.translate(BIT * (kind + 0.5), BIT / 2);
        paintKind(canvas, kind);
        canvas.restore();
        canvas.drawOval(oval(BIT * (kind + 0.5), BIT * 1.5, 4.6, 3.4), fill('#1C0A33', kind === HAIR ? 0.16 : 0.62, 1));
      }
    },
    SHARPER,
  ).image;
