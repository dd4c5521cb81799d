import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { type Part, pictureOf } from './picture';

/** For runtime shaders that paint a whole picture: soft chance from 0 to 1, and what clouds, bark and sand are made of. */
export const NOISE = `
float sq(float x) {
  return x * x;
}

float hash(float2 p) {
  float3 k = fract(p.xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}

float noise(float2 p) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + 1.0), f.x), f.y);
}

float fbm(float2 p) {
  return 0.52 * noise(p) + 0.27 * noise(2.1 * p + 5.0) + 0.14 * noise(4.3 * p + 9.0) + 0.07 * noise(8.9 * p + 3.0);
}`;

/** A picture that one runtime shader paints, in the scene's own points. */
export const shadedPicture = (part: Part, quality: number, shader: string) =>
  pictureOf(part, quality, (canvas) => {
    const paint = newPaint();
    paint.setShader(compile(shader).makeShader([]));
    canvas.drawPaint(paint);
  });
