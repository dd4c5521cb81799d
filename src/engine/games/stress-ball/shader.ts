import { BALL, MOST_DENTS } from './foam';

/** Of the finger dents, and of the cheeks between two of them. */
export const HOLLOWS = 2 * MOST_DENTS;

/**
 * A ball of foam with a face. Places are those on the ball at rest, its edge at 1: the mesh brings them to where they are now,
 * so that the face is squashed along.
 */
export const BALL_SHADER = `
uniform float4 hollows[${HOLLOWS}];  // where, how wide, and how deep
uniform float count;
uniform float4 ember;                // where the heat glows, how much, and how much on the other side
uniform float4 face;                 // smile, pout, yawn, open eyes
uniform float2 winks;                // how far a finger closes his left and his right eye
uniform float2 gaze;
uniform float3 bright;
uniform float3 middle;
uniform float3 deep;
uniform float pixel;
uniform float lit;
uniform float glow;

const float WIDE = ${(BALL.x / BALL.y).toFixed(4)};

float line(float2 p, float w, float bend, float thick) {
  float x = clamp(p.x, -w, w);
  float away = length(float2(p.x - x, p.y - bend * (1.0 - x * x / (w * w))));
  return away - thick;
}

half4 main(float2 p) {
  float r = length(p);
  float cover = clamp(0.5 + (1.0 - r) / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float up = sqrt(max(0.0, 1.0 - r * r));
  float2 q = float2(p.x * WIDE, p.y);

  // fingers press it in, and it rises round them
  float2 slope = float2(0.0);
  float pit = 0.0;
  for (int i = 0; i < ${HOLLOWS}; i++) {
    if (float(i) >= count) break;
    float2 d = q - hollows[i].xy;
    float s2 = hollows[i].z * hollows[i].z;
    float n1 = 1.0 / (1.0 + dot(d, d) / s2);
    float n2 = 1.0 / (1.0 + dot(d, d) / (3.2 * s2));
    slope -= hollows[i].w * d * (4.0 * n1 * n1 * n1 / s2 - 0.5 * 4.0 * n2 * n2 * n2 / (3.2 * s2));
    pit += hollows[i].w * (n1 * n1 - 0.32 * n2 * n2);
  }
  float3 n = normalize(float3(p + slope * (0.25 + 0.75 * up), up + 0.03));

  float facing = dot(n, float3(-0.46, -0.62, 0.63));
  float3 colour = mix(deep, middle, smoothstep(-0.75, 0.35, facing));
  colour = mix(colour, bright, smoothstep(0.2, 1.0, facing));
  // the plate throws some blue up, and soft foam lets light through its edge
  colour += float3(0.02, 0.07, 0.12) * smoothstep(0.45, 1.0, n.y) * lit;
  colour += (bright - deep) * 0.22 * smoothstep(0.86, 1.0, r);
  colour *= mix(float3(1.0), float3(0.74, 0.55, 0.42), smoothstep(0.1, 0.75, pit));

  float2 away = q - ember.xy;
  float hot = dot(away, away);
  float2 heat = ember.z * float2(exp(-13.0 * hot), exp(-44.0 * hot));
  if (ember.w > 0.0) {
    away = q - float2(-ember.x, ember.y);
    hot = dot(away, away);
    heat = min(float2(1.0), heat + ember.w * float2(exp(-13.0 * hot), exp(-44.0 * hot)));
  }
  colour = mix(colour, float3(0.93, 0.16, 0.07), 0.75 * heat.x);
  colour = mix(colour, float3(1.0, 0.87, 0.5), 0.95 * heat.y);

  // the face is a little larger than it was drawn
  q = (q - float2(0.0, 0.17)) / 1.22 + float2(0.0, 0.17);
  float2 cheek = float2(abs(q.x) - 0.36, q.y - 0.235);
  float flush = exp(-dot(cheek, cheek) * 90.0) * (0.2 + 0.42 * face.y);
  colour = mix(colour, float3(0.93, 0.36, 0.27), flush);

  // eyes: a dot, or a lid
  q -= 0.024 * gaze;
  float2 e = float2(abs(q.x - 0.03 * gaze.x) - 0.178, q.y - 0.1 - 0.02 * gaze.y);
  float open = face.w * (1.0 - (q.x < 0.0 ? winks.x : winks.y));
  float dot_ = length(e * float2(1.0, 1.0 / max(0.3, open))) - 0.057;
  // content, the lids arch; asleep, they hang
  float lid = line(e - float2(0.0, 0.004 + 0.02 * face.y), 0.06, mix(0.034, -0.04, face.y), 0.0135);
  float eye = mix(lid, dot_, smoothstep(0.2, 0.34, open));
  // mouth: a smile, pursed lips, or a yawn
  float2 m = q - float2(0.0, 0.262 + 0.03 * face.z);
  float purse = max(face.y, face.z);
  float narrow = smoothstep(0.0, 0.55, purse);
  float smile = line(m, mix(0.205, 0.03, narrow), 0.088 * face.x * (1.0 - narrow), 0.0185);
  float full = smoothstep(0.3, 1.0, purse);
  float round_ = length(m * float2(1.0, 0.84)) - (0.055 * face.y + 0.115 * face.z) * full + 0.02 * (1.0 - full);
  float mouth = min(smile, round_);
  float ink = min(eye, mouth);
  float fine = 1.3 * pixel;
  // pressed into the foam: its lower edge catches the light
  float edge = smoothstep(0.022, 0.0, ink) * smoothstep(-fine, fine, ink);
  colour += edge * 0.09 * smoothstep(-0.02, 0.03, q.y - 0.1) * lit;
  float3 brown = mix(float3(0.32, 0.185, 0.10), float3(0.43, 0.25, 0.14), smoothstep(-0.05, 0.0, ink));
  float3 tongue = mix(brown, float3(0.80, 0.36, 0.30), smoothstep(0.0, 0.03, -mouth - 0.012) * smoothstep(0.0, 0.05, m.y - 0.015) * face.z);
  colour = mix(colour, tongue, smoothstep(fine, -fine, ink));

  // a soft shine, wide and pale, and the window within it
  float2 s = n.xy - float2(-0.36, -0.47);
  s = float2(s.x * 0.94 + s.y * 0.34, s.y * 0.94 - s.x * 0.34);
  float haze = exp(-dot(s, s) * 9.0);
  float2 pane = smoothstep(float2(0.24, 0.15), float2(0.13, 0.07), abs(s));
  float shine = 0.10 * haze + 0.46 * pane.x * pane.y * smoothstep(0.0, 0.045, abs(s.x + 0.02));
  colour = mix(colour, float3(1.0, 0.96, 0.88), shine * (0.4 + 0.6 * lit));

  colour *= mix(mix(float3(0.83, 0.73, 0.74), float3(1.0), lit), float3(1.0), glow);
  // asleep, he shines by himself, a little brighter in the middle
  colour = mix(colour, float3(1.0, 0.87, 0.58), glow * 0.5 * up * (1.0 - smoothstep(fine, -fine, ink)));
  return half4(half3(clamp(colour, 0.0, 1.0)), 1.0) * half(cover);
}
`;
