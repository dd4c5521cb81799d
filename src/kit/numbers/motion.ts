import { clamp } from './random';

/** Nearer than this it is there: nobody sees the rest of the way, and a scene can come to rest. */
const THERE = 0.001;

/**
 * Brings a value nearer to where it shall be, quickly at first, and then sets it down there. After `seconds` some two thirds of the way
 * are done, at any number of frames a second.
 */
export function approach(value: number, to: number, dt: number, seconds: number) {
  'worklet';
  const next = to + (value - to) * Math.exp(-dt / seconds);
  return Math.abs(next - to) < THERE * Math.max(1, Math.abs(to)) ? to : next;
}

/** Moves a value evenly, by at most `most`, and no further than to where it shall be. */
export function towards(value: number, to: number, most: number) {
  'worklet';
  return value + clamp(to - value, -most, most);
}

/** How far it is from one direction to another, the short way, in radians. */
export function turnBetween(from: number, to: number) {
  'worklet';
  return Math.atan2(Math.sin(to - from), Math.cos(to - from));
}

/** Something that swings to where it shall be. */
export type Swing = { at: number; speed: number };

/** Longer steps would make a stiff spring explode. */
const STEP = 1 / 240;

/**
 * Moves a spring on. `quickness` is in 1/seconds, some 12 for a branch and 60 for a switch; `damping` is 1 where it just does not swing
 * over, and 0.2 where it trembles for long. Tells whether it still moves.
 */
export function swing(spring: Swing, to: number, dt: number, quickness: number, damping: number) {
  'worklet';
  for (let left = dt; left > 0; left -= STEP) {
    const step = Math.min(STEP, left);
    spring.speed += ((to - spring.at) * quickness - 2 * damping * spring.speed) * quickness * step;
    spring.at += spring.speed * step;
  }
  const near = THERE * Math.max(1, Math.abs(to));
  if (Math.abs(to - spring.at) > near || Math.abs(spring.speed) > near * quickness) return true;
  spring.at = to;
  spring.speed = 0;
  return false;
}
