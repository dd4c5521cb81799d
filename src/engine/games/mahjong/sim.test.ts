import { live, settle } from '../../shared/stage/live.testing';
import { LAYOUTS } from './layouts';
import { layTable, placeOf } from './places';
import { SPRING } from './sheet';
import { down, findFree, move, newTable, resting, stepTable, tapTile, up } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 616 },
  { width: 1100, height: 700, top: 56, bottom: 690 },
];

test.each(ROOMS)('a hand takes two alike and pushes one aside; all comes to rest in $width × $height', (room) => {
  for (const rate of [30, 60, 120]) {
    const spots = LAYOUTS[0];
    const begin = { kinds: spots.map(() => 3), lying: spots.map(() => true), shy: true, frozen: [], season: 0, birds: 1 };
    const table = newTable(spots, layTable(spots, room), begin);
    for (const { spot } of table.tiles) {
      const { x, y } = placeOf(table.places, spot);
      expect(x > 0 && x < room.width && y > room.top && y < table.places.toolsTop).toBe(true);
    }
    const [one, two, three] = table.tiles.filter(({ free }) => free);
    const seen = [one, two].flatMap((tile) => {
      const { x, y } = placeOf(table.places, tile.spot);
      down(table, 1, x, y);
      up(table, 1);
      return live(table, stepTable, 0.1, { rate });
    });
    expect(seen).toContainEqual({ what: 'pair', a: one.id, b: two.id });
    const { x, y } = placeOf(table.places, three.spot);
    down(table, 1, x, y);
    move(table, 1, x + 40, y);
    up(table, 1);
    settle(table, stepTable, resting, 90, rate);
    findFree(table);
    expect(table.tiles.filter(({ how }) => how === 'gone')).toHaveLength(2);
    expect(table.tiles.every(({ hidden, free }) => !free || !hidden)).toBe(true);
  }
});

test('a frozen tile only ticks; the first season breaks the ice, and then it can be taken', () => {
  const spots = LAYOUTS[0];
  const begin = { kinds: spots.map(() => SPRING), lying: spots.map(() => true), shy: false, frozen: [0], season: 0, birds: 1 };
  const table = newTable(spots, layTable(spots, ROOMS[0]), begin);
  const [ice] = table.tiles.filter(({ iced }) => iced);
  tapTile(table, ice.id);
  const [one, two] = table.tiles.filter(({ free }) => free);
  for (const { id } of [one, two]) tapTile(table, id);
  const seen = settle(table, stepTable, resting, 90).map(({ what }) => what);
  expect(seen).toEqual(expect.arrayContaining(['frozen', 'thaws']));
  expect(ice).toMatchObject({ free: true, melts: 0 });
});

test('snow on the tiles is wiped off by whatever passes over it, and only then a tap takes one up', () => {
  const spots = LAYOUTS[0];
  const begin = { kinds: spots.map(() => 3), lying: spots.map(() => true), shy: false, frozen: [], snowed: true, season: 0, birds: 1 };
  const table = newTable(spots, layTable(spots, ROOMS[0]), begin);
  const row = table.tiles.filter(({ spot, snow }) => spot[1] === 0 && snow);
  const [from, to] = [row[0], row[row.length - 1]].map(({ spot }) => placeOf(table.places, spot));
  const tap = () => {
    down(table, 1, from.x, from.y);
    up(table, 1);
    return live(table, stepTable, 0.1).map(({ what }) => what);
  };
  expect(tap()).toEqual(['swept']);
  expect(tap()).toContain('pick');
  // It may begin on a tile that is clear: then it wipes all the same, and leaves that tile alone.
  down(table, 2, from.x, from.y);
  move(table, 2, to.x, to.y);
  up(table, 2);
  expect(table.picked?.how).toBe('picked');
  settle(table, stepTable, resting, 90);
  expect(row.map(({ snow }) => snow)).toEqual(row.map(() => 0));
  expect(table.tiles.some(({ snow }) => snow === 1)).toBe(true);
});

test('where it snows it snows again, on whatever lies open by then', () => {
  const spots = LAYOUTS[0];
  const begin = { kinds: spots.map(() => 3), lying: spots.map(() => true), shy: false, frozen: [], snows: true, season: 0, birds: 1 };
  const table = newTable(spots, layTable(spots, ROOMS[0]), begin);
  const snowy = () => table.tiles.filter(({ how, snow }) => how === 'lies' && snow === 1).length;
  while (table.tiles.filter(({ how }) => how === 'lies').length > 0.72 * spots.length) {
    expect(snowy()).toBe(0);
    const [one, two] = table.tiles.filter(({ free, how }) => free && how === 'lies');
    for (const { id } of [one, two]) tapTile(table, id);
    live(table, stepTable, 2);
  }
  const [one, two] = table.tiles.filter(({ free, how }) => free && how === 'lies');
  for (const { id } of [one, two]) tapTile(table, id);
  settle(table, stepTable, resting, 90);
  expect(snowy()).toBeGreaterThan(5);
});
