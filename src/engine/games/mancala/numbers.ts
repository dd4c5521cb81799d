import { type SkHostRect, Skia, type SkTypeface } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { paintStill, type Still } from '@/kit/canvas/still';
import { ALL } from './board';

/** More than this nobody counts at a glance. */
export const GLANCE = 7;

/** Pixels across and down a number, and how high its digits are written. */
export const CELL = { width: 52, height: 44, size: 36 };
const COLUMNS = 7;

export type Numbers = { picture: Still; cells: SkHostRect[] };

/** All numbers of seeds, burnt into the wood: a dark stroke, and light on its lower edge. */
export function paintNumbers(typeface: SkTypeface): Numbers {
  const font = Skia.Font(typeface, CELL.size);
  const [ink, edge] = [fill('#5B3414', 0.9), fill('#FFF3D2', 0.7)];
  const { width, height } = CELL;
  const cells = Array.from({ length: ALL + 1 }, (_, n) =>
    Skia.XYWHRect((n % COLUMNS) * width, Math.floor(n / COLUMNS) * height, width, height),
  );
  const picture = paintStill(
    [0, 0, COLUMNS * width, Math.ceil(cells.length / COLUMNS) * height],
    (canvas) => {
      cells.forEach(({ x, y }, n) => {
        const text = `${n}`;
        const wide = font.getGlyphWidths(font.getGlyphIDs(text)).reduce((sum, one) => sum + one, 0);
        const [left, base] = [x + (width - wide) / 2, y + height / 2 + 0.36 * CELL.size];
        canvas.drawText(text, left + 0.8, base + 1.8, edge, font);
        canvas.drawText(text, left, base, ink, font);
      });
    },
    1,
  );
  return { picture, cells };
}
