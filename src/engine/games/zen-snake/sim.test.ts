/*
 * Lets whole worlds live without drawing them, and checks their events, their bodies and what is
 * kept of them. `open` or a handmade kept snake gives a world, `HANDS` or `leadOn` sends it on,
 * and `live` moves it in steps of a thirtieth of a second. Hands speak in points of the window,
 * while bodies, apples and bushes lie in garden units, so places pass through `scale` between
 * them. Dice with fixed seeds make the pulls of the random tests the same in each run.
 */
import { rng } from '@/kit/numbers/random';
import { BEND, STEP } from './body';
import { layGarden, roomAt } from './garden';
import { HANDS, leadOn } from './hands';
import { stepSnake } from './sim';
import { KEEP } from './steer';
import { FIRST, keptOf, newWorld, type SnakeEvent, type World } from './world';

/**
 * The width decides the scale of both phones: 412 / 340 is about 1.21 and 360 / 340 about 1.06.
 * Both gardens are therefore 340 units wide, and only their heights differ, about 755 and 604.
 */
const TALL = { width: 412, height: 915, top: 90, bottom: 900, still: false };
const SMALL = { width: 360, height: 640, top: 64, bottom: 630, still: false };
const open = (size = TALL, seed = 1) => newWorld(layGarden(size, seed), FIRST, seed, false);

/** Lets it live, and gives what happened. */
function live(world: World, seconds: number, each?: (world: World) => void) {
  const events: SnakeEvent[] = [];
  for (let step = 0; step < seconds * 30; step++) {
    // Runs before the step, so a course set here already steers this step.
    each?.(world);
    stepSnake(world, 1 / 30);
    // Emptying the world's own list keeps an event from being counted again in the next step.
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
        // Only a gliding nose is measured, since rolling up lays the whole body anew.
        if (world.phase === 'gliding') room = Math.min(room, roomAt(world.garden, world.body.x, world.body.y));
      }),
    );
  }
  events.push(...live(world, 10));
  expect(room).toBeGreaterThan(KEEP - 3);
  expect(world.phase).toBe('asleep');
  expect(count(events, 'bite')).toBeGreaterThan(15);
  // A ring's apple brings three stripes, so worth is summed instead of counting bites.
  const worth = events.reduce((sum, event) => sum + (event.what === 'bite' ? event.worth : 0), 0);
  expect(world.bands).toHaveLength(worth);
  expect(world.longest).toBe(worth);
  expect(count(events, 'hum')).toBeGreaterThan(10);
});

test('an apple with the body round it is worth three', () => {
  const garden = layGarden(TALL, 1);
  garden.bushes = [];
  // Twenty stripes of 15.75 units and the 112 of a new snake make 427, enough to close a circle of
  // radius 60, which is 377 round.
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
    // The first angle runs along the circle, and `inwards` bends it towards the apple: at 60 units
    // not at all, at 75 by 45 degrees, and nearer than 60 it bends outwards. Once ringed, the full
    // quarter turn points straight at the apple.
    world.want = Math.atan2(dx, -dy) + inwards * (Math.PI / 2);
  });
  expect(events).toContainEqual({ what: 'bite', worth: 3 });
});

test('out of a nook between two hedges it finds its way again', () => {
  const stuck: string[] = [];
  const garden = layGarden(SMALL, 8);
  for (const bush of garden.bushes) {
    for (let away = 18; away < 32; away += 2) {
      const x = garden.left + away;
      const y = bush.y + 100;
      // The nose comes first and points up, with the body straight down behind it. Its 31 points
      // lie 4 units apart, 120 in all, which covers the 112 of a snake without stripes. The
      // numbers are tenths of a unit.
      const way = Array.from({ length: 31 }, (_, i) => [10 * x, 10 * (y + 4 * i)]).flat();
      const { width, height } = garden;
      const snake = { width, height, way, course: -Math.PI / 2, stripes: [], apples: [], asleep: false };
      const world = newWorld(garden, { ...FIRST, snake }, 8, false);
      HANDS.down(world, 1, 100, 100);
      // The finger pulls straight up and is not lifted, so this course stays wanted while the
      // snake has to get out.
      HANDS.move(world, 1, 100, 40);
      live(world, 3);
      const { x: fromX, y: fromY } = world.body;
      live(world, 1);
      // After three seconds to get free, less than 5 units in the next second counts as stuck.
      // Places are gathered, so that a failure names them all.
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
      // Two chords of two steps each, just behind the nose: their angle, shared out over 8 units,
      // is the bend.
      const [a, b, c] = [xs.length - 5, xs.length - 3, xs.length - 1];
      const turn = Math.atan2(ys[c] - ys[b], xs[c] - xs[b]) - Math.atan2(ys[b] - ys[a], xs[b] - xs[a]);
      // Sine and cosine bring the difference of two angles back within half a turn, or a course
      // that crosses from pi to -pi would look like a fold.
      bends.push(Math.abs(Math.atan2(Math.sin(turn), Math.cos(turn))) / (2 * STEP));
    });
  }
  // A bend of 2 / 26 has a radius of 13 units, still more than the 10.5 of half a body.
  expect(Math.max(...bends)).toBeLessThan(2 / BEND);
});

test('a short snake stays awake, however a hand pulls it into nooks and over itself', () => {
  // These dice run on through all forty gardens, so the pulls in one garden depend on how long
  // those before it lived.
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
  const again = newWorld(layGarden(size, 1), kept, 9, false);
  expect(again.phase).toBe('waiting');
  // Apples that were still on their way down the body come back as finished stripes.
  expect(again.bands.length).toBe(world.bands.length + world.lumps.length);
  if (size === TALL) expect(Math.hypot(again.body.x - world.body.x, again.body.y - world.body.y)).toBeLessThan(1);
  leadOn(again);
  live(again, 3);
  expect(again.phase).not.toBe('tired');
});

test('a longest snake that was left while it rolled up is counted at the next opening', () => {
  // Kept as asleep with 12 stripes while the longest is still 5: the record had not been written
  // yet.
  const snake = { width: 0, height: 0, way: [], course: 0, stripes: new Array(12).fill(1), apples: [], asleep: true };
  const world = newWorld(layGarden(TALL, 1), { ...FIRST, longest: 5, snake }, 1, false);
  expect(live(world, 2)).toContainEqual({ what: 'asleep', stripes: 12, longest: 5 });
  // What the first opening counted is kept, so a second one has nothing to tell.
  expect(live(newWorld(world.garden, keptOf(world), 1, false), 2)).toEqual([]);
});

test.each([
  ['a small phone', SMALL],
  ['a wide tablet', { width: 1280, height: 800, top: 70, bottom: 790, still: false }],
])('on %s it goes the way of the finger, and to the place that is tapped', (_, room) => {
  const world = open(room);
  world.garden.bushes = [];
  world.apples = [];
  const { scale } = world.garden;
  const { width, height } = room;
  for (const [dx, dy] of [
    [0, -60],
    [60, 0],
    [0, 60],
  ]) {
    HANDS.down(world, 1, 0.3 * width, 0.7 * height);
    // Ten small moves make a drag. Lifting the finger then leaves the course as it is, where a tap
    // would set an aim instead.
    for (let n = 1; n <= 10; n++) HANDS.move(world, 1, 0.3 * width + (dx * n) / 10, 0.7 * height + (dy * n) / 10);
    HANDS.up(world, 1);
    live(world, 1.2);
    // More than 0.9 means within about 26 degrees, and whole turns in the course don't matter to a
    // cosine.
    expect(Math.cos(world.course - Math.atan2(dy, dx))).toBeGreaterThan(0.9);
  }
  const [x, y] = [0.7 * width, 0.3 * height];
  HANDS.down(world, 1, x, y);
  HANDS.up(world, 1);
  let nearest = Infinity;
  live(world, 14, ({ body }) => {
    nearest = Math.min(nearest, Math.hypot(body.x * scale - x, body.y * scale - y));
  });
  expect(nearest).toBeLessThan(18 * scale);
});

test('an apple that it passes is fetched with the tongue', () => {
  const world = open();
  world.garden.bushes = [];
  world.apples = world.apples.slice(0, 1);
  const [apple] = world.apples;
  HANDS.down(world, 1, 200, 500);
  HANDS.move(world, 1, 260, 500);
  live(world, 1.5);
  // By now it glides to the right, so the apple lies 60 units ahead and 42 to the side of its way.
  Object.assign(apple, { x: world.body.x + 60, y: world.body.y + 42 });
  const events = live(world, 1.5);
  expect(events.map(({ what }) => what).filter((what) => what === 'lick' || what === 'bite')).toEqual(['lick', 'bite']);
});

test('it does not go round and round a bush that was tapped', () => {
  const world = open();
  world.apples = [];
  // Bushes that grow out of the hedge stand at 9 or 331, so this range picks one that stands
  // alone.
  const bush = world.garden.bushes.find(({ x }) => x > 100 && x < 240) ?? world.garden.bushes[0];
  HANDS.down(world, 1, bush.x * world.garden.scale, bush.y * world.garden.scale);
  HANDS.up(world, 1);
  live(world, 10);
  // The middle of a bush can't be reached, so the aim has to be given up.
  expect(world.aim).toBeUndefined();
});

test('who fell asleep lies in the next garden, murmurs when it is brushed, and is there after a reload', () => {
  const snake = { width: 0, height: 0, way: [], course: 0, stripes: [1, 2, 3, 4, 0, 1], apples: [], asleep: true };
  const world = newWorld(layGarden(TALL, 3), { ...FIRST, round: 3, longest: 9, snake }, 1, false);
  HANDS.down(world, 1, 200, 500);
  live(world, 3);
  expect(world.sleepers.map(({ bands }) => bands.map(({ kind }) => kind))).toEqual([[1, 2, 3, 4, 0, 1]]);
  const [{ bed }] = world.sleepers;
  // `toContain` compares by identity: the bed must be the garden's own bush, not a copy with the
  // same place.
  expect(world.garden.bushes).toContain(bed);

  const kept = JSON.parse(JSON.stringify(keptOf(world)));
  // Beds are planted before other bushes and from the same dice, so both the round and the number
  // of sleepers must match to find them in place.
  const again = newWorld(layGarden(TALL, kept.round, kept.sleepers.length), kept, 1, false);
  expect(again.sleepers.map(({ bed: { x, y } }) => [x, y])).toEqual([[bed.x, bed.y]]);

  world.apples = [];
  HANDS.down(world, 1, bed.x * world.garden.scale, bed.y * world.garden.scale);
  HANDS.up(world, 1);
  const events = live(world, 8);
  expect([count(events, 'stir') > 0, count(events, 'murmur') % 5]).toEqual([true, 0]);
});
