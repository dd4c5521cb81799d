import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { across, around, line, newPaint, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import { BLACK, type Colour, luminance, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { clamp, lerp } from '@/kit/numbers/random';
import type { Looks } from '../../shared/stage/useToy';
import { type Pond, RIPPLE_SECONDS, reach } from './sim';

export type PondArt = { water: Still; petals: Still; wave: Still; light: Soft; shade: Soft; over: SkPaint };

const QUIET: readonly Colour[] = [
  [70, 100, 120],
  [226, 214, 190],
];
const PETAL = shape('M0 0 C0.34 -0.3 0.34 -0.78 0 -0.98 C-0.34 -0.78 -0.34 -0.3 0 0Z');
const PETALS = 9;
const SIZE = 38;

/** All that a frame needs is painted once. The deeper of the entry's two colours is the water, the paler one its flowers. */
export function paintPond(_: unknown, { area: { width, height }, dark, colors }: Looks): PondArt {
  const two = colors.map(parseColor).filter((colour) => colour !== undefined);
  const [deep, pale] = (two.length < 2 ? [...QUIET] : two).sort((a, b) => luminance(a) - luminance(b));
  const water = [0.88, 0.78, 0.62].map((night, i) => mix(deep, dark ? BLACK : WHITE, dark ? night : [0.05, 0.2, 0.45][i]));
  const blossom = mix(pale, dark ? BLACK : WHITE, dark ? 0.12 : 0.35);
  return {
    water: paintStill(
      [0, 0, width, height],
      (canvas) => {
        canvas.drawPaint(
          across(
            [0, 0],
            [0, height],
            water.map((ink, i) => [i / 2, ink]),
          ),
        );
        canvas.drawPaint(
          around([0.2 * width, 0.3 * height], width, [
            [0, blossom, dark ? 0.12 : 0.35],
            [1, blossom, 0],
          ]),
        );
      },
      0.5,
    ),
    petals: paintStill(
      [-1, -1, 2, 2],
      (canvas) => {
        const paint = across(
          [0, -0.2],
          [0, -1],
          [
            [0, mix(deep, blossom, 0.2)],
            [0.5, mix(deep, blossom, 0.8)],
            [1, blossom],
          ],
        );
        const edge = line(deep, 0.016, 0.35);
        for (let n = 0; n < PETALS; n++) {
          canvas.drawPath(PETAL, paint);
          canvas.drawPath(PETAL, edge);
          canvas.rotate(360 / PETALS, 0, 0);
        }
      },
      3 * SIZE,
    ),
    wave: paintStill(
      [-1, -1, 2, 2],
      (canvas) =>
        canvas.drawPaint(
          around([0, 0], 1, [
            [0.8, deep, 0],
            [0.88, deep, 0.25],
            [0.95, blossom, 0.5],
            [1, blossom, 0],
          ]),
        ),
      160,
    ),
    light: newSoft(blossom, 60, BlendMode.Screen),
    shade: newSoft(mix(deep, BLACK, 0.7), 60),
    over: newPaint(),
  };
}

export function freePond({ water, petals, wave, light, shade }: PondArt) {
  'worklet';
  for (const { image } of [water, petals, wave, light.spot, shade.spot]) image.dispose();
}

export function drawPond(canvas: SkCanvas, { flowers, ripples, seconds, still }: Pond, _area: unknown, art: PondArt) {
  'worklet';
  const { over } = art;
  over.setAlphaf(1);
  drawStill(canvas, art.water, over);
  for (const ripple of ripples) {
    over.setAlphaf(clamp(1 - ripple.age / RIPPLE_SECONDS, 0, 1) ** 1.5);
    drawStamp(canvas, art.wave, ripple.x, ripple.y, still ? 70 : 12 + reach(ripple), over);
  }
  over.setAlphaf(1);
  for (const { x, y, open, seed } of flowers) {
    const sway = still ? 0 : 3 * Math.sin(seconds + 6 * seed) * open;
    drawSoft(canvas, x + 3, y + 8, SIZE * lerp(0.7, 1.3, open), 0.5, art.shade);
    // three rings of petals, one on the other, which spread and turn as it opens
    for (let ring = 0; ring < 3; ring++) {
      drawStamp(canvas, art.petals, x, y, SIZE * lerp(0.5, 1 - 0.26 * ring, open), over, 360 * seed + 23 * ring + sway - 30 * open);
    }
    drawSoft(canvas, x, y, SIZE * 1.6, 0.35 * open, art.light);
  }
}
