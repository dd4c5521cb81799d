import { type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { around, fill, line, oval } from '@/kit/canvas/brush';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type Chimes, FLIGHT } from './sim';
import { POSTS } from './valley';

export type BirdArt = { sits: Still; wing: Still; nests: Still[]; images: SkImage[] };

/** Where they are on the plate, in the chimes' points. */
const PERCH = { x: -58, y: -17 };
const NEST = { x: 62, y: -14 };
/** On the first evening it brings twigs; in the morning there is a nest, in the evening eggs, and then somebody in it. */
const STAGES = 5;
const FULL = 2;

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

function paintNest(canvas: SkCanvas, stage: number, young = FULL) {
  canvas.drawOval(oval(2, 7, 26, 5), fill('#4A2410', 0.4, 3));
  const twigs = [0, 7, 44, 44, 44][stage];
  if (stage > 1) canvas.drawOval(oval(0, -4, 20, 5), fill('#4E3222'));
  if (stage === 3)
    for (const x of [-8, 1, 9]) canvas.drawOval(oval(x, -6 + 0.1 * Math.abs(x), 4.6, 6), fill(x === 1 ? '#CFE8E4' : '#B4D8D6'));
  if (stage === 4) {
    for (const [x, size] of [
      [-7, 1],
      [7, 0.85],
    ].slice(0, young)) {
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
  const nest = (stage: number, young?: number) => paintStill([-34, -20, 68, 34], (canvas) => paintNest(canvas, stage, young), 3);
  // The last ones are those that one young bird, and then the other, has left.
  const nests = [...Array.from({ length: STAGES }, (_, stage) => nest(stage)), nest(STAGES - 1, 1), nest(STAGES - 1, 0)];
  return { sits, wing, nests, images: [sits, wing, ...nests].map(({ image }) => image) };
}

export function drawBird(canvas: SkCanvas, { bird, round, dusk, young, time, wind, still }: Chimes, art: BirdArt, paint: SkPaint) {
  'worklet';
  const stage = Math.min(STAGES - 1, 2 * round + (dusk ? 1 : 0));
  if (stage > 0) {
    canvas.save();
    canvas.translate(NEST.x, NEST.y);
    // Whoever lies in it is rocked by the wind.
    if (!still) canvas.rotate(7 * clamp(wind, -1, 1) * Math.sin(7 * time), 0, 6);
    drawStill(canvas, art.nests[stage < STAGES - 1 ? stage : stage + FULL - young], paint);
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

/** Those that have flown sit on the fence in the meadow, a post for each; the last one may still be on its way. */
export function drawFlown(canvas: SkCanvas, chimes: Chimes, { width, height }: PlayArea, art: BirdArt, paint: SkPaint) {
  'worklet';
  const { flown, flight, place, time, wind, still } = chimes;
  const size = Math.min(width / 412, height / 700);
  for (let n = Math.max(0, flown - POSTS.length); n < flown; n++) {
    const t = n === flown - 1 && !still ? flight / FLIGHT : 1;
    const post = POSTS[(5 * n + 2) % POSTS.length];
    const way = smoothstep(0, 1, t);
    const flies = t < 1;
    // Up from the nest, and down in a wide bow.
    const x = lerp(place.x + NEST.x * place.scale, post.x * width, way) + 70 * size * Math.sin(Math.PI * t) * Math.sin(5 * t);
    const y = lerp(place.y + (NEST.y - 6) * place.scale, post.y * height, way * way) - 46 * size * Math.sin(Math.PI * Math.min(1, 2 * t));
    canvas.save();
    canvas.translate(x, y + (flies ? 4 * Math.sin(15 * time) : 0));
    const small = size * lerp(0.62, 0.46, t);
    canvas.scale(n % 2 ? -small : small, small);
    // Whoever sits there holds against the wind.
    if (!flies && !still) canvas.rotate(9 * clamp(wind, -1, 1) * Math.sin(6 * time + n), 0, 9);
    canvas.translate(0, -8);
    drawStill(canvas, art.sits, paint);
    canvas.translate(0, -10);
    if (flies) canvas.scale(1, -1.6 * Math.sin(31 * time));
    drawStill(canvas, art.wing, paint);
    canvas.restore();
  }
}
