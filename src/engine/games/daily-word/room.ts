/*
 * Paints the still pictures of the scene with Skia: the tiled floor, the almanac's leaf and the
 * signs on two keys. Sizes and colours come in as arguments, and a finished picture goes back for
 * others to draw. Soft light and shadow are painted coarsely, with the sharp shapes laid over
 * them. What is drawn later lies higher, so the order of the steps matters.
 */
import { type SkCanvas, type SkImage, Skia, type SkTypeface } from '@shopify/react-native-skia';
import { across, around, fill, line, newPaint, polygon, type Stop, shape } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still, spreadLight } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import type { PaperColours, RoomColours } from './colours';
import type { Places } from './places';

/** How finely light is painted, in pixels a point. */
const COARSE = 0.2;

/** A floor of large clay tiles, seen from above. */
export function paintRoom({ width, height, toolsTop }: Places, { floor, joint, light, glow, shade, dusk }: RoomColours): SkImage {
  return paintImage(Math.ceil(width), Math.ceil(height), (canvas) => {
    spreadLight(canvas, width, height, COARSE, (small) => {
      small.drawPaint(fill(floor));
      // Each stop is a place along the radius, a colour and its opacity: the glow has 0.36 of its
      // strength at 0.45 and is gone at the rim.
      const rays: Stop[] = [
        [0, light, glow],
        [0.45, light, 0.36 * glow],
        [1, light, 0],
      ];
      small.drawPaint(around([0.1 * width, 0.05 * height], 0.9 * height, rays));
      const corners: Stop[] = [
        [0.45, shade, 0],
        [1, shade, dusk],
      ];
      small.drawPaint(around([0.38 * width, 0.36 * height], 0.85 * height, corners));
    });
    const tile = Math.min(width, 520) / 2.6;
    const joints = Skia.PathBuilder.Make();
    // A window 390 wide has tiles of 150. Joints at -180, -30, 120 and 270 leave its middle, 195,
    // in the centre of a tile.
    for (let x = width / 2 - 2.5 * tile; x < width + tile; x += tile) joints.moveTo(x, -4).lineTo(x, height + 4);
    // One joint runs above the words, so that none runs through them.
    for (let y = toolsTop % tile; y < height + tile; y += tile) joints.moveTo(-4, y).lineTo(width + 4, y);
    const lines = joints.detach();
    // Three strokes of 0.13 lie over each other, so a joint is about 0.34 strong in its middle and
    // weaker at its sides.
    for (const wide of [5, 3, 1.4]) canvas.drawPath(lines, line(joint, wide, 0.13));
    canvas.translate(1.6, 1.8);
    canvas.drawPath(lines, line(light, 1.3, 0.22));
  });
}

/**
 * Room on each side of the leaf for its shadow, which is moved by 4 and 7 and blurred beyond its
 * edges.
 */
const AROUND = 18;
const BAND = 11;

/** A leaf of the almanac: torn off its band at the top, with others below it. Its corner is at (0, 0). */
export function paintLeaf({ leaf: { width, height } }: Places, { paper, edge, band }: PaperColours, dark: boolean): Still {
  // The torn edge: a tooth for each hole of the perforation.
  const teeth = Math.round(width / 7);
  // A leaf 340 wide has 49 teeth and 99 points. The count is odd, so both ends are high points,
  // 0.6 above BAND.
  const torn = Array.from({ length: 2 * teeth + 1 }, (_, n) => [(n * width) / (2 * teeth), BAND + (n % 2 ? 1.7 : -0.6)] as const);
  const sheet = polygon([...torn, [width, height - 1], [width - 1, height], [1, height], [0, height - 1]]);
  const area = [-AROUND, -AROUND, width + 2 * AROUND, height + 2 * AROUND] as const;
  const whole = Skia.RRectXY(Skia.XYWHRect(4, 7, width, height), 3, 3);
  // A blur has no fine detail to lose, so 0.4 pixels a point are enough.
  const shadow = paintStill(area, (canvas) => canvas.drawRRect(whole, fill(mix(edge, BLACK, 0.8), dark ? 0.7 : 0.42, 7)), 2 * COARSE);
  const leaf = paintStill(
    area,
    (canvas) => {
      drawStill(canvas, shadow, newPaint());
      for (const [n, x, y] of [
        [1, 2.4, 4],
        [2, -1.6, 2.2],
      ]) {
        const under = Skia.RRectXY(Skia.XYWHRect(x, y, width, height), 2, 2);
        canvas.drawRRect(under, fill(mix(paper, edge, 0.85 - 0.25 * n)));
      }
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-1, -3, width + 2, BAND + 5), 3, 3), fill(mix(band, BLACK, 0.12)));
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(-1, -3, width + 2, BAND + 2.6), 3, 3), fill(band));
      canvas.drawRect(Skia.XYWHRect(0, -2.4, width, 1), fill(WHITE, dark ? 0.1 : 0.35));
      // The sheet's shadow on what lies below it: the farther copy is the weaker one, which
      // softens the rim.
      for (const [down, strength] of [
        [2.2, 0.12],
        [1.1, 0.24],
      ]) {
        canvas.save();
        canvas.translate(0.5 * down, down);
        canvas.drawPath(sheet, fill(mix(edge, BLACK, 0.7), strength));
        canvas.restore();
      }
      const sheen: Stop[] = [
        [0, mix(paper, WHITE, dark ? 0.05 : 0.4)],
        [0.5, paper],
        [1, mix(paper, edge, 0.3)],
      ];
      canvas.drawPath(sheet, across([0, 0], [width, height], sheen));
    },
    2,
  );
  // The shadow is part of the leaf's picture by now, so its own image can go, but no sooner.
  shadow.image.dispose();
  return leaf;
}

const SEND = 'Send';
const ERASE = 'M-9.5 0L-3.6 -6.4H9V6.4H-3.6ZM-0.4 -2.5L4.8 2.5M4.8 -2.5L-0.4 2.5';

/** What is inlaid in the keys that send and take back: a word, for an arrow would point at the next key, and a sign. */
export function paintSigns(ink: PaperColours['ink'], pitch: number, typeface: SkTypeface): Still[] {
  const size = pitch / 37;
  const font = Skia.Font(typeface, 16.5 * size);
  font.setSubpixel(true);
  const half = textWidth(font, SEND) / 2;
  const erase = shape(ERASE, size, size);
  // White goes first, moved a little down and right; the ink then covers all but a thin rim, which
  // makes the sign look sunk into the key.
  const inlaid = (draw: (canvas: SkCanvas, ink: PaperColours['ink'], opacity: number) => void) =>
    paintStill([-24 * size, -10 * size, 48 * size, 20 * size], (canvas) => {
      canvas.translate(0.5, 0.8);
      draw(canvas, WHITE, 0.35);
      canvas.translate(-0.5, -0.8);
      draw(canvas, ink, 1);
    });
  // The same order as SEND and ERASE have among the keys.
  return [
    inlaid((canvas, colour, opacity) => canvas.drawText(SEND, -half, 5.7 * size, fill(colour, opacity), font)),
    inlaid((canvas, colour, opacity) => canvas.drawPath(erase, line(colour, 2 * size, opacity))),
  ];
}
