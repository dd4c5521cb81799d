import { rand } from '@/kit/numbers/random';
import { LINE } from './place';
import { type Bubble, isEvening, kindOf, RING, SECOND, type World } from './world';

const MOST = 20;
const LIFE = 30;
/** Seconds until a large skin has run back. */
const TEAR = 0.15;
/** Most of a chain, and how near its last one has to be for the next. */
const CHAIN = 9;
const REACHES = 130;

/** Takes it out of the garden, and out of the hands of the others. */
export function forget(world: World, bubble: Bubble) {
  'worklet';
  world.bubbles = world.bubbles.filter((one) => one !== bubble);
  if (world.carried === bubble) world.carried = undefined;
  for (const one of world.bubbles) {
    if (one.before === bubble) one.before = bubble.before;
    if (one.twin !== bubble) continue;
    // Alone it is round again, and shakes itself.
    one.twin = undefined;
    one.wobbling += 1.6;
  }
}

/** The skin runs back from where it was touched, and what it was falls as a fine rain. */
export function burst(world: World, bubble: Bubble, fromX = bubble.x, fromY = bubble.y - bubble.radius) {
  'worklet';
  const { x, y, radius, vx, vy, age, life, own } = bubble;
  const { twin } = bubble;
  forget(world, bubble);
  const turn = Math.atan2(fromY - y, fromX - x);
  const seconds = TEAR * Math.min(1, 0.3 + radius / 90);
  if (radius > 16) world.tears.push({ x, y, radius, own, turn, drained: Math.min(1, age / life), age: 0, seconds });
  const [holeX, holeY] = [x + 0.9 * radius * Math.cos(turn), y + 0.9 * radius * Math.sin(turn)];
  const count = 6 + Math.round(0.6 * radius);
  for (let n = 0; n < count; n++) {
    // more of them at its edge, where one looks through more of the skin
    const at = 2.4 * n + 6 * rand(world);
    const far = radius * (0.35 + 0.65 * Math.sqrt(rand(world)));
    const [px, py] = [x + far * Math.cos(at), y + far * Math.sin(at)];
    const speed = 0.5 * radius * rand(world) + 10;
    const late = (Math.hypot(px - holeX, py - holeY) / (2 * radius)) * seconds;
    world.drops.push({ x: px, y: py, vx: 0.5 * vx + speed * Math.cos(at), vy: 0.5 * vy + speed * Math.sin(at) - 12, age: -late });
  }
  if (world.drops.length > 130) world.drops.splice(0, world.drops.length - 130);
  world.events.push(bubble.frost > 0.5 ? { what: 'shatters' } : { what: 'burst', size: radius / 80 });
  if (world.lead !== bubble) return;
  // The other one of two goes on alone.
  world.lead = twin;
  if (!twin) world.events.push({ what: 'flown', seconds: age });
}

/** A bubble behind the ring. */
function newBubble(world: World, radius: number, aside: number): Bubble {
  'worklet';
  const { wand } = world;
  const far = 0.5 * RING + 0.8 * radius;
  return {
    x: wand.x - wand.way * Math.cos(wand.lean) * far,
    y: wand.y - wand.way * Math.sin(wand.lean) * far - aside,
    vx: 0.3 * wand.vx,
    vy: 0.3 * wand.vy,
    radius,
    age: 0,
    // Night air is damp, and skins last longer in it.
    life: (isEvening(world.round) ? 1.6 : 1) * LIFE * (0.55 + 0.45 * Math.min(1, radius / 40)) * (0.9 + 0.2 * rand(world)),
    own: rand(world),
    wobble: 0.2,
    wobbling: 0,
    corner: 0.1,
    cornering: 0,
    twin: undefined,
    before: undefined,
    links: 0,
    frost: 0,
    sock: undefined,
    turn: 0,
  };
}

/** How far apart two are that share a wall: between three skins the angles are always the same. */
export function sharedGap(a: number, b: number) {
  'worklet';
  return Math.sqrt(a * a + b * b - a * b);
}

/** In a chain the newest one goes ahead, and takes the first one that is near by the hand. */
function link(world: World, bubble: Bubble) {
  'worklet';
  const { bubbles } = world;
  const near = (one: Bubble) => {
    'worklet';
    return Math.hypot(one.x - bubble.x, one.y - bubble.y) < one.radius + bubble.radius + REACHES;
  };
  const first = bubbles.find((one) => one !== bubble && !one.before && near(one));
  if (!first || first.links >= CHAIN - 1) return;
  first.before = bubble;
  bubble.links = first.links + 1;
  // holding hands they last longer
  for (const one of bubbles) one.life = Math.max(one.life, one.age + 45);
  world.events.push({ what: 'linked' });
}

/** The film closes, and a bubble is born behind the ring. */
export function pinch(world: World, radius: number) {
  'worklet';
  const { wand } = world;
  const kind = kindOf(world.round);
  // The widest wand makes the widest ones.
  const bubble = newBubble(world, (kind === 'sock' ? 1.25 : 1) * radius, 0);
  if (world.bubbles.length >= MOST) forget(world, world.bubbles[0]);
  const { bubbles } = world;
  bubbles.push(bubble);
  if (kind === 'twins' && radius > 16) {
    const other = newBubble(world, SECOND * radius, 0.9 * radius);
    other.twin = bubble;
    bubble.twin = other;
    other.life = bubble.life;
    bubbles.push(other);
  } else if (kind === 'chain') link(world, bubble);
  const large = kind === 'chain' ? bubble.links > 1 : radius > 26;
  if (large && (!world.lead || world.lead.x < LINE.from)) world.lead = bubble;
  wand.belly = 0;
  wand.trembles = 1;
  wand.soap = Math.max(0, wand.soap - 0.00006 * radius * radius - 0.01);
  world.events.push({ what: 'born', size: radius / 80 });
}
