import type { Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, type Rand, rng } from '@/kit/numbers/random';
import { KINDS } from './pictures';

export type SkyMode = 'day' | 'dusk';

export const SKY = {
  day: {
    sky: ['#5E9BE0', '#8DC0F0', '#C9E4F8', '#EEF6FA'],
    sun: { fx: 0.8, fy: 0.13, r: 30, core: '#FFFBEA', glow: '#FFF6C8' },
    hills: ['#A8D49A', '#7DBA74', '#5A9C58'],
    cloud: { top: '#FFFFFF', bottom: '#DCE6F2', shadow: '#6E87AF' },
    ink: '#3F4A68',
  },
  dusk: {
    sky: ['#1C3245', '#7A5A52', '#DB8C68', '#F6C28A'],
    sun: { fx: 0.28, fy: 0.7, r: 44, core: '#FFD9A0', glow: '#FFAA6E' },
    hills: ['#6E5648', '#4C3C33', '#2E2520'],
    cloud: { top: '#FFE8D6', bottom: '#D99C88', shadow: '#6E4637' },
    ink: '#4A3328',
  },
} as const;

/** How long a thought rides on its cloud, and how long both take to dissolve. */
export const HOLD_MS = 3500;
export const DISSOLVE_MS = 14_000;
const MAX_CLOUDS = 7;

export type CloudSpec = {
  /** Says what it looks like. */
  seed: number;
  w: number;
  y: number;
  /** Points for each second of the sky's time. */
  v: number;
  /** Where its middle was when it was `born`, in the sky's time. */
  x0: number;
  born: number;
  /** A thought, as a picture: its text is kept nowhere. */
  words?: Still;
  /** In seconds of the sky that carries it. */
  placedAt?: number;
};

export type Sky = {
  /** Since it was first seen. */
  seconds: number;
  /** Time as the wind has it: it decides where the clouds are. */
  time: number;
  /** The oldest first. */
  clouds: CloudSpec[];
  /** For each thought that has drifted away. */
  events: 'gone'[];
};

function grow(rand: Rand, { width, height }: PlayArea) {
  const w = Math.min(0.62 * width, 140 + 130 * rand());
  const seed = Math.floor(1e9 * rand());
  const y = height * (0.1 + 0.5 * rand());
  return { w, seed, y, v: 7 + 9 * rand() };
}

/** It comes in from the left as soon as `tidy` lets it. */
export function newCloud(rand: Rand, area: PlayArea): CloudSpec {
  const cloud = grow(rand, area);
  return { ...cloud, x0: -0.6 * cloud.w, born: 0 };
}

/** The same at every visit. */
export function openingSky(area: PlayArea): Sky {
  const rand = rng(42);
  const clouds = Array.from({ length: 5 }, (_, i): CloudSpec => {
    const jitter = 40 * rand();
    return { ...grow(rand, area), x0: 1.1 * (i / 5) * area.width - 40 + jitter, born: 0 };
  });
  return { seconds: 0, time: 0, clouds, events: [] };
}

export function cloudX({ x0, v, born }: CloudSpec, time: number) {
  'worklet';
  return x0 + v * (time - born);
}

/** From 0 to 1, how much of a cloud has gone. */
export function goneOf({ placedAt }: CloudSpec, seconds: number) {
  'worklet';
  return placedAt === undefined ? 0 : clamp(((seconds - placedAt) * 1000 - HOLD_MS) / DISSOLVE_MS, 0, 1);
}

/** Takes away what has drifted off or dissolved, and lets the next cloud in if there is room. `extra` brings one to a full sky. */
export function tidy(sky: Sky, next: CloudSpec, extra: boolean, width: number) {
  'worklet';
  const staying: CloudSpec[] = [];
  for (const cloud of sky.clouds) {
    if (cloudX(cloud, sky.time) - 0.7 * cloud.w < width && goneOf(cloud, sky.seconds) < 1) {
      staying.push(cloud);
    } else if (cloud.placedAt !== undefined) {
      cloud.words?.image.dispose();
      sky.events.push('gone');
    }
  }
  const free = staying.filter(({ placedAt }) => placedAt === undefined).length;
  const clear = staying.every((cloud) => cloudX(cloud, sky.time) - 0.5 * cloud.w > 10);
  const twin = staying.some(({ seed }) => seed % KINDS === next.seed % KINDS);
  if (staying.length < MAX_CLOUDS && clear && !twin && (free < 4 || extra)) staying.push({ ...next, born: sky.time });
  sky.clouds = staying;
}

export function freeWords({ clouds }: Sky) {
  'worklet';
  for (const cloud of clouds) {
    cloud.words?.image.dispose();
    cloud.words = undefined; // a browser draws once more while the screen closes
  }
}

/** The cloud below a finger: of two equally near ones the earlier. */
export function cloudAt({ clouds, time }: Sky, x: number, y: number) {
  let [found, nearest] = [-1, 1];
  for (const [i, cloud] of clouds.entries()) {
    const dx = (x - cloudX(cloud, time)) / (0.55 * cloud.w);
    const dy = (y - (cloud.y - 0.1 * cloud.w)) / (0.3 * cloud.w);
    const far = dx * dx + dy * dy;
    if (far < nearest) [found, nearest] = [i, far];
  }
  return clouds[found] as CloudSpec | undefined;
}

/** The free cloud nearest to the middle, if one is well inside the sky: of two equally near ones the later. */
export function middleCloud({ clouds, time }: Sky, width: number) {
  let [found, nearest] = [-1, Number.POSITIVE_INFINITY];
  for (const [i, cloud] of clouds.entries()) {
    const x = cloudX(cloud, time);
    if (cloud.placedAt !== undefined || x <= 0.1 * cloud.w || x >= width - 0.1 * cloud.w) continue;
    const far = Math.abs(x - width / 2);
    if (far <= nearest) [found, nearest] = [i, far];
  }
  return clouds[found] as CloudSpec | undefined;
}

/** Clouds are told apart by their seeds. */
export function giveThought(sky: Sky, seed: number, words: Still) {
  'worklet';
  const cloud = sky.clouds.find((each) => each.seed === seed && each.placedAt === undefined);
  if (!cloud) return;
  cloud.words = words;
  cloud.placedAt = sky.seconds;
}
