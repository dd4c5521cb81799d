import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { stir } from '../../shared/balls/balls';
import { dropLift } from './lift';
import { KINDS } from './looks';
import { type Bouncer, type Bouncy, barsIn, floorOf, type Hand } from './room';
import { surfaceAt } from './sim';
import { pullPlug, waterAt } from './water';

/** A handful. */
const MOST = 9;
const REACH = 84;
const FASTEST = 1900;

/** The nearest balls, as many as a hand holds. */
function grasp({ heap, box, room }: Bouncy, x: number, y: number) {
  'worklet';
  const found: Bouncer[] = [];
  // on a step, and under water, one listens to a single one
  const most = room === 'stairs' || room === 'bath' ? 1 : MOST;
  const away = (ball: Bouncer) => Math.hypot(ball.x - x, ball.y - y) - ball.radius;
  for (const ball of heap.balls) {
    if (ball.waits > 0 || away(ball) > REACH * box.scale) continue;
    let at = found.length;
    while (at > 0 && away(found[at - 1]) > away(ball)) at--;
    found.splice(at, 0, ball);
    if (found.length > most) found.pop();
  }
  // who aims at one gets that one: only what lies under the finger brings its neighbours along
  return found.length && away(found[0]) < 14 ? found : [];
}

/** Where the ring of the plug's chain hangs. */
export function ringAt({ box }: Pick<Bouncy, 'box'>) {
  'worklet';
  return { x: box.right - 34 * box.scale, y: box.top + 0.24 * (box.floor - box.top) };
}
const PULLED = 34;

function bellAt({ heap, room }: Bouncy, x: number, y: number) {
  'worklet';
  if (room !== 'bells') return -1;
  return heap.bars.findIndex(({ ax, ay, bx, by }) => Math.abs(x - (ax + bx) / 2) < (bx - ax) / 2 + 6 && Math.abs(y - (ay + by) / 2) < 24);
}

/** A knock on the wall: they all hop, the springy ones highest. */
function knock(world: Bouncy, x: number) {
  'worklet';
  const { heap, events } = world;
  for (const ball of heap.balls) {
    if (ball.waits > 0) continue;
    const near = Math.exp(-Math.abs(ball.x - x) / 130);
    ball.vy -= 540 * near * KINDS[ball.kind].bounce ** 2;
    ball.vx += 50 * near * (rand(world) - 0.5);
  }
  world.tossed = true;
  events.push({ what: 'knock', kept: { touched: true } });
}

export function touchBouncy(world: Bouncy, id: number, x: number, y: number) {
  'worklet';
  const { heap, box, events, pan, room, drains, bells } = world;
  if (pan > 0.1 || drains > 0) return;
  world.crack = 0;
  // it is not rude
  world.paw = undefined;
  stir(heap);
  if (world.hand) return knock(world, x);
  const floor = { y: 0, speed: 0 };
  surfaceAt(world, x, floor);
  const hand: Hand = { id, x, y, vx: 0, vy: 0, holds: 'balls', balls: [], off: y - floor.y, bell: -1 };
  const ring = ringAt(world);
  if (room === 'bath' && Math.hypot(x - ring.x, y - ring.y) < 34) {
    world.hand = { ...hand, holds: 'plug' };
    events.push({ what: 'pull' });
    return;
  }
  const balls = y > floor.y + 4 ? [] : grasp(world, x, y);
  if (balls.length) {
    world.hand = { ...hand, balls };
    events.push({ what: 'grasp', count: balls.length });
    return;
  }
  const bell = bellAt(world, x, y);
  if (bell >= 0) {
    world.hand = { ...hand, holds: 'bell', bell, off: y - (box.top + bells[2 * bell + 1] * (box.floor - box.top)) };
    events.push({ what: 'rings', bell, hard: 0.3 });
    world.rings[bell] = 0.3;
    return;
  }
  if (y > floor.y - 30 && floorOf(room) !== 'fixed') {
    world.hand = { ...hand, holds: 'floor' };
    events.push({ what: 'pull', kept: { touched: true } });
    return;
  }
  if (room === 'bath' && y > waterAt(world)) world.rough = 1;
  knock(world, x);
}

/** A bell hangs where it is let go, beside what lies there. */
function moveBell(world: Bouncy, { bell, off }: Hand, x: number, y: number) {
  'worklet';
  const { bells, box, heap } = world;
  const { left, right, top, floor } = box;
  bells[2 * bell] = clamp((x - left) / (right - left), 0.16, 0.84);
  bells[2 * bell + 1] = clamp((y - off - top) / (floor - top), 0.12, 0.84);
  const { ax, ay, bx, by } = barsIn(world)[bell];
  // they may have drawn back into the wall meanwhile
  if (heap.bars[bell]) Object.assign(heap.bars[bell], { ax, ay, bx, by });
}

export function moveBouncy(world: Bouncy, id: number, px: number, py: number) {
  'worklet';
  const { hand, box, room, storey } = world;
  if (hand?.id !== id) return;
  if (hand.holds === 'bell') return moveBell(world, hand, px, py);
  if (hand.holds === 'plug') {
    const ring = ringAt(world);
    hand.x = px;
    hand.y = py;
    if (Math.hypot(px - ring.x, py - ring.y) > PULLED) pullPlug(world);
    return;
  }
  const pulls = hand.holds === 'floor';
  const x = pulls ? px : clamp(px, box.left + 8, box.right - 8);
  const y = pulls ? py : clamp(py, box.top + 8, box.floor - 8);
  // as if it came each sixtieth of a second
  hand.vx = approach(hand.vx, 60 * (x - hand.x), 1, 1.3);
  hand.vy = approach(hand.vy, 60 * (y - hand.y), 1, 1.3);
  hand.x = x;
  hand.y = y;
  if (!pulls || room !== 'lift' || storey === 0 || hand.y - hand.off < box.floor + 26) return;
  world.hand = undefined;
  dropLift(world);
}

export function leaveBouncy(world: Bouncy, id: number) {
  'worklet';
  const { hand, events, heap, room, dip, bells } = world;
  if (hand?.id !== id) return;
  world.hand = undefined;
  stir(heap);
  if (hand.holds === 'bell') {
    events.push({ what: 'hangs', kept: { bells: [...bells] } });
    return;
  }
  if (hand.holds !== 'balls') {
    world.tossed = room !== 'lift' || world.storey === 0;
    if (room === 'drum' && dip.at > 6) {
      events.push({ what: 'drum' });
    }
    return;
  }
  const fast = Math.hypot(hand.vx, hand.vy) || 1;
  const share = Math.min(1, FASTEST / fast);
  for (const ball of hand.balls) {
    // a handful spreads, the more the harder it is thrown
    const own = 0.82 + 0.36 * rand(world);
    ball.vx = own * share * hand.vx + 0.16 * fast * share * (rand(world) - 0.5);
    ball.vy = own * share * hand.vy + 0.16 * fast * share * (rand(world) - 0.5);
    ball.spin = (ball.vx / ball.radius) * (rand(world) - 0.3);
  }
  world.tossed = true;
  events.push({ what: 'toss', count: hand.balls.length, kept: { touched: true } });
}

/** For those who play by ear: a handful is tossed. */
export function tossSome(world: Bouncy) {
  'worklet';
  const { heap, box, room, storey } = world;
  if (room === 'lift' && storey > 0) return dropLift(world);
  if (world.hand || world.drains > 0 || world.pan > 0.1) return;
  stir(heap);
  for (const ball of heap.balls) {
    if (ball.waits > 0) continue;
    ball.vy -= (700 + 500 * rand(world)) * box.scale;
    ball.vx += 500 * (rand(world) - 0.5);
  }
  world.tossed = true;
  world.events.push({ what: 'toss', count: heap.balls.length, kept: { touched: true } });
}

/** Lets them out, without a pull at the floor. */
export function tipOut(world: Bouncy) {
  'worklet';
  if (world.room === 'bath') return pullPlug(world);
  world.tips = true;
  stir(world.heap);
}
