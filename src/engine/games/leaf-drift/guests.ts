import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { WIDE } from './forest';
import { begin, fall, type Leaf, windAt } from './wind';
import type { World } from './world';

/** So far the drop rolls before it is over the edge. */
const EDGE = 44;
/** Seconds in which two leaves part. */
const PARTS = 4;

/** The second leaf: one breeze moves both. As long as they are near each other, they come down dancing. */
export function stepMate(world: World, mate: Leaf, dt: number) {
  'worklet';
  const { leaf, air, forest, seconds } = world;
  mate.since += dt;
  if (mate.does === 'hangs') {
    mate.x = leaf.x + 62;
    mate.y = leaf.y - 6;
    mate.turn = 0.7 * leaf.turn - 0.3;
    if (leaf.does === 'hangs') return;
    begin(mate, 'falls');
    mate.vx = leaf.vx;
  }
  if (mate.does === 'lies') {
    mate.turn = approach(mate.turn, Math.round(mate.turn / Math.PI) * Math.PI - 0.06, dt, 0.16);
    mate.y = approach(mate.y, forest.deep - 5, dt, 0.06);
    return;
  }
  windAt(world, mate.x, mate.y, air);
  fall(mate, air, dt);
  const [dx, dy] = [leaf.x - mate.x, leaf.y - mate.y];
  const far = Math.hypot(dx, dy);
  const lies = leaf.does === 'lies';
  const near = lies || mate.since < PARTS ? 0 : smoothstep(150, 105, far);
  // neither leaves the other behind; what has arrived is looked for
  if (Math.abs(dy) > 90 && !lies) mate.vy += clamp(3 * dy, -420, 420) * dt;
  // at first they part; a breeze on one of them brings it to the other
  const parts = mate.since < PARTS ? -420 * Math.sign(dx) * smoothstep(190, 130, Math.abs(dx)) : 0;
  mate.vx += (lies ? 3 * clamp(dx, -300, 300) : parts + 5 * Math.sign(dx) * Math.max(0, Math.abs(dx) - 150)) * dt;
  const turns = 1.9 * seconds;
  mate.vx += near * (9 * (dx + 96 * Math.cos(turns)) + 2 * (leaf.vx - mate.vx)) * dt;
  mate.vy += near * (9 * (dy + 58 * Math.sin(turns)) + 2 * (leaf.vy - mate.vy)) * dt;
  mate.whirl = approach(mate.whirl, 0.3 + 2.4 * near, dt, 0.8);
  const before = Math.floor(world.danced);
  world.danced += near * dt;
  if (Math.floor(world.danced) > before) world.events.push({ what: 'dances', strong: clamp(mate.x / WIDE + 0.5, 0, 1) });
  mate.x += mate.vx * dt;
  mate.y += mate.vy * dt;
  mate.turn += mate.spin * dt;
  mate.heads += mate.whirl * dt;
  mate.curl.at = approach(mate.curl.at, clamp(0.16 + 0.002 * (mate.vy - 70), -0.3, 0.5), dt, 0.2);
  if (mate.y > forest.deep - 10) begin(mate, 'lies');
}

/** It rolls to where the leaf slants, and weighs it down. A twig that is touched has another one. */
export function shareDew(world: World, dew: NonNullable<World['dew']>, carried: boolean, dt: number) {
  'worklet';
  const { leaf, events } = world;
  if (!dew.there) {
    if (!carried) return;
    dew.there = true;
    dew.at = dew.speed = 0;
    events.push({ what: 'drips', strong: 1 });
    return;
  }
  if (leaf.does === 'falls') leaf.spin -= (2.2 * leaf.spin + 2.4 * Math.sin(leaf.turn)) * dt;
  dew.speed += (560 * Math.sin(leaf.turn) - 13 * dew.at - 2.4 * dew.speed) * dt;
  dew.at += dew.speed * dt;
  if (Math.abs(dew.at) < EDGE && Math.cos(leaf.turn) > 0) return;
  dew.there = false;
  events.push({ what: 'spills', strong: 1 });
}
