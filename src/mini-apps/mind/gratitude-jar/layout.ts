import type { PlayArea } from '@/kit/frame/area';
import { clamp } from '@/kit/numbers/random';

/** The radius of the folded star before its flight, and the height of the slip that it is folded from. */
export const R0 = 26;
export const STRIP_H = 46;

export type JarLayout = ReturnType<typeof placeJar>;

/** Where everything stands, in points. `s` is the size of one jar unit, (ox, oy) the place of the jar's (0, 0). */
export function placeJar({ width, height }: PlayArea) {
  const tableY = 0.84 * height;
  const s = Math.max(0.5, Math.min((0.7 * width) / 110, (tableY - 0.07 * height) / 178));
  const ox = width / 2 - 50 * s;
  const oy = tableY - 173 * s;
  return {
    width,
    height,
    tableY,
    s,
    ox,
    oy,
    foldX: width / 2,
    foldY: oy + 92 * s,
    mouthX: ox + 50 * s,
    mouthY: oy - 8 * s,
    stripW: Math.min(0.82 * width, 340),
  };
}

export const BULBS = 9;

export function bulbPlace(i: number, width: number) {
  'worklet';
  const t = (i + 0.5) / BULBS;
  return { x: t * width, y: 18 + 30 * Math.sin(Math.PI * t) - 6 * Math.sin(2 * Math.PI * t) };
}

/** How bright a bulb is, from 0.1 to 1. */
export function bulbLight(i: number, seconds: number) {
  'worklet';
  return 0.55 + 0.45 * Math.sin(seconds / (0.9 + 0.13 * i) + 1.7 * i);
}

const smooth = (v: number) => {
  'worklet';
  return v * v * (3 - 2 * v);
};

/** How far each part of the folding has come, from 0 to 1. */
export function foldStages(fold: number) {
  'worklet';
  return {
    /** The slip has grown in, */
    grown: clamp(fold / 0.14, 0, 1),
    /** is folded to a square, */
    narrow: smooth(clamp((fold - 0.36) / 0.26, 0, 1)),
    /** the square becomes a star, */
    star: smooth(clamp((fold - 0.62) / 0.24, 0, 1)),
    /** and the star swells for a moment. */
    pop: clamp((fold - 0.86) / 0.14, 0, 1),
  };
}
