import { compile } from '@/kit/canvas/shader';
import { CLOUD } from '../../cloudShader';

const GRAIN = `
${CLOUD}

// Sawn wood: p is in growth rings, the grain runs along y. How dark it is, from 0 to 1.
float timber(float2 p, float seed) {
  // The board is cut beside the heart of the tree, which leans: so rings run out into long arches.
  float wobble = 1.5 * (noise(float3(p.x * 0.12, p.y * 0.035, seed)) - 0.5) + 0.3 * (noise(float3(p.x * 0.5, p.y * 0.16, seed + 4.0)) - 0.5);
  float depth = 5.0 + 0.16 * p.y + 2.2 * wobble;
  float r = length(float2(p.x + 1.4 * wobble, depth));
  r += 0.5 * noise(float3(r * 0.6, 0.0, seed + 2.0));
  float ring = fract(r);
  float late = smoothstep(0.05, 0.80, ring) * smoothstep(1.0, 0.78, ring);
  late *= 0.55 + 0.45 * noise(float3(floor(r) * 3.7, p.y * 0.02, seed));
  float fibre = noise(float3(p.x * 7.0, p.y * 0.35, seed + 8.0)) - 0.5;
  float pore = smoothstep(0.74, 0.9, noise(float3(p.x * 11.0, p.y * 0.8, seed + 6.0))) * (0.35 + 0.65 * ring);
  float lie = cloud(float3(p.x * 0.16, p.y * 0.07, seed + 1.0)) - 0.5;
  return saturate(0.16 + 0.40 * late + 0.26 * fibre + 0.22 * pore + 0.50 * lie);
}

float box(float2 p, float2 half_, float r) {
  float2 q = abs(p) - half_ + r;
  return length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
}
`;

/** The body with its sound hole. The light comes from the upper left. */
export const BOX = compile(`${GRAIN}
uniform float width;      // of the body, in pixels
uniform float height;     // this and all others in widths
uniform float corner;
uniform float2 hole;      // its middle's height, and its radius

const float3 LIGHT = float3(-0.46, -0.62, 0.64);

half4 main(float2 pixel) {
  float2 u = pixel / width - float2(0.5, 0.0);
  float2 half_ = float2(0.5, 0.5 * height);
  float2 m = u - float2(0.0, half_.y);
  float soft = 0.7 / width;
  half_ -= soft;
  float out_ = box(m, half_, corner);
  float cover = smoothstep(soft, -soft, out_);
  if (cover <= 0.0) return half4(0.0);

  // Rounded off all round: near the edge the wood turns away.
  float turn = 0.085;
  float e = saturate(1.0 + out_ / turn);
  float2 way = float2(box(m + float2(0.002, 0.0), half_, corner) - box(m - float2(0.002, 0.0), half_, corner), box(m + float2(0.0, 0.002), half_, corner) - box(m - float2(0.0, 0.002), half_, corner)) / 0.004;
  float lean = 0.96 * e * e;
  float3 n = normalize(float3(way * lean, sqrt(max(1.0 - lean * lean, 0.02))));

  float2 g = float2(u.x * 19.0 + 3.5, u.y * 10.0) + way * e * e * 0.3;
  float dark = timber(g, 5.0);
  float3 wood = mix(float3(0.890, 0.610, 0.350), float3(0.60, 0.335, 0.160), dark * 0.66);
  float silk = noise(float3(u.x * 3.0 + u.y * 1.4, u.y * 5.0 - u.x, 9.0)) - 0.5; // oil lets the light in
  wood *= 1.0 + 0.10 * silk;

  float lit = dot(n, LIGHT);
  float3 w = wood * (0.36 + 0.64 * min(pow(saturate(0.5 + 0.5 * lit) / (0.5 + 0.5 * LIGHT.z), 2.2), 1.16));
  float2 spot = u - float2(-0.22, 0.28);
  w *= 0.88 + 0.24 * exp(-1.7 * dot(spot, spot));
  float shine = pow(saturate(dot(n, normalize(LIGHT + float3(0.0, 0.0, 1.0)))), 22.0);
  w += float3(0.85, 0.90, 0.92) * (0.30 * shine * e * (0.85 + 0.3 * noise(float3(u * float2(90.0, 8.0), 3.0))));
  w += float3(0.10, 0.20, 0.13) * 0.34 * smoothstep(0.3, 1.0, dot(n.xy, float2(0.6, 0.8))); // from the cloth

  // The hole: a rounded lip, the thickness of the board, and dark.
  float2 h = u - float2(0.0, hole.x);
  float d = length(h) - hole.y;
  float2 hw = h / max(length(h), 0.001);
  float lip = smoothstep(0.018, 0.0, d);
  float side = dot(hw, float2(-0.596, -0.803));
  w *= 1.0 - lip * 0.36 * side;
  w += lip * 0.16 * saturate(-side) * float3(1.0, 0.85, 0.66);
  if (d < soft) {
    float3 wall = wood * mix(0.20, 0.74, smoothstep(0.1, 1.0, -side));
    float deep = smoothstep(0.0, -0.10, length(h - float2(0.02, 0.03)) - hole.y);
    float3 dim = mix(float3(0.125, 0.065, 0.045), float3(0.22, 0.12, 0.075), smoothstep(-0.12, 0.12, h.x + h.y) * (0.7 + 0.5 * noise(float3(u.x * 60.0, u.y * 6.0, 1.0))));
    float3 in_ = mix(dim, wall, smoothstep(-0.016 - soft, -0.016 + soft, length(h + float2(0.010, 0.014)) - hole.y + 0.006) * smoothstep(-0.1, 0.5, -side));
    w = mix(w, in_ * (0.75 + 0.25 * deep), smoothstep(soft, -soft, d));
  }
  return half4(half3(saturate(w) * cover), half(cover));
}
`);

/** One tine of polished bone, from its upper end to its tip, with a bevel all round. */
export const TONGUE = compile(`${GRAIN}
uniform float2 size;      // in pixels
uniform float width;      // of the tine, in pixels
uniform float seed;

half4 main(float2 p) {
  float x = (p.x - 0.5 * size.x) / width;
  float y = p.y / width;
  float end = size.y / width - 0.06;
  float along = y / end;
  float wide = 0.5 * mix(0.84, 1.0, smoothstep(0.25, 1.0, along));
  float r = 0.24;
  float2 q = float2(abs(x) - wide + r, max(y - end, 0.06 - y) + r);
  float edge = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - r;
  float soft = 0.8 / width;
  float cover = smoothstep(soft, -soft, edge);
  if (cover <= 0.0) return half4(0.0);

  float cloudy = cloud(float3(x * 0.9 + seed * 3.1, y * 0.28 + seed * 17.0, seed)) - 0.5;
  float3 c = float3(0.910, 0.868, 0.785) * (1.0 + 0.07 * cloudy);
  c *= 1.03 - 0.10 * x - 0.05 * along;
  // The polish shows the window as a soft bright stripe, which bends away where thumbs have worn the tip.
  float tip = smoothstep(end - 1.6, end - 0.1, y);
  float stripe = (x + 0.16 - 0.10 * tip * tip) / (0.085 + 0.05 * tip);
  c += float3(0.075, 0.085, 0.10) * exp(-stripe * stripe) * (0.7 + 0.3 * along);
  c *= 1.0 - 0.06 * tip * tip;

  // The bevel: light on the left and at the top, in shade on the right and at the end.
  float bevel = smoothstep(-0.12, -0.09, edge);
  float2 slope = q.x > 0.0 && q.y > 0.0 ? normalize(q) : q.x > q.y ? float2(1.0, 0.0) : float2(0.0, 1.0);
  slope *= float2(sign(x), y > 0.5 * end ? 1.0 : -1.0);
  float turned = dot(slope, float2(-0.596, -0.803));
  c = mix(c, float3(1.0, 0.99, 0.955), 0.72 * bevel * saturate(turned));
  c *= 1.0 - float3(0.36, 0.40, 0.45) * bevel * saturate(-turned);
  return half4(half3(saturate(c) * cover), half(cover));
}
`);

/** A round copper rod that lies across. */
export const ROD = compile(`${GRAIN}
uniform float2 size;
uniform float3 metal;

half4 main(float2 p) {
  float r = 0.5 * size.y;
  float x = max(max(r - p.x, p.x - size.x + r), 0.0);
  float y = p.y - r;
  float cover = smoothstep(r, r - 1.2, length(float2(x, y)));
  float v = y / r;
  float up = sqrt(max(1.0 - v * v - x * x / r / r, 0.0));
  float scratch = noise(float3(p.x * 0.05, v * 9.0, 2.0)) - 0.5;
  float3 c = metal * (0.30 + 0.70 * saturate(-0.70 * v + 0.62 * up) + 0.10 * scratch);
  c += metal * 0.34 * smoothstep(0.55, 0.95, v) * up * 2.0;
  float glint = smoothstep(0.20, 0.0, abs(v + 0.46 + 0.03 * scratch));
  c = mix(c, float3(1.0, 0.93, 0.80), glint * (0.86 - 0.42 * p.x / size.x));
  return half4(half3(saturate(c) * cover), half(cover));
}
`);
