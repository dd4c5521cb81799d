import type { SkCanvas } from '@shopify/react-native-skia';
import { line, shape } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { drawSprites, newSprites, putSprite, type Sprites, square } from '@/kit/canvas/sprites';
import { fract } from '@/kit/numbers/random';
import type { WindowScene } from './sim';

const PUFFS = 13;
const WISPS = 3;
const CELL = 48;
/** Puffs thin out as they rise, in so many steps. */
const STEPS = 20;

export const newSteam = () =>
  newSprites(STEPS, square(CELL), PUFFS * WISPS, (canvas, step) => {
    const u = (step + 0.5) / STEPS;
    const opacity = 0.17 * Math.sin(Math.PI * u) ** 0.8 * (1 - 0.45 * u);
    drawLight(canvas, 0, 0, CELL / 2, opacity, softLight('#FFFFFF'));
  });

/** Three wisps over the tea, lower and thinner as it cools. */
export function drawSteam(canvas: SkCanvas, { mugX, base, s, t, warmth }: WindowScene, steam: Sprites) {
  'worklet';
  const w = Math.min(1, 1.4 * warmth);
  if (w <= 0.02) return;
  for (let k = 0; k < WISPS; k++) {
    for (let j = 0; j < PUFFS; j++) {
      const u = (j + fract(0.55 * t + 0.33 * k)) / PUFFS;
      const sway = Math.sin(5 * u - 1.4 * t + 2.1 * k) * 11 + Math.sin(0.5 * t + k) * 6;
      const x = mugX + ((k - 1) * 7 * (1 - 0.5 * u) + sway * u) * s;
      const y = base - (40 + u * 70 * (0.6 + 0.4 * w)) * s;
      putSprite(steam, Math.floor(u * STEPS), x, y, ((5.5 + 10 * u) * s) / (CELL / 2));
    }
  }
  drawSprites(canvas, steam, w);
}

const Z = shape('M-1 -1L1 -1L-1 1L1 1');
const INK = line('#F5ECFF', 1);

/** The letters of a sleeping cat. */
export function drawLetters(canvas: SkCanvas, { zs, catK }: WindowScene) {
  'worklet';
  for (const { on, x, y, age } of zs) {
    if (!on) continue;
    const u = Math.min(1, age / 4.5);
    const size = 3 + 4 * u;
    INK.setAlphaf(0.7 * Math.sin(Math.PI * u));
    INK.setStrokeWidth(1.6 / size);
    canvas.save();
    canvas.translate(x + catK * (6 * Math.sin(5 * u) + 18 * u), y - 70 * catK * u);
    canvas.scale(size * catK, size * catK);
    canvas.drawPath(Z, INK);
    canvas.restore();
  }
}
