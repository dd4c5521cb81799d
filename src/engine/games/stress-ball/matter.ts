import { clamp, smoothstep } from '@/kit/numbers/random';
import { BALL, type Dent, type Finger, MOST_DENTS, moodOf, PUSHED, REACH, SPOKES, type World } from './foam';

/** Fingers that arrive within so many seconds, and are at least so many, startle him. */
const AT_ONCE = 0.22;
const MANY = 4;

/** How much of a dent is felt so far away from it, 1 in its middle: `wide` is how far that reaches. */
function felt(dent: Dent, x: number, y: number, wide: number) {
  'worklet';
  const dx = x - dent.x;
  const dy = y - dent.y;
  const near = 1 / (1 + (dx * dx + dy * dy) / (wide * wide));
  return near * near;
}

/** Where a place of the ball at rest is now, before it bulges. */
export function give(dents: readonly Dent[], x: number, y: number, out: { x: number; y: number }) {
  'worklet';
  let toX = 0;
  let toY = 0;
  let all = 0;
  for (const dent of dents) {
    const share = felt(dent, x, y, PUSHED);
    const drawn = 0.3 * dent.depth;
    toX += share * (dent.asideX + drawn * (dent.x - x));
    toY += share * (dent.asideY + drawn * (dent.y - y));
    all += share;
  }
  // many fingers close to each other push no further than one
  const less = all > 1 ? 1 / all : 1;
  out.x = x + toX * less;
  out.y = y + toY * less;
}

/** How far its edge bulges in each direction: what is pressed in here comes out there, most of it between the fingers. */
export function bulges({ dents }: World) {
  'worklet';
  const shares: number[] = [];
  const at = { x: 0, y: 0 };
  let area = 0;
  let length = 0;
  let beforeX = 0;
  let beforeY = 0;
  for (let i = 0; i <= SPOKES; i++) {
    const turn = (2 * Math.PI * i) / SPOKES;
    const x = BALL.x * Math.cos(turn);
    const y = BALL.y * Math.sin(turn);
    give(dents, x, y, at);
    if (i > 0) {
      area += (beforeX * at.y - at.x * beforeY) / 2;
      let near = 0;
      for (const dent of dents) near += felt(dent, x, y, REACH) * (dent.depth + 0.014 * (Math.abs(dent.asideX) + Math.abs(dent.asideY)));
      const share = 1 / (1 + 5 * near);
      shares.push(share);
      length += share * Math.sqrt((at.x - beforeX) ** 2 + (at.y - beforeY) ** 2);
    }
    beforeX = at.x;
    beforeY = at.y;
  }
  let lost = Math.PI * BALL.x * BALL.y - area;
  for (const { depth } of dents) lost += 5200 * depth;
  const out = clamp(lost / Math.max(1, length), -40, 64);
  // the first of the shares belongs to the second spoke
  return shares.map((_, i) => out * shares[(i + SPOKES - 1) % SPOKES]);
}

export function squeeze(world: World, dent: Dent, dt: number) {
  'worklet';
  const soft = 1 - world.heat;
  // a hand that only holds on closes more and more, unless it is meant to be a light one
  const closes = world.hics > 0 ? 0 : 0.5 * smoothstep(0.2, 2.2, dent.since);
  // the further it is pushed, the more it resists
  const dx = dent.toX - dent.x - closes * dent.x;
  const dy = dent.toY - dent.y - closes * Math.min(0, dent.y);
  const far = Math.sqrt(dx * dx + dy * dy);
  const most = 58 + 26 * soft;
  const part = most / (most + 0.55 * far);
  const yields = 1 - Math.exp(-dt * (5.5 + 4 * soft));
  dent.asideX += (dx * part - dent.asideX) * yields;
  // from above, a hand leans on him: he is pressed onto the plate
  const down = 52 * dent.depth * clamp(0.3 - dent.y / BALL.y, 0, 1);
  dent.asideY += (dy * part + down - dent.asideY) * yields;
  dent.depth += (0.62 + 0.38 * soft - dent.depth) * (1 - Math.exp(-dt * (1.3 + 1.2 * soft)));
}

/** Foam takes its time: quick at first, then slower and slower. */
export function swellBack(dent: Dent, dt: number) {
  'worklet';
  const back = Math.exp(-2.3 * dt);
  dent.asideX *= back;
  dent.asideY *= back;
  dent.depth *= back;
  return dent.depth > 0.012 || Math.abs(dent.asideX) + Math.abs(dent.asideY) > 0.8;
}

/** Which place of the ball at rest is under a finger. */
function placeUnder(dents: readonly Dent[], x: number, y: number) {
  'worklet';
  const at = { x: 0, y: 0 };
  let homeX = x;
  let homeY = y;
  for (let i = 0; i < 5; i++) {
    give(dents, homeX, homeY, at);
    homeX += 0.8 * (x - at.x);
    homeY += 0.8 * (y - at.y);
  }
  return { x: homeX, y: homeY };
}

/** In the ball's own points, from his middle. */
export function press(world: World, { id, x, y }: Finger) {
  'worklet';
  // who hops is in nobody's hand until he lands
  if (world.high > 6) return;
  const at = placeUnder(world.dents, x, y);
  const far = Math.sqrt((at.x / BALL.x) ** 2 + (at.y / BALL.y) ** 2);
  if (far > 1.12) {
    world.gaze.toX = Math.max(-1, Math.min(1, x / BALL.x));
    world.gaze.toY = Math.max(-1, Math.min(1, y / BALL.y));
    world.looks = 1.4;
    world.idle = Math.min(world.idle, 6);
    return;
  }
  // the edge is as far out as a finger can take hold
  const inside = far > 0.98 ? 0.98 / far : 1;
  if (world.dents.length >= MOST_DENTS) world.dents = world.dents.filter((dent, i) => i > 0 || dent.id >= 0);
  world.dents.push({ id, x: at.x * inside, y: at.y * inside, toX: x, toY: y, asideX: 0, asideY: 0, depth: 0, since: 0, rubbed: 0 });
  if (world.idle > 0) world.held = 0;
  const holding = world.dents.filter((dent) => dent.id >= 0);
  world.events.push({ what: 'touched', fingers: holding.length });
  if (world.sleep >= 1) {
    world.events.push({ what: 'mumbles' });
    return;
  }
  if (moodOf(world.round) !== 'hiccups' || world.hics === 0 || world.startled >= 0) return;
  if (holding.filter(({ since }) => since < AT_ONCE).length < MANY) return;
  world.startled = 0;
  world.events.push({ what: 'startled' });
}
