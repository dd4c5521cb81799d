import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, mottle, onto } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import type { Places } from './board';

const PALE: Colour = [178, 211, 214];

/** A table under a cloth, as in the picture of the game. */
export function paintRoom({ area: { width, height }, dark, colors }: Looks) {
  const pale = parseColor(colors[1] ?? '') ?? PALE;
  const cloth = dark ? mix([70, 112, 116], BLACK, 0.62) : mix(pale, [104, 158, 158], 0.5);
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(
        across(
          [0, 0],
          [width, height],
          [
            [0, mix(cloth, WHITE, dark ? 0.07 : 0.22)],
            [0.5, cloth],
            [1, mix(cloth, BLACK, dark ? 0.34 : 0.16)],
          ],
        ),
      );
      const [seam, edge] = [line(BLACK, 1.5, dark ? 0.28 : 0.1, 0.7), line(WHITE, 1.2, dark ? 0.05 : 0.2, 0.6)];
      const side = width / 4.4;
      for (let n = -1; n < 6; n++) {
        const x = n * side + 0.2 * side;
        canvas.drawLine(x, 0, x - 8, height, seam);
        canvas.drawLine(x + 1.6, 0, x - 6.4, height, edge);
      }
      for (let y = 0.3 * side; y < height; y += side) {
        canvas.drawLine(0, y, width, y + 3, seam);
        canvas.drawLine(0, y + 1.6, width, y + 4.6, edge);
      }
    },
    1.5,
  );
}

/** Light that water throws on the ground: a net whose meshes are never alike. */
function drawCaustics(canvas: SkCanvas, x: number, y: number, width: number, height: number) {
  const mesh = 34;
  const at = (i: number, j: number): [number, number] => [
    x + (i + 0.72 * hash01(17 * i + 31 * j) + (j % 2) * 0.5 - 0.6) * mesh,
    y + (j + 0.72 * hash01(7 * i + 13 * j + 5) - 0.6) * mesh,
  ];
  for (let j = 0; j * mesh < height + 2 * mesh; j++) {
    for (let i = 0; i * mesh < width + 2 * mesh; i++) {
      const [ax, ay] = at(i, j);
      for (const [bx, by] of [at(i + 1, j), at(i + (j % 2), j + 1)]) {
        const bend = 9 * (hash01(ax + by) - 0.5);
        const path = Skia.PathBuilder.Make()
          .moveTo(ax, ay)
          .quadTo((ax + bx) / 2 + bend, (ay + by) / 2 - bend, bx, by)
          .detach();
        canvas.drawPath(path, line('#DDFBF8', 1.1 + 1.6 * hash01(bx), 0.1 + 0.12 * hash01(ay + bx), 1.1));
      }
    }
  }
}

/** Deep water from one side to the other: dark, and in a hurry. */
function drawChannel(canvas: SkCanvas, { pool: { x, width }, y, cell }: Places, channel: number) {
  const middle = y + channel * cell;
  const band = Skia.PathBuilder.Make().moveTo(x - 20, middle);
  for (let n = 0; n <= 8; n++) band.lineTo(x + (n / 8) * width, middle - (0.42 + 0.1 * hash01(n + 20)) * cell);
  for (let n = 8; n >= 0; n--) band.lineTo(x + (n / 8) * width, middle + (0.42 + 0.1 * hash01(n + 70)) * cell);
  canvas.drawPath(band.close().detach(), fill('#17607F', 0.55, 0.07 * cell));
  canvas.drawRect(Skia.XYWHRect(x - 10, middle - 0.24 * cell, width + 20, 0.5 * cell), fill('#0F4A68', 0.5, 0.13 * cell));
  for (let n = 0; n < 34; n++) {
    const [from, down] = [x + width * hash01(n + 3), middle + 0.7 * cell * (hash01(n + 50) - 0.5)];
    canvas.drawLine(from, down, from + 16 + 30 * hash01(n), down, line('#BFEFF2', 1.4, 0.2 + 0.2 * hash01(n + 9), 0.7));
  }
}

/** A pool with a rim of white clay. */
export function paintPool(place: Places, channel?: number) {
  const {
    pool: { x, y, width, height },
    rim,
  } = place;
  const round = Math.min(42, 0.11 * width);
  const ring = (grow: number, down = 0) =>
    Skia.RRectXY(Skia.XYWHRect(x - grow, y - grow + down, width + 2 * grow, height + 2 * grow), round + grow, round + grow);
  return paintStill(
    [x - rim - 22, y - rim - 14, width + 2 * rim + 44, height + 2 * rim + 44],
    (canvas) => {
      canvas.drawRRect(ring(rim - 1, 9), fill('#08222A', 0.42, 9));
      canvas.drawRRect(ring(rim, 3), fill('#B7B2A4'));
      canvas.drawRRect(
        ring(rim),
        across(
          [x, y],
          [x + 0.4 * width, y + height],
          [
            [0, '#FFFDF6'],
            [0.5, '#F3EEE2'],
            [1, '#DDD6C8'],
          ],
        ),
      );
      canvas.drawRRect(ring(0.56 * rim), line(WHITE, 0.3 * rim, 0.8, 0.14 * rim));
      canvas.save();
      canvas.clipRRect(ring(0), ClipOp.Intersect, true);
      canvas.drawPaint(
        across(
          [x, y],
          [x + 0.3 * width, y + height],
          [
            [0, '#86D8DE'],
            [0.45, '#66C4D2'],
            [1, '#469FBC'],
          ],
        ),
      );
      canvas.drawPaint(onto(mottle('#2E88A8', [130, 90], 0.22, 4)));
      canvas.drawPaint(onto(mottle('#B8F2EC', [90, 120], 0.16, 11)));
      drawCaustics(canvas, x, y, width, height);
      if (channel !== undefined) drawChannel(canvas, place, channel);
      // the rim throws its shadow in
      canvas.drawRRect(ring(5, 0), line('#164E66', 14, 0.6, 6));
      canvas.drawRRect(ring(4, 7), line('#164E66', 12, 0.4, 6));
      canvas.restore();
      canvas.drawRRect(ring(0.3), line('#FFFFFF', 1.3, 0.75));
    },
    2,
  );
}
