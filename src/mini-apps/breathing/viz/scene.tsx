import { FilterMode, MipmapMode, Picture, Skia, type SkPicture, TileMode } from '@shopify/react-native-skia';
import { useMemo, useState } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { BLACK, parseColor } from '@/kit/colour';
import { lerp } from '@/kit/random';
import type { SceneLayout } from '../host/layout';
import { keep, useDrawn } from './drawn';
import { compile, NOISE } from './shaders';
import { paintStill } from './still';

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

/** Pixels for one cell of the noise. */
const CELL = 32;

/** Three layers of noise, painted into an image: looking them up is far cheaper than working them out for every pixel. */
const CLOUDINESS = compile(`
${NOISE}

half4 main(float2 xy) {
  float2 p = xy / ${CELL}.0 - float2(0.0, 4.0);
  float sum = 0.5 * noise(p);
  p = 2.03 * p + float2(17.1, 9.3);
  sum += 0.25 * noise(p);
  p = 2.03 * p + float2(17.1, 9.3);
  sum += 0.125 * noise(p);
  return half4(half3(sum), 1.0);
}`);

const AIR = compile(`
uniform shader cloudiness;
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
  return cloudiness.eval((p + float2(0.0, 4.0)) * ${CELL}.0).r;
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

/** Large enough for ten minutes of drifting, and mirrored after that. */
export { paintStill as paintStillB } from './still';
export const paintCloudsForBench = () => paintClouds();
const paintClouds = () =>
  paintStill(
    [0, 0, 16 * CELL, 8 * CELL],
    (canvas) => {
      const paint = Skia.Paint();
      paint.setShader(CLOUDINESS.makeShader([]));
      canvas.drawPaint(paint);
    },
    1,
  ).image?.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None);

let clouds: ReturnType<typeof paintClouds>;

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
  const [mist] = useState(() => {
    clouds ??= paintClouds();
    return clouds;
  });
  const colours = useMemo(
    () => [...toShader(world.glow, world.glowK), ...toShader(world.mist, world.mistK), ...toShader(world.vig, world.vigK)],
    [world],
  );
  const { band, grain } = world;
  const [paint] = useState(() => Skia.Paint());
  const drawn = useDrawn<SkPicture>();
  // A picture, and not a shader among the canvas's elements: those look up the mist with a filter that is eight times as slow.
  const picture = useDerivedValue(() => {
    const s = stage ? stage.value : 1;
    const glowR = R * lerp(scaleIntro, 1, s) * (1.2 + 0.6 * fill.value);
    const centre = [width / 2, lerp(cyIntro, cyRun, s)];
    const recorder = Skia.PictureRecorder();
    const canvas = recorder.beginRecording(Skia.XYWHRect(0, 0, width, height));
    if (mist && width >= 1 && height >= 1) {
      const uniforms = [width, height, time.value, fill.value, ...centre, glowR, ...colours, ...band, grain];
      const air = AIR.makeShaderWithChildren(uniforms, [mist]);
      paint.setShader(air);
      canvas.drawPaint(paint);
      air.dispose();
    }
    const picture = recorder.finishRecordingAsPicture();
    recorder.dispose();
    return keep(drawn, picture);
  });
  return <Picture picture={picture} />;
}
