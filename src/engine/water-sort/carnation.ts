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
import { around, fill, line, newPaint, type Point } from '@/kit/canvas/brush';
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
  float wet = smoothstep(edge, edge + 0.3, p.y) * mix(0.56, 1.0, smoothstep(0.1, 0.95, p.y)) * min(1.0, 4.0 * drunk);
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
  green: SkPaint[];
  pen: ReturnType<typeof Skia.PathBuilder.Make>;
};

const BOX = [-1.2, -1.25, 2.4, 2] as const;

/** A petal is a fan with a torn edge. */
function petal(base: Point, turn: number, length: number, wide: number, seed: number) {
  const path = Skia.PathBuilder.Make().moveTo(...base);
  const teeth = 13;
  for (let tooth = 0; tooth <= 2 * teeth; tooth++) {
    const at = tooth / teeth - 1;
    const far = length * (1 - 0.2 * at * at - (tooth % 2 ? 0 : 0.055 + 0.05 * hash01(seed + tooth)) + 0.05 * Math.sin(5 * at + seed));
    const angle = turn + at * wide;
    const [x, y] = [base[0] + Math.sin(angle) * far, base[1] - Math.cos(angle) * far];
    path.lineTo(x, y);
  }
  return path.close().detach();
}

/** Rows of petals from the back to the front: how long, how far they spread, how many, and how high they begin. */
const ROWS = [
  { length: 1.12, spread: 1.25, count: 9, up: 0.04 },
  { length: 1.02, spread: 1.62, count: 10, up: 0.04 },
  { length: 0.9, spread: 1.35, count: 8, up: 0.1 },
  { length: 0.8, spread: 1.75, count: 9, up: 0.08 },
  { length: 0.66, spread: 1.4, count: 8, up: 0.16 },
  { length: 0.56, spread: 1.95, count: 9, up: 0.14 },
  { length: 0.44, spread: 2.3, count: 8, up: 0.2 },
  { length: 0.3, spread: 2.6, count: 7, up: 0.26 },
];

function paintPetals(canvas: SkCanvas) {
  ROWS.forEach(({ length, spread, count, up }, row) => {
    for (let n = 0; n < count; n++) {
      // From the sides inwards, so that the middle ones lie on top.
      const order = n % 2 ? count - 1 - (n - 1) / 2 : n / 2;
      const seed = 17 * row + 5 * n;
      const turn = spread * ((2 * order) / (count - 1) - 1) + 0.16 * (hash01(seed) - 0.5);
      const long = length * (0.9 + 0.16 * hash01(seed + 1));
      const base: Point = [0.1 * Math.sin(turn), 0.16 - up];
      const path = petal(base, turn, long, 0.32 + 0.05 * row, seed);
      // Light comes from the upper left.
      const lit = 205 + 44 * Math.cos(turn + 0.6) - 10 * hash01(seed + 2);
      canvas.drawPath(
        path,
        around(base, long, [
          // The front ones stand on end: one looks at their tips, not into their depth.
          [0, [(0.3 + 0.07 * row) * lit, 18 * row, 0]],
          [0.5, [(0.6 + 0.03 * row) * lit, 60 + 14 * row, 0]],
          [0.82, [0.9 * lit, 170, 0]],
          [1, [Math.min(255, lit + 12), 255, 0]],
        ]),
      );
      canvas.drawPath(path, line([110, 235, 0], 0.014, 0.5));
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
    green: [fill(green), fill(mix(green, [220, 235, 180], 0.35))],
    pen: Skia.PathBuilder.Make(),
  };
}

export function freeCarnation({ petals }: Carnation) {
  'worklet';
  petals.dispose();
}

/** From the petals down into the water. */
export function drawStem(canvas: SkCanvas, { stem }: Carnation, length: number) {
  'worklet';
  canvas.drawLine(0, 0.2, 0, length, stem[0]);
  canvas.drawLine(-0.035, 0.2, -0.035, length, stem[1]);
}

export function drawCarnation(canvas: SkCanvas, { effect, shader, glow, paint, green, pen }: Carnation, dye: Colour, drunk: number) {
  'worklet';
  const cup = pen.moveTo(-0.2, 0.1).quadTo(-0.2, 0.5, 0, 0.56).quadTo(0.2, 0.5, 0.2, 0.1).close().detach();
  canvas.drawPath(cup, green[0]);
  cup.dispose();
  const dyed = effect.makeShaderWithChildren([drunk, glow, dye[0] / 255, dye[1] / 255, dye[2] / 255], [shader]);
  paint.setShader(dyed);
  canvas.drawRect({ x: BOX[0], y: BOX[1], width: BOX[2], height: BOX[3] }, paint);
  dyed.dispose();
}
