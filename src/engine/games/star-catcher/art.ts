import { BlendMode, type SkCanvas, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { around, colourShare, evenly, fill, inside, line, newPaint, shape } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStill, paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { type Batch, flush, newBatch, put } from '../../shared/atlas/batch';
import type { Looks } from '../../shared/stage/useToy';
import { BASKET, THINGS } from './looks';
import { groundAt, type Place } from './place';
import { paintRoom } from './room';
import { cloudTop } from './sim';
import { risenTo } from './sky';
import type { Moon, Star, World } from './world';

type Thing = keyof typeof THINGS;
export type StarArt = {
  room: Still;
  basket: Still;
  front: Still;
  things: SkImage;
  rects: Record<Thing, SkHostRect>;
  batch: Batch;
  lights: Batch;
  light: SkHostRect;
  glow: Soft;
  shade: Soft;
  over: SkPaint;
  grass: SkPaint;
  /** How the sky darkens. */
  night: SkPaint;
  moon: Still;
  thread: SkPaint;
};

const GLOW = 96;
const BLADES = 64;

/** A crescent of clay whose lower horn is at 0, 0. One unit is the radius of the basket. */
const CRESCENT = shape(
  'M0 0 C0.35 0.62 1.5 0.7 2.05 -0.1 C2.6 -0.95 2.1 -2.05 1.1 -2.2 C1.75 -1.75 1.9 -1 1.45 -0.5 C1.05 -0.05 0.4 0.05 0 0Z',
);

function paintMoon() {
  return paintStill(
    [-0.3, -2.5, 3, 3.2],
    (canvas) => {
      canvas.drawPath(CRESCENT, fill('#141033', 0.35, 0.1));
      inside(canvas, CRESCENT, () => {
        canvas.drawPaint(around([1, -1.4], 2.4, evenly(['#FFF6D8', '#F7E2A4', '#D9AE6C'])));
        canvas.drawPath(CRESCENT, line('#B98A55', 0.16, 0.5, 0.07));
        canvas.translate(0.05, 0.07);
        canvas.drawPath(CRESCENT, line('#FFFBEA', 0.05, 0.5, 0.03));
      });
    },
    160,
  );
}

export async function paintStars(place: Place, { dark, pixelRatio }: Looks): Promise<StarArt> {
  const [basket, front, things] = await Promise.all(
    (['star-catcher-basket', 'star-catcher-front', 'star-catcher-things'] as const).map((name) => loadImage(artPictures[name])),
  );
  const rect = (name: Thing) => Skia.XYWHRect(THINGS[name].x, THINGS[name].y, THINGS[name].width, THINGS[name].height);
  const box = [BASKET.left, BASKET.top, BASKET.width, BASKET.height] as const;
  const grass = newPaint();
  if (dark) grass.setColorFilter(colourShare(0.6, 0.6, 0.7));
  return {
    room: paintRoom(place, things, dark, pixelRatio),
    basket: stillOf(basket, box),
    front: stillOf(front, box),
    things,
    rects: {
      star: rect('star'),
      cloud: rect('cloud'),
      bud: rect('bud'),
      bloom: rect('bloom'),
      blade: rect('blade'),
      leaf: rect('leaf'),
      streak: rect('streak'),
    },
    batch: newBatch(160),
    lights: newBatch(120),
    light: Skia.XYWHRect(0, 0, GLOW, GLOW),
    glow: newSoft('#FFE6A6', GLOW / 2, BlendMode.Screen),
    shade: newSoft('#0B0930', 40),
    over: newPaint(),
    grass,
    night: fill('#0D0B2E'),
    moon: paintMoon(),
    thread: line('#D9B98C', 2, 0.9),
  };
}

export function freeStars({ room, basket, front, things, glow, shade, moon }: StarArt) {
  'worklet';
  for (const { image } of [room, basket, front, moon, glow.spot, shade.spot]) image.dispose();
  things.dispose();
}

/** Puts a thing that is `size` points long or wide, from the place by which it is held. */
function putThing(art: StarArt, name: Thing, x: number, y: number, size: number, lean: number) {
  'worklet';
  const { px, py, reach } = THINGS[name];
  put(art.batch, art.rects[name], size / reach, lean, px, py, x, y);
}

function putLight({ lights, light }: StarArt, x: number, y: number, radius: number) {
  'worklet';
  put(lights, light, (2 * radius) / GLOW, 0, GLOW / 2, GLOW / 2, x, y);
}

/** The first stars of the night: they come out as it gets dark. */
function putSky(art: StarArt, { place, seconds }: World, late: number) {
  'worklet';
  const { width, ground, radius } = place;
  for (let n = 0; n < 46; n++) {
    const out = smoothstep(0.75 * hash01(n + 5), 0.75 * hash01(n + 5) + 0.25, late);
    if (out <= 0) continue;
    const twinkle = 1 + 0.25 * Math.sin(1.3 * seconds + 9 * hash01(n));
    putLight(art, width * hash01(n + 100), (ground - 3 * radius) * hash01(n + 200), out * twinkle * (1.6 + 3.4 * hash01(n + 300) ** 3));
  }
}

/** Yesterday's tune is still up there, and shows where to stand: the lowest falls first. */
function putHanging(art: StarArt, { drops, next, place, seconds }: World) {
  'worklet';
  const { width, top, bottom, radius, still } = place;
  for (let n = next; n < drops.length; n++) {
    const { hangs, x } = drops[n];
    if (hangs === undefined) return;
    const y = top + hangs * (bottom - top);
    const sway = still ? 0 : 0.12 * Math.sin(1.1 * seconds + n);
    putLight(art, x * width, y, 0.6 * radius);
    putThing(art, 'star', x * width, y, (n === next ? 0.36 : 0.27) * radius, sway);
  }
}

/** The moon, and the thread from its horn to the basket's handle. */
function drawMoon(canvas: SkCanvas, { basket, place, tip }: World, { x, y }: Moon, art: StarArt) {
  'worklet';
  const { radius } = place;
  drawSoft(canvas, x + 0.9 * radius, y - 0.5 * radius, 3.2 * radius, 0.4, art.glow);
  const turn = tip.at + basket.turn + basket.lean.at;
  const [toX, toY] = [basket.x + 2 * radius * Math.sin(turn), basket.y + basket.dip.at - 2 * radius * Math.cos(turn)];
  canvas.drawLine(x, y, toX, toY, art.thread);
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(radius, radius);
  drawStill(canvas, art.moon, art.over);
  canvas.restore();
}

/** Three rods of clay behind a star, as long as it is quick. */
function putStreaks(art: StarArt, { x, y, vx, vy, size, lies, seed }: Star, radius: number) {
  'worklet';
  const speed = Math.sqrt(vx * vx + vy * vy);
  if (lies || speed < 40) return;
  const lean = Math.atan2(-vx, vy);
  const long = clamp((speed - 40) / 130, 0, 1.1) * radius;
  const [ux, uy] = [-vx / speed, -vy / speed];
  for (let n = -1; n <= 1; n++) {
    const back = (0.36 + 0.16 * ((seed * 7 + n * n) % 1)) * radius * size;
    const reach = long * (n ? 0.5 : 0.85);
    putThing(art, 'streak', x + ux * back - uy * 0.17 * n * radius, y + uy * back + ux * 0.17 * n * radius, reach, lean);
  }
}

function drawBasket(canvas: SkCanvas, world: World, art: StarArt) {
  'worklet';
  const { basket, heap, place, tip, seconds, full, poured, moon, kind, large } = world;
  const { radius } = place;
  drawSoft(canvas, basket.x + 0.45 * radius, groundAt(place, basket.x) + 0.16 * radius, 1.5 * radius, moon ? 0.3 : 0.55, art.shade);
  canvas.save();
  canvas.translate(basket.x, basket.y + basket.dip.at);
  // tipped, it turns around the edge of its foot
  const edge = Math.sign(tip.at) * 0.72 * radius * smoothstep(0, 0.25, Math.abs(tip.at));
  const calls = full && !poured && !place.still ? 0.03 * Math.sin(5 * seconds) * Math.max(0, Math.sin(0.9 * seconds)) : 0;
  canvas.translate(edge, 0);
  canvas.rotate(((tip.at + basket.lean.at + basket.turn + calls) * 180) / Math.PI, 0, 0);
  canvas.translate(-edge, 0);
  const flat = clamp(0.004 * basket.dip.at, -0.05, 0.06);
  canvas.scale(radius * (1 + flat), radius * (1 - flat));
  drawStill(canvas, art.basket, art.over);
  canvas.scale(1 / radius, 1 / radius);
  drawSoft(canvas, 0, -0.95 * radius, 1.15 * radius, 0.75 * basket.glow, art.glow);
  for (const { x, y, turn, size, seed } of heap.balls)
    putThing(art, 'star', x, y, 0.41 * radius * size, 0.35 * Math.sin(turn) + 0.5 * (seed - 0.5));
  flush(canvas, art.things, art.batch, art.over);
  canvas.scale(radius, radius);
  drawStill(canvas, art.front, art.over);
  canvas.scale(1 / radius, 1 / radius);
  if (kind === 'lamp' && large && !poured) drawSoft(canvas, 0, -1.1 * radius, 3.4 * radius, 0.5 * Math.min(1, basket.glow), art.glow);
  // light falls on the rim, and through the seams of the straw
  drawSoft(canvas, 0, -0.72 * radius, 1.3 * radius, 0.36 * basket.glow, art.glow);
  canvas.restore();
}

/** Grass before the basket: it parts where the basket goes. */
function putGrass(art: StarArt, { basket, place, seconds, tip, moon }: World) {
  'worklet';
  const hangs = moon !== undefined;
  const { width, radius, still } = place;
  for (let n = 0; n < BLADES; n++) {
    const x = (width * (n + hash01(n + 31))) / BLADES;
    const far = (x - basket.x) / radius;
    const near = hangs ? 0 : Math.exp(-1.1 * far * far);
    const wind = still ? 0 : 0.05 * Math.sin(0.8 * seconds + 0.02 * x);
    const away = Math.sign(far || 1) * near * 0.42 + clamp(basket.vx * 0.0016, -0.9, 0.9) * near + 0.3 * tip.at * near;
    const y = groundAt(place, x) + radius * (0.2 + 0.14 * hash01(n + 61));
    putThing(art, n % 4 ? 'blade' : 'leaf', x, y, radius * (0.3 + 0.2 * hash01(n + 91)), 0.5 * (hash01(n + 121) - 0.5) + wind + away);
  }
}

export function drawStars(canvas: SkCanvas, world: World, _: unknown, art: StarArt) {
  'worklet';
  const { place, stars, flowers, cloud, rising, seconds, basket, moon } = world;
  const { width, height, radius } = place;
  const { late } = world;
  drawStill(canvas, art.room, art.over);
  art.night.setAlphaf(0.62 * late);
  canvas.drawRect({ x: 0, y: 0, width, height }, art.night);
  art.glow.paint.setAlphaf(0.85);
  putSky(art, world, late);
  flush(canvas, art.glow.spot.image, art.lights, art.glow.paint);

  putHanging(art, world);
  if (moon) drawMoon(canvas, world, moon, art);

  for (const { x, y, size, lit, seed } of flowers) {
    const sway = (place.still ? 0 : 0.05 * Math.sin(seconds + 7 * seed)) + 0.16 * (seed - 0.5);
    const near = moon ? 0 : Math.exp(-(((x - basket.x) / (1.2 * radius)) ** 2));
    const high = radius * size * (0.72 + 0.3 * smoothstep(0, 0.6, lit));
    const lean = sway + clamp(0.0006 * basket.vx, -0.5, 0.5) * near;
    // it opens while the light comes up through its stem
    if (lit < 0.5) putThing(art, 'bud', x, y, high, lean);
    else putThing(art, 'bloom', x, y, 0.8 * high * smoothstep(0.1, 0.9, lit), lean);
    if (lit > 0.02) putLight(art, x + high * lean, y - high * smoothstep(0, 0.5, lit) * 0.66, radius * size * (0.2 + 0.62 * lit));
  }
  flush(canvas, art.glow.spot.image, art.lights, art.glow.paint);
  flush(canvas, art.things, art.batch, art.over);

  for (const star of rising) {
    const { x, y, there } = risenTo(star);
    const twinkle = 1 + 0.08 * Math.sin(2 * seconds + 9 * star.seed) * there + 0.9 * star.bright;
    const small = 1 - 0.42 * there;
    putLight(art, x, y, 0.95 * radius * star.size * twinkle * small);
    putThing(
      art,
      'star',
      x,
      y,
      0.41 * radius * star.size * small * (1 + 0.25 * star.bright),
      0.4 * Math.sin(1.2 * star.age + 6 * star.seed) * (1 - there) + 0.2 * (star.seed - 0.5),
    );
  }
  for (const star of stars) {
    putStreaks(art, star, radius);
    putLight(art, star.x, star.y, (1.05 + 1.2 * star.charm) * radius * star.size);
    if (star.size > 1) {
      // the last one lights up the whole meadow
      const near = smoothstep(0, place.ground, star.y);
      putLight(art, star.x, star.y, 5.2 * radius);
      canvas.save();
      canvas.translate(star.x, place.ground - 0.3 * radius);
      canvas.scale(1, 0.2);
      drawSoft(canvas, 0, 0, 5 * radius, 0.5 * near, art.glow);
      canvas.restore();
    }
    const rock = star.lies ? 0.3 * (star.seed - 0.5) + 0.02 * star.aside : 0.34 * Math.sin(star.age * 1.4 + 6 * star.seed);
    if (!star.lies) putThing(art, 'star', star.x, star.y, 0.41 * radius * star.size, rock);
  }
  flush(canvas, art.glow.spot.image, art.lights, art.glow.paint);
  flush(canvas, art.things, art.batch, art.over);

  if (cloud) {
    for (const star of stars) if (star.lies) putThing(art, 'star', star.x, star.y, 0.41 * radius, 0.02 * star.aside);
    flush(canvas, art.things, art.batch, art.over);
    const swell = clamp(0.004 * cloud.dip.at, -0.1, 0.1);
    canvas.save();
    canvas.translate(cloud.x, cloudTop(cloud, 0) + 0.42 * cloud.wide);
    canvas.rotate(clamp(0.02 * cloud.vx, -8, 8), 0, 0);
    canvas.scale(1 + swell + 0.0002 * Math.abs(cloud.vx), 1 - swell);
    putThing(art, 'cloud', 0, 0, cloud.wide, 0);
    flush(canvas, art.things, art.batch, art.over);
    canvas.restore();
  }
  drawBasket(canvas, world, art);
  putGrass(art, world);
  flush(canvas, art.things, art.batch, art.grass);
}
