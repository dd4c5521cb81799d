import { hashSeed, rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { KINDS, type Kind, layPool, type Pool } from './board';
import { BRIDGES, isDone, type Table } from './game';
import { makePool, solve } from './maker';
import { type BridgesEvent, leave, newWorld, open, resting, rimOf, stepWorld, stroke, touch, type World } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 790 },
];
const begin = (kind: Kind, room = ROOMS[0], n = 0) => {
  const table = BRIDGES.begin(conclude(makePool(rng(hashSeed(`${kind}:${n}`)), kind, n)) as Pool) as Table;
  return { table, world: newWorld(layPool(room, table), table, false) };
};
const placeOf = ({ place, isles }: World, isle: number) => ({
  x: place.x + isles[isle].home.x * place.cell,
  y: place.y + isles[isle].home.y * place.cell,
});

/** A finger goes from one place to another. */
function draw(world: World, from: { x: number; y: number }, to: { x: number; y: number }, rate = 60, finger = 1) {
  touch(world, finger, from.x, from.y);
  const heard = live(world, stepWorld, 0.4, {
    rate,
    each: (s) => stroke(world, finger, from.x + (to.x - from.x) * Math.min(1, 3 * s), from.y + (to.y - from.y) * Math.min(1, 3 * s)),
  });
  leave(world, finger);
  return heard;
}

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(KINDS)('a pool of the kind "%s" fits, is joined by hand, and the post comes', (kind) => {
    const { table, world } = begin(kind, room);
    const { pool, toolsTop, cell, rim } = world.place;
    expect(pool.x - rim).toBeGreaterThanOrEqual(0);
    expect(pool.y + pool.height + rim).toBeLessThanOrEqual(toolsTop + 1);
    expect(cell).toBeGreaterThan(44);
    const answer = solve(table.isles, table.ways)?.planks ?? [];
    const heard: BridgesEvent[] = [];
    let now = table;
    const follow = (more: BridgesEvent[]) => {
      heard.push(...more);
      for (const event of more) {
        if (event.what === 'laid') now = BRIDGES.after(now, ['lay', event.from, event.to]) as Table;
        if (event.what === 'moored') now = BRIDGES.after(now, ['moor']) ?? now;
      }
    };
    if (table.loose) {
      const [isle, x, y] = table.loose;
      const home = placeOf(world, isle);
      touch(world, 1, world.place.x + x * cell, world.place.y + y * cell);
      follow(live(world, stepWorld, 6, { each: () => stroke(world, 1, home.x, home.y) }));
      leave(world, 1);
      expect(world.isles[isle].moored).toBe(true);
    }
    for (const [way, { a, b }] of table.ways.entries()) {
      for (let strokes = 0; strokes < 8 && now.planks[way] !== answer[way]; strokes++) {
        follow(draw(world, placeOf(world, strokes % 2 ? b : a), placeOf(world, strokes % 2 ? a : b)));
        follow(live(world, stepWorld, 0.1));
      }
    }
    expect(isDone(now)).toBe(true);
    follow(settle(world, stepWorld, resting, 60));
    const ends = heard.map(({ what }) => what).filter((what) => ['all lit', 'for you', 'stands'].includes(what));
    expect(ends).toEqual(['all lit', 'for you', 'stands']);
    expect(world.isles.every(({ posted }) => posted)).toBe(true);
    // It is found so another time, and each letter can be read.
    const later = newWorld(world.place, now, true);
    touch(later, 1, placeOf(later, 0).x, placeOf(later, 0).y);
    expect(later.events).toMatchObject([{ what: 'reads', isle: 0 }]);
  });
});

test.each([30, 60, 120])('at %i steps a second, planks over deep water meet or slip', (rate) => {
  const { table, world } = begin('channel');
  const channel = table.channel ?? 0;
  const { a, b } = table.ways.find(({ a, b }) => table.isles[a][1] < channel && table.isles[b][1] > channel) ?? { a: 0, b: 0 };
  const [from, to] = [placeOf(world, a), placeOf(world, b)];
  draw(world, from, to, rate);
  expect(live(world, stepWorld, 5, { rate }).map(({ what }) => what)).toContain('splash');
  expect([world.halves, world.bridges]).toEqual([[], []]);
  // Two thumbs at once.
  touch(world, 1, from.x, from.y);
  touch(world, 2, to.x, to.y);
  const both = live(world, stepWorld, 0.8, {
    rate,
    each: (s) => {
      stroke(world, 1, from.x, from.y + (to.y - from.y) * Math.min(0.5, s));
      stroke(world, 2, from.x, to.y - (to.y - from.y) * Math.min(0.5, s));
    },
  });
  leave(world, 1);
  leave(world, 2);
  expect(both.filter(({ what }) => what === 'laid')).toHaveLength(1);
  expect(world.bridges).toMatchObject([{ planks: 1 }]);
});

test('a loose isle that is let go on its ring too early gets there, and the sealed letter only rustles', () => {
  const { table, world } = begin('adrift');
  const [isle, x, y] = table.loose ?? [0, 0, 0];
  const home = placeOf(world, isle);
  touch(world, 1, world.place.x + x * world.place.cell, world.place.y + y * world.place.cell);
  stroke(world, 1, home.x, home.y);
  live(world, stepWorld, 0.2);
  leave(world, 1);
  expect(settle(world, stepWorld, resting, 20).filter(({ what }) => what === 'moored')).toHaveLength(1);

  const later = newWorld(world.place, table, true);
  const rim = rimOf(later.place);
  touch(later, 1, rim.x, rim.y);
  expect(later.events).toMatchObject([{ what: 'sealed' }]);
  settle(later, stepWorld, resting);
});

test.each(KINDS)('whatever two hands do in "%s", the rules allow it, and the pool comes to rest', (kind) => {
  for (let n = 0; n < 6; n++) {
    const rand = rng(hashSeed(`hand:${n}`));
    const { table, world } = begin(kind, ROOMS[0], n);
    const { pool } = world.place;
    let now = table;
    const hear = (events: BridgesEvent[]) => {
      for (const event of events) {
        if (event.what === 'moored' && event.isle !== world.nought) now = BRIDGES.after(now, ['moor']) as Table;
        if (event.what === 'laid') now = BRIDGES.after(now, ['lay', event.from, event.to]) as Table;
        expect(now).toBeDefined();
      }
    };
    for (let k = 0; k < 40 && !isDone(now); k++) {
      const strokes = [1, 2].map((finger) => ({
        ...{ finger, x: pool.x + rand() * pool.width, y: pool.y + rand() * pool.height },
        ...{ dx: 500 * (rand() - 0.5), dy: 500 * (rand() - 0.5) },
      }));
      for (const { finger, x, y } of strokes) touch(world, finger, x, y);
      hear(
        live(world, stepWorld, 0.5, {
          each: (s) => {
            for (const { finger, x, y, dx, dy } of strokes) stroke(world, finger, x + 2 * s * dx, y + 2 * s * dy);
          },
        }),
      );
      for (const { finger } of strokes) leave(world, finger);
      hear(live(world, stepWorld, 0.3 * rand()));
    }
    hear(settle(world, stepWorld, resting, 60));
    const laid = now.ways.map(
      ({ a, b }) => world.bridges.find((one) => one.a + one.b === a + b && (one.a === a || one.a === b))?.planks ?? 0,
    );
    expect(laid).toEqual(now.planks);
  }
});

test("yesterday's letter covers the pool until it is opened", () => {
  const { table } = begin('first');
  const world = newWorld(layPool(ROOMS[0], table), table, false, { day: '2027-01-01', n: 0, isles: [[0, 0]], bridges: [] });
  touch(world, 1, 180, 300);
  expect([world.mail, world.grips.length]).toEqual([false, 0]);
  open(world);
  expect(settle(world, stepWorld, resting).filter(({ what }) => what === 'opened')).toHaveLength(1);
});
