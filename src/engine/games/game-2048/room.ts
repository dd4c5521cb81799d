import { ClipOp, type SkImage, Skia, type SkPicture, type SkTypeface } from '@shopify/react-native-skia';
import { across, fill, line, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { paintStill, record } from '@/kit/canvas/still';
import { textWidth } from '@/kit/canvas/textWidth';
import { BLACK, mix, WHITE } from '@/kit/numbers/colour';
import { middleOf } from '../../shared/cells/layout';
import { drawTiledRoom } from '../../shared/rooms/tiles';
import type { RoomColours } from './colours';
import { numberOf } from './game';
import type { Places } from './places';
import { FIRST } from './pyramid';

/** Pixels for each point of the board. */
export const DETAIL = 2;
/** Around the board in its picture, in points. */
export const MARGIN = 2;
/** How far the board's front shows below it. */
const FRONT = 8;
const ROUND = 16;

/** Blue tiles; the board's shadow lies there already. */
export function paintRoom({ width, height, homes, cube, x, y, board }: Places, colours: RoomColours): SkImage {
  return paintImage(Math.ceil(width), Math.ceil(height), (canvas) => {
    drawTiledRoom(canvas, { width, height }, { ...colours, bend: homes[0].y + 0.5 * cube });
    const form = Skia.RRectXY(Skia.XYWHRect(x + 6, y + FRONT + 7, board.width - 3, board.height - 4), ROUND, ROUND);
    canvas.drawRRect(form, fill(mix(colours.shade, BLACK, 0.2), 0.62, 8));
  });
}

/** Somebody has drawn on the wall, in chalk, which block shall stand where. The wall's own picture is too coarse for numbers. */
export function recordPlan({ homes, cube }: Places, { light }: RoomColours, typeface: SkTypeface): SkPicture {
  const side = 0.94 * cube;
  const chalk = mix(light, WHITE, 0.6);
  const edge = line(chalk, 1.5, 0.24);
  const ink = fill(chalk, 0.5);
  return record((canvas) =>
    homes.forEach(({ x, y }, n) => {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(x - side / 2, y - side / 2, side, side), 0.17 * side, 0.17 * side), edge);
      const number = String(numberOf(FIRST + n));
      const font = Skia.Font(typeface, side * (number.length > 3 ? 0.35 : number.length > 2 ? 0.42 : 0.5));
      font.setSubpixel(true);
      canvas.drawText(number, x - textWidth(font, number) / 2, y + 0.36 * font.getSize(), ink, font);
    }),
  );
}

/** A tray of the same glazed clay, with a hollow for each block. Its corner lies `MARGIN` points in from the picture's. */
export function paintTray({ board }: Places, colours: RoomColours, dark: boolean): SkImage {
  const { tray, shade } = colours;
  const { width, height, cell } = board;
  const outline = (inset: number, y = 0) =>
    Skia.RRectXY(Skia.XYWHRect(inset, y + inset, width - 2 * inset, height - 2 * inset), ROUND - inset, ROUND - inset);
  const hollow = paintHollow(cell, colours, dark);
  const rim = across(
    [0.2 * width, 0],
    [0.8 * width, height],
    [
      [0, WHITE, dark ? 0.2 : 0.55],
      [0.45, WHITE, 0.05],
      [1, BLACK, 0.3],
    ],
  );
  const pixels = (points: number) => Math.ceil((points + 2 * MARGIN) * DETAIL);
  const picture = paintImage(pixels(width), pixels(height + FRONT), (canvas) => {
    canvas.scale(DETAIL, DETAIL);
    canvas.translate(MARGIN, MARGIN);
    canvas.drawRRect(outline(0, FRONT), fill(mix(tray, shade, 0.62)));
    canvas.drawRRect(outline(0), fill(tray));
    canvas.drawRRect(outline(0.9), stroke(rim, 1.6));
    // At whole pixels, where nothing has to be smoothed.
    canvas.scale(1 / DETAIL, 1 / DETAIL);
    const corner = (at: number) => Math.round((middleOf(board, at) + hollow.place.x) * DETAIL);
    for (let row = 0; row < board.rows; row++) {
      for (let column = 0; column < board.columns; column++) canvas.drawImage(hollow.image, corner(column), corner(row));
    }
  });
  hollow.image.dispose();
  return picture;
}

function paintHollow(cell: number, { hollow, shade, light }: RoomColours, dark: boolean) {
  const round = 0.17 * cell;
  const square = (side: number, x: number, y = x) => Skia.RRectXY(Skia.XYWHRect(x, y, side, side), round, round);
  const form = square(cell, -cell / 2);
  const room = cell / 2 + 3;
  return paintStill(
    [-room, -room, 2 * room, 2 * room],
    (canvas) => {
      // The far edge of a hollow shines, the near one throws its shadow in.
      canvas.drawRRect(square(cell, 0.9 - cell / 2, 1.2 - cell / 2), fill(light, dark ? 0.16 : 0.34, 0.6));
      canvas.drawRRect(form, fill(hollow));
      canvas.clipRRect(form, ClipOp.Intersect, true);
      canvas.drawRRect(square(1.25 * cell, -0.57 * cell), line(mix(shade, BLACK, 0.3), 0.16 * cell, 0.62, 0.055 * cell));
    },
    DETAIL,
  );
}
