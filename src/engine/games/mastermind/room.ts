/*
 * Paints the still background once, as a picture that the caller then owns. Places of lock, glass
 * and marbles come in from the layout, so their shades lie where the things will stand. The order
 * is that of the layers: wall, shade of the table, felt, shades on it, cloth, golden rim, and
 * light over everything.
 */
import { FilterMode, MipmapMode, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { across, around, fill, inside, line, mottle, newPaint, oval, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { SHARP, spreadLight } from '@/kit/canvas/still';
import type { Places } from './places';
import { GLASS, LOCK } from './sheet';

/**
 * At most two pixels a point, which limits the size of the picture.
 */
const DETAIL = Math.min(SHARP, 2);
const DAY = {
  pale: '#A9BC8E',
  wall: '#8BA275',
  deep: '#5F7552',
  felt: '#A6C084',
  low: '#7F9C64',
  shade: '#26361E',
  gold: ['#FFE5A0', '#D9962F'],
};
const NIGHT = {
  pale: '#4C5B45',
  wall: '#3A4836',
  deep: '#1D271D',
  felt: '#55694A',
  low: '#334530',
  shade: '#080D08',
  gold: ['#E0A95A', '#7A4A18'],
};

/** A green wall, and a round table with felt and a golden rim. */
export function paintRoom({ width, height, lock, glass, tray, marble }: Places, dark: boolean): SkImage {
  const tone = dark ? NIGHT : DAY;
  const foot = lock.y + LOCK.height * lock.scale;
  // The table begins behind the lock, at three tenths of its height, and ends 34 points below the
  // screen. With 0.74 of the width as radius it also runs out at both sides, so only its far edge
  // is seen.
  const back = foot - 0.3 * LOCK.height * lock.scale;
  const ry = (height + 34 - back) / 2;
  const [rx, x, y] = [0.74 * width, width / 2, back + ry];
  const top = oval(x, y, rx, ry);
  const thread = paintImage(160, 160, (canvas) => canvas.drawPaint(mottle(tone.pale, [3.4, 2.4], 0.13, 8, 2)));
  const nap = newPaint();
  const fine = Skia.Matrix();
  // Undoes the scale of the canvas, so that a pixel of the weave is a pixel of the picture.
  // Mirrored tiles meet without a seam.
  fine.scale(1 / DETAIL, 1 / DETAIL);
  nap.setShader(thread.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None, fine));
  const room = paintImage(Math.ceil(width * DETAIL), Math.ceil(height * DETAIL), (canvas) => {
    canvas.scale(DETAIL, DETAIL);
    spreadLight(canvas, width, height, 0.25, (small) => {
      small.drawPaint(
        across(
          [0, 0],
          [0.9 * width, 0.7 * height],
          [
            [0, tone.pale],
            [0.5, tone.wall],
            [1, tone.deep],
          ],
        ),
      );
      small.drawOval(oval(x + 8, y + 8, rx, ry + 4), fill(tone.shade, 0.5, 14));
    });
    canvas.drawOval(top, fill(tone.felt));
    // Everything up to the cloth is clipped to the table top, so no shade falls on the wall.
    inside(canvas, Skia.PathBuilder.Make().addOval(top).detach(), () => {
      spreadLight(canvas, width, height, 0.25, (small) => {
        small.drawPaint(
          across(
            [0, foot - 80],
            [width, height],
            [
              [0, tone.felt],
              [1, tone.low],
            ],
          ),
        );
        small.drawPaint(mottle(tone.low, [60, 40], 0.16, 3, 3));
        const shade = (opacity: number, blur: number) => fill(tone.shade, opacity, blur);
        // Lock and glass throw their shade to the lower right.
        const wide = LOCK.width * lock.scale;
        // Two shades for the lock: a wide soft one, and a narrow dark one close to its foot.
        small.drawOval({ x: lock.x + 14, y: foot - 20, width: wide + 20, height: 46 }, shade(0.4, 13));
        small.drawOval({ x: lock.x + 8, y: foot - 13, width: wide - 10, height: 20 }, shade(0.62, 4));
        const wideGlass = GLASS.columns * GLASS.cell * glass.scale;
        small.drawOval({ x: glass.x - 2, y: foot - 17, width: wideGlass + 12, height: 24 }, shade(0.6, 4));
        for (const spot of tray) small.drawOval(oval(spot.x + 5, spot.y + 0.42 * marble, 0.5 * marble, 0.2 * marble), shade(0.5, 4));
      });
      // The weave comes after the shades, so its threads show in them too.
      canvas.drawPaint(nap);
    });
    const gold = across(
      [0, 0],
      [width, 0],
      [
        [0, tone.gold[1]],
        [0.25, tone.gold[0]],
        [0.5, tone.gold[1]],
        [0.8, tone.gold[0]],
        [1, tone.gold[1]],
      ],
    );
    canvas.drawOval(oval(x, y - 1.6, rx, ry), line(tone.shade, 1.4, 0.3));
    canvas.drawOval(top, stroke(gold, 3.6));
    spreadLight(canvas, width, height, 0.25, (small) => {
      // Warm light changes to dark between 0.45 and 0.46, where both are fully clear, so no ring
      // is seen.
      small.drawPaint(
        around([0.14 * width, 0.1 * height], 1.15 * height, [
          [0, '#FFF6DC', dark ? 0.07 : 0.22],
          [0.45, '#FFF6DC', 0],
          [0.46, '#060C06', 0],
          [1, '#060C06', dark ? 0.5 : 0.3],
        ]),
      );
    });
  });
  // The cloth paint draws from this picture, so it may go only once the room is painted.
  thread.dispose();
  return room;
}
