import type { SkCanvas } from '@shopify/react-native-skia';
import { around } from '@/kit/canvas/brush';

export const SHADOW = '#0A2230';

/** A large ball of clay with the lamp at its upper left. */
export function drawBall(canvas: SkCanvas, colours: readonly string[]) {
  const [light, middle, dark, edge] = colours;
  const clay = around([-0.42, -0.5], 1.6, [
    [0, light],
    [0.42, middle],
    [0.82, dark],
    [1, edge],
  ]);
  const rim = around([-0.12, -0.1], 1.15, [
    [0.8, light, 0],
    [0.97, light, 0.2],
    [1, light, 0.25],
  ]);
  for (const paint of [clay, rim]) canvas.drawCircle(0, 0, 1, paint);
}

/**
 * The shipped picture of the hills and the lower sky, for a walk around them: its right edge goes on at its left. `round` and `above` are
 * how wide it is and how far it reaches above the foot of the screen, in widths of the screen.
 */
export const HILLS = { width: 780, height: 554, round: 1.9, above: 1.2 };
