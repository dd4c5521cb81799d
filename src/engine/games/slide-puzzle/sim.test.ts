import { live, settle } from '../../shared/stage/live.testing';
import { cardIn, layTray, middleOf } from './places';
import { letGo, newSlide, pushCell, pushTo, resting, type Slide, stepSlide, take } from './sim';
import { trackOf } from './track';

const TRACK = trackOf([
  [0.4, 0.4],
  [2.6, 0.4],
  [2.6, 2.6],
  [0.4, 2.6],
]);
const WHOLE = [0, 1, 2, 3, 4, 5, 6, 7, 8];
const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 1100, height: 700, top: 56, bottom: 690 },
];

const slideIn = (room: (typeof ROOMS)[number], order = WHOLE, still = false) =>
  newSlide(layTray(room), TRACK, { size: 3, order, loads: [], pace: 1, careful: true }, still);
const orderOf = ({ tiles }: Slide) => tiles.map(({ home, x, y }) => [home, Math.round(3 * y + x)]);

test.each(ROOMS)('a hand pushes a column, throws it back half way, and all comes to rest in $width × $height', (room) => {
  const ends = [30, 60, 120].map((rate) => {
    const world = slideIn(room);
    const at = (cell: number) => middleOf(world.place, 3, cell);
    take(world, 1, at(2).x, at(2).y);
    const pushes = live(world, stepSlide, 0.6, { rate, each: (s) => pushTo(world, 1, at(2).x, at(2).y + 1.8 * s * world.place.unit) });
    letGo(world, 1);
    pushes.push(...live(world, stepSlide, 1, { rate }));
    // Let go too early, it slides back.
    take(world, 1, at(5).x, at(5).y);
    live(world, stepSlide, 0.3, { rate, each: () => pushTo(world, 1, at(5).x, at(5).y - 0.2 * world.place.unit) });
    letGo(world, 1);
    settle(world, stepSlide, resting, 90, rate);
    expect(pushes.filter(({ what }) => what === 'push')).toEqual([{ what: 'push', cell: 2 }]);
    for (const { x, y } of world.tiles) expect([0, 1, 2].includes(x) && [0, 1, 2].includes(y)).toBe(true);
    return orderOf(world);
  });
  expect(ends[1]).toEqual(ends[0]);
  expect(ends[2]).toEqual(ends[0]);
});

test.each([false, true])('the last push brings the last tile, the whistle and one more wagon (without motion: %s)', (still) => {
  const world = slideIn(ROOMS[0], [0, 1, 2, 3, 4, 5, 6, 8, 7], still);
  world.load = 0;
  pushCell(world, 8, WHOLE);
  const seen = settle(world, stepSlide, resting, 120).map(({ what }) => what);
  expect(seen.filter((what) => ['last', 'whistle', 'coupled', 'over'].includes(what))).toEqual(['last', 'whistle', 'coupled', 'over']);
  expect(world.tiles).toHaveLength(9);
});

test('a full train leaves its last wagon in the picture', () => {
  const world = slideIn(ROOMS[0], [0, 1, 2, 3, 4, 5, 6, 8, 7]);
  const before = [0, 1, 3, 4, 2];
  Object.assign(world, { cars: [...before], load: 0, gives: true });
  pushCell(world, 8, WHOLE);
  const seen = settle(world, stepSlide, resting, 120).map(({ what }) => what);
  expect(seen.filter((what) => ['coupled', 'over'].includes(what))).toEqual(['coupled', 'over']);
  expect(world.cars).toEqual([0, 1, 3, 2]);
});

test('a careful driver waits where the rails end, and goes on when they meet', () => {
  const world = slideIn(ROOMS[0], [1, 0, 2, 3, 4, 5, 6, 7, 8]);
  live(world, stepSlide, 12);
  expect(world.waits).toBe(true);
  const stood = world.train;
  live(world, stepSlide, 5);
  expect(world.train).toBeCloseTo(stood, 2);
});

test('a postcard that lies on its face is turned over for a look, and lies down again', () => {
  const begin = { size: 3, order: [0, 1, 2, 3, 4, 5, 6, 8, 7], loads: [], pace: 1, blind: true };
  const world = newSlide(layTray({ width: 412, height: 915, top: 56, bottom: 890 }), TRACK, begin, false);
  const card = cardIn(world.place);
  if (!card) throw new Error('no postcard');
  take(world, 1, card.x, card.y);
  letGo(world, 1);
  live(world, stepSlide, 1);
  expect(world.card.turned).toBe(1);
  settle(world, stepSlide, resting, 90);
  expect(world.card.turned).toBe(0);
});
