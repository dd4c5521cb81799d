import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { ANDIRON, BAR, CANDLE_BOX, CANDLES } from '@/mini-apps/sleep/fireplace/pictures';

const WAX = compile(`
uniform float2 size;    // of the wax
uniform float seed;
uniform float lit;

float hash(float n) { return fract(sin(n * 127.1 + 311.7) * 43758.5453); }
float wave(float x) { float i = floor(x); float f = x - i; return mix(hash(i), hash(i + 1.0), f * f * (3.0 - 2.0 * f)); }

half4 main(float2 p) {
  float2 half_ = 0.5 * size;
  float x = p.x / half_.x;
  // The wax has run down and set: a ragged shoulder, and a few tears that stand out.
  float tear = 0.0;
  float run = 0.0;
  for (int k = 0; k < 3; k++) {
    float n = seed * 7.0 + float(k);
    float at = -0.8 + 1.6 * (float(k) + 0.2 + 0.6 * hash(n)) / 3.0;
    float long_ = size.y * (0.22 + 0.5 * hash(n + 40.0));
    float w = 0.15 + 0.07 * hash(n + 20.0) + 0.06 * smoothstep(long_ - 4.0, long_, p.y);
    float d = abs(x - at) / w;
    float here = smoothstep(1.0, 0.6, d) * smoothstep(long_ + 1.5, long_ - 0.5, p.y + d * d * 1.5);
    tear = max(tear, here);
    run = max(run, here * (1.0 - 0.8 * (x - at) / w));
  }
  float lip = 0.6 + 1.3 * wave(x * 2.0 + seed * 5.0);
  float edge = 0.93 + 0.05 * wave(p.y * 0.25 + seed) + 0.05 * tear;
  float body = smoothstep(edge + 0.07, edge - 0.07, abs(x)) * smoothstep(-lip - 0.4, -lip + 0.4, p.y + 1.4 * (1.0 - x * x)) * smoothstep(size.y + 0.3, size.y - 0.3, p.y - 1.2 * (1.0 - x * x) + 1.2);
  float wick = smoothstep(1.0, 0.5, abs(p.x - 0.25 * sin(p.y * 0.6))) * step(-6.0, p.y) * step(p.y, 0.0);
  float deep = clamp(p.y / size.y, 0.0, 1.0);
  if (lit > 0.5) {
    // Wax lets light in: the top glows from within.
    float3 c = float3(1.0, 0.56, 0.22) * (0.78 * exp(-p.y / 8.5) + 0.1) * (1.0 - 0.45 * x * x) + float3(0.35, 0.3, 0.16) * exp(-max(p.y, 0.0) / 2.2) * (1.0 - x * x);
    return half4(half3(c * body), half(body));
  }
  float side = mix(mix(0.85, 0.98, smoothstep(-1.0, -0.2, x)), 0.62, smoothstep(-0.2, 1.0, x));
  float3 c = float3(0.98, 0.88, 0.74) * side * 0.36 * (1.0 - 0.35 * deep) * (0.86 + 0.22 * run);
  c *= 1.0 - 0.25 * smoothstep(0.0, -1.0, p.y) * (1.0 - x * x);
  float3 black = float3(0.06, 0.045, 0.04);
  return half4(half3(mix(c * body, black, wick * (1.0 - body))), half(max(body, wick)));
}`);

/** A small flame, 1 high and standing on 0: pale in its body, dark around the wick, blue at its root. */
const FLAME = compile(`
half4 main(float2 p) {
  float y = 1.0 - p.y;
  float wide = 0.5 * sqrt(clamp(y, 0.0, 1.0)) * pow(clamp(1.0 - y, 0.0, 1.0), 0.85) * 2.3;
  float d = abs(p.x) / max(wide, 0.001);
  float body = smoothstep(1.0, 0.55, d) * smoothstep(0.0, 0.05, y) * smoothstep(1.0, 0.9, y);
  float3 c = mix(float3(1.0, 0.62, 0.2), float3(1.0, 0.95, 0.75), smoothstep(1.0, 0.25, d) * smoothstep(1.0, 0.55, y));
  float root = smoothstep(0.3, 0.0, y);
  c = mix(c, float3(0.3, 0.42, 1.0), 0.85 * root);
  float a = body * (1.0 - 0.55 * root) * (1.0 - 0.35 * smoothstep(0.3, 0.1, y) * smoothstep(0.6, 0.0, d));
  return half4(half3(c * a), half(a));
}`);

/** One candle, or the light that its flame gives to the wax. */
export function paintCandle(canvas: SkCanvas, candle: number, lit: 0 | 1) {
  const paint = newPaint();
  paint.setShader(WAX.makeShader([15, CANDLES[candle], candle + 1, lit]));
  canvas.translate(CANDLE_BOX.width / 2, CANDLE_BOX.above);
  canvas.drawPaint(paint);
}

export function paintFlame(canvas: SkCanvas) {
  const paint = newPaint();
  paint.setShader(FLAME.makeShader([]));
  canvas.scale(20, 20);
  canvas.translate(0.45, 0);
  canvas.drawPaint(paint);
}

/** Black iron, hammered, a little brighter where it turns to the light: `ball` is round both ways, a bar only across. */
const IRON = compile(`
uniform float4 box;
uniform float ball;
uniform float along;    // 0 for a bar that lies, 1 for a post that stands

float hash(float2 p) { return fract(sin(dot(p, float2(127.1, 311.7))) * 43758.5453); }

half4 main(float2 p) {
  float2 u = (p - box.xy) / box.zw * 2.0 - 1.0;
  float across = mix(u.y, u.x, along);
  float3 n = float3(mix(0.0, u.x, max(along, ball)), mix(u.y, 0.0, along * (1.0 - ball)), 0.0);
  n.z = sqrt(max(1.0 - dot(n.xy, n.xy), 0.0));
  float2 dent = floor(p / 1.7);
  n = normalize(n + 0.28 * (float3(hash(dent), hash(dent + 7.0), 0.5) - 0.5));
  float light = 0.2 + 0.5 * max(dot(n, normalize(float3(-0.4, -0.7, 0.6))), 0.0);
  float shine = pow(max(dot(n, normalize(float3(-0.25, -0.55, 0.8))), 0.0), 22.0);
  float fireside = pow(max(-n.y, 0.0), 2.0);
  float3 c = float3(0.13, 0.125, 0.14) * light + 0.13 * shine + float3(0.2, 0.075, 0.02) * fireside;
  return half4(half3(c * (1.0 - 0.35 * across * across)), 1.0);
}`);

function forge(canvas: SkCanvas, [left, top, width, height]: number[], r: number, ball: 0 | 1, along: 0 | 1) {
  const paint = newPaint();
  paint.setShader(IRON.makeShader([left, top, width, height, ball, along]));
  canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(left, top, width, height), r, r), paint);
}

export function paintAndiron(canvas: SkCanvas) {
  canvas.translate(-ANDIRON.left, -ANDIRON.top);
  forge(canvas, [-5, -22, 10, 34], 4, 0, 1);
  forge(canvas, [-6.5, -18, 13, 3.4], 1.7, 0, 0);
  forge(canvas, [-7, -31, 14, 14], 7, 1, 1);
}

export const paintBar = (canvas: SkCanvas) => forge(canvas, [0, 0, 240, BAR.height], 3, 0, 0);
