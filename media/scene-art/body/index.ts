import type { SkCanvas } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import { pathOf } from '@/mini-apps/meditation/guided/body/fists';
import { OUTLINE } from '@/mini-apps/meditation/guided/body/outline';
import { AURA, BODY } from '@/mini-apps/meditation/guided/body/pictures';
import { drawFigure } from './draw';
import { FIGURE } from './figure';
import { FISTS } from './fists';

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
  'body-fists-dark': placed(BODY, (canvas) => drawFigure(canvas, FISTS, false)),
  'body-fists-light': placed(BODY, (canvas) => drawFigure(canvas, FISTS, true)),
  'body-aura': placed(AURA, (canvas) => canvas.drawPath(pathOf(OUTLINE), fill('#FFFFFF', 1, 9))),
};
