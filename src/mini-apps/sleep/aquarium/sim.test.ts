import { rng } from '@/kit/numbers/random';
import { type Aquarium, feed, fillTank, newAquarium, stepAquarium, swish } from './aquarium';
import { newTank, reconcile, spawnFish, stepTank, type TankFish } from './sim';
import { DEFAULT_COUNTS, SPECIES } from './species';

const AREA = { width: 390, height: 700 };
const SAND = 588;
const COUNTS = SPECIES.map(({ id }) => DEFAULT_COUNTS[id]);

function filled(counts = COUNTS) {
  const tank = newAquarium(AREA);
  fillTank(tank, counts, AREA, rng(1));
  return tank;
}

function live(tank: Aquarium, seconds: number, each?: () => void, rate = 60) {
  for (let frame = 0; frame < seconds * rate; frame++) {
    stepAquarium(tank, 1 / rate, AREA);
    each?.();
  }
}

const fish = (changes: Partial<TankFish>): TankFish => ({ ...spawnFish(3, 390, 700, SAND, 1), x: 200, y: 300, tt: 99, ...changes });
const flake = (x: number, y: number) => ({ x, y, vx: 0, age: 0 });

test('a new tank is full at once, and who comes later swims in from a side', () => {
  const tank = filled();
  expect(tank.fish).toHaveLength(14);
  for (const { x, y } of tank.fish) {
    expect(x).toBeGreaterThanOrEqual(40);
    expect(x).toBeLessThan(350);
    expect(y).toBeLessThan(SAND - 70);
  }
  live(tank, 1);
  tank.label = 2;
  const before = [...tank.fish];
  fillTank(tank, [7, 1, ...COUNTS.slice(2)], AREA);
  expect(tank.label).toBe(-1);
  // The newest two of the first species have gone; the others keep their order.
  expect(tank.fish.slice(0, -1)).toEqual([...before.slice(0, 7), ...before.slice(9)]);
  expect([-30, 420]).toContain(tank.fish.at(-1)?.x);

  fillTank(tank, [], { width: 0, height: 0 });
  expect(tank).toMatchObject({ W: 390, H: 700 });
});

test('one seed is one fish, and the fish of one moment differ', () => {
  expect(spawnFish(2, 390, 700, SAND, 5)).toEqual(spawnFish(2, 390, 700, SAND, 5));
  const tank = newTank(390, 700);
  reconcile(tank, [2, 0, 1], SAND);
  expect(tank.fish.map(({ sp }) => sp)).toEqual([0, 0, 2]);
  expect(tank.fish[0].y).not.toBe(tank.fish[1].y);
});

test.each([30, 60, 120])('at %i steps a second the fish stay in the tank and never rest', (rate) => {
  const tank = filled([9, 6, 4, 3, 3, 2, 3]);
  jest.spyOn(Math, 'random').mockImplementation(rng(2));
  let [slowest, fastest] = [9, 0];
  live(
    tank,
    120,
    () => {
      for (const { sp, vx, vy, x, y } of tank.fish) {
        const share = Math.hypot(vx, vy) / (38 * SPECIES[sp].speed);
        slowest = Math.min(slowest, share);
        fastest = Math.max(fastest, share);
        if (x < -20 || x > 410 || y < 0 || y > SAND) throw new Error(`A fish is at ${x}, ${y}`);
      }
    },
    rate,
  );
  expect(slowest).toBeGreaterThan(0.28);
  expect(fastest).toBeLessThan(1.001);
  expect(tank.bubbles.length).toBeGreaterThan(20);
  expect(tank.bubbles.length).toBeLessThanOrEqual(90);
  jest.restoreAllMocks();
});

test('a fish eats the nearest flake, then waits until it is hungry', () => {
  const tank = newTank(390, 700);
  tank.fish = [fish({ hunger: 0.3 })];
  tank.food = [flake(205, 300), flake(195, 300)];
  stepTank(tank, 1 / 60, SAND, 1);
  expect(tank).toMatchObject({ ateNow: 1, food: [{ x: expect.closeTo(195, 0) }], fish: [{ hunger: 0 }] });
  expect(tank.bubbles.length).toBe(4); // three, and one from the air stone

  let seconds = 0;
  for (; tank.ateNow === 0 || seconds === 0; seconds += 1 / 60) {
    Object.assign(tank.fish[0], { x: 200, y: 300 });
    tank.food = [flake(200, 300)];
    stepTank(tank, 1 / 60, SAND, 1);
  }
  expect(seconds).toBeCloseTo(22.5, 0);
});

test('a tap calls the hungry, names who is under the finger, and never buries the food', () => {
  const tank = filled([0, 0, 0, 2]);
  Object.assign(tank.fish[0], { x: 100, y: 570, hunger: 0 });
  Object.assign(tank.fish[1], { x: 300, y: 100 });
  feed(tank, 110, 590, AREA, rng(3));
  expect(tank.label).toBe(0);
  expect(tank.events).toEqual([{ what: 'name', species: 3 }]);
  expect(tank.fish.map(({ hunger }) => hunger)).toEqual([0.3, 0.4]);
  for (const { y } of tank.food) expect(y).toBeLessThan(SAND - 14);

  feed(tank, 200, 300, AREA, rng(3));
  expect(tank.label).toBe(0);
  for (let tap = 0; tap < 20; tap++) feed(tank, 200, 300, AREA);
  expect(tank.food).toHaveLength(40);
  tank.fish = [];
  live(tank, 41);
  expect(tank.food).toEqual([]);
});

test('a finger’s current pushes fish aside for a moment', () => {
  const tank = filled([0, 0, 0, 1]);
  tank.fish = [fish({ vx: -20 })];
  swish(tank, 180, 300, 600);
  live(tank, 1);
  expect(tank.fish[0].x).toBeGreaterThan(215);
  expect(tank.touch).toBeGreaterThan(0);
  live(tank, 0.3);
  expect(tank.touch).toBe(0);
});
