/** Each is a function of a place on the card, in its points, that gives a colour. Words stand on the lower half. */
export const SCENES = {
  /** Rain on a pane, and the lamp of a cabin far behind it. */
  'rainy-cabin': `
float3 far(float2 p) {
  float3 c = mix(float3(0.10, 0.15, 0.22), float3(0.20, 0.17, 0.18), p.y / H);
  c += float3(1.00, 0.56, 0.20) * 0.95 * disc(p, float2(104, 34), 17, 4);
  c += float3(1.00, 0.72, 0.36) * 0.60 * disc(p, float2(82, 26), 9, 3);
  c += float3(0.95, 0.42, 0.18) * 0.55 * disc(p, float2(128, 20), 11, 3);
  c += float3(0.42, 0.58, 0.74) * 0.34 * disc(p, float2(36, 22), 14, 4);
  c += float3(0.40, 0.50, 0.66) * 0.22 * disc(p, float2(14, 44), 9, 3);
  return c + float3(0.5, 0.28, 0.1) * 0.30 * exp(-sq(length(p - float2(104, 36)) / 44));
}
float3 drops(float2 p, float cell, float share, float3 c) {
  float2 id = floor(p / cell);
  for (int i = -1; i <= 1; i++) for (int j = -1; j <= 1; j++) {
    float2 k = id + float2(float(i), float(j));
    float h = hash(k + cell);
    if (h > share) continue;
    float r = cell * (0.16 + 0.30 * hash(k + 7.7));
    float2 at = (k + 0.2 + 0.6 * float2(hash(k + 1.3), hash(k + 2.9))) * cell;
    float2 d = (p - at) / r;
    d.y *= 0.86;
    d.x *= 1.0 + 0.12 * d.y;
    float l = length(d);
    if (l > 1.1) continue;
    float3 bent = far(at - d * r * 5.0 - float2(0, 6)) * 1.25 + 0.03;
    bent *= 0.62 + 0.55 * smoothstep(-0.9, 0.9, d.y);
    bent += 0.55 * exp(-10.0 * dot(d - float2(-0.34, -0.42), d - float2(-0.34, -0.42)));
    bent *= 1.0 - 0.55 * smoothstep(0.72, 1.0, l);
    c = mix(c, bent, 1.0 - smoothstep(0.92, 1.06, l));
  }
  return c;
}
float3 scene(float2 p) {
  float3 c = far(p) * (0.92 + 0.1 * fbm(p * 0.4));
  float run = abs(p.x - 61.0 - 1.3 * sin(p.y * 0.11)) ;
  c = mix(c, far(p + float2(0, 14)) * 1.25, 0.6 * (1.0 - smoothstep(1.2, 2.2, run)) * step(p.y, 57.0));
  c = drops(p, 4.6, 0.5, c);
  c = drops(p + 3.0, 8.5, 0.46, c);
  return drops(p + float2(5, 1), 17.0, 0.5, c);
}`,
  /** The last light on a beach, and the lace of a wave that has run out. */
  'beach-dusk': `
float3 scene(float2 p) {
  float3 sky = ramp(float3(0.36, 0.26, 0.42), float3(0.93, 0.50, 0.38), float3(1.0, 0.76, 0.46), p.y / 30.0);
  sky += float3(1.0, 0.72, 0.38) * (disc(p, float2(101, 24), 6.5, 0.7) + 0.5 * exp(-length(p - float2(101, 24)) / 17.0));
  float sea = (p.y - 30.0);
  float glint = noise(float2(p.x * 0.10, p.y * 1.5 + 3.0)) * noise(float2(p.x * 0.34, p.y * 2.3));
  float3 water = mix(float3(0.80, 0.46, 0.40), float3(0.20, 0.22, 0.34), smoothstep(0.0, 26.0, sea));
  water += float3(1.0, 0.66, 0.36) * smoothstep(0.22, 0.5, glint) * exp(-abs(p.x - 101.0) / (7.0 + 0.9 * sea));
  float3 c = p.y < 30.0 ? sky : water;
  float edge = 55.0 + 5.0 * sin(p.x * 0.045 + 0.6) + 3.0 * sin(p.x * 0.11 + 2.0) + 2.0 * fbm(float2(p.x * 0.2, 3.0));
  float in_ = p.y - edge;
  float3 sand = mix(float3(0.55, 0.36, 0.34), float3(0.24, 0.18, 0.22), smoothstep(0.0, 40.0, in_));
  sand += float3(0.5, 0.26, 0.16) * 0.5 * exp(-abs(p.x - 101.0) / 26.0) * exp(-max(in_, 0.0) / 16.0);
  c = mix(c, sand, smoothstep(-0.4, 0.6, in_));
  float lace = smoothstep(0.46, 0.56, fbm(p * float2(0.30, 0.55))) ;
  float foam = exp(-sq(in_ / 1.3)) + (1.0 - lace) * 0.75 * smoothstep(-15.0, -2.0, in_) * step(in_, 0.0) + 0.4 * exp(-sq((in_ + 15.0) / 1.0));
  return mix(c, float3(1.0, 0.88, 0.80), clamp(0.85 * foam, 0.0, 1.0));
}`,
  /** Old trunks in green haze, and one slanting beam. */
  'deep-forest': `
float3 scene(float2 p) {
  float3 c = mix(float3(0.70, 0.80, 0.56), float3(0.22, 0.36, 0.26), smoothstep(0.0, 75.0, p.y));
  c *= 0.75 + 0.4 * fbm(p * 0.08);
  for (int i = 0; i < 4; i++) {
    float z = float(i);
    float wide = 7.0 + 7.0 * z;
    float x = p.x + 9.0 * z + 0.04 * p.y * (z - 1.5);
    float k = floor(x / wide);
    float at = (0.3 + 0.4 * hash(float2(k, z))) * wide;
    float r = wide * (0.09 + 0.07 * hash(float2(k, z + 4.0))) * (1.0 + 0.5 * smoothstep(40.0, 90.0, p.y));
    float d = x - k * wide - at + 0.5 * (fbm(float2(k, p.y * 0.1)) - 0.5) * r;
    float3 bark = mix(float3(0.44, 0.56, 0.38), float3(0.045, 0.085, 0.06), (z + 0.6) / 3.6);
    bark *= 0.75 + 0.5 * fbm(float2(d * 1.6, p.y * 0.12)) ;
    bark += float3(0.34, 0.40, 0.20) * (0.8 - 0.16 * z) * smoothstep(0.1, -0.9, d / r) * 0.42;
    if (hash(float2(k, z + 9.0)) > 0.28) c = mix(c, bark, 1.0 - smoothstep(r - 0.5, r + 0.3, abs(d)));
    c = mix(c, float3(0.50, 0.62, 0.42), 0.11 * (3.0 - z) / 3.0);
  }
  float fern = 70.0 + 9.0 * fbm(float2(p.x * 0.09, 1.0)) - 6.0 * abs(sin(p.x * 0.42 + 3.0 * fbm(p * 0.1)));
  c = mix(c, float3(0.07, 0.15, 0.08) * (0.7 + fbm(p * 0.7)), smoothstep(-1.0, 2.0, p.y - fern));
  float beam = p.x - 118.0 + 0.72 * p.y;
  c += float3(0.85, 0.86, 0.48) * 0.34 * (exp(-sq(beam / 8.0)) + 0.7 * exp(-sq((beam + 24.0) / 5.0))) * (1.0 - p.y / 95.0);
  return c;
}`,
  /** Fireflies over tall grass. */
  'summer-night': `
float3 scene(float2 p) {
  float3 c = ramp(float3(0.035, 0.07, 0.15), float3(0.08, 0.17, 0.25), float3(0.20, 0.32, 0.32), p.y / 62.0);
  float2 s = floor(p / 5.0);
  float2 at = (s + float2(hash(s), hash(s + 3.1))) * 5.0;
  c += 0.8 * step(0.72, hash(s + 8.0)) * exp(-sq(length(p - at) / 0.42)) * (1.0 - p.y / 50.0);
  float hill = 50.0 - 5.0 * sin(p.x * 0.03 + 1.0) - 3.0 * fbm(float2(p.x * 0.3, 0.0));
  c = mix(c, float3(0.045, 0.10, 0.11), smoothstep(-0.4, 0.8, p.y - hill));
  for (int i = 0; i < 3; i++) {
    float z = float(i);
    float wide = 2.6 + 1.3 * z;
    for (int j = -2; j <= 2; j++) {
      float k = floor(p.x / wide) + float(j);
      float h = hash(float2(k, z + 2.0));
      float top = 64.0 - 24.0 * h + 5.0 * z;
      float up = clamp((100.0 - p.y) / (100.0 - top), 0.0, 1.0);
      float x = (k + 0.5) * wide + (h - 0.45) * 15.0 * up * up;
      float blade = 1.0 - smoothstep(0.0, 0.7, abs(p.x - x) - 0.95 * (1.0 - up));
      float3 green = mix(float3(0.08, 0.19, 0.15), float3(0.015, 0.04, 0.04), z / 2.0) + float3(0.10, 0.14, 0.03) * up * (1.0 - z / 3.0);
      if (p.y > top) c = mix(c, green, blade);
    }
  }
  for (int i = 0; i < 11; i++) {
    float k = float(i);
    float2 f = float2(8.0 + 134.0 * hash(float2(k, 1.0)), 16.0 + 46.0 * hash(float2(k, 2.0)));
    float big = 0.7 + 1.5 * hash(float2(k, 3.0));
    float d = length(p - f);
    c += float3(0.85, 0.95, 0.34) * (exp(-sq(d / big)) + 0.30 * exp(-d / (3.2 * big)));
  }
  return c;
}`,
  /** Clouds that are lit from within. */
  'storm-watch': `
float3 scene(float2 p) {
  float2 q = p * float2(0.022, 0.036);
  float f = fbm(q * 2.0 + 2.2 * fbm(q * 1.7 + 4.0));
  float g = fbm(q * 2.0 + 2.2 * fbm((q + 0.03) * 1.7 + 4.0) + 0.09);
  float3 c = mix(float3(0.075, 0.085, 0.14), float3(0.33, 0.35, 0.47), smoothstep(0.25, 0.8, f));
  float lit = exp(-sq(length((p - float2(98, 26)) / float2(40, 24))));
  c += float3(0.72, 0.68, 0.98) * lit * (0.35 + 3.2 * max(0.0, f - g) + 0.8 * smoothstep(0.35, 0.75, f));
  float way = 98.0 + 9.0 * (noise(float2(p.y * 0.17, 2.0)) - 0.5) + 5.0 * (noise(float2(p.y * 0.5, 8.0)) - 0.5) + 0.14 * (p.y - 26.0);
  float bolt = abs(p.x - way);
  float on = smoothstep(22.0, 27.0, p.y) * (1.0 - smoothstep(58.0, 66.0, p.y));
  c += on * (float3(1.0, 0.96, 1.0) * (1.0 - smoothstep(0.3, 0.9, bolt)) + float3(0.56, 0.5, 0.95) * 0.55 * exp(-bolt / 3.4));
  float2 r = float2(p.x + 0.28 * p.y, p.y * 0.075);
  c += 0.10 * smoothstep(0.72, 0.95, noise(r * float2(1.5, 1.0))) * smoothstep(30.0, 70.0, p.y);
  float hill = 72.0 - 5.0 * fbm(float2(p.x * 0.05, 7.0)) - 2.5 * fbm(float2(p.x * 0.5, 2.0));
  return mix(c, float3(0.03, 0.035, 0.055), smoothstep(0.0, 1.0, p.y - hill));
}`,
  /** Sand, raked around a stone. */
  'focus-flow': `
float height(float2 p) {
  float near = length((p - float2(106, 37)) / float2(1.25, 0.86));
  float rings = sin(near * 1.62);
  float rows = sin(0.96 * (p.y + 3.5 * sin(p.x * 0.03)));
  return 0.5 * mix(rings, rows, smoothstep(29.2, 30.4, near)) + 0.7 * exp(-sq((near - 29.8) / 0.9));
}
float3 scene(float2 p) {
  float2 s = (p - float2(106, 37)) / float2(1.25, 0.86);
  float slope = (height(p + float2(0.35, 0.35)) - height(p)) / 0.35;
  float light = 0.60 - 0.34 * slope + 0.10 * (fbm(p * 1.9) - 0.5) + 0.08 * (noise(p * 5.0) - 0.5);
  float3 c = float3(0.78, 0.62, 0.45) * light * (1.10 - 0.0042 * p.x);
  float shadow = length((p - float2(110, 42)) / float2(1.3, 0.85));
  c *= 1.0 - 0.62 * (1.0 - smoothstep(11.0, 18.0, shadow));
  float r = length(s) + 0.8 * (fbm(p * 0.16) - 0.5);
  float3 n = normalize(float3(s / 12.5, sqrt(max(0.02, 1.0 - dot(s, s) / 156.0))));
  float3 stone = float3(0.30, 0.33, 0.35) * (0.22 + 1.15 * max(0.0, dot(n, normalize(float3(-0.55, -0.7, 0.6))))) * (0.8 + 0.45 * fbm(p * 0.7));
  return mix(c, stone, 1.0 - smoothstep(11.6, 12.4, r));
}`,
  /** Rings of light on dark water, from one clear point. */
  'gamma-focus': `
float wave(float2 p) {
  float2 d = (p - float2(104, 30)) * float2(1.0, 2.1);
  float2 e = (p - float2(22, 50)) * float2(1.0, 2.1);
  return sin(length(d) * 0.78) * exp(-length(d) / 70.0) + 0.42 * sin(length(e) * 0.78) * exp(-length(e) / 40.0);
}
float3 scene(float2 p) {
  float up = wave(p + float2(0, 0.4)) - wave(p);
  float side = wave(p + float2(0.4, 0)) - wave(p);
  float3 c = mix(float3(0.04, 0.13, 0.16), float3(0.07, 0.24, 0.26), 1.0 - p.y / H);
  c += float3(0.10, 0.30, 0.30) * (up * 1.6);
  float gold = smoothstep(0.08, 0.5, up + 0.4 * side) ;
  float near = length((p - float2(104, 30)) * float2(1.0, 2.1));
  c += float3(1.0, 0.74, 0.34) * gold * (0.35 + 1.1 * exp(-near / 34.0));
  c += float3(1.0, 0.84, 0.5) * (1.3 * exp(-sq(near / 3.0)) + 0.45 * exp(-near / 13.0));
  return c + 0.03 * (fbm(p * float2(0.1, 0.5)) - 0.5);
}`,
  /** Veils of violet light that hardly move. */
  'theta-drift': `
float3 scene(float2 p) {
  float3 c = mix(float3(0.11, 0.08, 0.21), float3(0.05, 0.10, 0.17), p.x / W);
  float2 s = floor(p / 6.0);
  float2 at = (s + float2(hash(s), hash(s + 3.1))) * 6.0;
  c += 0.5 * step(0.74, hash(s + 8.0)) * exp(-sq(length(p - at) / 0.4));
  for (int i = 0; i < 4; i++) {
    float k = float(i);
    float way = 41.0 - 7.0 * k + 8.0 * sin(p.x * (0.030 + 0.004 * k) + 1.9 * k) + 3.5 * sin(p.x * 0.083 + 1.1 * k);
    float up = way - p.y;
    float fold = 0.62 + 0.38 * sin(p.x * 0.21 + 2.6 * sin(p.x * 0.05 + k) + 1.3 * k);
    float veil = up > 0.0 ? exp(-up / (9.0 + 9.0 * fold)) : exp(-sq(up / 1.6));
    float3 tint = mix(float3(0.36, 0.80, 0.80), float3(0.72, 0.42, 0.90), clamp(up / 15.0 + 0.18 * k, 0.0, 1.0));
    c += tint * veil * (0.16 + 0.26 * fold);
  }
  return c;
}`,
  /** A thin moon over a sea of cloud. */
  'sleep-drift': `
float3 scene(float2 p) {
  float3 c = ramp(float3(0.035, 0.05, 0.13), float3(0.10, 0.12, 0.26), float3(0.28, 0.27, 0.44), p.y / 60.0);
  float2 s = floor(p / 4.4);
  float2 at = (s + float2(hash(s), hash(s + 3.1))) * 4.4;
  c += (0.3 + 0.7 * hash(s + 1.0)) * step(0.70, hash(s + 8.0)) * exp(-sq(length(p - at) / 0.4));
  float2 m = p - float2(106, 25);
  float moon = (1.0 - smoothstep(9.4, 10.0, length(m))) * smoothstep(8.7, 9.6, length(m - float2(4.4, -2.4)));
  c = mix(c, float3(1.0, 0.93, 0.76), moon);
  c += float3(0.56, 0.55, 0.66) * 0.42 * exp(-length(m + float2(3, -1)) / 15.0);
  for (int i = 0; i < 4; i++) {
    float k = float(i);
    float top = 42.0 + 9.0 * k - 9.0 * fbm(float2(p.x * (0.045 - 0.006 * k) + 3.0 * k, k)) - 5.0 * abs(sin(p.x * (0.07 - 0.008 * k) + 2.0 * k + fbm(p * 0.05)));
    float d = p.y - top;
    float3 puff = mix(float3(0.62, 0.60, 0.78), float3(0.16, 0.17, 0.32), clamp(d / 15.0 + 0.16 * k, 0.0, 1.0));
    puff += float3(0.34, 0.30, 0.22) * exp(-max(d, 0.0) / 2.6) * exp(-abs(p.x - 104.0) / 46.0);
    c = mix(c, puff * (0.84 + 0.3 * fbm(p * 0.12 + k)), smoothstep(-0.7, 1.6, d));
  }
  return c;
}`,
  /** A singing bowl by candlelight. */
  temple: `
float3 scene(float2 p) {
  float3 c = mix(float3(0.17, 0.085, 0.05), float3(0.07, 0.035, 0.03), p.y / 70.0) * (0.8 + 0.4 * fbm(p * 0.05));
  c += float3(1.0, 0.52, 0.18) * (0.85 * disc(p, float2(36, 21), 7, 3) + 0.5 * disc(p, float2(54, 29), 4.5, 2) + 0.34 * disc(p, float2(14, 30), 9, 4));
  c += float3(0.60, 0.26, 0.08) * 0.5 * exp(-length(p - float2(40, 24)) / 34.0);
  float table = p.y - 59.0;
  float3 wood = float3(0.24, 0.11, 0.06) * (0.55 + 0.8 * fbm(float2(p.x * 0.05, p.y * 0.9))) + float3(0.5, 0.22, 0.07) * 0.4 * exp(-length((p - float2(44, 62)) / float2(36, 12)));
  c = mix(c, wood, smoothstep(-0.5, 0.5, table));
  c *= 1.0 - 0.6 * exp(-sq(length((p - float2(106, 64)) / float2(25, 4.5))));
  float2 b = p - float2(106, 35);
  float half_ = 25.5 * pow(max(0.0, 1.0 - pow(max(b.y, 0.0) / 29.0, 2.4)), 0.5);
  float x = clamp(b.x / max(half_, 0.1), -1.2, 1.2);
  float in_ = step(0.0, b.y) * step(b.y, 28.0) * (1.0 - smoothstep(0.96, 1.02, abs(x)));
  float3 brass = float3(0.78, 0.50, 0.20) * (0.16 + 0.95 * exp(-sq((x + 0.55) / 0.30)) + 0.26 * exp(-sq((x - 0.72) / 0.16)));
  brass *= 0.82 + 0.34 * fbm(float2(x * 5.0, b.y * 0.5)) - 0.014 * b.y;
  brass *= 1.0 - 0.42 * exp(-sq((b.y - 8.5) / 0.7)) + 0.3 * exp(-sq((b.y - 9.8) / 0.5));
  c = mix(c, brass, in_);
  float rim = length(b / float2(25.5, 5.0));
  c = mix(c, float3(0.20, 0.10, 0.045) + float3(0.66, 0.38, 0.12) * smoothstep(-0.2, 1.0, b.x / 25.0) * 0.7, 1.0 - smoothstep(0.94, 1.0, rim));
  c += float3(1.0, 0.74, 0.36) * exp(-sq((rim - 0.985) / 0.05)) * (0.45 + 0.55 * smoothstep(0.9, -0.9, b.x / 25.0));
  float way = 78.0 + 5.0 * sin(p.y * 0.11 + 1.0) + 9.0 * (fbm(float2(p.y * 0.045, 4.0)) - 0.5);
  return c + float3(0.72, 0.62, 0.52) * 0.22 * exp(-abs(p.x - way) / (0.8 + 0.07 * max(0.0, 59.0 - p.y))) * step(p.y, 59.0);
}`,
  /** A striped coat, close by, in the light of a fire. */
  'cozy-cat': `
float3 scene(float2 p) {
  float2 m = p - float2(62, 128);
  float a = atan(m.x, -m.y);
  float r = length(m) + 5.0 * sin(a * 5.0 + 0.6);
  float2 hair = float2(a * 118.0 + 0.10 * r, r);
  float soft = 0.0;
  for (int i = 0; i < 3; i++) {
    float k = float(i);
    float bend = 2.4 * (noise(float2(hair.x * 0.10, hair.y * 0.06) + 5.0 * k) - 0.5);
    soft += noise(float2((hair.x + bend * 2.0) * (1.15 + 0.5 * k), hair.y * (0.10 + 0.03 * k) + 7.0 * k)) / 3.0;
  }
  float ruff = noise(float2(hair.x * 0.9, 2.0)) * 5.0 + noise(float2(hair.x * 2.4, 5.0)) * 3.0;
  float stripe = smoothstep(-0.15, 0.55, sin((r + ruff) * 0.27 + 1.1 * noise(float2(a * 6.0, 1.0))));
  float3 coat = mix(float3(0.93, 0.62, 0.32), float3(0.52, 0.25, 0.10), stripe);
  coat *= 0.42 + 1.12 * soft;
  float edge = 109.0 + ruff * 0.55;
  float light = 0.34 + 0.95 * smoothstep(-0.5, 0.62, a);
  coat *= light;
  coat += float3(1.0, 0.62, 0.28) * 0.55 * smoothstep(edge - 11.0, edge, r) * smoothstep(-0.2, 0.6, a) * soft;
  float3 room = float3(0.10, 0.05, 0.045) + float3(1.0, 0.42, 0.13) * (0.55 * disc(p, float2(134, 15), 9, 4) + 0.4 * disc(p, float2(118, 9), 5, 2.5) + 0.35 * exp(-length(p - float2(138, 16)) / 26.0));
  return mix(coat, room, smoothstep(edge - 0.8, edge + 0.8, r));
}`,
  /** One warm window, and snow that goes on falling. */
  'snow-day': `
float3 scene(float2 p) {
  float3 c = ramp(float3(0.20, 0.27, 0.42), float3(0.40, 0.46, 0.60), float3(0.66, 0.66, 0.74), p.y / 52.0);
  for (int i = 0; i < 3; i++) {
    float z = float(i);
    float wide = 9.0 + 5.0 * z;
    for (int j = -1; j <= 1; j++) {
      float k = floor(p.x / wide) + float(j);
      float h = hash(float2(k, z + 1.0));
      float x = abs(p.x - (k + 0.3 + 0.4 * h) * wide);
      float top = 30.0 - 11.0 * h + 3.0 * z;
      float down = p.y - top;
      float tier = fract(down / 5.0);
      float tree = x - (0.20 * down + 1.1 * tier - 0.3);
      float3 fir = mix(float3(0.35, 0.42, 0.54), float3(0.10, 0.15, 0.24), z / 2.0);
      fir = mix(fir, fir + 0.34, smoothstep(0.45, 0.1, tier) * 0.6);
      if (down > 0.0 && !(z > 1.0 && abs(k * wide - 100.0) < 22.0)) c = mix(c, fir, 1.0 - smoothstep(-0.4, 0.4, tree));
    }
  }
  float ground = 56.0 - 3.5 * sin(p.x * 0.035 + 0.4) ;
  float3 snow = mix(float3(0.64, 0.68, 0.82), float3(0.26, 0.32, 0.48), smoothstep(0.0, 34.0, p.y - ground)) * (0.93 + 0.12 * fbm(p * 0.1));
  snow += float3(0.85, 0.42, 0.12) * 0.55 * exp(-length((p - float2(104, 62)) / float2(16, 7)));
  c = mix(c, snow, smoothstep(-0.5, 0.7, p.y - ground));
  float2 h = p - float2(104, 47);
  float wall = max(abs(h.x) - 14.0, abs(h.y - 3.0) - 9.0);
  c = mix(c, float3(0.20, 0.13, 0.13), 1.0 - smoothstep(-0.3, 0.3, wall));
  float roof = max(h.y + 4.5 , -(h.y + 19.0 - 0.80 * abs(h.x)));
  c = mix(c, float3(0.86, 0.88, 0.95) * (0.8 + 0.01 * h.x), 1.0 - smoothstep(-0.3, 0.3, roof));
  float pane = max(abs(h.x) - 4.6, abs(h.y - 3.0) - 4.4);
  c = mix(c, float3(1.0, 0.74, 0.34) * (1.0 - 0.5 * (1.0 - smoothstep(0.2, 0.6, min(abs(h.x), abs(h.y - 3.0))))), 1.0 - smoothstep(-0.3, 0.3, pane));
  c += float3(1.0, 0.55, 0.2) * 0.42 * exp(-length(h - float2(0, 3)) / 11.0);
  for (int i = 0; i < 3; i++) {
    float cell = 7.0 + 6.0 * float(i);
    float2 q = p + float2(0.3 * p.y, 9.0 * float(i));
    float2 s = floor(q / cell);
    float2 at = (s + 0.2 + 0.6 * float2(hash(s + 0.4), hash(s + 5.1))) * cell;
    c += 0.75 * step(0.3, hash(s + 2.0)) * (1.0 - smoothstep(0.3, 1.0, length(q - at) / (0.42 + 0.42 * float(i))));
  }
  return c;
}`,
  /** Where the light of the surface just arrives. */
  'ocean-floor': `
float3 scene(float2 p) {
  float3 c = ramp(float3(0.30, 0.68, 0.74), float3(0.07, 0.35, 0.50), float3(0.02, 0.12, 0.25), p.y / 74.0);
  float a = (p.x - 84.0) / (p.y + 26.0);
  float ray = smoothstep(0.42, 0.86, noise(float2(a * 5.4 + 3.0, 1.0)) * 0.7 + 0.4 * noise(float2(a * 15.0, 4.0)));
  c += float3(0.46, 0.80, 0.78) * 0.55 * ray * (1.0 - smoothstep(0.0, 68.0, p.y));
  float floor_ = 63.0 - 5.0 * sin(p.x * 0.028) - 2.0 * fbm(float2(p.x * 0.09, 1.0));
  float deep = (p.y - floor_);
  float ripple = sin(deep * 26.0 / (deep + 9.0) * 2.0 + 2.4 * fbm(p * float2(0.05, 0.1)) + p.x * 0.04);
  float3 sand = float3(0.16, 0.36, 0.42) * (0.82 + 0.24 * ripple);
  float net = abs(noise(p * float2(0.12, 0.32)) - 0.5) + abs(noise(p * float2(0.15, 0.4) + 9.0) - 0.5);
  sand += float3(0.42, 0.62, 0.55) * smoothstep(0.13, 0.0, net) * 0.7;
  c = mix(c, sand, smoothstep(-0.6, 0.8, deep));
  for (int i = 0; i < 9; i++) {
    float k = float(i);
    float2 b = float2(36.0 + 5.0 * sin(k * 1.7) + k, 60.0 - 6.6 * k);
    float r = 0.6 + 0.26 * k * hash(float2(k, 2.0));
    float d = length(p - b);
    c += float3(0.7, 0.95, 0.95) * (0.55 * exp(-sq((d - r) / 0.32)) + 0.8 * exp(-sq(length(p - b + 0.4 * r) / (0.3 * r + 0.1))));
  }
  for (int i = 0; i < 8; i++) {
    float k = float(i);
    float2 f = (p - float2(92.0 + 34.0 * hash(float2(k, 3.0)), 24.0 + 17.0 * hash(float2(k, 4.0)))) / 2.6;
    float fish = length(f * float2(0.62, 2.0)) - 1.0;
    float tail = max(abs(f.y) - 0.55 * (f.x - 1.1), f.x - 2.1);
    c = mix(c, float3(0.03, 0.20, 0.30), 0.8 * (1.0 - smoothstep(-0.1, 0.15, min(fish, max(tail, 1.1 - f.x)))));
  }
  return c;
}`,
  /** A moon and stars on strings, over a cot. */
  'baby-calm': `
float star(float2 d, float r) {
  float a = atan(d.x, -d.y);
  float k = 0.628318;
  a = abs(mod(a + k, 2.0 * k) - k);
  return length(d) * cos(a - 0.1) - r * mix(1.0, 0.50, smoothstep(0.0, k, a));
}
float3 scene(float2 p) {
  float3 c = mix(float3(0.34, 0.20, 0.26), float3(0.17, 0.12, 0.22), p.x / W) * (0.94 + 0.1 * fbm(p * 0.05));
  c += float3(1.0, 0.62, 0.42) * 0.60 * exp(-length((p - float2(30, 50)) / float2(1.0, 0.9)) / 28.0);
  c += float3(0.95, 0.60, 0.50) * (0.16 * disc(p, float2(24, 20), 10, 4) + 0.12 * disc(p, float2(52, 34), 7, 3));
  float3 toy = float3(0.0);
  for (int i = 0; i < 5; i++) {
    float k = float(i);
    float2 at = float2(66.0 + 18.0 * k, 27.0 + 8.0 * sin(k * 2.1 + 0.4));
    float line = (1.0 - smoothstep(0.12, 0.42, abs(p.x - at.x))) * step(p.y, at.y - 4.0);
    c = mix(c, float3(0.86, 0.70, 0.66), 0.42 * line);
    float2 d = p - at;
    float t = 0.24 * sin(k * 3.0);
    d = float2(d.x * cos(t) - d.y * sin(t), d.x * sin(t) + d.y * cos(t));
    float s = i == 2 ? max(length(d) - 9.0, 7.4 - length(d - float2(3.9, -1.5))) : star(d, 6.0) - 0.9;
    float3 felt = (i == 2 ? float3(1.0, 0.86, 0.62) : mix(float3(0.96, 0.66, 0.60), float3(0.74, 0.70, 0.92), fract(k * 0.5))) * (0.70 + 0.3 * smoothstep(6.0, -6.0, d.x + d.y)) * (0.9 + 0.22 * noise(p * 3.0));
    c *= 1.0 - 0.30 * (1.0 - smoothstep(-1.0, 4.0, s));
    c = mix(c, felt * (0.72 + 0.28 * smoothstep(0.0, -1.5, s)), 1.0 - smoothstep(-0.25, 0.3, s));
  }
  float blanket = 68.0 + 4.0 * sin(p.x * 0.05) + 2.0 * sin(p.x * 0.13);
  float knit = 0.86 + 0.14 * sin(p.x * 1.5) * sin(p.y * 1.5 + 0.2 * p.x);
  return mix(c, float3(0.50, 0.34, 0.38) * knit, smoothstep(-0.4, 1.2, p.y - blanket));
}`,
};
