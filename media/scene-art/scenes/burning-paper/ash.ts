import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile, HASH } from '@/kit/canvas/shader';
import { TALL, WIDEST } from '@/mini-apps/mind/worry-burn/sheet';

/** What lies on the table when the paper is gone: soot, and black and grey scraps, thin as breath, that broke apart in the heat. */
const ASH = compile(`
uniform float2 size;
${HASH}
float vnoise(float2 p) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
}
float fbm(float2 p) { return 0.55 * vnoise(p) + 0.3 * vnoise(2.1 * p + 7.0) + 0.15 * vnoise(4.3 * p + 3.0); }
/** How thickly it lies. */
float heap(float2 p) {
  float2 q = (p / size - 0.5) * 2.0;
  return smoothstep(1.05, 0.2, length(q * float2(1.0, 0.96))) * smoothstep(0.3, 0.72, fbm(0.016 * p + 5.0));
}
/** One layer of scraps: in x how much of one covers the place, in y its shade. */
float2 scraps(float2 p, float wide, float share, float seed) {
  float2 torn = p + 0.34 * wide * (float2(fbm(4.2 * p / wide + seed), fbm(4.2 * p / wide + seed + 40.0)) - 0.5);
  float2 at = torn / wide;
  float2 cell = floor(at);
  float first = 9.0, second = 9.0;
  float2 mine = cell, off = float2(0);
  for (int j = -1; j <= 1; j++) for (int i = -1; i <= 1; i++) {
    float2 c = cell + float2(float(i), float(j));
    float2 d = c + 0.15 + 0.7 * float2(hash(c + seed), hash(c + seed + 31.0)) - at;
    float far = length(d * float2(1.0, 0.7 + 0.9 * hash(c + 61.0)));
    if (far < first) { second = first; first = far; mine = c; off = d; } else if (far < second) second = far;
  }
  float here = step(hash(mine + seed + 3.0), share * heap((mine + 0.5) * wide));
  float inside = second - first - 0.1 - 0.42 * hash(mine + seed + 13.0);
  float turn = 6.28 * hash(mine + 23.0);
  float tone = 0.06 + 0.15 * pow(hash(mine + seed + 53.0), 2.6);
  tone *= 1.0 + 0.5 * dot(off, float2(cos(turn), sin(turn))) + 0.5 * (vnoise(0.9 * p) - 0.5);
  tone += 0.16 * smoothstep(0.14, 0.02, inside) * hash(mine + 71.0);
  return float2(here * smoothstep(0.0, 0.07 * 15.0 / wide, inside), tone);
}
half4 main(float2 p) {
  float soot = 0.5 * heap(p) + 0.2 * smoothstep(1.0, 0.3, length((p / size - 0.5) * 2.0)) * fbm(0.03 * p);
  float4 c = float4(0.02, 0.015, 0.012, 1.0) * soot * 0.7;
  // A breath of grey powder.
  float powder = heap(p) * smoothstep(0.35, 0.8, fbm(0.05 * p + 31.0)) * (0.35 + 0.65 * hash(floor(1.6 * p)));
  c = mix(c, float4(0.36, 0.335, 0.315, 1.0), 0.2 * powder);
  for (int k = 0; k < 3; k++) {
    float wide = k == 0 ? 5.0 : (k == 1 ? 11.0 : 21.0);
    float share = k == 0 ? 0.9 : (k == 1 ? 0.6 : 0.42);
    float seed = 100.0 * float(k) + 9.0;
    float under = scraps(p - 0.045 * wide * float2(1.0, 1.5), wide, share, seed).x;
    c = mix(c, float4(0, 0, 0, 1), 0.42 * under);
    float2 scrap = scraps(p, wide, share, seed);
    c = mix(c, float4(float3(1.0, 0.95, 0.9) * saturate(scrap.y), 1.0), 0.95 * scrap.x);
  }
  return half4(c);
}`);

export function paintAsh(canvas: SkCanvas) {
  const paint = newPaint();
  paint.setShader(ASH.makeShader([WIDEST, WIDEST * TALL]));
  canvas.drawPaint(paint);
}
