import { approach, swing } from '@/kit/numbers/motion';
import { clamp, hash01, lerp } from '@/kit/numbers/random';
import { stepHeap, stir } from '../../shared/balls/balls';
import { groundAt } from './place';
import { pour, sing } from './sky';
import { type Caught, type Cloud, type Kept, type Moon, SEEN, type Star, type StarEvent, type World } from './world';

const STEP = 1 / 120;
/** Points a second for each second: so hard a jerk throws a star out of the basket. */
const JERK = 6500;
/** After so many seconds without a hand no more stars come, until it is back. */
export const IDLE = 9;
/** Seconds of a swing from the moon, there and back. */
const SWINGS = 3.6;
/** Seconds beneath a flying star: somebody who stands still has it above for a shorter time. */
const CHARMED = 1.7;
/** Radians for each second squared that a hand can push: it has to push again and again. */
const PUSH = 0.2;
/** So long a star waits for the basket to swing, then it falls all the same. */
const PATIENCE = 7;

/** The height of the cloud's back. */
export function cloudTop({ y, wide, dip }: Cloud, aside: number) {
  'worklet';
  const t = clamp(aside / wide, -1, 1);
  return y + dip.at - wide * 0.42 * Math.sqrt(Math.max(0, 1 - t * t));
}

function keptNow({ notes, missed, large, row, full }: World): Partial<Kept> {
  'worklet';
  return { notes: [...notes], missed: [...missed], large, row, phase: full ? 'full' : 'falls' };
}

function tell(world: World, what: StarEvent['what'], high: number, kept?: Partial<Kept>) {
  'worklet';
  world.events.push({ what, high, row: world.row, kept });
}

function starOf(x: number, y: number, vx: number, vy: number, note: number, seed: number): Star {
  'worklet';
  const way = { x, y, vx, vy, speed: vy, size: 1, note, seed, age: 0 };
  return { ...way, lies: false, aside: 0, last: false, homes: false, flies: 0, turns: 0, charm: 0 };
}

function light(world: World, star: Star) {
  'worklet';
  const { flowers, missed } = world;
  let best = 0;
  let least = 1e9;
  for (let n = 0; n < flowers.length; n++) {
    const far = Math.abs(flowers[n].x - star.x) + (flowers[n].wants ? 300 : 0);
    if (far >= least) continue;
    least = far;
    best = n;
  }
  flowers[best].wants = 1;
  missed.push(best);
  // the row that ends here is still told
  const { row } = world;
  world.row = 0;
  world.events.push({ what: 'missed', high: star.note, row, kept: keptNow(world) });
}

function take(world: World, star: Star) {
  'worklet';
  const { basket, heap, place, notes, hand } = world;
  const { radius } = place;
  const { balls } = heap;
  const ball: Caught = {
    x: star.x - basket.x,
    y: star.y - basket.y,
    radius: 0.215 * radius * (star.size > 1 ? 2.1 : 1),
    vx: star.vx - basket.vx,
    vy: 0.6 * star.vy,
    turn: 0.4 * Math.sin(star.age * 1.4 + 6 * star.seed),
    spin: 0,
    size: star.size,
    note: star.note,
    seed: star.seed,
  };
  balls.push(ball);
  // the large one stays in sight
  if (balls.length > SEEN) balls.splice(balls[0].size > 1 ? 1 : 0, 1);
  stir(heap);
  if (star.size > 1) world.large = true;
  else notes.push(star.note);
  world.row++;
  world.idle = 0;
  basket.dip.speed += 26 * star.size;
  basket.glow = Math.min(1.6, basket.glow + 0.5 * star.size);
  if (star.last) {
    world.full = true;
    if (hand) hand.fromX = hand.x;
  }
  tell(world, star.last ? 'last' : 'caught', star.note, keptNow(world));
}

/** Flat across the sky, and back. A basket that runs along beneath it brings it down. */
function flyStar(world: World, star: Star, dt: number) {
  'worklet';
  const { place, basket } = world;
  const { width, radius } = place;
  star.vx = approach(star.vx, star.flies * 0.27 * width, dt, 0.4);
  star.vy = 0;
  star.x += star.vx * dt;
  const before = star.charm;
  const below = Math.abs(star.x - basket.x) < 1.05 * radius;
  star.charm = Math.max(0, star.charm + (below ? dt : -0.25 * dt));
  if (below && Math.floor(4 * star.charm) > Math.floor(4 * before)) tell(world, 'charm', Math.floor(4 * star.charm));
  if (star.charm > CHARMED) {
    star.flies = 0;
    star.homes = true;
    star.speed = 0.36 * (place.bottom - place.top);
    tell(world, 'falls', star.note);
  } else if (star.x * star.flies > (star.flies > 0 ? width : 0) + 0.8 * radius) {
    star.flies *= -1;
    star.turns++;
  }
  // nobody ran along: it is tired, and comes down by itself
  if (star.turns > 2 && star.x > 0.2 * width && star.x < 0.8 * width) {
    star.flies = 0;
    star.speed = 0.14 * (place.bottom - place.top);
  }
}

/** How fast it goes aside: to the basket if it was called, or if there is a light in it and the hand is calm. */
function driftOf({ basket, kind, large, place }: World, { x, y, vx, homes, size }: Star, dt: number) {
  'worklet';
  const lured = kind === 'lamp' && large && size <= 1;
  if (!homes && !lured) return approach(vx, 0, dt, 0.9);
  const far = clamp((basket.y - y) / (place.ground - place.top), 0, 1);
  const calm = homes ? 1 : clamp(1.2 - Math.abs(basket.vx) / 120, 0, 1);
  return approach(vx, (calm * (basket.x - x)) / lerp(0.2, 2.2, far), dt, 0.12);
}

/** Whether it is gone from the air. */
function fallStar(world: World, star: Star, dt: number) {
  'worklet';
  const { place, basket, cloud } = world;
  const { radius } = place;
  star.age += dt;
  if (star.lies && cloud) {
    star.x = cloud.x + star.aside;
    star.y = cloudTop(cloud, star.aside) - 0.16 * radius;
    return false;
  }
  if (star.flies) {
    flyStar(world, star, dt);
    return false;
  }
  star.vy = approach(star.vy, star.speed, dt, 0.45);
  star.vx = driftOf(world, star, dt);
  const before = star.y;
  star.x = clamp(star.x + star.vx * dt, 0.24 * radius, place.width - 0.24 * radius);
  star.y += star.vy * dt;
  if (cloud && star.vy > 0 && !star.homes) {
    const aside = star.x - cloud.x;
    const top = cloudTop(cloud, aside) - 0.16 * radius;
    if (Math.abs(aside) < 0.86 * cloud.wide && before <= top + 4 && star.y > top) {
      star.lies = true;
      star.aside = aside;
      star.vx = 0;
      cloud.dip.speed += 50;
      tell(world, 'cloud', star.note);
      return false;
    }
  }
  const rim = basket.y - 0.94 * radius - 0.12 * radius * star.size;
  const aside = star.x - basket.x;
  if (before <= rim && star.y > rim && !world.poured) {
    const far = Math.abs(aside) / radius;
    if (far < 0.93 || star.homes) {
      take(world, star);
      return true;
    }
    if (far < 1.24) {
      // it hops off the rim: inwards, if there is any hope
      star.vy = -110;
      star.vx = Math.sign(aside) * (far < 1.12 ? -70 : 60);
      star.y = rim;
      basket.lean.speed += Math.sign(aside) * 0.8;
      tell(world, 'rim', star.note);
    }
  }
  if (star.y < groundAt(place, star.x) - 0.1 * radius) return false;
  light(world, star);
  return true;
}

/** Slides the basket through the grass, and gives how hard it was pulled. */
function slide({ basket, place, hand, full }: World, dt: number) {
  'worklet';
  const { width, radius } = place;
  const before = basket.vx;
  const most = 1.02 * radius;
  const to = hand && !full ? clamp(hand.x + hand.off, most, width - most) : basket.x;
  const pull = hand && !full ? (to - basket.x) * 190 - 25 * basket.vx : -7 * basket.vx;
  basket.vx = clamp(basket.vx + pull * dt, -1100, 1100);
  basket.x += basket.vx * dt;
  if (basket.x < most || basket.x > width - most) {
    basket.x = clamp(basket.x, most, width - most);
    basket.vx *= -0.2;
  }
  basket.y = groundAt(place, basket.x);
  return (basket.vx - before) / dt;
}

/** Swings it from the moon. When it turns, the next star sets out for where it will turn again. */
function rock(world: World, moon: Moon, dt: number) {
  'worklet';
  const { basket, hand, full, next, drops, place, stars } = world;
  const own = (2 * Math.PI) / SWINGS;
  const before = moon.speed;
  const wish = hand && !full ? clamp((hand.x + hand.off - moon.x) / moon.long, -0.3, 0.3) : moon.angle;
  const push = clamp(5 * (wish - moon.angle), -PUSH, PUSH);
  // for the last star it comes to rest
  const brake = full || next === drops.length ? 1.4 : 0.25 + 12 * Math.max(0, Math.abs(moon.angle) - 0.2);
  moon.speed += (push - own * own * Math.sin(moon.angle) - brake * moon.speed) * dt;
  moon.angle = clamp(moon.angle + moon.speed * dt, -0.36, 0.36);
  if (!push && Math.abs(moon.angle) < 0.002 && Math.abs(moon.speed) < 0.004) {
    moon.angle = 0;
    moon.speed = 0;
  }
  basket.x = moon.x + moon.long * Math.sin(moon.angle);
  basket.y = moon.y + moon.long * Math.cos(moon.angle);
  basket.vx = moon.long * moon.speed;
  basket.turn = -moon.angle;
  const drop = drops[next];
  if (before * moon.speed < 0 && Math.abs(moon.angle) > 0.04 && drop && !drop.last && world.clock >= drop.at && !world.calls) {
    const from = -0.4 * place.radius;
    stars.push(starOf(basket.x, from, 0, (basket.y - 1.06 * place.radius - from) / SWINGS, drop.note, hash01(next)));
    world.clock = drop.at;
    world.next++;
  }
  return (0.3 * (moon.long * (moon.speed - before))) / dt;
}

function moveBasket(world: World, dt: number) {
  'worklet';
  const { basket, place, heap, full, tip, moon, notes } = world;
  const { radius } = place;
  const jerk = moon ? rock(world, moon, dt) : slide(world, dt);
  swing(basket.lean, moon ? 0 : clamp(-0.00003 * jerk - 0.00012 * basket.vx, -0.2, 0.2), dt, 13, 0.3);
  swing(basket.dip, 0, dt, 17, 0.36);
  const lamp = world.kind === 'lamp' && world.large ? 0.8 : 0;
  const shines = full
    ? 1.5 * (1 - world.poured / (notes.length + 1))
    : lamp + 0.02 * Math.min(30, notes.length) + 0.03 * Math.min(12, world.row);
  basket.glow = approach(basket.glow, shines, dt, 0.8);
  basket.hopped += dt;
  const { balls } = heap;
  const aside = 420 * Math.sin(tip.at);
  if (Math.abs(jerk) > 60 || Math.abs(aside) > 8) {
    stir(heap);
    const slosh = clamp(-0.5 * jerk, -1300, 1300);
    for (const ball of balls) ball.vx += (aside + slosh) * dt;
  }
  if (Math.abs(jerk) < JERK || basket.hopped < 0.7 || balls.length < 3 || full) return;
  // a careless hand: the topmost star hops out, and comes down once more
  let top = -1;
  for (let n = 0; n < balls.length; n++) if (balls[n].size <= 1 && (top < 0 || balls[n].y < balls[top].y)) top = n;
  if (top < 0) return;
  basket.hopped = 0;
  const { x, y, note, seed } = balls[top];
  balls.splice(top, 1);
  notes.splice(notes.lastIndexOf(note), 1);
  const star = starOf(basket.x + x, basket.y + Math.min(y, -1.2 * radius), -150 * Math.sign(jerk), -330, note, seed);
  star.speed = 70;
  world.stars.push(star);
  tell(world, 'hops', note);
}

function moveCloud(world: World, cloud: Cloud, dt: number) {
  'worklet';
  const { place, stars, next, drops, clock } = world;
  const before = cloud.vx;
  const held = cloud.finger >= 0;
  // it hangs on a long thread, and a hand pulls at it as at wool
  const [toX, toY] = held ? [cloud.atX, lerp(cloud.homeY, cloud.atY, 0.5)] : [cloud.homeX, cloud.homeY];
  const [strong, soft] = held ? [70, 13] : [1.6, 2.2];
  cloud.vx += ((toX - cloud.x) * strong - soft * cloud.vx) * dt;
  cloud.vy += ((toY - cloud.y) * strong - soft * cloud.vy) * dt;
  cloud.x = clamp(cloud.x + cloud.vx * dt, 0.5 * cloud.wide, place.width - 0.5 * cloud.wide);
  cloud.y += cloud.vy * dt;
  swing(cloud.dip, 0, dt, 9, 0.3);
  const jerk = (cloud.vx - before) / dt;
  // when only the last star is to come, it lets go of the others by itself
  const tired = next >= drops.length - 1 && clock >= drops[drops.length - 1].at;
  for (const star of stars) {
    if (!star.lies) continue;
    const slope = (260 * star.aside) / cloud.wide;
    star.vx += (-0.9 * jerk + (Math.abs(star.aside) > 0.55 * cloud.wide ? slope : 0) + (tired ? 120 * Math.sign(star.aside || 1) : 0)) * dt;
    star.vx = approach(star.vx, 0, dt, 0.3);
    star.aside += star.vx * dt;
    if (Math.abs(star.aside) < 0.88 * cloud.wide) continue;
    star.lies = false;
    star.vx = 0.5 * star.vx + 0.4 * cloud.vx + 20 * Math.sign(star.aside);
    star.vy = 10;
    tell(world, 'slips', star.note);
  }
}

/** The next star sets out when its time has come. The last one waits until it has the sky for itself. */
function send(world: World, dt: number) {
  'worklet';
  const { drops, stars, place, next, moon, calls, basket } = world;
  const drop = drops[next];
  if (!drop || world.idle > IDLE) return;
  if (!calls) world.clock += dt;
  if (world.clock < drop.at) return;
  if (moon && !drop.last && !calls && world.clock < drop.at + PATIENCE) return;
  world.clock = drop.at;
  if (drop.last && stars.length) return;
  const high = place.bottom - place.top;
  const { width, radius, top } = place;
  const { x, note, speed, size, hangs, flies = 0, last = false } = drop;
  const falls = (speed || 0.2) * high;
  const star = starOf(
    x * width,
    hangs === undefined ? -0.5 * radius * size : top + hangs * high,
    0,
    hangs === undefined ? falls : 0,
    note,
    hash01(next),
  );
  star.speed = falls;
  star.size = size;
  star.last = last;
  star.homes = last || size > 1 || calls;
  if (moon && !last) star.x = basket.x;
  if (flies && !calls) {
    star.flies = flies;
    star.x = flies > 0 ? -0.7 * radius : width + 0.7 * radius;
    star.y = top + (world.cloud ? 0.56 : 0.4) * high;
    tell(world, 'flies', note);
  }
  if (last) tell(world, 'wish', note);
  stars.push(star);
  world.next++;
}

function oneStep(world: World, dt: number) {
  'worklet';
  world.seconds += dt;
  const { drops, stars, flowers, cloud, hand } = world;
  const before = world.idle;
  world.idle = hand || (cloud && cloud.finger >= 0) ? 0 : before + dt;
  if (before <= IDLE && world.idle > IDLE && !world.full) tell(world, 'waits', 0);
  send(world, dt);
  world.late = approach(world.late, clamp(world.clock / drops[drops.length - 1].at, 0, 1), dt, 0.9);
  moveBasket(world, dt);
  if (cloud) moveCloud(world, cloud, dt);
  for (let n = stars.length - 1; n >= 0; n--) if (fallStar(world, stars[n], dt)) stars.splice(n, 1);
  for (const flower of flowers) flower.lit = approach(flower.lit, flower.wants, dt, 0.9);
  if (!world.full) return;
  pour(world, dt);
  sing(world, dt);
}

export function stepWorld(world: World, dt: number) {
  'worklet';
  world.left += dt;
  while (world.left >= STEP) {
    world.left -= STEP;
    oneStep(world, STEP);
  }
  stepHeap(world.heap, dt);
}
