import { ClipOp, type SkCanvas, Skia, type SkPath, type SkTypeface } from '@shopify/react-native-skia';
import { across, fill, line, stroke } from '@/kit/canvas/brush';
import { paintStill, SHARP, type Still, spreadLight } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { TINTS } from '../../shared/birds/sheet';
import { drawTiles } from '../../shared/rooms/tiles';
import { outlineOf } from './outline';
import type { Places } from './places';

const DAY = { wall: ['#CDBBA8', '#B4A08D', '#8F7C6B'], wood: [74, 58, 50] as Colour, shade: '#3A2A20', glint: 0.6, sun: 0.42 };
const EVENING = { wall: ['#4C4450', '#383340', '#24212E'], wood: [44, 34, 36] as Colour, shade: '#0C0812', glint: 0.16, sun: 0.1 };

/** The wall, the dark frame with its hollow, and the tray for the numbers. */
export function paintRoom({ width, height, side, cell, x, y, frame, tray }: Places, dark: boolean) {
  const tones = dark ? EVENING : DAY;
  const { wood, shade, glint } = tones;
  const wide = side * cell;
  const box = (out: number, down = 0, round = 0.26 * cell) =>
    Skia.RRectXY(Skia.XYWHRect(x - out, y - out + down, wide + 2 * out, wide + 2 * out), round, round);
  const [long, high] = [side * tray.pitch + 16, 1.16 * tray.size];
  const dish = (out: number, down = 0) => {
    const round = 0.34 * high + out;
    return Skia.RRectXY(
      Skia.XYWHRect(tray.x - long / 2 - out, tray.y - high / 2 - out + down, long + 2 * out, high + 2 * out),
      round,
      round,
    );
  };
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      drawTiles(canvas, { width, height }, tones, [0.09 * width, 0.16 * width], width / 3.7);
      spreadLight(canvas, width, height, 0.4, (small) => {
        small.drawRRect(box(frame, 18), fill(shade, 0.5, 15));
        small.save();
        small.translate(7, 0);
        small.drawRRect(box(frame, 9), fill(shade, 0.55, 5));
        small.restore();
      });
      // Dark wood, thick enough to stand on.
      canvas.drawRRect(box(frame, 10), fill(mix(wood, BLACK, 0.55)));
      canvas.drawRRect(box(frame, 5), fill(mix(wood, BLACK, 0.35)));
      canvas.drawRRect(
        box(frame),
        across(
          [x, y],
          [x + wide, y + wide],
          [
            [0, mix(wood, WHITE, 0.2 * glint + 0.06)],
            [0.5, wood],
            [1, mix(wood, BLACK, 0.25)],
          ],
        ),
      );
      canvas.drawRRect(
        box(frame - 1),
        stroke(
          across(
            [x, y],
            [x + wide, y + wide],
            [
              [0, [255, 226, 196], glint],
              [0.45, [255, 226, 196], 0.06],
              [1, BLACK, 0.3],
            ],
          ),
          1.8,
        ),
      );
      const hollow = box(1, 0, 0.2 * cell);
      canvas.drawRRect(hollow, fill(mix(wood, BLACK, 0.62)));
      // The tray is pressed into the shelf below.
      canvas.drawRRect(dish(1.5, 1.5), fill(WHITE, 0.4 * glint));
      canvas.drawRRect(dish(0), fill(mix(wood, BLACK, 0.1), 0.62));
      canvas.save();
      canvas.clipRRect(dish(0), ClipOp.Intersect, true);
      canvas.drawRRect(dish(3, 5), line(BLACK, 11, 0.6, 5));
      canvas.restore();
    },
    Math.min(SHARP, 2.4),
  );
}

/** A lid, poured in one piece over all cells of its cage. */
function drawLid(canvas: SkCanvas, path: SkPath, colour: Colour, cell: number, seams: readonly (readonly [number, number, boolean])[]) {
  const { x, y, width, height } = path.getBounds();
  const thick = 0.075 * cell;
  const low = (down: number, paint: ReturnType<typeof fill>) => {
    canvas.save();
    canvas.translate(0, down);
    canvas.drawPath(path, paint);
    canvas.restore();
  };
  low(thick + 2, fill(BLACK, 0.5, 2.4));
  low(thick, fill(mix(colour, BLACK, 0.46)));
  low(0.5 * thick, fill(mix(colour, BLACK, 0.34)));
  canvas.drawPath(
    path,
    across(
      [x, y],
      [x + 0.7 * width, y + height],
      [
        [0, mix(colour, WHITE, 0.14)],
        [0.5, colour],
        [1, mix(colour, BLACK, 0.09)],
      ],
    ),
  );
  canvas.save();
  canvas.clipPath(path, ClipOp.Intersect, true);
  for (const [sx, sy, upright] of seams) {
    const [ex, ey] = upright ? [sx, sy + cell] : [sx + cell, sy];
    canvas.drawLine(sx, sy, ex, ey, line(mix(colour, BLACK, 0.5), 1.5, 0.28, 0.6));
    canvas.drawLine(sx + 1.3, sy + 1.3, ex + 1.3, ey + 1.3, line(WHITE, 1.2, 0.26, 0.5));
  }
  const rim = 0.09 * cell;
  low(-0.5 * rim, line(mix(colour, BLACK, 0.6), 1.6 * rim, 0.55, 0.6 * rim));
  canvas.translate(0.42 * rim, 0.52 * rim);
  canvas.drawPath(path, line(mix(colour, WHITE, 0.74), 0.85 * rim, 0.9, 0.4 * rim));
  canvas.restore();
}

/** One picture for each cage, around the corner of the first cell. */
export function paintLid(cells: readonly number[], tint: number, { side, cell }: Places): Still {
  const path = outlineOf(cells, side, cell, 0.035 * cell, 0.16 * cell);
  const { x, y, width, height } = path.getBounds();
  const own = new Set(cells);
  const seams = cells.flatMap((n): (readonly [number, number, boolean])[] => {
    const [cx, cy] = [(n % side) * cell, Math.floor(n / side) * cell];
    const right = n % side < side - 1 && own.has(n + 1) ? [[cx + cell, cy, true] as const] : [];
    return own.has(n + side) ? [...right, [cx, cy + cell, false] as const] : right;
  });
  return paintStill(
    [x - 5, y - 4, width + 10, height + 0.16 * cell + 8],
    (canvas) => drawLid(canvas, path, TINTS[tint], cell, seams),
    Math.min(SHARP, 2.6),
  );
}

/** Numbers of cream enamel, as thick as a finger. One picture for each, around its middle. */
export function paintNumbers(size: number, count: number, typeface: SkTypeface): Still {
  const font = Skia.Font(typeface, 0.74 * size);
  return paintStill(
    [0, 0, count * size, size],
    (canvas) => {
      for (let n = 0; n < count; n++) {
        const text = String(n + 1);
        const wide = font.getGlyphWidths(font.getGlyphIDs(text))[0];
        const [x, y] = [(n + 0.5) * size - wide / 2, 0.76 * size];
        const thick = 0.07 * size;
        const fat = (ink: Colour, extra: number, opacity = 1, blur = 0) => line(ink, extra, opacity, blur);
        canvas.drawText(text, x + 0.03 * size, y + thick + 0.03 * size, fat([40, 20, 20], 0.06 * size, 0.5, 0.03 * size), font);
        for (let k = 5; k > 0; k--) {
          const down = (thick * k) / 5;
          const ink = mix([206, 182, 150], [150, 118, 92], k / 5);
          canvas.drawText(text, x, y + down, fill(ink), font);
          canvas.drawText(text, x, y + down, fat(ink, 0.05 * size), font);
        }
        const face = across(
          [0, 0.2 * size],
          [0, 0.8 * size],
          [
            [0, '#FFFDF6'],
            [1, '#F2E5CF'],
          ],
        );
        canvas.drawText(text, x, y, face, font);
        canvas.drawText(
          text,
          x,
          y,
          stroke(
            across(
              [0, 0.2 * size],
              [0, 0.8 * size],
              [
                [0, '#FFFFFF'],
                [1, '#EBDCC2'],
              ],
            ),
            0.05 * size,
          ),
          font,
        );
      }
    },
    Math.min(SHARP, 3),
  );
}
