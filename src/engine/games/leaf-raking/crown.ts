import { clamp, rand } from '@/kit/numbers/random';
import { lies } from './gardens';
import { CLUMPS, hangingIn, type World } from './world';

/** How near a finger must be to take a branch by its shadow, and how far that gives way. */
const TAKES = 74;
const GIVES = 36;
/** It sheds a leaf for so many points of shaking. */
const SHEDS = 5;
/** The last few come by themselves. */
const LAST = 24;

/** Which clump a finger takes hold of: one with leaves, if there is one. */
export function clumpAt(world: World, x: number, y: number) {
  'worklet';
  let [best, near] = [-1, TAKES];
  for (let n = 0; n < CLUMPS.length; n++) {
    if (world.crown.hangs[n] === 0) continue;
    const far = Math.hypot(CLUMPS[n].x - x, CLUMPS[n].y - y);
    if (far >= near) continue;
    near = far;
    best = n;
  }
  return best;
}

/** They come from above, wherever that is, and sail down around their shadow. */
export function shed(world: World, clump: number, wanted: number) {
  'worklet';
  const { crown, x, y, vx, vy, z, up: air, rises, tumble, place } = world;
  const count = Math.min(wanted, crown.hangs[clump]);
  for (let n = 0; n < count; n++) {
    const i = world.count++;
    const [turn, far] = [6.283 * rand(world), 56 * Math.sqrt(rand(world))];
    x[i] = CLUMPS[clump].x + far * Math.cos(turn);
    y[i] = CLUMPS[clump].y + far * Math.sin(turn);
    if (!lies(false, x[i], y[i])) {
      x[i] = CLUMPS[clump].x;
      y[i] = CLUMPS[clump].y;
    }
    z[i] = 0;
    air[i] = place.still ? 1 : 170 + 60 * rand(world);
    rises[i] = -10 - 40 * rand(world);
    vx[i] = 260 * (rand(world) - 0.4);
    vy[i] = 420 * (rand(world) - 0.25);
    tumble[i] = 6 * rand(world);
  }
  if (count === 0) return;
  crown.hangs[clump] -= count;
  world.stirred = 1;
  world.changed = true;
  world.events.push({ what: 'shaken', count });
}

/** The branch follows the hand for a little, and springs back when it is let go. */
export function sway(world: World, dt: number) {
  'worklet';
  const { crown, hand } = world;
  if (crown.clump < 0) return;
  const { x, y } = CLUMPS[crown.clump];
  const [oldX, oldY] = [crown.x, crown.y];
  if (hand.holds === 'branch') {
    const [dx, dy] = [hand.fingerX - x, hand.fingerY - y];
    // the further it is pulled, the less it gives
    const pulls = GIVES / (GIVES + Math.hypot(dx, dy));
    const soon = 1 - Math.exp(-dt / 0.04);
    crown.x += (dx * pulls - crown.x) * soon;
    crown.y += (dy * pulls - crown.y) * soon;
    crown.vx = clamp((crown.x - oldX) / dt, -400, 400);
    crown.vy = clamp((crown.y - oldY) / dt, -400, 400);
  } else {
    crown.vx += (-190 * crown.x - 7 * crown.vx) * dt;
    crown.vy += (-190 * crown.y - 7 * crown.vy) * dt;
    crown.x += crown.vx * dt;
    crown.y += crown.vy * dt;
    if (Math.abs(crown.x) + Math.abs(crown.y) < 0.3 && Math.abs(crown.vx) + Math.abs(crown.vy) < 3) {
      crown.x = 0;
      crown.y = 0;
      crown.clump = -1;
      return;
    }
  }
  crown.pulled += Math.hypot(crown.x - oldX, crown.y - oldY);
  const falls = Math.floor(crown.pulled / SHEDS);
  crown.pulled -= falls * SHEDS;
  if (falls > 0) shed(world, crown.clump, falls);
  const left = hangingIn(world);
  if (left > LAST || left === 0) return;
  for (let n = 0; n < CLUMPS.length; n++) shed(world, n, LAST);
  world.events.push({ what: 'bare' });
}
