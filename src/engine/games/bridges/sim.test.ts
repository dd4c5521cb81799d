import { hashSeed, rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { conclude } from '../../shared/thinking/think';
import { KINDS, type Kind, layPool, type Pool } from './board';
import { BRIDGES, isDone, type Table } from './game';
import { makePool, solve } from './maker';
import { type BridgesEvent, leave, newWorld, open, resting, stepWorld, stroke, touch, type World } from './sim';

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

test("yesterday's letter covers the pool until it is opened", () => {
  const { table } = begin('first');
  const world = newWorld(layPool(ROOMS[0], table), table, false, { day: '2027-01-01', n: 0, isles: [[0, 0]], bridges: [] });
  touch(world, 1, 180, 300);
  expect([world.mail, world.grips.length]).toEqual([false, 0]);
  open(world);
  expect(settle(world, stepWorld, resting).filter(({ what }) => what === 'opened')).toHaveLength(1);
});
