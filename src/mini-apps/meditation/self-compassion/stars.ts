import { type SkCanvas, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { line } from '@/kit/canvas/brush';
import { type Dots, drawDots, putDot } from '@/kit/canvas/dots';
import { rng } from '@/kit/numbers/random';
import { MOTE, type MoteInks, makeMotes } from '../lights/mote';

/** A star's place and radius, in parts of the art's radius. */
export type Star = { x: number; y: number; s: number };

const COUNT = 15;

/** The same constellation on every phone. */
export const STARS = (() => {
  const rand = rng(20_240_611);
  return Array.from({ length: COUNT }, (_, i): Star => {
    const angle = (2 * Math.PI * i) / COUNT + (rand() - 0.5) * 0.5;
    const distance = 0.55 + 0.42 * rand();
    return { x: Math.cos(angle) * distance, y: Math.sin(angle) * distance * 0.85, s: 0.012 + 0.016 * rand() };
  });
})();

/** `from` is how much of the whole drawing lies before this line. */
type Line = { x0: number; y0: number; x1: number; y1: number; from: number; length: number };

/** The lines from star to star, with a ray inwards at every third, in the order in which they draw themselves. */
const LINES = (() => {
  const lines: Line[] = [];
  let from = 0;
  const add = (x0: number, y0: number, x1: number, y1: number) => {
    const length = Math.hypot(x1 - x0, y1 - y0);
    lines.push({ x0, y0, x1, y1, from, length });
    from += length;
  };
  for (const [i, { x, y }] of STARS.entries()) {
    const next = STARS[(i + 1) % COUNT];
    add(x, y, next.x, next.y);
    if (i % 3 === 0) add(0.92 * x, 0.92 * y, 0.3 * x, 0.3 * y);
  }
  return lines;
})();
const ALL = LINES.reduce((sum, { length }) => sum + length, 0);

export type Constellation = { stars: Dots; ink: SkPaint; whole: SkPath };

export function makeConstellation(colour: string, star: MoteInks): Constellation {
  const whole = Skia.PathBuilder.Make();
  for (const { x0, y0, x1, y1 } of LINES) whole.moveTo(x0, y0).lineTo(x1, y1);
  return { stars: makeMotes(COUNT, 1, star, true), ink: line(colour, 1, 0.28), whole: whole.detach() };
}

/** `drawn` goes from 0 to 1; `px` is the length of a pixel. */
export function drawConstellation(canvas: SkCanvas, { stars, ink, whole }: Constellation, drawn: number, px: number, seconds: number) {
  'worklet';
  if (drawn <= 0.01) return;
  ink.setStrokeWidth(0.8 * px);
  if (drawn > 0.999) canvas.drawPath(whole, ink);
  else {
    for (const { x0, y0, x1, y1, from, length } of LINES) {
      const part = Math.min(1, (drawn * ALL - from) / length);
      if (part <= 0) break;
      canvas.drawLine(x0, y0, x0 + (x1 - x0) * part, y0 + (y1 - y0) * part, ink);
    }
  }
  for (let i = 0; i < COUNT; i++) {
    const { x, y, s } = STARS[i];
    const twinkle = 1 + 0.1 * Math.sin(seconds * (0.8 + 0.13 * (i % 4)) + 2.1 * i);
    putDot(stars.places[i], x, y, s * drawn * twinkle, MOTE);
  }
  drawDots(canvas, stars);
}
