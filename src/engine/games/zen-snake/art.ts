import { PointMode, type SkCanvas, type SkPaint, type SkPoint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, line, oval, unsmoothed } from '@/kit/canvas/brush';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { FINGER, STEP, STRIPE } from './body';
import { spiral } from './coil';
import { GOLD, LOOKS } from './colours';
import { type Bush, type Garden, roomAt } from './garden';
import { cut, freeGround, type Ground, paintGround } from './ground';
import { SHEET } from './sheet';
import { drawSleeper, drawSnake, newSnakeArt, type SnakeArt } from './snake';
import { APPLE, type Apple, type World } from './world';

export type Art = {
  ground: Ground;
  snake: SnakeArt;
  apples: Still[];
  shadow: Still;
  ring: SkPaint;
  halo: Still;
  dots: SkPaint;
  dusk: SkPaint;
  /** How dark it gets round a sleeper. */
  evening: number;
  over: SkPaint;
};

export async function paintArt(garden: Garden, { dark }: Looks): Promise<Art> {
  const look = LOOKS[dark ? 'dark' : 'light'];
  const sheet = premultiplied(await loadImage(artPictures[dark ? 'snake-hedges-dark' : 'snake-hedges-light']));
  const shadow = paintStill([-2, -2, 4, 4], (canvas) => canvas.drawCircle(0, 0, 1, fill(dark ? '#02141A' : '#0B3034', 0.5, 0.28)), 12);
  return {
    ground: paintGround(garden, look, sheet),
    snake: newSnakeArt(dark, shadow),
    apples: SHEET.apples.map((box) => cut(sheet, box)),
    shadow,
    ring: line(GOLD, 2.4),
    halo: paintStill([-3, -3, 6, 6], (canvas) => canvas.drawCircle(0, 0, 1.5, fill(GOLD, 0.75, 0.55)), 12),
    dots: line(look.shade, 4.4, 0.5),
    dusk: fill(dark ? '#010C12' : '#0C2C3A'),
    evening: dark ? 0.24 : 0.4,
    over: unsmoothed(),
  };
}

export function freeArt({ ground, snake, shadow, halo }: Art) {
  'worklet';
  freeGround(ground);
  for (const image of [snake.face, shadow.image, halo.image]) image.dispose();
}

/** Bushes that grow out of the hedge stand before it, the others below its light. */
function drawGround(canvas: SkCanvas, { bushes, left, right }: Garden, ground: Ground) {
  'worklet';
  const rooted = ({ x }: Bush) => {
    'worklet';
    return x < left || x > right;
  };
  canvas.drawPaint(ground.sand);
  for (const bush of bushes) drawStamp(canvas, ground.rings[bush.size], bush.x, bush.y, 1, ground.plain);
  for (const bush of bushes)
    if (!rooted(bush) && bush.bed === undefined) drawStamp(canvas, ground.bushes[bush.size], bush.x, bush.y, 1, ground.plain);
  canvas.drawDRRect(ground.outer, ground.inner, ground.leaves);
  drawStill(canvas, ground.light, ground.plain);
  for (const bush of bushes) if (rooted(bush)) drawStamp(canvas, ground.bushes[bush.size], bush.x, bush.y, 1, ground.plain);
}

function drawApple(canvas: SkCanvas, { x, y, kind, age, round, ringed }: Apple, seen: number, art: Art) {
  'worklet';
  if (age < 0 || seen <= 0) return;
  // It falls from a tree that one does not see.
  const fall = Math.max(0, 1 - age / 0.34);
  const hop = age < 0.34 ? 0 : Math.max(0, Math.sin(((age - 0.34) / 0.24) * Math.PI)) * (age < 0.58 ? 0.12 : 0);
  const high = fall * (2 - fall) * 1.4 + hop;
  art.over.setAlphaf(seen * Math.min(1, 1.3 - fall));
  drawStamp(canvas, art.shadow, x + 0.34 * APPLE + 14 * high, y + 0.5 * APPLE + 20 * high, APPLE * (1 + 0.4 * high), art.over);
  if (round > 0.3) {
    const closing = seen * smoothstep(0.3, 0.55, round);
    if (ringed) {
      art.over.setAlphaf(0.8 * closing);
      drawStamp(canvas, art.halo, x, y, APPLE, art.over);
    }
    art.ring.setAlphaf(closing * (ringed ? 1 : 0.6));
    canvas.drawArc(oval(x, y, 17), -90, 360 * round, false, art.ring);
  }
  art.over.setAlphaf(seen * Math.min(1, 1.4 - fall));
  drawStamp(canvas, art.apples[kind], x, y, APPLE * (1 + 0.7 * high), art.over);
}

/** In the sand beside a sleeper: how much farther the longest one reached. */
function drawLongest(canvas: SkCanvas, world: World, art: Art) {
  'worklet';
  const { longest, bands, curling, body, garden } = world;
  if (world.phase !== 'asleep' || !curling || longest <= bands.length) return;
  const places = spiral(FINGER + longest * STRIPE, curling.hand);
  const dots: SkPoint[] = [];
  for (let i = Math.ceil((body.length + 12) / STEP); i < places.length; i += 3) {
    const x = body.x + places[i].x - places[0].x;
    const y = body.y + places[i].y - places[0].y;
    if (roomAt(garden, x, y) > 4) dots.push({ x, y });
  }
  if (dots.length) canvas.drawPoints(PointMode.Points, dots, art.dots);
}

export function drawGarden(canvas: SkCanvas, world: World, _area: unknown, art: Art) {
  'worklet';
  const { scale } = world.garden;
  canvas.save();
  canvas.scale(scale, scale);
  drawGround(canvas, world.garden, art.ground);
  for (const sleeper of world.sleepers) drawSleeper(canvas, sleeper, art.snake);
  if (world.dusk > 0) {
    art.dusk.setAlphaf(art.evening * world.dusk);
    canvas.drawPaint(art.dusk);
  }
  drawLongest(canvas, world, art);
  for (const apple of world.apples) drawApple(canvas, apple, 1 - world.dusk, art);
  drawSnake(canvas, world, art.snake);
  if (world.night > 0) {
    art.dusk.setAlphaf(smoothstep(0, 1, world.night));
    canvas.drawPaint(art.dusk);
  }
  canvas.restore();
}
