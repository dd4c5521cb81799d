import { Skia } from '@shopify/react-native-skia';
import { around, evenly, newPaint } from '@/kit/canvas/brush';
import { compile, rgb } from '@/kit/canvas/shader';
import { paintStill, type Still } from '@/kit/canvas/still';
import { type Place, RIM } from './places';

export type Mode = {
  floor: [string, string, string];
  rim: string;
  share: [number, number, number];
  /** Shallow, deep, sun and sky: red, green and blue. */
  water: number[];
};

export const MODES: Record<'light' | 'dark', Mode> = {
  light: {
    floor: ['#B4E4DF', '#9ED2CE', '#83B9B8'],
    rim: '#F8F4E8',
    share: [1, 1, 1],
    water: [0.45, 0.9, 0.96, 0.2, 0.74, 0.87, 1, 0.98, 0.88, 0.86, 0.98, 1],
  },
  dark: {
    floor: ['#2B5256', '#1E4046', '#122A32'],
    rim: '#8E9C9C',
    share: [0.62, 0.64, 0.7],
    water: [0.13, 0.52, 0.62, 0.04, 0.29, 0.44, 0.62, 0.78, 0.76, 0.4, 0.62, 0.72],
  },
};

/** A thick white rim, round on both sides, and its shadow. */
const EDGE = (rim: string) =>
  compile(`
uniform float4 pool;
uniform float corner;
float far(float2 p) {
  float2 b = abs(p - pool.xy) - pool.zw + corner;
  return length(max(b, 0.0)) + min(max(b.x, b.y), 0.0) - corner;
}
half4 main(float2 p) {
  float wide = ${RIM.toFixed(1)};
  float d = far(p);
  if (d > wide) {
    float s = far(p - float2(14, 19)) - wide;
    return half4(0.02, 0.16, 0.18, 1) * half(0.8 * (0.42 / (1.0 + exp(s / 7.0)) + 0.28 * exp((wide - d) / 4.5)));
  }
  if (d < -4.0) return half4(0);
  float2 way = normalize(float2(far(p + float2(1, 0)) - far(p - float2(1, 0)), far(p + float2(0, 1)) - far(p - float2(0, 1))) + 0.0001);
  float t = clamp((d - 0.5 * wide) / (0.5 * wide), -1.0, 1.0);
  float lean = t * abs(t) * 0.95;
  float3 n = normalize(float3(way * lean, sqrt(max(1.0 - lean * lean, 0.02))));
  float lit = max(dot(n, normalize(float3(-0.5, -0.6, 0.66))), 0.0);
  float3 c = ${rgb(rim)} * (0.68 + 0.42 * lit) * mix(float3(0.86, 0.97, 1.0), float3(1), smoothstep(0.25, 0.62, lit));
  // The water throws its colour at the inner side.
  c = mix(c, c * float3(0.62, 0.95, 1.0), 0.45 * smoothstep(-0.4, -1.0, t));
  float3 r = reflect(float3(0, 0, -1), n);
  c += 0.13 * smoothstep(0.2, 0.04, abs(dot(r.xy, float2(-0.64, -0.77)) - 0.5)) * smoothstep(0.2, 0.9, dot(normalize(r.xy + 0.0001), float2(-0.64, -0.77)));
  return half4(half3(clamp(c, 0.0, 1.0)), 1) * half(clamp((wide - d) * 2.0, 0.0, 1.0));
}`);

export function paintDeck({ width, height, pool }: Place, { floor, rim }: Mode): Still {
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(around([0.1 * width, 0.06 * height], 1.12 * height, evenly(floor)));
      const edge = newPaint();
      edge.setShader(
        EDGE(rim).makeShader([pool.x + pool.width / 2, pool.y + pool.height / 2, pool.width / 2, pool.height / 2, pool.corner]),
      );
      canvas.drawRect(Skia.XYWHRect(0, 0, width, height), edge);
    },
    2,
  );
}
