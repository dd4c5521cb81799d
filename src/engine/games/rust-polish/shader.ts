import { FORMS, type Form } from '../../shared/forms/forms';
import type { Find } from './finds';

function asked(name: string, form: Form) {
  const lines: string[] = [];
  const answer = form.code(lines);
  return `float ${name}(float2 p) {\n  ${lines.join('\n  ')}\n  return ${answer};\n}`;
}

/** Paints what the metal shader has to know of a find: which way it looks, across and up, and its outline. */
export const mapShader = ({ body, relief, round, flat }: Find) => `
uniform float2 origin;
uniform float detail;
${FORMS}
${asked('outline', body)}
${relief.map(([form], n) => asked(`relief${n}`, form)).join('\n')}
float high(float2 p) {
  float d = -outline(p);
  if (d <= 0.0) return 0.0;
  d = blend(d, ${flat.toFixed(1)}, ${Math.max(8, 0.9 * flat).toFixed(1)});
  float t = clamp(1.0 - d / ${round.toFixed(1)}, 0.0, 1.0);
  float h = ${round.toFixed(1)} * sqrt(1.0 - t * t) * 0.9 + 0.3 * d;
  ${relief.map(([, lift], n) => `h += ${lift.toFixed(1)} * smoothstep(3.0, -3.0, relief${n}(p));`).join('\n  ')}
  return h;
}
half4 main(float2 at) {
  float2 p = at / detail + origin;
  float far = outline(p);
  if (far > 4.0) return half4(0.50196, 0.50196, 0.0, 1.0);
  float e = 0.8;
  float2 slope = float2(high(p + float2(e, 0.0)) - high(p - float2(e, 0.0)), high(p + float2(0.0, e)) - high(p - float2(0.0, e))) / (2.0 * e);
  float size = length(float3(slope, 1.0));
  return half4(half(0.50196 - 0.498 * slope.x / size), half(0.50196 + 0.498 * slope.y / size), half(clamp(0.5 - 0.25 * far, 0.0, 1.0)), 1.0);
}`;

/**
 * Rust, bare metal and mirror on one thing. `map` says which way it looks and where it ends, `growth` how rust grows, `coat` has rust, shine and
 * breath or oil of each cell. `room` is what it mirrors, sharp and beside it blurred.
 */
export const METAL = `
uniform shader map;
uniform shader growth;
uniform shader coat;
uniform shader room;
uniform float2 size;
uniform float2 mapSize;
uniform float2 grownSize;
uniform float2 cells;
uniform float side;      // of the room
uniform float2 tilt;
uniform float2 spin;     // cosine and sine of how far it is turned
uniform float lit;
uniform float glint;     // where a light runs along it, from 0 to 1

float2 grown(float2 p) {
  // rust and its blisters at a place
  float2 c = float2(coat.eval(p * cells).rg);
  float g = growth.eval(p * grownSize).r;
  return float2(c.x * 1.5 - 0.62 + g * 0.9 * smoothstep(0.0, 0.12, c.x), g);
}

half4 main(float2 at) {
  float2 p = at / size;
  float2 q = clamp(p * mapSize, float2(1.0), mapSize - 1.0);
  float3 here3 = float3(map.eval(q).rgb);
  float cover = smoothstep(0.36, 0.64, here3.b);
  if (cover <= 0.0) return half4(0.0);
  float2 face = (here3.rg - 0.50196) * 2.0;
  float3 n = float3(face, sqrt(max(0.02, 1.0 - dot(face, face))));
  // turned with the whole thing; y is up
  n = float3(spin.x * n.x + spin.y * n.y, -spin.y * n.x + spin.x * n.y, n.z);
  float3 light = normalize(float3(-0.52, 0.64, 0.57));
  float diffuse = clamp(0.5 + 0.62 * dot(n, light) - 0.1, 0.0, 1.2);
  float2 worked = float2(coat.eval(p * cells).gb);
  float shine = worked.x;
  float wet = smoothstep(0.04, 0.7, worked.y);
  shine = shine * shine * (3.0 - 2.0 * shine);

  // bare metal: grey, with the scratches of the wool
  float2 along = float2(0.88 * at.x + 0.47 * at.y, -0.47 * at.x + 0.88 * at.y);
  float scratch = sin(along.y * 2.7 + 2.0 * sin(along.x * 0.05)) * sin(along.y * 5.9 + 1.3 * sin(along.x * 0.031 + 1.0)) * sin(along.x * 0.11 + along.y * 0.9);
  float3 dull = mix(float3(0.30, 0.32, 0.37), float3(0.80, 0.82, 0.86), diffuse * 0.92 + 0.11 * scratch * (0.35 + 1.3 * growth.eval(p * grownSize).r));

  // what it mirrors: flat parts show a piece of the room, round ones bend all of it
  float2 look = float2(0.5, 0.72) + float2(n.x, -n.y) * float2(0.62, 0.62) + (p - 0.5) * float2(0.8, 1.16) + tilt * float2(-0.24, -0.2);
  // no steel is quite even
  look += 0.006 * float2(sin(at.y * 0.09 + 1.3 * sin(at.x * 0.05)), cos(at.x * 0.11 + at.y * 0.03));
  look = abs(mod(look + 1.0, 2.0) - 1.0);
  look = clamp(look, 0.012, 0.988) * side;
  float3 sharp = float3(room.eval(look).rgb);
  float3 soft = float3(room.eval(look + float2(side, 0.0)).rgb);
  float3 mirror = mix(soft, sharp, smoothstep(0.5, 0.95, shine) * smoothstep(0.45, 0.86, n.z));
  // polished steel is cool, and darker where it turns away
  mirror = mix(float3(dot(mirror, float3(0.3, 0.55, 0.15))), mirror, 0.74) * float3(0.97, 0.99, 1.04);
  mirror = mix(mirror, soft, 0.1) * (0.62 + 0.5 * diffuse) + 0.06;
  float rim = pow(1.0 - n.z, 2.0);
  mirror = mix(mirror, float3(0.9, 0.95, 1.0) * (0.35 + 0.65 * diffuse), 0.5 * rim);
  float3 colour = mix(dull, mirror, 0.1 + 0.9 * smoothstep(0.04, 0.75, shine));
  float3 back = reflect(float3(0.0, 0.0, -1.0), n);
  float spark = pow(max(0.0, dot(back, light)), mix(9.0, 60.0, shine));
  colour += spark * mix(0.16, 0.85, shine);
  // breath lies on it like milk
  colour = mix(colour, float3(0.80, 0.87, 0.93) * (0.5 + 0.5 * diffuse), 0.82 * wet);
  // a light runs along it at the end
  float run = p.x * 0.3 + p.y * 0.8;
  colour += 0.75 * exp(-pow((run - glint * 1.5 + 0.2) / 0.045, 2.0)) * step(0.001, glint) * step(glint, 0.999);

  // rust lies on it in blisters, with a lit edge and a shadow on the metal
  float2 here = grown(p);
  float2 lower = grown(p + float2(1.5, 1.7) / size);
  float2 upper = grown(p - float2(2.2, 2.6) / size);
  float rust = smoothstep(0.0, 0.07, here.x);
  float thrown = smoothstep(0.0, 0.2, upper.x) * (1.0 - rust);
  colour *= 1.0 - 0.42 * thrown;
  // red dust clings to its edge
  colour = mix(colour, float3(0.66, 0.36, 0.22), 0.5 * smoothstep(-0.16, 0.0, here.x) * (1.0 - rust) * (1.0 - shine));
  float relief = clamp((here.y - lower.y) * 2.6 + (min(here.x, 0.3) - min(lower.x, 0.3)) * 0.9, -0.5, 0.6);
  float bright = clamp(diffuse * 0.8 + relief * 0.75 + 0.06, 0.0, 1.25);
  float3 ochre = mix(float3(0.40, 0.15, 0.07), float3(0.86, 0.42, 0.20), bright);
  ochre = mix(ochre, ochre * float3(1.12, 1.2, 1.1) + float3(0.03, 0.03, 0.0), smoothstep(0.5, 0.85, here.y));
  ochre = mix(ochre * float3(0.72, 0.62, 0.62), ochre, smoothstep(0.12, 0.42, here.y));
  // with oil in it, it is dark, and shines
  ochre = mix(ochre, ochre * float3(0.46, 0.4, 0.42) + 0.3 * pow(clamp(bright, 0.0, 1.0), 5.0), 0.9 * wet);
  colour = mix(colour, ochre, rust);

  colour *= mix(float3(0.62, 0.64, 0.74), float3(1.0), max(lit, 0.7 * shine * (1.0 - rust)));
  return half4(half3(clamp(colour, 0.0, 1.0) * cover), half(cover));
}`;
