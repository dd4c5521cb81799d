import { LIGHT, ROUND_BOX } from '../../shared/solids/light';

/** Pixels of a number in the row of them. */
export const CELL = 48;

/** A die with round edges and dots that are a little hollow. Its eye is far away: all of a tray is seen from the same side. */
export const DIE = `
uniform float2 middle;
uniform float size;
uniform float3 ways[3];
uniform float pixel;
uniform float3 body;
uniform float3 ink;
uniform float dotted; // from 0, without its dots, to 1
uniform float3 values;   // of the faces that its three ways look to, and of those across
uniform float3 others;
uniform float high;   // above the felt
${LIGHT}
${ROUND_BOX}

const float WIDE = 0.96;
const float ROUND = 0.2;

float dots(float2 p, float value) {
  float2 a = abs(p);
  float far = 9.0;
  if (mod(value, 2.0) > 0.5) far = length(p);
  if (value > 1.5) far = min(far, min(length(p - float2(-0.5, 0.5)), length(p - float2(0.5, -0.5))));
  if (value > 3.5) far = min(far, length(a - 0.5));
  if (value > 5.5) far = min(far, length(float2(a.x - 0.5, p.y)));
  return far;
}

half4 main(float2 at) {
  float2 p = (at - middle) / size;
  float3 from = p.x * float3(ways[0].x, ways[1].x, ways[2].x) + p.y * float3(ways[0].y, ways[1].y, ways[2].y) + 4.0 * float3(ways[0].z, ways[1].z, ways[2].z);
  float3 way = -float3(ways[0].z, ways[1].z, ways[2].z);
  float2 reach = through(from, way, float3(WIDE + 0.02));
  if (reach.x > reach.y) return half4(0.0);
  float t = reach.x;
  float best = 9.0;
  float bestAt = t;
  for (int step = 0; step < 12; step++) {
    float near = roundBox(from + way * t, float3(WIDE), ROUND);
    if (near < best) { best = near; bestAt = t; }
    if (near < 0.001) break;
    t += near;
  }
  float cover = best < 0.003 ? 1.0 : clamp(1.0 - best / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 q = from + way * bestAt;
  float3 n3 = roundBoxNormal(q, float3(WIDE), ROUND);
  float3 a = abs(q);
  float most = max(a.x, max(a.y, a.z));
  float3 look = a.x >= most ? float3(1, 0, 0) : a.y >= most ? float3(0, 1, 0) : float3(0, 0, 1);
  float2 face = a.x >= most ? q.yz : a.y >= most ? q.zx : q.xy;
  float value = dot(look, dot(look, q) < 0.0 ? others : values);
  float far = dots(face, value);
  float r = 0.185;
  float hollow = smoothstep(r + 0.012, r - 0.012, far) * dotted;
  float3 colour = mix(body, ink, hollow);
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);
  float open = 1.0 - 0.25 * smoothstep(0.2, 1.0, n.y) / (1.0 + high);
  float3 seen = glazed(colour, n, float3(0.0, 0.0, -1.0), mix(0.6, 0.3, hollow), open, 1.0);
  // a dot's far edge catches the light
  float rim = smoothstep(0.035, 0.0, abs(far - r)) * dotted;
  seen = mix(seen, seen * 0.8, 0.5 * rim);
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;

/** A die with 8, 12 or 20 faces, each with its number. Edges are as sharp as the corners that bounce, but catch the light as round ones do. */
export const FACETED = `
uniform shader numbers; // white, in a row, ${CELL} pixels each
uniform float2 middle;
uniform float size;
uniform float3 ways[3];
uniform float pixel;
uniform float3 body;
uniform float3 ink;
uniform float inner;
uniform float large;     // of a number
uniform float count;
uniform float4 faces[20]; // which way each looks, and what it counts
${LIGHT}

half4 main(float2 at) {
  float2 p = (at - middle) / size;
  float3 from = p.x * float3(ways[0].x, ways[1].x, ways[2].x) + p.y * float3(ways[0].y, ways[1].y, ways[2].y) + 4.0 * float3(ways[0].z, ways[1].z, ways[2].z);
  float3 way = -float3(ways[0].z, ways[1].z, ways[2].z);
  float enters = -99.0;
  float leaves = 99.0;
  float4 hit = float4(0.0);
  for (int i = 0; i < 20; i++) {
    if (float(i) >= count) break;
    float into = dot(faces[i].xyz, way);
    float t = (inner - dot(faces[i].xyz, from)) / (abs(into) < 0.0001 ? 0.0001 : into);
    if (into < 0.0 && t > enters) { enters = t; hit = faces[i]; }
    if (into >= 0.0) leaves = min(leaves, t);
  }
  float cover = clamp((leaves - enters) / (2.5 * pixel), 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 q = from + way * enters;
  float3 n3 = hit.xyz;
  float edge = 9.0;
  for (int i = 0; i < 20; i++) {
    if (float(i) >= count) break;
    if (dot(faces[i].xyz, hit.xyz) > 0.999) continue;
    float far = inner - dot(faces[i].xyz, q);
    n3 += faces[i].xyz * smoothstep(0.075, 0.0, far);
    edge = min(edge, far);
  }
  float3 right = normalize(cross(hit.xyz, float3(0.31, 0.53, 0.79)));
  float2 face = float2(dot(q, right), dot(q, cross(hit.xyz, right))) / large;
  float number = max(abs(face.x), abs(face.y)) < 0.5 ? numbers.eval((face + 0.5 + float2(hit.w - 1.0, 0.0)) * ${CELL}.0).a : 0.0;
  float3 n = normalize(n3.x * ways[0] + n3.y * ways[1] + n3.z * ways[2]);
  float3 seen = glazed(mix(body, ink, number), n, float3(0.0, 0.0, -1.0), mix(0.7, 0.3, number), 1.0 - 0.2 * smoothstep(0.2, 1.0, n.y), 1.0);
  return half4(half3(clamp(seen, 0.0, 1.0) * cover), half(cover));
}
`;
