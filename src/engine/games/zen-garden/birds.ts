import { rand } from '@/kit/numbers/random';
import type { Pose } from '../../shared/heights/tracks';
import { type Bird, newBird } from './bird';
import { changed } from './raking';
import { type Garden, print, READING } from './world';

const HOP = 23;
const HOP_SECONDS = 0.17;
const FLY_SECONDS = 1.1;
const COME_SECONDS = 1.5;
/** Seconds for which it goes on looking about, once the hand is away. */
const CURIOUS = 7;
/** A rake that comes this near makes it fly the rest. */
const SHY = 64;

/** What there is to say when so many sparrows sit on the stones. */
const SEATED: Record<number, string> = { 1: 'It could have flown.', 2: 'It has told somebody.', 5: 'No stone is free.' };

/** The tools make room for words. */
function say(garden: Garden, words?: string) {
  'worklet';
  if (!words) return;
  garden.speaks = READING;
  garden.events.push({ what: 'says', words });
}

/** All stones are taken: off they go, one after the other. */
function flock(garden: Garden) {
  'worklet';
  garden.birds.forEach((bird, n) => {
    bird.leaves = true;
    bird.air = -0.14 * n;
  });
  say(garden, 'They have gone to tell the others.');
  garden.events.push({ what: 'flock' });
}

/** Comes down beside a stone that is free. It could have flown all the way. */
export function invite(garden: Garden) {
  'worklet';
  const { stones, birds, width, height } = garden;
  const stone = [0, 3, 1, 4, 2].find((n) => birds.every((bird) => bird.stone !== n));
  if (stone === undefined) return flock(garden);
  const { x, y, radius } = stones[stone];
  // From where there is most room for feet.
  let best = { angle: 0, room: -Infinity };
  for (let n = 0; n < 16; n++) {
    const angle = (n / 16) * 2 * Math.PI;
    const far = radius + 4 * HOP;
    const [px, py] = [x + far * Math.cos(angle), y + far * Math.sin(angle)];
    let room = Math.min(px, py, width - px, height - py, 40);
    for (const other of stones)
      if (other !== stones[stone]) {
        for (const part of [0.5, 1]) {
          const [ox, oy] = [x + (px - x) * part, y + (py - y) * part];
          room = Math.min(room, Math.hypot(other.x - ox, other.y - oy) - other.radius);
        }
      }
    if (room > best.room) best = { angle, room };
  }
  const [outX, outY] = [Math.cos(best.angle), Math.sin(best.angle)];
  const angle = best.angle + Math.PI;
  const way: Pose[] = [];
  for (let hop = 3; hop >= 0; hop--) {
    const far = radius + 10 + HOP * hop;
    way.push({ x: x + far * outX, y: y + far * outY, angle: angle + (hop % 2 ? 0.2 : -0.2), along: 0 });
  }
  const [first, ...rest] = way;
  const bird: Bird = { ...newBird(first.x, first.y, angle), way: rest, waits: 0.9, air: 1, stone };
  if (garden.still) Object.assign(bird, { air: 0, way: [], waits: 0 });
  birds.push(bird);
}

/** Who only came by flies off as soon as a hand comes. */
export function startle(garden: Garden) {
  'worklet';
  for (const bird of garden.birds) {
    if (bird.stone >= 0 || bird.leaves) continue;
    bird.leaves = true;
    garden.events.push({ what: 'flies' });
  }
}

/** Its feet leave their prints in the sand. */
function land(garden: Garden, { x, y, angle }: Bird) {
  'worklet';
  print(garden, { by: 'bird', poses: [{ x, y, angle, along: 0 }] });
}

function hopTo(bird: Bird, x: number, y: number, angle: number) {
  'worklet';
  bird.from = { x: bird.x, y: bird.y };
  Object.assign(bird, { x, y, angle, hop: 0 });
}

/** What it does next, on the ground. */
function decide(garden: Garden, bird: Bird) {
  'worklet';
  const { stones, rake, hands } = garden;
  const next = bird.way.shift();
  if (next) {
    hopTo(bird, next.x, next.y, next.angle);
    bird.waits = 0.28 + 0.6 * (bird.way.length % 2);
    return;
  }
  if (bird.stone < 0) return;
  const { x, y } = stones[bird.stone];
  if (!bird.sits) {
    hopTo(bird, x, y, Math.atan2(y - bird.y, x - bird.x));
    bird.sits = true;
    bird.waits = 1.4;
    return;
  }
  // It watches who rakes there, else whatever there is to see.
  const rakes = hands.some(({ does }) => does === 'rake');
  bird.angle = rakes ? Math.atan2(rake.y - y, rake.x - x) : bird.angle + 3 * (rand(garden) - 0.5);
  bird.waits = rakes ? 0.3 + 0.3 * rand(garden) : 0.7 + 2.2 * rand(garden);
}

function stepBird(garden: Garden, bird: Bird, dt: number) {
  'worklet';
  const { still, stones, hands, rake } = garden;
  if (bird.leaves) {
    bird.air = still ? 1 : bird.air + dt / FLY_SECONDS;
    return;
  }
  if (bird.air > 0) {
    bird.air = Math.max(0, bird.air - dt / COME_SECONDS);
    if (bird.air === 0) land(garden, bird);
    return;
  }
  if (bird.hop < 1) {
    bird.hop = still ? 1 : Math.min(1, bird.hop + dt / HOP_SECONDS);
    if (bird.hop < 1) return;
    if (!bird.sits) return land(garden, bird);
    garden.events.push({ what: 'sits', stone: bird.stone });
    say(garden, SEATED[garden.birds.filter(({ sits }) => sits).length]);
    changed(garden);
  }
  if (bird.sits) {
    // Whoever carries its stone carries the bird.
    bird.x = stones[bird.stone].x;
    bird.y = stones[bird.stone].y;
  } else if (bird.stone >= 0 && hands.length > 0 && Math.hypot(rake.x - bird.x, rake.y - bird.y) < SHY) {
    bird.way = [];
    bird.waits = 0;
  }
  bird.waits -= dt;
  if (bird.waits <= 0 && !(bird.sits && garden.idle > CURIOUS)) decide(garden, bird);
}

export function stepBirds(garden: Garden, dt: number) {
  'worklet';
  for (const bird of garden.birds) stepBird(garden, bird, dt);
  if (garden.birds.some(({ leaves, air }) => leaves && air >= 1))
    garden.birds = garden.birds.filter(({ leaves, air }) => !leaves || air < 1);
}

export const birdsRest = ({ birds, idle }: Garden) => {
  'worklet';
  return birds.every(
    ({ air, hop, way, stone, sits }) => air === 0 && hop === 1 && way.length === 0 && (stone < 0 || (sits && idle > CURIOUS)),
  );
};
