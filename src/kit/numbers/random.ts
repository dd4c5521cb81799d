/** Draws the next number of its sequence: 0 up to, but never, 1. */
export type Rand = () => number;

/** Anything that carries its own chance: `seed` is a whole number of 32 bits and moves on at each draw. */
export type Seeded = { seed: number };

/** The next number (mulberry32), from 0 up to but never 1: the same sequence for the same seed on every device. */
export function rand(state: Seeded) {
  'worklet';
  state.seed = (state.seed + 0x6d2b79f5) >>> 0;
  let t = Math.imul(state.seed ^ (state.seed >>> 15), state.seed | 1);
  t ^= t + Math.imul(t ^ (t >>> 7), t | 61);
  return ((t ^ (t >>> 14)) >>> 0) / 4_294_967_296;
}

/** The same as a function without a state to carry. */
export function rng(seed: number): Rand {
  const state = { seed: seed >>> 0 };
  return () => rand(state);
}

/** The text's 32-bit FNV-1a hash, taken over its 16-bit code units. */
export function hashSeed(text: string) {
  let hash = 0x811c9dc5;
  for (let i = 0; i < text.length; i++) hash = Math.imul(hash ^ text.charCodeAt(i), 0x01000193);
  return hash >>> 0;
}

/** A seed for today and a purpose. Its date text counts months from 0: day keys give other seeds. */
export function dailySeed(purpose = '') {
  const today = new Date();
  return hashSeed(`${today.getFullYear()}-${today.getMonth()}-${today.getDate()}:${purpose}`);
}

export const randInt = (rand: Rand, min: number, max: number) => min + Math.floor(rand() * (max - min + 1));

export const randRange = (rand: Rand, min: number, max: number) => min + rand() * (max - min);

export const pick = <Item>(rand: Rand, list: readonly Item[]) => list[Math.floor(rand() * list.length)] as Item;

/** A shuffled copy. A list of n items costs n − 1 draws: callers draw on from the same generator. */
export function shuffle<Item>(rand: Rand, list: readonly Item[]) {
  const shuffled = [...list];
  for (let i = shuffled.length - 1; i > 0; i--) {
    const j = Math.floor(rand() * (i + 1));
    [shuffled[i], shuffled[j]] = [shuffled[j], shuffled[i]];
  }
  return shuffled;
}

export function clamp(value: number, min: number, max: number) {
  'worklet';
  return Math.min(max, Math.max(min, value));
}

export function lerp(a: number, b: number, t: number) {
  'worklet';
  return a + (b - a) * t;
}

export function fract(x: number) {
  'worklet';
  return x - Math.floor(x);
}

/** A number from 0 to 1 that looks like chance but is always the same for `n`: what it places stands there at every opening. */
export function hash01(n: number) {
  'worklet';
  return fract(Math.sin(127.1 * n + 311.7) * 43758.5453);
}

/** From 0 at one edge to 1 at the other, softly. The edges may fall, unlike those of a shader's own. */
export function smoothstep(from: number, to: number, x: number) {
  'worklet';
  const t = clamp((x - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
}
