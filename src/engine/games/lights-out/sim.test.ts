import { rng } from '@/kit/numbers/random';
import { live, settle } from '../../shared/stage/live.testing';
import { HOUSES, type Table } from './game';
import { KINDS, type Kind, layHouse } from './house';
import { wakeHouse, wayFor } from './maker';
import { leave, middleOf, newWorld, resting, show, stepWorld, stroke, touch, type World } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 412, height: 915, top: 56, bottom: 891 },
  { width: 1280, height: 800, top: 56, bottom: 790 },
];
const begin = (kind: Kind, room = ROOMS[0], still = false) => {
  const table = HOUSES.begin(wakeHouse(rng(4), kind, 0)) as Table;
  return { table, world: newWorld(layHouse(room, table), table, ['cottage'], 7, false, still) };
};

/** What somebody does to change a window of this house. */
function change(world: World, window: number) {
  const { x, y } = middleOf(world, window);
  if (world.candles) {
    touch(world, 1, x - 24, y);
    for (let far = -16; far <= 24; far += 8) stroke(world, 1, x + far, y);
  } else if (world.kind === 'tower') {
    world.turn.at = world.aim = (-2 * Math.PI * (window % world.columns)) / world.columns;
    touch(world, 1, world.place.width / 2, y);
  } else touch(world, 1, x, y);
  leave(world, 1);
}

describe.each(ROOMS)('in a window of $width × $height', (room) => {
  test.each(KINDS)('the house "%s" fits, is put to sleep by hand, and somebody still reads', (kind) => {
    const { world, table } = begin(kind, room);
    const { place } = world;
    expect(place.foot).toBeLessThan(place.toolsTop);
    expect(place.y - place.cell).toBeGreaterThan(room.top);
    expect(place.cell).toBeGreaterThan(47);
    const { taps, blind } = wayFor(table) ?? { taps: [], blind: false };
    let now = table;
    const hear = () => {
      for (const event of world.events) {
        if (event.what === 'tapped') now = HOUSES.after(now, ['tap', event.window]) as Table;
        if (event.what === 'pulled') now = HOUSES.after(now, ['blind', event.window]) as Table;
      }
      world.events = [];
    };
    if (blind) {
      // The hint's way is tried elsewhere: here it is the hand that matters.
      const at = middleOf(world, world.blind);
      touch(world, 1, at.x, at.y - 10);
      for (const down of [4, 14, 30, 60]) stroke(world, 1, at.x, at.y - 10 + down);
      leave(world, 1);
      hear();
      expect([world.down, now.down]).toEqual([true, true]);
      show(
        world,
        table.lit.map(() => false),
        true,
      );
    } else for (const window of taps) change(world, window);
    hear();
    if (!blind) expect(now.lit).toEqual(world.windows.map(({ on }) => on));
    const ends = settle(world, stepWorld, resting);
    expect(ends.map(({ what }) => what).filter((what) => ['over', 'reads', 'stands'].includes(what))).toEqual(['over', 'reads', 'stands']);
    expect(world.windows[world.reader].glow).toBe(1);
    // Put out, the light comes back, and the house still counts as asleep.
    change(world, world.reader);
    settle(world, stepWorld, resting);
    expect([world.over, world.windows[world.reader].glow]).toEqual([true, 1]);
  });
});

test('a finger that slides off changes nothing, and a knock on the wall neither', () => {
  const { world, table } = begin('flats');
  const { x, y } = middleOf(world, 6);
  touch(world, 1, x, y);
  live(world, stepWorld, 0.4);
  stroke(world, 1, x + world.place.cell, y);
  leave(world, 1);
  touch(world, 1, x + world.place.cell / 2, y);
  leave(world, 1);
  expect(live(world, stepWorld, 1).map(({ what }) => what)).toEqual(['back', 'knock']);
  expect(world.windows.map(({ on }) => on)).toEqual(table.lit);
});

test.each([30, 60, 120])('at %i steps a second a pushed tower comes to rest with a window in front', (rate) => {
  const { world } = begin('tower');
  const { width, foot } = world.place;
  touch(world, 1, width / 2, foot - 100);
  live(world, stepWorld, 0.3, { rate, each: (s) => stroke(world, 1, width / 2 + 300 * s, foot - 100) });
  leave(world, 1);
  settle(world, stepWorld, resting, 40, rate);
  const column = (world.turn.at * world.columns) / (2 * Math.PI);
  expect(column).toBeCloseTo(Math.round(column), 4);
  expect(Math.round(column)).toBeGreaterThanOrEqual(1);
});
