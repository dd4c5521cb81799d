import { Skia } from '@shopify/react-native-skia';
import { around, evenly, newPaint } from '@/kit/canvas/brush';
import { compile, rgb } from '@/kit/canvas/shader';
import { paintStill, type Still } from '@/kit/canvas/still';
import { FRAME, type Place } from './places';

export type Mode = {
  wall: [string, string, string];
  gold: string;
  share: [number, number, number];
  /** Fog in the light, what one sees through a line, fog in the shadow, and how bright gloss is. */
  fog: number[];
};

export const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    wall: ['#A9BDE6', '#8CA2D4', '#6C83BA'],
    gold: '#D9A63C',
    share: [1, 1, 1],
    fog: [0.945, 0.965, 0.985, 0.4, 0.62, 0.86, 0.74, 0.82, 0.91, 1],
  },
  dark: {
    wall: ['#3A4A78', '#28355E', '#161F40'],
    gold: '#96733A',
    share: [0.6, 0.62, 0.76],
    fog: [0.54, 0.61, 0.76, 0.13, 0.21, 0.42, 0.33, 0.4, 0.56, 0.62],
  },
};

/** A golden tube around the glass, and its shadow on the wall. */
const RING = (gold: string) =>
  compile(`
uniform float4 glass;
float far(float2 p) {
  float r = glass.z * 0.5;
  float2 q = p - glass.xy;
  if (q.y < r) return length(q - r) - r;
  float2 b = float2(abs(q.x - r) - r, q.y - glass.w);
  return min(max(b.x, b.y), 0.0) + length(max(b, 0.0));
}
half4 main(float2 p) {
  float wide = ${FRAME.toFixed(1)};
  float d = far(p);
  if (d > wide) {
    float s = far(p - float2(16, 17)) - wide;
    float dark = 0.44 / (1.0 + exp(s / 8.0)) + 0.3 * exp((wide - d) / 5.0);
    return half4(0.05, 0.08, 0.2, 1) * half(dark * 0.8);
  }
  if (d < -3.0) return half4(0);
  float2 way = normalize(float2(far(p + float2(1, 0)) - far(p - float2(1, 0)), far(p + float2(0, 1)) - far(p - float2(0, 1))) + 0.0001);
  float t = clamp((d - 0.5 * wide) / (0.5 * wide), -1.0, 1.0);
  float3 n = float3(way * t, sqrt(max(1.0 - t * t, 0.0)));
  float3 r = reflect(float3(0, 0, -1), n);
  float3 c = ${rgb(gold)};
  float up = dot(n, normalize(float3(-0.5, -0.62, 0.6)));
  // Metal mirrors a bright room above, and a dark floor.
  float room = 0.46 + 0.5 * smoothstep(-0.5, 0.9, -r.y * 0.75 - r.x * 0.5) + 0.3 * smoothstep(0.2, 0.8, up);
  room -= 0.16 * smoothstep(0.16, 0.0, abs(r.x * 0.5 + r.y * 0.8 - 0.12));
  c = c * room * 1.1;
  float gloss = smoothstep(0.13, 0.03, abs(dot(r.xy, float2(-0.63, -0.777)) - 0.74)) * smoothstep(0.1, 0.9, dot(n.xy, float2(-0.63, -0.777)) + 0.35);
  c += 0.55 * gloss * float3(1, 0.93, 0.76) * ${rgb(gold)} * 1.3;
  return half4(half3(clamp(c, 0.0, 1.0)), 1) * half(clamp((wide - d) * 2.0, 0.0, 1.0));
}`);

/** The wall, the table, and the frame without its glass. */
export function paintBath({ width, height, glass, plate }: Place, table: Still, { wall, gold }: Mode, over = newPaint()): Still {
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(around([0.1 * width, 0.08 * height], 1.1 * height, evenly(wall)));
      const ring = newPaint();
      ring.setShader(RING(gold).makeShader([glass.x, glass.y, glass.width, glass.height]));
      canvas.save();
      canvas.translate(width / 2, plate + 8);
      const scale = (1.03 * width) / 400;
      canvas.scale(scale, scale);
      canvas.drawImageRect(table.image, table.whole, table.place, over);
      canvas.restore();
      canvas.drawRect(Skia.XYWHRect(0, 0, width, plate + 46), ring);
    },
    2,
  );
}
