import { BlendMode, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia } from '@shopify/react-native-skia';
import { across, around, channels, fill, line, onto, type Point, polygon, type Stop } from '@/kit/canvas/brush';
import type { PlayArea } from '@/kit/frame/area';
import { mix } from '@/kit/numbers/colour';
import { NEXT_X, type Place, SCALES } from './bowl';

type Mode = { near: string; far: string; sun: string; sunny: number; night: number };

export const ROOMS: Record<'light' | 'dark', Mode> = {
  light: { near: '#CFABD0', far: '#74518A', sun: '#FFC27A', sunny: 0.2, night: 0 },
  dark: { near: '#4A3356', far: '#1B1223', sun: '#8F9BD8', sunny: 0.1, night: 0.62 },
};

/** The far edge of the table is so many points of the bowl above its floor. */
const EDGE = -34;
export const edgeOf = ({ y, scale }: Place) => Math.floor(y + EDGE * scale);

/** The wall, with the light of a window behind us, and darker where the table begins. */
export function paintWall(canvas: SkCanvas, { width, height }: PlayArea, place: Place, { near, far, sun, sunny }: Mode) {
  const glow = [0, 0.12, 0.25, 0.4, 0.6, 0.8, 1];
  canvas.drawPaint(
    around(
      [0.1 * width, 0.06 * height],
      1.05 * height,
      glow.map((at): Stop => [at, mix(channels(far), channels(near), Math.exp(-5 * at * at))]),
    ),
  );
  const pane = (column: number, row: number) => {
    const at = (x: number, y: number): Point => [
      (0.5 + 0.25 * (column + x) - 0.075 * (row + y)) * width,
      0.09 * height + 0.21 * (row + y) * width,
    ];
    return polygon([at(0.06, 0.06), at(0.94, 0.06), at(0.94, 0.94), at(0.06, 0.94)]);
  };
  for (const column of [0, 1]) {
    for (const row of [0, 1]) {
      canvas.drawPath(pane(column, row), onto(fill(sun, sunny * (1 - 0.3 * column), 5 + 6 * column + 2 * row), BlendMode.Plus));
    }
  }
  const [edge, soft] = [edgeOf(place), 26 * place.scale];
  canvas.drawRect(
    Skia.XYWHRect(0, edge - soft, width, soft),
    across(
      [0, edge - soft],
      [0, edge],
      [
        [0, '#2A1236', 0],
        [1, '#2A1236', 0.3],
      ],
    ),
  );
}

/** The table of oak boards, with the shadow of the scales and the saucer for the next fruit. */
export function paintTable(canvas: SkCanvas, { width, height }: PlayArea, place: Place, boards: SkImage, { night }: Mode) {
  const { x, y, scale } = place;
  const top = edgeOf(place);
  const deep = height - top;
  const all = Skia.XYWHRect(0, top, width, deep);
  const whole = Skia.XYWHRect(0, 0, boards.width(), boards.height());
  canvas.drawImageRectOptions(boards, whole, all, FilterMode.Linear, MipmapMode.None);
  if (night) canvas.drawRect(all, fill('#170C1E', night));

  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  const foot = SCALES.height;
  const shade = (at: number, down: number, rx: number, ry: number, opacity: number, blur: number) =>
    canvas.drawOval(Skia.XYWHRect(at - rx, down - ry, 2 * rx, 2 * ry), fill('#240D1E', opacity, blur));
  shade(16, foot + 1, 132, 12, 0.5, 8);
  shade(3, foot - 1, SCALES.half + 3, 5, 0.6, 2.5);
  paintSaucer(canvas, NEXT_X, foot - 4, night);
  canvas.restore();
}

function paintSaucer(canvas: SkCanvas, x: number, y: number, night: number) {
  const ring = (rx: number, ry: number, down: number) => Skia.XYWHRect(x - rx, y + down - ry, 2 * rx, 2 * ry);
  canvas.drawOval(ring(34, 8, 5), fill('#240D1E', 0.5, 3));
  const china = across(
    [x - 32, y],
    [x + 32, y + 6],
    [
      [0, '#FFF8EE'],
      [1, '#C9B3C6'],
    ],
  );
  canvas.drawOval(ring(32, 8.5, 0), china);
  canvas.drawOval(ring(22, 5, -0.6), fill('#8D6E94', 0.35, 1));
  canvas.drawOval(ring(31, 8, -0.2), line('#7A5688', 1.1, 0.75));
  if (night) canvas.drawOval(ring(32.5, 9, 0), fill('#2A1630', 0.5));
}
