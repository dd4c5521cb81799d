import { Fill, Shader, Skia } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { BLACK, parseColor } from '@/kit/colour';
import { lerp } from '@/kit/random';
import type { SceneLayout } from '../host/layout';
import { NOISE } from './noise';

/** The air of a scene. Each colour has a strength from 0 to 1. */
export type AtmosWorld = {
  /** Around the figure. */
  glow: string;
  glowK: number;
  /** Drifts through the `band`, given as shares of the height. */
  mist: string;
  mistK: number;
  band: readonly [number, number];
  /** Darkens the sides and the foot. */
  vig: string;
  vigK: number;
  grain: number;
};

// Mist and glow are left out where they cannot be seen: this runs for every pixel, at every frame.
const AIR = Skia.RuntimeEffect.Make(`
uniform float2 res;
uniform float time;
uniform float fill;
uniform float2 c;
uniform float glowR;
uniform float4 glow;
uniform float4 mist;
uniform float4 vig;
uniform float2 band;
uniform float grain;
${NOISE}

float fbm(float2 p) {
  float sum = 0.5 * noise(p);
  p = 2.03 * p + float2(17.1, 9.3);
  sum += 0.25 * noise(p);
  p = 2.03 * p + float2(17.1, 9.3);
  return sum + 0.125 * noise(p);
}

half4 main(float2 xy) {
  float2 uv = xy / res;
  float top = smoothstep(0.0, 0.1, uv.y);

  float d = distance(xy, c) / max(glowR, 1.0);
  float g = exp(-1.5 * d * d) * glow.a * (0.4 + 0.6 * fill) * top;

  float m = smoothstep(band.x - 0.15, band.x, uv.y) * (1.0 - smoothstep(band.y, band.y + 0.15, uv.y)) * mist.a * top;
  if (m > 0.0) {
    float2 q = float2(2.4 * res.x / res.y * uv.x + 0.016 * time, 3.2 * uv.y - 0.005 * time);
    m *= smoothstep(0.3, 0.72, fbm(q + float2(fbm(0.6 * q + 0.012 * time), 0.0)));
  }

  float2 away = float2(1.3 * (uv.x - 0.5), 1.1 * max(uv.y - 0.3, 0.0));
  float v = smoothstep(0.3, 1.05, length(away)) * vig.a * smoothstep(0.0, 0.18, uv.y);

  float light = clamp(g + m, 0.0, 1.0);
  float n = (hash(xy) - 0.5) * 2.0 * grain * smoothstep(0.0, 48.0, xy.y);
  float3 colour = glow.rgb * g + mist.rgb * m + vig.rgb * v * (1.0 - light) + max(n, 0.0);
  float alpha = clamp(light + v * (1.0 - light) + abs(n), 0.0, 1.0);
  return half4(half3(min(colour, alpha)), half(alpha));
}`);

const toShader = (text: string, strength: number) => [...(parseColor(text) ?? BLACK).map((channel) => channel / 255), strength];

type AtmosProps = {
  width: number;
  height: number;
  L: SceneLayout;
  time: SharedValue<number>;
  fill: SharedValue<number>;
  /** From the intro to a session; without it, a session. */
  stage?: SharedValue<number>;
  world: AtmosWorld;
};

/** The air behind a figure: a glow that breathes with it, drifting mist, darker edges and a fine grain. */
export function Atmos({ width, height, L, time, fill, stage, world }: AtmosProps) {
  const { R, cyIntro, cyRun, scaleIntro } = L;
  const air = useMemo(
    () => ({
      glow: toShader(world.glow, world.glowK),
      mist: toShader(world.mist, world.mistK),
      vig: toShader(world.vig, world.vigK),
      band: [...world.band],
      grain: world.grain,
    }),
    [world],
  );
  const uniforms = useDerivedValue(() => {
    const s = stage ? stage.value : 1;
    return {
      res: [Math.max(1, width), Math.max(1, height)],
      time: time.value,
      fill: fill.value,
      c: [width / 2, lerp(cyIntro, cyRun, s)],
      glowR: R * lerp(scaleIntro, 1, s) * (1.2 + 0.6 * fill.value),
      ...air,
    };
  });
  if (!AIR || width < 1 || height < 1) return null;
  return (
    <Fill>
      <Shader source={AIR} uniforms={uniforms} />
    </Fill>
  );
}
