import { live, settle } from '../../shared/stage/live.testing';
import { begin, type Pile } from './rules';
import { clear, hands, lay, stepTable } from './sim';
import { homeOf, newTable, placeTable, type Table } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616, still: false },
  { width: 1100, height: 700, top: 56, bottom: 690, still: false },
];
const rulesOf = (how: Pile) => begin({ how, seed: 5, places: 3, low: how === 'pile', chewed: false });
const tableIn = (room: (typeof ROOMS)[number], how: Pile = 'pile') => newTable(rulesOf(how), placeTable(room), false);
const free = ({ tiles }: Table) => tiles.findIndex(({ where, covered }) => where === 'pile' && !covered);

function tap(world: Table, tile: number, rate = 60) {
  const { x, y } = homeOf(world.place, world.tiles[tile]);
  hands.down(world, 1, x, y);
  const seen = live(world, stepTable, 0.1, { rate });
  hands.up(world, 1);
  return [...seen, ...live(world, stepTable, 1.2, { rate })];
}

test.each(ROOMS)('a tap throws a free tile onto the shelf in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const world = tableIn(room);
    const tile = free(world);
    const seen = tap(world, tile, rate);
    expect(seen).toContainEqual({ what: 'takes', tile });
    expect(world.shelf).toEqual([tile]);
    expect(world.tiles[tile].where).toBe('shelf');
  }
});

test('three alike leave together; with the last one he wakes, and the missing one flies out of his fur', () => {
  const world = tableIn(ROOMS[0]);
  const rules = rulesOf('pile');
  const last = rules.where
    .map((_, n) => n)
    .filter((n) => rules.kinds[n] === rules.missing)
    .slice(0, 2);
  const where = rules.where.map((_, n) => (last.includes(n) ? 'shelf' : 'gone') as 'shelf' | 'gone');
  lay(world, { ...rules, where, shelf: last }, [], []);
  const seen = settle(world, stepTable, hands.resting, 90).map(({ what }) => what);
  expect(seen.filter((what) => ['wakes', 'shakes', 'tossed', 'clicks', 'awake'].includes(what))).toEqual([
    'wakes',
    'shakes',
    'tossed',
    'clicks',
    'awake',
  ]);
});

test('three that lie apart on the shelf find each other', () => {
  const world = tableIn(ROOMS[0]);
  const rules = rulesOf('pile');
  const shelf = [0, 1, 2, 3, 4];
  lay(world, { ...rules, shelf, where: rules.where.map((_, n) => (n < 5 ? 'shelf' : 'pile')) }, [], []);
  live(world, stepTable, 1);
  clear(world, [0, 2, 4], rules.kinds);
  live(world, stepTable, 4);
  expect(world.shelf).toEqual([1, 3]);
});

test('hiccups come until a hand rests on him', () => {
  const world = tableIn(ROOMS[0], 'hiccups');
  expect(live(world, stepTable, 10).map(({ what }) => what)).toContain('hiccup');
  const { x, y, unit } = world.place;
  hands.down(world, 1, x - 0.5 * unit, y + 0.2 * unit);
  expect(live(world, stepTable, 2).map(({ what }) => what)).toContain('calm');
  hands.up(world, 1);
  expect(live(world, stepTable, 12).map(({ what }) => what)).not.toContain('hiccup');
});

test('with half of a high pile gone one of them gets up', () => {
  const world = tableIn(ROOMS[0], 'two');
  const rules = rulesOf('two');
  lay(world, { ...rules, where: rules.where.map((_, n) => (n < 30 ? 'pile' : 'gone')) }, [], []);
  expect(live(world, stepTable, 1).map(({ what }) => what)).toContain('leaves');
  expect(world.dog.wakes).toBeUndefined();
});

test('stroked, he takes his paw off a tile; awake, he shuts his eyes', () => {
  const world = tableIn(ROOMS[0], 'paw');
  const held = world.dog.paw?.tile ?? -1;
  const stroke = () => {
    const { x, y, unit } = world.place;
    const at = (s: number) => [x - 0.55 * unit + 0.25 * unit * Math.sin(9 * s), y + 0.2 * unit] as const;
    hands.down(world, 1, ...at(0));
    const seen = live(world, stepTable, 1.5, { each: (s) => hands.move(world, 1, ...at(s)) });
    hands.up(world, 1);
    return [...seen, ...live(world, stepTable, 1)].map(({ what }) => what);
  };
  expect(tap(world, held).map(({ what }) => what)).toContain('held');
  expect(stroke()).toContain('lets go');
  expect(tap(world, held)).toContainEqual({ what: 'takes', tile: held });
  world.dog.wakes = 20;
  world.dog.bliss = 0;
  stroke();
  expect(world.dog.bliss).toBeGreaterThan(0.3);
});
