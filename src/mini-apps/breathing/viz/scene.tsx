import { AlphaType, BlendMode, ColorType, FilterMode, MipmapMode, Picture, type SkImage, Skia, TileMode } from '@shopify/react-native-skia';
import { useMemo, useState } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { across, evenly } from '@/kit/canvas/brush';
import { useShaded } from '@/kit/canvas/shaded';
import { compile, HASH } from '@/kit/canvas/shader';
import { paintStill, record } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { BLACK, parseColor } from '@/kit/numbers/colour';
import { fract, lerp } from '@/kit/numbers/random';
import { useSteps } from '../breath/values';
import type { SceneLayout } from '../host/layout';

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

/** Pixels for one cell of the mist's noise. */
const CELL = 16;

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
${HASH}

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

/**
 * Three layers of noise, each finer and fainter than the one before: looking them up in an image is far cheaper than working them
 * out for every pixel. The mist drifts over the image's mirrored edges without a seam.
 */
function paintClouds() {
  const columns = 12;
  const rows = 8;
  const { image } = paintStill(
    [0, 0, columns * CELL, rows * CELL],
    (canvas) => {
      const paint = Skia.Paint();
      paint.setBlendMode(BlendMode.Plus);
      let [x, y, size] = [0, -4, 1];
      for (const strength of [0.5, 0.25, 0.125]) {
        const [left, top] = [Math.floor(x), Math.floor(y)];
        paint.setAlphaf(strength);
        canvas.save();
        canvas.scale(CELL / size, CELL / size);
        canvas.translate(left - x - 0.5, top - y - 0.5);
        // With these weights, from one pixel to the next the image changes as smooth noise does.
        canvas.drawImageCubic(chance(left, top, columns * size + 3, rows * size + 3), 0, 0, 0, 0, paint);
        canvas.restore();
        [x, y, size] = [2.03 * x + 17.1, 2.03 * y + 9.3, 2.03 * size];
      }
    },
    1,
  );
  return image.makeShaderOptions(TileMode.Mirror, TileMode.Mirror, FilterMode.Linear, MipmapMode.None);
}

/** An image of grey pixels, each from a hash of its place. */
function chance(left: number, top: number, columns: number, rows: number) {
  const [width, height] = [Math.ceil(columns), Math.ceil(rows)];
  const pixels = new Uint8Array(4 * width * height).fill(255);
  for (let i = 0; i < width * height; i++) pixels.fill(255 * hash(left + (i % width), top + Math.floor(i / width)), 4 * i, 4 * i + 3);
  const format = { width, height, alphaType: AlphaType.Opaque, colorType: ColorType.RGBA_8888 };
  return Skia.Image.MakeImage(format, Skia.Data.fromBytes(pixels), 4 * width) as SkImage;
}

/** The shader's hash. */
function hash(x: number, y: number) {
  const [across, down] = [fract(x * 0.1031), fract(y * 0.1031)];
  const mixed = across * (down + 33.33) + down * (across + 33.33) + across * (across + 33.33);
  return fract((across + down + 2 * mixed) * (across + mixed));
}

let clouds: ReturnType<typeof paintClouds>;

const toShader = (text: string, strength: number) => [...(parseColor(text) ?? BLACK).map((channel) => channel / 255), strength];

type AtmosProps = {
  width: number;
  height: number;
  layout: Pick<SceneLayout, 'radius' | 'runY'> & Partial<SceneLayout>;
  time: SharedValue<number>;
  fill: SharedValue<number>;
  /** From the intro to a session; without it, a session. */
  stage?: SharedValue<number>;
  world: AtmosWorld;
};

/** The air behind a figure: a glow that breathes with it, drifting mist, darker edges and a fine grain. */
export function Atmos({ width, height, layout, time, fill, stage, world }: AtmosProps) {
  const { radius, runY, intro } = layout;
  const [mist] = useState(() => {
    clouds ??= paintClouds();
    return clouds;
  });
  const { band, grain } = world;
  const colours = useMemo(
    () => [...toShader(world.glow, world.glowK), ...toShader(world.mist, world.mistK), ...toShader(world.vig, world.vigK)],
    [world],
  );
  const t = useSteps(time, 1 / 15);
  const f = useSteps(fill, 1 / 50);
  const uniforms = useDerivedValue(() => {
    const s = stage && intro ? stage.value : 1;
    const { y, scale } = intro ? intro.value : { y: runY, scale: 1 };
    const glowR = radius * lerp(scale, 1, s) * (1.2 + 0.6 * f.value);
    const centre = [width / 2, lerp(y, runY, s)];
    return [width, height, t.value, f.value, ...centre, glowR, ...colours, ...band, grain];
  });
  const all = useMemo(() => Skia.XYWHRect(0, 0, width, height), [width, height]);
  const picture = useShaded(AIR, uniforms, mist, all);
  if (width < 1 || height < 1) return null;
  return <Picture picture={picture} />;
}

/** Lets a scene begin softly at its upper edge, where the screen's header ends. It comes last in the canvas. */
export function Haze({ width, height }: PlayArea) {
  const haze = useMemo(() => {
    const reach = 0.065 * height; // the sun and the moons stand below it
    const fade = across([0, 0], [0, reach], evenly(['rgba(0,0,0,0)', '#000000']), BlendMode.DstIn);
    return record((canvas) => canvas.drawRect(Skia.XYWHRect(0, 0, width, reach), fade));
  }, [width, height]);
  return <Picture picture={haze} />;
}
