import type { Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { clamp, type Rand, rng } from '@/kit/numbers/random';
import { streamCenter, streamHalf } from './course';

/** Light, middle and dark: green, orange, red, gold. */
export const LEAF_COLORS = [
  ['#D7E07A', '#8DAF45', '#5E7F2C'],
  ['#F6C467', '#DD8231', '#A85A22'],
  ['#F0A27E', '#C9563E', '#8C3427'],
  ['#F7DB86', '#D9A23B', '#9C7023'],
] as const;

export type LeafSpec = {
  /** A thought, as a picture. Its text is kept nowhere. */
  words?: Still;
  len: number;
  /** Which of `LEAF_COLORS`. */
  color: number;
  /** Where it swims: a part of half the water's width, from the middle. */
  lane: number;
  /** Of its meander, in radians, like `rot` at the start and `spin` over the whole run. */
  ph: number;
  rot: number;
  spin: number;
  /** Milliseconds that it takes from `startY` until it is out of sight. */
  dur: number;
  startY: number;
};

const runMs = (startY: number, len: number, height: number, px: number) => ((height + len - startY) / px) * 1000;

/** A leaf that nobody wrote on. It is a little faster than the others; without a height it comes in from above. */
export function emptyLeaf(rand: Rand, { height }: PlayArea, px: number, startY?: number): LeafSpec {
  const len = 44 + 26 * rand();
  const color = Math.floor(4 * rand());
  const lane = 1.3 * (rand() - 0.5);
  const ph = 2 * Math.PI * rand();
  const rot = 2 * Math.PI * rand();
  const spin = 1.6 * (rand() - 0.5);
  const from = startY ?? -len;
  return { len, color, lane, ph, rot, spin, startY: from, dur: runMs(from, len, height, 1.15 * px) };
}

/** The same at every visit. */
export function openingLeaves(area: PlayArea, px: number) {
  const rand = rng(11);
  return [0.12, 0.55].map((part) => emptyLeaf(rand, area, px, part * area.height));
}

/** The longest that a leaf may be. */
export const longestLeaf = (width: number) => Math.min(250, 0.62 * width);
/** How much room its words have. */
export const lineRoom = (width: number) => Math.min(140, 0.6 * longestLeaf(width));
export const MOST_LINES = 4;

export function thoughtLeaf(rand: Rand, { width, height }: PlayArea, px: number, words: Still, widest: number, lines: number): LeafSpec {
  const len = clamp(widest / 0.6 + 30 + (lines === MOST_LINES ? 20 : 0), 120, longestLeaf(width));
  const color = Math.floor(4 * rand());
  const lane = 0.45 * (rand() - 0.5);
  const ph = 2 * Math.PI * rand();
  const rot = 0.3 * (rand() - 0.5);
  const spin = 0.3 * (rand() - 0.5);
  const startY = 0.24 * height;
  return { words, len, color, lane, ph, rot, spin, startY, dur: runMs(startY, len, height, px) };
}

/** `age` is in seconds. */
export type Leaf = LeafSpec & { age: number; landed: boolean };

export type Stream = {
  seconds: number;
  /** The oldest first. */
  leaves: Leaf[];
  /** What becomes of thoughts. */
  events: ('landed' | 'gone')[];
};

export function addLeaf(stream: Stream, leaf: LeafSpec) {
  'worklet';
  stream.leaves.push({ ...leaf, age: 0, landed: !leaf.words });
}

export function newStream(leaves: LeafSpec[]): Stream {
  const stream: Stream = { seconds: 0, leaves: [], events: [] };
  for (const leaf of leaves) addLeaf(stream, leaf);
  return stream;
}

const MOST_DRIFTING = 9;

/** While nobody looks nothing moves, so the next leaf waits until the last one has come in. */
export function driftBy(stream: Stream, leaf: LeafSpec) {
  'worklet';
  if (stream.leaves.length <= MOST_DRIFTING && stream.leaves.every(({ age }) => age > 0)) addLeaf(stream, leaf);
}

/** A thought falls onto the water first, and begins to swim a little before it has come to rest. */
const FALL = 1.1;
const SWIM_AFTER = 0.9;
const RIPPLE = 1.8;

export function stepStream(stream: Stream, dt: number) {
  'worklet';
  stream.seconds += dt;
  for (let i = stream.leaves.length - 1; i >= 0; i--) {
    const leaf = stream.leaves[i];
    leaf.age += dt;
    if (!leaf.landed && leaf.age >= FALL) {
      leaf.landed = true;
      stream.events.push('landed');
    }
    if (leaf.age < (leaf.words ? SWIM_AFTER : 0) + leaf.dur / 1000) continue;
    stream.leaves.splice(i, 1);
    if (!leaf.words) continue;
    leaf.words.image.dispose();
    stream.events.push('gone');
  }
}

/** They also go from their leaves: a browser draws once more while the screen closes. */
export function freeWords({ leaves }: Stream) {
  'worklet';
  for (const leaf of leaves) {
    leaf.words?.image.dispose();
    leaf.words = undefined;
  }
}

/** Where a leaf is and how it lies. `fall` is 1 when it is let go and 0 on the water; `ripple` spreads from 0 to 1. */
export function poseOf({ words, age, dur, startY, len, lane, ph, rot, spin }: Leaf, { width, height }: PlayArea) {
  'worklet';
  const run = clamp((age - (words ? SWIM_AFTER : 0)) / (dur / 1000), 0, 1);
  const y = startY + run * (height + len - startY);
  const half = streamHalf(y, width, height);
  const x = streamCenter(y, width, height) + lane * half + 0.1 * half * Math.sin(3 * Math.PI * run + ph);
  const turn = rot + Math.sin(2.2 * Math.PI * run + ph) * (words ? 0.22 : 0.45) + run * spin;
  const fall = words ? (1 - clamp(age / FALL, 0, 1)) ** 2 : 0;
  const ripple = words ? 1 - (1 - clamp((age - SWIM_AFTER) / RIPPLE, 0, 1)) ** 3 : 1;
  return { x, y, turn, fall, ripple };
}
