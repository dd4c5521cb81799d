import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { GUESTS } from '@/engine/shared/bees/sheet';
import { across, around, fill, inside, line, newPaint } from '@/kit/canvas/brush';
import type { Colour } from '@/kit/numbers/colour';
import { egg, type Far, limb, type Part, sculpt, slab, tube } from '../clay/sculpt';

const YELLOW: Colour = [250, 194, 40];
const BROWN: Colour = [74, 42, 28];

/** Egg-shaped, with two bands, asleep and smiling. It looks to the left. */
function bee(): Part[] {
  const band = (x: number, y: number): Colour | undefined => {
    const along = x - 0.012 * (y - 34) ** 2;
    return (along > 43 && along < 50) || (along > 58 && along < 65) ? BROWN : undefined;
  };
  const arc =
    (cx: number, cy: number): Far =>
    (x, y) =>
      y < cy - 0.6 ? 9 : Math.abs(Math.hypot(x - cx, y - cy) - 3.6) - 0.95;
  return [
    { skin: { colour: YELLOW, warm: [255, 150, 30], gloss: 0.2, rough: 0.08, paint: band }, high: egg(54, 35, 26, 20, 20, 10, 0.1) },
    { skin: { colour: BROWN, gloss: 0.2 }, high: tube(limb(78, 38, 2.4, 85, 40, 0.5), 2.4, 8) },
    { skin: { colour: YELLOW, warm: [255, 150, 30], gloss: 0.22, rough: 0.08 }, high: egg(22, 30, 17, 16.5, 17, 16) },
    { skin: { colour: BROWN, gloss: 0.1 }, high: (x, y) => (Math.min(arc(12.6, 30)(x, y), arc(25, 31)(x, y)) < 0 ? 34 : Number.NaN) },
    { skin: { colour: [240, 120, 70], gloss: 0.1 }, high: (x, y) => (Math.hypot(x - 30.5, y - 37) < 2.6 ? 33 : Number.NaN) },
    {
      skin: { colour: BROWN, gloss: 0.3 },
      high: tube((x, y) => Math.min(limb(15, 15, 1.1, 9, 6, 1.1)(x, y), limb(23, 14, 1.1, 22, 5, 1.1)(x, y)), 1.1, 20),
    },
    { skin: { colour: BROWN, gloss: 0.5 }, high: egg(8.6, 5.6, 2.4, 2.4, 2.4, 20) },
    { skin: { colour: BROWN, gloss: 0.5 }, high: egg(22, 4.6, 2.4, 2.4, 2.4, 20) },
  ];
}

/** The queen from the front, with open eyes that are drawn later, and a crown that sits a little askew. */
function queen(): Part[] {
  const tooth = (x: number, y: number) => {
    const [u, v] = [x - 40 - 0.12 * (y - 20), y - 20 + 0.12 * (x - 40)];
    const top = -5 - 8 * Math.abs((((((u + 17) / 8.5) % 2) + 2) % 2) - 1);
    return Math.max(Math.abs(u) - 17, v - 6, top - v);
  };
  return [
    { skin: { colour: YELLOW, warm: [255, 150, 30], gloss: 0.2, rough: 0.06 }, high: egg(38, 50, 29, 28, 26, 4) },
    { skin: { colour: [250, 238, 214], gloss: 0.15 }, high: egg(38, 82, 31, 14, 20, 14) },
    {
      skin: { colour: [238, 112, 70], gloss: 0.1 },
      high: (x, y) => (Math.min(Math.hypot((x - 18) / 1.3, y - 60), Math.hypot((x - 58) / 1.3, y - 60)) < 3.4 ? 28 : Number.NaN),
    },
    {
      skin: { colour: BROWN, gloss: 0.1 },
      high: (x, y) => (y > 60 && Math.abs(Math.hypot(x - 38, y - 59.4) - 4.6) < 1.1 ? 31 : Number.NaN),
    },
    { skin: { colour: [255, 196, 62], warm: [255, 140, 20], gloss: 0.9, metal: 0.5 }, high: slab(tooth, 1.8, 34) },
    { skin: { colour: [226, 60, 62], gloss: 1 }, high: egg(39.6, 21, 2.9, 2.9, 3, 34) },
  ];
}

function drawWing(canvas: SkCanvas) {
  const path = Skia.Path.MakeFromSVGString('M15 43 C6 36 1 20 5 9 C9 -1 22 -1 26 9 C29 20 24 36 15 43Z');
  if (!path) return;
  canvas.drawPath(
    path,
    across(
      [4, 4],
      [26, 40],
      [
        [0, '#FFFFFF', 0.98],
        [0.6, '#EEF4FB', 0.9],
        [1, '#B9CDE2', 0.86],
      ],
    ),
  );
  inside(canvas, path, () => {
    canvas.drawPath(path, line('#6E8FB4', 3, 0.5, 1.6));
    canvas.drawLine(15, 42, 13, 12, line('#9DB6D0', 0.9, 0.6));
    canvas.drawLine(15, 34, 21, 15, line('#9DB6D0', 0.8, 0.5));
  });
}

function drawDrop(canvas: SkCanvas) {
  const path = Skia.Path.MakeFromSVGString('M10 1 C11 9 18 14 18 20 A8 8 0 0 1 2 20 C2 14 9 9 10 1Z');
  if (!path) return;
  canvas.drawPath(
    path,
    around([12, 23], 15, [
      [0, '#FFD873'],
      [0.5, '#F2A21E'],
      [1, '#B9640C'],
    ]),
  );
  canvas.drawOval({ x: 5, y: 14, width: 4, height: 7 }, fill('#FFFFFF', 0.85, 0.6));
}

export const pictures = {
  'spelling-hive-guests': {
    width: GUESTS.width * GUESTS.detail,
    height: GUESTS.height * GUESTS.detail,
    quality: 84,
    draw(canvas: SkCanvas) {
      const { detail } = GUESTS;
      canvas.drawImage(sculpt(88, 60, detail, bee(), { fine: 3 }), 0, 0, newPaint());
      canvas.drawImage(sculpt(76, 84, detail, queen(), { fine: 3 }), 124 * detail, 0, newPaint());
      canvas.scale(detail, detail);
      canvas.save();
      canvas.translate(90, 0);
      drawWing(canvas);
      canvas.restore();
      canvas.translate(204, 0);
      drawDrop(canvas);
    },
  },
};
