import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { across, around, channels, fill, inside, line, newPaint, stroke } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { hex, mix } from '@/kit/numbers/colour';
import { clamp, randRange, rng } from '@/kit/numbers/random';
import { CLOUDS } from '../kind-lights/noise';

const OUTLINE = Skia.PathBuilder.Make()
  .moveTo(0, 0)
  .cubicTo(-0.34, -0.22, -0.3, -0.8, 0, -1)
  .cubicTo(0.3, -0.8, 0.34, -0.22, 0, 0)
  .close()
  .detach();

/** Towards the light, on the screen. */
const SUN = [-0.6, -0.8];

const shares = (colour: string) => channels(colour).map((channel) => channel / 255);

/** One petal, its base at (0, 0) and its tip one unit up. It will be turned clockwise by `turn`, and is lit for that. */
export function drawPetal(canvas: SkCanvas, color: string, deep: string, turn: number, seed: number) {
  const [cos, sin] = [Math.cos(turn), Math.sin(turn)];
  canvas.save();
  canvas.translate(0.035 * sin, 0.035 * cos); // the shadow falls down on the screen, whichever way the petal points
  canvas.drawPath(OUTLINE, fill('#14100A', 0.3, 0.03));
  canvas.restore();
  const paint = newPaint();
  const sun = [SUN[0] * cos + SUN[1] * sin, SUN[1] * cos - SUN[0] * sin];
  paint.setShader(VEINED.makeShader([...shares(deep), ...shares(color), ...sun, seed]));
  canvas.drawPath(OUTLINE, paint);
  canvas.drawPath(OUTLINE, stroke(paint, 0.014)); // its own edge hides the outline of the empty petal
}

const VEINED = compile(`${CLOUDS}
uniform float3 deep;
uniform float3 colour;
uniform float2 sun;
uniform float seed;

half4 main(float2 p) {
  // Half of the petal's width at this height.
  float v = clamp(-p.y, 0.001, 0.999);
  float s = v;
  for (int i = 0; i < 3; i++) {
    float r = 1.0 - s;
    float y = 0.66 * r * r * s + 2.4 * r * s * s + s * s * s;
    float rise = 0.66 * r * (r - 2.0 * s) + 2.4 * s * (2.0 * r - s) + 3.0 * s * s;
    s = clamp(s - (y - v) / max(rise, 0.2), 0.0, 1.0);
  }
  float wide = 1.02 * (1.0 - s) * (1.0 - s) * s + 0.9 * (1.0 - s) * s * s;
  float u = clamp(p.x / max(wide, 0.004), -1.0, 1.0);
  float side = abs(u);

  float wash = noise(p * float2(9.0, 4.0) + seed) - 0.5;
  float along = clamp(v + 0.12 * wash, 0.0, 1.0);
  float3 shade = mix(mix(deep, colour, smoothstep(0.0, 0.6, along)), float3(1.0), smoothstep(0.62, 1.06, along) * 0.92);

  // Veins run from the base to the tip and fade on the way.
  float wander = u + 0.05 * (noise(float2(v * 6.0, 3.0 * u + seed)) - 0.5);
  float vein = pow(0.5 + 0.5 * cos(wander * 25.0), 7.0) * (1.0 - side) * smoothstep(0.04, 0.2, v) * (1.0 - smoothstep(0.3, 0.95, v));
  float rib = exp(-u * u * 110.0) * (1.0 - smoothstep(0.4, 0.96, v));
  shade = mix(shade, deep, 0.24 * vein + 0.3 * rib);

  // A shallow fold along the middle, and an edge that curls up into the light.
  shade *= 1.0 + 0.13 * sun.x * u * (1.0 - 0.5 * side) - 0.1 * exp(-u * u * 16.0) * (1.0 - v);
  float curl = smoothstep(0.74, 0.97, side) * smoothstep(0.05, 0.3, v);
  shade = mix(shade, float3(1.0), curl * (0.2 + 0.26 * max(0.0, sun.x * u)));
  // The heart shades the base.
  shade *= mix(0.72, 1.0, smoothstep(0.12, 0.36, v));
  return half4(half3(clamp(shade, float3(0.0), float3(1.0))), 1.0);
}`);

const GLASS = { dark: { body: '#FFFFFF', edge: '#FFFFFF', strength: 0.5 }, light: { body: '#FFFFFF', edge: '#5D5A48', strength: 0.45 } };

/** A petal that has not opened yet: thin as glass. */
export function drawEmptyPetal(canvas: SkCanvas, mode: 'dark' | 'light') {
  const { body, edge, strength } = GLASS[mode];
  const thin = mode === 'dark' ? 0.14 : 0.6;
  inside(canvas, OUTLINE, () => {
    const glass = across(
      [0, 0],
      [0, -1],
      [
        [0, body, 0.3 * thin],
        [1, body, thin],
      ],
    );
    canvas.drawPath(OUTLINE, glass);
    canvas.drawPath(OUTLINE, line(edge, 0.12, 0.22 * strength, 0.04));
  });
  canvas.drawPath(OUTLINE, line(edge, 0.026, 0.8 * strength, 0.007)); // soft, as it is mostly shown small
}

const GRAINS = 110;
/** The turn from one grain to the next, in radians. */
const GOLDEN = 2.39996;

/** The heart of the flower: grains of pollen in the spiral in which they grow. */
export function drawPollen(canvas: SkCanvas) {
  canvas.drawCircle(0.03, 0.1, 1, fill('#462808', 0.45, 0.14));
  canvas.drawCircle(
    0,
    0,
    1,
    around([-0.3, -0.3], 1.3, [
      [0, '#FFFBEA'],
      [0.5, '#FFD66E'],
      [1, '#E2A72E'],
    ]),
  );
  const rand = rng(8);
  for (let i = GRAINS - 1; i >= 0; i--) {
    // The oldest grains stand at the edge: large, ripe and a little loose.
    const ripe = (i + 0.5) / GRAINS;
    const far = 1.02 * Math.sqrt(ripe) + randRange(rand, -0.03, 0.03);
    const angle = GOLDEN * i + randRange(rand, -0.1, 0.1);
    const size = (0.045 + 0.05 * ripe) * randRange(rand, 0.8, 1.2);
    const [x, y] = [far * Math.cos(angle), far * Math.sin(angle)];
    const lit = clamp(0.62 - 0.34 * (x + 1.2 * y) + randRange(rand, -0.12, 0.12), 0, 1);
    canvas.drawCircle(x + 0.025, y + 0.04, size * 1.15, fill('#7A4410', 0.35));
    const grain = mix(channels('#D9B23A'), channels('#FFC94F'), ripe);
    const colour = mix(mix(grain, channels('#B06A14'), 0.5), mix(grain, channels('#FFFBEA'), 0.6), lit);
    canvas.drawCircle(x, y, size, fill(hex(colour)));
  }
  canvas.drawCircle(
    0,
    0,
    0.5,
    around([0, 0], 0.5, [
      [0, '#785A0A', 0.3],
      [1, '#785A0A', 0],
    ]),
  );
}
