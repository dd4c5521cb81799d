import { hash01 } from '@/kit/numbers/random';
import { middle } from './places';
import { smallest } from './rules';
import type { World } from './world';

export type Breath = {
  on: boolean;
  /** Begun by a button: it ends by itself. */
  alone: boolean;
  seconds: number;
  /** How many sizes it has carried off. */
  taken: number;
  /** The blocks that tremble, and how much, from 0 to 1. */
  power: number;
  strength: number;
  hummed: number;
};

export type Crumb = { power: number; x: number; y: number; right: number; down: number; size: number; age: number; lasts: number };

/** A calm breath out; one that goes on takes the next size too. */
const BREATH = 4;
const LONG_BREATH = 7;
const HUM = 0.09;
/** So long a block takes to crumble. */
const CRUMBLES = 0.62;
/** How many there may be; more would be a cloud. */
export const CRUMBS = 420;
/** A block breaks in so many strips, each at its own pace. */
export const STRIPS = 9;
/** How many crumbs a block gives. */
const YIELD = 60;

export const newBreath = (): Breath => ({ on: false, alone: false, seconds: 0, taken: 0, power: 0, strength: 0, hummed: 0 });

/** Moves a breath on. True once there is nothing more that it can do. */
export function breathe(world: World, held: boolean, dt: number) {
  'worklet';
  const { breath, events } = world;
  if (!held && !breath.alone) {
    breath.strength = 0;
    return false;
  }
  if (!breath.on) {
    breath.on = true;
    breath.seconds = 0;
    breath.taken = 0;
    events.push({ what: 'breath', on: true });
  }
  if (breath.taken === 2) {
    breath.strength = 0;
    return false;
  }
  breath.seconds += dt;
  breath.hummed += dt;
  if (breath.hummed > HUM) {
    breath.hummed = 0;
    events.push({ what: 'hum' });
  }
  const [from, to] = breath.taken ? [BREATH, LONG_BREATH] : [0, BREATH];
  breath.power = smallest(world.cells);
  breath.strength = Math.min(1, Math.max(0, (breath.seconds - from) / (to - from)));
  if (breath.seconds < to) return false;
  breath.taken++;
  breath.strength = 0;
  events.push({ what: 'blow', longer: breath.taken === 2 });
  return breath.alone;
}

/** A crumb comes off around a place in the window. */
export function flake(world: World, power: number, x: number, y: number, wide: number, chance: number) {
  'worklet';
  const { crumbs } = world;
  if (crumbs.length >= CRUMBS || world.still) return;
  const across = hash01(chance) - 0.5;
  crumbs.push({
    power,
    x: x + wide * across,
    y,
    right: 60 * across + 50 * (hash01(chance + 1) - 0.3),
    down: -60 - 120 * hash01(chance + 2),
    size: wide * (0.03 + 0.09 * hash01(chance + 3) ** 3),
    age: 0,
    lasts: 0.8 + 0.9 * hash01(chance + 4),
  });
}

/** Blocks that are blown away lose crumbs at their upper edge, until nothing is left. */
export function crumble(world: World, dt: number) {
  'worklet';
  const { blocks, places, events, breath } = world;
  const { cell } = places.board;
  let gone = false;
  for (const block of blocks) {
    const { x, y } = middle(places, block.x, block.y);
    if (block.gone === undefined) {
      // The first crumbs come off while it trembles.
      const pace = 16 * block.lifted ** 2;
      const due = breath.on && Math.floor(pace * breath.seconds) > Math.floor(pace * (breath.seconds - dt));
      if (due) flake(world, block.power, x, y - 0.5 * cell, 0.6 * cell, 31 * block.cell + 97 * breath.seconds);
      continue;
    }
    const before = block.gone;
    block.gone += dt / CRUMBLES;
    if (before <= 0 && block.gone > 0) events.push({ what: 'crumble', power: block.power });
    if (block.gone >= 1) gone = true;
    if (block.gone <= 0) continue;
    const part = Math.min(1, block.gone);
    const count = Math.floor(YIELD * part) - Math.floor(YIELD * Math.max(0, before));
    for (let n = 0; n < count; n++) {
      flake(world, block.power, x, y + cell * (part - 0.5), 0.86 * cell, 37 * block.cell + 30 * block.gone + 7.3 * n);
    }
  }
  if (gone) world.blocks = blocks.filter((block) => block.gone === undefined || block.gone < 1);
}

/** The breath carries them up and away, faster and faster. */
export function stepCrumbs({ crumbs }: World, dt: number) {
  'worklet';
  let kept = 0;
  for (const crumb of crumbs) {
    crumb.age += dt;
    if (crumb.age > crumb.lasts) continue;
    crumb.down -= 420 * dt;
    crumb.right += (90 * Math.sin(5 * crumb.age + crumb.size * 9) + 40) * dt;
    crumb.x += crumb.right * dt;
    crumb.y += crumb.down * dt;
    crumbs[kept++] = crumb;
  }
  crumbs.length = kept;
}
