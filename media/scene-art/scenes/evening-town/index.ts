import type { SkCanvas } from '@shopify/react-native-skia';
import { CLOUDS, MILKY_WAY, MOON } from '@/mini-apps/sleep/wind-down/evening/pictures';
import { paintMoon } from './moon';
import { paintClouds, paintMilkyWay } from './sky';

export const pictures = {
  'evening-clouds': { ...CLOUDS, quality: 90, draw: paintClouds },
  'evening-milky-way': { ...MILKY_WAY, quality: 90, draw: paintMilkyWay },
  'evening-moon': {
    width: MOON.side,
    height: MOON.side,
    quality: 92,
    draw(canvas: SkCanvas) {
      canvas.translate(MOON.side / 2, MOON.side / 2);
      canvas.scale(MOON.radius, MOON.radius);
      paintMoon(canvas);
    },
  },
};
