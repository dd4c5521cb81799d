/*
 * Draws rain from the time alone, so no drop keeps a state between frames. The streaks are painted
 * once, side by side in one image; at each change of `time` every drop only gets a new place,
 * written into objects that are used again. A drop, its sprite and its place share one index, so
 * the three lists must keep the same order.
 */
import { Picture, type SkCanvas, Skia, type SkRSXform } from '@shopify/react-native-skia';
import { useCallback, useMemo } from 'react';
import type { SharedValue } from 'react-native-reanimated';
import { fract, hash01 } from '../numbers/random';
import { fill } from './brush';
import { type Dots, drawDots } from './dots';
import { usePicture } from './scene';
import { paintStill, SHARP } from './still';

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
  // Undoes the sharper scale of the image and the 1 unit that a streak stands inside its cell.
  place.set(1 / SHARP, 0, x - 1, y - 1);
}

/** Falling rain, a little aslant. */
export function Drift({ width, height, time, count = 24, color = '#FFFFFF', seed = 1, opacity = 0.7 }: DriftProps) {
  // Equal `count` and `seed` give the same rain. `speed` counts falls a second: at 1.25 a drop is
  // through in 0.8 s, however high the area is.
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
  // Another function makes `usePicture` start its mapper anew, so this one must last from render
  // to render.
  const fall = useCallback(
    (canvas: SkCanvas, t: number) => {
      'worklet';
      const span = Math.max(1, height);
      drops.forEach(({ place, start, length, speed }, i) => {
        const age = fract(t * speed + start);
        // The jump back to the top stays out of sight: with a height of 480 and a length of 20,
        // `y` runs from -20 to 480.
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
  // The hooks run before `Drift` returns null, so even no drops need an image with some width.
  const { image } = paintStill([0, 0, 4 * Math.max(1, drops.length), 28], (canvas) => {
    for (const [i, { length }] of drops.entries()) {
      canvas.drawRRect(Skia.RRectXY(Skia.XYWHRect(4 * i + 1, 1, 1.1, length), 0.55, 0.55), fill(color));
    }
  });
  return {
    image,
    sprites: drops.map((_, i) => Skia.XYWHRect(4 * i * SHARP, 0, 4 * SHARP, 28 * SHARP)),
    places: drops.map(() => Skia.RSXform(0, 0, 0, 0)),
    paint: fill(`rgba(0,0,0,${opacity})`),
  };
}
