import { rand } from '@/kit/numbers/random';
import { childOf } from './genes';
import { type Flower, type Garden, poseOf, SEEKS } from './meadow';

/** The door of her house, from the middle of the lawn. */
export const DOOR = { x: -137, y: -62 };
const VISITS = 5;
/** So many flowers have room. */
export const MOST = 60;

/** In the evening she sets out. */
export function sendBee(garden: Garden) {
  'worklet';
  if (garden.bee || garden.phase === 'night' || garden.flowers.length < 2) return;
  if (garden.phase === 'day') garden.events.push({ what: 'dusk', x: 0, strength: 1 });
  garden.phase = 'dusk';
  garden.evening = 0.55;
  // one that was called away in the middle of her evening has fewer visits left
  garden.bee = { ...DOOR, vx: 30, vy: -60, sits: 0, left: Math.max(1, VISITS - garden.sprouts.length), home: false };
  garden.unkept ||= 0.3;
}

/** A finger leads her. */
export function callBee(garden: Garden, x: number, y: number) {
  'worklet';
  if (garden.bee && !garden.bee.home) garden.bee.call = { x, y };
}

function choose(garden: Garden, last?: Flower) {
  'worklet';
  let best: Flower | undefined;
  let most = -1;
  for (const flower of garden.flowers) {
    if (flower === last || flower.open < 0.9) continue;
    const liked = rand(garden) + (last ? Math.min(0.9, Math.abs(flower.x - last.x) / 200) : 0);
    if (liked > most) {
      most = liked;
      best = flower;
    }
  }
  return best;
}

/** Between the two, where there is most room. */
function roomBetween(garden: Garden, one: Flower, other: Flower) {
  'worklet';
  const best = { x: 0, y: 0 };
  let most = -1;
  for (let i = 0; i < 24; i++) {
    const t = 0.2 + 0.6 * rand(garden);
    const x = one.x + (other.x - one.x) * t + 130 * (rand(garden) - 0.5);
    const y = Math.min(50, Math.max(-48, one.y + (other.y - one.y) * t + 60 * (rand(garden) - 0.5)));
    let room = (x / 165) ** 2 + (y / 60) ** 2 > 1 ? 0 : 1000;
    for (const all of [garden.flowers, garden.sprouts])
      for (const near of all) room = Math.min(room, Math.hypot(near.x - x, 0.8 * (near.y - y)));
    if (room <= most) continue;
    most = room;
    best.x = x;
    best.y = y;
  }
  return best;
}

export function stepBee(garden: Garden, dt: number) {
  'worklet';
  const { bee, sprouts } = garden;
  for (const sprout of sprouts) sprout.grown = Math.min(1, sprout.grown + dt);
  if (!bee || bee.home) return;
  if (bee.sits > 0) {
    bee.sits -= dt;
    const flower = bee.last;
    if (flower) {
      const head = poseOf(flower);
      bee.x += (head.x - bee.x) * Math.min(1, 16 * dt);
      bee.y += (head.y - 7 - bee.y) * Math.min(1, 16 * dt);
      flower.turn += flower.side * 3.2 * dt; // she is heavy
    }
    if (bee.sits > 0) return;
    bee.vy = -70;
  }
  let [gx, gy] = [DOOR.x, DOOR.y];
  if (bee.call) [gx, gy] = [bee.call.x, bee.call.y];
  else if (bee.left > 0) {
    bee.goal ??= choose(garden, bee.last);
    if (bee.goal) {
      const head = poseOf(bee.goal);
      [gx, gy] = [head.x, head.y - 7];
    } else bee.left = 0;
  }
  const [dx, dy] = [gx - bee.x, gy - bee.y];
  const far = Math.hypot(dx, dy) + 1;
  const fast = Math.min(150, 40 + 1.6 * far);
  // never straight
  const bob = Math.min(1, far / 60);
  bee.vx += (((dx / far) * fast - bee.vx) * 4 + bob * 330 * Math.sin(5.1 * garden.time)) * dt;
  bee.vy += (((dy / far) * fast - bee.vy) * 4 + bob * 420 * Math.cos(7.3 * garden.time)) * dt;
  bee.x += bee.vx * dt;
  bee.y += bee.vy * dt;
  if (far > 13) return;
  if (bee.call) {
    for (const flower of garden.flowers) {
      const head = poseOf(flower);
      if (flower !== bee.last && Math.hypot(head.x - bee.x, head.y - bee.y) < 44) bee.goal = flower;
    }
    bee.call = undefined;
  } else if (bee.goal) {
    const here = bee.goal;
    if (bee.last) {
      const [one, other] = [bee.last, here];
      sprouts.push({ ...roomBetween(garden, one, other), one, other, grown: 0 });
    }
    here.turn += here.side * 1.1;
    bee.last = here;
    bee.goal = undefined;
    bee.left--;
    bee.sits = 1.2;
    garden.evening = 1 - 0.09 * bee.left;
    garden.events.push({ what: 'landed', x: bee.x, strength: 0.4 });
    garden.unkept ||= 0.3;
  } else {
    bee.home = true;
    garden.phase = 'night';
    garden.evening = 1;
    garden.events.push({ what: 'home', x: bee.x, strength: 1 });
    garden.unkept ||= 0.1;
  }
}

/** A night without anybody who leads her: she joins two pairs, wherever there are some. */
export function dreamOfBee(garden: Garden) {
  'worklet';
  const { flowers, sprouts } = garden;
  for (let n = 0; n < 2 && flowers.length > 1; n++) {
    const one = flowers[Math.floor(rand(garden) * flowers.length)];
    const other = flowers[Math.floor(rand(garden) * flowers.length)];
    if (one !== other) sprouts.push({ ...roomBetween(garden, one, other), one, other, grown: 1 });
  }
}

/** The next day: between two that she joined stands a child of both. */
export function wake(garden: Garden) {
  'worklet';
  garden.evening = 0;
  garden.phase = 'day';
  garden.mornings++;
  garden.bee = undefined;
  for (const { x, y, one, other } of garden.sprouts) {
    if (garden.flowers.length >= MOST) break;
    const high = 0.75 + 0.7 * rand(garden);
    const joints = one.joints.map((joint, i) => (i % 2 ? high : 1) * ((joint + other.joints[i]) / 2));
    const child: Flower = {
      ...one,
      x,
      y,
      joints,
      genes: childOf(garden, one.genes, other.genes),
      depth: (one.depth + other.depth) / 2,
      long: (high * (one.long + other.long)) / 2,
      swell: 0.4,
      bend: 0,
      turn: 0,
      open: 0,
      opening: 0,
      lifts: 0,
      rise: 0.06 + 0.05 * rand(garden),
      ripe: true,
      head: undefined,
    };
    let at = garden.flowers.length;
    while (at > 0 && garden.flowers[at - 1].y > y) at--;
    garden.flowers.splice(at, 0, child);
  }
  garden.sprouts = [];
  garden.seeks = SEEKS;
  garden.sown = 0;
  garden.events.push({ what: 'morning', x: 0, strength: 1 });
  garden.unkept ||= 0.1;
}
