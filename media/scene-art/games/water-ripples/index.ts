import type { SkCanvas } from '@shopify/react-native-skia';
import { THINGS, THINGS_SIZE } from '@/engine/games/water-ripples/looks';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';

/** Things that are round about an axis, of white glaze or of water. `kind`: 0 a bell, 1 its clapper, 2 a drop, 3 a spire of water. */
const TURNED = compile(`
uniform float2 middle;
uniform float unit;
uniform float kind;

const float3 SUN = float3(-0.52, 0.68, -0.52);

// How far the outline is from the axis, at a height.
float outline(float y) {
  if (kind < 0.5) {
    float t = clamp(y, 0.0, 1.0);
    float r = 0.47 - 0.05 * t + 0.24 * exp(-t * 5.5);
    float dome = clamp((t - 0.56) / 0.44, 0.0, 1.0);
    return r * sqrt(max(0.0, 1.0 - dome * dome));
  }
  if (kind < 1.5) return 0.0;
  if (kind < 2.5) {
    float t = clamp((y + 1.0) / 2.9, 0.0, 1.0);
    return 1.5 * sqrt(t) * pow(1.0 - t, 1.25) * 1.32;
  }
  float t = clamp(y / 3.2, 0.0, 1.0);
  return 0.115 * (1.0 - 0.75 * t) + 0.22 * exp(-t * 7.0) + 0.6 * exp(-t * 28.0);
}

float thing(float3 p) {
  float r = length(p.xz);
  if (kind < 0.5) {
    float body = max((r - outline(p.y)) * 0.62, max(p.y - 1.02, -p.y));
    float ridge = length(float2(r - outline(0.42) - 0.004, p.y - 0.42)) - 0.02;
    float lip = length(float2(r - 0.69, p.y - 0.035)) - 0.045;
    float eye = length(float2(length(p.xy - float2(0.0, 1.12)) - 0.13, p.z)) - 0.045;
    return min(min(body, ridge), min(lip, eye));
  }
  if (kind < 1.5) {
    float ball = length(p) - 0.2;
    return min(ball, max(r - 0.035, abs(p.y - 0.3) - 0.35));
  }
  float low = kind < 2.5 ? -1.0 : 0.0;
  float high = kind < 2.5 ? 1.9 : 3.2;
  float body = max((r - outline(p.y)) * 0.5, max(low - p.y, p.y - high));
  return kind < 2.5 ? body : min(body, (length((p - float3(0.0, 2.86, 0.0)) * float3(1.0, 0.5, 1.0)) - 0.14) * 0.8);
}

float3 turned(float3 p) {
  float e = 0.004;
  return normalize(float3(thing(p + float3(e, 0.0, 0.0)) - thing(p - float3(e, 0.0, 0.0)),
                          thing(p + float3(0.0, e, 0.0)) - thing(p - float3(0.0, e, 0.0)),
                          thing(p + float3(0.0, 0.0, e)) - thing(p - float3(0.0, 0.0, e))));
}

half4 one(float2 at) {
  float2 s = (at - middle) / unit;
  float lean = 0.26;
  float3 way = float3(0.0, -sin(lean), cos(lean));
  float3 up = float3(0.0, cos(lean), sin(lean));
  float3 p = float3(s.x, 0.0, 0.0) - s.y * up - way * 3.0;
  float near = 1.0;
  for (int i = 0; i < 110; i++) {
    near = thing(p);
    p += way * near * 0.85;
  }
  if (near > 0.012) return half4(0.0);
  float3 n = turned(p);
  float lit = dot(n, SUN);
  float wet = kind < 1.5 ? 0.0 : 1.0;
  float3 dim = mix(float3(0.42, 0.66, 0.68), float3(0.36, 0.7, 0.73), wet);
  float3 c = mix(dim, mix(float3(0.97, 1.0, 0.985), float3(0.84, 0.98, 0.97), wet), smoothstep(-0.7, 1.05, lit));
  // light that went through gathers on the far side
  c += wet * 0.17 * smoothstep(0.2, -0.8, lit);
  float3 back = reflect(way, n);
  float rim = pow(1.0 - max(0.0, -dot(n, way)), 3.0);
  c = mix(c, float3(0.55, 0.83, 0.85), 0.5 * rim);
  // a window with a bar
  float3 side = normalize(float3(-0.72, 0.5, -0.48));
  float3 right = normalize(cross(side, float3(0.0, 1.0, 0.0)));
  float3 over = cross(right, side);
  float2 w = float2(dot(back, right), dot(back, over));
  float pane = smoothstep(0.3, 0.24, abs(w.x)) * smoothstep(0.4, 0.33, abs(w.y)) * step(0.0, dot(back, side)) * smoothstep(0.015, 0.045, abs(w.x - 0.02));
  c = mix(c, float3(1.0), 0.88 * pane);
  if (kind < 0.5 && p.y < 0.012) c = float3(0.13, 0.33, 0.36);
  float cover = kind > 2.5 ? smoothstep(0.0, 0.34, p.y) : 1.0;
  return half4(half3(saturate(c) * cover), half(cover));
}

half4 main(float2 at) {
  half4 sum = half4(0.0);
  for (int i = 0; i < 4; i++) sum += one(at + float2(mod(float(i), 2.0), floor(float(i) / 2.0)) * 0.5 - 0.25);
  return sum / 4.0;
}`);

/** A duckling of the same glaze, with a bell round its neck. It swims to the left, and ends where the water begins. */
const DUCK = compile(`
uniform float2 middle;
uniform float unit;

const float3 SUN = float3(-0.52, 0.68, -0.52);

float ball(float3 p, float3 r) {
  float k = length(p / r);
  return k * (k - 1.0) / length(p / (r * r));
}

float join(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return min(a, b) - h * h * k * 0.25;
}

// How far the nearest part is, and which: 0 glaze, 1 bill, 2 eye, 3 bell.
float2 duck(float3 p) {
  float3 b = p - float3(0.08, 0.22, 0.0);
  float body = ball(b, float3(0.86, 0.46, 0.56));
  float tail = ball(p - float3(0.86, 0.5, 0.0), float3(0.26, 0.2, 0.17));
  body = join(body, tail, 0.42);
  float neck = ball(p - float3(-0.5, 0.62, 0.0), float3(0.27, 0.42, 0.27));
  body = join(body, neck, 0.26);
  float head = length(p - float3(-0.62, 1.02, 0.0)) - 0.37;
  body = join(body, head, 0.12);
  float3 w = float3(p.x, p.y, abs(p.z)) - float3(0.2, 0.34, 0.47);
  w.xy = float2(w.x * 0.94 + w.y * 0.34, w.y * 0.94 - w.x * 0.34);
  body = join(body, ball(w, float3(0.46, 0.23, 0.13)), 0.07);
  float2 near = float2(body, 0.0);
  float3 m = p - float3(-1.02, 0.95, 0.0);
  float bill = join(ball(m, float3(0.2, 0.055, 0.16)), ball(m + float3(-0.1, -0.03, 0.0), float3(0.12, 0.1, 0.13)), 0.08);
  if (bill < near.x) near = float2(bill, 1.0);
  float eye = length(float3(p.x, p.y, abs(p.z)) - float3(-0.8, 1.1, 0.27)) - 0.062;
  if (eye < near.x) near = float2(eye, 2.0);
  float3 g = p - float3(-0.78, 0.56, 0.0);
  float bell = min(length(g - float3(0.0, -0.04, 0.0)) - 0.125, length(float2(length(float2(p.x + 0.52, p.z)) - 0.285, p.y - 0.68 - 0.2 * (p.x + 0.52))) - 0.03);
  if (bell < near.x) near = float2(bell, 3.0);
  return near;
}

half4 one(float2 at) {
  float2 s = (at - middle) / unit;
  float lean = 0.42;
  float turn = 0.42;
  float3 way = float3(0.0, -sin(lean), cos(lean));
  float3 up = float3(0.0, cos(lean), sin(lean));
  float3 p = float3(s.x, 0.0, 0.0) - s.y * up - way * 4.0;
  float2 spin = float2(cos(turn), sin(turn));
  float3 ray = float3(way.x * spin.x + way.z * spin.y, way.y, way.z * spin.x - way.x * spin.y);
  p = float3(p.x * spin.x + p.z * spin.y, p.y, p.z * spin.x - p.x * spin.y);
  float3 sun = float3(SUN.x * spin.x + SUN.z * spin.y, SUN.y, SUN.z * spin.x - SUN.x * spin.y);
  float2 near = float2(1.0, 0.0);
  for (int i = 0; i < 64; i++) {
    near = duck(p);
    p += ray * near.x * 0.9;
  }
  if (near.x > 0.012) return half4(0.0);
  float e = 0.004;
  float3 n = normalize(float3(duck(p + float3(e, 0.0, 0.0)).x - duck(p - float3(e, 0.0, 0.0)).x,
                              duck(p + float3(0.0, e, 0.0)).x - duck(p - float3(0.0, e, 0.0)).x,
                              duck(p + float3(0.0, 0.0, e)).x - duck(p - float3(0.0, 0.0, e)).x));
  float lit = dot(n, sun);
  float3 dim = float3(0.42, 0.66, 0.68);
  float3 pale = float3(0.97, 1.0, 0.985);
  if (near.y > 0.5) { dim = float3(0.72, 0.42, 0.22); pale = float3(1.0, 0.8, 0.5); }
  if (near.y > 1.5) { dim = float3(0.05, 0.14, 0.16); pale = float3(0.16, 0.32, 0.35); }
  if (near.y > 2.5) { dim = float3(0.16, 0.42, 0.46); pale = float3(0.55, 0.86, 0.86); }
  float open = 0.5 + 0.5 * clamp(duck(p + 0.16 * n).x / 0.16, 0.0, 1.0);
  float3 c = mix(dim, pale, smoothstep(-0.75, 1.0, lit) * open);
  // what the water throws back from below
  c += float3(0.02, 0.1, 0.1) * smoothstep(0.2, -0.9, n.y);
  float3 back = reflect(ray, n);
  c = mix(c, float3(1.0), (near.y > 1.5 ? 0.95 : 0.7) * smoothstep(0.9, 0.965, dot(back, sun)));
  float cover = smoothstep(-0.02, 0.05, p.y);
  c = mix(float3(0.3, 0.62, 0.66), c, smoothstep(0.0, 0.13, p.y));
  return half4(half3(saturate(c) * cover), half(cover));
}

half4 main(float2 at) {
  half4 sum = half4(0.0);
  for (int i = 0; i < 4; i++) sum += one(at + float2(mod(float(i), 2.0), floor(float(i) / 2.0)) * 0.5 - 0.25);
  return sum / 4.0;
}`);

const KINDS = { bell: 0, clapper: 1, drop: 2, spire: 3 } as const;

export const pictures = {
  'water-things': {
    ...THINGS_SIZE,
    quality: 90,
    draw(canvas: SkCanvas) {
      const paint = newPaint();
      for (const [name, kind] of Object.entries(KINDS)) {
        const { x, y, width, height, middle, unit } = THINGS[name as keyof typeof KINDS];
        paint.setShader(TURNED.makeShader([x + middle[0], y + middle[1], unit, kind]));
        canvas.drawRect({ x, y, width, height }, paint);
      }
      const { x, y, width, height, middle, unit } = THINGS.duck;
      paint.setShader(DUCK.makeShader([x + middle[0], y + middle[1], unit]));
      canvas.drawRect({ x, y, width, height }, paint);
    },
  },
};
