import { FLAT, GRID, KNOBS, PLATE, SCREEN, UPRIGHT } from '@/engine/games/tone-matrix/layout';
import { compile } from '@/kit/canvas/shader';

const n = (value: number) => value.toFixed(5);

const SHAPES = `
uniform float2 corner;    // the upper left of the picture, in widths
uniform float scale;      // pixels a width
uniform float night;
uniform float down;       // whether the square in the middle is pressed
uniform float3 lamp;      // its colour, or black

const float3 EYE = float3(0.0, ${n(FLAT)}, ${n(UPRIGHT)});
const float PITCH = ${n(GRID.pitch)};

float rounded(float side, float up, float r) {
  float2 q = float2(side, up) + r;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
}

float slab(float2 at, float2 reach, float round) {
  float2 q = abs(at) - reach + round;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - round;
}

// Places of the layout are those on the glass; what lies is longer.
float2 lying(float x, float y) { return float2(x, y / ${n(FLAT)}); }`;

const PLATE_ONLY = `
float plate(float3 p) {
  float2 half_ = lying(0.5, ${n(PLATE.height / 2)});
  float side = slab(p.xz - half_, half_, ${n(PLATE.corner)});
  return rounded(side, abs(p.y + 0.035) - 0.035, 0.022);
}

float thing(float3 p) {
  float2 half_ = lying(${n(SCREEN.width / 2)}, ${n(SCREEN.height / 2)});
  float side = slab(p.xz - lying(${n(SCREEN.x)}, ${n(SCREEN.y)}) - half_, half_, 0.026);
  return rounded(side, abs(p.y) - 0.009, 0.005);
}

half3 paintThing(float3 p, float3 nn, float sun, float air, float shine, float rim, float spark) {
  float3 c = mix(float3(0.105, 0.100, 0.165), float3(0.055, 0.052, 0.110), night) * (0.75 + 0.35 * sun);
  float2 q = (p.xz - lying(${n(SCREEN.x)}, ${n(SCREEN.y)})) / lying(${n(SCREEN.width)}, ${n(SCREEN.height)});
  c += float3(0.30, 0.32, 0.46) * 0.16 * smoothstep(0.50, 0.47, q.x + 0.45 * q.y) * (1.0 - 0.85 * q.y) * mix(1.0, 0.5, night);
  return half3(c + float3(0.6, 0.6, 0.9) * (0.5 * rim + 0.35 * pow(spark, 30.0)) * step(nn.y, 0.98));
}`;

/** On a ground without an end. */
const GROUND = 'float plate(float3 p) { return p.y; }';

/** One square around the origin, with those beside it. */
const SQUARES = `${GROUND}
float thing(float3 p) {
  float2 cell = floor(p.xz / lying(PITCH, PITCH) + 0.5);
  float2 at = p.xz - cell * lying(PITCH, PITCH) - float2(0.0, 0.0050);
  float high = 0.031 * (1.0 - 0.6 * down * step(length(cell), 0.1));
  // The caps are a little narrower on top, and hollow enough for a fingertip.
  float taper = 0.1 * (p.y - high);
  float side = slab(at, float2(0.0510, 0.0510 / ${n(FLAT)} - 0.0045) - taper, 0.024);
  float hollow = 0.0014 * saturate(1.0 - dot(at, at) / 0.0022);
  return rounded(side, abs(p.y - 0.5 * high + 0.01) - 0.5 * high - 0.01 + hollow, 0.0150);
}

// Small lamps that show only in the corners: a sheen along each of so many edges would look scratched.
float glints(float3 nn) {
  float3 r = reflect(-EYE, nn);
  return pow(max(dot(r, normalize(float3(-0.62, 0.52, -0.98))), 0.0), 90.0) + 0.6 * pow(max(dot(r, normalize(float3(0.80, 0.70, 0.45))), 0.0), 120.0);
}

half3 paintThing(float3 p, float3 nn, float sun, float air, float shine, float rim, float spark) {
  spark = glints(nn);
  float3 body = mix(float3(0.150, 0.118, 0.375), float3(0.092, 0.078, 0.250), night);
  float3 c = body * (0.56 + 0.70 * sun + 0.32 * nn.y) * (0.55 + 0.45 * air);
  c += float3(0.30, 0.25, 0.60) * 0.30 * saturate(nn.z) * mix(1.0, 0.5, night);
  c += float3(0.62, 0.60, 0.95) * (0.04 * shine + 0.34 * rim * air) * mix(1.0, 0.55, night);
  c += float3(0.9, 0.9, 1.0) * 0.75 * spark * mix(1.0, 0.6, night);
  if (lamp.g > 0.0 && length(floor(p.xz / lying(PITCH, PITCH) + 0.5)) < 0.1) {
    float2 q = p.xz / lying(PITCH, PITCH);
    float core = exp(-3.4 * dot(q, q));
    c = mix(lamp * lamp, lamp, 0.5 + 0.5 * core) * (0.84 + 0.16 * nn.y);
    c = mix(c, float3(1.0), 0.2 * core) + 0.5 * spark;
    c *= 0.88 + 0.12 * smoothstep(0.0, 0.02, p.y);
  }
  return half3(c);
}`;

/** Three in a row, the first at the origin. */
const TURNED = `${GROUND}
float thing(float3 p) {
  float at = clamp(floor(p.x / ${n(KNOBS.apart)} + 0.5), 0.0, 2.0);
  float r = length(p.xz - float2(at * ${n(KNOBS.apart)}, 0.0));
  float high = ${n(KNOBS.height)};
  float body = rounded(r - ${n(KNOBS.r)} + 0.06 * (p.y - high * 0.5), abs(p.y - 0.5 * high) - 0.5 * high, 0.015);
  return min(body, rounded(r - ${n(KNOBS.r + 0.004)}, abs(p.y) - 0.006, 0.003));
}

half3 paintThing(float3 p, float3 nn, float sun, float air, float shine, float rim, float spark) {
  float3 body = mix(float3(0.165, 0.130, 0.400), float3(0.100, 0.084, 0.265), night);
  float3 c = body * (0.5 + 0.75 * sun + 0.28 * nn.y) * (0.5 + 0.5 * air);
  c += float3(0.30, 0.25, 0.60) * 0.35 * saturate(nn.z) * mix(1.0, 0.5, night);
  c += float3(0.62, 0.60, 0.95) * (0.12 * shine + 0.30 * rim * air) * mix(1.0, 0.55, night);
  return half3(c + float3(0.9, 0.9, 1.0) * 0.55 * pow(spark, 50.0) * mix(1.0, 0.6, night));
}`;

/**
 * A ray for each pixel. Right is x, up is y, and z comes towards the eye. The rays start at `high`: a raster canvas goes every way to its
 * end, so each picture has only the shapes and the steps that it needs.
 */
const solid = (shapes: string, high: number, steps: number, shadows: number) =>
  compile(`${SHAPES}${shapes}
float map(float3 p) { return min(plate(p), thing(p)); }

float shade(float3 p, float3 l) {
  float lit = 1.0;
  float t = 0.004;
  for (int i = 0; i < ${shadows}; i++) {
    float d = map(p + l * t);
    lit = min(lit, 0.5 + 0.5 * d / (0.22 * t + 0.001));
    t += clamp(d, 0.005, 0.03);
  }
  lit = saturate(lit);
  return lit * lit * (3.0 - 2.0 * lit);
}

float open(float3 p, float3 nn) {
  float o = 0.0;
  float weight = 1.0;
  for (int i = 1; i < 5; i++) {
    float far = 0.005 * float(i * i);
    o += weight * max(0.0, far - map(p + nn * far)) / far;
    weight *= 0.6;
  }
  return saturate(1.0 - 0.45 * o);
}

// A wide window at the upper left and a narrow one at the right, as glossy things show them.
float windows(float3 r) {
  float2 at = r.xz / max(r.y, 0.12);
  float first = slab(at - float2(-0.75, -0.72), float2(0.36, 0.34), 0.12);
  float second = slab(at - float2(1.1, 0.35), float2(0.12, 0.5), 0.1);
  return smoothstep(0.1, -0.1, first) + 0.35 * smoothstep(0.1, -0.1, second);
}

half4 main(float2 pixel) {
  float2 at = pixel / scale + corner;
  float3 from = float3(at.x, 0.0, at.y / ${n(FLAT)}) + EYE * (${n(high)} / EYE.y);
  float t = 0.0;
  float d = 1.0;
  for (int i = 0; i < ${steps}; i++) {
    d = map(from - EYE * t);
    t += 0.9 * d;
  }
  if (d > 0.0015) return half4(0.0);
  float3 p = from - EYE * t;
  float2 e = float2(0.0006, -0.0006);
  float3 nn = normalize(e.xyy * map(p + e.xyy) + e.yyx * map(p + e.yyx) + e.yxy * map(p + e.yxy) + e.xxx * map(p + e.xxx));
  float3 l = normalize(float3(-0.5, 0.95, -0.42));
  float sun = max(dot(nn, l), 0.0) * shade(p + nn * 0.002, l);
  float air = open(p, nn);
  float3 r = reflect(-EYE, nn);
  float rim = pow(1.0 - saturate(dot(nn, EYE)), 3.0);
  float shine = windows(r);
  if (thing(p) < 0.001) return half4(saturate(paintThing(p, nn, sun, air, shine, rim, max(dot(r, l), 0.0))), 1.0);
  float3 white = mix(float3(0.900, 0.930, 0.985), float3(0.345, 0.368, 0.565), night);
  float3 dim = mix(float3(0.42, 0.45, 0.64), float3(0.46, 0.46, 0.68), night);
  float3 c = white * mix(dim, float3(1.05), saturate((0.24 + 0.80 * sun) * (0.5 + 0.5 * air)));
  c *= mix(0.78, 1.0, smoothstep(-0.4, 0.7, nn.y));
  return half4(half3(saturate(c)), 1.0);
}`);

export const SOLIDS = {
  plate: solid(PLATE_ONLY, 0.01, 13, 2),
  squares: solid(SQUARES, 0.033, 36, 12),
  knobs: solid(TURNED, 0.077, 40, 14),
};
