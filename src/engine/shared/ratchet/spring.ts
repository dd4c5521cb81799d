import { clamp } from '@/kit/numbers/random';

/** Something that rests at one of two ends and jumps over between them: a switch, a catch, a lid. */
export type Spring = {
  /** Where it stands: 0 is one end, 1 the other. */
  at: number;
  speed: number;
  /** The end to which it springs. */
  end: 0 | 1;
  /** How far a hand has pushed it away from there, as a share of the way to the middle. */
  given: number;
};

export function newSpring(end: 0 | 1): Spring {
  'worklet';
  return { at: end, speed: 0, end, given: 0 };
}

export function jump(spring: Spring) {
  'worklet';
  spring.end = spring.end ? 0 : 1;
  spring.given = 0;
}

/** Pushes it so far, from 0 to 1, which is the middle: there it jumps over by itself, and this says so. */
export function pushSpring(spring: Spring, share: number) {
  'worklet';
  spring.given = clamp(share, 0, 1);
  if (share < 1) return false;
  jump(spring);
  return true;
}

/** It gives way easily at first, then less and less. */
const RESISTS = 0.46;
const STEP = 0.004;

/** Moves it on; `quickness` is in 1/seconds, some 60 for a thing that clicks. Tells whether it still moves. */
export function settleSpring(spring: Spring, dt: number, quickness: number) {
  'worklet';
  const way = RESISTS * (1 - (1 - spring.given) ** 1.8);
  const to = spring.end ? 1 - way : way;
  for (let left = dt; left > 0; left -= STEP) {
    const step = Math.min(STEP, left);
    spring.speed += ((to - spring.at) * quickness - 1.3 * spring.speed) * quickness * step;
    spring.at += spring.speed * step;
    if (spring.at >= 0 && spring.at <= 1) continue;
    spring.at = clamp(spring.at, 0, 1);
    spring.speed *= -0.3; // off its stop
  }
  if (Math.abs(to - spring.at) > 0.002 || Math.abs(spring.speed) > 0.05) return true;
  spring.at = to;
  spring.speed = 0;
  return false;
}
