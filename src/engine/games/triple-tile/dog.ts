import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import type { Place, Table } from './world';

/** Seconds after he woke up: he has risen, shakes himself, and from his fur flies what was missing. */
export const RISES = 0.9;
export const SHAKES = 1.9;
export const TOSSES = 2.75;
export const CALM = 3.5;
/** Stroked so happy, he takes his paw away. */
const LETS_GO = 0.6;
/** A breath in and out takes so long. */
const BREATH = 3.6;

/** How high his side has risen, from 0 to 1: in quickly, out slowly, and a little rest. */
export function breathOf({ breath }: Table['dog']) {
  'worklet';
  const t = breath / BREATH;
  return t < 0.36 ? 0.5 - 0.5 * Math.cos((Math.PI * t) / 0.36) : t < 0.86 ? 0.5 + 0.5 * Math.cos((Math.PI * (t - 0.36)) / 0.5) : 0;
}

/** Something has disturbed him: an ear turns, and more of him, if it was loud. */
export function disturb({ dog, events }: Table, loud: number) {
  'worklet';
  dog.ears.speed += 9 * loud;
  dog.watched = Math.max(dog.watched, 14);
  if (loud < 0.9) return;
  dog.kick.speed += 5 * loud;
  events.push({ what: 'stirs' });
}

export function isOnDog({ x, y, unit }: Place, px: number, py: number) {
  'worklet';
  return ((px - x) / (1.25 * unit)) ** 2 + ((py - y) / (1.1 * unit)) ** 2 < 1;
}

/** Strokes make him happy; then his paw lets go, and his leg dreams of running. */
export function strokeDog({ dog, events }: Table, way: number, unit: number) {
  'worklet';
  const before = dog.bliss;
  dog.bliss = Math.min(1, before + way / (2.6 * unit));
  dog.watched = Math.max(dog.watched, 14);
  if (before <= LETS_GO && dog.bliss > LETS_GO && dog.paw && dog.wakes === undefined) events.push({ what: 'lets go' });
  if (Math.floor(6 * dog.bliss) === Math.floor(6 * before)) return;
  events.push({ what: 'strokes' });
  dog.ears.speed -= 2.4;
  dog.kick.speed += 3.4 * dog.bliss;
}

export function stepDog(world: Table, dt: number) {
  'worklet';
  const { dog, hand } = world;
  const { paw } = dog;
  swing(dog.ears, dog.wakes === undefined ? -0.25 * dog.bliss : 0.5, dt, 17, 0.3);
  dog.runs = Math.max(0, dog.runs - dt);
  swing(dog.kick, dog.runs && !world.still ? 0.9 * Math.sin(24 * dog.runs) : 0, dt, 30, 0.16);
  // awake, he leans his head into the hand
  const leans = hand && dog.wakes !== undefined ? dog.bliss * clamp((hand.x - world.place.x) / (0.5 * world.place.unit), -1, 1) : 0;
  swing(dog.pat, 1.1 * leans, dt, 12, 0.25 + 0.5 * Math.min(1, 3 * dog.bliss));
  if (paw) {
    swing(paw.presses, 0, dt, 26, 0.4);
    // while he is stroked it slides away; left alone, it comes back for what still lies there
    const lies = world.tiles[paw.tile].where === 'pile';
    const slides = dog.bliss > LETS_GO || !lies || (paw.off > 0.02 && dog.bliss > 0.1);
    paw.off = approach(paw.off, slides ? 1 : 0, dt, 0.3);
  }
  if (!hand || hand.tile >= 0) dog.bliss = Math.max(0, dog.bliss - 0.13 * dt);
  if (dog.wakes !== undefined) {
    dog.wakes += dt;
    return;
  }
  if (world.still) return;
  // when nobody has looked for a while, he holds his breath between two
  const next = dog.breath + dt;
  const ends = next >= BREATH;
  dog.watched = Math.max(0, dog.watched - dt);
  if (dog.watched > 0 || dog.breath > 0) dog.breath = ends ? (dog.watched === 0 ? 0 : next - BREATH) : next;
}

export function dogRests({ dog, still }: Table) {
  'worklet';
  const calm = dog.ears.speed === 0 && dog.kick.speed === 0 && dog.pat.speed === 0 && dog.bliss === 0;
  if (dog.wakes !== undefined) return calm && dog.wakes > 12;
  return calm && (still || (dog.watched === 0 && dog.breath === 0));
}
