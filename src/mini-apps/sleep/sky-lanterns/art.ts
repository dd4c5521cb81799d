import { BlendMode, ClipOp, FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { line, newPaint } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawStill, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { hash01 } from '@/kit/numbers/random';
import { moonOf, paintBackdrop, paintShore } from './backdrop';
import { drawGlimmer, drawLantern, drawSprite, PAPER, SPRITE } from './lantern';
import { LANTERN_COUNT, type LanternField, type LanternLayout, makeLayout } from './sim';

/** Its place, its radius, and where it is in its twinkling. */
export type Star = readonly [x: number, y: number, radius: number, phase: number];

/** What the lake and its sky are drawn with, made once for each size. */
export type LanternArt = {
  backdrop: Still;
  shore: Still;
  stars: Star[];
  twinkle: Dots;
  lanterns: Dots;
  /** Each lantern once more, in the water. */
  glimmers: Dots;
  /** A near lantern lights the water below it. */
  warmth: SkPaint;
  streak: SkPaint;
  ring: SkPaint;
  paint: SkPaint;
};

const STARS = 90;
/** Points: a star in its picture, four times as wide as its hard middle. */
const STAR = 12;

/** Most of them stand high up, and most are small. */
export const makeStars = ({ W, hz }: LanternLayout, count: number): Star[] =>
  Array.from({ length: count }, (_, i) => [
    hash01(2.1 * i) * W,
    hash01(3.7 * i) ** 1.6 * 0.85 * hz,
    0.5 + 1.4 * hash01(5.3 * i) ** 3,
    6.28 * hash01(7.9 * i),
  ]);

/** Pixels to a unit of the sprites. */
const DETAIL = 2;

const dotsOf = (image: SkImage, count: number, [x, y, width, height]: readonly [number, number, number, number], paint: SkPaint): Dots => ({
  image,
  sprites: Array.from({ length: count }, () => Skia.XYWHRect(x, y, width, height)),
  places: Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0)),
  paint,
});

export function paintLanterns({ width, height }: PlayArea): LanternArt {
  const layout = makeLayout(width, height);
  const moon = moonOf(layout);
  // Also its dark side hides what is behind it.
  const stars = makeStars(layout, STARS).filter(([x, y, r]) => Math.hypot(x - moon.x, y - moon.y) > moon.r + 2 * r);
  const { image } = paintStill(
    [0, 0, 2 * SPRITE.width, SPRITE.height],
    (canvas) => {
      drawSprite(canvas);
      canvas.translate(SPRITE.width, 0);
      drawGlimmer(canvas);
    },
    DETAIL,
  );
  const shine = softLight('#FFF5E6', [
    [0, '#FFF5E6'],
    [0.22, '#FFF5E6', 0.9],
    [0.36, '#FFEBD6', 0.26],
    [1, '#FFE6CC', 0],
  ]);
  const star = paintStill([-STAR / 2, -STAR / 2, STAR, STAR], (canvas) => drawLight(canvas, 0, 0, STAR / 2, 1, shine));
  const [wide, high] = [SPRITE.width * DETAIL, SPRITE.height * DETAIL];
  const onWater = newPaint(BlendMode.Plus);
  onWater.setAlphaf(0.8);
  return {
    backdrop: paintBackdrop(layout),
    shore: paintShore(layout),
    stars,
    twinkle: dotsOf(star.image, stars.length, [0, 0, STAR * SHARP, STAR * SHARP], newPaint()),
    lanterns: dotsOf(image, LANTERN_COUNT, [0, 0, wide, high], newPaint()),
    glimmers: dotsOf(image, LANTERN_COUNT, [wide, 0, wide, high], onWater),
    warmth: softLight('#FF9C4A', undefined, BlendMode.Plus),
    streak: newPaint(BlendMode.Plus),
    ring: line('#FFE6B3', 1.2),
    paint: newPaint(),
  };
}

export function freeLanterns({ backdrop, shore, twinkle, lanterns }: LanternArt) {
  'worklet';
  backdrop.image.dispose();
  shore.image.dispose();
  twinkle.image.dispose();
  lanterns.image.dispose();
}

function drawStars(canvas: SkCanvas, { stars, twinkle }: LanternArt, t: number) {
  'worklet';
  for (let i = 0; i < stars.length; i++) {
    const [x, y, radius, phase] = stars[i];
    const light = 0.5 + 0.5 * Math.sin(t * (0.7 + 0.25 * (i % 5)) + phase);
    const reach = 4 * radius * Math.sqrt(0.25 + 0.5 * light); // what twinkles grows smaller instead of greyer
    twinkle.places[i].set((2 * reach) / STAR / SHARP, 0, x - reach, y - reach);
  }
  drawDots(canvas, twinkle);
}

/** The size of a far lantern, in those of its sprite. */
export function sizeOf(z: number, s: number) {
  'worklet';
  return ((1 - z) * 0.75 + 0.1) * s;
}

/** Puts the middle of a sprite's paper at (x, y). */
function put({ places }: Dots, i: number, x: number, y: number, size: number, turn: number) {
  'worklet';
  const cos = size * Math.cos(turn);
  const sin = size * Math.sin(turn);
  places[i].set(cos / DETAIL, sin / DETAIL, x - (PAPER.x * cos - PAPER.y * sin), y - (PAPER.x * sin + PAPER.y * cos));
}

const UNSEEN = -200;

function placeLanterns({ lanterns, glimmers }: LanternArt, { t, x, y, z, ph, count }: LanternField, { s, hz, shore }: LanternLayout) {
  'worklet';
  const lake = shore - hz;
  for (let i = 0; i < x.length; i++) {
    if (i >= count) {
      put(lanterns, i, UNSEEN, UNSEEN, 0.01, 0);
      put(glimmers, i, UNSEEN, UNSEEN, 0.01, 0);
      continue;
    }
    const size = sizeOf(z[i], s);
    put(lanterns, i, x[i], y[i], size * (0.97 + 0.03 * Math.sin(7 * t + ph[i])), 0.08 * Math.sin(0.8 * t + ph[i]));
    // The lake is a low mirror: the whole sky finds room in it, the higher the closer together.
    const high = Math.max(0, hz - y[i]);
    const down = (1.12 * lake * high) / (high + 0.9 * lake);
    const ripple = (0.6 + down / lake) * s * Math.sin(1.7 * t + 0.35 * down + ph[i]);
    put(glimmers, i, x[i] + ripple, hz + 2 + down, size * (0.8 + 0.15 * Math.sin(2.3 * t + 2 * ph[i])), 0);
  }
}

/** Of the sheet, in pixels. */
const GLIMMER = Skia.XYWHRect(SPRITE.width * DETAIL, 0, SPRITE.width * DETAIL, SPRITE.height * DETAIL);

function drawLake(
  canvas: SkCanvas,
  { t, mine }: LanternField,
  { W, s, hz, shore }: LanternLayout,
  { glimmers, warmth, streak }: LanternArt,
) {
  'worklet';
  canvas.save();
  canvas.clipRect({ x: 0, y: hz, width: W, height: shore - hz + 4 }, ClipOp.Intersect, false);
  drawDots(canvas, glimmers);
  for (const { x, y, z, lit } of mine) {
    const near = lit * Math.max(0, 1 - (shore - 50 * s - y) / (0.5 * hz)) * (1 - z);
    canvas.save();
    canvas.translate(x, shore - 20 * s);
    canvas.scale(1, 0.3);
    drawLight(canvas, 0, 0, 120 * s, 0.8 * near, warmth);
    canvas.restore();
    const wide = 1.9 * SPRITE.width * s;
    const place = { x: x + 2 * s * Math.sin(1.3 * t) - wide / 2, y: hz, width: wide, height: 1.15 * (shore - hz) };
    streak.setAlphaf(0.7 * near);
    canvas.drawImageRectOptions(glimmers.image, GLIMMER, place, FilterMode.Linear, MipmapMode.Linear, streak);
  }
  canvas.restore();
}

/** Around the lantern that is being read. */
function drawRing(canvas: SkCanvas, { t, x, y, z, mine, sel, selMine }: LanternField, s: number, ring: SkPaint) {
  'worklet';
  ring.setAlphaf(0.35 + 0.25 * Math.sin(3 * t));
  if (sel >= 0) canvas.drawCircle(x[sel], y[sel], sizeOf(z[sel], s) * 40 + 6, ring);
  else if (selMine >= 0) canvas.drawCircle(mine[selMine].x, mine[selMine].y, (1 - mine[selMine].z) * 74 * s * 0.7 + 10, ring);
}

export function drawLanterns(canvas: SkCanvas, field: LanternField, { width, height }: PlayArea, art: LanternArt) {
  'worklet';
  const layout = makeLayout(width, height);
  const { s } = layout;
  drawStill(canvas, art.backdrop, art.paint);
  drawStars(canvas, art, field.t);
  placeLanterns(art, field, layout);
  drawLake(canvas, field, layout, art);
  drawStill(canvas, art.shore, art.paint);
  drawDots(canvas, art.lanterns);
  for (let k = 0; k < field.mine.length; k++) {
    const lantern = field.mine[k];
    drawLantern(canvas, lantern, (1 - lantern.z) * 74 * s + 6, field.t + 3 * k, 5 * Math.sin(0.9 * lantern.t + lantern.ph));
  }
  drawRing(canvas, field, s, art.ring);
}
