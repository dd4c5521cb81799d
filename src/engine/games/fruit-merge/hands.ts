import { clamp, hash01 } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import { BOWL, NEXT_X, reachOf, SCALES } from './bowl';
import { BOILING } from './jars';
import { addJar, type World } from './world';

/** Takes the fruit beside the scales into the hand, and puts down the other one. */
export function swap(world: World) {
  'worklet';
  const { hand, next } = world;
  if (world.does !== 'plays' || hand.kind === next.kind) return;
  [hand.kind, next.kind] = [next.kind, hand.kind];
  hand.since = 0;
  next.since = 0;
  world.changed = true;
  world.events.push({ what: 'swap' });
}

/** Loosens what has got stuck. */
export function shake(world: World) {
  'worklet';
  if (world.does !== 'plays') return;
  const { heap, sway } = world;
  heap.balls.forEach((fruit, at) => {
    fruit.vx += 240 * (hash01(at + world.since) - 0.5);
    fruit.vy -= 90 + 190 * hash01(at + 7 * world.since);
  });
  if (!world.still) sway.v += 420;
  stir(heap);
  world.events.push({ what: 'shake' });
}

export function dropAt(world: World, x: number) {
  'worklet';
  if (world.does !== 'plays') return;
  world.hand.to = x;
  world.hand.drop = true;
}

export function emptyOut(world: World) {
  'worklet';
  if (world.does !== 'full') return;
  addJar(world);
  world.does = 'empties';
  world.since = 0;
  world.row = 0;
  world.wait = Math.min(0.09, 1.8 / Math.max(1, world.heap.balls.length));
  world.changed = true;
}

export function touchBowl(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, hand, sway } = world;
  const x = (px - place.x) / place.scale;
  const y = (py - place.y) / place.scale;
  // Who has seen enough goes on at once.
  if (world.does === 'boils') world.since = Math.max(world.since, BOILING.goes);
  if (world.does !== 'plays') return;
  if (y > 6) {
    if (Math.abs(x - NEXT_X) < 36) return swap(world);
    if (y < SCALES.height + 12 && sway.finger === undefined) {
      sway.finger = id;
      sway.from = x;
      sway.to = x;
    }
    return;
  }
  if (hand.finger !== undefined || hand.drop) return;
  hand.finger = id;
  hand.to = clamp(x, -reachOf(hand.kind), reachOf(hand.kind));
  hand.x += 0.3 * (hand.to - hand.x); // seen in the very next frame
}

export function moveOver(world: World, id: number, px: number, py: number) {
  'worklet';
  const { place, hand, sway } = world;
  const x = (px - place.x) / place.scale;
  // A finger that came while the last fruit was still to fall takes the next one as soon as it is there.
  const free = hand.finger === undefined && !hand.drop && sway.finger !== id && world.does === 'plays';
  if (free && py < place.y) hand.finger = id;
  if (hand.finger === id) hand.to = clamp(x, -BOWL.half, BOWL.half);
  if (sway.finger === id) sway.to = x;
}

export function leaveBowl(world: World, id: number) {
  'worklet';
  const { hand, sway } = world;
  if (sway.finger === id) sway.finger = undefined;
  if (hand.finger !== id) return;
  hand.finger = undefined;
  hand.drop = true;
}
