import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { CLOUDS } from './noise';

/** Soft wisps of white light in a circle that fills a square picture. */
export function drawVeil(canvas: SkCanvas, side: number) {
  const paint = newPaint();
  paint.setShader(WISPS.makeShader([side]));
  canvas.drawPaint(paint);
}

const WISPS = compile(`${CLOUDS}
uniform float side;

half4 main(float2 at) {
  float2 q = at / side * 2.0 - 1.0;
  float r = length(q);
  float warp = clouds(q * 1.7 + 4.0) - 0.5;
  float cloud = clouds(q * 1.5 + 2.0 * warp + 8.0);
  float rays = clouds(q / max(r, 0.02) * 1.9 + 0.6 * r + 0.7 * warp + 13.0);
  float wisps = smoothstep(0.34, 0.72, mix(cloud, rays, 0.6 * smoothstep(0.35, 0.8, r)));
  return half4(half(wisps * (1.0 - smoothstep(0.2, 1.0, r)) * smoothstep(0.0, 0.3, r + 0.1)));
}`);
