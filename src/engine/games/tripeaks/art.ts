import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { paintStill } from '@/kit/canvas/still';
import { mix, WHITE } from '@/kit/numbers/colour';
import { litBy, pressPlace } from '../../shared/cards/cloth';
import { CARD_HEIGHT } from '../../shared/cards/sheet';
import type { Places } from './places';
import { OPEN, STOCK } from './rules';

/** He carries it on his back, too: seen from behind the cards in it, and from before them. In hundredths of a card's width. */
export const newSack = (width: number, dark: boolean, pixelRatio: number) => {
  const [canvasBlue, inside, leather, brass] = ['#3F7F8C', '#234E5A', '#A9683A', '#EAB95A'].map((ink) => litBy(dark, ink));
  const area = [-26, -24, 182, CARD_HEIGHT + 60] as const;
  const box = (x: number, y: number, wide: number, high: number, round: number) =>
    Skia.RRectXY(Skia.XYWHRect(x, y, wide, high), round, round);
  const scaled = (draw: (canvas: SkCanvas) => void) =>
    paintStill(
      area.map((part) => (part * width) / 100) as [number, number, number, number],
      (canvas) => {
        canvas.scale(width / 100, width / 100);
        draw(canvas);
      },
      pixelRatio,
    );
  return {
    back: scaled((canvas) => {
      canvas.drawRRect(box(-12, 34, 156, CARD_HEIGHT - 8, 34), fill([20, 34, 30], 0.4, 6));
      canvas.drawRRect(box(44, 4, 44, 46, 20), line(leather, 8));
      canvas.drawRRect(box(-14, 26, 160, CARD_HEIGHT - 10, 36), fill(inside));
    }),
    front: scaled((canvas) => {
      const top = CARD_HEIGHT * 0.5;
      canvas.drawRRect(box(-16, top, 164, CARD_HEIGHT * 0.62, 28), fill([14, 30, 34], 0.5, 3));
      canvas.drawRRect(box(-16, top, 164, CARD_HEIGHT * 0.62, 28), fill(canvasBlue));
      canvas.drawRRect(box(-14, top + 2, 160, CARD_HEIGHT * 0.62 - 4, 26), line(WHITE, 2, 0.22));
      canvas.drawRRect(box(20, top + 26, 92, 44, 14), fill(inside, 0.55));
      canvas.drawRRect(box(20, top + 23, 92, 44, 14), fill(mix(canvasBlue, WHITE, 0.1)));
      for (const x of [8, 112]) {
        canvas.drawRRect(box(x, top - 5, 12, 40, 5), fill(leather));
        canvas.drawRRect(box(x - 2, top + 16, 16, 13, 3), line(brass, 4));
      }
    }),
  };
};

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
