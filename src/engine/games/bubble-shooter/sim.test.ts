import { live, settle } from '../../shared/stage/live.testing';
import { homeX, homeY, placeOf } from './ceiling';
import { nestle } from './chandelier';
import { grow, hungBefore, kindOf, roundOf } from './chandeliers';
import { SEEDS } from './seeds';
import { after, bestShot } from './shots';
import { begin, down, move, playBest, resting, stepWorld, swapBalls, up } from './sim';
import { FIRST, hungFrom, type Kept, newWorld, type World } from './world';

const TALL = placeOf({ width: 412, height: 915, top: 60, bottom: 880, still: false });
const LOW = placeOf({ width: 360, height: 640, top: 56, bottom: 616, still: false });
const worldWith = (nth: number, place = TALL, kept: Partial<Kept> = {}) => newWorld(roundOf(nth), { ...FIRST, nth, ...kept }, 0, place);
const leftOf = ({ hung }: World) => hung.filter((one) => one).length;

/** Shoots, or blows, until nothing hangs; tells how often. */
function clear(world: World, most = 90) {
  let shots = 0;
  for (; world.bare < 0 && shots < most; shots++) {
    playBest(world);
    live(world, stepWorld, world.blows ? 9 : 2.2, { rate: 30 });
  }
  return shots;
}

test('one ball brings down each chandelier that hangs by a thread, in a tall and in a low window', () => {
  expect(SEEDS).toHaveLength(84);
  const stubborn: number[] = [];
  SEEDS.forEach((seed, nth) => {
    if (kindOf(nth) === 'hang' || kindOf(nth) === 'soap') return;
    const world = newWorld([grow(seed, nth, kindOf(nth))], FIRST, 0, nth % 2 ? TALL : LOW);
    expect(leftOf(world)).toBeGreaterThan(14);
    live(world, stepWorld, 1, { rate: 30 });
    swapBalls(world);
    playBest(world);
    live(world, stepWorld, 3, { rate: 30 });
    if (leftOf(world)) stubborn.push(nth);
  });
  expect(stubborn).toEqual([]);
});

test('whoever only nibbles clears it, too, with the balls that come', () => {
  for (const nth of [0, 1, 2, 3, 4]) {
    const world = worldWith(nth, nth % 2 ? TALL : LOW);
    expect(clear(world)).toBeLessThan(60);
    expect([nth, leftOf(world)]).toEqual([nth, 0]);
    const events = live(world, stepWorld, 12, { rate: 30 });
    expect(events.some(({ what }) => what === 'stands')).toBe(true);
    expect(resting(world)).toBe(true);
  }
});

test('a finger aims, and a tap on the ball changes it', () => {
  const world = worldWith(0);
  const { x, y } = world.place.from;
  const [first, second] = world.queue;
  down(world, 1, x, y);
  up(world, 1);
  expect(world.queue.slice(0, 2)).toEqual([second, first]);
  live(world, stepWorld, 1);
  down(world, 1, x, y);
  move(world, 1, x - 60, y - 200);
  live(world, stepWorld, 0.5);
  up(world, 1);
  expect(world.flying?.colour).toBe(second);
  expect(world.queue).toHaveLength(3);
});

test('the same touches end the same at 30, 60 and 120 frames a second', () => {
  const [one, ...others] = [30, 60, 120].map((rate) => {
    const world = worldWith(0);
    const { x, y } = world.place.from;
    let frames = 0;
    live(world, stepWorld, 40, {
      rate,
      each: () => {
        if (frames++ % (rate / 30)) return;
        const beat = Math.floor((frames - 1) / (rate / 30));
        const [shot, n] = [Math.floor(beat / 75), beat % 75];
        if (n === 0) down(world, 1, x, y);
        if (n > 0 && n < 12) move(world, 1, x + 9 * n * Math.sin(2 * shot), y - 16 * n);
        if (n === 14) up(world, 1);
      },
    });
    return { hanging: world.hung.map((hung) => hung?.colour), queue: world.queue, fallen: world.heap.balls.length };
  });
  expect(one.hanging.some((colour) => colour !== undefined)).toBe(true);
  for (const other of others) expect(other).toEqual(one);
});

test.each([
  { what: 'a tap on the glass', fromY: -200 },
  { what: 'a quick flick from the ball', fromY: 0 },
])('$what shoots there', ({ fromY }) => {
  const world = worldWith(0);
  const { x, y } = world.place.from;
  const [first] = world.queue;
  down(world, 1, x, y + fromY);
  move(world, 1, x + 60, y - 200);
  live(world, stepWorld, 0.06);
  up(world, 1);
  expect(world.flying?.colour).toBe(first);
  expect(world.flying?.vx).toBeGreaterThan(100);
});

test('dust is rubbed off before one aims', () => {
  const world = newWorld(roundOf(0), FIRST, 1, TALL);
  const { x, y } = world.place.from;
  down(world, 1, x, y);
  for (let n = 0; n < 24; n++) move(world, 1, x + 20 * (n % 2 ? 1 : -1), y);
  expect(world.dust).toBe(0);
  up(world, 1);
  expect(world.flying).toBeUndefined();
});

test('soft glass mixes: yellow and blue make green, and three green burst', () => {
  const hanging = roundOf(5)[0].hanging.map(() => -1);
  hanging[3] = 4;
  hanging[4] = 2;
  const world = newWorld([{ kind: 'soft', hanging, queue: [0, 0, 0] }], FIRST, 0, TALL);
  const below = 11;
  nestle(world, 0, homeX(TALL, below), homeY(TALL, below), 0, -100);
  const events = live(world, stepWorld, 3);
  expect(events.map(({ what }) => what)).toEqual(expect.arrayContaining(['mixes', 'burst', 'bare']));
});

test('what somebody hangs stays, and has to come down the next time', () => {
  const world = worldWith(5);
  for (let n = 0; n < 20; n++) {
    playBest(world);
    live(world, stepWorld, 2.5, { rate: 30 });
  }
  expect([leftOf(world), world.bare >= 0]).toEqual([18, true]);
  const next = hungBefore(world.hung.map((one) => (one ? one.colour : -1)));
  begin(world, next.kind, [{ hung: hungFrom(next.hanging), queue: next.queue }]);
  settle(world, stepWorld, resting);
  expect(clear(world)).toBeLessThan(60);
  expect(leftOf(world)).toBe(0);
});

test('it goes on as it was left', () => {
  const world = worldWith(0);
  playBest(world);
  const { kept } = settle(world, stepWorld, resting).findLast((event) => event.what === 'rests') ?? {};
  const again = newWorld([{ kind: 'glass', hanging: kept?.hanging ?? [], queue: kept?.queue ?? [] }], { ...FIRST, ...kept }, 0, TALL);
  expect([leftOf(again), again.queue, again.heap.balls.length]).toEqual([leftOf(world), world.queue, world.heap.balls.length]);
});

test('it is told between two quick shots, while the glass still swings', () => {
  const world = worldWith(0);
  playBest(world);
  const told = live(world, stepWorld, 1.9).findLast((event) => event.what === 'rests')?.kept;
  expect(resting(world)).toBe(false);
  expect(told?.hanging).toEqual(world.hung.map((one) => one?.colour ?? -1));
});

test('a shot is found quickly', () => {
  const { hanging, queue } = roundOf(0)[0];
  const shot = bestShot(hanging, TALL, queue[1]);
  expect(after(hanging, shot?.cell ?? 0, queue[1]).every((one) => one < 0)).toBe(true);
});
