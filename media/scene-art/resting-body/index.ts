import type { SkCanvas } from '@shopify/react-native-skia';
import { fill, shape } from '@/kit/canvas/brush';
import { BOXES } from '@/mini-apps/sleep/yoga-nidra/pictures';
import { drawFigure } from '../breath/draw';
import { BED, BODY } from './figure';

const placed = ({ x, y, width, height, detail }: (typeof BOXES)['resting-bed'], draw: (canvas: SkCanvas) => void, quality = 92) => ({
  width: width * detail,
  height: height * detail,
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-x, -y);
    draw(canvas);
  },
});

export const pictures = {
  'resting-bed': placed(BOXES['resting-bed'], (canvas) => drawFigure(canvas, BED), 78),
  'resting-aura': placed(BOXES['resting-aura'], (canvas) => canvas.drawPath(shape(BODY.paths.figure), fill('#FFFFFF', 1, 6))),
  'resting-body': placed(BOXES['resting-body'], (canvas) => drawFigure(canvas, BODY)),
};
