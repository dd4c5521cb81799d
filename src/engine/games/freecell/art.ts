import { ClipOp, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, fill, line, mottle, newPaint } from '@/kit/canvas/brush';
import { drawStamp, paintStill } from '@/kit/canvas/still';
import { litBy, pressPlace } from '../../shared/cards/cloth';
import { CORNER } from '../../shared/cards/sheet';
import { type Places, WOOD } from './places';
import { CELLS, COLUMNS, HOMES } from './rules';

const CLOTH = '#3F946B';
export const clothOf = ({ places }: Places) => ({ ink: CLOTH, rim: places[0].y - 40 });

const SHELF = '#B0453F';
const BRASS = '#E2AE4C';

/** A red shelf for those who wait, homes in brass, and hollows where columns begin. */
export function paintPlaces(canvas: SkCanvas, { width, height, places: at }: Places, dark: boolean) {
  const round = (width * CORNER) / 100;
  const box = (pile: number, out: number) =>
    Skia.RRectXY(Skia.XYWHRect(at[pile].x - out, at[pile].y - out, width + 2 * out, height + 2 * out), round + out, round + out);

  const hollow = paintStill([0, 0, width, height], (still) => pressPlace(still, width, CLOTH, dark));
  for (const pile of COLUMNS) drawStamp(canvas, hollow, at[pile].x, at[pile].y, 1, newPaint());
  hollow.image.dispose();
  HOMES.forEach((pile, suit) => {
    canvas.save();
    canvas.translate(0.8, 1.6);
    canvas.drawRRect(box(pile, 1.4), line([10, 14, 16], 2.4, 0.5, 1.4));
    canvas.restore();
    canvas.save();
    canvas.translate(at[pile].x, at[pile].y);
    pressPlace(canvas, width, CLOTH, dark, suit);
    canvas.restore();
    canvas.drawRRect(box(pile, 0.7), line(litBy(dark, '#8A5A1E'), 2.6));
    canvas.drawRRect(box(pile, 0.9), line(litBy(dark, BRASS), 1.7));
    canvas.drawRRect(box(pile, 1.3), line(litBy(dark, '#FFF0BE'), 0.5, 0.8));
  });

  const [first, last] = [at[CELLS[0]], at[CELLS[3]]];
  const wide = last.x - first.x + width + 2 * WOOD;
  const shelf = (down: number) =>
    Skia.RRectXY(Skia.XYWHRect(first.x - WOOD, first.y - WOOD + down, wide, height + 2 * WOOD), round + WOOD, round + WOOD);
  canvas.drawRRect(shelf(6), fill([16, 10, 14], dark ? 0.7 : 0.45, 5));
  canvas.drawRRect(shelf(3), fill(litBy(dark, '#6E241F')));
  const wood = litBy(dark, SHELF);
  canvas.drawRRect(
    shelf(0),
    across(
      [first.x, first.y],
      [first.x + wide * 0.4, first.y + height * 1.3],
      [
        [0, litBy(dark, '#CC6156')],
        [0.4, wood],
        [1, litBy(dark, '#93352F')],
      ],
    ),
  );
  canvas.save();
  canvas.clipRRect(shelf(0), ClipOp.Intersect, true);
  canvas.translate(0.6, 0.9);
  canvas.drawRRect(shelf(0), line([255, 214, 190], 1.6, dark ? 0.25 : 0.6, 0.5));
  canvas.restore();
  for (const pile of CELLS) canvas.drawRRect(box(pile, 0.3), fill(litBy(dark, '#64221E')));
  canvas.drawRRect(shelf(0), mottle(litBy(dark, '#4E1613'), [90, 3], 0.36, 5, 2));
  for (const pile of CELLS) {
    canvas.save();
    canvas.clipRRect(box(pile, 0.3), ClipOp.Intersect, true);
    canvas.translate(1.5, 2.4);
    canvas.drawRRect(box(pile, 1), line([20, 4, 6], 6, 0.6, 2.6));
    canvas.restore();
    canvas.drawRRect(box(pile, 0.3), line([255, 190, 160], 0.6, dark ? 0.16 : 0.35));
  }
}
