/*
 * Advances the bee, the frog, the swimming guest and the net's drops by one time step, changing
 * the world they are handed. Leaves, frog, guest and waves count from the pool's corner, while net
 * and bee count from the room's, so place.pool.x and y are added or taken away wherever the two
 * meet. What happens is reported by pushing to world.events, and all but the bee also press into
 * the shared waves. The guest's path comes from wayOf, which changes nothing and can be asked for
 * followers too.
 */
import { turnBetween } from '@/kit/numbers/motion';
import { clamp, hash01, smoothstep } from '@/kit/numbers/random';
import { RING } from './leafing';
import { press } from './waves';
import { BEE_LEAF, type Bee, type Frog, type World } from './world';

/** Seconds that a bee dries on the edge. */
const DRIES = 4.5;

/**
 * The bee goes one way through leaf, net, edge, flying and gone. One branch runs in each call, so
 * a new state first moves her in the next step.
 */
export function moveBee(world: World, bee: Bee, dt: number) {
  'worklet';
  const { leaves, place, net } = world;
  const leaf = leaves[BEE_LEAF];
  bee.since += dt;
  if (bee.state === 'leaf') {
    bee.x = place.pool.x + leaf.x;
    bee.y = place.pool.y + leaf.y;
    bee.turn = leaf.turn + 0.6;
    if (leaf.where === 'net') bee.state = 'net';
  } else if (bee.state === 'net') {
    bee.x = net.x + leaf.dx;
    bee.y = net.y + leaf.dy - 16 * net.high;
    // She rides along on her leaf until it is on the heap; only then does the drying time start
    // from 0.
    if (leaf.where !== 'heap') return;
    bee.state = 'edge';
    bee.since = 0;
    world.events.push({ what: 'dries' });
  } else if (bee.state === 'edge') {
    // The share of the remaining way covered in this step, about 0.04 at dt 0.016. The cap keeps a
    // long step from carrying her past the goal.
    const way = Math.min(1, 2.4 * dt);
    bee.x += (place.pool.x + 0.45 * place.pool.width - bee.x) * way;
    bee.y += (place.pool.y + place.pool.height + 13 - bee.y) * way;
    bee.turn += (-0.5 - bee.turn) * way;
    if (bee.since < DRIES) return;
    bee.state = 'flying';
    bee.since = 0;
    world.events.push({ what: 'flies' });
  } else if (bee.state === 'flying') {
    const t = bee.since;
    bee.turn = 0.35 * Math.sin(1.7 * t) - 0.1;
    // Sideways speed sways between -44 and 72 a second, so she drifts to the right on the whole.
    bee.x += (58 * Math.sin(1.7 * t) + 14) * dt;
    bee.y -= (26 + 42 * t) * dt;
    if (bee.y < -60) bee.state = 'gone';
  }
}

const LEAP_SECONDS = 0.55;

/** He changes leaves when his own is wanted. From the last one he goes ashore. */
export function moveFrog(world: World, frog: Frog, dt: number) {
  'worklet';
  const { leaves, place, net, waves } = world;
  const [nx, ny] = [net.x - place.pool.x, net.y - place.pool.y];
  const leaf = leaves[frog.leaf];
  // The goal is read anew in each step, so he rides a drifting leaf and a leap still ends on a
  // leaf that has moved meanwhile.
  let [toX, toY] = frog.ashore ? [0.3 * place.pool.width, -12] : [leaf.x, leaf.y];
  if (frog.leap < 1) {
    frog.leap = Math.min(1, frog.leap + dt / LEAP_SECONDS);
    if (frog.leap === 1) {
      world.events.push({ what: 'lands' });
      if (!frog.ashore) press(waves, toX, toY, 26, 1.6);
    }
  } else if (!frog.ashore && (leaf.where !== 'water' || (net.down && net.high < 0.3 && Math.hypot(leaf.x - nx, leaf.y - ny) < RING - 6))) {
    let best = -1;
    // A score must beat 90, so leaves 420 or more away from him are out of reach.
    let most = 90;
    for (let n = 0; n < leaves.length; n++) {
      const one = leaves[n];
      const far = Math.hypot(one.x - nx, one.y - ny);
      if (one.where !== 'water' || one.deep > 0 || far < RING + 30) continue;
      // A leap of 110 is liked best: a leaf 150 away scores 360 and beats one 60 away with 350.
      // His own leaf was already passed over, being out of the water or too near the net.
      const score = 400 - Math.abs(Math.hypot(one.x - frog.x, one.y - frog.y) - 110);
      if (score > most) {
        most = score;
        best = n;
      }
    }
    frog.fromX = frog.x;
    frog.fromY = frog.y;
    frog.leap = 0;
    frog.ashore = best < 0;
    if (best >= 0) frog.leaf = best;
    press(waves, frog.x, frog.y, 24, 1.2);
    world.events.push({ what: 'croak' });
    // The goal above still belonged to the old leaf, and the turn below needs the new one.
    [toX, toY] = frog.ashore ? [0.3 * place.pool.width, -12] : [leaves[frog.leaf].x, leaves[frog.leaf].y];
    frog.turn = Math.atan2(toX - frog.x, frog.y - toY);
  }
  const t = smoothstep(0, 1, frog.leap);
  frog.x = frog.fromX + (toX - frog.fromX) * t;
  frog.y = frog.fromY + (toY - frog.fromY) * t;
  if (frog.leap === 1) {
    frog.x = toX;
    frog.y = toY;
  }
}

/** Seconds after the last leaf at which somebody comes, and swims no more. */
export const COMES = 2;
export const FLOATS = 14;

/** Down the ladder, once round the pool, and then only lying there. Others follow, `behind` by so many seconds. */
export function wayOf({ place, clear, still }: World, behind = 0) {
  'worklet';
  const { width, height } = place.pool;
  const t = clear - COMES;
  // The angle starts at -0.9, grows by 0.62 a second for 5 seconds, then by 0.4 for 7 more, and
  // rests at 3.1 + 2.8 - 0.9 = 5.
  const turn = still ? 6.6 : 0.62 * Math.min(t, 5) + 0.4 * Math.max(0, Math.min(t, FLOATS - COMES) - 5) - 0.9;
  const there = still ? 1 : smoothstep(0, 2.4, t - behind);
  const x = (0.5 + 0.27 * Math.cos(turn - 0.95 * behind)) * width;
  const y = (0.48 + 0.27 * Math.sin(turn - 0.95 * behind)) * height;
  return { x: 0.8 * width + (x - 0.8 * width) * there, y: -46 + (y + 46) * there };
}

/**
 * The place follows from world.clear alone; the beat is what adds up from step to step, and it
 * sets the strokes.
 */
export function swim(world: World, dt: number) {
  'worklet';
  const { guest, clear, waves, still, pool } = world;
  if (clear < COMES) return;
  const lazy = smoothstep(FLOATS, FLOATS - 5, clear);
  const { x: toX, y: toY } = wayOf(world);
  const [vx, vy] = [toX - guest.x, toY - guest.y];
  guest.x = toX;
  guest.y = toY;
  if (still || lazy === 0) return;
  // These are distances within one step, not speeds. Hardly moving gives no direction to face, and
  // a jump of 40 or more is no swimming.
  if (Math.hypot(vx, vy) > 6 * dt && Math.hypot(vx, vy) < 40) {
    const turn = Math.atan2(vx, -vy);
    guest.turn += turnBetween(guest.turn, turn) * (1 - Math.exp(-4 * dt));
  }
  // A stroke falls whenever the beat passes a multiple of pi, on alternate sides: going from 3.1
  // to 3.2 gives one with side -1.
  const before = Math.floor(guest.beat / Math.PI);
  guest.beat += (pool.guest === 'turtle' ? 2.4 : pool.guest === 'swimmer' ? 3 : 4.6) * (0.2 + 0.8 * lazy) * dt;
  if (guest.y < 10) return;
  press(waves, guest.x, guest.y, 26, 0.16 * lazy);
  if (Math.floor(guest.beat / Math.PI) === before) return;
  const side = before % 2 ? 1 : -1;
  press(waves, guest.x + 18 * side * Math.cos(guest.turn), guest.y + 18 * side * Math.sin(guest.turn), 22, 1.1 * lazy);
  world.events.push({ what: 'stroke' });
}

/** Drops fall from the net, ever fewer. */
export function drip(world: World, dt: number) {
  'worklet';
  const { net, place, waves } = world;
  if (net.drips <= 0 || net.down) return;
  net.drips -= dt;
  world.seed++;
  // The chance shrinks with the time left: at dt 0.016 it is 0.64 with 2 seconds to go and 0.16
  // with half a second.
  if (hash01(world.seed) > 20 * dt * net.drips) return;
  const at = (n: number) => 70 * (hash01(world.seed + n) - 0.5);
  const x = clamp(net.x - place.pool.x + at(0.2), 0, place.pool.width);
  press(waves, x, net.y - place.pool.y + at(0.4), 13, -1.5 - hash01(world.seed + 0.7));
  world.events.push({ what: 'drop' });
}
