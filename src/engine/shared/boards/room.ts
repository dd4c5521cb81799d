import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle, newPaint, oval, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { SHARP, spreadLight } from '@/kit/canvas/still';
import { BLACK, type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { boardRect, lay, type Places } from './table';

export type RoomColours = {
  wall: Colour;
  felt: Colour;
  /** Of the board's front. */
  edge: Colour;
};

const GOLD: Colour = [236, 176, 70];
/** Pixels a point for what is soft. */
const COARSE = 0.25;
/** And for what is not: the boards' pictures are no finer. */
const DETAIL = Math.min(SHARP, 2.4);

const NIGHT: Colour = [34, 18, 12];

/** In the evening only the lamp above the table is lit. */
const EVENING = { wall: 0.34, felt: 0.5, lamp: [255, 206, 146] as Colour, glow: 0.2, board: 0.2 };
const DAY = { wall: 0.9, felt: 0.96, lamp: [255, 246, 226] as Colour, glow: 0.34, board: 0 };

const dimmed = (colour: Colour, part: number): Colour => [colour[0] * part, colour[1] * part, colour[2] * (part + 0.03)];

/** The round table with its felt and golden rim, and the board on it: all that never changes, painted once. */
export function paintRoom(places: Places, board: SkImage, colours: RoomColours, dark: boolean): SkImage {
  const { width, height, table, unit, thick } = places;
  const { x, y, rx, ry } = table;
  const hour = dark ? EVENING : DAY;
  const [wall, felt] = [dimmed(colours.wall, hour.wall), dimmed(colours.felt, hour.felt)];
  const edge = mix(colours.edge, NIGHT, hour.board);
  const shade = mix(wall, BLACK, 0.62);
  const top = oval(x, y, rx, ry);
  const matrix = lay(places);
  const whole = boardRect(places);
  const outline = Skia.RRectXY(whole, 0.2, 0.2);

  // So fine a noise takes long over a whole table: one piece is laid side by side.
  const thread = paintImage(200, 200, (canvas) => canvas.drawPaint(mottle(mix(felt, WHITE, 0.5), [4, 2.6], 0.075, 8, 2)));
  const nap = newPaint();
  const fine = Skia.Matrix();
  fine.scale(1 / DETAIL, 1 / DETAIL);
  nap.setShader(thread.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None, fine));

  const room = paintImage(Math.ceil(width * DETAIL), Math.ceil(height * DETAIL), (canvas) => {
    canvas.scale(DETAIL, DETAIL);
    spreadLight(canvas, width, height, COARSE, (small) => {
      small.drawPaint(
        across(
          [0, 0],
          [width, height],
          [
            [0, mix(wall, hour.lamp, 0.1)],
            [0.5, wall],
            [1, mix(wall, shade, 0.7)],
          ],
        ),
      );
      small.drawOval(oval(x + 6, y + 0.5 * unit, rx + 4, ry + 0.1 * unit), fill(shade, 0.75, 0.3 * unit));
    });

    canvas.drawOval(oval(x, y + 6, rx + 2, ry + 1), fill(mix(shade, BLACK, 0.3)));
    canvas.drawOval(top, fill(felt));
    inside(canvas, Skia.PathBuilder.Make().addOval(top).detach(), () => {
      const clouds = mottle(mix(felt, shade, 0.3), [60, 44], 0.16, 3, 4);
      spreadLight(canvas, width, height, COARSE, (small) => {
        small.drawOval(top, clouds);
        small.drawPaint(
          around(
            [0.3 * width, y - 0.5 * ry],
            1.15 * ry,
            [
              [0, hour.lamp, hour.glow],
              [0.45, hour.lamp, 0.4 * hour.glow],
              [1, hour.lamp, 0],
            ],
            dark ? BlendMode.Plus : undefined,
          ),
        );
        small.drawPaint(
          around([0.4 * width, y - 0.15 * ry], 1.3 * ry, [
            [0.55, shade, 0],
            [1, shade, dark ? 0.75 : 0.5],
          ]),
        );
        // The board's shadow, wide and then close.
        for (const [off, soft, strength] of [
          [0.5, 0.4, 0.5],
          [0.2, 0.12, 0.55],
        ]) {
          small.save();
          small.translate(off * unit, (thick + 0.6 * off) * unit);
          small.concat(matrix);
          small.drawRRect(outline, fill(mix(shade, BLACK, 0.5), strength, soft));
          small.restore();
        }
      });
      canvas.drawPaint(nap);
    });
    const gold = (part: number) => mix(GOLD, dark ? [70, 42, 30] : [150, 80, 20], part + (dark ? 0.3 : 0));
    const lit = across(
      [0, 0],
      [width, 0],
      [
        [0, gold(0.25)],
        [0.25, mix(GOLD, WHITE, dark ? 0.05 : 0.5)],
        [0.5, gold(0.1)],
        [0.75, mix(GOLD, WHITE, dark ? 0 : 0.3)],
        [1, gold(0.4)],
      ],
    );
    canvas.drawOval(oval(x, y + 2, rx, ry), line(gold(0.7), 4));
    canvas.drawOval(top, stroke(lit, 3.4));

    // The board's front, from below upwards.
    const steps = Math.ceil(thick * unit);
    canvas.save();
    canvas.clipRect(Skia.XYWHRect(0, places.near - 0.2 * unit, width, height), ClipOp.Intersect, false);
    for (let n = steps; n > 0; n--) {
      canvas.save();
      canvas.translate(0, n);
      canvas.concat(matrix);
      const part = n / steps;
      canvas.drawRRect(outline, fill(mix(mix(edge, WHITE, 0.14 * (1 - part)), BLACK, 0.5 * part)));
      canvas.restore();
    }
    canvas.restore();
    canvas.save();
    canvas.concat(matrix);
    canvas.drawImageRectOptions(
      board,
      Skia.XYWHRect(0, 0, board.width(), board.height()),
      whole,
      FilterMode.Linear,
      MipmapMode.Linear,
      newPaint(),
    );
    // The lamp lies on it, and the far corner on the right has less of it.
    const over = across(
      [0, 0],
      [places.columns, places.rows],
      [
        [0, [255, 244, 220], dark ? 0.05 : 0.16],
        [0.4, [255, 244, 220], 0],
        [0.41, NIGHT, 0],
        [1, NIGHT, dark ? 0.4 : 0.2],
      ],
    );
    canvas.drawRRect(outline, fill(NIGHT, hour.board));
    canvas.drawRRect(outline, over);
    canvas.restore();
  });
  thread.dispose();
  return room;
}
