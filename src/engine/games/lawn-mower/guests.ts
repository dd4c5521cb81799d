import { turnBetween } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { LAWN } from './looks';
import { unpacked, type World } from './world';

/** So many places of the path behind the mower the chick wants to be; how fast it is; where it gives up, and where it takes heart. */
const BEHIND = 11;
const SPEED = 104;
const LOST = 142;
const FOUND = 66;
/** The hen says something at most so often, in seconds. */
const CLUCKS = 3.4;
const STROLLS = 36;

function walkOff(world: World, dt: number) {
  'worklet';
  const { guest, events } = world;
  guest.x += Math.cos(guest.angle) * STROLLS * dt;
  guest.y += Math.sin(guest.angle) * STROLLS * dt;
  if (Math.abs(guest.x) < LAWN.width / 2 + 44) return;
  guest.does = 'gone';
  events.push({ what: 'off' });
}

/** She follows the mower with her eyes, and gets up when it is quiet. */
function brood(world: World, dt: number) {
  'worklet';
  const { guest, mower, phase, events } = world;
  if (guest.does === 'walks') return walkOff(world, dt);
  if (phase !== 'mowing') {
    if (world.since < 0.5) return;
    guest.does = 'walks';
    guest.angle = Math.PI - 0.1;
    return;
  }
  const near = Math.hypot(guest.x - mower.x, guest.y - mower.y);
  if (mower.pace < 5 || near > 120) return;
  guest.angle += clamp(turnBetween(guest.angle, Math.atan2(mower.y - guest.y, mower.x - guest.x)), -1.6 * dt, 1.6 * dt);
  if (near > 66 || guest.since < CLUCKS) return;
  guest.since = 0;
  events.push({ what: 'clucks' });
}

/** A hedgehog hears the mower, looks up, and strolls off the lawn. */
export function stroll(world: World, dt: number) {
  'worklet';
  const { guest, mower, events, kind } = world;
  if (guest.does === 'gone') return;
  guest.since += dt;
  if (kind === 'hen') return brood(world, dt);
  if (guest.does === 'walks') return walkOff(world, dt);
  if (guest.does === 'looks') {
    if (guest.since > 0.7) guest.does = 'walks';
    return;
  }
  if (Math.hypot(guest.x - mower.x, guest.y - mower.y) > 84 || mower.pace < 5) return;
  guest.does = 'looks';
  guest.since = 0;
  guest.angle = guest.x > mower.x ? 0.08 : Math.PI - 0.08;
  events.push({ what: 'wakes' });
}

/** It keeps to the mown rows, a little behind, as behind its mother. */
export function trot(world: World, dt: number) {
  'worklet';
  const { chick, mower, path, events } = world;
  if (!chick) return;
  const near = Math.hypot(chick.x - mower.x, chick.y - mower.y);
  if (chick.lost) {
    chick.hops = 0;
    if (near > FOUND) return;
    chick.lost = false;
    events.push({ what: 'found' });
  }
  if (near > LOST) {
    chick.lost = true;
    events.push({ what: 'lost' });
    return;
  }
  if (path.length === 0) return;
  const to = unpacked(path[Math.max(0, path.length - BEHIND)]);
  let [dx, dy] = [to.x - chick.x, to.y - chick.y];
  // it hops out of the way
  if (near < 34) {
    dx = chick.x - mower.x;
    dy = chick.y - mower.y;
  }
  const far = Math.hypot(dx, dy);
  if (far < 4) {
    chick.hops = 0;
    return;
  }
  const step = Math.min(SPEED, 5 * far) * dt;
  chick.x += (dx / far) * step;
  chick.y += (dy / far) * step;
  chick.angle += clamp(turnBetween(chick.angle, Math.atan2(dy, dx)), -7 * dt, 7 * dt);
  chick.hops += step;
}
