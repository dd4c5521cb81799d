import { SHEET } from './pictures';

/**
 * A koi in the light of the sky. `light` points to the light in the koi's own frame, at its head and at its tail:
 * as it turns and bends, the shine wanders over its scales. `ray` is where its head is in the net of light, and its way to the tail there.
 */
export const KOI = `
const float unit = ${SHEET.unit.toFixed(1)};
const float2 head = float2(${(-SHEET.left * SHEET.unit).toFixed(1)}, ${(-SHEET.top * SHEET.unit).toFixed(1)});
uniform float4 light;
uniform float sway;
uniform float metal;
uniform float veil;
uniform float thin;
uniform float moon;
uniform float3 tint;
uniform float4 ray;
uniform float3 sky;
uniform float strength;
uniform shader skin;
uniform shader relief;
uniform shader net;
half4 main(float2 p) {
  float along = (p.x - head.x) / unit;
  float silk = clamp((along - 1.02) / 0.25, 0.0, 1.0) * step(p.y, head.y + 0.28 * unit);
  float2 at = p + float2(0.0, silk * unit * 0.016 * sin(along * 24.0 - sway + (p.y - head.y) / unit * 9.0));
  half4 colour = skin.eval(at);
  half3 face = relief.eval(at).rgb;
  float2 up = float2(face.rg) * 2.0 - 1.0;
  float2 sun = mix(light.xy, light.zw, clamp(along, 0.0, 1.0));
  float lit = dot(up, sun);
  float2 off = up - 0.42 * sun;
  float shine = exp(-(5.0 + 5.0 * metal) * dot(off, off)) * float(face.b);
  // Warm where the sky lights it, cool where it turns away.
  half3 tone = mix(half3(0.76, 0.80, 0.85), half3(1.12, 1.07, 0.99), half(0.62 + 0.5 * lit));
  half3 body = colour.rgb * tone * half(1.0 + 0.12 * metal * (shine - 0.5));
  body += colour.a * half3(1.0, 0.97, 0.9) * half(shine * (0.16 + 0.34 * metal));
  half cover = colour.a * half(face.b > 0.0 ? 1.0 : thin);
  body *= half(face.b > 0.0 ? 1.0 : thin);
  body = mix(body, half3(0.118, 0.353, 0.369) * cover, half(veil));
  // The light that waves throw on the ground runs over its back first.
  float2 q = p - head;
  half one = net.eval(ray.xy + q.x * ray.zw + q.y * float2(ray.w, -ray.z)).r;
  body += cover * (half3(sky) + half3(0.85, 1.0, 0.92) * one * (0.5 + one) * half(0.17 * strength));
  // By night there is what the moon finds of it, too.
  half3 silver = min(body * half3(0.24, 0.27, 0.34) + cover * half3(0.30, 0.36, 0.50) * half(shine * face.b), half3(cover));
  body = min(body, half3(cover)) * half3(tint) + silver * half(moon);
  return half4(min(body, half3(cover)), cover);
}`;

/** Two nets of light slide over the ground: where both are bright, light dances. The waves that throw them bend the look of the pebbles. */
export const WATER = `
uniform float2 size;
uniform float4 drift;
uniform float2 high;
uniform float scale;
uniform float strength;
uniform float3 far;
uniform float3 near;
uniform float mirror;
uniform float3 tint;
uniform shader net;
uniform shader ground;
half4 main(float2 p) {
  float2 c = p / size * 2.0 - 1.0;
  c *= c;
  float deep = 1.0 - smoothstep(0.04, 1.0, dot(c, c));
  half one = net.eval(p * scale + drift.xy).r;
  half two = net.eval(float2(p.y, -p.x) * scale * 0.83 + drift.zw).r;
  half bright = 1.1 * sqrt(one * two) + 0.26 * (one + two);
  bright *= 0.8 + 0.7 * bright;
  // Far broader and fainter, the same waves mirror the sky; low light mirrors it all over, from the far shore to the near one.
  half wave = net.eval(p * scale * 0.17 + high).r;
  half3 sky = half3(mix(far, near, smoothstep(0.0, 0.8, p.y / size.y))) * (half(mirror) * (0.85 + 0.45 * wave) + 0.075 * wave);
  half3 sun = half3(0.85, 1.0, 0.92) * bright * half(strength * (0.26 - 0.12 * deep));
  float2 bend = float2(one - two, wave - 0.5 * one) * 3.2 / scale;
  return half4(min(ground.eval(p + bend).rgb + sun + sky, 1.0) * half3(tint), 1.0);
}`;

/** A leaf in the light: brighter where it leans to it, with a wax shine. */
export const LEAF = `
uniform float2 light;
uniform shader leaf;
half4 main(float2 p) {
  half4 colour = leaf.eval(p);
  float lean = dot(p, light);
  float2 off = p - 0.46 * light;
  half shine = half(exp(-5.0 * dot(off, off)));
  half3 body = colour.rgb * half(0.9 + 0.24 * lean) + colour.a * half3(0.93, 1.0, 0.88) * shine * 0.17;
  return half4(min(body, half3(colour.a)), colour.a);
}`;
