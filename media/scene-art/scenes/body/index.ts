import { BlendMode } from '@shopify/react-native-skia';
import { across, fill } from '@/kit/canvas/brush';
import { pathOf } from '@/mini-apps/meditation/guided/body/fists';
import { OUTLINE } from '@/mini-apps/meditation/guided/body/outline';
import { AURA, BODY, HEADROOM } from '@/mini-apps/meditation/guided/body/pictures';
import { pictureOf } from '../../picture';
import { drawFigure } from './draw';
import { FIGURE } from './figure';
import { FISTS } from './fists';

/** Nothing of the light is left where the canvas ends. */
const crown = across(
  [0, -HEADROOM],
  [0, 6],
  [
    [0, '#000000', 0],
    [0.5, '#000000', 0.5],
    [1, '#000000', 1],
  ],
);
crown.setBlendMode(BlendMode.DstIn);

export const pictures = {
  'body-dark': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FIGURE, false)),
  'body-light': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FIGURE, true)),
  'body-fists-dark': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FISTS, false)),
  'body-fists-light': pictureOf(BODY, 92, (canvas) => drawFigure(canvas, FISTS, true)),
  'body-aura': pictureOf(AURA, 92, (canvas) => {
    canvas.drawPath(pathOf(OUTLINE), fill('#FFFFFF', 1, 9));
    canvas.drawPaint(crown);
  }),
};
