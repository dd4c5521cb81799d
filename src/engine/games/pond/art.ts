import { BlendMode, PaintStyle, type SkCanvas, type SkImage, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { type Colour, rgba } from '@/kit/numbers/colour';
import { lerp } from '@/kit/numbers/random';
import type { PondColours } from './colours';
import { type Flower, type Pond, type PondSize, rippleFade, rippleRadius } from './sim';
import { drawStamp, type Petals, paintPetals, paintSpot, paintWater, type Stamp } from './stamps';

/** What the pond is drawn with, made once. */
export type PondArt = {
  water: SkImage;
  shimmer: Stamp;
  glow: Stamp;
  shadow: Stamp;
  petals: Petals[];
  wave: SkPaint;
  /** For things, and for light. */
  over: SkPaint;
  light: SkPaint;
};

export function newArt({ water, shimmer, light, petal, shadow }: PondColours, { width, height }: PondSize, pixelRatio: number): PondArt {
  return {
    water: paintWater(water, width, height),
    shimmer: paintSpot(shimmer, 0.6),
    glow: paintSpot(light, 0.9),
    shadow: paintSpot(water[0], shadow),
    petals: paintPetals(petal, pixelRatio),
    wave: newWave(water[0], light),
    over: newPaint(BlendMode.SrcOver),
    light: newPaint(BlendMode.Screen),
  };
}

export function freeArt({ water, shimmer, glow, shadow, petals }: PondArt) {
  'worklet';
  water.dispose();
  for (const { picture } of [shimmer, glow, shadow, ...petals.map(({ stamp }) => stamp)]) picture.dispose();
}

/** Where a wave begins, as a part of its radius. */
const TROUGH = 0.84;

/** A round wave of radius 1 seen from above: a trough, and outside of it a crest that catches the light. */
function newWave(deep: Colour, light: Colour) {
  const paint = newPaint(BlendMode.SrcOver);
  paint.setStyle(PaintStyle.Stroke);
  paint.setStrokeWidth(1 - TROUGH);
  const slope: [number, string][] = [
    [0, rgba(deep, 0)],
    [0.3, rgba(deep, 0.22)],
    [0.5, rgba(light, 0)],
    [0.78, rgba(light, 0.22)],
    [0.86, rgba(light, 0.45)],
    [1, rgba(light, 0)],
  ];
  const colours = slope.map(([, colour]) => Skia.Color(colour));
  const stops = slope.map(([at]) => lerp(TROUGH, 1, at));
  paint.setShader(Skia.Shader.MakeRadialGradient({ x: 0, y: 0 }, 1, colours, stops, TileMode.Clamp));
  return paint;
}

function drawWave(canvas: SkCanvas, radius: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity < 0.02) return;
  paint.setAlphaf(Math.min(1, opacity));
  canvas.save();
  canvas.scale(radius, radius);
  canvas.drawCircle(0, 0, (1 + TROUGH) / 2, paint);
  canvas.restore();
}

function drawSpot(canvas: SkCanvas, spot: Stamp, x: number, y: number, radius: number, opacity: number, paint: SkPaint) {
  'worklet';
  if (opacity < 0.02) return;
  paint.setAlphaf(opacity);
  canvas.save();
  canvas.translate(x, y);
  drawStamp(canvas, spot, radius, paint);
  canvas.restore();
}

function drawFlower(canvas: SkCanvas, flower: Flower, art: PondArt) {
  'worklet';
  const { x, y, open, here } = flower;
  const size = flower.size * lerp(0.5, 1, here);
  drawSpot(canvas, art.shadow, x + 3, y + 7, size * lerp(0.8, 1.35, open), here, art.over);
  drawSpot(canvas, art.glow, x, y, size * 2.6, 0.5 * open * here, art.light);
  art.over.setAlphaf(here);
  canvas.save();
  canvas.translate(x, y);
  canvas.rotate((flower.angle * 180) / Math.PI, 0, 0);
  for (const petals of art.petals) {
    canvas.save();
    canvas.rotate(petals.turn * (1 - open), 0, 0);
    drawStamp(canvas, petals.stamp, size * lerp(petals.closed, petals.open, open), art.over);
    canvas.restore();
  }
  canvas.restore();
  drawSpot(canvas, art.glow, x, y, size * 0.6, 0.35 * open * here, art.light);
}

export function drawPond(canvas: SkCanvas, pond: Pond, _area: unknown, art: PondArt) {
  'worklet';
  const { width, height } = pond;
  canvas.drawImage(art.water, 0, 0);

  // Light that wanders below the surface.
  const wander = pond.still ? 0 : pond.seconds * 0.05;
  const low = { x: 0.25 + 0.2 * Math.sin(wander + 1), y: 0.72 + 0.1 * Math.cos(wander * 1.3) };
  const high = { x: 0.85 + 0.2 * Math.cos(wander * 0.8), y: 0.4 + 0.1 * Math.sin(wander * 1.1) };
  drawSpot(canvas, art.shimmer, width * low.x, height * low.y, width * 0.85, 0.55, art.light);
  drawSpot(canvas, art.shimmer, width * high.x, height * high.y, width * 0.7, 0.4, art.light);

  for (const { x, y, age, strength } of pond.ripples) {
    const radius = rippleRadius(age, pond.still);
    const fade = rippleFade(age) * strength;
    drawSpot(canvas, art.glow, x, y, 40 + radius * 0.5, 0.3 * fade * fade, art.light);
    canvas.save();
    canvas.translate(x, y);
    drawWave(canvas, radius, fade, art.wave);
    drawWave(canvas, radius * 0.7, 0.45 * fade, art.wave);
    canvas.restore();
  }

  for (const flower of pond.flowers) drawFlower(canvas, flower, art);

  for (const { x, y, held } of pond.fingers) {
    const breath = pond.still ? 0 : Math.sin(held * 1.6) * 8;
    drawSpot(canvas, art.glow, x, y, 70 + 40 * Math.min(1, held) + breath, 0.4, art.light);
  }
}
