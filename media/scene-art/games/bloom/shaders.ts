import { FLAT, RECORD, UPRIGHT } from '@/engine/games/bloom/layout';
import { compile } from '@/kit/canvas/shader';
import { NOISE } from '../../cloudShader';

/**
 * The gramophone without its flower, seen from above: a ray for each pixel, on a way of many short steps. Right is x, up is y, and z comes
 * towards the eye; the middle of the record is the origin.
 */
export const SOLID = compile(`${NOISE}
uniform float2 corner;    // the upper left of the picture, in widths
uniform float scale;      // pixels a width
uniform float arm;        // 1 paints the arm alone, 0 all the rest

const float R = ${RECORD.r.toFixed(4)};
const float3 EYE = float3(0.0, ${FLAT.toFixed(5)}, ${UPRIGHT.toFixed(5)});
const float3 UP = float3(0.0, ${UPRIGHT.toFixed(5)}, -${FLAT.toFixed(5)});
const float3 LIGHT = float3(-0.46, 0.78, 0.42);
const float3 POST = float3(0.392, 0.0, -0.392);

float rounded(float d, float h, float r) {
  float2 q = float2(d, h) + r;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
}

float wood(float3 p) {
  float2 q = abs(p.xz) - 0.472 + 0.075;
  float side = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - 0.075;
  return rounded(side, abs(p.y + 0.138) - 0.1, 0.024);
}

float disc(float3 p) { return rounded(length(p.xz) - R, abs(p.y + 0.014) - 0.014, 0.009); }

float pipe(float3 p) {
  float3 q = p - POST;
  float foot = rounded(length(q.xz) - 0.042, abs(q.y + 0.03) - 0.016, 0.008);
  float stem = max(length(q.xz) - 0.021 - 0.016 * max(q.y, 0.0), abs(q.y - 0.155) - 0.187);
  float2 bend = q.xy - float2(-0.22, 0.34);
  float turn = saturate(atan(max(bend.y, 0.0), bend.x) / 1.5708);
  float arc = length(float2(length(bend) - 0.22, q.z)) - 0.0264 - 0.0055 * turn - 0.0111 * turn * turn; // widens without a kink
  arc = max(arc, max(-bend.y, -bend.x - 0.01));
  float neck = max(length(float2(bend.y - 0.22, q.z)) - 0.043 + 0.08 * min(bend.x, 0.0), max(bend.x, -bend.x - 0.24));
  return min(min(foot, neck), min(stem, arc));
}

float bar(float3 p) {
  float2 way = normalize(-POST.xz);
  float along = dot(p.xz - POST.xz, way);
  float3 q = float3(clamp(along, 0.0, 0.42), 0.036, 0.0);
  float3 at = float3(POST.x + way.x * q.x, q.y, POST.z + way.y * q.x);
  float rod = length(p - at) - 0.0085;
  float joint = length(p - float3(POST.x, 0.034, POST.z)) - 0.03;
  float tip = length(p - float3(POST.x + way.x * 0.42, 0.036, POST.z + way.y * 0.42)) - 0.0125;
  return min(rod, min(joint, tip));
}

float solid(float3 p) { return min(min(wood(p), disc(p)), pipe(p)); }
float map(float3 p) { return arm > 0.5 ? bar(p) : solid(p); }

float shade(float3 p, float3 l) {
  float lit = 1.0;
  float t = 0.012;
  for (int i = 0; i < 36; i++) {
    float d = min(solid(p + l * t), bar(p + l * t));
    lit = min(lit, 0.5 + 0.5 * d / (0.085 * t + 0.002));
    if (lit < 0.0) break;
    t += clamp(d, 0.01, 0.05);
    if (t > 0.9) break;
  }
  lit = saturate(lit);
  return lit * lit * (3.0 - 2.0 * lit);
}

float timber(float3 p) {
  float wobble = noise(float3(p.x * 1.6, p.z * 7.0, p.y * 7.0));
  float rings = length(float2(p.z * 6.0 + 1.4 * wobble + 3.0, p.y * 9.0 + 2.0 + 0.5 * wobble)) * 3.1;
  float late = fract(rings + 0.2 * noise(p * float3(3.0, 20.0, 20.0)));
  late = smoothstep(0.1, 0.85, late) * smoothstep(1.0, 0.86, late);
  float fibre = noise(float3(p.x * 14.0, p.y * 260.0, p.z * 260.0)) - 0.5;
  float cloud = noise(float3(p.x * 3.0, p.y * 6.0, p.z * 6.0)) - 0.5;
  return 0.34 + 0.2 * late + 0.2 * fibre + 0.34 * cloud;
}

half4 colour(float2 at) {
  float3 from = float3(at.x, 0.0, 0.0) - UP * at.y + EYE * 1.5;
  float t = 0.0;
  float d = 1.0;
  for (int i = 0; i < 90; i++) {
    d = map(from - EYE * t);
    if (d < 0.0004 || t > 3.0) break;
    t += 0.9 * d;
  }
  if (d > 0.002) return half4(0.0);
  float3 p = from - EYE * t;
  float e = 0.0012;
  float3 n = normalize(float3(
    map(p + float3(e, 0, 0)) - map(p - float3(e, 0, 0)),
    map(p + float3(0, e, 0)) - map(p - float3(0, e, 0)),
    map(p + float3(0, 0, e)) - map(p - float3(0, 0, e))));
  float3 l = normalize(LIGHT);
  float3 h = normalize(l + EYE);
  float sun = max(dot(n, l), 0.0) * shade(p + n * 0.004, l);
  float sky = 0.5 + 0.5 * n.y;
  float near = saturate(solid(p + n * 0.05) / 0.05);
  float ao = 0.45 + 0.55 * near;
  float3 c;
  float3 gloss = float3(0.0);
  if (arm > 0.5 || pipe(p) < 0.002) {
    c = float3(0.66, 0.47, 0.19);
    float3 r = reflect(-EYE, n);
    float window = smoothstep(0.1, 0.75, dot(r, normalize(float3(-0.7, 0.65, 0.2)))) + 0.35 * smoothstep(0.72, 0.9, r.x);
    float dim = smoothstep(0.5, -0.5, r.y);
    c *= mix(float3(1.15), float3(0.80, 0.76, 0.52), dim);
    window += 0.9 * dim * pow(max(dot(n, normalize(float3(-0.5, 0.1, 0.8))), 0.0), 12.0);
    gloss = float3(1.0, 0.84, 0.52) * (0.5 * window + 0.8 * pow(max(dot(n, h), 0.0), 60.0)) * (0.4 + 0.6 * sun);
  } else if (disc(p) < 0.002) {
    float r = length(p.xz);
    float2 way = p.xz / max(r, 0.001);
    c = float3(0.135, 0.125, 0.20);
    if (r < 0.118) c = float3(0.50, 0.66, 0.42) * (0.97 + 0.06 * noise(p * 300.0));
    else if (n.y > 0.8) {
      // A groove shines where it lies across the light.
      float track = (r - ${RECORD.inner.toFixed(4)}) / ${((RECORD.outer - RECORD.inner) / 8).toFixed(5)};
      float gap = smoothstep(0.06, 0.02, abs(fract(track + 0.5) - 0.5)) * step(-0.2, track) * step(track, 8.2);
      float fine = noise(float3(r * 420.0, 1.0, 1.0)) - 0.5;
      float turn = dot(way, normalize(float2(l.x + EYE.x, l.z + EYE.z + 0.25)));
      float fan = pow(abs(turn), 14.0) + 0.5 * pow(abs(dot(way, normalize(float2(0.93, -0.36)))), 40.0);
      c *= 1.0 + 0.5 * fine * step(0.13, r);
      c += float3(0.42, 0.40, 0.56) * fan * (0.55 + 0.45 * fine) * (1.0 - 0.65 * gap) * (0.6 + 0.4 * sun);
      c *= 1.0 - 0.3 * gap;
      c += float3(0.05, 0.045, 0.08) * smoothstep(0.1, 0.0, abs(fract(track + 0.47) - 0.5)) * step(0.14, r);
      if (r < 0.13) c = float3(0.07, 0.065, 0.11);
    } else c = float3(0.19, 0.16, 0.30);
    gloss = float3(0.8, 0.8, 1.0) * 0.5 * pow(max(dot(n, h), 0.0), 70.0) * sun * step(n.y, 0.985);
  } else {
    float dark = timber(p);
    c = mix(float3(0.59, 0.37, 0.245), float3(0.37, 0.205, 0.13), saturate(dark));
    gloss = float3(1.0, 0.86, 0.72) * 0.3 * pow(max(dot(n, h), 0.0), 26.0) * sun;
    gloss += float3(0.5, 0.42, 0.6) * 0.10 * pow(1.0 - max(dot(n, EYE), 0.0), 3.0);
  }
  float3 lit = c * (ao * (float3(0.30, 0.28, 0.40) * sky + float3(0.17, 0.12, 0.17)) + float3(1.08, 0.98, 0.88) * sun) + gloss * ao;
  lit = pow(saturate(lit), float3(0.88));
  return half4(half3(lit), 1.0);
}

half4 main(float2 pixel) {
  return colour(corner + pixel / scale);
}
`);

/** A petal from its root (below) to its tip, soft as clay. The light stays at the upper left, however the petal is turned. */
export const PETAL = compile(`${NOISE}
uniform float2 size;      // of its column, in pixels
uniform float turn;       // clockwise from upright

float egg(float2 p) { // 0 in the middle, 1 at the edge
  float y = p.y - 0.57;
  float x = p.x / (0.335 * (1.0 - 0.16 * y));
  return x * x + y * y / (y > 0.0 ? 0.1849 : 0.3249);
}

float height(float2 p) {
  float s = egg(p);
  float body = 0.17 * sqrt(max(1.0 - s * s, 0.0));
  float crease = 0.014 * exp(-p.x * p.x / 0.0012) * smoothstep(0.85, 0.1, p.y);
  float veins = 0.0022 * sin(abs(p.x) * 70.0 - p.y * 16.0) * smoothstep(0.02, 0.1, abs(p.x)) * (1.0 - s);
  return body - crease - 0.10 * p.y * p.y + veins;
}

half4 main(float2 pixel) {
  float2 p = float2(pixel.x - 0.5 * size.x, size.y - pixel.y) / (0.96 * size.y);
  float s = egg(p);
  float cover = smoothstep(1.0, 1.0 - 5.0 / size.y, s);
  if (cover <= 0.0) return half4(0.0);
  float e = 0.004;
  float2 slope = float2(height(p + float2(e, 0)) - height(p - float2(e, 0)), height(p + float2(0, e)) - height(p - float2(0, e))) / (2.0 * e);
  float3 n = normalize(float3(-clamp(slope, -2.2, 2.2), 1.0));
  n.xy = float2(n.x * cos(turn) + n.y * sin(turn), n.y * cos(turn) - n.x * sin(turn)); // up is positive
  float3 l = normalize(float3(-0.5, 0.62, 0.72));
  float lit = dot(n, l);
  float3 c = mix(float3(0.80, 0.33, 0.60), float3(0.985, 0.56, 0.79), smoothstep(0.08, 0.62, p.y));
  c = mix(c, float3(1.0, 0.70, 0.86), 0.35 * smoothstep(0.6, 1.0, p.y));
  float3 shadow = float3(0.66, 0.40, 0.72);
  c *= mix(shadow, float3(1.03), smoothstep(-0.25, 0.85, lit));
  c += float3(1.0, 0.9, 0.95) * 0.14 * pow(saturate(dot(n, normalize(l + float3(0, 0, 1)))), 24.0);
  c += float3(0.35, 0.08, 0.18) * 0.35 * smoothstep(0.75, 1.0, s) * saturate(0.4 - lit);
  return half4(half3(saturate(c) * cover), half(cover));
}
`);
