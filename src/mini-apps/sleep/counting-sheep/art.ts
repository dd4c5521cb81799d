import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, hash01 } from '@/kit/numbers/random';
import { drawGrass, type Grass, newGrass } from './grass';
import { FENCE, LAND, placeOf, sourceOf } from './pictures';
import { drawSheep, type Flock, newFlock } from './sheep';
import { leapHeight, type Meadow, type MeadowLayout, type MeadowSheep, makeLayout } from './sim';
import { drawSky, freeSky, newSky, type Sky } from './sky';

/** What the meadow is drawn with, made once for each size. */
export type MeadowArt = {
  sky: Sky;
  land: SkImage;
  landPlace: SkRect;
  flock: Flock;
  grass: Grass;
  paint: SkPaint;
  firefly: SkPaint;
  moonlight: Still;
};

export async function paintMeadow(area: PlayArea): Promise<MeadowArt> {
  const [land, things, haze] = await Promise.all(
    (['meadow-land', 'meadow-things', 'meadow-clouds'] as const).map((name) => loadImage(artPictures[name])),
  );
  return {
    sky: newSky(area, things, haze),
    land,
    landPlace: placeLand(area),
    flock: newFlock(things),
    grass: newGrass(area, things),
    paint: newPaint(),
    firefly: softLight('#FFE680', [
      [0, '#FFFAC7'],
      [0.12, '#FFF29E', 0.85],
      [0.24, '#FFE680', 0.3],
      [0.6, '#FFE680', 0.07],
      [1, '#FFE680', 0],
    ]),
    moonlight: paintMoonlight(),
  };
}

export function freeMeadow({ sky, land, flock, moonlight }: MeadowArt) {
  'worklet';
  freeSky(sky);
  land.dispose();
  moonlight.image.dispose();
  flock.picture.dispose();
}

/** The land lies with its horizon and its fence where they belong, and reaches to all edges. */
function placeLand({ width, height }: PlayArea) {
  const { s, horizon, fenceX } = makeLayout({ width, height });
  const across = Math.max(s, fenceX / LAND.fence, (width - fenceX) / (LAND.width - LAND.fence));
  const down = (height - horizon) / (LAND.height - LAND.horizon);
  return Skia.XYWHRect(fenceX - LAND.fence * across, horizon - LAND.horizon * down, LAND.width * across, LAND.height * down);
}

const WHOLE_LAND = Skia.XYWHRect(0, 0, Math.ceil(LAND.width * LAND.detail), Math.ceil(LAND.height * LAND.detail));
const FENCE_SOURCE = sourceOf(FENCE);
const FENCE_PLACE = placeOf(FENCE);

function drawFence(canvas: SkCanvas, { s, fenceX, ground }: MeadowLayout, { flock, paint }: MeadowArt) {
  'worklet';
  canvas.save();
  canvas.translate(fenceX, ground + 3 * s);
  canvas.scale(s, s);
  canvas.drawImageRectOptions(flock.picture, FENCE_SOURCE, FENCE_PLACE, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.restore();
}

function drawOneSheep(canvas: SkCanvas, layout: MeadowLayout, { id, x, kind, phase }: MeadowSheep, t: number, flock: Flock) {
  'worklet';
  const { s, ground, fenceX, reach } = layout;
  const flown = (x - (fenceX - reach)) / (2 * reach);
  const flying = flown > 0 && flown < 1;
  const crouch = clamp((fenceX - reach - x) / (18 * s), 0, 1);
  const landing = clamp((x - fenceX - reach) / (22 * s), 0, 1);
  drawSheep(canvas, flock, {
    x,
    groundY: ground,
    lift: flying ? leapHeight(layout) * 4 * flown * (1 - flown) : 2.2 * s * Math.abs(Math.sin(phase)),
    size: s,
    kind,
    phase,
    air: flying ? 0.9 * Math.cos(Math.PI * flown) * Math.min(1, 3 * Math.sin(Math.PI * flown)) : 0,
    squash: 1 - 0.12 * Math.sin(Math.PI * crouch) - 0.14 * Math.sin(Math.PI * landing),
    t: t + id,
  });
}

/** A spot of radius 1. It is drawn so large that a gradient would cost more than the sheep. */
function paintMoonlight() {
  const light = softLight('#A8D1EB', [
    [0, '#A8D1EB', 0.13],
    [0.5, '#A8D1EB', 0.05],
    [1, '#A8D1EB', 0],
  ]);
  return paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, light), 48);
}

/** Where the clouds let it through, moonlight wanders over the grass. */
function drawMoonlight(
  canvas: SkCanvas,
  { width, height }: PlayArea,
  { s, horizon }: MeadowLayout,
  t: number,
  { moonlight, paint }: MeadowArt,
) {
  'worklet';
  for (let i = 0; i < 3; i++) {
    const rx = (110 + 50 * i) * s;
    const ry = (16 + 16 * i) * s;
    const way = width + 2 * rx;
    canvas.save();
    canvas.translate(((way * hash01(i + 0.5) + t * (5 + 2 * i)) % way) - rx, horizon + 40 * s + ry + (i * (height - horizon)) / 3.4);
    canvas.scale(rx, ry);
    drawStill(canvas, moonlight, paint);
    canvas.restore();
  }
}

function drawFireflies(canvas: SkCanvas, { width, height }: PlayArea, { s, horizon }: MeadowLayout, t: number, light: SkPaint) {
  'worklet';
  for (let i = 0; i < 9; i++) {
    const glow = Math.sin(t * (0.6 + 0.5 * hash01(i)) + 1.7 * i);
    if (glow < 0.05) continue;
    const way = i % 2 ? 1 : -1;
    const x = (((hash01(i + 7) * width + t * (6 + i) * way) % width) + width) % width;
    const y = horizon + 30 * s + hash01(i + 17) * (height - horizon - 60 * s) + 14 * Math.sin(0.7 * t + 2 * i);
    drawLight(canvas, x, y, 11, 0.95 * glow, light);
  }
}

export function drawMeadow(canvas: SkCanvas, meadow: Meadow, area: PlayArea, art: MeadowArt) {
  'worklet';
  const layout = makeLayout(area);
  drawSky(canvas, area, layout, meadow, art.sky);
  canvas.drawImageRectOptions(art.land, WHOLE_LAND, art.landPlace, FilterMode.Linear, MipmapMode.Linear, art.paint);
  drawMoonlight(canvas, area, layout, meadow.t, art);
  drawFence(canvas, layout, art);
  for (const sheep of meadow.sheep) drawOneSheep(canvas, layout, sheep, meadow.t, art.flock);
  drawGrass(canvas, art.grass, meadow.t);
  drawFireflies(canvas, area, layout, meadow.t, art.firefly);
}
