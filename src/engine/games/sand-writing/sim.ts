import { approach } from '@/kit/numbers/motion';
import { lerp } from '@/kit/numbers/random';
import type { Beach } from './beach';
import { stepBird } from './bird';
import { stepTurtles } from './turtles';
import { roll } from './waves';
import { leaveBeach, moveBeach, stepFingers, touchBeach } from './writing';

const STEP = 1 / 60;
/** At night the sea falls asleep when nobody has touched it for so many seconds. */
const SLEEPS = 80;
const RING_SECONDS = 1.6;

function once(beach: Beach) {
  'worklet';
  beach.ran += STEP * lerp(1, 0.6, beach.hour);
  beach.quiet += STEP;
  const sleeps = beach.hour === 1 && beach.quiet > SLEEPS && beach.wave.phase === 'rests' && !beach.written && !beach.turtles.length;
  beach.idle = approach(beach.idle, beach.still || sleeps ? 0 : 1, STEP, sleeps ? 3 : 0.8);
  stepFingers(beach, STEP);
  roll(beach, STEP);
  stepBird(beach, STEP);
  stepTurtles(beach, STEP);
  for (const ring of beach.rings) ring.age += STEP / RING_SECONDS;
  if (beach.rings[0]?.age > 1) beach.rings.shift();
}

export function stepBeach(beach: Beach, dt: number) {
  'worklet';
  beach.due = Math.min(0.1, beach.due + dt);
  for (; beach.due >= STEP; beach.due -= STEP) once(beach);
}

export function resting({ idle, wave, fingers, written, turtles, bird, rings }: Beach) {
  'worklet';
  return idle === 0 && wave.phase === 'rests' && !fingers.length && !written && !turtles.length && !bird && !rings.length;
}

export const HANDS = { down: touchBeach, move: moveBeach, up: leaveBeach, resting };
