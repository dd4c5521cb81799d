import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import type { WallColours } from '@/engine/games/water-sort/colours';
import { WALL_SIZE } from '@/engine/games/water-sort/wall';
import { around, fill, line, mottle, type Point, polygon } from '@/kit/canvas/brush';
import { mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

const TILE = 82;
const GROUT = 1.6;
const { width, height } = WALL_SIZE;

function drawTiles(canvas: SkCanvas, { clay, sun, shade }: WallColours) {
  canvas.drawColor(Skia.Color(`rgb(${mix(clay, shade, 0.42).map(Math.round).join(',')})`));
  const left = (width / 2) % TILE;
  for (let row = -1; row * TILE < height; row++) {
    for (let column = -1; column * TILE < width; column++) {
      const [x, y] = [left + column * TILE, 24 + row * TILE];
      const own = mix(clay, hash01(13 * row + column) > 0.5 ? sun : shade, 0.05 * hash01(7 * row + 3 * column));
      const side = TILE - GROUT;
      const body = Skia.RRectXY(Skia.XYWHRect(x, y, side, side), 3.5, 3.5);
      canvas.drawRRect(body, fill(own));
      const lit: Point[] = [
        [x + 1.6, y + side - 3],
        [x + 1.6, y + 1.6],
        [x + side - 3, y + 1.6],
      ];
      const dark: Point[] = lit.map(([px, py]) => [2 * x + side - px, 2 * y + side - py]);
      canvas.drawPath(polygon(lit, false), line(sun, 1.6, 0.2));
      canvas.drawPath(polygon(dark, false), line(shade, 1.8, 0.16));
    }
  }
}

/** A window's light lies aslant on the wall, with the shadow of its bars. */
function drawWindow(canvas: SkCanvas, { sun, day }: WallColours) {
  const light = fill(sun, day, 7);
  const [x, y] = [0.46 * width, 0.11 * height];
  const [wide, high] = [122, 182];
  for (const [column, row] of [
    [0, 0],
    [1, 0],
    [0, 1],
    [1, 1],
  ]) {
    const corner = (right: number, down: number): Point => [
      x + right * (wide + 12) - 0.34 * down * (high + 12),
      y + down * (high + 12) + 0.2 * right * (wide + 12),
    ];
    const [far, deep] = [column + wide / (wide + 12), row + high / (high + 12)];
    canvas.drawPath(polygon([corner(column, row), corner(far, row), corner(far, deep), corner(column, deep)]), light);
  }
}

/** The whole wall, for any window: it is shown from its top middle. */
export function drawWall(canvas: SkCanvas, colours: WallColours) {
  const { sun, shade } = colours;
  drawTiles(canvas, colours);
  drawWindow(canvas, colours);
  canvas.drawPaint(mottle(shade, [60, 44], 0.045, 4, 2));
  canvas.drawPaint(mottle(sun, [3.2, 2.6], 0.05, 9, 2));
  canvas.drawPaint(
    around([0.42 * width, 0.34 * height], 0.9 * height, [
      [0, sun, 0.07],
      [0.4, shade, 0],
      [1, shade, 0.34],
    ]),
  );
}
