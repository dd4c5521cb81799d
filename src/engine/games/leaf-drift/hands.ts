import { clamp } from '@/kit/numbers/random';
import { begin } from './wind';
import { toForest, type World } from './world';

function letFly(world: World) {
  'worklet';
  const { web, leaf } = world;
  const far = Math.hypot(web.x.at, web.y.at);
  if (far < 34) return;
  leaf.vx = clamp(-7.5 * web.x.at, -760, 760);
  leaf.vy = clamp(-7.5 * web.y.at, -760, 420);
  leaf.whirl = 5 * Math.sign(leaf.vx || 1);
  web.spent.push(web.which);
  begin(leaf, 'flies');
  const kept = { does: 'falls' as const, x: leaf.x, y: leaf.y, spent: [...web.spent] };
  world.events.push({ what: 'flies', strong: clamp(far / 130, 0, 1), kept });
}

function down(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (world.hand) return;
  const at = toForest(world, x, y);
  const { leaf } = world;
  const holds = leaf.does === 'sticks' && Math.hypot(at.x - leaf.x, at.y - leaf.y) < 64;
  if (leaf.does === 'hangs' && Math.hypot(at.x - leaf.x, at.y - leaf.y) < 90) {
    // a touch only makes it tremble: it has to be blown
    leaf.spin += at.x < leaf.x ? 0.9 : -0.9;
    world.events.push({ what: 'strains', strong: 0.3 });
  }
  world.hand = { finger, x, y, atX: x, atY: y, vx: 0, vy: 0, holds };
}

function move(world: World, finger: number, x: number, y: number) {
  'worklet';
  if (world.hand?.finger !== finger) return;
  world.hand.x = x;
  world.hand.y = y;
}

function up(world: World, finger: number, _x: number, _y: number) {
  'worklet';
  const { hand } = world;
  if (hand?.finger !== finger) return;
  world.hand = undefined;
  if (hand.holds) letFly(world);
}

/** Further down the second leaf is out of sight. */
const OUT = 700;

function resting({ leaf, puffs, trail, hand, mate }: World) {
  'worklet';
  if (puffs.length || hand) return false;
  if (leaf.does === 'lies') return leaf.since > 12 && !trail.length && !(mate?.does === 'falls' && mate.y < leaf.y + OUT);
  // it waits on its twig, or in its web
  return (leaf.does === 'hangs' || leaf.does === 'sticks') && leaf.since > 20;
}

export const HANDS = { down, move, up, resting };

/** A breeze for those who play without a finger: -1 blows to the left. */
export function blowTo(world: World, way: number) {
  'worklet';
  const { leaf, puffs } = world;
  if (leaf.does === 'hangs') leaf.since = 0;
  for (let n = 0; n < 3; n++)
    puffs.push({ x: leaf.x - way * (60 - 40 * n), y: leaf.y + 16 * (n - 1), vx: 250 * way, vy: 0, age: 0, seed: 0.3 * n });
  world.events.push({ what: 'breeze', strong: 0.4 });
}

export function sling(world: World) {
  'worklet';
  const { web, leaf } = world;
  if (leaf.does !== 'sticks') return;
  web.x.at = leaf.x > 0 ? 70 : -70;
  web.y.at = 50;
  letFly(world);
}

/** Another one hangs on its twig, in another forest. */
export function beginFall(world: World, next: World) {
  'worklet';
  const { seconds, events } = world;
  Object.assign(world, next, { hand: undefined, mate: next.mate, dew: next.dew, seconds, events });
}
