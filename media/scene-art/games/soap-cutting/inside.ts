import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { BAR } from '@/engine/games/soap-cutting/bar';
import { KINDS } from '@/engine/games/soap-cutting/slab';
import { compile } from '@/kit/canvas/shader';
import { PLANE_NOISE } from '../../cloudShader';

/** Which of four tones lies where: red, green and blue are the first three, black is the fourth. */
const INSIDE = compile(`${PLANE_NOISE}
uniform float kind;
uniform float seed;

float3 pick(float v) {
  v = mod(v, 4.0);
  return v < 1.0 ? float3(1.0, 0.0, 0.0) : v < 2.0 ? float3(0.0, 1.0, 0.0) : v < 3.0 ? float3(0.0, 0.0, 1.0) : float3(0.0);
}

half4 main(float2 at) {
  float2 p = at;
  float2 q = p + seed * 37.0;
  float v = p.y / 21.0 + 0.16 * noise(q * 0.025) + 0.05 * noise(q * 0.1);
  if (kind > 0.5) v = (p.y + 11.0 * sin(q.x * 0.052) + 5.0 * sin(q.x * 0.021 + 1.0) + 5.0 * noise(q * 0.04)) / 19.0;
  if (kind > 1.5) {
    float2 w = q + 34.0 * float2(noise(q * 0.019), noise(q * 0.019 + 40.0)) + 12.0 * float2(noise(q * 0.05 + 9.0), noise(q * 0.05 + 60.0));
    v = (w.y * 0.9 + 20.0 * sin(w.x * 0.042 + 2.2 * sin(w.y * 0.035)) + 7.0 * sin(w.x * 0.11 + w.y * 0.06)) / 23.0;
  }
  float soft = kind > 1.5 ? 0.1 : 0.05;
  float3 colour = mix(pick(floor(v)), pick(floor(v) + 1.0), smoothstep(1.0 - soft, 1.0, fract(v)));
  return half4(half3(colour), 1.0);
}`);

const { long: width, high: height } = BAR;

export const inside = {
  width,
  height: KINDS.length * height,
  quality: 100, // without loss: its colours are numbers
  draw(canvas: SkCanvas) {
    const paint = Skia.Paint();
    KINDS.forEach((_, kind) => {
      paint.setShader(INSIDE.makeShader([kind, kind + 1]));
      canvas.save();
      canvas.translate(0, kind * height);
      canvas.drawRect(Skia.XYWHRect(0, 0, width, height), paint);
      canvas.restore();
    });
  },
};
