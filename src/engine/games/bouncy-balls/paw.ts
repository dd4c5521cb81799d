import { lerp, smoothstep } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import { KINDS } from './looks';
import { type Bouncer, type Bouncy, newBall } from './room';

/** Of the cat next door: which ball it is after, and for how many seconds. */
export type Paw = { ball: Bouncer; since: number; x: number; y: number; from: number; gives: boolean };

/** Seconds in which it reaches in, holds on, and is gone again. */
const [IN, HOLDS, OUT] = [0.9, 1.25, 2.1];
/** The largest that it can hold. */
export const HELD = KINDS[2].radius;

/** So far in it can be seen. */
const FAR = 118;

/** It takes a ball that is not too far from the open flap. */
export function reachIn(world: Bouncy) {
  'worklet';
  const { heap, box, hand, flap, tips, paw } = world;
  if (flap < 1 || hand || tips || paw) return;
  const far = box.right - FAR * box.scale;
  if (world.room === 'lift') {
    const radius = HELD * box.scale;
    const y = box.floor - radius;
    world.paw = { ball: newBall(2, far, y, radius), since: 0, x: box.right + 160, y, from: far, gives: true };
    return;
  }
  let ball: Bouncer | undefined;
  for (const one of heap.balls) {
    if (one.radius > 1.02 * HELD * box.scale || one.y < box.floor - box.flap) continue;
    if (!ball || Math.abs(one.x - far) < Math.abs(ball.x - far)) ball = one;
  }
  // it does not clear the room
  if (!ball || heap.balls.length < 2) return;
  world.paw = { ball, since: 0, x: box.right + 160, y: ball.y, from: ball.x, gives: false };
}

export function movePaw(world: Bouncy, dt: number) {
  'worklet';
  const { paw, heap, box, events } = world;
  if (!paw) return;
  const { ball, gives } = paw;
  paw.since += dt;
  const out = box.right + 160 * box.scale;
  const held = paw.since > IN;
  if (!held) {
    const near = smoothstep(0, IN, paw.since);
    paw.x = lerp(out, gives ? paw.from : ball.x, near);
    paw.y = ball.y;
    if (gives) ball.x = paw.x;
    return;
  }
  if (paw.since - dt <= IN) {
    paw.from = ball.x;
    events.push({ what: gives ? 'brings' : 'caught' });
    if (gives) {
      ball.vx = -190 * box.scale;
      heap.balls.push(ball);
    }
  }
  paw.x = lerp(paw.from, out, smoothstep(HOLDS, OUT, paw.since));
  if (gives) {
    if (paw.since >= OUT) world.paw = undefined;
    return stir(heap);
  }
  ball.x = paw.x;
  ball.vx = 0;
  ball.vy = 0;
  ball.y = paw.y;
  stir(heap);
  if (paw.since < OUT) return;
  world.paw = undefined;
  const at = heap.balls.indexOf(ball);
  if (at >= 0) heap.balls.splice(at, 1);
}
