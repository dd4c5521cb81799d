import { clamp, rand } from '@/kit/numbers/random';
import { nearHold, type World } from './world';

/** The tip of a shoot is so far above the finger, and takes hold of a string that is so near. */
const TIP = 34;
const TAKES = 23;
const CLINGS = 0.35;
/** Once so much of the string is held, the rest follows, and then the inside. */
const ENOUGH = 0.92;

/** Where the tip is that one leads. `hand` is where the blades would be: so far above the finger. */
export function tipOf({ hand }: World, above: number) {
  'worklet';
  return { x: hand.x, y: hand.y + above - TIP };
}

/** Long shoots are led along the string: where they touch it they hold on, and break into leaf. Tells whether all of it is held. */
export function train(world: World, dt: number, above: number) {
  'worklet';
  const { hand, rim, holds, lumps, wait, size, events } = world;
  const tip = tipOf(world, above);
  let [held, took] = [0, false];
  for (let n = 0; n < rim.length; n++) {
    if (holds[n] > 0) {
      held++;
      if (holds[n] === 1) continue;
      holds[n] = Math.min(1, holds[n] + dt / CLINGS);
      world.stirred = Math.max(world.stirred, 0.1);
      continue;
    }
    if (!hand.down || Math.hypot(rim[n].x - tip.x, rim[n].y - tip.y) > TAKES) continue;
    holds[n] = 0.01;
    took = true;
  }
  if (took) {
    world.changed = true;
    events.push({ what: 'holds' });
    for (let i = 0; i < lumps; i++) if (size[i] === 0 && wait[i] > 1e3 && nearHold(world, i)) wait[i] = 0.15 + 0.5 * rand(world);
  }
  if (held < ENOUGH * rim.length) return false;
  for (let n = 0; n < rim.length; n++) holds[n] = Math.max(0.02, holds[n]);
  // from the string inwards
  for (let i = 0; i < lumps; i++) {
    if (size[i] > 0) continue;
    wait[i] = Math.min(wait[i], clamp(world.pz[i] / 90 + 0.5, 0, 1) + 0.5 * rand(world));
  }
  return true;
}
