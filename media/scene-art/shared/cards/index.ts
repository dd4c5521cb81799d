import type { SkCanvas } from '@shopify/react-native-skia';
import { ACROSS, BACK, CELL, CELLS, DOWN, MARGIN, SCALE } from '@/engine/shared/cards/sheet';
import { fill, inside, shape } from '@/kit/canvas/brush';
import { paintBack } from './back';
import { paintFace } from './faces';
import { FELT, paintFelt } from './felt';
import { OUTLINE } from './stock';

/** Every card with the shadow that it throws on the one below. */
function paintSheet(canvas: SkCanvas) {
  CELLS.forEach(({ x, y }, cell) => {
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(SCALE, SCALE);
    canvas.translate(MARGIN, MARGIN);
    canvas.save();
    canvas.translate(0.9, 1.8);
    canvas.drawPath(shape(OUTLINE), fill([24, 16, 24], 0.55, 2));
    canvas.restore();
    inside(canvas, shape(OUTLINE), () => (cell === BACK ? paintBack(canvas) : paintFace(canvas, cell)));
    canvas.restore();
  });
}

export const pictures = {
  cards: { width: ACROSS * CELL.width, height: DOWN * CELL.height, quality: 66, draw: paintSheet },
  'card-felt': { width: FELT, height: FELT, quality: 45, draw: paintFelt },
};
