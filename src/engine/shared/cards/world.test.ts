import { rankOf, suitOf } from './deck';
import { leaveCards, moveCards, touchCards } from './hands';
import type { Piles } from './patience';
import { type CardEvent, type Layout, layCards, newWorld, restingCards, stepCards, type World } from './world';

/** Two columns and an empty place, cards 50 wide and 70 high. */
const LAYOUT: Layout = {
  width: 50,
  places: [
    { x: 0, y: 100, dy: 0.4, room: 200 },
    { x: 60, y: 100, dy: 0.4, room: 200 },
    { x: 120, y: 100 },
  ],
  deck: { x: 0, y: 900 },
};
const PILES: Piles = [[~1, 2, 3, 4], [5, 6], []];
/** The hidden card can't be lifted. */
const GRIPS = [1, 1, 0];

const open = () => newWorld(LAYOUT, PILES, GRIPS, [], false);
const live = (world: World, seconds = 2) => {
  for (let frame = 0; frame < seconds * 60; frame++) stepCards(world, 1 / 60);
  return world;
};
const drag = (world: World, ...path: readonly (readonly [number, number])[]) => {
  const [first, ...rest] = path;
  touchCards(world, 1, first[0], first[1]);
  for (const [x, y] of rest) moveCards(world, 1, x, y);
  live(world, 0.5);
};
const last = ({ events }: World): CardEvent | undefined => events[events.length - 1];

test.each([
  { finger: 'on the uppermost card', at: [20, 190], event: { what: 'tap', pile: 0, index: 3 } },
  { finger: 'on the strip of another', at: [20, 120], event: { what: 'tap', pile: 0, index: 1 } },
  { finger: 'just beside the place without cards', at: [178, 130], event: { what: 'tap', pile: 2, index: -1 } },
  { finger: 'on the bare table', at: [20, 600], event: undefined },
] as const)('a tap $finger is understood', ({ at: [x, y], event }) => {
  const world = open();
  touchCards(world, 1, x, y);
  moveCards(world, 1, x + 3, y + 3);
  leaveCards(world, 1);
  expect(last(world)).toEqual(event);
});

test('a row hangs together in the hand, and is let go over what is nearest', () => {
  const world = open();
  drag(world, [20, 120], [90, 160], [140, 160]);
  expect(world.events[0]).toMatchObject({ what: 'lift', pile: 0, count: 3 });
  const [first, second, third] = [2, 3, 4].map((card) => world.cards[card]);
  expect(second.y - first.y).toBeCloseTo(20, 0);
  expect(third.x).toBeCloseTo(first.x, 0);
  leaveCards(world, 1);
  expect(last(world)).toEqual({ what: 'drop', from: 0, count: 3, over: [2] });

  // Nobody wants them: they go back, and all is still.
  layCards(world, PILES, GRIPS);
  expect(restingCards(live(world))).toBe(true);
  expect([first, second, third].map(({ x, y, lift }) => [x, Math.round(y), lift])).toEqual([
    [0, 108, 0],
    [0, 128, 0],
    [0, 148, 0],
  ]);
});

test('a hidden card stays where it is, and a flat hand means nothing', () => {
  const world = open();
  drag(world, [20, 103], [20, 300]);
  expect(world.cards[1].y).toBe(100);
  leaveCards(world, 1);
  expect(last(world)).toEqual({ what: 'tap', pile: 0, index: 0 });

  const { length } = world.events;
  touchCards(world, 1, 80, 150);
  touchCards(world, 2, 20, 150);
  touchCards(world, 3, 80, 150);
  for (const finger of [1, 2, 3]) leaveCards(world, finger);
  expect(world.events.slice(length).map(({ what }) => what)).toEqual(['lift']);
  expect(restingCards(live(world))).toBe(true);
});

test('what hangs at the finger stays there while other cards move, and cards turn over on their way', () => {
  const world = open();
  drag(world, [80, 150], [80, 400]);
  layCards(world, [[1, 2, 3], [5, 6], [4]], GRIPS);
  live(world);
  expect(world.cards[6].y).toBeGreaterThan(300);
  expect(world.cards[4]).toMatchObject({ x: 120, y: 100, pile: 2 });
  expect(world.cards[1].turn).toBe(1);
  expect(world.events.filter(({ what }) => what === 'land')).toHaveLength(1);
});

test('a card that is caught on its way comes to the finger', () => {
  const world = open();
  layCards(world, [[~1, 2, 3], [5, 6, 4], []], GRIPS);
  live(world, 0.1);
  expect(world.cards[4].x).toBeLessThan(50);
  drag(world, [80, 175], [80, 405]);
  expect([world.cards[4].x, world.cards[4].y].map(Math.round)).toEqual([60, 370]);
});

test('a finger that rests on a stock leafs through it, and its end is no tap', () => {
  const layout = { ...LAYOUT, places: LAYOUT.places.map((place, n) => (n === 1 ? { ...place, leafs: true } : place)) };
  const world = newWorld(layout, [[], [~5, ~6], []], [0, 2, 0], [], false);
  touchCards(world, 1, 80, 150);
  live(world, 1);
  leaveCards(world, 1);
  expect(world.events.map((event) => event.what === 'tap' && event.leafs)).toEqual([1, 2, 3, 4]);
});

test('cards of a second deck have places of their own, and the faces of the first', () => {
  const world = newWorld(LAYOUT, [[25, 52 + 25], [3 * 52 + 12], []], [0, 0, 0], [], false);
  expect([25, 77, 168].map((card) => [world.cards[card].pile, suitOf(card), rankOf(card)])).toEqual([
    [0, 1, 13],
    [0, 1, 13],
    [1, 0, 13],
  ]);
  drag(world, [20, 160], [80, 160]);
  leaveCards(world, 1);
  expect(last(world)).toEqual({ what: 'drop', from: 0, count: 1, over: [1] });
});

test('a long pile moves closer together', () => {
  const long = Array.from({ length: 30 }, (_, card) => card);
  const world = newWorld(LAYOUT, [long, [], []], [0, 0, 0], [], false);
  expect(world.cards[29].y).toBeCloseTo(300);
});
