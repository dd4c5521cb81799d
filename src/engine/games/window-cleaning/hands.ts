import { clamp, lerp, rand } from '@/kit/numbers/random';
import { rub, shareOf } from '../../shared/wiping/coat';
import { packCoat } from '../../shared/wiping/pack';
import { draw, grasp, slump, trail } from './blade';
import { newBubble, newDrip, popBubble } from './drips';
import { pullNote, takeNote } from './notes';
import { DIRT, FOAM, FULL, LATHER, WATER } from './stuff';
import { taskAt } from './tools';
import { type Hand, SHINE, seekWork, type Task, type World } from './world';

const SPONGE_REACH = 44;
const CLOTH_REACH = 50;
const LIFT = 20;
/** Foam on all but so much of the glass, or foam left on so little, is enough: the rest follows. */
export const SOAPED = 0.06;
const WIPED = 0.034;

/** The tool reaches beyond the finger, so that one sees what it does. */
const liftOf = (task: Task) => {
  'worklet';
  return task === 'wipe' ? 0 : LIFT;
};

export function keep(world: World) {
  'worklet';
  world.unkept = 0;
  world.events.push({
    what: 'changed',
    task: world.task,
    coat: world.task === 'clear' ? '' : packCoat(world.coat),
    bare: !world.note || world.note.off !== undefined,
  });
}

/** Foam is thick: below the sponge it slips, and now and then a bubble flies off. */
function lather(world: World, x: number, y: number, far: number) {
  'worklet';
  const { coat, drips, bubbles, places } = world;
  if (drips.length < 9 && rand(world) < far / 90) {
    const drip = newDrip(coat, x + (rand(world) - 0.5) * 1.6 * SPONGE_REACH, y, rand(world));
    if (drip) drips.push(drip);
  }
  if (bubbles.length < 7 && rand(world) < far / 420) bubbles.push(newBubble(x, clamp(y, 0, places.pane.height), rand(world)));
}

/** What the tool does on its way to a new place. */
function work(world: World, hand: Hand, x: number, y: number) {
  'worklet';
  const { coat, task, places, half } = world;
  const { width, height } = places.pane;
  const way = { x1: hand.x, y1: hand.y, x2: x, y2: y };
  const far = Math.hypot(x - hand.x, y - hand.y);
  let wet = 0;
  if (task === 'soap') {
    rub(coat, DIRT, way, SPONGE_REACH, 0, 0.75);
    wet = rub(coat, FOAM, way, SPONGE_REACH + 2, LATHER + 60 * (rand(world) - 0.4), 0.6);
    lather(world, x, y, far);
  }
  if (task === 'wipe' && hand === world.hands[0]) {
    const next = trail(world.blade, x, y, half, width, height);
    const moved = Math.hypot(next.x - world.blade.x, next.y - world.blade.y);
    const pulled = (next.x - world.blade.x) * Math.sin(next.turn) + (next.y - world.blade.y) * Math.cos(next.turn);
    if (Math.abs(pulled) > 0.5) world.ahead = Math.sign(pulled);
    wet = draw(coat, world.blade, next, half);
    world.blade = next;
    world.rolled += moved;
    if (moved > 0) world.roll = lerp(world.roll, clamp((wet * coat.cell * coat.cell) / (half * moved), 0, 1), clamp(moved / 60, 0, 1));
  }
  if (task === 'polish') {
    wet = rub(coat, WATER, way, CLOTH_REACH, 0, 0.9) + rub(coat, FOAM, way, CLOTH_REACH, 0, 0.9);
    world.wiped += far;
  }
  hand.x = x;
  hand.y = y;
  hand.travel += far;
  world.stale = true;
  if (hand.travel < 60 || world.events.length > 8) return;
  world.events.push({ what: 'rub', task, pace: hand.travel / Math.max(hand.since, 0.016), wet });
  hand.travel = 0;
  hand.since = 0;
}

/** Whether enough is done, so that the rest follows. */
export function judge(world: World) {
  'worklet';
  const { coat, task } = world;
  if (world.follows) return;
  if (task === 'soap' && shareOf(coat, DIRT) < SOAPED && !world.note) {
    world.follows = true;
    // Glass that was wiped early stays clear.
    world.parted = (shareOf(coat, FOAM) * FULL) / LATHER < 0.8;
  }
  if (task === 'wipe' && shareOf(coat, FOAM) < WIPED) world.follows = true;
  if (task === 'polish' && world.wiped > 0.4 * world.places.pane.width) world.follows = true;
}

/** A stroke that ends so near to the sill was meant to reach it. */
const NEARLY = 42;

/** The finger has to go far below the glass to bring the blade to the sill: the last bit follows when it lets go. */
function endStroke(world: World) {
  'worklet';
  const { blade, half, coat, places, ahead, roll } = world;
  if (roll === 0) return;
  world.stale = true;
  const left = places.pane.height - blade.y;
  if (ahead < 0 || Math.abs(blade.turn) > 0.3 || left > NEARLY) return slump(coat, blade, ahead, half);
  const end = { ...blade, turn: 0, y: places.pane.height };
  draw(coat, blade, end, half);
  world.blade = end;
}

export function touch(world: World, id: number, x: number, y: number) {
  'worklet';
  const { pane } = world.places;
  const hand = { id, x: x - pane.x, y: y - pane.y, travel: 0, since: 0 };
  world.idle = 0;
  const bubble = popBubble(world.bubbles, hand.x, hand.y);
  if (bubble) world.events.push({ what: 'pop' });
  if (world.task === 'clear') {
    if (world.clear > SHINE) {
      world.greeted = 0;
      world.events.push({ what: 'greet' });
    }
    return;
  }
  if (world.note && takeNote(world.note, id, hand.x, hand.y)) return world.events.push({ what: 'peel' });
  const wanted = world.hands.length ? undefined : taskAt(world, hand.x, hand.y);
  if (wanted === 'none') return world.events.push({ what: 'take', task: 'polish' });
  if (wanted) {
    world.task = wanted;
    world.follows = false;
    seekWork(world);
    world.events.push({ what: 'task', task: wanted });
  }
  hand.y -= liftOf(world.task);
  world.hands.push(hand);
  if (world.hands.length > 1 && world.task === 'wipe') return; // the second hand holds on to the frame
  world.events.push({ what: 'take', task: world.task });
  if (world.task === 'wipe') {
    world.blade = grasp(hand.x, hand.y, world.half, pane.width, pane.height);
    world.roll = 0;
  }
  work(world, hand, hand.x + 0.1, hand.y);
}

export function move(world: World, id: number, x: number, y: number) {
  'worklet';
  world.idle = 0;
  const { note, places } = world;
  if (note?.finger === id) {
    if (pullNote(note, x - places.pane.x, y - places.pane.y)) world.events.push({ what: 'off' });
    return;
  }
  const hand = world.hands.find((one) => one.id === id);
  if (!hand || world.task === 'clear') return;
  work(world, hand, x - places.pane.x, y - places.pane.y - liftOf(world.task));
}

export function leave(world: World, id: number) {
  'worklet';
  if (world.note?.finger === id) world.note.finger = undefined;
  const before = world.hands.length;
  if (world.task === 'wipe' && world.hands[0]?.id === id) endStroke(world);
  world.hands = world.hands.filter((hand) => hand.id !== id);
  if (before > 0 && world.hands.length === 0) {
    judge(world);
    seekWork(world);
    keep(world);
  }
}

/** Does by itself what a hand would do now: for those who do not stroke. */
export function help(world: World) {
  'worklet';
  world.idle = 0;
  if (world.task === 'clear') world.greeted = 0;
  else if (world.note) {
    world.note.off = 0;
    world.events.push({ what: 'off' });
  } else world.follows = true;
}
