import {
  BlurMask,
  Circle,
  Group,
  Picture,
  RadialGradient,
  type SkCanvas,
  type SkHostRect,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRSXform,
  type SkRuntimeEffect,
  type SkShader,
  vec,
} from '@shopify/react-native-skia';
import { type ComponentProps, useCallback, useMemo, useState } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { usePicture } from '@/kit/scene';
import { fract, hash01 } from './common';
import { ink, paintStill, record, SHARP, SMOOTH } from './still';

type GlowProps = ComponentProps<typeof Circle> & { blur: number };

/** A circle that melts into its surroundings. */
export function Glow({ blur, ...circle }: GlowProps) {
  return (
    <Circle {...circle}>
      <BlurMask blur={blur} style="normal" />
    </Circle>
  );
}

type DiscProps = {
  r: SharedValue<number>;
  /** Softens its edge outwards, by so many radii. */
  soft?: number;
  /** Where the light falls on it, above its centre, and how far it reaches: in radii. */
  light: number;
  reach: number;
  colors: string[];
  positions: number[];
};

/** A disc that looks round. */
export function Disc({ r, soft, light, reach, colors, positions }: DiscProps) {
  const transform = useDerivedValue(() => [{ scale: r.value }]);
  return (
    <Group transform={transform}>
      <RadialGradient c={vec(0, -light)} r={reach} colors={colors} positions={positions} />
      {soft && <Glow r={1} blur={soft} />}
      <Circle r={1} />
    </Group>
  );
}

/** Fills a place with a shader that looks up an image. Among the elements of a canvas, its filter would be eight times as slow. */
export function useShaded(effect: SkRuntimeEffect, uniforms: SharedValue<number[]>, image: SkShader, place: SkHostRect) {
  const [paint] = useState(() => Skia.Paint());
  const draw = useCallback(
    (canvas: SkCanvas, now: number[]) => {
      'worklet';
      const shader = effect.makeShaderWithChildren(now, [image]);
      paint.setShader(shader);
      canvas.drawRect(place, paint);
      shader.dispose();
    },
    [effect, image, place, paint],
  );
  return usePicture(uniforms, draw);
}

type StarsProps = { width: number; height: number; count?: number; color?: string; top?: number; bottom?: number; seed?: number };

/** Near, far and bright stars. */
const SKY = [
  { opacity: 0.6, shine: 0 },
  { opacity: 0.35, shine: 0 },
  { opacity: 0.7, shine: 1.6 },
];
const STAR = 1.5;

/** A still night sky between two shares of the height. */
export function Stars({ width, height, count = 70, color = '#FFFFFF', top = 0, bottom = 1, seed = 1 }: StarsProps) {
  const sky = useMemo(() => {
    const layers: { x: number; y: number; r: number }[][] = [[], [], []];
    for (let i = 0; i < count; i++) {
      const bright = i % 11 === 0;
      layers[bright ? 2 : i % 2 ? 0 : 1].push({
        x: hash01(3 * i + seed) * width,
        y: (top + hash01(7 * i + 11 * seed) * (bottom - top)) * height,
        r: 0.5 + 1.1 * hash01(13 * i + seed) + (bright ? 0.8 : 0),
      });
    }
    return record((canvas) => {
      for (const [layer, { opacity, shine }] of SKY.entries()) {
        const stars = makeDots(layers[layer].length, STAR, opacity, dot(color, STAR, shine));
        for (const [i, { x, y, r }] of layers[layer].entries()) putDot(stars.places[i], x, y, r, STAR);
        drawDots(canvas, stars);
      }
    });
  }, [width, height, count, color, top, bottom, seed]);
  return <Picture picture={sky} />;
}

/** Any number of small pictures that are drawn at once: a path of many small circles is slow. */
export type Dots = { image: SkImage; sprites: SkHostRect[]; places: SkRSXform[]; paint: SkPaint };

export function drawDots(canvas: SkCanvas, { image, sprites, places, paint }: Dots) {
  'worklet';
  if (places.length) canvas.drawAtlas(image, sprites, places, paint, undefined, undefined, SMOOTH);
}

/** A dot's picture is so many radii wide, to have room for its shine. */
const ROOM = 8;

/** Dots that are all painted alike, around the origin and with a radius of `r`, which should be about their real one. */
export function makeDots(count: number, r: number, opacity: number, paint: (canvas: SkCanvas) => void): Dots {
  const size = ROOM * r;
  return {
    image: paintStill([-size / 2, -size / 2, size, size], paint).image,
    sprites: Array.from({ length: count }, () => Skia.XYWHRect(0, 0, size * SHARP, size * SHARP)),
    places: Array.from({ length: count }, () => Skia.RSXform(0, 0, 0, 0)),
    paint: ink(`rgba(0,0,0,${opacity})`),
  };
}

/** Paints a dot with a shine around it. */
export const dot = (color: string, r: number, shine: number) => (canvas: SkCanvas) => {
  if (shine) canvas.drawCircle(0, 0, r, ink(color, { blur: shine }));
  canvas.drawCircle(0, 0, r, ink(color));
};

/** Puts a dot where it belongs. `painted` is the radius that it was made with. */
export function putDot(place: SkRSXform, x: number, y: number, r: number, painted: number) {
  'worklet';
  place.set(r / painted / SHARP, 0, x - (ROOM / 2) * r, y - (ROOM / 2) * r);
}

type DriftProps = {
  width: number;
  height: number;
  /** In seconds. */
  time: SharedValue<number>;
  count?: number;
  color?: string;
  seed?: number;
  opacity?: number;
};

function putStreak(place: SkRSXform, x: number, y: number) {
  'worklet';
  place.set(1 / SHARP, 0, x - 1, y - 1);
}

/** Falling rain, a little aslant. */
export function Drift({ width, height, time, count = 24, color = '#FFFFFF', seed = 1, opacity = 0.7 }: DriftProps) {
  const drops = useMemo(
    () =>
      Array.from({ length: count }, (_, i) => ({
        place: hash01(3 * i + seed),
        start: hash01(7 * i + 11 * seed),
        length: 10 + 16 * hash01(13 * i + 5 * seed),
        speed: 0.9 + 0.5 * hash01(17 * i + 3 * seed),
      })),
    [count, seed],
  );
  const streaks = useMemo(() => makeStreaks(drops, color, opacity), [drops, color, opacity]);
  const fall = useCallback(
    (canvas: SkCanvas, t: number) => {
      'worklet';
      const span = Math.max(1, height);
      drops.forEach(({ place, start, length, speed }, i) => {
        const age = fract(t * speed + start);
        putStreak(streaks.places[i], place * width - 18 * age, age * (span + length) - length);
      });
      drawDots(canvas, streaks);
    },
    [width, height, drops, streaks],
  );
  const rain = usePicture(time, fall);
  if (width < 1 || height < 1 || count < 1) return null;
  return <Picture picture={rain} />;
}

/** One streak for each drop, painted side by side. */
function makeStreaks(drops: { length: number }[], color: string, opacity: number): Dots {
  const { image } = paintStill([0, 0, 4 * Math.max(1, drops.length), 28], (canvas) => {
    for (const [i, { length }] of drops.entries()) {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(4 * i + 1, 1, 1.1, length), 0.55, 0.55), ink(color));
    }
  });
  return {
    image,
    sprites: drops.map((_, i) => Skia.XYWHRect(4 * i * SHARP, 0, 4 * SHARP, 28 * SHARP)),
    places: drops.map(() => Skia.RSXform(0, 0, 0, 0)),
    paint: ink(`rgba(0,0,0,${opacity})`),
  };
}
