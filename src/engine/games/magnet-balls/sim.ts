import { approach } from '@/kit/numbers/motion';
import { clamp, rand } from '@/kit/numbers/random';
import { type Bead, kindOf, type MagnetEvent, type Magnets, turnOver } from './beads';
import { attract, climb, findClose, follow, full, keepInside, leap, seek } from './chain';
import { runOver } from './fountain';
import { rollAway, standUp } from './wheel';
import { inRing, stepSolid, windUp } from './winding';

const STEP = 1 / 120;
const GRAVITY = 2400;
const MOST = 2600;
/** Seconds after which a chain that nobody holds lies still. */
const TIRED = 1.2;
/** From that speed of the hand, in points a second, the chain is shaken. */
const SHAKEN = 1100;

/** Sixty may fall at once: nobody hears more than a few of them. */
function clack(events: MagnetEvent[], hard: number) {
  'worklet';
  if (hard > 0.065 && events.length < 8) events.push({ what: 'clack', hard: Math.min(1, hard) });
}

/** Two that are not neighbours in the chain: they never lie in each other, and strands draw together like a zip. */
function part(world: Magnets, a: Bead, b: Bead, held?: Bead) {
  'worklet';
  const { tray, events } = world;
  if (a.onto || b.onto) return;
  const chained = a.at >= 0 && b.at >= 0;
  if (chained && Math.abs(a.at - b.at) < 2) return;
  if (a.z > 3 * tray.radius || b.z > 3 * tray.radius) return;
  const dx = b.x - a.x;
  const dy = b.y - a.y;
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  const gap = far - 2 * tray.radius;
  if (gap > 0 && (!chained || gap > 5 || Math.abs(a.at - b.at) < 7)) return;
  const nx = dx / far;
  const ny = dy / far;
  // a bead in the hand or in the chain pushes a loose one, not the other way round
  const shareB = b === held || (b.at >= 0 && a.at < 0) ? 0 : a === held || (a.at >= 0 && b.at < 0) ? 1 : 0.5;
  const push = gap > 0 ? 0.05 * gap : gap;
  a.x += (1 - shareB) * push * nx;
  a.y += (1 - shareB) * push * ny;
  b.x -= shareB * push * nx;
  b.y -= shareB * push * ny;
  if (chained) return;
  const met = (a.vx - b.vx) * nx + (a.vy - b.vy) * ny;
  if (met <= 0) return;
  // the chain pushes softly, steel on steel springs back
  const back = shareB === 0.5 ? 1.7 : 0.7;
  a.vx -= back * met * (1 - shareB) * nx;
  a.vy -= back * met * (1 - shareB) * ny;
  b.vx += back * met * shareB * nx;
  b.vy += back * met * shareB * ny;
  clack(events, met / 900);
}

function roll(world: Magnets, bead: Bead, keep: number) {
  'worklet';
  const { tray, events } = world;
  bead.x += bead.vx * STEP;
  bead.y += bead.vy * STEP;
  if (bead.z > tray.radius || bead.vz > 0) {
    bead.vz -= GRAVITY * STEP;
    bead.z += bead.vz * STEP;
    if (bead.z < tray.radius) {
      bead.z = tray.radius;
      clack(events, -bead.vz / 1400);
      bead.vz = bead.vz < -90 ? -0.42 * bead.vz : 0;
    }
  } else {
    bead.vx *= keep;
    bead.vy *= keep;
    if (Math.abs(bead.vx) + Math.abs(bead.vy) < 2.5) {
      bead.vx = 0;
      bead.vy = 0;
    }
  }
  const met = keepInside(tray, bead, 0.55);
  clack(events, met / 900);
}

/** In the last round of each turn all sixty may leave over the near rim. */
export function leaves({ round, chain, beads }: Magnets) {
  'worklet';
  return kindOf(round) === 'fountain' && chain.length === beads.length;
}

/** A chain that is shaken loses its end, bead by bead. */
function shake(world: Magnets, dt: number) {
  'worklet';
  const { chain, hand, events } = world;
  const hard = hand && hand.bead?.at !== -1 ? (hand.speed - SHAKEN) / SHAKEN : -1;
  world.shaken = clamp(world.shaken + (hard > 0 ? 2.5 * hard : -0.4) * dt, 0, 1);
  if (world.shaken < 0.5 || chain.length < 6) return;
  world.shaken = 0;
  const last = chain[chain.length - 1];
  const before = chain[chain.length - 2];
  chain.pop();
  last.at = -1;
  last.vx = 11 * (last.x - before.x) + 160 * (rand(world) - 0.5);
  last.vy = 11 * (last.y - before.y) + 160 * (rand(world) - 0.5);
  last.vz = 300;
  world.leap = -0.35;
  events.push({ what: 'torn' });
}

/** So far, in points, a magnet below the tray reaches, and how hard it pulls. */
const UNDER = 96;
const PULL = 5200;

/** The finger is a magnet below the tray: what is loose gathers over it. */
function herd({ beads, hand, chain, tray }: Magnets) {
  'worklet';
  if (!hand) return;
  for (const bead of beads) {
    if (bead.at >= 0 || bead.onto || bead === chain[0]) continue;
    const [dx, dy] = [hand.x - bead.x, hand.y - bead.y];
    const far = Math.sqrt(dx * dx + dy * dy);
    if (far > UNDER * tray.scale || far < 3) continue;
    const pull = (PULL * STEP * (1 - far / (UNDER * tray.scale))) / far;
    bead.vx = 0.94 * bead.vx + pull * dx;
    bead.vy = 0.94 * bead.vy + pull * dy;
  }
}

/** Where a figure stood overnight, the tray still pulls. */
function recallEach({ pulls }: Magnets) {
  'worklet';
  for (const { bead, x, y } of pulls) {
    if (bead.at >= 0) continue;
    bead.vx += 0.05 * (2.4 * (x - bead.x) - bead.vx);
    bead.vy += 0.05 * (2.4 * (y - bead.y) - bead.vy);
  }
}

/** One short step of the chain and of all that rolls. */
function lead(world: Magnets) {
  'worklet';
  const { beads, chain, close, tray, hand } = world;
  const held = hand?.bead;
  // A slow hand draws the chain as over felt; a quick one makes it swing.
  const quick = clamp((hand?.speed ?? 0) / 1800, 0, 1);
  world.alone = hand ? 0 : world.alone + STEP;
  // pressed against the rim, it would creep along it for ever
  const glide = world.alone > TIRED ? 0 : 0.3 + 0.4 * quick;
  const keep = Math.exp(-2.4 * STEP);
  if (hand && !held) herd(world);
  recallEach(world);
  for (const bead of beads) {
    bead.joined += STEP;
    if (bead.onto) leap(world, bead, STEP);
    else if (bead.at < 0 && bead !== held) roll(world, bead, keep);
  }
  attract(world, STEP);
  for (const bead of chain) {
    if (bead === held) continue;
    bead.x += bead.vx * STEP;
    bead.y += bead.vy * STEP;
  }
  const wasX: number[] = [];
  const wasY: number[] = [];
  for (const bead of chain) {
    wasX.push(bead.x - (bead === held ? 0 : bead.vx * STEP));
    wasY.push(bead.y - (bead === held ? 0 : bead.vy * STEP));
  }
  if (held && hand) {
    const far = Math.hypot(hand.x - held.x, hand.y - held.y);
    const way = Math.min(MOST * STEP, far * (1 - Math.exp(-STEP / 0.018)));
    const wereX = held.x;
    const wereY = held.y;
    if (far > 0.05) {
      held.x += ((hand.x - held.x) / far) * way;
      held.y += ((hand.y - held.y) / far) * way;
    }
    if (!leaves(world)) keepInside(tray, held, 0);
    held.vx = (held.x - wereX) / STEP;
    held.vy = (held.y - wereY) / STEP;
  }
  const from = held && held.at >= 0 ? held.at : 0;
  for (let again = 0; again < 2; again++) {
    for (let n = 0; n < close.length; n += 2) part(world, close[n], close[n + 1], held);
    for (const bead of chain) if (bead !== held || !leaves(world)) keepInside(tray, bead, 0);
    follow(world, from);
  }
  if (held) seek(world, held, wasX, wasY, STEP);
  for (let n = 0; n < chain.length; n++) {
    const bead = chain[n];
    if (bead === held) continue;
    const vx = ((bead.x - wasX[n]) / STEP) * glide;
    const vy = ((bead.y - wasY[n]) / STEP) * glide;
    const fast = Math.sqrt(vx * vx + vy * vy);
    const share = fast < 3 ? 0 : fast > MOST ? MOST / fast : 1;
    bead.vx = vx * share;
    bead.vy = vy * share;
  }
  climb(world, STEP);
  if (held && leaves(world) && held.y > tray.near - tray.keep) held.z = tray.radius + 20 * tray.scale;
  shake(world, STEP);
}

/** What the chain goes round; less than nothing if it runs the other way. */
function areaOf(chain: readonly Bead[]) {
  'worklet';
  let area = 0;
  for (let n = 0; n < chain.length; n++) {
    const a = chain[n];
    const b = chain[(n + 1) % chain.length];
    area += (a.x * b.y - b.x * a.y) / 2;
  }
  return area;
}

/** All sixty hang together, and the head is at the tail. */
function meetsTail(world: Magnets) {
  'worklet';
  const { chain, tray } = world;
  if (!full(world)) return false;
  const head = chain[0];
  const tail = chain[chain.length - 1];
  return Math.hypot(head.x - tail.x, head.y - tail.y) < 2 * tray.radius + 8;
}

/** The ring snaps shut, and swings into its round. */
function closeRing(world: Magnets, dt: number) {
  'worklet';
  const { chain, tray, since, events } = world;
  const soft = Math.max(0.02, 0.13 - 0.16 * since);
  const place = [0, 0];
  for (let n = 0; n < chain.length; n++) {
    const bead = chain[n];
    const hum = tray.still ? 0 : 2.4 * Math.sin(95 * since + 1.9 * n) * clamp(since - 0.35, 0, 0.4);
    inRing(world, n, place);
    bead.x = approach(bead.x, place[0] + hum, dt, soft);
    bead.y = approach(bead.y, place[1] + hum, dt, soft);
    bead.z = tray.radius;
  }
  findClose(world);
  if (since < 1.15) return;
  world.now = 'winding';
  world.since = 0;
  events.push({ what: 'wound' });
}

export function startRing(world: Magnets) {
  'worklet';
  const { chain, tray, events, round } = world;
  if (kindOf(round) === 'wheel') return standUp(world);
  world.now = 'closing';
  world.since = 0;
  world.hand = undefined;
  // the ring keeps the way round that the chain lies in, and its head where it is
  world.way = areaOf(chain) < 0 ? -1 : 1;
  const [head] = chain;
  let nearest = 1e9;
  for (let n = 0; n < tray.ring.length / 2; n++) {
    const far = Math.hypot(tray.ring[2 * n] - head.x, tray.ring[2 * n + 1] - head.y);
    if (far >= nearest) continue;
    nearest = far;
    world.shift = n;
  }
  for (const bead of chain) {
    bead.vx = 0;
    bead.vy = 0;
  }
  events.push({ what: 'ring' });
}

/** All are loose again, and another round begins when they have come down. */
function begin(world: Magnets) {
  'worklet';
  world.round++;
  turnOver(world.beads, world.chain[0], world.round, world.seed);
  world.now = 'led';
  world.since = 0;
  world.pulls = [];
  // until all has come down, nothing leaps
  world.leap = -1.6;
}

/** A hard flick: the solid bursts, and sixty beads rattle into every corner. */
export function scatter(world: Magnets, vx: number, vy: number) {
  'worklet';
  const { beads, chain, tray, events } = world;
  const midX = (tray.left + tray.right) / 2;
  const midY = (tray.far + tray.near) / 2;
  for (const bead of beads) {
    const away = 3.2 + 5 * rand(world);
    bead.vx = away * (bead.x - midX) + 0.35 * vx + 500 * (rand(world) - 0.5);
    bead.vy = 1.3 * away * (bead.y - midY) + 0.35 * vy + 700 * (rand(world) - 0.5);
    bead.vz = 200 + 420 * rand(world);
    bead.at = -1;
    bead.onto = undefined;
    bead.pressed = 0;
  }
  const head = chain[0];
  chain.length = 0;
  chain.push(head);
  if (world.now === 'standing') world.solid = world.next;
  begin(world);
  events.push({ what: 'scatter', round: world.round, kept: { round: world.round, stands: false, count: 1, lying: [], seed: world.seed } });
}

/** What ran over the rim comes back from above. */
function rain(world: Magnets) {
  'worklet';
  const { beads, chain, tray, events } = world;
  const { left, right, far, near, keep } = tray;
  for (const bead of beads) {
    bead.x = left + 1.6 * keep + rand(world) * (right - left - 3.2 * keep);
    bead.y = far + 1.6 * keep + rand(world) * (near - far - 3.2 * keep);
    bead.z = 700 + 1500 * rand(world);
    bead.vx = 60 * (rand(world) - 0.5);
    bead.vy = 60 * (rand(world) - 0.5);
    bead.vz = -300;
    bead.at = -1;
    bead.onto = undefined;
  }
  chain.length = 1;
  begin(world);
  world.leap = -2.4;
  events.push({ what: 'scatter', round: world.round, kept: { round: world.round, stands: false, count: 1, lying: [], seed: world.seed } });
}

/** While they fly apart, the red one is one of them. */
function land(world: Magnets, dt: number) {
  'worklet';
  const { beads, chain, tray } = world;
  for (const bead of beads) bead.size = approach(bead.size, 1, dt, 0.12);
  const [head] = chain;
  if (chain.length > 1 || world.leap < 0 || head.at === 0) return;
  if (head.z <= tray.radius) head.at = 0;
}

export function resting({ calm }: Magnets) {
  'worklet';
  return calm > 0.3;
}

export function stepMagnets(world: Magnets, dt: number) {
  'worklet';
  if (resting(world)) return;
  world.since += dt;
  const { now, hand } = world;
  if (hand) hand.speed = approach(hand.speed, 0, dt, 0.12);
  if (now === 'closing') closeRing(world, dt);
  else if (now === 'winding') windUp(world, dt);
  else if (now === 'standing') stepSolid(world, dt);
  else if (now === 'rolling') {
    if (rollAway(world, dt)) scatter(world, 500, 0);
  } else if (now === 'running') {
    if (runOver(world, dt)) rain(world);
  } else {
    world.due = Math.min(world.due + dt, 6 * STEP);
    findClose(world);
    for (; world.due >= STEP; world.due -= STEP) lead(world);
    land(world, dt);
    if (hand?.bead && meetsTail(world)) startRing(world);
  }
  let fastest = 0;
  for (const { vx, vy, vz, onto } of world.beads) fastest = Math.max(fastest, Math.abs(vx), Math.abs(vy), Math.abs(vz), onto ? 9 : 0);
  if (now !== 'led' && now !== 'standing') fastest = 9;
  if (now === 'standing') fastest = Math.abs(world.spin.x) + Math.abs(world.spin.y);
  if (world.leap < 0.1) fastest = 9;
  world.calm = fastest > 0.02 ? 0 : world.calm + dt;
}
