import { LIGHT, ROUND_BOX } from '../../shared/solids/light';
import { EYE } from './places';

const VIEW = `
uniform float2 middle;
uniform float size;      // points from its middle to a side
uniform float3 ways[3];
uniform float pixel;
uniform float3 colours[3]; // its body, what one presses, and plates
`;

/**
 * The block with all that is on its sides. Each side is there in three kinds. Places on a side are u and v, from -1 to 1, and
 * its height above the side.
 */
export const BLOCK = `
${VIEW}
uniform float kinds[6];    // of buttons, dial, stick, switch, wheels and hollow
uniform float pierced;     // whether buttons go right through
uniform float4 polish;     // where hands have been most, and how much
uniform float out_;        // how far all that stands on its sides has come out
uniform float presses[5];
uniform float dial;
uniform float2 stick;
uniform float stands;      // the stick sinks in where the block would stand on it
uniform float flips;       // from -1 to 1
uniform float2 wheels;
uniform float hollow;      // how deep a thumb lies in it
uniform float4 warm;       // what has just answered, and how much
uniform float3 inner;      // the colour of its inside
uniform float seams[6];    // how far that shows in the seam around each side
${LIGHT}
${ROUND_BOX}

float flatBox(float2 q, float h, float2 wide, float high, float round) {
  float3 d = float3(abs(q) - wide, abs(h) - high) + round;
  return length(max(d, 0.0)) + min(max(d.x, max(d.y, d.z)), 0.0) - round;
}

float disc(float r, float h, float wide, float high, float round) {
  float2 d = float2(r - wide, abs(h) - high) + round;
  return length(max(d, 0.0)) + min(max(d.x, d.y), 0.0) - round;
}

// Five that are pressed: as on a die, as a cross of squares, as a flower.
float2 buttons(float2 q, float h, float back) {
  float kind = kinds[0];
  float2 c = float2(0.0);
  float deep = presses[4];
  if (kind < 0.5) {
    if (max(abs(q.x), abs(q.y)) > 0.235) {
      c = sign(q) * 0.47;
      deep = q.y < 0.0 ? (q.x < 0.0 ? presses[0] : presses[1]) : (q.x < 0.0 ? presses[2] : presses[3]);
    }
  } else if (kind < 1.5) {
    if (max(abs(q.x), abs(q.y)) > 0.24) {
      bool aside = abs(q.x) > abs(q.y);
      c = aside ? float2(sign(q.x) * 0.5, 0.0) : float2(0.0, sign(q.y) * 0.5);
      deep = aside ? (q.x < 0.0 ? presses[0] : presses[1]) : (q.y < 0.0 ? presses[2] : presses[3]);
    }
  } else {
    float turn = floor((atan(q.y, q.x) + 3.14159) / 1.25664);
    float at = (turn + 0.5) * 1.25664 - 3.14159;
    c = 0.46 * float2(cos(at), sin(at));
    deep = turn < 0.5 ? presses[0] : turn < 1.5 ? presses[1] : turn < 2.5 ? presses[2] : turn < 3.5 ? presses[3] : presses[4];
  }
  if (back > 0.5) deep = 1.0 - deep;
  float high = (0.13 - 0.105 * deep) * out_ - 0.02;
  float2 p = q - c;
  float dome = 0.6 * dot(p, p);
  float d = kind > 0.5 && kind < 1.5 ? flatBox(p, h + 0.5 * dome, float2(0.19), high, 0.05) : disc(length(p), h + dome, 0.185, high, 0.055);
  return float2(d, 1.0);
}

// A disc with a knob, a knob with waves, a valve with four arms.
float2 dialOn(float2 q, float h) {
  float kind = kinds[1];
  float r = length(q);
  float turn = atan(q.y, q.x) - dial;
  float wide = kind < 0.5 ? 0.62 : kind < 1.5 ? 0.5 + 0.045 * cos(9.0 * turn) : 0.44 + 0.15 * cos(4.0 * turn);
  float high = (kind < 0.5 ? 0.09 : 0.2) * out_;
  float d = 0.85 * disc(r, h, wide, high, 0.05);
  float2 at = (kind < 0.5 ? 0.42 : 0.3) * float2(cos(dial), sin(dial));
  float knob = length(float3(q - at, h - high)) - 0.095 * out_;
  return knob < d ? float2(knob, 3.0) : float2(d, 2.0);
}

// It rocks, it slides, it is a lever.
float2 switchOn(float2 q, float h) {
  float kind = kinds[3];
  float plate = flatBox(q, h, float2(0.36, 0.6), 0.035 * out_, 0.03);
  float d;
  if (kind > 0.5 && kind < 1.5) {
    d = flatBox(q - float2(0.0, 0.3 * flips), h - 0.06 * out_ + 0.35 * (q.y - 0.3 * flips) * (q.y - 0.3 * flips), float2(0.22, 0.2), 0.14 * out_, 0.06);
  } else {
    float2 t = float2(sin(0.24 * flips), cos(0.24 * flips));
    float v = q.y * t.y + (h - 0.02) * t.x;
    float up = (h - 0.02) * t.y - q.y * t.x;
    d = flatBox(float2(q.x, v), up + 0.28 * v * v - 0.04, float2(0.25, 0.48), 0.11 * out_, 0.07);
  }
  return d < plate ? float2(d, 1.0) : float2(plate, 2.0);
}

// Two wheels, one broad one, three thin ones: they lie half in the side.
float2 wheelsOn(float2 q, float h) {
  float kind = kinds[4];
  float at = kind < 0.5 ? sign(q.x) * 0.31 : kind < 1.5 ? 0.0 : clamp(floor(q.x / 0.36 + 0.5), -1.0, 1.0) * 0.36;
  float wide = kind < 0.5 ? 0.2 : kind < 1.5 ? 0.46 : 0.13;
  float turned = at > 0.01 ? wheels.y : wheels.x;
  float2 p = float2(q.y, h + 0.2);
  float ridge = 0.018 * cos(16.0 * (atan(p.y, p.x) - turned));
  float d = 0.8 * disc(length(p), q.x - at, (0.2 + 0.24 * out_) + ridge, wide, 0.06);
  float plate = flatBox(q, h, float2(0.64, 0.56), 0.03 * out_, 0.025);
  return d < plate ? float2(d, at > 0.01 ? 1.0 : 3.0) : float2(plate, 2.0);
}

float2 stickOn(float3 p) {
  float kind = kinds[2];
  float h = -p.y - 1.0;
  float2 q = p.xz;
  float3 tip = float3(0.42 * stick, 0.43 * (1.0 - 0.35 * dot(stick, stick)) * out_ * stands);
  float3 at = float3(q, h);
  float along = clamp(dot(at, tip) / max(dot(tip, tip), 0.001), 0.0, 1.0);
  float stalk = length(at - tip * along) - 0.085 * out_ * stands;
  float3 n = normalize(tip + float3(0.0, 0.0, 0.02));
  float3 to = at - tip;
  float up = dot(to, n);
  float aside = length(to - n * up);
  float head = kind < 0.5 ? 0.8 * disc(aside, up + 0.8 * aside * aside, 0.29, 0.1, 0.095) : kind < 1.5 ? length(to) - 0.2 : 0.8 * disc(aside, up - 0.5 * aside * aside, 0.3, 0.06, 0.055);
  head += 0.45 * (1.0 - out_ * stands);
  float plate = disc(length(q), h, 0.56, 0.045 * out_ * stands, 0.04);
  float d = min(head, min(stalk, plate));
  return float2(d, d == head ? 1.0 : d == stalk ? 3.0 : 2.0);
}

float2 shape(float3 p) {
  float body = roundBox(p, float3(1.0), 0.22);
  float2 best = float2(body, 0.0);
  // far from all that stands out there is no need to know what it is
  float far = length(p - float3(0.0, -1.2, 0.0)) - 0.8;
  if (body > 0.6 && far > 0.1) return float2(min(body - 0.3, far), 0.0);
  float3 a = abs(p);
  float2 on = float2(9.0, 0.0);
  if (a.z >= max(a.x, a.y)) on = p.z > 0.0 ? buttons(p.xy, a.z - 1.0, 0.0) : pierced > 0.5 ? buttons(p.xy, a.z - 1.0, 1.0) : wheelsOn(p.xy, a.z - 1.0);
  else if (a.x >= a.y) on = p.x > 0.0 ? dialOn(p.zy, a.x - 1.0) : switchOn(p.zy, a.x - 1.0);
  else if (p.y > 0.0) {
    // for the thumb: a hollow, a dome that gives way, a groove that goes round
    float2 q = p.xz;
    float r = length(q / float2(0.72, 0.56));
    float deep = kinds[5] < 0.5 ? 0.2 * (1.0 - smoothstep(0.0, 1.05, r)) : kinds[5] < 1.5 ? -0.2 * (1.0 - smoothstep(0.0, 1.05, r)) * (1.0 - 1.3 * hollow) : 0.12 * (1.0 - smoothstep(0.0, 0.3, abs(r - 0.72)));
    best.x = 0.8 * (body + (deep + (kinds[5] < 0.5 ? 0.05 * hollow * (1.0 - smoothstep(0.0, 0.6, r)) : 0.0)) * out_ * (1.0 - smoothstep(0.0, 0.3, abs(a.y - 1.0))));
    if (r < 1.0) best.y = kinds[5] > 0.5 && kinds[5] < 1.5 ? 1.0 : r < 0.98 ? 4.0 : 0.0;
  }
  if (on.x < best.x) best = on;
  if (p.y < -0.5) {
    float2 top = stickOn(p);
    if (top.x < best.x) best = top;
  }
  return best;
}

half4 main(float2 at) {
  float2 s = (at - middle) / size;
  float3 eye = float3(0.0, 0.0, ${EYE.toFixed(1)});
  float3 ray = normalize(float3(s, -eye.z));
  float3 o = float3(dot(ways[0], eye), dot(ways[1], eye), dot(ways[2], eye));
  float3 d = float3(dot(ways[0], ray), dot(ways[1], ray), dot(ways[2], ray));
  float2 reach = through(o - float3(0.0, -0.29, 0.0), d, float3(1.24, 1.52, 1.24));
  if (reach.x > reach.y) return half4(0.0);
  float t = reach.x;
  float best = 9.0;
  float bestAt = t;
  for (int step = 0; step < 64; step++) {
    float near = shape(o + d * t).x;
    if (near < best) { best = near; bestAt = t; }
    if (near < 0.0015 || t > reach.y) break;
    t += 0.92 * near;
  }
  float cover = best < 0.004 ? 1.0 : clamp(1.0 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 p = o + d * bestAt;
  float matter = shape(p).y;
  float2 e = float2(0.006, -0.006);
  float3 n3 = normalize(e.xyy * shape(p + e.xyy).x + e.yyx * shape(p + e.yyx).x + e.yxy * shape(p + e.yxy).x + e.xxx * shape(p + e.xxx).x);
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);

  float open = clamp(0.35 + 0.65 * shape(p + 0.07 * n3).x / 0.07, 0.0, 1.0) * clamp(0.6 + 0.4 * shape(p + 0.2 * n3).x / 0.2, 0.0, 1.0);
  float3 sunny = float3(dot(ways[0], SUN), dot(ways[1], SUN), dot(ways[2], SUN));
  float sun = 1.0;
  float way = 0.05;
  for (int step = 0; step < 8; step++) {
    float near = shape(p + 0.03 * n3 + sunny * way).x;
    sun = min(sun, 0.4 + 6.0 * near / way);
    way += clamp(near, 0.05, 0.3);
    if (sun < 0.02 || way > 1.3) break;
  }
  sun = smoothstep(0.0, 1.0, clamp(sun, 0.0, 1.0));

  float3 colour = matter < 0.5 ? colours[0] : matter < 1.5 ? colours[1] : matter < 2.5 ? colours[2] : matter < 3.5 ? float3(0.97, 0.98, 0.96) : mix(colours[0], colours[2], 0.36);
  if (matter < 0.5) {
    float3 a = abs(p);
    float shows = a.z >= max(a.x, a.y) ? (p.z > 0.0 ? seams[0] : seams[4]) : a.x >= a.y ? (p.x > 0.0 ? seams[1] : seams[3]) : (p.y < 0.0 ? seams[2] : seams[5]);
    float2 q = a.z >= max(a.x, a.y) ? a.xy : a.x >= a.y ? a.zy : a.xz;
    float seam = abs(length(max(q - 0.6, 0.0)) - 0.23);
    colour = mix(colour, inner, 0.92 * shows * (1.0 - smoothstep(0.032, 0.05, seam)));
  }
  // notches around the dial
  if (matter < 0.5 && p.x > 0.9) {
    float turn = atan(p.y, p.z) / 0.5236;
    float mark = (1.0 - smoothstep(0.03, 0.05, length(float2((fract(turn) - 0.5) * 0.37, length(p.zy) - 0.76))));
    colour = mix(colour, colours[2], 0.75 * mark * out_);
  }
  float3 seen = glazed(colour, n, ray, 1.0, open, sun);
  // coloured clay glows a little in its own shade
  seen += 0.16 * colour * (1.0 - sun * max(dot(n, SUN), 0.0)) * open;
  seen += polish.w * (1.0 - smoothstep(0.1, 0.95, length(p - polish.xyz))) * (0.1 + 0.5 * pow(max(n.z, 0.0), 6.0)) * (1.0 - seen);
  float glow = warm.w * (1.0 - smoothstep(0.05, 0.72, length(p - warm.xyz)));
  seen += glow * float3(0.5, 0.3, 0.04) * (1.1 - seen);
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;

/** One of the six pieces into which the block opens: a side with the half of its edges, another colour inside. */
export const PETAL = `
${VIEW}
uniform float3 from;      // where its block has its middle
uniform float3 inner;     // the colour of the next one
uniform float petal;      // how round its free end is; below 0 it is the bottom, with the heart of the flower
${LIGHT}
${ROUND_BOX}

float piece(float3 p) {
  float d = max(roundBox(p, float3(1.0), 0.22), 0.8 - p.z);
  float round = 0.02 + 0.98 * max(petal, 0.0);
  float2 corner = max(float2(abs(p.x), -p.y) - 1.0 + round, 0.0);
  float leaf = max(length(corner) - round, 0.7 * (max(abs(p.x), abs(p.y)) - p.z) + 0.02);
  return 0.95 * max(d + 0.012, leaf) - 0.012;
}

half4 main(float2 at) {
  float2 s = (at - middle) / size;
  float3 eye = float3(0.0, 0.0, ${EYE.toFixed(1)});
  float3 ray = normalize(float3(s, -eye.z));
  float3 e0 = eye - from;
  float3 o = float3(dot(ways[0], e0), dot(ways[1], e0), dot(ways[2], e0));
  float3 d = float3(dot(ways[0], ray), dot(ways[1], ray), dot(ways[2], ray));
  float2 reach = through(o - float3(0.0, 0.0, 0.9), d, float3(1.01, 1.01, 0.11));
  if (reach.x > reach.y) return half4(0.0);
  float t = reach.x;
  float best = 9.0;
  float bestAt = t;
  for (int step = 0; step < 22; step++) {
    float near = piece(o + d * t);
    if (near < best) { best = near; bestAt = t; }
    if (near < 0.0015 || t > reach.y + 0.02) break;
    t += near;
  }
  float cover = best < 0.004 ? 1.0 : clamp(1.0 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 p = o + d * bestAt;
  float2 e = float2(0.006, -0.006);
  float3 n3 = normalize(e.xyy * piece(p + e.xyy) + e.yyx * piece(p + e.yyx) + e.yxy * piece(p + e.yxy) + e.xxx * piece(p + e.xxx));
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);
  float inside = (1.0 - smoothstep(0.81, 0.83, p.z));
  float3 colour = mix(colours[0], inner, inside);
  // it is a little deeper where it grows, and has a heart of many dots
  float grows = petal < 0.0 ? length(p.xy) : 1.9 - p.y;
  colour *= 1.0 - 0.2 * inside * (1.0 - smoothstep(0.5, 1.9, grows));
  float2 dot_ = fract(p.xy * 9.0 + 0.5 * floor(p.yx * 9.0)) - 0.5;
  float heart = (1.0 - smoothstep(-0.02, 0.02, length(p.xy) - 0.46 * max(-petal, 0.0)));
  colour = mix(colour, float3(0.98, 0.77, 0.36) * (0.7 + 0.32 * (1.0 - smoothstep(0.2, 0.42, length(dot_)))), inside * heart);
  float3 seen = glazed(colour, n, ray, 1.0, 1.0, 1.0);
  seen += 0.16 * colour * (1.0 - max(dot(n, SUN), 0.0));
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;
