import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { DISCS, GOLD } from '@/engine/games/connect-four/colours';
import { DISC, DISC_RADIUS } from '@/engine/games/connect-four/sheet';
import { around, fill, line, newPaint, shape } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { mix } from '@/kit/numbers/colour';
import { LIT } from '../../shared/wood/shaders';

/** A pressed disc: a rounded edge, a flat face, and a sign that stands out of it a little. */
const FACE = compile(`${LIT}
uniform float r;
uniform float kind;
uniform float3 colour;

float star(float2 q, float size) {
  float a = atan(q.x, -q.y);
  float part = 6.2831853 / 5.0;
  a = abs(mod(a + 0.5 * part, part) - 0.5 * part);
  float2 at = length(q) * float2(sin(a), cos(a));
  float2 tip = float2(0.0, size);
  float2 dent = 0.5 * size * float2(sin(0.5 * part), cos(0.5 * part));
  float2 along = dent - tip;
  float2 side = normalize(float2(along.y, -along.x));
  return -dot(at - tip, side) - 0.0;
}
// How far out of the face the sign stands, from 0 to 1.
float edge_(float2 q) { return kind < 0.5 ? star(q, 0.52 * r) - 0.05 * r : abs(length(q) - 0.35 * r) - 0.105 * r; }
float sign_(float2 q) { return smoothstep(0.05 * r, -0.03 * r, edge_(q)); }
float rise(float2 q) {
  float l = length(q) / r;
  float edge = sqrt(saturate(1.0 - pow(saturate((l - 0.86) / 0.14), 2.0)));
  float dish = smoothstep(0.7, 0.78, l);
  return r * (0.1 * edge + 0.035 * dish + 0.05 * sign_(q));
}
half4 main(float2 q) {
  float h = 0.8;
  float2 slope = float2(rise(q - float2(h, 0.0)) - rise(q + float2(h, 0.0)), rise(q - float2(0.0, h)) - rise(q + float2(0.0, h))) / (2.0 * h);
  float3 n = normalize(float3(slope, 1.0));
  float lit = dot(n, LIGHT) / LIGHT.z - 1.0;
  float3 half_ = normalize(LIGHT + float3(0.0, 0.0, 1.0));
  float shine = pow(saturate(dot(n, half_)), 40.0) - pow(half_.z, 40.0);
  float3 c = colour * (1.03 - 0.08 * (q.x + 1.5 * q.y) / r);
  c *= 1.0 + (lit > 0.0 ? 0.16 : 0.44) * lit;
  // Less light gets into the corner around the sign: so it has an outline on all sides.
  float corner = (edge_(q) - 0.045 * r) / (0.055 * r);
  c *= mix(float3(1.0), float3(0.8, 0.68, 0.56), exp(-corner * corner));
  c = mix(c, float3(1.0, 0.97, 0.9), 0.26 * sign_(q) + 0.42 * max(shine, 0.0));
  half a = half(smoothstep(0.7, -0.7, length(q) - r));
  return half4(half3(saturate(c)) * a, a);
}`);

/** Around 0, 0. */
export function drawFace(canvas: SkCanvas, side: number) {
  const paint = newPaint();
  paint.setShader(FACE.makeShader([DISC_RADIUS, side, ...DISCS[side].map((channel) => channel / 255)]));
  canvas.drawRect(Skia.XYWHRect(-DISC / 2, -DISC / 2, DISC, DISC), paint);
}

/** What one sees of its edge when it lies. */
export function drawSide(canvas: SkCanvas, side: number) {
  const deep = mix(DISCS[side], side ? [90, 10, 30] : [150, 74, 10], 0.46);
  canvas.drawCircle(0, 0, DISC_RADIUS, fill(deep));
}

export function drawKnob(canvas: SkCanvas) {
  const r = 0.4 * DISC;
  canvas.drawCircle(0.06 * r, 0.14 * r, r, fill([10, 20, 50], 0.45, 0.08 * r));
  canvas.drawCircle(
    0,
    0,
    r,
    around([-0.3 * r, -0.4 * r], 1.5 * r, [
      [0, mix(GOLD, [255, 255, 240], 0.75)],
      [0.26, mix(GOLD, [255, 236, 170], 0.4)],
      [0.55, GOLD],
      [0.85, mix(GOLD, [110, 50, 0], 0.55)],
      [1, mix(GOLD, [160, 90, 20], 0.3)],
    ]),
  );
  canvas.drawOval({ x: -0.56 * r, y: -0.72 * r, width: 0.62 * r, height: 0.36 * r }, fill([255, 255, 250], 0.75, 0.05 * r));
  // Which way it goes.
  canvas.drawPath(shape('M-7 -11 L7 0 L-7 11'), line([120, 62, 8], 6, 0.85));
}
