import type { SkCanvas } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { OUTLINE } from '@/mini-apps/meditation/guided/body/outline';
import { AURA, BODY } from '@/mini-apps/meditation/guided/body/pictures';
import { drawFigure, pathOf } from './draw';
import { FIGURE } from './figure';

const placed = ({ x, y, width, height, detail }: typeof BODY, draw: (canvas: SkCanvas) => void) => ({
  width: width * detail,
  height: height * detail,
  quality: 92,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    draw(canvas);
  },
});

export const pictures = {
  'body-dark': placed(BODY, (canvas) => drawFigure(canvas, FIGURE, false)),
  'body-light': placed(BODY, (canvas) => drawFigure(canvas, FIGURE, true)),
  'body-aura': placed(AURA, (canvas) => canvas.drawPath(pathOf(OUTLINE), fill('#FFFFFF', 1, 9))),
};
