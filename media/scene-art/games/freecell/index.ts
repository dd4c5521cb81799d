import type { SkCanvas } from '@shopify/react-native-skia';
import { WINDOWS } from '@/engine/shared/cards/sheet';
import { suitAt } from '@/engine/shared/cards/suits';
import { hashSeed, rng } from '@/kit/numbers/random';
import { type Brush, box, disc, leaf, newBrush } from '../../shared/cards/clay';
import { FLOORS, paintHome } from '../../shared/cards/homes';

/** As wide as two cards, and as high as one. */
const [WIDTH, HEIGHT] = [200, 140];
const PIXELS = 3.3;

/** Where each house stands, how large it is and how far it leans. */
const HOUSES = [
  { suit: 1, x: 36, y: 75, size: 0.5, lean: -3 },
  { suit: 2, x: 164, y: 80, size: 0.52, lean: 4 },
  { suit: 3, x: 124, y: 87, size: 0.58, lean: 2 },
  { suit: 0, x: 78, y: 100, size: 0.64, lean: -2 },
];

/** A hill of paper that runs from side to side. */
const hill = (left: number, middle: number, right: number) =>
  `M-6 ${left}C40 ${left - 10} 60 ${middle + 4} 100 ${middle}S170 ${right - 8} 206 ${right}V150H-6Z`;

function paintVillage(canvas: SkCanvas) {
  const brush = newBrush(canvas, rng(hashSeed('village')));
  const { clay, flat, line, inside, press } = brush;
  canvas.scale(PIXELS, PIXELS);
  const card = box(0, 0, WIDTH, HEIGHT, 9);
  clay(card, '#F8F2E4', { thick: 1.5, cast: 0, shine: 1.5 });
  const panel = box(7, 7, WIDTH - 14, HEIGHT - 14, 6);
  press(panel, '#33476A', 2);
  inside(panel, () => {
    flat(panel, '#26375A');
    flat(disc(100, 92, 96, 40), '#E9A06C', 0.55, 20);
    flat(disc(150, 34, 30), '#7E93C4', 0.35, 12);
    for (const [x, y, size] of STARS) clay(suitAt(2, x, y, size), '#F4DFA8', { thick: 0.3, cast: 0.2 });
    clay('M139 18A12 12 0 1 0 149 33A9.8 9.8 0 0 1 139 18Z', '#F7E7BC', { thick: 1.4 });
    clay(hill(66, 58, 62), '#3C5878', { thick: 1.6, shine: 0.6 });
    clay(hill(78, 72, 76), '#35586A', { thick: 1.6, shine: 0.6 });
    for (const house of HOUSES.slice(0, 2)) stand(brush, house);
    clay('M-6 82C30 66 60 72 92 84S170 70 206 76V150H-6Z', '#38685E', { thick: 1.6, shine: 0.6 });
    stand(brush, HOUSES[2]);
    clay('M-6 96C40 84 90 88 130 85S180 92 206 90V150H-6Z', '#3E7A5E', { thick: 1.6, shine: 0.6 });
    stand(brush, HOUSES[3]);
    clay('M-6 106C30 98 60 101 100 101S170 106 206 99V150H-6Z', '#4A8C66', { thick: 1.8, shine: 0.7 });
    // The way home, and light on it.
    clay('M70 101.5H84C90 112 116 116 120 134H78C84 120 70 112 70 101.5Z', '#E3C48E', { thick: 0.9, cast: 0.25 });
    flat(disc(78, 106, 16, 7), '#FFCB66', 0.4, 5);
    for (const [x, y, size, turn] of LEAVES) clay(leaf(x, y, size, turn), '#7FB45E', { thick: 0.7 });
    for (const [x, y] of FLOWERS) clay(disc(x, y, 1.4), '#F6E7B0', { thick: 0.4 });
  });
  line(panel, 1.3, '#D9A441');
}

function stand(brush: Brush, { suit, x, y, size, lean }: (typeof HOUSES)[number]) {
  const { canvas, flat } = brush;
  flat(disc(x, y - 22 * size, 44 * size), '#FFC870', 0.16, 9);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate(lean, 0, 0);
  canvas.scale(size, size);
  canvas.translate(-50, -FLOORS[suit]);
  paintHome(brush, suit);
  for (const [left, top, reach] of WINDOWS[suit]) flat(disc(left, top, reach * 1.1), '#FFB648', 0.4, 7);
  canvas.restore();
}

const STARS = [
  [22, 22, 4.4],
  [48, 16, 3],
  [74, 28, 3.8],
  [100, 17, 3.2],
  [114, 34, 2.6],
  [180, 20, 3.6],
  [184, 48, 2.6],
  [20, 46, 2.8],
] as const;

const LEAVES = [
  [20, 118, 12, -24],
  [24, 118, 13, 8],
  [28, 118, 10, 34],
  [168, 116, 12, -20],
  [172, 116, 14, 12],
  [142, 128, 9, -16],
  [145, 128, 10, 18],
  [48, 129, 8, -12],
  [51, 129, 9, 20],
] as const;

const FLOWERS = [
  [40, 114],
  [136, 112],
  [154, 121],
  [62, 124],
  [182, 126],
] as const;

export const pictures = {
  'freecell-village': { width: WIDTH * PIXELS, height: HEIGHT * PIXELS, quality: 72, draw: paintVillage },
};
