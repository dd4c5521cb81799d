import { FilterMode, MipmapMode, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle, newPaint, oval, polygon, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { spreadLight } from '@/kit/canvas/still';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import { GOLD, type RoomColours } from './colours';
import type { Places } from './places';

/** Pixels a point for what is soft. */
const COARSE = 0.25;

/** A blue wall, and in front of it a round table with felt and a golden rim. The board's shadow lies there already. */
export function paintRoom(places: Places, colours: RoomColours, dark: boolean): SkImage {
  const { width, height, table, board, ground, pitch } = places;
  const { wall, felt, shade, light, glow, dusk } = colours;
  const { x, y, rx, ry } = table;
  const top = oval(x, y, rx, ry);
  // So fine a noise takes long over a whole table: one piece is laid side by side.
  const thread = paintImage(200, 200, (canvas) => canvas.drawPaint(mottle(mix(felt, WHITE, 0.5), [3, 1.6], 0.12, 8, 2)));
  const nap = newPaint();
  nap.setShader(thread.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None));
  const room = paintImage(Math.ceil(width), Math.ceil(height), (canvas) => {
    spreadLight(canvas, width, height, COARSE, (small) => {
      small.drawPaint(
        across(
          [0, 0],
          [0, height],
          [
            [0, mix(wall, light, 0.05)],
            [0.55, wall],
            [1, mix(wall, shade, 0.6)],
          ],
        ),
      );
      small.drawPaint(
        around([0.12 * width, 0.1 * height], 0.7 * height, [
          [0, light, glow],
          [0.5, light, 0.32 * glow],
          [1, light, 0],
        ]),
      );
      small.drawPaint(
        around([0.42 * width, 0.4 * height], 0.75 * height, [
          [0.5, shade, 0],
          [1, shade, dusk],
        ]),
      );
      // The board's shadow on the wall, far behind it.
      const far = Skia.XYWHRect(board.x + 0.55 * pitch, board.y + 0.7 * pitch, board.width, board.height);
      small.drawRRect(Skia.RRectXY(far, pitch / 3, pitch / 3), fill(shade, dark ? 0.34 : 0.3, 0.35 * pitch));
      small.drawOval(oval(x, y + 0.5 * pitch, rx, ry + 0.1 * pitch), fill(mix(shade, BLACK, 0.3), 0.55, 0.2 * pitch));
    });
    // The rim, and below it the table's edge.
    canvas.drawOval(oval(x, y + 5.5, rx + 2, ry + 1), fill(mix(shade, BLACK, 0.45)));
    canvas.drawOval(top, fill(felt));
    inside(canvas, Skia.PathBuilder.Make().addOval(top).detach(), () => {
      const clouds = mottle(mix(felt, shade, 0.45), [26, 5], 0.3, 3, 3);
      spreadLight(canvas, width, height, COARSE, (small) => {
        small.drawOval(top, clouds);
        small.drawPaint(
          around([0.2 * width, y - 0.5 * ry], 0.9 * rx, [
            [0, light, dark ? 0.18 : 0.24],
            [1, light, 0],
          ]),
        );
        // Where the board stands, and what it takes from the light.
        const near = polygon([
          [board.x + 4, ground - 0.25 * pitch],
          [board.x + board.width, ground - 0.25 * pitch],
          [board.x + board.width + 0.7 * pitch, ground + 0.62 * pitch],
          [board.x + 0.8 * pitch, ground + 0.62 * pitch],
        ]);
        small.drawPath(near, fill(shade, dark ? 0.6 : 0.5, 0.16 * pitch));
      });
      canvas.drawPaint(nap);
    });
  });
  thread.dispose();
  return room;
}

/** The golden rim is too fine to be stretched: it is drawn anew in each frame, its shaded side first. */
export function newRim({ width }: Places, dark: boolean): [SkPaint, SkPaint] {
  const gold = (part: number) => mix(GOLD, dark ? [70, 42, 30] : [150, 80, 20], part);
  const shine = (part: number) => mix(GOLD, WHITE, dark ? 0.2 * part : part);
  const lit = across(
    [0, 0],
    [width, 0],
    [
      [0, gold(0.25)],
      [0.2, shine(0.5)],
      [0.45, gold(0.1)],
      [0.72, shine(0.3)],
      [1, gold(0.4)],
    ],
  );
  return [line(gold(0.7), 3.6), stroke(lit, 3.4)];
}
