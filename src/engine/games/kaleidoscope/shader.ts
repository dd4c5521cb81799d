import { compile } from '@/kit/canvas/shader';
import { EYE, HALF, MARGIN, MIRRORS, POINTS, RING, SQUARE } from './looks';

const TRIANGLES = `
  if (p.x < 0) { p.x = -p.x; across.x = -across.x; times += 1; }
  if (p.y < 0) { p.y = -p.y; across.y = -across.y; times += 1; }
  mirror(p, float2(-0.8660254, 0.5));
  if (p.y < 0) { p.y = -p.y; across.y = -across.y; times += 1; }
  mirror(p, float2(-0.5, 0.8660254));
  end(p);
  mirror(p, float2(-0.5, 0.8660254));
  end(p);`;
const NEAR_TRIANGLES = `
  p -= 2 * max(0, dot(p, float2(-0.5, 0.8660254))) * float2(-0.5, 0.8660254);
  p.x = LONG - abs(LONG - p.x);`;

/** Half a square: eight-pointed stars between four-pointed ones. */
const SQUARES = `
  float2 n = floor(abs(p) / SIDE);
  float2 odd = mod(n, 2);
  times = n.x + n.y + (p.x < 0 ? 1 : 0) + (p.y < 0 ? 1 : 0);
  across.x = (p.x < 0 ? -1 : 1) * (1 - 2 * odd.x);
  p = abs(abs(p) - SIDE * (n + odd));
  if (p.y > p.x) {
    p = p.yx;
    across = across.yx;
    times += 1;
  }`;
const NEAR_SQUARES = `
  if (p.y > p.x) p = p.yx;
  p.x = SIDE - abs(SIDE - p.x);`;

/** Two mirrors alone: one large star that fills the eyepiece, and is nowhere repeated. */
const WEDGES = `
  p *= 0.92;
  float n = floor(atan(p.y, p.x) / WEDGE);
  times = abs(n);
  bool over = mod(times, 2) > 0.5;
  float by = WEDGE * (over ? n + 1 : -n);
  across = float2(cos(by), sin(by));
  p = float2(p.x * across.x + (over ? p.y : -p.y) * across.y, p.x * across.y + (over ? -p.y : p.y) * across.x);`;
const NEAR_WEDGES = `
  float2 n = float2(-sin(WEDGE), cos(WEDGE));
  p -= 2 * max(0, dot(p, n)) * n;`;

/** Which mirrors stand in the tube, one after the other. */
const MIRRORED = [
  { fold: TRIANGLES, near: NEAR_TRIANGLES },
  { fold: SQUARES, near: NEAR_SQUARES },
  { fold: WEDGES, near: NEAR_WEDGES },
];

/**
 * The face of the tube with each of its mirrors. `cell` has two halves: the colours between the mirrors, and their heights. Each place
 * is folded into the one triangle; heights are looked up at three places of the face itself, so that all of the star is lit from the upper
 * left.
 */
export const faceShaders = () =>
  MIRRORED.map(({ fold, near }) =>
    compile(`
uniform shader cell;
uniform float detail;
uniform float turn;
uniform float lit;
uniform float press;
uniform float shine;

const float LONG = ${MIRRORS.long.toFixed(1)};
const float SIDE = ${SQUARE.toFixed(1)};
const float WEDGE = ${(Math.PI / POINTS).toFixed(7)};
const float EYE = ${EYE.toFixed(1)};
const float RING = ${RING.toFixed(1)};

// how a small way on the face lies between the mirrors: its image across, and whether it is turned over
float2 across;
float times;

void mirror(inout float2 p, float2 n) {
  float over = 2 * dot(p, n);
  if (over > 0) {
    p -= over * n;
    across -= 2 * dot(across, n) * n;
    times += 1;
  }
}

void end(inout float2 p) {
  if (p.x > LONG) {
    p.x = 2 * LONG - p.x;
    across.x = -across.x;
    times += 1;
  }
}

float2 fold(float2 p) {
  across = float2(1, 0);
  times = 0;
  ${fold}
  return p;
}

// near places need only the mirrors next to them
float high(float2 p) {
  p = abs(p);
  ${near}
  return float(cell.eval(detail * (p + float2(${(HALF + MARGIN).toFixed(1)}, ${MARGIN.toFixed(1)}))).r);
}

half3 brass(float2 n) {
  float up = dot(n, float2(-0.62, -0.78));
  half3 colour = mix(half3(0.36, 0.21, 0.09), half3(0.88, 0.66, 0.32), half(smoothstep(-0.9, 0.5, up)));
  // the bright room above, and what the table throws back from below
  colour += half3(0.4, 0.4, 0.34) * half(smoothstep(0.3, 0.62, up) * smoothstep(1.0, 0.7, up));
  return colour + half3(0.1, 0.2, 0.19) * half(smoothstep(-0.5, -0.9, up));
}

half4 main(float2 p) {
  float r = length(p);
  if (r > RING + 1) return half4(0);
  float2 out_ = p / max(r, 0.001);
  float shade = 1;
  half3 colour;
  if (r < EYE) {
    // the glass is a little round, and gives way when it is pressed
    float2 q = p * (1 + 0.05 * press) * (0.94 + 0.06 * r * r / (EYE * EYE));
    float s = sin(-turn);
    float c = cos(turn);
    float2x2 back = float2x2(c, s, -s, c);
    float2 at = back * q;
    float2 f = fold(at);
    half3 ink = cell.eval(detail * (f + ${MARGIN.toFixed(1)})).rgb;
    float h = high(f);
    float2 down = mod(times, 2) > 0.5 ? float2(across.y, -across.x) : float2(-across.y, across.x);
    float2 right = 1.3 * (back[0].x * across + back[0].y * down);
    float2 low = 1.3 * (back[1].x * across + back[1].y * down);
    float2 slope = float2(high(f + right) - h, high(f + low) - h);
    float3 n = normalize(float3(-4.2 * slope, 1));
    float sun = dot(n, normalize(float3(-0.52, -0.62, 0.62)));
    // light goes into the glass at one side, and comes out at the other
    float through = 0.5 + 0.5 * dot(n.xy, float2(0.64, 0.77));
    half3 glow = ink * ink;
    colour = ink * half(0.5 + 0.62 * max(0, sun)) + glow * half(0.34 * through * h);
    colour *= half(0.6 + 0.4 * smoothstep(0.1, 0.5, h));
    colour += half3(1, 0.98, 0.92) * half(0.7 * pow(max(0, dot(n, normalize(float3(-0.3, -0.37, 0.88)))), 60) * smoothstep(0.1, 0.25, length(n.xy)) * h);
    colour *= half(1 - 0.035 * times);
    // under the rim it is darker, most of all at the upper left
    shade = 1 - 0.62 * smoothstep(EYE - 26 - 16 * dot(out_, float2(-0.62, -0.78)), EYE + 3, r);
    // the window lies on the glass
    float2 w = float2(p.x + 0.24 * p.y + 74, p.y - 0.16 * p.x + 74);
    float pane = smoothstep(27, 25, abs(abs(w.x) - 29)) * smoothstep(23, 21, abs(abs(w.y) - 25));
    colour = colour * half(shade) + half3(0.9, 1, 1) * half(0.075 * pane * lit);
  } else {
    // brass: a round rim, a groove, and a milled edge that turns with the hand
    float t = (r - EYE) / (RING - EYE);
    float bend = t < 0.56 ? (t - 0.28) / 0.28 : (t - 0.78) / 0.22;
    colour = brass(out_ * clamp(bend * (0.6 + 0.4 * bend * bend), -1, 1));
    float mill = abs(fract((atan(p.y, p.x) - turn) * 15.9154943) - 0.5);
    if (t > 0.56) colour *= half(0.62 + 0.42 * smoothstep(0.04, 0.24, mill));
    colour *= half((0.4 + 0.6 * smoothstep(0.0, 0.08, abs(t - 0.56))) * (0.5 + 0.5 * smoothstep(0.0, 0.04, t)));
    // a drop of coral enamel shows how far the tube has turned
    float2 mark = float2(sin(turn), -cos(turn)) * (EYE + 0.28 * (RING - EYE));
    float2 from = p - mark;
    float far = length(from);
    half3 enamel = half3(0.93, 0.38, 0.36) * half(0.8 + 0.05 * dot(from, float2(-0.6, -0.8))) + half(0.5 * smoothstep(2.2, 0.6, length(from + float2(1.6, 1.9))));
    colour = mix(colour * half(0.55 + 0.45 * smoothstep(4.5, 7.5, far)), enamel, half(smoothstep(5.2, 4.4, far)));
    shade = 1;
  }
  colour *= half(r < EYE ? mix(0.95, 1.0, lit) + 0.16 * shine : mix(0.7, 1.0, lit) * (1 - 0.5 * shine * smoothstep(EYE, EYE + 16, r)));
  half cover = half(clamp(RING - r + 0.5, 0, 1));
  return half4(clamp(colour, 0, 1) * cover, cover);
}`),
  );
