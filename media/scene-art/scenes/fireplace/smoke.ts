import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { SMOKE } from '@/mini-apps/sleep/fireplace/pictures';

const AIR = compile(`
float chance(float2 cell, float count, float kind) {
  float3 k = fract((mod(cell, count) + kind).xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}

float cells(float2 p, float count, float kind) {
  float2 cell = floor(p);
  float2 f = p - cell;
  f = f * f * f * (f * (f * 6.0 - 15.0) + 10.0);
  return mix(
    mix(chance(cell, count, kind), chance(cell + float2(1, 0), count, kind), f.x),
    mix(chance(cell + float2(0, 1), count, kind), chance(cell + float2(1, 1), count, kind), f.x), f.y);
}

float cloud(float2 u, float count, float kind) {
  float sum = 0.0;
  float part = 0.5;
  for (int i = 0; i < 3; i++) {
    sum += part * cells(u * count, count, kind);
    count *= 2.0;
    kind += 17.0;
    part *= 0.5;
  }
  return sum / 0.875;
}

half4 main(float2 p) {
  float2 u = p / ${SMOKE.pixels}.0;
  return half4(cloud(u, ${SMOKE.cells}.0, 0.0), cloud(u, ${SMOKE.cells}.0, 71.0), cells(u * ${SMOKE.cells}.0, ${SMOKE.cells}.0, 131.0), 1.0);
}`);

export function paintSmoke(canvas: SkCanvas) {
  const paint = newPaint();
  paint.setShader(AIR.makeShader([]));
  canvas.drawPaint(paint);
}
