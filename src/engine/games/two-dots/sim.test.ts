import { live, settle } from '../../shared/stage/live.testing';
import { DOTS } from './game';
import { HANDS, step } from './hands';
import { LOW } from './looks';
import { placeDots } from './place';
import { aLine, FULL, isLoop, type Move, pulled, type Table } from './rules';
import { lying, take } from './show';
import { type World, xOf, yOf } from './world';

const ROOMS = [
  { width: 360, height: 640, top: 56, bottom: 640, still: false },
  { width: 412, height: 915, top: 56, bottom: 891, still: false },
];

function draw(world: World, cells: Move) {
  const { place } = world;
  const at = (cell: number) => [place.x + xOf(cell) * place.pitch, place.y + yOf(cell) * LOW * place.pitch] as const;
  HANDS.down?.(world, 1, ...at(cells[0]));
  for (const cell of cells) HANDS.move?.(world, 1, ...at(cell));
  HANDS.up?.(world, 1, ...at(cells[cells.length - 1]));
}

test.each(ROOMS)('strokes empty hollows, dots fall as the rules say, and somebody gets the scarf, at %o', (room) => {
  const place = placeDots(room);
  const ends = [30, 60, 120].map((rate) => {
    let table: Table = { ...(DOTS.make('scarf', 0, '') as Table) };
    table = { ...table, rows: Array.from({ length: FULL - 4 }, (_, n) => ({ kind: n % 5, bobbles: false })) };
    const world = lying(table, place, false, false);
    while (table.rows.length < FULL) {
      const line = aLine(table.dots);
      draw(world, line);
      const drawn = world.events.find(({ what }) => what === 'drawn');
      expect(drawn).toEqual({ what: 'drawn', cells: line });
      world.events = [];
      const before = table.rows.length;
      const what = pulled(table, line);
      if (!what) throw new Error('It is no stroke.');
      table = what.after;
      take(world, { how: 'pull', cells: line, loops: isLoop(line), stages: what.stages, rows: table.rows.slice(before) });
      // the next stroke is drawn while the needles still click
      live(world, step, 2, { rate });
      expect(world.dots.map((dot) => dot?.kind)).toEqual(table.dots);
    }
    const happened = settle(world, step, HANDS.resting, 30, rate).map(({ what }) => what);
    expect(happened).toContain('wrapped');
    take(world, { how: 'lie', dots: table.dots, rows: [], round: 1, fresh: true });
    expect(settle(world, step, HANDS.resting, 30, rate).map(({ what }) => what)).toContain('left');
    return [world.rows.length, world.round, ...world.dots.map((dot) => dot?.kind)];
  });
  expect(ends[0]).toEqual(ends[1]);
  expect(ends[1]).toEqual(ends[2]);
});

test('a thread that is drawn while the last one is still pulled off is not lost', () => {
  const table = DOTS.make('scarf', 0, '') as Table;
  const world = lying(table, placeDots(ROOMS[0]), false, false);
  const line = aLine(table.dots);
  const what = pulled(table, line);
  if (!what) throw new Error('It is no stroke.');
  take(world, { how: 'pull', cells: line, loops: false, stages: what.stages, rows: what.after.rows });
  live(world, step, 0.1);
  const next = aLine(what.after.dots);
  draw(world, next);
  expect(live(world, step, 1).find(({ what }) => what === 'drawn')).toEqual({ what: 'drawn', cells: next });
});
