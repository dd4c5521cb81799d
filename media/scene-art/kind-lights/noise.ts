import { HASH } from '@/kit/canvas/shader';

/** For runtime shaders: clouds of chance, from 0 to 1. */
export const CLOUDS = `${HASH}
float noise(float2 p) {
  float2 i = floor(p);
  float2 f = p - i;
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1.0, 0.0)), f.x), mix(hash(i + float2(0.0, 1.0)), hash(i + 1.0), f.x), f.y);
}

float clouds(float2 p) {
  float sum = 0.0;
  float part = 0.57;
  for (int i = 0; i < 3; i++) {
    sum += part * noise(p);
    p = float2(1.6 * p.x + 1.2 * p.y, 1.6 * p.y - 1.2 * p.x) + 7.3;
    part *= 0.5;
  }
  return sum;
}`;
