import type { SkCanvas } from '@shopify/react-native-skia';
import { GRAIN_TILE, grainPaint } from '@/mini-apps/meditation/landscapes/grainPaint';
import { GRAIN, WORLDS } from '@/mini-apps/meditation/landscapes/worlds';
import { paintWorld } from './art';

/** Wide enough for a tablet; phones show the part around the sun. */
const [WIDTH, HEIGHT, DENSITY] = [600, 800, 2];

/** Each landscape by night and by day, and the grain that lies over them all. */
export const pictures = {
  'land-grain': {
    width: GRAIN_TILE,
    height: GRAIN_TILE,
    quality: 100, // lossless
    draw: (canvas: SkCanvas) => canvas.drawPaint(grainPaint(GRAIN)),
  },
  ...Object.fromEntries(
    Object.entries(WORLDS).flatMap(([id, pair]) =>
      (['dark', 'light'] as const).map((mode) => [
        `land-${id}-${mode}`,
        {
          width: WIDTH * DENSITY,
          height: HEIGHT * DENSITY,
          quality: 94,
          draw: (canvas: SkCanvas) => canvas.drawImage(paintWorld(pair[mode], WIDTH, HEIGHT, DENSITY), 0, 0),
        },
      ]),
    ),
  ),
};
