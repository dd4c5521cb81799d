import {
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { across, around, line, newPaint, type Point } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { paintStill } from '@/kit/canvas/still';
import { type Colour, mix } from '@/kit/numbers/colour';
import { hash01 } from '@/kit/numbers/random';

// Measured in half widths of the flower, from where its petals meet.

/** Red says how much light a place has, green how far out on its petal it lies: there the dye arrives first. */
const DYE = `
uniform shader petals;
uniform float drunk;
uniform float glow;
uniform float3 dye;
half4 main(float2 at) {
  half4 c = petals.eval(at);
  if (c.a <= 0.0) return half4(0.0);
  float2 p = c.rg / c.a;
  float edge = 1.12 - 1.3 * drunk;
  float wet = smoothstep(edge, edge + 0.3, p.y) * mix(0.8, 1.0, smoothstep(0.1, 0.95, p.y)) * min(1.0, 4.0 * drunk);
  float3 white = mix(float3(0.60, 0.62, 0.55), float3(1.0, 0.99, 0.965), p.x);
  float3 hue = dye * mix(0.5, 1.1, p.x) + 0.1 * smoothstep(0.7, 1.0, p.x);
  return half4(half3(mix(white, min(hue, float3(1.0)), wet) * glow), 1.0) * c.a;
}`;

export type Carnation = {
  petals: SkImage;
  shader: SkShader;
  effect: SkRuntimeEffect;
  glow: number;
  paint: SkPaint;
  stem: SkPaint[];
  /** The stem as it shows through the water. */
  sunk: SkPaint;
  cup: SkPaint;
  pen: ReturnType<typeof Skia.PathBuilder.Make>;
};

const BOX = [-1.2, -1.25, 2.4, 2] as const;

/** A petal is a fan with a ruffled, finely torn edge. */
function petal(base: Point, turn: number, length: number, wide: number, seed: number) {
  const path = Skia.PathBuilder.Make().moveTo(...base);
  const steps = 30;
  for (let step = 0; step <= steps; step++) {
    const at = (2 * step) / steps - 1;
    const ruffle = 0.035 * Math.sin(8 * at + seed) + 0.02 * Math.sin(15 * at + 2 * seed);
    const torn = 0.035 * (step % 2) * hash01(seed + step);
    const far = length * (1 - 0.26 * at * at + ruffle - torn);
    const angle = turn + at * wide;
    path.lineTo(base[0] + Math.sin(angle) * far, base[1] - Math.cos(angle) * far);
  }
  return path.close().detach();
}

/** Layers of petals from the back to the front: how long, how far they lean out, how many, how wide, and where they begin. */
const LAYERS = [
  { length: 1.12, spread: 1.2, count: 8, wide: 0.36, from: 0.12 },
  { length: 1.06, spread: 1.62, count: 10, wide: 0.36, from: 0.08 },
  { length: 0.96, spread: 1.2, count: 8, wide: 0.38, from: 0.1 },
  { length: 0.88, spread: 1.75, count: 9, wide: 0.4, from: 0.06 },
  { length: 0.76, spread: 1.2, count: 7, wide: 0.44, from: 0.1 },
  { length: 0.68, spread: 1.8, count: 8, wide: 0.46, from: 0.04 },
  { length: 0.56, spread: 1.2, count: 5, wide: 0.56, from: 0.1 },
  { length: 0.48, spread: 1.9, count: 6, wide: 0.6, from: 0.04 },
  { length: 0.34, spread: 1.1, count: 4, wide: 0.75, from: 0.1 },
];

function paintPetals(canvas: SkCanvas) {
  LAYERS.forEach(({ length, spread, count, wide, from }, layer) => {
    for (let n = 0; n < count; n++) {
      // From the sides inwards, so that the middle ones lie on top.
      const order = n % 2 ? count - 1 - (n - 1) / 2 : n / 2;
      const seed = 17 * layer + 5 * n;
      const turn = spread * ((2 * order) / (count - 1) - 1) + 0.3 * (hash01(seed) - 0.5);
      const long = length * (0.9 + 0.1 * Math.cos(turn)) * (0.9 + 0.14 * hash01(seed + 1));
      const base: Point = [0.12 * Math.sin(turn), from];
      const path = petal(base, turn, long, wide, seed);
      // Light comes from the upper left; between the layers it is dark.
      const lit = 200 + 46 * Math.cos(turn + 0.7) - 16 * hash01(seed + 2);
      canvas.drawPath(
        path,
        around(base, long, [
          [0, [0.3 * lit, 20 + 12 * layer, 0]],
          [0.62, [0.5 * lit, 70 + 10 * layer, 0]],
          [0.84, [0.84 * lit, 170, 0]],
          [1, [Math.min(255, lit + 12), 255, 0]],
        ]),
      );
      canvas.drawPath(path, line([120, 235, 0], 0.01, 0.4));
    }
  });
}

export function paintCarnation(glow: number, detail: number): Carnation {
  const petals = paintStill(BOX, paintPetals, detail).image;
  const place = Skia.Matrix();
  place.translate(BOX[0], BOX[1]);
  place.scale(1 / detail, 1 / detail);
  const green: Colour = mix([0, 0, 0], [112, 142, 92], glow);
  return {
    petals,
    shader: petals.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.None, place),
    effect: compile(DYE),
    glow: 0.25 + 0.75 * glow,
    paint: newPaint(),
    stem: [line(mix(green, [20, 30, 20], 0.35), 0.15), line(mix(green, [220, 235, 180], 0.35), 0.05)],
    sunk: line(mix(green, [20, 30, 20], 0.5), 0.15, 0.26),
    cup: across(
      [-0.2, 0],
      [0.2, 0],
      [
        [0, mix(green, [220, 235, 180], 0.15)],
        [0.3, mix(green, [220, 235, 180], 0.4)],
        [1, mix(green, [20, 30, 20], 0.4)],
      ],
    ),
    pen: Skia.PathBuilder.Make(),
  };
}

export function freeCarnation({ petals }: Carnation) {
  'worklet';
  petals.dispose();
}

const STEM = 2.7;
/** Where a stem that stands in a glass has passed its rim. */
const INSIDE = 0.78;

/** From the petals down into the water. */
export function drawStem(canvas: SkCanvas, { stem }: Carnation) {
  'worklet';
  canvas.drawLine(0, 0.2, 0, STEM, stem[0]);
  canvas.drawLine(-0.035, 0.2, -0.035, STEM, stem[1]);
}

export function drawCarnation(canvas: SkCanvas, { effect, shader, glow, paint, sunk, cup, pen }: Carnation, dye: Colour, drunk: number) {
  'worklet';
  canvas.drawLine(0, INSIDE, 0, STEM, sunk);
  const shape = pen.moveTo(-0.2, -0.02).quadTo(-0.15, 0.48, 0, 0.56).quadTo(0.15, 0.48, 0.2, -0.02).close().detach();
  canvas.drawPath(shape, cup);
  shape.dispose();
  const dyed = effect.makeShaderWithChildren([drunk, glow, dye[0] / 255, dye[1] / 255, dye[2] / 255], [shader]);
  paint.setShader(dyed);
  canvas.drawRect({ x: BOX[0], y: BOX[1], width: BOX[2], height: BOX[3] }, paint);
  dyed.dispose();
}
