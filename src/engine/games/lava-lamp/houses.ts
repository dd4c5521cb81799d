import { approach } from '@/kit/numbers/motion';
import { clamp, hash01, lerp, smoothstep } from '@/kit/numbers/random';
import { type House, type Lamp, type Lantern, MOST_HOUSES, NEIGHBOURS, NOBALL } from './lamp';
import { GLASS } from './looks';
import { surfaceAt, wallAt } from './wax';

/** Houses that stand side by side are so far from each other, at the least. */
const WIDE = 26;

/** Who sat on a ball that is gone lives where its wax went. */
export function moveOn(lamp: Lamp, ball: number, to: number) {
  'worklet';
  for (const house of lamp.houses) if (house.on === ball) house.on = to;
}

/** Somebody new, once in an evening: where a ball has just come home, a window lights up. */
export function moveIn(lamp: Lamp, x: number) {
  'worklet';
  if (lamp.moved || lamp.houses.length >= MOST_HOUSES) return;
  lamp.moved = true;
  lamp.changed = true;
  lamp.due = 0;
  lamp.houses.push({ x, y: 0, on: NOBALL, climb: 0, out: 0 });
  lamp.events.push({ what: 'moves in', houses: lamp.houses.length });
}

/** They stand on the wax, and go wherever that goes: up with a ball, and down again somewhere else. */
export function carryHouses(lamp: Lamp, pool: number, dt: number) {
  'worklet';
  const { houses, balls } = lamp;
  for (const house of houses) {
    house.out = approach(house.out, 1, dt, 1.2);
    if (house.on === NOBALL) {
      const wall = wallAt(pool) - 17;
      house.x = clamp(house.x, -wall, wall);
      const horn = balls.find(({ wants, root, size }) => wants > 0 && size > 260 && Math.abs(root - house.x) < Math.sqrt(size) + 5);
      if (horn) house.on = horn.born;
    }
    const ball = house.on === NOBALL ? undefined : balls.find(({ born }) => born === house.on);
    if (!ball) house.on = NOBALL;
    let x = house.x;
    let y = surfaceAt(lamp, pool, x) + 5 * (1 - (x / wallAt(pool)) ** 2);
    if (ball) {
      const r = Math.sqrt(ball.size);
      const place = clamp(house.x - ball.x, -0.55 * r, 0.55 * r);
      x = ball.x + place;
      y = ball.y + Math.sqrt(Math.max(0, r * r - place * place)) + 1;
    }
    // where wax has closed over it, it climbs out on top
    let top = y;
    for (const { x: bx, y: by, size } of balls) {
      const half = Math.sqrt(Math.max(0, size - (x - bx) ** 2));
      if (half > 0 && top > by - half - 2 && top < by + half) top = by + half;
    }
    house.climb = approach(house.climb, top - y, dt, 0.9);
    y += house.climb;
    house.x = approach(house.x, x, dt, ball ? 0.05 : 0.3);
    house.y = house.y === 0 ? y : approach(house.y, y, dt, 0.22);
  }
  for (const house of houses) {
    for (const other of houses) {
      const near = WIDE - Math.abs(other.x - house.x);
      if (other === house || Math.abs(other.y - house.y) > 24 || near <= 0) continue;
      const side = other.x === house.x ? (houses.indexOf(other) > houses.indexOf(house) ? 1 : -1) : Math.sign(other.x - house.x);
      house.x -= side * near * (1 - Math.exp(-3 * dt)) * 0.5;
    }
  }
}

/** Whether a string of lights hangs from one to the other: they are neighbours, and nobody stands between them. */
export function areNeighbours(house: House, other: House, houses: readonly House[]) {
  'worklet';
  const far = other.x - house.x;
  if (far <= 0 || far > NEIGHBOURS || Math.abs(other.y - house.y) > 30) return false;
  for (const one of houses) if (one.x > house.x && one.x < other.x) return false;
  return house.out > 0.9 && other.out > 0.9;
}

export function stringsOf({ houses }: Lamp) {
  'worklet';
  let count = 0;
  for (const house of houses) for (const other of houses) if (areNeighbours(house, other, houses)) count++;
  return count;
}

/** Seconds after which somebody has moved in at the latest. */
const MOVES_IN = 100;
/** Seconds after which the letters come, and that the submarine needs to a house, in front of it, and away again. */
const POST = 150;
const TO = 13;
const THERE = 5;

/** Where it is: behind the wall on the left, before the first house, behind the wall on the right. */
export function submarineOf({ post, houses, time }: Lamp) {
  'worklet';
  const { x, y } = houses[0];
  const high = y + 34;
  const wall = wallAt(high) + 24;
  const before = x - 23;
  const way = post < 1 ? lerp(-wall, before, smoothstep(0, 1, post)) : post < 2 ? before : lerp(before, wall, smoothstep(0, 1, post - 2));
  const down = smoothstep(0.6, 1.1, post) * smoothstep(2.3, 1.9, post);
  return { x: way, y: high - 19 * down + 2.5 * Math.sin(1.1 * time) };
}

/** Once in an evening somebody writes to them. */
export function bringPost(lamp: Lamp, dt: number) {
  'worklet';
  const before = lamp.lived;
  lamp.lived = lamp.lit ? before + dt : 0;
  // a hand may keep all wax up there: then nobody waits for a ball to come home
  if (before < MOVES_IN && lamp.lived >= MOVES_IN) moveIn(lamp, lamp.lean);
  if (before < POST && lamp.lived >= POST && lamp.houses.length > 0) {
    lamp.post = 0;
    lamp.events.push({ what: 'post' });
  }
  if (lamp.post < 0) return;
  const stage = Math.floor(lamp.post);
  lamp.post += dt / (stage === 1 ? THERE : TO);
  if (lamp.post >= 3) lamp.post = -1;
}

/** Seconds after which the first house has read its letter, and between two answers. */
const READ = 190;
const WRITES = 15;
export const MOST_LANTERNS = 9;

/** Where the lanterns hang: under the lid, none above another one. */
export function lanternPlace(n: number) {
  'worklet';
  const y = GLASS.high - 80 + 34 * hash01(n + 4);
  return { x: (2 * ((0.5 + 0.618 * n) % 1) - 1) * 0.74 * wallAt(y), y };
}

export const hungLantern = (n: number): Lantern => {
  'worklet';
  return { ...lanternPlace(n), bright: 1, burnt: false };
};

function sendLantern(lamp: Lamp, { x, y }: House) {
  'worklet';
  lamp.lanterns.push({ x, y: y + 24, bright: 0, burnt: false });
  lamp.events.push({ what: 'answers', count: lamp.lanterns.length });
}

/** Who is knocked at sends up a lantern, once the last one hangs. */
export function knock(lamp: Lamp, house: House | undefined = lamp.houses[0]) {
  'worklet';
  const { lanterns } = lamp;
  const busy = lanterns.some(({ y, burnt }, n) => burnt || y < lanternPlace(n).y);
  if (!house || house.out < 0.9 || !lamp.lit || busy || lanterns.length >= MOST_LANTERNS) return;
  lamp.changed = true;
  sendLantern(lamp, house);
}

/** They answer their letters: each lantern takes its time, and stays as a star when the lamp is off. */
export function sendLanterns(lamp: Lamp, dt: number) {
  'worklet';
  const { lanterns, houses } = lamp;
  const count = lanterns.length;
  if (houses.length > 0 && count < Math.min(MOST_LANTERNS, 2 + houses.length) && lamp.lived > READ + WRITES * count) {
    sendLantern(lamp, houses[count % houses.length]);
  }
  for (let n = 0; n < lanterns.length; n++) {
    const one = lanterns[n];
    const place = lanternPlace(n);
    one.bright = clamp(one.bright + (one.burnt ? -dt : dt) / 2.2, 0, 1);
    one.y = Math.min(place.y, one.y + 13 * dt);
    one.x = approach(one.x, place.x, dt, 4);
  }
  if (lanterns[0]?.burnt && lanterns[0].bright === 0) lamp.lanterns = [];
}
