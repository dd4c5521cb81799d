import { GLASS, LEAN } from './looks';

/** Wax in a glass: across from its middle and up from its floor, in the lamp's points. All that is round flows together where it is near. */
export const WAX_SHADER = `
uniform float4 discs[12];
uniform float count;    // of them
uniform float4 pool;    // its height, where it leans, how far up, and how lumpy it is
uniform float2 lamp;    // the light of the bulb, and of the room
uniform float3 hand;    // where the glass is warm, and how much
uniform float3 air;     // what stands behind the glass
uniform float time;
uniform float sharp;    // pixels a point

const float FLOOR_BEND = ${(GLASS.foot * LEAN * 0.62).toFixed(1)};
const float HIGH = ${GLASS.high.toFixed(1)};
const float FOOT = ${GLASS.foot.toFixed(1)};
const float TOP = ${GLASS.top.toFixed(1)};
const float SOFT = 7.5;

half4 main(float2 at) {
  float2 p = float2(at.x, -at.y);
  float wall = mix(FOOT, TOP, clamp(p.y / HIGH, 0.0, 1.0));
  float across = p.x / wall;

  // cold wax is lumpy
  float lumps = pool.w * (3.4 * sin(p.x * 0.052 + p.y * 0.022 + 1.0) + 2.0 * sin(p.x * 0.104 - p.y * 0.05 + 2.4));
  float lean = (p.x - pool.y) / 46.0;
  float top = pool.x + pool.z * exp(-lean * lean) + 5.0 * (1.0 - across * across) + lumps + 1.4 * sin(p.x * 0.03 + time * 0.35);
  float slope = pool.z * exp(-lean * lean) * 2.0 * lean / 46.0 + 10.0 * across / wall;
  float down = (p.y - top) / sqrt(1.0 + slope * slope);
  float share = exp(clamp(-down / SOFT, -30.0, 30.0));
  float all = share;
  float2 out2 = float2(slope * 0.8, 1.0) * share;
  float wide = 62.0 * share;
  for (int i = 0; i < 12; i++) {
    if (float(i) >= count) break;
    float4 d = discs[i];
    float2 q = (p - d.xy) * float2(1.0 + d.w, 1.0 - d.w);
    float far = length(q) + 0.001;
    share = exp(clamp((d.z - far + 0.5 * lumps) / SOFT, -30.0, 30.0));
    all += share;
    out2 += q / far * share;
    wide += max(d.z, 8.0) * share;
  }
  float away = -SOFT * log(all);
  float2 g = out2 / all;
  wide /= all;

  // The liquid: clear, warm over the bulb, and bright next to the wax.
  float high = clamp(p.y / HIGH, 0.0, 1.0);
  float round = sqrt(max(0.0, 1.0 - across * across));
  float3 c = air * mix(0.74, 1.0, round);
  c = mix(c, air * float3(0.86, 0.78, 0.98), 0.5);
  float halo = exp(-max(0.0, away) / 17.0);
  c += lamp.x * (1.0 - 0.7 * lamp.y) * (float3(0.34, 0.09, 0.12) * exp(-high * 2.4) * (0.5 + 0.5 * round) + float3(0.27, 0.07, 0.06) * halo);

  // The wax: lit from within and from below; round by the room's light.
  float cover = clamp(0.5 - away * sharp, 0.0, 1.0);
  if (cover > 0.0) {
    float deep = clamp(1.0 + away / wide, 0.0, 1.0);
    float2 side = g * deep;
    float up = sqrt(max(0.0, 1.0 - min(1.0, dot(side, side))));
    float3 n = float3(side, up);
    float day = 0.55 + 0.45 * dot(n, normalize(float3(-0.5, 0.62, 0.6)));
    float3 wax = float3(0.93, 0.40, 0.29) * lamp.y * (0.34 + 0.66 * day);
    float below = 0.5 - 0.5 * side.y;
    float3 ember = mix(float3(0.97, 0.36, 0.20), float3(1.0, 0.56, 0.27), clamp(0.30 + 0.75 * below - 0.42 * high + 0.25 * up, 0.0, 1.0));
    ember = mix(ember, float3(1.0, 0.72, 0.40), 0.55 * exp(-max(0.0, p.y) / 52.0) * round);
    ember *= (0.80 + 0.20 * up) * mix(float3(1.0, 0.62, 0.50), float3(1.0), smoothstep(0.0, 0.7, lamp.x)); // a fading lamp is redder
    ember = mix(ember, float3(0.90, 0.24, 0.20), 0.6 * smoothstep(0.78, 1.0, deep) * (1.0 - below));
    // The last light sits low in the wax.
    float reach = pow(lamp.x, 0.6) * mix(exp(-max(0.0, p.y) / 60.0), 1.0, lamp.x);
    c = mix(c, mix(wax, ember + wax * 0.10, reach), cover);
    float shine = max(0.0, dot(n, normalize(float3(-0.34, 0.55, 0.76))));
    c += cover * (0.10 + 0.10 * lamp.y) * pow(shine, 26.0);
  }

  // warm glass under a finger
  float2 h = p - hand.xy;
  float glow = exp(-dot(h, h) / 1500.0) * hand.z;
  c += float3(0.30, 0.15, 0.07) * glow * (0.4 + 0.6 * lamp.x);

  // the glass itself: darker towards its edge, then a thin light on it, and the window
  float edge = abs(across);
  c *= 1.0 - 0.24 * smoothstep(0.80, 1.0, edge);
  c += float3(0.55, 0.46, 0.62) * (0.25 + 0.4 * lamp.y) * smoothstep(0.955, 0.99, edge) * (across < 0.0 ? 1.0 : 0.6);
  float pane = smoothstep(0.05, 0.02, abs(across + 0.66 - 0.03 * high)) * smoothstep(0.50, 0.56, high) * smoothstep(0.93, 0.89, high);
  float pane2 = smoothstep(0.022, 0.006, abs(across - 0.74)) * smoothstep(0.12, 0.3, high) * smoothstep(0.8, 0.6, high);
  c += float3(0.9, 0.86, 1.0) * (0.06 + 0.22 * lamp.y) * (0.75 * pane + 0.5 * pane2);
  return half4(half3(saturate(c)), 1.0);
}`;
