import { live, settle } from '../../shared/stage/live.testing';
import { beginNight, callStar, HANDS, tipOut } from './hands';
import { nightOf } from './night';
import { groundAt, placeOf } from './place';
import { stepWorld } from './sim';
import { FIRST, type Kept, newWorld, type StarEvent, type World } from './world';

const TALL = { width: 412, height: 915, top: 100, bottom: 903, still: false };
const SMALL = { width: 360, height: 640, top: 73, bottom: 628, still: false };
const nightFor = (kept: Partial<Kept> = {}, room = TALL) => newWorld({ ...FIRST, ...kept }, placeOf(room));

/** A calm thumb: it goes where the lowest star will land, no faster than a hand's breadth a second. */
function play(world: World, rate = 60, most = 400, speed = 220) {
  const events: StarEvent[] = [];
  let x = world.basket.x;
  let way = 1;
  HANDS.down(world, 1, x, world.basket.y);
  for (let seconds = 0; !world.full; seconds += 1 / 30) {
    if (seconds > most) throw new Error(`${world.kind}: no end, ${world.next} of ${world.drops.length}`);
    const { stars, moon, cloud, basket } = world;
    let to = x;
    if (moon) {
      // pushed when it turns
      if (Math.abs(moon.speed) < 0.03) way = -Math.sign(moon.angle || 1);
      to = Math.abs(moon.angle) > 0.17 ? basket.x : moon.x + 130 * way;
    } else if (cloud && stars.filter(({ lies }) => lies).length > 2) {
      if (cloud.finger < 0) HANDS.down(world, 2, cloud.x, cloud.y);
      HANDS.move(world, 2, cloud.homeX + 90 * Math.sign(Math.sin(9 * seconds)), cloud.y);
    } else {
      if (cloud) HANDS.up(world, 2, 0, 0);
      const lowest = stars.filter(({ lies }) => !lies).sort((a, b) => b.y - a.y)[0];
      if (lowest) to = lowest.x;
    }
    x += Math.max(-speed / 30, Math.min(speed / 30, to - x));
    HANDS.move(world, 1, x, basket.y);
    events.push(...live(world, stepWorld, 1 / 30, { rate }));
  }
  HANDS.up(world, 1, x, 0);
  return events;
}

test.each([0, 1, 2, 3, 4, 5, 6])('a calm thumb catches most of night %i, and all of them come back up as a tune', (night) => {
  for (const room of [TALL, SMALL]) {
    const world = nightFor({ night }, room);
    const events = play(world);
    expect([night, world.notes.length / (world.notes.length + world.missed.length) > 0.7]).toEqual([night, true]);
    expect(events.at(-1)).toMatchObject({ what: 'last', kept: { phase: 'full', notes: world.notes } });
    live(world, stepWorld, 1);
    HANDS.down(world, 1, 200, world.basket.y);
    HANDS.move(world, 1, 330, world.basket.y);
    const after = live(world, stepWorld, 12);
    HANDS.up(world, 1, 330, 0);
    after.push(...settle(world, stepWorld, HANDS.resting));
    expect(after.find(({ what }) => what === 'sky')).toMatchObject({ kept: { phase: 'sky' } });
    expect(after.filter(({ what }) => what === 'tune' || what === 'rings').map(({ high }) => high)).toEqual([...world.notes, 0]);
    for (const { toX, toY } of world.rising)
      expect(toX > 10 && toX < room.width - 10 && toY > room.top && toY < world.place.ground).toBe(true);
  }
});

test('the same thumb catches the same stars at 30, 60 and 120 steps a second', () => {
  const ends = [30, 60, 120].map((rate) => {
    const world = nightFor();
    play(world, rate);
    return world.notes.join();
  });
  expect(new Set(ends).size).toBe(1);
});

test.each([0, 1, 2, 3, 4, 5])('whoever plays without a finger catches all of night %i', (night) => {
  const world = nightFor({ night });
  for (let n = 0; n < 200 && !world.full; n++) {
    callStar(world);
    live(world, stepWorld, 3);
  }
  expect([world.full, world.missed.length]).toEqual([true, 0]);
  tipOut(world);
  settle(world, stepWorld, HANDS.resting, 90);
  expect(world.rising).toHaveLength(world.notes.length + 1);
});

test('the night waits for those who are away, and goes on where it was', () => {
  const world = nightFor({ night: 0, notes: [1, 2, 3], missed: [2] });
  expect(world.next).toBe(4);
  world.basket.x = 70;
  const events = settle(world, stepWorld, HANDS.resting, 200);
  expect(events.some(({ what }) => what === 'waits')).toBe(true);
  HANDS.down(world, 1, 200, 800);
  const before = world.next;
  live(world, stepWorld, 4);
  expect(world.next).toBeGreaterThan(before);
  HANDS.up(world, 1, 200, 800);
});

test('a shaken basket throws one out, and it can be caught again', () => {
  const world = nightFor({ notes: [1, 2, 3, 4, 5, 6, 7] });
  live(world, stepWorld, 1);
  HANDS.down(world, 1, world.basket.x, 800);
  const events = live(world, stepWorld, 1.2, {
    each: (seconds) => HANDS.move(world, 1, 206 + 130 * Math.sign(Math.sin(20 * seconds)), 800),
  });
  expect(events.some(({ what }) => what === 'hops')).toBe(true);
});

test('yesterday’s tune hangs in the sky and falls first; two hundred nights can be caught by a calm thumb', () => {
  const tune = [2, 3, 5, 4];
  expect(
    nightOf(4, 1, tune)
      .slice(0, 5)
      .map(({ note, hangs }) => [note, hangs !== undefined]),
  ).toEqual([...tune.map((note) => [note, true]), [expect.any(Number), false]]);
  for (let seed = 0; seed < 200; seed++) {
    const drops = nightOf(seed, 0);
    for (let n = 1; n < drops.length - 1; n++) {
      const [a, b] = [drops[n - 1], drops[n]];
      expect(b.note).toBeGreaterThanOrEqual(0);
      expect(b.note).toBeLessThanOrEqual(9);
      // shares of the window a second
      expect(Math.abs(b.x - a.x) / (b.at - a.at)).toBeLessThan(0.2);
    }
  }
});

test('the next night begins in the same meadow', () => {
  const world = nightFor({ phase: 'sky', notes: [1, 2, 3], missed: [4], large: true });
  expect(world.rising).toHaveLength(4);
  beginNight(world, nightFor({ night: 1 }));
  expect([world.kind, world.rising.length, world.full, world.late]).toEqual(['cloud', 0, false, 1]);
  live(world, stepWorld, 5);
  expect(world.late).toBeLessThan(0.1);
  expect(world.flowers[4].lit).toBeLessThan(0.1);
  expect(groundAt(world.place, 206)).toBe(world.place.ground);
});
