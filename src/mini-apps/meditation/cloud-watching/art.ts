import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, channels, fill, newPaint, type Stop } from '@/kit/canvas/brush';
import { type Dots, dot, drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { randRange, rng } from '@/kit/numbers/random';
import { drawBirds } from './birds';
import { type CloudArt, drawCloud, freeClouds } from './cloudArt';
import { HILLS } from './pictures';
import { SKY, type Sky, type SkyMode } from './sky';

type Sun = { x: number; y: number; r: number; face: Still; glow: Still };

export type SkyArt = {
  air: Still;
  stars: Dots[];
  sun: Sun;
  clouds: CloudArt;
  bird: SkPaint;
  hills: SkImage;
  /** Where they stand. */
  land: SkRect;
  /** Where the grass turns into the frame. */
  melt: Still;
};

async function paintSky({ width, height }: PlayArea, mode: SkyMode): Promise<SkyArt> {
  const names = [`clouds-${mode}`, `cloud-haze-${mode}`, `cloud-hills-${mode}`] as const;
  const [crisp, soft, hills] = await Promise.all(names.map((name) => loadImage(artPictures[name])));
  return {
    air: paintAir({ width, height }, mode),
    stars: mode === 'dusk' ? scatterStars({ width, height }) : [],
    sun: paintSun({ width, height }, mode),
    clouds: { crisp, soft },
    bird: fill(mode === 'dusk' ? 'rgba(40,20,50,0.7)' : 'rgba(40,50,80,0.6)'),
    hills,
    land: Skia.XYWHRect(0, HILLS.top * height, width, (1 - HILLS.top) * height),
    melt: paintMelt({ width, height }, FRAMES[mode].below),
  };
}

/** The colours of the frame above and below. */
export const FRAMES = {
  day: { above: SKY.day.sky[0], below: SKY.day.hills[2] },
  dusk: { above: SKY.dusk.sky[0], below: SKY.dusk.hills[2] },
};

/** More sky than any phone shows behind its header. */
const ABOVE = 140;

const SOFT = [0, 0.15, 0.3, 0.5, 0.7, 0.85, 1];

function paintMelt({ width, height }: PlayArea, ink: string) {
  const [from, to] = [height, 0.93 * height];
  const fade = SOFT.map((at): Stop => [at, ink, 1 - at * at * (3 - 2 * at)]);
  return paintStill([0, to, width, from - to], (canvas) => canvas.drawPaint(across([0, from], [0, to], fade)), 1);
}

export const paintDay = (area: PlayArea) => paintSky(area, 'day');
export const paintDusk = (area: PlayArea) => paintSky(area, 'dusk');

export function freeSky({ air, stars, sun, clouds, hills, melt }: SkyArt) {
  'worklet';
  for (const { image } of [air, sun.face, sun.glow, ...stars, melt]) image.dispose();
  freeClouds(clouds);
  hills.dispose();
}

function paintAir({ width, height }: PlayArea, mode: SkyMode) {
  const [top, second, third, low] = SKY[mode].sky;
  const air = across(
    [0, -ABOVE],
    [0, 0.85 * height],
    [
      [0, top],
      [0.35, second],
      [0.72, third],
      [1, low],
    ],
  );
  const [ice, opacity]: [Colour, number] = mode === 'dusk' ? [mix(channels(third), channels(SKY.dusk.sun.glow), 0.5), 0.13] : [WHITE, 0.2];
  return paintStill(
    [0, -ABOVE, width, height + ABOVE],
    (canvas) => {
      canvas.drawPaint(air);
      paintCirrus(canvas, { width, height }, fill(ice, opacity, 2.4));
    },
    1,
  );
}

/** Ice high up: fine threads that all bend the same way. */
function paintCirrus(canvas: SkCanvas, { width, height }: PlayArea, ice: SkPaint) {
  const rand = rng(9);
  for (let group = 0; group < 5; group++) {
    const [x, y] = [rand() * width, height * randRange(rand, 0.05, 0.5)];
    const threads = Skia.PathBuilder.Make();
    for (let i = 0; i < 26; i++) {
      const [dx, dy, long] = [randRange(rand, -70, 70), randRange(rand, -16, 16), randRange(rand, 50, 150)];
      const thick = randRange(rand, 0.5, 2.4);
      threads.moveTo(x + dx, y + dy).cubicTo(x + dx + 0.4 * long, y + dy - 3, x + dx + 0.7 * long, y + dy - 9, x + dx + long, y + dy - 24);
      threads.cubicTo(x + dx + 0.7 * long, y + dy - 8 + thick, x + dx + 0.4 * long, y + dy - 2 + thick, x + dx, y + dy);
    }
    canvas.drawPath(threads.detach(), ice);
  }
}

const STAR = 1.2;

/** In three groups, so that they do not twinkle as one. */
function scatterStars({ width, height }: PlayArea) {
  const rand = rng(21);
  const stars = [0, 1, 2].map(() => makeDots(20, STAR, 1, dot('#FFFFFF', STAR, 0)));
  for (let i = 0; i < 60; i++) {
    const [x, y] = [rand() * width, rand() ** 1.6 * (0.45 * height + ABOVE) - ABOVE];
    putDot(stars[i % 3].places[Math.floor(i / 3)], x, y, 0.6 * (0.5 + 1.1 * rand()), STAR);
  }
  return stars;
}

function paintSun({ width, height }: PlayArea, mode: SkyMode): Sun {
  const { fx, fy, r, core, glow } = SKY[mode].sun;
  const face = across(
    [0, -r],
    [0, r],
    [
      [0, mix(channels(core), WHITE, 0.35)],
      [0.5, core],
      [1, mix(channels(core), channels(glow), mode === 'dusk' ? 0.5 : 0.15)],
    ],
  );
  const rim = fill(core, 0.8, 3);
  return {
    x: fx * width,
    y: fy * height,
    r,
    glow: paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight(glow)), 64),
    face: paintStill([-r - 10, -r - 10, 2 * r + 20, 2 * r + 20], (canvas) => {
      canvas.drawCircle(0, 0, r, rim);
      canvas.drawCircle(0, 0, r, face);
    }),
  };
}

const PLAIN = newPaint();
const SHINE = newPaint();

/** So large that a gradient would cost more than all the clouds. */
function drawGlow(canvas: SkCanvas, { x, y, glow }: Sun, radius: number, opacity: number) {
  'worklet';
  SHINE.setAlphaf(opacity);
  drawStamp(canvas, glow, x, y, radius, SHINE);
}

function drawSun(canvas: SkCanvas, sun: Sun, seconds: number) {
  'worklet';
  const breath = 1 + 0.06 * Math.sin(seconds / 3);
  drawGlow(canvas, sun, 4.6 * sun.r * breath, 0.55);
  drawGlow(canvas, sun, 2.2 * sun.r * breath, 0.6);
  drawStamp(canvas, sun.face, sun.x, sun.y, 1, PLAIN);
}

/** `hope` from 0 to 1 shows which clouds can take a thought. */
function drawScene(canvas: SkCanvas, sky: Sky, area: PlayArea, hope: number, art: SkyArt) {
  'worklet';
  const { air, stars, sun, clouds, bird, hills, land, melt } = art;
  drawStill(canvas, air, PLAIN);
  for (let i = 0; i < stars.length; i++) {
    stars[i].paint.setAlphaf(0.55 + 0.25 * Math.sin(sky.seconds / 1.3 + 2.1 * i));
    drawDots(canvas, stars[i]);
  }
  drawSun(canvas, sun, sky.seconds);
  drawBirds(canvas, area, sky.seconds, bird);
  for (const cloud of sky.clouds) drawCloud(canvas, cloud, sky, hope, clouds);
  // A cloud before the sun is bright from within.
  drawGlow(canvas, sun, 3 * sun.r, 0.4);
  const whole = { x: 0, y: 0, width: hills.width(), height: hills.height() };
  canvas.drawImageRectOptions(hills, whole, land, FilterMode.Linear, MipmapMode.Linear, PLAIN);
  drawStill(canvas, melt, PLAIN);
}

/** One of them may not have been painted yet. */
export type BothSkies = { day?: SkyArt; evening?: SkyArt };

const THROUGH = newPaint();

/** `night` is 0 by day and 1 at dusk. While one turns into the other, both are there. */
export function drawSkies(canvas: SkCanvas, sky: Sky, area: PlayArea, hope: number, { day, evening }: BothSkies, night: number) {
  'worklet';
  if (day && (night < 1 || !evening)) drawScene(canvas, sky, area, hope, day);
  if (!evening || (night === 0 && day)) return;
  THROUGH.setAlphaf(day ? night : 1);
  if (day && night < 1) canvas.saveLayer(THROUGH);
  drawScene(canvas, sky, area, hope, evening);
  if (day && night < 1) canvas.restore();
}
