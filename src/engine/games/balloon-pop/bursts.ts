import { rand } from '@/kit/numbers/random';
import { type Balloon, BIG, newBalloon, type World } from './world';

/** Bursts it: the powder flies on, away from the finger, and with it when that is quick. */
export function burst(world: World, balloon: Balloon, x: number, y: number) {
  'worklet';
  const { radius, ink, own, old, inside } = balloon;
  world.balloons = world.balloons.filter((one) => one !== balloon);
  const from = Math.atan2(y - balloon.y, x - balloon.x);
  const off = Math.min(1, Math.hypot(x - balloon.x, y - balloon.y) / radius);
  world.skins.push({ x: balloon.x, y: balloon.y, radius, ink, from, age: 0 });
  world.rags.push({ x: balloon.x, y: balloon.y + radius, vx: 40 * (own - 0.5), vy: -60, turn: own, ink, size: 0.3 * radius });
  if (world.rags.length > 40) world.rags.shift();
  const count = old ? 24 : 13;
  const speed = (old ? 7 : 4.6) * radius + 90;
  for (let n = 0; n < count; n++) {
    const turn = 2.4 * n + 6 * own;
    const far = Math.sqrt((n + 0.3) / count);
    const push = speed * far * (0.75 + 0.5 * rand(world));
    world.puffs.push({
      x: balloon.x + 0.4 * radius * far * Math.cos(turn),
      y: balloon.y + 0.4 * radius * far * Math.sin(turn),
      vx: push * Math.cos(turn) - 0.9 * off * speed * Math.cos(from) + 0.42 * world.swipeX * far,
      vy: push * Math.sin(turn) - 0.9 * off * speed * Math.sin(from) + 0.42 * world.swipeY * far,
      size: radius * (1.5 - 0.7 * far) + 20,
      ink: old ? n % 6 : ink,
      age: -0.016 * (n % 3),
      turn,
    });
  }
  // The others feel it.
  for (const one of world.balloons) {
    const [dx, dy] = [one.x - balloon.x, one.y - balloon.y];
    const way = Math.max(30, Math.hypot(dx, dy));
    const push = (5200 * radius) / (way * way);
    one.vx += (push * dx) / way;
    one.vy += (push * dy) / way;
    one.squashing += 0.12 * push;
  }
  for (const dog of world.dogs) dog.glad = 1;
  world.events.push({ what: 'burst', size: radius / BIG, tight: 1 - own });
  // Nobody has tied the one inside.
  if (inside === undefined || world.salute > 0) return;
  const free = newBalloon(balloon.x, balloon.y, 0.62 * radius + 6, inside, own, 'flies');
  free.lean = off > 0.2 ? from - Math.PI / 2 : 6 * own;
  world.balloons.push(free);
  world.events.push({ what: 'blubber', size: free.radius / BIG });
}

export function balloonAt({ balloons }: World, x: number, y: number, more = 6) {
  'worklet';
  for (let n = balloons.length - 1; n >= 0; n--) {
    const one = balloons[n];
    if (!one.twists && Math.hypot(one.x - x, (one.y - y) * 0.92) < one.radius + more) return one;
  }
}

/** The peg is off, or the finger too early: it shoots away, and writes its way on the wall. */
export function letFly(world: World, balloon: Balloon) {
  'worklet';
  balloon.pegged = false;
  balloon.age = 0;
  balloon.does = 'flies';
  balloon.lean = 2.2 * (rand(world) - 0.5);
  world.events.push({ what: 'blubber', size: balloon.radius / BIG });
}
