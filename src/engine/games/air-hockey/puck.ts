import { approach, swing } from '@/kit/numbers/motion';
import { clamp } from '@/kit/numbers/random';
import { SKILLS } from './mind';
import { MALLET, outside, PUCK } from './place';
import { TABLE } from './sheet';
import type { Player, Post, World } from './world';

/** Units a second. */
const FASTEST = 1150;
/** What is as fast is as loud as can be. */
const LOUDEST = 900;
const POST = 17;
const PRESSED = 6;

function leave(world: World, x: number, y: number, way: number, hard: number, vx = 0, vy = 0) {
  'worklet';
  if (hard > 0.32) world.quiet = 0;
  const last = world.ticks[world.ticks.length - 1];
  if (hard < 0.3 || (last && last.age < 0.15)) return;
  if (world.ticks.length > 3) world.ticks.shift();
  world.ticks.push({ x, y, way, hard, age: 0, vx, vy });
}

/** Two round things meet: hard ones part quickly, gentle ones go on together. Whoever is hit beside its middle begins to turn. */
function meetMallet(world: World, mallet: Player) {
  'worklet';
  const { puck } = world;
  const [dx, dy] = [puck.x - mallet.x, puck.y - mallet.y];
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  if (far >= PUCK + MALLET) return;
  const [nx, ny] = [dx / far, dy / far];
  puck.x = mallet.x + nx * (PUCK + MALLET);
  puck.y = mallet.y + ny * (PUCK + MALLET);
  const [vx, vy] = [puck.vx - mallet.vx, puck.vy - mallet.vy];
  const into = -(vx * nx + vy * ny);
  if (into <= 0) return;
  // Whoever strikes holds on tight; a soft hand takes the speed out of a shot.
  const stiff = mallet.habit && mallet.strikes <= 0 ? SKILLS[mallet.habit].throws : 1;
  const bounce = (0.8 * stiff - 0.35 * (1 - stiff)) * clamp((into - 50) / 240, 0, 1);
  const slide = vy * nx - vx * ny;
  puck.vx += (1 + bounce) * into * nx;
  puck.vy += (1 + bounce) * into * ny;
  puck.spin += clamp(slide, -700, 700) * 0.012;
  mallet.leanX.speed -= nx * into * 0.0035;
  mallet.leanY.speed -= ny * into * 0.0035;
  world.rims = 0;
  // Whoever waits for a word instead of a hand takes the puck as it comes.
  if (mallet.habit === 'guide' && mallet.strikes <= 0) {
    puck.vx *= 0.12;
    puck.vy *= 0.12;
  }
  const hard = clamp(into / LOUDEST, 0, 1);
  if (hard < 0.04 || world.seconds - world.met < 0.07) return;
  world.met = world.seconds;
  world.events.push({ what: 'mallet', hard });
  leave(world, mallet.x + nx * MALLET, mallet.y + ny * MALLET, Math.atan2(ny, nx), hard, mallet.vx, mallet.vy);
}

/** A post bows before what hits it, and throws it back a little. A mallet that comes over it presses it down. */
function meetPost(world: World, post: Post, dt: number) {
  'worklet';
  const { puck, me, others } = world;
  swing(post.bow, 0, dt, 17, 0.16);
  if (post.down > 0) {
    post.down -= dt;
    if (post.down <= 0) world.events.push({ what: 'rises' });
  }
  post.up = approach(post.up, post.down > 0 ? 0 : 1, dt, post.down > 0 ? 0.05 : 0.16);
  for (let n = 0; n <= others.length && post.down <= 0; n++) {
    const { x, y } = n ? others[n - 1] : me;
    if ((x - post.x) ** 2 + (y - post.y) ** 2 > (MALLET + 2) ** 2) continue;
    post.down = PRESSED;
    world.events.push({ what: 'sinks' });
  }
  if (post.up < 0.4) return;
  const [dx, dy] = [puck.x - post.x, puck.y - post.y];
  const far = Math.sqrt(dx * dx + dy * dy) || 0.01;
  if (far >= PUCK + POST) return;
  const [nx, ny] = [dx / far, dy / far];
  puck.x = post.x + nx * (PUCK + POST);
  puck.y = post.y + ny * (PUCK + POST);
  const into = -(puck.vx * nx + puck.vy * ny);
  if (into <= 0) return;
  puck.vx += 1.92 * into * nx;
  puck.vy += 1.92 * into * ny;
  post.way = Math.atan2(-ny, -nx);
  post.bow.speed = Math.max(post.bow.speed, 3 + 5 * clamp(into / LOUDEST, 0, 1));
  world.events.push({ what: 'post', hard: clamp(into / LOUDEST, 0, 1) });
}

/** The rim throws it back. A puck that turns goes off at another angle than it came. */
function meetRim(world: World) {
  'worklet';
  const { puck, place } = world;
  const { long } = place;
  const inGoal = Math.abs(puck.x) < TABLE.goal - 6;
  if (inGoal && (puck.y < PUCK || puck.y > long - PUCK)) {
    puck.x = clamp(puck.x, -TABLE.goal + PUCK, TABLE.goal - PUCK);
    return;
  }
  const out = outside(long, puck.x, puck.y) + PUCK;
  if (out <= 0) return;
  const e = 0.5;
  const nx = outside(long, puck.x - e, puck.y) - outside(long, puck.x + e, puck.y);
  const ny = outside(long, puck.x, puck.y - e) - outside(long, puck.x, puck.y + e);
  puck.x += out * nx;
  puck.y += out * ny;
  const into = -(puck.vx * nx + puck.vy * ny);
  if (into <= 0) return;
  const kick = clamp(puck.spin * PUCK * 0.3, -0.5 * into, 0.5 * into);
  puck.vx += 1.86 * into * nx - kick * ny;
  puck.vy += 1.86 * into * ny + kick * nx;
  puck.spin *= 0.5;
  const hard = clamp(into / LOUDEST, 0, 1);
  if (hard < 0.03) return;
  world.rims++;
  world.events.push({ what: 'rim', hard });
  leave(world, puck.x - nx * PUCK, puck.y - ny * PUCK, Math.atan2(ny, nx), hard);
}

/** The air carries it. While somebody sleeps, the table breathes: out, and it flies; in, and it is as heavy as lead. */
export function glide(world: World, dt: number) {
  'worklet';
  const { puck, me, others, posts, breath } = world;
  const speed = Math.sqrt(puck.vx ** 2 + puck.vy ** 2);
  const drag = breath < 0 ? 0.24 - 3.6 * breath : speed < 700 ? 0.24 - 1.3 * breath : 0.24;
  // The last bit is quick: what creeps is waited for.
  const next = Math.min(FASTEST, speed * (1 - drag * dt) - 9 * dt);
  const keep = next < 3 ? 0 : next / speed;
  puck.vx *= keep;
  puck.vy *= keep;
  puck.spin *= 1 - 0.5 * dt;
  puck.x += puck.vx * dt;
  puck.y += puck.vy * dt;
  puck.turn += puck.spin * dt;
  puck.sunk = approach(puck.sunk, 0, dt, 0.12);
  for (const post of posts) meetPost(world, post, dt);
  for (const other of others) if (other.here > 0.5) meetMallet(world, other);
  meetMallet(world, me);
  meetRim(world);
}
