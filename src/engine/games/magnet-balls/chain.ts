import { approach } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { type Bead, kindOf, lyingOf, type Magnets, type Tray } from './beads';
import { LEAN } from './looks';

const UP = Math.sqrt(1 - LEAN * LEAN);

/** Points between two beads, over which one leaps onto the chain: four millimetres. */
const LEAP = 24;
const LEAP_SECONDS = 0.045;
/** Two leaps are so far apart that each is felt. */
const NEXT_LEAP = 0.022;
/** The cosine of the sharpest bend between two links. */
const BEND = 0.62;

/** Keeps a bead inside the rim; tells how fast it met it. */
export function keepInside({ left, right, far, near, corner, keep }: Tray, bead: Bead, bounce: number) {
  'worklet';
  const midX = (left + right) / 2;
  const midY = (far + near) / 2;
  const p = Math.abs(bead.x - midX) - (right - left) / 2 + corner;
  const q = Math.abs(bead.y - midY) - (near - far) / 2 + corner;
  const round = p > 0 && q > 0;
  const out = (round ? Math.sqrt(p * p + q * q) : Math.max(p, q)) - corner + keep;
  if (out <= 0) return 0;
  const far2 = Math.sqrt(p * p + q * q) || 1;
  const nx = (round ? p / far2 : p > q ? 1 : 0) * Math.sign(bead.x - midX);
  const ny = (round ? q / far2 : p > q ? 0 : 1) * Math.sign(bead.y - midY);
  bead.x -= out * nx;
  bead.y -= out * ny;
  const met = bead.vx * nx + bead.vy * ny;
  if (met <= 0) return 0;
  bead.vx -= (1 + bounce) * met * nx;
  bead.vy -= (1 + bounce) * met * ny;
  return met;
}

/** Those nearest to the eye come last, and are drawn over the others. */
export function sortByDepth(beads: Bead[]) {
  'worklet';
  for (let n = 1; n < beads.length; n++) {
    const bead = beads[n];
    const depth = UP * bead.y + LEAN * bead.z;
    let at = n;
    while (at > 0 && UP * beads[at - 1].y + LEAN * beads[at - 1].z > depth) {
      beads[at] = beads[at - 1];
      at--;
    }
    beads[at] = bead;
  }
}

/** All pairs that may touch or leap soon. */
export function findClose({ beads, close, tray }: Magnets) {
  'worklet';
  sortByDepth(beads);
  close.length = 0;
  const reach = 2 * tray.radius + LEAP + 12;
  for (let n = 0; n < beads.length; n++) {
    const a = beads[n];
    for (let m = n + 1; m < beads.length; m++) {
      const b = beads[m];
      if (b.y - a.y > reach + b.z + 3 * tray.radius) break;
      if (Math.abs(b.x - a.x) < reach && Math.abs(b.y - a.y) < reach) close.push(a, b);
    }
  }
}

/** The one behind which a bead hangs itself on: `near`, or the one before that, where it comes nearer. */
function hookOf({ chain }: Magnets, bead: Bead, near: Bead) {
  'worklet';
  const before = chain[near.at - 1];
  const after = chain[near.at + 1];
  if (!before) return near;
  const toBefore = Math.hypot(before.x - bead.x, before.y - bead.y);
  // the end of the chain goes on where a bead lies beyond it
  const toAfter = after ? Math.hypot(after.x - bead.x, after.y - bead.y) : 2.6 * Math.hypot(near.x - bead.x, near.y - bead.y) - toBefore;
  return toBefore < toAfter ? before : near;
}

/** It flies into the nook between two beads, slow at first and then faster than one can see, and hangs on. */
export function leap(world: Magnets, bead: Bead, dt: number) {
  'worklet';
  const { chain, tray, events } = world;
  const hook = bead.onto;
  if (!hook || hook.at < 0) {
    bead.onto = undefined;
    return;
  }
  const next = chain[hook.at + 1];
  const long = 2 * tray.radius;
  let x = hook.x;
  let y = hook.y;
  let nx = bead.x - x;
  let ny = bead.y - y;
  let far = long;
  if (next) {
    x = (hook.x + next.x) / 2;
    y = (hook.y + next.y) / 2;
    const side = (next.x - hook.x) * (bead.y - y) - (next.y - hook.y) * (bead.x - x) < 0 ? -1 : 1;
    nx = -side * (next.y - hook.y);
    ny = side * (next.x - hook.x);
    far = 0.866 * long;
  }
  const size = Math.sqrt(nx * nx + ny * ny) || 1;
  const share = bead.flight <= dt ? 1 : (2 * dt * (LEAP_SECONDS - bead.flight + dt)) / (LEAP_SECONDS * bead.flight);
  bead.x += Math.min(1, share) * (x + (far * nx) / size - bead.x);
  bead.y += Math.min(1, share) * (y + (far * ny) / size - bead.y);
  bead.flight -= dt;
  if (bead.flight > 0) return;
  bead.onto = undefined;
  bead.joined = 0;
  bead.vx = 0;
  bead.vy = 0;
  bead.vz = 0;
  if (next) next.joined = 0;
  chain.splice(hook.at + 1, 0, bead);
  for (let n = hook.at + 1; n < chain.length; n++) chain[n].at = n;
  events.push({ what: 'tick', count: chain.length });
  // one that leaps after the hand has gone is kept, too
  if (!world.hand) events.push({ what: 'left', kept: { count: chain.length, lying: lyingOf(world) } });
}

/** One that lies the wrong way round is driven off, until it is cornered and turns over. The tail takes it as it is. */
function shyAway(world: Magnets, bead: Bead, from: Bead, far: number, dt: number) {
  'worklet';
  const { chain, tray, events } = world;
  if (chain.length > (kindOf(world.round) === 'tail' ? 1 : 3) && from.at === chain.length - 1) {
    bead.shy = false;
    return;
  }
  const gap = far - 2 * tray.radius;
  const push = (1500 * dt * clamp(1 - gap / (LEAP + 10), 0, 1)) / far;
  if (push > 0 && bead.vx * bead.vx + bead.vy * bead.vy < 100) events.push({ what: 'shies' });
  bead.vx += push * (bead.x - from.x);
  bead.vy += push * (bead.y - from.y);
  if (gap > 0.9 * LEAP) return;
  bead.pressed += dt;
  if (bead.pressed < 0.3) return;
  bead.shy = false;
  bead.vz = 330;
  events.push({ what: 'flips' });
}

/** What lies near the chain leaps onto it, the nearest first. */
export function attract(world: Magnets, dt: number) {
  'worklet';
  const { close, tray, leap, hand } = world;
  world.leap = leap + dt;
  let nearest = 2 * tray.radius + LEAP;
  let found: Bead | undefined;
  let onto: Bead | undefined;
  for (let n = 0; n < close.length; n += 2) {
    const a = close[n].at >= 0 ? close[n] : close[n + 1];
    const b = close[n].at >= 0 ? close[n + 1] : close[n];
    if (a.at < 0 || b.at >= 0 || b.onto) continue;
    const dx = b.x - a.x;
    const dy = b.y - a.y;
    const far = Math.sqrt(dx * dx + dy * dy) || 1;
    if (b.shy) shyAway(world, b, a, far, dt);
    else if (far < nearest && b.z < 2 * tray.radius && b !== hand?.bead) {
      nearest = far;
      found = b;
      onto = a;
    }
  }
  if (!found || !onto || world.leap < NEXT_LEAP) return;
  found.onto = hookOf(world, found, onto);
  found.flight = LEAP_SECONDS;
  world.leap = 0;
}

/**
 * Sets one link: `one` hangs on `last`, and the thread does not stretch. `way` is the direction of the link before, and then of this one:
 * too sharp a bend opens, and what moves runs smoothly on.
 */
function hang(one: Bead, last: Bead, long: number, way: { x: number; y: number }) {
  'worklet';
  let dx = one.x - last.x;
  let dy = one.y - last.y;
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  dx /= far;
  dy /= far;
  const along = dx * way.x + dy * way.y;
  // nothing bends by itself: what lies still stays as it lies
  const speed = Math.abs(one.vx) + Math.abs(one.vy) + (one.joined < 0.12 ? 120 : 0);
  const bend = Math.min(0.05, speed / 6000) + (along < BEND && (way.x || way.y) ? Math.min(0.3, speed / 200) * (BEND - along) : 0);
  if (bend > 0) {
    // a link that points straight back opens to the side
    dx += bend * (way.x - (along < -0.9 ? way.y : 0));
    dy += bend * (way.y + (along < -0.9 ? way.x : 0));
    const size = Math.sqrt(dx * dx + dy * dy) || 1;
    dx /= size;
    dy /= size;
  }
  one.x = last.x + long * dx;
  one.y = last.y + long * dy;
  way.x = dx;
  way.y = dy;
}

/** From the bead that is held, the chain follows to both ends. */
export function follow({ chain, tray }: Magnets, held: number) {
  'worklet';
  const long = 2 * tray.radius;
  const first = chain[held];
  const fast = Math.sqrt(first.vx * first.vx + first.vy * first.vy);
  // behind a head that is on its way
  const way = { x: 0, y: 0 };
  if (fast > 40) {
    way.x = -first.vx / fast;
    way.y = -first.vy / fast;
  }
  for (let n = held + 1; n < chain.length; n++) {
    hang(chain[n], chain[n - 1], long, way);
    keepInside(tray, chain[n], 0);
  }
  way.x = 0;
  way.y = 0;
  for (let n = held - 1; n >= 0; n--) {
    hang(chain[n], chain[n + 1], long, way);
    keepInside(tray, chain[n], 0);
  }
}

/** Points over which the two ends of a full chain draw each other, and seconds after the last leap until they do. */
const SEEKS = 300;
const AFTER = 0.7;

/** Whether all hang on it, and its ends may meet. */
export function full({ chain, beads, round }: Magnets) {
  'worklet';
  return chain.length === beads.length && kindOf(round) !== 'fountain';
}

/** From one end to the other, each link gets its length back, and none is bent on purpose. */
function drawAlong(chain: readonly Bead[], end: number, long: number) {
  'worklet';
  const step = end === 0 ? 1 : -1;
  for (let n = end + step; n >= 0 && n < chain.length; n += step) {
    const [one, last] = [chain[n], chain[n - step]];
    const [dx, dy] = [one.x - last.x, one.y - last.y];
    const share = long / (Math.sqrt(dx * dx + dy * dy) || 0.01);
    one.x = last.x + share * dx;
    one.y = last.y + share * dy;
  }
}

/** The free end does not run away from the one that is held: it stays as long as the chain is long enough, and at last comes to meet it. */
export function seek(world: Magnets, held: Bead, wasX: readonly number[], wasY: readonly number[], dt: number) {
  'worklet';
  const { chain, tray, leap, hand } = world;
  const last = chain.length - 1;
  const other = held.at === 0 ? last : 0;
  // a hand that rests asks for nothing
  if (!full(world) || (held.at !== 0 && held.at !== last) || leap < AFTER || (hand?.speed ?? 0) < 15) return;
  const { x, y } = held;
  const [dx, dy] = [x - wasX[other], y - wasY[other]];
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  const near = Math.max(0, 1 - far / (SEEKS * tray.scale));
  const grip = clamp(4.5 - (5 * far) / (2 * tray.radius * last), 0, 1);
  if (grip === 0) return;
  const way = clamp(far - 2 * tray.radius, 0, 800 * near * near * dt) / far;
  const free = chain[other];
  const toX = free.x + grip * (wasX[other] + way * dx - free.x);
  const toY = free.y + grip * (wasY[other] + way * dy - free.y);
  const long = 2 * tray.radius;
  for (let again = 0; again < 5; again++) {
    free.x = toX;
    free.y = toY;
    drawAlong(chain, other, long);
    held.x = x;
    held.y = y;
    drawAlong(chain, held.at, long);
  }
}

/** Where a strand crosses another one, it lies over it. */
export function climb({ chain, close, tray }: Magnets, dt: number) {
  'worklet';
  const { radius } = tray;
  for (const bead of chain) bead.rise = radius;
  for (let n = 0; n < close.length; n += 2) {
    const a = close[n];
    const b = close[n + 1];
    if (a.at < 0 || b.at < 0 || Math.abs(a.at - b.at) < 3) continue;
    const dx = b.x - a.x;
    const dy = b.y - a.y;
    const under = 3.4 * radius * radius - dx * dx - dy * dy;
    if (under <= 0) continue;
    const [over, below] = a.at < b.at ? [a, b] : [b, a];
    over.rise = Math.max(over.rise, below.rise + Math.sqrt(under));
  }
  for (const bead of chain) bead.z = approach(bead.z, bead.rise, dt, 0.03);
}
