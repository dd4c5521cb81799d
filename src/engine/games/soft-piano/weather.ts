import { BlendMode, ClipOp, type SkCanvas, Skia, type SkPaint, type SkPath } from '@shopify/react-native-skia';
import { fill, line, oval, shape } from '@/kit/canvas/brush';
import { drawSoft, newSoft, type Soft } from '@/kit/canvas/soft';
import { drawStamp, paintStill, type Still } from '@/kit/canvas/still';
import { smoothstep } from '@/kit/numbers/random';
import type { Sung } from '../../shared/voice/call';
import { BREATHES } from './sim';

/** The panes of light on the lid, in its points. */
export const PANES = [0, 1].flatMap((n) => [0, 1].map((m) => ({ x: -166 + 150 * n, y: -180 + 76 * m, width: 141, height: 68 })));
const [LEFT, RIGHT, TOP, FOOT] = [-166, 125, -180, -36];

/** What passes the window is what was played: quick notes blow leaves about, slow ones let it snow, low ones rain, high ones float. */
export function weatherOf(notes: readonly Sung[]) {
  'worklet';
  if (notes.length < 2) return 'snow';
  let [seconds, keys] = [0, 0];
  for (let n = 0; n < notes.length - 1; n++) seconds += notes[n].seconds / (notes.length - 1);
  for (const { note } of notes) keys += note / notes.length;
  if (seconds < 0.34) return 'leaves';
  if (seconds > 0.75) return 'snow';
  return keys < 5 ? 'rain' : 'balloon';
}

export type WeatherArt = { panes: SkPath; flake: Soft; drop: SkPaint; snow: SkPaint; leaf: Still; balloon: Still; plain: SkPaint };

function paintLeaf(canvas: SkCanvas) {
  canvas.drawPath(shape('M-7 0 C-4 -5 3 -5 7 0 C3 4 -4 4 -7 0 Z'), fill('#1E1430', 0.8, 0.4));
  canvas.drawLine(-7, 0, -11, 1.6, line('#1E1430', 1, 0.8));
}

/** Only its shade is seen, with light between the ropes. */
function paintBalloon(canvas: SkCanvas) {
  const ink = fill('#2A1C42', 0.74, 0.6);
  canvas.drawPath(shape('M0 -27 C17 -27 21 -12 16 -1 C12 7 7 12 5 16 L-5 16 C-7 12 -12 7 -16 -1 C-21 -12 -17 -27 0 -27 Z'), ink);
  for (const x of [-8, 0, 8]) canvas.drawOval(oval(x, -7, 2.2, 16), fill('#B9A4E8', 0.25, 1));
  for (const side of [-1, 1]) canvas.drawLine(side * 4.6, 16, side * 3.4, 23, line('#2A1C42', 0.8, 0.7));
  canvas.drawRect(Skia.XYWHRect(-4, 23, 8, 6), ink);
}

export function paintWeather(plain: SkPaint): WeatherArt {
  const panes = Skia.PathBuilder.Make();
  for (const { x, y, width, height } of PANES) panes.addRect(Skia.XYWHRect(x, y, width, height));
  return {
    panes: panes.detach(),
    flake: newSoft('#E4E6FF', 12, BlendMode.Plus),
    drop: line('#EEF0FF', 1.1),
    snow: fill('#E9EAFF', 0.8, 1.6),
    leaf: paintStill([-13, -7, 22, 14], paintLeaf, 3),
    balloon: paintStill([-24, -30, 48, 62], paintBalloon, 3),
    plain,
  };
}

export function freeWeather({ panes, flake, leaf, balloon }: WeatherArt) {
  'worklet';
  for (const one of [panes, flake.spot.image, leaf.image, balloon.image]) one.dispose();
}

/** A place between two ends that is come back to again and again. */
const around = (way: number, from: number, to: number) => {
  'worklet';
  return from + (((way % (to - from)) + (to - from)) % (to - from));
};

/** It comes when the lid is shut, and goes before all stands still; lying snow stays. */
export function drawWeather(canvas: SkCanvas, notes: readonly Sung[], rested: number, still: boolean, art: WeatherArt) {
  'worklet';
  const weather = weatherOf(notes);
  const { plain, drop, snow } = art;
  const t = rested;
  const here = still ? 0 : smoothstep(0.5, 2.5, t) * (1 - smoothstep(BREATHES - 3, BREATHES, t));
  canvas.save();
  canvas.clipPath(art.panes, ClipOp.Intersect, true);
  if (weather === 'snow') {
    const high = still ? 9 : 9 * smoothstep(2, BREATHES - 4, t);
    for (const { x, y, width, height } of PANES)
      canvas.drawOval({ x: x - 12, y: y + height - high, width: width + 24, height: 3 * high }, snow);
    for (let n = 0; n < 34 && here > 0; n++) {
      const far = 0.6 + 0.4 * ((n * 0.618) % 1);
      const x = around(n * 53.7 + 9 * Math.sin(0.7 * t + n), LEFT, RIGHT);
      drawSoft(canvas, x, around(n * 37.3 + 17 * far * t, TOP - 6, FOOT + 6), 5.5 * far, 0.95 * here, art.flake);
    }
  } else if (weather === 'rain') {
    drop.setAlphaf(0.5 * here);
    for (let n = 0; n < 30 && here > 0; n++) {
      const fall = around(n * 47.9 + (190 + 5 * (n % 9)) * t, TOP - 16, FOOT + 16);
      const x = around(n * 61.3, LEFT, RIGHT) - 0.12 * fall;
      canvas.drawLine(x, fall, x - 1.6, fall + 13, drop);
    }
  } else if (weather === 'leaves') {
    plain.setAlphaf(here);
    for (let n = 0; n < 9 && here > 0; n++) {
      const x = around(n * 83 + (62 + 7 * (n % 4)) * t, LEFT - 14, RIGHT + 14);
      const y = around(n * 41.7 + 9 * t, TOP, FOOT) + 12 * Math.sin(1.7 * t + 2 * n);
      drawStamp(canvas, art.leaf, x, y, 0.7 + 0.1 * (n % 4), plain, 70 * Math.sin(1.3 * t + n) + 40 * n);
    }
  } else {
    // It has crossed the window before the night comes to rest.
    const way = still ? 0.62 : smoothstep(0, 1, t / BREATHES) * 0.5 + (0.5 * t) / BREATHES;
    plain.setAlphaf(still ? 1 : smoothstep(0.5, 2, t));
    drawStamp(canvas, art.balloon, LEFT - 30 + 350 * way, -128 + 9 * Math.sin(0.5 * t) - 16 * way, 1, plain, 3 * Math.sin(0.6 * t));
  }
  plain.setAlphaf(1);
  canvas.restore();
}
