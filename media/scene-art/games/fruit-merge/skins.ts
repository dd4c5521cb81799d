import { compile } from '@/kit/canvas/shader';
import { CLOUD } from '../../cloudShader';

/** The skin of a fruit without light, so that it can turn under a light that stays. Grooves are dark from every side. */
export const SKIN = compile(`${CLOUD}
uniform float size;     // of the picture, in pixels
uniform float room;     // half of the picture, in radii
uniform float kind;
uniform float tilt;     // how far the stalk leans towards us

const float PI = 3.14159265;

float ribs(float lon, float count) { return abs(sin(0.5 * count * lon)); }

// Nearest and second nearest of a scatter of points on the skin.
float2 cells(float3 p) {
  float3 i = floor(p);
  float near = 9.0;
  float next = 9.0;
  for (int a = -1; a <= 1; a++) for (int b = -1; b <= 1; b++) for (int c = -1; c <= 1; c++) {
    float3 at = i + float3(float(a), float(b), float(c));
    float3 way = at + float3(hash(at), hash(at + 17.3), hash(at + 41.9)) - p;
    float far = dot(way, way);
    if (far < near) { next = near; near = far; } else if (far < next) next = far;
  }
  return sqrt(float2(near, next));
}

// A fruit's own coordinates: across, towards us, along the stalk.
float3 own(float3 n) {
  float3 stalk = float3(0.0, -cos(tilt), sin(tilt));
  return float3(n.x, dot(n, float3(0.0, sin(tilt), cos(tilt))), dot(n, stalk));
}

// How far the outline is drawn in at a place of the skin.
float dent(float3 q) {
  float lon = atan(q.y, q.x);
  float belt = sqrt(max(1.0 - q.z * q.z, 0.0));
  if (kind == 2.0) return 0.012 * noise(q * 1.6);
  if (kind == 3.0) return 0.02 * smoothstep(0.55, 1.0, q.z);
  if (kind == 4.0) return 0.026 * noise(q * 1.9 + 3.0);
  if (kind == 6.0) return 0.014 * pow(1.0 - ribs(lon, 10.0), 3.0) * belt;
  if (kind == 7.0) return 0.026 * pow(1.0 - ribs(lon, 11.0), 2.0) * belt;
  return 0.0;
}

half4 main(float2 pixel) {
  float2 p = (pixel / size - 0.5) * 2.0 * room;
  float far = length(p);
  float2 way = far > 0.0 ? p / far : float2(0.0, 1.0);
  float edge = 1.0 - dent(own(float3(way, 0.0)));
  float soft = 2.0 * room / size;
  float cover = smoothstep(edge, edge - 1.6 * soft, far);
  if (cover <= 0.0) return half4(0.0);
  p = p / edge;
  float3 n = float3(p, sqrt(max(1.0 - dot(p, p), 0.0)));
  float3 q = own(n);
  float lon = atan(q.y, q.x);
  float belt = sqrt(max(1.0 - q.z * q.z, 0.0));
  float seam = abs(lon - 0.42 * PI) * belt;      // one line from the stalk down the front
  float dimple = smoothstep(0.30, 0.02, belt) * step(0.0, q.z);
  float3 c;

  if (kind == 0.0) {          // currant: light shines through it, onto seeds and pale veins
    float vein = pow(1.0 - ribs(lon + 0.1 * noise(q * 3.0), 9.0), 5.0) * smoothstep(0.0, 0.4, belt);
    c = mix(float3(0.80, 0.05, 0.09), float3(0.98, 0.24, 0.17), 0.75 * smoothstep(-0.3, 0.9, p.x * 0.4 + p.y * 0.75 + 0.25));
    float seeds = smoothstep(0.30, 0.16, length((p - float2(0.10, 0.22)) * float2(1.5, 1.0))) + smoothstep(0.26, 0.14, length((p - float2(-0.32, 0.10)) * float2(1.4, 1.0)));
    c = mix(c, float3(0.62, 0.10, 0.07), 0.5 * seeds);
    c = mix(c, float3(1.0, 0.66, 0.52), 0.42 * vein);
  } else if (kind == 1.0) {   // cherry: nearly black where it is ripest
    c = mix(float3(0.33, 0.01, 0.06), float3(0.56, 0.03, 0.10), smoothstep(0.3, 0.7, cloud(q * 1.5 + 4.0)));
    c = mix(c, float3(0.80, 0.22, 0.2), 0.22 * smoothstep(0.72, 0.8, noise(q * 17.0)));
    c *= 1.0 - 0.22 * smoothstep(0.05, 0.0, seam);
  } else if (kind == 2.0) {   // plum: a breath of wax, rubbed off here and there
    c = mix(float3(0.30, 0.10, 0.42), float3(0.50, 0.17, 0.42), smoothstep(0.35, 0.7, cloud(q * 1.2 + 1.0)));
    float wax = smoothstep(0.34, 0.66, cloud(q * float3(2.4, 2.4, 1.5) + 7.0)) * (0.72 + 0.28 * noise(q * 24.0));
    c = mix(c, float3(0.60, 0.56, 0.80), 0.58 * wax);
    c = mix(c, float3(0.72, 0.55, 0.52), 0.5 * smoothstep(0.80, 0.86, noise(q * 15.0 + 2.0)));
    c *= 1.0 - 0.42 * smoothstep(0.085, 0.0, seam) * smoothstep(-0.95, -0.3, q.z);
  } else if (kind == 3.0) {   // peach: velvet, red where the sun was
    float sun = smoothstep(0.42, 0.86, cloud(q * 1.25 + float3(2.0, 0.3, 5.0)) + 0.22 * q.x + 0.08 * noise(q * float3(9.0, 9.0, 2.0)));
    c = mix(float3(1.0, 0.74, 0.47), float3(0.94, 0.37, 0.29), sun);
    c *= 0.965 + 0.07 * noise(q * 46.0);
    c *= 1.0 - float3(0.16, 0.38, 0.36) * smoothstep(0.13, 0.0, seam) * smoothstep(-0.98, -0.2, q.z);
    c += 0.05 * smoothstep(0.08, 0.17, seam) * smoothstep(0.30, 0.17, seam);
  } else if (kind == 4.0) {   // quince: yellow, knobbly, with grey down that comes off at a touch
    float knob = noise(q * 1.9 + 3.0);
    c = mix(float3(1.0, 0.88, 0.30), float3(0.96, 0.76, 0.16), smoothstep(0.25, 0.85, knob));
    c = mix(c, float3(0.78, 0.80, 0.28), 0.5 * smoothstep(0.4, 1.0, q.z));
    float down = smoothstep(0.46, 0.66, cloud(q * 2.3 + 8.0) + 0.26 * smoothstep(0.3, 0.95, q.z)) * (0.55 + 0.45 * noise(q * float3(34.0, 34.0, 12.0)));
    c = mix(c, float3(0.98, 0.89, 0.62), 0.34 * down);
    c = mix(c, float3(0.62, 0.44, 0.18), 0.5 * smoothstep(0.30, 0.06, cells(q * 4.6 + 2.0).x * 2.6));
  } else if (kind == 5.0) {   // grapefruit: pores all over, a blush on one cheek
    c = mix(float3(1.0, 0.73, 0.27), float3(0.97, 0.47, 0.33), smoothstep(0.36, 0.68, cloud(q * 1.1 + 6.0)));
    float pore = cells(q * 11.0).x;
    c *= 1.0 - float3(0.14, 0.24, 0.26) * smoothstep(0.34, 0.08, pore);
    c += 0.06 * smoothstep(0.3, 0.5, pore) * smoothstep(0.7, 0.5, pore);
  } else if (kind == 6.0) {   // melon: a cork net over green
    float groove = pow(1.0 - ribs(lon, 10.0), 4.0) * smoothstep(0.1, 0.5, belt);
    float2 cell = cells(q * float3(8.0, 8.0, 6.2) + 0.5 * noise(q * 5.0));
    float net = smoothstep(0.16, 0.04, cell.y - cell.x) * (1.0 - 0.85 * groove);
    c = mix(float3(0.50, 0.63, 0.33), float3(0.72, 0.72, 0.40), cloud(q * 1.6));
    c = mix(c, float3(0.27, 0.43, 0.23), 0.75 * groove);
    c = mix(c, float3(0.93, 0.88, 0.69), 0.82 * net);
  } else {                    // pumpkin: deep ribs
    float rib = ribs(lon + 0.05 * sin(3.0 * lon), 11.0);
    float groove = pow(1.0 - rib, 1.7) * smoothstep(0.0, 0.35, belt);
    c = mix(float3(0.98, 0.55, 0.13), float3(0.90, 0.40, 0.10), cloud(q * float3(2.0, 2.0, 1.0)));
    c = mix(c, float3(1.0, 0.69, 0.30), 0.30 * smoothstep(0.6, 1.0, rib));
    c *= 1.0 - float3(0.38, 0.60, 0.62) * groove;
    c = mix(c, float3(1.0, 0.80, 0.50), 0.26 * smoothstep(0.62, 0.95, noise(q * float3(26.0, 26.0, 7.0))));
  }
  c *= 1.0 - 0.5 * dimple * (kind == 5.0 ? 0.5 : 1.0);
  return half4(half3(saturate(c) * cover), half(cover));
}
`);

/** The light on a fruit, from the upper left: a film that is laid over the turned skin and never turns itself. */
export const LIGHT = compile(`
uniform float size;
uniform float room;
uniform float3 deep;    // colour of the shaded side
uniform float gloss;    // 0 velvet, 1 wet
uniform float down;     // fine hairs that catch the light at the edge
uniform float glow;     // light that comes out again on the far side

half4 main(float2 pixel) {
  float2 p = (pixel / size - 0.5) * 2.0 * room;
  float far = length(p);
  float soft = 2.0 * room / size;
  float cover = smoothstep(1.0 + 1.2 * soft, 1.0 - 0.4 * soft, far);     // a hair wider than the skin: no bright seam is left
  if (cover <= 0.0) return half4(0.0);
  float3 n = float3(p / max(far, 1.0), sqrt(max(1.0 - far * far, 0.0)));
  float lit = dot(n, float3(-0.46, -0.62, 0.64));

  float shade = 0.90 * smoothstep(0.80, -0.46, lit) + 0.14 * smoothstep(0.5, 0.0, n.z);
  float back = smoothstep(0.35, 1.0, dot(n, normalize(float3(0.42, 0.86, 0.10))));      // from the table
  shade *= 1.0 - (0.20 + 0.50 * glow) * back;
  float3 c = deep * shade;
  float a = shade;

  float3 warm = float3(1.0, 0.78, 0.58);
  float rise = (0.09 + 0.30 * glow) * back * smoothstep(0.0, 0.45, n.z);
  c = c * (1.0 - rise) + warm * rise; a = a + rise * (1.0 - a);

  float fuzz = down * pow(1.0 - n.z, 2.4) * smoothstep(1.0 + soft, 1.0 - 2.0 * soft, far) * (0.35 + 0.65 * smoothstep(-0.6, 0.7, lit));
  c = c * (1.0 - fuzz) + float3(1.0, 0.90, 0.80) * fuzz; a = a + fuzz * (1.0 - a);

  // A broad sheen, and on wet skins the window itself, bent by the fruit.
  float sheen = mix(0.20, 0.30, gloss) * pow(saturate(lit), mix(4.0, 9.0, gloss));
  float3 r = float3(2.0 * n.z * n.xy, 2.0 * n.z * n.z - 1.0);
  float3 w = normalize(float3(-0.58, -0.66, 0.48));
  float3 wx = normalize(cross(float3(0.0, 1.0, 0.12), w));
  float3 wy = cross(w, wx);
  float2 u = float2(dot(r, wx), dot(r, wy)) / max(dot(r, w), 0.05);
  float blur = mix(0.34, 0.05, gloss) + 3.0 * soft;
  float2 box = abs(u) - float2(0.30, 0.36);
  float pane = smoothstep(blur, -blur, length(max(box, 0.0)) + min(max(box.x, box.y), 0.0)) * step(0.05, dot(r, w));
  pane *= 1.0 - 0.45 * gloss * smoothstep(0.05 + 2.0 * soft, 0.02, min(abs(u.x), abs(u.y)));
  float shine = saturate(sheen + pane * mix(0.10, 0.80, gloss * gloss));
  c = c * (1.0 - shine) + float3(1.0, 0.97, 0.93) * shine; a = a + shine * (1.0 - a);
  return half4(half3(c * cover), half(a * cover));
}
`);
