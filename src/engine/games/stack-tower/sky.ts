import { FilterMode, MipmapMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, newPaint, type Stop, shape, unsmoothed } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { loadImage, premultiplied } from '@/kit/canvas/paint';
import { drawStamp, paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import type { Look } from './looks';
import type { Places } from './places';
import { CLOUD, CLOUD_DETAIL, CLOUDS, SIGHTS } from './sheet';

/** So many slabs of air are seen at once; it is painted up to a height, and below the horizon. */
const SEEN = 22;
const HIGHEST = 190;
const LOWEST = -16;
/** Pixels of its picture for each slab. */
const GRAIN = 6;
const AIR_WIDTH = 32;
const AIR = [0, 10, 33, 55, 80, 110];

type Sight = { still: Still; height: number; x: number; drift: number };

export type Sky = {
  air: Still;
  stars: Dots;
  clouds: Still[];
  /** A swallow's wings, from up to down. */
  birds: Still[];
  /** What one meets on the way, and how high. */
  sights: Sight[];
  balloon: Sight;
  over: SkPaint;
  starry: number;
};

function paintAir(look: Look) {
  const tall = (HIGHEST - LOWEST) * GRAIN;
  const stops = look.air.map((ink, n): Stop => [(AIR[n] - LOWEST) / (HIGHEST - LOWEST), ink]);
  const air = across([0, tall], [0, 0], stops);
  return paintStill([0, 0, AIR_WIDTH, tall], (canvas) => canvas.drawPaint(air), 1);
}

/** So many radii a star's shine reaches, with a little room. */
const SHINE = 4.2;
const INKS = ['#FFFFFF', '#FFE9C9', '#CFE0FF'];

function paintStars({ width, height }: Places): Dots {
  const fine = 1.5 * SHARP;
  const cell = 2 * SHINE * fine;
  const { image } = paintStill(
    [0, 0, 4 * SHINE * INKS.length, 2 * SHINE],
    (canvas) => {
      for (const [n, ink] of [...INKS, ...INKS].entries()) {
        const x = (2 * n + 1) * SHINE;
        const shine = around([x, SHINE], 4, [
          [0, ink, 0.28],
          [1, ink, 0],
        ]);
        if (n < INKS.length) canvas.drawCircle(x, SHINE, 4, shine);
        canvas.drawCircle(x, SHINE, 1, fill(ink));
      }
    },
    fine,
  );
  const stars = Array.from({ length: 150 }, (_, n) => ({
    x: hash01(3 * n + 11) * width,
    y: hash01(7 * n + 5) * height,
    size: 0.45 + 1.2 * hash01(n) ** 4,
    ink: n % INKS.length,
    bright: 0.4 + 0.55 * hash01(5 * n),
  }));
  return {
    image,
    sprites: stars.map(({ size, ink }) => Skia.XYWHRect((size > 0.95 ? ink : INKS.length + ink) * cell, 0, cell, cell)),
    places: stars.map(({ x, y, size }) => Skia.RSXform(size / fine, 0, x - size * SHINE, y - size * SHINE)),
    shades: stars.map(({ bright }) => Skia.Color(`rgba(255,255,255,${bright.toFixed(2)})`)),
    paint: newPaint(),
  };
}

/** Clouds, and what one meets on the way: all from one picture. */
async function loadAloft({ night }: Look) {
  const image = premultiplied(await loadImage(artPictures[night ? 'stack-clouds-night' : 'stack-clouds']));
  const { width, height } = CLOUD;
  const [columns, rows] = [width * CLOUD_DETAIL, height * CLOUD_DETAIL];
  const place = Skia.XYWHRect(0, 0, width, height);
  const sight = (name: keyof typeof SIGHTS): Still => {
    const { box, x, y, width, height } = SIGHTS[name];
    return { image, whole: Skia.XYWHRect(x, y, width, height), place: Skia.XYWHRect(...box) };
  };
  return {
    clouds: Array.from({ length: CLOUDS }, (_, n): Still => ({ image, whole: Skia.XYWHRect(0, n * rows, columns, rows), place })),
    sights: [
      { still: sight('moon'), height: 101, x: 0.22, drift: 0.3 },
      { still: sight('ringed'), height: 143, x: 0.78, drift: 0.3 },
    ],
    balloon: { still: sight('balloon'), height: 27, x: 0.8, drift: 1 },
  };
}

/** A swallow seen from below: long wings, a forked tail. */
const paintSwallow = (look: Look, tip: number) =>
  paintStill(
    [-13, -13, 26, 26],
    (canvas) => {
      const wing = `M-1 ${tip} Q-.5 ${-0.42 + 0.1 * tip} -.1 -.12 Q0 -.24 .1 -.12 Q.5 ${-0.42 + 0.1 * tip} 1 ${tip} Q.42 ${-0.14 + 0.2 * tip} .1 .16 L.2 .66 L0 .4 L-.2 .66 L-.1 .16 Q-.42 ${-0.14 + 0.2 * tip} -1 ${tip} Z`;
      canvas.drawPath(shape(wing, 12, 12), fill(look.bird, 0.9));
    },
    SHARP,
  );

export async function paintSky(places: Places, look: Look): Promise<Sky> {
  const aloft = loadAloft(look);
  return {
    air: paintAir(look),
    stars: paintStars(places),
    birds: [-0.5, -0.25, 0, 0.22].map((tip) => paintSwallow(look, tip)),
    over: unsmoothed(),
    starry: look.stars,
    ...(await aloft),
  };
}

export function skyPictures({ air, stars, clouds: [cloud], birds }: Sky) {
  'worklet';
  return [air, stars, cloud, ...birds]; // clouds and sights share one image
}

/** The air between two heights of the screen, as it is `rise` slabs up. */
export function drawAir(
  canvas: SkCanvas,
  { air, over }: Sky,
  { width, height, far }: Places,
  rise: number,
  from = 0,
  to = height,
  opacity = 1,
) {
  'worklet';
  const each = (SEEN / height) * GRAIN;
  const horizon = (HIGHEST - Math.min(rise, HIGHEST - SEEN)) * GRAIN;
  over.setAlphaf(opacity);
  const part = { x: 0, y: horizon + (from - far) * each, width: AIR_WIDTH, height: (to - from) * each };
  canvas.drawImageRectOptions(air.image, part, { x: 0, y: from, width, height: to - from }, FilterMode.Linear, MipmapMode.None, over);
}

/** Where the sky begins to fill, seen from the ground: so the first clouds hang below the title on every phone. */
function aloft({ top, scale }: Places) {
  'worklet';
  return top + 250 * scale;
}

function drawSight(
  canvas: SkCanvas,
  { still, height: high, x, drift }: Sight,
  places: Places,
  rise: number,
  seconds: number,
  over: SkPaint,
) {
  'worklet';
  const { width, height, scale } = places;
  const y = aloft(places) + 100 * scale + (rise - high + 6) * 15 * scale + 5 * Math.sin(0.5 * seconds) * drift;
  if (y > -90 && y < height + 90) drawStamp(canvas, still, width * x + drift * 9 * Math.sin(0.13 * seconds), y, scale, over);
}

/** Behind everything: air, stars, and what hangs far out in it. */
export function drawSky(canvas: SkCanvas, sky: Sky, places: Places, rise: number, seconds: number) {
  'worklet';
  const { height } = places;
  const { over, stars, sights } = sky;
  drawAir(canvas, sky, places, rise);
  const starry = clamp((rise - 42) / 28, sky.starry, 1);
  if (starry > 0) {
    stars.paint.setAlphaf(starry);
    const down = (rise * 1.6) % height;
    canvas.save();
    canvas.translate(0, down);
    drawDots(canvas, stars);
    canvas.translate(0, -height);
    if (down > 0) drawDots(canvas, stars);
    canvas.restore();
  }
  over.setAlphaf(1);
  for (const sight of sights) drawSight(canvas, sight, places, rise, seconds, over);
}

const AFLOAT = 15;
const BIRDS = 6;

/** Between the town and the tower: near clouds pass faster. */
export function drawClouds(
  canvas: SkCanvas,
  { clouds, birds, balloon, over }: Sky,
  places: Places,
  rise: number,
  seconds: number,
  flying: number,
) {
  'worklet';
  const { width, height, scale, far } = places;
  over.setAlphaf(1);
  for (let n = 0; n < AFLOAT; n++) {
    const near = (0.5 + 0.75 * ((n * 0.618) % 1)) * scale;
    const y = aloft(places) + (rise - 7 - n * 3.6) * 25 * near;
    if (y < -CLOUD.height * near || y > height) continue;
    const x = ((n * 173 + seconds * 3 * near) % (width + CLOUD.width * near)) - CLOUD.width * near;
    drawStamp(canvas, clouds[n % CLOUDS], x, y, near, over);
  }
  drawSight(canvas, balloon, places, rise, seconds, over);
  const seen = flying * (1 - smoothstep(20, 30, rise));
  if (seen <= 0) return;
  over.setAlphaf(seen);
  for (let n = 0; n < BIRDS; n++) {
    const y = far - 150 * scale + (rise - 3 - n * 2.1) * 24 * scale + 15 * Math.sin(0.7 * seconds + 2 * n);
    if (y < -20 || y > height) continue;
    // A few beats, then it glides.
    const beats = Math.sin(0.9 * seconds + 1.7 * n) > 0.1;
    const pose = beats ? Math.round(1.5 + 1.5 * Math.sin(15 * seconds + 1.9 * n)) : 2;
    const x = ((n * 97 + seconds * (30 + 5 * n)) % (width + 60)) - 30;
    drawStamp(canvas, birds[pose], x, y, (0.65 + 0.12 * (n % 3)) * scale, over, 10 * Math.cos(0.7 * seconds + 2 * n));
  }
}
