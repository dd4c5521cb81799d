import { PLANE_NOISE } from '../../cloudShader';

/** For runtime shaders: clouds of chance, from 0 to 1. */
export const CLOUDS = `${PLANE_NOISE}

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
