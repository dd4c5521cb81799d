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
    move(table, 1, x + 40);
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
