import { ClipOp, type SkCanvas } from '@shopify/react-native-skia';
import { BOARD, newSheet, SHEET } from '@/engine/games/connect-four/sheet';
import { ARMS } from './arms';
import { drawBoard } from './board';
import { drawFace, drawKnob, drawSide } from './discs';

type Place = { x: number; y: number; width: number; height: number };

function within(canvas: SkCanvas, { x, y, width, height }: Place, middle: boolean, draw: () => void) {
  canvas.save();
  canvas.clipRect({ x, y, width, height }, ClipOp.Intersect, false);
  canvas.translate(x + (middle ? width / 2 : 0), y + (middle ? height / 2 : 0));
  draw();
  canvas.restore();
}

export const pictures = {
  'four-board': { ...BOARD, quality: 82, draw: drawBoard },
  'four-things': {
    ...SHEET,
    quality: 76,
    draw(canvas: SkCanvas) {
      const { faces, sides, knob, arms, toes } = newSheet();
      faces.forEach((place, side) => within(canvas, place, true, () => drawFace(canvas, side)));
      sides.forEach((place, side) => within(canvas, place, true, () => drawSide(canvas, side)));
      within(canvas, knob, true, () => drawKnob(canvas));
      ARMS.forEach((guest, n) => {
        within(canvas, arms[n], false, () => guest.arm(canvas));
        within(canvas, toes[n], false, () => guest.toes(canvas));
      });
    },
  },
};
