import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint, type SkShader, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import type { PlayArea } from '@/kit/frame/area';
import { MAP } from './pictures';
import type { SkyBasis } from './projection';
import { GAL_CENTER, GAL_POLE } from './sky';

/** What lies behind the stars: the colour of the night, the Milky Way from its map, and the last light above the wood. */
export const SKY = compile(`
uniform shader map;
uniform float2 res;
uniform float2 ctr;
uniform float scale;
uniform float3 cv;
uniform float3 ev;
uniform float3 nv;
uniform float3 gp;
uniform float3 gc;
uniform float mw;

half4 main(float2 p) {
  float2 q = (ctr - p) / scale;
  float r2 = dot(q, q);
  float z = (4.0 - r2) / (4.0 + r2);
  float k = 0.5 + 0.5 * z;
  float3 w = q.x * k * ev + q.y * k * nv + z * cv;

  float above = dot(w, gp);
  float along = atan(dot(w, cross(gp, gc)), dot(w, gc));
  above *= 1.9 - 0.9 * abs(above);
  half3 milk = map.eval(float2(0.5 - along / 6.2831853, 0.5 - 0.5 * above) * float2(${MAP.width}.0, ${MAP.height}.0)).rgb;

  float v = p.y / res.y;
  float low = smoothstep(0.5, 0.9, v);
  float3 colour = mix(float3(0.012, 0.016, 0.05), float3(0.035, 0.03, 0.085), v);
  colour += mw * (1.0 - 0.55 * low) * float3(milk * milk * half3(0.42, 0.38, 0.38) + milk * half3(0.29, 0.29, 0.37));
  colour += float3(0.07, 0.04, 0.09) * smoothstep(0.62, 1.0, v) + float3(0.05, 0.032, 0.05) * smoothstep(0.74, 0.88, v);
  float2 u = p / res - 0.5;
  colour *= 1.0 - 0.6 * dot(u, u);
  // Less than one step of the screen's brightness, so that the dark shows no bands.
  colour += (fract(52.9829189 * fract(dot(p, float2(0.06711056, 0.00583715)))) - 0.5) / 255.0;
  return half4(half3(colour), 1.0);
}`);

export type Air = { map: SkImage; milk: SkShader; paint: SkPaint };

export const newAir = (map: SkImage): Air => ({
  map,
  milk: map.makeShaderOptions(TileMode.Repeat, TileMode.Clamp, FilterMode.Linear, MipmapMode.None),
  paint: newPaint(),
});

const STRONG = 1;
const FAINT = 0.15;

export function drawAir(canvas: SkCanvas, { milk, paint }: Air, basis: SkyBasis, { width, height }: PlayArea, milky: boolean) {
  'worklet';
  const { c, e, n, scale, cx, cy } = basis;
  const seen = [width, height, cx, cy, scale, ...c, ...e, ...n, ...GAL_POLE, ...GAL_CENTER, milky ? STRONG : FAINT];
  const shader = SKY.makeShaderWithChildren(seen, [milk]);
  paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
  canvas.drawPaint(paint);
}
