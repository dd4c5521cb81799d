import { smoothly } from '@/kit/canvas/shader';
import { TILT } from './basin';
import { REMEMBERS } from './rounds';

/**
 * Water in an oval, seen from above. `waves` has its slopes, a pixel for each cell; `ground` is what lies below, in points. The waves
 * are few and coarse: a soft curve through them makes them round. As it sets, `glazed` goes to 1: then the rings of the last drops stand
 * still, each with the one that closed where they met, and colour has run off the crests into the troughs.
 */
export const WATER_SHADER = `
uniform shader waves;
uniform shader ground;
uniform float2 middle;
uniform float2 reach;
uniform float2 size;
uniform float2 cell;
uniform float pixel;
uniform float3 deep;
uniform float3 bright;
uniform float3 shine;
uniform float force;
uniform float glazed;
uniform float3 thin;
uniform float3 thick;
uniform float3 drops[${REMEMBERS}];
${smoothly('smooth', 'waves', 'rgb')}

// The rings that stand around a place: their slope, and their height.
float3 rings(float2 away, float size) {
  float far = length(away);
  float wave = 0.16 * reach.x;
  float left = size * exp(-1.7 * far / reach.x) * smoothstep(0.0, 0.3 * wave, far + 0.12 * wave);
  float turn = 6.2832 * far / wave;
  return left * float3(-sin(turn) * away / max(far, 1.0), cos(turn));
}

half4 main(float2 p) {
  float2 e = (p - middle) / reach;
  float far = length(e);
  float cover = clamp((1.0 - far) * reach.x / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float3 s = (smooth((p - middle) / cell + 0.5 * size) * 255.0 - 128.0) / 127.0 * float3(float2(smoothstep(1.0, 0.88, far)), 1.0) * force;
  if (glazed > 0.0) {
    float3 stand = float3(0.0);
    float most = 0.35;
    for (int n = 0; n < ${REMEMBERS}; n++) {
      float2 at = drops[n].xy * reach;
      float2 across = float2(1.0, ${(1 / TILT).toFixed(4)});
      stand += rings((p - middle - at) * across, drops[n].z) + 0.8 * rings((p - middle + at) * across, drops[n].z);
      most += drops[n].z;
    }
    s = mix(s, stand * float3(0.8, 0.8, 1.6) / sqrt(most), glazed);
  }
  float3 colour = float3(ground.eval(p - s.xy * float2(17.0, 14.0)).rgb);
  // crests gather the light on the ground, troughs scatter it
  colour = s.z > 0.0 ? mix(colour, bright, 0.72 * s.z) : colour * (1.0 + 0.34 * s.z);
  // the face towards the light, and the one that turns away
  float face = dot(s.xy, float2(0.55, 0.83));
  colour = mix(colour, deep, clamp(-1.15 * face, 0.0, 0.74));
  colour = mix(colour, bright, clamp(0.8 * face, 0.0, 0.4));
  if (glazed > 0.0) {
    float pools = smoothstep(-0.5, 0.62, -s.z + 0.34 * (far * far - 0.5));
    float3 glaze = mix(thin, thick, pools);
    glaze *= 1.0 + 0.34 * clamp(face, -1.0, 0.8);
    glaze = mix(glaze, glaze * colour / max(0.2, dot(colour, float3(0.34))), 0.12);
    colour = mix(colour, glaze, glazed);
  }
  // a window, mirrored
  float2 w = (s.xy - float2(0.27, 0.36)) * float2x2(0.8, 0.6, -0.6, 0.8);
  float streak = exp(-pow(abs(w.x) * 6.6, 3.0)) * exp(-pow(abs(w.y) * 4.2, 2.4));
  colour = mix(colour, shine, 0.62 * streak);
  return half4(half3(saturate(colour)), 1.0) * half(cover);
}`;
