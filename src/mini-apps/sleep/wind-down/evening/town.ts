import type { PlayArea } from '@/kit/frame/area';
import { clamp, lerp, type Rand, rng } from '@/kit/numbers/random';

// Where the stars and the houses stand. One size always gives the same town; lengths are in points from the top left.

export type Star = { x: number; y: number; r: number };

/** Stars crowd towards the top, and come out in four groups. */
export function makeStars(seed: number, count: number, width: number, height: number): Star[][] {
  const rand = rng(seed);
  const groups: Star[][] = [[], [], [], []];
  for (let k = 0; k < count; k++) {
    const [x, y] = [rand() * width, rand() ** 1.4 * height];
    groups[k % 4].push({ x, y, r: 0.5 + 1.6 * rand() * rand() });
  }
  return groups;
}

/** `dark` is how far the evening has gone when somebody there turns off the light. */
export type LitWindow = { x: number; y: number; dark: number };

export const PANE = { width: 6, height: 8 };

/** `gable` is how far its roof rises above its walls; 0 is a flat roof. */
export type House = { x: number; width: number; height: number; gable: number; windows: LitWindow[] };

function newHouse(rand: Rand, x: number, skyHeight: number): House {
  const width = 26 + 34 * rand();
  const height = skyHeight * (0.14 + 0.16 * rand());
  const gable = rand() < 0.55 ? 12 + 8 * rand() : 0;
  const windows: LitWindow[] = [];
  for (let column = 0; column < Math.floor(width / 13); column++) {
    if (rand() >= 0.6) continue;
    const y = skyHeight - height + 8 + rand() * (height - 22);
    windows.push({ x: x + 5 + 12 * column, y, dark: 0.1 + 0.85 * rand() });
  }
  return { x, width, height, gable, windows };
}

/** From the left edge to beyond the right one. */
export function makeHouses(width: number, height: number): House[] {
  const rand = rng(5);
  const houses: House[] = [];
  for (let x = -6; x < width + 6; ) {
    const house = newHouse(rand, x, height);
    houses.push(house);
    x += house.width;
    rand(); // the depth of the gap behind it: no eye can see it, but the next house depends on it
  }
  return houses;
}

// What follows from how far the evening has gone, from 0 at dusk to 1 by night:

/** How much of each group of stars shines. */
export function starlight(group: number, progress: number) {
  'worklet';
  return clamp((group ? 0 : 0.15) + 1.6 * progress - 0.28 * group, 0, 1);
}

/** How much of a window's light is on. */
export function windowLight(dark: number, progress: number) {
  'worklet';
  return clamp((dark - progress) * 10, 0, 1);
}

export function moonAt({ width, height }: PlayArea, progress: number) {
  'worklet';
  const risen = Math.min(1, 1.05 * progress + 0.08);
  return {
    x: width * (0.12 + 0.62 * progress),
    y: height * 0.82 - Math.sin(risen * 0.6 * Math.PI) * 0.62 * height,
    r: 0.09 * Math.min(width, height),
    glow: lerp(0.25, 0.75, progress),
  };
}

export type Moon = ReturnType<typeof moonAt>;
