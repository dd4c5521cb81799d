import type { SkCanvas } from '@shopify/react-native-skia';
import { type Dots, drawDots, makeDots, putDot } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { clamp } from '@/kit/numbers/random';
import type { Star } from './town';

export type StarGroup = { places: Star[]; dots: Dots };

/** The radius with which they are painted. None is larger. */
const STAR = 2.1;

/** A small hard light in a soft one. */
const LIGHT = softLight('#FFF7E6', [
  [0, '#FFF7E6'],
  [0.2, '#FFF5E0'],
  [0.32, '#FFEDD6', 0.32],
  [0.6, '#E6E6FF', 0.08],
  [1, '#E6E6FF', 0],
]);

export const paintStars = (groups: Star[][]): StarGroup[] =>
  groups.map((places) => ({ places, dots: makeDots(places.length, STAR, 1, (canvas) => drawLight(canvas, 0, 0, 4 * STAR, 1, LIGHT)) }));

export function freeStars(stars: StarGroup[]) {
  'worklet';
  for (const { dots } of stars) dots.image.dispose();
}

/** Faint stars are small, not grey, and a moon outshines those beside it. */
export function drawStars(canvas: SkCanvas, { places, dots }: StarGroup, opacity: number, moon?: { x: number; y: number; r: number }) {
  'worklet';
  if (opacity <= 0) return;
  for (let i = 0; i < places.length; i++) {
    const { x, y, r } = places[i];
    const beside = moon ? clamp((Math.hypot(x - moon.x, y - moon.y) / moon.r - 1.15) / 0.6, 0.02, 1) : 1; // with a size of 0, all would vanish
    putDot(dots.places[i], x, y, r * (0.45 + 0.55 * opacity) * beside, STAR);
  }
  dots.paint.setAlphaf(opacity);
  drawDots(canvas, dots);
}
