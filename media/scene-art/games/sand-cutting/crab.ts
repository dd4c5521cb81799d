/**
 * The crab on the castle, and what it finds in the sand, painted as the game sees them. `pose` is 0 and 1 for its steps and 2 for lifted
 * claws; `find` counts the things, and is below 0 for the crab itself.
 */
export const CRAB_SHADER = `
uniform float3 right;
uniform float3 up;
uniform float3 near;
uniform float3 sun;
uniform float pixel;
uniform float pose;
uniform float find;

float ball(float3 p, float3 r) {
  float k = length(p / r);
  return k * (k - 1.0) / length(p / (r * r));
}

float limb(float3 p, float3 a, float3 b, float ra, float rb) {
  float3 ba = b - a;
  float t = clamp(dot(p - a, ba) / dot(ba, ba), 0.0, 1.0);
  return length(p - a - ba * t) - mix(ra, rb, t);
}

float box(float3 p, float3 b, float r) {
  float3 q = abs(p) - b + r;
  return length(max(q, 0.0)) + min(max(q.x, max(q.y, q.z)), 0.0) - r;
}

float smin(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return min(a, b) - h * h * k * 0.25;
}

float2 nearer(float2 a, float2 b) { return a.x < b.x ? a : b; }

float2 crab(float3 p) {
  float lift = pose > 1.5 ? 1.0 : 0.0;
  float3 s = float3(abs(p.x), p.y, p.z);
  // a broad shell, flat below
  float body = ball(p - float3(0.0, 11.0, 0.0), float3(16.0, 8.6, 11.5));
  body = smin(body, ball(p - float3(0.0, 9.0, 3.0), float3(13.0, 5.5, 10.0)), 4.0);
  float2 d = float2(body, 0.0);
  // three legs on each side, which step in turns
  for (int i = 0; i < 3; i++) {
    float k = float(i);
    float swing = pose > 1.5 ? 0.0 : (mod(k + pose + (p.x > 0.0 ? 1.0 : 0.0), 2.0) - 0.5) * 3.4;
    float3 hip = float3(11.0, 9.0, -6.0 + 5.2 * k);
    float3 knee = float3(20.5 + swing * 0.4, 12.5 + abs(swing) * 0.5, -8.5 + 6.6 * k);
    float3 foot = float3(24.5 + swing, max(0.6, 1.0 + swing), -9.5 + 7.6 * k);
    d = nearer(d, float2(min(limb(s, hip, knee, 2.3, 2.0), limb(s, knee, foot, 2.0, 0.9)), 0.0));
  }
  // claws, held before the face or high up
  float3 elbow = mix(float3(19.0, 9.0, 10.0), float3(22.0, 15.0, 4.0), lift);
  float3 hand = mix(float3(13.5, 7.5, 17.0), float3(19.0, 26.0, 5.0), lift);
  float arm = min(limb(s, float3(11.0, 9.0, 6.0), elbow, 2.4, 2.6), limb(s, elbow, hand, 2.6, 3.0));
  float3 q = s - hand - mix(float3(-3.0, 0.5, 2.0), float3(0.0, 5.0, 0.5), lift);
  float claw = ball(q, mix(float3(6.6, 4.9, 5.0), float3(5.0, 7.0, 4.2), lift));
  float3 slit = lift > 0.5 ? float3(q.x * 0.9, q.y - 5.0, q.z) : float3(q.x + 5.0, q.y - 0.6, q.z);
  claw = max(claw, -(lift > 0.5 ? max(abs(slit.x) - 0.32 * max(0.0, slit.y + 5.0), -slit.y - 3.0) : max(abs(slit.y) - 0.3 * max(0.0, 5.0 - slit.x), slit.x - 5.0)));
  d = nearer(d, float2(min(arm, claw), 1.0));
  // eyes on stalks
  float3 eye = float3(5.2, 23.5, 6.5);
  d = nearer(d, float2(limb(s, float3(4.4, 16.0, 6.0), eye, 1.5, 1.3), 0.0));
  d = nearer(d, float2(length(s - eye) - 3.9, 2.0));
  // and a small mouth
  float smile = length(float2(length(p.xy - float2(0.0, 12.0)) - 3.8, 0.0));
  if (p.z > 8.0 && p.y < 10.6 && smile < 0.7) d.y = 3.0;
  return d;
}

float2 thing(float3 p) {
  float r = length(p.xy - float2(0.0, 9.0));
  float3 c = p - float3(0.0, 9.0, 0.0);
  if (find < 0.5) { // a button
    float holes = length(abs(c.xy) - 2.2) - 1.2;
    return float2(max(max(max(r - 8.5, abs(c.z) - 1.5 - 0.8 * smoothstep(6.0, 7.0, r)), -holes) + 0.2, -9.0), 4.0);
  }
  if (find < 1.5) { // a paper flag
    float pole = max(length(c.xz + float2(6.5, 0.0)) - 0.7, abs(c.y) - 11.0);
    float2 d = float2(pole, 5.0);
    float cloth = box(c - float3(0.5, 5.0 + 0.5 * sin(c.x * 0.5), 0.9 * sin(c.x * 0.6)), float3(6.6, 4.8, 0.5), 0.4);
    return nearer(d, float2(0.8 * cloth, 6.0));
  }
  if (find < 2.5) { // the lid of a bottle
    float a = atan(c.x, c.y);
    float teeth = 8.2 + 0.45 * cos(21.0 * a);
    return float2(0.8 * max(max(r - teeth, abs(c.z) - 2.6), -max(r - 6.8, 1.0 - c.z)), 7.0);
  }
  if (find < 3.5) return float2(length(c) - 7.6, 8.0); // a marble
  if (find < 4.5) { // a die
    float3 q = float3(0.86 * c.x + 0.5 * c.z, c.y, -0.5 * c.x + 0.86 * c.z);
    return float2(box(q, float3(6.6), 1.8), 9.0);
  }
  if (find < 5.5) { // a key
    float bow = length(float2(length(c.xy - float2(0.0, 6.0)) - 3.9, c.z)) - 1.3;
    float shank = max(length(c.xz) - 1.3, abs(c.y + 3.5) - 6.0);
    float bit = min(box(c - float3(2.6, -8.4, 0.0), float3(2.4, 0.9, 0.9), 0.3), box(c - float3(2.2, -5.6, 0.0), float3(2.0, 0.9, 0.9), 0.3));
    return float2(min(min(bow, shank), bit), 10.0);
  }
  if (find < 6.5) { // a thimble
    float n = 6.4 - 0.16 * c.y;
    float d = max(length(c.xz) - n, abs(c.y) - 7.5);
    return float2(0.9 * min(d, length(float2(length(c.xz) - 7.4, c.y + 7.0)) - 1.0), 11.0);
  }
  // a little umbrella for drinks
  float stick = max(length(c.xz) - 0.7, abs(c.y + 1.0) - 10.0);
  float cone = 0.62 * (abs(c.y - 7.0 + 0.62 * length(c.xz)) - 0.7);
  cone = max(cone, length(c.xz) - 10.5 - 0.5 * cos(8.0 * atan(c.x, c.z)));
  return nearer(float2(stick, 5.0), float2(cone, 12.0));
}

float2 scene(float3 p) { return find < -0.5 ? crab(p) : thing(p); }

float3 skin(float m, float3 p) {
  float3 c = p - float3(0.0, 9.0, 0.0);
  if (m < 0.5) return mix(float3(0.95, 0.44, 0.31), float3(1.0, 0.74, 0.56), smoothstep(8.0, 4.0, p.y));
  if (m < 1.5) return float3(0.97, 0.5, 0.34);
  if (m < 2.5) return float3(0.99, 0.98, 0.95);
  if (m < 3.5) return float3(0.45, 0.14, 0.12);
  if (m < 4.5) return float3(0.31, 0.57, 0.68);
  if (m < 5.5) return float3(0.86, 0.69, 0.48);
  if (m < 6.5) return abs(c.y - 5.0) < 1.7 ? float3(0.98, 0.95, 0.88) : float3(0.86, 0.33, 0.29);
  if (m < 7.5) return length(c.xy) < 4.6 ? float3(0.96, 0.88, 0.68) : float3(0.29, 0.6, 0.5);
  if (m < 8.5) return mix(float3(0.45, 0.72, 0.78), float3(0.95, 0.72, 0.35), smoothstep(0.1, 0.5, sin(c.x * 0.42 + 1.4 * sin(c.y * 0.36))));
  if (m < 9.5) {
    float3 q = float3(0.86 * c.x + 0.5 * c.z, c.y, -0.5 * c.x + 0.86 * c.z);
    float3 a = abs(q);
    float2 f = a.z > a.x && a.z > a.y ? q.xy : a.x > a.y ? q.zy : q.xz;
    float dots = a.y > a.x && a.y > a.z ? length(f) : a.z > a.x ? min(length(f), length(abs(f) - 3.4)) : min(length(f - 3.0), length(f + 3.0));
    return mix(float3(0.2, 0.2, 0.26), float3(0.98, 0.95, 0.9), smoothstep(1.2, 1.6, dots));
  }
  if (m < 10.5) return float3(0.87, 0.68, 0.32);
  if (m < 11.5) return float3(0.74, 0.77, 0.82) * (1.0 - 0.16 * step(0.4, sin(c.y * 2.6) * sin(9.0 * atan(c.x, c.z))) * step(-4.0, c.y));
  return mod(floor(atan(c.x, c.z) * 8.0 / 6.2832 + 8.0), 2.0) < 0.5 ? float3(0.96, 0.57, 0.55) : float3(0.99, 0.93, 0.82);
}

half4 main(float2 at) {
  float3 from = right * at.x - up * at.y + near * 90.0;
  float t = 0.0;
  float best = 1000.0;
  float bestAt = 0.0;
  for (int i = 0; i < 110; i++) {
    float d = scene(from - near * t).x;
    if (d < best) { best = d; bestAt = t; }
    if (d < 0.01 || t > 180.0) break;
    t += d * 0.8;
  }
  float cover = clamp(1.2 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 p = from - near * bestAt;
  float matter = scene(p).y;
  float2 e = float2(1.0, -1.0);
  float r = 0.12;
  float3 n = normalize(e.xyy * scene(p + r * e.xyy).x + e.yyx * scene(p + r * e.yyx).x + e.yxy * scene(p + r * e.yxy).x + e.xxx * scene(p + r * e.xxx).x);
  float hollow = clamp(scene(p + n * 3.0).x / 3.0, 0.45, 1.0);
  float lit = max(0.2 + 0.8 * dot(n, sun), 0.0);
  float3 colour = skin(matter, p) * (float3(0.52, 0.55, 0.6) * (0.74 + 0.26 * n.y) * hollow + float3(0.72, 0.68, 0.6) * lit);
  bool shines = matter > 1.5 && matter < 2.5 || matter > 6.5 && matter < 8.5 || matter > 9.5 && matter < 11.5;
  colour += (shines ? 0.5 : 0.16) * pow(max(dot(reflect(-near, n), sun), 0.0), shines ? 26.0 : 12.0);
  float graze = 1.0 - max(dot(n, near), 0.0);
  colour += skin(matter, p) * 0.26 * graze * graze * graze;
  return half4(half3(colour), 1.0) * half(cover);
}`;
