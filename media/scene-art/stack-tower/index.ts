import type { SkCanvas } from '@shopify/react-native-skia';
import { LOOKS } from '@/engine/stack-tower/looks';
import { CLOUD_DETAIL, HILL, HILL_DETAIL, MEADOW, MEADOW_DETAIL, SIGHTS, SKY } from '@/engine/stack-tower/sheet';
import { drawClouds } from './clouds';
import { drawHill, drawMeadow } from './land';
import { atNight, lightHomes } from './night';
import { drawBalloon, drawMoon, drawRinged } from './sights';

const picture = (width: number, height: number, detail: number, quality: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    draw(canvas);
  },
});

/** Clouds, and beside them what else hangs in the air. */
const sky = (dark: boolean) =>
  picture(SKY.width, SKY.height, 1, 80, (canvas) => {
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
  'stack-hill': picture(HILL[2], HILL[3], HILL_DETAIL, 66, drawHill),
  'stack-meadow': picture(MEADOW[2], MEADOW[3], MEADOW_DETAIL, 70, drawMeadow),
  'stack-hill-night': picture(HILL[2], HILL[3], HILL_DETAIL, 84, atNight(drawHill)),
  'stack-meadow-night': picture(MEADOW[2], MEADOW[3], MEADOW_DETAIL, 84, (canvas) => {
    atNight(drawMeadow)(canvas);
    lightHomes(canvas);
  }),
};
