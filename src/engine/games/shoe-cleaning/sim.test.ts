import { live, settle } from '../../shared/stage/live.testing';
import {
  FIRST,
  helpShoe,
  type Kept,
  leaveShoe,
  moveShoe,
  newWorld,
  placeShoe,
  resting,
  type ShoeEvent,
  STAIN,
  stepShoe,
  touchShoe,
} from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 60, bottom: 600, still: false },
  { width: 840, height: 600, top: 60, bottom: 560, still: true },
];

test.each([30, 60, 120])('at %i steps a second as much mud cracks off, lands on the table, and fades', (rate) => {
  const spot = placeShoe(ROOMS[0]);
  const world = newWorld(FIRST, spot, false);
  const sticks = () => world.pieces.filter(({ state }) => state === 'sticks').length;
  const before = sticks();
  const at = (t: number) => [spot.x + spot.scale * (60 + 40 * Math.cos(9 * t)), spot.y + spot.scale * (40 + 24 * Math.sin(9 * t))] as const;
  touchShoe(world, 1, ...at(0));
  live(world, stepShoe, 4, { rate, each: (t) => moveShoe(world, 1, ...at(t)) });
  leaveShoe(world, 1);
  const off = before - sticks();
  expect(off).toBeGreaterThan(8);
  expect(off).toBeLessThan(before);
  for (const { y } of world.pieces) expect(y).toBeLessThan(150);
  settle(world, stepShoe, resting, 40);
  expect(world.pieces).toHaveLength(sticks());
});

test.each(
  ROOMS.flatMap((room, n) => [
    { ...room, pair: 2 * n },
    { ...room, pair: 2 * n + 1 },
  ]),
)('a helping hand brings pair $pair into its box in a window $width wide, and goes on after each shoe', ({ pair, ...room }) => {
  const spot = placeShoe(room);
  let kept: Kept = { ...FIRST, pair };
  let world = newWorld(kept, spot, room.still);
  const all = new Set<ShoeEvent['what']>();
  for (let n = 0; n < 240 && kept.shoe < 3; n++) {
    if (!world.hand && world.white === 0) helpShoe(world);
    if (kept.shoe === 2) helpShoe(world);
    let next = false;
    for (const event of live(world, stepShoe, 1)) {
      all.add(event.what);
      if (event.what === 'kept') kept = { ...kept, ...event.kept };
      if (event.what === 'next') next = true;
    }
    if (next) {
      kept = { ...kept, shoe: kept.shoe + 1, coat: '', mud: [] };
      world = newWorld(kept, spot, false);
    }
  }
  for (const event of live(world, stepShoe, 5)) all.add(event.what);
  expect(kept.shoe).toBe(3);
  expect([...all]).toEqual(expect.arrayContaining(['crack', 'patter', 'rub', 'white', 'next', 'laced', 'box', 'lid']));
  settle(world, stepShoe, resting, 20);
});

test('the second shoe is knocked against the first: its plates rain down, and then it is scrubbed', () => {
  const spot = placeShoe(ROOMS[0]);
  const world = newWorld({ ...FIRST, shoe: 1 }, spot, false);
  const plates = () => world.pieces.filter(({ n, state }) => n < 1000 && state === 'sticks').length;
  const before = plates();
  touchShoe(world, 1, spot.x, spot.y);
  const swing = (t: number) => moveShoe(world, 1, spot.x + 50 * spot.scale * Math.sin(9 * t), spot.y);
  const first = live(world, stepShoe, 1.4, { each: swing });
  expect(first.filter(({ what }) => what === 'knock').length).toBeGreaterThan(0);
  expect(plates()).toBeGreaterThan(0);
  expect(plates()).toBeLessThan(before);
  const later = live(world, stepShoe, 7, { each: swing });
  expect(plates()).toBe(0);
  expect(later.some(({ what }) => what === 'rub')).toBe(true);
});

test.each([1, 3])('pair %i is white before it is empty: it waits to be tipped, and does not go on by itself', (pair) => {
  const spot = placeShoe(ROOMS[0]);
  const world = newWorld({ ...FIRST, pair }, spot, false);
  Object.assign(world, { white: 0.1, pieces: [] });
  const says = (events: ShoeEvent[]) => events.map(({ what }) => what);
  expect(says(live(world, stepShoe, 9))).toEqual(['full']);
  expect(resting(world)).toBe(true);
  touchShoe(world, 1, spot.x, spot.y);
  moveShoe(world, 1, spot.x, spot.y - 150 * spot.scale);
  expect(says(live(world, stepShoe, 5))).toEqual(expect.arrayContaining(['pours', 'empty', 'next']));
});

test('half a shoe is found again, and what can’t be read begins anew', () => {
  const spot = placeShoe(ROOMS[0]);
  const world = newWorld(FIRST, spot, false);
  helpShoe(world);
  const events = live(world, stepShoe, 16);
  const { kept } = events.findLast((event) => event.what === 'kept') ?? {};
  const again = newWorld({ ...FIRST, ...kept }, spot, false);
  expect(again.coat.sums[STAIN] / again.soiled).toBeLessThan(0.97);
  expect(again.pieces.length).toBeLessThan(newWorld(FIRST, spot, false).pieces.length);
  const broken = { pair: 'x', shoe: null, coat: 7, mud: 'y', snail: 1 } as unknown as Kept;
  expect(newWorld(broken, spot, false).pieces.length).toBeGreaterThan(20);
});
