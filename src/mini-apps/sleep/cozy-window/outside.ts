import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkPathBuilder } from '@shopify/react-native-skia';
import { across, fill, line, stroke } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { BOKEH_CAP, STREAK_CAP, STREAKS, type WindowScene } from './sim';

/** A light that is out of focus is a disc, a little softer at its edge. */
const BOKEH = ['#FFC77A', '#FFB060', '#FFE0A8', '#9EC8FF', '#FF8C70', '#FFD27A'].map((colour) =>
  softLight(colour, [
    [0, colour, 0.8],
    [0.4, colour, 0.74],
    [0.62, colour, 0.6],
    [0.8, colour, 0.2],
    [1, colour, 0],
  ]),
);
const CELL = 96;

export const newLights = (): Sprites =>
  newSprites(BOKEH.length, square(CELL), BOKEH_CAP, (canvas, kind) => drawLight(canvas, 0, 0, CELL / 2, 1, BOKEH[kind]), BlendMode.Screen);

/** Mist catches the lights, so that they shine on it. */
export function drawLights(canvas: SkCanvas, { bokeh, fog, s, t }: WindowScene, lights: Sprites) {
  'worklet';
  for (const { x, y, r, c, ph } of bokeh) {
    const reach = r * (fog ? 1.5 : 1.25) + 3.5 * s;
    putSprite(lights, c, x, y, (2 * reach) / CELL, 0.32 + 0.22 * Math.sin(0.45 * t + ph));
  }
  drawSprites(canvas, lights);
}

/** The longest streak, at scale 1. */
const LONGEST = 28;
const DETAIL = 2.5;
/** By how bright they are: the brighter ones are nearer, and thicker. */
const DEPTHS = [0.12, 0.17, 0.22, 0.28];

/** No wider than it has to be: there are hundreds of them. */
const STREAK = [-6.4 * DETAIL, -(LONGEST + 2) * DETAIL, 8.4 * DETAIL, (LONGEST + 4) * DETAIL] as const;

export const newRain = (): Sprites =>
  newSprites(DEPTHS.length, STREAK, STREAK_CAP, (canvas, kind) => {
    canvas.scale(DETAIL, DETAIL);
    const streak = across(
      [-0.16 * LONGEST, -LONGEST],
      [0, 0],
      [
        [0, '#D6E2FF', 0],
        [0.5, '#D6E2FF', DEPTHS[kind]],
        [1, '#D6E2FF', 1.5 * DEPTHS[kind]],
      ],
    );
    canvas.drawLine(-0.16 * LONGEST, -LONGEST, 0, 0, stroke(streak, 0.9 + 0.3 * kind));
  });

export function drawRain(canvas: SkCanvas, { streaks, rain, s, flash }: WindowScene, drops: Sprites, strength = 1) {
  'worklet';
  // Once more in a flash, which lights them up.
  for (const opacity of flash > 0.01 ? [1, flash] : [1]) {
    for (let i = 0; i < Math.min(STREAKS[rain], streaks.length); i++) {
      const { x, y, len, a } = streaks[i];
      putSprite(drops, Math.min(3, Math.floor((a - 0.1) * 20)), x, y, (0.4 * s + (0.6 * len) / LONGEST) / DETAIL);
    }
    drawSprites(canvas, drops, strength * opacity);
  }
}

const SKY = fill('#DCE6FF');

export function drawFlash(canvas: SkCanvas, x: number, y: number, width: number, height: number, opacity: number) {
  'worklet';
  if (opacity <= 0.001) return;
  SKY.setAlphaf(opacity);
  canvas.drawRect({ x, y, width, height }, SKY);
}

/** From its shine to its core. */
const BOLT: { width: number; opacity: number; paint: SkPaint }[] = [
  { width: 14, opacity: 0.1, paint: line('#B9CCFF', 1) },
  { width: 8, opacity: 0.2, paint: line('#B9CCFF', 1) },
  { width: 4, opacity: 0.35, paint: line('#B9CCFF', 1) },
  { width: 1.8, opacity: 1, paint: line('#FFFFFF', 1) },
];
const WAY: SkPathBuilder = Skia.PathBuilder.Make();

export function drawBolt(canvas: SkCanvas, { bolt, ft0, flash, s }: WindowScene) {
  'worklet';
  if (flash <= 0.01 || ft0 >= 0.3 || bolt.length < 4) return;
  WAY.reset();
  WAY.moveTo(bolt[0], bolt[1]);
  for (let i = 2; i < bolt.length; i += 2) WAY.lineTo(bolt[i], bolt[i + 1]);
  const path = WAY.build();
  for (const { width, opacity, paint } of BOLT) {
    paint.setStrokeWidth(width * s);
    paint.setAlphaf(opacity * flash);
    canvas.drawPath(path, paint);
  }
  path.dispose();
}
