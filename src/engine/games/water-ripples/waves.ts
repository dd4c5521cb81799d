import type { Basin } from './basin';

/** How far a ring runs in a step, in cells. */
export const SPEED = 0.44;
/** What is left after a step: of all, and of what is too fine to be seen. */
const LEFT = 0.998;
const HONEY = 0.035;
/** The last faint waves die sooner. */
const FAINT = 0.05;
/** How far around a place the water is pushed, in cells. */
const REACH = 4;
const WIDE = 1.7;

export type Waves = {
  /** What a shader sees of it: for each cell its slope to the right and down, how much it bends, and 255. */
  seen: Uint8Array;
  /** Heights of the water, now and a step before, and how much higher its neighbours stand. */
  now: number[];
  before: number[];
  bend: number[];
  /** How high all of it stands on average: it finds back to 0. */
  level: number;
  rising: number;
  /** The highest crest. */
  top: number;
  /** How quickly time runs for it: 1, and 0 once it has set. */
  pace: number;
};

export function stillWaves({ cols, rows }: Basin): Waves {
  'worklet';
  const empty = () => new Array(cols * rows).fill(0) as number[];
  const seen = new Uint8Array(4 * cols * rows).fill(128);
  for (let at = 3; at < seen.length; at += 4) seen[at] = 255;
  return { seen, now: empty(), before: empty(), bend: empty(), level: 0, rising: 0, top: 0, pace: 1 };
}

/** Pushes the water at a place, and lifts it around: none comes and none goes. */
export function push({ from, to, cols }: Basin, { now }: Waves, x: number, y: number, strength: number) {
  'worklet';
  const top = Math.max(1, Math.floor(y - REACH));
  const bottom = Math.min(from.length - 2, Math.ceil(y + REACH));
  for (let row = top; row <= bottom; row++) {
    const dy = row + 0.5 - y;
    const left = Math.max(from[row], Math.floor(x - REACH));
    const right = Math.min(to[row], Math.ceil(x + REACH));
    for (let col = left; col < right; col++) {
      const dx = col + 0.5 - x;
      const far = (dx * dx + dy * dy) / (2 * WIDE * WIDE);
      now[row * cols + col] += strength * (1 - far) * Math.exp(-far);
    }
  }
}

/** One step of the waves, shorter as their time runs out. */
export function wave({ cols, from, to, walls }: Basin, waves: Waves, pace = 1) {
  'worklet';
  if (pace <= 0) return;
  const { now, before, bend } = waves;
  const pull = SPEED * SPEED * pace * pace;
  const sink = pace * (0.002 * waves.level + 0.12 * waves.rising);
  const left = ((waves.top < FAINT ? 0.986 : LEFT) * pace) / waves.pace;
  waves.pace = pace;
  let most = 0;
  let sum = 0;
  let count = 0;
  for (let row = 1; row < from.length - 1; row++) {
    const end = row * cols + to[row];
    let at = row * cols + from[row];
    if (at >= end) continue;
    count += end - at;
    // the column to the left, this one, and the one to the right: each is read once
    let [a, b, c] = [now[at - cols - 1], now[at - 1], now[at + cols - 1]];
    let [d, e, f] = [now[at - cols], now[at], now[at + cols]];
    for (; at < end; at++) {
      const g = now[at - cols + 1];
      const h = now[at + 1];
      const i = now[at + cols + 1];
      const bends = (4 * (b + d + f + h) + a + c + g + i) / 6 - (10 / 3 - walls[at]) * e;
      before[at] = e + (e - before[at]) * left + pull * bends + HONEY * (bends - bend[at]) - sink;
      bend[at] = bends;
      sum += e;
      if (e > most) most = e;
      a = d;
      b = e;
      c = f;
      d = g;
      e = h;
      f = i;
    }
  }
  const level = sum / Math.max(1, count);
  waves.rising = level - waves.level;
  waves.level = level;
  waves.now = before;
  waves.before = now;
  waves.top = most;
}

/** Notes what can be seen of the water, once for each picture: what is low still shows, what is steep never leaves the range. */
export function look({ cols, from, to, mirrors }: Basin, { now, bend, seen }: Waves) {
  'worklet';
  for (let row = 1; row < from.length - 1; row++) {
    const end = row * cols + to[row];
    for (let at = row * cols + from[row]; at < end; at++) {
      const right = now[at + 1] - now[at - 1];
      const down = now[at + cols] - now[at - cols];
      const bends = bend[at];
      const pixel = 4 * at;
      seen[pixel] = 128.5 + (760 * right) / (1 + 6.2 * (right < 0 ? -right : right));
      seen[pixel + 1] = 128.5 + (760 * down) / (1 + 6.2 * (down < 0 ? -down : down));
      seen[pixel + 2] = 128.5 - (760 * bends) / (1 + 6.2 * (bends < 0 ? -bends : bends));
    }
  }
  // the rim shows what is beside it
  for (let n = 0; n < mirrors.length; n += 2) {
    const to4 = 4 * mirrors[n];
    const from4 = 4 * mirrors[n + 1];
    seen[to4] = seen[from4];
    seen[to4 + 1] = seen[from4 + 1];
    seen[to4 + 2] = seen[from4 + 2];
  }
}

export function heightAt({ cols }: Basin, { now }: Waves, x: number, y: number) {
  'worklet';
  const col = Math.floor(x - 0.5);
  const row = Math.floor(y - 0.5);
  const u = x - 0.5 - col;
  const v = y - 0.5 - row;
  const at = row * cols + col;
  return (now[at] * (1 - u) + now[at + 1] * u) * (1 - v) + (now[at + cols] * (1 - u) + now[at + cols + 1] * u) * v;
}
