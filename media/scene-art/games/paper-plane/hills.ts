import type { SkCanvas } from '@shopify/react-native-skia';
import { drawBall, HILLS, SHADOW } from '@/engine/games/paper-plane/hills';
import type { Look } from '@/engine/games/paper-plane/looks';
import { across } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { hash01 } from '@/kit/numbers/random';

export function drawHills(canvas: SkCanvas, { sky, ball }: Pick<Look, 'sky' | 'ball'>) {
  const { width, height, round, above } = HILLS;
  canvas.drawPaint(
    across(
      [0, 0],
      [0, height],
      [
        [0, sky[1]],
        [1, sky[2]],
      ],
    ),
  );
  canvas.scale(width / round, width / round);
  canvas.translate(0, above);
  for (let i = 0; i < 4; i++) {
    const radius = 0.36 + 0.12 * hash01(i + 2);
    for (const turn of [-round, 0, round]) {
      canvas.save();
      canvas.translate(round * ((0.33 + 0.27 * i) % 1) + turn, -0.42 - 0.16 * Math.sin(2.4 * i + 0.6));
      canvas.scale(radius, radius);
      drawLight(canvas, 0.3, 0.24, 1.5, 0.42, softLight(SHADOW));
      drawBall(canvas, ball);
      canvas.restore();
    }
  }
}
