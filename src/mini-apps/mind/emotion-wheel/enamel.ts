import { compile } from '@/kit/canvas/shader';
import { CORES, LEAF_COUNT, LEAF_SPAN } from './feelings';

/** Where the rings begin and end, in wheel radii; the first is the hub's edge. */
export const RINGS = [0.13, 0.37, 0.67, 1] as const;
/** How wide the brass rim is, in points of a wheel that is not zoomed in to. */
export const RIM = 7;

const walls = CORES.map(({ start }) => `d = min(d, abs(leaf - ${(start / LEAF_SPAN).toFixed(1)}));`).join(' ');

/**
 * The wheel as a goldsmith makes it: enamel fired between gold wires over an engraved ground, in a turned brass rim, with a
 * domed hub. One shader paints it at any size, so that it stays as sharp when somebody zooms in, and one fill is all that a
 * frame costs. The wheel turns; the light does not.
 */
export const WHEEL = compile(`
uniform float2 middle;
uniform float radius;
uniform float scale;
uniform float turn;
uniform float pixel; // of the phone, in points of the wheel
uniform float night;
uniform float4 chosen; // a slice: its middle and half its width in leaves, then where its ring begins and ends
uniform float3 chosenColour;
uniform float line; // how wide the line around it is; 0 for none
uniform float pulse;
uniform shader colours; // of the slices: a column for each leaf, a row for each ring
uniform shader clouds;

const float3 LIGHT = float3(-0.44, -0.62, 0.65);

float3 gold(float lit) {
  return lit < 0.5
    ? mix(float3(0.36, 0.24, 0.09), float3(0.80, 0.62, 0.31), 2.0 * lit)
    : mix(float3(0.80, 0.62, 0.31), float3(1.0, 0.95, 0.80), 2.0 * lit - 1.0);
}

/** What is left of an edge that is so many points away. */
float cover(float far) {
  return clamp(far / pixel + 0.5, 0.0, 1.0);
}

/** Light along a turned surface: it gathers in two fans. */
float fans(float2 out_) {
  float along = abs(dot(out_, float2(0.58, 0.81)));
  return pow(along, 10.0);
}

float3 enamel(float2 p, float r, float2 out_) {
  float angle = atan(p.y, p.x) - turn;
  float leaf = fract(angle / 6.2831853) * ${LEAF_COUNT}.0;
  float u = r / radius;
  float ring = step(${RINGS[1]}, u) + step(${RINGS[2]}, u);
  float3 colour = colours.eval(float2(floor(leaf), ring) + 0.5).rgb;

  // How far inside the chosen slice this is, or outside of it if less than nothing.
  float aside = abs(fract((leaf - chosen.x) / ${LEAF_COUNT}.0 + 0.5) - 0.5) * ${LEAF_COUNT}.0;
  float2 within = float2((chosen.y - aside) * ${LEAF_SPAN.toFixed(6)} * r, min(r - chosen.z * radius, chosen.w * radius - r));
  float deep = max(within.x, within.y) < 0.0 ? -length(within) : min(within.x, within.y);
  if (line > 0.0) colour = mix(colour, chosenColour, cover(deep));

  // The nearest wire, and which way it lies.
  float d = ${LEAF_COUNT}.0 - leaf;
  ${walls}
  if (ring > 1.5) d = abs(leaf - floor(leaf + 0.5));
  else if (ring > 0.5) d = abs(leaf - 2.0 * floor(0.5 * leaf + 0.5));
  float wall = d * ${LEAF_SPAN.toFixed(6)} * r;
  float hoop = min(min(abs(u - ${RINGS[0]}), abs(u - ${RINGS[1]})), min(abs(u - ${RINGS[2]}), abs(u - ${RINGS[3]}))) * radius;
  float wire = min(wall, hoop);
  float2 across = wall < hoop ? float2(-out_.y, out_.x) : out_;

  // Engraved waves under the glass: each ray shines where it lies across the light, so they shimmer as the wheel turns.
  float2 q = float2(cos(turn) * p.x + sin(turn) * p.y, cos(turn) * p.y - sin(turn) * p.x) / radius;
  float rays = ring > 0.5 ? 6.0 : 3.0;
  float finest = ${LEAF_SPAN.toFixed(6)} * r / rays / pixel; // pixels from one ray to the next
  float wave = sin(6.2831853 * (rays * leaf + 0.3 * sin(u * 150.0)));
  float sheen = fans(out_);
  colour *= 1.0 + smoothstep(2.5, 6.0, finest) * wave * (0.014 + 0.04 * sheen);
  colour += 0.045 * sheen;

  // Glass is deeper beside a wire, and never quite even.
  half cloud = clouds.eval(q * 420.0 + 256.0).r;
  colour *= 0.96 + 0.08 * float(cloud);
  colour *= mix(float3(0.80, 0.74, 0.68), float3(1), smoothstep(0.0, 2.6, wire - 0.3));

  float side = dot(across, LIGHT.xy);
  float3 metal = gold(0.62 + 0.5 * abs(side) - 0.16 * cover(0.12 - wire));
  colour = mix(colour, metal, cover(0.46 - wire));
  if (line == 0.0) return colour;
  float glow = exp(-abs(deep) / line) * (0.4 + 0.5 * pulse);
  colour = mix(colour, float3(1.0, 0.973, 0.882), glow * (deep < 0.0 ? 1.0 : 0.6));
  return mix(colour, float3(1), cover(0.5 * line - abs(deep)));
}

/** The rim: rings that the lathe has left, a mark for each leaf, and light in two fans. */
float3 rim(float2 p, float r, float2 out_) {
  float t = (r - radius) / ${RIM}.0;
  float slope = t < 0.14 ? -1.0 : t < 0.2 ? 0.9 : t < 0.72 ? 0.35 * (t - 0.46) : t < 0.78 ? -0.9 : 1.7 * (t - 0.7) + 0.3;
  float lit = 0.5 + 0.5 * slope * dot(out_, LIGHT.xy) + 0.4 * fans(out_) + 0.03 * sin(t * 60.0) - 0.08 * dot(out_, float2(0.5, 0.8));
  float angle = (atan(p.y, p.x) - turn) / 6.2831853 * ${LEAF_COUNT}.0;
  float mark = abs(angle - floor(angle + 0.5)) * ${LEAF_SPAN.toFixed(6)} * r;
  lit -= 0.3 * cover(0.4 - mark) * step(0.3, t) * step(t, 0.72);
  return gold(clamp(lit, 0.0, 1.0)) * mix(0.45, 1.0, smoothstep(0.0, 0.16, t));
}

float3 hub(float2 p, float h) {
  float2 n = p / h;
  float r = length(n);
  float dome = r < 0.34 ? -0.55 : r < 0.72 ? 0.6 : r < 0.78 ? -1.1 : 0.95;
  float3 normal = normalize(float3(n * dome, 0.75));
  float lit = dot(normal, LIGHT);
  float shine = pow(max(0.0, dot(normal, normalize(LIGHT + float3(0, 0, 1)))), 26.0);
  return gold(clamp(0.12 + 0.62 * lit + 0.1 * fans(n / max(r, 0.001)) * r, 0.0, 1.0)) + 0.4 * shine;
}

half4 main(float2 at) {
  float2 p = (at - middle) / scale;
  float r = length(p);
  float2 out_ = p / max(r, 0.001);
  float outer = radius + ${RIM}.0;

  // The wheel's shadow, and warm light around it.
  float glow = 1.0 - smoothstep(0.0, 1.35 * radius, r);
  float fall = length(p - float2(0.03, 0.07) * radius) / (1.14 * radius);
  float dark = mix(0.24, 0.5, night) * (1.0 - smoothstep(0.84, 1.0, fall));
  float warm = mix(0.4, 0.12, night) * glow;
  float3 lightColour = mix(float3(1.0, 0.886, 0.706), float3(1.0, 0.839, 0.588), night);
  float3 ground = mix(float3(0.235, 0.157, 0.078), float3(0), night);
  float4 result = float4(lightColour * warm, warm) * (1.0 - dark) + float4(ground * dark, dark);
  if (r > outer + pixel) return half4(result);

  float3 colour;
  if (r > radius) {
    colour = rim(p, r, out_);
  } else {
    float h = ${RINGS[0]} * radius;
    colour = enamel(p, r, out_);
    // A window in the glaze, shade away from it, and the hub's shadow.
    float window = length(p / radius - float2(-0.42, -0.56));
    colour += (1.0 - colour) * 0.15 * pow(max(0.0, 1.0 - window / 0.85), 1.4);
    colour *= 1.0 - 0.17 * smoothstep(0.8, 1.45, length(p / radius + float2(0.3, 0.35)));
    colour *= 1.0 - 0.42 * (1.0 - smoothstep(0.75, 1.55, length(p - float2(0.12, 0.24) * h) / h));
    colour = mix(colour, hub(p, h), cover(h - r));
  }
  return half4(mix(result, float4(clamp(colour, 0.0, 1.0), 1.0), cover(outer - r)));
}`);
