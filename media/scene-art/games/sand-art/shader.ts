/**
 * 0 the round bottle's glass, as light that lies on it, 4 that of a flask, 5 that of a jar; 1 a cork; 2 a heap of sand without a colour; 3 a
 * paper cone to pour from.
 */
export const THINGS_SHADER = `
uniform float pixel;
uniform float kind;

const float3 SUN = float3(-0.52, 0.62, 0.59);

float smin(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return min(a, b) - h * h * k * 0.25;
}

float noise3(float3 p) { return sin(p.x * 1.7 + 2.0 * sin(p.y * 1.1)) * sin(p.y * 1.9 + p.z) * sin(p.z * 1.6 + 1.7 * sin(p.x * 0.7)); }

float frustum(float3 p, float h, float below, float above) {
  float2 q = float2(length(p.xz), p.y);
  float2 top = float2(above, h);
  float2 wall = float2(above - below, 2.0 * h);
  float2 a = float2(q.x - min(q.x, q.y < 0.0 ? below : above), abs(q.y) - h);
  float2 b = q - top + wall * clamp(dot(top - q, wall) / dot(wall, wall), 0.0, 1.0);
  return (b.x < 0.0 && a.y < 0.0 ? -1.0 : 1.0) * sqrt(min(dot(a, a), dot(b, b)));
}

bool isGlass() { return kind < 0.5 || kind > 3.5; }

float scene(float3 p) {
  if (isGlass()) {
    float ball = length(p) - 140.0;
    if (kind > 3.5) ball = frustum(p - float3(0.0, 0.5, 0.0), 100.5, 94.0, 2.0) - 39.0;
    if (kind > 4.5) ball = frustum(p, 89.0, 48.0, 48.0) - 51.0;
    float neck = max(length(p.xz) - 37.0, max(p.y - 186.0, 60.0 - p.y));
    float lip = length(float2(length(p.xz) - 36.0, (p.y - 182.0) * 0.8)) - 6.0;
    return min(smin(ball, neck, 26.0), lip);
  }
  if (kind < 1.5) {
    float r = 33.0 + 0.06 * p.y;
    float2 q = float2(length(p.xz) - r + 5.0, abs(p.y) - 27.0 + 5.0);
    return 0.9 * (length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - 5.0);
  }
  if (kind < 2.5) {
    float r = length(p.xz);
    float h = 64.0 * exp(-pow(r / 26.0, 1.22)) - 5.0 + (0.5 * noise3(p * 0.22) + 0.8 * noise3(p * 0.09)) * smoothstep(60.0, 20.0, r);
    return 0.42 * max(max(p.y - h, -p.y), r - 58.0);
  }
  float r = 3.0 + 0.4 * p.y + 0.6 * sin(atan(p.x, p.z) * 1.0 + p.y * 0.02);
  float wall = abs(length(p.xz) - r) - 1.0;
  return 0.8 * max(wall, max(-p.y, p.y - 78.0 - 0.14 * p.x));
}

half4 main(float2 at) {
  float pitch = isGlass() ? 0.0 : kind < 1.5 ? 0.16 : 0.36;
  float3 up = float3(0.0, cos(pitch), -sin(pitch));
  float3 near = float3(0.0, sin(pitch), cos(pitch));
  float3 from = float3(at.x, 0.0, 0.0) - up * at.y + near * 260.0;
  float t = 0.0;
  float best = 1000.0;
  float bestAt = 0.0;
  for (int i = 0; i < 120; i++) {
    float d = scene(from - near * t);
    if (d < best) { best = d; bestAt = t; }
    if (d < 0.02 || t > 520.0) break;
    t += d * 0.9;
  }
  float cover = clamp(1.15 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 p = from - near * bestAt;
  // single grains lie around a heap
  if (kind > 1.5 && kind < 2.5) cover *= smoothstep(53.0, 45.0, length(p.xz) + 5.0 * noise3(p * 2.1) + 3.0 * noise3(p * 0.6));
  float2 e = float2(1.0, -1.0);
  float r = kind > 2.5 ? 0.2 : 0.4;
  float3 n = normalize(e.xyy * scene(p + r * e.xyy) + e.yyx * scene(p + r * e.yyx) + e.yxy * scene(p + r * e.yxy) + e.xxx * scene(p + r * e.xxx));
  float facing = max(dot(n, near), 0.0);

  if (isGlass()) {
    // white where glass is seen along its wall, and a window with a cross mirrored in it
    float wall = pow(1.0 - facing, 2.6);
    float3 mirror = reflect(-near, n);
    float3 side = normalize(cross(float3(0.0, 1.0, 0.0), SUN));
    float3 high = cross(SUN, side);
    float ahead = dot(mirror, SUN);
    float2 w = float2(dot(mirror, side), dot(mirror, high)) / max(ahead, 0.001);
    float2 pane = abs(abs(w) - float2(0.3, 0.36));
    float window = ahead > 0.0 ? smoothstep(0.04, 0.0, pane.x - 0.25) * smoothstep(0.04, 0.0, pane.y - 0.31) : 0.0;
    // the far wall mirrors it once more, upside down and faint
    float3 back = reflect(-near, normalize(float3(-n.xy, n.z)));
    float2 v = float2(dot(back, side), dot(back, high)) / max(dot(back, SUN), 0.001);
    float2 pane2 = abs(abs(v) - float2(0.2, 0.24));
    float ghost = dot(back, SUN) > 0.0 ? smoothstep(0.06, 0.0, pane2.x - 0.15) * smoothstep(0.06, 0.0, pane2.y - 0.19) : 0.0;
    float rim = smoothstep(0.32, 0.12, facing) * (0.45 + 0.55 * max(dot(n, SUN), 0.0));
    float white = 0.42 * wall + 0.5 * window * (0.55 + 0.45 * (1.0 - facing)) + 0.13 * ghost + 0.4 * rim;
    // and a little shade on the side away from the light
    float shade = 0.34 * pow(1.0 - facing, 3.0) * smoothstep(0.1, -0.8, dot(n, SUN));
    white = clamp(white, 0.0, 0.95) * (1.0 - shade);
    return half4(half3(float3(white) + shade * float3(0.22, 0.1, 0.06)), white + shade) * half(cover);
  }

  float lit = max(0.2 + 0.8 * dot(n, SUN), 0.0);
  float3 matter = float3(0.93, 0.64, 0.38);
  if (kind > 0.5 && kind < 1.5) {
    float specks = smoothstep(0.45, 0.8, noise3(p * float3(0.31, 0.5, 0.33)) + 0.35 * noise3(p * 0.9));
    matter *= 1.0 - 0.2 * specks + 0.04 * sin(p.y * 0.9 + 2.0 * sin(p.x * 0.09));
  } else if (kind < 2.5) {
    matter = float3(0.86) * (0.93 + 0.07 * noise3(p * 1.3) + 0.05 * noise3(p * 2.9));
  } else {
    matter = float3(0.97, 0.93, 0.87) * (p.x * n.x + p.z * n.z < 0.0 ? 1.0 : 1.34);
    matter *= 1.0 - 0.12 * smoothstep(1.5, 0.0, abs(p.x - 8.0 - 0.12 * p.y));
  }
  float3 colour = matter * (float3(0.5, 0.48, 0.49) * (0.75 + 0.25 * n.y) + float3(0.62, 0.58, 0.52) * lit);
  float graze = pow(1.0 - facing, 3.0);
  colour += matter * 0.2 * graze;
  return half4(half3(colour), 1.0) * half(cover);
}`;
