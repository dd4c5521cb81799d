import { BlendMode, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, newPaint, stroke } from '@/kit/canvas/brush';
import { type Dots, drawDots } from '@/kit/canvas/dots';
import { drawLight, softLight } from '@/kit/canvas/light';
import { paintImage } from '@/kit/canvas/paint';
import { type FireState, MOST_SPARKS } from './sim';

/** Sparks cool from pale yellow to red and fade. The steps are too small to see. */
const STEPS = 16;
const CELL = 64;
/** Pixels of the picture for each point of a spark's size. */
const UNIT = 8;

/** All sparks are drawn at once, each from the picture of its age. */
export function newSparks(): Dots {
  const image = paintImage(STEPS * CELL, CELL, (canvas) => {
    for (let step = 0; step < STEPS; step++) paintSpark(canvas, (step + 0.5) * CELL, (step + 0.5) / STEPS);
  });
  return {
    image,
    sprites: Array.from({ length: MOST_SPARKS }, () => Skia.XYWHRect(0, 0, CELL, CELL)),
    places: Array.from({ length: MOST_SPARKS }, () => Skia.RSXform(0, 0, 0, 0)),
    paint: newPaint(BlendMode.Plus),
  };
}

/** A short trail behind its head, for the eye is slower than a spark. It flies to the right. */
function paintSpark(canvas: SkCanvas, x: number, u: number) {
  const rgb = (r: number, g: number, b: number) => [r, g, b].map((part) => 255 * Math.max(0, part)) as [number, number, number];
  const y = CELL / 2;
  drawLight(canvas, x, y, CELL / 2, 0.45 * (1 - u), softLight(rgb(1, 0.75 - 0.4 * u, 0.35 - 0.3 * u)));
  const core = rgb(1, 0.92 - 0.4 * u, 0.6 - 0.4 * u);
  const trail = across(
    [x - 2.4 * UNIT, y],
    [x, y],
    [
      [0, core, 0],
      [1, core, 1 - u],
    ],
  );
  canvas.drawLine(x - 2.4 * UNIT, y, x, y, stroke(trail, UNIT * (1.5 - 0.5 * u)));
}

export function drawSparks(canvas: SkCanvas, { sparks, t }: FireState, dots: Dots) {
  'worklet';
  for (let i = 0; i < MOST_SPARKS; i++) {
    const spark = sparks[i];
    if (!spark) {
      dots.places[i].set(0, 0, 0, 0);
      continue;
    }
    const { x, y, vx, vy, age, life, size } = spark;
    const step = Math.min(STEPS - 1, Math.floor((STEPS * age) / life));
    dots.sprites[i].setXYWH(step * CELL, 0, CELL, CELL);
    const scale = (size * (0.85 + 0.15 * Math.sin(30 * t + i))) / UNIT;
    const speed = Math.max(1, Math.hypot(vx, vy));
    const cos = (scale * vx) / speed;
    const sin = (scale * vy) / speed;
    dots.places[i].set(cos, sin, x - (cos - sin) * (CELL / 2), y - (sin + cos) * (CELL / 2));
  }
  drawDots(canvas, dots);
}
