import { compile, rgb } from '@/kit/canvas/shader';
import { INKS, MOST_THINGS, RANGE, STEP, THICK } from './looks';
import { VASE } from './vase';

const number = (value: number) => value.toFixed(4);
const things = Array.from({ length: MOST_THINGS }, (_, n) => n);
const palette = INKS.map((ink, i) => `if (n < ${i + 0.5}) return ${rgb(ink)};`).join('\n  ');

const CLAY = `
float chance(float n) { return fract(sin(n * 12.9898) * 43758.5453); }

half3 clay(float2 p) {
  half3 own = mix(half3(0.13, 0.21, 0.36), half3(0.47, 0.65, 0.85), half(lit));
  own *= half(0.985 + 0.03 * chance(floor(p.x * 1.5) + 57 * floor(p.y * 1.5)));
  return own * half(1.05 - 0.12 * (p.x / area.x + p.y / area.y));
}`;

/** Clay that nobody has combed or painted: most of a sheet for a long time, and quickly drawn. */
export const clayShader = () =>
  compile(`
uniform float2 area;
uniform float lit;
${CLAY}

half4 main(float2 p) { return half4(clay(p), 1); }`);

/** Where a place of the window lies on a sheet that rolls up. */
const ROLL = `{
  // the sheet bends back at its sides, and its ends are cut
  float2 mid = float2(0.5, mix(0.5, ${number(VASE.middle)}, vase)) * area;
  float high = mix(area.y + 80, min(${number(VASE.high)} * area.x, ${number(VASE.highest)} * area.y), vase);
  float wide = ${number(VASE.wide)} * area.x;
  float size = mix(1.0, 0.74, vase);
  float top = mid.y - 0.5 * high;
  float s = (p.y - top) / high;
  float belly = s - ${number(VASE.belly)};
  float form = 0.4 + 0.6 * exp(-belly * belly / 0.09) + 0.2 * exp(-max(s, 0) / 0.05) + 0.06 * smoothstep(0.93, 1.0, s);
  float r = wide * mix(1.0, form, vase) / vase;
  float x = (p.x - mid.x) / r;
  float lean = ${number(VASE.lean)} * r * vase * vase;
  float over = abs(x);
  if (over >= 1) return half4(0);
  float front = sqrt(1 - x * x);
  float y = p.y - lean * front;
  float edge = clamp((1 - over) * r, 0, 1);
  if (y < top) {
    // into its mouth
    float rim = p.y - (top - lean * front);
    if (rim < 0) return half4(0);
    half3 dark = mix(half3(0.1, 0.13, 0.24), half3(0.34, 0.45, 0.66), half(clamp(0.5 + 0.6 * x, 0, 1) * smoothstep(0, 1.6 * lean, rim)));
    dark = mix(half3(0.82, 0.9, 0.98), dark, half(smoothstep(1.2, 3.2, rim)));
    return half4(dark * half(lit * 0.4 + 0.6), 1) * half(clamp(rim, 0, 1) * edge);
  }
  if (y > top + high) return half4(0);
  cover = half(edge * clamp(top + high - y, 0, 1));
  // in the end the whole sheet is seen from the front, and goes on behind as in a mirror
  float reach = mix(wide / (vase * size), area.x / 3.1416, vase * vase);
  float round = mod(area.x * 0.5 + (asin(x) + turn) * reach, 2 * area.x);
  side = round > area.x ? -1.0 : 1.0;
  q = float2(side < 0 ? 2 * area.x - round : round, area.y * 0.5 + (y - mid.y) / size);
  body = normalize(float3(x * vase, 0.25 * (s - 0.5) * vase, mix(1.0, front, vase)));
}`;

/** The light of the room on a vase. */
const SHEEN = `{
  float light = 0.5 + 0.62 * max(0, dot(body, normalize(float3(-0.55, -0.35, 0.76))));
  all *= half(mix(1.0, light, vase));
  all += half(0.3 * vase * vase * smoothstep(0.13, 0.02, abs(body.x + 0.5)) * smoothstep(0.13, 0.02, abs(body.y + 0.02)));
}`;

/**
 * The sheet. `field` has a pixel for each arrow; nine of them make one smooth height, and its contour lines are the threads. Around things
 * the plane is bent as water bends around a pile. One that lies flat needs much less than one that `rolls` up.
 */
export const sheetShader = (rolls: boolean) =>
  compile(`
uniform shader field;
uniform float2 area;
${things.map((n) => `uniform float4 thing${n};`).join('\n')}
uniform float top;
uniform float bottom;
uniform float turn;
uniform float lit;
uniform float vase;
uniform float dry;

half3 ink(float n) {
  n = mod(n, ${number(INKS.length)});
  ${palette}
  return ${rgb(INKS[0])};
}

// how far a place is moved, and how that changes around it
float2 moved;
float3 turned;

void bend(float2 p, float4 thing) {
  float2 d = p - thing.xy;
  float far = max(dot(d, d), 1.0);
  float part = min(1.0, thing.z * thing.z / far);
  float own = 2 * part / far * step(part, 0.999);
  moved -= part * d;
  turned += float3(own * d.x * d.x - part, own * d.x * d.y, own * d.y * d.y - part);
}

// height, its slope, paint, combing
float fresh;
void line(float2 at, float3 wx, float3 sx, float w, float s, inout float4 sum) {
  float3 a = float3(field.eval(at).rgb) * 255;
  float3 b = float3(field.eval(at + float2(1, 0)).rgb) * 255;
  float3 c = float3(field.eval(at + float2(2, 0)).rgb) * 255;
  float3 h = (floor(float3(a.x, b.x, c.x) + 0.5) * 256 + floor(float3(a.y, b.y, c.y) + 0.5)) * ${number(RANGE / 65535)};
  float3 wet = max(float3(a.z, b.z, c.z) - 128, 0);
  float across = dot(h, wx);
  sum += float4(across * w, dot(h, sx) * w, across * s, dot(wet, wx) * w / 127);
  fresh += w * dot(float3(a.z, b.z, c.z) * step(float3(a.z, b.z, c.z), float3(127.5)), wx) / 127;
}

float4 look(float2 p) {
  float2 g = p / ${number(STEP)} + 1;
  float2 at = floor(g + 0.5);
  float2 f = g - at;
  float3 wx = float3(0.5 * (0.5 - f.x) * (0.5 - f.x), 0.75 - f.x * f.x, 0.5 * (0.5 + f.x) * (0.5 + f.x));
  float3 wy = float3(0.5 * (0.5 - f.y) * (0.5 - f.y), 0.75 - f.y * f.y, 0.5 * (0.5 + f.y) * (0.5 + f.y));
  float3 sx = float3(f.x - 0.5, -2 * f.x, f.x + 0.5);
  float3 sy = float3(f.y - 0.5, -2 * f.y, f.y + 0.5);
  float4 sum = float4(0);
  fresh = 0;
  line(at - 0.5, wx, sx, wy.x, sy.x, sum);
  line(at + float2(-0.5, 0.5), wx, sx, wy.y, sy.y, sum);
  line(at + float2(-0.5, 1.5), wx, sx, wy.z, sy.z, sum);
  return sum;
}

${CLAY}

half4 main(float2 p) {
  float2 q = p;
  float3 body = float3(0, 0, 1);
  float side = 1;
  half cover = 1;
  ${rolls ? ROLL : ''}
  moved = float2(0);
  turned = float3(0);
  ${things.map((n) => `bend(q, thing${n});`).join('\n  ')}
  float4 seen = look(q + moved);
  float2 slope = (seen.yz + float2(dot(turned.xy, seen.yz), dot(turned.yz, seen.yz))) / ${number(STEP)};
  slope.x *= side;
  float steep = max(length(slope), 0.004);
  float2 over = slope / steep;

  // the ground: wet clay, a little ribbed where it was just combed
  float rib = sin(12.566 * seen.x) * dot(over, float2(0.6, 0.8));
  half3 ground = clay(p);
  float n = floor(seen.x);
  float far = (seen.x - n - 0.5) / steep;
  float gap = 0.5 / steep;
  float thick = min(${number(THICK)}, gap - 0.7);
  // where the threads part widely, others find the gaps
  float between = min(${number(THICK)}, gap - thick - 0.7);
  between *= smoothstep(0.6, 2.4, between);
  float other = far > 0 ? far - gap : far + gap;
  if (between > 0.3 && abs(other) - between < abs(far) - thick) {
    n += far > 0 ? 101.5 : 100.5;
    far = other;
    thick = between;
  }
  float start = 0.12 + 0.62 * chance(floor(n));
  // the words above and below stand on bare clay
  float bare = min(1.0, 4 * vase);
  float grown = clamp((seen.w - start) / 0.2, 0, 1);
  float inside = smoothstep(0.0, 16.0, q.y - top * (1 - bare)) * smoothstep(0.0, 16.0, mix(bottom, 2 * area.y, bare) - q.y);
  grown *= inside;
  thick *= sqrt(grown);

  ground *= half(1 + mix(0.75, 0.42, lit) * fresh * rib * (1 - grown));
  float away = abs(far) - thick;
  float behind = dot(over * sign(far), float2(0.6, 0.8));
  // shadows don't end with a thread
  float wet = inside * min(smoothstep(0.2, 0.85, seen.w), 4 * grown + smoothstep(0.7, 0.95, seen.w));
  ground *= half(1 - wet * 0.6 * smoothstep(7.0, 0.5, gap - thick - max(0, between)));
  ground *= half(1 - wet * (0.34 + 0.26 * behind) * smoothstep(4.5 + 3 * behind, -0.5, away));

  float t = clamp(far / max(thick, 0.1), -1, 1);
  float3 normal = normalize(float3(over * t * 0.96, sqrt(max(0.05, 1 - t * t))));
  float sun = dot(normal, float3(-0.5, -0.62, 0.605));
  half3 own = ink(n < 100 ? n : n + 3);
  half3 colour = own * half(0.6 + 0.52 * max(0, sun)) * mix(half3(0.78, 0.78, 0.9), half3(1), half(smoothstep(-0.5, 0.4, sun)));
  // the shine lies along the thread in dashes
  float along = dot(p, float2(-over.y, over.x));
  float dash = smoothstep(-0.3, 1.1, sin(along * 0.04 + 7 * chance(n + 3)) + 0.5 * sin(along * 0.11 + n));
  float most = length(float2(dot(over, float2(0.5, 0.62)), 0.605));
  float shine = smoothstep(0.968, 0.998, sun / most) * smoothstep(0.6, 0.92, most) * dash;
  colour += half(0.6 * (1 - 0.75 * dry) * shine * smoothstep(2.5, 5.5, thick));
  colour *= mix(half3(0.6, 0.64, 0.76), half3(1), half(lit));
  half3 all = mix(ground, colour, half(clamp(0.5 - away, 0, 1) * step(0.02, grown)));
  ${rolls ? SHEEN : ''}
  return half4(clamp(all, 0, 1), 1) * cover;
}`);
