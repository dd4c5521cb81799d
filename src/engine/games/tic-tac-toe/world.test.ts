import { screenX, screenY } from '../../shared/boards/table';
import { live, settle } from '../../shared/stage/live.testing';
import { middleOf } from './biscuits';
import type { TeaEvent } from './events';
import { cupOf, layBoard } from './places';
import { type Table, TEA } from './rules';
import { newTea, stepTea, TEA_HANDS, type Turn, take } from './world';

const { down, move, up, resting } = TEA_HANDS as Required<typeof TEA_HANDS>;

/** A board, and somebody who tells it what the game says to each biscuit. */
function sit([width, height]: readonly [number, number], { sips = 0, still = false, on = 0 } = {}) {
  const places = layBoard({ width, height }, 64 / height, 0);
  let table: Table = TEA.begin(0, on);
  const turn = (): Turn => {
    const { next: side, sugar } = table;
    return { side, guest: 1, theirs: false, winner: TEA.winnerOf(table), sugar, sips, omen: 'ladder', read: false };
  };
  const world = newTea(places, table.laid, turn(), still);
  const lay = (field: number, theirs: boolean) => {
    table = TEA.after(table, field) as Table;
    take(world, { how: 'move', field, theirs, turn: turn() });
  };
  const hear = (events: TeaEvent[]) => {
    for (const event of events) if (event.what === 'set') lay(event.field, false);
    return events;
  };
  const at = (field: number) => {
    const { x, z } = middleOf(field);
    return [screenX(places, x, z), screenY(places, z)] as const;
  };
  const tap = (field: number) => {
    down(world, 1, ...at(field));
    up(world, 1, ...at(field));
    hear(world.events.splice(0));
  };
  const isInPlace = () =>
    ([0, 1] as const).every((side) =>
      table.laid[side].every((field, nth) => {
        const one = world.all[world.laid[side][nth]];
        const to = middleOf(field);
        return one.field === field && Math.hypot(one.x - to.x, one.z - to.z) < 0.1 && one.h === 0;
      }),
    );
  return { world, places, lay, tap, hear, at, isInPlace, table: () => table };
}

test.each([
  [[360, 640], 30],
  [[412, 915], 60],
  [[820, 1180], 120],
] as const)('every biscuit comes to lie where the game says, and all of them are seen', (window, rate) => {
  const { world, places, lay, tap, hear, isInPlace } = sit(window);
  for (const [n, field] of [0, 4, 1, 8, 5, 6, 3].entries()) {
    if (n % 2) lay(field, true);
    else tap(field);
    hear(settle(world, stepTea, resting, 12, rate));
    expect(isInPlace()).toBe(true);
  }
  for (const { x, z } of world.all) {
    expect(screenX(places, x, z)).toBeGreaterThan(0);
    expect(screenX(places, x, z)).toBeLessThan(window[0]);
    expect(screenY(places, z)).toBeLessThan(places.toolsTop + 10);
  }
});

test.each([
  [30, false],
  [120, false],
  [60, true],
])('three in a row go into the tea, the last sip empties the cup, and its leaves settle (%i steps a second, still: %s)', (rate, still) => {
  const { world, places, lay, tap, hear } = sit([360, 640], { sips: 4, still });
  const play = () => hear(settle(world, stepTea, resting, 20, rate)).map(({ what }) => what);
  for (const [n, field] of [0, 4, 1, 8, 2].entries()) {
    if (n % 2) lay(field, true);
    else tap(field);
    if (n < 4) play();
  }
  expect(play()).toContain('soaked');
  expect(world.all.filter(({ how }) => how === 'eaten')).toHaveLength(3);
  const { x, y } = cupOf(places);
  down(world, 1, x, y);
  up(world, 1, x, y);
  expect(play()).toEqual(expect.arrayContaining(['sip', 'drunk', 'read'])); // the leaves stir by themselves in the end
  for (const leaf of world.leaves.all) expect(Math.hypot(leaf.x - leaf.to[0], leaf.y - leaf.to[1])).toBeLessThan(0.1);
});

test.each([
  [30, false],
  [120, false],
  [60, true],
])('nobody lays a biscuit on sugar, and with the fifth it hops into the tea (%i steps a second, still: %s)', (rate, still) => {
  const { world, tap, lay, hear, table, isInPlace } = sit([360, 640], { on: 2, still });
  tap(4);
  hear(settle(world, stepTea, resting, 12, rate));
  expect(table().laid[0]).toEqual([]);
  for (const [n, field] of [0, 8, 2, 6, 5].entries()) {
    expect(world.sugar.map(({ how }) => how)).toEqual(['lies']);
    if (n % 2) lay(field, true);
    else tap(field);
    hear(settle(world, stepTea, resting, 12, rate));
  }
  expect([world.sugar[0].how, world.unsettled, isInPlace()]).toEqual(['eaten', false, true]);
  tap(4);
  hear(settle(world, stepTea, resting, 12, rate));
  expect(table().laid[1]).toEqual([8, 6, 4]);
});

test('a tap that comes while the cat still carries is played; one beside the board, or on a taken field, is taken back', () => {
  const { world, lay, tap, hear, at, table } = sit([360, 640]);
  tap(4);
  hear(settle(world, stepTea, resting));
  lay(0, true);
  hear(live(world, stepTea, 0.3));
  tap(8);
  expect(table().laid[0]).toEqual([4]);
  hear(settle(world, stepTea, resting));
  expect(table().laid[0]).toEqual([4, 8]);
  tap(0);
  down(world, 1, ...at(1));
  move(world, 1, 4, 300);
  up(world, 1, 4, 300);
  hear(settle(world, stepTea, resting));
  expect(table().laid[0]).toEqual([4, 8]);
});

test('whoever touches the board after a game has the sip that leads to the next', () => {
  const { world, lay, tap, hear } = sit([360, 640]);
  for (const [n, field] of [0, 3, 1, 4, 2].entries()) {
    lay(field, n % 2 === 1);
    hear(settle(world, stepTea, resting));
  }
  tap(8);
  expect(hear(live(world, stepTea, 6))).toContainEqual({ what: 'drunk' });
});

test('a board that is set right while a biscuit is still on its way is said to lie still, or the guest would wait for ever', () => {
  const { world, lay, table } = sit([360, 640]);
  lay(4, false);
  take(world, { how: 'stand', laid: table().laid, turn: world.turn });
  expect(world.events).toContainEqual({ what: 'settled' });
});
