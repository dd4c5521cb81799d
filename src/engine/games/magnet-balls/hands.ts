import { approach } from '@/kit/numbers/motion';
import { rand } from '@/kit/numbers/random';
import { type Bead, kindOf, lyingOf, type Magnets } from './beads';
import { startRunning } from './fountain';
import { LEAN } from './looks';
import { leaves, scatter, startRing } from './sim';
import { inRing, turnSolid } from './winding';

const UP = Math.sqrt(1 - LEAN * LEAN);
/** Radians a point. */
const TURN = 0.011;
/** Points a second from which a push is a flick. */
const FLICK = 1500;

/** The red head is easy to take; any other bead must be met. */
function find({ beads, chain, tray }: Magnets, x: number, y: number) {
  'worklet';
  let found: Bead | undefined;
  let nearest = 1;
  for (const bead of beads) {
    const reach = bead === chain[0] ? 46 : bead.at >= 0 ? 24 : tray.radius + 7;
    const far = Math.hypot(bead.x - x, LEAN * (bead.y - y)) / reach;
    if (far >= nearest) continue;
    nearest = far;
    found = bead;
  }
  return found;
}

/** A knock on the tray: what lies near hops, and rolls off a little. */
function knock({ beads, tray, events }: Magnets, x: number, y: number) {
  'worklet';
  for (const bead of beads) {
    const far = Math.hypot(bead.x - x, bead.y - y) || 1;
    const hard = Math.exp(-far / 70);
    if (hard < 0.08 || bead.z > tray.radius) continue;
    if (bead.at >= 0) {
      bead.z += 9 * hard;
      continue;
    }
    bead.vz = 330 * hard;
    bead.vx += (70 * hard * (bead.x - x)) / far;
    bead.vy += (70 * hard * (bead.y - y)) / far;
  }
  events.push({ what: 'knock' });
}

export function touchMagnets(world: Magnets, id: number, px: number, py: number) {
  'worklet';
  const { tray, now } = world;
  if (now !== 'led' && now !== 'standing') return;
  world.calm = 0;
  world.pulls = [];
  const y = (py + tray.radius * UP) / LEAN;
  if (world.hand) {
    if (now === 'led') knock(world, px, y);
    return;
  }
  const hand = { id, x: px, y, speed: 0, wayX: 0, wayY: 0 };
  if (now === 'standing') {
    world.hand = hand;
    world.spin.x = 0;
    world.spin.y = 0;
    return;
  }
  // below the tray it has hold of all of them, and of none
  if (kindOf(world.round) === 'herd' && world.chain.length < world.beads.length) {
    world.hand = hand;
    return;
  }
  const bead = find(world, px, y);
  if (bead) world.hand = { ...hand, bead };
  else knock(world, px, y);
}

export function moveMagnets(world: Magnets, id: number, px: number, py: number) {
  'worklet';
  const { hand, now, turn, tray } = world;
  if (hand?.id !== id) return;
  world.calm = 0;
  const y = (py + tray.radius * UP) / LEAN;
  const dx = px - hand.x;
  const dy = (y - hand.y) * LEAN;
  hand.x = px;
  hand.y = y;
  // as if it came each sixtieth of a second
  hand.wayX = approach(hand.wayX, 60 * dx, 1, 1.2);
  hand.wayY = approach(hand.wayY, 60 * dy, 1, 1.2);
  hand.speed = approach(hand.speed, 60 * Math.hypot(dx, dy), 1, 1.2);
  if (now === 'standing') turnSolid(turn, TURN * dx, TURN * dy);
}

export function leaveMagnets(world: Magnets, id: number) {
  'worklet';
  const { hand, now, spin } = world;
  if (hand?.id !== id) return;
  world.hand = undefined;
  world.calm = 0;
  if (now === 'led') {
    // over the rim it hangs, and draws the others after it
    if (hand.bead === world.chain[0] && leaves(world) && hand.y > world.tray.near - 4) return startRunning(world);
    world.events.push({ what: 'left', kept: { count: world.chain.length, lying: lyingOf(world) } });
  }
  if (now !== 'standing') return;
  const { wayX, wayY, speed } = hand;
  if (speed > FLICK) return scatter(world, wayX, wayY / LEAN);
  spin.x = TURN * wayX;
  spin.y = TURN * wayY;
}

/** So many follow at once for those who can't lead the red one. */
const TEN = 10;

/** What comes next, without a finger: ten more hang on, the ring closes, or it bursts. */
export function goOn(world: Magnets) {
  'worklet';
  const { chain, beads, now, tray } = world;
  world.calm = 0;
  if (now === 'standing') return scatter(world, 900, -700);
  if (now !== 'led' || world.leap < 0) return;
  if (leaves(world)) return startRunning(world);
  if (chain.length === beads.length) {
    const place = [0, 0];
    for (let n = 0; n < chain.length; n++) {
      inRing(world, n, place);
      chain[n].x = place[0];
      chain[n].y = place[1];
    }
    return startRing(world);
  }
  for (let n = 0; n < TEN && chain.length < beads.length; n++) {
    const tail = chain[chain.length - 1];
    let next: Bead | undefined;
    let nearest = 1e9;
    for (const bead of beads) {
      const far = Math.hypot(bead.x - tail.x, bead.y - tail.y);
      if (bead.at >= 0 || bead.onto || far >= nearest) continue;
      nearest = far;
      next = bead;
    }
    if (!next) return;
    next.shy = false;
    next.at = chain.length;
    next.joined = 0;
    next.z = tray.radius;
    chain.push(next);
    world.events.push({ what: 'tick', count: chain.length });
  }
  world.events.push({ what: 'left', kept: { count: chain.length, lying: lyingOf(world) } });
}

/** The last few hop, so that one finds them. */
export function hop(world: Magnets) {
  'worklet';
  if (world.hand || world.now !== 'led') return;
  world.calm = 0;
  for (const bead of world.beads) if (bead.at < 0 && bead.z <= world.tray.radius) bead.vz = 190 + 60 * rand(world);
}

/** The tray remembers an outline: x and y by turns, a bead is 1 wide. */
export function recall(world: Magnets, outline: readonly number[]) {
  'worklet';
  const { beads, tray, now } = world;
  if (now !== 'led' || world.hand) return;
  const loose = beads.filter(({ at, shy }) => at < 0 && !shy);
  const far = 2.3 * tray.radius;
  world.calm = 0;
  world.pulls = [];
  for (let n = 0; n < outline.length && loose.length; n += 2) {
    const x = (tray.left + tray.right) / 2 + far * outline[n];
    const y = tray.far + 0.42 * (tray.near - tray.far) - (far * outline[n + 1]) / LEAN;
    loose.sort((a, b) => Math.hypot(a.x - x, a.y - y) - Math.hypot(b.x - x, b.y - y));
    const bead = loose.shift();
    if (bead) world.pulls.push({ bead, x, y });
  }
}
