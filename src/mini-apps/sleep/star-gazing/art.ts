import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint, type SkRect } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill, newPaint } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { loadTypeface } from '@/kit/canvas/typeface';
import type { PlayArea } from '@/kit/frame/area';
import { type Air, drawAir, newAir } from './air';
import { WOOD } from './pictures';
import { drawSky, newStarArt, type StarArt } from './render';
import { basisOf, type Sky } from './sim';
import { HORIZON, woodSize } from './wood';

/** What the night is drawn with, made once for each size. */
export type NightArt = { air: Air; stars: StarArt; wood: SkImage; woodPlace: SkRect; paint: SkPaint };

const LETTERS = 12;

async function loadFont() {
  return Skia.Font(await loadTypeface('Manrope_600SemiBold'), LETTERS);
}

export async function paintNight(area: PlayArea): Promise<NightArt> {
  const [map, wood, font] = await Promise.all([loadImage(artPictures['milky-way']), loadImage(artPictures['star-wood']), loadFont()]);
  return { air: newAir(map), stars: newStarArt(font), wood, woodPlace: placeWood(area), paint: newPaint() };
}

export function freeNight({ air, stars, wood }: NightArt) {
  'worklet';
  air.map.dispose();
  stars.lights.image.dispose();
  wood.dispose();
}

/** The wood stands with its horizon where it belongs, and reaches to both sides. */
function placeWood(area: PlayArea) {
  const size = woodSize(area);
  return Skia.XYWHRect(0, HORIZON * area.height - WOOD.horizon * size, WOOD.width * size, WOOD.height * size);
}

const WHOLE_WOOD = Skia.XYWHRect(0, 0, Math.ceil(WOOD.width * WOOD.detail), Math.ceil(WOOD.height * WOOD.detail));
const GROUND = fill('#03040B');

function drawWood(canvas: SkCanvas, { wood, woodPlace, paint }: NightArt, { width, height }: PlayArea) {
  'worklet';
  canvas.drawImageRectOptions(wood, WHOLE_WOOD, woodPlace, FilterMode.Linear, MipmapMode.Linear, paint);
  const foot = woodPlace.y + woodPlace.height - 1;
  if (foot < height) canvas.drawRect({ x: 0, y: foot, width, height: height - foot }, GROUND);
}

export function drawNight(canvas: SkCanvas, sky: Sky, area: PlayArea, art: NightArt) {
  'worklet';
  const basis = basisOf(sky, area);
  drawAir(canvas, art.air, basis, area, sky.milky);
  drawSky(canvas, art.stars, basis, sky, area);
  drawWood(canvas, art, area);
}
