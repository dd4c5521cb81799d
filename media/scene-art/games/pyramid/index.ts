import type { SkCanvas } from '@shopify/react-native-skia';
import { KINGS } from '@/engine/games/pyramid/kingPlaces';
import { ACROSS, BACK, CARD_HEIGHT, CELL, CELLS, DOWN, MARGIN, SCALE } from '@/engine/shared/cards/sheet';
import { fill, shape } from '@/kit/canvas/brush';
import { box } from '../../shared/cards/clay';
import { CHAMBER, paintChamber } from './chamber';
import { KING, paintKing } from './king';
import { paintSlab, paintSlabBack } from './slabs';

/** All slabs, as the picture of all cards has them. */
function paintSheet(canvas: SkCanvas) {
  CELLS.forEach(({ x, y }, cell) => {
    canvas.save();
    canvas.translate(x, y);
    canvas.scale(SCALE, SCALE);
    canvas.translate(MARGIN, MARGIN);
    canvas.save();
    canvas.translate(1.2, 2.2);
    canvas.drawPath(shape(box(0, 0, 100, CARD_HEIGHT, 5)), fill([40, 22, 10], 0.6, 1.8));
    canvas.restore();
    if (cell === BACK) paintSlabBack(canvas);
    else paintSlab(canvas, cell);
    canvas.restore();
  });
}

export const pictures = {
  'pyramid-slabs': { width: ACROSS * CELL.width, height: DOWN * CELL.height, quality: 24, draw: paintSheet },
  'pyramid-chamber': { ...CHAMBER, quality: 46, draw: paintChamber },
  ...Object.fromEntries(
    KINGS.map((king, n) => [`pyramid-king-${n}`, { ...KING, quality: 56, draw: (canvas: SkCanvas) => paintKing(canvas, king) }]),
  ),
};
