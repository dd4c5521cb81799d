import { approach } from '@/kit/numbers/motion';
import { clamp, smoothstep } from '@/kit/numbers/random';
import { type Balloon, type Dog, dab, LONG, pawAt, seatOf, THIN, type World } from './world';

/** Three twists, and it is a dog. */
const TWISTS = [0.26, 0.5, 0.74];
const FOLDS = 0.5;
const SPEED = 92;
const PACE = 21;

/** How far along a long one a place is, and how far beside it. */
function onLong({ x, y, lean }: Balloon, px: number, py: number) {
  'worklet';
  const [dx, dy] = [px - x, py - y];
  return [(dx * Math.cos(lean) + dy * Math.sin(lean)) / LONG + 0.5, dy * Math.cos(lean) - dx * Math.sin(lean)] as const;
}

export function longAt({ balloons }: World, x: number, y: number) {
  'worklet';
  return balloons.find((one) => {
    if (!one.twists || one.does !== 'rises') return false;
    const [along, beside] = onLong(one, x, y);
    return along > -0.05 && along < 1.05 && Math.abs(beside) < THIN + 14;
  });
}

/** A finger goes across it: there it is twisted, if it is not already. */
export function twist(world: World, balloon: Balloon, along: number) {
  'worklet';
  const { twists = [] } = balloon;
  let best = -1;
  for (const at of TWISTS) if (!twists.includes(at) && (best < 0 || Math.abs(at - along) < Math.abs(best - along))) best = at;
  if (best < 0) return;
  balloon.twists = [...twists, best].sort((a, b) => a - b);
  balloon.squashing += 8;
  world.events.push({ what: 'squeak' });
  if (balloon.twists.length < TWISTS.length) return;
  world.balloons = world.balloons.filter((one) => one !== balloon);
  const way = balloon.x < world.place.width / 2 ? 1 : -1;
  world.dogs.push({ x: balloon.x, y: balloon.y, ink: balloon.ink, way, age: 0, gone: 0, sits: false, glad: 0 });
  world.events.push({ what: 'dog', kept: { dogs: world.dogs.map(({ ink }) => ink) } });
}

/** Whether a stroke from one place to another crosses a long one, and twists it. */
export function stroked(world: World, fromX: number, fromY: number, x: number, y: number) {
  'worklet';
  for (const one of world.balloons) {
    if (!one.twists || one.does !== 'rises') continue;
    const [before, now] = [onLong(one, fromX, fromY), onLong(one, x, y)];
    if (before[1] * now[1] > 0 || Math.abs(now[1] - before[1]) < 0.5) continue;
    const along = (before[0] + now[0]) / 2;
    if (along > -0.04 && along < 1.04) return twist(world, one, clamp(along, 0, 1));
  }
}

/** From nose to tail: where each part begins and ends on the dog. */
export const PARTS: readonly (readonly [number, number, number, number])[] = [
  [45, -34, 60, -29],
  [43, -36, 34, -56],
  [44, -36, 50, -58],
  [41, -33, 33, -12],
  [31, -7, 36, 22],
  [31, -7, 25, 23],
  [27, -9, -25, -9],
  [-28, -7, -23, 22],
  [-28, -7, -35, 23],
  [-30, -12, -44, -36],
];

/** How far it is folded, from a long balloon to a dog. */
export function folded({ age }: Dog) {
  'worklet';
  return smoothstep(0, FOLDS, age);
}

export function trots({ age, sits }: Dog) {
  'worklet';
  return !sits && age > FOLDS + 0.3;
}

/** Whether one is still on its way over the wall, and not yet before it. */
export function crosses({ dogs, place }: Pick<World, 'dogs' | 'place'>) {
  'worklet';
  return dogs.some((dog) => !dog.sits && dog.y < place.floor - 24);
}

export function stepDogs(world: World, dt: number) {
  'worklet';
  const { dogs, place, balloons } = world;
  for (let n = 0; n < dogs.length; n++) {
    const dog = dogs[n];
    dog.age += dt;
    dog.glad = approach(dog.glad, 0, dt, 0.8);
    if (!trots(dog)) continue;
    const before = Math.floor(dog.gone / PACE);
    dog.gone += SPEED * dt;
    const [seatX, seatY] = seatOf(place, n);
    // out at one side of the wall, and back in before it
    const out = dog.way > 0 ? dog.x > place.width + 70 : dog.x < -70;
    if (out) {
      dog.way = dog.way > 0 ? -1 : 1;
      dog.y = seatY - 24;
    }
    dog.x += dog.way * SPEED * dt;
    const low = dog.y > place.floor - 24;
    if (low && Math.abs(dog.x - seatX) < 4) dog.sits = true;
    if (low || Math.floor(dog.gone / PACE) === before) continue;
    const [x, y] = [dog.x - dog.way * 10, dog.y + 24 + 5 * (before % 2)];
    if (x > place.left + 8 && x < place.left + place.wide - 8) dab(world, x, y, 8, dog.way * 1.5, pawAt(world, x, y, dog.ink), 1);
    world.events.push({ what: 'paw' });
    for (const one of balloons) {
      const [dx, dy] = [one.x - dog.x, one.y - dog.y];
      if (Math.hypot(dx, dy) > one.radius + 50) continue;
      one.vy -= 60;
      one.vx += 40 * Math.sign(dx);
    }
  }
}
