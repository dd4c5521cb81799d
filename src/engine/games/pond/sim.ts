import { approach } from '@/kit/numbers/motion';
import { hash01 } from '@/kit/numbers/random';
import type { Room } from '../../shared/stage/room';

/** Where a flower floats, as shares of the water: every phone finds it at its place again. */
export type Bud = readonly [x: number, y: number];
/** `open` goes from 0 to 1; `awake` is for how many more seconds it wants to be open. */
type Flower = { x: number; y: number; open: number; awake: number; seed: number };
type Ripple = { x: number; y: number; age: number };
/** Low on the water is a low note, from 0 to 1. */
export type PondEvent = { what: 'touch' | 'open'; high: number } | { what: 'grown'; high: number; kept: { buds: Bud[] } };

export type Pond = Room & { flowers: Flower[]; ripples: Ripple[]; seconds: number; events: PondEvent[] };

export const FIRST = { buds: [] as Bud[] };
const MOST = 12;
/** Points from one flower to the next, at the least. */
const APART = 64;
export const RIPPLE_SECONDS = 3.2;

const flowerAt = (x: number, y: number): Flower => {
  'worklet';
  return { x, y, open: 0, awake: 0, seed: hash01(x + 7 * y) };
};

export const newPond = ({ buds }: typeof FIRST, room: Room): Pond => ({
  ...room,
  flowers: buds.map(([x, y]) => flowerAt(x * room.width, y * room.height)),
  ripples: [],
  seconds: 0,
  events: [],
});

export function reach({ age }: Ripple) {
  'worklet';
  return 300 * (1 - Math.exp(-1.1 * age));
}

function highAt({ top, bottom }: Pond, y: number) {
  'worklet';
  return Math.min(1, Math.max(0, (bottom - y) / (bottom - top)));
}

/** A finger on the water: a ripple, and a flower where there is room for one. */
export function touchPond(pond: Pond, _finger: number, x: number, y: number) {
  'worklet';
  const { flowers, width, height, events } = pond;
  const high = highAt(pond, y);
  pond.ripples.push({ x, y, age: 0 });
  events.push({ what: 'touch', high });
  if (flowers.some((flower) => Math.hypot(flower.x - x, flower.y - y) < APART)) return;
  if (flowers.length === MOST) flowers.shift();
  flowers.push(flowerAt(x, y));
  events.push({ what: 'grown', high, kept: { buds: flowers.map((flower): Bud => [flower.x / width, flower.y / height]) } });
}

/** Flowers open as a ripple reaches them. */
export function stepPond(pond: Pond, dt: number) {
  'worklet';
  pond.seconds += dt;
  for (const ripple of pond.ripples) {
    const before = reach(ripple);
    ripple.age += dt;
    for (const flower of pond.flowers) {
      const far = Math.hypot(flower.x - ripple.x, flower.y - ripple.y);
      if (far < before || far >= reach(ripple)) continue;
      if (flower.awake === 0) pond.events.push({ what: 'open', high: highAt(pond, flower.y) });
      flower.awake = 6;
    }
  }
  if (pond.ripples[0]?.age > RIPPLE_SECONDS) pond.ripples.shift();
  for (const flower of pond.flowers) {
    flower.awake = Math.max(0, flower.awake - dt);
    flower.open = approach(flower.open, flower.awake ? 1 : 0.25, dt, flower.awake ? 0.5 : 1.6);
  }
}

export function resting({ ripples, flowers }: Pond) {
  'worklet';
  return ripples.length === 0 && flowers.every(({ open }) => open === 0.25);
}
