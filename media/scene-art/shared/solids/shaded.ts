import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';

type Look = {
  width: number;
  height: number;
  detail: number;
  /** Where 0, 0 is in the picture. */
  x: number;
  y: number;
  pitch: number;
};

/**
 * Clay and gloss as in the pictures of the catalog, lit from the upper left. `body` is a shader's text with
 * `float2 body(float3 p)`, the way to the next surface and its matter, and `float4 matter(float kind, float3 p)`, its colour and gloss.
 * One point is one unit; the eye looks down by `pitch`. Shadows fall on a floor at height 0 where `floor` is 1.
 */
export function paintSolid(canvas: SkCanvas, { width, height, detail, x, y, pitch }: Look, body: string, floor = 0) {
  const effect = compile(`
uniform float4 view;
uniform float2 lean;
${body}
const float3 SUN = float3(-0.5, 0.62, 0.6);
float noise(float3 p) {
  float3 i = floor(p);
  float3 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float4 n = float4(0, 1, 57, 58) + dot(i, float3(1, 57, 113));
  float4 a = fract(sin(n) * 43758.5453);
  float4 b = fract(sin(n + 113.0) * 43758.5453);
  float4 c = mix(a, b, f.z);
  float2 d = mix(c.xz, c.yw, f.x);
  return mix(d.x, d.y, f.y);
}
float3 normalAt(float3 p) {
  float2 e = float2(0.12, 0);
  return normalize(float3(body(p + e.xyy).x - body(p - e.xyy).x, body(p + e.yxy).x - body(p - e.yxy).x, body(p + e.yyx).x - body(p - e.yyx).x));
}
float shadow(float3 p, float3 l) {
  float lit = 1.0;
  float way = 2.0;
  for (int i = 0; i < 24; i++) {
    float d = body(p + l * way).x;
    lit = min(lit, 0.5 + 5.0 * d / way);
    way += clamp(d, 1.6, 20.0);
  }
  lit = clamp(lit, 0.0, 1.0);
  return lit * lit * (3.0 - 2.0 * lit);
}
half4 main(float2 at) {
  float2 s = float2(at.x - view.x, view.y - at.y);
  float3 up = float3(0, lean.y, -lean.x);
  float3 into = float3(0, -lean.x, -lean.y);
  float3 l = normalize(SUN);
  float3 p = float3(s.x, 0, 0) + up * s.y - into * 260.0;
  float far = 0.0;
  bool hit = false;
  for (int i = 0; i < 90; i++) {
    float d = body(p).x;
    if (d < 0.03) { hit = true; break; }
    p += into * d * 0.85;
    far += d * 0.85;
    if (far > 620.0) break;
  }
  if (!hit) {
    if (view.z < 0.5) return half4(0);
    float3 g = float3(s.x, 0, 0) + up * s.y;
    g += into * (g.y / lean.x);
    float dark = 0.5 * (1.0 - shadow(g + float3(0, 0.2, 0), l)) + 0.38 * exp(-max(body(g).x, 0.0) / 9.0);
    return half4(0.16, 0.06, 0.12, 1) * half(clamp(dark, 0.0, 0.8));
  }
  float3 n = normalAt(p);
  float kind = body(p).y;
  float4 m = matter(kind, p);
  float open = 1.0;
  for (int i = 1; i < 6; i++) open -= 0.16 * max(0.0, 1.0 - body(p + n * float(i) * 3.0).x / (float(i) * 3.0));
  float facing = dot(n, l);
  float lit = shadow(p + n * 0.4, l);
  float3 mirror = reflect(into, n);
  float window = smoothstep(0.16, 0.08, max(abs(mirror.x + 0.45), abs(mirror.y - 0.7))) + 0.35 * smoothstep(0.22, 0.05, abs(mirror.y - 0.42));
  float rim = pow(1.0 - clamp(dot(n, -into), 0.0, 1.0), 4.0);
  float3 c = m.rgb * (float3(1.16, 1.1, 1.02) * mix(max(facing, 0.0), max(facing * 0.5 + 0.5, 0.0), 0.3) * (0.3 + 0.7 * lit) + float3(0.4, 0.39, 0.45) * open * (0.7 + 0.3 * n.y));
  c += m.w * (0.6 * window * lit + 0.26 * rim * open);
  return half4(half3(clamp(c / (0.86 + 0.2 * c * c), 0.0, 1.0)), 1);
}`);
  const paint = newPaint();
  paint.setShader(effect.makeShader([x, y, floor, 0, Math.sin(pitch), Math.cos(pitch)]));
  // Four looks for each pixel.
  const surface = Skia.Surface.Make(Math.round(2 * width * detail), Math.round(2 * height * detail));
  if (!surface) throw new Error('There is no surface to paint on');
  const fine = surface.getCanvas();
  fine.scale(2 * detail, 2 * detail);
  fine.drawRect(Skia.XYWHRect(0, 0, width, height), paint);
  surface.flush();
  const image = surface.makeImageSnapshot();
  const whole = Skia.XYWHRect(0, 0, image.width(), image.height());
  canvas.drawImageRect(image, whole, Skia.XYWHRect(0, 0, whole.width / 2, whole.height / 2), newPaint());
  surface.dispose();
}
