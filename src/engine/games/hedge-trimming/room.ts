import { PathOp, type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { across, around, evenly, fill, inside, line, oval } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { LEAN } from './looks';
import { type Name, SHAPES } from './shapes';
import { type Place, shelfOf } from './world';

const ROOM = {
  light: {
    wall: ['#E3F2E2', '#C9E1CC', '#A3C7AE'],
    plate: ['#F4FFF6', '#D6EEDC', '#AFD2BA'],
    side: ['#CBE8D3', '#8FB99F'],
    shade: '#1D4632',
    light: 0.6,
  },
  dark: {
    wall: ['#26362E', '#1A2721', '#111A16'],
    plate: ['#8DAA98', '#6A8876', '#4A6455'],
    side: ['#56705F', '#2F4338'],
    shade: '#030806',
    light: 0.07,
  },
} as const;

/** So large are the finished ones on their shelf. */
export const SMALL = 0.21;

function drawPlate(canvas: SkCanvas, { plate, side, shade }: (typeof ROOM)[keyof typeof ROOM]) {
  const disc = (y: number, grow: number) => oval(0, y, 164 + grow, 44 + 0.3 * grow);
  canvas.drawOval(disc(30, 6), fill(shade, 0.34, 14));
  canvas.drawOval(disc(24, 1), fill(shade, 0.3, 4));
  canvas.drawOval(disc(19, 0), across([-164, 0], [164, 0], evenly(side)));
  canvas.drawRect({ x: -164, y: 8, width: 328, height: 11 }, across([-164, 0], [164, 0], evenly(side)));
  canvas.drawOval(disc(8, 0), across([-150, -30], [150, 50], evenly(plate)));
  canvas.drawOval(disc(8, -3), line('#FFFFFF', 1.6, 0.5));
  canvas.drawOval(oval(30, 18, 74, 17), fill(shade, 0.3, 8)); // what the pot and the bush keep from the light
}

/** Wall, plate, and the shelf on which the finished trees stand. */
export function paintRoom({ width, height }: PlayArea, place: Place, dark: boolean) {
  const look = ROOM[dark ? 'dark' : 'light'];
  const { x, y, scale } = place;
  return paintStill(
    [-x / scale, -y / scale, width / scale, height / scale],
    (canvas) => {
      canvas.drawPaint(across([-180, -600], [180, 120], evenly(look.wall)));
      canvas.drawPaint(
        around([-170, -430], 520, [
          [0, '#FFFFFF', look.light],
          [1, '#FFFFFF', 0],
        ]),
      );
      if (dark)
        canvas.drawPaint(
          around([-20, -210], 300, [
            [0, '#E6FFD8', 0.2],
            [1, '#E6FFD8', 0],
          ]),
        );
      const shelf = shelfOf(place);
      const board = (down: number, high: number) => Skia.RRectXY(Skia.XYWHRect(-158, shelf - 5 + down, 316, high), 6, 6);
      canvas.drawRRect(board(9, 15), fill(look.shade, 0.3, 7));
      canvas.drawRRect(board(3, 12), across([-158, 0], [158, 0], evenly(look.side)));
      canvas.drawRRect(board(0, 9), across([-158, shelf], [158, shelf + 8], evenly(look.plate)));
      drawPlate(canvas, look);
    },
    2 * scale,
  );
}

/** The outline of a shape, some points outside of it. */
function outlineOf(shape: Name, grow: number): SkPath {
  let whole: SkPath | null = null;
  for (const [x, y, z, rx, ry, rz] of SHAPES[shape]) {
    const one = Skia.PathBuilder.Make()
      .addOval(oval(x, y + LEAN * z, rx + grow, Math.hypot(ry, LEAN * rz) + grow))
      .detach();
    whole = whole ? Skia.Path.MakeFromOp(whole, one, PathOp.Union) : one;
    if (!whole) throw new Error(`There is no outline of ${shape}`);
  }
  if (!whole) throw new Error('A shape needs a body');
  return whole;
}

/** A gardener's string around it: twisted, with a shadow, and tied below. */
export function paintString(shape: Name) {
  const path = outlineOf(shape, 17);
  const dashed = line('#A9834F', 1.5, 0.9);
  dashed.setPathEffect(Skia.PathEffect.MakeDash([2.4, 3.4], 0));
  return paintStill(
    [-172, -392, 344, 330],
    (canvas) => {
      inside(
        canvas,
        Skia.PathBuilder.Make()
          .addRect(Skia.XYWHRect(-172, -392, 344, 306))
          .detach(),
        () => {
          canvas.save();
          canvas.translate(2.4, 3.4);
          canvas.drawPath(path, line('#143A26', 2.6, 0.32, 1.2));
          canvas.restore();
          canvas.drawPath(path, line('#8C6A3C', 3.4));
          canvas.drawPath(path, line('#F7E8C4', 2.4));
          canvas.drawPath(path, dashed);
        },
      );
    },
    2.5,
  );
}
