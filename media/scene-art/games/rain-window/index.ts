import type { SkCanvas } from '@shopify/react-native-skia';
import { GUEST, GUESTS } from '@/engine/games/rain-window/guests';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';

/** Five who stand in the rain, of clay, lit from the upper left. A unit is about as wide as one of them; feet are at 0. */
const CLAY = compile(`
uniform float2 middle;
uniform float unit;
uniform float who;

const float3 SUN = float3(-0.5, 0.7, -0.52);

float ball(float3 p, float3 r) {
  float k = length(p / r);
  return k * (k - 1.0) / max(0.001, length(p / (r * r)));
}

float rod(float3 p, float3 a, float3 b, float r) {
  float3 q = p - a;
  float3 way = b - a;
  return length(q - way * clamp(dot(q, way) / dot(way, way), 0.0, 1.0)) - r;
}

float join(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return min(a, b) - h * h * k * 0.25;
}

float2 nearer(float2 a, float b, float ink) {
  return b < a.x ? float2(b, ink) : a;
}

// A dome with eight ribs, open below, on its stick: 6 its cloth, 7 its stick.
float2 umbrella(float3 p, float wide, float high, float lean) {
  float2 spin = float2(cos(lean), sin(lean));
  p.xy = float2(p.x * spin.x + p.y * spin.y, p.y * spin.x - p.x * spin.y);
  float3 q = p - float3(0.0, high, 0.0);
  float turn = atan(q.z, q.x);
  float ribs = 0.035 * wide * abs(sin(4.0 * turn));
  float out2 = ball(q, float3(wide, 0.62 * wide, wide)) + ribs;
  float cloth = max(max(out2, -(out2 + 0.05)), -q.y - 0.02 - 1.6 * ribs) * 0.8;
  float2 near = float2(cloth, 6.0);
  return nearer(near, min(rod(p, float3(0.0, 0.1, 0.0), float3(0.0, high + 0.66 * wide, 0.0), 0.022), length(q - float3(0.0, 0.67 * wide, 0.0)) - 0.035), 7.0);
}

float2 frog(float3 p) {
  float3 s = float3(abs(p.x), p.yz);
  float body = ball(p - float3(0.0, 0.4, 0.05), float3(0.36, 0.4, 0.3));
  float head = ball(p - float3(0.0, 0.84, -0.02), float3(0.4, 0.25, 0.3));
  body = join(body, head, 0.12);
  body = join(body, length(s - float3(0.2, 1.05, -0.06)) - 0.125, 0.05);
  body = join(body, ball(s - float3(0.36, 0.2, -0.02), float3(0.2, 0.22, 0.26)), 0.08);
  body = join(body, ball(s - float3(0.3, 0.05, -0.26), float3(0.17, 0.06, 0.17)), 0.05);
  float2 near = float2(body, 0.0);
  near = nearer(near, ball(p - float3(0.0, 0.42, -0.15), float3(0.24, 0.28, 0.14)), 1.0);
  near = nearer(near, length(s - float3(0.205, 1.07, -0.135)) - 0.07, 2.0);
  near = nearer(near, length(s - float3(0.205, 1.07, -0.185)) - 0.034, 3.0);
  near = nearer(near, rod(p, float3(-0.17, 0.82, -0.29), float3(0.17, 0.82, -0.29), 0.013), 3.0);
  near = nearer(near, rod(p, float3(0.3, 0.55, -0.12), float3(0.42, 0.62, -0.24), 0.07), 0.0);
  near = nearer(near, rod(p, float3(0.43, 0.3, -0.26), float3(0.3, 1.62, -0.1), 0.024), 4.0);
  float3 l = p - float3(0.08, 1.56, -0.04);
  l.y += 0.42 * dot(l.xz, l.xz) - 0.05 * abs(l.z);
  float leaf = max(length(l.xz * float2(0.9, 1.1)) - 0.74, abs(l.y) - 0.022) * 0.7;
  return nearer(near, leaf, 5.0);
}

float2 boots(float3 p) {
  float3 s = float3(abs(p.x) - 0.19, p.y, p.z);
  float boot = join(rod(s, float3(0.0, 0.16, 0.0), float3(0.0, 0.5, 0.0), 0.135), ball(s - float3(0.02, 0.1, -0.14), float3(0.14, 0.12, 0.24)), 0.1);
  boot = max(boot, s.y - 0.5);
  float2 near = float2(boot, 8.0);
  near = nearer(near, max(length(s.xz * float2(1.0, 0.9) - float2(0.02, -0.08)) - 0.21, abs(s.y - 0.02) - 0.02), 3.0);
  near = nearer(near, length(float2(length(s.xz) - 0.14, s.y - 0.5)) - 0.028, 9.0);
  float2 over = umbrella(p - float3(0.0, 0.0, 0.02), 0.86, 0.56, 0.06);
  return over.x < near.x ? over : near;
}

float2 mouse(float3 p) {
  float3 s = float3(abs(p.x), p.yz);
  float body = ball(p - float3(0.0, 0.32, 0.04), float3(0.27, 0.34, 0.25));
  body = join(body, ball(p - float3(0.0, 0.74, -0.04), float3(0.24, 0.21, 0.24)), 0.08);
  body = join(body, ball(p - float3(0.0, 0.69, -0.25), float3(0.1, 0.08, 0.13)), 0.08);
  float ear = max(length(s - float3(0.23, 0.96, 0.02)) - 0.17, abs(s.z - 0.02) - 0.035);
  float2 near = float2(join(body, ear, 0.04), 10.0);
  near = nearer(near, ball(s - float3(0.23, 0.96, -0.03), float3(0.11, 0.11, 0.03)), 11.0);
  near = nearer(near, length(p - float3(0.0, 0.71, -0.38)) - 0.035, 11.0);
  near = nearer(near, length(s - float3(0.1, 0.79, -0.24)) - 0.035, 3.0);
  near = nearer(near, ball(s - float3(0.13, 0.04, -0.18), float3(0.08, 0.045, 0.14)), 11.0);
  near = nearer(near, rod(s, float3(0.2, 0.46, -0.08), float3(0.1, 0.42, -0.28), 0.05), 10.0);
  float3 t = p - float3(0.3, 0.06, 0.1);
  near = nearer(near, rod(t, float3(-0.1, 0.0, 0.0), float3(0.3, 0.05 + 0.06 * sin(14.0 * t.x), 0.05), 0.022), 11.0);
  float2 over = umbrella(p - float3(0.1, 0.0, -0.22), 0.6, 1.16, -0.12);
  return over.x < near.x ? over : near;
}

float2 snowman(float3 p) {
  float3 s = float3(abs(p.x), p.yz);
  float body = join(length(p - float3(0.0, 0.34, 0.0)) - 0.37, length(p - float3(0.0, 0.86, 0.0)) - 0.27, 0.06);
  float2 near = float2(body, 12.0);
  near = nearer(near, length(s - float3(0.09, 0.93, -0.24)) - 0.032, 3.0);
  near = nearer(near, min(length(p - float3(0.0, 0.5, -0.345)) - 0.032, length(p - float3(0.0, 0.34, -0.38)) - 0.032), 3.0);
  float nose = max(length(p.xy - float2(0.0, 0.86)) - 0.05 * clamp(1.0 + (p.z + 0.25) * 3.4, 0.0, 1.0), max(-p.z - 0.54, p.z + 0.2)) * 0.7;
  near = nearer(near, nose, 9.0);
  near = nearer(near, length(float2(length(p.xz) - 0.235, p.y - 0.67)) - 0.062, 8.0);
  near = nearer(near, rod(p, float3(0.14, 0.66, -0.22), float3(0.18, 0.36, -0.35), 0.055), 8.0);
  near = nearer(near, rod(p, float3(0.3, 0.55, -0.05), float3(0.5, 0.68, -0.2), 0.025), 7.0);
  float2 over = umbrella(p - float3(0.5, 0.0, -0.18), 0.72, 1.22, 0.16);
  return over.x < near.x ? over : near;
}

float2 snail(float3 p) {
  float foot = ball(p - float3(0.02, 0.08, 0.0), float3(0.62, 0.1, 0.17));
  float neck = rod(p, float3(-0.46, 0.1, 0.0), float3(-0.58, 0.42, -0.02), 0.1);
  float2 near = float2(join(foot, neck, 0.16), 13.0);
  float3 s = float3(p.x, p.y, abs(p.z + 0.02));
  near = nearer(near, rod(s, float3(-0.58, 0.46, 0.04), float3(-0.7, 0.7, 0.13), 0.022), 13.0);
  near = nearer(near, length(s - float3(-0.7, 0.72, 0.13)) - 0.05, 3.0);
  float3 h = p - float3(0.12, 0.42, 0.0);
  float far = length(h.xy);
  float turn = atan(h.y, h.x) / 6.2832;
  float coil = fract(far / 0.15 - turn);
  float house = ball(h, float3(0.38, 0.36, 0.25)) - 0.022 * sin(3.1416 * coil) * step(0.04, far);
  near = nearer(near, house * 0.8, coil > 0.84 || coil < 0.06 ? 7.0 : 9.0);
  float2 over = umbrella(p - float3(0.12, 0.5, 0.0), 0.52, 0.62, -0.1);
  return over.x < near.x ? over : near;
}

float2 thing(float3 p) {
  if (who < 0.5) return frog(p);
  if (who < 1.5) return boots(p);
  if (who < 2.5) return mouse(p);
  if (who < 3.5) return snowman(p);
  return snail(p);
}

float3 ink(float n) {
  if (n < 0.5) return float3(0.47, 0.7, 0.36);
  if (n < 1.5) return float3(0.87, 0.9, 0.66);
  if (n < 2.5) return float3(0.97, 0.96, 0.9);
  if (n < 3.5) return float3(0.13, 0.15, 0.2);
  if (n < 4.5) return float3(0.42, 0.58, 0.3);
  if (n < 5.5) return float3(0.36, 0.62, 0.4);
  if (n < 6.5) return who < 1.5 ? float3(0.97, 0.76, 0.3) : who < 2.5 ? float3(0.86, 0.36, 0.36) : who < 3.5 ? float3(0.38, 0.55, 0.78) : float3(0.9, 0.56, 0.62);
  if (n < 7.5) return float3(0.5, 0.34, 0.24);
  if (n < 8.5) return float3(0.82, 0.29, 0.28);
  if (n < 9.5) return float3(0.94, 0.66, 0.36);
  if (n < 10.5) return float3(0.66, 0.66, 0.72);
  if (n < 11.5) return float3(0.95, 0.72, 0.7);
  if (n < 12.5) return float3(0.95, 0.97, 1.0);
  return float3(0.88, 0.76, 0.56);
}

half4 one(float2 at) {
  float2 s = (at - middle) / unit;
  float lean = 0.16;
  float3 way = float3(0.0, -sin(lean), cos(lean));
  float3 up = float3(0.0, cos(lean), sin(lean));
  float3 p = float3(s.x, 0.0, 0.0) - s.y * up - way * 2.2;
  float2 near = float2(1.0, 0.0);
  float gone = 0.0;
  for (int i = 0; i < 70; i++) {
    near = thing(p);
    if (near.x < 0.004 || gone > 4.4) break;
    p += way * near.x * 0.85;
    gone += near.x * 0.85;
  }
  if (near.x > 0.012) return half4(0.0);
  float2 e = float2(0.005, 0.0);
  float here = near.x;
  float3 n = normalize(float3(thing(p + e.xyy).x, thing(p + e.yxy).x, thing(p + e.yyx).x) - here);
  float lit = dot(n, SUN);
  float open = 0.45 + 0.55 * clamp(thing(p + 0.2 * n).x / 0.2, 0.0, 1.0);
  float3 c = ink(near.y);
  c = mix(c * float3(0.42, 0.44, 0.6), min(float3(1.0), c * 1.12 + 0.05), smoothstep(-0.75, 0.95, lit) * open);
  float3 back = reflect(way, n);
  c = mix(c, float3(1.0), (near.y == 3.0 ? 0.8 : 0.34) * smoothstep(0.88, 0.97, dot(back, SUN)));
  return half4(half3(saturate(c)), 1.0);
}

half4 main(float2 at) {
  half4 sum = half4(0.0);
  for (int i = 0; i < 4; i++) sum += one(at + float2(mod(float(i), 2.0), floor(float(i) / 2.0)) * 0.5 - 0.25);
  return sum / 4.0;
}`);

export const pictures = {
  'rain-guests': {
    width: GUEST.width * GUESTS.length,
    height: GUEST.height,
    quality: 88,
    draw(canvas: SkCanvas) {
      const paint = newPaint();
      GUESTS.forEach((_, n) => {
        paint.setShader(CLAY.makeShader([n * GUEST.width + GUEST.x, GUEST.y, GUEST.unit, n]));
        canvas.drawRect({ x: n * GUEST.width, y: 0, width: GUEST.width, height: GUEST.height }, paint);
      });
    },
  },
};
