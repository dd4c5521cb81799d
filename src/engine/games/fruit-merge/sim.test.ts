import { isCalm, stir } from '../../shared/balls/balls';
import { BOWL, placeBowl } from './bowl';
import { KINDS, newFruit, PUMPKIN } from './fruits';
import { dropAt, emptyOut, leaveBowl, moveOver, shake, swap, touchBowl } from './hands';
import { stepBowl } from './sim';
import { EMPTY, type FruitEvent, type Kept, keptOf, newWorld, type World } from './world';

const PLACE = { x: 0, y: 0, scale: 1, shelf: 0 };
const open = (kept: Partial<Kept> = {}) => newWorld({ ...EMPTY, seed: 7, bowls: 1, ...kept }, PLACE, false);

function live(world: World, seconds: number) {
  const events: FruitEvent[] = [];
  for (let frame = 0; frame < 60 * seconds; frame++) {
    stepBowl(world, 1 / 60);
    events.push(...world.events);
    world.events = [];
  }
  return events;
}

function drop(world: World, x: number, seconds = 1.2) {
  dropAt(world, x);
  return live(world, seconds);
}

const names = ({ heap }: World) => heap.balls.map(({ kind }) => KINDS[kind].name).sort();

test('the first fruits of all find their like, one after the other', () => {
  const world = open({ bowls: 0 });
  for (let n = 0; n < 5; n++) drop(world, 0, 2);
  expect(names(world)).toEqual(['quince']);
});

test('a finger lets go of the fruit where it was last, and a tap on the saucer swaps', () => {
  const world = open({ hand: 2, next: 3 });
  touchBowl(world, 1, 151, 40);
  expect([world.hand.kind, world.next.kind]).toEqual([3, 2]);
  touchBowl(world, 1, 90, -300);
  live(world, 0.5);
  expect(world.heap.balls).toHaveLength(0);
  leaveBowl(world, 1);
  live(world, 0.2);
  expect(world.heap.balls[0].x).toBeCloseTo(90, 0);
  swap(world);
  expect(world.next.kind).toBe(2);
});

test.each([
  { window: [360, 640], saucer: [318, 550] },
  { window: [900, 600], saucer: [578, 513] },
])('in a window of $window points the fruit is where the finger is, and falls there', ({ window: [width, height], saucer }) => {
  const place = placeBowl({ width, height, top: 56, bottom: height - 16, still: false });
  const world = newWorld({ ...EMPTY, seed: 7, bowls: 1, hand: 2, next: 3 }, place, false);
  touchBowl(world, 1, saucer[0], saucer[1]);
  expect(world.hand.kind).toBe(3);
  const seenX = () => place.x + world.hand.x * place.scale;
  touchBowl(world, 1, width / 2 + 30, 200);
  for (const x of [width / 2 - 80, width / 2 + 60]) {
    moveOver(world, 1, x, 260);
    live(world, 0.5);
    expect(seenX()).toBeCloseTo(x, 0);
  }
  leaveBowl(world, 1);
  live(world, 2);
  const [{ x, y, kind }] = world.heap.balls;
  expect([kind, place.x + x * place.scale]).toEqual([3, expect.closeTo(width / 2 + 60, -0.5)]);
  expect(place.y + y * place.scale).toBeGreaterThan(0.6 * height);
});

test('what is ordered is counted, and gives the jar of this bowl a golden lid', () => {
  const world = open({ bowls: 2 }); // a pumpkin
  world.heap.balls.push(newFruit(PUMPKIN - 1, -75, -75, 0), newFruit(PUMPKIN - 1, 72, -75, 0));
  const heard = live(world, 2);
  expect(heard.filter(({ what }) => what === 'filled')).toHaveLength(1);
  expect(keptOf(world).made).toBe(1);
  world.does = 'full';
  world.bowls++;
  emptyOut(world);
  expect(keptOf(world)).toMatchObject({ full: false, fruits: [], made: 0 }); // also for who leaves now
  live(world, 7);
  expect(keptOf(world)).toMatchObject({ fruits: [], made: 0, jars: [{ golden: true, layers: [7, 7, 7, 7, 7, 7] }] });
});

test('a finger that comes while the last fruit is still to fall leads the next one', () => {
  const world = open();
  drop(world, 0, 0.05);
  dropAt(world, -60); // the next fruit is not in the hand yet
  touchBowl(world, 1, 40, -300);
  moveOver(world, 1, 60, -300);
  live(world, 0.6);
  expect(world.heap.balls.map(({ x }) => Math.sign(Math.round(x)))).toEqual([0, -1]);
  moveOver(world, 1, 100, -300);
  live(world, 0.6);
  expect(world.hand.x).toBeCloseTo(100, 0);
  leaveBowl(world, 1);
  live(world, 0.1);
  expect(world.heap.balls).toHaveLength(3);
});

test('two pumpkins leave a pot of soup that is weighed with the bowl, currants, and room', () => {
  const world = open();
  world.heap.balls.push(newFruit(PUMPKIN, -75, -95, 0), newFruit(PUMPKIN, 75, -210, 0));
  const events = live(world, 4);
  expect(events.map(({ what }) => what)).toContain('burst');
  expect(world.pots).toBe(1);
  expect(world.kilos).toBeGreaterThan(12);
  expect(Math.max(...world.heap.balls.map(({ kind }) => kind))).toBeLessThan(4);
});

test.each([1, 2, 3, 4])('bowl %i fills, rests, is weighed once, and opens again as it was', (seed) => {
  const world = open({ seed: 1000 * seed, best: 3 });
  const events: FruitEvent[] = [];
  let drops = 0;
  while (world.does !== 'full' && drops < 900) {
    if (world.does === 'plays') drops++;
    events.push(...drop(world, 320 * (((drops * 0.618) % 1) - 0.5)));
    for (const { x, y } of world.heap.balls) {
      expect(Math.abs(x)).toBeLessThan(BOWL.half);
      expect(y).toBeLessThan(0);
    }
  }
  live(world, 2);
  expect(drops).toBeGreaterThan(30);
  expect(events.filter(({ what }) => what === 'weighed')).toHaveLength(1);
  expect(world.best).toBeCloseTo(world.kilos);
  expect(isCalm(world.heap)).toBe(true);
  expect(world.busy).toBe(false);
  // Two alike that touch never lie beside each other.
  const { balls } = world.heap;
  for (const a of balls) {
    for (const b of balls) {
      if (a === b || a.kind !== b.kind) continue;
      expect(Math.hypot(a.x - b.x, a.y - b.y)).toBeGreaterThan(a.radius + b.radius);
    }
  }

  const again = newWorld(JSON.parse(JSON.stringify(keptOf(world))), PLACE, false);
  live(again, 2);
  expect(again.does).toBe('full');
  expect(names(again)).toEqual(names(world));
  again.heap.balls.forEach(({ x, y }, at) => {
    expect(Math.hypot(x - balls[at].x, y - balls[at].y)).toBeLessThan(2);
  });

  emptyOut(again);
  live(again, 7);
  expect(again).toMatchObject({ does: 'plays', pots: 0, heap: { balls: [] }, jars: [{ layers: expect.any(Array) }] });
});

test('shaking moves what is stuck, and keeps it in the bowl', () => {
  const world = open();
  for (let n = 0; n < 12; n++) drop(world, n % 2 ? -120 : 120);
  const before = world.heap.balls.map(({ x }) => x);
  const count = world.heap.balls.length;
  stir(world.heap);
  shake(world);
  live(world, 3);
  expect(world.heap.balls.length).toBeLessThanOrEqual(count);
  expect(world.heap.balls.some(({ x }, at) => Math.abs(x - before[at]) > 3)).toBe(true);
  expect(isCalm(world.heap)).toBe(true);
});
