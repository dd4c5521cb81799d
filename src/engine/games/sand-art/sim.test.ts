import { live, settle } from '../../shared/stage/live.testing';
import { CELL, COLUMNS, columnX, halfAt, INSIDE, rowY, SHAPES } from './bottles';
import { keepSand, landIn, sandFrom } from './grains';
import { beginBottle, otherSands, pourLayer, pressCork, stepBack } from './hands';
import { placeBottle } from './room';
import { HANDS, leanPhone, resting, stepTable } from './sim';
import { FIRST, type Kept, newTable, type Table } from './table';

const SMALL = { width: 360, height: 640, top: 64, bottom: 616, still: false };
const WIDE = { width: 900, height: 700, top: 64, bottom: 680, still: false };
const table = (kept: Partial<Kept> = {}, room = SMALL) => newTable({ ...FIRST, ...kept }, placeBottle(room), room.still);
const grains = ({ sand }: Table, tone?: number) => sand.cells.filter((cell) => (tone === undefined ? cell > 0 : cell === tone)).length;

/** Rests a finger on a heap for so many seconds, and draws it aside meanwhile. */
function pour(world: Table, heap: number, seconds: number, aside = 0, rate = 60) {
  const { x, y } = world.place.heaps[heap];
  HANDS.down(world, 1, x, y);
  const events = live(world, stepTable, seconds, { rate, each: (now) => HANDS.move(world, 1, x + (aside * now) / seconds, y) });
  HANDS.up(world, 1);
  return [...events, ...settle(world, stepTable, resting, 20, rate)];
}

/** Where the sand lies, on average. */
const middle = ({ sand }: Table) => {
  const at = sand.cells.flatMap((cell, n) => (cell ? [columnX(Math.floor(n / COLUMNS))] : []));
  return at.reduce((sum, x) => sum + x, 0) / at.length;
};

test.each([SMALL, WIDE])('a finger on a heap pours, and the sand falls where it is drawn to ($width points)', (room) => {
  const world = table({}, room);
  const events = pour(world, 1, 2);
  expect(grains(world, 2)).toBeGreaterThan(600);
  expect(Math.abs(middle(world))).toBeLessThan(12);
  expect(events.some(({ what }) => what === 'laid')).toBe(true);
  const aside = table({}, room);
  pour(aside, 1, 3, 90 * aside.place.scale);
  expect(middle(aside)).toBeGreaterThan(8);
});

test('the neck of an empty bottle takes sand, and later leans it', () => {
  const world = table();
  const { x, y, scale } = world.place;
  const neck = [x + 40 * scale, y - 200 * scale] as const;
  HANDS.down(world, 1, ...neck);
  HANDS.up(world, 1);
  settle(world, stepTable, resting);
  const poured = grains(world);
  expect(poured).toBeGreaterThan(100);
  HANDS.down(world, 1, ...neck);
  HANDS.move(world, 1, neck[0] + 60, neck[1]);
  live(world, stepTable, 1);
  expect(world.lean.at).toBeGreaterThan(0.2);
  expect(grains(world)).toBe(poured);
});

test.each([0, 1, 2])('a bottle fills alike at any number of frames, and no grain leaves the glass (shape %i)', (shape) => {
  const filled = [30, 60, 120].map((rate) => {
    const world = table({ shape });
    pour(world, 0, 3, 20, rate);
    pour(world, 2, 60, -10, rate);
    const { cells, tops } = world.sand;
    const outside = cells.filter((cell, n) => cell && halfAt(shape, rowY(n % COLUMNS)) < Math.abs(columnX(Math.floor(n / COLUMNS))));
    expect(outside).toEqual([]);
    expect(tops.every((top, column) => top <= INSIDE[shape].roof[column])).toBe(true);
    return grains(world);
  });
  expect(Math.max(...filled) / Math.min(...filled)).toBeLessThan(1.06);
});

test('dry sand lies at its angle; a phone that leans lets all colours slide, and none is lost', () => {
  const world = table();
  pour(world, 0, 2);
  pour(world, 1, 2);
  const [before, upright] = [grains(world), middle(world)];
  const { tops } = world.sand;
  const { floor } = INSIDE[0];
  // 34 degrees are two cells up for three aside
  const slopes = tops.slice(0, -6).map((top, k) => (top > floor[k] && tops[k + 6] > floor[k + 6] ? Math.abs(top - tops[k + 6]) : 0));
  expect(Math.max(...slopes)).toBeLessThanOrEqual(6);
  leanPhone(world, 1);
  live(world, stepTable, 4);
  expect(middle(world) - upright).toBeGreaterThan(12);
  expect(grains(world)).toBe(before);
});

test('a stick draws the upper colour down, and neither adds nor takes away', () => {
  const world = table();
  pour(world, 0, 3);
  pour(world, 1, 3);
  const { place, sand } = world;
  const lowest = () =>
    Math.min(...sand.cells.flatMap((cell, n) => (cell === 2 && Math.abs(columnX(Math.floor(n / COLUMNS))) < 12 ? [n % COLUMNS] : [])));
  const [before, all] = [lowest(), grains(world)];
  const top = rowY(sand.tops[66]) - 2 * CELL;
  const at = (y: number) => [place.x, place.y - y * place.scale] as const;
  HANDS.down(world, 1, ...at(top));
  for (let y = top; y > top - 70; y -= 3) HANDS.move(world, 1, ...at(y));
  HANDS.up(world, 1);
  expect(lowest()).toBeLessThan(before - 4);
  expect(grains(world)).toBe(all);
});

test('steps go back to the empty bottle, one by one', () => {
  const world = table();
  pour(world, 0, 1);
  const first = keepSand(world.sand);
  pour(world, 3, 1);
  stepBack(world);
  const events = settle(world, stepTable, resting);
  expect(events.at(-1)).toMatchObject({ what: 'undone', kept: { sand: first } });
  stepBack(world);
  settle(world, stepTable, resting);
  expect(grains(world)).toBe(0);
});

test.each([0, 1, 2])('also a little sand is a land, and not only sky (shape %i)', (shape) => {
  for (const seconds of [0.5, 2, 5, 40]) {
    const world = table({ shape });
    pour(world, 0, seconds);
    const { x, y, width, height } = landIn(world.sand);
    const { cells } = world.sand;
    const seen = cells.filter((cell, n) => {
      const [column, down] = [Math.floor(n / COLUMNS), COLUMNS - 1 - (n % COLUMNS)];
      return cell && column >= x && column < x + width && down >= y && down < y + height;
    });
    expect(seen.length / width / height).toBeGreaterThan(0.35);
  }
});

test('a corked bottle goes to the sill, and the next one has another shape', () => {
  const world = table();
  pressCork(world);
  expect(world.corking).toBe(false); // there is nothing in it
  pourLayer(world, 4);
  settle(world, stepTable, resting);
  pressCork(world);
  const kept = settle(world, stepTable, resting).flatMap((event) => (event.what === 'stands' ? event.kept : []))[0];
  expect(kept.shelf).toHaveLength(1);
  const again = table(kept);
  expect([again.done, again.sill]).toEqual([true, 1]);
  expect(settle(again, stepTable, resting)).toEqual([]);
  beginBottle(again, SHAPES.length);
  expect(again.sand.shape).toBe(1);
  otherSands(again, 4);
  pour(again, 0, 1);
  expect(grains(again, 7)).toBeGreaterThan(100);
});

test('a bottle that is full to the brim corks itself, for whoever pours on or only looks', () => {
  const world = table();
  const { x, y } = world.place.heaps[2];
  for (let n = 0; n < 40 && !world.done; n++) {
    HANDS.down(world, 1, x, y);
    live(world, stepTable, 2.5);
    HANDS.up(world, 1);
    live(world, stepTable, 1);
  }
  expect(world.done).toBe(true);
  const looks = table();
  pour(looks, 0, 60);
  expect(looks.shelf).toHaveLength(1);
});

test('what is kept is found so, and something broken begins anew', () => {
  const world = table();
  pour(world, 0, 2);
  pour(world, 5, 1, 40);
  const text = keepSand(world.sand);
  expect(text.length).toBeLessThan(2500);
  expect(sandFrom(text, 0).cells).toEqual(world.sand.cells);
  expect(table({ sand: 'zzz/??', steps: [4] as unknown as string[] }).steps).toEqual([]);
  expect(grains(table({ sand: '~~~~~~~~' }))).toBeGreaterThan(0);
});

test('a bottle left while it leans is found with its sand as it lay, and lets it slide home', () => {
  const world = table();
  pour(world, 0, 2);
  pour(world, 1, 3);
  const upright = middle(world);
  const { x, y, scale } = world.place;
  HANDS.down(world, 1, x, y - 200 * scale);
  HANDS.move(world, 1, x + 90, y - 200 * scale);
  const kept = live(world, stepTable, 2).flatMap((event) => (event.what === 'lies' ? event.kept : []));
  const again = table(kept.at(-1));
  expect(Math.abs(middle(again) - middle(world))).toBeLessThan(2);
  expect(middle(again) - upright).toBeGreaterThan(5);
  expect(settle(again, stepTable, resting).map(({ what }) => what)).not.toContain('laid');
  expect(grains(again)).toBe(grains(world));
});
