import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { FIELD } from './looks';
import { type Drop, type Finger, type Lump, MOST, radiusOf, type Thread, type World } from './slime';

const DROPS = 5;
/** What a slow hand takes along, no two times the same; and what is too small to be parted again. */
const HANDFUL = { least: 0.085, most: 0.15 };
export const LEAST = 0.16;
/** Points: higher, the thread shows its shadow on the plate. */
const HELD = 30;
/** A thread breaks when it is as thin as this. */
const THINNEST = 1.3;

export function newLump(x: number, y: number, size: number, seed: number): Lump {
  'worklet';
  const drops: Drop[] = [];
  for (let i = 0; i < DROPS; i++) drops.push({ x, y, vx: 0, vy: 0 });
  const still = { vx: 0, vy: 0, lift: 0, swell: 0, swelling: 0, wayX: 0, wayY: 0, step: 0 };
  return {
    ...still,
    x,
    y,
    size,
    drops,
    wait: 1.5 + 2 * hash01(seed),
    contrary: false,
    hides: false,
    calls: false,
    held: false,
    into: null,
    seed,
  };
}

/** Where a drop of a lump wants to be, seen from its middle. */
export function homeOf(lump: Lump, i: number, out: { x: number; y: number }) {
  'worklet';
  const radius = radiusOf(lump.size);
  const turn = (2 * Math.PI * (i + 0.55 * hash01(5 * lump.seed + i))) / DROPS + 6.28 * hash01(lump.seed);
  // a small one is round, a large one a puddle
  const far = radius * (0.46 + 0.3 * hash01(7 * lump.seed + i)) * (0.6 + 0.4 * smoothstep(0.08, 0.5, lump.size));
  const x = Math.cos(turn);
  const y = 0.86 * Math.sin(turn);
  // creeping, it first sends a foot ahead, then draws the rest after it
  const ahead = x * lump.wayX + y * lump.wayY;
  const sent = Math.sin(Math.PI * clamp(lump.step, 0, 1));
  const reach = sent * radius * (lump.calls ? 0.45 : 1);
  const flat = 1 - 0.35 * lump.swell;
  const front = clamp(2 * ahead - 0.5, 0, 1);
  // the foot is one: what goes ahead comes together
  const aside = (y * lump.wayX - x * lump.wayY) * far * 0.6 * front * sent;
  out.x = x * far * flat + lump.wayX * reach * (0.1 + 0.72 * front) + aside * lump.wayY;
  out.y = y * far * flat + lump.wayY * reach * (0.1 + 0.72 * front) - aside * lump.wayX;
}

/** Its drops follow the middle, each a little late: that is what makes it slime. */
export function flow(lump: Lump, dt: number) {
  'worklet';
  const spot = { x: 0, y: 0 };
  for (let i = 0; i < lump.drops.length; i++) {
    const drop = lump.drops[i];
    homeOf(lump, i, spot);
    const hold = (90 + 50 * hash01(lump.seed + 3 * i)) * (lump.size < 0.2 ? 2.2 : 1);
    drop.vx += dt * (hold * (lump.x + spot.x - drop.x) - 11 * (drop.vx - 0.4 * lump.vx));
    drop.vy += dt * (hold * (lump.y + spot.y - drop.y) - 11 * (drop.vy - 0.4 * lump.vy));
    drop.x += dt * drop.vx;
    drop.y += dt * drop.vy;
  }
  lump.swelling += dt * (-160 * lump.swell - 9 * lump.swelling);
  lump.swell += dt * lump.swelling;
}

/** Nothing leaves the plate. Tilted, it comes as far as the lower rim. */
export function stay(lump: Lump, dt: number, lean: World['lean']) {
  'worklet';
  const radius = radiusOf(lump.size);
  const wide = FIELD.x + 14 - 0.8 * radius;
  const high = FIELD.y + 14 - 0.8 * radius + (lump.y > 0 ? 26 * Math.max(0, lean.y) : 0);
  const far = Math.sqrt((lump.x / wide) ** 2 + (lump.y / high) ** 2);
  if (far <= 1) return;
  // whatever falls beside the plate slides back onto it
  const back = (1 / far - 1) * Math.min(1, 9 * dt);
  lump.x += lump.x * back;
  lump.y += lump.y * back;
}

export function splash(lump: Lump, strength: number) {
  'worklet';
  lump.swelling -= strength;
  const push = (26 * strength) / (radiusOf(lump.size) + 1);
  for (const drop of lump.drops) {
    drop.vx += push * (drop.x - lump.x);
    drop.vy += push * (drop.y - lump.y);
  }
}

/** It parts with a smack: both ends whip back, and the finger comes away clean. */
function tear(world: World, thread: Thread, pace: number) {
  'worklet';
  const { from, to } = thread;
  if (!to) return;
  const x = from.x + 0.52 * (to.x - from.x);
  const y = from.y + 0.52 * (to.y - from.y) + 6;
  const near = { ...thread, to: null, x, y, vx: 0, vy: 120, thick: 2.4 };
  const far = { ...thread, from: to, to: null, x, y: y - 0.5 * to.lift, vx: 0, vy: 120, thick: 2.4 };
  world.threads = world.threads.filter((one) => one !== thread);
  world.threads.push(near, far);
  const lumps = world.lumps.length;
  world.events.push({ what: 'parted', pace, size: to.size, lumps });
  if (world.tears.length < MOST) world.tears.push([world.tears.length === 0 ? 0 : world.since, to.size]);
  world.since = 0;
  splash(from, 1.6);
  world.torn = true;
  to.held = false;
}

/** A finger pulls: what it holds grows while the slime is thick, and thins to a thread. */
export function pull(world: World, finger: Finger, dt: number) {
  'worklet';
  const { lump, thread } = finger;
  if (!lump) return;
  lump.wait = 1.2 + hash01(lump.seed);
  lump.step = 0;
  lump.contrary = false;
  const firm = 1 - Math.exp(-dt * 26);
  const x = lump.x + (finger.x - lump.x) * firm;
  const y = lump.y + (finger.y - lump.y) * firm;
  const pace = Math.sqrt((x - lump.x) ** 2 + (y - lump.y) ** 2) / dt;
  finger.pace += (pace - finger.pace) * Math.min(1, 9 * dt);
  lump.vx = (x - lump.x) / dt;
  lump.vy = (y - lump.y) / dt;
  lump.x = x;
  lump.y = y;
  if (!thread) {
    lump.lift += (0.4 * HELD - lump.lift) * Math.min(1, 7 * dt);
    return;
  }
  const { from } = thread;
  const dx = lump.x - from.x;
  const dy = lump.y - from.y;
  const long = Math.sqrt(dx * dx + dy * dy);
  const free = Math.max(0, long - radiusOf(from.size) * 0.7);
  lump.lift += (HELD * smoothstep(0, 90, free) - lump.lift) * Math.min(1, 9 * dt);
  // A hasty hand gets little: slime that is torn quickly breaks short.
  const room = Math.min(lerp(HANDFUL.least, HANDFUL.most, hash01(lump.seed)), 0.5 * (from.size + lump.size));
  const part = Math.min(from.size, Math.max(0, room - lump.size)) * Math.min(1, 5 * dt) * smoothstep(3, 16, thread.thick);
  lump.size += part;
  from.size -= part;
  // the rest sticks to the plate, and only its near side leans after the hand
  const drawn = smoothstep(2, 20, thread.thick);
  from.vx += dt * dx * 0.9 * drawn;
  from.vy += dt * dy * 0.9 * drawn;
  for (const drop of from.drops) {
    const ahead = ((drop.x - from.x) * dx + (drop.y - from.y) * dy) / (long * radiusOf(from.size) + 1);
    if (ahead <= 0) continue;
    drop.vx += dt * dx * 42 * ahead * drawn;
    drop.vy += dt * dy * 42 * ahead * drawn;
  }
  const wanted = (0.82 * radiusOf(lump.size)) / (1 + free / 26);
  const stiff = clamp((finger.pace - 260) / 800, 0, 1);
  const thinning = free > 24 ? ((free / 20) ** 2 + 70 * stiff) * (1 + 2.5 * smoothstep(5, 2, thread.thick)) : 0;
  thread.thick = Math.min(thread.thick + (free > 24 ? 0 : 40 * dt), wanted) - dt * thinning;
  if (free > thread.long + 9) {
    thread.long = free;
    world.events.push({ what: 'stretch', long: free, thick: thread.thick, pace: finger.pace });
  }
  if (thread.thick > THINNEST || free < 20) return;
  tear(world, thread, finger.pace);
  finger.lump = null;
  finger.thread = null;
}

/** A torn end springs back into its lump, and is gone there. */
function drawBack(thread: Thread, dt: number) {
  'worklet';
  const { from } = thread;
  thread.vx += dt * (240 * (from.x - thread.x) - 17 * thread.vx);
  thread.vy += dt * (240 * (from.y - thread.y) - 17 * thread.vy);
  thread.x += dt * thread.vx;
  thread.y += dt * thread.vy;
  thread.thick += dt * 12;
  if ((thread.x - from.x) ** 2 + (thread.y - from.y) ** 2 < (0.6 * radiusOf(from.size)) ** 2) thread.long = -1;
}

export function slacken(world: World, dt: number) {
  'worklet';
  if (world.threads.length === 0) return;
  for (const thread of world.threads) {
    const { from, to } = thread;
    if (!to) drawBack(thread, dt);
    else if (!world.fingers.some((finger) => finger.thread === thread)) {
      const long = Math.sqrt((from.x - to.x) ** 2 + (from.y - to.y) ** 2) - 0.7 * radiusOf(from.size);
      if (long > 34 && thread.thick < 11) {
        // let go when it is thin already, it sags, and parts by itself
        thread.thick -= dt * (14 + 0.2 * long);
        if (thread.thick < THINNEST) tear(world, thread, 0);
        continue;
      }
      // let go too early: the thread draws the small one home
      to.vx += dt * (14 * (from.x - to.x) - 5 * to.vx);
      to.vy += dt * (14 * (from.y - to.y) - 5 * to.vy);
      thread.thick += dt * 14;
      if ((from.x - to.x) ** 2 + (from.y - to.y) ** 2 < (0.9 * (radiusOf(from.size) + radiusOf(to.size))) ** 2) thread.long = -1;
    }
  }
  if (world.threads.some(({ long }) => long < 0)) world.threads = world.threads.filter(({ long }) => long >= 0);
}

/** Let go, a lump falls; what still hangs on a thick thread is drawn home. */
export function fall(world: World, lump: Lump, dt: number) {
  'worklet';
  if (lump.lift <= 0) return;
  const before = lump.lift;
  lump.lift = Math.max(0, lump.lift - dt * (120 + 9 * (HELD - lump.lift)));
  if (lump.lift > 0 || before < 1e-6) return;
  splash(lump, 3.2);
  world.events.push({ what: 'landed', size: lump.size });
}

/** Two that touch are one: the smaller flows into the bigger. */
export function meet(world: World) {
  'worklet';
  const { lumps, fingers, under } = world;
  if (lumps.length < 2) return;
  for (const lump of lumps) {
    if (lump.into || lump.contrary || lump.hides || lump === under || fingers.some((finger) => finger.lump === lump && finger.thread))
      continue;
    for (const other of lumps) {
      if (other === lump || other === under || other.contrary || other.into || other.size < lump.size) continue;
      if (other.size === lump.size && other.seed < lump.seed) continue;
      const near = (lump.step > 0 || other.step > 0 ? 0.9 : 0.74) * (radiusOf(lump.size) + radiusOf(other.size));
      if ((other.x - lump.x) ** 2 + ((other.y - lump.y) / 0.9) ** 2 > near * near) continue;
      if (fingers.some((finger) => finger.lump === other && finger.thread) || world.threads.some(({ from }) => from === lump)) continue;
      lump.into = other;
      splash(other, 2.4);
      if (world.thing?.in === lump) world.thing.in = other;
      world.events.push({ what: 'met', size: lump.size, left: lumps.filter(({ into }) => !into).length });
      break;
    }
  }
}

/** Who has its own way is not swallowed: the others push it aside. */
export function keepOff(world: World, lump: Lump, dt: number) {
  'worklet';
  for (const other of world.lumps) {
    if (other === lump || other.into === lump) continue;
    const dx = lump.x - other.x;
    const dy = (lump.y - other.y) / 0.9;
    const far = Math.sqrt(dx * dx + dy * dy) || 1;
    const over = radiusOf(lump.size) + radiusOf(other.size) + 4 - far;
    if (over <= 0) continue;
    const push = (5 * dt * over) / far / (lump.size + other.size);
    lump.x += dx * push * other.size;
    lump.y += dy * push * other.size;
    other.x -= dx * push * lump.size;
    other.y -= dy * push * lump.size;
  }
}

export function join(lump: Lump, dt: number) {
  'worklet';
  // who has flowed on meanwhile is followed
  while (lump.into?.into) lump.into = lump.into.into;
  const into = lump.into;
  if (!into) return;
  const part = Math.min(lump.size, dt * (0.03 + 1.7 * lump.size));
  const all = into.size + part;
  into.x += ((lump.x - into.x) * part) / all;
  into.y += ((lump.y - into.y) * part) / all;
  into.size = all;
  lump.size -= part;
  lump.vx += dt * (30 * (into.x - lump.x) - 6 * lump.vx);
  lump.vy += dt * (30 * (into.y - lump.y) - 6 * lump.vy);
}
