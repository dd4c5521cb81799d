import { live, settle } from '../../shared/stage/live.testing';
import { MINES, opening } from './game';
import { layGarden } from './places';
import { leaveGrass, newGarden, partnerOf, resting, stepGarden, strokeGrass, take, touchGrass, type View } from './sim';

const ROOMS = [
  { width: 360, height: 640, top: 52, bottom: 640, still: false },
  { width: 412, height: 915, top: 90, bottom: 890, still: false },
];
const viewOf = (garden: ReturnType<typeof MINES.begin>, done = false): View => ({
  ...(garden as NonNullable<typeof garden>),
  done,
  jars: [1],
});
const start = MINES.begin({ kind: 'ten', seed: 'x' });
const laid = start && MINES.after(start, opening(start, 33));
const gardenIn = (room = ROOMS[0], view = viewOf(start)) => newGarden(view, layGarden(room), room.still);

test.each(ROOMS)('a stroke asks for the sod on which it began, a tap too, a resting finger for a flag: at $width', (room) => {
  const { places } = gardenIn(room);
  const at = (column: number, row: number) => [places.x + (column + 0.5) * places.cell, places.y + (row + 0.5) * places.cell] as const;
  const asked = (act: (garden: ReturnType<typeof gardenIn>) => void) => {
    const garden = gardenIn(room);
    act(garden);
    return garden.events.filter(({ what }) => what === 'open' || what === 'flag').map(({ what, cell }) => `${what} ${cell}`);
  };
  expect(
    asked((garden) => {
      touchGrass(garden, 1, ...at(2, 3));
      for (let n = 1; n <= 8; n++) strokeGrass(garden, 1, ...at(2 + n / 2, 3));
      leaveGrass(garden, 1);
    }),
  ).toEqual(['open 26']);
  expect(
    asked((garden) => {
      touchGrass(garden, 1, ...at(7, 9));
      leaveGrass(garden, 1);
    }),
  ).toEqual(['open 79']);
  expect(
    asked((garden) => {
      touchGrass(garden, 1, ...at(0, 0));
      for (let n = 0; n < 60; n++) stepGarden(garden, 1 / 60);
      leaveGrass(garden, 1);
    }),
  ).toEqual(['flag 0']);
  expect(places.y + 10 * places.cell).toBeLessThan(places.toolsTop);
});

test.each([30, 60, 120])('all fly home, then there is honey, and it rests: at %i steps a second', (rate) => {
  const garden = gardenIn();
  if (!laid) throw new Error('no garden');
  take(garden, viewOf(laid), 33);
  live(garden, stepGarden, 2, { rate });
  const open = laid.numbers.map((number) => number >= 0);
  take(garden, viewOf({ ...laid, open, flags: open.map((is) => !is) }, true), 0);
  const events = settle(garden, stepGarden, resting, 60, rate).map(({ what }) => what);
  expect(events.filter((what) => what === 'home')).toHaveLength(10);
  expect(events.slice(-2)).toEqual(['honey', 'lid']);
  expect(garden.bees.every(({ mood, flower }) => mood === 'in' && flower === 1)).toBe(true);
});

test('where bees sleep two and two, two flags belong together, and a third is one too many', () => {
  const pairs = viewOf(MINES.begin({ kind: 'pairs', seed: 'x' }));
  const garden = gardenIn(ROOMS[0], pairs);
  const joined = (...flags: number[]) => {
    take(garden, { ...pairs, flags: pairs.open.map((_, cell) => flags.includes(cell)) }, flags[0]);
    return flags.map((cell) => partnerOf(garden, cell));
  };
  expect(joined(9, 10)).toEqual([10, 9]);
  expect(joined(9, 17)).toEqual([17, 9]);
  expect(joined(9, 10, 11)).toEqual([-1, -1, -1]);
  // The end of one row is not beside the beginning of the next.
  expect(joined(7, 8)).toEqual([-1, -1]);
});

test.each([true, false])('a stone with arrows shows how far it looks, then it is dark again: still %s', (still) => {
  const begun = MINES.begin({ kind: 'crosses', seed: 'x' });
  if (!begun) throw new Error('no garden');
  const garden = gardenIn({ ...ROOMS[0], still }, viewOf(begun));
  const opened = begun.crosses
    .map((first) => MINES.after(begun, opening(begun, first)))
    .find((one) => one?.crosses.some((at) => one.open[at] && one.numbers[at] > 0));
  if (!opened) throw new Error('no stone');
  take(garden, viewOf(opened), 0);
  expect(garden.looks.length).toBeGreaterThan(0);
  expect(garden.looks.every(({ cell }) => opened.crosses.includes(cell) && opened.open[cell])).toBe(true);
  live(garden, stepGarden, 5);
  expect(garden.looks).toEqual([]);
});
