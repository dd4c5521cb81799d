import { LIGHT, ROUND_BOX } from '../../shared/solids/light';
import { EYE } from './places';

/**
 * The cube, seen through the window: layers of small cubes around a pale core. All layers turn around the third of its ways; which one
 * that is, the world decides, and sorts the tiles accordingly.
 */
export const CUBE = `
uniform shader tiles;
uniform float2 middle;
uniform float size;      // points from its middle to a face
uniform float3 ways[3];
uniform float2 turns[4]; // sine and cosine for each layer
uniform float count;
uniform float pixel;
uniform float signs;     // how deep the signs are that also tell the colours
uniform float pressed;   // how warm the tile under the finger is
uniform float3 finger;   // where that is, as the cube sees it
${LIGHT}
${ROUND_BOX}

const float ROUND = 0.062;
const float GAP = 0.022;
const float DEEP = 0.085; // so thick is a tile

float3 around(float3 p, float2 turn) {
  return float3(p.x * turn.y + p.y * turn.x, p.y * turn.y - p.x * turn.x, p.z);
}

float3 back(float3 p, float2 turn) {
  return float3(p.x * turn.y - p.y * turn.x, p.y * turn.y + p.x * turn.x, p.z);
}

// A ring, a bar, a cross, a dot, a square and two dots.
float signAt(float2 p, float which) {
  float2 a = abs(p);
  float r = length(p);
  float d = abs(r - 0.15) - 0.035;
  if (which > 0.5) d = max(a.x - 0.2, a.y - 0.045);
  if (which > 1.5) d = min(max(a.x - 0.19, a.y - 0.04), max(a.y - 0.19, a.x - 0.04));
  if (which > 2.5) d = r - 0.09;
  if (which > 3.5) d = max(a.x, a.y) - 0.13;
  if (which > 4.5) d = length(float2(a.x - 0.12, p.y)) - 0.065;
  return 1.0 - smoothstep(-0.014, 0.014, d);
}

half4 main(float2 at) {
  float2 p = (at - middle) / size;
  float3 ray = normalize(float3(p, -${EYE.toFixed(1)}));
  float3 from = float3(dot(ways[0], float3(0, 0, ${EYE.toFixed(1)})), dot(ways[1], float3(0, 0, ${EYE.toFixed(1)})), dot(ways[2], float3(0, 0, ${EYE.toFixed(1)})));
  float3 way = float3(dot(ways[0], ray), dot(ways[1], ray), dot(ways[2], ray));

  float pitch = 2.0 / count;
  float wide = 0.5 * pitch - GAP;
  float nearest = 99.0;
  float cover = 0.0;
  float3 hit = float3(0.0);
  float3 normal = float3(0.0);
  float2 turned = float2(0.0, 1.0);
  float core = 0.0;
  for (int i = 0; i < 4; i++) {
    if (float(i) >= count) break;
    float high = (float(i) + 0.5) * pitch - 1.0;
    float3 o = around(from, turns[i]) - float3(0.0, 0.0, high);
    float3 d = around(way, turns[i]);
    float2 reach = through(o, d, float3(1.0, 1.0, 0.5 * pitch) + 0.01);
    if (reach.x > reach.y || reach.x > nearest) continue;
    float t = reach.x;
    float best = 9.0;
    float bestAt = t;
    float inner = 0.0;
    float3 cell = float3(0.0);
    for (int step = 0; step < 14; step++) {
      float3 q = o + d * t;
      float3 c = float3((clamp(floor((q.xy + 1.0) / pitch), 0.0, count - 1.0) + 0.5) * pitch - 1.0, 0.0);
      float small = roundBox(q - c, float3(wide), ROUND);
      float heart = roundBox(q, float3(1.0 - DEEP, 1.0 - DEEP, 0.5 * pitch - 0.004), 0.03);
      if (abs(high) > 1.0 - 0.6 * pitch) heart = roundBox(q + float3(0.0, 0.0, sign(high) * 0.5 * DEEP), float3(1.0 - DEEP, 1.0 - DEEP, 0.5 * pitch - 0.5 * DEEP - 0.004), 0.03);
      float near = min(small, heart);
      if (near < best) {
        best = near;
        bestAt = t;
        inner = heart < small ? 1.0 : 0.0;
        cell = c;
      }
      if (near < 0.0012 || t > reach.y) break;
      t += near;
    }
    // a ray that just misses one layer may still meet another
    float much = best < 0.004 ? 1.0 : clamp(1.0 - best / pixel, 0.0, 1.0);
    if (much <= cover && (much < 1.0 || bestAt > nearest)) continue;
    if (much >= 1.0) nearest = bestAt;
    cover = much;
    float3 q = o + d * bestAt;
    hit = q + float3(0.0, 0.0, high);
    normal = inner > 0.5 ? roundBoxNormal(q, float3(1.0 - DEEP, 1.0 - DEEP, 0.5 * pitch), 0.02) : roundBoxNormal(q - cell, float3(wide), ROUND);
    // a tile is a little fuller in its middle
    if (inner < 0.5) normal = normalize(normal + 0.16 * (q - cell) / wide * (1.0 - abs(normal)));
    turned = turns[i];
    core = inner;
  }
  if (cover <= 0.0) return half4(0.0);

  // the face is the one that it is nearest to, and its tile the one of that small cube
  float3 far = abs(hit);
  float most = max(far.x, max(far.y, far.z));
  float depth = 1.0 - most;
  float3 cell = clamp(floor((hit + 1.0) / pitch), 0.0, count - 1.0);
  float face = 4.0;
  float2 tile = cell.xy;
  float side = hit.z;
  if (far.x >= most) { face = 0.0; tile = cell.yz; side = hit.x; }
  else if (far.y >= most) { face = 2.0; tile = cell.xz; side = hit.y; }
  if (side < 0.0) face += 1.0;
  float3 colour = tiles.eval(float2(face * count + tile.x, tile.y) + 0.5).rgb;
  if (signs > 0.0 && core < 0.5) {
    float which = tiles.eval(float2(face * count + tile.x, tile.y + count) + 0.5).r * 6.375;
    float2 spot = ((face < 1.5 ? hit.yz : face < 3.5 ? hit.xz : hit.xy) + 1.0 - (tile + 0.5) * pitch) / pitch;
    // pressed into the clay: its edges look another way
    float2 edge = float2(signAt(spot + float2(0.02, 0.0), which) - signAt(spot - float2(0.02, 0.0), which), signAt(spot + float2(0.0, 0.02), which) - signAt(spot - float2(0.0, 0.02), which));
    normal = normalize(normal + 0.4 * signs * (face < 1.5 ? float3(0.0, edge) : face < 3.5 ? float3(edge.x, 0.0, edge.y) : float3(edge, 0.0)));
    colour *= 1.0 - 0.13 * signs * signAt(spot, which);
  }
  float pale = max(core, smoothstep(DEEP - 0.012, DEEP + 0.004, depth));
  colour = mix(colour, float3(0.965, 0.935, 0.885), pale);

  float3 local = back(hit, turned);
  float3 n3 = back(normal, turned);
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);

  // other layers keep the sun away; a ray that only cuts a corner is half in the light
  float3 sunny = float3(dot(ways[0], SUN), dot(ways[1], SUN), dot(ways[2], SUN));
  float shade = 0.0;
  for (int i = 0; i < 4; i++) {
    if (float(i) >= count) break;
    float high = (float(i) + 0.5) * pitch - 1.0;
    float3 o = around(local + 0.03 * n3, turns[i]) - float3(0.0, 0.0, high);
    float2 reach = through(o, around(sunny, turns[i]), float3(0.985, 0.985, 0.5 * pitch - 0.012));
    shade = max(shade, smoothstep(0.0, 0.32, reach.y - max(reach.x, 0.0)));
  }
  // between tiles it is dark, on a layer that was turned aside it is not
  float groove = smoothstep(0.0, DEEP, depth) * (1.0 - smoothstep(DEEP + 0.01, DEEP + 0.09, depth));
  float open = 1.0 - 0.42 * groove;
  float3 seen = glazed(colour, n, ray, mix(1.0, 0.3, pale), open, 1.0 - shade);
  float warm = pressed * (1.0 - smoothstep(0.1 * pitch, 0.75 * pitch, length(local - finger)));
  seen += 0.10 * warm * (1.0 - seen);
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;

/** A whole cube whose seams close, until it is a ball in its six colours. */
export const MELTING = `
uniform float2 middle;
uniform float size;
uniform float3 ways[3];
uniform float count;
uniform float pixel;
uniform float soft; // from 0, a cube, to 1, a ball
uniform float3 colours[6];
${LIGHT}
${ROUND_BOX}

half4 main(float2 at) {
  float2 p = (at - middle) / size;
  float3 eye = float3(0.0, 0.0, ${EYE.toFixed(1)});
  float3 ray = normalize(float3(p, -eye.z));
  float3 o = float3(dot(ways[0], eye), dot(ways[1], eye), dot(ways[2], eye));
  float3 d = float3(dot(ways[0], ray), dot(ways[1], ray), dot(ways[2], ray));
  float wide = mix(0.978, 0.86, soft);
  float round = mix(0.062, 0.86, soft);
  float2 reach = through(o, d, float3(wide));
  if (reach.x > reach.y + 0.1) return half4(0.0);
  float t = reach.x;
  float best = 9.0;
  float bestAt = t;
  for (int step = 0; step < 22; step++) {
    float near = roundBox(o + d * t, float3(wide), round);
    if (near < best) { best = near; bestAt = t; }
    if (near < 0.001 || near > 3.0) break;
    t += near;
  }
  float cover = best < 0.002 ? 1.0 : clamp(1.0 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 q = o + d * bestAt;
  float3 n3 = roundBoxNormal(q, float3(wide), round);
  float3 far = abs(q);
  float most = max(far.x, max(far.y, far.z));
  float3 colour = far.x >= most ? (q.x > 0.0 ? colours[0] : colours[1]) : far.y >= most ? (q.y > 0.0 ? colours[2] : colours[3]) : (q.z > 0.0 ? colours[4] : colours[5]);
  // the seams between its tiles, which are as round as they were
  float3 on = q / most;
  float2 face = far.x >= most ? on.yz : far.y >= most ? on.xz : on.xy;
  float pitch = 2.0 / count;
  float2 local = face + 1.0 - (clamp(floor((face + 1.0) / pitch), 0.0, count - 1.0) + 0.5) * pitch;
  float2 edge = 0.5 * pitch - abs(local);
  float2 rim = 1.0 - abs(face);
  if (rim.x < 0.5 * pitch && local.x * face.x > 0.0) edge.x = 9.0;
  if (rim.y < 0.5 * pitch && local.y * face.y > 0.0) edge.y = 9.0;
  float open = mix(0.024, -0.04, smoothstep(0.0, 0.75, soft));
  float near_ = min(edge.x, edge.y);
  float line = 1.0 - smoothstep(open - 0.008, open + 0.008, near_);
  colour = mix(colour, float3(0.78, 0.74, 0.70), line);
  float2 bend = (1.0 - smoothstep(open, open + 0.062, edge)) * sign(local) * (1.0 - smoothstep(0.1, 0.75, soft)) * (1.0 - line);
  n3 += far.x >= most ? float3(0.0, bend) : far.y >= most ? float3(bend.x, 0.0, bend.y) : float3(bend, 0.0);
  float dip = max(line, 0.5 * max(abs(bend.x), abs(bend.y))) * (1.0 - soft);
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);
  float3 seen = glazed(colour, n, ray, mix(1.0, 1.5, soft), 1.0 - 0.3 * dip, 1.0);
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;
