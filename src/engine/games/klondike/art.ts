import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, line, newPaint } from '@/kit/canvas/brush';
import { drawStamp, paintStill } from '@/kit/canvas/still';
import { litBy, pressPlace } from '../../shared/cards/cloth';
import { CARD_HEIGHT, CORNER } from '../../shared/cards/sheet';
import type { Places } from './places';
import { COLUMNS, HOMES, STOCK } from './rules';

/** The green of the game's picture. */
const CLOTH = '#2F8458';
export const clothOf = ({ places }: Places) => ({ ink: CLOTH, rim: places[0].y - 38 });

/** Homes in brass, a tray for the stock, and hollows where columns begin. */
export function paintPlaces(canvas: SkCanvas, { width, height, places: at }: Places, dark: boolean) {
  const round = (width * CORNER) / 100;
  const box = (pile: number, out: number) =>
    Skia.RRectXY(Skia.XYWHRect(at[pile].x - out, at[pile].y - out, width + 2 * out, height + 2 * out), round + out, round + out);
  const hollow = paintStill([0, 0, width, height], (still) => pressPlace(still, width, CLOTH, dark));
  for (const pile of [...COLUMNS, STOCK]) drawStamp(canvas, hollow, at[pile].x, at[pile].y, 1, newPaint());
  hollow.image.dispose();
  // A ring in the empty stock: tap, and it begins anew.
  const { x, y } = at[STOCK];
  canvas.save();
  canvas.translate(x + width / 2, y + (width * CARD_HEIGHT) / 200);
  canvas.drawArc(
    { x: -width * 0.2, y: -width * 0.2, width: width * 0.4, height: width * 0.4 },
    -60,
    300,
    false,
    line(litBy(dark, '#8CC9A4'), 2.4, 0.6),
  );
  canvas.restore();
  HOMES.forEach((pile, suit) => {
    canvas.drawRRect(box(pile, 3), fill([8, 16, 14], dark ? 0.5 : 0.3, 3));
    canvas.save();
    canvas.translate(at[pile].x, at[pile].y);
    pressPlace(canvas, width, CLOTH, dark, suit);
    canvas.restore();
    canvas.drawRRect(box(pile, 0.7), line(litBy(dark, '#8A5A1E'), 2.8));
    canvas.drawRRect(box(pile, 0.9), line(litBy(dark, '#E2AE4C'), 1.8));
    canvas.drawRRect(box(pile, 1.3), line(litBy(dark, '#FFF0BE'), 0.5, 0.8));
  });
}
