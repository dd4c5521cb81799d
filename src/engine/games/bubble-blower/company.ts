import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { pinch, sharedGap } from './bubbles';
import { BOTTLE, CACTUS, CLOTHS, LINE, WALL } from './place';
import { type Bubble, kindOf, RING, STEP, type World } from './world';

// What only some visits have: two that share a wall, a chain, ice, a sock.

/** Brings two to a distance from each other; the large one hardly moves. */
function hold(a: Bubble, b: Bubble, gap: number, stiff: number) {
  'worklet';
  const [dx, dy] = [b.x - a.x, b.y - a.y];
  const far = Math.hypot(dx, dy) || 1;
  const light = (a.radius * a.radius) / (a.radius * a.radius + b.radius * b.radius);
  const push = (stiff * (far - gap)) / far;
  a.x += (1 - light) * push * dx;
  a.y += (1 - light) * push * dy;
  b.x -= light * push * dx;
  b.y -= light * push * dy;
  const same = 3.5 * STEP;
  const [vx, vy] = [b.vx - a.vx, b.vy - a.vy];
  a.vx += (1 - light) * same * vx;
  a.vy += (1 - light) * same * vy;
  b.vx -= light * same * vx;
  b.vy -= light * same * vy;
}

/** Those who hold hands do not walk through each other. */
function keepApart(bubbles: Bubble[]) {
  'worklet';
  for (let one = 0; one < bubbles.length; one++) {
    for (let two = one + 1; two < bubbles.length; two++) {
      const [a, b] = [bubbles[one], bubbles[two]];
      const least = a.radius + b.radius - 3;
      if (Math.abs(a.x - b.x) < least && Math.hypot(a.x - b.x, a.y - b.y) < least) hold(a, b, least, 0.08);
    }
  }
}

export function holdTogether({ bubbles, round }: World) {
  'worklet';
  if (kindOf(round) === 'chain') keepApart(bubbles);
  for (const bubble of bubbles) {
    const { twin, before, radius } = bubble;
    if (twin && radius >= twin.radius) hold(bubble, twin, sharedGap(radius, twin.radius), 0.16);
    if (before) hold(before, bubble, before.radius + radius - 3, 0.06);
  }
}

/** Seconds until a large skin is all ice. */
const FREEZES = 7;

/** Ferns of ice grow over the skins; what is frozen sinks, and does not drain any more. */
export function freeze(world: World, dt: number) {
  'worklet';
  for (const bubble of world.bubbles) {
    if (bubble.frost === 1) continue;
    bubble.frost = Math.min(1, bubble.frost + dt / (FREEZES * (0.35 + bubble.radius / 70)));
    if (bubble.frost > 0.4) bubble.life = 1e6;
    if (bubble.frost === 1 && bubble === world.lead) world.events.push({ what: 'frozen' });
  }
}

/** A frozen one stands on the ring of the wand. */
export function carry({ carried, wand }: World) {
  'worklet';
  if (!carried) return;
  const [toX, toY] = [wand.x, wand.y - RING - 0.72 * carried.radius];
  carried.vx = clamp(9 * (toX - carried.x), -420, 420);
  carried.vy = clamp(9 * (toY - carried.y), -420, 420);
  wand.belly = 0;
}

/** Whether a cloth is one that a large bubble takes along. */
export function takesSock(world: World, bubble: Bubble, n: number) {
  'worklet';
  if (kindOf(world.round) !== 'sock' || CLOTHS[n].kind !== 1 || bubble.sock !== undefined || bubble.radius < 36) return false;
  bubble.sock = n;
  bubble.turn = 0.2;
  bubble.wobbling += 2;
  world.taken.push(n);
  world.events.push({ what: 'sock', kept: { sock: true } });
  return true;
}

const FALLS = 1.5;

/** Let go above the street, it falls on somebody's head. */
export function dropSock(world: World, dt: number) {
  'worklet';
  if (world.falls < 0 || world.falls === 1) return;
  world.falls = Math.min(1, world.falls + dt / FALLS);
  if (world.falls === 1) world.events.push({ what: 'hat' });
}

/** Under the line, over the cactus, between the birds, over the wall. */
function highAt(x: number, tall: number) {
  'worklet';
  const under = -108 * smoothstep(0, 200, x);
  const over = -Math.min(0.62 * tall, Math.max(CACTUS.high, WALL.high) + 96);
  return under + (over - under) * smoothstep(LINE.to + 10, CACTUS.x - 62, x);
}

/** A careful breath, for who doesn't see the garden: it blows one, and takes it all the way. */
export function guide(world: World, dt: number) {
  'worklet';
  if (world.helping < 0) return;
  const { wand, place } = world;
  world.helping += dt;
  if (world.moon > 0 || world.helping > 45) {
    world.helping = -1;
    return;
  }
  if (!world.lead) {
    if (world.helping < 0.8) return;
    world.helping = 0;
    wand.way = -1;
    wand.x = BOTTLE.x + 20;
    wand.y = -150;
    wand.lean = 0;
    const chain = kindOf(world.round) === 'chain';
    for (let n = 0; n < (chain ? 6 : 1); n++) {
      pinch(world, chain ? 15 + n : 44);
      wand.x += chain ? 30 : 0;
    }
    return;
  }
  const { lead } = world;
  for (const one of world.bubbles) one.life = Math.max(one.life, one.age + 3);
  // Up to the sock, and in with it.
  const wants = kindOf(world.round) === 'sock' && lead.sock === undefined && lead.x > 655 && lead.x < 720;
  lead.vx = approach(lead.vx, wants ? 0 : 84 * (1 - 0.4 * lead.frost), dt, wants ? 0.1 : 0.5);
  const high = wants ? -262 : highAt(lead.x + 40, place.tall);
  lead.vy = approach(lead.vy, clamp(1.6 * (high - lead.y), -90, 90), dt, 0.25);
}

export function sendOne(world: World) {
  'worklet';
  if (world.moon > 0 || world.helping >= 0) return;
  world.helping = 0;
  world.idle = 0;
}
