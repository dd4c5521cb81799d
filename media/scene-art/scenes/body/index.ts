import { fill } from '@/kit/canvas/brush';
import { pathOf } from '@/mini-apps/meditation/guided/body/fists';
import { OUTLINE } from '@/mini-apps/meditation/guided/body/outline';
import { AURA, BODY } from '@/mini-apps/meditation/guided/body/pictures';
import { pictureOf } from '../../picture';
import { drawFigure } from './draw';
import { FIGURE } from './figure';
import { FISTS } from './fists';

export const pictures = {
  'body-dark': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FIGURE, false)),
  'body-light': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FIGURE, true)),
  'body-fists-dark': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FISTS, false)),
  'body-fists-light': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FISTS, true)),
  'body-aura': pictureOf(AURA, 92, (canvas) => canvas.drawPath(pathOf(OUTLINE), fill('#FFFFFF', 1, 9))),
};
