import { type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, oval } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { clamp, hash01 } from '@/kit/numbers/random';
import type { Chimes } from './sim';

export type BirdArt = { sits: Still; wing: Still; nests: Still[]; images: SkImage[] };

/** Where they are on the plate, in the chimes' points. */
const PERCH = { x: -58, y: -17 };
const NEST = { x: 62, y: -14 };
/** After the first evening it brings twigs; then there is a nest, then eggs, and at last somebody in it. */
const STAGES = 5;

function paintSitting(canvas: SkCanvas) {
  for (const x of [-3, 4]) canvas.drawLine(x, 0, x + 1, 9, line('#B4683C', 1.6));
  const tail = Skia.PathBuilder.Make().moveTo(-12, -6).lineTo(-31, -1).lineTo(-28, 4).lineTo(-8, 1).close().detach();
  canvas.drawPath(tail, fill('#5A5E86'));
  const coat = around([-5, -20], 30, [
    [0, '#A9B0D6'],
    [0.5, '#7C84B2'],
    [1, '#535A88'],
  ]);
  canvas.drawOval(oval(0, -9, 15, 12), coat);
  canvas.drawCircle(8, -20, 9.5, coat);
  canvas.drawOval(
    oval(8, -9, 8, 9),
    around([7, -13], 15, [
      [0, '#FFC08A'],
      [0.7, '#EE8E58'],
      [1, '#EE8E58', 0],
    ]),
  );
  const beak = Skia.PathBuilder.Make().moveTo(16.5, -22).lineTo(23.5, -19).lineTo(16.5, -17).close().detach();
  canvas.drawPath(beak, fill('#F2B24C'));
  canvas.drawCircle(11, -21.5, 2.2, fill('#20182C'));
  canvas.drawCircle(10.4, -22.2, 0.8, fill('#FFFFFF'));
}

function paintWing(canvas: SkCanvas) {
  const wing = Skia.PathBuilder.Make().moveTo(7, -3).cubicTo(2, -10, -10, -9, -20, 3).cubicTo(-10, 6, 4, 6, 7, -3).close().detach();
  canvas.drawPath(wing, fill('#646B9A'));
  for (const y of [0, 2.6]) canvas.drawLine(-13, y + 1, 2, y - 2, line('#4A5080', 1, 0.7));
}

function paintNest(canvas: SkCanvas, stage: number) {
  canvas.drawOval(oval(2, 7, 26, 5), fill('#4A2410', 0.4, 3));
  const twigs = [0, 7, 44, 44, 44][stage];
  if (stage > 1) canvas.drawOval(oval(0, -4, 20, 5), fill('#4E3222'));
  if (stage === 3)
    for (const x of [-8, 1, 9]) canvas.drawOval(oval(x, -6 + 0.1 * Math.abs(x), 4.6, 6), fill(x === 1 ? '#CFE8E4' : '#B4D8D6'));
  if (stage === 4) {
    for (const [x, size] of [
      [-7, 1],
      [7, 0.85],
    ]) {
      canvas.drawCircle(x, -9, 7.5 * size, fill('#C9C2D8'));
      canvas.drawCircle(x - 2.6, -10, 1.2, fill('#20182C'));
      canvas.drawCircle(x + 2.6, -10, 1.2, fill('#20182C'));
      canvas.drawPath(
        Skia.PathBuilder.Make()
          .moveTo(x - 2.6, -7.5)
          .lineTo(x, -3.6)
          .lineTo(x + 2.6, -7.5)
          .close()
          .detach(),
        fill('#F2A24C'),
      );
    }
  }
  for (let n = 0; n < twigs; n++) {
    const x = 40 * (hash01(n) - 0.5);
    const y = stage > 1 ? -2 + 9 * hash01(n + 50) * (1 - (x / 24) ** 2) : 5 - 4 * hash01(n + 50);
    const [dx, dy] = [7 + 4 * hash01(n + 9), 5 * (hash01(n + 20) - 0.5)];
    canvas.drawLine(x - dx, y - dy, x + dx, y + dy, line(['#7A4E30', '#A8764A', '#C89A66'][n % 3], 1.5));
  }
}

export function paintBird(): BirdArt {
  const sits = paintStill([-34, -32, 62, 44], paintSitting, 3);
  const wing = paintStill([-22, -12, 32, 20], paintWing, 3);
  const nests = Array.from({ length: STAGES }, (_, stage) => paintStill([-34, -20, 68, 34], (canvas) => paintNest(canvas, stage), 3));
  return { sits, wing, nests, images: [sits, wing, ...nests].map(({ image }) => image) };
}

export function drawBird(canvas: SkCanvas, { bird, round, dusk, time, wind, still }: Chimes, art: BirdArt, paint: SkPaint) {
  'worklet';
  const stage = Math.min(STAGES - 1, round + (dusk ? 1 : 0));
  if (stage > 0) {
    canvas.save();
    canvas.translate(NEST.x, NEST.y);
    // Whoever lies in it is rocked by the wind.
    if (!still) canvas.rotate(7 * clamp(wind, -1, 1) * Math.sin(7 * time), 0, 6);
    drawStill(canvas, art.nests[stage], paint);
    canvas.restore();
  }
  if (bird.here < 0.01) return;
  // It comes from the left, and is blown away to the right.
  const away = still ? 0 : 1 - bird.here;
  const flies = away > 0.03;
  canvas.save();
  canvas.translate(PERCH.x + (bird.comes ? -260 : 330) * away, PERCH.y - 150 * away * (1.4 - away) + (flies ? 5 * Math.sin(13 * time) : 0));
  if (still) paint.setAlphaf(bird.here);
  drawStill(canvas, art.sits, paint);
  canvas.translate(0, -10);
  if (flies) canvas.scale(1, -1.6 * Math.sin(34 * time));
  drawStill(canvas, art.wing, paint);
  if (still) paint.setAlphaf(1);
  canvas.restore();
}
