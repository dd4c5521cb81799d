import { AlphaType, ColorType, FilterMode, MipmapMode, Skia, TileMode } from '@shopify/react-native-skia';
import { compile } from '@/kit/canvas/shader';
import { CELL, COLUMNS, LANES, PAPER } from './looks';
import { READ } from './sim';

/** Which cells are open, and which only have a printed ring, one pixel each: made anew only when a hole is. */
export function holesShader(holes: readonly number[], marks: readonly number[]) {
  'worklet';
  const bytes = new Uint8Array(4 * LANES * COLUMNS).fill(255);
  for (let at = 0; at < holes.length; at++) {
    bytes[4 * at] = holes[at] ? 255 : 0;
    bytes[4 * at + 1] = marks.includes(at) ? 255 : 0;
  }
  const format = { width: LANES, height: COLUMNS, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Opaque };
  const image = Skia.Image.MakeImage(format, Skia.Data.fromBytes(bytes), 4 * LANES);
  return image?.makeShaderOptions(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, MipmapMode.None);
}

const f = (x: number) => x.toFixed(3);

/** The strip as it hangs: it comes over the rod, and goes down into the slot. */
export const STRIP = compile(`
uniform shader holes;
uniform float at;          // the column that is read just now
uniform float rod;         // how high the rod is
uniform float scale;       // pixels a point
uniform float4 finger;     // lane, column, how deep the punch is, and its light on the lane
uniform float2 jerk;       // how strong, and how far it has run up
uniform float day;
uniform float back;        // 1: one sees the back of it

float bell(float x) {
  return exp(-x * x);
}

float opened(float2 cell) {
  float2 c = floor(cell + 0.5);
  if (c.x < 0.0 || c.x > ${f(LANES - 1)} || c.y < 0.0 || c.y > ${f(COLUMNS - 1)}) return 0.0;
  float d = length(cell - c) * ${f(CELL)};
  return float(holes.eval(c + 0.5).r) * clamp((8.6 - d) * scale + 0.5, 0.0, 1.0);
}

half4 main(float2 p) {
  float bend = clamp((-p.y - rod + 9.0) / 24.0, 0.0, 0.999);
  float up = min(-p.y, rod - 9.0) + 24.0 * asin(bend) - ${f(READ)};
  float2 cell = float2(p.x / ${f(CELL)} + ${f((LANES - 1) / 2)}, at + up / ${f(CELL)});
  float ends = min(cell.y + ${f(PAPER.ahead)}, ${f(COLUMNS - 1 + PAPER.behind)} - cell.y) * ${f(CELL)};
  float side = ${f(PAPER.half)} - abs(p.x);
  // its corners are cut
  float edge = min(min(ends, side), (ends + side - 15.0) * 0.7071);
  float cover = clamp(edge * scale + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);

  float wave = jerk.x * bell((-p.y - jerk.y) / 46.0) * sin((-p.y - jerk.y) * 0.052);
  float light = 0.97 - 0.12 * (p.x / 390.0 + 0.5) - 0.05 * smoothstep(0.0, 500.0, -p.y) + 0.16 * wave;
  light -= 0.42 * exp(-max(-p.y - 14.0, 0.0) / 16.0);      // it bends towards the slot
  light += 0.13 * bell((bend - 0.42) / 0.3) - 0.62 * smoothstep(0.62, 1.0, bend);
  light += 0.035 * sin(-p.y * 0.0125 + 0.6) + 0.03 * bell((-p.y - 62.0) / 34.0);   // it never hangs quite flat
  float fibre = fract(sin(dot(floor(float2(cell.x * 16.0, cell.y * 30.0)), float2(12.99, 78.23))) * 43758.5);
  light += 0.014 * (fibre - 0.5);
  half3 ink = mix(half3(1.0, 0.935, 0.925), half3(0.80, 0.92, 0.88), half(back));

  // printed lines cross where one punches
  float2 off = abs(cell - floor(cell + 0.5)) * ${f(CELL)};
  float lane = floor(cell.x + 0.5);
  float beat = floor(cell.y + 0.5);
  float inside_ = clamp(edge - 5.0, 0.0, 1.0) * step(-0.5, cell.y) * step(cell.y, ${f(COLUMNS - 0.5)});
  float home = step(abs(lane - 5.0 * floor(lane / 5.0 + 0.01)), 0.1);
  float whole = step(abs(beat - 4.0 * floor(beat / 4.0 + 0.01)), 0.1);
  float print = max(clamp((0.42 + 0.3 * home - off.x) * 2.0 + 0.5, 0.0, 1.0) * (0.26 + 0.34 * home),
                    clamp((0.42 + 0.3 * whole - off.y) * 2.0 + 0.5, 0.0, 1.0) * (0.20 + 0.3 * whole));
  ink = mix(ink, half3(0.88, 0.42, 0.60), half(print * inside_ * (1.0 - 0.8 * back)));

  // a ring where a hole belongs
  float2 near = clamp(floor(cell + 0.5), float2(0.0), float2(${f(LANES - 1)}, ${f(COLUMNS - 1)}));
  float ring = float(holes.eval(near + 0.5).g) * bell((length(cell - near) * ${f(CELL)} - 8.2) / 1.5);
  ink = mix(ink, half3(0.78, 0.16, 0.42), half(0.9 * ring));

  // the lane under the finger shows the way down to its tooth
  float mine = bell((cell.x - finger.x) * 2.1) * step(cell.y, finger.y) * finger.w;
  ink = mix(ink, half3(1.0, 0.80, 0.50), half(0.55 * mine * (0.55 + 0.45 * smoothstep(finger.y - 9.0, finger.y, cell.y))));
  float2 q = (cell - finger.xy) * ${f(CELL)};
  float far = length(q);
  float dent = finger.z * bell((far - 10.5) / 3.6);
  light += dent * dot(q / max(far, 1.0), float2(0.30, -0.34)) - 0.25 * finger.z * smoothstep(10.0, 7.0, far);

  half3 c = ink * half(light) * half3(mix(mix(float3(0.86, 0.68, 0.70), float3(0.40, 0.30, 0.44), smoothstep(60.0, 560.0, length(p - float2(-190.0, -rod)))), float3(1.0), day));
  float hole = opened(cell);
  // light falls through on to the wall, a little lower to the right
  float lit = opened(cell - float2(0.2, -0.22));
  half4 behind = half4(0.0, 0.0, 0.0, half(0.56 - 0.42 * lit));
  // the thickness of the paper catches the light at the lower right
  float rim = hole * (1.0 - opened(cell + float2(0.045, -0.05)));
  behind = mix(behind, half4(c * 1.04, 1.0), half(rim));
  return mix(half4(c, 1.0), behind, half(hole)) * half(cover);
}
`);
