import { clamp, rand } from '@/kit/numbers/random';
import { type Ice, iceAt, warmUp } from '../ice';
import type { Way } from './way';

/** A hand throws water, and where it hits, the ice gives way. */
function throwWater(ice: Ice, x: number, y: number, vx: number, vy: number, count: number) {
  'worklet';
  for (let n = 0; n < count && ice.drops.length < 60; n++) {
    const wide = 0.75 + 0.5 * rand(ice);
    ice.drops.push({
      x: x + 26 * (rand(ice) - 0.5),
      y: y + 10 * (rand(ice) - 0.5),
      speed: vy * wide,
      size: 0.6 + 0.8 * rand(ice),
      falls: true,
      wait: 0,
      aside: vx * wide + 90 * (rand(ice) - 0.5),
      warm: 0.16 + 0.3 * rand(ice),
    });
  }
}

/** Warm drops on their way: they splash on the ice, and run down it. */
export function hitIce(ice: Ice, dt: number) {
  'worklet';
  for (const drop of ice.drops) {
    if (drop.warm === undefined) continue;
    drop.warm -= dt;
    if (drop.warm > 0 || iceAt(ice, drop.x, drop.y) < 0.05) continue;
    warmUp(ice, drop.x, drop.y + 8, 5.5, 0.42 * drop.size);
    drop.warm = undefined;
    drop.aside = undefined;
    drop.falls = false;
    drop.speed = 40;
    ice.events.push({ what: 'drop', strength: drop.size });
  }
}

export const splash: Way = {
  move(ice, finger, dx, dy) {
    'worklet';
    // out of the water, and up
    const wet = finger.y - dy > -12 && finger.y - dy < 96 && Math.abs(finger.x) < 190;
    if (wet) finger.strokes = 1;
    if (finger.strokes < 0.05 || dy > -2) return;
    const speed = clamp(-34 * dy, 260, 560);
    const strength = clamp(-dy / 14, 0.3, 1);
    throwWater(ice, finger.x, Math.min(finger.y, 20), clamp(16 * dx - 0.5 * finger.x, -260, 260), -speed, Math.ceil(4 * strength));
    // a hand holds only so much
    finger.strokes -= Math.min(0.5, -dy / 130);
    if (finger.strokes < 0.05) finger.strokes = 0;
    if (ice.calls > 0.35) ice.events.push({ what: 'throws', strength });
    ice.calls = 0;
  },
  step(ice, dt) {
    'worklet';
    ice.calls += dt;
    hitIce(ice, dt);
  },
  show(ice) {
    'worklet';
    throwWater(ice, -120, 24, 150, -420, 9);
    ice.events.push({ what: 'throws', strength: 0.3 });
  },
  help(ice) {
    'worklet';
    throwWater(ice, -40, 20, 20, -480, 14);
    throwWater(ice, 40, 20, -20, -480, 14);
    ice.events.push({ what: 'throws', strength: 1 });
  },
};
