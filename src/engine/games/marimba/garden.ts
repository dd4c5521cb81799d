import { type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { clamp, lerp, smoothstep } from '@/kit/numbers/random';
import { BARS, stemAt } from './layout';
import { CALM, type Marimba } from './sim';

/** What can grow: for each bar a stem, three roses, a bud and leaves; and the pixels of each sprite. */
export const EACH = 11;
export const CELL = 64;

/** Leaves up the stem, the roses, and a bud at its top: how far up it, how large, and how far beside it. */
const UP = [0.12, 0.26, 0.4, 0.54, 0.68, 0.82, 0.98, 0.62, 0.3, 0.8, 0.46];
const SIZES = [0.6, 0.6, 0.6, 0.6, 0.6, 0.6, 1, 0.86, 0.78, 0.7, 0.74];
const ASIDE = [0, 0, 0, 0, 0, 0, 0, 9, -9, -10, -17];
/** The room that each of them needs, from a low stem to the tallest. */
const NEEDS = [0, 0, 0.02, 0.2, 0.4, 0.6, 0, 0.35, 0.2, 0.7, 0.3];
const LEAVES = 6;

export function drawGarden(canvas: SkCanvas, marimba: Marimba, roses: Dots, green: SkPaint) {
  'worklet';
  const { bars, growth, time, still } = marimba;
  // For people who want no motion they are there, and only come to light.
  const here = still ? smoothstep(0, 1.2, marimba.bloom) : 1;
  const bloom = still ? 9 : marimba.bloom;
  const air = still ? 0 : smoothstep(CALM, CALM - 3, bloom);
  roses.paint.setAlphaf(here);
  green.setAlphaf(here);
  for (let at = 0; at < BARS.length; at++) {
    const tall = growth[at];
    const grown = smoothstep(0, 1.7, bloom - 0.1 * at);
    const way = Skia.PathBuilder.Make();
    const start = stemAt(at, tall, 0);
    way.moveTo(start.x, start.y);
    for (let n = 1; n <= 6; n++) {
      const { x, y } = stemAt(at, tall, (n / 6) * grown);
      way.lineTo(x, y);
    }
    const stem = way.detach();
    canvas.drawPath(stem, green);
    stem.dispose();
    const { loud, rung } = bars[at];
    const shaken = still || rung > 3 ? 0 : 0.3 * loud * Math.exp(-2.4 * rung) * Math.sin(13 * rung);
    const room = clamp((tall - 30) / 100, 0, 1);
    const hand = at % 2 ? 1 : -1;
    for (let n = 0; n < EACH; n++) {
      const leaf = n < LEAVES;
      const t = UP[n];
      const open = smoothstep(0, 0.9, bloom - 0.1 * at - 0.5 - 1.5 * t - (leaf ? 0 : 0.35));
      const size = room >= NEEDS[n] ? SIZES[n] * open * (leaf ? 1 : lerp(0.62, 0.8, room)) : 0;
      const { x, y } = stemAt(at, tall, t);
      const side = n % 2 ? 1 : -1;
      const sway = 0.05 * air * Math.sin(1.4 * time + at + 3 * t) + shaken * t;
      const turn = sway + (leaf ? side * (0.95 + 0.16 * n) : n === EACH - 1 ? -0.5 * hand : 0.5 * n + at + (1 - open) * 1.4);
      const aside = (leaf ? 14 * side : ASIDE[n] * hand) + 16 * sway;
      // a sprite of no size at all would end the whole row
      const half = Math.max(0.002, 0.62 * size);
      const [cos, sin] = [half * Math.cos(turn), half * Math.sin(turn)];
      roses.places[at * EACH + n].set(cos, sin, x + aside - CELL * (cos - sin), y - CELL * (sin + cos));
    }
  }
  drawDots(canvas, roses);
}
