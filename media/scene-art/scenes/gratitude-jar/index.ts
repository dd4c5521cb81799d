import type { SkCanvas } from '@shopify/react-native-skia';
import { STAR_FILLS } from '@/mini-apps/mind/gratitude-jar/data';
import { BACK, GLASS, type Part, POOL, ROOM, TURNS, WARMTH } from '@/mini-apps/mind/gratitude-jar/pictures';
import { drawGlass, drawPool, drawWarmth } from './glass';
import { drawBack, drawRoom } from './room';
import { drawStars } from './stars';

const sized = ({ left, top, width, height, detail }: Part, paint: (canvas: SkCanvas) => void) => ({
  width: width * detail,
  height: height * detail,
  quality: 88,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    canvas.translate(-left, -top);
    paint(canvas);
  },
});

const CELL = 154;

export const pictures = {
  'jar-room': sized(ROOM, drawRoom),
  'jar-back': sized(BACK, drawBack),
  'jar-glass': sized(GLASS, drawGlass),
  'jar-warmth': sized(WARMTH, drawWarmth),
  'jar-pool': sized(POOL, drawPool),
  'jar-stars': {
    width: TURNS * CELL,
    height: STAR_FILLS.length * CELL,
    quality: 90,
    draw(canvas: SkCanvas) {
      canvas.scale(CELL, CELL);
      drawStars(canvas, CELL);
    },
  },
};
