import { BlendMode, type SkCanvas, type SkPaint, type SkVertices } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, newPaint, polygon } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { CHIMNEY, paintShore, snowField, snowPath } from './shore';
import { type Aurora, coloursOf, type Layout, makeLayout } from './sim';
import { drawSky, freeSky, newSky, type Sky } from './sky';
import { drawSnowfall, newSnowfall, type Snowfall } from './snowfall';

/** What the night is drawn with, made once for each size. */
export type AuroraArt = {
  sky: Sky;
  shore: Still;
  snow: SkVertices;
  snowfall: Snowfall;
  smoke: SkPaint;
  streak: SkPaint;
  sheen: SkPaint;
  paint: SkPaint;
};

export async function paintAurora({ width, height }: PlayArea): Promise<AuroraArt> {
  const [mountains, firs] = await Promise.all([loadImage(artPictures['aurora-mountains']), loadImage(artPictures['aurora-firs'])]);
  const layout = makeLayout(width, height);
  const shore = paintShore(layout, snowPath(layout), firs);
  const sky = newSky(mountains, layout);
  for (const picture of [firs, mountains]) picture.dispose();
  return {
    sky,
    shore,
    snow: snowField(layout),
    snowfall: newSnowfall(layout),
    smoke: softLight('#B3BDDB', [
      [0, '#B3BDDB'],
      [0.35, '#B3BDDB', 0.72],
      [0.7, '#B3BDDB', 0.22],
      [1, '#B3BDDB', 0],
    ]),
    // From its head at 0 to its tail at 1.
    streak: across(
      [0, 0],
      [1, 0],
      [
        [0, '#FFFFFF'],
        [0.25, '#D1E3FF', 0.45],
        [1, '#B3CCFF', 0],
      ],
      BlendMode.Plus,
    ),
    // Takes the other colours away: on white snow that looks like coloured light, and dark trees stay dark.
    sheen: newPaint(BlendMode.Modulate),
    paint: newPaint(),
  };
}

export function freeAurora({ sky, shore, snow, snowfall }: AuroraArt) {
  'worklet';
  snow.dispose();
  freeSky(sky);
  shore.image.dispose();
  snowfall.dots.image.dispose();
}

function drawSheen(canvas: SkCanvas, aurora: Aurora, { snow, sheen }: AuroraArt) {
  'worklet';
  const strength = 0.11 * aurora.glow;
  const [r, g, b] = coloursOf(aurora).a;
  sheen.setColor(Float32Array.of(1 - strength * (1 - r), 1 - strength * (1 - g), 1 - strength * (1 - b), 1));
  canvas.drawVertices(snow, BlendMode.Dst, sheen);
}

const STAR_SECONDS = 1.2;
const TAIL = polygon([
  [0, -0.5],
  [1, 0],
  [0, 0.5],
]);

function drawShootingStar(canvas: SkCanvas, { x, y, vx, vy, age }: Aurora['star'], streak: SkPaint) {
  'worklet';
  if (age >= STAR_SECONDS) return;
  canvas.save();
  canvas.translate(x + vx * age, y + vy * age);
  canvas.rotate((Math.atan2(-vy, -vx) * 180) / Math.PI, 0, 0);
  canvas.scale(0.2 * Math.hypot(vx, vy), 1.8);
  streak.setAlphaf(Math.sin((Math.PI * age) / STAR_SECONDS));
  canvas.drawPath(TAIL, streak);
  canvas.restore();
}

const PUFFS = 9;

function drawSmoke(canvas: SkCanvas, { W, s, shore }: Layout, { t, smoke }: Aurora, puff: SkPaint) {
  'worklet';
  for (let i = 0; i < PUFFS; i++) {
    const risen = (smoke + i / PUFFS) % 1;
    const x = 0.7 * W + (CHIMNEY.x + 6 * risen * Math.sin(0.6 * t + 1.3 * i) + 26 * risen) * s;
    const y = shore + (CHIMNEY.y + 2 - 70 * risen) * s;
    drawLight(canvas, x, y, 1.35 * (4 + 14 * risen) * s, 0.16 * (1 - risen) * Math.min(1, 6 * risen), puff);
  }
}

export function drawAurora(canvas: SkCanvas, aurora: Aurora, { width, height }: PlayArea, art: AuroraArt) {
  'worklet';
  const layout = makeLayout(width, height);
  drawSky(canvas, art.sky, layout, aurora);
  drawShootingStar(canvas, aurora.star, art.streak);
  drawStill(canvas, art.shore, art.paint);
  drawSheen(canvas, aurora, art);
  drawSmoke(canvas, layout, aurora, art.smoke);
  if (aurora.snow) drawSnowfall(canvas, art.snowfall, layout, aurora.t);
}
