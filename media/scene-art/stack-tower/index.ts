import type { SkCanvas } from '@shopify/react-native-skia';
import { CLOUD, CLOUD_DETAIL, CLOUDS, HILL, HILL_DETAIL, MEADOW, MEADOW_DETAIL } from '@/engine/stack-tower/sheet';
import { drawClouds } from './clouds';
import { drawHill, drawMeadow } from './land';
import { atNight, lightHomes } from './night';

const picture = (width: number, height: number, detail: number, quality: number, draw: (canvas: SkCanvas) => void) => ({
  width: Math.round(width * detail),
  height: Math.round(height * detail),
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    draw(canvas);
  },
});

export const pictures = {
  'stack-clouds': picture(CLOUD.width, CLOUDS * CLOUD.height, CLOUD_DETAIL, 80, drawClouds),
  'stack-hill': picture(HILL[2], HILL[3], HILL_DETAIL, 66, drawHill),
  'stack-meadow': picture(MEADOW[2], MEADOW[3], MEADOW_DETAIL, 70, drawMeadow),
  'stack-hill-night': picture(HILL[2], HILL[3], HILL_DETAIL, 84, atNight(drawHill)),
  'stack-meadow-night': picture(MEADOW[2], MEADOW[3], MEADOW_DETAIL, 84, (canvas) => {
    atNight(drawMeadow)(canvas);
    lightHomes(canvas);
  }),
};
