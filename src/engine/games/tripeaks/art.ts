import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { line } from '@/kit/canvas/brush';
import { litBy, pressPlace } from '../../shared/cards/cloth';
import type { Places } from './places';
import { OPEN, STOCK } from './rules';

/** The light green of the game's picture. */
const CLOTH = '#86B47C';
export const clothOf = ({ hills }: Places) => ({ ink: CLOTH, rim: hills.y + 40 * hills.size });

/** Hollows for the stock and, in brass, the open card. */
export function paintPlaces(canvas: SkCanvas, { width, height, places }: Places, dark: boolean) {
  for (const pile of [STOCK, OPEN]) {
    canvas.save();
    canvas.translate(places[pile].x, places[pile].y);
    pressPlace(canvas, width, CLOTH, dark);
    if (pile === OPEN) {
      const outline = Skia.RRectXY(Skia.XYWHRect(-0.7, -0.7, width + 1.4, height + 1.4), 4, 4);
      canvas.drawRRect(outline, line(litBy(dark, '#8A5A1E'), 2.6));
      canvas.drawRRect(outline, line(litBy(dark, '#EAB95A'), 1.6));
    }
    canvas.restore();
  }
}
