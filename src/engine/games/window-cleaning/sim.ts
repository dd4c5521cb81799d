import { clamp, lerp } from '@/kit/numbers/random';
import { settle, shareOf } from '../../shared/wiping/coat';
import { moveBubbles, moveDrips } from './drips';
import { judge, keep, SOAPED } from './hands';
import { DIRT, FOAM, FULL, LATHER, WATER } from './stuff';
import { homeOf, NOTICED, type Place, SETTLED, seekWork, type Task, type World } from './world';

/** Full cells of water that nobody sees. */
const UNSEEN = 10;
const KEEP_EVERY = 2;

function follow(world: World, dt: number) {
  'worklet';
  const { coat, task } = world;
  const share = 1 - Math.exp(-7 * dt);
  world.stale = true;
  // Somebody took the squeegee before all of it was soaped.
  const dirty = task === 'wipe' && shareOf(coat, DIRT) > SOAPED;
  if (task === 'soap') {
    settle(coat, DIRT, 0, 0, share);
    if (!world.parted) settle(coat, FOAM, LATHER - 12, FULL, share);
    if (coat.sums[DIRT] > 0 || (!world.parted && shareOf(coat, FOAM) * FULL < LATHER - 14)) return;
  } else {
    settle(coat, FOAM, 0, 0, share);
    if (!dirty) settle(coat, DIRT, 0, 0, share);
    if (task === 'polish') settle(coat, WATER, 0, 0, share);
    if (coat.sums[FOAM] > 0 || (!dirty && coat.sums[DIRT] > 0) || (task === 'polish' && coat.sums[WATER] > 0)) return;
  }
  if (world.hands.length > 0) return; // the next tool comes when this one is let go
  world.follows = false;
  const spotless = coat.sums[WATER] < UNSEEN * FULL;
  world.task = dirty ? 'soap' : task === 'soap' ? 'wipe' : task === 'wipe' && !spotless ? 'polish' : 'clear';
  if (world.task === 'clear') {
    settle(coat, WATER, 0, 0, 1);
    world.clear = 0;
    world.greeted = SETTLED;
  }
  world.wiped = 0;
  seekWork(world);
  world.drips = [];
  world.events.push({ what: 'task', task: world.task });
  keep(world);
}

export function stepWindow(world: World, dt: number) {
  'worklet';
  const { coat, hands, drips, bubbles, places } = world;
  for (const one of hands) one.since += dt;
  if (hands.length > 0) {
    judge(world);
    world.unkept += dt;
    if (world.unkept > KEEP_EVERY) keep(world);
  }
  if (drips.length > 0) {
    moveDrips(coat, drips, dt, world);
    world.stale = true;
  }
  if (bubbles.length > 0) moveBubbles(bubbles, dt, world.still ? 0.4 : 1);
  if (world.follows) follow(world, dt);
  if (world.task === 'clear') {
    if (world.clear < NOTICED && world.clear + dt >= NOTICED) world.events.push({ what: 'come' });
    world.clear += dt;
    world.greeted += dt;
  }
  if (hands.length === 0) world.roll *= Math.exp(-5 * dt);

  const hand = hands[0];
  const { pane } = places;
  const go = (tool: Place, whose: Task) => {
    const held = hand !== undefined && world.task === whose;
    const to = held ? { x: clamp(hand.x, 0, pane.width), y: clamp(hand.y, 0, pane.height) } : homeOf(world, whose);
    const near = 1 - Math.exp(-(held ? 45 : 7) * dt);
    tool.x = lerp(tool.x, to.x, near);
    tool.y = lerp(tool.y, to.y, near);
    return Math.hypot(tool.x - to.x, tool.y - to.y);
  };
  world.astir = Math.max(go(world.sponge, 'soap'), go(world.cloth, 'polish'));
  if (hand && world.task === 'wipe') return;
  world.blade.turn *= Math.exp(-9 * dt);
  world.astir = Math.max(world.astir, go(world.blade, 'wipe'));
}

/** Nothing moves any more, not even under a resting finger. */
export function resting(world: World) {
  'worklet';
  const { hands, drips, bubbles, follows, task, clear, greeted, roll, astir } = world;
  if (hands.length || drips.length || bubbles.length || follows || roll > 0.01 || astir > 0.3) return false;
  return task !== 'clear' || (clear > SETTLED && greeted > SETTLED);
}
