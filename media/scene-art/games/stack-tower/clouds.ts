import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import type { Look } from '@/engine/games/stack-tower/looks';
import { CLOUD, CLOUDS } from '@/engine/games/stack-tower/sheet';
import { channels, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';

/** Balls of vapour that run into each other. Light is white and shade black here: each theme gives them its colours. */
const VAPOUR = compile(`
uniform float4 balls[7];
half4 main(float2 p) {
  float3 n = float3(0); float all = 0.0; float sum = 0.0;
  for (int i = 0; i < 7; i++) {
    float2 d = (p - balls[i].xy) / balls[i].z;
    float in_ = 1.0 - dot(d, d);
    float w = exp(7.0 * in_);
    n += w * float3(d, sqrt(max(in_, 0.0))); all += w; sum += exp(12.0 * in_);
  }
  n = normalize(n / all + float3(0, 0, 0.05));
  float cover = smoothstep(-0.05, 0.12, log(sum) / 12.0) * smoothstep(132.0, 92.0, p.y) * 0.97;
  float light = dot(n, normalize(float3(-0.5, -0.7, 0.5)));
  float lit = smoothstep(-0.5, 0.88, light - 0.004 * (p.y - 70.0));
  return half4(half3(half(lit * cover)), half(cover));
}`);

const SHAPES = [
  [62, 92, 34, 106, 68, 46, 160, 58, 52, 208, 80, 40, 244, 98, 26, 134, 100, 34, 186, 104, 30],
  [38, 104, 20, 76, 90, 32, 122, 78, 41, 172, 84, 38, 216, 96, 27, 248, 106, 16, 146, 106, 26],
  [56, 100, 24, 92, 76, 40, 138, 50, 45, 180, 78, 39, 216, 98, 25, 128, 100, 33, 172, 108, 22],
];

/** Gives light and shade the colours of a theme. */
function tintOf({ cloud: [lit, dim] }: Look) {
  const paint = newPaint();
  const [light, shade] = [channels(lit), channels(dim)].map((colour) => colour.map((channel) => channel / 255));
  const row = (n: number) => [0, 1, 2].map((from) => (from === n ? light[n] - shade[n] : 0)).concat(0, shade[n]);
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...row(0), ...row(1), ...row(2), 0, 0, 0, 1, 0]));
  return paint;
}

export function drawClouds(canvas: SkCanvas, look: Look) {
  const paint = tintOf(look);
  for (let n = 0; n < CLOUDS; n++) {
    const balls = SHAPES[n].flatMap((value, i) => (i % 3 === 2 ? [value, 0] : [value]));
    paint.setShader(VAPOUR.makeShader(balls));
    canvas.drawRect(Skia.XYWHRect(0, 0, CLOUD.width, CLOUD.height), paint);
    canvas.translate(0, CLOUD.height);
  }
}
