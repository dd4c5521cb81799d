import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { BOARD, newSheet, SHEET } from '@/engine/games/connect-four/sheet';
import { drawBoard } from './board';
import { drawFace, drawKnob, drawSide } from './discs';

type Place = { x: number; y: number; width: number; height: number };

function within(canvas: SkCanvas, { x, y, width, height }: Place, draw: () => void) {
  canvas.save();
  canvas.clipRect({ x, y, width, height }, ClipOp.Intersect, false);
  canvas.translate(x + width / 2, y + height / 2);
  draw();
  canvas.restore();
}

export const pictures = {
  'four-board': { ...BOARD, quality: 82, draw: drawBoard },
  'four-things': {
    ...SHEET,
    quality: 76,
    draw(canvas: SkCanvas) {
      const { faces, sides, knob } = newSheet();
      faces.forEach((place, side) => within(canvas, place, () => drawFace(canvas, side)));
      sides.forEach((place, side) => within(canvas, place, () => drawSide(canvas, side)));
      within(canvas, knob, () => drawKnob(canvas));
    },
  },
};
