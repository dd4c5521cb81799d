import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import type { SharedValue } from 'react-native-reanimated';
import { artPictures } from '@/generated/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { compile } from '@/kit/canvas/shader';
import { drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { POUR_MS, type PourPlace, REACHED_MS, SPARKLE_MS } from './layout';
import { CLOUD, FRONT, GARDEN, LAND, type Part } from './pictures';
import { drawGardenPlant, type GardenPlant, popAfter, type Stance, throughAir } from './plantArt';
import { GARDEN_SKIES, type TimeOfDay } from './skies';
import { type Land, paintLights, paintSky, sunPlace } from './sky';
import type { SoilArt } from './soil';
import { drawPour, drawSparkles, newWateringArt, type WateringArt } from './watering';

/**
 * `y` in parts of the garden's height, and `up` in parts of what sky there is above it; `speed` in points a second; they begin
 * `offset` points and `along` widths on their way.
 */
const CLOUDS = [
  { scale: 1, y: 0.13, up: 0.3, speed: 9, offset: 40, along: 0 },
  { scale: 0.7, y: 0.27, up: 0, speed: 6, offset: 0, along: 0.6 },
  { scale: 0.85, y: 0.07, up: 0.7, speed: 4, offset: 0, along: 1.1 },
];

/** Film grain, and corners a little darker than the middle. */
const GRAIN_VIGNETTE = compile(`
uniform float2 res;
uniform float grain;
uniform float vig;

half4 main(float2 p) {
  float n = fract(sin(dot(floor(p), float2(12.9898, 78.233))) * 43758.5453);
  float2 uv = p / res - 0.5;
  uv.x *= 0.8 * res.x / max(res.y, 1.0);
  float v = smoothstep(0.32, 0.9, length(uv));
  return half4(0.0, 0.0, 0.0, half(n * grain + v * vig));
}`);

/** All that is made once for a size and an hour. */
export type GardenArt = {
  /** Of the garden; above it is more sky, if its area is higher. */
  GH: number;
  night: boolean;
  /** Soft colours, and on them what is sharp: sun, moon and stars. */
  sky: Still;
  lights: Still;
  land: SkImage;
  soil: SoilArt;
  veil: Still;
  mote: SkPaint;
  star: SkPaint;
  over: SkPaint;
  watering: WateringArt;
};

export async function paintGarden({ width: W, height }: PlayArea, GH: number, tod: TimeOfDay): Promise<GardenArt> {
  const [land, things, crumbs] = await Promise.all(
    ([`garden-${tod}`, 'garden-watering', 'garden-soil'] as const).map((name) => loadImage(artPictures[name])),
  );
  const night = tod === 'night';
  const above = height - GH;
  const place: Land = { W, GH, above, sky: GARDEN_SKIES[tod], night, day: tod === 'day' };
  const [cx, cy] = sunPlace(place);
  const soil: SoilArt = { things: crumbs, paint: newPaint() };
  soil.paint.setColorFilter(throughAir(place.sky));
  return {
    GH,
    night,
    land,
    soil,
    sky: paintStill([0, -above, W, above + 0.5 * GH + 12], (canvas) => paintSky(canvas, place), 1),
    lights: paintStill(night ? [0, -above, W, above + 0.5 * GH] : [cx - 0.1 * GH, cy - 0.1 * GH, 0.2 * GH, 0.2 * GH], (canvas) =>
      paintLights(canvas, place),
    ),
    veil: paintStill(
      [0, -above, W, height],
      (canvas) => {
        const paint = newPaint();
        canvas.translate(0, -above);
        paint.setShader(GRAIN_VIGNETTE.makeShader([W, height, 0.035, night ? 0.34 : 0.2]));
        canvas.drawPaint(paint);
      },
      1,
    ),
    mote: softLight(
      '#FFFBE0',
      night
        ? [
            [0, '#FDFFE0'],
            [0.13, '#F2FFB8'],
            [0.24, '#D6F56A', 0.5],
            [0.5, '#C8F060', 0.16],
            [1, '#C8F060', 0],
          ]
        : [
            [0, '#FFFBE0'],
            [0.5, '#FFF3C0', 0.6],
            [1, '#FFFAE1', 0],
          ],
    ),
    star: softLight('#FFFFFF', [
      [0, '#FFFFFF'],
      [0.12, '#EAF1FF', 0.9],
      [0.35, '#C8D8FF', 0.22],
      [1, '#C8D8FF', 0],
    ]),
    over: newPaint(),
    watering: newWateringArt(things),
  };
}

export function freeGarden({ sky, lights, land, soil, veil, watering }: GardenArt) {
  'worklet';
  for (const image of [sky.image, lights.image, land, soil.things, veil.image, watering.things]) image.dispose();
}

const sourceOf = ({ y, width, height }: Part, column = 0) => {
  const { detail } = GARDEN;
  return Skia.XYWHRect(column * width * detail, y * detail, width * detail, height * detail);
};
const placeOf = ({ left, top, width, height }: Part) => Skia.XYWHRect(left, top, width, height);

const LAND_SOURCE = sourceOf(LAND);
const LAND_PLACE = placeOf(LAND);
const FRONT_SOURCE = sourceOf(FRONT);
const FRONT_PLACE = placeOf(FRONT);
const CLOUD_SOURCES = CLOUDS.map((_, i) => sourceOf(CLOUD, i));
const CLOUD_PLACE = placeOf(CLOUD);

/** A habit's plant, where it stands. */
export type Standing = Stance & { id: string; plant: GardenPlant };
/** A watering: `k` runs from 0 to 1. What grows sparkles from the moment on that the water reaches it. */
export type Pour = { place: PourPlace; k: SharedValue<number>; sparkles?: { x: number; y: number; size: number } };
export type GardenScene = { garden: GardenArt; plants: Standing[]; pour?: Pour };

/** `popped` says when each plant was last shaken by something good. */
export type GardenWorld = { seconds: number; popped: Record<string, number> };
export const newGarden = (): GardenWorld => ({ seconds: 0, popped: {} });

export function stepGarden(world: GardenWorld, dt: number) {
  'worklet';
  world.seconds += dt;
}

export function popPlants(world: GardenWorld, ids: readonly string[]) {
  'worklet';
  for (const id of ids) world.popped[id] = world.seconds;
}

const TWINKLING = [2, 5, 11, 17, 26, 32, 41];

function drawSky(
  canvas: SkCanvas,
  seconds: number,
  { width, height }: PlayArea,
  above: number,
  { night, sky, lights, land, star, over }: GardenArt,
) {
  'worklet';
  drawStill(canvas, sky, over);
  drawStill(canvas, lights, over);
  if (night)
    for (let i = 0; i < TWINKLING.length; i++) {
      const r = 5 * Math.max(0, Math.sin(seconds * (0.5 + 0.07 * i) + 2.1 * i)) ** 3;
      drawLight(canvas, (((97 * TWINKLING[i]) % 100) / 100) * width, (((53 * TWINKLING[i]) % 47) / 100) * height, r, 0.8, star);
    }
  over.setAlphaf(night ? 0.25 : 0.92);
  for (let i = 0; i < CLOUDS.length; i++) {
    const { scale, y, up, speed, offset, along } = CLOUDS[i];
    canvas.save();
    canvas.translate(((seconds * speed + offset + along * width) % (width + 200)) - 100, y * height - up * above);
    canvas.scale(scale, scale);
    canvas.drawImageRectOptions(land, CLOUD_SOURCES[i], CLOUD_PLACE, FilterMode.Linear, MipmapMode.Linear, over);
    canvas.restore();
  }
  over.setAlphaf(1);
}

/** Pollen by day, fireflies by night. They fade before they start their way again. */
function drawMotes(canvas: SkCanvas, seconds: number, { width, height }: PlayArea, { night, mote }: GardenArt) {
  'worklet';
  for (let i = 0; i < 12; i++) {
    const way = (seconds * (4 + 2 * (i % 3))) % 40;
    const x = (((97 * i) % 100) / 100) * width + 18 * Math.sin(0.3 * seconds + 1.7 * i) + way - 20;
    const y = height * (0.5 + ((37 * i) % 40) / 100) + 10 * Math.cos(0.45 * seconds + i);
    const here = Math.min(1, way / 5, (40 - way) / 5);
    const twinkle = 0.5 + 0.5 * Math.sin(2 * seconds + 2.3 * i);
    const r = night ? 6 * (1.2 + 0.9 * twinkle) : 1.4 * (0.9 + 0.35 * (i % 3));
    drawLight(canvas, x, y, r, here * (night ? 0.45 + 0.55 * twinkle : 0.7), mote);
  }
}

export function drawGarden(
  canvas: SkCanvas,
  { seconds, popped }: GardenWorld,
  { width, height }: PlayArea,
  { garden, plants, pour }: GardenScene,
) {
  'worklet';
  const { GH, land, soil, over, veil, watering } = garden;
  const above = height - GH;
  const area = { width, height: GH };
  canvas.save();
  canvas.translate(0, above);
  drawSky(canvas, seconds, area, above, garden);
  canvas.save();
  canvas.scale(area.width / GARDEN.W, area.height / GARDEN.GH);
  canvas.drawImageRectOptions(land, LAND_SOURCE, LAND_PLACE, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
  for (const standing of plants) {
    const since = seconds - (popped[standing.id] ?? Number.NEGATIVE_INFINITY);
    drawGardenPlant(canvas, standing.plant, standing, seconds, since < 3 ? popAfter(since) : 1, soil);
  }
  const k = pour ? pour.k.value : 0;
  if (pour?.sparkles) {
    const { x, y, size } = pour.sparkles;
    const left = 1 - Math.min(1, Math.max(0, (k * POUR_MS - REACHED_MS) / SPARKLE_MS));
    drawSparkles(canvas, x, y, size, 1 - left ** 3, watering);
  }
  drawMotes(canvas, seconds, area, garden);
  canvas.save();
  canvas.scale(area.width / GARDEN.W, area.height / GARDEN.GH);
  canvas.drawImageRectOptions(land, FRONT_SOURCE, FRONT_PLACE, FilterMode.Linear, MipmapMode.Linear, over);
  canvas.restore();
  if (pour) drawPour(canvas, pour.place, k, watering);
  drawStill(canvas, veil, over);
  canvas.restore();
}
