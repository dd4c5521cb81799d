import type { SkCanvas } from '@shopify/react-native-skia';
import { drawBall } from '@/engine/games/rubiks-cube/art';
import { ROW, rolledPose } from '@/engine/games/rubiks-cube/ending';
import { newPaint } from '@/kit/canvas/brush';

const PART = 128;

export const pictures = {
  /** One for each place in the row, as it lies after it has rolled there. */
  'rubiks-cube-balls': {
    width: ROW * PART,
    height: PART,
    quality: 88,
    draw(canvas: SkCanvas) {
      const solid = newPaint();
      for (let n = 0; n < ROW; n++) drawBall(canvas, (n + 0.5) * PART, PART / 2, PART / 2.2 / 0.86, rolledPose(n, 1), 3, 1, solid);
    },
  },
};
