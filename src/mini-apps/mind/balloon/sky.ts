import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, channels, evenly, type Ink, newPaint } from '@/kit/canvas/brush';
import { type Dots, dot, drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { mix, WHITE } from '@/kit/numbers/colour';
import { lerp, smoothstep } from '@/kit/numbers/random';
import { CLOUD, HAZE, LAND, SUNS } from './pictures';
import { CLIMB, clouds, LAYERS, SKIES, type SkyName, type SkyPalette, stars } from './skies';

type Puff = { x: number; y: number; s: number; source: SkRect };

/** One of the four skies over hills and a meadow, made for the size of a screen. */
export type SkyArt = {
  low: SkPaint;
  high: SkPaint;
  sun: { x: number; y: number; reach: number; light: SkPaint; disc: Still };
  land: SkImage;
  landPlace: SkRect;
  clouds: SkImage;
  cloudAlpha: number;
  layers: Puff[][];
  haze: SkRect;
  hazeAlpha: number;
  stars: Dots[];
  over: SkPaint;
  cloudy: SkPaint;
  hazy: SkPaint;
};

/** The sun is so far away that it hardly follows the climb. */
const SUN_DEPTH = 0.1;
const HAZE_DEPTH = 0.14;
const STAR_DEPTH = 0.3;
/** Points a second that a cloud at depth 1 drifts. */
const DRIFT = 5;

export async function paintSky(name: SkyName, { width, height }: PlayArea): Promise<SkyArt> {
  const [land, sheet] = await Promise.all([loadImage(artPictures[`balloon-land-${name}`]), loadImage(artPictures['balloon-clouds'])]);
  const sky = SKIES[name];
  const sun = SUNS[name];
  const radius = sun.radius * Math.min(1.2, width / 390);
  // Which of the painted lights falls on the clouds: see the shader that paints them.
  const light = sun.y < 0.5 ? 0 : sun.x > 0.5 ? 1 : 2;
  let cell = 0;
  return {
    low: across([0, 0], [0, 0.82 * height], evenly(sky.low)),
    high: across([0, 0], [0, height], evenly(sky.high)),
    sun: { x: sun.x * width, y: sun.y * height, reach: sun.halo * width, light: sunlight(sky), disc: paintDisc(sky, radius) },
    land,
    landPlace: placeLand(width, height),
    clouds: sheet,
    cloudAlpha: sky.cloudAlpha,
    layers: LAYERS.map((_, layer) => clouds(width, height, layer).map(({ x, y, s }) => ({ x, y, s, source: cellOf(cell++) }))),
    haze: Skia.XYWHRect(HAZE.x + (sky.stars ? HAZE.width : 0), 0, HAZE.width, HAZE.height),
    hazeAlpha: sky.stars ? 0.34 : sky.tone === 'light' ? 0.36 : 0.5,
    stars: sky.stars ? newStars(width, height, sky) : [],
    over: newPaint(),
    cloudy: coloured(sky.cloud[1], sky.cloud[0], light),
    hazy: coloured(sky.cloud[0], sky.cloud[0], light),
  };
}

export function freeSky({ land, clouds, sun, stars }: SkyArt) {
  'worklet';
  for (const image of [land, clouds, sun.disc.image, ...stars.map((dots) => dots.image)]) image.dispose();
}

function cellOf(index: number) {
  const [width, height] = [CLOUD.width * CLOUD.detail, CLOUD.height * CLOUD.detail];
  return Skia.XYWHRect((index % CLOUD.columns) * width, Math.floor(index / CLOUD.columns) * height, width, height);
}

/** Gives the clouds their colours: the shade's where the painted light is 0, the lit one's where it is 1. */
function coloured(shade: Ink, lit: Ink, light: number) {
  const paint = newPaint();
  const [from, to] = [channels(shade), channels(lit)];
  const rows = from.flatMap((value, i) => {
    const row = [0, 0, 0, 0, value / 255];
    row[light] = (to[i] - value) / 255;
    return row;
  });
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
  return paint;
}

/** The hills stand where they belong, and the land reaches to all edges. */
function placeLand(width: number, height: number) {
  const scale = Math.max(width / LAND.width, (0.2 * height) / (LAND.height - LAND.ridge));
  return Skia.XYWHRect((width - LAND.width * scale) / 2, 0.8 * height - LAND.ridge * scale, LAND.width * scale, LAND.height * scale);
}

const sunlight = ({ sun, stars }: SkyPalette) =>
  softLight(
    sun,
    [
      [0, sun, stars ? 0.34 : 0.95],
      [0.08, sun, stars ? 0.26 : 0.72],
      [0.2, sun, stars ? 0.13 : 0.42],
      [0.42, sun, stars ? 0.05 : 0.18],
      [0.7, sun, stars ? 0.014 : 0.05],
      [1, sun, 0],
    ],
    BlendMode.Screen,
  );

/** The seas of the moon: their places and sizes. */
const SEAS = [
  [-0.36, -0.34, 0.4],
  [0.1, -0.4, 0.3],
  [0.36, -0.12, 0.32],
  [-0.5, 0.1, 0.36],
  [-0.16, 0.08, 0.26],
  [0.56, 0.16, 0.2],
  [-0.28, 0.4, 0.22],
];

function paintDisc({ sun, stars }: SkyPalette, radius: number) {
  const white = mix(channels(sun), WHITE, 0.75);
  const bright = softLight(white, [
    [0, '#FFFFFF'],
    [0.56, white],
    [0.73, white, 0.8],
    [0.91, white, 0],
  ]); // too bright to have an edge
  const moon = softLight(sun, [
    [0, '#FFFEF6'],
    [0.6, sun],
    [0.96, '#CDD0D8'],
    [1, '#CDD0D8', 0],
  ]);
  const sea = softLight('#8E95AC');
  return paintStill([-1.2 * radius, -1.2 * radius, 2.4 * radius, 2.4 * radius], (canvas) => {
    if (!stars) return drawLight(canvas, 0, 0, 1.2 * radius, 1, bright);
    drawLight(canvas, 0, 0, radius, 1, moon);
    for (const [x, y, r] of SEAS) drawLight(canvas, x * radius, y * radius, 1.9 * r * radius, 0.3, sea);
  });
}

/** Three handfuls of stars, so that they need not all twinkle at once. */
const newStars = (width: number, height: number, sky: SkyPalette) =>
  ['#FFFFFF', '#DCE6FF', sky.sun].map((colour, group) => {
    const mine = stars(width, height).filter((_, i) => i % 3 === group);
    const dots = makeDots(mine.length, 1.5, 1, dot(colour, 1.5, 0));
    mine.forEach(({ x, y, r }, i) => {
      putDot(dots.places[i], x, y, 0.8 * r, 1.5);
    });
    return dots;
  });

/** One layer of clouds, the view `climb` screen heights up. They drift off one side and come back on the other. */
export function drawClouds(
  canvas: SkCanvas,
  art: SkyArt,
  { width, height }: PlayArea,
  layer: number,
  climb: number,
  seconds: number,
  opacity = 1,
) {
  'worklet';
  if (opacity <= 0) return;
  const { depth } = LAYERS[layer];
  art.cloudy.setAlphaf(opacity * art.cloudAlpha);
  for (const { x, y, s, source } of art.layers[layer]) {
    const top = y + climb * depth * height + CLOUD.top * s;
    const high = CLOUD.height * s;
    if (top > height || top + high < 0) continue;
    const wide = CLOUD.width * s;
    const way = 1.3 * width + wide;
    const left = ((x + 0.15 * width + wide / 2 + seconds * DRIFT * depth) % way) - 0.15 * width - wide;
    const place = { x: left, y: top, width: wide, height: high };
    canvas.drawImageRectOptions(art.clouds, source, place, FilterMode.Linear, MipmapMode.Linear, art.cloudy);
  }
}

/** All but the nearest clouds, which may pass in front of something: from the sky down to the grass. */
export function drawSky(canvas: SkCanvas, art: SkyArt, area: PlayArea, climb: number, seconds: number) {
  'worklet';
  const { width, height } = area;
  const { sun, over, landPlace } = art;
  // The two skies change places quickly: halfway they are grey.
  const up = smoothstep(0.08, 0.68, climb / CLIMB);
  canvas.drawPaint(art.low);
  if (up > 0) {
    art.high.setAlphaf(up);
    canvas.drawPaint(art.high);
  }
  for (let i = 0; i < art.stars.length; i++) {
    canvas.save();
    canvas.translate(0, climb * STAR_DEPTH * height);
    art.stars[i].paint.setAlphaf(0.72 + 0.22 * Math.sin(seconds * (0.7 + 0.23 * i) + 2 * i));
    drawDots(canvas, art.stars[i]);
    canvas.restore();
  }
  const haze = { x: 0, y: (climb - CLIMB) * HAZE_DEPTH * height, width, height: height * (1 + HAZE_DEPTH * CLIMB) };
  art.hazy.setAlphaf(art.hazeAlpha);
  canvas.drawImageRectOptions(art.clouds, art.haze, haze, FilterMode.Linear, MipmapMode.None, art.hazy);

  const sunY = sun.y + climb * SUN_DEPTH * height;
  drawLight(canvas, sun.x, sunY, sun.reach, 1, sun.light);
  drawStamp(canvas, sun.disc, sun.x, sunY, 1, over);
  drawClouds(canvas, art, area, 0, climb, seconds, lerp(0.8, 1, up));
  drawClouds(canvas, art, area, 1, climb, seconds);
  if (landPlace.y + climb * height > height) return;
  const land = { x: landPlace.x, y: landPlace.y + climb * height, width: landPlace.width, height: landPlace.height };
  const whole = { x: 0, y: 0, width: art.land.width(), height: art.land.height() };
  canvas.drawImageRectOptions(art.land, whole, land, FilterMode.Linear, MipmapMode.Linear, over);
}
