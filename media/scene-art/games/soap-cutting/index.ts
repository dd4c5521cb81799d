import type { SkCanvas } from '@shopify/react-native-skia';
import { THING_PIXELS, THINGS_IN_ROW } from '@/engine/games/soap-cutting/looks';
import { THINGS } from '@/engine/games/soap-cutting/things';
import { carve } from './carve';
import { dish } from './dish';
import { inside } from './inside';
import { SHAPES } from './things';

const things = {
  width: THINGS_IN_ROW * THING_PIXELS,
  height: Math.ceil(THINGS.length / THINGS_IN_ROW) * THING_PIXELS,
  quality: 76,
  draw(canvas: SkCanvas) {
    THINGS.forEach((name, i) => {
      canvas.save();
      canvas.translate((i % THINGS_IN_ROW) * THING_PIXELS, Math.floor(i / THINGS_IN_ROW) * THING_PIXELS);
      carve(canvas, SHAPES[name], THING_PIXELS);
      canvas.restore();
    });
  },
};

export const pictures = { 'soap-things': things, 'soap-dish': dish, 'soap-inside': inside };
