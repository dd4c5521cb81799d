import { BlendMode, type SkCanvas } from '@shopify/react-native-skia';
import { around } from '@/kit/canvas/brush';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { SHARP } from '@/kit/canvas/still';
import { hash01, smoothstep } from '@/kit/numbers/random';
import type { Layout } from './sim';

type Star = { x: number; y: number; bright: number; speed: number; phase: number };
export type Stars = { stars: Star[]; sprites: Sprites };

/** Small fields that the height of the scene has room for, and the share of them with a star. */
const FIELDS = 150;
const SHARE = 0.016;

/** A phone's pixel must lie right under a star, or it would look blurred. */
const onPixel = (at: number) => (Math.floor(at * SHARP) + 0.5) / SHARP;

export function newStars({ W, H, hz }: Layout): Stars {
  const stars: Star[] = [];
  const field = H / FIELDS;
  for (let i = 0; i < W / field; i++) {
    for (let j = 0; j < hz / field; j++) {
      const chance = hash01(i + 631.7 * j);
      if (chance > SHARE) continue;
      const big = chance / SHARE;
      const y = hz - (j + 0.2 + 0.6 * hash01(7.7 * i + 3.1 * j)) * field;
      stars.push({
        x: onPixel((i + 0.2 + 0.6 * hash01(3.1 * i + 5.3 * j)) * field),
        y: onPixel(y),
        bright: (0.5 + 0.48 * big) * smoothstep(0.03, 0.18, (hz - y) / H), // in the haze they grow faint
        speed: 3.75 + 0.05 * big,
        phase: 60 * big,
      });
    }
  }
  const radius = 0.14 * field * SHARP;
  const light = around([0, 0], radius, [
    [0, '#E0EBFF'],
    [0.25, '#E0EBFF', 0.84],
    [0.5, '#E0EBFF', 0.5],
    [0.75, '#E0EBFF', 0.16],
    [1, '#E0EBFF', 0],
  ]);
  const size = 2 * Math.ceil(radius) + 1;
  return { stars, sprites: newSprites(1, square(size), stars.length, (canvas) => canvas.drawPaint(light), BlendMode.Plus) };
}

export function drawStars(canvas: SkCanvas, { stars, sprites }: Stars, t: number) {
  'worklet';
  for (const { x, y, bright, speed, phase } of stars) {
    putSprite(sprites, 0, x, y, 1 / SHARP, bright * (0.55 + 0.45 * Math.sin(speed * t + phase)));
  }
  drawSprites(canvas, sprites);
}
