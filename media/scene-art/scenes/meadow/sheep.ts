import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, shape } from '@/kit/canvas/brush';
import type { Colour } from '@/kit/numbers/colour';
import { rng } from '@/kit/numbers/random';
import { BODY, HALF_LEG, KIND, PARTS, type PartName } from '@/mini-apps/sleep/counting-sheep/pictures';
import { BLACK_SHEEP, LAMB } from '@/mini-apps/sleep/counting-sheep/sim';
import { type Puff, paintWool, WOOL } from './wool';

const PUFFS: readonly Puff[] = [
  [-0.36, -0.06, 0.2],
  [-0.22, -0.2, 0.22],
  [-0.02, -0.25, 0.23],
  [0.18, -0.21, 0.22],
  [0.33, -0.08, 0.2],
  [0.3, 0.1, 0.19],
  [0.1, 0.17, 0.2],
  [-0.12, 0.17, 0.2],
  [-0.31, 0.11, 0.19],
  [0, -0.02, 0.3],
].map(([x, y, r]): Puff => [x * BODY, y * BODY, r * BODY]);

const FRINGE: readonly Puff[] = [
  [-8.5, -6.5, 4.6],
  [2.6, -11.2, 4.2],
  [-3.4, -10.4, 5.2],
];

const TAIL: readonly Puff[] = [
  [-3, 5, 3.6],
  [-1, 0, 5],
];

/** A lighter or darker skin, a little bluer in the light. */
const skin = ([r, g, b]: Colour, light: number): Colour => [
  Math.min(255, r * light),
  Math.min(255, g * light),
  Math.min(255, b * light * 1.03),
];

/** Short hair, combed from the forehead to the nose. */
function drawShortHair(canvas: SkCanvas, face: Colour, count: number, place: (u: number, v: number) => [number, number], lie: number) {
  const rand = rng(3);
  const [dark, light] = [0.6, 1.7].map((tone) => line(skin(face, tone), 0.26, 0.3));
  for (let i = 0; i < count; i++) {
    const [x, y] = place(rand(), rand());
    const way = lie + (rand() - 0.5) * 0.7;
    canvas.drawLine(x, y, x + Math.cos(way) * 1.5, y + Math.sin(way) * 1.5, rand() < 0.5 ? dark : light);
  }
}

const FACE =
  'M-8.6-5C-8.4-11.6 2.4-13.4 7-8.8C9.6-6 9.8-2.4 11.8.8C13.8 3.8 16.8 5.2 17 9C17 12.8 13.6 14.8 9.6 14.6C4.6 14.4 1.4 12.6-1.4 9.6C-5.4 6.4-8.8 1.4-8.6-5Z';
const MOONLIGHT: Colour = [209, 219, 255];
const LID: Colour = [242, 235, 217];

function paintHead(canvas: SkCanvas, kind: number) {
  const { face } = WOOL[kind];
  const head = shape(FACE);
  const stops = [
    [0, skin(face, 2.5)],
    [0.45, skin(face, 1.55)],
    [1, skin(face, 0.8)],
  ] as const;
  canvas.drawPath(head, around([8, -5], 22, stops));
  inside(canvas, head, () => {
    drawShortHair(canvas, face, 150, (u, v) => [-9 + 22 * u, -10 + 24 * v], 1.2);
    // The moon runs down the bridge of the nose; the muzzle is a little paler.
    canvas.drawOval(Skia.XYWHRect(6, 5, 11, 9), fill(skin(face, 3), 0.38, 1.6));
    const nose = shape('M2-11.2C9.4-9 9.4-2.6 12 1C14 3.8 16.4 5 16.8 8.6');
    canvas.drawPath(nose, line(MOONLIGHT, 1.5, kind === BLACK_SHEEP ? 0.3 : 0.42, 0.8));
    canvas.drawCircle(5.4, 5, 2.9, fill([255, 140, 148], 0.42, 1.2));
  });
  // Nostril and a small smile.
  canvas.drawPath(shape('M13.4 7.6Q14.8 7.7 14.9 9'), line(skin(face, 0.35), 0.9, 0.9));
  canvas.drawPath(shape('M14.6 11.7Q11.6 13.1 9 11'), line(skin(face, 0.35), 0.7, 0.85));
  // Fast asleep on its feet.
  canvas.drawPath(shape('M1.2-1.2Q2.2 1.6 4.4 1.5Q6.4 1.3 7.2-.9'), line(LID, 1.05, 0.9));
  canvas.drawPath(shape('M2.1 .7L1 1.9M3.7 1.5L3.2 2.9M5.5 1.2L5.8 2.6'), line(LID, 0.55, 0.9));
  paintWool(canvas, { puffs: FRINGE, wool: WOOL[kind], curl: 2.3 });
}

function paintEar(canvas: SkCanvas, kind: number) {
  const { face } = WOOL[kind];
  const ear = shape('M1-1.6C-2-5-10.6-4.6-14.4 1.4C-14.6 4.6-9 6.8-5 5.2C-2 4 .6 2 1-1.6Z');
  const stops = [
    [0, skin(face, 2.3)],
    [1, skin(face, 1.2)],
  ] as const;
  canvas.drawPath(ear, across([-4, -4], [-8, 7], stops));
  inside(canvas, ear, () => {
    const rosy = kind === LAMB ? fill([242, 173, 184], 0.75, 0.6) : fill([158, 107, 121], 0.38, 0.6);
    canvas.drawPath(shape('M-2 1C-5-1.4-9.6-1-12 2C-9.4 4.4-5 4.4-2 1Z'), rosy);
    drawShortHair(canvas, face, 40, (u, v) => [-13 + 13 * u, -4 + 9 * v], 2.9);
    canvas.drawPath(shape('M.4-2.4C-3-4.8-10-4.2-13.8 1'), line(MOONLIGHT, 0.7, 0.3, 0.3));
  });
}

function paintLeg(canvas: SkCanvas, kind: number, lower: boolean, light: number) {
  const { face } = WOOL[kind];
  const stops = [
    [0, skin(face, 0.75 * light)],
    [0.55, skin(face, 1.25 * light)],
    [1, skin(face, 2.3 * light)],
  ] as const;
  const round = across([-2.6, 0], [2.6, 0], stops);
  if (!lower) {
    canvas.drawPath(shape(`M-3.3-2C-3.3-4 3.3-4 3.3-2L2.3 ${HALF_LEG}C2.2 15.2-2.2 15.2-2.3 ${HALF_LEG}Z`), round);
    return;
  }
  canvas.drawPath(shape('M-2.3 0C-2.3-2.6 2.3-2.6 2.3 0C2.2 3 1.7 6 1.8 9.6L2.6 12L-2.2 12L-1.9 9.6C-1.7 6-2.2 3-2.3 0Z'), round);
  canvas.drawPath(shape('M-2.1 10.6L2.2 10.6L3.3 14.2Q.4 15-2.6 14.2Z'), fill(skin(face, 0.5 * light)));
  canvas.drawPath(shape('M.7 11.4L.9 14.2'), line(skin(face, 1.6 * light), 0.4, 0.7));
}

/** One kind of sheep, in parts that are put together again in every frame. */
function paintSheep(canvas: SkCanvas, kind: number) {
  const wool = WOOL[kind];
  const draw = (name: PartName, paint: () => void) => {
    const { left, top, width, height, x, y } = PARTS[name];
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(x, y, width, height), ClipOp.Intersect, true);
    canvas.translate(x - left, y - top);
    paint();
    canvas.restore();
  };
  draw('body', () => paintWool(canvas, { puffs: PUFFS, wool, curl: kind === LAMB ? 3.5 : 3 }));
  draw('tail', () => paintWool(canvas, { puffs: TAIL, wool, curl: 2.3 }));
  draw('head', () => paintHead(canvas, kind));
  draw('ear', () => paintEar(canvas, kind));
  draw('thigh', () => paintLeg(canvas, kind, false, 1));
  draw('shin', () => paintLeg(canvas, kind, true, 1));
  draw('farThigh', () => paintLeg(canvas, kind, false, 0.55));
  draw('farShin', () => paintLeg(canvas, kind, true, 0.55));
}

export function paintFlock(canvas: SkCanvas) {
  for (let kind = 0; kind < WOOL.length; kind++) {
    canvas.save();
    canvas.translate((kind % 2) * KIND.width, Math.floor(kind / 2) * KIND.height);
    paintSheep(canvas, kind);
    canvas.restore();
  }
}
