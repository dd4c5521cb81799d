/**
 * What lies on the beach, from above, with its shadow: 0 a starfish, 1 a cockle, 2 a snail's house, 3 glass worn round by the sea, 4 a pebble
 * with a ring, 5 a sand dollar; 6 a bird that runs before the waves; from 7 on a young turtle in four steps.
 */
export const THINGS_SHADER = `
uniform float pixel;
uniform float kind;

const float3 SUN = float3(-0.5, -0.5, 0.71);

float noise2(float2 p) { return sin(p.x * 1.3 + 2.0 * sin(p.y * 0.9)) * sin(p.y * 1.5 + 1.7 * sin(p.x * 0.8)); }

float limb(float2 p, float2 a, float2 b, float ra, float rb) {
  float2 ba = b - a;
  float t = clamp(dot(p - a, ba) / dot(ba, ba), 0.0, 1.0);
  return mix(ra, rb, t) - length(p - a - ba * t);
}

float dome(float2 p, float2 r, float h) {
  float k = 1.0 - dot(p / r, p / r);
  return k < 0.0 ? -1.0 : h * sqrt(k);
}

float round2(float in2, float r, float h) { return in2 < 0.0 ? -1.0 : h * sqrt(min(1.0, in2 / r)); }

// the plates of a shell: how near their seams are
float seams(float2 p) {
  float2 q = float2(abs(p.x), p.y + 2.0);
  float d = min(abs(q.x - 9.0 - 1.5 * cos(q.y * 0.36)), 9.0);
  float rib = abs(fract(q.y / 13.0 + (q.x > 9.0 ? 0.5 : 0.0)) - 0.5) * 13.0;
  return min(d, rib);
}

float turtle(float2 p) {
  float turn = 1.5708 * (kind - 7.0);
  float shell = dome(p - float2(0.0, 2.0), float2(22.0, 27.0), 15.0);
  float head = max(dome(p - float2(0.0, -32.0), float2(8.5, 10.5), 8.0), round2(limb(p, float2(0.0, -20.0), float2(0.0, -30.0), 6.0, 6.0), 6.0, 5.0));
  float all = max(shell > 0.0 ? shell - 0.9 * smoothstep(1.5, 0.0, seams(p)) : -1.0, head);
  for (int i = 0; i < 2; i++) {
    float side = i == 0 ? 1.0 : -1.0;
    float swing = 0.62 * sin(turn + (i == 0 ? 0.0 : 3.1416));
    float2 q = float2(p.x * side, p.y);
    float2 tip = float2(15.0, -13.0) + 30.0 * float2(cos(0.25 + swing), sin(0.25 + swing));
    all = max(all, round2(limb(q, float2(15.0, -13.0), tip, 6.6, 3.4), 6.0, 4.4));
    float2 foot = float2(13.0, 23.0) + 12.0 * float2(cos(0.9 - 0.6 * swing), sin(0.9 - 0.6 * swing));
    all = max(all, round2(limb(q, float2(12.0, 21.0), foot, 5.0, 3.4), 5.0, 3.4));
  }
  return all;
}

// the edge of a folded wing
float wing(float2 p) { return dome(float2(abs(p.x) - 6.5 + 0.14 * p.y, p.y - 14.0), float2(9.5, 25.0), 1.0); }

float bird(float2 p) {
  float body = dome(p - float2(0.0, 7.0), float2(17.0, 23.0), 20.0);
  float tail = round2(limb(p, float2(0.0, 24.0), float2(0.0, 40.0), 8.0, 4.5), 6.0, 8.0);
  float head = dome(p - float2(0.0, -20.0), float2(10.5, 11.5), 22.0);
  float neck = round2(limb(p, float2(0.0, -6.0), float2(0.0, -18.0), 11.0, 8.0), 8.0, 18.0);
  float beak = round2(limb(p, float2(0.0, -28.0), float2(0.0, -44.0), 2.6, 1.1), 2.0, 12.0);
  float all = max(max(body, tail), max(max(head, neck), beak));
  float w = wing(p);
  return w > 0.0 ? max(all, 17.0 + 4.0 * sqrt(w)) : all;
}

// how high it is at a place; below 0 there is nothing
float high(float2 p) {
  if (kind > 6.5) return turtle(p);
  if (kind > 5.5) return bird(p);
  float r = length(p);
  float a = atan(p.x, -p.y);
  if (kind > 4.5) {
    float rim = 33.0 + 0.6 * cos(a * 5.0);
    float petal = 21.0 * abs(cos(a * 2.5)) + 3.0;
    return r > rim ? -1.0 : 7.0 * sqrt(min(1.0, (rim - r) / 9.0)) + 2.5 * (1.0 - r / 33.0) - 1.0 * exp(-pow((r - petal) / 1.3, 2.0)) * step(4.0, r);
  }
  if (kind > 3.5) return dome(float2(0.94 * p.x + 0.34 * p.y, -0.34 * p.x + 0.94 * p.y) + float2(0.0, 1.5 * sin(p.x * 0.08)), float2(30.0, 22.0), 15.0);
  if (kind > 2.5) {
    float rim = 25.0 + 4.5 * cos(a * 3.0 + 0.4) + 2.0 * cos(a * 2.0);
    return r > rim ? -1.0 : 11.0 * sqrt(min(1.0, (rim - r) / 12.0)) + 0.07 * noise2(p * 0.8);
  }
  if (kind < 0.5) {
    a += 0.06 * sin(r * 0.12);
    float s = 6.2832 / 5.0;
    float b = abs(mod(a + 0.5 * s, s) - 0.5 * s);
    float2 q = r * float2(cos(b), sin(b));
    // an arm: wide at the body, round at its tip
    float arm = (9.6 * (1.0 - q.x / 44.0) + 2.6) - q.y;
    float in2 = q.x > 36.0 ? 4.2 - length(q - float2(36.0, 0.0)) : arm;
    float body = 8.5 * sqrt(max(0.0, min(1.0, in2 / 9.0))) + 2.2 * exp(-r * r / 160.0);
    float ridge = 1.3 * exp(-q.y * q.y / 3.0) * smoothstep(42.0, 8.0, q.x);
    float warts = 0.8 * smoothstep(0.35, 0.9, noise2(p * 1.05)) + 0.3 * noise2(p * 2.4);
    return in2 < 0.0 ? -1.0 : body + ridge + warts;
  }
  if (kind < 1.5) {
    float2 q = p - float2(0.0, 21.0);
    float t = length(q * float2(0.92, 1.0));
    float b = atan(q.x, -q.y);
    float rim = 43.0 * (0.93 + 0.07 * cos(b * 1.3)) + 0.9 * cos(b * 26.0);
    float in2 = min(rim - t, (1.25 - abs(b)) * t * 0.9 + 2.0);
    if (in2 < 0.0) return -1.0;
    float u = t / rim;
    float dome = 15.0 * sqrt(max(0.0, 1.0 - pow(abs(u - 0.42) / 0.6, 2.4))) * sqrt(clamp(in2 / 7.0, 0.0, 1.0));
    return dome + 1.1 * cos(b * 26.0) * smoothstep(0.1, 0.6, u) + 0.5 * cos(u * 30.0);
  }
  float turn = a / 6.2832;
  float coil = log(max(r, 0.6) / 30.0) / log(1.85) + turn;
  float f = fract(coil);
  float size = r * 0.3;
  float out2 = 29.0 * pow(1.85, -turn + (turn > 0.0 ? 0.0 : -1.0) + 0.5);
  if (r > min(30.0, out2)) return -1.0;
  return size * sqrt(max(0.0, 1.0 - pow(abs(f - 0.5) * 2.0, 2.0))) + 13.0 * (1.0 - r / 32.0) + 2.0;
}

half4 look(float2 at) {
  float h = high(at);
  if (h < 0.0) {
    // its shadow, away from the sun, soft at its end
    float dark = 0.0;
    for (int i = 1; i <= 9; i++) {
      float far = float(i) * 1.5;
      dark += step(far * 0.72, high(at + SUN.xy * far)) * (1.0 - float(i) / 12.0);
    }
    dark = 0.52 * min(1.0, dark / 2.6);
    return half4(half3(float3(0.3, 0.17, 0.08) * dark), dark);
  }
  float e = 0.5;
  float2 slope = float2(max(0.0, high(at + float2(e, 0.0))) - max(0.0, high(at - float2(e, 0.0))), max(0.0, high(at + float2(0.0, e))) - max(0.0, high(at - float2(0.0, e)))) / (2.0 * e);
  float3 n = normalize(float3(-slope * 0.55, 1.0));
  float3 matter = float3(0.96, 0.45, 0.33);
  if (kind < 0.5) {
    matter = mix(matter, float3(1.0, 0.66, 0.47), smoothstep(0.4, 0.9, noise2(at * 1.05)) * 0.8);
    matter *= 0.92 + 0.08 * smoothstep(0.0, 30.0, length(at));
  } else if (kind < 1.5) {
    float2 q = at - float2(0.0, 21.0);
    matter = mix(float3(1.0, 0.93, 0.85), float3(0.93, 0.66, 0.56), 0.5 + 0.5 * sin(length(q) * 0.42 + 0.6));
  } else if (kind > 6.5) {
    // dark young leather, with pale edges
    bool shell = dome(at - float2(0.0, 2.0), float2(22.0, 27.0), 1.0) > 0.0;
    matter = shell ? mix(float3(0.42, 0.4, 0.36), float3(0.63, 0.58, 0.47), smoothstep(3.5, 0.5, seams(at))) : float3(0.45, 0.46, 0.44);
    if (shell) matter = mix(matter, float3(0.75, 0.7, 0.58), smoothstep(0.55, 0.1, dome(at - float2(0.0, 2.0), float2(22.0, 27.0), 1.0)));
    float eye = length(float2(abs(at.x) - 5.6, at.y + 34.5)) - 1.7;
    matter = mix(float3(0.08, 0.08, 0.1), matter, smoothstep(-0.4, 0.4, eye));
  } else if (kind > 5.5) {
    float w = wing(at);
    matter = float3(0.98, 0.95, 0.9);
    if (w > 0.0) {
      // each feather has a pale hem
      float2 q = float2(abs(at.x) * 0.34, at.y * 0.2 - abs(at.x) * 0.1);
      float hem = length(fract(q + float2(0.5 * mod(floor(q.y), 2.0), 0.0)) - float2(0.5, 0.1));
      matter = mix(float3(0.58, 0.5, 0.45), float3(0.86, 0.77, 0.67), smoothstep(0.5, 0.75, hem));
      matter = mix(matter, float3(0.3, 0.25, 0.25), smoothstep(26.0, 34.0, at.y));
    }
    if (at.y < -6.0 && w <= 0.0) matter = mix(float3(0.7, 0.61, 0.54), float3(0.98, 0.95, 0.9), smoothstep(5.0, 9.0, abs(at.x)));
    if (at.y < -30.5) matter = float3(0.25, 0.22, 0.22);
    float eye = length(float2(abs(at.x) - 7.6, at.y + 22.5)) - 2.0;
    matter = mix(float3(0.1, 0.08, 0.1), matter, smoothstep(-0.4, 0.4, eye));
  } else if (kind > 4.5) {
    matter = float3(0.95, 0.9, 0.83) * (0.96 + 0.04 * noise2(at * 1.4));
  } else if (kind > 3.5) {
    float ring = abs(0.5 * at.x - 0.86 * at.y + 4.0 + 1.2 * sin(at.x * 0.2)) - 2.6;
    matter = mix(float3(0.96, 0.94, 0.9), float3(0.5, 0.52, 0.56) * (0.95 + 0.08 * noise2(at * 0.9)), smoothstep(-0.6, 0.6, ring));
  } else if (kind > 2.5) {
    matter = mix(float3(0.4, 0.74, 0.64), float3(0.75, 0.95, 0.85), smoothstep(6.0, 26.0, length(at + SUN.xy * -14.0)));
  } else {
    matter = mix(float3(0.98, 0.9, 0.78), float3(0.78, 0.55, 0.42), 0.5 + 0.5 * sin(atan(at.x, at.y) * 14.0 + length(at) * 0.3));
  }
  float lit = max(0.12 + 0.88 * dot(n, SUN), 0.0);
  float3 colour = matter * (float3(0.42, 0.42, 0.45) + float3(0.78, 0.74, 0.66) * lit);
  colour += 0.22 * pow(max(dot(reflect(float3(0.0, 0.0, -1.0), n), SUN), 0.0), 14.0);
  return half4(half3(min(colour, float3(1.0))), 1.0);
}

half4 main(float2 at) {
  half4 sum = half4(0.0);
  for (int i = 0; i < 9; i++) sum += look(at + (float2(mod(float(i), 3.0), floor(float(i) / 3.0)) - 1.0) * pixel / 3.0);
  return sum / 9.0;
}`;
