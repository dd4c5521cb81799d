/*
 * Draws the orb that swells with the breath, and the ring and spot of light that spread from a
 * counted repetition. `makeLights` builds the paints from one colour ahead of time; `drawOrb` and
 * `drawRipple` reuse them and vary only size, opacity and line width.
 */
import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { type Ink, line, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { RIPPLE_SECONDS, type Ripple } from './sim';

/** All that shines in a mantra's colour, made once for each. */
export type Lights = { halo: SkPaint; body: SkPaint; skin: SkPaint; core: SkPaint; ring: SkPaint; spot: SkPaint };

export const whitened = (glow: Colour) => mix(glow, WHITE, 0.75);

export function makeLights(glow: Colour): Lights {
  const white = whitened(glow);
  const of = (ink: Ink, ...stops: [at: number, opacity: number][]) =>
    softLight(
      ink,
      stops.map(([at, opacity]): Stop => [at, ink, opacity]),
    );
  return {
    halo: of(glow, [0, 0.2], [0.25, 0.125], [0.5, 0.06], [0.75, 0.018], [1, 0]),
    body: of(glow, [0, 0.42], [0.3, 0.26], [0.55, 0.14], [0.87, 0.045], [1, 0]),
    // Like a soap bubble, an orb is brightest where one looks along its skin.
    skin: softLight(glow, [
      [0, glow, 0],
      [0.74, glow, 0],
      [0.9, glow, 0.07],
      [0.965, white, 0.17],
      [1, white, 0],
    ]),
    core: of(white, [0, 0.45], [0.3, 0.3], [0.6, 0.1], [1, 0]),
    ring: line(glow, 1),
    spot: of(glow, [0, 0.9], [0.4, 0.4], [1, 0]),
  };
}

/** `full` is how full the lungs are. */
export function drawOrb(canvas: SkCanvas, cx: number, cy: number, size: number, full: number, { halo, body, skin, core }: Lights) {
  'worklet';
  // From 0.78 of `size` with empty lungs to 1.1 with full ones: at a size of 90, from 70.2 to 99.
  const r = size * (0.78 + 0.32 * full);
  drawLight(canvas, cx, cy, 2.4 * size * (0.92 + 0.08 * full), 0.35 + 0.45 * full, halo);
  drawLight(canvas, cx, cy, 1.06 * r, 1, body);
  drawLight(canvas, cx, cy, r, 0.55 + 0.45 * full, skin);
  drawLight(canvas, cx, cy, 1.5 * r * (0.32 + 0.08 * full), 0.35 + 0.45 * full, core);
}

export function drawRipple(canvas: SkCanvas, { x, y, age }: Ripple, { ring, spot }: Lights) {
  'worklet';
  // Quick at first and slow towards the end. At 0.7 s, half its life, k is already 1 - 0.5³ =
  // 0.875, and the radius 108.25 of a final 122.
  const k = 1 - (1 - Math.min(1, age / RIPPLE_SECONDS)) ** 3;
  // Ripples share this paint, so width and opacity must be set before each circle.
  ring.setStrokeWidth(0.4 + 2.4 * (1 - k));
  ring.setAlphaf(0.55 * (1 - k));
  canvas.drawCircle(x, y, 12 + 110 * k, ring);
  drawLight(canvas, x, y, 28, 0.35 * (1 - k) ** 2, spot);
}
