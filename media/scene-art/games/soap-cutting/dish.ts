import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { DISH } from '@/engine/games/soap-cutting/looks';
import { compile } from '@/kit/canvas/shader';

/** A thick, glazed plate with a soft rim, seen from a little above: its top is half as high as it is wide. */
const PLATE = compile(`
uniform float2 middle;
uniform float radius;

const float3 LIGHT = float3(-0.5, 0.76, -0.42);
const float LEAN = 0.5;           // sine of how far we look down
const float COS = 0.866;

float plate(float3 p) {
  float r = length(p.xz);
  float2 q = abs(float2(r, p.y + 0.075)) - float2(1.0 - 0.07, 0.075 - 0.07 + 0.012);
  float body = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - 0.07;
  float well = 0.022 * smoothstep(0.93, 0.8, r);
  return body + well * smoothstep(-0.06, 0.0, p.y);
}

float3 turned(float3 p) {
  float e = 0.002;
  return normalize(float3(plate(p + float3(e, 0.0, 0.0)) - plate(p - float3(e, 0.0, 0.0)),
                          plate(p + float3(0.0, e, 0.0)) - plate(p - float3(0.0, e, 0.0)),
                          plate(p + float3(0.0, 0.0, e)) - plate(p - float3(0.0, 0.0, e))));
}

// The room that the glaze mirrors: a bright window to the left, lavender walls.
float3 room(float3 d) {
  float3 c = mix(float3(0.74, 0.66, 0.86), float3(0.95, 0.91, 0.99), smoothstep(-0.3, 0.9, d.y));
  float window = smoothstep(0.55, 0.75, dot(d, normalize(float3(-0.72, 0.55, 0.42))));
  return c + 0.45 * window;
}

half4 one(float2 at) {
  float2 s = (at - middle) / radius;
  // Rays run down into the picture; z goes away from us.
  float3 way = float3(0.0, -LEAN, COS);
  float3 up = float3(0.0, COS, LEAN);
  float3 p = float3(s.x, 0.0, 0.0) - s.y * up;
  p += way * (p.y - 0.015) / LEAN;
  if (length(p.xz) > 1.35) return half4(0.0);
  float near = 1.0;
  for (int i = 0; i < 36; i++) {
    near = plate(p);
    p += way * near * 0.9;
  }
  if (near > 0.004) return half4(0.0);
  float3 n = turned(p);
  float lit = max(0.0, dot(n, LIGHT));
  float3 glaze = float3(0.925, 0.88, 0.965) * mix(0.93, 1.04, smoothstep(0.9, -0.9, 0.6 * p.x - 0.8 * p.z));
  float3 c = glaze * mix(float3(0.7, 0.62, 0.82), float3(1.0, 0.99, 1.0), smoothstep(-0.05, 0.8, lit));
  float3 back = reflect(way, n);
  float fresnel = 0.05 + 0.5 * pow(1.0 - max(0.0, -dot(n, way)), 4.0);
  c = mix(c, room(back), fresnel);
  // The window lies long and soft on the glaze.
  float2 w = float2(p.x + 0.5 * p.z + 0.34, p.z - 0.1);
  c += 0.05 * smoothstep(0.3, 0.16, abs(w.x)) * smoothstep(0.06, 0.11, abs(w.x)) * smoothstep(0.9, 0.2, abs(w.y));
  c += 0.5 * pow(max(0.0, dot(back, LIGHT)), 60.0);
  // Less light below, where the plate stands.
  c *= 1.0 - 0.2 * smoothstep(-0.08, -0.17, p.y);
  return half4(half3(saturate(c)), 1.0);
}

half4 main(float2 at) {
  return (one(at + float2(-0.25, -0.25)) + one(at + float2(0.25, -0.25)) + one(at + float2(-0.25, 0.25)) + one(at + float2(0.25, 0.25))) * 0.25;
}`);

export const dish = {
  width: DISH.width * DISH.detail,
  height: DISH.height * DISH.detail,
  quality: 86,
  draw(canvas: SkCanvas) {
    canvas.save();
    canvas.scale(DISH.detail, DISH.detail);
    const shadow = Skia.Paint();
    for (const [blur, opacity, right, down, grow] of [
      [20, 0.4, 24, 34, 0],
      [6, 0.3, 4, 29, -8],
    ]) {
      shadow.setColor(Float32Array.of(0.29, 0.2, 0.46, opacity));
      shadow.setMaskFilter(Skia.MaskFilter.MakeBlur(0, blur, true));
      const wide = DISH.radius + grow - 6;
      canvas.drawOval(Skia.XYWHRect(DISH.x + right - wide, DISH.y + down - wide / 2, 2 * wide, wide), shadow);
    }
    canvas.restore();
    const paint = Skia.Paint();
    paint.setShader(PLATE.makeShader([DISH.x * DISH.detail, DISH.y * DISH.detail, DISH.radius * DISH.detail]));
    canvas.drawPaint(paint);
  },
};
