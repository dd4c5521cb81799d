import { live, settle } from '../../shared/stage/live.testing';
import { placeHive } from './places';
import {
  closeJar,
  leaveHive,
  newHive,
  refuseWord,
  resting,
  setReady,
  showWay,
  stepHive,
  sweepHive,
  takeBack,
  takeWord,
  touchHive,
} from './sim';

const SMALL = { width: 360, height: 640, top: 60, bottom: 620, still: false };
const TALL = { width: 412, height: 915, top: 60, bottom: 895, still: false };
const hiveIn = (room: typeof SMALL) => newHive(placeHive(room), { letters: 'echnoty', gold: 0 }, [], room.still);
const layer = (word: string, size: number) => ({ word, dark: 0.2, size });

function sweep(hive: ReturnType<typeof hiveIn>, cells: number[]) {
  const [first, ...others] = cells.map((n) => hive.places.cells[n]);
  touchHive(hive, 1, first.x, first.y);
  for (const { x, y } of others) sweepHive(hive, 1, x, y);
  leaveHive(hive, 1);
}

test.each([SMALL, TALL])('everything has its place in a window of $height points', (room) => {
  const { cells, radius, jar, shelf, toolsTop } = placeHive(room);
  for (const { x, y } of cells) {
    expect(Math.min(x, room.width - x)).toBeGreaterThan(0.86 * radius);
    expect(y + radius).toBeLessThan(toolsTop + 2);
  }
  expect(jar.y).toBeGreaterThan(room.top);
  expect(jar.scale).toBeGreaterThan(0.6);
  expect(shelf.length).toBeGreaterThan(1);
});

test.each([30, 60, 120])('at %d steps a second two words that were swept in haste both reach the jar', (rate) => {
  const hive = hiveIn(SMALL);
  sweep(hive, [6, 2, 0, 3]);
  expect(hive.events.filter(({ what }) => what === 'sent')).toHaveLength(1);
  takeWord(hive, [6, 2, 0, 3], layer('then', 0.5), 0);
  sweep(hive, [3, 4, 0]);
  takeWord(hive, [3, 4, 0], layer('note', 0.5), 0);
  closeJar(hive);
  expect(hive.closed).toBe(-1); // one is still on its way
  const events = settle(hive, stepHive, resting, 30, rate);
  expect(events.filter(({ what }) => what === 'drip')).toHaveLength(2);
  expect(hive.layers.map(({ word }) => word)).toEqual(['then', 'note']);
  touchHive(hive, 1, hive.places.cells[1].x, hive.places.cells[1].y);
  leaveHive(hive, 1);
  closeJar(hive);
  expect(hive.line.cells).toEqual([]); // nothing is left of a word that came too late
  expect(settle(hive, stepHive, resting, 30, rate).map(({ what }) => what)).toContain('stands');
});

test('what is no word tears, what is taken back is gone, and the bee goes home', () => {
  const hive = hiveIn(TALL);
  sweep(hive, [1, 2, 3]);
  refuseWord(hive, true);
  live(hive, stepHive, 2);
  expect(hive.sent).toEqual([]);
  sweep(hive, [6, 2, 0, 3]);
  takeWord(hive, [6, 2, 0, 3], layer('then', 0.5), 0);
  live(hive, stepHive, 1);
  takeBack(hive, [], 0);
  settle(hive, stepHive, resting);
  expect([hive.layers.length, hive.level < 0.01, hive.bee.doing]).toEqual([0, true, 'sleeps']);
});

test('without motion a word is in the jar at once', () => {
  const hive = hiveIn({ ...SMALL, still: true });
  sweep(hive, [6, 2, 0, 3]);
  takeWord(hive, [6, 2, 0, 3], layer('then', 1), 0);
  expect(hive.layers).toHaveLength(1);
  closeJar(hive);
  settle(hive, stepHive, resting, 5);
});

test('a word that was tapped is not lost when the next one is swept', () => {
  const hive = hiveIn(SMALL);
  for (const n of [6, 2, 0, 3]) {
    touchHive(hive, 1, hive.places.cells[n].x, hive.places.cells[n].y);
    leaveHive(hive, 1);
  }
  setReady(hive, true);
  sweep(hive, [3, 4, 0]);
  expect(hive.events.filter(({ what }) => what === 'sent')).toEqual([
    { what: 'sent', cells: [6, 2, 0, 3], swept: false },
    { what: 'sent', cells: [3, 4, 0], swept: true },
  ]);
});

test('she shows how a word begins, leaves that to a hand that comes, and rests again', () => {
  const hive = hiveIn(SMALL);
  showWay(hive, [6, 2]);
  live(hive, stepHive, 2.4);
  expect(hive.shown?.line.cells).toEqual([6, 2]);
  sweep(hive, [3, 4, 0]);
  showWay(hive, [6, 2]);
  live(hive, stepHive, 0.1);
  expect(hive.shown).toBeUndefined();
  takeWord(hive, [3, 4, 0], layer('note', 0.5), 0);
  settle(hive, stepHive, resting);
  expect([hive.layers.length, hive.bee.doing]).toEqual([1, 'sleeps']);
});
