import { LOOKS } from '@/engine/games/stack-tower/looks';
import { CLOUD_DETAIL, HILL, HILL_DETAIL, MEADOW, MEADOW_DETAIL, SIGHTS, SKY } from '@/engine/games/stack-tower/sheet';
import { pictureOf } from '../../picture';
import { drawClouds } from './clouds';
import { drawHill, drawMeadow } from './land';
import { atNight, lightHomes } from './night';
import { drawBalloon, drawMoon, drawRinged } from './sights';

const hill = { width: HILL[2], height: HILL[3], detail: HILL_DETAIL };
const meadow = { width: MEADOW[2], height: MEADOW[3], detail: MEADOW_DETAIL };

/** Clouds, and beside them what else hangs in the air. */
const sky = (dark: boolean) =>
  pictureOf({ ...SKY, detail: 1 }, 80, (canvas) => {
    const look = LOOKS[dark ? 'dark' : 'light'];
    const { balloon, ringed, moon } = SIGHTS;
    const put = ({ box: [left, top, wide], x, y, width }: (typeof SIGHTS)[keyof typeof SIGHTS], draw: () => void) => {
      canvas.save();
      canvas.translate(x, y);
      canvas.scale(width / wide, width / wide);
      canvas.translate(-left, -top);
      draw();
      canvas.restore();
    };
    put(balloon, () => drawBalloon(canvas, look.shade, dark));
    put(ringed, () => drawRinged(canvas));
    put(moon, () => drawMoon(canvas));
    canvas.scale(CLOUD_DETAIL, CLOUD_DETAIL);
    drawClouds(canvas, look);
  });

export const pictures = {
  'stack-clouds': sky(false),
  'stack-clouds-night': sky(true),
  'stack-hill': pictureOf(hill, 66, drawHill),
  'stack-meadow': pictureOf(meadow, 70, drawMeadow),
  'stack-hill-night': pictureOf(hill, 84, atNight(drawHill)),
  'stack-meadow-night': pictureOf(meadow, 84, (canvas) => {
    atNight(drawMeadow)(canvas);
    lightHomes(canvas);
  }),
};
