import { BlurStyle, type SkCanvas, Skia } from '@shopify/react-native-skia';
import { CUP_PIXELS, REACH } from '@/engine/games/sudoku/cup';
import { compile } from '@/kit/canvas/shader';
import type { Colour } from '@/kit/numbers/colour';
import { LIT } from '../../shared/wood/shaders';

const GLAZE: Colour = [246, 238, 222];
const GLAZE_LINE: Colour = [79, 111, 166];

const CUP = compile(`${LIT}
uniform float pixels;   // of one saucer's radius
uniform float3 glaze;
uniform float3 line;
uniform float dim;

const float3 TEA = float3(0.66, 0.31, 0.09);
const float2 RIM = float2(0.0, -0.3);

float3 shine(float3 c, float3 n, float gloss) {
  n = normalize(n);
  float lit = dot(n, LIGHT) / LIGHT.z;
  float spot = pow(saturate(dot(n, normalize(LIGHT + float3(0.0, 0.0, 1.0)))), 60.0);
  return c * (0.42 + 0.58 * clamp(lit, 0.0, 1.5)) + gloss * spot;
}

void lay(inout float4 under, float3 c, float cover) { under = mix(under, float4(c, 1.0), saturate(cover)); }

half4 main(float2 at) {
  float2 p = at / pixels - ${REACH};
  float fine = pixels;
  float4 c = float4(0.0);

  // The saucer: a raised rim, a slope, a flat well.
  float r = length(p);
  float2 way = p / max(r, 0.001);
  float slope = 0.5 * smoothstep(0.5, 0.62, r) * smoothstep(0.98, 0.84, r) - 1.5 * smoothstep(0.93, 1.0, r);
  float3 plate = shine(glaze, float3(-way * slope, 1.0), 0.12);
  plate = mix(plate, plate * line * 1.15, smoothstep(0.018, 0.008, abs(r - 0.87)) + 0.6 * smoothstep(0.008, 0.0, abs(r - 0.81)));
  float2 below = p - float2(0.2, 0.2);
  plate *= 1.0 - 0.55 * smoothstep(0.68, 0.36, length(below));
  lay(c, plate, 0.5 + (1.0 - r) * fine);

  // The handle, a loop of clay to the lower right.
  float2 h = p - float2(0.62, -0.07);
  h = float2(0.92 * h.x + 0.39 * h.y, -0.39 * h.x + 0.92 * h.y);
  float loop = length(h * float2(0.9, 1.25)) - 0.2;
  float tube = abs(loop) / 0.06;
  float3 ear = shine(glaze, float3(normalize(h) * clamp(loop / 0.06, -1.0, 1.0) * 1.2, 1.0), 0.4);
  lay(c, ear, 0.5 + (1.0 - tube) * 0.06 * fine);

  // The wall, from the foot up to the rim.
  float wall = -1.0;
  float high = 0.0;
  for (int i = 0; i <= 14; i++) {
    float t = float(i) / 14.0;
    float inside = mix(0.3, 0.56, sqrt(t)) - length(p - RIM * t);
    if (inside > wall) { wall = inside; high = t; }
  }
  float2 out_ = normalize(p - RIM * high + 0.0001);
  float3 side = shine(glaze, float3(out_ * 1.5, 0.75), 0.3) * mix(0.72, 1.0, smoothstep(-0.1, 0.35, 0.3 - p.y + 0.25));
  lay(c, side, 0.5 + wall * fine);

  // The rim, the wall inside, and the tea.
  float2 q = p - RIM;
  r = length(q);
  way = q / max(r, 0.001);
  float3 lip = shine(glaze, float3(way * clamp((r - 0.535) / 0.028, -1.0, 1.0) * 1.1, 1.0), 0.5);
  lay(c, lip, 0.5 + (0.563 - r) * fine);
  float3 inner = shine(glaze, float3(-way * 1.3, 0.9), 0.1) * 0.92;
  lay(c, inner, 0.5 + (0.508 - r) * fine);
  float2 s = q - float2(0.0, 0.035);
  r = length(s);
  float deep = smoothstep(0.46, 0.1, r);
  float3 tea = TEA * mix(1.5, 0.72, deep);
  float from = dot(s / max(r, 0.001), SIDE);
  tea *= 1.0 - 0.5 * smoothstep(0.2, 0.44, r) * smoothstep(0.1, 0.9, from);
  tea += float3(0.75, 0.42, 0.14) * smoothstep(0.045, 0.0, abs(r - 0.37)) * smoothstep(-0.35, -1.0, from) * 0.75;
  // The window, bent along the brim, where the tea climbs up the wall.
  tea += float3(1.0, 0.92, 0.78) * 0.62 * smoothstep(0.03, 0.0, abs(r - 0.345)) * smoothstep(0.8, 0.99, from);
  lay(c, tea, 0.5 + (0.452 - r) * fine);
  return half4(half3(saturate(c.rgb) * dim * mix(float3(1.12, 0.94, 0.7), float3(1.0), dim)), half(c.a)); // laid over nothing, the colours already carry their cover
}`);

/** A cup of tea on its saucer. `dim` is 1 by day and less in the evening. */
export function paintCup(canvas: SkCanvas, dim: number) {
  const radius = CUP_PIXELS / (2 * REACH);
  const dark = Skia.Paint();
  const middle = CUP_PIXELS / 2;
  for (const [blur, opacity, away] of [
    [0.1, 0.42, 0.12],
    [0.03, 0.4, 0.04],
  ]) {
    dark.setColor(Float32Array.of(0.05, 0.03, 0.06, opacity));
    dark.setMaskFilter(Skia.MaskFilter.MakeBlur(BlurStyle.Normal, blur * radius, true));
    canvas.drawCircle(middle + away * radius, middle + 1.2 * away * radius, 0.98 * radius, dark);
  }
  const paint = Skia.Paint();
  const [tint, band] = [GLAZE, GLAZE_LINE].map((colour) => colour.map((channel) => channel / 255));
  paint.setShader(CUP.makeShader([radius, ...tint, ...band, dim]));
  canvas.drawPaint(paint);
}
