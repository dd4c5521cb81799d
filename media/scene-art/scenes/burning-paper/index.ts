import type { SkCanvas } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile, HASH } from '@/kit/canvas/shader';
import { PAPER_DETAIL, TALL, WIDEST } from '@/mini-apps/mind/worry-burn/sheet';
import { paintAsh } from './ash';

/**
 * A warm sheet with blotches, grain and fibres that run down it, a little darker towards its corners. It came folded out of a
 * pocket: twice across and once down, and each panel leans its own way in the light.
 */
const PAPER = compile(`
uniform float2 size;
${HASH}
float vnoise(float2 p) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
}
float dents(float2 p) {
  return 0.75 * vnoise(0.011 * p + 3.0) + 0.25 * vnoise(0.031 * p + 9.0);
}
/** The light on a crease: a dark valley with a bright lip, never quite straight, and worn here and there. */
float crease(float away, float along, float seed) {
  float bend = away + 1.8 * (vnoise(float2(0.02 * along, seed)) - 0.5);
  float worn = 0.35 + 0.8 * vnoise(float2(0.04 * along, seed + 7.0));
  float valley = 0.06 * exp(-pow((bend - 1.4) / 1.1, 2.0)) - 0.11 * exp(-pow((bend + 0.4) / 0.9, 2.0));
  return worn * valley - 0.05 * exp(-abs(bend) / 24.0) * smoothstep(1.0, -1.0, bend) + 0.025 * exp(-abs(bend) / 30.0) * smoothstep(-1.0, 1.0, bend);
}
half4 main(float2 p) {
  float2 u = p / size;
  float n = 0.5 * vnoise(0.05 * p) + 0.3 * vnoise(0.18 * p) + 0.2 * vnoise(float2(0.9 * p.x, 0.08 * p.y));
  float vignette = 1.0 - 0.18 * pow(1.3 * length(u - 0.5), 2.5);
  float3 colour = float3(0.975, 0.945, 0.88) * (0.95 + 0.06 * n) * vignette;
  float light = 0.42 * (dents(p) - dents(p + float2(6.0, 8.0)));
  light += crease(p.y - 0.335 * size.y, p.x, 1.0) + crease(p.y - 0.668 * size.y, p.x, 4.0) + 0.6 * crease(p.x - 0.5 * size.x, p.y, 8.0);
  // Fibres that the mill left: short, pale or brown.
  float2 cell = floor(p / 26.0);
  float2 at = p / 26.0 - cell - 0.5 - 0.5 * (float2(hash(cell), hash(cell + 5.0)) - 0.5);
  float turn = 6.28 * hash(cell + 11.0);
  at = float2(cos(turn) * at.x + sin(turn) * at.y, cos(turn) * at.y - sin(turn) * at.x);
  float fibre = smoothstep(0.028, 0.01, abs(at.y - 0.5 * at.x * at.x)) * smoothstep(0.16, 0.1, abs(at.x)) * step(0.62, hash(cell + 17.0));
  colour = mix(colour, hash(cell + 23.0) < 0.4 ? float3(0.62, 0.5, 0.36) : float3(1.0, 0.99, 0.96), 0.16 * fibre);
  return half4(half3(saturate(colour * (1.0 + light))), 1.0);
}`);

const sized = (paint: (canvas: SkCanvas) => void, detail: number, quality: number) => ({
  width: WIDEST * detail,
  height: WIDEST * TALL * detail,
  quality,
  draw(canvas: SkCanvas) {
    canvas.scale(detail, detail);
    paint(canvas);
  },
});

function paintPaper(canvas: SkCanvas) {
  const paint = newPaint();
  paint.setShader(PAPER.makeShader([WIDEST, WIDEST * TALL]));
  canvas.drawPaint(paint);
}

export const pictures = { 'burning-paper': sized(paintPaper, PAPER_DETAIL, 86), 'burning-ash': sized(paintAsh, 1.5, 58) };
