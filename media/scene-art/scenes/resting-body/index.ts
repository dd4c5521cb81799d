import { fill, shape } from '@/kit/canvas/brush';
import { BOXES } from '@/mini-apps/sleep/yoga-nidra/pictures';
import { pictureOf } from '../../picture';
import { drawFigure } from '../breath/draw';
import { BED, BODY } from './figure';

export const pictures = {
  'resting-bed': pictureOf(BOXES['resting-bed'], 78, (canvas) => drawFigure(canvas, BED)),
  'resting-aura': pictureOf(BOXES['resting-aura'], 92, (canvas) => canvas.drawPath(shape(BODY.paths.figure), fill('#FFFFFF', 1, 6))),
  'resting-body': pictureOf(BOXES['resting-body'], 92, (canvas) => drawFigure(canvas, BODY)),
};
