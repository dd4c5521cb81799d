import { rng } from '@/kit/numbers/random';
import { BEND, STEP } from './body';
import { layGarden, roomAt } from './garden';
import { HANDS, leadOn } from './hands';
import { stepSnake } from './sim';
import { KEEP } from './steer';
import { FIRST, keptOf, newWorld, type SnakeEvent, type World } from './world';

const TALL = { width: 412, height: 915 };
const SMALL = { width: 360, height: 640 };
const open = (size = TALL, seed = 1) => newWorld(layGarden(size, 0.1, 0.02, seed), FIRST, seed, false);

/** Lets it live, and gives what happened. */
function live(world: World, seconds: number, each?: (world: World) => void) {
  const events: SnakeEvent[] = [];
  for (let step = 0; step < seconds * 30; step++) {
    each?.(world);
    stepSnake(world, 1 / 30);
    events.push(...world.events.splice(0));
  }
  return events;
}
const count = (events: SnakeEvent[], what: SnakeEvent['what']) => events.filter((event) => event.what === what).length;

test.each([
  [TALL, 1],
  [TALL, 2],
  [SMALL, 3],
  [SMALL, 4],
])('in %o, garden %i, it finds apples, keeps off the hedges, and sleeps with a stripe for each', (size, seed) => {
  const world = open(size, seed);
  let room = 100;
  const events: SnakeEvent[] = [];
  for (let minute = 0; minute < 15 && world.phase !== 'asleep'; minute++) {
    events.push(
      ...live(world, 60, () => {
        if (world.phase === 'waiting') leadOn(world);
        if (world.phase === 'gliding') room = Math.min(room, roomAt(world.garden, world.body.x, world.body.y));
      }),
    );
  }
  events.push(...live(world, 10));
  expect(room).toBeGreaterThan(KEEP - 3);
  expect(world.phase).toBe('asleep');
  expect(count(events, 'bite')).toBeGreaterThan(15);
  const worth = events.reduce((sum, event) => sum + (event.what === 'bite' ? event.worth : 0), 0);
  expect(world.bands).toHaveLength(worth);
  expect(world.longest).toBe(worth);
  expect(count(events, 'hum')).toBeGreaterThan(10);
});

test('an apple with the body round it is worth three', () => {
  const garden = layGarden(TALL, 0.1, 0.02, 1);
  garden.bushes = [];
  const snake = { width: 0, height: 0, way: [], course: 0, stripes: new Array(20).fill(0), apples: [], asleep: false };
  const world = newWorld(garden, { ...FIRST, snake }, 1, false);
  const [apple] = world.apples;
  apple.x = 170;
  apple.y = 240;
  world.apples = [apple];
  HANDS.down(world, 1, 10, 10);
  const events = live(world, 14, () => {
    const { body } = world;
    const dx = body.x - apple.x;
    const dy = body.y - apple.y;
    const far = Math.hypot(dx, dy);
    // Round it, and then in.
    const inwards = apple.ringed ? 1 : Math.max(-0.8, Math.min(0.8, (far - 60) / 30));
    world.want = Math.atan2(dx, -dy) + inwards * (Math.PI / 2);
  });
  expect(events).toContainEqual({ what: 'bite', worth: 3 });
});

test('out of a nook between two hedges it finds its way again', () => {
  const stuck: string[] = [];
  const garden = layGarden(SMALL, 0.1, 0.02, 8);
  for (const bush of garden.bushes) {
    for (let away = 18; away < 32; away += 2) {
      const x = garden.left + away;
      const y = bush.y + 100;
      const way = Array.from({ length: 31 }, (_, i) => [10 * x, 10 * (y + 4 * i)]).flat();
      const { width, height } = garden;
      const snake = { width, height, way, course: -Math.PI / 2, stripes: [], apples: [], asleep: false };
      const world = newWorld(garden, { ...FIRST, snake }, 8, false);
      HANDS.down(world, 1, 100, 100);
      HANDS.move(world, 1, 100, 40);
      live(world, 3);
      const { x: fromX, y: fromY } = world.body;
      live(world, 1);
      if (Math.hypot(world.body.x - fromX, world.body.y - fromY) < 5) stuck.push(`${x} ${y}`);
    }
  }
  expect(stuck).toEqual([]);
});

test('its neck does not fold at a hedge or in a corner, however a hand pulls', () => {
  const random = rng(7);
  const world = open(SMALL);
  world.garden.bushes = [];
  world.apples = [];
  HANDS.down(world, 1, 100, 100);
  const bends: number[] = [];
  for (let second = 0; second < 300; second++) {
    world.want = 2 * Math.PI * random();
    live(world, 1, ({ body: { xs, ys } }) => {
      const [a, b, c] = [xs.length - 5, xs.length - 3, xs.length - 1];
      const turn = Math.atan2(ys[c] - ys[b], xs[c] - xs[b]) - Math.atan2(ys[b] - ys[a], xs[b] - xs[a]);
      bends.push(Math.abs(Math.atan2(Math.sin(turn), Math.cos(turn))) / (2 * STEP));
    });
  }
  expect(Math.max(...bends)).toBeLessThan(2 / BEND);
});

test('a short snake stays awake, however a hand pulls it into nooks and over itself', () => {
  const random = rng(7);
  const asleep: number[] = [];
  for (let seed = 0; seed < 40; seed++) {
    const world = open(SMALL, seed);
    HANDS.down(world, 1, 100, 100);
    for (let second = 0; second < 40 && world.bands.length < 5; second++) {
      world.want = 2 * Math.PI * random();
      if (count(live(world, 1), 'tired')) asleep.push(seed);
    }
  }
  expect(asleep).toEqual([]);
});

test.each([
  ['the same window', TALL],
  ['another one', SMALL],
])('goes on in %s', (_, size) => {
  const world = open();
  live(world, 40, () => world.phase === 'waiting' && leadOn(world));
  const kept = JSON.parse(JSON.stringify(keptOf(world)));
  const again = newWorld(layGarden(size, 0.1, 0.02, 1), kept, 9, false);
  expect(again.phase).toBe('waiting');
  expect(again.bands.length).toBe(world.bands.length + world.lumps.length);
  if (size === TALL) expect(Math.hypot(again.body.x - world.body.x, again.body.y - world.body.y)).toBeLessThan(1);
  leadOn(again);
  live(again, 3);
  expect(again.phase).not.toBe('tired');
});

test('a longest snake that was left while it rolled up is counted at the next opening', () => {
  const snake = { width: 0, height: 0, way: [], course: 0, stripes: new Array(12).fill(1), apples: [], asleep: true };
  const world = newWorld(layGarden(TALL, 0.1, 0.02, 1), { round: 0, longest: 5, snake }, 1, false);
  expect(live(world, 2)).toContainEqual({ what: 'asleep', stripes: 12, longest: 5 });
  expect(live(newWorld(world.garden, keptOf(world), 1, false), 2)).toEqual([]);
});
